#include "content/car_wash/Machines.h"

#include "content/car_wash/Pieces.h"
#include "engine/physics/BoxCollider.h"
#include "engine/sound/PlacedSound.h"
#include "places/Layers.h"
#include "places/weather/DropPictures.h"

namespace {

using Tool = RolloverWashController::Tool;

constexpr char Motor[] = "Sounds/WashMotor", Water[] = "Sounds/WashJets",
               Bristles[] = "Sounds/WashBrush", Air[] = "Sounds/WashDryer";

MeshRenderer& Show(Object& parent, const char* piece, float3 place) {
    Object& object = parent.Add(piece);
    object.SetLocalPosition(place);
    return object.Add<MeshRenderer>(Mesh::Named(piece), Material::Shared("solid", "Solid"));
}

// What comes out of the pipes on both sides, towards the car, and out of the beam above it.
struct Jet {
    Ref<Material> (*material)();
    size_t most;
    float perSecond;
    float speed;
    Particles::Range<float> life, size;
    Colour colour{1, 1, 1, 1};
    float3 pull = Particles::Gravity;
    float streak = 0;  // in seconds; else it is round
    float grows = 1;
};

Particles& AddJet(Object& carriage, const Jet& jet, float3 place, float3 box, float3 towards) {
    Object& nozzle = carriage.Add("Jet");
    nozzle.SetLocalPosition(place);
    auto& drops = nozzle.Add<Particles>(jet.material(), jet.most);
    drops.perSecond = jet.perSecond;
    drops.box = box;
    drops.turned = true;
    const float3 along = towards * jet.speed, spread = float3(0.28f * jet.speed);
    drops.velocity = {along - spread, along + spread};
    drops.life = jet.life;
    drops.size = jet.size;
    drops.colour = jet.colour;
    drops.pull = jet.pull;
    if (jet.streak > 0) {
        drops.facing = Particles::Facing::Speed;
        drops.streak = jet.streak;
    }
    drops.moments = {{{0, 0.6f, {1, 1, 1, 1}}, {0.15f, 1, {1, 1, 1, 1}},
        {0.7f, jet.grows, {1, 1, 1, 0.9f}}, {1, jet.grows, {1, 1, 1, 0}}}};
    return drops;
}

std::vector<Ref<Particles>> AddJets(Object& carriage, const Jet& jet) {
    constexpr float Pipes = 1.9f, Beam = 2.75f;
    std::vector<Ref<Particles>> jets;
    for (const float side : {-1.0f, 1.0f}) {
        jets.push_back(AddJet(
            carriage, jet, {side * Pipes, 1.45f, 0}, {0.05f, 2.1f, 1.2f}, {-side, 0.05f, 0}));
    }
    jets.push_back(AddJet(carriage, jet, {0, Beam, 0}, {2.6f, 0.05f, 1.2f}, {0, -1, 0}));
    return jets;
}

void AddEffects(RolloverWashController& machine, Object& carriage) {
    const Jet water{.material = SprayDrop,
        .most = 520,
        .perSecond = 1100,
        .speed = 3.6f,
        .life = {0.25f, 0.48f},
        .size = {0.03f, 0.06f},
        .streak = 0.07f};
    const Jet mist{.material = SprayMist,
        .most = 40,
        .perSecond = 26,
        .speed = 0.7f,
        .life = {0.8f, 1.5f},
        .size = {0.5f, 1},
        .colour = {1, 1, 1, 1.6f},
        .pull = {0, 0.1f, 0},
        .grows = 1.8f};
    const Jet foam{.material = SprayDrop,
        .most = 800,
        .perSecond = 1150,
        .speed = 2.3f,
        .life = {0.4f, 0.7f},
        .size = {0.05f, 0.15f},
        .colour = {1.6f, 1.5f, 1.6f, 1.45f},
        .pull = {0, -5, 0},
        .streak = 0.05f,
        .grows = 1.25f};
    const Jet air{.material = SprayMist,
        .most = 30,
        .perSecond = 20,
        .speed = 2.6f,
        .life = {0.35f, 0.6f},
        .size = {0.3f, 0.6f},
        .colour = {1, 1, 1, 0.7f},
        .pull = float3(0),
        .grows = 1.6f};
    Jet splash = water, pouring = water;
    splash.perSecond = 420;
    splash.speed = 2;
    pouring.perSecond = 1700;
    pouring.most = 820;

    const auto add = [&](Tool tool, std::initializer_list<Jet> jets) {
        auto& effects = machine.effects[size_t(tool)];
        for (const Jet& jet : jets)
            std::ranges::move(AddJets(carriage, jet), std::back_inserter(effects));
    };
    add(Tool::PreRinse, {water, mist});
    add(Tool::Foam, {foam});
    add(Tool::Brush, {splash});
    add(Tool::Rinse, {pouring, mist});
    add(Tool::Dry, {air});

    Object& floor = carriage.Add("Floor splash");
    floor.SetLocalPosition({0, 0.04f, 0});
    auto& rings = floor.Add<Particles>(RainSplash(), 60);
    rings.perSecond = 90;
    rings.box = {3.4f, 0, 2.2f};
    rings.life = {0.25f, 0.4f};
    rings.size = {0.08f, 0.2f};
    rings.facing = Particles::Facing::Ground;
    rings.moments = {{{0, 0.3f, {1, 1, 1, 1}}, {1, 1, {1, 1, 1, 0}}, {1, 1, {1, 1, 1, 0}},
        {1, 1, {1, 1, 1, 0}}}};
    machine.floorSplash = {rings};
}

Ref<SoundSource> AddLoop(Object& carriage, const char* sound, float volume) {
    SoundSource& source = AddSound(carriage.Add(sound), Sound::Packaged(sound), 5, 60);
    source.loop = true;
    source.volume = volume;
    return source;
}

}  // namespace

