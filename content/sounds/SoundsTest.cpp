#include "engine/sound/Recording.h"

#include <gtest/gtest.h>

#include <cmath>

namespace {

Recording::Made Load(const std::string& name) {
    return Recording::Packaged("Sounds/" + name);
}

int Loudest(std::span<const int16_t> samples) {
    int loudest = 0;
    for (const int sample : samples)
        loudest = std::max(loudest, std::abs(sample));
    return loudest;
}

// The largest step that one side takes from a sample to the next.
int Steepest(std::span<const int16_t> samples) {
    int steepest = 0;
    for (size_t i = 2; i < samples.size(); ++i)
        steepest = std::max(steepest, std::abs(samples[i] - samples[i - 2]));
    return steepest;
}

TEST(PackagedSounds, NeverCrack) {
    for (const char* name :
        {"Click", "ControlClick", "Confirm", "Whoosh", "EarnMoney", "LowMoney", "Cash"}) {
        SCOPED_TRACE(name);
        const Recording::Made sound = Load(name);
        const std::span samples = sound->data.samples;
        EXPECT_GT(Loudest(samples), 3'000);
        EXPECT_LT(Loudest(samples), 20'000);
        EXPECT_LT(Loudest(samples.first(2)), 1'000);
        EXPECT_LT(Loudest(samples.last(2)), 100);
    }
}

TEST(PackagedSounds, LoopWithoutASeam) {
    for (const char* name :
        {"MenuTheme", "YardAmbience", "DieselIdle", "DieselCoast", "DieselLow", "DieselHigh"}) {
        SCOPED_TRACE(name);
        const Recording::Made loop = Load(name);
        RecordingReader reader(loop, loop->length - 1);
        const std::vector<int16_t> samples = reader.Read(2 * 2 * loop->data.rate, true);
        const size_t seam = samples.size() / 2;
        EXPECT_GT(Loudest(std::span(samples).subspan(seam)), 1'000);
        EXPECT_LT(Steepest(std::span(samples).subspan(seam - 100, 200)), Steepest(samples));
    }
}

}  // namespace
