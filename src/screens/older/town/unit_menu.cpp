// A small menu at a tapped player: his profile, his stall.
#include "app/messages/older_town.h"
#include "battle/world_to_ui.h"
#include "texts/town.h"
#include "town.h"
#include "ui/framework.h"

namespace KVR7 {

// Remembers one player from the tap until the next one. Both buttons and every refresh work on
// that record, and server changes are folded into it while the menu stands.
class UI_AirField_UnitMenu : public UI_Base {
    BOUND(Transform, trn_AirField_UnitMenu);
    BOUND(UIButton, btn_UnitMenu_Blinder);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeA_Info);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeA_Sales);
    Ptr<_TownPCInfo> m_pTownPCInfo;

    void FrameWorkInit() override {
        SetButtonEvent(btn_UnitMenu_Blinder, [this] { Hide(); });
        m_pFrameWork_Button_TypeA_Info->Set(Say::Profile, [this] {
            if (m_pTownPCInfo) OpenProfile(m_pTownPCInfo->pcinfo);
            Hide();
        });
        m_pFrameWork_Button_TypeA_Sales->Set(Say::Stall, [this] {
            if (!m_pTownPCInfo) return;
            Town::VisitStall(Town::PilotOf(m_pTownPCInfo));
            Hide();
        });
    }

    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<_Msg4Client_UI_AirField_UnitMenu_Open>(pThePacket)) {
            m_pTownPCInfo = p->pTownPCInfo;
            ScreenPoint{p->vTouchPos}.Place(*trn_AirField_UnitMenu);
            Show();
        }
        if (auto* p = As<SM_K7_Msg_TownUserChange>(pThePacket); p && m_pTownPCInfo) {
            const int64_t nPilotIdx = Town::PilotOf(m_pTownPCInfo);
            // A newer record replaces the old one. Otherwise the stall button would go by what was
            // true at the moment of the tap.
            if (auto pChanged = Town::Find(p->listTownChangePC, nPilotIdx)) m_pTownPCInfo = pChanged;
            // The index was read before the swap, so both lists are searched for the same pilot.
            // Whoever leaves the town takes his menu with him.
            if (p->listTownExitPC.contains(nPilotIdx)) Hide();
            m_bNeedRefresh = true;
        }
    }

    void UpdateView_Main() override {
        if (!m_pTownPCInfo) return Hide();
        // This runs again after each change in town, so a stall opened or closed meanwhile
        // switches the button.
        m_pFrameWork_Button_TypeA_Sales->SetEnabled(Town::HasStall(m_pTownPCInfo));
    }
};
WINDOW(UI_AirField_UnitMenu)
}
