#include "content/people/BodyShape.h"

#include <algorithm>
#include <utility>

mat4 UpAlong(float3 from, float3 to) {
    const float3 y = Unit(to - from),
                 front = std::abs(y.z) > 0.9f ? float3(0, 1, 0) : float3(0, 0, 1);
    const float3 x = Unit(glm::cross(y, front));
    return {float4(x, 0), float4(y, 0), float4(glm::cross(x, y), 0), float4(from, 1)};
}

void BodyShape::Fixed(Bone bone) {
    Hang([&](float3) {
        Shares shares{};
        shares[size_t(bone)] = 1;
        return shares;
    });
}

void BodyShape::Along(std::initializer_list<Bone> bones, float soft) {
    Hang([&](float3 place) {
        Shares shares{};
        Chain(shares, place, {bones.begin(), bones.end()}, soft, 1);
        return shares;
    });
}

void BodyShape::AsCloth(float withLegs) {
    const float apart = skeleton.Place(Bone::RightThigh).x, soft = apart;
    Hang([&](float3 place) {
        Shares shares{};
        Chain(shares, place, std::array{Bone::Hips, Bone::Spine, Bone::Chest}, soft, 1);
        const float low = shares[size_t(Bone::Hips)] * withLegs;
        shares[size_t(Bone::Hips)] -= low;
        const float right = SmoothStep(-apart, apart, place.x);
        for (Side side : LeftAndRight) {
            const Bone leg[] = {Bone::Hips, On(side, Bone::LeftThigh), On(side, Bone::LeftShin)};
            Chain(shares, place, leg, soft, low * (side == Side::Right ? right : 1 - right));
        }
        return shares;
    });
}

void BodyShape::Chain(
    Shares& shares, float3 place, std::span<const Bone> bones, float soft, float whole) {
    float left = whole;
    for (size_t i = 1; i < bones.size(); ++i) {
        const float3 before = skeleton.Place(bones[i - 1]), joint = skeleton.Place(bones[i]);
        const float3 after = i + 1 < bones.size() ? skeleton.Place(bones[i + 1])
                                                  : 2.0f * joint - before;
        const float beyond = glm::dot(place - joint, Unit(after - before));
        const float further = std::min(whole * SmoothStep(-soft, soft, beyond), left);
        shares[size_t(bones[i - 1])] += left - further;
        left = further;
    }
    shares[size_t(bones.back())] += left;
}

void BodyShape::Hang(const std::function<Shares(float3 place)>& sharesAt) {
    for (size_t i = mesh.bones.size(); i < mesh.positions.size(); ++i) {
        // Both edges of a seam must get the very same shares, or it opens when the body bends.
        constexpr float Steps = 1e4f;
        Shares shares = sharesAt(glm::round(mesh.positions[i] * Steps) / Steps);
        uint32_t bones = 0, weights = 0, left = 255;
        for (int k = 0; k < 4; ++k) {
            const auto most = std::ranges::max_element(shares);
            const uint32_t share = k == 3 ? left
                                          : std::min(uint32_t(std::lround(*most * 255)), left);
            bones |= uint32_t(std::max(skeleton.Find(Bone(most - shares.begin())), 0)) << k * 8;
            weights |= share << k * 8;
            left -= share;
            *most = 0;
        }
        mesh.bones.push_back(bones);
        mesh.weights.push_back(weights);
    }
}
