/*
 * Puts the hand wash together as one tree of objects below a given place and links its parts to
 * each other. PlaceHandsOnBay runs a BayBuilder, whose steps create the rack, job manager, worker
 * and tools that later steps refer to, and returns the visit with its camera and display, both
 * still switched off. The job manager is where it all meets: stages, reward, way points, worker,
 * car pool, camera director and display. HandsOnBayAssets lists the meshes and sounds that the
 * building asks for by name, so they have to exist by then.
 */
#include "content/car_wash/by_hand/HandsOnBay.h"

#include "app/wallet/CurrencyManager.h"
#include "app/wallet/WalletScreen.h"
#include "car_wash/by_hand/RollerDoor.h"
#include "car_wash/by_hand/VehicleWetnessController.h"
#include "car_wash/by_hand/WaterHose.h"
#include "content/car_wash/by_hand/Pieces.h"
#include "content/car_wash/by_hand/Washer.h"
#include "content/cars/Cars.h"
#include "content/grounds/Lamps.h"
#include "content/grounds/Words.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/MeshCollider.h"
#include "engine/sound/PlacedSound.h"
#include "places/light/NightOnly.h"
#include "places/weather/DropPictures.h"

namespace {

using Tool = WashToolController::Tool;

// Each name serves twice, in AddLoop for the source and in HandsOnBayAssets for the asset, and
// both have to agree.
constexpr char Water[] = "Corva/Audio/Weather/RainLoop", Sponge[] = "Sounds/HandSponge",
               Cloth[] = "Sounds/HandCloth";
constexpr float InGarage = 2.9f;  // behind its door

// Used once and dropped: the constructor does all the work, and what it creates belongs to the
// tree below place. The pointers only link one step to the next and are null until the step that
// sets them has run.
class BayBuilder {
public:
    explicit BayBuilder(Object& place) : place(place) {
        // The order matters. AddBuildings sets the rack for AddTools and AddEye, AddJobs sets jobs
        // for the worker, cars, doors and eye, and AddWorker sets tools for AddTools and AddHose.
        AddBuildings();
        AddLamps();
        AddJobs();
        AddWorker();
        AddTools();
        AddHose();
        AddCars();
        AddDoors();
        AddEye();
    }
    BayVisit* visit = nullptr;

private:
    // The piece names both the new object and its mesh, so it has to be one of the names in
    // HandsOnPieceAssets.
    MeshRenderer& Show(Object& parent, const char* piece) {
        return parent.Add(piece).Add<MeshRenderer>(
            Mesh::Named(piece), Material::Shared("solid", "Solid"));
    }
    Ref<Object> Point(const char* name, float3 at) {
        Object& point = place.Add(name);
        point.SetLocalPosition(at);
        return point;
    }

    void AddBuildings();
    void AddLamps();
    void AddJobs();
    void AddWorker();
    void AddTools();
    Object& AddTool(Tool tool, const char* piece, float3 socket, float3 hangs);
    void AddJet(Object& lance, Tool tool, float3 nozzle);
    SoundSource& AddLoop(Object& at, const char* sound, float volume, float pitch);
    void AddHose();
    void AddCars();
    void AddDoors();
    void AddEye();

