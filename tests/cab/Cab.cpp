// The cab of a truck or a bus as its driver sees it, without the town around it:
//
//   truck_cab tipper evening cab.png        at that hour: day, evening, night or rain
//   truck_cab tipper day cab.png -60 20 30  looking to the left and down, with a narrow view
//   truck_cab tipper day cab.png 0 0 0 0    as usual, on a machine that manages only Low
#include "bus_company/bodywork/CorvaSeatDriver.h"
#include "content/buses/Buses.h"
#include "content/people/People.h"
#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"
#include "content/trucks/DrivenTruck.h"
#include "content/trucks/Trucks.h"
#include "engine/animation/OwnEyes.h"
#include "engine/device/Device.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/Quality.h"
#include "engine/drawing/SavePicture.h"
#include "engine/drawing/Sky.h"
#include "engine/drawing/Sun.h"
#include "engine/window/Run.h"
#include "vehicles/driving/DriveCamera.h"
#include "vehicles/driving/Ride.h"

#include <cstdlib>

namespace {

constexpr int2 Size{1280, 720};

// What the command line asks for.
struct View {
    std::string truck, hour;
    float aside = 0, down = 0, wide = 0;

    SkySettings Sky() const {
        return hour == "evening" ? SkySettings::Evening()
               : hour == "night" ? SkySettings::Night()
               : hour == "rain"  ? SkySettings::Rain()
                                 : SkySettings::Day();
    }

    void Build(Scene& scene) const {
        scene.Settings<SkySettings>() = Sky();
        AddSun(scene);
        AddBox(scene, {0, -1, 0}, {400, 2, 400});
        Shape road("Road");
        road.look = {palette::Asphalt, 0.85f};
        road.Quad({-200, 0, 200}, {200, 0, 200}, {200, 0, -200}, {-200, 0, -200});
        scene.Add("Road").Add<MeshRenderer>(
            Mesh::Make(std::move(road.mesh)), Material::Shared("solid", "Solid"));

        if (IsBus()) return SitInBus(scene);
        auto& truck = DrivenTruck::Make(*Place("Trucks/" + this->truck));
        truck.vehicle->handbrake = 1;
        if (hour == "night") truck.lamp->TombolLampu();
        truck.AddEye(scene).mode = DriveCamera::Mode::Driver;
    }

    bool IsBus() const { return HasTemplate("Corva/Buses/" + truck); }

    void SitInBus(Scene& scene) const {
        Object& bus = *Place("Corva/Buses/" + truck);
        bus.Below("Cockpit")->SetActive(true);
        bus.Below("Dashboard")->SetActive(false);
        Object& driver = *CorvaSeatDriver::Attach(bus);
        driver.SetActive(true);
        driver.GetOrAdd<OwnEyes>().Open();
        const float3 wheel = bus.ToLocal(bus.Below("Steer")->Position());
        Object& eye = scene.Add("Eye");
        eye.tag = "MainCamera";
        eye.SetPose(wheel + float3(0, 0.52f, -0.62f), Euler(5, -7));
        eye.Add<Camera>().fieldOfView = 65;
        eye.Get<Camera>()->nearest = 0.1f;
    }

    void Turn() const {
        Camera& camera = *Camera::Main();
        camera.Owner().SetRotation(camera.Owner().Rotation() * Euler(down, aside));
        if (wide > 0) camera.fieldOfView = wide;
    }
} view;

}  // namespace

int main(int count, char** arguments) {
    if (count < 4) return 2;
    const auto number = [&](int at) {
        return count > at ? std::strtof(arguments[at], nullptr) : 0;
    };
    view = {arguments[1], arguments[2], number(4), number(5), number(6)};

    PrepareDriver();
    Device::Now().screen = Size;
    if (!Graphics::Open({.width = Size.x, .height = Size.y})) return 1;
    Quality::SetLevel(count > 7 ? int(number(7)) : 2);
    AddTruckTemplates();
    AddBusTemplates();
    Scenes::SetTable({{"Road", "Road", [](Scene& scene) { view.Build(scene); },
        [] {
            AddPeopleTemplates();
            std::vector<Asset> assets = view.IsBus() ? BusAssets({view.truck})
                                                     : TruckAssets({"Trucks/" + view.truck});
            std::ranges::move(PeopleAssets(), std::back_inserter(assets));
            return assets;
        }}});
    if (!Scenes::LoadNow("Road")) return 1;
    for (int i = 0; i < 90; ++i)
        World::Step(1 / 60.0f);
    view.Turn();
    Graphics::Draw({});
    const std::string error = SavePicture(arguments[3]);
    World::Clear();
    Graphics::Close();
    return error.empty() ? 0 : 1;
}
