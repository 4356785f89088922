#include "vehicles/driving/Figures.h"

#include "engine/objects/Scene.h"
#include "engine/physics/BoxCollider.h"

namespace {

// A diesel pulls best in the middle and gives up at the governor.
Curve Diesel(float most) {
    return {{{500, 0.55f * most}, {900, 0.85f * most}, {1150, most}, {1500, most},
        {1900, 0.84f * most}, {2200, 0.68f * most}, {2400, 0}}};
}

const VehicleFigures SemiTrailer{.name = "Trailer",
    .mass = 24'000,
    .size = {2.5f, 2.6f, 13.6f},
    .centreOfMass = {0, 1.6f, 0},
    .axles = {{-1.9f}, {-3.2f}, {-4.5f}},
    .leanHeight = 0.9f};
constexpr float HullHeight = 0.45f;  // above the ground, so that kerbs pass below
constexpr float3 Pin{0, 1.2f, 5.6f}, FifthWheel{0, 1.2f, -1.1f};

}  // namespace

const std::vector<VehicleFigures>& AllVehicleFigures() {
    static const std::vector<VehicleFigures> all{
        {.name = "Microbus",
            .mass = 7'500,
            .size = {2.4f, 2.6f, 11.6f},
            .centreOfMass = {0, 1.05f, -0.2f},
            .axles = {{3.36f, false, true}, {-2.75f, true}},
            .torque = Diesel(650),
            .gears = 6,
            .firstGear = 17,
            .topGear = 3.3f,
            .mostPull = 15'000,
            .topSpeed = 29,
            .engineBrake = 700},
        {.name = "Medium bus",
            .mass = 10'500,
            .size = {2.4f, 2.7f, 11.8f},
            .centreOfMass = {0, 1.15f, -0.5f},
            .axles = {{3.30f, false, true}, {-2.95f, true}},
            .torque = Diesel(950),
            .gears = 6,
            .firstGear = 16,
            .topGear = 3,
            .mostPull = 21'000,
            .topSpeed = 29,
            .engineBrake = 1'200},
        {.name = "Coach",
            .mass = 14'000,
            .size = {2.5f, 2.8f, 12.2f},
            .centreOfMass = {0, 1.25f, -0.7f},
            .axles = {{3.46f, false, true}, {-2.98f, true}},
            .torque = Diesel(1'650),
            .gears = 8,
            .firstGear = 14,
            .topGear = 2.6f,
            .mostPull = 28'000,
            .topSpeed = 30,
            .engineBrake = 2'000},
        {.name = "Double-decker",
            .mass = 22'000,
            .size = {2.5f, 3.6f, 12.8f},
            .centreOfMass = {0, 1.5f, -0.9f},
            .axles = {{3.20f, false, true}, {-3.25f, true}, {-4.55f}},
            .leanHeight = 0.9f,
            .torque = Diesel(2'300),
            .gears = 8,
            .firstGear = 14,
            .topGear = 2.6f,
            .mostPull = 44'000,
            .topSpeed = 29,
            .engineBrake = 3'000},
        {.name = "Truck",
            .mass = 8'000,
            .size = {2.5f, 2.6f, 5.8f},
            .centreOfMass = {0, 1.0f, 0.9f},
            .axles = {{2.1f, false, true}, {-1.6f, true}},
            .torque = Diesel(2'500),
            .gears = 12,
            .firstGear = 22,
            .topGear = 2.7f,
            .mostPull = 50'000,
            .topSpeed = 25,
            .engineBrake = 2'500},
    };
    return all;
}

const VehicleFigures& FiguresOf(std::string_view name) {
    const auto& all = AllVehicleFigures();
    const auto found = std::ranges::find(all, name, &VehicleFigures::name);
    return found == all.end() ? all[2] : *found;
}

Vehicle& PlaceVehicle(Scene& scene, const VehicleFigures& figures) {
    Object& object = scene.Add(std::string(figures.name));
    auto& hull = object.Add<BoxCollider>();
    hull.size = figures.size;
    const float middle = (figures.axles.front().place + figures.axles.back().place) / 2;
    hull.centre = {0, HullHeight + hull.size.y / 2, middle};
    return object.Add<Vehicle>(figures);
}

Trailer& AddTrailer(Vehicle& truck) {
    Object& object = truck.GetScene().Add("Trailer");
    object.SetPose(truck.Owner().ToWorld(FifthWheel - Pin), truck.Owner().Rotation());
    auto& hull = object.Add<BoxCollider>();
    hull.size = SemiTrailer.size;
    hull.centre = {0, Pin.y + hull.size.y / 2, 0};
    return object.Add<Trailer>(SemiTrailer, Ref<Vehicle>(truck), Pin);
}
