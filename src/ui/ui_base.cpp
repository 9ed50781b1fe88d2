/*
 * Runs the life of a window and of the windows in it: loading, getting ready, showing, redrawing
 * and the end. AddPlace notes the places, Initialize fills them and waits, and until that is done
 * SetViewState changes nothing. A redraw is only marked in m_bNeedRefresh; Receive carries it out
 * after DoMsg, so a window that shows itself in DoMsg is drawn within the same delivery. Hiding
 * stops the timers, which are known by their tags. The rest are helpers for widgets, sounds and
 * answers.
 */
#include "ui_base.h"
#include "app/sound_mgr.h"
#include "app/value_mgr.h"
#include "common_popup.h"
#include "core/clock.h"
#include "core/result_codes.h"
#include "engine/drawing/particles.h"
#include "resource_mgr.h"
#include "tables/airplanes.h"
#include "tables/infoz_mgr.h"

namespace KVR7 {

UI_Base::UI_Base() = default;
UI_Base::~UI_Base() = default;

// -- From its making to its end

UI_Base::Place& UI_Base::AddPlace(std::string_view szField, std::string_view szClass) {
    // Each Place has its own allocation, because Sub keeps a pointer to it that must hold while
    // the list grows.
    auto& place = *m_lstSubUIz.emplace_back(std::make_unique<Place>());
    // "m_pFrameWork_Tip" loses three characters and "pref_FrameWork_Tip" five; both leave
    // "FrameWork_Tip", and the widget is then looked for as "pref_FrameWork_Tip".
    const std::string szRest(szField.substr(szField.starts_with("m_p") ? 3 : 5)); // or "pref_"
    place.bIsPopup = szClass.empty();
    place.szClass = place.bIsPopup ? "UI_" + szRest : std::string(szClass);
    if (!place.bIsPopup) AddField("pref_" + szRest, place.pref);
    return place;
}

void UI_Base::Awake() {
    ScriptMatching::Awake();
    for (auto* pPicture : GetGameObject().GetInChildren<UITexture>(true))
        if (!pPicture->GetGameObject().tag.empty()) m_lstPicturez.push_back(pPicture);
    if (auto* pPanel = GetGameObject().GetInParents<UIPanel>())
        m_nBaseSortOrder = m_nOwnSortOrder = pPanel->sortingOrder;
    // Messages come from here on, before the windows in it are loaded, so a DoMsg must not count
    // on them. Redraws wait for m_bIsReady.
    Bus().Add(DoMsg_Delegate::Of<&UI_Base::Receive>(*this));
}

Routine UI_Base::Initialize() {
    SetFitAnchor();
    // All loads are begun before the first wait below, so that none has to wait for the one before
    // it. A window that AddSubUI brought is there already.
    for (auto& p : m_lstSubUIz) {
        if (p->ui) continue;
        if (!p->bIsPopup) // its layout tells which look of the class it is
            p->ui = ResourceMgr::LoadUIPrefab(p->pref, p->pref ? p->pref->GetGameObject().tag : "", p->szClass);
        else if (WindowTable::Find(p->szClass) && !UI_BaseAnyPopup::Find(p->szClass))
            p->ui = ResourceMgr::LoadWindow(&GetTransform(), p->szClass);
    }
    if (!m_lstSubUIz.empty()) {
        // By index, since AddSubUI may lengthen the list during the wait, which would break an
        // iterator. Windows added that way are waited for, too.
        for (size_t i = 0; i < m_lstSubUIz.size(); ++i) {
            auto& place = *m_lstSubUIz[i];
            if (place.bIsPopup) continue; // a broken popup must not hold up the game
            co_await WaitFor(place.ui);
            // Asked again, as the window may have gone during the wait.
            if (place.ui) place.ui->m_pOwner = this;
        }
        // What was loaded lies where its place lies: over the lines of the layout before it, under those behind it.
        if (trn_UIObj)
            for (auto* pWidget : trn_UIObj->GetGameObject().GetInChildren<UIWidget>(true)) pWidget->ToFront();
    }
    // Both hooks still run with m_bIsReady false, so UI_Base::SetViewState ignores a call from
    // them.
    InitSetting();
    FrameWorkInit();
    m_bIsReady = true;
    // Needs m_bIsReady, or it would return at once. The qualified name passes over overrides, and
    // OnHide is not called, as the window was not shown before.
    UI_Base::SetViewState(false);
}

Routine UI_Base::WaitFor(Ref<UI_Base> ui) {
    if (ui && !ui->m_bIsReady) co_await WaitingUI(ui, ui->GetGameObject().name);
}

void UI_Base::AddSubUI(UI_Base* pTheUI, std::string_view szTheResName) {
    if (!pTheUI) return DebugEx::LogWarning("[UI Warning] AddSubUI : {0} is null [{1}]", "UI_Base", szTheResName);
    // A window that is added twice keeps one place.
    if (std::ranges::any_of(m_lstSubUIz, [&](auto& p) { return p->ui == pTheUI; })) return;
    m_lstSubUIz.emplace_back(std::make_unique<Place>())->ui = pTheUI;
    pTheUI->m_pOwner = this;
}

void UI_Base::OnDestroy() {
    // First, so that SetViewState and Receive do nothing more while the parts are taken down.
    m_bIsReady = m_bIsShow = false;
    for (auto& p : m_lstSubUIz) DestroyScript(p->ui);
    if (m_pOwnPlace) GetWorld().Destroy(m_pOwnPlace);
    ScriptMatching::OnDestroy();
}

// -- Showing and redrawing

void UI_Base::SetViewState(bool bTheValue) {
    if (!m_bIsReady) return;
    const bool bWasShown = std::exchange(m_bIsShow, bTheValue);
    SetActive(trn_UIObj, bTheValue);
    // Popups hide with their host but are not shown with it.
    for (auto& p : m_lstSubUIz)
        if (p->ui && !(p->bIsPopup && bTheValue)) p->ui->SetViewState(bTheValue);
    // Hiding must clear this: it also stops the timer of KeepView, and without that timer nothing
    // else would let redraws through again.
    m_bKeepsView = m_bKeepsView && bTheValue; // a list shows its rows anew as it fills them
    m_bNeedRefresh = bTheValue; // only now: tabs have it redrawn as they appear, before the rows behind them do
    if (bTheValue) {
        // The exchange empties the list, so the pictures are loaded at the first showing only. One
        // that has a texture by then keeps it.
        for (auto& pPicture : std::exchange(m_lstPicturez, {}))
            if (pPicture && !*pPicture->mainTexture)
                pPicture->mainTexture = ResourceMgr::GetResource<Texture>(pPicture->GetGameObject().tag);
        return OnShow();
    }
    for (auto& szTag : std::exchange(m_lstTimerz, {})) StopRoutine(szTag);
    // Hiding twice calls OnHide once, whereas showing twice calls OnShow twice.
    if (bWasShown) OnHide();
}

void UI_Base::RefreshUI(bool bTheShowIfHide) {
    // Without the flag a hidden window is marked as well, but Receive draws nothing until it is
    // shown. With it, a hidden window stays unmarked.
    if (m_bIsShow || !bTheShowIfHide) m_bNeedRefresh = true;
    Receive(nullptr);
}

void UI_Base::SetData(int32_t nTheAirplaneInfoIdx) {
    if (Infoz<AirplaneInfo>(nTheAirplaneInfoIdx)) m_bNeedRefresh = true;
}

void UI_Base::Receive(const BasePacket* pThePacket) {
    DoMsg(pThePacket);
    // This comes before the mark is taken, so a refresh asked for during KeepView is not lost.
    if (!m_bIsReady || !m_bIsShow || m_bKeepsView) return;
    // The mark is cleared before the hooks run; one that they set holds for the next message. A
    // change of language redraws without a mark.
    if (!std::exchange(m_bNeedRefresh, false) && !As<_Msg4Client_Change_Lan>(pThePacket)) return;
    FrameWorkSetting();
    UpdateView_Main();
}

// What was paid stays under its sparks. The next reward would look as if it had been paid, too.
void UI_Base::KeepView() {
    m_bKeepsView = true;
    After(
        kEffectSeconds,
        [this] {
            // Must come before RefreshUI, or Receive would turn that redraw away.
            m_bKeepsView = false;
            RefreshUI();
        },
        "KeepView");
}

// The blind goes between the two, one under this window.
void UI_Base::LiftOver(const UI_Base* pTheTop) {
    auto* pPanel = GetGameObject().Get<UIPanel>();
    if (!pPanel) return;
    // Over a top window at 10, one whose layout says 3 goes to 12, which leaves 11 for the blind;
    // one whose layout says 20 stays at 20. Starting from the layout's order keeps it from
    // climbing with each opening.
    m_nBaseSortOrder = std::max(m_nOwnSortOrder, pTheTop ? pTheTop->m_nBaseSortOrder + 2 : 0);
    pPanel->sortingOrder = m_nBaseSortOrder;
}

// -- Where it lies

void UI_Base::SetParent(Transform* pTheParent, bool bTheInitLocal) {
    GetTransform().SetParent(pTheParent);
    if (bTheInitLocal) {
        // After the change of parent, as these values are relative to it.
        localPosition(kZero);
        localRotation(kNoRotation);
        localScale(kOne);
    }
}
void UI_Base::SetFitAnchor() {
    if (auto* pRect = GetGameObject().Get<UIRect>()) pRect->SetAnchor(GetTransform().Parent());
}
void UI_Base::SetFitAnchorLoop() {
    for (auto& p : m_lstSubUIz)
        if (m_bIsReady && p->ui) p->ui->SetFitAnchor();
}
void UI_Base::SetActiveAnchor(UIRect* pTheUIRect, bool bTheValue) {
    if (pTheUIRect) pTheUIRect->stopUpdateAnchor = bTheValue;
}
// EnableAnchor sets stopUpdateAnchor, so the rectangle stays put; DisableAnchor clears it, and the
// rectangle follows its anchor again.
void UI_Base::EnableAnchor() { EnableAnchor(GetGameObject().Get<UIRect>()); }
void UI_Base::DisableAnchor() { DisableAnchor(GetGameObject().Get<UIRect>()); }

// -- Widgets

void UI_Base::SetTexts(std::initializer_list<Caption> captions) {
    for (auto& [pLabel, nIdx] : captions) SetLabelText(pLabel, Lang(nIdx));
}
void UI_Base::SetLabelText(UILabel* pTheLabel, FormatArg text) {
    std::string szText = Format("{0}", text);
    SetActive(pTheLabel, !szText.empty());
    // A label that is hidden for an empty text keeps its old text.
    if (pTheLabel && !szText.empty()) pTheLabel->text = std::move(szText);
}
void UI_Base::SetPlainText(UILabel* pTheLabel, std::string_view szTheText) {
    if (pTheLabel) pTheLabel->supportEncoding = false;
    SetLabelText(pTheLabel, szTheText);
    if (!pTheLabel || pTheLabel->maxLineCount != 1) return;
    // A label whose own letters are smaller than this is held to its own size instead.
    constexpr float kSmallestLetter = 16;
    std::vector<size_t> ends;
    // Byte offsets at which characters begin, so that no cut falls within one: "añb" gives 0, 1
    // and 3. The first cut is then "añ…", and the last one possible is "…" alone.
    for (auto rest = szTheText; !rest.empty(); TakeChar(rest)) ends.push_back(szTheText.size() - rest.size());
    for (; !ends.empty() && pTheLabel->Block().fontSize < std::min(kSmallestLetter, float(pTheLabel->fontSize));
         ends.pop_back())
        SetLabelText(pTheLabel, std::string(szTheText.substr(0, ends.back())) + "…");
}

bool UI_Base::SetTexture(UITexture* pTheUITexture, std::string_view szTheTextureName) {
    return pTheUITexture && SetTexture(pTheUITexture, ResourceMgr::GetResource<Texture>(szTheTextureName));
}
bool UI_Base::SetTexture(UITexture* pTheUITexture, const TexturePtr& pTheTexture) {
    if (!pTheUITexture) return false;
    // Without a texture the old one stays on the hidden widget. The result tells whether there is
    // something to see.
    if (pTheTexture) pTheUITexture->mainTexture = pTheTexture;
    SetActive(pTheUITexture, bool(pTheTexture));
    return bool(pTheTexture);
}
void UI_Base::SetSprite(UISprite* pTheUISprite, const std::string& szTheSpriteName) {
    if (!pTheUISprite) return DebugEx::LogWarning("[UI Warning] SetSprite : UISprite is null [{0}]", szTheSpriteName);
    pTheUISprite->spriteName = szTheSpriteName;
}
void UI_Base::SetGauge(UIBasicSprite* pTheGauge, double fNow, double fFull) {
    // 150 of 100 counts as full, and a full value of 0 gives an empty gauge without a division.
    if (pTheGauge) pTheGauge->fillAmount = fFull > 0 ? float(std::clamp(fNow / fFull, 0., 1.)) : 0.f;
}

void UI_Base::SetButtonEvent(UIButton* pTheButton, Dele_VoidCallback callback) {
    if (!pTheButton) return;
    if (!callback) return pTheButton->onClick.Clear();
    pTheButton->onClick.Set([callback = std::move(callback)] {
        // Asked at each tap, not when the callback is set. A tap that is turned down makes no
        // sound either.
        if (_gValueMgr::IsUIAnimationPlaying()) return;
        PlaySound("UI_Tap");
        callback();
    });
}
void UI_Base::SetButtonEnable(UIButton* pTheButton, bool bTheEnabled) {
    if (pTheButton && pTheButton->IsEnabled() != bTheEnabled) pTheButton->SetEnabled(bTheEnabled);
}
void UI_Base::SetButtonEnable(UIButton* pTheButton, bool bTheButtonEnabled, Transform* trnTheEnabled,
                              bool bTheEffectEnabled) {
    // The two values are independent: SetButtonLockOn passes opposite ones, so the lock shows
    // while the button is off.
    SetButtonEnable(pTheButton, bTheButtonEnabled);
    SetActive(trnTheEnabled, bTheEffectEnabled);
}
void UI_Base::SetInputSubmit(UIInput* pTheInput, Dele_VoidCallback callback) {
    if (!pTheInput) return DebugEx::LogWarning("[UI Warning] SetInputSubmit : UIInput is null");
    pTheInput->onReturnKey = OnReturnKey::Submit;
    // Unlike a button's, this callback runs without the tap sound and without the check for a
    // running animation.
    pTheInput->onSubmit.Set(std::move(callback));
}

// -- Answers to the player

bool UI_Base::Succeeded(ERRCODE nCode, std::initializer_list<Refusal> refusals) {
    if (nCode == ERRCODE::SUCCESS) return true;
    // If a code is listed twice, the first entry counts. On false the player has already been
    // told, so the caller need only stop.
    auto* pRefusal = std::ranges::find(refusals, nCode, &Refusal::nCode);
    if (pRefusal == refusals.end())
        UI_Common_Popup::SetErrorPopup(nCode);
    else if (pRefusal->bIsShortage)
        TellShortage(nCode == ERRCODE::FAIL_GHEM ? Currency::GHEM : Currency::CASH, pRefusal->nTextIdx);
    else
        UI_Common_Popup::Refuse(pRefusal->nTextIdx);
    return false;
}

Dele_VoidCallback UI_Base::WhileAlive(Dele_VoidCallback callback) {
    // A Ref, not a bare this, which would dangle if the callback outlived the window.
    return [self = Ref<UI_Base>(this), callback = std::move(callback)] {
        if (self) callback();
    };
}

void UI_Base::PlaySound(const std::string& szName, float fShare) {
    if (auto* pSound = SoundMgr::Instance())
        SoundMgr::PlaySoundEffect(szName, pSound->transform(), pSound->SoundEffectVolume * fShare);
}

void UI_Base::DoFx(Transform* pTheEffect) {
    if (!pTheEffect) return;
    SetActive(pTheEffect, true);
    for (auto* pParticles : pTheEffect->GetGameObject().GetInChildren<ParticleSystem>(true)) pParticles->Play();
    for (auto* pTween : pTheEffect->GetGameObject().GetInChildren<UITweener>(true)) {
        pTween->PlayForward();
        pTween->ResetToBeginning();
    }
}

void UI_Base::Celebrate(Transform* pTheEffect) {
    DoFx(pTheEffect);
    PlaySound("EquipSlot_0", 0.9f);
}

// -- Timers

void UI_Base::StartTimer(const std::string& szTag, Routine routine) {
    // A tag is listed once, however often its timer is started anew.
    if (std::ranges::find(m_lstTimerz, szTag) == m_lstTimerz.end()) m_lstTimerz.push_back(szTag);
    Restart(szTag, std::move(routine));
}
void UI_Base::Every(double fSeconds, Dele_VoidCallback callback, const std::string& szTag) {
    // It captures nothing on purpose: parameters are copied into the coroutine, while captures
    // would end with the lambda object at the first wait.
    constexpr auto every = [](double fSeconds, Dele_VoidCallback callback) -> Routine {
        for (double fDue = Clock::GameTime();;) { // no drift, and no rush after a long frame
            // With a step of 1 and a call due at 11 that wakes at 11.02, the next is due at 12. If
            // it wakes only at 14.5, one more call follows at once and the next at 15.5; those
            // between are dropped.
            fDue = std::max(fDue + fSeconds, Clock::GameTime());
            co_await Seconds(fDue - Clock::GameTime());
            Guard("a timer", callback);
        }
    };
    StartTimer(szTag, every(fSeconds, std::move(callback)));
}
void UI_Base::After(double fSeconds, Dele_VoidCallback callback, const std::string& szTag) {
    constexpr auto after = [](double fSeconds, Dele_VoidCallback callback) -> Routine {
        co_await Seconds(fSeconds);
        callback();
    };
    StartTimer(szTag, after(fSeconds, std::move(callback)));
}
void UI_Base::CountDown(UILabel* pTheLabel, int32_t nTextIdx, int32_t nSeconds, Dele_VoidCallback onEnd) {
    SetLabelText(pTheLabel, Lang(nTextIdx, nSeconds));
    // From 3 the label shows 3, 2, 1 and 0, and onEnd follows the 0. The count lives in the
    // callback, hence mutable.
    auto tick = [=, this, pLabel = Ref<UILabel>(pTheLabel)]() mutable {
        SetLabelText(pLabel, Lang(nTextIdx, --nSeconds));
        if (nSeconds > 0) return;
        // Before onEnd, so that a countdown started there under the same tag is not stopped.
        StopRoutine("CountDown");
        onEnd();
    };
    Every(1, std::move(tick), "CountDown");
}

void UI_BaseItem::SetListItemIdx(int32_t nTheListItemIdx, Dele_ItemSelectedCallBack deleInCallBack) {
    m_nListItemIdx = nTheListItemIdx;
    // A call with the index alone drops the callback that was set before.
    m_deleItemSelected = std::move(deleInCallBack);
}
}
