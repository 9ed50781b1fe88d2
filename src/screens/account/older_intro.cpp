// The older game's opening: panels that follow each other step by step, a narrator over them, and a welcome to a wing.
// They know each other only by messages. Rows of "IntroSettingInfo" say what follows what; no scene leads here.
#include "app/messages/scenes.h"
#include "engine/drawing/stage.h"
#include "engine/motion/animation.h"
#include "set_piece.h"
#include "tables/guides.h"
#include "tables/infoz_mgr.h"
#include "texts/battle.h"
#include "texts/common.h"
#include "ui/fade_screen.h"
#include "ui/resource_mgr.h"

namespace KVR7 {

// Plays an intro as a chain of panels driven by two messages. A state message names a step: the
// panel with that step begins and the others hide. Animation events on a panel go out as trigger
// messages, which can start or finish a narration line, and the panel's exit trigger makes it fade
// out and post the next step. UI_Intro_Frame holds the panels, the narration and a wing popup that
// comes before the exit of Intro_Scene11. Step -1 stands for no step: panels ignore it and the
// narration hides.
struct IntroPanelKind {
    std::string_view szName;
    int32_t nStep;
    std::string_view szLayerz; // pictures, from the back
    bool bIsRendered = false;  // the set piece UI_<name>_RTT lies under them
    float fExitWait = 2;
};

class UI_Intro_Panel : public UI_Base {
    BOUND_LIST(UITexture, m_lstLayerz, "txr_Layer00..08");
    SUB(UI_Intro_Scene_RTT, m_pIntro_Scene_RTT);

public:
    // Several rows share a step, such as 0 for Intro_Scene00, Intro_Scene06 and Intro_Scene10, so
    // a step tells panels apart only within a set that is loaded together. UI_Intro_Frame uses 1,
    // 0 and 200. The name also finds the panel's rows in After_IntroSettingInfoz. Pictures fill
    // the layers in order, and a repeated name takes one layer each time: Intro_Scene03 lists nine
    // and fills layers 00 to 08.
    static constexpr IntroPanelKind kMemberz[] = {
        {"Intro_Scene00", 0, "Scene01_00 Scene01_01 Scene01_02 Scene01_03"},
        {"Intro_Scene01", 1, "intro_ocean intro_ocean_plane intro_ocean_ship_01"},
        {"Intro_Scene02", 2, "Scene02_00 Scene02_02 Scene03_02 Scene02_03 scene02_04", false, 1},
        {"Intro_Scene02_modi", 2, "intro_scene_06 intro_scene_06_00", false, 1},
        {"Intro_Scene03", 3,
         "intro_world_map intro_arrow intro_arrow intro_arrow intro_arrow_01 intro_arrow_01 intro_arrow_01 intro_arrow "
         "Scene04_01"},
        {"Intro_Scene04", 200, "Scene05_00 Scene04_04 Scene05_03 Scene05_02 Scene05_01"},
        {"Intro_Scene04_modi", 200, "intro_scene_05 intro_scene_05_01"},
        {"Intro_Scene06", 0, "intro_world_map intro_scene_08_00 Aim2 Aim2"},
        {"Intro_Scene09", 1, "", true},
        {"Intro_Scene10", 0, "UI_Siren_Texture", true},
        {"Intro_Scene11", 200, "", true},
    };
    // The name has to be in kMemberz: a miss would leave m_pMember pointing past the table, and
    // the other methods read it without a check.
    void SetMember(std::string_view szName) {
        m_pMember = std::ranges::find(kMemberz, szName, &IntroPanelKind::szName);
        GetGameObject().name = szName;
    }

    void OnAnimationEvent(const AnimationEvent& event) override {
        if (event.function == "CallTrigger") CallTrigger(event.value);
    }

private:
    const IntroPanelKind* m_pMember = kMemberz;

    std::vector<const IntroSettingInfo*> Rows() const {
        std::vector<const IntroSettingInfo*> rows;
        if (auto* pGroup = Sheet<After_IntroSettingInfoz>().Find(m_pMember->szName))
            for (auto& pRow : pGroup->_data) rows.push_back(pRow.get());
        return rows;
    }
    // The first row speaks for the whole panel: exit trigger, next step, sky, fog and fade
    // picture. Later rows matter for their narration.
    const IntroSettingInfo* Setting() const { return Rows().empty() ? nullptr : Rows()[0]; }
    int32_t m_nExitTriggerIdx() const { return Setting() ? Setting()->nExitTriggerIdx : -1; }

