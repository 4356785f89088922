#pragma once

#include "engine/objects/Object.h"

// Its children exist only while the garage has one of these levels.
class CorvaLevelVariant : public Component {
public:
    static constexpr int Last = 99;  // for what stays
    int minLevel = 0, maxLevel = Last;

    void OnEnable() override { last = None; }
    void OnFrame(float dt) override;

private:
    static constexpr int None = -2;
    int last = None;
    float t = 0;  // seconds to the next look
};
