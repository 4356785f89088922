/*
 * Builds the meshes of a restaurant hall, its plaza, a sign on poles, ponds with huts and a
 * market. Each Make function fills a local Shape and hands over its mesh, while the helpers add
 * furniture, yard, lights and prayer room to the Shape they are given. The look set last applies
 * to the pieces added after it, so it has to be set before each group. What Move returns must be
 * kept in a named local: moves nest, and each one lasts until the scope that holds it ends.
 */
#include "content/buildings/Roofs.h"
#include "content/buildings/Walls.h"
#include "content/buildings/Yard.h"
#include "content/depot/sites/SitePieces.h"
#include "engine/base/Random.h"

namespace {

// The point given is on the floor under the middle of the table, and all heights below count from
// there.
void AddTableSet(Shape& shape, float3 at) {
    const auto moved = shape.Move(Shifted(at));
    shape.look = {palette::Wood, 0.5f};
    shape.Box({0, 0.74f, 0}, {1.9f, 0.06f, 0.85f}, 0.02f);
    for (int side : {-1, 1}) {
        shape.Box({side * 0.75f, 0.37f, 0}, {0.08f, 0.72f, 0.6f}, 0.01f);
        shape.Box({0, 0.44f, side * 0.75f}, {1.8f, 0.05f, 0.3f}, 0.01f);
        shape.Box({0, 0.22f, side * 0.75f}, {1.4f, 0.42f, 0.06f}, 0.01f);
    }
    shape.look = {0xE9E2D2, 0.3f};
    for (float x : {-0.6f, 0.0f, 0.55f}) {
        // Lathe turns its profile about the local origin, so each plate needs a move of its own.
        // The z offset of x * 0.2 keeps the three out of a straight line; the plate at 0.55 sits
        // 0.11 off the middle. Their profile starts at 0.77, the top of the board (0.74 plus half
        // of 0.06).
        const auto plate = shape.Move(Shifted({x, 0, x * 0.2f}));
        shape.Lathe({{0.11f, 0.77f}, {0.13f, 0.81f}, {0, 0.80f}}, 10);
    }
}

// What a kitchen has no room for: gas, crates, water on the roof of a small tower.
void AddKitchenYard(Shape& shape, float wall) {
    for (int i = 0; i < 5; ++i) {
        const auto at = shape.Move(Shifted({-13.5f + i * 0.62f, 0, wall + 0.9f}));
        // The remainder is zero for bottles 0 and 4, so the two ends take the second colour and
        // the three between them the first.
        shape.look = {i % 4 ? 0x3E8E63u : 0x2F6FA8u, 0.45f};
        shape.Lathe({{0.22f, 0.05f}, {0.24f, 0.2f}, {0.24f, 0.75f}, {0.1f, 0.95f}, {0.1f, 1.05f},
                        {0, 1.06f}},
            10);
    }
    constexpr uint32_t Crates[] = {palette::Red, palette::Gold, 0x2F6FA8};
    // Three columns of three, coloured by column. Crate 5 is in column 2 on layer 1, at x 4.32 and
    // height 0.49; layers are 0.32 apart for crates 0.3 high, which leaves a thin gap.
    for (int i = 0; i < 9; ++i) {
        shape.look = {Crates[i % 3], 0.6f};
        shape.Box(
            {3 + i % 3 * 0.66f, 0.17f + i / 3 * 0.32f, wall + 0.8f}, {0.6f, 0.3f, 0.42f}, 0.02f);
    }
    shape.look = {palette::Steel, 0.5f};
    // The legs lean inwards, from 0.9 off the centre at the ground to 0.7 at height 5, and so end
    // under the platform, which reaches 1 from the centre.
    for (const int x : {-1, 1}) {
        for (const int z : {-1, 1})
            shape.Limb({12 + x * 0.9f, 0, wall + 2.6f + z * 0.9f},
                {12 + x * 0.7f, 5, wall + 2.6f + z * 0.7f}, 0.07f, 0.06f, 6, 1);
    }
    shape.Box({12, 5, wall + 2.6f}, {2, 0.1f, 2}, 0.02f);
    // The platform is 0.1 thick around height 5, so the tank starts on its upper face at 5.05.
    const auto tank = shape.Move(Shifted({12, 5.05f, wall + 2.6f}));
    shape.look = {0xD98A2E, 0.45f};
    shape.Lathe({{0.8f, 0}, {0.85f, 0.3f}, {0.8f, 0.6f}, {0.85f, 0.9f}, {0.8f, 1.3f}, {0.3f, 1.6f},
                    {0, 1.62f}},
        16);
}

// From posts among the benches to the eaves of the hall.
void AddLightStrings(Shape& shape) {
    constexpr float Posts = 7.4f, Eaves = 21, High = 4.4f;
    constexpr int Bulbs = 9;
    // Gives four strings, at z -15.5, -6.5, 2.5 and 11.5. These lie halfway between the benches of
    // MakePlaza, which start at -20 with the same step of 9; change both together.
    for (float z = -15.5f; z < 18; z += 9) {
        shape.look = {palette::Steel, 0.5f};
        shape.Limb({Posts, 0, z}, {Posts, High + 0.1f, z}, 0.06f, 0.05f, 8, 1);
        std::vector<float3> wire;
        // Eleven points for nine bulbs, as the first and last are the fixings. The sine is zero at
        // both ends and largest in the middle, where point 5 hangs 0.9 below the straight line, at
        // about 3.25.
        for (int i = 0; i <= Bulbs + 1; ++i) {
            const float share = i / (Bulbs + 1.0f);
            wire.push_back({Blend(Posts, Eaves, share),
                Blend(High, 3.9f, share) - 0.9f * std::sin(Pi * share), z});
        }
        shape.look = {palette::Rubber, 0.7f};
        shape.Pipe(wire, 0.012f, 4);
        shape.look = {palette::TubeLight, 0.4f, 0, 1};
        // Skips both end points, so no bulb sits on the post or at the eaves.
        for (int i = 1; i <= Bulbs; ++i)
            shape.Ball(wire[i] - float3(0, 0.08f, 0), float3(0.065f), 6);
    }
}

// With a small dome, and taps beside the door.
void AddPrayerRoom(Shape& shape, const Restaurant& restaurant) {
    constexpr float Side = 7, Height = 3.4f;
    // The turn applies first and the shift second, so the room turns about its own centre and not
    // about the origin of the site.
    const auto at = shape.Move(Shifted({32, 0, 27}) * Turned(-90, {0, 1, 0}));
    shape.look = {0xB9B1A2, 0.8f};
    shape.Box({0, 0.12f, 0}, {Side + 2.4f, 0.24f, Side + 2.4f}, 0.04f);
    shape.look = {restaurant.wall, 0.88f};
    shape.Box({0, Height / 2, 0}, {Side, Height, Side}, 0.05f);
    for (const int heading : {0, 90, 180, -90}) {
        const auto wall = shape.Move(OnWall(heading, Side / 2));
        for (const float x : {-2.1f, 2.1f}) {
            const auto window = shape.Move(Shifted({x, 1.9f, 0}));
            // The 500 keeps the seed positive, since converting a negative float to unsigned is
            // undefined. The lowest case is heading -90 with x -2.1, about 389, and the eight
            // windows all get different seeds.
            AddWindow(shape, {1.1f, 1.5f}, uint32_t(heading + x * 10 + 500));
        }
        // The panel at heading 0 is the wooden one; the other three walls get the same shape in
        // another colour.
        shape.look = {heading == 0 ? palette::Wood : 0x2F7D5A, 0.6f};
        shape.Box({0, 1.35f, 0.03f}, {1.5f, 2.3f, 0.12f}, 0.03f);
    }
    shape.look = {palette::Cream, 0.8f};
    shape.Box({0, Height + 0.15f, 0}, {Side + 1.2f, 0.3f, Side + 1.2f}, 0.05f);
    const auto up = shape.Move(Shifted({0, Height + 0.3f, 0}));
    shape.Lathe({{1.9f, 0}, {1.9f, 0.7f}, {2.0f, 0.75f}}, 20);
    shape.look = {0x2F7D5A, 0.35f, 0.3f};
    // The dome starts at 0.7, a little below the top of the drum at 0.75, so no gap shows between
    // them.
    shape.Lathe({{1.85f, 0.7f}, {2.05f, 1.3f}, {1.8f, 2.1f}, {1.0f, 2.9f}, {0.2f, 3.3f},
                    {0.05f, 3.6f}, {0, 3.6f}},
        24);
    shape.look = {palette::Gold, 0.3f, 1};
    shape.Ball({0, 3.7f, 0}, float3(0.14f), 8);
}

}  // namespace

