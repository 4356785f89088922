#include "content/buses/Buses.h"

#include "bus_company/bodywork/BusLettering.h"
#include "bus_company/bodywork/CorvaCabinSet.h"
#include "bus_company/bodywork/CorvaDoor.h"
#include "bus_company/bodywork/CorvaLivery.h"
#include "bus_company/bodywork/RouteBoard.h"
#include "content/bodies/Cockpit.h"
#include "content/bodies/Instruments.h"
#include "content/bodies/LampGlow.h"
#include "content/buses/BusBody.h"
#include "content/buses/BusCabin.h"
#include "content/buses/BusMods.h"
#include "content/buses/BusParts.h"
#include "content/buses/BusWheels.h"
#include "content/liveries/Flank.h"
#include "content/liveries/Liveries.h"
#include "content/shapes/Palette.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/physics/BoxCollider.h"
#include "vehicles/lamps/CarLights.h"
#include "vehicles/parts/VehicleMod.h"

#include <map>

namespace {

// How much of the picture's height the bus fills, by its length, when the next coarser body takes
// over.
constexpr float NearHeight = 0.45f, MiddleHeight = 0.15f, LeastHeight = 0.006f;
constexpr float PlainMiddleHeight = 0.33f;  // on the lowest tier

// What all buses of a model wear until somebody paints them. Twins differ in it, but not in its
// name.
Ref<Material> Paint(const BusShape& bus, std::string_view livery) {
    static std::map<std::pair<std::string_view, std::string_view>, Ref<Material>> paints;
    Ref<Material>& paint = paints[{bus.paint, livery}];
    if (!paint) paint = Material::Make("paint", {.name = std::string(bus.paint)});
    if (!paint->GetTexture("_BaseMap")) paint->Set("_BaseMap", Texture::Named(livery));
    return paint;
}

// Places the nodes of a bus. Their names are how the rest of the game finds them.
class BusPlacer {
public:
    BusPlacer(Object& root, const BusShape& bus, std::string_view livery)
        : bus(bus), root(root), model(root.Add(std::string(bus.id))), paint(Paint(bus, livery)) {
        AddBox();
        AddBody();
        AddWheels();
        AddMods();
        model.Add<VehicleMod>();
        AddLettering();
        AddGround();

        root.Add<CarLights>();
        root.Add<DetailLevels>().levels = {
            {NearHeight, near}, {MiddleHeight, middle, PlainMiddleHeight}, {LeastHeight, far}};
    }

private:
    using Renderers = std::vector<Ref<MeshRenderer>>;

    MeshRenderer& Show(Object& parent, std::string name, std::string_view mesh,
        std::vector<Ref<Material>> materials) {
        return parent.Add(std::move(name))
            .Add<MeshRenderer>(Mesh::Named(mesh), std::move(materials));
    }
    MeshRenderer& Part(std::string name, std::vector<Ref<Material>> materials) {
        const std::string mesh = std::string(bus.id) + " " + name;
        return Show(model, std::move(name), mesh, std::move(materials));
    }

    void AddBox();
    void AddBody();
    void AddWheels();
    void AddMods();
    void AddLettering();
    void AddGround();

