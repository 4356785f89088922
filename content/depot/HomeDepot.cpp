#include "content/depot/HomeDepot.h"

#include "app/promotion/AdsManager.h"
#include "bus_company/bodywork/BusDress.h"
#include "bus_company/depot/BusSounds.h"
#include "bus_company/depot/BusWash.h"
#include "bus_company/depot/CompanyMusic.h"
#include "bus_company/depot/CorvaCabinPeople.h"
#include "bus_company/depot/CorvaCamera.h"
#include "bus_company/depot/CorvaDiecastShelf.h"
#include "bus_company/depot/CorvaGarage3D.h"
#include "bus_company/depot/CorvaLevelVariant.h"
#include "bus_company/depot/ExhaustSmoke.h"
#include "bus_company/depot/NearOnly.h"
#include "bus_company/depot/passengers/CorvaAutoDoor.h"
#include "bus_company/depot/passengers/CorvaPassengerLife.h"
#include "bus_company/garage/showroom/CorvaGarasi.h"
#include "bus_company/screens/map/MapPicture.h"
#include "bus_company/shell/CorvaSimHost.h"
#include "content/buses/BusMods.h"
#include "content/buses/BusShape.h"
#include "content/buses/Buses.h"
#include "content/depot/Greenery.h"
#include "content/depot/Lamps.h"
#include "content/depot/Pieces.h"
#include "content/depot/PlatformPeople.h"
#include "content/depot/Signs.h"
#include "content/depot/sites/Sites.h"
#include "content/grounds/Country.h"
#include "content/grounds/Greenery.h"
#include "content/grounds/Hoarding.h"
#include "content/people/Belongings.h"
#include "content/people/People.h"
#include "content/traffic/Cars.h"
#include "engine/base/Preferences.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/ReflectionProbe.h"
#include "engine/physics/BoxCollider.h"
#include "engine/sound/SoundSource.h"
#include "places/ground/SolidGround.h"
#include "places/light/PassingHours.h"
#include "places/light/SunAndMoon.h"
#include "places/traffic/CarWashTraffic.h"
#include "places/traffic/CorvaRoadTraffic.h"
#include "places/weather/CorvaRain.h"
#include "places/weather/DropPictures.h"

namespace {

using Garage = CorvaGarage3D;

constexpr int LastLevel = CorvaLevelVariant::Last;
constexpr const char* Ambience = "Sounds/YardAmbience";

// What stands in the yard, from one garage level to another.
struct Built {
    const char* piece;
    int from, to = LastLevel;
};
constexpr Built Buildings[] = {
    {"Lounge", 0},
    {"Platform", 0},
    {"Parked", 0},
    {"FuelStop", 0},
    {"FirstOffice", 0, 0},
    {"Shelters", 0, 0},
    {"Fence", 0, 0},
    {"Clutter", 0, 0},
    {"Warung", 0, 2},
    {"CityTerminal", 1, 2},
    {"Canopy", 1},
    {"Walls", 1},
    {"Markings", 2},
    {"GrandTerminal", 3},
    {"Workshop", 3},
    {"Gate", 3},
    {"Banners", 4},
};

// Puts the pieces where they belong, and tells the depot of them.
class DepotBuilder {
public:
    explicit DepotBuilder(Scene& scene) : scene(scene), garage(scene.Add("Depot").Add<Garage>()) {
        garage.Owner().Add<YardSounds>();
        garage.Owner().Add<ExhaustSmoke>();
        garage.Owner().Add<CorvaCabinPeople>().bodies = PassengerTemplates();
        garage.busRoot = scene.Add("CV_Buses");
        for (size_t i = 0; i < garage.levelGroups.size(); ++i)
            garage.levelGroups[i] = environment.Add("Level " + std::to_string(i));
        AddLight();
        AddGrounds();
        AddCountry();
        AddBuildings();
        AddTerminalDoor();
        AddMiniatures();
        AddGates();
        AddWashes();
        PlaceShed(*garage.levelGroups[3]);
        AddBays();
        AddCamera();
        AddAmbience();
        PlantYard(garage.levelGroups);
        AddRain();
        AddTraffic();
        AddSites();
        AddPassengers();
        environment.Add<SolidGround>().SetEnabled(false);  // until somebody walks there
    }

private:
    MeshRenderer& Show(
        Object& parent, const std::string& piece, std::vector<Ref<Material>> materials) {
        return parent.Add(piece).Add<MeshRenderer>(Mesh::Named(piece), std::move(materials));
    }
    MeshRenderer& Show(Object& parent, const std::string& piece) {
        return Show(parent, piece, {solid, glass});
    }
    MeshRenderer& ShowFlat(Object& parent, const std::string& piece, Ref<Material> material) {
        auto& renderer = Show(parent, piece, {material});
        renderer.SetShadows(false, true);  // its own would be as large as the yard
        return renderer;
    }
    // A new parent for what is there only from one garage level to another.
    static Object& Variant(Object& parent, int from, int to) {
        auto& variant = parent.Add("Variant").Add<CorvaLevelVariant>();
        variant.minLevel = from;
        variant.maxLevel = to;
        return variant.Owner();
    }

