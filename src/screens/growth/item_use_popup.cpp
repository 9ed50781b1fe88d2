/*
 * Lists the effects at work on the hero, redrawn every second so that the time left counts down.
 * SetPopup merely posts a message, and the popup shows itself on receiving it, so an instance has
 * to exist beforehand. Each redraw gathers the effects anew from the hero's record and hands them
 * to the rows.
 */
#include "item_use_popup.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/items.h"
#include "core/result_codes.h"
#include "records/item_messages.h"
#include "records/pilot.h"
#include "texts/common.h"
#include "texts/gear.h"
#include "texts/growth.h"
#include "texts/shop.h"
#include "ui/common_popup.h"

namespace KVR7 {

class UI_Inventory_UseItem_ListItem : public UI_Base {
    BOUND(Transform, trn_Inventory_UseItem_ListItem_Cash);
    BOUND(UILabel, lbl_Inventory_UseItem_ListItem_Name, lbl_Inventory_UseItem_ListItem_Cash,
          lbl_Inventory_UseItem_ListItem_Cash_Value);
    BOUND(UITexture, txr_Inventory_UseItem_ListItem_Icon);

public:
    // The time is the membership's: effects last as long as that.
    void SetListItem(const _ItemEffect& effect) {
        constexpr int32_t kDay = 86400;
        const auto item = ItemData::Create(effect.nEffectIdx, 1);
        const int32_t nSeconds = K7DAziMgr::pPCInfo()->nRemainMembershipSec();
        SetTexture(txr_Inventory_UseItem_ListItem_Icon, item.szIconName());
        SetLabelText(lbl_Inventory_UseItem_ListItem_Name, item.szName());
        SetActive(trn_Inventory_UseItem_ListItem_Cash, nSeconds > 0);
        SetTexts({{lbl_Inventory_UseItem_ListItem_Cash, Say::PassLasts}});
        // Days are cut to whole ones: 90000 seconds read as 1 day, while 86399 are still given in
        // hours, minutes and seconds.
        SetLabelText(lbl_Inventory_UseItem_ListItem_Cash_Value,
                     nSeconds >= kDay ? Lang(Say::Days, nSeconds / kDay) : HoursMinutesSeconds(nSeconds));
    }
};

WINDOW(UI_Inventory_UseItem_ListItem)
WINDOW(UI_ItemUse_Popup)

void UI_ItemUse_Popup::SetPopup() {
    if (CheckInstance()) Post<_Msg4Client_UI_ItemUse_Popup>();
}

void UI_ItemUse_Popup::FrameWorkInit() {
    SetTitle(Say::EffectsAtWork);
    m_pFrameWork_Button_TypeD_Confirm->Set(Say::OK, [this] { Hide(); });
}
void UI_ItemUse_Popup::OnShow() {
    Every(1, [this] { RefreshUI(); });
}

void UI_ItemUse_Popup::DoMsg(const BasePacket* pThePacket) {
    if (As<_Msg4Client_UI_ItemUse_Popup>(pThePacket)) Show();
    if (auto* p = As<SM_K7_Req_SpecialItemUse>(pThePacket)) {
        // Only a full pack is answered with a text here, but any answer to a use leads to a
        // redraw.
        if (p->nErrCode == ERRCODE::FAIL_INVENTORYFULL) UI_Common_Popup::Refuse(Say::PackFull);
        m_bNeedRefresh = true;
    }
}

void UI_ItemUse_Popup::UpdateView_Main() {
    std::vector<Ptr<_ItemEffect>> effects;
    // Without a hero record the list stays empty and the window says that nothing is at work.
    if (auto* pHero = K7DAziMgr::pPCInfo())
        for (auto& [nIdx, pEffect] : pHero->dicItemEffect)
            if (pEffect) effects.push_back(pEffect);
    m_lstInventory_UseItem_ListItemz.Fill(effects, [](auto& row, auto& pEffect) { row.SetListItem(*pEffect); });
    SetLabelText(lbl_Empty, effects.empty() ? Lang(Say::NothingAtWorkOnYou) : "");
}
}
