#pragma once

#include "engine/animation/Animator.h"

// A suitcase that its owner pulls along by the right hand, or that stands there beside them.
class Suitcase : public Component {
public:
    Ref<Object> suitcase;

    void OnPose() override;
    void OnLate(float dt) override;

private:
    float pulled = 0;  // 1 on its way, leaning
    float3 wheels{0};
    bool placed = false;
};

// A telephone that is out only while it is looked at.
class Telephone : public Component {
public:
    Ref<MeshRenderer> shown;

    void OnPose() override;
};

MeshData MakeSuitcase(uint32_t colour);
MeshData MakeTelephone(const Skeleton& skeleton);  // in the right hand
