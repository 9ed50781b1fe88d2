/*
 * Compares two pieces of equipment and sells the unlearning of trees. The static openers don't
 * touch the popup's fields: they post a message, and DoMsg copies its contents and shows the
 * popup. In the comparison both sides are the same widget, filled with the two items in opposite
 * order. In the reset popup the stored flags choose the offer, Confirm sends the request for the
 * chosen tree, and the server's answer returns through DoMsg.
 */
#include "item_popups.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/items.h"
#include "app/msg_mgr.h"
#include "core/result_codes.h"
#include "records/item_messages.h"
#include "records/pilot.h"
#include "tables/items.h"
#include "tables/shop.h"
#include "texts/account.h"
#include "texts/common.h"
#include "texts/gear.h"
#include "texts/growth.h"
#include "ui/common_popup.h"

namespace KVR7 {

// -- Comparing

class UI_Item_Compare_Side : public UI_Base {
    BOUND(Transform, trn_BattlePower_UP, trn_BattlePower_Down, trn_Basic_UP, trn_Basic_Down);
    BOUND(UILabel, lbl_Item_Name, lbl_BattlePower, lbl_BattlePower_Value, lbl_BattlePower_Difference, lbl_Basic,
          lbl_Text_Basic, lbl_Value_Basic, lbl_Additional);
    BOUND_LIST(UILabel, m_lstTextz, "lbl_Text01..04");
    BOUND_LIST(UILabel, m_lstValuez, "lbl_Value01..04");
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);

    // Its power without the extras: that in its slot, so that both pieces have the same lamp.
    static int32_t BasicsOf(const ItemData& item) {
        // Takes each extra's value off the whole power until TryGetOption finds no more: 500 with
        // extras of 30 and 20 leaves 450.
        int32_t nBasics = item.GetVDLPower();
        ItemData::Option extra;
        for (size_t i = 0; item.TryGetOption(i, extra); ++i) nBasics -= extra.nValue;
        return nBasics;
    }
    // A lead of 0 counts as up, so two equal pieces both show the up mark. If they can't be
    // compared, both marks hide.
    void ShowLead(Transform* pUp, Transform* pDown, bool bCompares, int32_t nLead) {
        SetActive(pUp, bCompares && nLead >= 0);
        SetActive(pDown, bCompares && nLead < 0);
    }

public:
    void Set(const ItemData& item, const ItemData& rival) {
        m_pFrameWork_IconSlot->SetItemIcon(item);
        SetLabelText(lbl_Item_Name, item.szName());
        SetTexts({{lbl_BattlePower, Say::PowerOfPiece}, {lbl_Basic, Say::Basics}});
        SetLabelText(lbl_Additional, item.GetOptionCnt() ? Lang(Say::ExtrasOfPiece) : "");

        const int32_t nLead = item.GetVDLPower() - rival.GetVDLPower();
        const bool bCompares = item.bIsEquipAble() && rival.bIsEquipAble(); // else nobody gains anything
        SetLabelText(lbl_BattlePower_Value, Amount(item.GetVDLPower()));
        // The sign is dropped and the colour tells the direction: 450 against 500 shows a red 50
        // here and a green 50 on the other side.
        SetLabelText(lbl_BattlePower_Difference,
                     bCompares ? (nLead >= 0 ? "[90e870]" : "[ff7060]") + Amount(std::abs(nLead)) : "");
        ShowLead(trn_BattlePower_UP, trn_BattlePower_Down, bCompares, nLead);
        ShowLead(trn_Basic_UP, trn_Basic_Down, bCompares, BasicsOf(item) - BasicsOf(rival));

        ItemData::Option main;
        item.TryGetMainOption(main);
        SetLabelText(lbl_Text_Basic, main.szName);
        // The main option lends only its name. The value is the power without extras, the same
        // figure that the basic marks compare.
        SetLabelText(lbl_Value_Basic, Amount(BasicsOf(item)));
        // Every row is written each time, because the widget is used again for other items: with
        // two options the last two values are blanked. Options beyond the rows aren't listed,
        // though BasicsOf still takes them off.
        for (size_t i = 0; i < m_lstTextz.size(); ++i) {
            ItemData::Option option;
            const bool bHas = i < item.GetOptionCnt();
            if (bHas) item.TryGetOption(i, option);
            SetLabelText(m_lstTextz[i], option.szName);
            SetLabelText(m_lstValuez[i], bHas ? Amount(option.nValue) : "");
        }
    }
};
WINDOW(UI_Item_Compare_Side)
WINDOW(UI_Common_Item_Compare_Popup)
WINDOW(UI_Common_ItemInfo_Popup)
WINDOW(UI_Common_Reset_Item_Popup)

