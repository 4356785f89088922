#include "content/demo/Demo.h"

#include "app/loading/SceneLoading.h"
#include "content/buses/Buses.h"
#include "content/demo/Screen.h"
#include "content/demo/Yard.h"
#include "content/liveries/Liveries.h"
#include "engine/canvas/Kit.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Sky.h"
#include "engine/drawing/Sun.h"

namespace {

void PlaceYard(Scene& scene) {
    const Ref<Material> ground = Material::Shared("ground", "Ground");
    const auto add = [&](const char* mesh, Ref<Material> material) -> MeshRenderer& {
        return scene.Add(mesh).Add<MeshRenderer>(Mesh::Named(mesh), material);
    };
    // Ground that cast shadows would stretch the shadow's picture over the whole country.
    add("Yard ground", ground).SetShadows(false, true);
    add("Land", ground).SetShadows(false, true);
    add("Yard", Material::Shared("solid", "Solid"));
    add("Yard leaves", Material::Shared("leaf", "Leaves"));
}

constexpr int Coaches = 3;  // each in a livery of its own

void Dress(Object& coach, std::string_view livery) {
    const Ref<Texture> picture = Texture::Named(livery);
    for (MeshRenderer* each : coach.AllBelow<MeshRenderer>(Find::All)) {
        const auto materials = each->Materials();
        if (!materials.empty() && materials[0] && materials[0]->Shader() == "paint") {
            each->OwnMaterial()->Set("_BaseMap", picture);
        }
    }
}

Object* PlaceCoach(float3 place, float heading, int livery) {
    Object* coach = Place("Corva/Buses/exec");
    coach->SetPose(place, Euler(0, heading));
    Dress(*coach, LiveryNames()[livery]);
    return coach;
}

struct Lamp {
    float3 place, lookAt;
    Colour colour;
    float lumens, innerAngle, outerAngle, reach;
};
constexpr Colour Warm{1, 0.74f, 0.42f}, Cool{0.86f, 0.93f, 1};
const Lamp YardLamps[] = {
    {{-17, 9, 12}, {-4, 1, 1}, {1, 0.80f, 0.55f}, 420'000, 28, 92, 45},  // outside the picture
    {{3.6f, 6.4f, -10.6f}, {3.6f, 0, -9.6f}, Warm, 70'000, 57, 138, 20},
    {{14, 6.4f, -22}, {14, 0, -21}, Warm, 70'000, 57, 138, 20},
};
const Lamp Headlamps[] = {
    {{-0.85f, 0.95f, 6.5f}, {-0.85f, 0, 16}, Cool, 90'000, 14, 48, 30},
    {{0.85f, 0.95f, 6.5f}, {0.85f, 0, 16}, Cool, 90'000, 14, 48, 30},
};

// Off until it is night: by day nobody would see them, and each lamp takes its time.
void PlaceLamps(Object& lamps, std::span<const Lamp> table) {
    lamps.SetActive(false);
    for (const Lamp& each : table) {
        Object& lamp = lamps.Add("Lamp");
        lamp.SetLocalPosition(each.place);
        lamp.SetLocalRotation(LookAlong(each.lookAt - each.place));
        auto& light = lamp.Add<Light>();
        light.colour = each.colour;
        light.intensity = each.lumens;
        light.innerAngle = each.innerAngle;
        light.outerAngle = each.outerAngle;
        light.reach = each.reach;
    }
}

void PlaceCamera(Scene& scene, float3 place, float3 lookAt) {
    Object& eye = scene.Add("Eye");
    eye.tag = "MainCamera";
    eye.SetPose(place, LookAlong(lookAt - place));
    auto& camera = eye.Add<Camera>();
    camera.fieldOfView = 32;
    camera.farthest = 6000;  // up to the volcano
}

}  // namespace

void BuildMenu(Scene& scene) {
    scene.Settings<SkySettings>() = SkySettings::Evening();
    AddSun(scene);
    PlaceYard(scene);
    Object* coach = PlaceCoach({-3.4f, 0, 0.6f}, 28, 0);
    PlaceCoach({6.8f, 0, -16}, 0, 1);
    PlaceCoach({11.2f, 0, -16}, 0, 2);
    PlaceCamera(scene, {-7.5f, 2.1f, 18.5f}, {1.2f, 2.2f, 0.6f});
    PlaceLamps(scene.Add("Lamps"), YardLamps);
    PlaceLamps(coach->Add("Lamps"), Headlamps);
    BuildScreen(*coach);
}

void AddMenuButton() {
    Box& canvas = *Canvas::Make("Demo").Get<Box>();
    AddButton(canvas, "MENU", {.pos = {94, -52}, .size = {140, 56}, .font = 24, .corner = 12},
        [] { SceneLoading::LoadMenu(); });
}

std::vector<Asset> DemoAssets() {
    AddBusTemplates();
    std::vector<Asset> assets = BusAssets({"exec"});
    const auto makeYard = [] {
        auto meshes = std::make_shared<std::vector<MeshData>>(MakeYard());
        return [meshes] {
            for (MeshData& mesh : *meshes)
                Mesh::Make(std::move(mesh));
        };
    };
    if (!Mesh::Named("Yard")) assets.push_back({"Yard", makeYard});
    for (int livery = 0; livery < Coaches; ++livery) {
        const std::string name = LiveryNames()[livery];
        assets.push_back(
            TextureAsset(name, [name] { return DrawLivery(name); }, {.mipmaps = true}));
    }
    return assets;
}
