// What changes in the lobby by itself: clocks and gauges, voices, and its sign of life.
#include "app/k7dazi_mgr.h"
#include "app/sound_mgr.h"
#include "app/value_mgr.h"
#include "core/dice.h"
#include "engine/drawing/stage.h"
#include "lobby.h"
#include "screens/older/common/war_clock.h"
#include "service/request.h"
#include "state/data.h"
#include "state/older_user_data.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/global_value.h"
#include "tables/rewards.h"
#include "texts/contents.h"
#include "texts/realm.h"
#include "ui/ui_mgr.h"

namespace KVR7 {
WINDOW(UI_Lobby_Buff)

void UI_Lobby::StartTimers() {
    // The three routines are registered by name, and SetVoices uses its own name again to stop the
    // voices.
    SetVoices(true);
    Restart("Timer_ETC_1Sec", Timer_ETC_1Sec());
    Restart("Alivecheck", Alivecheck());
}

Routine UI_Lobby::Alivecheck() { // the service has intervals of its own
    // The wait stands in the loop's step, so a hidden lobby still gives up the frame; without it
    // the loop would spin with no end.
    for (;; co_await NextFrame())
        if (m_bIsShow) K7DAziMgr::pRequest()->ReqAliveCheck(static_cast<float>(Clock::GameTime()));
}

// -- Voices

void UI_Lobby::SetVoices(bool bIsOn) {
    // Start and stop must share this one name, or StopRoutine would not find the routine that
    // Restart put in.
    constexpr const char* kTag = "Timer_PlaySFX_Lobby_Voice";
    if (bIsOn)
        Restart(kTag, Timer_PlaySFX_Lobby_Voice());
    else
        StopRoutine(kTag);
}
Routine UI_Lobby::Timer_PlaySFX_Lobby_Voice() {
    // With no voices to choose from, the routine ends before its first wait, since the roll below
    // needs at least one entry.
    if (GlobalValue::szSFX_01z.empty()) co_return;
    const auto voices = Split(GlobalValue::szSFX_01z, ',');
    // The first pause is a fixed 20 seconds; the later ones are rolled afresh after each turn,
    // whether or not a voice was played.
    for (int32_t nPause = 20;; nPause = Dice::Show().Roll(15, 29)) {
        co_await Seconds(nPause);
        // The roll is bounded by the last index, so three voices ask for 0 to 2. A hidden lobby
        // skips its turn but keeps the rhythm.
        if (m_bIsShow) PlaySound(voices[Dice::Show().Roll(0, int32_t(voices.size()) - 1)]);
    }
}

// -- Once a second

Routine UI_Lobby::Timer_ETC_1Sec() {
    for (auto& values = *_gValueMgr::Instance();;) {
        // The count grows by one a second while the idle play is not running, even with the lobby
        // hidden. Taps on the view mode button add to the same count.
        if (!GetWorld().routines.Running(values.m_RoutineHandle_DoIdlePlay)) ++values.m_nIdleClickCnt;
        if (m_bIsShow) {
            UpdateAds();
            UpdateIdleGauge();
            UpdateClocks();
        }
        // Waiting last lets the first pass fill the labels at once instead of a second late.
        co_await Seconds(1);
    }
}

void UI_Lobby_Buff::SetState(int32_t nBuffSec, int32_t nCoolTimeSec, bool bIsCanClick) {
    SetLabelText(lbl_Lobby_Buff_Time, MinutesSeconds(std::max(nBuffSec, 0)));
    // The table holds minutes and the gauge is fed seconds: a cooldown of 10 minutes makes a full
    // gauge of 600.
    SetGauge(spr_Lobby_Buff_CoolTime, nCoolTimeSec, GlobalValue::nMovieAdBuffCoolTimeMin * 60);
    m_pButton->m_pCommon_Notice->SetDot(bIsCanClick);
    m_pButton->SetLocked(!bIsCanClick);
    SetActive(trn_Lobby_Buff_Time, bIsCanClick);
}

void UI_Lobby::UpdateAds() {
    auto& my = *K7DAziMgr::pUserData();
    const auto attack = my.GetMovieAdAttackBuffRemainSec(), ghem = my.GetMovieAdGhemBuffRemainSec();
    m_pLobby_Buff_Atk->SetState(attack.nBuffSec, attack.nCoolTimeSec, attack.bIsCanClick);
    m_pLobby_Buff_Ghem->SetState(ghem.nBuffSec, ghem.nCoolTimeSec, ghem.bIsCanClick);

    const auto [pGift, nRemainSec, nCoolTimeSec] = my.GetNextMovieAdReward();
    SetGauge(spr_AD_Button_CoolTime, nRemainSec, nCoolTimeSec);
    SetLabelText(lbl_AD_Reward_Time_Value, nRemainSec < 1 ? Lang(Say::GiftReady) : MinutesSeconds(nRemainSec));
    SetButtonEnable(btn_AD_Reward, pGift);
    m_pCommon_Notice_AD_Reward->SetDot(pGift && nRemainSec < 1);
    // The time, the gauge, the button and the dot are set before this point because they must
    // change even without a gift. The icon and the amount keep their last content.
    if (!pGift) return;
    SetTexture(txr_AD_Reward_Icon, _gValueMgr::GetIconName_RewardType(POST_TYPE(pGift->nRewardType)));
    SetLabelText(lbl_AD_Reward_Cost_Value, Amount(pGift->nCnt));
}

void UI_Lobby::UpdateIdleGauge() {
    SetGauge(spr_Effect_Gauge_Viewmode, _gValueMgr::Instance()->m_nIdleClickCnt, GlobalValue::nIdleModeTouchGaugeMax);
    const auto reward = K7DAziMgr::pUserData()->older->GetIdleRewardState();
    SetLabelText(lbl_ViewMode_Level, Format("Lv.{0}", reward.nLevel));
    // Shows the steps still to go, not those done: step 3 of 10 reads 7.
    SetLabelText(lbl_ViewMode_Step, reward.nMaxStep - reward.nStep);
}

void UI_Lobby::UpdateClocks() {
    const int32_t nFuelSec = K7DAziMgr::pUserData()->older->GetRemainFuelChargeSec();
    // Here -1 stands for a full tank and must be caught before it is formatted as a time.
    SetLabelText(lbl_TobBar_Fuel_ChargeTime, nFuelSec == -1 ? Lang(Say::FuelIsFull) : MinutesSeconds(nFuelSec));

    auto& data = *K7DAziMgr::pData();
    const std::string szNextWar = NextWarText(data);
    SetActive(trn_RVR_Time_Start, data.IsRVRTimeNow());
    // An empty text doubles as the sign that there is no next war to announce, and hides the
    // countdown.
    SetActive(trn_RVR_Time_Remaing, !szNextWar.empty());
    SetTexts({{lbl_RVR_Time_Start, Say::ItIsWarNow}, {lbl_RVR_Time_Remaining_Start, Say::BeginsIn}});
    SetLabelText(lbl_RVR_Time_Remaining, szNextWar);

    constexpr auto isBalloonUp = [](int32_t nNationCode) {
        // The call insists on places for the end time and the two bonuses; they are dropped, as
        // just the yes or no matters here.
        int64_t nEndSec = 0;
        float fExp = 0, fGhem = 0;
        return K7DAzi::Util::IsGloryBallonEventTime(nNationCode, nEndSec, fExp, fGhem);
    };
    SetActive(trn_Airfield_Event, isBalloonUp(0) || isBalloonUp(1));
}

// -- Idle fingers

void UI_Lobby::OnClick_Btn_Lobby_ViewModePlay() {
    auto& values = *_gValueMgr::Instance();
    // A tap too soon after the last counted one is dropped without renewing the time, so steady
    // tapping still counts. With an interval of 0.5 and a tap counted at 10.0, one at 10.3 is lost
    // and one at 10.5 counts.
    if (values.m_fIdleClickTick_Interval > Clock::GameTime() - values.m_fIdleClickTick) return;
    values.m_fIdleClickTick = Clock::GameTime();
    ++values.m_nIdleClickCnt;
    DoFx(trn_Effect_Spark_Viewmode);
}

void UI_Lobby::DoFX_Idle_Click() {
    const Ray ray = _UIMgr::m_pUICamera()->ScreenToRay(GetWorld().Service<Input>()->pointer);
    // The pointer's ray is met with the plane through the origin. If they do not meet, the effect
    // plays where it last was.
    if (const auto at = Meet(ray, kZero, kForward)) trn_ViewMode_TouchEffect->SetPosition(*at);
    DoFx(trn_ViewMode_TouchEffect);
}
}
