#include "content/trucks/Trucks.h"

#include "content/bodies/Cockpit.h"
#include "content/bodies/LampGlow.h"
#include "content/bodies/StrobePictures.h"
#include "content/trucks/TruckBody.h"
#include "content/trucks/TruckLettering.h"
#include "content/trucks/TruckMods.h"
#include "content/trucks/TruckPaint.h"
#include "content/trucks/TruckParts.h"
#include "content/trucks/Wheels.h"
#include "engine/base/Files.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/physics/BoxCollider.h"
#include "vehicles/lamps/CarLights.h"
#include "vehicles/parts/CabDoor.h"
#include "vehicles/parts/OwnPicture.h"
#include "vehicles/parts/TippingBed.h"
#include "vehicles/parts/VehicleCatalogue.h"
#include "vehicles/parts/VehicleKeys.h"
#include "vehicles/parts/VehicleMod.h"

#include <algorithm>

namespace {

// How much of the picture's height a truck fills, by its length, when the next coarser body takes
// over.
constexpr float NearHeight = 0.45f, MiddleHeight = 0.15f, LeastHeight = 0.006f;

const std::string Folder = "Trucks/";

int NumberOf(const TruckShape& truck) {
    return int(&truck - &TruckShapes().front());
}

Ref<Material> Paint(const TruckShape& truck, const char* shader, const std::string& part) {
    const std::string name = part + " " + std::string(truck.id);
    const Ref<Material> paint = Material::Shared(shader, name);
    if (!paint->GetTexture("_BaseMap")) paint->Set("_BaseMap", Texture::Named(truck.livery));
    return paint;
}

// Places the nodes of a truck. Their names are how the rest of the game finds them.
class TruckPlacer {
public:
    TruckPlacer(Object& root, const TruckShape& truck)
        : truck(truck), root(root), paint(Paint(truck, "paint", "Body")),
          banner(Paint(truck, "sign", "Glass")) {
        AddHull();
        AddCab();
        AddWheels(root, truck.axles);
        if (truck.trailer) AddTrailer();
        AddMods();
        AddLettering();
        AddGround();
        ChooseShadows();

        auto& mod = root.Add<VehicleMod>();
        mod.VehicleID = NumberOf(truck);
        mod.materialBody = paint;
        mod.materialGlass = banner;
        mod.builtLivery = mod.builtGlass = Texture::Named(truck.livery);
        mod.plateFront = root.Get<TruckLettering>()->plateFront;
        mod.plateRear = root.Get<TruckLettering>()->plateRear;
        root.Add<CarLights>();
        root.Add<DetailLevels>().levels = {
            {NearHeight, near}, {MiddleHeight, middle}, {LeastHeight, far}};
    }

private:
    using Renderers = std::vector<Ref<MeshRenderer>>;

    MeshRenderer& Show(Object& parent, std::string name, std::string_view mesh,
        std::vector<Ref<Material>> materials) {
        return parent.Add(std::move(name))
            .Add<MeshRenderer>(Mesh::Named(mesh), std::move(materials));
    }
    void AddParts(Object& parent, const std::string& name);
    void AddHull();
    void AddTub(Object& parent, const std::string& name);
    void AddCab();
    void AddWheels(Object& parent, const Axles& axles);
    void AddTrailer();
    void AddMods();
    void AddLettering();
    void AddGround();
    void ChooseShadows();

