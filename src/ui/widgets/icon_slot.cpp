/*
 * Shows an item, skill, airplane or plain picture in a slot. The icon setters reduce their input
 * to a Picture and hand it to Set, which stores it with the item's table row and record and
 * redraws. UpdateView_Main draws from these three alone, so it can run again at any time. An item
 * refresh swaps in the newer record and asks for such a redraw. InitSetting ties the parts to the
 * slot's size and adds the drag component.
 */
#include "icon_slot.h"
#include "app/k7dazi_mgr.h"
#include "drag_item.h"
#include "records/item_messages.h"
#include "records/older/town.h"
#include "records/rewards.h"
#include "tables/airplanes.h"
#include "tables/items.h"
#include "tables/shop.h"
#include "tables/skills.h"
#include "texts/common.h"
#include "texts/shop.h"

namespace KVR7 {
WINDOW(UI_FrameWork_IconSlot)

void ShowRewards(const SubList<UI_FrameWork_IconSlot>& slots, const List<Ptr<_EventRewardInfo>>& rewardz) {
    slots.Fill(rewardz, [](auto& slot, auto& pReward) {
        // A null reward empties its slot instead of being skipped, so the others keep their
        // places.
        if (pReward)
            slot.SetItemIcon(*pReward);
        else
            slot.SetIcon("");
    });
}

// -- What it shows

void UI_FrameWork_IconSlot::Set(Picture picture, const ItemInfo* pTheItemInfo, Ptr<_ItemInfo> pTheRecord) {
    // Picture, row and record change together, so that a count or grade of the former item can't
    // appear beside the new icon.
    m_picture = std::move(picture);
    m_pItemInfo = pTheItemInfo;
    m_pItemInfoData = std::move(pTheRecord);
    UpdateView_Main();
}

void UI_FrameWork_IconSlot::SetItemIcon(const Ptr<_ItemInfo>& pRecord, const ItemInfo* pInfo, bool bTheShowLabel) {
    // The frame's colour comes from the record's grade; without a record, or a row for its grade,
    // the plain frame is used.
    auto* pGrade = pRecord ? InfozLib::Sheet<ItemGradeInfo>().Find(pRecord->nGrade) : nullptr;
    Picture picture{.szBackgroundName = pGrade ? Format("item_bg_{0}", pGrade->szBorderFileName) : kPlainFrame,
                    .bShowLabel = bTheShowLabel};
    if (pInfo) {
        picture.szIconName = pInfo->szIconName;
        picture.nNameIdx = pInfo->nName_Idx;
    }
    Set(std::move(picture), pInfo, pRecord);
}
void UI_FrameWork_IconSlot::SetItemIcon(int32_t nTheInfoIdx, bool bTheShowLabel) {
    SetItemIcon(Infoz<ItemInfo>(nTheInfoIdx), bTheShowLabel);
}
void UI_FrameWork_IconSlot::SetItemIcon(const _EventRewardInfo& reward) { SetItemIcon(ItemData::Create(reward)); }
void UI_FrameWork_IconSlot::SetItemIcon(const _UserShopItem& goods) { SetItemIcon(goods.itemInfo); }

// Finds out what kind of thing this is and passes it to the setter for that kind. Ghem and cash
// are mere amounts without an item index, so they go as a reward with index -1 and the amount. A
// mercenary is shown as its airplane. What fits nothing, null included, ends as item index -1.
void UI_FrameWork_IconSlot::SetThingIcon(const Ptr<_BaseItemInfo>& pThing) {
    if (auto p = Cast<_ItemInfo>(pThing)) return SetItemIcon(p);
    if (auto p = Cast<_SkillItemInfo>(pThing)) return SetSkillIcon(p, false);
    if (auto p = Cast<_GhemInfo>(pThing)) return SetItemIcon(_EventRewardInfo(POST_TYPE::GHEM, -1, p->nGhem));
    if (auto p = Cast<_CashItemInfo>(pThing)) return SetItemIcon(_EventRewardInfo(POST_TYPE::CASH, -1, p->nCash));
    if (auto p = Cast<_MercenaryItemInfo>(pThing)) return SetAirplaneIcon(MercenaryData(p).infoAirplane);
    if (pThing && pThing->isPlane()) return SetAirplaneIcon(pThing->nInfoIdx);
    SetItemIcon(pThing && (pThing->isMedal() || pThing->isTactician()) ? pThing->nInfoIdx : -1);
}

void UI_FrameWork_IconSlot::SetSkillIcon(const Ptr<_SkillItemInfo>& pRecord, const SkillInfo* pInfo, bool bShowLabel) {
    if (!pInfo) return Set({});
    // The level is written even without a record, as level 0.
    Set({.szIconName = pInfo->szSkillIconName,
         .szBackgroundName = kPlainFrame,
         .nNameIdx = pInfo->nName_Idx,
         .bShowLabel = bShowLabel,
         .szLevel = Lang(Say::Level, pRecord ? pRecord->nUpgrade : 0)});
}
void UI_FrameWork_IconSlot::SetSkillIcon(int32_t nTheInfoIdx, bool bTheShowLabel) {
    SetSkillIcon(Infoz<SkillInfo>(nTheInfoIdx), bTheShowLabel);
}

void UI_FrameWork_IconSlot::SetAirplaneIcon(const AirplaneInfo* pInfo, bool bTheShowLabel) {
    if (!pInfo) return Set({});
    Set({.szIconName = pInfo->szPortraitTexture, .nNameIdx = pInfo->nAirplaneNameIdx, .bShowLabel = bTheShowLabel});
}
void UI_FrameWork_IconSlot::SetAirplaneIcon(int32_t nTheInfoIdx, bool bTheShowLabel) {
    SetAirplaneIcon(Infoz<AirplaneInfo>(nTheInfoIdx), bTheShowLabel);
}

void UI_FrameWork_IconSlot::SetShopIcon(const ShopListInfo* pInfo, const std::string& szBackground, bool bShowLabel) {
    // Only goods that are airplanes have a name here. Others get -1, which UpdateView_Main does
    // not show.
    auto* pAirplane = pInfo ? InfozLib::Sheet<AirplaneInfo>().Find(pInfo->nItemInfoIdx) : nullptr;
    Set({.szIconName = pInfo ? std::string(pInfo->szIconName) : "",
         .szBackgroundName = szBackground,
         .nNameIdx = pAirplane ? pAirplane->nAirplaneNameIdx : -1,
         .bShowLabel = bShowLabel});
}
void UI_FrameWork_IconSlot::SetIcon(const std::string& szTheIcon, const std::string& szTheBackground) {
    Set({.szIconName = szTheIcon, .szBackgroundName = szTheBackground});
}
void UI_FrameWork_IconSlot::SetEquipIcon(const std::string& szTheIcon, const std::string& szTheBackground) {
    // The picture goes to the blank thumbnail, which InitSetting insets further than that of an
    // item.
    Set({.szBackgroundName = szTheBackground.empty() ? kPlainFrame : m_picture.szBackgroundName,
         .szBlankName = szTheIcon});
}
// The name is kept in the picture, which the icon setters replace, so call this after them.
void UI_FrameWork_IconSlot::SetPassiveItemName(std::string szTheName) {
    m_picture.szPassiveName = std::move(szTheName);
    UpdateView_Main();
}

void UI_FrameWork_IconSlot::DoMsg(const BasePacket* pThePacket) {
    // Slots without a record show nothing that this packet could change.
    if (!m_pItemInfoData || !As<SM_K7_Msg_ItemRefresh>(pThePacket)) return;
    // Matched by the record's own index, not the kind of item. An item that is no longer found
    // keeps its last record.
    if (ItemData owned = K7DAziMgr::GetMyItemData(m_pItemInfoData->nDBIdx)) m_pItemInfoData = owned.itemInfo;
    m_bNeedRefresh = true;
}

// -- How

void UI_FrameWork_IconSlot::InitSetting() {
    // Layouts measure in units; these grow with the slot.
    Transform* pFrame = &btn_IconItemSlot->GetTransform();
    // Ties a rectangle to fractions of the frame, from its lower left corner to its upper right.
    // In a slot 100 wide, 0.07 to 0.93 reaches from 7 to 93.
    auto span = [&](UIRect& rect, vec2 low, vec2 high) {
        rect.leftAnchor = {pFrame, low.x};
        rect.bottomAnchor = {pFrame, low.y};
        rect.rightAnchor = {pFrame, high.x};
        rect.topAnchor = {pFrame, high.y};
    };
    txr_Background->border = {1, 1, 1, 1}; // so that the frame's rim does too
    span(*txr_Thumbnail, vec2(0.07f), vec2(0.93f));
    span(*txr_Thumbnail_Blank, vec2(0.16f), vec2(0.84f));
    // Heights count from the bottom, so this is the upper left corner.
    span(*txr_ItemGradeStar, {0.07f, 0.73f}, {0.27f, 0.93f});
    lbl_Upgrade->topAnchor = lbl_Item_Time_Info->topAnchor = {pFrame, 0.15f, 19};

    m_pDragableItem = &pFrame->GetGameObject().Add<DragableItem>();
    m_pDragableItem->cloneOnDrag = true;
    // A slot starts untouchable and lets taps through until its owner enables it.
    SetButtionEnable(false);
}

void UI_FrameWork_IconSlot::SetButtionEnable(bool bTheEnable, Dele_VoidCallback deleTheOnButton) {
    SetTouchable(*btn_IconItemSlot, bTheEnable);
    // Enabling without a callback keeps the one that was set before.
    if (!bTheEnable || !deleTheOnButton) return;
    SetButtonEvent(btn_IconItemSlot, [this, callback = std::move(deleTheOnButton)] {
        // The row is read at the tap, not when the callback is set, so a slot that has since been
        // given another item hands over that one.
        SetDragableItem_ItemInfo(m_pItemInfo ? ItemData::Create(m_pItemInfo->nIdx, 1) : ItemData());
        callback();
    });
}
void UI_FrameWork_IconSlot::SetDragableItem_ItemInfo(const ItemData& TheItemData) {
    // The component exists only after InitSetting; before that the item is ignored.
    if (m_pDragableItem) m_pDragableItem->Set_ItemInfo(TheItemData);
}

// Needs both the table row and the record, which it reads unchecked; UpdateView_Main calls it only
// when both are there.
std::string UI_FrameWork_IconSlot::CountText() const {
    constexpr int32_t kItemOfMinutes = 14077, kMinutesOfDay = 1440, kUnitsOfDigit = 11;
    auto& info = *m_pItemInfo;
    // Things that are not counted show their upgrade instead, from 2 on: upgrade 1 gives nothing,
    // 2 gives +2. Decals, medals, nation marks and nose art have no level to show.
    if (!info.bIsSpecial && !info.bIsSpecialUse && !info.bIsCntCombine) {
        const bool bHasLevel = !info.bIsDecal && !info.bIsMedal && !info.bIsNationMark && !info.bIsNoseArt;
        return bHasLevel && m_pItemInfoData->nUpgrade >= 2 ? Format("[b]+[/b]{0}", m_pItemInfoData->nUpgrade) : "";
    }
    const int32_t nCnt = m_pItemInfoData->nCnt;
    if (nCnt <= 1) return "";
    // This item's count is in minutes. From a day on it is rounded up to days, so 1440 is 1 day
    // and 1441 is 2; below that, 125 reads 2:05.
    if (m_pItemInfoData->nInfoIdx == kItemOfMinutes)
        return nCnt >= kMinutesOfDay ? Lang(Say::Days, (nCnt - 1) / kMinutesOfDay + 1)
                                     : Lang(Say::Hours, Format("{0}:{1:D2}", nCnt / 60, nCnt % 60));
    // What does not fit is cut to thousands or millions, never rounded up.
    lbl_Upgrade->UpdateAnchors();
    // Characters that fit beside the x: a label 66 wide has room for 66 / 11 - 1 = 5. The floor of
    // 4 lets any count below 10,000 fit as bare digits.
    const auto nRoom = size_t(std::max(lbl_Upgrade->width / kUnitsOfDigit - 1, 4));
    std::string szCnt = Amount(nCnt);
    if (szCnt.size() > nRoom && nCnt < 10'000) szCnt = Format("{0}", nCnt);
    // Each step runs only if the text is still too long. With room for 4, 1,234,567 fails in full
    // and in thousands and becomes 1.2M, while 12,999,999 skips the decimal and becomes 12M.
    if (szCnt.size() > nRoom) szCnt = Amount(nCnt / 1000) + "K";
    if (szCnt.size() > nRoom && nCnt < 10'000'000) szCnt = Format("{0}.{1}M", nCnt / 1'000'000, nCnt / 100'000 % 10);
    if (szCnt.size() > nRoom) szCnt = Format("{0}M", nCnt / 1'000'000);
    return "[b]x[/b]" + szCnt;
}

void UI_FrameWork_IconSlot::UpdateView_Main() {
    auto& picture = m_picture;
    SetTexture(txr_Thumbnail, picture.szIconName);
    SetTexture(txr_Background, picture.szBackgroundName);
    SetTexture(txr_Thumbnail_Blank, picture.szBlankName);
    SetActive(txr_ItemGradeStar, m_pItemInfo && !m_pItemInfo->bIsSpecial && !m_pItemInfo->bIsCntCombine);
    // A passive name wins over the item's own, even if it is empty or labels are off.
    SetLabelText(lbl_Name, picture.szPassiveName.value_or(
                               picture.bShowLabel && picture.nNameIdx > 0 ? Lang(picture.nNameIdx) : ""));

    // The count needs row and record; without them the label falls back to szLevel, which
    // SetSkillIcon fills.
    const bool bCounted = picture.bShowLabel && m_pItemInfo && m_pItemInfoData;
    SetLabelText(lbl_Upgrade, bCounted ? CountText() : picture.bShowLabel ? picture.szLevel : "");
    // An item that expires shows its remaining time in place of the count panel.
    const bool bExpires = bCounted && m_pItemInfoData->isPeriod();
    SetActive(trn_ItemInfo, !bExpires);
    SetActive(trn_ItemTimeInfo, bExpires);
    if (!bExpires) return;
    const int64_t nSeconds = m_pItemInfoData->nRemainExpireSec();
    // Whole days, then the rest of the day: 200,000 seconds are 2 days and 27,200 seconds, which
    // is 7 hours, 33 minutes and 20 seconds.
    SetLabelText(lbl_Item_Time_Info, Format("{0}:{1}", nSeconds / 86400, HoursMinutesSeconds(nSeconds % 86400)));
}
}
