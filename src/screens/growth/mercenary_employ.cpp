// Who the chosen mercenary is and what it costs, and the three places beside the hero.
#include "app/k7dazi_mgr.h"
#include "app/messages/contents.h"
#include "battle/units/unit_main_player.h"
#include "battle/units/unit_npc_vehicle.h"
#include "core/result_codes.h"
#include "formulas/item_calc_vdl.h"
#include "mercenary_views.h"
#include "service/request.h"
#include "service/ui_noti.h"
#include "state/user_data.h"
#include "tables/dungeons.h"
#include "tables/progress.h"
#include "texts/battle.h"
#include "texts/common.h"
#include "texts/contents.h"
#include "texts/growth.h"
#include "texts/hud.h"

namespace KVR7 {

// One row stands for one place beside the hero: who is there, and whether the place is open, lent
// for a time, locked or on sale. All of it is read anew at each drawing, from the equipped item at
// m_nSlotIdx and from the user data, so the row keeps no copy that could grow old. News of the
// player or the timer is enough to bring it up to date.
class UI_Mercenary_Employ_ListItem : public UI_Base {
    BOUND(Transform, trn_Mercenary_Select01, trn_Mercenary_Name01, trn_Mercenary_Lock01, trn_Mercenary_Date,
          trn_Mercenary_Slot_Buy, trn_Mercenary_Slot_Effect);
    BOUND(UILabel, lbl_Mercenary_Level01, lbl_Mercenary_Select01, lbl_Mercenary_Name01, lbl_Mercenary_Lock01,
          lbl_Mercenary_Date, lbl_Mercenary_Date_Value);
    BOUND(UIButton, btn_Mercenary_Reset01);
    BOUND(UITexture, txr_Mercenary_Icon01);
    SUB(UI_FrameWork_Button, m_pMercenary_Slot_Buy);
    SUB(UI_Common_Notice, m_pCommon_Notice_Buy);

public:
    int32_t m_nSlotIdx = 0;

private:
    MercenaryData m_MercenaryData() const {
        // Needs the mercenary positions to follow one another in the enum: row 2 reads the value
        // two after MERCENARY1.
        const auto nPos = ITEM_EQUIPPOS(Int(ITEM_EQUIPPOS::MERCENARY1) + m_nSlotIdx);
        return MercenaryData(K7DAziMgr::GetEquippedItem<_MercenaryItemInfo>(nPos));
    }

    void FrameWorkInit() override {
        SetButtonEvent(btn_Mercenary_Reset01, [this] { OnClick_Btn_Mercenary_Reset01(); });
        m_pMercenary_Slot_Buy->Set(Say::BuyPlace, [this] { OnClick_Btn_Mercenary_Slot_Buy(); });
    }
    void OnShow() override { // when the free days end, the price changes
        Every(1, [this] { RefreshUI(); });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        if (IsNewsOfPlayer(pThePacket)) m_bNeedRefresh = true;
    }

    void UpdateView_Main() override {
        auto* pMy = K7DAziMgr::pUserData();
        if (!pMy) return;
        const auto mercenary = m_MercenaryData();
        const int32_t nOpenCnt = pMy->GetMercenarySlotCnt(), nFreeSec = pMy->GetMercenarySlotFreeSec();
        // The first place is lent for a time, and meanwhile on sale.
        const int32_t nPrice = pMy->GetMercenarySlotExtendCashPrice();
        // With one place open and free time left, 1 - 1 = 0 offers the lent place itself; with the
        // time at 0, the same count offers row 1, the next in line. A negative price takes the
        // offer from all rows.
        const bool bIsOnSale = nPrice >= 0 && m_nSlotIdx == (nFreeSec > 0 ? nOpenCnt - 1 : nOpenCnt);
        SetTexts({{lbl_Mercenary_Select01, Say::FreePlace}, {lbl_Mercenary_Date, Say::LentFor}});
        SetActive(trn_Mercenary_Name01, bool(mercenary));
        SetActive(trn_Mercenary_Select01, !mercenary && m_nSlotIdx < nOpenCnt);
        SetActive(trn_Mercenary_Lock01, m_nSlotIdx >= nOpenCnt); // also over one whose place has run out
        // Blank where someone still stands or the place can be bought; otherwise the number counts
        // from one, so row 2 speaks of place 3.
        SetLabelText(lbl_Mercenary_Lock01, mercenary || bIsOnSale ? "" : Lang(Say::PlaceComesAfter, m_nSlotIdx + 1));
        SetLabelText(lbl_Mercenary_Name01, mercenary.szName());
        SetLabelText(lbl_Mercenary_Level01, Lang(Say::Level, mercenary.nLevel()));
        SetTexture(txr_Mercenary_Icon01, mercenary.szIconName());

        // The time left belongs to the first place, so the other rows keep this part hidden.
        SetActive(trn_Mercenary_Date, m_nSlotIdx == 0 && nFreeSec > 0);
        SetLabelText(lbl_Mercenary_Date_Value, HoursMinutesSeconds(nFreeSec));
        SetActive(trn_Mercenary_Slot_Buy, bIsOnSale);
        m_pMercenary_Slot_Buy->SetPrice(kCashIcon, nPrice, K7DAziMgr::GetMyCash());
        m_pCommon_Notice_Buy->SetDot(pMy->IsMercenarySlotExtendNoti());
    }

