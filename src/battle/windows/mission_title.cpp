// The banner that names the fight whenever the hero comes to a new place.
#include "app/k7dazi_mgr.h"
#include "app/messages/battle.h"
#include "battle/units/unit_main_player.h"
#include "service/battle_questions.h"
#include "state/lanterns.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/airplanes.h"
#include "tables/dungeons.h"
#include "tables/missions.h"
#include "texts/battle.h"
#include "texts/hud.h"
#include "ui/ui_base.h"

namespace KVR7 {

// A message starts Intro, which waits until the view is free, fills both lines, fades them in,
// holds them for half a second, fades them out and hides the window.
class UI_InGame_MissionTitle : public UI_Base {
    BOUND(Transform, trn_Tween_Alpha);
    BOUND(UILabel, lbl_MissionTitle_Title, lbl_MissionTitle_SubTitle);

    void OnShow() override { SetActive(trn_Tween_Alpha, false); } // with the frame: it has nothing to say yet

    void DoMsg(const BasePacket* pThePacket) override {
        if (!As<_Msg4Client_VDL_ShowTitle>(pThePacket)) return;
        // Restart cuts off an Intro that is still running, which then cannot reach its own Hide.
        Hide(); // the one before
        Restart("Intro", Intro());
    }

    // One whom the hero has beaten on an earlier map, or the last of all. Other bosses of a map come by the dozen.
    static bool HasFallen(int32_t nBossInfoIdx) {
        auto& my = *K7DAziMgr::pUserData();
        const Sheet<BattleStageInfo> stages;
        for (auto* pRow : stages)
            if (pRow->nBossNPCInfoIdx == nBossInfoIdx && pRow->nIdx < my.nBattleStage())
                return pRow->nMapStageIdx < K7DAzi::Util::GetMapOfStage(my.nBattleStage())
                       || nBossInfoIdx == stages[stages.size() - 1]->nBossNPCInfoIdx;
        // Without an earlier stage of this boss the flag alone decides, so once it is set even a
        // boss not met before counts as fallen.
        return my.notiFlagData->bIsRoadWalked;
    }

    void SetTitles() {
        using namespace K7DAzi::Util;
        auto set = [this](const std::string& szTitle, const std::string& szSubTitle) {
            SetLabelText(lbl_MissionTitle_Title, szTitle);
            // The second line can be a nickname that a player has chosen, so it is set as plain
            // text.
            SetPlainText(lbl_MissionTitle_SubTitle, szSubTitle);
        };
        // A missing row costs only the second line: the log gets a warning and the banner still
        // appears with its title.
        auto missing = [](const char* szWarning, int32_t nIdx) {
            DebugEx::LogWarning(szWarning, nIdx);
            return std::string();
        };
        if (IsVDLPVP()) {
            const auto pEnemy = GetVDLPVPEnemyPCInfo();
            set("PVP", pEnemy ? std::string(pEnemy->szNickName) : "");
        } else if (IsVDLWorldBoss() || IsVDLTimeBoss() || IsVDLDragonRaid()) {
            auto* pRow = Infoz<BossDungeonInfo>(GetVDLBossDungeonIdx());
            set(Lang(Say::ALongShadow),
                pRow ? Lang(pRow->nNameStringInfoIdx)
                     : missing("ERR~~ TempBossDungeonInfo == null [{0}]", GetVDLBossDungeonIdx()));
        } else if (IsVDLDungeon()) {
            auto* pRow = Infoz<DungeonInfo>(GetVDLDungeonIdx());
            set(Lang(Say::Dungeons), pRow ? Lang(pRow->nNameStringInfoIdx)
                                          : missing("ERR~~ TempDungeonInfo == null [{0}]", GetVDLDungeonIdx()));
        } else {
            // The AirplaneInfo row supplies the boss's name, and its index is what HasFallen looks
            // for among the stages.
            auto* pRow = Infoz<AirplaneInfo>(GetFieldBossNpcInfoIdx());
            set(Lang(Say::DungeonStage, K7DAziMgr::pUserData()->nBattleStage()),
                pRow ? Lang(HasFallen(pRow->nIdx) ? Say::WhoForgotWhoWon : Say::WhoStandsThere,
                            Lang(pRow->nAirplaneNameIdx))
                     : missing("ERR~~!! GetFieldBossNpcInfoIdx() [{0}]", GetFieldBossNpcInfoIdx()));
        }
    }

    // Until the hero may set out, the loading picture or the board of events lies over it.
    static bool IsCovered() {
        auto* pHero = Unit_MainPlayer::Instance();
        // Without a hero nothing holds the banner back, so Intro does not wait for one to appear.
        return pHero && pHero->m_bIsFisrtEnter;
    }
    Routine Intro() {
        while (IsCovered()) co_await NextFrame();
        // Showing the window runs OnShow, which switches the banner off. The titles are therefore
        // changed unseen, before DoFx plays the fade.
        Show();
        SetTitles();
        const Ref<TweenAlpha> twn_Alpha = trn_Tween_Alpha->GetGameObject().Get<TweenAlpha>();
        DoFx(trn_Tween_Alpha);
        while (twn_Alpha->enabled) co_await NextFrame();
        co_await Seconds(0.5);
        // Playing backwards enables the tween again, so the same wait serves for fading out.
        twn_Alpha->PlayReverse();
        while (twn_Alpha->enabled) co_await NextFrame();
        Hide();
    }
};

WINDOW(UI_InGame_MissionTitle)
}
