/*
 * Lets SoundDevice play into OpenAL's loopback device and measures the samples that come out. The
 * tone is a sine of known height and steepness, so a crack shows as a jump steeper than the wave
 * itself. The last sample is remembered from one Hear to the next, so a jump between two calls
 * counts as well.
 */
#define AL_ALEXT_PROTOTYPES
#include "engine/sound/SoundDevice.h"

#include <AL/alext.h>
#include <gtest/gtest.h>

#include <cmath>

namespace {

constexpr int Rate = 44'100;
// 44,100 / 60 = 735 samples of each side.
constexpr int Frame = Rate / 60;

// A device that plays into memory.
class SoundDevices : public testing::Test {
protected:
    struct Heard {
        float left = 0, right = 0;  // the loudest of each side
        float jump = 0;             // the largest from one sample to the next
    };

    // Frame by frame, as the game plays them.
    Heard Hear(const std::vector<Voice>& voices, float seconds) {
        Heard heard;
        for (int frame = 0; frame < seconds * 60; frame++) {
            device.Play(voices);
            float samples[Frame][2];
            alcRenderSamplesSOFT(memory, samples, Frame);
            for (const auto& [left, right] : samples) {
                heard.left = std::max(heard.left, std::abs(left));
                heard.right = std::max(heard.right, std::abs(right));
                heard.jump = std::max(heard.jump, std::abs(left - last));
                last = left;
            }
        }
        return heard;
    }

    // Whole waves, so that a loop has no seam.
    static Voice Tone() {
        SoundData data{.rate = Rate};
        // A quarter of a second is 11,025 samples, which hold exactly 50 waves. The height is half
        // of the full range, heard as 0.5.
        for (int i = 0; i < Rate / 4; i++)
            data.samples.push_back(
                int16_t(16'384 * std::sin(2 * std::numbers::pi * 200 * i / Rate)));
        return {.id = 1, .recording = Recording::Of("Tone", data), .loop = true};
    }
    // A sine is steepest where it crosses zero: 0.5 * 2 * pi * 200 / 44,100, about 0.014 from one
    // sample to the next.
    static constexpr float Steepest = 0.5f * 2 * std::numbers::pi * 200 / Rate;

private:
    static constexpr ALCint Format[] = {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT,
        ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT, ALC_FREQUENCY, Rate, 0};

    ALCdevice* memory = alcLoopbackOpenDeviceSOFT(nullptr);
    // Declared after memory, which it is built from and closes in the end.
    SoundDevice device{memory, Format};
    float last = 0;
};

TEST_F(SoundDevices, PlayALoopWithoutASeam) {
    const Heard tone = Hear({Tone()}, 2);
    EXPECT_NEAR(tone.left, 0.5f, 0.01f);
    EXPECT_NEAR(tone.right, 0.5f, 0.01f);
    EXPECT_LT(tone.jump, Steepest * 1.1f);
}

TEST_F(SoundDevices, NeverCrack) {
    Voice tone = Tone();
    // 0.1 seconds are 20 whole waves, and a quarter of a wave more leads to the top.
    tone.position = 0.1 + 0.25 / 200;  // at the top of a wave
    EXPECT_LT(Hear({tone}, 0.5f).jump, Steepest * 1.5f) << "begun in the middle";
    // The tone still sounds from the call before, and the empty list breaks it off.
    EXPECT_LT(Hear({}, 0.5f).jump, Steepest * 1.5f) << "broken off";
    EXPECT_EQ(Hear({}, 0.5f).left, 0);
}

TEST_F(SoundDevices, PlaceASound) {
    Voice tone = Tone();
    tone.placed = true;
    tone.direction = {1, 0, 0};
    const Heard toTheRight = Hear({tone}, 0.5f);
    EXPECT_GT(toTheRight.right, 4 * toTheRight.left);
}

}  // namespace
