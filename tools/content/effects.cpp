/*
 * Turns short descriptions of tones into sound effects, one Ogg file each. MakeEffects parses the
 * tones, and MakeTake mixes them for every shift in pitch that the effect lists; Play gets each
 * tone from the synthesizer or, for kinds that are no instrument, computes it in Swing. One
 * synthesizer serves all effects, so channel settings last from note to note and Play sets what it
 * needs each time.
 */
#include "effects.h"
#include "synth.h"
#include <cmath>
#include <map>
#include <numbers>
#include <random>
#include <sstream>

namespace {

// General MIDI programs, counted from 0. A kind that is neither here nor "drum" goes to Swing.
const std::map<std::string, int> kInstruments = {
    {"celesta", 8},  {"glockenspiel", 9}, {"marimba", 12},  {"harp", 46},   {"timpani", 47},
    {"strings", 49}, {"horn", 60},        {"kalimba", 108}, {"taiko", 116},
};
constexpr int kDrums = 9; // the channel where each key is another drum

float Pitch(const std::string& word) {               // "440" or "A4"
    constexpr int kSteps[] = {9, 11, 0, 2, 4, 5, 7}; // from C, for A to G
    if (std::isdigit(word[0])) return std::stof(word);
    if (word[0] < 'A' || word[0] > 'G') throw std::runtime_error("no such note: " + word);
    const int step = kSteps[word[0] - 'A'] + (word[1] == '#') - (word[1] == 'b');
    // Counted in semitones from A4. C#5 is step 1, so (1 - 9 + 12) / 12 = 1/3 of an octave above
    // 440, about 554 Hz. The octave is the last character, a single digit.
    return 440 * std::exp2((step - 9 + 12 * (word.back() - '4')) / 12.f);
}

struct Tone {
    std::string kind, pitch;
    float seconds = 0, to = 0, at = 0, rise = 0.004f, fade = 0, loud = 0.5f;