// Tables fill rows of six, counted from zero. Table 8 is in column 2 of row 1, at x -2.6 and z
// -2.6. The division must stay in integers to give whole rows. The height 0.18 is the top of the
// floor slab in MakeRestaurant. From table 18 on, z would be 3.2 or more, past the kitchen front
// at 3.
float3 TableInRestaurant(int table) {
    constexpr int InRow = 6;
    return {(table % InRow - 2.5f) * 5.2f, 0.18f, -5.5f + table / InRow * 2.9f};
}

MeshData MakeRestaurant(const Restaurant& restaurant) {
    constexpr float Width = 34, Depth = 15, Height = 3.9f, Kitchen = 4.5f;
    // Puts the back of the kitchen flush with the back of the hall: its centre is at 5.25, so it
    // spans z 3 to 7.5.
    constexpr float KitchenZ = (Depth - Kitchen) / 2;
    Shape shape;
    shape.look = {0xB98E6A, 0.5f};
    shape.Box({0, 0.08f, 0}, {Width + 2.4f, 0.2f, Depth + 2.4f}, 0.04f);
    shape.look = {restaurant.wall, 0.88f};
    shape.Box({0, 0.1f + Height / 2, KitchenZ}, {Width, Height, Kitchen}, 0.05f);
    shape.look = {restaurant.trim, 0.7f};
    shape.Box({0, 0.45f, KitchenZ}, {Width + 0.08f, 0.6f, Kitchen + 0.08f}, 0.03f);

    // The kitchen has windows to the guests and to its own yard.
    for (int i = 0; i < 7; ++i) {
        const float x = (i - 3) * 4.6f;
        {
            // This move has a block of its own so that it ends before the one for the back wall
            // begins; otherwise the second would be placed relative to the first. The 0.01 keeps
            // the window just clear of the wall face.
            const auto inside = shape.Move(
                Shifted({x, 2, Depth / 2 - Kitchen - 0.01f}) * Turned(180, {0, 1, 0}));
            AddWindow(shape, {2.2f, 1.4f}, uint32_t(i + 3));
        }
        const auto behind = shape.Move(Shifted({x, 2.2f, Depth / 2 + 0.01f}));
        // Bays 1 and 4 of the back wall get a door with a canopy in place of a window.
        if (i % 3 == 1) {
            shape.look = {restaurant.trim, 0.6f};
            shape.Box({0, -0.95f, 0.03f}, {1.1f, 2.1f, 0.1f}, 0.02f);
            shape.Box({0, 0.35f, 0.5f}, {2, 0.08f, 1}, 0.02f);
        } else {
            AddWindow(shape, {1.5f, 1.1f}, uint32_t(i + 30));
        }
    }
    // Between them hang what there is to eat, and pictures of the town.
    constexpr uint32_t Pictures[] = {0x2F7D86, 0xE0A83A, 0x4F7C38, 0xC9502F, 0x2F6FA8, 0xD8A26A};
    // Six places halfway between the seven windows: both use a step of 4.6, but these are centred
    // on 2.5 and the windows on 3.
    for (int i = 0; i < 6; ++i) {
        const auto on = shape.Move(
            Shifted({(i - 2.5f) * 4.6f, 2.15f, Depth / 2 - Kitchen}) * Turned(180, {0, 1, 0}));
        // True for places 1 and 4, so those two entries of Pictures are passed over, though they
        // must stay to keep the index right.
        const bool menu = i % 3 == 1;
        const float2 size = menu ? float2(1.7f, 1.2f) : float2(1.1f, 0.85f);
        shape.look = {restaurant.trim, 0.5f};
        shape.Box({0, 0, 0.03f}, {size + 0.14f, 0.06f}, 0.02f);
        shape.look = {menu ? palette::Dark : Pictures[i], 0.6f};
        shape.Box({0, 0, 0.055f}, {size, 0.03f}, 0.005f);
        shape.look = {palette::Cream, 0.7f};
        // Each line gets shorter by 0.2 and moves by 0.1, so they all begin at x -0.65 and only
        // their far ends differ.
        for (int line = 0; menu && line < 5; ++line)
            shape.Box({-0.1f * (line % 3), 0.4f - line * 0.2f, 0.072f},
                {1.3f - 0.2f * (line % 3), 0.05f, 0.01f}, 0.002f);
        if (!menu) shape.Ball({0.2f, 0.15f, 0.07f}, {0.13f, 0.13f, 0.01f}, 10);
    }
    for (const int side : {-90, 90}) {
        const auto end = shape.Move(Shifted({0, 2.1f, KitchenZ}) * OnWall(side, Width / 2));
        AddWindow(shape, {1.8f, 1.3f}, uint32_t(side + 200));
    }
    AddKitchenYard(shape, Depth / 2);

    shape.look = {restaurant.trim, 0.6f};
    for (int i = 0; i <= 8; ++i) {
        const float x = (i / 8.0f - 0.5f) * (Width - 0.4f);
        shape.Box({x, Height / 2, -Depth / 2 + 0.3f}, {0.28f, Height, 0.28f}, 0.03f);
        // The post is already placed by now, so the middle bay at x 0 loses just its low base.
        if (i == 4) continue;  // the way in
        shape.Box({x, 0.5f, -Depth / 2 + 0.3f}, {0.5f, 0.9f, 0.5f}, 0.04f);
    }
    shape.Box({0, Height - 0.1f, -Depth / 2 + 0.3f}, {Width, 0.3f, 0.3f}, 0.03f);
    for (int table = 0; table < RestaurantTables; ++table)
        AddTableSet(shape, TableInRestaurant(table));
    shape.look = {palette::TubeLight, 0.4f, 0, 0.9f};
    for (int i = 0; i < 12; ++i)
        shape.Box({(i % 6 - 2.5f) * 5.2f, Height - 0.25f, -4.5f + i / 6 * 4}, {1.4f, 0.06f, 0.12f},
            0.015f);

    // Lifts everything up to the end of the function to the top of the posts, so the roof has to
    // be added last.
    const auto up = shape.Move(Shifted({0, Height, 0}));
    using enum Restaurant::Roof;
    if (restaurant.roof == Joglo) AddJogloRoof(shape, Width, Depth);
    if (restaurant.roof == Tiles)
        AddHipRoof(shape, {Width + 2, Depth + 2, 4}, Width - Depth * 0.7f);
    if (restaurant.roof == Sheets)
        AddSheetRoof(shape, {Width + 2, Depth + 2.4f, 2.6f, 0x4E8C7A}, 0.1f);
    // The mesh is a member of a local, which a plain return would copy instead of moving.
    return std::move(shape.mesh);
}

