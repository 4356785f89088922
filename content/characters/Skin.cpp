#include "content/characters/Sewing.h"
#include "content/people/Hand.h"
#include "content/shapes/Palette.h"

namespace {

using Beard = Character::Beard;

constexpr uint32_t Eye = 0x17120F, Glint = 0xFFFFFF, Frame = 0x2A2622;

class Body {
public:
    Body(const Form& form, const Outfit& wears)
        : sewing(form), form(form), who(form.who), wears(wears), scale(form.scale) {}

    MeshData Make() {
        Face();
        Neck();
        for (Side side : LeftAndRight) {
            Arm(side);
            Skin();
            AddHand(sewing, *form.skeleton, side, form.build, Sewing::Corners(12, 6));
            Leg(side);
            if (wears.shoes.kind == ShoesCut::Kind::Sandals) Foot(side);
        }
        return sewing.Finish("Skin");
    }

private:
    void Face();
    void EyeAndBrow(float side);
    void Mouth();
    void Hairs();
    void Glasses();
    void Neck();
    void Arm(Side side);
    void Leg(Side side);
    void Foot(Side side);

    void Skin() { sewing.Skin(who.skin); }

    Sewing sewing;
    const Form& form;
    const Character& who;
    const Outfit& wears;
    const float scale;
};

void Body::Face() {
    const float size = scale * form.build.head;
    Skin();
    sewing.Sheet(26, 16,
        [&](float u, float v) { return form.Head(360 * u - 180, std::lerp(-89.0f, 89.0f, v)); });
    sewing.Ball(form.Head(0, -9, -0.001f), float3(0.0135f, 0.0150f, 0.0150f) * size, 10);
    if (wears.hat.kind != HatCut::Kind::Headscarf)
        for (const float side : {-1.0f, 1.0f})
            sewing.Ball(form.Head(side * 96, -4), float3(0.013f, 0.027f, 0.018f) * size, 10);
    for (const float side : {-1.0f, 1.0f})
        EyeAndBrow(side);
    Mouth();
    Hairs();
    if (who.glasses) Glasses();
    sewing.Fixed(Bone::Head);
}

void Body::EyeAndBrow(float side) {
    const float size = scale * form.build.head, heading = side * 21;
    sewing.Skin(Eye, 0.25f);
    sewing.Ball(form.Head(heading, 4, -0.003f), float3(0.0115f, 0.0155f, 0.0085f) * size, 12);
    sewing.Skin(Glint, 0.3f);
    sewing.Ball(form.Head(heading + 2.4f, 7, 0.0035f), float3(0.0032f) * size, 6);
    if (who.woman) {  // lashes
        sewing.Skin(Eye, 0.5f);
        sewing.Pipe({form.Head(heading + side * 3.5f, 11, 0.0015f),
                        form.Head(heading + side * 7.5f, 10, 0.002f)},
            0.0016f * size, 5);
    }
    sewing.Skin(Mixed(who.hair, who.skin, 0.2f), 0.8f);
    const float rise = who.woman ? 18.5f : 17.5f;
    sewing.Pipe({form.Head(heading - side * 7, rise - 0.6f), form.Head(heading, rise + 1.4f),
                    form.Head(heading + side * 7, rise - 1.2f)},
        (who.woman ? 0.0024f : 0.0036f) * size, 6);
}

// A small smile.
void Body::Mouth() {
    sewing.Skin(Mixed(who.skin, who.woman ? 0xB03A44 : 0x6A2A26, 0.62f), 0.5f);
    std::vector<float3> line;
    for (const float x : {-1.0f, -0.5f, 0.0f, 0.5f, 1.0f})
        line.push_back(form.Head(x * 13, -30 + 5.0f * x * x, 0.0028f));
    sewing.Pipe(line, (who.woman ? 0.0038f : 0.0028f) * scale * form.build.head, 6);
}

void Body::Hairs() {
    const float size = scale * form.build.head;
    sewing.Skin(who.hair, 0.9f);
    if (who.beard == Beard::Moustache || who.beard == Beard::Full)
        for (const float side : {-1.0f, 1.0f})
            sewing.Pipe({form.Head(side * 1.5f, -20.5f, 0.004f), form.Head(side * 8, -21, 0.004f),
                            form.Head(side * 14, -19.5f, 0.001f)},
                0.0052f * size, 7);
    if (who.beard == Beard::Chin)
        sewing.OnHead(
            {-24, 24}, [](float) { return -78.0f; },
            [](float heading) { return -40 + 0.010f * heading * heading; }, 0.011f);
    if (who.beard == Beard::Full)
        sewing.OnHead(
            {-92, 92}, [](float) { return -74.0f; },
            [](float heading) { return -39 + 0.0040f * heading * heading; }, 0.009f);
}

void Body::Glasses() {
    const float size = scale * form.build.head;
    sewing.Skin(Frame, 0.35f);
    for (const float side : {-1.0f, 1.0f}) {
        const float3 middle = form.Head(side * 21, 3, 0.013f);
        std::vector<float3> ring;
        for (int i = 0; i <= 12; ++i) {
            const float turn = 2 * Pi * float(i) / 12;
            ring.push_back(middle + float3(0.024f * std::cos(turn), 0.022f * std::sin(turn),
                                        -0.006f * side * std::cos(turn)) *
                                        size);
        }
        sewing.Pipe(ring, 0.0021f * size, 5);
        sewing.Pipe({form.Head(side * 34, 5, 0.010f), form.Head(side * 62, 4, 0.006f),
                        form.Head(side * 92, 4, 0.004f)},
            0.0019f * size, 5);
    }
    sewing.Pipe({form.Head(-8, 5, 0.012f), form.Head(8, 5, 0.012f)}, 0.0019f * size, 5);
}

void Body::Neck() {
    Skin();
    sewing.Sleeve(float3(0, 1.355f, -0.012f) * scale, float3(0, 1.50f, 0.002f) * scale,
        {{0, 0.045f * scale}, {0.3f, 0.0445f * scale}, {1, 0.047f * scale}}, 14);
    sewing.Along({Bone::Chest, Bone::Neck, Bone::Head}, 0.03f * scale);
}

// From a little inside the sleeve.
void Body::Arm(Side side) {
    constexpr float Inside = 0.07f;
    const float from = wears.top.sleeves - Inside;
    const float3 shoulder = sewing.Joint(side, Bone::LeftArm),
                 elbow = sewing.Joint(side, Bone::LeftForearm),
                 wrist = sewing.Joint(side, Bone::LeftHand);
    Skin();
    std::vector<float2> radii;
    for (int i = 0; i <= 9; ++i) {
        const float share = std::lerp(from, 1.02f, float(i) / 9);
        radii.push_back({share, form.Arm(share)});
    }
    sewing.Sleeve(shoulder, wrist, radii, 14);
    sewing.Along({On(side, Bone::LeftArm), On(side, Bone::LeftForearm)}, 0.045f * scale);
    if (from > 0.45f) return;
    sewing.Ball(elbow, float3(form.Arm(0.53f) * 0.98f), 10);
    sewing.Fixed(On(side, Bone::LeftForearm));
}

// From a little inside the trousers, down into the shoe. What a sarong hides is not there at all.
void Body::Leg(Side side) {
    const bool sarong = wears.pants.kind == PantsCut::Kind::Sarong;
    const float from = std::min(wears.pants.ends - (sarong ? 0.01f : 0.06f), 0.9f),
                to = wears.shoes.kind == ShoesCut::Kind::Sandals ? 1.04f : 0.99f;
    const float3 hip = sewing.Joint(side, Bone::LeftThigh),
                 knee = sewing.Joint(side, Bone::LeftShin),
                 ankle = sewing.Joint(side, Bone::LeftFoot);
    Skin();
    std::vector<float2> radii;
    for (int i = 0; i <= 8; ++i) {
        const float share = std::lerp(from, to, float(i) / 8);
        radii.push_back({share, form.Leg(share)});
    }
    sewing.Sleeve(hip, ankle, radii, 14);
    sewing.Along({On(side, Bone::LeftThigh), On(side, Bone::LeftShin)}, 0.06f * scale);
    if (from > 0.46f) return;
    sewing.Ball(knee, float3(form.Leg(0.5f) * 0.97f), 10);
    sewing.Fixed(On(side, Bone::LeftShin));
}

void Body::Foot(Side side) {
    const float3 ankle = sewing.Joint(side, Bone::LeftFoot);
    Skin();
    // Rings from the heel to the toes; their "forward" is up.
    const mat4 flat(float4(-1, 0, 0, 0), float4(0, 0, 1, 0), float4(0, 1, 0, 0),
        float4(ankle.x, 0, ankle.z, 1));
    const auto moved = sewing.Move(flat * glm::scale(mat4(1), float3(scale)));
    sewing.Loft({{-0.062f, 0.010f, 0.014f, 0.042f}, {-0.052f, 0.027f, 0.031f, 0.050f},
                    {-0.012f, 0.031f, 0.043f, 0.062f}, {0.040f, 0.036f, 0.032f, 0.050f},
                    {0.090f, 0.041f, 0.021f, 0.039f}, {0.122f, 0.040f, 0.015f, 0.033f},
                    {0.134f, 0.030f, 0.009f, 0.030f}},
        14, 1);
    for (int toe = 0; toe < 5; ++toe) {
        const float inwards = Outwards(side) * (0.031f - 0.0152f * float(toe)),
                    thick = toe == 0 ? 0.0115f : 0.0085f;
        sewing.Ball({inwards, 0.139f - 0.0055f * float(toe), 0.031f},
            {thick, 0.021f - 0.001f * float(toe), thick}, 7);
    }
    sewing.Along({On(side, Bone::LeftFoot), On(side, Bone::LeftToes)}, 0.02f * scale);
}

}  // namespace

MeshData MakeSkin(const Form& form, const Outfit& wears) {
    return Body(form, wears).Make();
}
