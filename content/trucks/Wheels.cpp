#include "content/trucks/Wheels.h"

#include "content/shapes/Palette.h"

namespace {

constexpr float Half = 0.29f;   // of a tyre's width
constexpr float Apart = 0.64f;  // of twins
constexpr Look Rubber{.colour = palette::Rubber, .roughness = 0.88f};

// Lathes turn round y, so a wheel is made lying down: up is away from the truck.
mat4 Standing(float outward = 0) {
    return Shifted({-outward, 0, 0}) * Turned(90, {0, 0, 1});
}

void AddTyre(Shape& shape, float outward) {
    const auto moved = shape.Move(Standing(outward));
    shape.look = Rubber;
    shape.Lathe({{0.58f, -Half}, {0.93f, -Half}, {1, -Half * 0.7f}, {1, Half * 0.7f}, {0.93f, Half},
                    {0.66f, Half * 1.02f}, {0.60f, Half * 0.86f}},
        28);
    shape.look = {.colour = 0x2A2B2D, .roughness = 0.9f};
    for (const float groove : {-0.35f, 0.0f, 0.35f})
        shape.Lathe({{1.003f, Half * (groove - 0.05f)}, {1.003f, Half * (groove + 0.05f)}}, 28);
}

void AddNuts(Shape& shape, float radius, float height) {
    shape.look = {.colour = 0x55585D, .roughness = 0.35f, .metal = 1};
    for (int i = 0; i < 8; ++i) {
        const auto moved = shape.Move(Turned(i * 45.0f, {0, 1, 0}) * Shifted({0, height, radius}));
        shape.Lathe({{0.036f, 0}, {0.036f, 0.04f}, {0, 0.05f}}, 5);
    }
}

MeshData Rim(bool deep) {
    Shape shape(deep ? DeepRimMesh : RimMesh);
    shape.at = Standing();
    shape.look = {.colour = palette::Chrome, .roughness = 0.3f, .metal = 0.9f};
    if (deep) {
        shape.Lathe({{0.62f, Half * 0.84f}, {0.585f, Half}, {0.55f, Half * 0.84f},
                        {0.52f, -Half * 0.2f}, {0.34f, -Half * 0.35f}, {0.32f, Half * 0.2f},
                        {0.22f, Half * 0.5f}, {0, Half * 0.55f}},
            28);
        AddNuts(shape, 0.43f, -Half * 0.28f);
    } else {
        shape.Lathe({{0.62f, Half * 0.84f}, {0.585f, Half}, {0.55f, Half * 0.84f},
                        {0.50f, Half * 0.15f}, {0.37f, Half * 0.32f}, {0.35f, Half * 0.62f},
                        {0.20f, Half * 0.66f}, {0.17f, Half}, {0, Half * 1.02f}},
            28);
        AddNuts(shape, 0.275f, Half * 0.63f);
    }
    return std::move(shape.mesh);
}

// ---- For sale. All share a deep bed, and differ in what fills it. ----

constexpr Look Polished{.colour = palette::Chrome, .roughness = 0.22f, .metal = 1};
constexpr Look Behind{.colour = 0x2A2C30, .roughness = 0.6f};

Shape DeepBed(std::string name) {
    Shape shape(std::move(name));
    shape.at = Standing();
    shape.look = Polished;
    shape.Lathe({{0.62f, Half * 0.84f}, {0.595f, Half * 1.02f}, {0.56f, Half * 0.9f},
                    {0.54f, -Half * 0.5f}},
        28);
    shape.look = Behind;
    shape.Lathe({{0.55f, -Half * 0.3f}, {0, -Half * 0.3f}}, 20);
    shape.look = Polished;
    return shape;
}

void AddHub(Shape& shape, float radius = 0.15f) {
    shape.Lathe({{radius, Half * 0.3f}, {radius - 0.01f, Half * 0.85f},
                    {radius * 0.47f, Half * 0.95f}, {0, Half * 0.95f}},
        18);
}

// Calls it once for each part of the circle.
void Around(Shape& shape, int count, const std::function<void()>& add, float from = 0) {
    for (int i = 0; i < count; ++i) {
        const auto turned = shape.Move(Turned(from + 360.0f * float(i) / float(count), {0, 1, 0}));
        add();
    }
}

// Spokes that lean out of the bed.
MeshData Spokes(std::string name, int count, float wide) {
    Shape shape = DeepBed(std::move(name));
    AddHub(shape);
    Around(shape, count, [&] {
        const auto leaning = shape.Move(Shifted({0, Half * 0.66f, 0.34f}) * Turned(-9, {1, 0, 0}));
        shape.Box({0, 0, 0}, {wide, 0.07f, 0.46f}, 0.025f);
    });
    return std::move(shape.mesh);
}

// Blades, as if it blew air over the brakes.
MeshData Turbine(std::string name) {
    Shape shape = DeepBed(std::move(name));
    AddHub(shape, 0.17f);
    Around(shape, 14, [&] {
        const auto leaning = shape.Move(
            Shifted({0.05f, Half * 0.55f, 0.35f}) * Turned(11, {0, 1, 0}) * Turned(38, {0, 0, 1}));
        shape.Box({0, 0, 0}, {0.10f, 0.022f, 0.42f}, 0.008f);
    });
    return std::move(shape.mesh);
}

// Thin rods that cross each other, as on a bicycle.
MeshData Net(std::string name) {
    Shape shape = DeepBed(std::move(name));
    AddHub(shape, 0.13f);
    const auto at = [](float degrees, float away, float up) {
        const float turn = glm::radians(degrees);
        return float3(std::sin(turn) * away, Half * up, std::cos(turn) * away);
    };
    Around(shape, 10, [&] {
        for (const float lean : {-30.0f, 30.0f})
            shape.Limb(at(0, 0.12f, 0.75f), at(lean, 0.56f, 0.62f), 0.02f, 0.016f, 6, 1);
    });
    return std::move(shape.mesh);
}

// One polished bowl, which shows the whole street.
MeshData Bowl(std::string name) {
    Shape shape = DeepBed(std::move(name));
    shape.Lathe({{0.56f, Half * 0.85f}, {0.50f, Half * 0.30f}, {0.38f, -Half * 0.05f},
                    {0.24f, Half * 0.02f}, {0.20f, Half * 0.45f}, {0.11f, Half * 0.62f},
                    {0.09f, Half * 0.98f}, {0, Half * 1.05f}},
        28);
    AddNuts(shape, 0.32f, -Half * 0.05f);
    return std::move(shape.mesh);
}

// A steel disc with round windows, each in a bright ring.
MeshData Portholes(std::string name) {
    Shape shape = DeepBed(std::move(name));
    shape.Lathe({{0.56f, Half * 0.5f}, {0.52f, Half * 0.42f}, {0.30f, Half * 0.52f},
                    {0.22f, Half * 0.72f}, {0.12f, Half * 0.76f}, {0.11f, Half}, {0, Half * 1.03f}},
        28);
    Around(shape, 8, [&] {
        const auto there = shape.Move(Shifted({0, Half * 0.45f, 0.41f}));
        shape.look = Polished;
        shape.Lathe({{0.092f, 0}, {0.085f, 0.022f}, {0.066f, 0.020f}}, 14);
        shape.look = Behind;
        shape.Lathe({{0.07f, 0.012f}, {0, 0.012f}}, 14);
    });
    return std::move(shape.mesh);
}

// Many fine rays round a golden middle.
MeshData Sun(std::string name) {
    Shape shape = DeepBed(std::move(name));
    Around(shape, 24, [&] {
        shape.Limb({0, Half * 0.72f, 0.16f}, {0, Half * 0.72f, 0.56f}, 0.011f, 0.019f, 6, 1);
    });
    shape.look = {.colour = 0xE6B04A, .roughness = 0.25f, .metal = 1};
    AddHub(shape, 0.19f);
    return std::move(shape.mesh);
}

// Five pairs of arms that open towards the edge.
MeshData Petals(std::string name) {
    Shape shape = DeepBed(std::move(name));
    AddHub(shape, 0.16f);
    Around(shape, 5, [&] {
        for (const float side : {-1.0f, 1.0f}) {
            const auto arm = shape.Move(Shifted({side * 0.085f, Half * 0.64f, 0.34f}) *
                                        Turned(side * 17, {0, 1, 0}) * Turned(-8, {1, 0, 0}));
            shape.Box({0, 0, 0}, {0.075f, 0.07f, 0.47f}, 0.025f);
        }
    });
    return std::move(shape.mesh);
}

// Long nuts that stand out like thorns: keep your distance.
MeshData Thorns(std::string name) {
    Shape shape = DeepBed(std::move(name));
    shape.Lathe({{0.56f, Half * 0.6f}, {0.40f, Half * 0.35f}, {0.26f, Half * 0.6f},
                    {0.18f, Half * 0.8f}, {0.13f, Half * 1.3f}, {0, Half * 1.7f}},
        28);
    const auto thorn = [&] {
        const auto there = shape.Move(Shifted({0, Half * 0.38f, 0.41f}));
        shape.Lathe({{0.05f, 0}, {0.05f, 0.05f}, {0.036f, 0.07f}, {0, 0.30f}}, 8);
    };
    Around(shape, 10, thorn);
    return std::move(shape.mesh);
}

struct RimForSale {
    const char* name;
    MeshData (*make)(std::string name);
};
// TX
constexpr RimForSale ForSale[] = {
    {"Five spokes", [](std::string name) { return Spokes(std::move(name), 5, 0.15f); }},
    {"Eight spokes", [](std::string name) { return Spokes(std::move(name), 8, 0.07f); }},
    {"Star", [](std::string name) { return Spokes(std::move(name), 6, 0.20f); }},
    {"Turbine", Turbine},
    {"Wire net", Net},
    {"Mirror bowl", Bowl},
    {"Portholes", Portholes},
    {"Sunburst", Sun},
    {"Petals", Petals},
    {"Thorns", Thorns},
};

}  // namespace

