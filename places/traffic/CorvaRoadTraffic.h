#pragma once

#include "places/traffic/PassingCar.h"

// Cars on a road that bends, such as the one behind the depot. Each lane is a loop: who leaves at
// its end comes in again at its start.
class CorvaRoadTraffic : public Component {
public:
    using Lane = std::vector<float3>;  // its path
    std::vector<Lane> lanes;
    struct Car {
        Ref<Object> model;
        int lane = 0;
    };
    std::vector<Car> cars;
    float speed = 11, gap = 7;

    static inline Ref<CorvaRoadTraffic> Instance;
    static inline std::vector<float3> Extra;  // who else is on the road in this frame

    // As for the straight road.
    static void RequestGateHold(float3 place);
    static bool GateClear(float3 place);
    static bool BodyAt(float3 place, float moreWidth, float moreLength);

    void OnCreate() override { Instance = this; }
    void OnStart() override;
    void OnFrame(float dt) override;

private:
    struct Driving : PassingCar {
        using PassingCar::PassingCar;
        float at = 0;  // metres along its lane
    };
    float Length(int lane) const { return lengths[lane].empty() ? 0 : lengths[lane].back(); }
    float3 Point(int lane, float at) const;
    float RoomAhead(const Driving& car) const;
    float ToGate(const Driving& car, float3 gate) const;  // from its bumper; FreeRoad: not its lane
    void Place(Driving& car) const;

    std::vector<std::vector<float>> lengths;  // of each lane, up to each of its points
    std::vector<Driving> driving;
    static inline GateHold hold;
    static inline float3 heldPlace{0};
};
