#pragma once

#include "engine/objects/Object.h"

// The box that an object fills, in its own space.
class BoxCollider : public Component {
public:
    float3 centre{0};
    float3 size{1};
};
