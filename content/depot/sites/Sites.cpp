#include "content/depot/sites/Sites.h"

#include "bus_company/bodywork/CorvaLivery.h"
#include "content/buildings/Walls.h"
#include "content/depot/Greenery.h"
#include "content/depot/Lamps.h"
#include "content/depot/Pieces.h"
#include "content/depot/Signs.h"
#include "content/depot/sites/SitePieces.h"
#include "content/people/People.h"
#include "content/traffic/Cars.h"
#include "engine/base/Random.h"
#include "people/Stroller.h"
#include "vehicles/lamps/CarLights.h"

namespace {

constexpr float FirstX = 20'000, Apart = 1000;  // from home, and from each other

struct Parts {
    Ref<Material> solid = Material::Shared("solid", "Solid"),
                  glass = Material::Shared("glass", "Glass"),
                  ground = Material::Shared("ground", "Ground");
};

MeshRenderer& Put(Object& parent, const std::string& name, MeshData (*make)(), Ref<Material> material,
    float3 place = float3(0), float heading = 0) {
    Ref<Mesh> mesh = Mesh::Named(name);
    if (!mesh) {
        MeshData data = make();
        data.name = name;
        mesh = Mesh::Make(std::move(data));
    }
    auto& renderer = parent.Add(name).Add<MeshRenderer>(
        mesh, std::vector{material, Material::Shared("glass", "Glass")});
    renderer.Owner().SetLocalPosition(place);
    renderer.Owner().SetLocalRotation(Euler(0, heading));
    return renderer;
}

void PutGround(Object& parent, const std::string& name, MeshData (*make)()) {
    auto& floor = Put(parent, name, make, Parts().ground);
    floor.SetMaterials({Parts().ground});
    floor.SetShadows(false, true);
}

// The company's name, or the restaurant's. Looks south, at the road.
void AddTitle(BusSite& site, float3 place, float2 size) {
    constexpr float South = 180;
    Object& board = site.Owner().Add("Title");
    board.SetLocalPosition(place);
    board.SetLocalRotation(Euler(0, South));
    Shape shape;
    AddSignBoard(shape, size);
    board.Add<MeshRenderer>(Mesh::Make(std::move(shape.mesh)), Parts().solid);
    site.titles.push_back(
        AddWords(board, {"Words", "", {0, 0}, size - float2(0.5f, 0.1f), int(size.y * 8)}));
}

// ---- Branches ----

struct Theme {
    const char* name;
    MeshData (*neighbours)();
    bool sea = false, palms = false;
};
constexpr std::array<Theme, 5> Themes{{{"Factories", MakeFactories},
    {"Harbour", MakeHarbour, true}, {"Roadside", MakeRoadside, false, true},
    {"CityBlocks", MakeCityBlocks}, {"OilMill", MakeOilMill, false, true}}};

Object& PlaceParkedCar(Object& parent, int look) {
    Object& car = PlaceCar(parent, look);
    car.Get<CarLights>()->SetEnabled(false);
    car.Child("Shine")->SetActive(false);
    return car;
}

Object& PutBay(Object& root, float3 place, float heading) {
    auto& bay = root.Add("Bay").Add<MeshRenderer>(Mesh::Named("Bay"), Parts().ground);
    bay.SetShadows(false, true);
    bay.Owner().SetLocalPosition({place.x, 0.01f, place.z});
    bay.Owner().SetLocalRotation(Euler(0, heading));
    return bay.Owner();
}

void BuildBranch(BusSite& place) {
    auto& site = static_cast<CorvaBranchSite&>(place);
    Object& root = site.Owner();
    const Theme& theme = Themes[site.theme];
    PutGround(root, "BranchGround", MakeBranchGround);
    Put(root, theme.name, theme.neighbours, Parts().solid);
    if (theme.sea) PutGround(root, "Sea", MakeSea);
    if (theme.palms) {
        PlantGrove(root, Grove::Palms, {70, -36}, {150, 40}, 9);
        PlantGrove(root, Grove::Palms, {-48, 44}, {48, 55}, 10);
    }
    PlantGrove(root, Grove::OldTrees, {-32, -33}, {-20, -33}, 12);
    PlantGrove(root, Grove::OldTrees, {24, -33}, {40, -33}, 12);

    for (int bay = 0; bay < std::ssize(site.bays); ++bay) {
        site.bays[bay] = PutBay(root, CorvaBranchSite::SlotPlace(bay),
            CorvaBranchSite::RowA(bay) ? 0 : 180);
    }

    // It begins with a small office. A larger one follows, and a roof over the buses.
    constexpr float South = 180;
    for (Ref<Object>& level : site.levels)
        level = root.Add("Level");
    Put(*site.levels[0], "FirstOffice", MakeFirstOffice, Parts().solid, {32.5f, 0, -62.6f}, 90);
    Put(*site.levels[1], "Office", MakeOffice, Parts().solid, {-22, 0, -20}, South);
    Put(*site.levels[2], "ShedFrame", MakeShedFrame, Parts().solid);
    AddTitle(site, {2, 4.3f, -28.6f}, {13, 1.3f});

    for (float x : {-30.0f, 0.0f, 30.0f})
        PlaceLamp(root, *site.lights, {x, 0, -4.6f}, 0);
    for (float x : {-39.0f, 61.0f})
        PlaceLamp(root, *site.lights, {x, 0, -24}, -90);
    for (int look = 0; look < 4; ++look)
        site.fillers.push_back([look](Object& parent) -> Object& { return PlaceParkedCar(parent, look); });
}

// ---- Rest stops ----

struct Stop {
    const char* id;
    Restaurant restaurant;
    enum class Around { Forest, Coast, Market, Palms } around;
};
constexpr std::array<Stop, 5> Stops{{
    {"ngw", {Restaurant::Roof::Joglo, 0xE8D9B8, 0x7A4A2B}, Stop::Around::Forest},
    {"pkl", {Restaurant::Roof::Tiles, 0xDCE8E4, 0x2F7D86}, Stop::Around::Coast},
    {"crb", {Restaurant::Roof::Sheets, 0xF0DDB4, 0xB9472F}, Stop::Around::Market},
    {"pbl", {Restaurant::Roof::Tiles, 0xF1E3D0, 0xA8603F}, Stop::Around::Coast},
    {"ktb", {Restaurant::Roof::Joglo, 0xD9DDC8, 0x4F6B34}, Stop::Around::Palms},
}};

// Some eat, others stretch their legs between the hall and the buses.
void AddGuests(Object& terrace, uint32_t seed) {
    constexpr int Diners = 9, Walkers = 5;
    SeededRandom random(seed);
    const auto figure = [&]() -> const Figure& {
        return Figures()[random.Int(0, int(Figures().size()) - 1)];
    };
    for (int i = 0; i < Diners; ++i) {
        const int table = random.Int(0, RestaurantTables - 1), side = i % 2 ? 1 : -1;
        const float3 seat = TableInRestaurant(table) +
                            float3(random.Float(-0.6f, 0.6f), 0, side * 0.78f);
        Object& person = terrace.Add("Guest");
        person.SetLocalPosition(seat);
        person.SetLocalRotation(Euler(0, side > 0 ? 180 : 0));
        AddPerson(person, figure()).Play("Sit", random.Float());
    }
    for (int i = 0; i < Walkers; ++i) {
        const float x = random.Float(-20, 20);
        Object& person = terrace.Add("Guest");
        person.SetLocalPosition({x, 0, -14});
        AddPerson(person, figure());
        auto& stroller = person.Add<Stroller>();
        stroller.ways = {{terrace.ToWorld({x, 0, -14})}, {terrace.ToWorld({x * 0.4f, 0, -10.5f})},
            {terrace.ToWorld({x * 0.8f + 5, 0, -12})}};
        stroller.waitSeconds = random.Float(4, 14);
    }
}

void BuildRestStop(BusSite& place, const Stop& stop) {
    auto& site = static_cast<CorvaRestSite&>(place);
    Object& root = site.Owner();
    PutGround(root, "RestGround", MakeRestGround);
    root.Add("Parking").SetLocalPosition({0, 0, -12});
    Object& terrace = root.Add("Terrace");
    terrace.SetLocalPosition({0, 0, 14});
    MeshData hall = MakeRestaurant(stop.restaurant);
    hall.name = std::string("Restaurant ") + stop.id;
    terrace.Add<MeshRenderer>(Mesh::Make(std::move(hall)), Parts().solid);
    AddTitle(site, {0, 4.7f, 4.6f}, {11, 1.3f});
    AddGuests(terrace, stop.restaurant.trim);
    for (const CorvaRestSite::Slot& slot : site.slots)
        PutBay(root, slot.place, slot.yaw);
    for (int i = 0; i < 5; ++i) {
        Object& car = PlaceParkedCar(root, i * 2 % CarLooks());
        car.SetLocalPosition({26.5f + i * 2.9f, 0, -3.4f});
        car.SetLocalRotation(Euler(0, i % 3 ? 180 : 0));
    }
    PlantGrove(root, Grove::Palms, {-40, 6}, {-22, 24}, 8.5f);

    using enum Stop::Around;
    if (stop.around == Forest) PlantGrove(root, Grove::OldTrees, {54, -34}, {120, 40}, 11);
    if (stop.around == Coast) PutGround(root, "Sea", MakeSea);
    if (stop.around == Market) Put(root, "Market", MakeMarket, Parts().solid);
    if (stop.around != Forest) PlantGrove(root, Grove::Palms, {52, 30}, {88, 48}, 9);
    if (stop.around == Palms) PlantGrove(root, Grove::Palms, {54, -36}, {140, 26}, 9);
    for (float x : {-30.0f, 0.0f, 30.0f})
        PlaceLamp(root, *site.lights, {x, 0, -27.5f}, 0);
    for (float x : {-16.0f, 16.0f})
        PlaceLamp(root, *site.lights, {x, 0, 3.5f}, 180);
}

template <class Site>
Site& AddSite(Object& parent, const std::string& name, int number, Object& nightOnly) {
    Object& object = parent.Add(name);
    object.SetPosition({FirstX + number * Apart, 0, 0});
    auto& site = object.Add<Site>();
    site.lights = nightOnly.Add("Lights of " + name);
    return site;
}

}  // namespace

