#include "engine/animation/Posed.h"

std::vector<float3> PosedVertices(const Animator& figure, const MeshData& body) {
    std::vector<mat4> moved;  // by joint, since the mesh was made
    for (const Skeleton::Joint& joint : figure.moves->skeleton->Joints())
        moved.push_back(figure.Place(joint.bone) * glm::translate(mat4(1), -joint.place));

    std::vector<float3> posed(body.positions.size(), float3(0));
    for (size_t i = 0; i < posed.size(); ++i) {
        for (int byte = 0; byte < 32; byte += 8) {
            const float share = float(body.weights[i] >> byte & 0xFF) / 255;
            if (share > 0)
                posed[i] += share * float3(moved[body.bones[i] >> byte & 0xFF] *
                                           float4(body.positions[i], 1));
        }
    }
    return posed;
}
