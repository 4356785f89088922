#pragma once

#include "driving/offers/CargoKinds.h"
#include "engine/physics/Trailer.h"
#include "engine/scenes/Scenes.h"
#include "vehicles/driving/DriveCamera.h"
#include "vehicles/driving/VehicleLamp.h"

struct TruckShape;

// Gives a truck that was placed for show an engine, wheels that carry it, lamps, smoke and a voice.
// Whoever drives it adds a VehicleInput. It belongs where it stands: a tractor takes its trailer
// there as well.
class DrivenTruck : public Component {
public:
    static DrivenTruck& Make(Object& truck);
    static std::vector<Asset> Sounds(std::string_view name);  // of a template: "Trucks/stake"

    Ref<Vehicle> vehicle;
    Ref<VehicleLamp> lamp;
    Ref<Trailer> trailer;  // of a tractor; it moves by itself, and the node "Trailer" shows where

    DriveCamera& AddEye(Scene& scene);  // of whoever drives it
    CargoRoom Room() const;

    void OnFrame(float) override;
    void OnDestroy() override;

private:
    DriveCamera::View View() const;  // as its size asks for
};
