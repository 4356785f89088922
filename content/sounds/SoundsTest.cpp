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
    for (const char* name : {"Click", "ControlClick", "Confirm", "Whoosh", "EarnMoney", "LowMoney",
             "Cash", "DoorSlam"}) {
        SCOPED_TRACE(name);
        const Recording::Made sound = Load(name);
        const std::span samples = sound->data.samples;
        EXPECT_GT(Loudest(samples), 3'000);
        EXPECT_LT(Loudest(samples), 20'000);
        EXPECT_LT(Loudest(samples.first(2)), 1'000);
        EXPECT_LT(Loudest(samples.last(2)), 100);
    }
}

// Whatever tune a bus plays, it is as loud as any other horn, and neither begins nor ends with a
// click.
TEST(PackagedSounds, HornTunesMatchTheOtherHorns) {
    const int horn = Loudest(Recording::Packaged("Corva/Audio/Horn1")->data.samples);
    for (int tune = 1; tune <= 9; ++tune) {
        SCOPED_TRACE(tune);
        const Recording::Made sound = Recording::Packaged(
            "Corva/Audio/Telolet_" + std::to_string(tune));
        const std::vector<int16_t> all = RecordingReader(sound).Read(
            size_t(2 * sound->length * sound->data.rate));
        const std::span samples = all;
        EXPECT_GT(sound->length, 3);
        EXPECT_LT(sound->length, 5);
        EXPECT_NEAR(Loudest(samples), horn, 0.2 * horn);
        EXPECT_LT(Loudest(samples.first(100)), 300);
        EXPECT_LT(Loudest(samples.last(100)), 100);
    }
}

TEST(PackagedSounds, LoopWithoutASeam) {
    for (const char* path : {"Sounds/MenuTheme", "Sounds/YardAmbience", "Sounds/DieselIdle",
             "Sounds/DieselCoast", "Sounds/DieselLow", "Sounds/DieselHigh", "Sounds/CabinLow",
             "Sounds/VanIdle", "Sounds/VanHigh", "Sounds/VanCabinLow", "Sounds/LightIdle",
             "Sounds/LightHigh", "Sounds/LightCabinLow", "Sounds/RoadNoise",
             "Corva/Audio/EngineIdle", "Corva/Audio/EngineGas", "Corva/Audio/Weather/RainLoop",
             "Corva/Audio/Weather/RainLight", "Sounds/TrainEngine", "Sounds/SteamEngine",
             "Sounds/TrainBrake", "Sounds/CrossingBell", "Sounds/WashMotor", "Sounds/WashBrush",
             "Sounds/WashJets", "Sounds/WashDryer", "Sounds/DanceTune"}) {
        SCOPED_TRACE(path);
        const Recording::Made loop = Recording::Packaged(path);
        RecordingReader reader(loop, loop->length - 1);
        const std::vector<int16_t> samples = reader.Read(2 * 2 * loop->data.rate, true);
        const size_t seam = samples.size() / 2;
        EXPECT_GT(Loudest(std::span(samples).subspan(seam)), 1'000);
        EXPECT_LT(Steepest(std::span(samples).subspan(seam - 100, 200)), Steepest(samples));
    }
}

double Power(std::span<const int16_t> samples) {
    double sum = 0;
    for (const double sample : samples)
        sum += sample * sample;
    return sum / samples.size();
}

// One hears it for an hour: nothing in it may stand out, and no hiss may tire the ear.
TEST(PackagedSounds, RainIsEvenAndSoft) {
    for (const char* name : {"RainLoop", "RainLight"}) {
        SCOPED_TRACE(name);
        const Recording::Made rain = Recording::Packaged(
            "Corva/Audio/Weather/" + std::string(name));
        const auto count = static_cast<size_t>(2 * rain->length * rain->data.rate);
        const std::vector<int16_t> all = RecordingReader(rain).Read(count);
        const std::span samples = all;
        const double power = Power(samples);
        EXPECT_LT(Loudest(samples), 8 * std::sqrt(power)) << "a drop that one would know again";

        const size_t halfSecond = rain->data.rate;  // of two sides
        for (size_t at = 0; at + halfSecond <= samples.size(); at += halfSecond) {
            const double loudness = Power(samples.subspan(at, halfSecond)) / power;
            EXPECT_GT(loudness, 0.5);
            EXPECT_LT(loudness, 2);
        }

        // From one sample to the next high tones change the most: in white noise by twice its
        // power.
        std::vector<int16_t> steps;
        for (size_t i = 2; i < samples.size(); ++i)
            steps.push_back(static_cast<int16_t>(samples[i] - samples[i - 2]));
        EXPECT_LT(Power(steps), 0.4 * power);
    }
}

}  // namespace
