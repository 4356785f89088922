#include "content/traffic/Cars.h"

#include "content/bodies/BodySkin.h"
#include "content/bodies/LampGlow.h"
#include "content/shapes/Palette.h"
#include "content/shapes/Shade.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scenes/Scenes.h"
#include "places/light/CarWashLighting.h"
#include "vehicles/lamps/CarLights.h"

namespace {

constexpr float SmallestWheels = 0.03f, SmallestCar = 0.004f;  // shares of the picture's height
constexpr uint32_t Glass = 0x10161C, Canvas = 0x7E8A5C;

// All are the same skin with other curves, as the buses are.
struct CarShape {
    const char* name;
    BodyOutline outline;
    float glassFrom, glassTo, sideFrom, sideTo;  // the windows: heights, and places along z
    float lamps;                                 // their height
    float frontAxle, rearAxle, wheelRadius;
    float back;                            // where the whole car ends
    void (*load)(Shape& shape) = nullptr;  // what stands behind a truck's cab
};

void AddFrame(Shape& shape) {
    shape.look = {palette::Steel, 0.6f};
    shape.Box({0, 0.66f, -0.6f}, {0.9f, 0.24f, 5.8f}, 0.03f);
    shape.Box({0, 0.5f, -3.5f}, {2.2f, 0.14f, 0.12f}, 0.03f);
}

void AddBox(Shape& shape) {
    AddFrame(shape);
    shape.look = {palette::Cream, 0.5f};
    shape.Box({0, 2.05f, -1.05f}, {2.36f, 2.5f, 4.9f}, 0.05f);
    shape.look = {palette::Teal, 0.5f};
    shape.Box({0, 1.5f, -1.05f}, {2.38f, 0.4f, 4.7f}, 0.01f);
}

// Sacks under a cover, between boards.
void AddBed(Shape& shape) {
    AddFrame(shape);
    shape.look = {palette::Wood, 0.8f};
    for (int side : {-1, 1})
        shape.Box({side * 1.12f, 1.25f, -1.05f}, {0.07f, 0.8f, 4.9f}, 0.02f);
    for (float z : {-3.45f, 1.35f})
        shape.Box({0, 1.25f, z}, {2.24f, 0.8f, 0.07f}, 0.02f);
    shape.look = {Canvas, 0.9f};
    shape.Box({0, 1.6f, -1.05f}, {2.14f, 1, 4.7f}, 0.35f);
}

const std::vector<CarShape>& Cars() {
    const BodyOutline small{
        .halfWidth = {{0.28f, 0.8f}, {0.6f, 0.85f}, {0.92f, 0.83f}, {1.4f, 0.66f}},
        .nose = {{0.28f, 1.86f}, {0.6f, 1.95f}, {0.84f, 1.84f}, {0.96f, 1.15f}, {1.4f, 0.5f}},
        .tail = {{0.28f, -1.8f}, {0.7f, -1.9f}, {0.95f, -1.82f}, {1.4f, -1.45f}},
        .sill = 0.28f,
        .eave = 1.4f,
        .top = 1.5f,
        .noseDepth = 0.4f,
        .tailDepth = 0.3f,
        .roofNose = 0.25f,
        .roofTail = 0.15f};
    BodyOutline van = small, angkot = small, cab = small;
    van.halfWidth = {{0.28f, 0.82f}, {0.7f, 0.87f}, {1, 0.86f}, {1.62f, 0.71f}};
    van.nose = {{0.28f, 2.08f}, {0.6f, 2.18f}, {0.92f, 2.06f}, {1.06f, 1.45f}, {1.62f, 0.7f}};
    van.tail = {{0.28f, -2.1f}, {0.8f, -2.2f}, {1.62f, -2.0f}};
    van.eave = 1.62f, van.top = 1.74f;
    angkot.halfWidth = {{0.28f, 0.78f}, {0.8f, 0.82f}, {1.78f, 0.72f}};
    angkot.nose = {{0.28f, 1.9f}, {0.7f, 1.98f}, {1, 1.86f}, {1.78f, 1.2f}};
    angkot.tail = {{0.28f, -1.95f}, {0.9f, -2}, {1.78f, -1.9f}};
    angkot.eave = 1.78f, angkot.top = 1.92f;
    cab.halfWidth = {{0.5f, 1.06f}, {1.1f, 1.1f}, {2.3f, 1}};
    cab.nose = {{0.5f, 3.55f}, {1, 3.62f}, {1.35f, 3.56f}, {2.3f, 3.15f}};
    cab.tail = {{0.5f, 1.62f}, {2.3f, 1.66f}};
    cab.sill = 0.5f, cab.eave = 2.3f, cab.top = 2.45f, cab.tailDepth = 0.12f;

    static const std::vector<CarShape> cars{
        {"Hatchback", small, 0.98f, 1.37f, -1.3f, 0.6f, 0.68f, 1.2f, -1.2f, 0.31f, -1.9f},
        {"Van", van, 1.08f, 1.57f, -1.8f, 0.8f, 0.75f, 1.4f, -1.35f, 0.32f, -2.2f},
        {"Angkot", angkot, 1.1f, 1.7f, -1.6f, 1.2f, 0.76f, 1.2f, -1.15f, 0.3f, -2},
        {"Box truck", cab, 1.38f, 2.2f, 1.9f, 3.0f, 0.85f, 2.7f, -1.9f, 0.46f, -3.6f, AddBox},
        {"Truck", cab, 1.38f, 2.2f, 1.9f, 3.0f, 0.85f, 2.7f, -1.9f, 0.46f, -3.6f, AddBed},
    };
    return cars;
}

// What stands at the roadside sees many of them, so a car has few triangles where a bus has many.
class CarBuilder {
public:
    CarBuilder(const CarShape& car, uint32_t paint) : car(car), skin(car.outline), paint(paint) {}

