#include "content/characters/Sewing.h"

namespace {

// Tied round the waist, and reaching to the ankles. Its end hangs down in front.
void Sarong(Sewing& sewing, const PantsCut& cut) {
    const Form& form = sewing.form;
    const float scale = form.scale, hip = 0.865f, ankle = 0.085f,
                hem = std::lerp(hip, ankle, cut.ends);
    const auto at = [&](float height, float over = 0) {
        const float loose = 0.012f * SmoothStep(0.95f, 0.85f, height);
        Ring ring = form.Trunk(std::max(height, 0.80f), loose + cut.wide + over);
        const float down = SmoothStep(0.88f, 0.45f, height);
        ring.height = form.build.Trunk(height) * scale;
        ring.halfWidth = std::lerp(ring.halfWidth, (0.168f + over) * scale, down);
        ring.halfDepth = std::lerp(ring.halfDepth, (0.150f + over) * scale, down);
        ring.forward *= 1 - down;
        return ring;
    };
    sewing.Cloth();
    Ring inside = at(hem + 0.05f), edge = at(hem + 0.004f);
    inside.halfWidth *= 0.1f, inside.halfDepth *= 0.1f;
    edge.halfWidth *= 0.94f, edge.halfDepth *= 0.94f;
    std::vector<Ring> rings{inside, edge, at(hem)};
    for (float height = hem + 0.05f; height < 0.985f; height += 0.062f)
        rings.push_back(at(height));
    rings.push_back(at(1.0f, -0.03f));
    sewing.Wrap(rings, 28);
    sewing.Cloth(0.93f);
    sewing.Cut(5, 14, [&](float u, float v) {
        const Ring ring = at(std::lerp(hem + 0.012f, 0.97f, v),
            0.012f * std::sin(Pi * std::min(u * 1.15f, 1.0f)) - 0.002f);
        const float heading = glm::radians(std::lerp(4.0f, 34.0f, u));
        return float3(ring.halfWidth * std::sin(heading), ring.height,
            ring.forward + ring.halfDepth * std::cos(heading));
    });
    sewing.AsCloth();
}

void Trousers(Sewing& sewing, const PantsCut& cut) {
    const Form& form = sewing.form;
    const float scale = form.scale;
    const auto at = [&](float height, float over) { return form.Trunk(height, over); };
    sewing.Cloth();
    Ring crotch = at(0.80f, 0);
    crotch.height -= 0.012f * scale;
    crotch.halfWidth *= 0.25f, crotch.halfDepth *= 0.4f;
    Ring low = at(0.815f, 0);
    low.halfWidth *= 0.62f, low.halfDepth *= 0.85f;
    sewing.Wrap({crotch, low, at(0.86f, -0.002f), at(0.91f, 0.003f), at(0.96f, 0.004f),
                    at(0.995f, 0.004f), at(1.0f, -0.03f)},
        20);
    sewing.Fixed(Bone::Hips);

    for (Side side : LeftAndRight) {
        const float3 hip = sewing.Joint(side, Bone::LeftThigh),
                     knee = sewing.Joint(side, Bone::LeftShin),
                     ankle = sewing.Joint(side, Bone::LeftFoot);
        const auto radius = [&](float share) {
            const float straight = (0.057f + cut.wide) * scale;
            return std::max(form.Leg(share) + 0.007f * scale, straight);
        };
        sewing.Cloth();
        std::vector<float2> radii = Sewing::RoundEnd(radius(0), glm::distance(hip, ankle));
        for (int i = 0; i <= 12; ++i) {
            const float share = cut.ends * float(i) / 12;
            radii.push_back({share, radius(share)});
        }
        const float last = radii.back().y;
        radii.push_back({cut.ends + 0.003f, last - 0.004f * scale});
        radii.push_back({cut.ends - 0.025f, last - 0.014f * scale});
        sewing.Sleeve(hip, ankle, radii, 16);
        const std::initializer_list<Bone> bones = {
            On(side, Bone::LeftThigh), On(side, Bone::LeftShin)};
        cut.ends < 0.47f ? sewing.Fixed(On(side, Bone::LeftThigh))
                         : sewing.Along(bones, 0.06f * scale);
        if (cut.ends < 0.6f) continue;
        sewing.Ball(knee, float3(radius(0.5f) * 0.91f), 12);
        sewing.Fixed(On(side, Bone::LeftShin));
    }
}

}  // namespace

MeshData MakePants(const Form& form, const PantsCut& cut) {
    Sewing sewing(form);
    cut.kind == PantsCut::Kind::Sarong ? Sarong(sewing, cut) : Trousers(sewing, cut);
    return sewing.Finish("Pants");
}