    void OnClick_Btn_Mercenary_Reset01() {
        const auto mercenary = m_MercenaryData();
        // An empty place has no index to send.
        if (!mercenary) return;
        // Sending him away is the same request as taking him along, with NOT_EQUIPPED for the
        // place.
        K7DAziMgr::pRequest()->ReqVDLMercenaryEquip(mercenary.nInfoIdx(), ITEM_EQUIPPOS::NOT_EQUIPPED);
        auto* pHero = Unit_MainPlayer::Instance();
        if (pHero && pHero->m_Mercenaryz[m_nSlotIdx]) pHero->ReleaseMercenary(m_nSlotIdx); // one who is down has left
    }
    void OnClick_Btn_Mercenary_Slot_Buy() {
        using enum ERRCODE;
        // Each refusal listed here has its text; the effect below is reached by success alone.
        if (!Succeeded(K7DAziMgr::pRequest()->ReqVDLMercenarySlotBuy(), {{FAIL_FULL, Say::NoRoomForCompanion},
                                                                         {FAIL, Say::NoRoomForCompanion},
                                                                         {FAIL_CASH, Say::NoAmberForPlace, true}}))
            return;
        Celebrate(trn_Mercenary_Slot_Effect);
    }
};

// What a companion is worth: for whoever hasn't taken him on how he would fight, and what he brings while he is along.
static std::string FactsOf(const MercenaryData& mercenary, bool bIsOwned) {
    // With nobody chosen there is no table row to reckon from.
    if (!mercenary.infoMercenary) return "";
    std::string szAll;
    if (!bIsOwned) {
        // A copy, since the level set next must not reach the record that mercenary still holds.
        auto grown = Make<_MercenaryItemInfo>(*mercenary.mercenaryInfo);
        grown->nLevel = K7DAziMgr::pUserData()->nLevel();
        const auto ability = MercenaryData(grown).GetNowAbility();
        szAll = "\n" + Lang(Say::FightsAtYourLevel, Amount(ability.nAtk), Amount(ability.nHP), Amount(ability.nDef));
    }

    // The bonus formulas work on a whole set of equipment. This one holds him and nothing else, so
    // their factors are his alone and what the player wears stays out of the count.
    auto alone = Make<_EquippedItem>();
    alone->dicEquippedMercenary[ITEM_EQUIPPOS::MERCENARY1] = mercenary.mercenaryInfo;
    std::string szSeparator = "\n";
    // Factors are multipliers: 1.25 becomes lround(0.25 * 100) = 25, and 1 or less adds no text.
    // The first fact starts a new line and later ones stand four plain spaces apart. Those spaces
    // are added outside the loop, so a line may still break between two facts.
    auto add = [&](int32_t nTextIdx, float fFactor, const std::string& szWhere = "") {
        if (fFactor <= 1) return;
        szAll += std::exchange(szSeparator, "    ");
        // No line ends between a thing and its figure.
        for (char c : Lang(nTextIdx, std::lround((fFactor - 1) * 100), szWhere))
            szAll += c == ' ' ? std::string("\u00A0") : std::string(1, c);
    };
    add(Say::MoreExperienceBy, _MissionLib::ItemCalc_VDL::CalcExpBonus(alone));
    add(Say::MoreGlimmerBy, _MissionLib::ItemCalc_VDL::CalcGhemBonus(alone));
    add(Say::MoreAgainstBosses, _MissionLib::ItemCalc_VDL::CalcFieldBossAtkBonus(alone));
    add(Say::MoreAgainstGreatUnlit, _MissionLib::ItemCalc_VDL::CalcWorldBossAtkBonus(alone));

    auto haul = [&](const DungeonInfo* pRow) {
        return _MissionLib::ItemCalc_VDL::CalcDungeonRewardBonus(pRow->nIdx, alone);
    };
    // Equal factors leave one element in the set, and a single line for dungeons in general will
    // do. Factors of 1.5, 1.5 and 1.25 leave two, so each dungeon gets a line with its own name.
    // An empty sheet leaves none and adds nothing.
    std::set<float> hauls;
    for (auto* pRow : Sheet<DungeonInfo>()) hauls.insert(haul(pRow));
    if (hauls.size() == 1)
        add(Say::MoreFromDungeon, *hauls.begin(), Lang(Say::Dungeons));
    else
        for (auto* pRow : Sheet<DungeonInfo>()) add(Say::MoreFromDungeon, haul(pRow), Lang(pRow->nNameStringInfoIdx));
    return szAll;
}

// Ties the choice to the shop. The index comes with the choice message that the base class
// handles, and the offer is looked up from it at each use, so the button opens the offer of
// whoever is chosen at the click.
class UI_Mercenary_Employ : public UI_BaseMercenaryView {
    BOUND(Transform, trn_Mercenary_Unlock, trn_Mercenary_Buy_Button);
    BOUND(UILabel, lbl_Mercenary_Unlock, lbl_Mercenary_Info);
    SUB_LIST(UI_Mercenary_Employ_ListItem, m_lstMercenary_Employ_ListItemz, "pref_Mercenary_Employ_ListItem00..02");
    SUB(UI_FrameWork_Button, m_pMercenary_Buy);
    SUB(UI_Common_Notice, m_pCommon_Notice);