    MeshData Body() {
        AddSkin();
        AddWindows();
        AddArches();
        if (car.load) car.load(shape);
        return std::move(shape.mesh);
    }

    MeshData Lamps() {
        for (int side : {-1, 1}) {
            shape.look = {palette::Headlight, 0.3f};
            Cover({side * 0.5f, side * 0.86f}, {car.lamps - 0.07f, car.lamps + 0.07f}, 3, 2, 0.02f);
            shape.look = {palette::TailLight, 0.3f};
            Cover({side * 2.2f, side * 2.55f}, {car.lamps - 0.06f, car.lamps + 0.1f}, 3, 2, 0.02f);
        }
        return std::move(shape.mesh);
    }

    // Both wheels of an axle, which turn together.
    MeshData Axle() {
        const float radius = car.wheelRadius, out = Half() + 0.02f;
        for (int side : {-1, 1}) {
            const auto lying = shape.Move(Turned(-90.0f * side, {0, 0, 1}));
            shape.look = {palette::Rubber, 0.9f};
            shape.Lathe({{radius * 0.62f, out}, {radius, out - 0.03f}, {radius, out - 0.22f}}, 14);
            shape.look = {palette::Chrome, 0.4f, 0.6f};
            shape.Lathe({{0.001f, out - 0.05f}, {radius * 0.62f, out - 0.01f}}, 5);
        }
        return std::move(shape.mesh);
    }

private:
    float Half() const { return car.outline.halfWidth(car.wheelRadius + 0.1f); }

    // A piece of the skin between two places round the plan, and two heights.
    void Cover(float2 along, float2 heights, int columns, int rows, float lift) {
        shape.Patch(Steps(columns), Steps(rows), [&](float u, float v) {
            return skin.At(
                std::lerp(along.x, along.y, u), std::lerp(heights.x, heights.y, v), lift);
        });
    }

    void AddSkin() {
        shape.look = {paint, 0.25f};
        std::vector<float> up = Steps(14);
        for (float roof : {1.25f, 1.5f, 1.75f, 2.0f})
            up.push_back(roof);
        shape.Patch(Steps(28), up, [&](float u, float v) { return skin.Roof(u * 6 - 3, v); });

        const float sill = car.outline.sill;
        shape.look = {palette::Dark, 0.7f};
        Cover({-3, 3}, {sill - 0.02f, sill + 0.14f}, 24, 1, 0.015f);
        Cover({-0.55f, 0.55f}, {car.lamps - 0.06f, car.lamps + 0.05f}, 4, 1, 0.015f);
        for (float z : {car.sideTo - 0.05f, (car.sideTo + car.sideFrom) / 2})
            AddFlank({z, z - 0.015f}, {sill + 0.15f, car.glassFrom}, 0.006f);
    }

    void AddFlank(float2 along, float2 heights, float lift) {
        for (int side : {-1, 1})
            shape.Patch(Steps(1), Steps(4), [&](float u, float v) {
                return skin.Side(
                    side, std::lerp(along.x, along.y, u), std::lerp(heights.x, heights.y, v), lift);
            });
    }

