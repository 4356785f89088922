#pragma once

#include "driving/town/traffic/CarAIController.h"

#include <map>

// Looks on while cars drive, and counts what must not happen.
class TrafficWatch : public Component {
public:
    static constexpr int Order = 2000;  // when all have moved

    int touches = 0;    // two cars that met
    int offLane = 0;    // times that one was more than 1.5 m beside its lane
    int stuck = 0;      // times that one stood for more than half a minute, but for red lights
    int vanished = 0;   // who gave up before the player's eyes
    int most = 0;       // cars at a time
    double metres = 0;  // that all of them have driven
    float longestStand = 0;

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

    std::map<Ref<CarAIController>, Seen> all;
};