std::vector<Asset> RolloverSounds() {
    return {SoundAsset(Motor), SoundAsset(Water), SoundAsset(Bristles), SoundAsset(Air)};
}

RolloverWashController& PlaceRollover(Object& bay) {
    auto& machine = bay.Add<RolloverWashController>();
    Object& carriage = bay.Add("Carriage");
    machine.carriage = carriage;
    Show(carriage, "Gantry", float3(0));
    // Only cameras ask for them.
    for (const float side : {-1.0f, 1.0f}) {
        auto& leg = carriage.Add("Leg").Add<BoxCollider>();
        leg.Owner().SetLayer(Layers::WashMachine);
        leg.trigger = true;
        leg.centre = {side * GantryLegs.x, GantryLegs.y / 2, 0};
        leg.size = {0.6f, GantryLegs.y, GantryLegs.z};
    }
    for (int i = 0; i < LedsOfGantry; ++i) {
        MeshRenderer& led = Show(
            carriage, "Led", {(float(i) - (LedsOfGantry - 1) / 2.0f) * 0.8f, 0, 0});
        led.SetShadows(false, false);
        machine.ledRenderers.push_back(led);
    }

    // The side brushes run a little ahead of the upper one, or they would meet.
    constexpr float SideZ = 0.3f, TopZ = -0.42f, SideHeight = 1.32f;
    const auto brush = [&](const char* piece, float3 place, Ref<Object>& slide, Ref<Object>& spin) {
        slide = carriage.Add("Slide");
        slide->SetLocalPosition(place);
        spin = Show(*slide, piece, float3(0)).Owner();
    };
    brush("Side brush", {0, SideHeight, SideZ}, machine.leftSlide, machine.leftSpin);
    brush("Side brush", {0, SideHeight, SideZ}, machine.rightSlide, machine.rightSpin);
    brush("Top brush", {0, 0, TopZ}, machine.topSlide, machine.topSpin);
    Show(*machine.topSlide, "Brush arms", float3(0));
    AddEffects(machine, carriage);
    machine.motorAudio = AddLoop(carriage, Motor, 0);  // as loud as it works
    machine.waterAudio = AddLoop(carriage, Water, 0.9f);
    machine.brushAudio = AddLoop(carriage, Bristles, 0.9f);
    machine.blowerAudio = AddLoop(carriage, Air, 0.7f);

    Show(bay, "Signal head", {0, BayCrown - 1.25f, BayLength / 2 - 0.1f});
    for (const bool go : {false, true}) {
        MeshRenderer& lamp = Show(bay, go ? "Go lamp" : "Stop lamp",
            {0, BayCrown - 1.25f + (go ? -0.22f : 0.22f), BayLength / 2 - 0.2f});
        lamp.SetShadows(false, false);
        (go ? machine.goSign : machine.stopSign) = lamp;
    }
    return machine;
}
