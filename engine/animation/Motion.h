#pragma once

#include "engine/animation/Skeleton.h"

#include <functional>
#include <memory>
#include <string>

// A movement of one skeleton, kept as postures in equal steps.
struct Motion {
    std::string name;
    float seconds = 1;
    bool loops = true;
    float speed = 0;  // metres a second at which its feet stand still on the ground
    float climb = 0;  // and how fast they go up meanwhile, on stairs
    std::vector<Posture> postures;

    void At(float time, Posture& posture) const;

    // `pose` is asked for shares of the whole, from 0 up to 1.
    static std::shared_ptr<const Motion> Make(
        Motion options, const std::function<Posture(float share)>& pose);
};
