// A row of the older post box, which no window places.
#pragma once
#include "records/post.h"
#include "ui/ui_base.h"

namespace KVR7 {

// A letter with buttons of its own.
class UI_Gift_ListItem : public UI_BaseItem {
    BOUND(UIButton, btn_Receive, btn_Discard);
    BOUND(UILabel, lbl_Receive_Text, lbl_Discard_Text, lbl_Gift_SenderName, lbl_Gift_SenderLV, lbl_Gift_SenderClass,
          lbl_Gift_GiftName);

public:
    void SetupItem(const Ptr<_PostBoxInfo>&);
    static std::string GetCloseTime(int64_t nTheUnixTime); // how long it is until then

private:
    void DoMsg(const BasePacket*) override;
    void Settle(UILabel*, int32_t nTextIdx); // it was taken or thrown away
    Ptr<_PostBoxInfo> m_PostBoxInfo;
};
}
