#include "content/traffic/Cars.h"

#include "content/bodies/LampGlow.h"
#include "content/shapes/Shade.h"
#include "content/traffic/TownCar.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scenes/Scenes.h"
#include "places/light/CarWashLighting.h"
#include "vehicles/lamps/CarLights.h"

namespace {

constexpr float NearHeight = 0.11f, FarHeight = 0.004f;  // shares of the picture's height

// Sacks under a cover, between boards.
void AddBed(Shape& shape, uint32_t) {
    shape.look = {palette::Steel, 0.6f};
    shape.Box({0, 0.6f, -0.85f}, {0.8f, 0.22f, 4.5f}, 0.03f);
    shape.look = {palette::Wood, 0.8f};
    shape.Box({0, 0.86f, -0.85f}, {2, 0.1f, 4.4f}, 0.02f);
    for (const int side : {-1, 1})
        shape.Box({side * 1.0f, 1.2f, -0.85f}, {0.06f, 0.75f, 4.4f}, 0.02f);
    for (const float z : {-3.05f, 1.35f})
        shape.Box({0, 1.2f, z}, {2, 0.75f, 0.06f}, 0.02f);
    shape.look = {0x7E8A5C, 0.9f};
    shape.Box({0, 1.5f, -0.85f}, {1.92f, 0.9f, 4.3f}, 0.32f);
}

// One after the other, they make a mixed road.
struct CarLook {
    const TownCar& car;
    TownCar::Paint paint;
};
const std::vector<CarLook>& Looks() {
    using enum CarKind;
    static const TownCar truck = SmallTruck("Truck", {}, 0, AddBed);
    static const std::vector<CarLook> looks{{CarOf(Hatchback), {palette::Red}},
        {CarOf(Family), {0xB9BDC0}}, {CarOf(Angkot), {palette::Green, palette::Cream}},
        {CarOf(Saloon), {palette::Cream}}, {CarOf(Hatchback), {palette::Cream}},
        {CarOf(Family), {palette::Steel}}, {truck, {palette::Orange}},
        {CarOf(Saloon), {palette::Teal}}, {CarOf(Family), {palette::Cream}},
        {CarOf(Angkot), {palette::Orange, palette::Cream}}};
    return looks;
}

float Front(const TownCar& car) {
    return car.outline.nose(car.lamps);
}
float Back(const TownCar& car) {
    return car.tail ? car.tail : car.outline.tail(car.lamps);
}

std::string BodyName(int look) {
    return "Passing car " + std::to_string(look);
}

// Both wheels of an axle, which turn together.
MeshData MakeAxle(const TownCar& car) {
    MeshData axle;
    for (const int side : {-1, 1})
        axle.Append(TownCarWheel(car, side), Shifted({float(side) * car.track, 0, 0}));
    return axle;
}

}  // namespace

int CarLooks() {
    return int(Looks().size());
}

std::vector<Asset> TrafficAssets() {
    std::vector<Asset> assets;
    for (int i = 0; i < CarLooks(); ++i) {
        const CarLook& look = Looks()[i];
        assets.push_back(MeshAsset(BodyName(i), [&look, i] {
            MeshData mesh = TownCarBody(look.car, look.paint, Detail::Near);
            mesh.name = BodyName(i);
            Shade shade;
            shade.Add(mesh);
            shade.AddGround(4, 6);
            shade.BakeOnce("car_" + std::to_string(i), {&mesh, 1}, {.rays = 24});
            return mesh;
        }));
        assets.push_back(MeshAsset(BodyName(i) + " far",
            [&look] { return TownCarBody(look.car, look.paint, Detail::Far); }));
        const std::string name = look.car.name;
        if (std::ranges::find(assets, name + " axle", &Asset::name) != assets.end()) continue;
        assets.push_back(MeshAsset(name + " shine",
            [&look, name] { return LampGlow(name + " shine", Front(look.car), Back(look.car)); }));
        assets.push_back(
            MeshAsset(name + " lamps", [&look] { return HeadAndTailLamps(look.car); }));
        assets.push_back(MeshAsset(name + " axle", [&look] { return MakeAxle(look.car); }));
    }
    return assets;
}

Object& PlaceCar(Object& parent, int look) {
    const TownCar& car = Looks()[look].car;
    const std::string name = car.name;
    const Ref<Material> solid = Material::Shared("solid", "Solid");
    Object& root = parent.Add("Car");
    const auto show = [&](const char* part, const std::string& mesh) -> MeshRenderer& {
        auto& renderer = root.Add(part).Add<MeshRenderer>(Mesh::Named(mesh), solid);
        renderer.SetShadows(false, true);
        return renderer;
    };
    MeshRenderer& body = show("Body", BodyName(look));
    MeshRenderer& far = show("Far", BodyName(look) + " far");
    body.SetShadows(true, true);
    std::vector<Ref<MeshRenderer>> near{&body};
    for (const float z : {car.frontAxle, car.rearAxle}) {
        MeshRenderer& axle = show("Wheels", name + " axle");
        axle.Owner().SetLocalPosition({0, car.wheelRadius, z});
        near.push_back(&axle);
    }

    auto& box = root.Add<BoxCollider>();
    box.centre = {0, car.outline.top / 2, (Front(car) + Back(car)) / 2};
    box.size = {2 * car.outline.halfWidth(1), car.outline.top, Front(car) - Back(car)};
    auto& shine = root.Add("Shine").Add<MeshRenderer>(
        Mesh::Named(name + " shine"), Material::Shared("additive", "Lamp glow"));
    shine.SetShadows(false, false);
    // Over the dark ones, and gone with their shine by day.
    auto& lamps = shine.Owner().Add("Lamps").Add<MeshRenderer>(Mesh::Named(name + " lamps"), solid);
    lamps.SetShadows(false, false);
    near.insert(near.end(), {&shine, &lamps});
    auto& lights = root.Add<CarLights>();
    lights.shine = shine.Owner();
    lights.Set(CarWashLighting::Night);
    root.Add<DetailLevels>().levels = {{NearHeight, near}, {FarHeight, {&far, &shine, &lamps}}};
    return root;
}
