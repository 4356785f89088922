#include "car_wash/by_hand/CarWashJobManager.h"
#include "content/car_wash/by_hand/HandsOnBay.h"
#include "content/grounds/Floors.h"
#include "engine/base/Preferences.h"
#include "engine/drawing/ReflectionProbe.h"
#include "engine/drawing/Sun.h"
#include "places/light/CarWashLighting.h"

void BuildHandsOnBay(Scene& scene) {
    scene.Add("Lawn")
        .Add<MeshRenderer>(Mesh::Named("Bay lawn"), Material::Shared("ground", "Ground", 2500))
        .SetShadows(false, true);
    auto& lighting = scene.Add("Lighting").Add<CarWashLighting>();
    scene.Settings<SkySettings>() = lighting.daySky;
    lighting.sun = AddSun(scene);
    lighting.sun->area = {{-16, 0, -16}, {16, 5, 16}};
    lighting.sun->Owner().SetLocalRotation(Euler(40, 60));
    lighting.Apply(Preferences::GetInt("hands_on_night") == 1);
    scene.Add("Probe").Add<ReflectionProbe>().Owner().SetPosition({5, 2.5f, 0});

    Object& bay = scene.Add("Hands-on bay");
    BayVisit& visit = PlaceHandsOnBay(bay);
    if (const int model = Preferences::GetInt("hands_on_car"))
        bay.Get<CarWashJobManager>()->carPool = {
            bay.Get<CarWashJobManager>()->carPool[size_t(model - 1)]};
    visit.hud->SetEnabled(true);
    visit.eye->Owner().SetActive(true);
}

std::vector<Asset> HandsOnBayAloneAssets() {
    std::vector<Asset> assets = HandsOnBayAssets();
    assets.push_back(MeshAsset("Bay lawn", [] {
        Shape shape("Bay lawn");
        AddGround(shape, {-60, -60, 60, 60}, -0.02f, 4, Lawn);
        return std::move(shape.mesh);
    }));
    assets.push_back(SkyAsset("day"));
    assets.push_back(SkyAsset("night"));
    assets.push_back(Material::Grain());
    return assets;
}
