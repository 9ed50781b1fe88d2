// What the characters of a mission say, line by line, and the choice between two ways that a mission may offer.
#pragma once
#include "ui/ui_base.h"
#include <deque>

namespace InfozLib {
struct MissionStringInfo;
}

namespace KVR7 {

struct SpokenLine { // in the player's language, with its line breaks
    explicit SpokenLine(const MissionStringInfo&);
    std::string szText;
    int32_t nLetters;
};

class UI_InfoMessage : public UI_Base {
    BOUND(Transform, trn_MessagePanel, trn_SelectPanel, trn_Picture1, trn_Picture2);
    BOUND(UILabel, lbl_Message, lbl_SelectA, lbl_SelectB);
    BOUND(UIButton, btn_SelectA, btn_SelectB);

public:
    void SetMissionMessage(int32_t nTheMissionMsgInfoIdx); // after the groups that are still to be read
    void SetMissionSelect(const std::string& szMsgA, int32_t nKeyA, const std::string& szMsgB, int32_t nKeyB);
    bool bShowSelect = false, bSelect = false; // a choice is offered; it has been made

private:
    Routine Initialize() override;
    void DoMsg(const BasePacket*) override;
    Routine MissionMessage();
    void Choose(int32_t nKey);
    std::deque<const MissionStringInfo*> m_lstMsgz; // the first is being read
    int32_t m_nWaveIdx = -1;                        // during which the choice was offered
};
}