    const TruckShape& truck;
    Object& root;
    Ref<Material> paint, banner;
    Ref<Material> solid = Material::Shared("solid", "Solid"),
                  inside = Material::Shared("solid", "Interior");
    Renderers near, middle, far;
};

void TruckPlacer::AddHull() {
    auto& box = root.Add<BoxCollider>();
    const float low = truck.axles.radius * 1.3f, high = truck.cab.top;  // kerbs pass below it
    box.centre = {0, (low + high) / 2, (truck.Front() + truck.Back()) / 2};
    box.size = {2 * truck.cab.halfWidth(1), high - low, truck.Front() - truck.Back()};
}

void TruckPlacer::AddParts(Object& parent, const std::string& name) {
    near.push_back(&Show(parent, "Body", name + "Body", {paint, solid}));
    if (Mesh::Named(name + "Tub")) AddTub(parent, name);
    for (const char* part : {"Part", "HeadLamp", "RearLamp", "ReverseLamp", "TurnSignalLeft",
             "TurnSignalRight", "Wiper_L", "Wiper_R"}) {
        if (Mesh::Named(name + part)) near.push_back(&Show(parent, part, name + part, {solid}));
    }
    if (Mesh::Named(name + "Cover"))
        near.push_back(&Show(parent, "Cover", name + "Cover", {paint}));
    middle.push_back(&Show(parent, "Body_Middle", name + "Body_Middle", {paint, solid}));
    far.push_back(&Show(parent, "Body_Far", name + "Body_Far", {paint, solid}));
}

// A bed that tips, with the wall that opens at its back and the ram that lifts it.
void TruckPlacer::AddTub(Object& parent, const std::string& name) {
    const auto [hinge, gateHinge, ramFoot, ramHead] = JointsOf(truck.bed);
    Object &tub = parent.Add("Tub"), &gate = tub.Add("Gate");
    near.push_back(&Show(tub, "Body", name + "Tub", {paint, solid}));
    near.push_back(&Show(gate, "Body", name + "Gate", {paint, solid}));
    near.push_back(&Show(parent, "Ram", "Truck ram", {solid}));
    auto& tips = root.Add<TippingBed>();
    tips.hinge = hinge;
    tips.gateHinge = gateHinge;
    tips.ramFoot = ramFoot;
    tips.ramHead = ramHead;
}

void TruckPlacer::AddCab() {
    const std::string name = std::string(truck.id) + " ";
    AddParts(root, name);
    HangWipers(root, root, WipersOf(truck));
    near.push_back(
        &Show(root, "Glass", name + "Glass", {Material::Shared("glass", "Glass"), banner}));
    near.push_back(&Show(root, "Dashboard", name + "Dashboard", {inside}));
    MeshRenderer& door = Show(root, "Door", name + "Door", {paint, solid, inside});
    near.push_back(&door);
    near.push_back(
        &Show(door.Owner(), "DoorGlass", name + "DoorGlass", {Material::Shared("glass", "Glass")}));
    door.Owner().Add<CabDoor>().hinge = DoorHinge(truck);

    MeshRenderer& steer = Show(root, "Steer", "Truck steer", {inside});
    steer.Owner().SetLocalPosition(SteerPlace(truck));
    steer.Owner().SetLocalRotation(Euler(SteerTilt(truck), 0));
    near.push_back(&steer);
    for (const DialPlace& dial : DialsOf(truck))
        near.push_back(&HangHand(root, dial, inside));

    const auto mark = [&](const char* place, float3 at) { root.Add(place).SetLocalPosition(at); };
    mark("DriverCam", truck.eyes);
    mark("FrontView", {0, truck.panes.front().low(0), truck.Front() + 0.1f});
    mark("DriverPosition", truck.eyes + float3(0, -0.36f, -0.1f));  // before his chest
    mark("Pedals", {truck.eyes.x, truck.cabFloor + 0.13f, SteerPlace(truck).z + 0.14f});
    // Where the open door does not reach.
    mark("PersonPoint", {truck.cab.halfWidth(1) + 0.6f, 0, truck.doorBack - 0.1f});
    for (const int side : BothSidesOf) {
        const MirrorPlace mirror = MirrorOf(truck, side);
        Object& spion = root.Add(side < 0 ? "Spion_L" : "Spion_R");
        spion.SetLocalPosition(mirror.middle);
        spion.SetLocalRotation(Euler(0, mirror.heading));
        spion.SetLocalScale(
            {truck.face == Face::Van ? 0.9f : mirror.size, mirror.size, mirror.size});
    }
}

// The rims are parts of their own: the shop sells others.
void TruckPlacer::AddWheels(Object& parent, const Axles& axles) {
    const Ref<Material> tyres = Material::Shared("solid", "Tyres"),
                        rims = Material::Shared("solid", "Rims");
    // The hub is what turns. Tyre and rim are made for the left side.
    const auto add = [&](const std::string& place, int side, float z, bool twins) {
        Object& hub = parent.Add("Hub" + place);
        hub.SetLocalPosition({side * axles.apart / 2, axles.radius, z});
        hub.SetLocalScale(float3(axles.radius));
        for (MeshRenderer* part :
            {&Show(hub, "Wheel" + place, twins ? TwinTyresMesh : TyreMesh, {tyres}),
                &Show(hub, "Rims" + place, twins ? DeepRimMesh : RimMesh, {rims})}) {
            part->Owner().SetLocalRotation(Euler(0, side > 0 ? 180 : 0));
            near.push_back(part);
        }
    };
    for (const int side : BothSidesOf) {
        const std::string letter = side < 0 ? "L" : "R";
        if (axles.front != 0) add("F" + letter, side, axles.front, false);
        for (float z : axles.rear)
            add("R" + letter, side, z, axles.twins);
    }
}

// Shown behind its truck, as it stands when both are in line.
void TruckPlacer::AddTrailer() {
    Object& trailer = root.Add("Trailer");
    trailer.SetLocalPosition(truck.trailer->fifthWheel - truck.trailer->pin);
    AddParts(trailer, std::string(truck.id) + " Trailer ");
    AddWheels(trailer, truck.trailer->axles);
}

void TruckPlacer::AddMods() {
    Object& mods = root.Add("Mods");
    const Ref<Material> light = Material::Shared("unlit", "Strobe light");
    auto* tips = root.Get<TippingBed>();
    for (const TruckMod& mod : TruckMods()) {
        for (int variant = 1; mod.fits(truck) && variant <= mod.variants; ++variant) {
            const std::string name = ModName(mod, variant);
            MeshRenderer& part = Show(mods, name, std::string(truck.id) + " " + name,
                mod.light ? std::vector{light, solid} : std::vector{solid});
            if (mod.light) mod.light(part.Owner(), variant);
            if (mod.on != TruckMod::On::Cab) {
                if (const Object* trailer = root.Child("Trailer")) {
                    part.Owner().tag = "Trailer";
                    part.Owner().SetLocalPosition(trailer->LocalPosition());
                }
                if (tips && mod.on == TruckMod::On::Bed) tips->riders.push_back(part.Owner());
            }
            part.Owner().SetActive(false);
            near.push_back(&part);
            middle.push_back(&part);
        }
    }
}

void TruckPlacer::AddLettering() {
    auto& lettering = root.Add<TruckLettering>();
    lettering.shownWith = near.front();
    lettering.Build(truck, root.Child("Trailer"));
}

void TruckPlacer::AddGround() {
    const float front = truck.Front(), back = truck.Back();
    const auto shade = [&](Object& parent, float from, float to, float wide) {
        auto& blob = parent.Add("BlobShadow")
                         .Add<MeshRenderer>(UnitQuad(), Material::Shared("blob", "BlobShadow"));
        Object& object = blob.Owner();
        object.SetLocalPosition({0, 0.01f, (from + to) / 2});
        object.SetLocalRotation(Euler(90, 0));
        object.SetLocalScale({wide + 1.4f, from - to + 1.5f, 1});
        for (Renderers* list : {&near, &middle, &far})
            list->push_back(&blob);
    };
    shade(root, front, back, 2 * truck.cab.halfWidth(1));
    if (truck.trailer)
        shade(*root.Child("Trailer"), truck.trailer->bed.front, truck.trailer->bed.back, 2.4f);

    const auto shine = [&](Object& parent, const std::string& mesh) {
        MeshRenderer& lamps = Show(
            parent, "TC_FakeLamps", mesh, {Material::Shared("additive", "Lamp glow")});
        lamps.Owner().SetActive(false);
        for (Renderers* list : {&near, &middle, &far})
            list->push_back(&lamps);
    };
    shine(root, std::string(truck.id) + " TC_FakeLamps");
    if (truck.trailer)
        shine(*root.Child("Trailer"), std::string(truck.id) + " Trailer TC_FakeLamps");
}

// Only what makes the outline casts a shadow.
void TruckPlacer::ChooseShadows() {
    const auto casts = [](const std::string& name) {
        return name.starts_with("Body") || name == "Cover" || name == "Door" ||
               name.starts_with("Wheel") || name.starts_with("Tarpaulin");
    };
    for (const Renderers& list : {near, middle, far}) {
        for (const Ref<MeshRenderer>& each : list)
            each->SetShadows(casts(each->Owner().name), true);
    }
}

void PlaceTruck(Object& root) {
    TruckPlacer(root, *TruckShapeOf(root.name));
}

// What its owner has bought for it; none if it wears its own.
std::string ChosenLivery(const TruckShape& truck) {
    const int number = Preferences::GetInt(VehicleKeys::LiveryReady(NumberOf(truck)), -1);
    return number >= 0 && number < std::ssize(TruckLiveries()) ? TruckLiveries()[number] : "";
}

// The file of a picture of his own, if that is what it wears.
std::string OwnLivery(const TruckShape& truck) {
    const int number = NumberOf(truck);
    if (Preferences::Has(VehicleKeys::LiveryReady(number))) return "";
    const std::string file = Preferences::GetText(VehicleKeys::Livery(number));
    return Files::Exists(file) ? file : "";
}

Asset WholeLivery(const std::string& name) {
    return TextureAsset(name, [name] { return PaintTruck(name); }, {.mipmaps = true});
}

std::vector<MeshData> MakeAll(const TruckShape& truck) {
    std::vector<MeshData> meshes = MakeTruck(truck);
    const std::string name = std::string(truck.id) + " ";
    for (const TruckMod& mod : TruckMods()) {
        for (int variant = 1; mod.fits(truck) && variant <= mod.variants; ++variant) {
            meshes.push_back(mod.make(truck, variant));
            meshes.back().name = name + ModName(mod, variant);
        }
    }
    if (truck.trailer) {
        meshes.push_back(HeadGlow(name + "TC_FakeLamps", truck.Front()));
        meshes.push_back(TailGlow(name + "Trailer TC_FakeLamps", truck.trailer->bed.back));
    } else {
        meshes.push_back(LampGlow(name + "TC_FakeLamps", truck.Front(), truck.Back()));
    }
    return meshes;
}

}  // namespace

