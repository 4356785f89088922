#include "tools/place/PlaceScene.h"

#include "content/nature/Land.h"
#include "content/people/People.h"
#include "content/town/houses/Signs.h"
#include "content/town/traffic/Templates.h"
#include "content/trucks/DrivenTruck.h"
#include "content/trucks/Trucks.h"
#include "places/light/NearShadows.h"
#include "places/light/ShadowsAhead.h"
#include "driving/town/traffic/TrafficManager.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"
#include "engine/base/Resources.h"
#include "engine/canvas/Canvas.h"
#include "engine/device/Input.h"
#include "places/light/SunAndMoon.h"
#include "tools/builders/RoadTool.h"
#include "tools/builders/TrafficTool.h"
#include "tools/place/Surfaces.h"
#include "tools/place/Things.h"
#include "vehicles/driving/VehicleInput.h"
#include "vehicles/driving/VehicleSound.h"
#include "vehicles/driving/controls/DriveControls.h"

#include <cstdlib>

namespace {

std::string ReadPlaceText() {
    std::string text, error;
    const char* file = std::getenv("PLACE");
    if (!file) return Resources::Text("Places/pass").value_or("");
    if (!Files::Read(file, text, &error)) Log::Error("[Place] " + error);
    return text;
}

CarWashLighting& AddLight(Scene& scene) {
    auto& lighting = scene.Add("Lighting").Add<CarWashLighting>();
    lighting.daySky.intensity = 26'000;
    lighting.nightSky.diffuse = 2.2f;
    AddSunAndMoon(lighting, lighting.daySky, 240);
    lighting.sun->Owner().SetLocalRotation(Euler(38, 228));
    lighting.sun->colour = {1, 0.86f, 0.66f, 1};
    lighting.moon->colour = {1, 0.9f, 0.74f, 1};
    lighting.nightOnly = scene.Add("Night");
    return lighting;
}

// N turns day into night.
class Visitor : public Component {
public:
    Ref<CarWashLighting> lighting;

    void OnFrame(float) override {
        if (Input::Down(Key::N)) lighting->Apply(!lighting->IsNight());
    }
};

void AddTruck(Scene& scene, const PlacedThing& start, CarWashLighting& lighting) {
    const auto& templates = TruckTemplates();
    Object& truck = *Place(templates[size_t(Preferences::GetInt("VehicleID")) % templates.size()]);
    truck.SetPose(start.place + float3(0, 0.3f, 0), Euler(0, start.heading));
    auto& driven = DrivenTruck::Make(truck);
    truck.Add<VehicleInput>();
    truck.Add<Visitor>().lighting = lighting;
    truck.Add<ShadowsAhead>().lights = {lighting.sun, lighting.moon};

    DriveCamera& eye = driven.AddEye(scene);
    if (Preferences::GetInt("Controls", 1))  // "pref Controls 0" for a picture
        DriveControls::Add(*Canvas::Make("Controls").Get<Box>(), *driven.vehicle, eye);
}

}  // namespace

std::vector<Asset> PlaceAssets() {
    AddTruckTemplates();
    AddPeopleTemplates();
    AddTrafficTemplates();
    std::vector<Asset> assets = SurfaceAssets();
    const auto add = [&](std::vector<Asset> more) {
        std::ranges::move(more, std::back_inserter(assets));
    };
    add(TruckAssets());
    add(PeopleAssets());
    add(TrafficTemplateAssets());
    add(VehicleSound::Assets());
    assets.push_back(SignsAsset());
    assets.push_back(Material::Grain());
    assets.push_back(
        MeshAsset("Place hills", [] { return MakeLand({.from = 40, .length = 900}); }));
    for (const char* sky : {"day", "night"})
        assets.push_back(SkyAsset(sky));
    return assets;
}

void BuildPlace(Scene& scene) {
    MakeSurfaces();
    AddFenceTemplate();
    CarWashLighting& lighting = AddLight(scene);
    Object& place = scene.Add("Place");
    PlaceText text = PlaceText::Build(ReadPlaceText(), place);
    if (!text.error.empty()) Log::Error("[Place] " + text.error);

    const auto take = [&](std::string_view kind) {
        const auto found = std::ranges::find(text.things, kind, &PlacedThing::kind);
        if (found == text.things.end()) return PlacedThing{};
        const PlacedThing taken = *found;
        text.things.erase(found);
        return taken;
    };
    const PlacedThing start = take("Start"), hills = take("Hills");
    for (const RoadTool* road : place.AllBelow<RoadTool>(Find::All))
        std::ranges::move(WoodsBeside(*road), std::back_inserter(text.things));
    PutThings(place, *lighting.nightOnly, text.things);

    Object& around = scene.Add("Hills");
    around.SetPosition(hills.place);
    around.Add<MeshRenderer>(Mesh::Named("Place hills"), Material::Shared("ground", "Ground"))
        .SetShadows(false, false);
    if (const auto* traffic = place.Below<TrafficTool>(Find::All))
        scene.Add("Traffic").Add<TrafficManager>().carCount = traffic->trafficCount;
    scene.Add("Scenery").Add<NearShadows>();
    AddTruck(scene, start, lighting);
    lighting.Apply(Preferences::GetInt("Night") == 1);
}
