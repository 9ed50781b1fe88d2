/*
 * Plays made-up tones through the Speakers and checks when they end, which takes are heard and
 * what goes through the music stream. The tests pass time by telling speakers.Step how much has
 * gone by, so the sources' ends can be checked without waiting. The Speakers must be there before
 * the sources, which are made with it.
 */
#include "engine/platform/sound.h"
#include <SDL2/SDL_mixer.h>
#include <gtest/gtest.h>
#include <set>

using namespace engine;

namespace {

std::string Tone(double seconds) { // a WAV file: 8000 samples a second, one byte each
    uint32_t size = uint32_t(seconds * 8000);
    std::string wav("RIFF....WAVEfmt \x10\0\0\0\x01\0\x01\0\x40\x1f\0\0\x40\x1f\0\0\x01\0\x08\0data....", 44);
    // The first size counts what follows it: 36 bytes of header and the data. The second, at byte
    // 40, counts the data alone.
    uint32_t all = size + 36;
    std::memcpy(&wav[4], &all, 4);
    std::memcpy(&wav[40], &size, 4);
    for (uint32_t i = 0; i < size; ++i) wav += char(i / 10 % 2 ? 160 : 96);
    return wav;
}

TEST(Sounds, EndAfterTheirLengthAlsoUnheard) {
    Speakers speakers;
    SoundSource once(speakers), forever(speakers), broken(speakers);
    once.clip = forever.clip = std::make_shared<SoundClip>(Tone(0.5));
    broken.clip = std::make_shared<SoundClip>("noise");
    forever.loop = true;
    EXPECT_NEAR(once.clip->Length(), 0.5, 0.001);
    for (SoundSource* source : {&once, &forever, &broken}) source->Play();
    EXPECT_FALSE(broken.IsPlaying());
    speakers.Step(0.4);
    EXPECT_TRUE(once.IsPlaying());
    // The time counts from 0 again: after 0.4 it is still playing, after 0.6 it is past its 0.5.
    once.Play(); // again from the beginning
    speakers.Step(0.4);
    EXPECT_TRUE(once.IsPlaying());
    once.clip = nullptr; // what plays goes on
    speakers.Step(0.2);
    EXPECT_FALSE(once.IsPlaying());
    EXPECT_TRUE(forever.IsPlaying());
    forever.Stop();
    EXPECT_FALSE(forever.IsPlaying());
    once.Play();
    EXPECT_FALSE(once.IsPlaying()) << "nothing to play";
}

TEST(Sounds, TakesFollowEachOtherAndEqualOnesKeepApart) {
    Speakers speakers;
    SoundSource first(speakers), second(speakers), third(speakers);
    const auto clip = std::make_shared<SoundClip>(Tone(0.9), 3);
    EXPECT_NEAR(clip->Length(), 0.3, 0.001);
    std::set<void*> played;
    auto heard = [&] {
        // Asking with -1 gives the number of channels without changing it. Takes are told apart by
        // the buffers they play from.
        for (int i = 0; i < Mix_AllocateChannels(-1); ++i)
            if (Mix_Playing(i)) played.insert(Mix_GetChunk(i)->abuf);
        return played.size();
    };
    for (SoundSource* source : {&first, &second, &third}) source->clip = clip;
    first.Play();
    second.Play();
    EXPECT_EQ(heard(), 1u) << "two in one moment are only louder";
    EXPECT_TRUE(second.IsPlaying());
    // At 0.03 the gap to the first is too short for another to sound; at 0.06 third is heard with
    // a new take, as the silent one did not restart the gap.
    speakers.Step(0.03);
    second.Play();
    EXPECT_EQ(heard(), 1u);
    speakers.Step(0.03);
    third.Play();
    EXPECT_EQ(heard(), 2u) << "what was not heard keeps nothing else from sounding";
    speakers.Step(0.06);
    second.Play();
    EXPECT_EQ(heard(), 3u);
}

TEST(Sounds, MusicIsReadWhileItPlays) {
    Speakers speakers;
    SoundSource music(speakers), second(speakers);
    for (SoundSource* source : {&music, &second}) {
        source->clip = std::make_shared<SoundClip>(Tone(20));
        source->loop = true;
        source->volume = 0.5f;
        source->Play();
        // What plays must keep its data itself once the source lets the clip go.
        source->clip = nullptr;
    }
    speakers.Step(30);
    EXPECT_TRUE(music.IsPlaying() && Mix_PlayingMusic());
    EXPECT_EQ(Mix_VolumeMusic(-1), MIX_MAX_VOLUME / 2);
    music.Stop();
    EXPECT_FALSE(Mix_PlayingMusic());
    EXPECT_EQ(Mix_Playing(-1), 1) << "the device reads one at a time";
}

}
