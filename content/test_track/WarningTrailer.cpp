#include "content/test_track/WarningTrailer.h"

#include "content/bodies/StrobePictures.h"
#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"
#include "engine/objects/World.h"
#include "engine/physics/BoxCollider.h"
#include "vehicles/lamps/MatrixLightController.h"
#include "vehicles/lamps/Strobes.h"

namespace {

constexpr uint32_t Amber = 0xFF9A1F;
constexpr float PanelHeight = 1.75f, ArrowsHeight = 1.02f;

MeshData MakeTrailer() {
    Shape shape("WarningTrailer");
    shape.look = {palette::Orange, 0.45f};
    shape.Box({0, 0.52f, 0}, {1.9f, 0.14f, 1.1f}, 0.03f);
    shape.Box({0, 0.72f, -0.1f}, {1.1f, 0.32f, 0.7f}, 0.03f);
    shape.look = {palette::Steel, 0.5f};
    shape.Box({0, 0.45f, 1.05f}, {0.08f, 0.08f, 1.1f}, 0.015f);
    for (const float x : {-0.8f, 0.8f}) {
        shape.Box({x, 1.35f, -0.1f}, {0.07f, 1.7f, 0.07f}, 0.015f);
        shape.look = {palette::Rubber, 0.9f};
        const auto wheel = shape.Move(Shifted({x * 1.28f, 0.32f, 0}) * Turned(90, {0, 0, 1}));
        shape.Lathe(
            {{0, -0.1f}, {0.32f, -0.1f}, {0.32f, -0.1f}, {0.32f, 0.1f}, {0.32f, 0.1f}, {0, 0.1f}});
        shape.look = {palette::Steel, 0.5f};
    }
    shape.look = {palette::Dark, 0.6f};
    shape.Box({0, PanelHeight, 0}, {1.8f, 1.0f, 0.08f}, 0.02f);
    shape.Box({0, ArrowsHeight, 0}, {1.8f, 0.4f, 0.08f}, 0.02f);
    return std::move(shape.mesh);
}

MeshData MakeLamp() {
    Shape shape("WarningLamp");
    shape.look = {.colour = Amber, .roughness = 0.2f};
    const auto forward = shape.Move(Turned(90, {1, 0, 0}));
    shape.Lathe({{0.13f, 0}, {0.13f, 0.01f}, {0.09f, 0.04f}, {0, 0.05f}});
    return std::move(shape.mesh);
}

}  // namespace

std::vector<Asset> WarningTrailerAssets() {
    std::vector<Asset> assets = StrobePictures();
    assets.push_back(MeshAsset("WarningTrailer", MakeTrailer));
    assets.push_back(MeshAsset("WarningLamp", MakeLamp));
    return assets;
}

Object& PlaceWarningTrailer(Scene& scene, float3 place, float heading, bool right) {
    const Ref<Material> solid = Material::Shared("solid", "Solid");
    Object& trailer = scene.Add("WarningTrailer");
    trailer.SetPose(place, Euler(0, heading));
    trailer.Add<MeshRenderer>(Mesh::Named("WarningTrailer"), solid);
    auto& hull = trailer.Add<BoxCollider>();
    hull.centre = {0, 1.1f, 0};
    hull.size = {2, 2.2f, 1.1f};

    auto& panel = trailer.Add<MatrixLightController>();
    for (const float up : {0.3f, 0.0f, -0.3f}) {
        for (const float aside : {-0.55f, 0.0f, 0.55f}) {
            Object& lamp = trailer.Add("Lamp");
            lamp.SetLocalPosition({aside, PanelHeight + up, 0.04f});
            panel.lights.push_back(lamp.Add<MeshRenderer>(Mesh::Named("WarningLamp"), solid));
            panel.lights.back()->SetShadows(false, true);
        }
    }

    const auto glowing = [&](const char* name, Ref<Mesh> mesh, float3 at, float3 size) -> Object& {
        Object& object = trailer.Add(name);
        object.SetLocalPosition(at);
        object.SetLocalScale(size);
        object.Add<MeshRenderer>(mesh, Material::Shared("unlit", "Warning light"))
            .SetShadows(false, false);
        return object;
    };
    glowing("Beacon", UnitBox(), {0, PanelHeight + 0.64f, 0}, {0.3f, 0.18f, 0.18f})
        .Add<StroboRotator>();
    // The quad faces away from z, so it is turned round, and with it what is left and right.
    Object& arrows = glowing("Arrows", UnitQuad(), {0, ArrowsHeight, 0.045f}, {1.7f, 0.34f, 1});
    arrows.SetLocalRotation(Euler(0, 180, right ? 0 : 180));
    if (right)
        arrows.Add<RetingKanan>();
    else
        arrows.Add<RetingKiri>();
    return trailer;
}
