#pragma once

#include "people/Walker.h"

// Goes one way after the other, round and round, and passes the time at the end of each.
class Stroller : public Component {
public:
    std::vector<std::vector<float3>> ways;
    float waitSeconds = 4;

    void OnCreate() override { Owner().GetOrAdd<Walker>(); }
    void OnFrame(float dt) override;

private:
    size_t next = 0;
    float waited = 0;
};
