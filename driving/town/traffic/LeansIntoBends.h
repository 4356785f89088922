#pragma once

#include "engine/physics/RigidBody.h"

// Tilts what a rider sits on, as far as the bend pulls at it.
class LeansIntoBends : public Component {
public:
    Ref<Object> leaning;  // below the body, its origin on the ground

    void OnFrame(float dt) override;

private:
    float lean = 0;  // degrees
};
