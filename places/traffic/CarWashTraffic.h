#pragma once

#include "places/traffic/PassingCar.h"

// The road in front of a depot or a car wash: straight lanes along the x axis, on which cars come
// round again and again.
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

    static inline Ref<CarWashTraffic> Instance;
    static inline std::vector<float3> Extra;  // who else is on the road in this frame
    static inline float SpeedMul = 1;

    // Cars that can still stop wait before that x. For a moment: ask in each frame.
    static void RequestGateHold(float x);
    static bool GateClear(float x, float laneZ);
    // In a car, or so near to one.
    static bool BodyAt(float3 place, float moreWidth, float moreLength);

    void OnCreate() override { Instance = this; }
    void OnStart() override;
    void OnFrame(float dt) override;

private:
    float Along(const PassingCar& car, float x) const;  // metres ahead of its middle
    float RoomAhead(const PassingCar& car) const;
    void ComeRoundAgain(PassingCar& car, float x);

    std::vector<PassingCar> driving;
    static inline GateHold hold;
    static inline float heldX = 0;
};
