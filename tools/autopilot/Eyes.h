#pragma once

#include "engine/physics/Vehicle.h"
#include "tools/autopilot/Pace.h"

// What the autopilot sees from where it sits.
class Eyes {
public:
    Obstacles ahead;
    Ref<Object> frontVehicle;

    // `aim` is where it steers: the next vehicle may stand behind a bend. One that is being
    // overtaken may be `hidden`.
    void LookAhead(
        const Vehicle& vehicle, const Route& route, float3 aim, const Object* hidden, float dt);
    void LookForBuildings(const Vehicle& vehicle);
    void Forget() { *this = {}; }

    // Sides are -1 for the left one and 1 for the right one.
    static float AvoidBuildings(const Vehicle& vehicle);  // to which side; 0 if there is no need
    static bool SideBlocked(const Vehicle& vehicle, float side);
    static bool BackBlocked(const Vehicle& vehicle);
    // What is so near ahead that the vehicle can't set out; none if there is nothing.
    static std::optional<float> StartObstacle(const Vehicle& vehicle);

    static bool IsOwn(const Vehicle& vehicle, const Object& object);  // it or its trailer

private:
    void LookForTraffic(
        const Vehicle& vehicle, const Route& route, float3 aim, const Object* hidden, float dt);
    void LookIntoCrossing(const Vehicle& vehicle, const Route& route, float3 aim);
    void LookForLights(const Vehicle& vehicle, float dt);

    Ref<Object> lastVehicle;
    float vehicleMemory = 0, lightMemory = 0, lastLight = INFINITY;  // seconds, seconds, metres
};
