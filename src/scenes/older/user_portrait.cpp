// The player's own figure with what it wears, before a sky.
#include "app/k7dazi_mgr.h"
#include "records/item_messages.h"
#include "roles.h"
#include "tables/airplanes.h"
#include "tables/items.h"
#include "ui/resource_mgr.h"

namespace KVR7 {

// The model window does the drawing; this one hands it the plane and the items and shows the
// texture it renders to. Where the window table has no such model, the pointer stays null, the
// picture gets an empty texture and updates do nothing.
class UI_User_Portrait : public UI_Base {
    BOUND(UITexture, txr_User_Portrait, txr_User_Portrait_Background);
    Ref<UI_BasePortraitModel> m_pPotrait_Airplane_RTT;
    const AirplaneInfo* m_pAirplaneInfo = nullptr; // that the model shows

    Routine Initialize() override {
        constexpr const char* kModel = "UI_Potrait_Airplane_RTT";
        if (WindowTable::Find(kModel)) {
            m_pPotrait_Airplane_RTT = dynamic_cast<UI_BasePortraitModel*>(ResourceMgr::LoadWindow(transform(), kModel));
            AddSubUI(m_pPotrait_Airplane_RTT, kModel);
        }
        co_await UI_Base::Initialize();
        SetTexture(txr_User_Portrait,
                   m_pPotrait_Airplane_RTT ? m_pPotrait_Airplane_RTT->GetRenderTexture() : TexturePtr());
    }

    void DoMsg(const BasePacket* pThePacket) override {
        // Both answers only raise the flag; the model itself is changed in UpdateView_Main.
        if (As<SM_K7_Req_ItemEquip>(pThePacket) || As<SM_K7_Req_PlaneEquip>(pThePacket)) m_bNeedRefresh = true;
    }

    void UpdateView_Main() override {
        auto* pHero = K7DAziMgr::pPCInfo();
        const auto pPlane = pHero ? pHero->equippedPlaneItem() : nullptr;
        if (!m_pPotrait_Airplane_RTT || !pPlane) return;
        // The plane goes to the model only when its index differs from the one held, while the
        // items go on each full update.
        if (!m_pAirplaneInfo || m_pAirplaneInfo->nIdx != pPlane->nInfoIdx)
            m_pPotrait_Airplane_RTT->SetAirplaneInfo(m_pAirplaneInfo = Infoz<AirplaneInfo>(pPlane->nInfoIdx));
        m_pPotrait_Airplane_RTT->SetEquippedItem(pHero->dicEquipped);
    }
};
WINDOW(UI_User_Portrait)
}
