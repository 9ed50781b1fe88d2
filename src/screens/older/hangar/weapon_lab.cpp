/*
 * Lets the player choose an item from a filtered, paged list and try to raise it by a level. The
 * selected record, m_p_ItemInfo, is what everything hangs on: slot messages set it,
 * UpdateView_Main draws from it, and OnClick_Btn_Execution builds the request from it. The result
 * comes back through DoMsg as SM_K7_Req_ItemUpgrade. Handlers there don't draw; they set
 * m_bNeedRefresh and leave the drawing to the next refresh.
 */
#include "weapon_lab.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/items.h"
#include "app/msg_mgr.h"
#include "app/value_mgr.h"
#include "core/clock.h"
#include "core/result_codes.h"
#include "records/item_messages.h"
#include "records/shop_messages.h"
#include "screens/growth/upgrade_refusals.h"
#include "screens/older/common/guide_arrow.h"
#include "state/older_user_data.h"
#include "state/user_data.h"
#include "tables/items.h"
#include "texts/common.h"
#include "texts/contents.h"
#include "texts/gear.h"
#include "texts/growth.h"
#include "texts/town.h"
#include "ui/common_popup.h"
#include "ui/ui_mgr.h"

namespace KVR7 {
WINDOW(UI_WeaponLab)

void UI_WeaponLab::InitSetting() {
    _UIMgr::LoadLobbyPopup("UI_WeaponLab_Upgrade_Popup");
    _UIMgr::LoadLobbyPopup("UI_WeaponLabResult_Popup");
    SetButtonEvent(btn_Execution, [this] { OnClick_Btn_Execution(); });
    SetButtonEvent(m_lstFilterz[0], [this] { ItemListFilterChange(ItemKind::EQUIPMENT); });
    SetButtonEvent(m_lstFilterz[1], [this] { ItemListFilterChange(ItemKind::MATERIAL); });
    SetButtonEnable(m_lstFilterz[2], false); // special items don't rise
}
void UI_WeaponLab::FrameWorkInit() {
    SetTitle(Say::ForgeTitle);
    m_pFrameWork_MainTab->SetActiveCount(1);
    m_pFrameWork_MainTab->SetMainTabLabel({Say::HarnessTitle});
    m_pFrameWork_MainTab->SelectMainTab(0, false);
    m_pFrameWork_Tip->Set(Say::ForgeTitle, Say::AboutRaisingPieces);
    m_pFrameWork_NpcStanding->SetViewInfo(3);
    // Both extras are of one type, so this one has to be told its kind; the stabilizer keeps the
    // default.
    m_pWeaponLab_Extra_Protectant->m_nKind = UI_WeaponLab_Extra::PROTECTANT;
}
void UI_WeaponLab::OnShow() {
    // The selection is kept while the window is hidden, so its record may be out of date by now.
    TakeCurrentRecord(m_p_ItemInfo);
    Post<_Msg4Client_MutiSelect_On>();
}

// -- Choosing

void UI_WeaponLab::ItemListFilterChange(ItemKind nKind) {
    // std::exchange returns the former filter, so bAgain is true when the pressed filter was
    // already on. As EQUIPMENT is on from the start, even the first press on it counts as a
    // repeat.
    const bool bAgain = std::exchange(m_nFilter, nKind) == nKind;
    // A repeat moves to the next of three orders and wraps, 0, 1, 2, 0; a change of filter starts
    // again with STARS.
    m_nFilterType = bAgain ? ItemOrder((int(m_nFilterType) + 1) % 3) : ItemOrder::STARS;
    // The page number belonged to the former list, and the new one may be shorter or in another
    // order.
    m_pFrameWork_PageButton->SetNowPage(0, false);
    RefreshUI();
}
void UI_WeaponLab::SelectItem4Default() {
    // Clears the flag as it reads it, so later calls end here.
    if (!std::exchange(m_bIsFirstEnter, false)) return;
    PointGuideAt(2);
    auto* pMy = K7DAziMgr::pUserData();
    // An empty ItemData tests false, so without user data nothing is posted. The item isn't
    // selected here; only its nDBIdx is sent out.
    if (const ItemData item = pMy ? pMy->older->RecommendUpgradeItem() : ItemData())
        Post<_Msg4Client_UI_WeaponLab_Default_Item_Select>([&](auto& msg) { msg.nDBIdx = item.nDBIdx(); });
}
void UI_WeaponLab::OnGuideButton(int32_t nTheButtonIdx) {
    // The guide's buttons act through the same handlers as the player's own clicks, so the pause
    // and the checks of a try apply here, too.
    if (nTheButtonIdx == 2302) OnClick_Btn_Execution();
    auto first =
        std::ranges::find_if(m_lstListItemz, [](auto& pSlot) { return pSlot->m_bIsShow && pSlot->p_ItemInfo; });
    if (nTheButtonIdx == 2301 && first != m_lstListItemz.end()) (*first)->OnClick_Btn_MyItemSlot();
}

void UI_WeaponLab::DoMsg(const BasePacket* pThePacket) {
    if (!m_bIsReady) return;
    if (auto* p = As<_Msg4Client_MyItemSlot_Select>(pThePacket)) {
        m_p_ItemInfo = p->p_ItemInfo;
        m_bNeedRefresh = true;
    }
    if (auto* p = As<_Msg4Client_Tutorial_Guide_ButtonClicked>(pThePacket)) OnGuideButton(p->nButtonIdx);
    if (As<SM_K7_Msg_ItemRefresh>(pThePacket)) {
        // The refresh may have brought a newer record of the selected item; drawing from the old
        // one would show its former level.
        TakeCurrentRecord(m_p_ItemInfo);
        m_bNeedRefresh = true;
    }
    if (auto* p = As<SM_K7_Req_ShopBuy>(pThePacket)) {
        if (p->nErrCode == ERRCODE::FAIL_INVENTORYFULL) UI_Common_Popup::Tell(Say::PackFull);
        m_bNeedRefresh = true;
    }
    if (auto* p = As<SM_K7_Req_ItemUpgrade>(pThePacket)) {
        TellUpgradeRefusal(p->nErrCode);
        // The item is gone, so its record must be let go. UpdateView_Main then draws the empty
        // state, and a further click finds nothing to raise.
        if (p->nErrCode == ERRCODE::ITEMBUILDUP_FAIL_PERCENT_ITEM_DESTORY) m_p_ItemInfo = nullptr;
        PlaySound("TUNE_UP_Normal");
        m_bNeedRefresh = true;
    }
}

// -- Drawing

void UI_WeaponLab::UpdateView_Main() {
    const ItemData item(m_p_ItemInfo);
    const int32_t nLevel = item ? m_p_ItemInfo->nUpgrade : 0;
    const bool bAtTop = nLevel >= UI_Weaponlab_ItemInfo::kHighestLevel, bFits = IsForTheLab(item.infoItem);
    // The row is looked up by the present level: for an item at +3 it is row 3 that holds the
    // price of the next try. OnClick_Btn_Execution uses the same row, so the price shown is the
    // price checked.
    auto* pTry = item ? Sheet<ItemUpgradeInfo>().Find(nLevel) : nullptr;

    if (bFits)
        m_pFrameWork_IconSlot->SetItemIcon(item.infoItem, false);
    else
        m_pFrameWork_IconSlot->SetEquipIcon("");
    SetLabelText(lbl_Weaponlab_Item_Name, bFits ? std::string(item.szName()) : Lang(Say::ChooseAPiece));
    SetLabelText(lbl_Weaponlab_Item_UpgradeStep, item ? Lang(Say::PieceLevel, nLevel) : "");
    m_pWeaponlab_ItemInfo->SetItemInfo(m_p_ItemInfo);
    m_pFrameWork_ItemOptions->SetItemInfo(m_p_ItemInfo);
    m_pWeaponLab_Extra_Stabilizer->SetLevel(nLevel);
    m_pWeaponLab_Extra_Protectant->SetLevel(nLevel);

    SetTexts({{lbl_Execution_Text, Say::RaisePiece}, {lbl_Upgrade_Notice, Say::AsGoodAsItGets}});
    SetLabelText(lbl_Execution_Gold, pTry ? Price(pTry->nGhem, K7DAziMgr::GetMyGhem()) : "");
    SetActive(trn_Upgrade_Notice, bAtTop);
    SetButtonEnable(btn_Execution, item && !bAtTop);
    UpdateView_List();
}
void UI_WeaponLab::UpdateView_List() {
    for (int32_t i = 0; i < 3; ++i) {
        SetLabelText(m_lstFilterTextz[i], Lang(Say::Gear + i));
        // Buttons count from 0 and kinds from 1, so i = 0 is marked for ItemKind(1). The order
        // must agree with the handlers set in InitSetting.
        SetActive(m_lstFilterMarkz[i], m_nFilter == ItemKind(i + 1));
    }
    m_pFrameWork_PageButton->Fill(m_lstListItemz, MyItemsOf(m_nFilter, m_nFilterType), [&](auto& slot, auto& item) {
        // Compared by nDBIdx, not by pointer, as the record held here may be another object than
        // the one in the list.
        slot.m_bSelect = m_p_ItemInfo && m_p_ItemInfo->nDBIdx == item.nDBIdx();
        slot.SetItemData(item);
    });
}

// -- A try

void UI_WeaponLab::OnClick_Btn_Execution() {
    constexpr double kPause = 2;
    // After a click at 10.0 the next one counts from 12.0 on. An empty tick means no click yet, so
    // the first is not held back.
    if (_gValueMgr::IsUIAnimationPlaying() || (m_fButtonClickTick && Clock::GameTime() < *m_fButtonClickTick + kPause))
        return;
    // Taken before the checks below, so a refused try starts the pause as well.
    m_fButtonClickTick = Clock::GameTime();
    auto* pTry = m_p_ItemInfo ? Sheet<ItemUpgradeInfo>().Find(m_p_ItemInfo->nUpgrade) : nullptr;
    if (!pTry) return;

    const auto &protectant = *m_pWeaponLab_Extra_Protectant, &stabilizer = *m_pWeaponLab_Extra_Stabilizer;
    // The id and both counts are captured by value at the click. The popup may call this later,
    // when another item is selected or the extras have changed.
    auto send = [nDBIdx = m_p_ItemInfo->nDBIdx, nProtect = protectant.nSpentCnt(),
                 nStabilize = stabilizer.nSpentCnt()] { _MsgMgr::ReqItemUpgrade(nDBIdx, nProtect, nStabilize); };
    // Only the first obstacle is told: the protectant, then the stabilizer, then the ghem. With 2
    // owned and 3 to be spent, nothing is sent. If all suffices but a failure can delete the item
    // and no protectant is used, the popup gets send as its callback; otherwise it is called at
    // once.
    if (protectant.nOwnedCnt() < protectant.nSpentCnt())
        TellUpgradeRefusal(ERRCODE::ITEMBUILDUP_FAIL_PROTECTITEM);
    else if (stabilizer.nOwnedCnt() < stabilizer.nSpentCnt())
        TellUpgradeRefusal(ERRCODE::ITEMBUILDUP_FAIL_STABILIZERITEM);
    else if (K7DAziMgr::GetMyGhem() < pTry->nGhem)
        OpenStore(Currency::GHEM, true);
    else if (!protectant.m_bUse && pTry->nIsFailDelete == 1)
        UI_Common_Popup::SetPopup(UI_Common_Popup::kUsualTitle, Say::TryWithoutPadding, send);
    else
        send();
}
}
