#pragma once

#include "bus_company/depot/WalkingEyes.h"
#include "engine/objects/Object.h"

// The player on foot on the test track, with eyes and ears of his own.
class TrackWalker : public Component {
public:
    static TrackWalker& Make(Object& track);

    void StandAt(float3 place, float3 ahead);
    float3 Feet() const { return eyes.Feet(); }

    void OnEnable() override;
    void OnLate(float) override;
    void OnDisable() override;

private:
    void Look();

    WalkingEyes eyes;
    Ref<ExploreControls> controls;
};