void UI_Common_Item_Compare_Popup::SetCompareItem(const ItemData& TheOther) {
    if (!Instance() || TheOther.isPlane()) return;
    Post<_Msg4Client_Common_Item_Compare_Popup>([&](auto& msg) {
        msg.ItemData_Other = TheOther;
        auto* pMe = K7DAziMgr::pPCInfo();
        // Leaves only the lambda. The message still goes out with ItemData_My empty, and that is
        // how an empty item closes the popup.
        if (!TheOther || !pMe) return;
        for (auto& [nPos, pSlot] : pMe->dicEquipped->dicEquipItemSlot) {
            const ItemData worn = K7DAziMgr::GetMyItemData(pSlot ? pSlot->nDBIdx() : -1);
            // The first worn piece of the same type wins; a second one, in another position, is
            // passed over.
            if (worn && !msg.ItemData_My && worn.szItemType() == TheOther.szItemType()) msg.ItemData_My = worn;
        }
    });
}
void UI_Common_Item_Compare_Popup::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_Common_Item_Compare_Popup>(pThePacket)) {
        m_ItemData_My = p->ItemData_My;
        m_ItemData_Other = p->ItemData_Other;
        Show();
    }
}
void UI_Common_Item_Compare_Popup::UpdateView_Main() {
    // Both pieces are needed, so the popup also closes when nothing of that type is worn.
    if (!m_ItemData_My || !m_ItemData_Other) return Hide();
    m_pFrameWork_PopupTitle_TypeC->SetTitle(Say::SideBySide);
    m_pItem_Compare_Side_My->Set(m_ItemData_My, m_ItemData_Other);
    m_pItem_Compare_Side_Other->Set(m_ItemData_Other, m_ItemData_My);
}

// -- The draft

void UI_Common_ItemInfo_Popup::SetPopup() {
    if (CheckInstance()) Post<_Msg4Client_UI_Common_ItemInfo_Popup>();
}
void UI_Common_ItemInfo_Popup::DoMsg(const BasePacket* pThePacket) {
    if (As<_Msg4Client_UI_Common_ItemInfo_Popup>(pThePacket)) Show();
}
void UI_Common_ItemInfo_Popup::UpdateView_Main() {
    for (auto& pLabel : m_lstLabelz) SetLabelText(pLabel, pLabel->GetGameObject().name);
}

// -- Unlearning