CorvaSites& PlaceSites(Object& environment, Object& nightOnly) {
    Object& root = environment.Add("CV_Sites");
    auto& sites = root.Add<CorvaSites>();
    int number = 0;
    for (int theme = 0; theme < std::ssize(Themes); ++theme) {
        auto& site = AddSite<CorvaBranchSite>(root, "Branch " + std::to_string(theme), number++, nightOnly);
        site.theme = theme;
        site.build = BuildBranch;
    }
    for (const Stop& stop : Stops) {
        auto& site = AddSite<CorvaRestSite>(root, std::string("Rest stop ") + stop.id, number++, nightOnly);
        site.stopId = stop.id;
        site.camFocus = {7, 0, -3};
        site.camYaw = 38;
        site.camDist = 47;
        for (int i = 0; i < 10; ++i)
            site.slots.push_back({{-19.8f + i * 4.4f, 0.02f, -10}});
        site.build = [&stop](BusSite& place) { BuildRestStop(place, stop); };
    }

    Object& road = root.Add("CV_SiteTraffic");
    road.SetActive(false);
    sites.road = road.Add<CarWashTraffic>();
    sites.road->lanes = {{-46.6f, 1}, {-51.4f, -1}};
    sites.road->minX = -185;
    sites.road->maxX = 185;
    sites.road->speed = 10;
    sites.bringCars = [](CarWashTraffic& road) {
        for (int i = 0; i < 14; ++i)
            road.cars.push_back(PlaceCar(road.Owner(), i * 5 % CarLooks()));
    };
    sites.strangersBus = [](Object& parent, int look) -> Object* {
        constexpr std::array Models{"economy", "exec", "medium", "sleeper", "economy_b", "exec_b"};
        constexpr std::array Companies{"PO SINAR KENCANA", "PO MERAPI JAYA", "PO LAUT BIRU"};
        Object* bus = Place(
            std::string("Corva/Buses/") + Models[look % Models.size()], {.parent = &parent});
        if (!bus) return nullptr;
        CorvaSave stranger;
        stranger.companyName = Companies[look % Companies.size()];
        stranger.fleetLivery = 1 + look % int(Companies.size()) * 5;
        CorvaLivery::Apply(*bus, stranger, {.uid = look});
        return bus;
    };
    return sites;
}
