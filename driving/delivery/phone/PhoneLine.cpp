/*
 * Makes a recording sound like a telephone by filtering away what lies below 320 Hz and above
 * 3,400 Hz. Each channel runs through two LineEnd filters in turn, and the result becomes a new
 * Sound under a name derived from the first. That name is looked up before any filtering.
 */
#include "driving/delivery/phone/PhoneLine.h"

#include "engine/sound/Recording.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr float Lowest = 320, Highest = 3'400;  // Hz that a line carries

// One end of what it carries: beyond it each octave leaves a quarter.
class LineEnd {
public:
    enum class Cuts { Below, Above };

    // A second-order Butterworth filter. Hertz must stay below half the rate: past it the sine
    // turns negative and the feedback grows instead of dying away.
    LineEnd(Cuts cuts, float hertz, float rate) {
        const float turn = 2 * std::numbers::pi_v<float> * hertz / rate, cosine = std::cos(turn),
                    width = std::sin(turn) / std::numbers::sqrt2_v<float>, whole = 1 + width;
        const bool below = cuts == Cuts::Below;
        outer = (below ? 1 + cosine : 1 - cosine) / 2 / whole;
        middle = (below ? -2 : 2) * outer;
        back1 = 2 * cosine / whole;
        back2 = (width - 1) / whole;
    }
    float operator()(float in) {
        const float out = outer * (in + in2) + middle * in1 + back1 * out1 + back2 * out2;
        in2 = std::exchange(in1, in);
        out2 = std::exchange(out1, out);
        return out;
    }

private:
    float outer, middle, back1, back2;
    float in1 = 0, in2 = 0, out1 = 0, out2 = 0;
};

}  // namespace

Ref<Sound> OverThePhone(const Ref<Sound>& recorded) {
    if (!recorded) return nullptr;
    const std::string name = recorded->Name() + " over the phone";
    if (const Ref<Sound> known = Sound::Named(name)) return known;

    const Recording& recording = *recorded->Content();
    SoundData line{.rate = recording.data.rate, .channels = recording.data.channels};
    // One frame more than the rounded length, times the channels, as samples are interleaved.
    const auto all = size_t(std::ceil(recording.length * line.rate) + 1) * size_t(line.channels);
    line.samples = RecordingReader(recorded->Content()).Read(all);
    for (int channel = 0; channel < line.channels; ++channel) {
        // New filters for each channel, since they remember earlier samples.
        LineEnd low(LineEnd::Cuts::Below, Lowest, float(line.rate)),
            high(LineEnd::Cuts::Above, Highest, float(line.rate));
        for (size_t i = size_t(channel); i < line.samples.size(); i += size_t(line.channels)) {
            const float heard = high(low(line.samples[i]));
            // Filtering can overshoot the input's peaks, and a float outside int16_t's range has
            // no defined conversion.
            line.samples[i] = int16_t(std::clamp(heard, -32'768.0f, 32'767.0f));
        }
    }
    return Sound::Make(name, std::move(line));
}
