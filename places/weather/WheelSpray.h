#pragma once

#include "engine/particles/Particles.h"
#include "places/weather/Puddles.h"
#include "places/weather/Roofs.h"

// What the wheels of passing vehicles throw up on wet ground, and the drops that burst on their
// roofs. It stops with the game's time, as the vehicles do.
class WheelSpray {
public:
    struct Ground {
        std::span<Object* const> vehicles;
        const Roofs& roofs;
        const Puddles& puddles;
        float rain;
        float3 eye, focus;  // where the viewer is, and what he looks at
    };

    void Build(Object& parent);
    void Step(const Ground& ground, Particles& splashes);
    size_t Drops() const { return drops->Count(); }

private:
    struct Wheel {
        float3 place{0};  // on the vehicle
        bool inPuddle = false;
    };
    struct Vehicle {
        Ref<Object> object;
        float3 last{0};
        float speed = 0;
        std::vector<Wheel> wheels;
        float tyre = 0.55f, roof = 3.5f, halfWidth = 1.2f, halfLength = 6;
    };
    struct Way {
        float3 ahead, aside;
        float speed;
    };

    static Vehicle Measure(Object& object);
    void Follow(const Ground& ground);
    void Roll(Vehicle& vehicle, const Ground& ground, const Way& way, float wetness);
    void Throw(float3 at, const Way& way, float tyre);
    void Blow(float3 at, const Way& way);
    void Burst(float3 at, const Way& way);
    static void RainOn(const Vehicle& vehicle, float rain, Particles& splashes);

    Ref<Particles> drops, mist;
    std::vector<Vehicle> followed;
};
