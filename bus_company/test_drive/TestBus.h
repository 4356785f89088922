#pragma once

#include "bus_company/sim/CorvaSim.h"
#include "engine/objects/Object.h"

class Vehicle;
class VehicleInput;
class VehicleLamp;

// One of the company's buses, dressed as it is in the depot, but with an engine, wheels that carry
// it and lamps that its driver switches.
class TestBus : public Component {
public:
    // The wheels carry it over kerbs and banks. Were its floor solid, the long nose would come to
    // lie on the road's edge before the front wheels are there, above all on lowered springs.
    static constexpr float HullHeight = 0.8f;

    // None where there is no depot to build it.
    static TestBus* Place(
        const CorvaSim& sim, const BusState& unit, Object& parent, const Object& start);

    Ref<Vehicle> vehicle;
    Ref<VehicleInput> input;
    Ref<VehicleLamp> lamp;

    // Written by who shows it.
    bool driven = false;     // somebody sits at the wheel
    bool fromCabin = false;  // and the player sees with his eyes

    void OnFrame(float) override;

private:
    void ShowDriver();
    void ShowSignals();
};
