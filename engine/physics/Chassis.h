#pragma once

#include "engine/physics/Wheel.h"

#include <string_view>

// What tells one kind of vehicle from another. A trailer has no engine.
struct VehicleFigures {
    struct Axle {
        float place;  // along the vehicle, from its origin
        bool driven = false;
        bool steered = false;
    };

    std::string_view name;
    float mass;   // kilograms
    float3 size;  // metres
    float3 centreOfMass;
    std::vector<Axle> axles;  // front first
    float wheelsApart = 2.12f, wheelRadius = 0.5f;
    float leanHeight = 0.6f;              // the body leans about this height
    float travel = 0.4f, damping = 0.3f;  // of the springs: see Wheel
    float leafSpringsFor = 0;  // kilograms; air springs, if 0, level it whatever it carries
    float lock = 48;           // of the front wheels, in degrees

    Curve torque;  // newton metres at so many revolutions a minute
    float idle = 550, mostRpm = 2200;
    int gears = 8;
    float firstGear, topGear;  // revolutions of the engine for one of the wheels
    float mostPull;            // newtons; more would throw standing passengers over
    float topSpeed;            // metres a second, held by the engine
    float engineBrake;         // newton metres at the engine, with the retarder
};

// Body, springs, wheels and brakes of whatever rolls on the road.
class Chassis : public Component {
public:
    explicit Chassis(const VehicleFigures& figures) : figures(figures) {}

    std::vector<Ref<Object>> wheelLooks;  // are shown as its wheels: front axle first, left first

    // How the wheels of an axle stand in the body: higher up, farther out, and leaning in at the
    // top.
    struct Stance {
        float up = 0, out = 0;  // metres
        float camber = 0;       // degrees
    };
    // Instead of any earlier one; also before it has its wheels.
    void SetStance(const Stance& front, const Stance& rear);

    // What weighs on it besides its own mass: kilograms, and where along it.
    float carried = 0, carriedAt = 0;

    float Cargo() const { return std::max(body->mass - figures.mass, 0.0f); }  // kilograms
    float Speed() const;  // metres a second, negative when it rolls backwards
    const std::vector<Ref<Wheel>>& Wheels() const { return wheels; }  // in the same order
    RigidBody& Body() const { return *body; }

    void OnCreate() override;

protected:
    static constexpr float MostBraking = 7.8f, HandBraking = 7;  // m/s²

    void ShareLoad();
    void Brake(float all, float rear);  // by so many m/s²

    const VehicleFigures figures;
    RigidBody* body = nullptr;
    std::vector<Ref<Wheel>> wheels;

private:
    Stance frontStance, rearStance;
};
