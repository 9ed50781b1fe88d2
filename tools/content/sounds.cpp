/*
 * Turns short texts into a mono 16-bit WAV held in a string. An object is read as music and
 * anything else as a list of tones; both fill a Tone, whose AddTo mixes it into one buffer of
 * floats. Sums in that buffer may pass 1, since they are bent back into range only when MakeSound
 * turns them into samples.
 */
#include "sounds.h"
#include "core/dice.h"
#include <cmath>
#include <numbers>
#include <sstream>

namespace {

constexpr int kRate = 22050; // samples a second

float Pitch(const std::string& word) {               // "440" or "A4"
    constexpr int kSteps[] = {9, 11, 0, 2, 4, 5, 7}; // from C, for A to G
    if (std::isdigit(word[0])) return std::stof(word);
    if (word[0] < 'A' || word[0] > 'G') throw std::runtime_error("no such note: " + word);
    int step = kSteps[word[0] - 'A'] + (word[1] == '#') - (word[1] == 'b');
    // Counts half-tones from A4, which is step 9 of octave 4. C#5 has step 1, so it lies 1 - 9 +
    // 12 = 4 above and comes to 440 * 2^(4/12), about 554 Hz. The octave is the last character
    // alone, so it has one digit.
    return 440 * std::exp2((step - 9 + 12 * (word.back() - '4')) / 12.f);
}

struct Tone {
    std::string wave;
    float from = 0, to = 0, seconds = 0, at = 0, rise = 0.005f, fade = 0.05f, loud = 0.5f;

    void Read(std::istringstream& words) {
        for (std::string word; words >> word;) {
            std::string value;
            words >> value;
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

    void AddTo(std::vector<float>& sound, bool around) const { // around: what is too long goes on at the beginning
        Dice dice{uint64_t(from)};
        float turn = 0, hiss = 0;
        const int nFirst = int(at * kRate), n = int(seconds * kRate);
        // With around the buffer keeps its length and must already have one, because the index
        // below is taken modulo that length.
        if (!around && sound.size() < size_t(nFirst + n)) sound.resize(nFirst + n);
        for (int i = 0; i < n; ++i) {
            float share = float(i) / n, t = float(i) / kRate, pitch = to ? from * std::pow(to / from, share) : from;
            // The phase is summed up step by step, so a changing pitch makes no jump in the wave;
            // kept below 1, it stays exact in long tones.
            turn += pitch / kRate;
            turn -= std::floor(turn);
            float s = std::sin(turn * 2 * std::numbers::pi_v<float>), value = s;
            if (wave == "soft") value = s * 0.8f + std::sin(turn * 4 * std::numbers::pi_v<float>) * 0.2f * (1 - share);
            if (wave == "square") value = s > 0 ? 0.6f : -0.6f;
            if (wave == "saw") value = turn * 1.4f - 0.7f;
            if (wave == "noise") { // the lower the pitch, the duller
                // Goes only a part of the way to each new random value: a tenth at 600 Hz, all of
                // it from 6000 on. The next line makes up for the loudness this costs, here by the
                // root of 10.
                hiss += (dice.RollFloat(-1, 1) - hiss) * std::min(pitch / 6000, 1.f);
                value = hiss * std::sqrt(6000 / std::min(pitch, 6000.f)) * 0.7f;
            }
            float left = seconds - t;
            // The fade counts twice and so falls as a square: halfway through it a quarter is
            // left. The 1e-4 keeps a rise or fade of 0 from dividing by zero.
            value *= loud * std::min(t / std::max(rise, 1e-4f), 1.f) * std::min(left / std::max(fade, 1e-4f), 1.f)
                     * std::min(left / std::max(fade, 1e-4f), 1.f);
            sound[(nFirst + i) % sound.size()] += value;
        }
    }
};

std::vector<float> Play(const Json& tones) {
    std::vector<float> sound;
    for (const std::string text : tones) {
        std::istringstream words(text);
        Tone tone;
        std::string pitch;
        words >> tone.wave >> pitch >> tone.seconds;
        tone.from = Pitch(pitch);
        // Set before Read, so a tone dies away over its whole length unless its text gives a fade.
        tone.fade = tone.seconds;
        tone.Read(words);
        tone.AddTo(sound, false);
    }
    return sound;
}

std::vector<float> PlayMusic(const Json& music) {
    const float beat = music.at("beat");
    std::vector<float> sound;
    for (const Json& voice : music.at("voices")) {
        std::istringstream about(voice.at("tone").get<std::string>()), words(voice.at("notes").get<std::string>());
        Tone tone;
        about >> tone.wave;
        tone.Read(about);
        std::vector<std::pair<std::string, int>> notes; // and how many beats long
        for (std::string word; words >> word;) {
            if (word == "|") continue;
            if (word == "-" && !notes.empty())
                ++notes.back().second;
            else
                notes.push_back({word, 1});
        }
        int nBeats = 0;
        for (auto& [note, length] : notes) nBeats += length;
        if (sound.empty()) sound.resize(size_t(nBeats * beat * kRate));
        nBeats = 0;
        for (auto& [note, length] : notes) {
            std::istringstream chord(note);
            for (std::string one; note != "." && std::getline(chord, one, '+');) {
                tone.from = Pitch(one);
                tone.at = nBeats * beat;
                // The fade comes after the beats instead of within them, so a note rings on into
                // the next one, and the last into the beginning of the loop.
                tone.seconds = length * beat + tone.fade;
                tone.AddTo(sound, true);
            }
            nBeats += length;
        }
    }
    return sound;
}

}

std::string MakeSound(const Json& json) {
    std::vector<float> sound = json.is_object() ? PlayMusic(json) : Play(json);
    std::vector<int16_t> samples;
    for (float s : sound) samples.push_back(int16_t(std::tanh(s) * 32000)); // loud ones get softer instead of cracking
    const uint32_t nBytes = uint32_t(samples.size() * 2);
    std::string wav = "RIFF";
    auto add = [&](auto number) { wav.append(reinterpret_cast<const char*>(&number), sizeof number); };
    // The size counts all that follows this field: 4 bytes of WAVE, 24 of the format, 8 to begin
    // the data, and the samples.
    add(nBytes + 36);
    wav += "WAVEfmt ";
    add(uint32_t(16)), add(uint16_t(1)), add(uint16_t(1)), add(uint32_t(kRate)), add(uint32_t(kRate * 2));
    add(uint16_t(2)), add(uint16_t(16));
    wav += "data";
    add(nBytes);
    return wav.append(reinterpret_cast<const char*>(samples.data()), nBytes);
}
