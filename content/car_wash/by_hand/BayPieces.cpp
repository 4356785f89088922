/*
 * Builds the meshes of the hand wash out of boxes, patches and turned profiles, and hands them out
 * as assets. Each maker fills a local Shape, whose look applies to what is added after it, and
 * gives back its mesh. HandsOnPieceAssets puts the makers into one table; a mesh is made only when
 * its asset is run, then named, and for some pieces shaded. Sizes shared with the code that places
 * the pieces come from Pieces.h, so that posts, doors and shelves meet what is hung on them.
 */
#include "content/car_wash/by_hand/Pieces.h"
#include "content/grounds/Floors.h"
#include "content/shapes/Palette.h"
#include "content/shapes/Shade.h"
#include "engine/drawing/Mesh.h"

namespace {

constexpr uint32_t White = 0xEFF1EE, Aqua = 0x2C93AE, Yellow = 0xF2B632, Tile = 0x9AA6A8,
                   Wood = 0xB07A48;
constexpr int BothSides[] = {-1, 1};

}  // namespace

// Wet tiles under the car with a drain round them, and paving as far as the garages.
MeshData MakeWashFloor() {
    Shape shape;
    // The garages begin at GaragesFrom, so the paving runs 0.4 m in below them and leaves no gap
    // at the doors.
    constexpr float X = 4.6f, Z = GaragesFrom + 0.4f;
    AddGround(shape, {-X, -Z, X, Z}, 0.002f, 0.6f, [](float2 place) {
        const float2 from = glm::abs(place);
        // The drain below follows the same limits, 2.9 and 4.2. abs folds the four quarters into
        // one: a place at (-2, 4) is tested as (2, 4) and is wet.
        const bool wet = from.x < 2.9f && from.y < 4.2f;
        const uint32_t colour = wet ? Tile : 0xBDB5A6u;
        return Look{Varied(colour, 0.1f * (Patches(place, 1.7f) - 0.5f)), wet ? 0.3f : 0.75f, 1};
    });
    shape.look = {palette::Steel, 0.45f, 1};
    const auto strip = [&](float3 from, float3 to) {
        // Across the strip, 9 cm to either side. As it is taken from the direction of the strip,
        // the corners go round the same way for lengthwise and crosswise ones, and both face up.
        const float3 along = Unit(to - from), aside = glm::cross(float3(0, 1, 0), along) * 0.09f;
        shape.Quad(from - aside, to - aside, to + aside, from + aside);
    };
    constexpr float Height = 0.006f;
    for (int side : BothSides) {
        strip({side * 2.9f, Height, -4.2f}, {side * 2.9f, Height, 4.2f});
        strip({-2.9f, Height, side * 4.2f}, {2.9f, Height, side * 4.2f});
    }
    // A plain return does not move a member of a local; without std::move the whole mesh would be
    // copied.
    return std::move(shape.mesh);
}

// A light roof on four posts: from all sides one sees him work.
MeshData MakePavilion() {
    constexpr float Overhang = 0.55f, Thick = 0.2f;
    Shape shape;
    for (int x : BothSides) {
        for (int z : BothSides) {
            const float3 foot{x * PavilionPosts, 0, z * PavilionHalf};
            shape.look = {White, 0.4f};
            shape.Box(
                foot + float3(0, PavilionHeight / 2, 0), {0.15f, PavilionHeight, 0.15f}, 0.03f);
            shape.look = {Aqua, 0.5f};
            shape.Box(foot + float3(0, 0.3f, 0), {0.24f, 0.6f, 0.24f}, 0.03f);
        }
    }
    shape.look = {White, 0.45f};
    shape.Box({0, PavilionHeight + Thick / 2, 0},
        {2 * (PavilionPosts + Overhang), Thick, 2 * (PavilionHalf + Overhang)}, 0.05f);
    shape.look = {Aqua, 0.45f};
    for (int side : BothSides) {
        // The edge is 14 cm taller than the slab round the same middle, so it stands out 7 cm
        // above and below and hides the rim.
        shape.Box({side * (PavilionPosts + Overhang), PavilionHeight + Thick / 2, 0},
            {0.08f, Thick + 0.14f, 2 * (PavilionHalf + Overhang) + 0.1f}, 0.03f);
        shape.Box({0, PavilionHeight + Thick / 2, side * (PavilionHalf + Overhang)},
            {2 * (PavilionPosts + Overhang) + 0.1f, Thick + 0.14f, 0.08f}, 0.03f);
    }
    // What warms the water, and is all that one sees from the offices above.
    const float top = PavilionHeight + Thick;
    for (int row : {-1, 1}) {
        for (int i = -2; i <= 2; ++i) {
            // Tilted by 6 degrees, a panel sinks at its low edge by 1.35 times the sine of 6,
            // about 0.14 m. The lift of 0.16 keeps that edge at the roof instead of deep inside
            // it.
            const auto panel = shape.Move(
                Shifted({float(row) * 1.85f, top + 0.16f, float(i) * 1.45f}) *
                Turned(6, {0, 0, 1}));
            shape.look = {palette::Chrome, 0.4f, 0.6f};
            shape.Box({0, 0, 0}, {2.7f, 0.05f, 1.32f}, 0.01f);
            shape.look = {0x1F3F6B, 0.15f};
            for (int half : BothSides)
                shape.Box({float(half) * 0.66f, 0.02f, 0}, {1.26f, 0.03f, 1.22f}, 0.005f);
        }
    }
    // Slats of wood below the roof, with tubes of light between them.
    shape.look = {Wood, 0.6f};
    // Slats come every 0.62 m and are 0.3 wide. The tubes at 1.55 hang midway between the slats at
    // 1.24 and 1.86, so a new spacing has to move them too.
    for (int i = -6; i <= 6; ++i)
        shape.Box({float(i) * 0.62f, PavilionHeight - 0.035f, 0},
            {0.3f, 0.05f, 2 * PavilionHalf + 0.8f}, 0.01f);
    shape.look = {.colour = 0xFFF3DC, .roughness = 0.4f, .glow = 1};
    for (int side : BothSides)
        shape.Box({side * 1.55f, PavilionHeight - 0.07f, 0}, {0.09f, 0.05f, 6.4f}, 0.015f);
    return std::move(shape.mesh);
}

