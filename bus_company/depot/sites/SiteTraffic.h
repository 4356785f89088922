#pragma once

#include "places/traffic/PassingCar.h"

// Cars on the road before a site, on two straight lanes. They come round again and again.
class SiteTraffic : public Component {
public:
    std::function<Object&(Object& parent, int number)> makeCar;  // set by the scene

    static constexpr float LaneOut = -46.6f, LaneIn = -51.4f;  // towards +x, and back
    std::vector<float3> buses;  // who else is on the road in this frame, in the site's space

    void Show(float3 origin);
    bool BodyAt(float3 place, float moreWidth, float moreLength) const;  // in the site's space

    void OnFrame(float dt) override;

private:
    static float DirOf(const PassingCar& car) { return car.lane ? -1.0f : 1.0f; }
    static float LaneOf(const PassingCar& car) { return car.lane ? LaneIn : LaneOut; }
    float RoomAhead(const PassingCar& car) const;

    std::vector<PassingCar> cars;
};
