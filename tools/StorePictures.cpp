// Takes the six pictures of the driving mode for a store, see tools/store-pictures.
#include "app/start/StartHooks.h"
#include "content/delivery/Delivery.h"
#include "content/town/Plots.h"
#include "content/trucks/DrivenTruck.h"
#include "content/trucks/TruckPaint.h"
#include "content/trucks/TruckShape.h"
#include "content/trucks/Trucks.h"
#include "driving/delivery/cargo/CargoLoad.h"
#include "engine/base/Clock.h"
#include "engine/base/Preferences.h"
#include "engine/base/Random.h"
#include "engine/device/Device.h"
#include "engine/drawing/Graphics.h"
#include "engine/window/Run.h"
#include "tools/builders/SceneMarkers.h"
#include "tools/capture/PhotographyManager.h"

namespace {

constexpr int2 Size{1920, 1080};
// The sun shines on whoever comes up that street. The town is there around the truck with which the
// scene begins, so that waits not far away.
constexpr std::string_view Stage = "Kantor Pos Taman Sari", Waits = "Masjid Al Ikhsan";

int NumberOf(std::string_view place) {
    return int(std::ranges::find(CargoPlaces(), place, &CargoPlace::name) - CargoPlaces().begin());
}

// In the space of the truck, which stands in the street.
struct View {
    float3 from, to;
    float fieldOfView;
};
constexpr View Views[PhotographyManager::MostPictures] = {
    {{4.4f, 1.4f, 12.5f}, {0.1f, 1.6f, 0.5f}, 34},  // from the other lane, low
    {{0.6f, 4.6f, -14}, {0.2f, 1.5f, 4}, 40},       // as one drives it
    {{-3.8f, 2.1f, 8.2f}, {0, 0.9f, 1.5f}, 46},     // whose driver one knows
    {{8, 6.5f, 11}, {0, 1, -1}, 38},                // from above the road
    {{4.6f, 1.2f, -11}, {0, 1.7f, 0}, 40},          // from behind, low
    {{7.6f, 1.9f, 4}, {0, 1.8f, 1.6f}, 46},         // its livery
};

constexpr float AboveControls = 4;  // degrees

void AddCameras(PhotographyManager& photos) {
    int number = 0;
    for (const View& view : Views) {
        Object& object = photos.spawnPoint->Add("Cam " + std::to_string(++number));
        object.tag = "MainCamera";
        object.Add<CinematicNode>();
        object.SetLocalPosition(view.from);
        object.SetLocalRotation(LookAlong(view.to - view.from) * Euler(AboveControls, 0));
        auto& camera = object.Add<Camera>();
        camera.fieldOfView = view.fieldOfView;
        camera.farthest = 6000;
        photos.screenshotCameras.push_back(camera);
    }
}

// Loaded, with its driver, and standing.
void Prepare(Object& truck) {
    DrivenTruck::Make(truck).vehicle->handbrake = 1;
    truck.GetOrAdd<CargoLoad>().PutOn(Preferences::GetInt("Job_CargoIndex"), false);
    FindOne<DriveCamera>(Find::All)->vehicle = truck;  // the sharp shadows go with it
}

void BuildStage(Scene& scene) {
    BuildDelivery(scene);
    auto& photos = scene.Add("Photography").Add<PhotographyManager>();
    const CargoPlace& stage = CargoPlaces()[NumberOf(Stage)];
    photos.spawnPoint = scene.Add("SpawnPoint");
    photos.spawnPoint->SetPose(stage.gate + float3(0, 0.3f, 0), Euler(0, stage.gateHeading));
    photos.prepare = Prepare;
    constexpr float Longest = 9;  // that fits into all pictures
    for (const TruckShape& truck : TruckShapes()) {
        if (!truck.trailer && truck.Front() - truck.Back() < Longest)
            photos.players.push_back("Trucks/" + std::string(truck.id));
    }
    AddCameras(photos);
    for (Canvas* canvas : FindAll<Canvas>(Find::All))
        photos.uiCanvases.push_back(canvas);
}

std::vector<Asset> StageAssets() {
    std::vector<Asset> assets = DeliveryAssets();
    for (std::vector<Asset> more = TruckAssets(); Asset & each : more) {
        if (!std::ranges::count(assets, each.name, &Asset::name)) assets.push_back(std::move(each));
    }
    for (const std::string& livery : TruckLiveries()) {
        if (!std::ranges::count(assets, livery, &Asset::name))
            assets.push_back(
                TextureAsset(livery, [livery] { return PaintTruck(livery); }, {.mipmaps = true}));
    }
    return assets;
}

}  // namespace

int main() {
    PrepareDriver();
    Device& device = Device::Now();
    device.memoryMb = 16'000;  // High
    device.screen = Size;
    device.safeArea = {0, 0, Size};
    device.language = "en";
    if (!Graphics::Open({.width = Size.x, .height = Size.y})) return 1;

    Clock::Hold(Date(2026, 5, 9, 9, 30));        // also on the driver's phone
    Preferences::SetText("GameType", "Online");  // no car stands in the picture
    Preferences::SetInt("VehicleID", 0);
    Preferences::SetInt("Route_StartIndex", NumberOf(Waits));
    Preferences::SetInt("Route_FinishIndex", NumberOf(Stage));
    Preferences::SetInt("Route_PotentialIncome", 185'000);
    // From nowhere in the town: so he has his cargo already.
    Preferences::SetInt("Job_PickupIndex", int(CargoPlaces().size()));
    Preferences::SetText("Job_PickupName", std::string(Waits));
    Preferences::SetInt("Job_CargoIndex", Random::Int(0, int(CargoKinds.size()) - 1));
    AddStartHooks();
    Scenes::SetTable({{"Stage", "Stage", BuildStage, StageAssets}});
    if (!Scenes::LoadNow("Stage")) return 1;

    constexpr int Settles = 150, WarmUp = 40;  // frames
    for (int i = 0; i < Settles; ++i)
        World::Step();
    const Subscription draws = World::At(Phase::Draw).Listen([] {
        Graphics::Draw(Canvas::Quads());
    });
    for (int i = 0; i < WarmUp; ++i)
        World::Step();
    auto& photos = *FindOne<PhotographyManager>();
    photos.CaptureAllStoreAssets();
    while (photos.Capturing())
        World::Step();
    World::Clear();
    Graphics::Close();
    return 0;
}
