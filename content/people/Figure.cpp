#include "content/people/Figure.h"

#include "content/people/Hand.h"
#include "content/shapes/Shade.h"
#include "engine/animation/Reach.h"
#include "engine/drawing/Quality.h"

namespace {

using Head = Figure::Head;
using Below = Figure::Below;

constexpr uint32_t EyeColour = 0x17120F, Sock = 0xF1EDE4;

class Tailor {
public:
    static constexpr int Speck = 2;  // the detail of who is only a few pixels high

    Tailor(const Figure& figure, const Skeleton& skeleton, int detail)
        : who(figure), build(figure.build), skeleton(skeleton), detail(detail), shape(skeleton) {}

    MeshData Make() {
        shape.mesh.name = who.name;
        if (detail == Speck) {
            FromAfar();
            return std::move(shape.mesh);
        }
        Trunk();
        for (Side side : LeftAndRight) {
            Arm(side);
            Hand(side);
            Leg(side);
            Shoe(side);
        }
        Face();
        Headwear();
        Things();
        return std::move(shape.mesh);
    }

private:
    int Round(int segments) const {
        return std::max(4, detail == 0 ? segments : segments / (detail + 1));
    }

    // Farther away every second ring has to do.
    void Loft(std::vector<Ring> rings, int segments) {
        const size_t last = rings.size() - 1;
        if (detail == 1 && rings.size() > 4) {
            std::vector<Ring> fewer;
            for (size_t i = 1; i < last; i += 2)
                fewer.push_back(rings[i]);
            fewer.push_back(rings[last]);
            rings = std::move(fewer);
        }
        shape.Loft(rings, Round(segments), 1);
    }

    // Rings from the bottom up, in usual heights.
    void Rings(std::vector<Ring> rings, int segments, bool ofTrunk = true) {
        const float scale = build.Scale();
        for (Ring& ring : rings) {
            ring.height = (ofTrunk ? build.Trunk(ring.height) : ring.height) * scale;
            ring.halfWidth *= scale;
            ring.halfDepth *= scale;
            ring.forward *= scale;
        }
        Loft(std::move(rings), segments);
    }

    // A tube over joints, with (share of the way, radius).
    void Tube(
        float3 from, float3 to, std::initializer_list<float2> radii, int segments, float flat = 1) {
        const auto moved = shape.Move(UpAlong(from, to));
        const float length = glm::distance(from, to), scale = build.Scale();
        std::vector<Ring> rings;
        for (float2 each : radii)
            rings.push_back({each.x * length, each.y * scale, each.y * scale * flat});
        Loft(std::move(rings), segments);
    }

    void Ball(float3 centre, float3 radius, int segments) {
        shape.Ball(centre, radius * build.Scale(), Round(segments));
    }

    float3 Joint(Side side, Bone left) const { return skeleton.Place(On(side, left)); }

    void FromAfar();
    void Trunk();
    void Arm(Side side);
    void Hand(Side side);
    void Watch();
    void Leg(Side side);
    void Shoe(Side side);
    void Face();
    void Headwear();
    void Things();

