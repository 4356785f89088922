#include "content/characters/Sewing.h"

namespace {

using Kind = HatCut::Kind;

class Hat {
public:
    Hat(const Form& form, const HatCut& cut)
        : sewing(form), form(form), cut(cut), size(form.scale * form.build.head) {}

    MeshData Make() {
        switch (cut.kind) {
        case Kind::None: return {};
        case Kind::Cap: Cap(); break;
        case Kind::Helmet: Helmet(); break;
        case Kind::SafetyHelmet: SafetyHelmet(); break;
        case Kind::Peci: Peci(); break;
        case Kind::Headcloth: Headcloth(); break;
        case Kind::Headscarf: Headscarf(); break;
        case Kind::StrawHat: StrawHat(); break;
        }
        sewing.Fixed(Bone::Head);
        return sewing.Finish("Hat");
    }

private:
    // A crown that is closed below: first inwards, then round the edge and up.
    void Crown(const Sewing::ByHeading& edge, float over, float higher = 0, int columns = 30) {
        sewing.OverHead([&](float heading) { return edge(heading); },
            [&](float, float up) {
                if (up == 0) return over * 0.35f;
                return over + higher * SmoothStep(0.2f, 1, up);
            },
            columns, 10);
    }
    // Ahead, round the forehead: by so much at its middle.
    void Visor(float rise, float ahead, float wide, float drop) {
        for (const float side : {1.0f, -1.0f})  // its upper and its lower face
            sewing.Cut(16, 4, [&](float u, float v) {
                const float heading = std::lerp(-wide, wide, side > 0 ? u : 1 - u);
                const float middle = std::cos(glm::radians(heading / wide * 90));
                const float3 at = form.Head(heading, rise, 0.010f);
                return at +
                       float3(heading * 0.0002f * v, -drop * v * v - 0.004f * middle * v,
                           ahead * v * std::sqrt(middle)) *
                           size +
                       float3(0, side * 0.002f * size * (1 - v), 0);
            });
    }
    void Cap();
    void Helmet();
    void SafetyHelmet();
    void Peci();
    void Headcloth();
    void Headscarf();
    void StrawHat();

