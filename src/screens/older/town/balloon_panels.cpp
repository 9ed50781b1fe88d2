/*
 * Draws the balloon panels: how much each side has given, what the first three givers receive, and
 * the names on the balloons. Messages only update the totals and ask for a repaint;
 * UpdateView_Main then works out percentages, gauges and event timers. The reward panel numbers
 * its rows from 1, and each row looks up its items in the global values by that number.
 */
#include "balloon_panels.h"
#include "platform/ad_mgr.h"
#include "records/older/town.h"
#include "state/util.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "texts/town.h"
#include "ui/popup.h"

namespace KVR7 {
WINDOW(UI_AirField_GloryBallon_M)
WINDOW(UI_GloryBallon_Reward_ListItem)
WINDOW(UI_AirField_GloryBallon_Reward)
WINDOW(UI_AirField_GloryBalloon)

// -- How far the sides are

void UI_AirField_GloryBallon_M::InitSetting() {
    SetButtonEvent(btn_AirField_GloryBallon, [] { OpenPopup("UI_AirField_Ranking_Popup"); });
    btn_AirField_ADReword->onClick.Set([] { _AdMgr::Watch(ENUM_AD_POSITION::AD_TOWN_DONATION); });
}

void UI_AirField_GloryBallon_M::DoMsg(const BasePacket* pThePacket) {
    if (auto* pState = As<SM_K7_Msg_GloryBalloonState>(pThePacket)) {
        // Index 0 is the Axis and index 1 the Allies, here and in the labels, gauges and event
        // query that go by nSide.
        m_nTotalDonationz = {pState->nAxisTotalDonation, pState->nAlliTotalDonation};
    } else if (auto* p = As<SM_K7_Req_GloryBallonData>(pThePacket); p && !p->donateDataz.empty()) {
        // A side that is missing from the list or null counts as 0. An empty list never gets here,
        // so the earlier totals stay.
        for (size_t i = 0; i < m_nTotalDonationz.size(); ++i)
            m_nTotalDonationz[i] =
                i < p->donateDataz.size() && p->donateDataz[i] ? p->donateDataz[i]->nTotalDonation : 0;
    } else if (!As<SM_K7_Msg_GloryBallonEventSync>(pThePacket)) {
        return;
    }
    m_bNeedRefresh = true;
}

void UI_AirField_GloryBallon_M::UpdateView_Main() {
    SetTexts({{lbl_GloryBallon_ADReward, Say::GiftFromGreatLamp}});
    // Turns a factor into the percentage added, to two decimals: 1.25 gives 25, and 1 gives 0.
    constexpr auto percentMore = [](float fFactor) { return std::round((fFactor - 1) * 10000) / 100; };
    const auto fMax = float(GlobalValue::nGloryBalloon_TotalGhemMax);
    for (int32_t nSide = 0; nSide < std::ssize(m_nTotalDonationz); ++nSide) {
        // A maximum of 0 or less gives an empty gauge instead of a division by zero.
        const float fShare = fMax > 0 ? float(m_nTotalDonationz[nSide]) / fMax : 0;
        SetLabelText(m_lstPercentz[nSide], fShare < 1 ? Format("{0:0.0} %", fShare * 100) : "100 %");
        SetGauge(m_lstGaugez[nSide], fShare, 1);

        // These starting values stand for no event: they give 00:00:00 and an increase of 0
        // percent.
        int64_t nLeft = 0;
        float fExp = 1, fGhem = 1;
        SetActive(m_lstEventz[nSide], K7DAzi::Util::IsGloryBallonEventTime(nSide, nLeft, fExp, fGhem));
        // Splits seconds into hours, minutes and seconds: 3725 becomes 01:02:05.
        SetLabelText(m_lstTimerz[nSide], Format("{0:D2}:{1:D2}:{2:D2}", nLeft / 3600, nLeft % 3600 / 60, nLeft % 60));
        SetLabelText(m_lstNoticez[nSide], Lang(Say::GreatLampEffect, percentMore(fExp), percentMore(fGhem)));
    }
}

// -- What it brings

void UI_GloryBallon_Reward_ListItem::SetData(int32_t nTheRank) {
    m_nRank = nTheRank;
    RefreshUI();
}
void UI_GloryBallon_Reward_ListItem::UpdateView_Main() {
    // -1 marks a row that has no rank yet, so it draws nothing and logs nothing.
    if (m_nRank == -1) return;
    const std::string_view rewardz[] = {GlobalValue::szGloryBalloon_1st_Rewardz,
                                        GlobalValue::szGloryBalloon_2nd_Rewardz,
                                        GlobalValue::szGloryBalloon_3rd_Rewardz};
    const bool bIsKnown = m_nRank >= 1 && m_nRank <= 3;
    if (!bIsKnown) DebugEx::LogWarning("ERR~!!! UI_GloryBallon_Reward_ListItem m_nRank : {0}", m_nRank);
    // A rank outside 1 to 3 is logged and drawn as the third, which keeps the index within
    // rewardz. The title relies on the three texts from FirstGiver on standing in a row.
    const int32_t nPlace = bIsKnown ? m_nRank - 1 : 2;
    SetTexts({{lbl_GloryBallon_Reward, Say::FirstGiver + nPlace}});
    m_pFrameWork_IconSlotz.Fill(Split(rewardz[nPlace], ','), [](auto& slot, auto& szItem) {
        // The reward is a list of item numbers separated by commas; a part that is no number is
        // looked up as 0.
        slot.SetItemIcon(Sheet<ItemInfo>().Find(ParseNumber<int32_t>(szItem).value_or(0)));
    });
}

void UI_AirField_GloryBallon_Reward::FrameWorkInit() {
    // Counts up before the call, so the first row gets rank 1 and not 0.
    for (int32_t nRank = 0; auto& row : m_lstListItemz) row->SetData(++nRank);
}
void UI_AirField_GloryBallon_Reward::UpdateView_Main() {
    SetTexts({{lbl_GloryBallon_Buff_Exp, Say::GreatLampExperience},
              {lbl_GloryBallon_Buff_Ghem, Say::GreatLampGlimmer},
              {lbl_GloryBallon_Buff_Title, Say::WhileGreatLampBurns}});
}

// -- Names

void UI_AirField_GloryBalloon::InitSetting() {
    SetAlliesUserBalloon({"WhiteBase", "G3", "WhiteReaper"});
    SetAxisUserBalloon({"RedStar", "BlueStar", "Char"});
}
void UI_AirField_GloryBalloon::Write(const BoundList<UILabel>& labels, const Names& names) {
    // There must be at least as many labels as names, since the names set the length of the loop.
    for (size_t i = 0; i < names.size(); ++i) SetPlainText(labels[i], names[i]);
}
}
