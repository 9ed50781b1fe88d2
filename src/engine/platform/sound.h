// Sounds. Sources play clips; the speakers carry them and keep the time, so that a sound also ends where none is heard.
#pragma once
#include "engine/assets/asset.h"
#include <future>
#include <vector>

namespace engine {

class SoundClip : public Asset {
public:
    // WAV or OGG; read when it is first needed. Takes of one length lie in it one after the other: each time the next is
    // heard, so that what sounds a thousand times an hour is not always the same.
    explicit SoundClip(std::string bytes, int takes = 1)
        : m_bytes(std::move(bytes)), m_nTakes(std::clamp(takes, 1, 16)) {}
    explicit SoundClip(std::future<std::string> bytes) : m_coming(std::move(bytes)) {} // waits when it is first needed
    double Length() const; // seconds of a take; 0 when it can't be read

private:
    friend class SoundSource;
    const std::string& Bytes() const;
    void* Chunk() const; // all takes
    void* NextTake() const;
    mutable std::future<std::string> m_coming;
    mutable std::string m_bytes;
    mutable std::shared_ptr<void> m_chunk;
    int m_nTakes = 1;
    mutable std::vector<std::shared_ptr<void>> m_takes; // parts of the chunk
    mutable size_t m_nNext = 0;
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
    float volume = 1; // 0 to 1; a change is heard from the next step on
    void Play();      // from the beginning
    void Stop();
    bool IsPlaying() const { return m_bPlaying; }

private:
    friend class Speakers;
    bool HasChannel() const;
    bool IsTooSoon() const;
    bool Stream();
    Speakers& m_speakers;
    SoundClipPtr m_playing; // the clip may be replaced meanwhile
    void* m_take = nullptr; // what of it its channel plays
    bool m_bPlaying = false;
    double m_fLeft = 0; // seconds
    int m_nChannel = -1;
    std::shared_ptr<void> m_stream; // of music, in place of a channel
};

class Speakers { // outlives its sources
public:
    float volume = 1;          // of everything
    void Step(double seconds); // of real time; once a frame

private:
    friend class SoundSource;
    void SetVolume(const SoundSource&) const;
    std::vector<SoundSource*> m_sources;
};

}
