// Lines of news over whatever is on the screen.
#pragma once
#include "ui/popup.h"
#include <deque>

namespace KVR7 {

// Shows its notices one after the other, and hides after the last. Hidden by somebody else, it keeps those that wait.
class UI_BaseBroadcast : public UI_Base {
protected:
    BOUND(UILabel, lbl_Notice);
    struct Notice {
        std::string szText;
        bool bIsMarked = false; // with the siren, or with the button
    };
    std::deque<Notice> m_queueNotiz;

    void Queue(std::string szText, bool bIsMarked);
    void QueueWarNotices(const BasePacket*); // the client's own, and the first place of the realm war that waits
    virtual void OnNotice(bool bIsMarked) = 0;
    virtual Routine ShowNotice(); // each from the right edge until it has left at the left one
    void TakeNotice();
    void SoundSiren(Component* pSiren, bool bIsOn);
    void OnHide() override { StopRoutine("ShowNotice"); }
};
}
