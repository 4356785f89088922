#include "content/train_line/TrainLine.h"

#include "content/nature/Land.h"
#include "content/people/People.h"
#include "content/train_line/Country.h"
#include "content/train_line/Greenery.h"
#include "content/train_line/Line.h"
#include "content/train_line/Signals.h"
#include "content/train_line/Town.h"
#include "content/train_line/Waiting.h"
#include "content/trains/Bridge.h"
#include "content/trains/Crossing.h"
#include "content/trains/Stations.h"
#include "content/trains/Trains.h"
#include "driving/delivery/GameManager.h"
#include "driving/offers/RouteManager.h"
#include "driving/town/hours/DayNightManager.h"
#include "driving/town/level_crossings/PerlintasanCycle.h"
#include "driving/train/LineDriver.h"
#include "driving/train/SpeedLimit.h"
#include "driving/train/TrainCanvas.h"
#include "driving/train/TrainInput.h"
#include "driving/train/TrainRouteManager.h"
#include "engine/base/Preferences.h"
#include "engine/canvas/Canvas.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/drawing/Quality.h"
#include "engine/objects/World.h"
#include "engine/physics/BoxCollider.h"
#include "places/Layers.h"
#include "places/light/ShadowsAhead.h"
#include "places/light/SunAndMoon.h"
#include "vehicles/driving/DriveCamera.h"

