/*
 * Plays one piece of music at a time, and short effects beside it. Requests for music only set
 * nextClip and soundState; Update then carries them out, fading the present piece to silence,
 * swapping the clip and fading in. Effects start at once, and Update removes them when they end or
 * their object is gone. The volumes come from OptionValueMgr through ApplyOptions.
 */
#include "sound_mgr.h"
#include "core/dice.h"
#include "engine/drawing/stage.h"
#include "option_value_mgr.h"
#include "roles.h"

namespace KVR7 {

static SoundClipPtr GetSound(const std::string& szName) {
    return szName.empty() || szName == "-" || !roles.GetSound ? nullptr : roles.GetSound(szName);
}

void SoundMgr::Awake() {
    SingletonClass::Awake();
    if (auto* pSpeakers = GetWorld().Service<Speakers>()) {
        BGMSource.emplace(*pSpeakers).loop = true;
        BGMSource->volume = 0;
    }
    ApplyOptions();
}
void SoundMgr::ApplyOptions() {
    BackGroundMusicVolume = OptionValueMgr::fBGMVolume() * OptionValueMgr::fMasterVolume();
    MasterVolume = SoundEffectVolume = OptionValueMgr::fEffectVolume() * OptionValueMgr::fMasterVolume();
}

// -- Music

void SoundMgr::playBGM(const std::string& szTheClipName) {
    auto clip = GetSound(szTheClipName);
    if (!clip || !BGMSource) return;
    const bool bIsOther = clip != BGMSource->clip;
    // The piece that is fading out may be asked for again: it then ends its fade and starts anew.
    // In FadeIn or Play it is left alone.
    if (bIsOther || soundState == SoundState::FadeOut || soundState == SoundState::Stop) nextClip = clip;
    if (bIsOther) soundState = SoundState::FadeOut;
}
void SoundMgr::playBGM() {
    // Call it after stopBGM, which clears nextClip, and before the fade ends: once stopped, the
    // source loses its clip and nothing is left to repeat.
    if (BGMSource) nextClip = BGMSource->clip;
}
void SoundMgr::stopBGM() {
    nextClip = nullptr;
    soundState = SoundState::FadeOut;
}
bool SoundMgr::IsPlayBGM(std::string_view szTheClipName) const {
    return BGMSource && BGMSource->clip && BGMSource->clip->name == szTheClipName;
}
void SoundMgr::playBGM4Dungeon() { playBGM(Format("VDL_Dungeon_{0}", Dice::Show().Roll(0, 1))); }
void SoundMgr::playBGM4NormalStage() { playBGM(Format("VDL_NormalStage_{0}", Dice::Show().Roll(0, 2))); }

void SoundMgr::Update() {
    // bIsOfObject tells a parent that is gone from one that was never given, since parent is null
    // in both cases.
    std::erase_if(soundEffectList, [](auto& e) { return !e.source.IsPlaying() || (e.bIsOfObject && !e.parent); });
    if (!BGMSource) return;

    const float fFade = static_cast<float>(GetWorld().delta) * 1.5f; // all the way in two thirds of a second
    switch (soundState) {
    case SoundState::FadeOut:
        volumeFade = std::max(volumeFade - fFade, 0.f);
        if (volumeFade > 0) break;
        BGMSource->Stop();
        soundState = SoundState::Stop;
        break;
    case SoundState::FadeIn:
        volumeFade = std::min(volumeFade + fFade, 1.f);
        if (volumeFade == 1) soundState = SoundState::Play;
        break;
    case SoundState::Stop:
        // Takes nextClip out, so it starts once. Null means silence, and this state then waits for
        // the next request. volumeFade is 0 by now, so a new piece starts unheard.
        BGMSource->clip = std::exchange(nextClip, nullptr);
        if (!BGMSource->clip) break;
        BGMSource->Play();
        soundState = SoundState::FadeIn;
        break;
    case SoundState::Play: break;
    }
    // Set on each update, so a change by ApplyOptions is heard without restarting the piece.
    BGMSource->volume = BackGroundMusicVolume * volumeFade;
}

// -- Effects

void SoundMgr::Play(const std::string& szSoundName, float volume, Transform* parent) {
    auto* pSpeakers = GetWorld().Service<Speakers>();
    auto clip = GetSound(szSoundName);
    if (!clip || !pSpeakers) return;
    auto& effect = soundEffectList.emplace_back(*pSpeakers, parent);
    effect.source.clip = clip;
    effect.source.volume = volume;
    effect.source.Play();
}
void SoundMgr::PlaySoundEffect(const std::string& szSoundName, vec3 vPos, float volume) {
    constexpr float kFarthest = 2000; // from the camera; not heard from there on
    auto* p = Instance();
    if (!p) return;
    auto* pCamera = p->m_bIsCameraListening ? Camera::Main(p->GetWorld()) : nullptr;
    const float fDistance =
        glm::distance(pCamera ? pCamera->GetTransform().Position() : p->GetListenerPosition(), vPos);
    // Worked out once, at the start; later movement changes nothing. With both volumes 0.4 and a
    // distance of 500 it is 0.4 * 0.4 * 0.75 = 0.12. The max keeps it from going negative beyond
    // 2000.
    p->Play(szSoundName, p->SoundEffectVolume * volume * std::max(1 - fDistance / kFarthest, 0.f), nullptr);
}
void SoundMgr::PlaySoundEffect(const std::string& szSoundName, Transform* parent, float volume) {
    if (auto* p = Instance()) p->Play(szSoundName, volume, parent);
}
void SoundMgr::PlayWidgetSound(const std::string& szSoundName, float volume) {
    if (auto* p = Instance()) p->Play(szSoundName, p->MasterVolume * volume, nullptr);
}
void SoundMgr::SetPosition(Transform* parent) {
    SetParent(parent);
    localPosition(kZero);
    localRotation(kNoRotation);
}
void SoundMgr::SetLocalListener(bool bTheValue) {
    if (auto* p = Instance()) p->m_bIsCameraListening = bTheValue;
}
}