    void AddLight();
    void AddGrounds();
    void AddCountry();
    void AddBuildings();
    void AddTerminalDoor();
    void AddMiniatures();
    void AddGates();
    void AddWashes();
    void AddBays();
    void AddCamera();
    void AddAmbience();
    void AddRain();
    void AddTraffic();
    void AddSites();
    void AddPassengers();

    Scene& scene;
    Garage& garage;
    Object& environment = scene.Add("CV_Environment");
    Ref<Object> landscape;
    static constexpr float3 ProbePlace{-54, 5, 17};  // over the lane: no crown of a tree near it
    Ref<ReflectionProbe> probe;
    Ref<Material> solid = Material::Shared("solid", "Solid"),
                  ground = Material::Shared("ground", "Ground", 2500),
                  leaf = Material::Shared("leaf", "Leaves"),
                  glass = Material::Shared("glass", "Glass");
};

void DepotBuilder::AddLight() {
    auto& lighting = scene.Add("Lighting").Add<CarWashLighting>();
    AddSunAndMoon(lighting, lighting.nightSky, 200);
    lighting.sun->area = lighting.moon->area = {{-238, 0, -72}, {52, 12, 56}};
    lighting.nightOnly = environment.Add("Night");
    PlaceLamps(*lighting.nightOnly, garage.levelGroups);
    lighting.dayOnly = environment.Add("Day");
    PlaceDayLamps(*lighting.dayOnly,
        {.hall = {-40, 0, -30.5f}, .heading = -90, .front = 4.4f, .apart = 5.5f});  // of tickets
    garage.lighting = lighting;

    auto& hours = lighting.Owner().Add<PassingHours>();
    hours.lighting = lighting;
    hours.hour = [] { return CorvaSim::I ? CorvaSim::I->S.MinuteOfDay() / 60 : 12; };

    probe = environment.Add("Probe").Add<ReflectionProbe>();
    probe->Owner().SetLocalPosition(ProbePlace);
}

void DepotBuilder::AddGrounds() {
    constexpr int NewYardFrom = 2, NewAnnexFrom = 3;
    Object &yard = environment.Add("CV_Yard"),
           &annex = environment.Add("CV_Annex").Add("CV_AnnexYard");
    ShowFlat(Variant(yard, 0, NewYardFrom - 1), "OldYard", ground);
    ShowFlat(Variant(yard, NewYardFrom, LastLevel), "NewYard", ground);
    ShowFlat(Variant(annex, 0, NewAnnexFrom - 1), "OldAnnex", ground);
    ShowFlat(Variant(annex, NewAnnexFrom, LastLevel), "NewAnnex", ground);
    ShowFlat(environment, "Paths", ground);
}

void DepotBuilder::AddCountry() {
    // Drawn after all that stands before it, so that what is covered costs nothing.
    const Ref<Material> late = Material::Shared("ground", "Country", 2500);
    landscape = environment.Add("Landscape");
    ShowFlat(*landscape, "NearCountry", late);
    // The sun's shadows would grow coarse if they had to reach over all the rest.
    ShowFlat(*landscape, "FarCountry", late).SetShadows(false, false);
    Object& hills = landscape->Add("Hills");
    hills.SetLocalPosition({-100, -0.15f, -8});
    for (int part = 0; part < HillParts; ++part)
        ShowFlat(hills, HillPart(part), late).SetShadows(false, false);
    Show(*landscape, "Houses");
    // Between the fence and the road behind the yard, where the first view of the yard has them.
    constexpr float West = -90, BesideRoad = 41.2f;
    environment.Add<AdsManager>().pictures = {
        "Promotion/Boards/driving", "Promotion/Boards/car_wash"};
    PlaceHoarding(environment, {-55, 0, BesideRoad}, West);
    PlaceHoarding(environment, {-34.5f, 0, BesideRoad}, -West);
    PlantCountry(landscape->Add("Country"));
}

// The country goes with the player to whatever place he looks at: nobody sees both at once.
void DepotBuilder::AddSites() {
    static constexpr float3 BesideRoad{12, 0, 17};  // so their road runs where the one at home does
    CorvaSites& sites = PlaceSites(environment, *garage.lighting);
    sites.covered = [] { return CorvaGarasi::IsOpen; };
    const Bounds home = garage.lighting->sun->area;
    sites.bringCountry = [home, landscape = landscape, probe = probe, lighting = garage.lighting](
                             const BusSite* site) {
        const float3 place = site ? site->Origin() : float3(0);
        landscape->SetLocalPosition(site ? place + BesideRoad : float3(0));
        landscape->Child("Country/East")->SetActive(!site || !site->byTheSea);
        lighting->sun->area = lighting->moon->area = site ? Bounds{place + float3(-70, 0, -60),
                                                                place + float3(75, 14, 56)}
                                                          : home;
        // What buses mirror is there, too, seen from a spot that is free everywhere.
        probe->Owner().SetLocalPosition(site ? place + float3(20, 5, 17.5f) : ProbePlace);
        probe->DrawAgain();
    };
}

void DepotBuilder::AddBuildings() {
    for (const Built& each : Buildings) {
        const bool stays = each.to == LastLevel;
        Show(stays ? *garage.levelGroups[each.from] : Variant(environment, each.from, each.to),
            each.piece);
    }
    for (const Sign& sign : Signs())
        PlaceSign(Variant(environment, sign.minLevel, sign.maxLevel), sign);
    Show(*garage.levelGroups[1], "Gardens", {leaf, solid}).SetShadows(false, true);
    Show(*garage.levelGroups[3], "Park", {leaf, solid}).SetShadows(false, true);
    Object& office = Show(*garage.levelGroups[3], "Office").Owner();
    office.SetLocalPosition({8, 0, -29});
    office.SetLocalRotation(Euler(0, 180));

    garage.futureSite = environment.Add("FutureSite");
    Show(*garage.futureSite, "BuildingSite");
    garage.closedGroup = environment.Add("Closed");
    Show(*garage.closedGroup, "Barrier");
}

void DepotBuilder::AddTerminalDoor() {
    environment.Add("CV_TerminalLounge").SetLocalPosition({-38.9f, 0, -30.5f});
    PlaceDepartureBoard(environment);
    Object& door = environment.Add("TerminalDoor");
    door.SetLocalPosition({-35.05f, 0.04f, -30.5f});  // its leaves part inside the wall
    for (int side : {-1, 1}) {
        Object& leaf = Show(door, "DoorLeaf").Owner();
        leaf.name = side < 0 ? "LeafA" : "LeafB";
        leaf.SetLocalPosition({0, 0, side * 0.725f});
    }
    auto& opener = door.Add<CorvaAutoDoor>();
    opener.leafA = door.Child("LeafA");
    opener.leafB = door.Child("LeafB");
}

// Beside the ticket counter, where passengers wait.
void DepotBuilder::AddMiniatures() {
    constexpr const char* Models[][3] = {
        {"economy", "medium", "micro"}, {"exec", "sleeper", "qy1"}, {"dd", "zt5dd", "vantorak"}};
    constexpr float Apart = 0.72f, Length = 0.62f, East = 90;
    Object& showcase = Show(environment, "Showcase").Owner();
    showcase.SetLocalPosition({-43.3f, 0.04f, -38});
    showcase.SetLocalRotation(Euler(0, East));
    showcase.Add<NearOnly>(22);
    auto& shelf = showcase.Add<CorvaDiecastShelf>();
    for (int board = 0; board < 3; ++board) {
        for (int i = 0; i < 3; ++i) {
            Object& place = showcase.Add("Place");
            place.SetLocalPosition({(i - 1) * Apart, ShowcaseBoards[board], 0.19f});
            place.SetLocalRotation(Euler(0, East));
            shelf.slots.push_back({.at = place, .model = Models[board][i], .length = Length});
        }
    }
}

// Each has an arm across the lane of buses; those who walk pass beside it.
void DepotBuilder::AddGates() {
    struct Gate {
        float3 place;  // of the arm's post
        float heading;
        Leg::Exit exit;
    };
    constexpr Gate Gates[] = {
        {{-27, 0, -51.5f}, 180, Leg::Exit::None},
        {{31.1f, 0, -51.5f}, 0, Leg::Exit::Front},
        {{31.6f, 0, 34}, 0, Leg::Exit::Back},
    };
    Object& group = *garage.levelGroups[2];
    for (const Gate& gate : Gates) {
        Object& post = Show(group, "GatePost").Owner();
        post.SetLocalPosition(gate.place);
        post.SetLocalRotation(Euler(0, gate.heading));
        Object& arm = Show(post, "GateArm").Owner();
        arm.SetLocalPosition({0, GateArmHeight, 0});
        auto& lifts = arm.Add<GateArm>();
        lifts.exit = gate.exit;
        garage.gateArms.push_back(lifts);
    }
    for (const float3 place : {float3(-23.8f, 0, -50), float3(28.2f, 0, -50)})
        Show(group, "GuardPost").Owner().SetLocalPosition(place);
}

// From the pipes on both sides, onto whoever drives through.
void AddWater(Object& spray) {
    constexpr float Height = 2.4f, FromMiddle = 2.6f, Length = 7;
    for (int side : {-1, 1}) {
        Object& pipe = spray.Add("Pipe");
        pipe.SetLocalPosition({side * FromMiddle, Height, 0});
        const auto add = [&](const char* name, Ref<Material> material, size_t most) -> Particles& {
            auto& jet = pipe.Add(name).Add<Particles>(material, most);
            jet.box = {0.1f, 2.6f, Length};
            jet.turned = true;
            return jet;
        };
        Particles& drops = add("Drops", SprayDrop(), 600);
        drops.perSecond = 900;
        drops.velocity = {{-side * 3.5f, 0.4f, -0.6f}, {-side * 2.0f, 2.2f, 0.6f}};
        drops.life = {0.3f, 0.5f};
        drops.size = {0.04f, 0.09f};
        drops.pull = Particles::Gravity;
        drops.facing = Particles::Facing::Speed;
        drops.streak = 0.06f;

        Particles& mist = add("Mist", SprayMist(), 160);
        mist.perSecond = 70;
        mist.velocity = {{-side * 0.25f, -0.2f, -0.4f}, {side * 0.1f, 0.6f, 0.4f}};
        mist.life = {1.2f, 2.4f};
        mist.size = {1.2f, 2.4f};
        mist.moments = {{{0, 0.5f, {1, 1, 1, 0}}, {0.2f, 0.7f, {1, 1, 1, 2.2f}},
            {1, 1.2f, {1, 1, 1, 0}}, {1, 1.2f, {1, 1, 1, 0}}}};
    }
}

void DepotBuilder::AddWashes() {
    constexpr float WashX = -82;
    struct Part {
        const char *name, *piece;
        float3 place;
        float roll = 0;
    };
    constexpr Part Parts[] = {
        {"BrushL", "WashBrush", {-2.1f, 2.2f, 1.2f}},
        {"BrushR", "WashBrush", {2.1f, 2.2f, 1.2f}},
        {"BrushTop", "TopWashBrush", {0, 4.7f, -1.4f}, 90},
        {"LampRed", "RedLamp", {-0.5f, 4.85f, 3.95f}},
        {"LampGreen", "GreenLamp", {0.5f, 4.85f, 3.95f}},
    };
    for (float lane : {Garage::LoopZ, Garage::Lane2Z}) {
        Object& wash = garage.levelGroups[2]->Add("CV_BusWashAuto");
        wash.SetLocalPosition({WashX, 0, lane});
        wash.SetLocalRotation(Euler(0, -90));
        AddWater(wash.Add("BusWashSpray"));
        Object& gantry = wash.Add("BusWashGantry");
        Show(gantry, "WashFrame");
        for (const Part& part : Parts) {
            Object& object = Show(gantry, part.piece).Owner();
            object.name = part.name;
            object.SetLocalPosition(part.place);
            object.SetLocalRotation(Euler(0, 0, part.roll));
        }
        wash.Add<BusWash>();
    }
}

void DepotBuilder::AddBays() {
    Object& bays = environment.Add("Bays");
    for (int p = 0; p < std::ssize(garage.bayMarks); ++p) {
        const float3 place = Garage::PhysSlotPos(p);
        Object& mark = ShowFlat(bays, "Bay", ground).Owner();
        mark.SetLocalPosition({place.x, 0.01f, place.z});
        mark.SetLocalRotation(Euler(0, Garage::PhysRowA(p) ? 0 : 180));
        garage.bayMarks[p] = mark;

        constexpr float Seen = -125, Paved = -36;  // beyond that it is asphalt from the beginning
        if (place.x < Seen || place.x > Paved) continue;
        Object& wild = Show(bays, p % 3 ? "TallGrass" : "Thicket", {leaf, solid}).Owner();
        wild.SetLocalPosition({place.x, 0, place.z});
        wild.SetLocalRotation(Euler(0, p % 2 ? 0 : 180));
        garage.wildBays[p] = wild;
    }
}

// At home it looks over the first buses at the terminal and the company's name.
void DepotBuilder::AddCamera() {
    Object& eye = scene.Add("Main camera");
    eye.tag = "MainCamera";
    auto& camera = eye.Add<Camera>();
    camera.fieldOfView = 38;
    camera.farthest = 6000;  // up to the volcano
    eye.Add<SoundListener>();
    auto& view = eye.Add<CorvaCamera>();
    view.home = {.focus = {-53, 0, 18}, .yaw = 117, .dist = 60};
    view.maxDist = 150;
}

// Doves, sparrows, wind in the leaves and music, as loud as the settings say.
void DepotBuilder::AddAmbience() {
    auto& source = scene.Add("CV_Ambience").Add<SoundSource>();
    source.sound = Sound::Packaged(Ambience);
    source.loop = true;
    source.volume = 0.5f;
    garage.Get<YardSounds>()->ambience = source;
    CompanyMusic::Add(scene);
}

void DepotBuilder::AddRain() {
    auto& rain = scene.Add("CorvaRain").Add<CorvaRain>();
    rain.vehicles = garage.busRoot;
    rain.covered = [] { return CorvaGarasi::IsOpen; };
    rain.today = [] { return CorvaSim::I ? std::optional(CorvaSim::I->Now()) : std::nullopt; };
}

// Both roads have cars on both lanes.
void DepotBuilder::AddTraffic() {
    constexpr int FrontCars = 14, BackCars = 6;
    constexpr float BackEndX = 300, OtherLane = 3.6f;
    Object& cars = scene.Add("Traffic");
    int look = 0;
    const auto next = [&] { return Ref(PlaceCar(cars, look++ % CarLooks())); };

    auto& front = cars.Add<CarWashTraffic>();
    front.maxX = 210;
    for (int i = 0; i < FrontCars; ++i)
        front.cars.push_back(next());

    auto& back = cars.Add<CorvaRoadTraffic>();
    constexpr float Z = Garage::BackRoadZ, Ground = Garage::Ground;
    // Buses turn left out of the gate, and so towards the west.
    back.lanes = {{{BackEndX, Ground, Z}, {-BackEndX, Ground, Z}},
        {{-BackEndX, Ground, Z + OtherLane}, {BackEndX, Ground, Z + OtherLane}}};
    for (int i = 0; i < BackCars; ++i)
        back.cars.push_back({next(), i % 2});
}

// People walk on what is higher than the yard.
void DepotBuilder::AddPassengers() {
    for (const Bounds& ground : RaisedGrounds()) {
        auto& box = environment.Add("Raised ground").Add<BoxCollider>();
        box.centre = ground.Centre();
        box.size = ground.Size();
    }
    Object& people = scene.Add("Passengers");
    AddLuggage(people);
    people.Add<CorvaPassengerLife>().bodies = PassengerTemplates();
}

}  // namespace