    Object& place;
    CarWashJobManager* jobs = nullptr;
    Object* worker = nullptr;
    WashToolController* tools = nullptr;
    Object* rack = nullptr;
};

void BayBuilder::AddBuildings() {
    Object& floor = place.Add("Floor");
    floor
        .Add<MeshRenderer>(
            Mesh::Named("Hand wash floor"), Material::Shared("ground", "Ground", 2500))
        .SetShadows(false, true);
    Show(place, "Pavilion");
    rack = &Show(place, "Tool rack").Owner();
    rack->SetLocalPosition(RackPlace);
    for (const float heading : {0.0f, 180.0f}) {
        Object& board = place.Add("Sign");
        board.SetLocalRotation(Euler(0, heading + 90));
        // Turning the offset along with the board puts the two signs on opposite sides. The edge
        // of the roof reaches 0.59 m past the posts, so at 0.6 the words lie 1 cm in front of it.
        board.SetLocalPosition(
            board.LocalRotation() * float3(0, PavilionHeight + 0.11f, PavilionPosts + 0.6f));
        AddWords(board, {"Words", "CUCI TANGAN", {0, 0}, {6, 0.3f}, 3}).Shine(1.2f);
    }
}

// Two lamps under the roof.
void BayBuilder::AddLamps() {
    Object& lamps = place.Add("Lamps");
    place.Add<NightOnly>().objects = {lamps};
    for (const float z : {-2.1f, 2.1f}) {
        AddLight(lamps, {.place = {0, PavilionHeight - 0.3f, z},
                            .towards = {0, -1, 0.05f},
                            .colour = {1, 0.88f, 0.7f, 1},
                            .lumens = 30'000,
                            .innerAngle = 80,
                            .outerAngle = 160,
                            .reach = 11});
    }
}

void BayBuilder::AddJobs() {
    // A mode that begins with another scene brings the player's coins along.
    if (!CurrencyManager::Instance) BuildWallet();
    jobs = &place.Add<CarWashJobManager>();
    jobs->stages = place.Add<WashStageController>();
    // He is thorough: no patch is left that one could see.
    jobs->stages->preWashDone = 0.86f;
    jobs->stages->foamDone = 0.86f;
    jobs->stages->scrubDone = 0.995f;
    jobs->stages->rinseDone = 0.998f;
    jobs->stages->dryDone = 0.96f;
    jobs->stages->polishDone = 0.82f;
    // These four add up to 425 seconds, which leaves 175 of the ten target minutes for the other
    // stages and the ways between.
    jobs->stages->foamTime = 70;
    jobs->stages->scrubTime = 130;
    jobs->stages->rinseTime = 95;
    jobs->stages->dryTime = 130;
    jobs->reward = place.Add<CarWashRewardManager>();
    jobs->reward->targetMinutes = 10;
    // Cars pass straight along z: out of one garage, a stop in the middle, and into the other.
    // Both ends lie equally far behind their doors.
    jobs->entryPoint = Point("Entry", {0, 0, -GaragesFrom - InGarage});
    jobs->bayPoint = Point("Bay", {0, 0, 0});
    jobs->exitPoint = Point("Exit", {0, 0, GaragesFrom + InGarage});
    jobs->workerHome = Point("Home", {2.5f, 0, -3.7f});
}

void BayBuilder::AddWorker() {
    worker = &place.Add("Worker");
    // He and his home are both children of place, so the local position can be taken over as it
    // is.
    worker->SetLocalPosition(jobs->workerHome->LocalPosition());
    worker->SetLocalRotation(Euler(0, -50));
    AddWasher(*worker);
    tools = &worker->Add<WashToolController>();
    auto& moves = worker->Add<WorkerAnimationController>();
    moves.handSurfaceOffset = 0.042f;
    auto& mind = worker->Add<WorkerAIController>();
    mind.animCtl = moves;
    mind.tools = tools;
    mind.walkSpeed = 1.5f;
    mind.turnSpeed = 400;
    // As long as the longest times in AddJobs, those for scrubbing and drying.
    mind.stageTimeout = 130;
    jobs->worker = mind;
}

// Hangs a model on a hook of its own at the rack and enters both in the list of tools. Callers
// complete the entry through tools.back(), so nothing else may be appended in between.
Object& BayBuilder::AddTool(Tool tool, const char* piece, float3 socket, float3 hangs) {
    Object& hook = rack->Add("Socket");
    hook.SetLocalPosition(socket);
    hook.SetLocalRotation(Euler(hangs.x, hangs.y, hangs.z));
    Object& model = Show(hook, piece).Owner();
    tools->tools.push_back({.tool = tool, .model = model, .socket = hook});
    return model;
}

void BayBuilder::AddTools() {
    // A quarter turn about x points the barrel, which runs along z, to the ground.
    constexpr float3 NozzleDown{90, 0, 0};
    // A pistol grip lies in the fist with its barrel along the forearm.
    constexpr float3 InFist{0, -0.032f, 0.078f}, TurnInFist{0, 0, 90};
    // Only the first row spells out std::tuple; the braces of the second take their type from it.
    for (const auto& [tool, piece, x, nozzle] :
        {std::tuple{Tool::PressureLance, "Pressure lance", -0.75f, LanceNozzle},
            {Tool::FoamLance, "Foam lance", -0.4f, FoamNozzle}}) {
        Object& lance = AddTool(tool, piece, {x, RackHeight + 0.04f, 0.06f}, NozzleDown);
        AddJet(lance, tool, nozzle);
        // Good for this round only: the next AddTool appends to the list and may move its entries.
        auto& entry = tools->tools.back();
        entry.gripPos = InFist;
        entry.gripEuler = TurnInFist;
        // Needs AddJet to have run. The foam lance carries a FoamController, which is found here
        // as the WaterSprayController that it derives from.
        entry.spray = lance.Get<WaterSprayController>();
        entry.leftHandGrip = lance.Add("Front grip");
        entry.leftHandGrip->SetLocalPosition(LanceFront);
    }
    for (const auto& [tool, piece, place, sound] :
        {std::tuple{Tool::Sponge, "Sponge", float3(0, RackHeight + 0.02f, -0.1f), Sponge},
            {Tool::Microfiber, "Cloth", {0.27f, RackHeight + 0.02f, -0.12f}, Cloth}}) {
        Object& model = AddTool(tool, piece, place, float3(0));
        // These two have no spray to carry a sound, so the loop belongs to the entry itself.
        tools->tools.back().rubs = AddLoop(model, sound, 0.8f, 1);
    }
}

// Sets a source up without starting it; callers link it to the tool or spray that it belongs to.
SoundSource& BayBuilder::AddLoop(Object& at, const char* sound, float volume, float pitch) {
    SoundSource& source = AddSound(at, Sound::Packaged(sound), 4);
    source.loop = true;
    source.volume = volume;
    source.pitch = pitch;
    return source;
}

// most should cover the rate times the longest life: the water jet needs 1600 * 0.16 = 256 of its
// 420. Raise it along with either of them. A rate of 0, as in AddDrips, gives no drops until the
// rate is changed.
Particles& AddDrops(Object& at, size_t most, float perSecond, Particles::Range<float3> velocity,
    Particles::Range<float> life, Particles::Range<float> size) {
    auto& drops = at.Add<Particles>(SprayDrop(), most);
    drops.perSecond = perSecond;
    drops.turned = true;
    drops.velocity = velocity;
    drops.life = life;
    drops.size = size;
    drops.pull = Particles::Gravity;
    drops.facing = Particles::Facing::Speed;
    return drops;
}

Particles& AddMist(Object& at, float perSecond, float speed) {
    auto& mist = at.Add<Particles>(SprayMist(), 40);
    mist.perSecond = perSecond;
    mist.turned = true;
    mist.velocity = {{-0.3f, -0.2f, 0.3f * speed}, {0.3f, 0.4f, speed}};
    mist.life = {0.5f, 0.9f};
    mist.size = {0.25f, 0.45f};
    mist.drag = 1.5f;
    // Each puff grows from 0.4 to 2 while its alpha falls to 0, so it thins out instead of popping
    // away. The last entry repeats the one before it, as both stand for the end.
    mist.moments = {{{0, 0.4f, {1, 1, 1, 0.9f}}, {0.2f, 1, {1, 1, 1, 0.8f}}, {1, 2, {1, 1, 1, 0}},
        {1, 2, {1, 1, 1, 0}}}};
    return mist;
}

void BayBuilder::AddJet(Object& lance, Tool tool, float3 nozzle) {
    const bool foams = tool == Tool::FoamLance;
    // Both branches come out as the base type, so that nozzle, strength, effects and sound are set
    // the same way for foam and water.
    auto& spray = foams ? lance.Add<FoamController>() : lance.Add<WaterSprayController>();
    Object& tip = lance.Add("Nozzle");
    tip.SetLocalPosition(nozzle);
    spray.nozzle = tip;

    // Below place and not below the lance, so that it does not swing along with his hand.
    Object& splash = place.Add("Splash");
    if (foams) {
        // Speed times life gives the reach: 4.6 to 6 m/s for 0.2 to 0.3 s carry the foam between
        // 0.9 and 1.8 m.
        auto& foam = AddDrops(
            tip, 260, 420, {{-0.5f, -0.35f, 4.6f}, {0.5f, 0.6f, 6}}, {0.2f, 0.3f}, {0.03f, 0.08f});
        foam.streak = 0.02f;
        foam.colour = {1.7f, 1.65f, 1.7f, 1.5f};
        auto& flakes = AddDrops(splash, 60, 50, {{-0.8f, -0.3f, 0.2f}, {0.8f, 0.7f, 0.9f}},
            {0.3f, 0.6f}, {0.03f, 0.06f});
        flakes.colour = foam.colour;
        spray.strength = 1.6f;
        spray.radius = 0.85f;
        spray.sprayFx = {foam};
        spray.splashFx = {flakes};
    } else {
        // More than twice as fast but shorter lived, so the water gets about as far as the foam: 1
        // to 2.1 m.
        auto& jet = AddDrops(
            tip, 420, 1600, {{-1, -0.45f, 11}, {1, 0.45f, 13}}, {0.09f, 0.16f}, {0.016f, 0.034f});
        jet.streak = 0.035f;
        jet.colour = {1.25f, 1.25f, 1.3f, 1.25f};
        auto& drops = AddDrops(splash, 260, 420, {{-1.9f, -0.6f, 0.6f}, {1.9f, 1.9f, 2.4f}},
            {0.25f, 0.5f}, {0.012f, 0.03f});
        drops.streak = 0.04f;
        spray.strength = 2.2f;
        spray.radius = 0.9f;
        spray.sprayFx = {jet};
        spray.splashFx = {drops, AddMist(splash.Add("Mist"), 22, 1.4f)};
    }
    // One recording serves both lances; the foam plays it lower and more quietly.
    spray.loopAudio = AddLoop(lance, Water, foams ? 0.35f : 0.8f, foams ? 0.8f : 1.3f);
}

void BayBuilder::AddHose() {
    Object& arm = Show(place, "Hose arm").Owner();
    arm.SetLocalPosition({0, PavilionHeight - 0.2f, 0});
    MeshRenderer& tube = Show(place, "Hose");
    // Arm and tube share one origin, so a change to the height of the arm takes the tube along.
    tube.Owner().SetLocalPosition(arm.LocalPosition());
    auto& hose = place.Add<WaterHose>();
    hose.arm = arm;
    hose.hose = tube;
    hose.tools = tools;
}

// Hands have to lie on what one sees, so these cars are as solid as they look.
void MakeSolid(Object& car) {
    // A box could stop a ray before it reaches the paint, so the boxes go and the exact shape
    // takes their place.
    for (BoxCollider* box : car.AllBelow<BoxCollider>(Find::All))
        box->Owner().Remove(*box);
    std::vector<float3> positions;
    std::vector<uint32_t> indices;
    // Each of these has to exist below the car and carry a mesh.
    for (const char* part : {"Body", "Lamps", "FrontWheel", "RearWheel"}) {
        const Object& object = *car.Child(part);
        const MeshData& mesh = object.Get<MeshRenderer>()->GetMesh()->Data();
        // The indices of a part count from its own first vertex. After a body of 1,000 vertices,
        // index 5 of the lamps has to become 1,005.
        const uint32_t first = uint32_t(positions.size());
        // Only the shift of a part is carried over, so a part must be neither turned nor scaled
        // against the car.
        for (const float3 place : mesh.positions)
            positions.push_back(place + object.LocalPosition());
        for (const uint32_t index : mesh.indices)
            indices.push_back(first + index);
    }
    car.Add<MeshCollider>(std::move(positions), std::move(indices));
}

void BayBuilder::AddCars() {
    for (int model = 0; model < CarModels(); ++model) {
        // Paints go round: model 5 with three paints gets paint 2. Each car's place in the pool
        // equals the number of its model, which the tests count on.
        Object& car = PlaceWashableCar(place, model, model % CarPaints(model));
        MakeSolid(car);
        auto& dirt = car.Add<VehicleDirtController>();
        AddDrips(car, dirt);
        jobs->carPool.push_back(dirt);
        // Without this all models would stand in the bay at once.
        car.SetActive(false);
    }
}

void BayBuilder::AddDoors() {
    for (const int end : {-1, 1}) {
        Object& garage = Show(place, "Car garage").Owner();
        garage.SetLocalPosition({0, 0, float(end) * GaragesFrom});
        // A garage extends along its own z, so the one at the entry is turned round to lead away
        // from the bay.
        garage.SetLocalRotation(Euler(0, end < 0 ? 180 : 0));
        Object& hinge = garage.Add("Door");
        hinge.SetLocalPosition({0, DoorHeight, 0.18f});
        // The hinge sits at the upper edge and the door hangs down from it, so whatever is done to
        // the leaf works from the top.
        Show(hinge, "Roller door").Owner().SetLocalPosition({0, -DoorHeight, 0});
        auto& door = garage.Add<RollerDoor>();
        door.jobs = jobs;
        door.leaf = hinge;
        // For the entry alone: twice the 2.9 m that a car stands behind this door, so 5.8 m.
        if (end < 0) door.staysBehind = 2 * InGarage;
    }
}

void BayBuilder::AddEye() {
    Object& eye = place.Add("Bay eye");
    eye.tag = "MainCamera";
    auto& camera = eye.Add<Camera>();
    camera.nearest = 0.15f;
    camera.farthest = 6000;
    eye.Add<SoundListener>();
    // Built switched off, like the display below, so that placing the bay does not bring a second
    // main camera and listener into play. The visit gets both.
    eye.SetActive(false);

    auto& director = place.Add<CarWashCameraDirector>();
    director.cam = camera;
    director.rack = *rack;
    director.smooth = 1.4f;
    for (const int side : {-1, 1}) {
        for (const int end : {-1, 1}) {
            // World positions, worked out once, so place has to stand where it will stay before
            // the bay is built. They are the same four corners as the posts in MakePavilion.
            director.posts.push_back(
                place.ToWorld({float(side) * PavilionPosts, 0, float(end) * PavilionHalf}));
        }
    }
    jobs->cameraDirector = director;
    auto& hud = place.Add<CarWashHUD>();
    hud.SetEnabled(false);
    jobs->hud = hud;
    visit = &place.Add<BayVisit>();
    visit->eye = camera;
    visit->hud = hud;
}

}  // namespace