// The front lies at z = 0 and the garage reaches back to GarageLength, so half a turn makes the
// one for the other end. GarageWidth is clear inside: the walls stand outside it.
MeshData MakeGarage() {
    constexpr float Wall = 0.16f, X = GarageWidth / 2;
    Shape shape;
    shape.look = {palette::Plaster, 0.85f};
    for (int side : BothSides)
        shape.Box({side * (X + Wall / 2), GarageHeight / 2, GarageLength / 2},
            {Wall, GarageHeight, GarageLength}, 0.03f);
    // Fills the wall from DoorHeight up to GarageHeight and leaves the doorway below it open.
    for (const float end : {0.06f, GarageLength - 0.06f})
        shape.Box({0, (GarageHeight + DoorHeight) / 2, end},
            {GarageWidth + 2 * Wall, GarageHeight - DoorHeight, 0.3f}, 0.03f);
    shape.look = {Aqua, 0.5f};
    shape.Box({0, GarageHeight + 0.08f, GarageLength / 2 - 0.1f},
        {GarageWidth + 0.7f, 0.16f, GarageLength + 0.6f}, 0.04f);
    shape.look = {Yellow, 0.5f};
    for (int side : BothSides) {
        // These reach 8 cm into the doorway at each side while the roller door ends 6 cm from the
        // wall, so they cover its edges by 2 cm.
        for (const float end : {-0.04f, GarageLength + 0.04f})
            shape.Box({side * (X - 0.03f), DoorHeight / 2, end}, {0.1f, DoorHeight, 0.12f}, 0.02f);
    }
    shape.look = {0x2B3033, 0.9f};
    shape.Box({0, 0.01f, GarageLength / 2}, {GarageWidth, 0.02f, GarageLength}, 0.005f);
    return std::move(shape.mesh);
}

// One sheet in soft waves. Slats with gaps between them would be thinner than a pixel from where
// one watches the washing, and shimmer.
MeshData MakeRollerDoor() {
    constexpr int Slats = 10, Parts = 4;
    constexpr float High = DoorHeight / Slats, Half = (GarageWidth - 0.12f) / 2;
    Shape shape;
    for (const float side : {-1.0f, 1.0f}) {
        // Each slat is one wave of four steps: z goes from 0 at the seam to 0.024 in the middle
        // and back. The other side mirrors this, so the two sheets meet at the seams.
        shape.Patch({-Half, Half}, Steps(Slats * Parts), [&](float x, float v) {
            const float wave = 2 * Pi * v * Slats, depth = 0.012f;
            shape.look = {Varied(0xD5DBDA, 0.12f * (0.5f - 0.5f * std::cos(wave)) - 0.16f), 0.6f};
            // The derivative of the depth by height, with High as the length of a wave. The normal
            // takes only half of it, which shades the slats more softly than their true shape
            // would.
            const float slope = depth * std::sin(wave) * 2 * Pi / High;
            return Spot{{x, v * DoorHeight, side * (0.012f - depth * std::cos(wave))},
                Unit(float3(0, -slope * 0.5f, side))};
        });
    }
    shape.look = {0x8E979B, 0.5f};
    shape.Box({0, 0.04f, 0}, {2 * Half, 0.08f, 0.07f}, 0.015f);  // the bar that one lifts it by
    return std::move(shape.mesh);
}

