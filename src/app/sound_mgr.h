// Music, which fades from one piece to the next, and short sounds. Both by the names of their clips.
#pragma once
#include "engine/platform/sound.h"
#include "singleton.h"
#include <list>

namespace KVR7 {

class SoundMgr : public SingletonClass<SoundMgr> {
public:
    float BackGroundMusicVolume = 0.4f, SoundEffectVolume = 0.5f;
    float MasterVolume = 1; // of what widgets play; it follows the effects
    void ApplyOptions();    // the volumes that the player has set

    // An unknown name plays nothing. The piece that plays already just goes on.
    void playBGM(const std::string& szTheClipName);
    void playBGM(); // the same piece again, once it has faded out
    void stopBGM();
    bool IsPlayBGM(std::string_view szTheClipName) const;
    void playBGM4PVP() { playBGM("VDL_PVP"); }
    void playBGM4WorldBoss() { playBGM("VDL_WorldBossDungeon"); }
    void playBGM4TimeBoss() { playBGM("VDL_TimeBossDungeon"); }
    void playBGM4Dungeon();
    void playBGM4Intro(bool bIsEnemy) { playBGM(bIsEnemy ? "BGM_Enemy_1" : "BGM_Intro_Town_5"); }
    void playBGM4NormalStage();

    // Callers give the effect volume, or a part of it. Somewhere in the world it counts twice: those sounds stay in the
    // background. A sound of an object ends with it.
    static void PlaySoundEffect(const std::string& szSoundName, vec3 vPos, float volume);
    static void PlaySoundEffect(const std::string& szSoundName, Transform* parent, float volume);
    static void PlayWidgetSound(const std::string& szSoundName, float volume = 1); // a part of MasterVolume
    // True: the camera hears what sounds in the world, as in battles. Else this manager does, where it stands.
    static void SetLocalListener(bool bTheValue);
    vec3 GetListenerPosition() const { return position(); } // the manager's own
    void SetPosition(Transform* parent);                    // it goes with that from now on

    // What sounds now
    std::optional<SoundSource> BGMSource;
    struct Effect {
        Effect(Speakers& speakers, Transform* p) : source(speakers), bIsOfObject(p), parent(p) {}
        SoundSource source;
        bool bIsOfObject;
        Ref<Transform> parent;
    };
    std::list<Effect> soundEffectList;

    void Awake() override;
    void Update() override;

private:
    void Play(const std::string& szSoundName, float volume, Transform* parent);
    enum class SoundState { Stop, FadeIn, Play, FadeOut } soundState = SoundState::Stop;
    float volumeFade = 0; // 0 to 1
    SoundClipPtr nextClip;
    bool m_bIsCameraListening = false;
};
}
