#pragma once

#include "people/Walker.h"

// Walks to one place after the other, and passes the time at each of them.
class Stroller : public Component {
public:
    std::vector<float3> places;
    float waitSeconds = 4;

    void OnCreate() override { Owner().GetOrAdd<Walker>(); }
    void OnFrame(float dt) override;

private:
    size_t next = 0;
    float waited = 0;
};
