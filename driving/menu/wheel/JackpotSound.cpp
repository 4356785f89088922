/*
 * Computes a sound sample by sample. Bells, a chord and coins are summed into one dry buffer, an
 * echo of that sum is mixed back in, and the result is scaled by its peak, rounded off by tanh,
 * faded out and turned into 16-bit numbers. The Add functions add to what is there and stop at the
 * buffer's end, so sounds may overlap.
 */
#include "driving/menu/wheel/JackpotSound.h"

#include "engine/base/Math.h"
#include "engine/base/Random.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace {

constexpr int Rate = 44'100, Samples = 149'940;  // 3.4 s
constexpr float TwoPi = 2 * std::numbers::pi_v<float>;
using Wave = std::vector<float>;

struct Bell {
    float start, hertz;
    float index, volume;  // how much metal is in it
    float ratio, decay;
};

void AddBell(Wave& wave, const Bell& bell) {
    constexpr float Strike = 0.003f;
    const int first = int(Rate * bell.start);
    // A bell lasts until its volume has fallen to e^-6, about 0.25 %, but at most 1.6 s. A decay
    // of 9 gives about 0.67 s; for 3.2 the sum would be 1.875 s, so the limit applies. Samples -
    // first keeps the writes inside the buffer.
    const int count = std::min(int(Rate * std::min(1.6f, 6 / bell.decay)), Samples - first);
    for (int i = 0; i < count; ++i) {
        const float time = float(i) / Rate;
        // Frequency modulation: this sine shifts the phase of the one below. It dies out faster
        // than the volume, so the strike is bright and the tail nearly pure.
        const float metal = 2 * bell.index * std::exp(-1.5f * bell.decay * time) *
                            std::sin(TwoPi * bell.hertz * bell.ratio * time);
        wave[first + i] += bell.volume * std::exp(-bell.decay * time) *
                           std::min(1.0f, time / Strike) *
                           std::sin(TwoPi * bell.hertz * time + metal);
    }
}

void AddChord(Wave& wave) {
    constexpr int First = 18'522;
    constexpr float Notes[] = {261.63f, 392, 523.25f, 659.25f, 783.99f};
    constexpr float Overtones[] = {1, 0.42f, 0.22f, 0.12f, 0.06f, 0.03f};
    // Each of them twice, a little out of tune with itself.
    std::array<float, 2 * std::size(Notes)> steps, phases{};
    // Steps 0 and 1 both belong to 261.63 Hz, at about 260.98 and 262.28 Hz, so the pair beats
    // some 1.3 times a second.
    for (size_t i = 0; i < steps.size(); ++i)
        steps[i] = TwoPi * Notes[i / 2] * (i % 2 ? 1.0025f : 0.9975f) / Rate;
    for (int at = First; at < Samples; ++at) {
        const float time = float(at - First) / Rate;
        const float loud = std::exp(-0.55f * time) * std::min(1.0f, time / 0.06f) *
                           (0.55f + 0.45f * std::exp(-2.5f * time));
        float sum = 0;
        for (size_t i = 0; i < steps.size(); ++i) {
            for (size_t tone = 0; tone < std::size(Overtones); ++tone)
                sum += Overtones[tone] * std::sin(float(tone + 1) * phases[i]);
            // Wrapping at a full turn keeps the float small and thus exact. The overtones are
            // whole multiples of the phase, so the wrap makes no jump in them.
            phases[i] = std::fmod(phases[i] + steps[i], TwoPi);
        }
        wave[at] += loud * sum * 0.035f;
    }
}

void AddCoin(Wave& wave, float start, float hertz) {
    constexpr int Length = 3'969;
    const int first = int(Rate * start), count = std::min(Length, Samples - first);
    for (int i = 0; i < count; ++i) {
        const float time = float(i) / Rate, turn = TwoPi * hertz * time;
        wave[first + i] += 0.035f * std::exp(-60 * time) *
                           (std::sin(turn) + 0.6f * std::sin(2.76f * turn) +
                               0.3f * std::sin(5.4f * turn));
    }
}

// The hall in which it sounds.
Wave Echo(const Wave& dry) {
    Wave wet(Samples);
    // Four feedback loops side by side. Each line is a ring: the slot read now was last written
    // delay samples ago, and 0.78 of it goes round again. 1557 samples are about 35 ms; the
    // lengths differ so that the echoes do not fall together.
    for (const int delay : {1557, 1617, 1491, 1422}) {
        Wave line(delay);
        for (int at = 0; at < Samples; ++at) {
            float& place = line[at % delay];
            wet[at] += 0.25f * place;
            place = place * 0.78f + dry[at];
        }
    }
    // Two short stages in series that scatter the echoes further. They work in place, so the input
    // is kept in now before wet[at] is overwritten.
    for (const int delay : {225, 556}) {
        Wave line(delay);
        for (int at = 0; at < Samples; ++at) {
            float& place = line[at % delay];
            const float late = place, now = wet[at];
            place = 0.5f * late + now;
            wet[at] = late - now;
        }
    }
    return wet;
}

}  // namespace

SoundData MakeJackpotSound() {
    Wave dry(Samples);
    float start = 0;
    // The bells start 65 ms apart, the seventh at 0.39 s, just before the chord comes in at sample
    // 18,522, which is 0.42 s.
    for (const float hertz : {523.25f, 659.25f, 783.99f, 1046.5f, 1318.5f, 1568.0f, 2093.0f}) {
        AddBell(dry, {start, hertz, 0.9f, 0.3f, 2, 3.2f});
        start += 0.065f;
    }
    AddChord(dry);
    // A fixed seed, so that each call scatters the sparkles and coins in the same way.
    SeededRandom random(11);
    constexpr float Sparkles[] = {2093, 2349.3f, 2637, 3136, 3520, 4186};
    for (int i = 0; i < 22; ++i) {
        const float when = 0.5f + 2.1f * random.Float();
        AddBell(dry,
            {when, Sparkles[random.Int(0, int(std::size(Sparkles)) - 1)], 0.6f, 0.07f, 3.5f, 9});
    }
    for (int i = 0; i < 30; ++i) {
        const float when = 0.45f + 2.2f * random.Float();
        AddCoin(dry, when, 3'000 + 2'200 * random.Float());
    }

    const Wave wet = Echo(dry);
    // Starts above zero so that the division by peak holds even for silence.
    float peak = 0.0001f;
    for (int at = 0; at < Samples; ++at) {
        dry[at] += 0.35f * wet[at];
        peak = std::max(peak, std::abs(dry[at]));
    }
    constexpr int FadeFrom = 132'300;
    SoundData sound{.rate = Rate, .samples = std::vector<int16_t>(Samples)};
    for (int at = 0; at < Samples; ++at) {
        // Full volume up to 3 s, then a straight line down: sample 141,120 gets 0.5. Without it
        // the sound would break off abruptly.
        const float fade = Clamp01(float(Samples - at) / float(Samples - FadeFrom));
        // After the division the value lies between -1 and 1, and tanh(1.1) is about 0.8, so the
        // loudest sample is near 24,100 and fits into 16 bits.
        sound.samples[at] = int16_t(
            std::lround(32'767 * 0.92f * std::tanh(1.1f * dry[at] / peak) * fade));
    }
    return sound;
}