MeshData MakePlaza(const Restaurant& restaurant) {
    Shape shape;
    for (float z = -20; z < 17; z += 9) {
        const auto bench = shape.Move(Shifted({8.2f, 0, z}) * Turned(-90, {0, 1, 0}));
        AddBench(shape, 2.4f);
    }
    constexpr uint32_t Awnings[] = {palette::Red, 0x2F6FA8, 0x3E8E63};
    for (int i = 0; i < 3; ++i) {
        const auto stall = shape.Move(Shifted({10.5f + i * 5.2f, 0, -23.6f}));
        AddStall(shape, Awnings[i]);
    }
    AddLightStrings(shape);
    AddPrayerRoom(shape, restaurant);
    return std::move(shape.mesh);
}

MeshData MakePoleSign(float2 size) {
    Shape shape;
    shape.look = {palette::Steel, 0.45f};
    for (const int side : {-1, 1})
        shape.Limb({side * size.x * 0.36f, 0, 0}, {side * size.x * 0.36f, PoleSignHeight, 0}, 0.11f,
            0.09f, 10, 1);
    // One board for each direction, so that the sign can be read from both sides.
    for (const float heading : {0.0f, 180.0f}) {
        const auto board = shape.Move(Shifted({0, PoleSignHeight, 0}) * Turned(heading, {0, 1, 0}));
        AddSignBoard(shape, size);
    }
    shape.look = {0xB9B1A2, 0.85f};
    shape.Box({0, 0.15f, 0}, {size.x, 0.3f, 0.8f}, 0.04f);
    return std::move(shape.mesh);
}