    const BusShape& bus;
    Object& root;
    Object& model;
    Ref<Material> paint;
    Ref<Material> solid = Material::Shared("solid", "Solid"),
                  glass = Material::Shared("glass", "Glass"),
                  inside = Material::Shared("solid", "Interior");
    Renderers near, middle, far;
};

void BusPlacer::AddBox() {
    auto& box = root.Add<BoxCollider>();
    box.centre = {0, bus.outline.top / 2, (bus.Front() + bus.Back()) / 2};
    box.size = {2 * bus.outline.halfWidth(1), bus.outline.top, bus.Front() - bus.Back()};
}

void BusPlacer::AddBody() {
    near = {&Part("Body", {paint, solid}), &Part("Glass", {glass}), &Part("Wiper_L", {solid}),
        &Part("Wiper_R", {solid}), &Part("Part", {inside}), &Part("Dashboard", {inside}),
        &Part("Interior_Plafon", {inside}), &Part("Lampu_Interior", {inside})};
    near.push_back(&Part("Kursi_Kru", {inside}));
    near.back()->Owner().SetActive(false);
    if (!bus.seatsInShell) near.push_back(&Part("Kursi", {inside}));

    // What lights up or moves is told from farther away, too.
    MeshRenderer &door = Part("Pintu_Depan", {paint, solid, glass}),
                 &step = Part("Pintu_Tangga", {solid});
    auto& passengers = door.Owner().Add<CorvaDoor>();
    passengers.step = step.Owner();
    passengers.stairsTop = StairsTop(bus);
    passengers.cabinFloor = bus.entrance;
    const Renderers always{&door, &step, &Part("HeadLamp", {solid}), &Part("RearLamp", {solid}),
        &Part("ReverseLamp", {solid}), &Part("TurnSignalLeft", {solid}),
        &Part("TurnSignalRight", {solid})};
    near.insert(near.end(), always.begin(), always.end());
    middle = always;
    middle.push_back(&Part("Body_Middle", {paint, inside}));
    far = {&Part("Body_Far", {paint, inside})};

    HangWipers(root, model, WipersOf(bus));

    MeshRenderer& steer = Show(model, "Steer", "Steer", {inside});
    steer.Owner().SetLocalPosition(SteerPlace(bus));
    steer.Owner().SetLocalRotation(Euler(55, 0));
    near.push_back(&steer);

    Object& cockpit = Show(model, "Cockpit", "Bus cockpit", {solid}).Owner();
    cockpit.SetLocalPosition(SteerPlace(bus));
    for (const DialPlace& dial : DialsAt(CockpitDials))
        HangHand(cockpit, dial, solid).SetShadows(false, true);
    cockpit.Get<MeshRenderer>()->SetShadows(false, true);
    MeshRenderer& frames = Show(cockpit, "Frames", std::string(bus.id) + " Frames", {solid});
    frames.Owner().SetLocalPosition(-SteerPlace(bus));
    frames.SetShadows(false, true);
    cockpit.SetActive(false);  // until somebody drives it himself

    for (const int side : {-1, 1}) {
        const MirrorPlace mirror = MirrorOf(bus, side);
        Object& spion = model.Add(side < 0 ? "Spion_L" : "Spion_R");
        spion.SetLocalPosition(mirror.middle);
        spion.SetLocalRotation(Euler(0, mirror.heading));
    }

    // Only what makes the outline casts a shadow. The glass does, or the sun would shine through
    // the cabin.
    const auto casts = [](const std::string& name) {
        return name.starts_with("Body") || name == "Glass" || name == "Pintu_Depan";
    };
    for (const Renderers& list : {near, middle, far}) {
        for (const Ref<MeshRenderer>& each : list)
            each->SetShadows(casts(each->Owner().name), true);
    }
}

void BusPlacer::AddWheels() {
    const auto add = [&](std::string name, int side, float axle, std::string_view mesh) {
        MeshRenderer& wheel = Show(model, std::move(name), mesh,
            {Material::Shared("solid", "Tyres"), Material::Shared("solid", "Rims")});
        wheel.Owner().SetLocalPosition({side * WheelsApart / 2, WheelRadius, axle});
        near.push_back(&wheel);
    };
    add("WheelFL", -1, bus.frontAxle, "Wheel front left");
    add("WheelFR", 1, bus.frontAxle, "Wheel front right");
    for (float axle : bus.rearAxles) {
        add("WheelRL", -1, axle, "Wheel rear left");
        add("WheelRR", 1, axle, "Wheel rear right");
    }
}

void BusPlacer::AddMods() {
    Object& mods = model.Add("Mods");
    for (const BusMod& mod : BusMods()) {
        const float3 place = mod.place(bus);
        for (int variant = 1; variant <= mod.variants; variant++) {
            const std::string name = ModName(mod, variant);
            const Ref<Material> surface = Material::Shared(mod.shader, mod.key);
            const bool hasHousing = mod.shader == "textured";
            MeshRenderer& part = Show(
                mods, name, name, hasHousing ? std::vector{solid, surface} : std::vector{surface});
            if (mod.join) mod.join(part.Owner(), variant);
            part.Owner().SetLocalPosition(place);
            part.Owner().SetActive(false);
            part.SetShadows(false, true);
            near.push_back(&part);
            middle.push_back(&part);
        }
    }
}

// The name stands on the calm ground that every livery leaves between the axles, and under the
// windscreen; the nickname on the dark strip across its top, and the route at its foot.
void BusPlacer::AddLettering() {
    constexpr float OffThePaint = 0.012f;
    auto& lettering = root.Add<BusLettering>();
    lettering.shownWith = near.front();
    const BodySkin skin(bus.outline);
    for (const int side : {-1, 1}) {
        const auto at = [&](float2 place) { return skin.OfLivery(side, place, OffThePaint); };
        const Spot middle = at(NamePlace);
        lettering.company[side > 0] = {middle.place, middle.normal,
            {glm::distance(at(NamePlace + float2(NameSize.x, 0)).place, middle.place),
                glm::distance(at(NamePlace + float2(0, NameSize.y)).place, middle.place)}};
    }
    constexpr float2 Strip{1.45f, 0.2f};
    constexpr float OffTheGlass = 0.03f;
    constexpr float WithoutWindow = 2.6f;  // metres above the ground, on the paint
    float high = WithoutWindow;
    if (!bus.tailGlass.empty()) {
        const Pane& rear = bus.tailGlass.back().back();
        high = (rear.low(3) + rear.high(3)) / 2;
    }
    const Spot behind = skin.At(3, high, OffTheGlass);
    lettering.company[2] = {behind.place, behind.normal, {1.3f, 0.3f}};
    // In front, close under the windscreen; between two of them there may be more room.
    const Pane& screen = bus.noseGlass[0][0];
    const float above = bus.noseGlass.size() > 1 ? bus.noseGlass[1][0].low(0) - screen.high(0) : 0;
    const bool betweenDecks = above > 0.3f;
    const float letters = betweenDecks ? 0.2f
                                       : std::min(0.13f, 0.5f * (screen.low(0) - bus.mask.high(0)));
    const Spot ahead = skin.At(0,
        betweenDecks ? screen.high(0) + above / 2 : screen.low(0) - 0.035f - letters / 2,
        OffThePaint);
    lettering.company[3] = {ahead.place, ahead.normal, {1.3f, letters}};
    constexpr float OnPlate = 0.02f;
    constexpr float2 PlateSize{0.46f, 0.13f};
    const Spot front = skin.At(0, 0.655f, OnPlate), rear = skin.At(3, 0.715f, OnPlate);
    lettering.plates = {
        {{front.place, front.normal, PlateSize}, {rear.place, rear.normal, PlateSize}}};
    const Spot visor = skin.At(0, screen.high(0) - 0.18f, OffTheGlass);
    lettering.visor = {visor.place, visor.normal, Strip};

    constexpr float2 BoardSize{0.85f, 0.2f};
    auto& board = root.Add<RouteBoard>();
    board.shownWith = near.front();
    const Spot foot = skin.At(0, screen.low(0) + 0.2f, OffTheGlass);
    board.place = {foot.place, foot.normal, BoardSize};
}

void BusPlacer::AddGround() {
    MeshRenderer& lamps = Show(root, "TC_FakeLamps", std::string(bus.id) + " TC_FakeLamps",
        {Material::Shared("additive", "Lamp glow")});
    lamps.SetShadows(false, false);
    lamps.Owner().SetActive(false);

    MeshRenderer& shadow = root.Add("BlobShadow")
                               .Add<MeshRenderer>(
                                   UnitQuad(), Material::Shared("blob", "BlobShadow"));
    shadow.SetShadows(false, false);
    Object& blob = shadow.Owner();
    blob.SetLocalPosition({0, 0.01f, (bus.Front() + bus.Back()) / 2});
    blob.SetLocalRotation(Euler(90, 0));
    blob.SetLocalScale({4.0f, bus.Front() - bus.Back() + 1.8f, 1});

    for (Renderers* list : {&near, &middle, &far}) {
        list->push_back(&lamps);
        list->push_back(&shadow);
    }
}

// "exec_b" is the twin of "exec": the same body in another livery.
constexpr std::string_view Twin = "_b";

void PlaceBus(Object& root) {
    const bool twin = root.name.ends_with(Twin);
    const BusShape& bus = *BusShapeOf(
        root.name.substr(0, root.name.size() - (twin ? Twin.size() : 0)));
    BusPlacer(root, bus, twin ? bus.secondLivery : bus.livery);
}

std::vector<MeshData> SharedParts() {
    std::vector<MeshData> meshes{FrontWheel(-1), FrontWheel(1), RearWheels(-1), RearWheels(1),
        SteeringWheel("Steer"), BusCockpit(), DialHand()};
    for (const BusMod& mod : BusMods()) {
        for (int variant = 1; variant <= mod.variants; variant++) {
            meshes.push_back(mod.make(variant));
            meshes.back().name = ModName(mod, variant);
        }
    }
    return meshes;
}

Asset LiveryAsset(const std::string& name) {
    return TextureAsset(name, [name] { return DrawLivery(name); }, {.mipmaps = true});
}

}  // namespace

