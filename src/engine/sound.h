// Sounds. Sources play clips; the speakers carry them and keep the time, so that a sound also ends where none is heard.
#pragma once
#include "asset.h"
#include <vector>

namespace engine {

class SoundClip : public Asset {
public:
    explicit SoundClip(std::string bytes); // WAV or OGG
    ~SoundClip() override;
    double Length() const; // seconds; 0 when it can't be read

private:
    friend class Speakers;
    std::string m_bytes;
    mutable void* m_chunk = nullptr;
};
using SoundClipPtr = std::shared_ptr<SoundClip>;

class Speakers;

class SoundSource {
public:
    explicit SoundSource(Speakers&);
    ~SoundSource();
    SoundSource(const SoundSource&) = delete;
    SoundClipPtr clip;
    bool loop = false;
    float volume = 1; // 0 to 1; heard from the next step on
    void Play();      // from the beginning
    void Stop();
    bool IsPlaying() const { return m_playing; }

private:
    friend class Speakers;
    Speakers& m_speakers;
    bool m_playing = false;
    double m_left = 0; // seconds to the end
    int m_channel = -1;
};

class Speakers {
public:
    ~Speakers();
    float volume = 1;          // of everything
    void Step(double seconds); // once a frame

private:
    friend class SoundSource;
    std::vector<SoundSource*> m_sources;
};

}