void AddTruckTemplates() {
    if (HasTemplate(TruckTemplates().front())) return;
    for (const std::string& name : TruckTemplates())
        AddTemplate(name, PlaceTruck);
    VehicleCatalogue::liveries = TruckLiveries();
    VehicleCatalogue::wholeLivery = WholeLivery;
    VehicleCatalogue::rims = RimsForSale();
    VehicleCatalogue::hornTunes = {
        "Corva/Audio/Telolet_1", "Corva/Audio/Telolet_5", "Corva/Audio/Telolet_9"};
}

const std::vector<std::string>& TruckTemplates() {
    static const std::vector<std::string> names = [] {
        std::vector<std::string> all;
        for (const TruckShape& truck : TruckShapes())
            all.push_back(Folder + std::string(truck.id));
        return all;
    }();
    return names;
}

std::vector<Asset> TruckAssets(const std::vector<std::string>& templates) {
    std::vector<Asset> assets = StrobePictures();
    assets.push_back(MeshesAsset("Parts of all trucks", [] {
        std::vector<MeshData> meshes = TruckWheels();
        meshes.push_back(SteeringWheel("Truck steer"));
        meshes.push_back(DialHand());
        meshes.push_back(TipperRam());
        return meshes;
    }));
    for (const TruckShape& truck : TruckShapes()) {
        const std::string name(truck.id);
        if (!templates.empty() && !std::ranges::count(templates, Folder + name)) continue;
        assets.push_back(MeshesAsset("Truck " + name, [&truck] { return MakeAll(truck); }));
        for (const std::string& livery : {std::string(truck.livery), ChosenLivery(truck)}) {
            if (!livery.empty() && !std::ranges::count(assets, livery, &Asset::name))
                assets.push_back(WholeLivery(livery));
        }
        if (const std::string own = OwnLivery(truck); !own.empty())
            assets.push_back(OwnPicture::Livery(own));
    }
    return assets;
}

std::vector<Asset> TruckShopPictures() {
    constexpr int Small = 512;
    std::vector<Asset> assets;
    for (const std::string& livery : TruckLiveries())
        assets.push_back(TextureAsset(VehicleCatalogue::SmallPicture(livery),
            [livery] { return PaintTruck(livery, Small); }, {.mipmaps = true}));
    for (const std::string& rim : RimsForSale())
        assets.push_back(TextureAsset(VehicleCatalogue::SmallPicture(rim),
            [rim] { return DrawRim(MakeRim(rim)); }, {.mipmaps = true}));
    return assets;
}
