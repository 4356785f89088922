#pragma once

#include "engine/physics/Vehicle.h"
#include "tools/autopilot/Pace.h"

class CarAIController;

// What the autopilot sees from where it sits.
class Eyes {
public:
    Obstacles ahead;
    Ref<Object> frontVehicle;

    // It drives so far to the `left` of its route. Who is being overtaken may be `hidden`.
    void LookAhead(
        const Vehicle& vehicle, const Route& route, float left, const Object* hidden, float dt);
    void LookForBuildings(const Vehicle& vehicle);
    bool WallOnCourse(const Vehicle& vehicle) const;  // so it can't leave the yard forwards
    void Forget() { *this = {}; }

    // Sides are -1 for the left one and 1 for the right one.
    static float AvoidBuildings(const Vehicle& vehicle);  // to which side; 0 if there is no need
    static bool SideBlocked(const Vehicle& vehicle, float side);
    static bool BackBlocked(const Vehicle& vehicle);
    static bool StreetBehindFree(const Vehicle& vehicle);
    // What is so near ahead that the vehicle can't set out; none if there is nothing.
    static std::optional<float> StartObstacle(const Vehicle& vehicle);

    static bool IsOwn(const Vehicle& vehicle, const Object& object);  // it or its trailer

private:
    void LookForTraffic(const Vehicle& vehicle, const Object* hidden, float dt);
    void LookIntoCrossing(const Vehicle& vehicle, float dt);
    float3 AlongCourse(int metre) const;
    struct Meeting {
        int metre;              // of our way
        float arrives, leaves;  // in seconds
    };
    static std::optional<Meeting> MeetsAt(
        const CarAIController& other, const Vehicle& vehicle, std::span<const float3> places);
    void LookForLights(const Vehicle& vehicle, float dt);

    std::vector<float3> course;  // of its nose, metre by metre
    float waited = 0;            // seconds for those whose way it crosses
    Ref<Object> lastVehicle;
    float vehicleMemory = 0, lightMemory = 0, lastLight = INFINITY;  // seconds, seconds, metres
};
