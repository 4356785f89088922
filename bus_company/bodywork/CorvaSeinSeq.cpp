#include "bus_company/bodywork/CorvaSeinSeq.h"

#include "engine/drawing/Camera.h"
#include "places/light/CarWashLighting.h"
#include "places/weather/CorvaRain.h"
#include "vehicles/lamps/SoftLight.h"

namespace {

constexpr Colour Amber{1, 0.56f, 0.06f, 1};

float4 Shining(float strength) {
    return {Amber.r * strength, Amber.g * strength, Amber.b * strength, 1};
}

}  // namespace

// The lamp's picture runs along the way in which it fills.
Ref<Material> CorvaSeinSeq::Filled(int segments) {
    constexpr int Dots = 4;  // of a segment; the last one is a gap
    const std::string name = "Sein " + std::to_string(segments);
    if (const Ref<Material> known = Material::Named(name)) return known;
    PictureData picture = PictureData::Filled(Segments * Dots, 1, 0xFF000000);
    for (int i = 0; i < segments * Dots; ++i)
        picture.At(i, 0) = i % Dots == Dots - 1 ? 0xFF003C9C : 0xFF0078FF;
    const Ref<Material> material = Material::Make("textured", {.name = name});
    material->Set("_BaseColor", Colour{0.55f, 0.22f, 0.02f, 1});
    material->Set(
        "_EmissionMap", Texture::Make(std::move(picture), {.name = name, .smooth = false}));
    material->Set("_EmissionColor", Colour{1.7f, 1.7f, 1.7f, 1.7f});
    return material;
}

void CorvaSeinSeq::OnCreate() {
    for (MeshRenderer* renderer : Owner().AllBelow<MeshRenderer>(Find::All)) {
        const std::string& name = renderer->Owner().name;
        if (name == "TurnSignalLeft") Add(rows[0], *renderer);
        if (name == "TurnSignalRight") Add(rows[1], *renderer);
    }
}

// One lamp in front and one at the tail.
void CorvaSeinSeq::Add(Row& row, MeshRenderer& renderer) {
    row.renderer = renderer;
    row.dark = renderer.Materials()[0];
    const MeshData& mesh = renderer.GetMesh()->Data();
    const float middle = renderer.GetMesh()->Box().Centre().z;
    for (const bool front : {true, false}) {
        float3 place{0}, outwards{0};
        int count = 0;
        for (size_t i = 0; i < mesh.positions.size(); ++i) {
            if ((mesh.positions[i].z > middle) != front) continue;
            place += mesh.positions[i];
            outwards += mesh.normals[i];
            ++count;
        }
        if (count == 0) continue;
        Lamp lamp{place / float(count), Unit(outwards)};
        lamp.glow = AddSoftLight(renderer.Owner(), "SeinGlow", 3100);
        lamp.glow->Owner().SetLocalPosition(lamp.place + lamp.outwards * 0.04f);
        lamp.glow->Owner().SetLocalRotation(LookAlong(-lamp.outwards));
        lamp.glow->Owner().SetLocalScale({0.8f, 0.8f, 1});
        lamp.pool = AddSoftLight(Owner(), "SeinGround", 3050);
        lamp.streak = AddSoftLight(Owner(), "SeinStreak", 3051);
        row.lamps.push_back(lamp);
    }
}

void CorvaSeinSeq::Show(Side side, float cycle, bool on) {
    constexpr float FillsWithin = 0.28f;  // of the cycle
    const int segments = on ? std::clamp(int(cycle / FillsWithin * Segments) + 1, 1, Segments) : 0;
    Light(rows[0], side == Side::Left || side == Side::Both ? segments : 0);
    Light(rows[1], side == Side::Right || side == Side::Both ? segments : 0);
}

void CorvaSeinSeq::Light(Row& row, int segments) {
    if (!row.renderer || std::exchange(row.lit, segments) == segments) return;
    row.renderer->SetMaterial(0, segments > 0 ? Filled(segments) : row.dark);
    if (segments > 0) return;
    for (const Lamp& lamp : row.lamps) {
        for (const Ref<MeshRenderer>& light : {lamp.glow, lamp.pool, lamp.streak})
            light->SetVisible(false);
    }
}

void CorvaSeinSeq::OnLate(float) {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    for (const Row& row : rows) {
        if (row.lit > 0) Glow(row, camera->Owner().Position());
    }
}

// A glow is seen from the front, and fades towards the side.
void CorvaSeinSeq::Glow(const Row& row, const float3& eye) const {
    constexpr float Strength = 1.3f, Reach = 40;
    const bool near = glm::distance(eye, Owner().Position()) < Reach;
    for (const Lamp& lamp : row.lamps) {
        const Object& glow = lamp.glow->Owner();
        const float3 toEye = Unit(eye - glow.Position());
        const float seen = SmoothStep((glm::dot(-glow.Forward(), toEye) - 0.05f) / 0.6f);
        lamp.glow->SetVisible(seen > 0.01f);
        lamp.glow->Override("_BaseColor", Shining(seen * Strength));
        if (near && (CarWashLighting::Night || CorvaRain::Intensity > 0.05f))
            ShineOnGround(row, lamp, eye);
    }
}

void CorvaSeinSeq::ShineOnGround(const Row& row, const Lamp& lamp, const float3& eye) const {
    constexpr float AboveGround = 0.025f, PoolStrength = 1, StreakStrength = 1.1f;
    const bool night = CarWashLighting::Night;
    const float rain = Clamp01(CorvaRain::Intensity * 1.5f),
                ground = Owner().Position().y + AboveGround;
    const float3 from = row.renderer->Owner().ToWorld(lamp.place);
    const float height = std::max(from.y - ground, 0.2f);
    const auto lay = [&](MeshRenderer& light, float3 along, float away, float2 size,
                         float strength) {
        light.Owner().SetPose(
            float3(from.x, ground, from.z) + along * away, LookAlong({0, -1, 0}, along));
        light.Owner().SetLocalScale({size, 1});
        light.Override("_BaseColor", Shining(strength));
        light.SetVisible(strength > 0);
    };
    float3 outwards = row.renderer->Owner().Rotation() * lamp.outwards;
    outwards = Unit({outwards.x, 0, outwards.z});
    const float length = 0.6f * height + 0.7f;
    const float low = height > 1.5f ? 0 : 1 - 0.4f * Clamp01((height - 0.4f) / 1.2f);
    lay(*lamp.pool, outwards, 0.28f * length, {0.3f * height + 0.9f, length},
        low * (night ? 1 : 0.45f) * PoolStrength);

    // On a wet road each lamp draws a line towards whoever looks at it.
    const float3 towards{eye.x - from.x, 0, eye.z - from.z};
    const bool seen = rain > 0 && glm::length(towards) > 0.5f &&
                      glm::dot(Unit(towards), outwards) > -0.2f;
    const float streak = (0.4f * height + 0.7f) * 2.2f;
    lay(*lamp.streak, Unit(towards), 0.5f * streak + 0.15f, {0.32f, streak},
        seen ? rain * StreakStrength * (night ? 1 : 0.5f) : 0);
}