void AddDrips(Object& car, VehicleDirtController& dirt) {
    constexpr float Sill = 0.28f;
    Object& below = car.Add("Drips");
    below.SetLocalPosition({0, Sill, 0});
    // In 0.24 s a drop falls 0.5 * 9.81 * 0.24 * 0.24 = 0.28 m, which is the height of the sill,
    // so the drops vanish about where they meet the ground. A new height needs a new life.
    auto& drips = AddDrops(below, 40, 0, {}, {0.2f, 0.24f}, {0.012f, 0.02f});
    drips.box = {1.6f, 0.04f, 3.4f};
    drips.streak = 0.03f;
    auto& wetness = car.Add<VehicleWetnessController>();
    wetness.dirt = dirt;
    wetness.drips = drips;
}

BayVisit& PlaceHandsOnBay(Object& place) {
    // The builder is gone after this line, but the visit lives on as a component of place.
    return *BayBuilder(place).visit;
}

std::vector<Asset> HandsOnBayAssets() {
    // Whatever the builder asks for by name has to come in through this list, so a new mesh or
    // loop needs its entry here or in one of the lists joined to it.
    std::vector<Asset> assets = HandsOnPieceAssets();
    std::ranges::move(WasherAssets(), std::back_inserter(assets));
    std::ranges::move(CarAssets(), std::back_inserter(assets));
    assets.push_back(VehicleDirtController::Splashes());
    for (const char* sound : {Water, Sponge, Cloth})
        assets.push_back(SoundAsset(sound));
    return assets;
}
