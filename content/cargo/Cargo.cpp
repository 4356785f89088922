#include "content/cargo/Cargo.h"

#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"
#include "driving/offers/CargoKinds.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Quality.h"

namespace {

// Hundreds of pieces may lie on one bed: each has to do with few triangles.
constexpr Look Carton{.colour = 0xBE9663, .roughness = 0.9f},
    Tape{.colour = 0xD9C08A, .roughness = 0.5f}, Slat{.colour = 0xB98A55, .roughness = 0.85f};

int Round(int segments) {
    return Quality::Now().plain ? segments / 2 + 1 : segments;
}

void AddCarton(Shape& shape, float3 size, const Look& look) {
    shape.look = look;
    shape.Box({0, size.y / 2, 0}, size, 0.012f);
}

// On the long sides of a carton.
void AddLabel(Shape& shape, float3 size, float2 middle, float2 label, const Look& look) {
    shape.look = look;
    shape.Box({middle.x, middle.y, 0}, {label, size.z + 0.006f}, 0);
}

// An open crate of slats, with room for what is put in.
void AddCrate(Shape& shape, float3 size, int slats, const Look& look) {
    constexpr float Thick = 0.016f;
    shape.look = look;
    shape.Box({0, Thick / 2, 0}, {size.x, Thick, size.z}, 0);
    for (int slat = 0; slat < slats; ++slat) {
        const float high = size.y / float(slats), middle = high * (float(slat) + 0.5f);
        for (const int side : {-1, 1}) {
            shape.Box({0, middle, side * (size.z - Thick) / 2}, {size.x, high * 0.8f, Thick}, 0);
            shape.Box({side * (size.x - Thick) / 2, middle, 0},
                {Thick, high * 0.8f, size.z - 2 * Thick}, 0);
        }
    }
}

// A sack that lies: soft, thinner towards its ends, with a printed band.
void AddSack(Shape& shape, float3 middle, float3 size, uint32_t cloth, uint32_t band, int across) {
    const auto bulge = [](float share) {
        return std::sqrt(std::max(0.0f, 1 - std::pow(std::abs(share), 4.0f)));
    };
    for (const int side : {-1, 1}) {
        shape.Patch(Steps(across), Steps(5), [&](float u, float v) {
            const float x = 2 * u - 1, z = 2 * v - 1, high = 0.16f + 0.84f * bulge(x) * bulge(z);
            shape.look = {.colour = std::abs(x) < 0.3f ? band : cloth, .roughness = 0.95f};
            return Spot{middle + size / 2.0f * float3(x, side * high, z),
                Unit(float3(x * x * x * 0.8f, side * 1.0f, z * z * z * 0.9f))};
        });
    }
}

void Boxes(Shape& shape) {
    const float3 size(0.5f, 0.38f, 0.42f);
    AddCarton(shape, size, Carton);
    shape.look = Tape;
    shape.Box({0, size.y / 2, 0}, {0.06f, size.y + 0.005f, size.z + 0.005f}, 0);
    AddLabel(
        shape, size, {0.14f, 0.12f}, {0.12f, 0.09f}, {.colour = palette::Cream, .roughness = 0.8f});
}

void Cement(Shape& shape) {
    for (int sack = 0; sack < 4; ++sack) {
        AddSack(shape, {0, 0.055f + 0.105f * float(sack), 0}, {0.62f, 0.115f, 0.42f},
            sack % 2 ? 0xB9B4A8 : 0xC6C1B5, palette::Red, 7);
    }
}

void Bricks(Shape& shape) {
    constexpr float3 Brick{0.205f, 0.062f, 0.1f};
    for (int course = 0; course < 6; ++course) {
        for (int row = 0; row < 4; ++row) {
            for (int column = 0; column < 3; ++column) {
                const bool inside = row % 3 && column == 1 && course < 5;
                if (inside) continue;
                shape.look = {.colour = Varied(0xB05A38,
                                  0.07f * float((course * 5 + row * 3 + column * 7) % 5 - 2)),
                    .roughness = 0.95f};
                shape.Box({(float(column) - 1) * Brick.x, Brick.y * (float(course) + 0.5f),
                              (float(row) - 1.5f) * Brick.z},
                    Brick - float3(0.008f, 0.006f, 0.008f), 0);
            }
        }
    }
}

void Sand(Shape& shape) {
    shape.look = {.colour = palette::Sand, .roughness = 1};
    const auto height = [](float x, float z) {
        const float edge = std::pow(
            Clamp01(1 - std::pow(std::abs(x), 6.0f)) * Clamp01(1 - std::pow(std::abs(z), 6.0f)),
            0.5f);
        return edge * (0.55f + 0.45f * std::exp(-2.2f * (x * x + z * z)) +
                          0.07f * (Noise({x * 4 + 9, z * 6 + 9}) - 0.5f));
    };
    shape.Sheet(18, 22, [&](float u, float v) {
        const float x = 2 * u - 1, z = 1 - 2 * v;
        return float3(x, height(x, z), z) * float3(0.5f, 0.5f, 1);
    });
}

void Groceries(Shape& shape) {
    const float3 size(0.5f, 0.26f, 0.4f);
    AddCarton(shape, size, {.colour = 0x2F7D86, .roughness = 0.7f});
    AddLabel(shape, size, {0, 0.14f}, {0.42f, 0.08f}, {.colour = palette::Gold, .roughness = 0.7f});
    constexpr uint32_t Packets[] = {
        palette::Red, palette::Gold, palette::Green, palette::Cream, palette::Orange, 0x3C6FB0};
    for (int i = 0; i < 6; ++i) {
        shape.look = {.colour = Packets[i], .roughness = 0.5f};
        const float high = 0.08f + 0.015f * float(i * 5 % 4);
        shape.Box({(float(i % 3) - 1) * 0.155f, size.y + high / 2, i < 3 ? -0.095f : 0.095f},
            {0.14f, high, 0.17f}, 0);
    }
}

void Electronics(Shape& shape) {
    const float3 size(0.55f, 0.42f, 0.26f);
    AddCarton(shape, size, {.colour = 0xE9E4D6, .roughness = 0.7f});
    AddLabel(
        shape, size, {-0.05f, 0.24f}, {0.36f, 0.22f}, {.colour = 0x14202E, .roughness = 0.25f});
    AddLabel(shape, {0, 0, size.z + 0.004f}, {-0.05f, 0.24f}, {0.32f, 0.18f},
        {.colour = 0x3E9DB0, .roughness = 0.25f});
    AddLabel(
        shape, size, {0, 0.06f}, {0.55f, 0.05f}, {.colour = palette::Orange, .roughness = 0.6f});
}

void Glassware(Shape& shape) {
    const float3 size(0.45f, 0.22f, 0.34f);
    AddCrate(shape, size, 2, Slat);
    shape.look = {.colour = 0xD9C27A, .roughness = 1};
    shape.Box({0, 0.1f, 0}, {size.x - 0.04f, 0.16f, size.z - 0.04f}, 0);
    shape.look = {.colour = 0x8FC9B4, .roughness = 0.08f};
    for (int bottle = 0; bottle < 6; ++bottle) {
        const auto at = shape.Move(
            Shifted({(float(bottle % 3) - 1) * 0.135f, 0.16f, bottle < 3 ? -0.075f : 0.075f}));
        shape.Lathe(
            {{0.045f, 0}, {0.045f, 0.07f}, {0.016f, 0.12f}, {0.018f, 0.16f}, {0, 0.16f}}, Round(7));
    }
}

void Rice(Shape& shape) {
    AddSack(shape, {0, 0.085f, 0}, {0.64f, 0.17f, 0.4f}, 0xEFE8D6, 0x2C8A5A, 9);
}

// A chest of drawers, and a chair that rides on it.
void Furniture(Shape& shape) {
    const float3 size(0.85f, 0.78f, 0.46f);
    shape.look = {.colour = 0x8A5230, .roughness = 0.45f};
    shape.Box({0, 0.06f + size.y / 2, 0}, size - float3(0.03f, 0, 0.03f), 0.012f);
    shape.Box({0, 0.06f + size.y, 0}, {size.x, 0.03f, size.z}, 0.01f);
    for (const float x : {-0.36f, 0.36f}) {
        for (const float z : {-0.17f, 0.17f})
            shape.Box({x, 0.03f, z}, {0.06f, 0.06f, 0.06f}, 0);
    }
    for (int drawer = 0; drawer < 3; ++drawer) {
        const float height = 0.2f + 0.24f * float(drawer);
        shape.look = {.colour = 0xA6683E, .roughness = 0.4f};
        shape.Box({0, height, -size.z / 2 + 0.012f}, {size.x - 0.12f, 0.2f, 0.02f}, 0.006f);
        shape.look = {.colour = palette::Gold, .roughness = 0.3f, .metal = 0.8f};
        for (const float x : {-0.2f, 0.2f})
            shape.Box({x, height, -size.z / 2 - 0.002f}, {0.07f, 0.02f, 0.02f}, 0);
    }
    const auto chair = shape.Move(Shifted({0.02f, 0.06f + size.y + 0.015f, 0.02f}));
    shape.look = {.colour = palette::Red, .roughness = 0.8f};
    shape.Box({0, 0.035f, 0}, {0.4f, 0.07f, 0.38f}, 0.02f);
    shape.look = {.colour = 0x6B3F26, .roughness = 0.5f};
    for (const float x : {-0.17f, 0.17f}) {
        for (const float z : {-0.16f, 0.16f})
            shape.Box({x, 0.27f, z}, {0.035f, 0.42f, 0.035f}, 0);
    }
}

void Fruit(Shape& shape) {
    const float3 size(0.5f, 0.24f, 0.36f);
    AddCrate(shape, size, 3, Slat);
    constexpr uint32_t Fruits[] = {0xE8862A, 0xC8322A, 0x6FA03A, 0xE8B43C};
    shape.look = {.colour = 0x5A7A30, .roughness = 0.9f};
    shape.Box({0, 0.1f, 0}, {size.x - 0.04f, 0.18f, size.z - 0.04f}, 0);
    for (int i = 0; i < 12; ++i) {
        shape.look = {.colour = Fruits[i % 4 / 2 * 2 + (i / 4) % 2], .roughness = 0.5f};
        shape.Ball({(float(i % 4) - 1.5f) * 0.112f, 0.21f + 0.012f * float(i * 7 % 3),
                       (float(i / 4) - 1) * 0.105f},
            float3(0.058f), Round(6));
    }
}

void Bread(Shape& shape) {
    const float3 size(0.5f, 0.16f, 0.4f);
    AddCrate(shape, size, 1, {.colour = 0x3C78B4, .roughness = 0.5f});
    for (int i = 0; i < 6; ++i) {
        const uint32_t crust = i % 2 ? 0xC98A45 : 0xD89C55;
        AddSack(shape, {(float(i % 3) - 1) * 0.152f, 0.1f, i < 3 ? -0.092f : 0.092f},
            {0.145f, 0.13f, 0.175f}, crust, crust, 4);
    }
}

void Medicine(Shape& shape) {
    const float3 size(0.45f, 0.32f, 0.34f);
    AddCarton(shape, size, {.colour = 0xF4F3EC, .roughness = 0.5f});
    const Look green{.colour = 0x1F8A5C, .roughness = 0.5f};
    AddLabel(shape, size, {0, 0.18f}, {0.16f, 0.05f}, green);
    AddLabel(shape, size, {0, 0.18f}, {0.05f, 0.16f}, green);
    AddLabel(shape, size, {0, 0.04f}, {0.45f, 0.035f}, {.colour = 0x3C78B4, .roughness = 0.5f});
    shape.look = green;
    for (const float2 bar : {float2(0.16f, 0.05f), float2(0.05f, 0.16f)})
        shape.Box({0, size.y, 0}, {bar.x, 0.006f, bar.y}, 0);
}

void Water(Shape& shape) {
    shape.look = {.colour = 0x6FB4DC, .roughness = 0.08f};
    shape.Lathe({{0.10f, 0}, {0.132f, 0.02f}, {0.135f, 0.15f}, {0.125f, 0.17f}, {0.135f, 0.19f},
                    {0.135f, 0.34f}, {0.05f, 0.43f}, {0.03f, 0.45f}},
        Round(12));
    shape.look = {.colour = 0xF1EFE8, .roughness = 0.4f};
    shape.Lathe({{0.034f, 0.445f}, {0.034f, 0.49f}, {0, 0.49f}}, 8);
}

void Gas(Shape& shape) {
    shape.look = {.colour = 0x57A83C, .roughness = 0.35f};
    shape.Lathe({{0.09f, 0}, {0.10f, 0.04f}, {0.135f, 0.09f}, {0.15f, 0.19f}, {0.135f, 0.29f},
                    {0.06f, 0.36f}, {0, 0.37f}},
        Round(12));
    shape.Lathe({{0.085f, 0.34f}, {0.088f, 0.47f}, {0.08f, 0.48f}, {0.076f, 0.34f}}, Round(10));
    shape.look = {.colour = palette::Gold, .roughness = 0.3f, .metal = 0.7f};
    shape.Lathe({{0.022f, 0.36f}, {0.02f, 0.43f}, {0, 0.43f}}, 6);
}

void Oil(Shape& shape) {
    shape.look = {.colour = 0x27588E, .roughness = 0.35f};
    const float r = 0.285f;
    shape.Lathe({{r, 0}, {r, 0.28f}, {r + 0.012f, 0.295f}, {r, 0.31f}, {r, 0.57f},
                    {r + 0.012f, 0.585f}, {r, 0.60f}, {r, 0.87f}, {r, 0.88f}, {r - 0.015f, 0.88f},
                    {r - 0.015f, 0.865f}, {0, 0.865f}},
        Round(16));
    shape.look = {.colour = palette::Red, .roughness = 0.4f};
    shape.Lathe({{r + 0.002f, 0.36f}, {r + 0.002f, 0.52f}}, Round(16));
    shape.look = {.colour = palette::Chrome, .roughness = 0.3f, .metal = 0.8f};
    const auto plug = shape.Move(Shifted({0.17f, 0.865f, 0}));
    shape.Lathe({{0.035f, 0}, {0.035f, 0.014f}, {0, 0.014f}}, 8);
}

constexpr void (*Pieces[])(Shape&) = {Boxes, Cement, Bricks, Sand, Groceries, Electronics,
    Glassware, Rice, Furniture, Fruit, Bread, Medicine, Water, Gas, Oil};
static_assert(std::size(Pieces) == CargoKinds.size());

std::string NameOf(size_t cargo) {
    return "Cargo/" + std::string(CargoKinds[cargo].name);
}

void PlacePiece(Object& root) {
    root.Add<MeshRenderer>(Mesh::Named("Cargo/" + root.name), Material::Shared("solid", "Solid"));
}

}  // namespace

void AddCargoTemplates() {
    for (size_t cargo = 0; cargo < CargoKinds.size(); ++cargo)
        AddTemplate(NameOf(cargo), PlacePiece);
}

std::vector<Asset> CargoAssets() {
    std::vector<Asset> assets;
    for (size_t cargo = 0; cargo < CargoKinds.size(); ++cargo) {
        assets.push_back(MeshAsset(NameOf(cargo), [cargo] {
            Shape shape;
            Pieces[cargo](shape);
            return std::move(shape.mesh);
        }));
    }
    return assets;
}
