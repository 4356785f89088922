#include "car_wash/dirt/CarWashQuality.h"

#include "engine/base/Preferences.h"
#include "engine/device/Device.h"
#include "engine/drawing/Quality.h"
#include "engine/objects/TestScene.h"

namespace {

using Level = CarWashQuality::Level;

class WashQuality : public TestScene {
protected:
    ~WashQuality() override {
        Preferences::Delete(CarWashQuality::Key);
        Quality::SetLevel(1);
    }
    CarWashQuality& Open() { return World::ActiveScene().Add("Quality").Add<CarWashQuality>(); }
};

TEST_F(WashQuality, BeginsWithTheLastChoiceOrElseWithWhatTheMemoryPromises) {
    for (const auto& [memoryMb, level] : {std::pair{3'000, Level::Low}, {4'000, Level::Medium}}) {
        Preferences::Delete(CarWashQuality::Key);
        Device::Now().memoryMb = memoryMb;
        EXPECT_EQ(Open().level, level);
    }
    Open().Apply(Level::High);
    EXPECT_EQ(Open().level, Level::High);
}

TEST_F(WashQuality, NeverAsksForMoreThanTheGameAllows) {
    Quality::SetLevel(0);
    const Quality allowed = Quality::Now();
    CarWashQuality& quality = Open();
    quality.Apply(Level::High);
    EXPECT_EQ(Quality::Now().shadows, allowed.shadows);
    EXPECT_LE(Quality::Now().antiAliasing, allowed.antiAliasing);

    Quality::SetLevel(2);
    quality.Apply(Level::Low);
    EXPECT_FALSE(Quality::Now().shadows);
    EXPECT_FLOAT_EQ(Quality::Now().renderScale, 0.75f);
    EXPECT_TRUE(Quality::Now().halfPictures);
    quality.Owner().DestroyNow();
    EXPECT_TRUE(Quality::Now().shadows) << "the next scene is drawn as before";
    EXPECT_FALSE(Quality::Now().halfPictures);
}

}  // namespace
