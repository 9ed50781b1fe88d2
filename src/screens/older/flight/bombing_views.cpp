// What is shown of bombing: where the latest hit fell, and how a realm war's raid stands.
#include "app/k7dazi_mgr.h"
#include "app/messages/battle.h"
#include "battle/older/impacts.h"
#include "bombing_camera.h"
#include "engine/drawing/stage.h"
#include "records/battle_room_messages.h"
#include "screens/older/common/mission_timer.h"
#include "tables/airplanes.h"
#include "tables/realm_war.h"
#include "texts/realm.h"

namespace KVR7 {

// The bombing camera draws only while this shows its picture.
class UI_InGame_Bombing_RTT : public UI_BaseBombingView {
    BOUND(UITexture, txr_InGame_Bombing_RTT);

public:
    void StartShowMain(vec3 v3ThePos, bool bIsBomb) override {
        // Looked up at the first hit and then kept; as long as none is found, the next hit looks
        // again.
        if (!m_pCameraPanel) m_pCameraPanel = GetWorld().Find<Object_InGame_Camera_Bombing>();
        if (!m_bIsReady) return;
        Show();
        StartRoutine(Timer4Close(), "Timer4Close");
        auto* pCamera = m_pCameraPanel ? m_pCameraPanel->m_Camera() : nullptr;
        // Without a camera the view still opens for its two seconds, but nothing is aimed at the
        // hit.
        if (!pCamera) return;
        m_pCameraPanel->Show();
        // The camera starts with a picture of one pixel. From here on it draws into the one that
        // txr_InGame_Bombing_RTT shows.
        pCamera->target = m_pRenderTexture;
        // Equal offsets on all three axes give a diagonal view, from 6 * √3, about 10.4 units
        // away, or for a bomb from 15 * √3, about 26.
        pCamera->GetTransform().SetPosition(v3ThePos + (bIsBomb ? m_vOffset_Bomb : m_vOffset));
        pCamera->GetTransform().LookAt(v3ThePos);
    }
    void SetData(int32_t nTheAirplaneInfoIdx) {
        m_pAirplaneInfo = Infoz<AirplaneInfo>(nTheAirplaneInfoIdx);
        // An unknown index leaves m_pAirplaneInfo null and asks for no redraw.
        if (m_pAirplaneInfo) m_bNeedRefresh = true;
    }
    const AirplaneInfo* m_pAirplaneInfo = nullptr;

private:
    static constexpr vec3 m_vOffset{6, 6, 6}, m_vOffset_Bomb{15, 15, 15};
    int32_t m_nTextureWidth() const override { return 1980; }
    int32_t m_nTextureHeight() const override { return 1030; }

    void InitSetting() override {
        // Comes first, as the next line hands m_pRenderTexture to the widget.
        SettingRenderTexture();
        SetTexture(txr_InGame_Bombing_RTT, m_pRenderTexture);
    }
    Routine Timer4Close() { // a later hit does not put it off
        co_await Seconds(2);
        Hide();
    }
    void OnHide() override {
        if (m_pCameraPanel) m_pCameraPanel->Hide();
    }
    Ref<Object_InGame_Camera_Bombing> m_pCameraPanel;
};

WINDOW(UI_InGame_Bombing_RTT)

// The Axis is on the left. Where only one side has buildings to lose, only its gauge is seen.
class UI_InGame_RVRBombing : public UI_Base {
    BOUND(UILabel, lbl_MatchScore_ScoreLeft, lbl_MatchScore_ScoreRight, lbl_MatchScore_Timer, lbl_MatchScore_Waiting);
    BOUND(UITexture, txr_RVRBombing_Building_GaugeBackL, txr_RVRBombing_Building_GaugeL);
    BOUND(UITexture, txr_RVRBombing_Building_GaugeBackR, txr_RVRBombing_Building_GaugeR);
    BOUND(UIButton, btn_MatchScore_RVR_Popup);

    Routine Initialize() override {
        co_await UI_Base::Initialize();
        Show();
        RefreshUI();
    }
    void InitSetting() override {
        SetButtonEvent(btn_MatchScore_RVR_Popup,
                       [] { Post<_Msg4Client_InGame_ScoreBoard_Activate>([](auto& msg) { msg.bActivate = true; }); });
        // Both gauges stay off until a wave tells that the war has begun.
        SetEnableGuage(false, NATION::MIDDLE);
    }
    void OnShow() override {
        // Ten redraws a second keep the clock moving between the messages that set it.
        Every(0.1, [this] { RefreshUI(); });
    }
    void UpdateView_Main() override {
        SetLabelText(lbl_MatchScore_Timer, m_timer.str());
        SetLabelText(lbl_MatchScore_Waiting, m_bHasBegun ? std::string() : Lang(Say::WaitingForTheOthers));
    }

    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* pTimer = As<SM_K7_Msg_MissionTimer>(pThePacket)) {
            m_timer.Set(pTimer->nTimerSec);
        } else if (auto* pWave = As<SM_K7_Msg_MissionRespawn>(pThePacket); pWave && pWave->nWaveIdx > 0) {
            // Set before the kind of war is looked at, so the waiting text goes even where no
            // gauge appears.
            m_bHasBegun = true;
            auto* pNode = Infoz<RVRNodeInfo>(K7DAziMgr::nRVRIdx());
            if (!pNode || (pNode->nWarType != 1 && pNode->nWarType != 2 && pNode->nWarType != 4)) return;
            SetEnableGuage(true, NATION::MIDDLE);
            // Both gauges were just switched on, and now the one that the owner's side would
            // attack goes. If the Axis owns the node, the right one is hidden and the left, its
            // own, remains.
            if (pNode->nBaseWarType == 0) SetEnableGuage(false, K7DAziMgr::nRVROwnerNation());
        } else if (auto* pTarget = As<_Msg4Client_SetBombingTargetGuage>(pThePacket)) {
            const bool bIsLeft = pTarget->nNation == NATION::AXIS;
            // Other nations have no gauge here; without this they would be drawn as the right
            // side.
            if (!bIsLeft && pTarget->nNation != NATION::ALLI) return;
            // The amount is a share of 1, hence the maximum: 0.25 fills a quarter.
            SetGauge(bIsLeft ? txr_RVRBombing_Building_GaugeL : txr_RVRBombing_Building_GaugeR,
                     pTarget->fGuageFillAmount, 1);
            SetLabelText(bIsLeft ? lbl_MatchScore_ScoreLeft : lbl_MatchScore_ScoreRight, pTarget->szGuageValue);
        }
    }

    void SetEnableGuage(bool bEnabled, NATION eNation) { // that of the buildings which this side attacks
        const bool bBoth = eNation == NATION::MIDDLE;
        // The nation is the attacker, so it leads to the opposite gauge: the Axis to the right,
        // the Allies to the left. MIDDLE switches both.
        if (bBoth || eNation == NATION::AXIS) SetActive(txr_RVRBombing_Building_GaugeBackR, bEnabled);
        if (bBoth || eNation == NATION::ALLI) SetActive(txr_RVRBombing_Building_GaugeBackL, bEnabled);
    }

    MissionTimer m_timer;
    bool m_bHasBegun = false;
};

WINDOW(UI_InGame_RVRBombing)
}
