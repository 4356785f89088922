#pragma once

#include "engine/objects/World.h"
#include "engine/physics/BoxCollider.h"
#include "vehicles/driving/Figures.h"

#include <functional>

// For tests and tools: drives a vehicle without a window.

constexpr float Kmh = 1 / 3.6f;

inline void AddBox(Scene& scene, float3 centre, float3 size, quat turn = Euler(0, 0)) {
    Object& object = scene.Add("Box");
    object.SetPose(centre, turn);
    object.Add<BoxCollider>().size = size;
}

struct RideOptions {
    float pitch = 0, roll = 0;  // of the plain, in degrees
    float3 from{0};
    std::function<void(Scene&)> build = {};
};

// A vehicle on a wide plain, with whatever else stands there, and the worst that happened to it.
class Ride {
public:
    static constexpr float Step = World::PhysicsStep;  // seconds

    explicit Ride(const VehicleFigures& figures, const RideOptions& options = {}) {
        World::AddScene("Plain", "", [&](Scene& scene) {
            const quat slope = Euler(options.pitch, 0, options.roll);
            AddBox(scene, options.from - slope * float3(0, 1, 0), {3000, 2, 3000}, slope);
            if (options.build) options.build(scene);
            vehicle = PlaceVehicle(scene, figures);
            vehicle->Owner().SetPose(options.from, slope);
            if (figures.name == "Truck") trailer = AddTrailer(*vehicle);
        });
        Wait(2);
        Forget();
    }
    ~Ride() { World::Clear(); }

    void Forget() {
        start = Place();
        mostLean = mostPitch = mostSideways = mostRise = 0;
        leastPressure = 1;
    }

    Vehicle* operator->() const { return &*vehicle; }
    float3 Place() const { return vehicle->Body().Place(); }
    float Heading() const { return EulerOf(vehicle->Body().Turn()).y; }
    float Lean() const {
        const RigidBody& tallest = trailer ? trailer->Body() : vehicle->Body();
        return AngleBetween(0, EulerOf(tallest.Turn()).z);
    }
    float Pitch() const { return AngleBetween(0, EulerOf(vehicle->Body().Turn()).x); }
    float Moved() const { return glm::distance(start, Place()); }

    void Go() {
        const float3 velocity = vehicle->Body().Velocity();
        const float heading = Heading();
        World::Step(Step);
        seconds += Step;
        turning = glm::radians(AngleBetween(heading, Heading())) / Step;

        mostLean = std::max(mostLean, std::abs(Lean()));
        mostPitch = std::max(mostPitch, std::abs(Pitch()));
        mostSideways = std::max(mostSideways, std::abs(turning * vehicle->Speed()));
        mostRise = std::max(mostRise, (vehicle->Body().Velocity().y - velocity.y) / Step);
        for (const Ref<Wheel>& wheel : vehicle->Wheels())
            leastPressure = std::min(leastPressure, wheel->Pressure() / wheel->load);
    }
    void Wait(float forSeconds) {
        for (float left = forSeconds; left > 0; left -= Step)
            Go();
    }
    void HoldSpeed(float speed) {
        const float pedal = speed - vehicle->Speed();
        vehicle->throttle = std::clamp(pedal, 0.0f, 1.0f);
        vehicle->brake = std::clamp(-pedal * 0.5f - 0.2f, 0.0f, 1.0f);
    }
    // To the right, so many metres from the middle of the rear axle.
    void HoldRadius(float radius) {
        const float error = vehicle->Speed() / radius - turning;
        vehicle->steer = std::clamp(vehicle->steer + error * 4 * Step, -1.0f, 1.0f);
    }
    bool SpeedUp(float to) {
        vehicle->throttle = 1;
        for (seconds = 0; vehicle->Speed() < to; Go()) {
            if (seconds > 120) return false;
        }
        return true;
    }

    Ref<Vehicle> vehicle;
    Ref<Trailer> trailer;
    float3 start{0};
    float seconds = 0, turning = 0;
    float mostLean, mostPitch, mostSideways, mostRise, leastPressure;
};
