#pragma once

#include "places/traffic/PassingCar.h"

// The road in front of a depot, a branch or a car wash: straight lanes along its object's x axis,
// on which cars come round again and again. All places count from its object.
class CarWashTraffic : public Component {
public:
    struct Lane {
        float z;
        float dir;  // 1 drives towards +x, -1 towards -x
    };
    std::vector<Lane> lanes{{-63.5f, 1}, {-68.5f, -1}};
    std::vector<Ref<Object>> cars;
    float minX = -150, maxX = 150;
    float speed = 9;  // m/s; each car has its own idea of it
    float gap = 6;

    std::vector<float3> Extra;  // who else is on the road in this frame
    static inline float SpeedMul = 1;

    // Cars that can still stop wait before that x. For a moment: ask in each frame.
    void RequestGateHold(float x);
    bool GateClear(float x, float laneZ) const;
    // In a car, or so near to one.
    bool BodyAt(float3 place, float moreWidth, float moreLength) const;

    void OnStart() override;
    void OnFrame(float dt) override;

private:
    float Along(const PassingCar& car, float x) const;  // metres ahead of its middle
    float RoomAhead(const PassingCar& car) const;
    void ComeRoundAgain(PassingCar& car, float x);

    std::vector<PassingCar> driving;
    GateHold hold;
    float heldX = 0;
};