// A low rack, so that one sees him over it. The lances hang in front, sponge and cloth lie on top.
MeshData MakeToolRack() {
    Shape shape;
    shape.look = {White, 0.4f};
    for (int side : BothSides)
        shape.Box({side * 0.84f, RackHeight / 2, -0.16f}, {0.07f, RackHeight, 0.3f}, 0.02f);
    shape.look = {Wood, 0.6f};
    for (int i = 0; i < 3; ++i)
        shape.Box({0, 0.28f + float(i) * 0.2f, -0.05f}, {1.64f, 0.16f, 0.03f}, 0.01f);
    shape.look = {Aqua, 0.5f};
    // Its upper face lies at exactly RackHeight, from which the bottles here and the tools in
    // HandsOnBay.cpp are measured.
    shape.Box({0, RackHeight - 0.03f, -0.16f}, {1.8f, 0.06f, 0.38f}, 0.02f);
    // The pump behind it, a bucket, and bottles.
    shape.look = {Yellow, 0.35f};
    shape.Box({-0.5f, 0.36f, -0.5f}, {0.5f, 0.44f, 0.36f}, 0.07f);
    shape.look = {palette::Rubber, 0.7f};
    for (int side : BothSides) {
        const float x = -0.5f + float(side) * 0.27f;
        // Radius and height of the axle are both 0.11, so the wheels just touch the ground.
        shape.Limb({x, 0.11f, -0.5f}, {x + 0.04f * float(side), 0.11f, -0.5f}, 0.11f, 0.11f, 12, 1);
    }
    {
        shape.look = {Aqua, 0.4f};
        const auto bucket = shape.Move(Shifted({0.35f, 0, 0.2f}));
        shape.Lathe(
            {{0, 0.01f}, {0.12f, 0.01f}, {0.155f, 0.3f}, {0.165f, 0.3f}, {0.165f, 0.285f}}, 16);
        shape.look = {0xF7FBFC, 0.9f};
        // The bucket has no inner wall. The foam starts at a radius of 0.152, where the wall
        // measures about 0.150, so no gap is left to look through.
        shape.Lathe({{0.152f, 0.26f}, {0.09f, 0.29f}, {0, 0.3f}}, 14);
    }
    constexpr uint32_t Bottles[] = {0xE86A92, 0x4FB36A, 0xF2B632};
    for (int i = 0; i < 3; ++i) {
        shape.look = {Bottles[i], 0.35f};
        const auto bottle = shape.Move(Shifted({0.48f + 0.13f * float(i), RackHeight, -0.24f}));
        shape.Lathe(
            {{0, 0}, {0.05f, 0}, {0.05f, 0.17f}, {0.02f, 0.22f}, {0.02f, 0.26f}, {0, 0.26f}}, 10);
    }
    return std::move(shape.mesh);
}

std::vector<Asset> HandsOnPieceAssets() {
    struct Piece {
        const char* name;
        MeshData (*make)();
        bool shaded = false;
    };
    // Static, because the lambdas below keep a reference to a row and run after this function has
    // returned. The names are also the keys by which HandsOnBay.cpp finds the meshes.
    static constexpr Piece Pieces[] = {{"Hand wash floor", MakeWashFloor},
        {"Pavilion", MakePavilion, true}, {"Car garage", MakeGarage, true},
        {"Roller door", MakeRollerDoor}, {"Tool rack", MakeToolRack, true},
        {"Pressure lance", MakePressureLance}, {"Foam lance", MakeFoamLance},
        {"Sponge", MakeSponge}, {"Cloth", MakeCloth}, {"Hose", MakeHose},
        {"Hose arm", MakeHoseArm}};
    std::vector<Asset> assets;
    for (const Piece& piece : Pieces) {
        assets.push_back(MeshAsset(piece.name, [&piece] {
            MeshData mesh = piece.make();
            // Has to come before the baking, which makes its own key from the name.
            mesh.name = piece.name;
            if (!piece.shaded) return mesh;
            Shade shade;
            shade.Add(mesh);
            shade.AddGround(12, 12);
            shade.BakeOnce(
                "hand_wash_" + mesh.name, {&mesh, 1}, {.reach = 2.5f, .rays = 24, .least = 0.25f});
            return mesh;
        }));
    }
    return assets;
}
