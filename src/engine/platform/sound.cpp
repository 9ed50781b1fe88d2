#include "sound.h"
#include "log.h"
#include <SDL2/SDL.h>
#include <SDL2/SDL_mixer.h>

namespace engine {

namespace {

struct Device { // open while a clip is loaded
    bool open;
    Device() {
        constexpr int kRate = 44100, kBuffer = 1024, kVoices = 64;
        auto start = [] {
            return SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && Mix_OpenAudio(kRate, AUDIO_S16SYS, 2, kBuffer) == 0;
        };
        open = start();
        if (!open) {
            Log::Info(std::string("No sound is heard: ") + SDL_GetError());
            SDL_QuitSubSystem(SDL_INIT_AUDIO);          // or the driver stays the one that found no device
            SDL_SetHint(SDL_HINT_AUDIODRIVER, "dummy"); // clips still have their length
            open = start();
        }
        if (open) Mix_AllocateChannels(kVoices);
    }
    ~Device() {
        if (open) Mix_CloseAudio();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
    static std::shared_ptr<Device> Get() {
        static std::weak_ptr<Device> current;
        auto device = current.lock();
        if (!device) current = device = std::make_shared<Device>();
        return device;
    }
};

}

const std::string& SoundClip::Bytes() const {
    if (!m_coming.valid()) return m_bytes;
    try {
        m_bytes = m_coming.get();
    } catch (const std::exception& e) { Log::Warning("Sound " + name + " can't be read: " + e.what()); }
    return m_bytes;
}

void* SoundClip::Chunk() const {
    if (m_chunk || Bytes().empty()) return m_chunk.get();
    auto device = Device::Get();
    SDL_RWops* file = SDL_RWFromConstMem(m_bytes.data(), int(m_bytes.size()));
    Mix_Chunk* chunk = Mix_LoadWAV_RW(file, 0);
    SDL_RWclose(file);
    if (chunk) m_chunk = std::shared_ptr<Mix_Chunk>(chunk, [device](Mix_Chunk* c) { Mix_FreeChunk(c); });
    if (!chunk) Log::Warning("Sound " + name + " can't be read: " + SDL_GetError());
    if (!chunk) m_bytes = {};
    return chunk;
}

void* SoundClip::NextTake() const {
    auto* chunk = static_cast<Mix_Chunk*>(Chunk());
    constexpr uint32_t kSample = 4; // bytes, of both sides
    const uint32_t nBytes = chunk->alen / uint32_t(m_nTakes) / kSample * kSample;
    while (m_takes.size() < size_t(m_nTakes))
        m_takes.emplace_back(Mix_QuickLoad_RAW(chunk->abuf + m_takes.size() * nBytes, nBytes),
                             [all = m_chunk](void* take) { Mix_FreeChunk(static_cast<Mix_Chunk*>(take)); });
    return m_takes[m_nNext++ % m_takes.size()].get();
}

double SoundClip::Length() const {
    auto* chunk = static_cast<Mix_Chunk*>(Chunk());
    int rate = 0, channels = 0;
    uint16_t format = 0;
    if (!chunk || !Mix_QuerySpec(&rate, &format, &channels)) return 0;
    return double(chunk->alen) / (SDL_AUDIO_BITSIZE(format) / 8 * channels) / rate / m_nTakes;
}

SoundSource::SoundSource(Speakers& speakers) : m_speakers(speakers) { speakers.m_sources.push_back(this); }
SoundSource::~SoundSource() {
    Stop();
    std::erase(m_speakers.m_sources, this);
}

// The device goes its own pace: a channel that has played to its end may be another source's by now.
bool SoundSource::HasChannel() const {
    return m_nChannel >= 0 && Mix_Playing(m_nChannel) && Mix_GetChunk(m_nChannel) == m_take;
}

// Many equal sounds at once are only one that is too loud.
bool SoundSource::IsTooSoon() const {
    constexpr double kApart = 0.05; // seconds
    return std::ranges::any_of(m_speakers.m_sources, [&](const SoundSource* other) {
        return other != this && other->m_nChannel >= 0 && other->m_playing == clip
               && clip->Length() - other->m_fLeft < kApart;
    });
}

// To unpack a piece of music takes several frames and much memory. The device can read one while it plays.
bool SoundSource::Stream() {
    constexpr size_t kLong = 100'000; // bytes
    if (!loop || !clip || clip->Bytes().size() < kLong) return false;
    auto device = Device::Get();
    if (Mix_PlayingMusic()) return false;
    Mix_Music* music = Mix_LoadMUS_RW(SDL_RWFromConstMem(clip->m_bytes.data(), int(clip->m_bytes.size())), 1);
    if (!music) return false;
    m_stream = std::shared_ptr<Mix_Music>(music, [device, bytes = clip](Mix_Music* m) { Mix_FreeMusic(m); });
    m_speakers.SetVolume(*this);
    Mix_PlayMusic(music, -1);
    return true;
}

void SoundSource::Play() {
    Stop();
    if ((m_bPlaying = Stream())) return;
    m_fLeft = clip ? clip->Length() : 0;
    if (m_fLeft <= 0) return;
    m_playing = clip;
    m_bPlaying = true;
    if (!loop && IsTooSoon()) return;
    m_take = loop ? clip->Chunk() : clip->NextTake();
    m_nChannel = Mix_PlayChannel(-1, static_cast<Mix_Chunk*>(m_take), loop ? -1 : 0);
    m_speakers.SetVolume(*this);
}

void SoundSource::Stop() {
    if (HasChannel()) Mix_HaltChannel(m_nChannel);
    m_stream = nullptr;
    m_nChannel = -1;
    m_bPlaying = false;
    m_playing = nullptr;
}

void Speakers::Step(double seconds) {
    for (SoundSource* source : m_sources) {
        if (!source->m_bPlaying) continue;
        source->m_fLeft -= seconds;
        SetVolume(*source);
        if (source->m_fLeft <= 0 && !source->loop) source->m_bPlaying = false; // its last moment may still be heard
    }
}

void Speakers::SetVolume(const SoundSource& source) const {
    float heard = std::clamp(source.volume, 0.f, 1.f) * std::clamp(volume, 0.f, 1.f);
    if (source.m_stream) Mix_VolumeMusic(int(heard * MIX_MAX_VOLUME + 0.5f));
    if (source.HasChannel()) Mix_Volume(source.m_nChannel, int(heard * MIX_MAX_VOLUME + 0.5f));
}

}
