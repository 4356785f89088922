#include "engine/animation/Skeleton.h"

namespace {

// Cheaper than an even turn, and as good between two postures of a body.
quat BlendTurn(const quat& a, const quat& b, float share) {
    const float near = glm::dot(a, b) < 0 ? -share : share;
    return glm::normalize(a * (1 - share) + b * near);
}

}  // namespace

void Skeleton::Add(Bone bone, int parent, float3 place) {
    byRole[size_t(bone)] = int8_t(joints.size());
    joints.push_back({bone, parent, place});
}

Posture Posture::Standing(const Skeleton& skeleton) {
    return {float3(0), std::vector<quat>(skeleton.Joints().size(), quat(1, 0, 0, 0))};
}

void BlendInto(Posture& posture, const Posture& other, float share) {
    posture.hips = Blend(posture.hips, other.hips, share);
    for (size_t i = 0; i < posture.turns.size(); ++i)
        posture.turns[i] = BlendTurn(posture.turns[i], other.turns[i], share);
}

void PlacedBody::Place(const Skeleton& skeleton, const Posture& posture, int from) {
    const std::span<const Skeleton::Joint> joints = skeleton.Joints();
    turns.resize(joints.size());
    places.resize(joints.size());
    for (size_t i = from; i < joints.size(); ++i) {
        const int parent = joints[i].parent;
        if (parent < 0) {
            turns[i] = posture.turns[i];
            places[i] = joints[i].place + posture.hips;
        } else {
            turns[i] = turns[parent] * posture.turns[i];
            places[i] = places[parent] + turns[parent] * (joints[i].place - joints[parent].place);
        }
    }
}