    ShopOffer Offer() const {
        auto* pInfo = m_SelectedMercenaryData().infoMercenary;
        return ShopOffer(pInfo ? pInfo->nShopListInfoIdx : -1);
    }
    void FrameWorkInit() override {
        m_pMercenary_Buy->Set(Say::TakeCompanionOn, [this] {
            // Noted before the message goes out, so whatever redraws on it finds him among those
            // seen. The popup answers that message by choosing him again.
            K7DAziMgr::pData()->mercenaryOffersSeen.insert(m_nInfoIdx);
            Post<_Msg4Client_UI_MercenaryUI_Reflesh>();
            Offer().Open();
        });
        // Without a number of its own each row would stay at 0 and show the first place.
        for (int32_t i = 0; auto& row : m_lstMercenary_Employ_ListItemz) row->m_nSlotIdx = i++;
    }
    void UpdateView_Main() override {
        const auto offer = Offer();
        const auto mercenary = m_SelectedMercenaryData();
        SetLabelText(lbl_Mercenary_Info, std::string(mercenary.szDesc()) + FactsOf(mercenary, IsOwned()));
        // IsLocked also says yes where the player has no record at all, so the test for -1 keeps
        // the lock away while nobody is chosen.
        SetActive(trn_Mercenary_Unlock, m_nInfoIdx != -1 && IsLocked());
        SetTexts({{lbl_Mercenary_Unlock, Say::NotAtFireYet}});
        SetActive(trn_Mercenary_Buy_Button, offer && !IsOwned());
        offer.ShowPrice(*m_pMercenary_Buy);
        auto* pInfo = m_SelectedMercenaryData().infoMercenary;
        m_pCommon_Notice->SetDot(pInfo && K7DAzi::Util::IsMercenaryHireNoti(*pInfo));
    }
};

WINDOW(UI_Mercenary_Employ_ListItem)
WINDOW(UI_Mercenary_Employ)
}
