#include "content/driving_menu/TrainsOnShow.h"

#include "content/driving_menu/Overlook.h"
#include "content/trains/Track.h"
#include "content/trains/Trains.h"
#include "driving/menu/wagons/RailScreen.h"

namespace {

constexpr const char* Rails = "Rails of the yard";
constexpr float RailTop = 0.06f;  // let into the ground, as in a street
const std::string Folder = "For sale/";

// A train without driver, physics and smoke.
void BuildOnShow(Object& root) {
    const std::string_view name = WholeName(root.name);
    Object& car = root.Add("Car");
    car.SetLocalPosition({0, RailTop, 0});
    DressCar(car, name);
    auto& rails = root.Add("Rails").Add<MeshRenderer>(
        Mesh::Named(Rails), Material::Shared("solid", "Solid"));
    rails.SetShadows(false, true);
    rails.Owner().SetLocalPosition({0, RailTop, 0});
    rails.Owner().SetLocalScale({1, 1, std::max(LengthOf(name) / 2 + 1.5f, TurntableRadius)});
}

std::string OnShow(const char* name) {
    const std::string thing = Folder + name;
    if (!HasTemplate(thing)) AddTemplate(thing, BuildOnShow);
    return thing;
}

}  // namespace

std::vector<Asset> TrainsOnShowAssets() {
    std::vector<Asset> assets = TrainAssets();
    assets.push_back(MeshAsset(Rails, [] {
        Track track;
        track.AddRails([](float metres) { return float3(0, 0, metres); }, -1, 1);
        return std::move(track.steel.mesh);
    }));
    return assets;
}

std::vector<MenuManager::Vehicle> LocomotivesForSale() {
    constexpr float TopSpeed = 108;  // km/h
    std::vector<MenuManager::Vehicle> all;
    for (const ForSale& each : AllLocomotives()) {
        all.push_back({.thing = OnShow(each.thing),
            .name = each.name,
            .price = each.price,
            .byRail = true,
            .pays = each.pays,
            .topSpeed = TopSpeed,
            .length = LengthOf(each.thing)});
    }
    return all;
}

void AddRailPanels(MenuScreen& screen) {
    MenuManager& menu = *screen.menu;
    auto& wagons = menu.Owner().Add<WagonManager>();
    wagons.menuManager = menu;
    for (const ForSale& each : AllWagons())
        wagons.wagons.push_back({OnShow(each.thing), each.name});

    auto& routes = menu.Owner().Add("Railway").Add<RouteManager>();
    routes.cityList = "StationNameList";
    routes.cityDelivery = false;
    routes.goesRound = true;
    routes.incomePerCity = CoinsPerStation;
    screen.railRoutes = routes;
    auto& stations = menu.Owner().Add<RouteSelectionManager>();
    stations.menuManager = menu;
    stations.routes = routes;

    auto& panels = screen.Owner().Add<RailScreen>();
    panels.menu = screen;
    panels.wagons = wagons;
    panels.stations = stations;
}
