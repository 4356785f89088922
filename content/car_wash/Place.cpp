#include "content/car_wash/Place.h"

#include "app/promotion/AdsManager.h"
#include "car_wash/forecourt/ChasingBulbs.h"
#include "car_wash/forecourt/PadelGame.h"
#include "car_wash/forecourt/WashSign.h"
#include "content/car_wash/Layout.h"
#include "content/car_wash/Machines.h"
#include "content/car_wash/Pieces.h"
#include "content/cars/Cars.h"
#include "content/grounds/Country.h"
#include "content/grounds/Greenery.h"
#include "content/grounds/Hoarding.h"
#include "content/grounds/Lamps.h"
#include "content/grounds/Words.h"
#include "content/people/People.h"
#include "content/traffic/Cars.h"
#include "engine/drawing/ReflectionProbe.h"
#include "engine/physics/BoxCollider.h"
#include "places/Layers.h"
#include "places/light/SunAndMoon.h"
#include "places/weather/DropPictures.h"
#include "vehicles/lamps/CarLights.h"

namespace {

void AddFountainWater(Object& fountain) {
    Object& spout = fountain.Add("Water");
    spout.SetLocalPosition({0, 1.5f, 0});
    auto& drops = spout.Add<Particles>(SprayDrop(), 260);
    drops.perSecond = 230;
    drops.velocity = {{-0.75f, 3.6f, -0.75f}, {0.75f, 4.6f, 0.75f}};
    drops.life = {0.85f, 1.05f};
    drops.size = {0.04f, 0.08f};
    drops.pull = Particles::Gravity;
    drops.facing = Particles::Facing::Speed;
    drops.streak = 0.05f;
}

class PlaceBuilder {
public:
    PlaceBuilder(Scene& scene, Object& business, PlacedWash& wash)
        : scene(scene), business(business), wash(wash) {
        SetLight();
        AddLamps();
        AddGrounds();
        AddBuildings();
        AddAssets();
        AddSigns();
        AddTrees();
        AddBays();
        AddRoad();
        wash.shown.business = business;
        wash.shown.assets = assets;
        for (const std::string piece : FacilityPieces) {
            MeshRenderer& shown = piece == "Giant bubbles" ? ShowFlat(place, piece, glass)
                                                           : ShowPiece(place, piece);
            // Each bulb would throw a blot on the tables.
            if (piece == "String lights") shown.SetShadows(false, true);
            wash.shown.facility.push_back(shown.Owner());
        }
    }

private:
    void ShowGlass(Object& parent, const std::string& piece) { ShowFlat(parent, piece, glass); }
    MeshRenderer& ShowFlat(Object& parent, const std::string& piece, Ref<Material> material) {
        auto& renderer = parent.Add(piece).Add<MeshRenderer>(Mesh::Named(piece), material);
        renderer.SetShadows(false, true);
        return renderer;
    }

    void SetLight();
    void AddLamps();
    void AddGrounds();
    void AddBuildings();
    void AddAssets();
    void AddPadelGame(Object& court);
    void AddSigns();
    void AddTrees();
    void AddBays();
    void AddRoad();

