/*
 * Hangs soft quads before the head and tail lamps of a vehicle and sets their brightness every
 * frame. OnStart picks the lamps by the exact names of their objects, and Add places one halo for
 * a side and remembers it. OnLate reads the emission overridden on the lamp itself, so whoever
 * drives the lamp drives its halo too.
 */
#include "vehicles/lamps/LampHalos.h"

#include "engine/drawing/Camera.h"
#include "places/light/CarWashLighting.h"
#include "vehicles/lamps/SoftLight.h"

void LampHalos::OnStart() {
    constexpr Colour White{1, 0.95f, 0.82f, 1}, Red{1, 0.08f, 0.04f, 1};
    for (MeshRenderer* lamp : Owner().AllBelow<MeshRenderer>(Find::All)) {
        const std::string& name = lamp->Owner().name;
        for (const float side : {-1.0f, 1.0f}) {
            if (name == "HeadLamp") Add(*lamp, side, 1.9f, White);
            if (name == "RearLamp") Add(*lamp, side, 1.3f, Red);
        }
    }
}

// Both lamps of a pair are one mesh. Each halo hangs before the middle of its side.
void LampHalos::Add(MeshRenderer& lamp, float side, float size, Colour colour) {
    if (!lamp.GetMesh()) return;
    const MeshData& mesh = lamp.GetMesh()->Data();
    float3 place(0), outwards(0);
    float count = 0;
    for (size_t i = 0; i < mesh.positions.size(); ++i) {
        // Vertices on the middle line belong to neither side.
        if (mesh.positions[i].x * side <= 0) continue;
        place += mesh.positions[i];
        outwards += mesh.normals[i];
        ++count;
    }
    // Without a vertex on this side the mean below would divide by zero.
    if (count == 0) return;
    // However far it reaches round the corner, it shines along the vehicle.
    outwards = Unit({0.25f * side, 0, outwards.z > 0 ? 1.0f : -1.0f});
    MeshRenderer& light = AddSoftLight(lamp.Owner(), "LampHalo", 3100);
    light.Owner().SetLocalPosition(place / count + outwards * 0.08f);
    // The quad faces back into the vehicle, which is why OnLate negates its Forward.
    light.Owner().SetLocalRotation(LookAlong(-outwards));
    light.Owner().SetLocalScale({size, size, 1});
    halos.push_back({lamp, light, colour});
}

void LampHalos::OnLate(float) {
    constexpr float Share = 0.9f, Strongest = 2, Least = 0.02f;
    const Camera* camera = Camera::Main();
    if (!camera) return;
    for (const auto& [lamp, light, colour] : halos) {
        // A lamp without an override counts as dark.
        const float glow = lamp->Overridden("_EmissionColor").value_or(float4(0)).x;
        const Object& place = light->Owner();
        const float3 toEye = Unit(camera->Owner().Position() - place.Position());
        // Fades the halo as it is seen from the side: a cosine of 0.05 or less gives 0, 0.4 gives
        // a half, 0.75 and more gives 1.
        const float seen = SmoothStep((glm::dot(-place.Forward(), toEye) - 0.05f) / 0.7f);
        // A glow of 1 gives 0.9, while 3 would give 2.7 and is held at 2.
        const float bright = CarWashLighting::Night ? std::min(Share * glow, Strongest) * seen : 0;
        light->SetVisible(bright > Least);
        light->Override("_BaseColor", {colour.r * bright, colour.g * bright, colour.b * bright, 1});
    }
}
