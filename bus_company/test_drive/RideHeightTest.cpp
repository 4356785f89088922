/*
 * Lets a coach settle on its springs and compares its height, pitch and wheels before and after
 * SetRideHeight.
 */
#include "bus_company/test_drive/RideHeight.h"

#include "bus_company/bodywork/CorvaSuspension.h"
#include "engine/objects/TestScene.h"
#include "vehicles/driving/Ride.h"

namespace {

using RideHeight = TestScene;

TEST_F(RideHeight, ABusDrivesAsLowAsItsOwnerHasSetIt) {
    constexpr int Bus = 1'000'007;
    CorvaSuspension::Save(Bus, {.travelFront = 0.1f, .travelRear = 0.02f, .offsetFront = 0.05f});
    Ride ride(FiguresOf("Coach"));
    const float usual = ride.Place().y, usualPitch = ride.Pitch();

    // Nothing is saved under this id, so the call returns at once.
    SetRideHeight(*ride.vehicle, Bus - 1);
    ride.Wait(1);
    EXPECT_NEAR(ride.Place().y, usual, 0.002f) << "nobody has touched this one";

    SetRideHeight(*ride.vehicle, Bus);
    ride.Wait(3);
    // The middle sinks by the mean of both axles: (0.1 + 0.02) / 2 = 0.06.
    EXPECT_NEAR(ride.Place().y, usual - 0.06f, 0.015f);
    EXPECT_GT(ride.Pitch() - usualPitch, 0.5f) << "nose down";
    // Only the front has an offset, 0.05, so its wheel stands that much farther out than the rear
    // one.
    EXPECT_FLOAT_EQ(ride->Wheels()[1]->Owner().LocalPosition().x,
        ride->Wheels()[3]->Owner().LocalPosition().x + 0.05f);
}

}  // namespace
