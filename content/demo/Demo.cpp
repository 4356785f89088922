#include "content/demo/Demo.h"

#include "content/buses/Buses.h"
#include "content/demo/Screen.h"
#include "content/demo/Yard.h"
#include "content/liveries/Liveries.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Sky.h"
#include "engine/drawing/Sun.h"

namespace {

void PlaceYard(Scene& scene) {
    const Ref<Material> ground = Material::Make("ground", {.name = "Ground"});
    const auto add = [&](const char* mesh, Ref<Material> material) -> MeshRenderer& {
        return scene.Add(mesh).Add<MeshRenderer>(Mesh::Named(mesh), material);
    };
    // Ground that cast shadows would stretch the shadow's picture over the whole country.
    add("Yard ground", ground).SetShadows(false, true);
    add("Land", ground).SetShadows(false, true);
    add("Yard", Material::Make("solid", {.name = "Yard"}));
    add("Yard leaves", Material::Make("leaf", {.name = "Leaves"}));
}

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
    BuildScreen(*coach);
}

std::vector<Asset> MenuAssets() {
    AddBusTemplates();
    std::vector<Asset> assets = BusAssets({"exec"});
    assets.push_back({"Yard", [] {
                          auto meshes = std::make_shared<std::vector<MeshData>>(MakeYard());
                          return [meshes] {
                              for (MeshData& mesh : *meshes)
                                  Mesh::Make(std::move(mesh));
                          };
                      }});
    for (const std::string& name : LiveryNames()) {
        assets.push_back(
            TextureAsset(name, [name] { return DrawLivery(name); }, {.mipmaps = true}));
    }
    return assets;
}