    void CallTrigger(int32_t nTheTriggerIdx) const {
        auto name = [&](auto& msg) {
            msg.nIntroStep = m_pMember->nStep;
            msg.nTriggerIdx = nTheTriggerIdx;
        };
        // This panel's exit trigger is held back until the player answers the wing popup, which
        // posts it with the same step and index.
        if (m_pMember->szName == "Intro_Scene11" && nTheTriggerIdx == m_nExitTriggerIdx())
            return Post<_Msg4Client_UI_Intro_WingPopup_Open>(name); // which sends the trigger on
        Post<_Msg4Client_Intro_Trigger>([&](auto& msg) {
            name(msg);
            for (auto* pRow : Rows()) {
                // The first row that starts on this trigger wins. std::exchange runs only for a
                // matching row, raising the flag and returning its old value, so a second match
                // finds it already true and is skipped.
                if (pRow->nNarrationStartTriggerIdx != nTheTriggerIdx || std::exchange(msg.bNarrationStart, true))
                    continue;
                msg.nNarrationIdx = pRow->nNarrationIdx;
                msg.nNarrationPos = pRow->nNarrationPos;
                msg.nNarrationFinishTriggerIdx = pRow->nNarrationFinishTriggerIdx;
            }
        });
    }

    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<_Msg4Client_Intro_State>(pThePacket); p && p->nIntroStep != -1) {
            if (p->nIntroStep == m_pMember->nStep)
                Begin();
            else
                Hide();
        }
        if (auto* p = As<_Msg4Client_Intro_Trigger>(pThePacket))
            if (p->nIntroStep == m_pMember->nStep && p->nTriggerIdx == m_nExitTriggerIdx()) StartRoutine(Exit());
    }
    void Begin() {
        UI_Common_FadeScreen::Instance()->Hide();
        Show();
        const auto szLayerz = Split(m_pMember->szLayerz, ' ');
        for (size_t i = 0; i < m_lstLayerz.size(); ++i)
            SetTexture(m_lstLayerz[i], i < szLayerz.size() ? szLayerz[i] : "");
        if (m_pMember->bIsRendered) SetStage();
        if (auto* pAnimation = GetGameObject().Get<ClipPlayer>()) pAnimation->Play();
    }
    void SetStage() {
        if (const auto szPiece = Format("UI_{0}_RTT", m_pMember->szName); ResourceMgr::GetResource(szPiece, false))
            Restart("DoAnimation", m_pIntro_Scene_RTT->DoAnimation(szPiece));
        auto& stage = Stage::Of(GetWorld());
        // Without a row the sky is cleared and the fog is the default, so neither stays from the
        // panel before.
        auto* p = Setting();
        stage.sky = p ? ResourceMgr::GetResource<Material>(p->szSkyBoxName) : nullptr;
        stage.fog = p ? Fog{true, {p->fFogR, p->fFogG, p->fFogB, 1}, float(p->nFogStart), float(p->nFogEnd)} : Fog();
    }
    // The fade goes up first and the next step is posted after fExitWait seconds, 2 unless the
    // table says otherwise, so the panels change places behind it. Begin of the next panel takes
    // the fade down again. Without a row the step posted is -1.
    Routine Exit() {
        UI_Common_FadeScreen::Instance()->ChangeFadeImage(Setting() ? std::string(Setting()->szFadeTexture) : "");
        UI_Common_FadeScreen::Instance()->Show();
        co_await Seconds(m_pMember->fExitWait);
        Post<_Msg4Client_Intro_State>([this](auto& msg) { msg.nIntroStep = Setting() ? Setting()->nNextStep : -1; });
    }
};
WINDOW(UI_Intro_Panel)

