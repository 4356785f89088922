#include "vehicles/driving/VehicleSound.h"

#include "engine/objects/TestScene.h"
#include "engine/sound/Sounds.h"
#include "engine/sound/Voice.h"
#include "vehicles/driving/DriveCamera.h"
#include "vehicles/driving/Ride.h"

namespace {

using VehicleSoundTest = TestScene;

float Loudness(std::string_view sound) {
    float loudest = 0;
    for (const Voice& voice : Sounds::Heard()) {
        if (voice.recording->name.ends_with(sound)) loudest = std::max(loudest, voice.volume);
    }
    return loudest;
}

TEST_F(VehicleSoundTest, WhatHappensIsHeardAndFelt) {
    Ride ride(FiguresOf("Coach"), {.build = [](Scene& scene) {
        AddBox(scene, {0, 2, 60}, {6, 4, 1});
    }});
    auto& eye = ride->GetScene().Add("Eye").Add<DriveCamera>();
    eye.vehicle = ride->Owner();
    ride->Owner().Add<VehicleSound>().eye = eye;
    ride.Wait(0.5f);
    EXPECT_GT(Loudness("DieselIdle"), 0.1f);
    EXPECT_EQ(Loudness("CabinIdle"), 0);
    eye.mode = DriveCamera::Mode::Driver;
    ride.Wait(0.1f);
    EXPECT_EQ(Loudness("DieselIdle"), 0);
    EXPECT_GT(Loudness("CabinIdle"), 0.1f);
    eye.Owner().SetActive(false);
    ride.Wait(0.1f);
    EXPECT_EQ(Loudness("CabinIdle"), 0) << "the driver has got out";
    eye.Owner().SetActive(true);

    ride->throttle = 1;
    float pulls = 0, hits = 0, shakes = 0;
    for (int i = 0; i < 600; ++i) {
        const float3 ahead = eye.Owner().Forward();
        ride.Go();
        pulls = std::max(pulls, Loudness("CabinLow"));
        hits = std::max(hits, Loudness("Thump"));
        if (hits > 0) shakes = std::max(shakes, glm::distance(ahead, eye.Owner().Forward()));
    }
    EXPECT_GT(pulls, 0.2f);
    EXPECT_GT(hits, 0.5f);
    EXPECT_GT(shakes, 0.004f);
    EXPECT_LT(ride.mostLean, 8) << "it stands on its wheels";
}

}  // namespace