namespace {

constexpr int HillParts = 8;

std::string Named(const char* what, int number) {
    return what + (" " + std::to_string(number));
}

MeshRenderer& Show(
    Scene& scene, const std::string& name, const char* shader, const char* material) {
    auto& shown = scene.Add(name).Add<MeshRenderer>(
        Mesh::Named(name), Material::Shared(shader, material));
    if (std::string_view(shader) == "ground") {
        shown.Owner().SetLayer(Layers::Terrain);
        shown.SetShadows(false, true);
    }
    return shown;
}

struct BridgeOn {
    float3 (*way)(float);
    Bridge bridge;
};
constexpr BridgeOn Bridges[] = {{line::At, {line::River, 58}},
    {line::At, {line::RiverBack, 58, true}},
    {line::MillLineAt, {line::MillHalf + line::RiverX, 58}}};

// Near ones show their sleepers. Bridges take the place of the bed, and crossings lie on it.
MeshData MakePiece(const line::Piece& piece, bool near) {
    const Way way = [&, middle = piece.Middle()](float at) { return piece.way(at) - middle; };
    Track track{.near = near, .dam = line::RailHeight};
    const auto isOn = [&](float3 (*other)(float), float at) {
        return at >= piece.from && at < piece.to && other(at) == piece.way(at);
    };
    float from = piece.from;
    for (const BridgeOn& each : Bridges) {
        const Bridge& bridge = each.bridge;
        const float begins = bridge.middle - bridge.length / 2, ends = begins + bridge.length;
        if (ends < piece.from || begins > piece.to || each.way(begins) != piece.way(begins))
            continue;
        if (begins > from) track.Add(way, from, begins);
        from = ends;
        if (isOn(each.way, bridge.middle)) AddBridge(track, way, bridge);
    }
    if (from < piece.to) track.Add(way, from, piece.to);
    if (isOn(line::At, piece.from)) track.AddTelegraph(way, piece.from, piece.to);
    constexpr float RoadWidth = 7.5f;
    for (const float road : {line::Road, line::Road + line::Half}) {
        if (isOn(line::At, road)) track.AddCrossing(way, road, RoadWidth);
    }
    if (isOn(line::MillLineAt, line::MillHalf)) track.AddCrossing(way, line::MillHalf, RoadWidth);
    return WithParts("Track", {&track.steel, &track.bed, &track.wires});
}

void PlaceTrack(Scene& scene) {
    constexpr float Near = 0.5f, Far = 0.002f;  // of the screen's height
    const Ref<Material> solid = Material::Shared("solid", "Solid");
    std::vector materials{solid, Material::Shared("ground", "Ground")};
    if (Quality::Now().antiAliasing > 1) materials.push_back(solid);  // or wires are rows of dots
    for (int i = 0; i < int(line::Pieces().size()); ++i) {
        Object& root = scene.Add(Named("Track", i));
        root.SetPosition(line::Pieces()[i].Middle());
        auto& levels = root.Add<DetailLevels>().levels;
        for (const bool near : {true, false}) {
            auto& look = root.Add(near ? "Near" : "Far")
                             .Add<MeshRenderer>(
                                 Mesh::Named(Named(near ? "Track" : "Track far", i)), materials);
            look.SetShadows(false, true);
            levels.push_back({near ? Near : Far, {&look}});
        }
    }
}

// The rails as the locomotive knows them: from one station's yard to the next, and at the large one
// over either track.
RailPath& AddPath(Scene& scene, const char* name, const Way& way, float from, float to) {
    constexpr float Apart = 4;
    Object& root = scene.Add(name);
    auto& path = root.Add<RailPath>();
    const int steps = int((to - from) / Apart + 0.5f);
    for (int i = 0; i <= steps; ++i) {
        Object& waypoint = root.Add("Waypoint");
        waypoint.SetPosition(way(std::lerp(from, to, float(i) / float(steps))));
        path.waypoints.push_back(waypoint);
    }
    return path;
}

void PlaceRails(Scene& scene) {
    using namespace line;
    constexpr float Start = 150;  // the whole train fits between here and the first station
    // No two stations on one path: then a train goes round to one that lies behind it.
    constexpr float Between = (Stations[0].stop + Stations[1].stop) / 2;
    RailPath& first = AddPath(scene, "Rail 1", At, Start, Between);
    RailPath& second = AddPath(scene, "Rail 2", At, Between, SidingFrom);
    RailPath& main = AddPath(scene, "Rail 3", At, SidingFrom, SidingTo);
    RailPath& siding = AddPath(scene, "Rail 4", SidingAt, SidingFrom, SidingTo);
    RailPath& back = AddPath(scene, "Rail 5", At, SidingTo, Length + Start);
    first.nextPaths = {second};
    second.nextPaths = {main, siding};
    main.nextPaths = siding.nextPaths = {back};
    back.nextPaths = {first};
    scene.Add("Rails").Add<RailPathManager>();
}

DayNightManager& AddHours(Scene& scene) {
    constexpr float Morning = 7.2f;
    auto& lighting = scene.Add("Lighting").Add<CarWashLighting>();
    AddSunAndMoon(lighting, lighting.daySky, 120);
    lighting.moon->colour = {0.62f, 0.74f, 1, 1};
    lighting.moon->castsShadow = true;
    auto& hours = scene.Add("Hours").Add<DayNightManager>(Morning);
    hours.lighting = lighting;
    return hours;
}

Object& PlaceOnLine(Scene& scene, const std::string& name, float metres) {
    Object& object = scene.Add(name);
    object.SetPose(line::At(metres), LookAlong(AheadOn(line::At, metres)));
    return object;
}

constexpr int InYard = 60, OpenLine = 90;  // km/h

void AddSpeedLimit(Scene& scene, float metres, int kmh) {
    Object& sign = PlaceOnLine(scene, "Speed limit", metres);
    auto& gate = sign.Add<BoxCollider>();
    gate.trigger = true;
    gate.centre = {0, 2, 0};
    gate.size = {3, 3, 2};
    sign.Add<SpeedLimitTrigger>().speedLimit = kmh;
}

// Where a city's train sets out and arrives is where its station stands.
void PlaceStations(Scene& scene, const DayNightManager& hours) {
    auto& game = scene.Add("GameManager").Add<GameManager>();
    game.seeAsFarAs = SeeGreeneryAsFarAs;
    auto& signals = scene.Add("Signals").Add<LineSignals>();
    for (const line::Station& station : line::Stations) {
        Object& object = PlaceOnLine(scene, "Station_" + std::string(station.name), station.stop);
        PlaceStation(object, {.large = station.large,
                                 .metresUp = station.metresUp,
                                 .hour = [&hours] { return hours.timeSlider; }});
        PlaceWaiting(object, station.large);
        PlaceShine(object, station.large);
        game.citySpawnPoints.push_back(object);
        for (const float from : {-265.0f, 45.0f})  // before the yard, and behind the platform
            signals.Add(station.stop + from);
        AddSpeedLimit(scene, station.stop - 290, InYard);
        AddSpeedLimit(scene, station.stop + 160, OpenLine);
    }
    scene.Add("Route").Add<TrainRouteManager>();
}

void PlaceCrossings(Scene& scene) {
    for (const float at : {line::Road, line::Road + line::Half})
        PlaceQueue(PlaceCrossing(PlaceOnLine(scene, "Perlintasan", at), {}));

    // On the mill's line a train comes by now and then. It is seen from the other side of the rice.
    Object& mill = scene.Add("Perlintasan of the mill");
    mill.SetPose(line::MillLineAt(line::MillHalf), Euler(0, 90));
    PlaceCrossing(mill, {.straight = line::MillHalf - line::MillShed});
    auto& cycle = *mill.Get<PerlintasanCycle>();
    cycle.activeDistance = 900;
    cycle.intervalRange = {30, 70};
}

// Where the train is filmed from: on the left, where no platform is in the way.
void AddFilmers(Scene& scene) {
    constexpr float Apart = 170, Up = 2.6f;
    constexpr float Aside[] = {7.6f, 15, 10.5f};
    int number = 0;
    for (float at = Apart / 2; at < line::Length; at += Apart) {
        Object& filmer = PlaceOnLine(scene, "Cinematic", at);
        filmer.tag = "Cinematic";
        const float aside = Aside[number++ % std::size(Aside)];
        filmer.SetPosition(filmer.ToWorld({-aside, Up + 0.25f * aside, 0}));
    }
}

const ForSale& ChosenLocomotive() {
    const auto all = AllLocomotives();
    const int chosen = Preferences::GetInt("VehicleID") - FirstLocomotive;
    return all[chosen > 0 && chosen < std::ssize(all) ? chosen : 0];
}

// Whoever has chosen no way drives from one end of the list to the other.
void ChooseWay() {
    constexpr int First = 0, Last = int(std::size(line::Stations)) - 1;
    const int start = Preferences::GetInt("Route_StartIndex"),
              finish = Preferences::GetInt("Route_FinishIndex", -1);
    const auto known = [](int station) { return station >= First && station <= Last; };
    if (known(start) && known(finish) && start != finish &&
        Preferences::GetText("Route_FinishCity") == line::Stations[finish].name)
        return;
    RouteManager way;
    for (size_t i = 0; i < std::size(line::Stations); ++i)
        way.board.cities.push_back({.name = line::Stations[i].name, .toNext = line::ToNext(i)});
    way.incomePerCity = CoinsPerStation;
    way.PayTimes(ChosenLocomotive().pays);
    way.Choose(First, Last);
    way.HandOver(nullptr);
}

Object& PlaceLocomotive(Scene& scene, const char* kind, float metres) {
    Object& train = *Place(kind);
    scene.MoveHere(train);
    train.SetPose(line::At(metres), LookAlong(AheadOn(line::At, metres)));
    return train;
}

// Half a round ahead of the player another train is on its way. He may catch up with it.
Object& PlaceOtherTrain(Scene& scene, float player, const char* kind) {
    Object& train = PlaceLocomotive(scene, kind, player + line::Half);
    train.name = "Other train";
    train.tag = "KAclose";
    train.Remove(*train.Get<TrainInput>());
    train.Get<TrainController>()->goesRound = true;
    if (kind == std::string_view(SteamLocomotive))
        HitchOn(train, {{LuggageVan, 1}, {Coach, 2}});
    else
        HitchOn(train, {{GoodsVan, 2}, {TankCar, 3}, {TimberCar, 2}, {ContainerCar, 2}});
    train.Add<LineDriver>().stations = FindOne<GameManager>()->citySpawnPoints;
    return train;
}

// Answers the eye of who drives it.
Object& PlaceTrain(Scene& scene) {
    AddTrainTemplates();
    const char* kind = ChosenLocomotive().thing;
    const int start = std::clamp(
        Preferences::GetInt("Route_StartIndex"), 0, int(std::size(line::Stations)) - 1);
    const float stands = line::Stations[start].stop;
    Object* train = &PlaceLocomotive(scene, kind, stands);
    HitchOnChosen(*train, kind);
    Object& other = PlaceOtherTrain(scene, stands,
        kind == std::string_view(SteamLocomotive) ? DieselLocomotive : SteamLocomotive);
    train->name = "Train";
    train->tag = "Player";
    FindOne<LineSignals>()->trains = {*train, other};

    auto& eye = scene.Add("Eye").Add<DriveCamera>();
    eye.Owner().tag = "MainCamera";
    eye.vehicle = train;
    // From right behind, a train is little more than the roof of its first coach. While it stands
    // one sees who boards: platforms lie on the right.
    eye.view = {.driver = EyesIn(kind),
        .middle = {0, 2.4f, -2},
        .distance = 25,
        .height = 7.5f,
        .aside = 24,
        .standing = -24,
        .platforms = true};
    eye.pulls = [train = Ref(train->Get<TrainController>())](const Object& car) {
        const auto* coupler = car.Get<TrainCoupler>();
        return coupler && coupler->train == train;
    };
    auto& camera = eye.Owner().GetOrAdd<Camera>();
    camera.farthest = 9000;

    Canvas& canvas = Canvas::Make("TrainCanvas");
    AddTrainCanvas(*canvas.Get<Box>());
    FindOne<SpeedLimitUI>(Find::All)->SetSpeedLimit(InYard);
    return eye.Owner();
}

}  // namespace

