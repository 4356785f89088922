#pragma once

#include "bus_company/depot/ExploreControls.h"
#include "engine/physics/OnFoot.h"

// Somebody who walks as the controls say, and what he sees.
class WalkingEyes {
public:
    static constexpr float Height = 1.62f;  // above the ground

    OnFoot body;

    void StandAt(float3 place, float newHeading);
    void Walk(const ExploreControls& controls, float dt);
    void PutAside(float3 place) { feet = {place.x, body.GroundAt(place), place.z}; }

    float3 Feet() const { return feet; }
    float Heading() const { return heading; }
    float3 Place() const;  // of his eyes
    quat Turn() const { return Euler(pitch, heading); }

private:
    float3 feet{0};
    float eyeGround = 0;  // follows the feet softly
    float heading = 0, pitch = 0, bob = 0;
};
