#include "content/depot/sites/Sites.h"

#include "bus_company/bodywork/CorvaLivery.h"
#include "content/buildings/Walls.h"
#include "content/depot/Lamps.h"
#include "content/depot/Pieces.h"
#include "content/depot/Signs.h"
#include "content/depot/sites/SitePieces.h"
#include "content/grounds/Country.h"
#include "content/grounds/Greenery.h"
#include "content/people/People.h"
#include "content/shapes/Shade.h"
#include "content/traffic/Cars.h"
#include "engine/base/Random.h"
#include "engine/drawing/OwnMesh.h"
#include "people/Stroller.h"
#include "vehicles/lamps/CarLights.h"

namespace {

constexpr float FirstX = 20'000, Apart = 1000;  // from home, and from each other

struct Parts {
    Ref<Material> solid = Material::Shared("solid", "Solid"),
                  glass = Material::Shared("glass", "Glass"),
                  leaf = Material::Shared("leaf", "Leaves"),
                  ground = Material::Shared("ground", "Ground");
};

using Maker = std::function<MeshData()>;

// When first asked for; with soft shade in its corners if it is to have some.
Ref<Mesh> Made(const std::string& name, const Maker& make, bool shaded) {
    return Mesh::Once(name, [&] {
        MeshData data = make();
        if (!shaded) return data;
        Shade shade;
        shade.Add(data);
        shade.AddGround(300, 130);
        shade.BakeOnce("site_" + name, {&data, 1}, {.reach = 3.2f, .rays = 10, .least = 0.5f});
        return data;
    });
}

// What is tall stays in the background and out of the sun's shadows: they would have to reach over
// it, and grow coarse.
enum class Stands { Low, Tall };
MeshRenderer& Put(
    Object& parent, const std::string& name, const Maker& make, Stands stands = Stands::Low) {
    const bool low = stands == Stands::Low;
    auto& renderer = parent.Add(name).Add<MeshRenderer>(
        Made(name, make, low), std::vector{Parts().solid, Parts().glass});
    renderer.SetShadows(low, low);
    return renderer;
}

// The same as in the home depot, whose scene has made it already.
MeshRenderer& PutAsAtHome(Object& parent, const char* piece) {
    return parent.Add(piece).Add<MeshRenderer>(
        Mesh::Named(piece), std::vector{Parts().solid, Parts().glass});
}

void Move(MeshRenderer& what, float3 place, float heading) {
    what.Owner().SetLocalPosition(place);
    what.Owner().SetLocalRotation(Euler(0, heading));
}

MeshRenderer& PutFlat(Object& parent, const std::string& name, const Maker& make,
    std::vector<Ref<Material>> materials) {
    auto& renderer = parent.Add(name).Add<MeshRenderer>(
        Made(name, make, false), std::move(materials));
    renderer.SetShadows(false, true);
    return renderer;
}

// Whoever walks there looks for it by its name, whatever its kind.
void PutGround(Object& parent, const std::string& name, const Maker& make, int kind = 0) {
    PutFlat(parent, name + " " + std::to_string(kind), make, {Parts().ground}).Owner().name = name;
}

void PutGreen(Object& parent, const std::string& name, const Maker& make) {
    PutFlat(parent, name, make, {Parts().leaf, Parts().solid});
}

// The company's name, or the restaurant's. Looks along the parent's -z.
void AddTitle(BusSite& site, Object& parent, float3 place, float2 size) {
    Object& board = parent.Add("Title");
    board.SetLocalPosition(place);
    board.SetLocalRotation(Euler(0, 180));
    Shape shape;
    AddSignBoard(shape, size);
    board.Add<MeshRenderer>(MakeOwnMesh(board, std::move(shape.mesh)), Parts().solid);
    site.titles.push_back(
        AddWords(board, {"Words", "", {0, 0}, size - float2(0.5f, 0.1f), int(size.y * 8)}));
}

// High over the road, for those who come from either side.
void AddPoleSign(BusSite& site, float3 place, float heading) {
    constexpr float2 Size{6.4f, 1.5f};
    auto& sign = Put(site.Owner(), "PoleSign", [=] { return MakePoleSign(Size); });
    Move(sign, place, heading);
    for (const float side : {0.0f, 180.0f}) {
        Object& board = sign.Owner().Add("Side");
        board.SetLocalPosition({0, PoleSignHeight, 0});
        board.SetLocalRotation(Euler(0, side));
        site.titles.push_back(
            AddWords(board, {"Words", "", {0, 0}, Size - float2(0.5f, 0.1f), int(Size.y * 8)}));
    }
}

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

const Figure& Anybody(SeededRandom& random) {
    return Figures()[random.Int(0, int(Figures().size()) - 1)];
}

// From one of these places to the next, and round again.
void AddStroller(Object& parent, SeededRandom& random, std::vector<float3> places) {
    Object& person = parent.Add("Somebody");
    person.SetLocalPosition(places[0]);
    person.SetLocalRotation(Euler(0, random.Float(0, 360)));
    AddPerson(person, Anybody(random));
    auto& stroller = person.Add<Stroller>();
    for (const float3 place : places)
        stroller.ways.push_back({parent.ToWorld(place)});
    stroller.waitSeconds = random.Float(4, 14);
}

// ---- Branches ----

struct Theme {
    const char* name;
    MeshData (*neighbours)();
    Stands stands;
    uint32_t ground;
};
constexpr std::array<Theme, 5> Themes{{
    {"Factories", MakeFactories, Stands::Tall, palette::Lawn},
    {"Harbour", MakeHarbour, Stands::Tall, 0x9C978C},
    {"Roadside", MakeRoadside, Stands::Low, palette::Lawn},
    {"CityBlocks", MakeCityBlocks, Stands::Tall, palette::Lawn},
    {"OilMill", MakeOilMill, Stands::Tall, 0x868E52},
}};

// What else a town keeps where there is room.
Object& PutFiller(Object& parent, int theme, int which) {
    const auto piece = [&](const char* name, void (*add)(Shape&, uint32_t)) -> Object& {
        const uint32_t colour = TradeColours[which];
        return Put(parent, name + std::to_string(which), [=] {
            Shape shape;
            add(shape, colour);
            return std::move(shape.mesh);
        }).Owner();
    };
    if (theme == 1 && which < 3)
        return piece("Container",
            [](Shape& shape, uint32_t colour) { AddContainer(shape, float3(0), colour); });
    if (theme == 2 && which < 2) return piece("Stall", AddStall);
    return PlaceParkedCar(parent, which);
}

// On their way between the office, the monument's benches and the buses.
void AddStaff(Object& root) {
    SeededRandom random(6);
    for (int i = 0; i < 7; ++i) {
        const float x = -14 + i * 6.0f, bay = -35.8f + random.Int(0, 17) * 4.4f;
        AddStroller(
            root, random, {{x, 0, -6.6f}, {bay, 0, -3.0f}, {bay, 0, 9.4f}, {bay, 0, -3.0f}});
    }
    for (const float angle : {20.0f, 100.0f, 250.0f}) {
        const float3 middle{MonumentPlace.x, 0, MonumentPlace.y};
        AddStroller(root, random,
            {middle + Euler(0, angle) * float3(0, 0, 5.2f),
                middle + Euler(0, angle + 50) * float3(0, 0, 5.2f)});
    }
}

void BuildBranch(BusSite& place) {
    auto& site = static_cast<CorvaBranchSite&>(place);
    Object& root = site.Owner();
    const int number = site.theme;
    const Theme& theme = Themes[number];
    PutGround(
        root, "BranchGround", [&] { return MakeBranchGround(theme.ground); }, number);
    Put(root, theme.name, theme.neighbours, theme.stands);
    if (theme.neighbours == MakeHarbour) PutGround(root, "Quay", MakeQuay);
    if (theme.neighbours == MakeRoadside || theme.neighbours == MakeOilMill) {
        PlantGrove(root, Grove::Palms, {70, -36}, {150, 40}, 9);
        PlantGrove(root, Grove::Palms, {-48, 44}, {48, 55}, 10);
    }
    Put(root, "Forecourt " + std::to_string(number), [=] { return MakeForecourt(number); });
    PlantGrove(root, Grove::RoundTrees, {-36, -39}, {46, -39}, 11.5f);
    AddPoleSign(site, {-37, 0, -35}, 20);
    AddStaff(root);

    for (int bay = 0; bay < std::ssize(site.bays); ++bay) {
        site.bays[bay] = PutBay(
            root, CorvaBranchSite::SlotPlace(bay), CorvaBranchSite::RowA(bay) ? 0 : 180);
    }

    // It begins with a small office behind a fence. Walls, paint, gardens and a larger office
    // follow, and then a roof over the buses.
    constexpr float South = 180;
    constexpr float3 FirstOffice{42.5f, 0, -64.6f};  // so that it stands at 12, -24
    for (Ref<Object>& level : site.levels)
        level = root.Add("Level");
    site.firstLevel = root.Add("First level");
    Put(*site.firstLevel, "BranchFence", [] { return MakeBranchEdge(AddSheetFence); });
    Put(*site.levels[1], "BranchWalls", [] { return MakeBranchEdge(AddBoundaryWall); });
    for (const char* piece : {"FirstOffice", "Lounge"})
        Move(PutAsAtHome(*site.levels[0], piece), FirstOffice, 90);
    AddTitle(site, *site.levels[0], {12, 4.3f, -30.6f}, {13, 1.3f});
    Move(PutAsAtHome(*site.levels[1], "Office"), {36.5f, 0, -25}, South);
    Put(*site.levels[1], "BranchMarks", MakeBranchMarks);
    PutGreen(*site.levels[1], "BranchGardens", MakeBranchGardens);
    site.levels[2]->SetLocalPosition({-16, 0, 0});  // over the first places
    PlaceShed(*site.levels[2]);
    PlaceGlow(root, *site.lights, {12, 3, -24});
    PlaceGlow(
        root, *site.lights, {MonumentPlace.x - 1, 0.6f, MonumentPlace.y - 6.5f}, {0, 0.45f, 1});

    for (float x : {-30.0f, 0.0f, 30.0f})
        PlaceLamp(root, *site.lights, {x, 0, -4.6f}, 0);
    for (float x : {-39.0f, 61.0f})
        PlaceLamp(root, *site.lights, {x, 0, -24}, -90);
    for (float x : {-8.0f, 24.5f})
        PlaceLamp(root, *site.lights, {x, 0, -33}, 0);
    for (int which = 0; which < 4; ++which) {
        site.fillers.push_back(
            [=](Object& parent) -> Object& { return PutFiller(parent, number, which); });
    }
}

// ---- Rest stops ----

struct Stop {
    const char* id;
    Restaurant restaurant;
    Landmark landmark;
    enum class Around { Forest, Coast, Market, Orchard, Palms } around;
};
constexpr std::array<Stop, 5> Stops{{
    {"ngw", {Restaurant::Roof::Joglo, 0xE8D9B8, 0x7A4A2B}, Landmark::TreeOfLife,
        Stop::Around::Forest},
    {"pkl", {Restaurant::Roof::Tiles, 0xDCE8E4, 0x2F7D86}, Landmark::FishingBoat,
        Stop::Around::Coast},
    {"crb", {Restaurant::Roof::Sheets, 0xF0DDB4, 0xB9472F}, Landmark::Prawn, Stop::Around::Market},
    {"pbl", {Restaurant::Roof::Tiles, 0xF1E3D0, 0xA8603F}, Landmark::Mangoes,
        Stop::Around::Orchard},
    {"ktb", {Restaurant::Roof::Joglo, 0xD9DDC8, 0x4F6B34}, Landmark::Elephant, Stop::Around::Palms},
}};

constexpr float3 TerracePlace{30, 0, -4};
constexpr float TerraceHeading = 90;

// Some eat, others stretch their legs between the hall and the buses.
void AddGuests(Object& terrace, uint32_t seed) {
    constexpr int Diners = 13, Walkers = 8;
    SeededRandom random(seed);
    for (int i = 0; i < Diners; ++i) {
        const int table = i * 5 % RestaurantTables, side = i % 2 ? 1 : -1;
        const float3 seat = TableInRestaurant(table) +
                            float3(random.Float(-0.6f, 0.6f), 0, side * 0.78f);
        Object& person = terrace.Add("Guest");
        person.SetLocalPosition(seat);
        person.SetLocalRotation(Euler(0, side > 0 ? 180 : 0));
        AddPerson(person, Anybody(random)).Play("Sit", random.Float());
    }
    for (int i = 0; i < Walkers; ++i) {
        const float x = random.Float(-18, 18);
        AddStroller(terrace, random, {{x, 0, -18}, {x * 0.4f, 0, -10.5f}, {x * 0.8f + 3, 0, -15}});
    }
}

void BuildAround(Object& root, Stop::Around around) {
    using enum Stop::Around;
    PutGround(root, "EastGround",
        around == Coast    ? MakeBeach
        : around == Market ? MakeSquare
                           : MakeMeadow,
        int(around));
    switch (around) {
    case Forest:
        Put(root, "Ponds", MakePonds);
        PlantGrove(root, Grove::OldTrees, {64, -38}, {130, 40}, 12);
        break;
    case Coast:
        PutGround(root, "Sea", MakeSea);
        Put(root, "Boats", MakeBoats, Stands::Tall);
        PlantGrove(root, Grove::Palms, {50, -36}, {60, 34}, 10);
        break;
    case Market: Put(root, "Market", MakeMarket); break;
    case Orchard: PlantGrove(root, Grove::RoundTrees, {52, -38}, {130, 36}, 8); break;
    case Palms: PlantGrove(root, Grove::Palms, {52, -38}, {150, 40}, 9); break;
    }
}

void BuildRestStop(BusSite& place, const Stop& stop) {
    auto& site = static_cast<CorvaRestSite&>(place);
    Object& root = site.Owner();
    PutGround(root, "RestGround", MakeRestGround);
    Put(root, "RestWalls", MakeRestWalls);
    PutGreen(root, "PlazaGreen", MakePlazaGreen);
    Put(root, std::string("Plaza ") + stop.id, [&] { return MakePlaza(stop.restaurant); });
    Object& terrace = root.Add("Terrace");
    terrace.SetLocalPosition(TerracePlace);
    terrace.SetLocalRotation(Euler(0, TerraceHeading));
    Put(terrace, std::string("Restaurant ") + stop.id,
        [&] { return MakeRestaurant(stop.restaurant); });
    AddTitle(site, terrace, {0, 4.25f, -9.4f}, {11, 1.3f});
    for (const float x : {-11.0f, 0.0f, 11.0f})
        PlaceGlow(terrace, *site.lights, {x, 3.6f, -2.5f});
    AddPoleSign(site, {-5, 0, -38.5f}, 90);
    AddGuests(terrace, stop.restaurant.trim);
    Move(Put(root, std::string("Landmark ") + stop.id, [&] { return MakeLandmark(stop.landmark); }),
        {LandmarkPlace.x, 0, LandmarkPlace.y}, -90);
    PlaceGlow(root, *site.lights, {LandmarkPlace.x - 6.5f, 0.6f, LandmarkPlace.y}, {1, 0.45f, 0});
    for (const CorvaRestSite::Slot& slot : site.slots)
        PutBay(root, slot.place, slot.yaw);
    for (int i = 0; i < 9; ++i) {
        Object& car = PlaceParkedCar(root, i * 2 % CarLooks());
        const bool north = i < 4;
        car.SetLocalPosition(north ? float3(-5.5f + i * 2.9f, 0, 32)
                                   : float3(-23, 0, -16 + i % 5 * 3.0f + i / 7 * 9.0f));
        car.SetLocalRotation(Euler(0, (north ? 0 : 90) + (i % 3 ? 180 : 0)));
    }
    PlantGrove(root, Grove::OldTrees, {10, -35}, {36, -35}, 13);
    PlantGrove(root, Grove::RoundTrees, {-44, -36}, {-34, 36}, 8.5f);
    BuildAround(root, stop.around);
    for (const float z : {-21.0f, 2.5f, 25.5f})
        PlaceLamp(root, *site.lights, {6.8f, 0, z}, -90);
    for (const float z : {-13.0f, 5.0f})
        PlaceLamp(root, *site.lights, {20.5f, 0, z}, -90);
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

CorvaSites& PlaceSites(Object& environment, const CarWashLighting& lighting) {
    Object& root = environment.Add("CV_Sites");
    auto& sites = root.Add<CorvaSites>();
    int number = 0;
    for (int theme = 0; theme < std::ssize(Themes); ++theme) {
        auto& site = AddSite<CorvaBranchSite>(
            root, "Branch " + std::to_string(theme), number++, *lighting.nightOnly);
        site.theme = theme;
        site.byTheSea = Themes[theme].neighbours == MakeHarbour;
        site.build = BuildBranch;
    }
    for (const Stop& stop : Stops) {
        auto& site = AddSite<CorvaRestSite>(
            root, std::string("Rest stop ") + stop.id, number++, *lighting.nightOnly);
        PlaceDayLamps(*lighting.dayOnly, {.hall = site.Origin() + TerracePlace,
                                             .heading = TerraceHeading,
                                             .front = 6.8f,
                                             .apart = 11});
        site.stopId = stop.id;
        site.camFocus = {6, 0, 0};
        site.camYaw = 76;
        site.camDist = 50;
        site.camPitch = 14;
        // A few buses stand loosely along the whole row.
        for (const int bay : {1, 2, 4, 5, 7, 8, 0, 3, 6, 9})
            site.slots.push_back({{-1, 0.02f, -19.8f + bay * 4.4f}, 270});
        site.byTheSea = stop.around == Stop::Around::Coast;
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
        CorvaLivery::Apply(
            *bus, stranger, {.uid = look, .plate = CorvaSim::PlateFrom(nullptr, look)});
        return bus;
    };
    return sites;
}
