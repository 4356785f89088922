#pragma once

#include "engine/objects/World.h"

#include <array>

// A small crossing of four streets whose lamps only know red and green. What stops cars lies below
// the red ones.
class Perempatan : public Component {
public:
    struct Lamps {
        Ref<Object> merah, hijau;  // red and green
    };
    std::array<Lamps, 4> ways;

    void OnFrame(float dt) override;

private:
    float timer = 0;
};
