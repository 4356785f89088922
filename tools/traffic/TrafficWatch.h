#pragma once

#include "driving/town/traffic/CarAIController.h"

#include <map>

// Looks on while cars drive, and counts what must not happen.
class TrafficWatch : public Component {
public:
    static constexpr int Order = 2000;  // when all have moved

    int touches = 0;  // two cars that met
    int withPlayer = 0;
    int offLane = 0;    // times that one was more than 1.5 m beside its lane
    int stuck = 0;      // times that one stood for more than a minute, but for red lights
    int vanished = 0;   // before the player's eyes
    int most = 0;       // cars at a time
    double metres = 0;  // that all of them have driven
    float longestStand = 0;
    double junctionBusy = 0;  // seconds in which somebody drove in the middle of the map
    float MeanSpeed() const { return float(metres / std::max(driven, 1.0)); }  // of who drives

    void OnStart() override;
    void OnFrame(float dt) override;

private:
    struct Seen {
        float3 place{0};
        Ref<TrafficPath> path, before;
        float stands = 0;
        bool off = false, drives = false;
    };
    void Watch(CarAIController& car, Seen& seen, float dt);

    double driven = 0;  // seconds, of all together

    std::map<Ref<CarAIController>, Seen> all;
};
