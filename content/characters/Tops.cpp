#include "content/characters/Sewing.h"

namespace {

using Collar = TopCut::Collar;
using Front = TopCut::Front;

class Top {
public:
    Top(const Form& form, const TopCut& cut)
        : sewing(form), form(form), cut(cut), scale(form.scale) {}

    MeshData Make() {
        Trunk();
        AddFront();
        sewing.AsCloth(cut.hem < 0.7f ? 1 : 0.6f);
        AddCollar();
        for (Side side : LeftAndRight)
            if (cut.sleeves > 0) Sleeve(side);
        return sewing.Finish("Top");
    }

private:
    // It hangs loosely: the lower, the farther from the body.
    Ring At(float height, float over = 0) const {
        const float loose = 0.27f * std::max(0.99f - height, 0.0f);
        Ring ring = form.Trunk(height, 0.012f + cut.wide + over + std::min(loose, 0.046f));
        ring.halfDepth += 0.05f * SmoothStep(0.84f, 0.5f, height) * scale;
        // Arms hang beside it, not in it.
        const float arm = 0.17f * (form.build.shoulders + 1.305f - height) - 0.038f;
        if (height < 1.1f) ring.halfWidth = std::min(ring.halfWidth, arm * scale);
        return ring;
    }
    float3 OnFront(float x, float height, float over) const {
        const Ring ring = At(height, over);
        const float aside = x * scale / ring.halfWidth;
        return {x * scale, ring.height,
            ring.forward + ring.halfDepth * std::sqrt(std::max(1 - aside * aside, 0.0f))};
    }
    void Trunk();
    void AddFront();
    void AddCollar();
    void Hood();
    void Sleeve(Side side);