    const Figure& who;
    const Build& build;
    const Skeleton& skeleton;
    const int detail;
    BodyShape shape;
};

// Who it is tells by the colours and by the way they move, so a hundred triangles will do.
void Tailor::FromAfar() {
    const float scale = build.Scale(), g = build.girth, s = build.shoulders;
    const auto rings = [&](std::vector<Ring> all, int sides) {
        for (Ring& ring : all)
            ring = {build.Trunk(ring.height) * scale, ring.halfWidth * scale,
                ring.halfDepth * scale, ring.forward * scale};
        shape.Loft(all, sides, 1);
    };
    const auto limb = [&](const Limb& joints, float thick, float thin) {
        const float3 from = skeleton.Place(joints.upper), to = skeleton.Place(joints.end);
        const float length = glm::distance(from, to);
        const auto moved = shape.Move(UpAlong(from, to));
        shape.Loft(
            {{0, thick, thick}, {length / 2, thin, thin}, {length * 1.1f, thin, thin}}, 3, 1);
        shape.Along({joints.upper, joints.lower}, 0.02f * scale);
    };
    const bool skirt = who.below == Below::Skirt;
    for (Side side : LeftAndRight) {
        shape.look = {who.longSleeves ? who.upper : who.skin, 0.85f};
        limb(Limb::Arm(side), 0.06f * g * scale, 0.045f * scale);
        shape.look = {who.below == Below::Trousers ? who.lower : who.skin, 0.85f};
        if (!skirt) limb(Limb::Leg(side), 0.09f * g * scale, 0.07f * scale);
    }
    if (skirt) {
        shape.look = {who.lower, 0.88f};
        rings({{0.10f, 0.17f, 0.15f}, {0.5f, 0.165f, 0.145f}, {0.9f, 0.15f * g, 0.12f * g}}, 5);
        shape.AsCloth();
    }
    shape.look = {who.upper, 0.85f};
    rings({{who.tunic ? 0.47f : 0.82f, 0.18f * g, 0.13f * g}, {1.02f, 0.15f * g, 0.115f * g},
              {1.3f, 0.19f * s, 0.11f}, {1.39f, 0.07f, 0.06f}},
        5);
    shape.AsCloth(0.6f);

    const bool bare = who.head == Head::Hair || who.head == Head::LongHair || who.head == Head::Bun;
    const auto moved = shape.Move(
        Shifted(skeleton.Place(Bone::Head)) * glm::scale(mat4(1), float3(scale * build.head)));
    shape.look = {who.skin, 0.65f};
    shape.Loft(
        {{-0.07f, 0.045f, 0.045f}, {0.03f, 0.09f, 0.1f, 0.012f}, {0.14f, 0.1f, 0.1f, 0.012f}}, 4,
        1);
    shape.look = {bare ? who.hair : who.headwear, 0.8f};
    shape.Loft(
        {{0.0f, 0.09f, 0.06f, -0.06f}, {0.15f, 0.125f, 0.125f, -0.01f}, {0.245f, 0.05f, 0.05f}}, 4,
        1);
    shape.Fixed(Bone::Head);
}

void Tailor::Trunk() {
    const float g = build.girth, s = build.shoulders;
    const bool woman = who.head == Head::Scarf || who.head == Head::Bun ||
                       who.head == Head::LongHair;
    const float waist = woman ? 0.90f : 1, hips = woman ? 1.06f : 1;

    shape.look = {who.lower, 0.88f};
    if (who.below == Below::Skirt) {
        Rings({{0.105f, 0.05f, 0.05f}, {0.10f, 0.172f, 0.155f}, {0.30f, 0.166f, 0.150f},
                  {0.41f, 0.164f, 0.146f}, {0.48f, 0.163f, 0.144f}, {0.55f, 0.162f * hips, 0.142f},
                  {0.75f, 0.158f * hips * g, 0.130f * g}, {0.88f, 0.147f * hips * g, 0.110f * g},
                  {0.99f, 0.115f * g, 0.09f * g}},
            16);
        shape.AsCloth();
    } else {
        Rings({{0.79f, 0.02f, 0.03f, -0.01f}, {0.81f, 0.07f * g, 0.070f * g, -0.010f},
                  {0.86f, 0.135f * hips * g, 0.097f * g, -0.012f},
                  {0.91f, 0.151f * hips * g, 0.108f * g, -0.008f},
                  {0.96f, 0.146f * g, 0.108f * g, -0.004f}, {1.0f, 0.10f, 0.08f}},
            14);
        shape.Fixed(Bone::Hips);
    }

    shape.look = {who.upper, 0.85f};
    std::vector<Ring> rings;
    if (who.tunic)
        rings = {{0.475f, 0.10f, 0.08f}, {0.47f, 0.192f, 0.170f}, {0.62f, 0.184f, 0.160f},
            {0.78f, 0.174f * hips * g, 0.140f * g}};
    else if (who.tucked)
        rings = {{0.945f, 0.09f, 0.07f}, {0.95f, 0.149f * g, 0.111f * g}};
    else
        rings = {{0.815f, 0.10f, 0.08f}, {0.80f, 0.190f * hips * g, 0.132f * g, -0.005f}};
    const std::vector<Ring> upper = {
        {0.90f, (who.tucked ? 0.158f : 0.167f) * hips * g, 0.121f * g, -0.004f},
        {1.02f, 0.148f * waist * g, 0.112f * g},
        {1.13f, 0.153f * g, 0.113f * g, 0.003f},
        {1.235f, 0.167f * s * g, 0.114f * g, 0.006f},
        {1.31f, 0.172f * s, 0.104f, -0.003f},
        {1.357f, 0.150f * s, 0.084f, -0.010f},
        {1.385f, 0.098f * s, 0.068f, -0.012f},
        {1.398f, 0.050f, 0.053f, -0.012f},
    };
    rings.insert(rings.end(), upper.begin() + (who.tucked ? 1 : 0), upper.end());
    Rings(rings, 16);
    shape.AsCloth(who.tunic ? 1 : 0.6f);

    if (who.tucked && detail == 0) {
        shape.look = {palette::Dark, 0.5f};
        Rings({{0.935f, 0.14f * g, 0.10f * g}, {0.94f, 0.153f * g, 0.115f * g},
                  {0.965f, 0.153f * g, 0.115f * g}, {0.97f, 0.14f * g, 0.10f * g}},
            16);
        shape.AsCloth();
        shape.look = {palette::Gold, 0.3f, 1};
        shape.Box(float3(0, build.Trunk(0.952f), 0.115f * g) * build.Scale(),
            float3(0.035f, 0.026f, 0.01f) * build.Scale(), 0.004f);
        shape.Fixed(Bone::Hips);
    }
    if (who.head != Head::Scarf && detail == 0) {
        shape.look = {Varied(who.upper, 0.06f), 0.8f};
        Rings({{1.372f, 0.064f, 0.062f, -0.012f}, {1.385f, 0.074f, 0.072f, -0.008f},
                  {1.410f, 0.064f, 0.065f, -0.012f}, {1.404f, 0.050f, 0.05f, -0.012f}},
            14, false);
        shape.Along({Bone::Chest, Bone::Neck}, 0.03f);
    }
}

void Tailor::Arm(Side side) {
    const float3 shoulder = Joint(side, Bone::LeftArm), elbow = Joint(side, Bone::LeftForearm),
                 wrist = Joint(side, Bone::LeftHand);
    const float g = std::lerp(1.0f, build.girth, 0.6f);
    const std::initializer_list<Bone> bones = {
        On(side, Bone::LeftArm), On(side, Bone::LeftForearm)};
    const float soft = 0.045f * build.Scale();

    // The sleeve begins as a dome around the joint: however the arm is raised, the shoulder keeps its
    // outline. A scarf falls over it, so that one is slimmer.
    const float round = who.head == Head::Scarf ? 0.8f : 1;
    const Look cloth{who.upper, 0.85f}, skin{who.skin, 0.65f};
    if (who.longSleeves) {
        shape.look = cloth;
        Tube(shoulder, wrist,
            {{-0.106f, 0.010f * g * round}, {-0.092f, 0.028f * g * round}, {-0.055f, 0.046f * g * round},
                {0, 0.054f * g * round}, {0.10f, 0.0535f * g * round}, {0.30f, 0.048f * g}, {0.46f, 0.042f * g},
                {0.56f, 0.042f * g}, {0.68f, 0.041f * g}, {0.92f, 0.036f}, {1.0f, 0.037f},
                {1.01f, 0.020f}},
            12);
    } else {
        shape.look = skin;
        Tube(shoulder, wrist,
            {{-0.02f, 0.040f * g}, {0.10f, 0.0505f * g}, {0.30f, 0.047f * g}, {0.46f, 0.042f * g},
                {0.56f, 0.042f * g}, {0.68f, 0.041f * g}, {0.92f, 0.029f}, {1.0f, 0.027f},
                {1.01f, 0.020f}},
            10);
    }
    shape.Along(bones, soft);
    // A ball in the joint keeps it round, however far it bends.
    if (detail == 0) Ball(elbow, float3(0.039f * g), 8);
    shape.Fixed(On(side, Bone::LeftForearm));

    shape.look = cloth;
    if (!who.longSleeves) {
        Tube(shoulder, elbow,
            {{-0.20f, 0.010f * g}, {-0.174f, 0.028f * g}, {-0.104f, 0.046f * g}, {0, 0.054f * g},
                {0.35f, 0.056f * g}, {0.70f, 0.057f * g}, {0.72f, 0.055f * g}, {0.68f, 0.040f * g}},
            12);
        shape.Fixed(On(side, Bone::LeftArm));
    }
    // From the collar the shirt slopes down to that dome, without a notch between them.
    if (who.head != Head::Scarf) {
        const float3 collar = float3(Outwards(side) * 0.030f, 1.350f, -0.010f) * build.Scale();
        Tube(collar, shoulder, {{0, 0.056f}, {0.5f, 0.058f}, {1, 0.0555f * g}, {1.1f, 0.052f * g}}, 12);
        shape.Fixed(Bone::Chest);
    }
}

// The palm faces the body, the thumb points ahead.
void Tailor::Hand(Side side) {
    shape.look = {who.skin, 0.65f};
    if (detail == 0) {
        AddHand(shape, skeleton, side, build, build.fingers && !Quality::Now().plain ? 15 : 10);
        if (build.fingers && side == Side::Left && !who.longSleeves) Watch();
        return;
    }
    const float3 wrist = Joint(side, Bone::LeftHand);
    const float3 down = Unit(wrist - Joint(side, Bone::LeftForearm));
    Ball(wrist + down * (0.068f * build.Scale()), {0.025f, 0.06f, 0.035f}, 4);
    shape.Fixed(On(side, Bone::LeftHand));
}

// On the left wrist, where whoever drives sees it. It hides how the hand begins.
void Tailor::Watch() {
    const float3 wrist = Joint(Side::Left, Bone::LeftHand),
                 up = Unit(Joint(Side::Left, Bone::LeftForearm) - wrist) * build.Scale();
    shape.look = {0x4A2F22, 0.6f};
    Tube(wrist + up * 0.004f, wrist + up * 0.024f,
        {{0, 0.026f}, {0, 0.0305f}, {1, 0.0305f}, {1, 0.026f}}, 14);
    const float3 back = Unit(float3(Outwards(Side::Left), 0, 1.2f));
    const auto moved = shape.Move(UpAlong(wrist + up * 0.014f, wrist + up * 0.014f + back));
    shape.look = {palette::Gold, 0.3f, 0.5f};
    shape.Lathe({{0.017f, 0.026f}, {0.017f, 0.034f}, {0.014f, 0.036f}}, 14);
    shape.look = {palette::Cream, 0.3f};
    shape.Lathe({{0.0145f, 0.0355f}, {0, 0.0355f}}, 14);
    shape.look = {palette::Dark, 0.4f};
    shape.Box({0.003f, 0.036f, 0}, {0.008f, 0.001f, 0.002f}, 0);
    shape.Box({0, 0.036f, 0.004f}, {0.002f, 0.001f, 0.010f}, 0);
    shape.Fixed(Bone::LeftForearm);
}

void Tailor::Leg(Side side) {
    const float3 hip = Joint(side, Bone::LeftThigh), knee = Joint(side, Bone::LeftShin),
                 ankle = Joint(side, Bone::LeftFoot);
    // Under a loose shirt there must be room for it.
    const float g = build.girth * (who.tucked ? 1 : 0.9f), scale = build.Scale(),
                soft = 0.06f * scale;
    const std::initializer_list<Bone> bones = {On(side, Bone::LeftThigh), On(side, Bone::LeftShin)};
    const Look cloth{who.lower, 0.88f}, skin{who.skin, 0.65f};

    if (who.below == Below::Trousers) {
        shape.look = cloth;
        Tube(hip, ankle,
            {{-0.03f, 0.05f * g}, {0.02f, 0.090f * g}, {0.20f, 0.087f * g}, {0.42f, 0.072f * g},
                {0.50f, 0.066f}, {0.58f, 0.064f}, {0.80f, 0.060f}, {1.02f, 0.058f}, {1.0f, 0.045f}},
            12);
        shape.Along(bones, soft);
        if (detail == 0) Ball(knee, float3(0.061f), 8);
        shape.Fixed(On(side, Bone::LeftShin));
        if (detail == 0) Ball(hip, float3(0.087f * g), 10);
        shape.Fixed(On(side, Bone::LeftThigh));
        return;
    }
    shape.look = skin;
    if (who.below == Below::Skirt) {
        // Only what shows under the hem.
        Tube(Blend(knee, ankle, 0.5f), ankle, {{0, 0.042f}, {0.6f, 0.034f}, {1.1f, 0.034f}}, 8);
        shape.Fixed(On(side, Bone::LeftShin));
        return;
    }
    Tube(knee + (hip - knee) * 0.3f, ankle,
        {{0, 0.055f}, {0.2f, 0.050f}, {0.35f, 0.049f}, {0.55f, 0.048f}, {0.85f, 0.034f},
            {1.05f, 0.034f}},
        10);
    shape.Along(bones, soft);
    if (detail == 0) Ball(knee, float3(0.046f), 8);
    shape.Fixed(On(side, Bone::LeftShin));

    shape.look = {Sock, 0.9f};
    Tube(Blend(knee, ankle, 0.55f), ankle,
        {{0, 0.038f}, {0.05f, 0.049f}, {0.4f, 0.044f}, {1.05f, 0.039f}}, 10);
    shape.Fixed(On(side, Bone::LeftShin));
    shape.look = cloth;
    Tube(hip, knee,
        {{-0.06f, 0.05f * g}, {0.04f, 0.088f * g}, {0.35f, 0.086f * g}, {0.85f, 0.080f},
            {0.87f, 0.078f}, {0.8f, 0.05f}},
        12);
    shape.Fixed(On(side, Bone::LeftThigh));
    if (detail == 0) Ball(hip, float3(0.087f * g), 10);
    shape.Fixed(On(side, Bone::LeftThigh));
}

void Tailor::Shoe(Side side) {
    const float scale = build.Scale();
    const float3 ankle = Joint(side, Bone::LeftFoot);
    shape.look = {who.shoes, 0.55f};
    {
        // Rings from the heel to the toes; their "forward" is up.
        const mat4 flat(float4(-1, 0, 0, 0), float4(0, 0, 1, 0), float4(0, 1, 0, 0),
            float4(ankle.x, 0, ankle.z, 1));
        const auto moved = shape.Move(flat * glm::scale(mat4(1), float3(scale)));
        std::vector<Ring> rings = {{-0.066f, 0.016f, 0.024f, 0.034f},
            {-0.058f, 0.033f, 0.044f, 0.046f}, {-0.01f, 0.038f, 0.050f, 0.051f},
            {0.045f, 0.040f, 0.039f, 0.040f}, {0.10f, 0.044f, 0.029f, 0.030f},
            {0.15f, 0.039f, 0.025f, 0.026f}, {0.176f, 0.022f, 0.016f, 0.019f},
            {0.181f, 0.006f, 0.006f, 0.017f}};
        if (detail > 0) rings = {rings[0], rings[1], rings[3], rings[5], rings[7]};
        shape.Loft(rings, Round(10), 1);
    }
    shape.Along({On(side, Bone::LeftFoot), On(side, Bone::LeftToes)}, 0.02f * scale);
}

// Two dots and a small nose are face enough.
void Tailor::Face() {
    const float scale = build.Scale(), size = build.head;
    shape.look = {who.skin, 0.65f};
    Tube(float3(0, 1.36f, -0.012f) * scale, float3(0, 1.50f, 0.0f) * scale,
        {{0, 0.047f}, {0.4f, 0.046f}, {1, 0.046f}}, 10);
    shape.Along({Bone::Chest, Bone::Neck, Bone::Head}, 0.03f * scale);

    const auto moved = shape.Move(
        Shifted(skeleton.Place(Bone::Head)) * glm::scale(mat4(1), float3(scale * size)));
    const float3 middle{0, 0.108f, 0.010f};
    shape.Loft({{-0.026f, 0.008f, 0.008f, 0.030f}, {-0.020f, 0.040f, 0.042f, 0.026f},
                   {0.010f, 0.074f, 0.082f, 0.018f}, {0.055f, 0.098f, 0.106f, 0.011f},
                   {0.108f, 0.107f, 0.115f, 0.008f}, {0.165f, 0.100f, 0.107f, 0.004f},
                   {0.210f, 0.068f, 0.073f, 0.002f}, {0.235f, 0.008f, 0.008f, 0.002f}},
        Round(20), 1);
    shape.Ball(middle + float3(0, -0.016f, 0.116f), {0.015f, 0.017f, 0.016f}, Round(8));
    if (detail == 0) {
        if (who.head != Head::Scarf) {
            for (float side : {-1.0f, 1.0f})
                shape.Ball(
                    middle + float3(side * 0.106f, -0.008f, -0.004f), {0.013f, 0.027f, 0.018f}, 8);
        }
        shape.look = {EyeColour, 0.3f};
        for (float side : {-1.0f, 1.0f})
            shape.Ball(
                middle + float3(side * 0.040f, 0.010f, 0.105f), {0.011f, 0.0145f, 0.009f}, 8);
    }
    shape.Fixed(Bone::Head);
}

void Tailor::Headwear() {
    const float scale = build.Scale(), size = build.head;
    const mat4 head = Shifted(skeleton.Place(Bone::Head)) *
                      glm::scale(mat4(1), float3(scale * size));
    const float3 middle{0, 0.108f, 0.010f};
    if (who.head == Head::Scarf) {
        shape.look = {who.headwear, 0.9f};
        {
            const auto moved = shape.Move(head);
            shape.Ball(middle + float3(0, 0.016f, -0.036f), {0.130f, 0.146f, 0.128f}, Round(18));
        }
        shape.Fixed(Bone::Head);
        Rings({{1.175f, 0.12f, 0.09f, 0.02f}, {1.160f, 0.188f, 0.138f, 0.010f},
                  {1.25f, 0.211f, 0.142f, 0.003f}, {1.33f, 0.206f, 0.132f, -0.006f},
                  {1.39f, 0.158f, 0.122f, -0.012f}, {1.45f, 0.121f, 0.115f, -0.018f},
                  {1.50f, 0.118f, 0.117f, -0.026f}, {1.54f, 0.112f, 0.112f, -0.030f}},
            16, false);
        shape.Along({Bone::Chest, Bone::Neck, Bone::Head}, 0.05f * scale);
        return;
    }

    shape.look = {who.hair, 0.75f};
    {
        const auto moved = shape.Move(head);
        const bool covered = who.head == Head::Peci || who.head == Head::Cap;
        shape.Ball(middle + float3(0, covered ? 0.008f : 0.042f, -0.030f),
            {0.119f, covered ? 0.108f : 0.116f, 0.116f}, Round(18));
        if (who.head == Head::Bun)
            shape.Ball(middle + float3(0, 0.03f, -0.145f), float3(0.048f), Round(10));
        if (who.head == Head::LongHair)
            shape.Loft({{-0.10f, 0.07f, 0.02f, -0.085f}, {-0.09f, 0.095f, 0.035f, -0.080f},
                           {0.02f, 0.108f, 0.06f, -0.055f}, {0.12f, 0.108f, 0.08f, -0.035f}},
                Round(12), 1);
        if (who.head == Head::Peci) {
            shape.look = {who.headwear, 0.85f};
            const auto on = shape.Move(
                Shifted(middle + float3(0, 0.052f, -0.010f)) * Turned(-5, {1, 0, 0}));
            shape.Lathe({{0.119f, 0}, {0.121f, 0.004f}, {0.116f, 0.072f}, {0.110f, 0.082f},
                            {0.001f, 0.086f}},
                Round(18));
        }
        if (who.head == Head::Cap) {
            shape.look = {who.headwear, 0.85f};
            const auto on = shape.Move(
                Shifted(middle + float3(0, 0.048f, -0.008f)) * Turned(-4, {1, 0, 0}));
            shape.Lathe({{0.121f, 0}, {0.124f, 0.006f}, {0.120f, 0.05f}, {0.090f, 0.088f},
                            {0.001f, 0.102f}},
                Round(18));
            shape.Loft({{0.0f, 0.088f, 0.050f, 0.105f}, {0.004f, 0.094f, 0.060f, 0.108f},
                           {0.012f, 0.090f, 0.054f, 0.105f}, {0.016f, 0.06f, 0.03f, 0.10f}},
                Round(14), 1);
        }
    }
    shape.Fixed(Bone::Head);
}

void Tailor::Things() {
    const float scale = build.Scale();
    const auto moved = shape.Move(glm::scale(mat4(1), float3(scale)));
    if (who.badges && detail == 0) {
        shape.look = {palette::Gold, 0.4f, 0.5f};
        for (float side : {-1.0f, 1.0f}) {
            const auto on = shape.Move(
                Shifted({side * 0.128f, 1.378f, -0.01f}) * Turned(-side * 24, {0, 0, 1}));
            shape.Box(float3(0), {0.085f, 0.012f, 0.045f}, 0.004f);
        }
        shape.Box({0.075f, build.Trunk(1.235f), 0.112f}, {0.055f, 0.016f, 0.01f}, 0.003f);
        shape.Fixed(Bone::Chest);
    }
}

}  // namespace

std::vector<MeshData> MakeFigures(std::span<const Figure> colours, int detail) {
    constexpr uint32_t Colour = 0x00FFFFFF;
    const std::shared_ptr<const Skeleton> skeleton = MakeSkeleton(colours.front().build);
    std::vector<MeshData> meshes;
    for (const Figure& each : colours)
        meshes.push_back(Tailor(each, *skeleton, detail).Make());

    // Shade falls the same way on all colours.
    MeshData& first = meshes.front();
    Shade shade;
    shade.Add(first);
    shade.Bake(first, {.reach = 0.25f, .rays = 24, .least = 0.6f, .above = 0.012f});
    for (MeshData& mesh : meshes) {
        for (size_t i = 0; i < mesh.colours.size(); ++i)
            mesh.colours[i] = (mesh.colours[i] & Colour) | (first.colours[i] & ~Colour);
    }
    return meshes;
}