const std::vector<std::string>& RimsForSale() {
    static const std::vector<std::string> names = [] {
        std::vector<std::string> all;
        for (const RimForSale& rim : ForSale)
            all.push_back("Rims/" + std::string(rim.name));
        return all;
    }();
    return names;
}

std::vector<MeshData> TruckWheels() {
    Shape single(TyreMesh), twins(TwinTyresMesh);
    AddTyre(single, 0);
    AddTyre(twins, 0);
    AddTyre(twins, -Apart);
    std::vector<MeshData> meshes{std::move(single.mesh), std::move(twins.mesh)};
    for (const bool deep : {false, true})
        meshes.push_back(Rim(deep));
    for (const std::string& rim : RimsForSale())
        meshes.push_back(MakeRim(rim));
    return meshes;
}

MeshData MakeRim(const std::string& forSale) {
    const auto number = std::ranges::find(RimsForSale(), forSale) - RimsForSale().begin();
    return ForSale[number].make(forSale);
}

void AddPlainWheels(Shape& shape, const Axles& axles, int segments) {
    const auto add = [&](float z, bool twins) {
        const float radius = axles.radius, out = axles.apart / 2 + Half * radius;
        const float in = out - radius * (twins ? 2 * Half + Apart : 2 * Half);
        for (const int side : BothSidesOf) {
            const auto lying = shape.Move(
                Shifted({0, radius, z}) * Turned(-90.0f * side, {0, 0, 1}));
            shape.look = Rubber;
            shape.Lathe(
                {{radius, in}, {radius, out}, {radius, out}, {radius * 0.6f, out}}, segments);
            shape.look = {.colour = 0xA6A9AD, .roughness = 0.45f};
            shape.Lathe({{radius * 0.6f, out - 0.01f}, {0, out - 0.05f}}, segments);
        }
    };
    if (axles.front != 0) add(axles.front, false);
    for (float z : axles.rear)
        add(z, axles.twins);
}