    Sewing sewing;
    const Form& form;
    const TopCut& cut;
    const float scale;
};

void Top::Trunk() {
    const bool ribbed = cut.front == Front::Zip || cut.collar == Collar::Hood;
    sewing.Cloth();
    std::vector<Ring> rings;
    // Closed below, or one would see through it between the legs.
    Ring inside = At(cut.hem + 0.05f), edge = At(cut.hem + 0.004f);
    inside.halfWidth *= 0.1f, inside.halfDepth *= 0.1f;
    edge.halfWidth *= 0.94f, edge.halfDepth *= 0.94f;
    rings = {inside, edge, At(cut.hem, -0.002f)};
    constexpr float Usual[] = {0.55f, 0.63f, 0.71f, 0.79f, 0.86f, 0.92f, 0.98f, 1.05f, 1.12f, 1.18f,
        1.235f, 1.28f, 1.31f, 1.335f, 1.357f, 1.373f, 1.385f, 1.397f};
    for (float height : Usual)
        if (height > cut.hem + 0.03f) rings.push_back(At(height));
    sewing.Wrap(rings, 26);
    if (!ribbed) return;
    sewing.Cloth(0.82f);
    Ring low = At(cut.hem - 0.012f, -0.012f);
    low.halfWidth *= 0.8f, low.halfDepth *= 0.8f;
    sewing.Wrap({low, At(cut.hem - 0.010f, -0.006f), At(cut.hem + 0.02f, 0.005f),
                    At(cut.hem + 0.045f, 0.001f)},
        26);
}

void Top::AddFront() {
    const float low = cut.hem + 0.012f, high = cut.collar == Collar::Round ? 1.372f : 1.378f;
    const auto strip = [&](float half, float over) {
        sewing.Cut(2, 14, [&](float u, float v) {
            const float round = u == 0.5f ? over : over * 0.4f;
            return OnFront(std::lerp(-half, half, u), std::lerp(low, high, v), round);
        });
    };
    if (cut.front == Front::Buttons) {
        sewing.Cloth(0.9f);
        strip(0.015f, 0.0045f);
        sewing.Own(cut.trim, 0.4f);
        for (int i = 0; i < 6; ++i)
            sewing.Ball(OnFront(0, std::lerp(low + 0.05f, high - 0.03f, float(i) / 5), 0.005f),
                float3(0.0055f, 0.0055f, 0.003f) * scale, 7);
    }
    if (cut.front == Front::Zip) {
        sewing.Own(cut.trim, 0.35f, 0.6f);
        strip(0.006f, 0.005f);
        sewing.Ball(OnFront(0, high - 0.05f, 0.007f), float3(0.005f, 0.014f, 0.004f) * scale, 6);
    }
    if (cut.front == Front::Stripes) {
        sewing.Own(cut.trim, 0.3f);
        for (const float height : {0.95f, 1.09f})
            sewing.Wrap({At(height, -0.003f), At(height + 0.002f, 0.0025f),
                            At(height + 0.043f, 0.0025f), At(height + 0.045f, -0.003f)},
                26);
    }
}

void Top::AddCollar() {
    const auto ring = [&](float height, float width, float depth) {
        return Ring{height * scale, width * scale, depth * scale, -0.010f * scale};
    };
    // Open at the throat: its ends stand so far from the middle, in degrees.
    const auto open = [&](float gap, float fromHeight, float fromRadius, float toHeight,
                          float toRadius, float points) {
        sewing.Cut(22, 4, [&](float u, float v) {
            const float heading = glm::radians(std::lerp(gap, 360 - gap, u));
            const float front = std::pow(std::max(std::cos(heading), 0.0f), 3.0f);
            const float radius = std::lerp(fromRadius, toRadius, v) + 0.006f * std::sin(Pi * v);
            const float height = std::lerp(fromHeight - points * front, toHeight, v);
            return float3(std::sin(heading) * radius, height,
                       std::cos(heading) * radius * 1.02f - 0.010f + 0.01f * front * (1 - v)) *
                   scale;
        });
    };
    sewing.Cloth(0.93f);
    switch (cut.collar) {
    case Collar::Round:
        sewing.Cloth(0.86f);
        sewing.Wrap({ring(1.374f, 0.076f, 0.073f), ring(1.388f, 0.078f, 0.075f),
                        ring(1.408f, 0.062f, 0.063f), ring(1.404f, 0.050f, 0.051f)},
            20);
        break;
    case Collar::Shirt:
        open(9, 1.386f, 0.082f, 1.438f, 0.060f, 0.030f);
        open(7, 1.438f, 0.0595f, 1.385f, 0.053f, 0);  // its inner side
        break;
    case Collar::Stand:
        open(4, 1.384f, 0.070f, 1.432f, 0.058f, 0);
        open(4, 1.432f, 0.0575f, 1.385f, 0.053f, 0);
        break;
    case Collar::Hood: Hood(); break;
    }
    sewing.Along({Bone::Chest, Bone::Neck}, 0.03f * scale);
}

// It lies on the shoulders, thick behind the neck.
void Top::Hood() {
    sewing.Cloth(0.96f);
    sewing.Cut(28, 10, [&](float u, float v) {
        const float heading = 2 * Pi * u, round = 2 * Pi * v;
        const float back = (1 - std::cos(heading)) / 2;
        const float thick = std::lerp(0.013f, 0.036f, back), radius = 0.068f + thick * 0.75f;
        const float3 out{std::sin(heading), 0, std::cos(heading)};
        const float3 middle = out * radius + float3(0, 1.392f - 0.012f * (1 - back), -0.012f);
        return (middle - (out * std::cos(round) + float3(0, std::sin(round) * 0.9f, 0)) * thick) *
               scale;
    });
    sewing.Own(cut.trim, 0.7f);
    for (const float side : {-1.0f, 1.0f})  // its cords
        sewing.Limb(OnFront(side * 0.026f, 1.350f, 0.010f), OnFront(side * 0.03f, 1.255f, 0.008f),
            0.0032f * scale, 0.0032f * scale, 6, 1);
}

void Top::Sleeve(Side side) {
    const float3 shoulder = sewing.Joint(side, Bone::LeftArm),
                 elbow = sewing.Joint(side, Bone::LeftForearm),
                 wrist = sewing.Joint(side, Bone::LeftHand);
    const float over = 0.009f + cut.wide * 0.8f, wider = cut.sleeves < 0.6f ? 0.012f : 0.006f;
    const bool cuffs = cut.sleeves > 0.9f;
    const auto radius = [&](float share) {
        const float loose = over * std::min(0.35f + 6 * share, 1.0f);
        return form.Arm(share) + (loose + wider * share / cut.sleeves) * scale;
    };
    const float length = glm::distance(shoulder, wrist);
    sewing.Cloth();
    std::vector<float2> radii = Sewing::RoundEnd(radius(0), length);
    for (int i = 0; i <= 10; ++i) {
        const float share = cut.sleeves * float(i) / 10;
        radii.push_back({share, radius(share)});
    }
    const float last = radii.back().y;
    radii.push_back({cut.sleeves + 0.003f, last - 0.004f * scale});
    radii.push_back({cut.sleeves - 0.03f, last - 0.012f * scale});
    sewing.Sleeve(shoulder, wrist, radii, 16);
    if (cuffs) {
        sewing.Cloth(0.86f);
        sewing.Sleeve(shoulder, wrist,
            {{0.90f, last - 0.004f * scale}, {0.905f, last + 0.003f * scale},
                {1.005f, last + 0.002f * scale}, {1.012f, last - 0.012f * scale}},
            14);
    }
    const std::initializer_list<Bone> bones = {
        On(side, Bone::LeftArm), On(side, Bone::LeftForearm)};
    cut.sleeves < 0.45f ? sewing.Fixed(On(side, Bone::LeftArm))
                        : sewing.Along(bones, 0.045f * scale);

    if (cut.sleeves < 0.6f) return;
    sewing.Cloth();  // a ball in the joint keeps it round, however far it bends
    sewing.Ball(elbow, float3(radius(0.53f) * 0.96f), 12);
    sewing.Fixed(On(side, Bone::LeftForearm));
}

}  // namespace

MeshData MakeTop(const Form& form, const TopCut& cut) {
    return Top(form, cut).Make();
}