void UI_Common_Reset_Item_Popup::SetPopup(bool bIsSkillTree, bool bIsResetAll, SKILL_TAB_TYPE nSkillTab,
                                          PLANE_TREE_TAB nPlaneTab) {
    if (!CheckInstance()) return;
    Post<_Msg4Client_UI_Common_Reset_Item_Popup>([&](auto& msg) {
        msg.bIsSkillTree = bIsSkillTree;
        msg.bIsResetAll = bIsResetAll;
        msg.nTheSKILL_TAB_TYPE = nSkillTab;
        msg.nThePLANE_TREE_TAB = nPlaneTab;
    });
}
// The flags serve as indexes 0 and 1: first airplanes or skills, then one page or all. All skills
// is [1][1], which gives UnlearnAllSkills, 5040 and 14041. The table is static, so the returned
// reference stays valid.
auto UI_Common_Reset_Item_Popup::GetOffer() const -> const Offer& {
    static constexpr Offer kOffers[2][2] = {
        {{Say::UnlearnThisPage, 5030, 14031}, {Say::UnlearnEverything, 5029, 14030}},
        {{Say::UnlearnPageOfSkills, 5041, 14042}, {Say::UnlearnAllSkills, 5040, 14041}}};
    return kOffers[m_bIsSkillTree][m_bIsResetAll];
}
// Without a row the price is 0; the label then shows that, and the cash check in Confirm lets it
// pass.
int32_t UI_Common_Reset_Item_Popup::Offer::nPrice() const {
    auto* pRow = Sheet<ShopListInfo>().Find(nShopListIdx); // only the older game sells it
    return pRow ? pRow->nPrice : 0;
}

void UI_Common_Reset_Item_Popup::FrameWorkInit() {
    SetTitle(Say::WhichOne);
    // The way of paying isn't part of the opening message, so the last choice still holds when the
    // popup opens again.
    SetButtonEvent(btn_Common_Reset_Item_Cost, [this] {
        m_bIsCash = true;
        RefreshUI();
    });
    SetButtonEvent(btn_Common_Reset_Item_Item, [this] {
        m_bIsCash = false;
        RefreshUI();
    });
    m_pFrameWork_Button_TypeC_Confirm->Set(Say::OK, [this] { Confirm(); });
    m_pFrameWork_Button_TypeC_Cancel->Set(Say::Cancel, [this] { Hide(); });
}
void UI_Common_Reset_Item_Popup::Confirm() {
    // Only cash is checked beforehand; whether the item is there is left to the answer. The
    // requests take the opposite of m_bIsCash, so their flag is true when the item is to pay.
    if (m_bIsCash && K7DAziMgr::GetMyCash() < GetOffer().nPrice()) return OpenStore(Currency::CASH, true);
    if (m_bIsSkillTree)
        _MsgMgr::ReqSkillInit(nTheSKILL_TAB_TYPE, !m_bIsCash);
    else
        _MsgMgr::ReqPlaneTreeInit(nThePLANE_TREE_TAB, !m_bIsCash);
}
void UI_Common_Reset_Item_Popup::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_UI_Common_Reset_Item_Popup>(pThePacket)) {
        m_bIsSkillTree = p->bIsSkillTree;
        m_bIsResetAll = p->bIsResetAll;
        nTheSKILL_TAB_TYPE = p->nTheSKILL_TAB_TYPE;
        nThePLANE_TREE_TAB = p->nThePLANE_TREE_TAB;
        Show();
    }
    // Shared by both kinds of answer. Success keeps the popup open under the effect, and any other
    // code closes it.
    auto answered = [this](ERRCODE nCode) {
        if (nCode == ERRCODE::SUCCESS)
            DoFx(trn_Reset_Effect);
        else
            Hide();
    };
    if (auto* p = As<SM_K7_Req_SkillInit>(pThePacket)) answered(p->nErrCode);
    if (auto* p = As<SM_K7_Req_PlaneTreeInit>(pThePacket)) answered(p->nErrCode);
}
void UI_Common_Reset_Item_Popup::UpdateView_Main() {
    SetTexts({{lbl_Common_Reset_Item_Context, GetOffer().nTextIdx}});
    SetLabelText(lbl_Common_Reset_Item_Cost, Price(GetOffer().nPrice(), K7DAziMgr::GetMyCash()));
    m_pFrameWork_IconSlot->SetItemIcon(Sheet<ItemInfo>().Find(GetOffer().nItemInfoIdx));
    // Exactly one of the two is active, so the player sees which payment Confirm will use.
    SetActive(trn_Common_Reset_Cash, m_bIsCash);
    SetActive(trn_Common_Reset_Item, !m_bIsCash);
}
}
