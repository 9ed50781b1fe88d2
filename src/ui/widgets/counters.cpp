/*
 * Shows the player's resources, level and medal, a gauge and a nation's flag. The counters and the
 * level panel hold no amounts of their own: a message that changes the purse only marks them for
 * refresh, and UpdateView_Main then reads K7DAziMgr anew. Which resource a counter shows is set
 * from outside, which redraws it at once. Owned and MyLevel are the shared readers, and both cope
 * with a player record that is not there yet.
 */
#include "counters.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/contents.h"
#include "records/account_messages.h"
#include "records/battle_participants.h"
#include "records/item_messages.h"
#include "records/pilot.h"
#include "state/user_data.h"
#include "tables/items.h"
#include "tables/progress.h"
#include "tables/settings.h"
#include "texts/gear.h"
#include "texts/shop.h"
#include "ui/common_popup.h"

namespace KVR7 {
WINDOW(UI_MyResources)
WINDOW(UI_FrameWork_MyResource)
WINDOW(UI_FrameWork_MyLevelInfo)
WINDOW(UI_MyResources_N)
WINDOW(UI_FrameWork_Gauge)
WINDOW(UI_FrameWork_FlagIcon)

namespace counters {
// The one list of packets that make the counters and the level panel stale. A new packet that
// alters an amount belongs here, or they would go on showing the old one.
bool ChangesThePurse(const BasePacket* p) {
    return As<SM_K7_Msg_PilotRefresh>(p) || As<SM_K7_Msg_ItemRefresh>(p) || As<_Msg4Client_Resource_Refresh>(p);
}
// Null without a player record, so callers check the result before they read it.
const LevelInfo* MyLevel() {
    auto* pMe = K7DAziMgr::pPCInfo();
    return pMe ? Infoz<LevelInfo>(pMe->nLevel) : nullptr;
}
// The first five are fields of the player's record; the ticket and the two marks are items,
// counted in the user data by item index. None, and any resource while there is no record, gives
// 0.
int64_t Owned(ENUM_MY_RESOURCES nResource) {
    auto* pMe = K7DAziMgr::pPCInfo();
    if (!pMe) return 0;
    switch (nResource) {
        using enum ENUM_MY_RESOURCES;
    case Cash: return pMe->nCash;
    case Ghem: return pMe->nGhem;
    case SkillPoint: return pMe->nSkillPoint;
    case TechPoint: return pMe->nTechPoint;
    case Fuel: return pMe->nFuel;
    case RemodelTicket: return K7DAziMgr::pUserData()->GetItemCnt(14007);
    case MERCENARY_MARK_NORMAL: return K7DAziMgr::pUserData()->GetItemCnt(17020);
    case MERCENARY_MARK_ADVANCED: return K7DAziMgr::pUserData()->GetItemCnt(17021);
    default: return 0;
    }
}
}

// -- Counters

void UI_MyResources::InitSetting() {
    SetButtonEvent(btn_Slot, [this] { OnClick_Btn_Slot(); });
}
void UI_MyResources::SetShowResources(ENUM_MY_RESOURCES nTheResource) {
    m_nShowResources = nTheResource;
    RefreshUI();
}
// Or-ed in, so that an unrelated packet does not clear a refresh that is still pending.
void UI_MyResources::DoMsg(const BasePacket* pThePacket) { m_bNeedRefresh |= counters::ChangesThePurse(pThePacket); }

void UI_MyResources::UpdateView_Main() {
    struct Look {
        ENUM_MY_RESOURCES nResource;
        bool bHasPlus;
        int32_t nNameIdx;
        const char* szIcon;
    };
    using enum ENUM_MY_RESOURCES;
    // Rows are found by resource, not by position, so their order is free. A resource that is to
    // be shown needs a row here and a case in Owned.
    static constexpr Look kLooks[] = {
        {Cash, true, Say::Amber, "Icon_Resource_Cash"},
        {Ghem, true, Say::Glimmer, "MainFrame_Icon3"},
        {SkillPoint, false, Say::SkillPointsCounter, "MainFrame_Icon4"},
        {TechPoint, false, Say::LorePointsCounter, "MainFrame_Icon5"},
        {Fuel, false, Say::FuelCounter, "MainFrame_Icon1"},
        {RemodelTicket, true, Say::RebuildingTicket, "item_icon_special_14007"},
        {MERCENARY_MARK_NORMAL, true, Say::CompanionsMark, "Icon_Mercenary_Normal"},
        {MERCENARY_MARK_ADVANCED, true, Say::FineCompanionsMark, "Icon_Mercenary_Advanced"}};
    auto* pLook = std::ranges::find(kLooks, m_nShowResources, &Look::nResource);
    SetActive(trn_Button_Slot, pLook != std::end(kLooks) && pLook->bHasPlus);
    // None has no row: the plus is hidden above, and the labels and the icon stay as they were.
    if (pLook == std::end(kLooks)) return;
    SetLabelText(lbl_Resources_Name, Lang(pLook->nNameIdx));
    SetLabelText(lbl_Resources_Value, Amount(counters::Owned(m_nShowResources)));
    SetTexture(txr_MyResourcesIcon, pLook->szIcon);
}
void UI_MyResources::OnClick_Btn_Slot() {
    if (m_nShowResources == ENUM_MY_RESOURCES::Cash) OpenStore(Currency::CASH, false);
    if (m_nShowResources == ENUM_MY_RESOURCES::Ghem) OpenStore(Currency::GHEM, false);
    if (m_nShowResources == ENUM_MY_RESOURCES::RemodelTicket) OfferInLobby(2);
}

void UI_FrameWork_MyResource::SetResourceType(int32_t nTheType) {
    m_nResourceType = nTheType;
    RefreshUI();
}
void UI_FrameWork_MyResource::DoMsg(const BasePacket* p) { m_bNeedRefresh |= counters::ChangesThePurse(p); }
void UI_FrameWork_MyResource::UpdateView_Main() {
    using enum ENUM_MY_RESOURCES;
    // Indexed by Type less FUEL, so the rows must keep the order of Type, which differs from that
    // of ENUM_MY_RESOURCES. TECH_POINT is 4, which picks row 3, the one with TechPoint.
    static constexpr std::pair<ENUM_MY_RESOURCES, int32_t> kTypes[] = {{Fuel, Say::Fuel},
                                                                       {Cash, Say::Amber},
                                                                       {Ghem, Say::Glimmer},
                                                                       {TechPoint, Say::LorePoints},
                                                                       {SkillPoint, Say::SkillPoints}};
    // The icon's number is the type itself, so CASH asks for MainFrame_Icon2; type 0 clears the
    // picture.
    SetTexture(txr_Resource_Icon, m_nResourceType ? Format("MainFrame_Icon{0}", m_nResourceType) : "");
    // Keeps the index below within the five rows. The value label is not touched on this way out.
    if (m_nResourceType < FUEL || m_nResourceType > SKILL_POINT) return SetLabelText(lbl_Resource_Type, "");
    const auto [nResource, nNameIdx] = kTypes[m_nResourceType - FUEL];
    const int64_t nOwned = counters::Owned(nResource);
    auto* pLevel = counters::MyLevel();
    SetLabelText(lbl_Resource_Type, Lang(nNameIdx));
    // Fuel alone is shown against its limit, such as 7/20, where the limit comes from the row of
    // the player's level and is 0 without one.
    SetLabelText(lbl_Resource_Value,
                 nResource == Fuel ? Format("{0}/{1}", nOwned, pLevel ? pLevel->nMaxFuel : 0) : Amount(nOwned));
}

void UI_FrameWork_MyLevelInfo::DoMsg(const BasePacket* p) { m_bNeedRefresh |= counters::ChangesThePurse(p); }
// Every source may be null, so before the player record arrives this shows level 0, an empty
// gauge, and no medal or name.
void UI_FrameWork_MyLevelInfo::UpdateView_Main() {
    auto* pMe = K7DAziMgr::pPCInfo();
    auto* pLevel = counters::MyLevel();
    SetLabelText(lbl_PlayerLevel, Format("LEVEL : {0}", pMe ? pMe->nLevel : 0));
    // Pictures are numbered from 00 and classes from 1, so class 3 takes ic_level02. The lower
    // bound turns class 0 into ic_level00, which also serves when there is no level row.
    SetTexture(txr_Classes_Icon, Format("ic_level{0:D2}", pLevel ? std::max(pLevel->nClass - 1, 0) : 0));
    SetGauge(spr_PlayerExp_Gauge, pMe ? double(pMe->nExp) : 0, pLevel ? double(pLevel->lMaxExp) : 0);
    auto pMedal = pMe ? pMe->equippedMedal() : nullptr;
    // A medal needs both an equipped record and its table row; if either is missing, name and icon
    // are cleared together.
    auto* pMedalInfo = pMedal ? Infoz<ItemInfo>(pMedal->nInfoIdx) : nullptr;
    SetLabelText(lbl_MyLevelInfo_Medal, pMedalInfo ? Lang(pMedalInfo->nName_Idx) : "");
    SetTexture(txr_MyLevelInfo_MedalIcon, pMedalInfo ? std::string(pMedalInfo->szIconName) : "");
    SetPlainText(lbl_PlayerName, pMe ? std::string(pMe->szNickName) : "");
}

// A counter starts with None and would show nothing, so each is given its resource here.
void UI_MyResources_N::FrameWorkInit() {
    using enum ENUM_MY_RESOURCES;
    m_pMyResources_SkillPoint->SetShowResources(SkillPoint);
    m_pMyResources_TechPoint->SetShowResources(TechPoint);
    m_pMyResources_Cash->SetShowResources(Cash);
    m_pMyResources_Ghem->SetShowResources(Ghem);
    m_pMyResources_Fuel->SetShowResources(Fuel);
    m_pMyResources_Ticket->SetShowResources(RemodelTicket);
}

// -- Gauge and flag

void UI_FrameWork_Gauge::SetGaugeValue(float fTheValue, float fTheAddValue) {
    char szValue[32];
    // Seven significant digits are about what a float holds, and %g drops trailing zeros, so a
    // half reads 50 and not 50.00000.
    std::snprintf(szValue, sizeof szValue, "%.7g", fTheValue * 100);
    const float fMore = (fTheAddValue - fTheValue) * 100;
    // The gain is cut to whole points, so 2.9 reads as 2.
    SetLabelText(lbl_Gauge_Value, fMore < 1 ? szValue : Format("{0} + {1}", std::string(szValue), int32_t(fMore)));
    SetGauge(spr_Gauge_Value, fTheValue, 1);
    SetGauge(spr_Gauge_Addition, fTheAddValue, 1);
}
void UI_FrameWork_Gauge::SetTweenColor_All(float r, float g, float b, float a) {
    // With both ends equal, a tween gives the same colour wherever it is in its run.
    for (auto* pTween : GetGameObject().GetInChildren<TweenColor>(true)) pTween->from = pTween->to = Color(r, g, b, a);
}

Routine UI_FrameWork_FlagIcon::Initialize() {
    // The base has to finish first; the flag then shows itself without being opened by anyone.
    co_await UI_Base::Initialize();
    Show();
}
// Any other code, such as the -1 that SetFlagInfo passes for a null record, gives an empty name.
const char* UI_FrameWork_FlagIcon::FlagOf(int32_t nCode) {
    return nCode == Int(NATION::AXIS) ? "Flag_Axis_A" : nCode == Int(NATION::ALLI) ? "Flag_Allies_A" : "";
}
void UI_FrameWork_FlagIcon::SetFlagInfo(const _MissionPCInfo* p) { SetFlagInfo(p ? p->nNationCode : -1); }
void UI_FrameWork_FlagIcon::SetFlagInfo(const _RankPCInfo* p) { SetFlagInfo(p ? p->nNationCode : -1); }
void UI_FrameWork_FlagIcon::SetFlagInfo(const _PCSimpleInfo* p) { SetFlagInfo(p ? p->nNationCode : -1); }
void UI_FrameWork_FlagIcon::SetFlagInfo(std::string_view szTheSystemLanguage) {
    // Clears the old flag, so a language without a row leaves none. The first matching row wins,
    // and m_nNationCode stays -1 even then, since the picture is set directly.
    SetFlagInfo(-1);
    for (auto* pRow : Sheet<NationalFlagInfo>())
        if (pRow->szSystemLanguage == szTheSystemLanguage) return void(SetTexture(txr_FlagIcon, pRow->szFlagImgName));
}
}
