#pragma once

#include "content/shapes/Shape.h"
#include "engine/animation/Skeleton.h"

// From `from` towards `to` along y, with z as near to the front as can be.
mat4 UpAlong(float3 from, float3 to);

// A shape on the bones of a skeleton. Each call hangs up all that was added since the last one.
class BodyShape : public Shape {
public:
    explicit BodyShape(const Skeleton& skeleton) : skeleton(skeleton) {}

    void Fixed(Bone bone);
    // Bends at each joint between these bones, softly over so many metres to both sides.
    void Along(std::initializer_list<Bone> bones, float soft);
    // Clothes of the trunk. What hangs below the hips goes with the nearer leg, by that share.
    void AsCloth(float withLegs = 1);

private:
    using Shares = std::array<float, size_t(Bone::Count)>;
    void Chain(Shares& shares, float3 place, std::span<const Bone> bones, float soft, float whole);
    void Hang(const std::function<Shares(float3 place)>& shares);

    const Skeleton& skeleton;
};
