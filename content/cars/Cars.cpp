#include "content/cars/Cars.h"

#include "content/bodies/LampGlow.h"
#include "content/cars/CarBody.h"
#include "content/cars/CarPanels.h"
#include "content/shapes/Palette.h"
#include "content/shapes/Shade.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scenes/Scenes.h"
#include "vehicles/lamps/CarLights.h"

namespace {

constexpr float SmallestDetails = 0.13f, SmallestCar = 0.004f;  // shares of the picture's height

std::string PartName(const CarShape& car, const char* part, int paint = 0) {
    return std::string(car.name) + " " + part + " " + std::to_string(paint);
}

MeshData WheelsOf(const CarShape& car) {
    MeshData wheels;
    const MeshData axle = CarAxle(car);
    for (float z : {car.frontAxle, car.rearAxle})
        wheels.Append(axle, Shifted({0, car.wheelRadius, z}));
    return wheels;
}

// The highest byte keeps its shade.
void Repaint(MeshData& mesh, uint32_t from, uint32_t to) {
    from = ColourBytes(from) & 0xFFFFFF;
    to = ColourBytes(to) & 0xFFFFFF;
    for (uint32_t& colour : mesh.colours) {
        if ((colour & 0xFFFFFF) == from) colour = (colour & 0xFF000000) | to;
    }
}

// One mesh for each paint, with the soft shade that the car throws on itself.
Asset PaintedAsset(const CarShape& car, const char* part, MeshData (*make)(const CarShape&)) {
    return MeshesAsset(PartName(car, part), [&car, part, make] {
        MeshData mesh = make(car);
        Shade shade;
        shade.Add(mesh);
        shade.Add(WheelsOf(car));
        shade.AddGround(4, 6);
        shade.BakeOnce(PartName(car, part), {&mesh, 1}, {.rays = 32});

        std::vector<MeshData> painted;
        for (size_t i = 0; i < car.paints.size(); ++i) {
            MeshData& copy = painted.emplace_back(mesh);
            copy.name = PartName(car, part, int(i));
            Repaint(copy, car.paints[0], car.paints[i]);
            Repaint(copy, SeamColour(car.paints[0]), SeamColour(car.paints[i]));
        }
        return painted;
    });
}

void AddShadow(Object& root, const CarShape& car) {
    auto& shadow = root.Add("ACW_ContactShadow")
                       .Add<MeshRenderer>(UnitQuad(), Material::Shared("blob", "Car shadow"));
    shadow.SetShadows(false, false);
    Object& place = shadow.Owner();
    place.SetLocalPosition({0, 0.012f, (car.Front() + car.Back()) / 2});
    place.SetLocalRotation(Euler(90, 0));
    place.SetLocalScale(
        {2 * car.outline.halfWidth(0.6f) + 0.5f, car.Front() - car.Back() + 0.5f, 1});
}

// What its lamps throw on the road is no part of what gets dirty, as its name says.
void AddLights(Object& root, const CarShape& car) {
    auto& shine = root.Add("ACW_ContactShadow Shine")
                      .Add<MeshRenderer>(Mesh::Named(PartName(car, "shine")),
                          Material::Shared("additive", "Lamp glow"));
    shine.SetShadows(false, false);
    shine.Owner().SetActive(false);  // until it is night
    root.Add<CarLights>().shine = shine.Owner();
}

// One box up to the windows, one around them: a jet hits the bonnet where one sees it.
void AddColliders(Object& root, const CarShape& car) {
    const auto add = [&](Object& object, float low, float high, float at) {
        auto& box = object.Add<BoxCollider>();
        const float front = car.outline.nose(at), back = car.outline.tail(at);
        box.centre = {0, (low + high) / 2, (front + back) / 2};
        box.size = {2 * car.outline.halfWidth(at), high - low, front - back};
    };
    const float bonnet = (car.shoulder + 2 * car.glassLow) / 3;
    add(root, car.outline.sill, bonnet, car.shoulder);
    add(root.Add("Cabin"), bonnet, car.outline.top, (car.glassLow + car.glassHigh) / 2);
}

}  // namespace

int CarModels() {
    return int(CarShapes().size());
}

std::string_view CarName(int model) {
    return CarShapes()[model].name;
}

float CarSize(int model) {
    return CarShapes()[model].size;
}

int CarPaints(int model) {
    return int(CarShapes()[model].paints.size());
}

std::vector<Asset> CarAssets() {
    std::vector<Asset> assets;
    for (const CarShape& car : CarShapes()) {
        assets.push_back(PaintedAsset(car, "body", CarBody));
        assets.push_back(PaintedAsset(car, "far", FarCar));
        assets.push_back(MeshAsset(PartName(car, "lamps"), [&car] { return CarLamps(car); }));
        assets.push_back(MeshAsset(PartName(car, "shine"),
            [&car] { return LampGlow(PartName(car, "shine"), car.Front(), car.Back()); }));
        assets.push_back(MeshAsset(PartName(car, "axle"), [&car] { return CarAxle(car); }));
    }
    return assets;
}

Object& PlaceWashableCar(Object& parent, int model, int paint) {
    const CarShape& car = CarShapes()[model];
    const Ref<Material> body = Material::Shared("solid", "Car paint"),
                        glass = Material::Shared("solid", "Car glass"),
                        lamps = Material::Shared("solid", "Car lamps"),
                        tyres = Material::Shared("solid", "Car tyres");
    Object& root = parent.Add(std::string(car.name));
    std::vector<Ref<MeshRenderer>> near;
    const auto show = [&](const char* part, const std::string& mesh,
                          std::vector<Ref<Material>> materials) -> MeshRenderer& {
        return root.Add(part).Add<MeshRenderer>(Mesh::Named(mesh), std::move(materials));
    };
    near.push_back(&show("Body", PartName(car, "body", paint), {body, glass}));
    near.push_back(&show("Lamps", PartName(car, "lamps"), {lamps}));
    near.back()->SetShadows(false, true);
    for (const auto& [name, z] :
        {std::pair{"FrontWheel", car.frontAxle}, {"RearWheel", car.rearAxle}}) {
        near.push_back(&show(name, PartName(car, "axle"), {tyres}));
        near.back()->SetShadows(false, true);
        near.back()->Owner().SetLocalPosition({0, car.wheelRadius, z});
    }
    MeshRenderer& far = show("Far", PartName(car, "far", paint), {body, glass, lamps});
    root.Add<DetailLevels>().levels = {{SmallestDetails, near}, {SmallestCar, {&far}}};
    AddShadow(root, car);

    AddColliders(root, car);
    AddLights(root, car);
    return root;
}