    Sewing sewing;
    const Form& form;
    const HatCut& cut;
    const float size;
};

void Hat::Cap() {
    sewing.Cloth();
    Crown([](float heading) { return 24 - 10 * std::abs(heading) / 180; }, 0.015f, 0.010f);
    sewing.Cloth(0.9f);
    Visor(25, 0.078f, 62, 0.022f);
    sewing.Own(cut.trim);
    sewing.Ball(form.Head(0, 88, 0.026f), float3(0.009f, 0.005f, 0.009f) * size, 8);
}

void Hat::Helmet() {
    const auto edge = [](float heading) {
        const float side = std::abs(heading);
        return std::lerp(27.0f, -22.0f, SmoothStep(42, 74, side));
    };
    sewing.Cloth(1, 0.22f);
    Crown(edge, 0.034f, 0.004f, 44);
    sewing.Own(cut.trim, 0.5f);  // a rim of rubber, and the strap under the chin
    std::vector<float3> rim;
    for (int i = 0; i <= 36; ++i)
        rim.push_back(form.Head(float(i) * 10 - 180, edge(float(i) * 10 - 180), 0.030f));
    sewing.Pipe(rim, 0.0055f * size, 6);
    std::vector<float3> strap;
    for (const float rise : {-18.0f, -38.0f, -58.0f, -76.0f})
        strap.push_back(form.Head(72, rise, 0.004f));
    for (const float rise : {-76.0f, -58.0f, -38.0f, -18.0f})
        strap.push_back(form.Head(-72, rise, 0.004f));
    sewing.Pipe(strap, 0.0045f * size, 6);
    Visor(29, 0.045f, 56, 0.010f);
}

void Hat::SafetyHelmet() {
    sewing.Cloth(1, 0.32f);
    Crown([](float heading) { return 22 - 4 * std::abs(heading) / 180; }, 0.026f, 0.010f);
    sewing.Cloth(0.95f, 0.32f);
    Visor(22, 0.052f, 75, 0.010f);
    sewing.Cut(4, 14, [&](float u, float v) {  // a ridge from front to back
        const float rise = std::lerp(40.0f, 140.0f, v), side = std::lerp(-1.0f, 1.0f, u);
        const float3 on = rise < 90 ? form.Head(0, rise, 0.036f)
                                    : form.Head(180, 180 - rise, 0.036f);
        const float3 out = rise < 90 ? form.HeadOut(0, rise) : form.HeadOut(180, 180 - rise);
        return on + (float3(side * 0.016f, 0, 0) + out * 0.006f * (1 - side * side)) * size;
    });
}

void Hat::Peci() {
    const float3 low = form.Head(0, 26, 0) * 0.5f + form.Head(180, 20, 0) * 0.5f;
    const auto moved = sewing.Move(
        Shifted(low) * Turned(-5, {1, 0, 0}) * glm::scale(mat4(1), float3(size)));
    sewing.Cloth(1, 0.95f);
    sewing.Wrap(
        {{0, 0.09f, 0.10f}, {0, 0.111f, 0.121f}, {0.004f, 0.113f, 0.123f}, {0.078f, 0.104f, 0.117f},
            {0.086f, 0.099f, 0.112f}, {0.088f, 0.05f, 0.06f}, {0.089f, 0.001f, 0.001f}},
        30);
}

// Wound round the head, with a knot in front.
void Hat::Headcloth() {
    sewing.Cloth();
    Crown([](float heading) { return 27 - 16 * std::abs(heading) / 180; }, 0.014f, 0.004f);
    sewing.Cloth(0.94f);
    sewing.Cut(36, 6, [&](float u, float v) {
        const float heading = 360 * u - 180,
                    front = std::pow(std::max(std::cos(glm::radians(heading)), 0.0f), 6.0f);
        const float rise = 27 - 16 * std::abs(heading) / 180 + v * (18 + 14 * front);
        return form.Head(heading, rise, 0.014f + 0.013f * std::sin(Pi * v) + 0.012f * front * v);
    });
    for (const float side : {-1.0f, 1.0f})
        sewing.Limb(form.Head(side * 2, 50, 0.030f), form.Head(side * 13, 68, 0.062f),
            0.012f * size, 0.004f * size, 10, 2);
}

void Hat::Headscarf() {
    const float scale = form.scale;
    sewing.Cloth(1, 0.92f);
    // The face looks out between forehead and chin.
    const auto face = [](float heading) {
        const float side = std::abs(heading);
        return side < 56 ? 40 - 0.0026f * side * side : -88;
    };
    sewing.Cut(40, 14, [&](float u, float v) {
        const float heading = 360 * u - 180;
        const float edge = std::lerp(face(heading), -70.0f, SmoothStep(47, 60, std::abs(heading)));
        const float thick = 0.016f + 0.010f * std::sin(Pi * v) - (v == 0 ? 0.012f : 0);
        return form.Head(heading, std::lerp(edge, 89.0f, v), thick);
    });
    sewing.Cut(24, 6, [&](float u, float v) {  // under the chin
        const float heading = std::lerp(-66.0f, 66.0f, u);
        const float upper = std::lerp(-52.0f, -14.0f, std::pow(std::abs(heading) / 66, 2.2f));
        return form.Head(heading, std::lerp(-88.0f, upper, v), 0.019f - (v == 1 ? 0.012f : 0));
    });
    sewing.Fixed(Bone::Head);
    // And falls over the shoulders, whatever he wears there.
    const float wide = form.build.shoulders;
    const auto over = [&](float height, float width) {
        constexpr float Jackets = 0.036f;
        Ring ring = form.Trunk(height, Jackets);
        ring.halfWidth = width * wide * scale;
        return ring;
    };
    const auto ring = [&](float height, float width, float depth, float ahead) {
        return Ring{form.build.Trunk(height) * scale, width * scale, depth * scale, ahead * scale};
    };
    Ring inside = over(1.19f, 0.13f);
    inside.halfDepth *= 0.7f;
    sewing.Cloth(0.97f, 0.92f);
    sewing.Wrap({inside, over(1.17f, 0.196f), over(1.23f, 0.214f), over(1.30f, 0.226f),
                    over(1.345f, 0.212f), ring(1.385f, 0.150f, 0.112f, -0.010f),
                    ring(1.43f, 0.100f, 0.098f, -0.012f), ring(1.47f, 0.090f, 0.094f, -0.010f),
                    ring(1.51f, 0.092f, 0.096f, -0.012f)},
        30);
    sewing.Along({Bone::Chest, Bone::Neck, Bone::Head}, 0.05f * scale);
}

void Hat::StrawHat() {
    const auto moved = sewing.Move(
        Shifted(form.Head(0, 89, 0)) * Turned(-4, {1, 0, 0}) * glm::scale(mat4(1), float3(size)));
    sewing.Cloth(1, 0.95f);
    sewing.Wrap({{0.012f, 0.08f, 0.08f}, {-0.086f, 0.236f, 0.236f}, {-0.090f, 0.240f, 0.240f},
                    {-0.084f, 0.240f, 0.240f}, {0.0f, 0.115f, 0.115f}, {0.055f, 0.028f, 0.028f},
                    {0.066f, 0.002f, 0.002f}},
        34);
}

}  // namespace

MeshData MakeHat(const Form& form, const HatCut& cut) {
    return Hat(form, cut).Make();
}
