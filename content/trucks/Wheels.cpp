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

// For sale: spokes that lean out of a deep bed, or a polished dish.
MeshData Spokes(std::string name, int count, float wide) {
    Shape shape(std::move(name));
    shape.at = Standing();
    shape.look = {.colour = palette::Chrome, .roughness = 0.22f, .metal = 1};
    shape.Lathe({{0.62f, Half * 0.84f}, {0.595f, Half * 1.02f}, {0.56f, Half * 0.9f},
                    {0.54f, -Half * 0.5f}},
        28);
    shape.Lathe(
        {{0.15f, Half * 0.3f}, {0.14f, Half * 0.85f}, {0.07f, Half * 0.95f}, {0, Half * 0.95f}},
        18);
    for (int spoke = 0; spoke < count; ++spoke) {
        const auto turned = shape.Move(Turned(360.0f * float(spoke) / float(count), {0, 1, 0}) *
                                       Shifted({0, Half * 0.66f, 0.34f}) * Turned(-9, {1, 0, 0}));
        shape.Box({0, 0, 0}, {wide, 0.07f, 0.46f}, 0.025f);
    }
    shape.look = {.colour = 0x2A2C30, .roughness = 0.6f};
    shape.Lathe({{0.55f, -Half * 0.3f}, {0, -Half * 0.3f}}, 20);
    return std::move(shape.mesh);
}

}  // namespace

const std::vector<std::string>& RimsForSale() {
    static const std::vector<std::string> names{
        "Rims/Five spokes", "Rims/Eight spokes", "Rims/Star"};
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
    meshes.push_back(Spokes(RimsForSale()[0], 5, 0.15f));
    meshes.push_back(Spokes(RimsForSale()[1], 8, 0.07f));
    meshes.push_back(Spokes(RimsForSale()[2], 6, 0.20f));
    return meshes;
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