    Scene& scene;
    Object& business;
    PlacedWash& wash;
    Object &place = wash.place, &assets = wash.assets;
    Ref<Material> solid = Material::Shared("solid", "Solid"),
                  ground = Material::Shared("ground", "Ground", 2500),
                  leaf = Material::Shared("leaf", "Leaves"),
                  glass = Material::Shared("glass", "Glass");
};

void PlaceBuilder::SetLight() {
    wash.lighting = &scene.Add("Lighting").Add<CarWashLighting>();
    AddSunAndMoon(*wash.lighting, wash.lighting->nightSky, 200);
    wash.lighting->sun->area = wash.lighting->moon->area = {{-48, 0, -72}, {52, 10, 42}};
    // From the road one looks at the fronts of the bays: let the sun do so, too.
    wash.lighting->sun->Owner().SetLocalRotation(Euler(43, 22));
    wash.lighting->sun->colour = {1, 0.86f, 0.66f, 1};
    wash.lighting->nightOnly = place.Add("Night");
    wash.lighting->dayOnly = place.Add("Day");
    wash.lighting->Apply(false);
    place.Add("Probe").Add<ReflectionProbe>().Owner().SetLocalPosition({6, 4, -20});
}

// Posts along the lanes, and warm or cold light under each roof.
void PlaceBuilder::AddLamps() {
    struct Post {
        float x, z, heading;
    };
    constexpr Post Posts[] = {{-25.6f, -40, -90}, {-10, -28.2f, 0}, {10, -28.2f, 0},
        {29.8f, -24, 90}, {38.4f, -2, -90}, {10, 24.4f, 180}, {29.8f, -50, 90}};
    Object& lights = *wash.lighting->nightOnly;
    for (const Post& post : Posts)
        PlaceLamp(place, lights, {post.x, 0, post.z}, post.heading);
    PlaceGlow(place, lights, LoungePlace + float3(0.5f, 3.2f, 0));
    PlaceGlow(place, lights, CafePlace + float3(-1, 3, 0));

    constexpr Colour Cold{0.72f, 0.9f, 1, 1};
    constexpr float BayLamp = BayCrown - 0.4f, CourtLamp = 5.5f;
    for (const float3 lamp : {float3(layout::BayX[0], BayLamp, 0), {layout::BayX[1], BayLamp, 0},
             {layout::BayX[2], BayLamp, 0}, PadelPlace + float3(0, CourtLamp, 0)}) {
        AddLight(lights, {.place = lamp,
                             .towards = {0, -1, 0.05f},
                             .colour = Cold,
                             .lumens = 110'000,
                             .innerAngle = 80});
    }
}

void PlaceBuilder::AddGrounds() {
    ShowFlat(place, "Wash ground", ground);
    ShowFlat(place, "Wash paths", ground);
    ShowFlat(place, "Wash marks", solid);
    // Drawn after all that stands or lies on it, so that what is covered costs nothing.
    ShowFlat(place, "Wash fields", Material::Shared("ground", "Fields"));
    const Ref<Material> late = Material::Shared("ground", "Country", 2500);
    ShowFlat(place, "NearCountry", late);
    ShowFlat(place, "FarCountry", late).SetShadows(false, false);
    // Over the wall, towards the forecourt.
    constexpr float BesideRoad = 43;
    place.Add<AdsManager>().pictures = {"Promotion/Boards/company", "Promotion/Boards/driving"};
    PlaceHoarding(place, {-14, 0, BesideRoad}, 180);
    PlaceHoarding(place, {14, 0, BesideRoad}, 0);
    Object& hills = place.Add("Hills");
    hills.SetLocalPosition({-100, -0.15f, -8});
    for (int part = 0; part < HillParts; ++part)
        ShowFlat(hills, HillPart(part), late).SetShadows(false, false);
    ShowPiece(place, "Houses");
}

void PlaceBuilder::AddBuildings() {
    for (const char* piece : {"Wash walls", "Sign frame", "Pylon", "Power line", "Shop row"})
        ShowPiece(place, piece);
    // The stall of the bus company's neighbours has a sister here.
    Object& stall = ShowPiece(place, "Warung").Owner();
    stall.SetLocalPosition({72, 0, -97});
    stall.SetLocalRotation(Euler(0, 180));
    Object& gardens = place.Add("Wash gardens");
    gardens.Add<MeshRenderer>(Mesh::Named("Wash gardens"), std::vector{leaf, solid})
        .SetShadows(false, true);
}

// What the owner builds when he can afford it. Until then there is a fence in its place.
void PlaceBuilder::AddAssets() {
    struct Asset {
        const char *id, *piece;
        float3 at;       // of the piece
        float3 plot{0};  // where its fence stands, from there
    };
    constexpr Asset Assets[] = {
        {"lounge", "Guest lounge", float3(0), LoungePlace},
        {"cafe", "Cafe", float3(0), CafePlace},
        {"garden", "Fountain", FountainPlace},
        {"padel", "Padel court", PadelPlace},
        {"detailing", "Detailing shop", {3, 0, 31}},
        {"barber", "Barber shop", {20, 0, 31}},
        {"workshop", "Service shop", {-15, 0, 31}},
        {"vacuum", "Vacuums", float3(0), {27, 0, -2}},
    };
    for (const Asset& asset : Assets) {
        Object& root = assets.Add(asset.id);
        root.SetLocalPosition(asset.at);
        ShowPiece(root, asset.piece).Owner().name = "Built";
        Object& fence = ShowPiece(root, "Plot to build").Owner();
        fence.name = "Construction";
        fence.SetLocalPosition(asset.plot);
    }
    Object& garden = wash.Built("garden");
    Object& beds = garden.Add("Beds");
    beds.Add<MeshRenderer>(Mesh::Named("Fountain beds"), std::vector{leaf, solid})
        .SetShadows(false, true);
    AddFountainWater(garden);
    AddPadelGame(wash.Built("padel"));
    for (const auto& [id, name] :
        {std::pair{"barber", "BARBERSHOP"}, {"workshop", "BENGKEL"}, {"detailing", "DETAILING"}}) {
        Object& board = wash.Built(id).Add("Sign");
        board.SetLocalPosition(ShopSign);
        board.SetLocalRotation(Euler(0, 180));
        AddWords(board, {"Words", name, {0, 0}, {5, 0.7f}, 6});
    }
    PlaceWashableCar(wash.Built("workshop"), 2, 2).SetLocalPosition(LiftPlace);
    Object& jewel = PlaceWashableCar(wash.Built("detailing"), 7);
    jewel.SetLocalPosition({0.6f, 0.14f, 0});
    jewel.SetLocalRotation(Euler(0, 165));
    // Some clean their cars inside.
    for (const auto& [model, z] : {std::pair{1, -13.05f}, {0, 0.45f}, {1, 4.95f}}) {
        Object& car = PlaceWashableCar(wash.Built("vacuum"), model);
        car.Get<CarLights>()->SetEnabled(false);
        car.SetLocalPosition({27.4f, 0, z});
        car.SetLocalRotation(Euler(0, 90));
    }
}

void PlaceBuilder::AddPadelGame(Object& court) {
    constexpr int Looks[] = {1, 10, 5, 23};
    constexpr float3 Homes[] = {
        {-2.3f, 0.08f, -6}, {2.3f, 0.08f, -5}, {-2.3f, 0.08f, 5}, {2.3f, 0.08f, 6}};
    court.SetLocalRotation(Euler(0, 90));
    ShowGlass(court, "Padel glass");
    auto& game = court.Add<PadelGame>();
    for (size_t i = 0; i < game.players.size(); ++i) {
        Object& player = court.Add("Player");
        player.SetLocalPosition(Homes[i]);
        AddPerson(player, Figures()[size_t(Looks[i])]);
        game.players[i] = player;
        player.Add<PadelRacket>().model = ShowPiece(player, "Padel racket").Owner();
    }
    game.ball = ShowPiece(court, "Padel ball").Owner();
}

void PlaceBuilder::AddSigns() {
    constexpr float Power = 1.7f, South = 180;
    const auto write = [this](WorldText& words, bool stacked) {
        words.Shine(Power);
        auto& sign = words.Owner().Add<WashSign>();
        sign.business = business;
        sign.stacked = stacked;
    };
    auto& bulbs = place.Add("Bulbs").Add<ChasingBulbs>();
    for (const char* group : SignBulbs) {
        MeshRenderer& lit = ShowPiece(bulbs.Owner(), group);
        lit.SetShadows(false, false);
        bulbs.groups.push_back(lit);
    }
    Object& board = place.Add("Sign");
    board.SetLocalPosition(SignPlace);
    board.SetLocalRotation(Euler(0, South));
    write(AddWords(board, {"Words", "", {-0.55f, 0}, SignSize - float2(2.4f, 0.2f), 13}), false);
    for (const float heading : {0.0f, South}) {
        Object& side = place.Add("Sign");
        side.SetLocalPosition(PylonPlace + float3(0, 3.2f, 0));
        side.SetLocalRotation(Euler(0, heading));
        side.SetLocalPosition(side.LocalPosition() + side.Forward() * 0.1f);
        write(AddWords(side, {"Words", "", {0, 0}, {2.5f, 3.6f}, 10}), true);
    }
}

void PlaceBuilder::AddTrees() {
    struct Tree {
        Grove kind;
        float x, z;
    };
    using enum Grove;
    constexpr Tree Trees[] = {{OldTrees, -16, -50}, {RoundTrees, 20, -40}, {Palms, -24, -46},
        {Palms, 28, -31}, {Palms, 28, -55}, {Palms, -10, -55}, {RoundTrees, -9, -48},
        {Palms, -24.5f, 14}, {RoundTrees, -26, 29}, {RoundTrees, -6, 32}, {RoundTrees, 12, 32},
        {Palms, 28, 28}, {OldTrees, -33, 8}, {RoundTrees, -34, -8}, {Palms, 12, 13}, {Palms, 0, 13},
        {OldTrees, 46, -42}, {RoundTrees, 44, -20},
        // On the banks of the fields.
        {Palms, -58, 4}, {Palms, -61, 6.5f}, {RoundTrees, -52, 22}, {Palms, -84, -6},
        {OldTrees, -92, 20}, {RoundTrees, -96, 15}, {Palms, -118, 2}, {Palms, -122, 4}};
    Object& trees = place.Add("Trees");
    for (const Tree& tree : Trees)
        PlantGrove(trees, tree.kind, {tree.x, tree.z}, {tree.x, tree.z}, 5);
    PlantCountry(trees);
}

// Only cameras ask for them.
void AddPosts(Object& bay) {
    for (const float side : {-1.0f, 1.0f}) {
        for (const float z : BayRibs) {
            auto& post = bay.Add("Post").Add<BoxCollider>();
            post.Owner().SetLayer(Layers::Building);
            post.trigger = true;
            post.centre = {side * BayPosts, BayCrown / 2, z};
            post.size = {0.3f, BayCrown, 0.3f};
        }
    }
}

// The first one was always there; the others are bought like all the rest.
void PlaceBuilder::AddBays() {
    for (int bay = 0; bay < VehicleQueueManager::Bays; ++bay) {
        Object& root = (bay == 0 ? place : assets).Add("bay" + std::to_string(bay + 1));
        root.SetLocalPosition({layout::BayX[bay], 0, 0});
        ShowFlat(root, "Bay floor", ground);
        if (bay > 0) ShowPiece(root, "Plot to build").Owner().name = "Construction";
        Object& built = root.Add("Built");
        ShowPiece(built, "Bay frame");
        ShowGlass(built, "Bay glass");
        AddPosts(built);
        wash.machines[size_t(bay)] = &PlaceRollover(built);
        for (MeshRenderer* part :
            wash.machines[size_t(bay)]->carriage->AllBelow<MeshRenderer>(Find::All))
            part->Owner().SetLayer(Layers::WashMachine);
    }
}

void PlaceBuilder::AddRoad() {
    constexpr int Cars = 12;
    Object& root = scene.Add("Traffic");
    wash.traffic = &root.Add<CarWashTraffic>();
    wash.traffic->maxX = 180;
    for (int i = 0; i < Cars; ++i)
        wash.traffic->cars.push_back(PlaceCar(root, i % CarLooks()));
}

}  // namespace

PlacedWash PlaceWash(Scene& scene, Object& business) {
    Object& place = scene.Add("Place");
    PlacedWash wash{place, place.Add("Assets"), place.Add("Owned").Add<WashPlace>()};
    PlaceBuilder(scene, business, wash);
    return wash;
}