    void AddWindows() {
        const float2 heights{car.glassFrom, car.glassTo};
        shape.look = {Glass, 0.06f};
        Cover({-0.8f, 0.8f}, heights, 8, 3, 0.012f);
        for (int side : {-1, 1})
            Cover({side * 2.3f, side * 3.0f}, heights, 3, 2, 0.012f);
        const float middle = (car.sideFrom + car.sideTo) / 2;
        AddFlank({car.sideTo, middle + 0.04f}, heights, 0.012f);
        AddFlank({middle - 0.04f, car.sideFrom}, heights, 0.012f);
    }

    // Dark, and a little larger than the wheels before them.
    void AddArches() {
        shape.look = {palette::Dark, 0.95f};
        for (float z : {car.frontAxle, car.rearAxle}) {
            const float radius = car.wheelRadius;
            if (car.load && z < 0) continue;
            for (int side : {-1, 1}) {
                const auto lying = shape.Move(
                    Shifted({0, radius, z}) * Turned(-90.0f * side, {0, 0, 1}));
                shape.Lathe({{radius + 0.07f, 0.3f}, {radius + 0.07f, Half() + 0.012f},
                                {0.001f, Half() + 0.012f}},
                    14);
            }
        }
    }

    const CarShape& car;
    BodySkin skin;
    uint32_t paint;
    Shape shape;
};

// One after the other, they make a mixed road.
struct CarLook {
    int car;
    uint32_t paint;
};
constexpr CarLook Looks[] = {{0, palette::Red}, {1, 0xB9BDC0}, {2, palette::Green},
    {3, palette::Cream}, {0, palette::Cream}, {1, palette::Steel}, {4, palette::Orange},
    {0, palette::Teal}, {1, palette::Cream}, {2, palette::Orange}};

float Front(const CarShape& car) {
    return car.outline.nose(car.lamps);
}

std::string BodyName(int look) {
    return "Passing car " + std::to_string(look);
}

}  // namespace

int CarLooks() {
    return int(std::size(Looks));
}

std::vector<Asset> TrafficAssets() {
    std::vector<Asset> assets;
    for (int look = 0; look < CarLooks(); ++look) {
        assets.push_back(MeshAsset(BodyName(look), [look] {
            MeshData mesh = CarBuilder(Cars()[Looks[look].car], Looks[look].paint).Body();
            mesh.name = BodyName(look);
            Shade shade;
            shade.Add(mesh);
            shade.AddGround(4, 6);
            shade.BakeOnce("car_" + std::to_string(look), {&mesh, 1}, {.rays = 24});
            return mesh;
        }));
    }
    for (const CarShape& car : Cars()) {
        const std::string name = car.name;
        assets.push_back(MeshAsset(name + " shine",
            [&car, name] { return LampGlow(name + " shine", Front(car), car.back); }));
        assets.push_back(MeshAsset(name + " lamps", [&car] { return CarBuilder(car, 0).Lamps(); }));
        assets.push_back(MeshAsset(name + " axle", [&car] { return CarBuilder(car, 0).Axle(); }));
    }
    return assets;
}

Object& PlaceCar(Object& parent, int look) {
    const CarShape& car = Cars()[Looks[look].car];
    const std::string name = car.name;
    const Ref<Material> solid = Material::Shared("solid", "Solid");
    Object& root = parent.Add("Car");
    const auto show = [&](const char* part, const std::string& mesh) -> MeshRenderer& {
        return root.Add(part).Add<MeshRenderer>(Mesh::Named(mesh), solid);
    };
    MeshRenderer& body = show("Body", BodyName(look));
    MeshRenderer& lamps = show("Lamps", name + " lamps");
    std::vector<Ref<MeshRenderer>> near{&body, &lamps};
    for (float z : {car.frontAxle, car.rearAxle}) {
        MeshRenderer& axle = show("Wheels", name + " axle");
        axle.Owner().SetLocalPosition({0, car.wheelRadius, z});
        near.push_back(&axle);
    }
    for (const Ref<MeshRenderer>& each : near)
        each->SetShadows(each == &body, true);

    const float front = Front(car);
    auto& box = root.Add<BoxCollider>();
    box.centre = {0, car.outline.top / 2, (front + car.back) / 2};
    box.size = {2 * car.outline.halfWidth(1), car.outline.top, front - car.back};
    auto& shine = root.Add("Shine").Add<MeshRenderer>(
        Mesh::Named(name + " shine"), Material::Shared("additive", "Lamp glow"));
    shine.SetShadows(false, false);
    near.push_back(&shine);
    auto& lights = root.Add<CarLights>();
    lights.shine = shine.Owner();
    lights.Set(CarWashLighting::Night);
    root.Add<DetailLevels>().levels = {
        {SmallestWheels, near}, {SmallestCar, {&body, &lamps, &shine}}};
    return root;
}
