/*
 * Runs the small managers in the windowless client: cooldowns, the guard against double taps,
 * options, device, tilt and sound. Time moves through Step, which advances the clock and the app
 * together. Option values are the link between the parts: setting one changes volumes, starts a
 * vibration or hands steering to the tilt. The Sounds fixture adds generated clips and runs the
 * speakers in the Draw phase, so that effects can come to their end.
 */
#include "app/cool_time_mgr.h"
#include "app/device.h"
#include "app/messages/spare_messages.h"
#include "app/messages/tests.h"
#include "app/older_input_mgr.h"
#include "app/option_value_mgr.h"
#include "app/sound_mgr.h"
#include "client.h"
#include "core/dice.h"
#include "engine/drawing/stage.h"

namespace {

using SmallManagers = Client;
using Options = OptionValueMgr;

// -- Cooldowns

TEST_F(SmallManagers, CooldownsShowWhatTheLastPassSaw) {
    auto& mgr = *_CoolTimeMgr::Instance();
    auto show = [&] {
        auto* p = mgr.GetCoolTime("skill");
        return std::pair(p->m_fRemainTick(), p->m_fFillRate());
    };
    auto pass = [&](double fSeconds) {
        Step(fSeconds);
        mgr.Update();
    };
    mgr.AddCoolTime("skill", 30, false);
    mgr.AddCoolTime("skill", 5, true); // the first of a name stays
    EXPECT_EQ(show(), std::pair(30.0, 0.0));
    Step(0.5);
    // Time has passed, but the values shown change in Update, which has not run since.
    EXPECT_EQ(show(), std::pair(30.0, 0.0));
    pass(0.5);
    // Both halves of a second count, the one without an Update too: 30 - 1 = 29.
    EXPECT_EQ(show(), std::pair(29.0, 1 - 29 / 30.0));
    pass(9);
    EXPECT_TRUE(mgr.SubtractCoolTime("skill", 5));
    // Ten seconds are gone, so 20 remain; the 5 taken off show up in the next pass, as 30 - 11 - 5
    // = 14.
    EXPECT_EQ(show().first, 20);
    pass(1);
    EXPECT_EQ(show().first, 14);
    pass(19);
    // Five seconds past its end, the rest stays at 0 and the fill rate at 1.
    EXPECT_EQ(show(), std::pair(0.0, 1.0));
    EXPECT_TRUE(mgr.StartCoolTime("skill"));
    // A restart gives the full 30 again, without the subtraction and without waiting for a pass.
    EXPECT_EQ(show(), std::pair(30.0, 0.0));

    mgr.AddCoolTime("ready", 10, true);
    EXPECT_EQ(mgr.GetCoolTime("ready")->m_fFillRate(), 1);
    mgr.AddCoolTime("never", 0, true);
    // A cooldown of no length has a fill rate of 0, even when added as ready.
    EXPECT_EQ(mgr.GetCoolTime("never")->m_fFillRate(), 0);
    mgr.DelCoolTime("skill");
    EXPECT_FALSE(mgr.GetCoolTime("skill") || mgr.StartCoolTime("skill") || mgr.SubtractCoolTime("skill", 1));
}

TEST_F(SmallManagers, TheConsoleAddsCooldownsByMessage) {
    auto& mgr = *_CoolTimeMgr::Instance();
    // Fixes the random numbers; the first becomes part of the cooldown's name.
    Dice::Show().Answer({4711, 4712});
    _Msg4Client_PVP_Result_Popup_Toggle_Attack_Heal other; // of the same number
    mgr.DoMsg(&other);
    mgr.DoMsg(nullptr);
    // Neither a message of another type with the same number nor the refresh tick may add
    // anything.
    EXPECT_FALSE(mgr.GetCoolTime("CoolTime4711"));
    _Msg4Client_Test_CoolTimeMgr add;
    add.szCmd = "Add";
    mgr.DoMsg(&add);
    ASSERT_TRUE(mgr.GetCoolTime("CoolTime4711"));
    EXPECT_EQ(mgr.GetCoolTime("CoolTime4711")->m_fFillRate(), 1);
}

TEST_F(SmallManagers, ASecondTapIsRefusedForTwoSeconds) {
    EXPECT_FALSE(DoubleButtonCheckMgr::AddButtonTick("buy")); // without the guard nothing is accepted
    SpawnPoolMgr::CreateInstance();
    DoubleButtonCheckMgr::CreateInstance();
    Step(100);
    EXPECT_TRUE(DoubleButtonCheckMgr::AddButtonTick("buy"));
    EXPECT_TRUE(DoubleButtonCheckMgr::AddButtonTick("sell"));
    Step(1);
    EXPECT_FALSE(DoubleButtonCheckMgr::AddButtonTick("buy"));
    Step(1);
    // Exactly two seconds after the accepted tap is still too early.
    EXPECT_FALSE(DoubleButtonCheckMgr::AddButtonTick("buy"));
    Step(0.1); // a refused one does not count
    // 2.1 seconds after the accepted tap, though just 0.1 after the refused one; had refusals
    // restarted the wait, this would fail.
    EXPECT_TRUE(DoubleButtonCheckMgr::AddButtonTick("buy"));
}

// -- Options, and what follows them

TEST_F(SmallManagers, OptionsLastOnceTheyAreSaved) {
    EXPECT_EQ(Options::fMasterVolume(), 1);
    EXPECT_EQ(Options::fBGMVolume(), 0.3f);
    EXPECT_EQ(Options::fEffectVolume(), 0.4f);
    EXPECT_TRUE(Options::bIsSoundEnable());
    EXPECT_FALSE(Options::bIsBGMEnable()); // more than half counts
    EXPECT_TRUE(Options::bControlJoyStick());

    // Drops the values held in memory, so the next access reads the settings again, as after a new
    // start of the client.
    auto restart = [] { Options::DoReleaseSingleton(); };
    Options::SetOptionValue(Options::OPTION_KEY_ETC_SYSMSG, 0);
    restart();
    // The change was not saved, so the default is back.
    EXPECT_TRUE(Options::bIsSysMsg());
    Options::SetOptionValue(Options::OPTION_KEY_ETC_SYSMSG, 0);
    Options::SetOptionValue(Options::OPTION_KEY_VOLUME_BGM, -0.6f);
    Options::SetOptionValue(Options::OPTION_KEY_ETC_LANGUAGE, 1); // none of them
    Options::Save();
    restart();
    EXPECT_FALSE(Options::bIsSysMsg());
    // The sign and the size are kept apart: -0.6 is a volume of 0.6 that is switched off.
    EXPECT_EQ(Options::fBGMVolume(), 0.6f);
    EXPECT_FALSE(Options::bIsBGMEnable());
    EXPECT_FALSE(settings.Has(Options::OPTION_KEY_ETC_LANGUAGE));
    EXPECT_EQ(Options::GetOptionValue("KVR7.Option.Unknown"), 0);
}

TEST_F(SmallManagers, VibrationAnswersWhenItIsSwitchedOn) {
    int nPulses = 0;
    Device device;
    device.Vibrate = [&] { ++nPulses; };
    app->world.Provide(device);
    Options::SetOptionValue(Options::OPTION_KEY_ETC_VIBRATION, 0.5f);
    EXPECT_FALSE(Options::bUseVibration());
    // 0.5 is not yet more than half, so it does not switch on.
    EXPECT_EQ(nPulses, 0);
    Options::SetOptionValue(Options::OPTION_KEY_ETC_VIBRATION, 0.6f);
    EXPECT_TRUE(Options::bUseVibration());
    // The pulse comes from setting the value; reading it adds none.
    EXPECT_EQ(nPulses, 1);
}

TEST_F(SmallManagers, TheDeviceNamesItsLanguage) {
    // The environment belongs to the whole process, so the old value is put back below. getenv may
    // return null, from which no string can be made.
    const std::string szBefore = getenv("LC_ALL") ? getenv("LC_ALL") : "";
    for (auto& [szLocale, szLanguage] : {std::pair{"de_DE.UTF-8", "German"},
                                         {"zh_TW.UTF-8", "ChineseTraditional"},
                                         {"zh_CN", "ChineseSimplified"},
                                         {"fi", "Finnish"},
                                         {"fil_PH", "Filipino"},
                                         {"eo", "English"}}) {
        setenv("LC_ALL", szLocale, 1);
        // The language is worked out from the environment anew on each call. The cases need the
        // region to tell the two kinds of Chinese apart, the whole code to tell "fi" from "fil",
        // and English for a language not known.
        EXPECT_EQ(Device::This().szLanguage, szLanguage) << szLocale;
    }
    if (szBefore.empty())
        unsetenv("LC_ALL");
    else
        setenv("LC_ALL", szBefore.c_str(), 1);
    EXPECT_GT(Device::This().nMemory, 0);
}

TEST_F(SmallManagers, TiltSteersWhileTheJoystickIsOff) {
    Device device;
    app->world.Provide(device);
    auto& tilt = app->world.Create("input").Add<InputMgr>();
    auto at = [&](float x, float z) {
        device.acceleration = {x, 0, z};
        Step();
        return std::pair(tilt.Horizontal, tilt.Vertical);
    };
    // The joystick is on by default, so tilting does nothing.
    EXPECT_EQ(at(0.9f, 0), std::pair(0.f, 0.f));
    Options::SetOptionValue(Options::OPTION_KEY_CONTROL_JOYSTICK, 0);
    // Vertical rests at z = -0.75, not at 0. From there 0.125 further down gives -0.5 below, while
    // z = 0 reaches the limit of 1. Sideways, 0.9 is past the limit and -0.4 gives half.
    EXPECT_EQ(at(0, -0.75f), std::pair(0.f, 0.f));
    EXPECT_EQ(at(0.9f, 0), std::pair(1.f, 1.f));
    EXPECT_EQ(at(-0.4f, -0.875f), std::pair(-0.5f, -0.5f));
    device.bHasGyroscope = true;
    device.gravity.z = -1;
    // With a gyroscope gravity counts instead of acceleration, whose z of 0 would have given 1.
    EXPECT_EQ(at(0, 0).second, -1);
}

// -- Sound

std::string Silence(double fSeconds) { // a WAV file
    // Whole samples first, then two bytes for each, so the length stays even: 3 seconds are 132300
    // samples or 264600 bytes.
    const auto nBytes = static_cast<uint32_t>(fSeconds * 44100) * 2;
    std::string wav = "RIFF";
    auto add = [&](uint32_t n, int bytes) {
        // Lowest byte first, as the format demands: 44100 in four bytes becomes 44 AC 00 00.
        for (; bytes--; n >>= 8) wav += static_cast<char>(n);
    };
    // The size of what follows this field: 4 bytes for "WAVE", 24 for the format chunk, 8 for the
    // head of the data chunk, and the data.
    add(36 + nBytes, 4);
    wav += "WAVEfmt ";
    add(16, 4);
    // From here on: uncompressed samples, one channel, 44100 samples and 88200 bytes a second, 2
    // bytes a sample, 16 bits.
    add(1, 2);
    add(1, 2);
    add(44100, 4);
    add(88200, 4);
    add(2, 2);
    add(16, 2);
    wav += "data";
    add(nBytes, 4);
    return wav + std::string(nBytes, 0);
}

struct Sounds : Client {
    std::map<std::string, SoundClipPtr> clips;
    SoundMgr* sound = nullptr;
    void SetUp() override {
        roles.GetSound = [this](const std::string& szName) {
            // A name keeps its clip once made. "missing" stays null, as for a sound that cannot be
            // found.
            auto& clip = clips[szName];
            if (!clip && szName != "missing") {
                clip = std::make_shared<SoundClip>(Silence(3));
                clip->name = szName;
            }
            return clip;
        };
        app->At(Phase::Draw, [this](double) { speakers.Step(app->world.realDelta); });
        SpawnPoolMgr::CreateInstance();
        // Set before the manager is made, so that the first test can see it pick them up by
        // itself.
        Options::SetOptionValue(Options::OPTION_KEY_VOLUME_BGM, 0.8f);
        Options::SetOptionValue(Options::OPTION_KEY_VOLUME_MASTER, 0.5f);
        sound = SoundMgr::Instance();
    }
    std::vector<float> Effects() const {
        std::vector<float> volumes;
        for (auto& effect : sound->soundEffectList) volumes.push_back(effect.source.volume);
        return volumes;
    }
};

TEST_F(Sounds, VolumesFollowTheOptions) {
    // Master times its own volume: 0.5 * 0.8 = 0.4, and 0.5 * 0.4 = 0.2 for effects with their
    // default.
    EXPECT_FLOAT_EQ(sound->BackGroundMusicVolume, 0.4f); // from the start on
    EXPECT_FLOAT_EQ(sound->SoundEffectVolume, 0.2f);
    Options::SetOptionValue(Options::OPTION_KEY_VOLUME_EFFECT, 1);
    EXPECT_FLOAT_EQ(sound->SoundEffectVolume, 0.5f);
    SoundMgr::PlayWidgetSound("howl", 0.5f);
    // The volume asked for is multiplied by that of the effects: 0.5 * 0.5.
    EXPECT_THAT(Effects(), ElementsAre(0.25f));
}

TEST_F(Sounds, OnePieceFadesOutBeforeTheNextFadesIn) {
    auto volume = [&] { return sound->BGMSource->volume; };
    sound->playBGM("missing");
    Step(0.1, 2);
    EXPECT_FALSE(sound->IsPlayBGM("missing"));
    sound->playBGM("first");
    Step(0.01, 2); // through silence
    ASSERT_TRUE(sound->IsPlayBGM("first"));
    Step(1 / 3.0);
    // A whole fade takes two thirds of a second, so a third brings half of 0.4.
    EXPECT_NEAR(volume(), 0.2, 0.001); // half of a fade
    Step(0.5);
    EXPECT_NEAR(volume(), 0.4, 0.001);
    sound->playBGM("first"); // just goes on
    Step(0.1);
    // Asking for the piece already playing starts no new fade.
    EXPECT_NEAR(volume(), 0.4, 0.001);

    sound->playBGM("second");
    Step(0.1, 6);
    // 0.6 seconds are just short of the fade, so the old piece is still there, almost silent.
    EXPECT_TRUE(sound->IsPlayBGM("first"));
    Step(0.1, 2); // silent after two thirds of a second
    EXPECT_TRUE(sound->IsPlayBGM("second"));
    EXPECT_NEAR(volume(), 0, 0.001);
    Step(0.1, 7);
    EXPECT_NEAR(volume(), 0.4, 0.001);

    sound->stopBGM();
    sound->playBGM(); // once more, after the silence
    // 1.6 seconds leave room for a fade out and one in, together about 1.33.
    Step(0.1, 16);
    EXPECT_TRUE(sound->IsPlayBGM("second"));
    EXPECT_NEAR(volume(), 0.4, 0.001);

    sound->stopBGM();
    Step(0.1, 8);
    EXPECT_FALSE(sound->IsPlayBGM("second"));
}

TEST_F(Sounds, EffectsEndByThemselvesOrWithTheirObject) {
    Options::SetOptionValue(Options::OPTION_KEY_VOLUME_EFFECT, 1);
    auto& wolf = app->world.Create("wolf");
    SoundMgr::PlaySoundEffect("howl", kZero, sound->SoundEffectVolume);
    SoundMgr::PlaySoundEffect("bark", &wolf.transform, sound->SoundEffectVolume);
    SoundMgr::PlaySoundEffect("missing", &wolf.transform, 1);
    // The same volume of 0.5 comes out as 0.25 at a place and as 0.5 on an object. The missing
    // sound leaves no entry.
    EXPECT_THAT(Effects(), ElementsAre(0.25f, 0.5f));
    app->world.Destroy(&wolf);
    Step(0.1, 2);
    // The bark went with its wolf; the howl, tied to a place, plays on.
    EXPECT_THAT(Effects(), ElementsAre(0.25f));
    Step(1, 4);
    // The clips last 3 seconds, and 4.2 have passed.
    EXPECT_THAT(Effects(), IsEmpty());
}

TEST_F(Sounds, InBattlesTheCameraListens) {
    Options::SetOptionValue(Options::OPTION_KEY_VOLUME_EFFECT, 1);
    app->world.Create("camera").Add<Camera>().GetTransform().SetPosition({0, 0, 1000});
    auto howl = [&] {
        SoundMgr::PlaySoundEffect("howl", kZero, 1);
        // The newest effect is the last in the list; earlier howls are still in it, as no time
        // passes here.
        return Effects().back();
    };
    EXPECT_EQ(howl(), 0.5f); // windows play theirs here, wherever the camera is
    SoundMgr::SetLocalListener(true);
    // Heard from the camera, 1000 away from the howl, it has half the volume.
    EXPECT_EQ(howl(), 0.25f);
    SoundMgr::SetLocalListener(false);
    EXPECT_EQ(howl(), 0.5f);
}
}