std::vector<Asset> HomeDepotAssets() {
    AddBusTemplates();
    AddPeopleTemplates();
    std::vector<std::string> models;
    for (const BusShape& bus : BusShapes())
        models.emplace_back(bus.id);
    std::vector<Asset> assets = BusAssets(models, Liveries::None);
    for (std::vector<Asset> more : {PieceAssets(), BoardAssets(), PlantAssets(), PeopleAssets(),
             TrafficAssets(), YardSounds::Assets(), CompanyMusic::Assets(),
             map_picture::Assets()})
        std::ranges::move(more, std::back_inserter(assets));
    for (const char* sky : {"morning", "day", "evening", "night", "rain"})
        assets.push_back(SkyAsset(sky));
    assets.push_back(SoundAsset(Ambience));
    assets.push_back(Material::Grain());
    return assets;
}

void BuildHomeDepot(Scene& scene) {
    CorvaSim::Ports.ModKeys = ModKeys;
    JoinCompany(CorvaSim::Ports);
    scene.Add("CorvaSim").Add<CorvaSimHost>();
    DepotBuilder{scene};
    constexpr int Usual = 24, Most = 200;
    const int people = Preferences::GetInt("PlatformPeople", Usual);
    PlacePlatformPeople(scene, people >= 0 && people <= Most ? people : Usual);
}
