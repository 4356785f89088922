#pragma once

#include "engine/objects/Object.h"

// The stance of a truck, as its owner has tuned it in the shop and the preferences remember it. It
// belongs on the vehicle, after VehicleMod and after Vehicle or StandingWheels.
class VehicleSuspension : public Component {
public:
    float CamberFront = 0, CamberRear = 0;  // degrees
    float TravelFront = 0, TravelRear = 0;  // metres by which its wheels are let down
    float OffsetFront = 0, OffsetRear = 0;  // metres by which they stand out

    int VehicleID() const;  // -1 without a VehicleMod

    void LoadPrefs();        // what is missing there counts as 0
    void SavePrefs() const;  // from now on it stands like this
    void ApplySuspension();  // after a change of any value above

    void OnCreate() override;
};