void AddBusTemplates() {
    if (CorvaLivery::Schemes.empty()) {
        for (const std::string& name : LiveryNames()) {
            const auto& [onFlank, onNose, font, slanted] = LetteringOn(name);
            CorvaLivery::Schemes.push_back({name, Hex(onFlank), Hex(onNose), font, slanted});
        }
        CorvaLivery::Draw = DrawLivery;
        for (const BusShape& bus : BusShapes())
            CabinSets.push_back(SeatsIn(bus));
    }
    for (const BusShape& bus : BusShapes()) {
        const std::string name = "Corva/Buses/" + std::string(bus.id);
        AddTemplate(name, PlaceBus);
        if (!bus.secondLivery.empty()) AddTemplate(name + std::string(Twin), PlaceBus);
    }
}

std::vector<Asset> BusAssets(const std::vector<std::string>& models, Liveries liveries) {
    std::vector<Asset> assets{MeshesAsset("Parts of all buses", SharedParts)};
    for (const std::string& model : models) {
        const BusShape* bus = BusShapeOf(model);
        if (!bus) continue;
        assets.push_back(MeshesAsset("Bus " + model, [bus] { return MakeBus(*bus); }));
        for (std::string_view livery : {bus->livery, bus->secondLivery}) {
            if (livery.empty() || liveries == Liveries::None) continue;
            assets.push_back(LiveryAsset(std::string(livery)));
        }
    }
    return assets;
}