MeshData MakePonds() {
    Shape shape;
    for (int i = 0; i < 3; ++i) {
        const auto at = shape.Move(Shifted({53, 0, -26 + i * 17.0f}));
        shape.look = {0x4E7A70, 0.06f};
        shape.Box({0, 0.02f, 0}, {9, 0.1f, 13}, 0.02f);
        shape.look = {0x8E8A80, 0.9f};
        for (const int side : {-1, 1}) {
            shape.Box({side * 4.6f, 0.12f, 0}, {0.4f, 0.3f, 13.6f}, 0.05f);
            shape.Box({0, 0.12f, side * 6.6f}, {9.6f, 0.3f, 0.4f}, 0.05f);
        }
        // A hut on stilts, where one eats sitting on mats.
        shape.look = {palette::Wood, 0.7f};
        shape.Box({-0.8f, 0.7f, 0}, {4, 0.14f, 4}, 0.02f);
        // The gangway spans x -5 to -2.6, crossing the rim of the pond and reaching 0.2 under the
        // edge of the hut floor at -2.8.
        shape.Box({-3.8f, 0.5f, 0}, {2.4f, 0.12f, 1.1f}, 0.02f);
        for (const int x : {-1, 1}) {
            for (const int z : {-1, 1})
                shape.Box({-0.8f + x * 1.85f, 1.6f, z * 1.85f}, {0.14f, 3.2f, 0.14f}, 0.02f);
            // Here the sign in x picks the side in z. Rails therefore run along those two sides,
            // and the side with the gangway stays open.
            shape.Box({-0.8f, 1.15f, x * 1.85f}, {3.7f, 0.08f, 0.08f}, 0.01f);
        }
        shape.Box({-0.8f, 1.02f, 0}, {1.5f, 0.07f, 0.9f}, 0.02f);
        const auto up = shape.Move(Shifted({-0.8f, 3.15f, 0}));
        AddHipRoof(shape, {.width = 5.2f, .depth = 5.2f, .rise = 1.7f, .colour = 0x8A6B42}, 0.2f);
    }
    return std::move(shape.mesh);
}

MeshData MakeMarket() {
    constexpr uint32_t Awnings[] = {0xC9502F, 0x2F6FA8, 0xE0A83A, 0x3E8E63, 0xD8487A};
    Shape shape;
    for (int i = 0; i < 24; ++i) {
        const float x = 52 + i % 6 * 6.5f, z = -34 + i / 6 * 10.0f;
        // Counters are on the +z side of a stall, so turning rows 1 and 3 makes rows 0 and 1 face
        // each other, and likewise 2 and 3. Stall 8 is in column 2 of row 1, at x 65 and z -24,
        // turned.
        const auto at = shape.Move(Shifted({x, 0, z}) * Turned(i / 6 % 2 * 180, {0, 1, 0}));
        AddStall(shape, Awnings[i % 5]);
    }
    return std::move(shape.mesh);
}
