// What an air combat tells about skills.
#pragma once
#include "cockpit.h"
#include "core/enums.h"
#include "texts/account.h"
#include "ui/framework.h"

namespace _Preset {
struct _MissionObjKey;
}

namespace KVR7 {

class UI_InGame_Skill_Activation : public UI_Base { // the slot that it watches has opened
    BOUND(UILabel, lbl_Skill_Activation);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD);

public:
    void SetITEM_EQUIPPOS(ITEM_EQUIPPOS TheITEM_EQUIPPOS) { m_ITEM_EQUIPPOS = TheITEM_EQUIPPOS; }

private:
    void FrameWorkInit() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override { SetTexts({{lbl_Skill_Activation, Say::RoomForOneMoreSkill}}); }
    ITEM_EQUIPPOS m_ITEM_EQUIPPOS{-1};
};

// The three oldest effects on the player or on monsters. One stays until the room ends it, whatever its seconds say.
class UI_Ingame_Skill_Notice : public UI_BaseMissionPanel {
    BOUND_LIST(Transform, m_lstFramez, "trn_InGame_Skill_Notice_Frame00..02");
    BOUND_LIST(UILabel, m_lstNamez, "lbl_Ingame_Skill_Notice_Name00..02");
    BOUND_LIST(UILabel, m_lstInfoz, "lbl_Ingame_Skill_Notice_Info00..02");
    BOUND_LIST(UILabel, m_lstContextz, "lbl_Ingame_Skill_Notice_Context00..02");
    BOUND_LIST(UILabel, m_lstCountz, "lbl_Ingame_Skill_Notice_Count00..02");
    BOUND_LIST(UITexture, m_lstIconz, "txr_Ingame_Skill_Icon00..02");

    struct Effect { // a copy: the record in the message is the room's own
        int32_t nInfoIdx, nPeriodSec;
    };
    std::vector<Effect> m_lstSkillEffectz;

    void InitSetting() override { Restart("Timer_Skill_Noti_1Sec", Timer_Skill_Noti_1Sec()); }
    Routine Timer_Skill_Noti_1Sec();
    void DoMsg(const BasePacket*) override;
    static bool IsOtherPilot(const Ptr<_MissionObjKey>&);
    void Remove(int32_t nTheInfoIdx);
    void UpdateView_Main() override;
    void UpdateView_Slot(size_t);
};
}
