// The story that a new player sees: a set piece, with lines and sounds from two tables beside it.
#include "app/device.h"
#include "app/messages/scenes.h"
#include "app/sound_mgr.h"
#include "app/value_mgr.h"
#include "core/clock.h"
#include "set_piece.h"
#include "tables/guides.h"
#include "tables/infoz_mgr.h"
#include "texts/account.h"
#include "texts/battle.h"

namespace KVR7 {

// Runs the set piece, the lines and the sounds side by side as three tagged routines. Only the end
// of the set piece or the skip button ends the story; hiding the screen then stops whatever still
// runs.
class UI_Intro_Scene : public UI_Base {
    BOUND(Transform, trn_Intro_Speaker);
    BOUND(UILabel, lbl_IntroSkip, lbl_Intro_Name, lbl_Intro_Script);
    BOUND(UIButton, btn_IntroSkip);
    BOUND(UITexture, txr_Intro_Portait);
    SUB(UI_Intro_Scene_RTT, m_pIntro_Scene_RTT);

    // The tags by which Restart and StopRoutine find the three routines, so starting and stopping
    // must use the same ones.
    static constexpr const char *kAnimation = "m_pIntro_Scene_RTT.DoAnimation", *kScript = "Crt_IntroScript",
                                *kSounds = "Crt_IntroSFX";
    static constexpr std::pair<const char*, int32_t> kSpeakerz[] = {{"Warrior", Say::SpeakerWarrior},
                                                                    {"Paladin", Say::SpeakerPaladin},
                                                                    {"Wizard", Say::SpeakerWizard},
                                                                    {"Godness", Say::FirstLamplighter},
                                                                    {"Dragon", Say::Gloam}};
    // Points to the row now being spoken, and is null before the first.
    const VDLIntroInfo* m_pLine = nullptr;

    void InitSetting() override {
        SetButtonEvent(btn_IntroSkip, [this] {
            // Stopped first, or the set piece could still reach its own end and send the closing
            // messages a second time.
            StopRoutine(kAnimation);
            End();
        });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        if (As<_Msg4Client_VDL_Move_UI_Intro_Scene>(pThePacket)) {
            // At 0 the terms come first, and the story starts only when their popup sends its OK.
            if (_gValueMgr::Instance()->m_nIsFirstLogin == 0)
                OpenPopup("UI_Condition_Popup");
            else
                Play();
        }
        if (As<_Msg4Client_UI_Condition_Popup_OK>(pThePacket)) {
            StoredSettings().SetInt("002VDL.Login.First", 1); // not before: who quits at a notice is asked again
            StoredSettings().Save();
            Play();
        }
        if (As<_Msg4Client_VDL_Exit_UI_Intro_Scene>(pThePacket)) Hide();
    }

    void Play() {
        Show();
        Restart(kAnimation, Crt_Animation());
        Restart(kScript, RowByRow<VDLIntroInfo>([this](auto& row) {
                    m_pLine = &row;
                    RefreshUI();
                }));
        Restart(kSounds, RowByRow<VDLIntroSFXInfo>([](auto& row) {
                    // A row without a name is a pause: nothing sounds, but its time still passes.
                    if (row.szSFXName.empty()) return;
                    if (row.bIsBGM)
                        SoundMgr::Instance()->playBGM(row.szSFXName);
                    else
                        PlaySound(row.szSFXName, row.fVolume);
                }));
    }
    Routine Crt_Animation() {
        co_await m_pIntro_Scene_RTT->DoAnimation("Story_SetPiece");
        End();
    }
    // Plays the rows of a table by rising nIdx, each for its own length. The callable is taken by
    // value because the routine goes on after the call that made it has returned.
    template <class Row> static Routine RowByRow(std::function<void(const Row&)> play) {
        std::vector<const Row*> rows;
        for (auto* pRow : Sheet<Row>()) rows.push_back(pRow);
        std::ranges::sort(rows, {}, [](auto* pRow) { return pRow->nIdx; });
        double fDue = Clock::GameTime(); // counted from the beginning, or the lines would fall behind the cuts
        for (auto* pRow : rows) {
            play(*pRow);
            // Only the length of a row counts, and one that ends before it starts takes no time.
            // Rows of 2 and 3 seconds are due at 2 and 5; if the first wait ends late, at 2.1, the
            // next lasts only 2.9.
            fDue += std::max(pRow->fScriptEnd - pRow->fScriptStart, 0.f);
            co_await Seconds(fDue - Clock::GameTime());
        }
    }
    static void End() {
        // The flag keeps the selection screen from sending the player straight back here, since
        // m_nIsFirstLogin may still be 0 at this point.
        Post<_Msg4Client_UI_Character_Select>([](auto& msg) { msg.bIsFromIntroScene = true; });
        Post<_Msg4Client_VDL_Exit_UI_Intro_Scene>();
    }
    void OnHide() override {
        // Lines and sounds keep their own time, so after a skip they would otherwise run on
        // beneath the next screen.
        for (auto* szTag : {kAnimation, kScript, kSounds}) StopRoutine(szTag);
    }

    void UpdateView_Main() override {
        SetTexts({{lbl_IntroSkip, Say::SkipIntro}, {lbl_Intro_Script, m_pLine ? m_pLine->nScriptIdx : -1}});
        // Hidden unless a name below matches, so a line with another portrait has no speaker.
        // "Trn_Intro_Portait_Wizard" in the row, for example, brings up the texture
        // "Intro_Portrait_Wizard" and the wizard's name.
        SetActive(trn_Intro_Speaker, false);
        for (auto [szName, nNameIdx] : kSpeakerz) {
            if (!m_pLine || m_pLine->szPortrait != Format("Trn_Intro_Portait_{0}", szName)) continue;
            SetActive(trn_Intro_Speaker, true);
            SetTexture(txr_Intro_Portait, Format("Intro_Portrait_{0}", szName));
            SetTexts({{lbl_Intro_Name, nNameIdx}});
        }
    }
};
WINDOW(UI_Intro_Scene)
}