    explicit Tone(const std::string& text) {
        std::istringstream words(text);
        words >> kind >> pitch >> seconds;
        // Unless the text says otherwise, a tone fades over its whole length.
        fade = seconds;
        for (std::string word, value; words >> word >> value;) {
            if (word == "to")
                to = Pitch(value);
            else if (word == "at")
                at = std::stof(value);
            else if (word == "rise")
                rise = std::stof(value);
            else if (word == "fade")
                fade = std::stof(value);
            else if (word == "loud")
                loud = std::stof(value);
            else
                throw std::runtime_error("tones know no " + word);
        }
    }
};

std::vector<float> PlayNote(Synth& synth, int channel, int key, size_t n) { // as loud as it can be
    // Cuts off what still rings from the note before, which would otherwise sound into this one.
    fluid_synth_all_sounds_off(synth.get(), channel);
    fluid_synth_noteon(synth.get(), channel, key, 100);
    Sound both;
    synth.Play(both, n);
    std::vector<float> note(n);
    // Not 0, so that a silent note can be divided by it.
    float most = 1e-6f;
    for (size_t i = 0; i < n; ++i) {
        note[i] = both[i * 2] + both[i * 2 + 1];
        most = std::max(most, std::abs(note[i]));
    }
    for (float& s : note) s /= most;
    return note;
}

std::vector<float> Swing(const std::string& kind, float from, float to, size_t n) {
    std::vector<float> wave(n);
    std::minstd_rand dice{unsigned(from * 16)};
    float turn = 0, low = 0, band = 0;
    for (size_t i = 0; i < n; ++i) {
        const float share = float(i) / float(n), pitch = to > 0 ? from * std::pow(to / from, share) : from;
        // The phase is summed up step by step, so a gliding pitch makes no jumps in the wave. The
        // glide is even to the ear: from 440 to 880 it passes 622 halfway.
        turn += pitch / kRate * 2 * std::numbers::pi_v<float>;
        if (kind == "air") { // noise around the pitch
            const float noise = float(dice()) / float(dice.max()) * 2 - 1;
            // The cap keeps this factor below 1; with much larger ones the feedback between low
            // and band would grow without end.
            const float width = 2 * std::sin(std::numbers::pi_v<float> * std::min(pitch / kRate, 0.16f));
            low += width * band;
            band += width * (noise - low - 0.7f * band);
            wave[i] = band;
        } else if (kind == "soft") {
            wave[i] = std::sin(turn) * 0.8f + std::sin(turn * 2) * 0.2f * (1 - share);
        } else if (kind == "sine") {
            wave[i] = std::sin(turn);
        } else {
            throw std::runtime_error("nothing sounds like " + kind);
        }
    }
    return wave;
}

std::vector<float> Play(Synth& synth, const Tone& tone, float semitones) {
    const auto n = size_t(tone.seconds * kRate);
    if (tone.kind == "drum") { // its key says which one it is, so another pitch is a bend
        constexpr int kMost = 12, kMiddle = 8192;
        fluid_synth_pitch_wheel_sens(synth.get(), kDrums, kMost);
        // The wheel rests at 8192 and reaches 12 semitones either way: 3 semitones give 8192 +
        // 2047 = 10239. Shifts for drums have to stay within those 12.
        fluid_synth_pitch_bend(synth.get(), kDrums, kMiddle + int(semitones / kMost * (kMiddle - 1)));
        return PlayNote(synth, kDrums, std::stoi(tone.pitch), n);
    }
    const float higher = std::exp2(semitones / 12), pitch = Pitch(tone.pitch) * higher;
    const auto instrument = kInstruments.find(tone.kind);
    if (instrument == kInstruments.end()) return Swing(tone.kind, pitch, tone.to * higher, n);
    fluid_synth_program_change(synth.get(), 0, instrument->second);
    // The nearest key is played, so a pitch between two keys is rounded, and the tone's "to" has
    // no effect on instruments.
    return PlayNote(synth, 0, int(std::lround(69 + 12 * std::log2(pitch / 440))), n);
}

// Peaks get softer instead of cracking, and with them the whole, so the level is found step by step.
void SetLevel(Sound& sound, double level) {
    constexpr float kSoft = 0.6f, kRoom = 0.25f;
    // Softening the peaks lowers the loudness again, so each round raises the sound anew and the
    // correction shrinks. A sample of 1 becomes about 0.83, and none gets beyond 0.85.
    for (int i = 0; i < 8; ++i) {
        Amplify(sound, level - Loudest(sound));
        for (float& s : sound)
            if (std::abs(s) > kSoft) s = std::copysign(kSoft + kRoom * std::tanh((std::abs(s) - kSoft) / kRoom), s);
    }
}

Sound MakeTake(Synth& synth, const std::vector<Tone>& tones, float semitones, double level) {
    Sound take;
    for (const Tone& tone : tones) {
        const std::vector<float> wave = Play(synth, tone, semitones);
        const auto first = size_t(tone.at * kRate);
        // Two floats per moment, left and right. Growing fills with silence, and a shorter tone
        // never cuts a longer one.
        take.resize(std::max(take.size(), (first + wave.size()) * 2));
        for (size_t i = 0; i < wave.size(); ++i) {
            // Stays 1 until the fade begins, then falls to 0. With 1 second and a fade of 0.5 it
            // is 0.5 at 0.75 s, squared to a quarter of the loudness.
            const float t = float(i) / kRate, end = std::min((tone.seconds - t) / tone.fade, 1.f);
            const float s = wave[i] * tone.loud * std::min(t / tone.rise, 1.f) * end * end;
            take[(first + i) * 2] += s;
            take[(first + i) * 2 + 1] += s;
        }
    }
    SetLevel(take, level);
    return take;
}

}

void MakeEffects(const nlohmann::ordered_json& effects, const std::filesystem::path& folder) {
    Synth synth(false);
    for (auto& [names, effect] : effects.items()) {
        std::vector<Tone> tones;
        for (const std::string text : effect.at("tones")) tones.emplace_back(text);
        Sound takes;
        // The takes follow one another in a single file. They are equally long, as the shift
        // changes the pitch but not the seconds.
        for (const float semitones : effect.value("takes", std::vector<float>{0})) {
            const Sound take = MakeTake(synth, tones, semitones, effect.at("level"));
            takes.insert(takes.end(), take.begin(), take.end());
        }
        // The key may hold several words; the first one names the file.
        WriteOgg(takes, folder / (names.substr(0, names.find(' ')) + ".ogg"));
    }
}
