// What covers the battle for a moment when the hero is hurt, or as long as he is in danger.
#include "app/messages/battle.h"
#include "app/messages/tests.h"
#include "battle/units/unit_main_player.h"
#include "core/dice.h"
#include "records/battle_room_messages.h"
#include "ui/ui_base.h"

namespace KVR7 {

// About every fifth blow leaves one of its marks on the screen, which then fades.
class UI_BaseDamagedEffect : public UI_Base {
protected:
    // The list must hold at least one mark, since DoMsg draws an index from 0 to its size less
    // one.
    virtual const std::vector<Ref<UITexture>>& Marks() const = 0;
    // Asked only for a real blow that did damage and passed the dice. The test message goes past
    // it.
    virtual bool IsDue() const { return true; }

    void InitSetting() override {
        for (auto& pMark : Marks()) {
            SetActive(pMark, false);
            // The handler runs long after this loop, so it holds its own copy of the reference to
            // the mark.
            pMark->GetGameObject().Get<TweenAlpha>()->onFinished.Set([this, pMark] { SetActive(pMark, false); });
        }
    }
    void DoMsg(const BasePacket* pThePacket) override {
        auto* pHit = As<_Msg4Client_InGame_MainPlayer_Damaged>(pThePacket);
        // Both ends of the roll count, so 21 of 101 results leave a mark. A blow without damage
        // leaves none.
        if (As<_Msg4Test_ScreenEffect>(pThePacket)
            || (pHit && pHit->nDamage != 0 && Dice::Show().Roll(0, 100) <= 20 && IsDue()))
            DoFx(&Marks()[size_t(Dice::Show().Roll(0, int32_t(Marks().size()) - 1))]->GetTransform());
    }
};

class UI_InGame_DamagedEffect_M : public UI_BaseDamagedEffect { // cracks
    BOUND_LIST(UITexture, m_txr_BrokenGlassz, "txr_BrokenGlass_00..09");
    const std::vector<Ref<UITexture>>& Marks() const override { return m_txr_BrokenGlassz; }
    void FrameWorkInit() override {
        // The turn is given at setup and not at each blow, so a crack comes back at the same
        // angle.
        for (auto& pCrack : m_txr_BrokenGlassz)
            pCrack->GetTransform().SetLocalRotation(Euler({0, 0, Dice::Show().Roll(0, 365)}));
    }
};

class UI_InGame_DamagedOilEffect : public UI_BaseDamagedEffect { // stains, once half of his life is gone
    BOUND_LIST(UITexture, m_txr_OilEffectz, "txr_OilEffect_00..03");
    const std::vector<Ref<UITexture>>& Marks() const override { return m_txr_OilEffectz; }
    bool IsDue() const override {
        auto* pHero = Unit_MainPlayer::Instance();
        // Doubling avoids the rounding of a halved maximum: of 101, a life of 50 is due and 51 is
        // not. In 32 bits a life above 1,073,741,823 would overflow when doubled, hence the wider
        // type.
        return pHero && int64_t(pHero->m_nNowHp) * 2 <= pHero->m_nMaxHp;
    }
};

// Messages only note the state and ask for a refresh. UpdateView_Main then switches both pictures
// from it.
class UI_InGame_ScreenEffect : public UI_Base {
    BOUND(UITexture, txr_LowHpWarning, txr_WarningZone);
    // Full life until the first report, so that no warning shows before it.
    float m_fRemainHp = 1;
    bool m_bIsOffCourse = false; // beyond the map, or stalling

    void DoMsg(const BasePacket* pThePacket) override {
        if (As<SM_K7_Msg_MissionEnd>(pThePacket)) Hide();
        if (auto* p = As<_Msg4Client_InGame_MainPlayerHp>(pThePacket)) {
            m_fRemainHp = p->fHpPercent;
            m_bNeedRefresh = true;
        }
        if (auto* p = As<_Msg4Client_InGame_MainPlayer_Event>(pThePacket)) {
            const auto nState = Unit_Base::UNIT_STATE(p->nEventType);
            // Each event sets the flag anew, so one with a state other than these two ends the
            // warning.
            m_bIsOffCourse = nState == Unit_Base::UNIT_STATE::MapOut || nState == Unit_Base::UNIT_STATE::Stol;
            m_bNeedRefresh = true;
        }
    }
    void UpdateView_Main() override {
        // The limit itself is excluded: with 299 of 1000 left the warning shows, with 300 it does
        // not.
        SetActive(txr_LowHpWarning, m_fRemainHp < 0.3f);
        SetActive(txr_WarningZone, m_bIsOffCourse);
    }
};

WINDOW(UI_InGame_DamagedEffect_M)
WINDOW(UI_InGame_DamagedOilEffect)
WINDOW(UI_InGame_ScreenEffect)
}
