#pragma once

#include "engine/base/Clock.h"
#include "engine/drawing/MeshRenderer.h"

#include <vector>

// Bulbs round a sign, in groups that light up one after the other, so that a light runs round it.
class ChasingBulbs : public Component {
public:
    std::vector<Ref<MeshRenderer>> groups;
    float stepSeconds = 0.2f;

    void OnFrame(float) override {
        constexpr float Lit = 1.5f, Dim = 0.12f;
        const int now = int(Clock::Time() / stepSeconds) % int(groups.size());
        if (now == shown) return;
        shown = now;
        for (int i = 0; i < std::ssize(groups); ++i)
            groups[size_t(i)]->Override("_GlowShare", float4(i == now ? Lit : Dim));
    }

private:
    int shown = -1;
};