std::vector<Asset> TrainLineAssets() {
    std::vector<Asset> assets = TrainAssets();
    for (int part = 0; part < ValleyParts; ++part)
        assets.push_back(MeshAsset(Named("Valley", part), [=] { return MakeValley(part); }));
    for (int part = 0; part < HillParts; ++part) {
        assets.push_back(MeshAsset(Named("Hills", part), [=] {
            return MakeLand({.from = 205,
                .length = 532,
                .volcanoes = {{2100, -2900}, {-1700, 2600}},
                .begins = float(part) / HillParts,
                .ends = float(part + 1) / HillParts});
        }));
    }
    for (int i = 0; i < int(line::Pieces().size()); ++i) {
        for (const bool near : {true, false})
            assets.push_back(MeshAsset(Named(near ? "Track" : "Track far", i),
                [=] { return MakePiece(line::Pieces()[i], near); }));
    }
    assets.push_back(MeshAsset("Villages", MakeVillages));
    assets.push_back(MeshAsset("Mill sheds", MakeMillSheds));
    assets.push_back(MeshAsset("Line road", MakeLineRoad));
    for (const auto& more :
        {StationAssets(), CrossingAssets(), GreeneryAssets(), PeopleAssets(), LineTownAssets()})
        std::ranges::copy(more, std::back_inserter(assets));
    assets.push_back(Material::Grain());
    for (const char* sky : {"day", "morning", "evening", "night"})
        assets.push_back(SkyAsset(sky));
    return assets;
}

void BuildTrainLine(Scene& scene) {
    ChooseWay();
    constexpr float HillsLarger = 2.6f, HillsDown = -7;
    for (int part = 0; part < ValleyParts; ++part)
        Show(scene, Named("Valley", part), "ground", "Ground");
    for (int part = 0; part < HillParts; ++part) {
        Object& hills = Show(scene, Named("Hills", part), "ground", "Ground").Owner();
        hills.SetScale(float3(HillsLarger));
        hills.SetPosition({0, HillsDown, 0});
    }
    Show(scene, "Line road", "ground", "Ground");
    Show(scene, "Villages", "solid", "Solid");
    Show(scene, "Mill sheds", "solid", "Solid");
    PlaceTrack(scene);
    PlaceRails(scene);
    PlaceGreenery(scene);
    PlaceLineTown(scene);
    const DayNightManager& hours = AddHours(scene);
    PlaceStations(scene, hours);
    PlaceCrossings(scene);
    AddFilmers(scene);
    auto& shadows = PlaceTrain(scene).Add<ShadowsAhead>();
    shadows.lights = {hours.lighting->sun, hours.lighting->moon};
    shadows.length = shadows.width = 120;  // a train is long
}