class Intro_Scene11_Wing : public UI_BasePopup<Intro_Scene11_Wing> {
    BOUND(UILabel, lbl_Scene11_WingName, lbl_Scene11_WingJoin);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD);
    int32_t m_nExitTriggerIdx = -1;

    void FrameWorkInit() override {
        SetTitle(Say::AMessage);
        m_pFrameWork_Button_TypeD->Set(Say::OK, [this] {
            Post<_Msg4Client_Intro_Trigger>([this](auto& msg) {
                // 200 is the step of Intro_Scene11 in kMemberz and has to match it. The message is
                // posted directly, since the panel's CallTrigger would open this popup again.
                msg.nIntroStep = 200;
                msg.nTriggerIdx = m_nExitTriggerIdx;
            });
            Hide();
        });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<_Msg4Client_UI_Intro_WingPopup_Open>(pThePacket)) {
            m_nExitTriggerIdx = p->nTriggerIdx;
            Show();
        }
    }
    void UpdateView_Main() override {
        SetTexts(
            {{lbl_Scene11_WingName, Say::NameOfTheLanternguard}, {lbl_Scene11_WingJoin, Say::JoinTheLanternguard}});
    }
};
WINDOW(Intro_Scene11_Wing)

class UI_Intro_Narration : public UI_Base {
    BOUND(Transform, trn_Intro_Narration_Top, trn_Intro_Narration_Bottom);
    BOUND(UILabel, lbl_Intro_Narration_Top, lbl_Intro_Narration_Bottom, lbl_Intro_Skip);
    BOUND(UIButton, btn_Intro_Skip);
    bool m_bIsShowNarration = false;
    int32_t m_nNarrationPos = 0, m_nNarrationFinishTriggerIdx = -1;

    void InitSetting() override {
        SetButtonEvent(btn_Intro_Skip, [] { Post<_Msg4Client_Intro_State>([](auto& msg) { msg.nIntroStep = -1; }); });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<_Msg4Client_Intro_State>(pThePacket)) {
            m_bIsShowNarration = false;
            SetViewState(p->nIntroStep != -1);
        }
        auto* p = As<_Msg4Client_Intro_Trigger>(pThePacket);
        // A trigger that starts a line is taken as a start even if it is also the finish of the
        // line before. Position and finish trigger are stored before the routine starts, because
        // ShowNarration reads the position.
        if (p && p->bNarrationStart) {
            m_bIsShowNarration = true;
            m_nNarrationPos = p->nNarrationPos;
            m_nNarrationFinishTriggerIdx = p->nNarrationFinishTriggerIdx;
            GetWorld().routines.StartSingle(this, ShowNarration(p->nNarrationIdx), "UI_Intro_Narration");
        } else if (p && p->nTriggerIdx == m_nNarrationFinishTriggerIdx) {
            m_bIsShowNarration = false;
        }
    }
    // The line stays until m_bIsShowNarration falls, through its finish trigger or a state
    // message, and is then cleared.
    Routine ShowNarration(int32_t nTheNarrationIdx) {
        SetLine(m_nNarrationPos, nTheNarrationIdx);
        co_await Until([this] { return !m_bIsShowNarration; });
        SetLine(-1, -1);
    }
    // 0 puts the line at the bottom and 1 at the top; another value, such as -1, hides both.
    void SetLine(int32_t nPos, int32_t nTextIdx) {
        SetActive(trn_Intro_Narration_Bottom, nPos == 0);
        SetActive(trn_Intro_Narration_Top, nPos == 1);
        SetTexts({{lbl_Intro_Narration_Bottom, nTextIdx}, {lbl_Intro_Narration_Top, nTextIdx}});
    }
    void UpdateView_Main() override { SetTexts({{lbl_Intro_Skip, Say::Skip}}); }
};
WINDOW(UI_Intro_Narration)

class UI_Intro_Frame : public UI_Base {
    SUB_LIST(UI_Intro_Panel, m_lstPanelz, "pref_Intro_Scene09..11");
    SUB(UI_Intro_Narration, m_pIntro_Narration);

    Routine Initialize() override {
        co_await UI_Base::Initialize();
        Show();
        // Counts from 9 to match the prefabs: the three panels become Intro_Scene09, Intro_Scene10
        // and Intro_Scene11.
        for (int32_t n = 9; auto& pPanel : m_lstPanelz) {
            pPanel->SetMember(Format("Intro_Scene{0:D2}", n++));
            pPanel->Hide();
        }
        m_pIntro_Narration->Hide();
        AddSubUI(ResourceMgr::LoadWindow<Intro_Scene11_Wing>(transform()));
    }
};
WINDOW(UI_Intro_Frame)
}
