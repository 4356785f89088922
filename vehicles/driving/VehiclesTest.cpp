#include "engine/base/Preferences.h"
#include "engine/objects/TestScene.h"
#include "vehicles/driving/GroundShade.h"
#include "vehicles/driving/Ride.h"
#include "vehicles/driving/VehicleExhaust.h"
#include "vehicles/driving/VehicleSuspension.h"
#include "vehicles/parts/VehicleMod.h"

namespace {

using VehiclesTest = TestScene;

TEST_F(VehiclesTest, StandWhereTheyWereLeft) {
    for (const VehicleFigures& figures : AllVehicleFigures()) {
        SCOPED_TRACE(figures.name);
        Ride ride(figures, {.pitch = -7});
        ride.Wait(20);
        EXPECT_LT(ride.Moved(), 0.002f) << "with the engine running, uphill";
        ride->neutral = true;
        ride->handbrake = 1;
        ride.Wait(10);
        EXPECT_LT(ride.Moved(), 0.02f) << "parked";
        ride->handbrake = 0;
        ride.Wait(5);
        EXPECT_GT(ride.Moved(), 3) << "nothing holds it any more";
    }
}

TEST_F(VehiclesTest, StandWithoutTremblingOnLevelGround) {
    for (const VehicleFigures& figures : AllVehicleFigures()) {
        SCOPED_TRACE(figures.name);
        Ride ride(figures);
        ride.Wait(10);
        const uint32_t before = ride->Owner().PoseStamp();
        ride.Wait(1);
        EXPECT_EQ(ride->Owner().PoseStamp(), before);
    }
}

TEST_F(VehiclesTest, PullAwayLikeHeavyOnesAndStopInTime) {
    for (const VehicleFigures& figures : AllVehicleFigures()) {
        SCOPED_TRACE(figures.name);
        Ride ride(figures);
        ASSERT_TRUE(ride.SpeedUp(80 * Kmh));
        EXPECT_GT(ride.seconds, 17);
        EXPECT_LT(ride.seconds, 35);

        ride->throttle = 0;
        ride->brake = 1;
        ride.Forget();
        ride.Wait(8);
        EXPECT_GT(ride.Moved(), 35);
        EXPECT_LT(ride.Moved(), 43);
        EXPECT_LT(std::abs(ride->Speed()), 0.01f);
    }
}

TEST_F(VehiclesTest, StayOnTheirWheelsWhateverTheDriverDoes) {
    for (const VehicleFigures& figures : AllVehicleFigures()) {
        SCOPED_TRACE(figures.name);
        Ride ride(figures, {.build = [](Scene& scene) {
            AddBox(scene, {0, 0, 700}, {400, 0.3f, 60});  // a kerb of 15 cm all round
        }});
        ride.SpeedUp(85 * Kmh);
        for (const float steer : {1, -1, 1, -1}) {
            ride->steer = steer;
            ride.Wait(1.5f);
        }
        ride->brake = 1;
        ride.Wait(8);
        EXPECT_LT(ride.mostLean, 8);

        ride->Owner().SetPose({0, 0, 640}, Euler(0, 0));
        ride->steer = ride->brake = 0;
        if (ride.trailer) continue;  // which would have to be put there as well
        ride.Wait(2);
        ride.SpeedUp(30 * Kmh);
        ride.Wait(6);
        EXPECT_LT(ride.mostLean, 8);
        EXPECT_GT(ride->Owner().Up().y, 0.99f);
    }
}

TEST_F(VehiclesTest, ThePedalBrakesBeforeItReverses) {
    Ride ride(FiguresOf("Coach"));
    ride.SpeedUp(30 * Kmh);
    ride->throttle = -1;
    ride.Wait(1);
    EXPECT_GT(ride->Gear(), 0);
    EXPECT_LT(ride->Speed(), 20 * Kmh);
    ride.Wait(5);
    EXPECT_EQ(ride->Gear(), -1);
    EXPECT_LT(ride->Speed(), -2);
    ride->neutral = true;
    ride.Wait(0.1f);
    EXPECT_EQ(ride->Gear(), 0);
}

TEST_F(VehiclesTest, TheExhaustBangsOnlyForWhoHasChosenIt) {
    for (const bool chosen : {false, true}) {
        SCOPED_TRACE(chosen);
        if (chosen) Preferences::SetInt(VehicleExhaust::Backfire, 1);
        Ride ride(FiguresOf("Coach"));
        ride->Owner().Add<VehicleExhaust>();
        const auto& flame = *ride->Owner().Below("Flame")->Get<Particles>();
        size_t most = 0;
        ride->throttle = 1;
        for (int i = 0; i < 200 && ride->Gear() < 3; ++i) {
            ride.Wait(0.1f);
            most = std::max(most, flame.Count());
        }
        ASSERT_GE(ride->Gear(), 3);
        EXPECT_EQ(most > 0, chosen);
    }
}

TEST_F(VehiclesTest, ATruckStandsAsItsOwnerHasTunedIt) {
    Ride ride(FiguresOf("Coach"));
    const auto hub = [&](int wheel) { return ride->Wheels()[wheel]->Owner().LocalPosition(); };
    const float3 left = hub(0), rearRight = hub(3);
    for (const auto& [key, value] :
        {std::pair("TravelFront", 0.05f), std::pair("OffsetFront", 0.04f),
            std::pair("CamberFront", 3.0f), std::pair("TravelRear", -0.03f)})
        Preferences::SetFloat(key + std::string("41"), value);

    ride->Owner().Add<VehicleMod>().VehicleID = 41;
    auto& suspension = ride->Owner().Add<VehicleSuspension>();
    EXPECT_EQ(hub(0), left) << "nobody has saved a tuning yet";
    suspension.LoadPrefs();
    for (int again = 0; again < 2; ++again) {
        suspension.ApplySuspension();
        EXPECT_LT(glm::distance(hub(0), left + float3(-0.04f, -0.05f, 0)), 1e-5f);
        EXPECT_LT(glm::distance(hub(3), rearRight + float3(0, 0.03f, 0)), 1e-5f);
        EXPECT_NEAR(
            AngleBetween(0, EulerOf(ride->Wheels()[1]->Owner().LocalRotation()).z), 3, 1e-3f);
    }
}

TEST_F(VehiclesTest, ATrailerIsCoupledAgainAfterARest) {
    Ride ride(FiguresOf("Truck"));
    const auto apart = [&] { return glm::distance(ride.Place(), ride.trailer->Body().Place()); };
    const float usual = apart();
    ride.trailer->Owner().SetActive(false);
    ride.SpeedUp(20 * Kmh);
    ride->throttle = 0;
    ride->brake = 1;
    ride.Wait(5);
    ride.trailer->Owner().SetActive(true);
    ride.Wait(1);
    EXPECT_NEAR(apart(), usual, 0.1f);

    // Straight back, which no trailer does for long.
    ride->brake = 0;
    ride->throttle = -0.3f;
    ride.Forget();
    ride.Wait(5);
    EXPECT_GT(ride.Moved(), 2);
    EXPECT_NEAR(apart(), usual, 0.1f);
    EXPECT_LT(ride.mostLean, 1);
}

TEST_F(VehiclesTest, DriveTheSameSixKilometresAway) {
    float3 ends[2];
    for (const float away : {0, 6000}) {
        const float3 from(away, 0, away);
        Ride ride(FiguresOf("Coach"), {.from = from});
        ride->steer = 0.3f;
        ride.SpeedUp(50 * Kmh);
        ride->brake = 1;
        ride.Wait(5);
        ends[away > 0] = ride.Place() - from;
    }
    EXPECT_LT(glm::distance(ends[0], ends[1]), 0.1f);
}

TEST_F(VehiclesTest, ThrowTheirShadeStraightUnderThem) {
    for (const VehicleFigures& figures : AllVehicleFigures()) {
        SCOPED_TRACE(figures.name);
        Ride ride(figures, {.from = {6000, 0, 6000}});
        for (const Ref<Wheel>& wheel : ride->Wheels())
            wheel->look = ride->Owner().Add("Look");
        Object& shade = ride->Owner().Add("Shade");
        shade.SetLocalRotation(Euler(90, 0));  // a quad that lies on the ground
        shade.Add<GroundShade>().vehicle = ride.vehicle;
        ride.Wait(2);
        EXPECT_GT(-shade.Forward().y, 0.999f) << "flat on the road";
        EXPECT_GT(glm::dot(shade.Up(), ride->Owner().Forward()), 0.999f);
        EXPECT_NEAR(shade.Position().y, 0, 0.1f);
    }
}

}  // namespace
