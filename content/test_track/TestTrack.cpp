/*
 * Makes the meshes of a drivable lap under fixed names and builds a scene from them with
 * colliders, plants, filming places and light. The asset list and the scene builder meet through
 * those names, so both must spell them alike. Most places come from an index along Course::Line,
 * which Beside turns into a pose facing the road. Homes and field wall are computed twice, for
 * mesh and for colliders, and must come out the same both times. The builder works in the course's
 * own coordinates, then shifts the roots by Course::Offset; whatever is added later must add the
 * offset itself.
 */
#include "content/test_track/TestTrack.h"

#include "bus_company/test_drive/CorvaTestTrackRefs.h"
#include "content/buildings/Walls.h"
#include "content/buildings/Yard.h"
#include "content/nature/Land.h"
#include "content/nature/Trees.h"
#include "content/test_track/Course.h"
#include "content/test_track/Verge.h"
#include "content/test_track/WarningTrailer.h"
#include "engine/base/Random.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Quality.h"
#include "engine/objects/World.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/MeshCollider.h"
#include "places/Layers.h"
#include "places/light/NearShadows.h"
#include "places/light/SunAndMoon.h"
#include "vehicles/driving/VehicleSound.h"

namespace {

constexpr int LandParts = Course::LandRows * Course::LandRows, HillParts = 8;
constexpr size_t Start = 140;  // metres along the track

// The name serves both as the key of the mesh and as the name of the object. A solid ground takes
// its collider from the very triangles that are drawn, so wheels touch what one sees.
Object& ShowGround(Scene& scene, const std::string& name, bool solid = true) {
    const Ref<Mesh> mesh = Mesh::Named(name);
    Object& object = scene.Add(name);
    object.SetLayer(Layers::Terrain);
    object.Add<MeshRenderer>(mesh, Material::Shared("ground", "Ground")).SetShadows(false, true);
    if (solid) object.Add<MeshCollider>(mesh->Data().positions, mesh->Data().indices);
    return object;
}

// The place is the middle of the box's foot: half the height is added because the collider lies
// around the object's origin. Width runs along x and depth along z, before turning by the heading
// in degrees.
void AddSolid(Scene& scene, float3 place, float heading, float3 size) {
    Object& object = scene.Add("Solid");
    object.SetLayer(Layers::Building);
    object.SetPose(place + float3(0, size.y / 2, 0), Euler(0, heading));
    object.Add<BoxCollider>().size = size;
}

// Degrees from +z towards +x, hence x before z in atan2: a road running along +x gives 90.
float HeadingAt(size_t at) {
    const float3 ahead = Course::Ahead(at);
    return glm::degrees(std::atan2(ahead.x, ahead.z));
}

// Beside the road: so far from its edge, to the right or to the left, looking at it.
struct Beside {
    size_t at;
    // The side is 1 for right and -1 for left, and is used as a factor; the distance counts from
    // the road's edge, not from its middle.
    float side, away;

    // The index wraps, so one past the end of the lap is allowed. Where the half width is 4, side
    // -1 and 1 m away give a point 5 m to the left of the middle, at the road's own height.
    float3 Place() const {
        const size_t i = at % Course::Line().size();
        return Course::Line()[i] + Course::Right(i) * (side * (Course::HalfWidth(i) + away));
    }
    // On the right of a road that heads 0 this gives -90, which looks back at the road along -x;
    // on the left it gives 90.
    float Heading() const { return HeadingAt(at) - side * 90; }
    // Local +z points to the road and the origin is sunk by the given metres, so that a foot still
    // reaches the ground where the land lies lower than the road.
    mat4 Pose(float down = 0) const {
        return Shifted(Place() - float3(0, down, 0)) * Turned(Heading(), {0, 1, 0});
    }
};

// A street so narrow that two buses pass with care.
struct Home {
    Beside beside;
    House house;
};
// The fixed seed makes the mesh and the colliders agree on the same homes. One more or one fewer
// draw in the loop changes the homes that come after it.
std::vector<Home> Village() {
    constexpr uint32_t Walls[] = {0xF0E7D4, 0xE7D3B5, 0xD9E2DC, 0xF3DDC6, 0xCFE0D0, 0xE4C9C0};
    constexpr float Depth = 7, Footpath = 1.5f;
    std::vector<Home> homes;
    SeededRandom random(21);
    for (const float side : {-1.0f, 1.0f}) {
        // The two sides begin 4 m apart so that the rows do not start face to face.
        float at = Course::VillageFrom + (side > 0 ? 6.0f : 10.0f);
        // Only the start of a home is tested: one that starts just before this limit, 12.5 m wide,
        // reaches up to 6.5 m beyond the village's end.
        while (at < Course::VillageTo - 6) {
            const float width = random.Float(8, 12.5f);
            // The pose belongs to the middle of the house, so half its width and half its depth
            // are added. At 1.5 + 3.5 = 5 m from the road's edge, the front wall stands 1.5 m from
            // it.
            homes.push_back({{size_t(at + width / 2), side, Footpath + Depth / 2},
                {.width = width,
                    .depth = Depth,
                    .storeys = random.Int(0, 2) ? 1 : 2,
                    .wall = Walls[random.Int(0, 5)],
                    .seed = uint32_t(random.Int(1, 9999))}});
            at += width + random.Float(1.5f, 4);
        }
    }
    return homes;
}

constexpr float HomeDown = 0.35f;  // its floor lies on the slope

// A door between the windows, and with it a striped awning or a bench.
void AddFront(Shape& shape, const House& house) {
    // The house is sunk by HomeDown, which is added here again: 0.48 in the house's own measure is
    // 0.13 above the road, level with the paving of the footpath.
    constexpr float Sill = HomeDown + 0.13f, DoorHeight = 2.15f, WindowsApart = 2.4f;
    const float wall = house.depth / 2;
    // An odd number of windows has one in the middle, so the door moves aside by half a gap. A
    // width of 8 holds 3 and puts the door at 1.2; a width of 10 holds 4 and leaves it at 0.
    const float door = int(house.width / WindowsApart) % 2 ? WindowsApart / 2 : 0;
    shape.look = {palette::PlasterTrim, 0.7f};
    shape.Box({door, Sill + 1.12f, wall + 0.02f}, {1.16f, 2.3f, 0.06f}, 0.02f);
    shape.look = {house.seed % 2 ? palette::Wood : palette::Teal, 0.6f};
    // Its face lies 0.08 in front of the wall and that of the frame 0.05, so the door is not
    // hidden in its frame.
    shape.Box({door, Sill + DoorHeight / 2, wall + 0.05f}, {0.94f, DoorHeight, 0.06f}, 0.02f);

    // Even stripes are coloured, and as there are nine, both outer ones are. Halving the seed
    // first keeps the cloth independent of the door's colour, which hangs on whether the seed is
    // odd.
    const auto stripe = [&](int i) {
        constexpr uint32_t Cloths[] = {
            palette::Red, palette::Orange, palette::Green, palette::Navy};
        return i % 2 ? palette::Cream : Cloths[house.seed / 2 % 4];
    };
    if (house.seed % 3) {
        constexpr int Stripes = 9;
        constexpr float Wide = 3.6f, High = 2.95f, Low = 2.55f, Out = 1.15f;
        for (int i = 0; i < Stripes; ++i) {
            shape.look = {stripe(i), 0.85f};
            // Stripes are 3.6 / 9 = 0.4 wide and centred on the door: the first starts 1.8 to one
            // side of it and the last ends 1.8 to the other.
            const float left = door + Wide * (float(i) / Stripes - 0.5f),
                        right = left + Wide / Stripes;
            // Seen from above, from below and, where it hangs down, from the street.
            const float3 low{left, Low, wall + Out}, high{left, High, wall},
                next{right - left, 0, 0};
            // The same four corners are given twice in opposite order, one face for each side of
            // the cloth.
            shape.Quad(low + next, high + next, high, low);
            shape.Quad(low, high, high + next, low + next);
            const float3 hem = low - float3(0, 0.2f, 0);
            shape.Quad(hem + next, low + next, low, hem);
        }
    }
    if (house.width > 10) {
        const auto at = shape.Move(Shifted({door - 2.2f, Sill, wall + 0.45f}));
        AddBench(shape, 1.6f);
    }
}

MeshData MakeVillage() {
    Shape shape("Village");
    for (const Home& home : Village()) {
        // The pose must hold for this home alone: the next one brings its own full pose, and the
        // footpaths below are given in the course's coordinates.
        const auto at = shape.Move(home.beside.Pose(HomeDown));
        AddHouse(shape, home.house);
        AddFront(shape, home.house);
    }
    // Footpaths between kerbs.
    for (const float side : {-1.0f, 1.0f}) {
        // Pieces are 4 long and share their ends, so they join without gaps; the last may run up
        // to 3 past the village's end.
        for (size_t i = Course::VillageFrom; i < Course::VillageTo; i += 4) {
            const float3 from = Beside{i, side, 0.1f}.Place(),
                         to = Beside{i + 4, side, 0.1f}.Place();
            AddKerb(shape, from, to);
            shape.look = {palette::Paving, 0.9f};
            const float3 outer = Beside{i, side, 1.6f}.Place(),
                         outerTo = Beside{i + 4, side, 1.6f}.Place();
            shape.Patch(Steps(1), Steps(1), [&](float u, float v) {
                return Spot{
                    Blend(Blend(from, to, u), Blend(outer, outerTo, u), v) + float3(0, 0.13f, 0)};
            });
        }
    }
    // A member of a local is not moved by a plain return, so without std::move the whole mesh
    // would be copied.
    return std::move(shape.mesh);
}

// Nobody drives off the end of the land: a wall of field stones runs all round it.
struct Stones {
    float3 from, to;
};
// Corners lie on a circle, at the height of the land there. Neighbours compute their common corner
// from the same number, and the last piece ends after a full turn, where the first began.
std::vector<Stones> WallAround() {
    constexpr int Pieces = 150;
    constexpr float Radius = Course::Reach - 105;
    const auto at = [](int piece) {
        const float turn = 2 * Pi * float(piece) / Pieces;
        const float2 place = Course::Middle + Radius * float2(std::sin(turn), std::cos(turn));
        return float3(place.x, Course::LandHeight(place), place.y);
    };
    std::vector<Stones> wall;
    for (int piece = 0; piece < Pieces; ++piece)
        wall.push_back({at(piece), at(piece + 1)});
    return wall;
}

MeshData MakeWallAround() {
    // With a height of 1.9 the stones reach from 0.45 below the ground to 1.45 above it, so no
    // light shows beneath them on uneven land.
    constexpr float Up = 0.5f;  // above the ground is its middle
    Shape shape("WallAround");
    for (const Stones& piece : WallAround()) {
        const float3 along = piece.to - piece.from;
        const auto at = shape.Move(
            Shifted((piece.from + piece.to) / 2.0f + float3(0, Up, 0)) * mat4(LookAlong(along)));
        shape.look = {
            Varied(0x8E8A80, 0.2f * (Noise(float2(piece.from.x, piece.from.z)) - 0.5f)), 0.95f};
        // The extra 0.2 lets neighbours overlap by 0.1 at each end, which closes the wedge between
        // two pieces that meet at an angle.
        shape.Box({0, 0, 0}, {0.7f, 1.9f, glm::length(along) + 0.2f}, 0.12f);
    }
    return std::move(shape.mesh);
}

// What a driver goes by: posts along the bends, arrows in the hairpin, lamps, and flags at the
// start.
MeshData MakeRoadside() {
    Shape shape("Roadside");
    const size_t length = Course::Line().size();
    for (size_t i = 0; i < length; i += 16) {
        // The direction here is compared with that 16 points on, wrapping at the end of the lap.
        // For unit vectors the upward part of the cross product is the sine of the turn: 0.1 is
        // about 6 degrees and 0.45 about 27.
        const float3 before = Course::Ahead(i), after = Course::Ahead((i + 16) % length);
        const float bend = glm::cross(before, after).y;  // above 0 to the right
        if (std::abs(bend) < 0.1f || (i > Course::VillageFrom - 10 && i < Course::VillageTo + 10))
            continue;
        const float outside = bend > 0 ? -1.0f : 1.0f;
        const auto at = shape.Move(Beside{i, outside, 1.3f}.Pose(0.4f));
        if (std::abs(bend) > 0.45f) {
            shape.look = {palette::Steel, 0.5f};
            shape.Box({0, 0.6f, 0}, {0.09f, 1.4f, 0.09f});
            shape.look = {palette::Red, 0.5f};
            shape.Box({0, 1.6f, 0}, {1.5f, 0.75f, 0.06f});
            shape.look = {palette::Cream, 0.5f};
            for (const float x : {-0.42f, 0.0f, 0.42f}) {
                for (const int half : {-1, 1}) {
                    // Two bars make one arrow. Half a bar is 0.19 long, which at 45 degrees rises
                    // 0.13, just enough for both to meet at height 1.6. The factor for the side
                    // mirrors the arrow, so that it points onward along the lap from either side
                    // of the road.
                    const auto tilted = shape.Move(Shifted({x, 1.6f + half * 0.13f, 0.045f}) *
                                                   Turned(half * outside * 45.0f, {0, 0, 1}));
                    shape.Box({0, 0, 0}, {0.12f, 0.38f, 0.02f}, 0.004f);
                }
            }
        } else {
            shape.look = {palette::Cream, 0.7f};
            shape.Box({0, 0.5f, 0}, {0.16f, 1, 0.16f}, 0.03f);
            shape.look = {palette::Red, 0.5f};
            shape.Box({0, 0.86f, 0}, {0.18f, 0.16f, 0.18f}, 0.03f);
        }
    }
    for (float z = Course::Bays.from.y + 8; z < Course::Bays.to.y; z += 24) {
        const auto at = shape.Move(
            Shifted({Course::Bays.from.x - 1.5f, -0.5f, z}) * Turned(90, {0, 1, 0}));
        AddLampPost(shape);
    }
    // A step of 36 leaves 4 when divided by 8, so the test below changes sides from lamp to lamp,
    // provided the village starts at a multiple of 4. Otherwise the lamps would all stand on the
    // right.
    for (size_t i = Course::VillageFrom + 8; i < Course::VillageTo; i += 36) {
        const auto at = shape.Move(Beside{i, i % 8 ? 1.0f : -1.0f, 0.6f}.Pose(0.1f));
        AddLampPost(shape);
    }
    for (const float side : {-1.0f, 1.0f}) {
        for (const size_t i : {Start + 26, Start + 30, Start + 34}) {
            const auto at = shape.Move(Beside{i, side, 1.4f}.Pose(0.5f));
            AddFlag(shape, 7);
        }
    }
    return std::move(shape.mesh);
}

enum class Plant { Tree, Palm, Bushes, Wood };
// As it is near by, and as a few strokes from afar.
std::string NameOf(Plant plant, bool near) {
    constexpr const char* Names[] = {"Tree", "Palm", "Bushes", "Wood"};
    return Names[int(plant)] + std::string(near ? "" : " far");
}

MeshData Grow(Plant plant, bool near) {
    Plants plants;
    // The same seed for both versions gives the four trees of the far wood the places and sizes of
    // the first four in the near one, so the wood keeps its shape when they are exchanged.
    SeededRandom random(17);
    switch (plant) {
    case Plant::Tree:
        plants.detail = near ? 0.3f : 0.05f;
        plants.AddShadeTree(float3(0), 8, 1);
        break;
    case Plant::Palm:
        plants.detail = near ? 0.3f : 0.1f;
        plants.AddPalm(float3(0), 10, 3);
        break;
    case Plant::Bushes:
        plants.detail = near ? 0.3f : 0.06f;
        plants.AddShrub({0, 0, 0}, {1.3f, 1.0f, 1.1f}, 3);
        plants.AddShrub({1.7f, 0, 0.5f}, {0.9f, 0.7f, 0.8f}, 5);
        plants.AddFlowers({-1.4f, 0, 0.4f}, {0.8f, 0.6f, 0.6f}, 7);
        break;
    case Plant::Wood:
        plants.detail = near ? 0.07f : 0.02f;
        for (int i = 0; i < (near ? 7 : 4); ++i) {
            // A spiral: 2.4 radians from tree to tree with the square root as distance spreads
            // them evenly. The first stands in the middle, the seventh 4.2 * 2.45 = 10.3 m out.
            // They are sunk by 1.2 for slopes.
            const float turn = float(i) * 2.4f, away = 4.2f * std::sqrt(float(i));
            const float3 at(std::sin(turn) * away, -1.2f, std::cos(turn) * away);
            plants.AddShadeTree(at, random.Float(7, 11), uint32_t(i + 1));
        }
    }
    // Leaves come first and wood second, the order in which Put lists its two materials.
    return WithParts(NameOf(plant, near), {&plants.leaves, &plants.wood});
}

// The root carries the pose and the levels, and its two children the near and the far mesh. Levels
// are added from the largest share of the screen down. There is no collider here; a caller that
// wants one adds it to the returned root.
Object& Put(Scene& scene, Plant plant, float3 at, float heading) {
    // Of the screen's height. A wood is wide, and only at hand does one see more than its outline.
    const float nearest = plant == Plant::Wood ? 0.3f : 0.18f, farthest = 0.01f;
    Object& root = scene.Add(NameOf(plant, true));
    root.SetPose(at, Euler(0, heading));
    auto& levels = root.Add<DetailLevels>().levels;
    for (const bool near : {true, false}) {
        auto& renderer = root.Add(near ? "Near" : "Far")
                             .Add<MeshRenderer>(Mesh::Named(NameOf(plant, near)),
                                 std::vector{Material::Shared("leaf", "Leaves"),
                                     Material::Shared("solid", "Solid")});
        renderer.SetShadows(near && plant != Plant::Wood, true);
        levels.push_back({near ? nearest : farthest, {&renderer}});
    }
    return root;
}

void PlaceTrees(Scene& scene) {
    const auto& line = Course::Line();
    for (size_t i = 0; i < line.size(); i += 23) {
        if (i > Course::VillageFrom - 15 && i < Course::VillageTo + 15) continue;
        for (const int side : {-1, 1}) {
            // Noise at the index and side, not a random number, decides the distance, so leaving
            // out one tree does not move the others.
            const float away = 4.5f + 16 * Noise({float(i) * 1.7f, side * 5.0f});
            const float3 at = Beside{i, float(side), away}.Place();
            const float2 flat(at.x, at.z);
            // The nearest point is sought on the whole lap, because a place well beside one
            // stretch can lie on another where the road doubles back.
            if (glm::distance(line[Course::Nearest(at)], at) < 8) continue;
            if (Course::Bays.Away(flat) < 4 || Course::Rice.Away(flat) < 2) continue;
            // Multiples of 3 become palms. At index 23 the right side gives 162, a palm, and the
            // left 160, a tree. Index 0 on the left gives -1, whose remainder is not 0 either, so
            // it is a tree.
            const int kind = int(i) * 7 + side;
            const float3 root(at.x, Course::LandHeight(flat) - 0.1f, at.z);
            auto& trunk = Put(scene, kind % 3 ? Plant::Tree : Plant::Palm, root, float(kind) * 37)
                              .Add<BoxCollider>();
            // Only the trunk stops a bus: the box reaches from the root to 4 m up and leaves the
            // crown free.
            trunk.centre = {0, 2, 0};
            trunk.size = {0.5f, 4, 0.5f};
        }
    }
}

// Bushes and flowers at the wayside, and woods on the slopes, which nobody drives to.
void PlaceGreenery(Scene& scene) {
    SeededRandom random(5);
    for (size_t i = 0; i < Course::Line().size(); i += 31) {
        if (i > Course::VillageFrom - 10 && i < Course::VillageTo + 10) continue;
        const float3 at = Beside{i, random.Int(0, 1) ? 1.0f : -1.0f, random.Float(3.4f, 6)}.Place();
        if (Course::Bays.Away({at.x, at.z}) > 3)
            Put(scene, Plant::Bushes, at - float3(0, 0.6f, 0), random.Float(0, 360));
    }
    constexpr float Apart = 62, Reach = 520, FromRoad = 30;
    for (float x = -Reach; x < Reach; x += Apart) {
        for (float z = -Reach; z < Reach; z += Apart) {
            // Shifts of up to 18 hide the grid, yet neighbours stay at least 62 - 36 = 26 apart.
            const float2 flat(x + random.Float(-18, 18), z + random.Float(-18, 18));
            // The noise changes slowly over 130 m, so low values clear whole stretches instead of
            // single woods.
            if (Noise(flat / 130.0f) < 0.42f || Course::Rice.Away(flat) < 20) continue;
            const float3 at(flat.x, Course::LandHeight(flat), flat.y);
            if (at.y < -8 || Course::Bays.Away(flat) < 25) continue;
            const float3 road = Course::Line()[Course::Nearest(at)];
            // Measured flat, from the middle of the wood. Its outermost tree stands 10.3 m from
            // there, which leaves almost 20 m to the road's middle.
            if (std::hypot(road.x - at.x, road.z - at.z) > FromRoad)
                Put(scene, Plant::Wood, at, random.Float(0, 360));
        }
    }
}

void PlaceVerge(Scene& scene) {
    if (Quality::Now().plain) return;  // few of its blades would be seen for what all of them cost
    constexpr float LeastHeight = 0.45f;  // further off than 150 m nobody sees a blade
    for (int part = 0; part < Verge::Parts; ++part) {
        const std::string name = "Verge " + std::to_string(part);
        const Ref<Mesh> mesh = Mesh::Named(name);
        if (mesh->Data().indices.empty()) continue;  // in the village
        Object& root = scene.Add(name);
        // The mesh is drawn around the middle of its part, so the object must stand there; its own
        // levels then let distant parts vanish one by one.
        root.SetPosition(Verge::Middle(part));
        auto& renderer = root.Add<MeshRenderer>(mesh, Material::Shared("leaf", "Leaves"));
        renderer.SetShadows(false, true);
        root.Add<DetailLevels>().levels = {{LeastHeight, {&renderer}}};
    }
}

// Where the bus is filmed from: outside of the bends, a little above the road.
void PlaceFilmers(Scene& scene) {
    const auto place = [&](const Beside& beside, float up) {
        Object& filmer = scene.Add("Cinematic");
        filmer.tag = "Cinematic";
        filmer.SetPosition(beside.Place() + float3(0, up, 0));
    };
    // The village is too narrow for that: from both its ends one looks down the street.
    place({Course::VillageFrom - 14, 1, 1}, 3.4f);
    place({Course::VillageTo + 14, -1, 1}, 3.4f);
    constexpr size_t Apart = 95;
    // Stopping 47 points before the end keeps the last place away from the lap's start, and also
    // keeps the index 30 points ahead within the line.
    for (size_t i = 60; i + Apart / 2 < Course::Line().size(); i += Apart) {
        if (i > Course::VillageFrom - 40 && i < Course::VillageTo + 40) continue;
        const float side = glm::cross(Course::Ahead(i), Course::Ahead(i + 30)).y > 0 ? -1.0f : 1.0f;
        // The height runs through four values: indices 60, 155, 250 and 345 give 1.6, 5.2, 4 and
        // 2.8 above the road.
        place({i, side, 6.5f}, 1.6f + float(i % 4) * 1.2f);
    }
}

// On the outside of the hairpin, where it is the first thing in the light of the head lamps.
void PlaceWarning(Scene& scene) {
    constexpr size_t At = Course::Hairpin;
    const bool right = glm::cross(Course::Ahead(At), Course::Ahead(At + 16)).y > 0;
    const Beside beside{At, right ? -1.0f : 1.0f, 4.2f};
    float3 place = beside.Place();
    // Beside gives the height of the road; the trailer stands on the land, so its height is taken
    // from there.
    place.y = Course::LandHeight({place.x, place.z});
    PlaceWarningTrailer(scene, place, beside.Heading(), right);
}

CorvaTrackLighting& AddLight(Scene& scene) {
    auto& lighting = scene.Add("Lighting").Add<CorvaTrackLighting>();
    lighting.nightSky.diffuse = 2.6f;
    lighting.daySky.intensity = 24'000;
    // This comes before the lines on the sun, which reach it through the lighting object handed
    // over here.
    AddSunAndMoon(lighting, lighting.daySky, 260);
    lighting.sun->Owner().SetLocalRotation(Euler(38, 200));
    lighting.sun->colour = {1, 0.84f, 0.62f, 1};
    lighting.sun->intensity = 140'000;
    return lighting;
}

}  // namespace

std::vector<Asset> TestTrackAssets() {
    std::vector<Asset> assets{MeshAsset("Road", Course::MakeRoad),
        MeshAsset("Rice", Course::MakeRice), MeshAsset("Lake", Course::MakeLake),
        MeshAsset("Village", MakeVillage), MeshAsset("Roadside", MakeRoadside),
        MeshAsset("WallAround", MakeWallAround), Material::Grain(), SkyAsset("day")};
    // The part is captured by value, because the function runs after the loop's variable is gone.
    for (int part = 0; part < LandParts; ++part)
        assets.push_back(
            MeshAsset("Land " + std::to_string(part), [=] { return Course::MakeLand(part); }));
    for (int part = 0; part < Verge::Parts; ++part)
        assets.push_back(
            MeshAsset("Verge " + std::to_string(part), [=] { return Verge::Make(part); }));
    for (int part = 0; part < HillParts; ++part)
        assets.push_back(MeshAsset("Country " + std::to_string(part), [=] {
            // An eighth of the round each: part 0 covers 0 to 0.125, and each further part begins
            // at exactly the fraction where the one before ends.
            return MakeLand({.from = 590,
                .begins = float(part) / HillParts,
                .ends = float(part + 1) / HillParts});
        }));
    for (const Plant plant : {Plant::Tree, Plant::Palm, Plant::Bushes, Plant::Wood}) {
        for (const bool near : {true, false})
            assets.push_back(MeshAsset(NameOf(plant, near), [=] { return Grow(plant, near); }));
    }
    std::ranges::move(VehicleSound::Assets(), std::back_inserter(assets));
    std::ranges::move(WarningTrailerAssets(), std::back_inserter(assets));
    assets.push_back(SoundAsset("Corva/Audio/Blinker"));
    return assets;
}

void BuildTestTrack(Scene& scene) {
    ShowGround(scene, "Road");
    for (int part = 0; part < LandParts; ++part)
        ShowGround(scene, "Land " + std::to_string(part));
    for (int part = 0; part < HillParts; ++part)  // the land ends above them
        ShowGround(scene, "Country " + std::to_string(part), false).SetPosition({0, -30, 0});
    ShowGround(scene, "Rice").tag = "Mud";
    ShowGround(scene, "Lake", false);
    for (const char* name : {"Village", "Roadside", "WallAround"})
        scene.Add(name).Add<MeshRenderer>(Mesh::Named(name), Material::Shared("solid", "Solid"));
    // These boxes stand in for the village's mesh, which has no collider. They are 6 m high
    // whatever the number of storeys.
    for (const Home& home : Village())
        AddSolid(scene, home.beside.Place(), home.beside.Heading(),
            {home.house.width, 6, home.house.depth});
    for (const Stones& piece : WallAround()) {
        const float3 along = piece.to - piece.from;
        // The box reaches from 2 m below the ground to 7 m above it. It is turned only by heading,
        // not tilted, so the depth below makes up for a slope along the piece.
        AddSolid(scene, piece.from + along / 2.0f - float3(0, 2, 0),
            glm::degrees(std::atan2(along.x, along.z)), {1, 9, glm::length(along)});
    }
    PlaceWarning(scene);
    PlaceFilmers(scene);
    PlaceTrees(scene);
    PlaceGreenery(scene);
    PlaceVerge(scene);
    // Children follow their roots, so moving the roots is enough. This must run once, after
    // everything in course coordinates is placed; the start below adds the offset for itself.
    for (Object* root : scene.Roots())
        root->SetPosition(root->Position() + Course::Offset);

    auto& track = scene.Add("Track").Add<CorvaTestTrackRefs>();
    Object& start = scene.Add("DriveStart");
    start.SetPose(Course::Lane(Start) + Course::Offset,
        LookAlong(Course::Lane(Start + 4) - Course::Lane(Start)));
    track.driveStart = start;
    track.lighting = AddLight(scene);
    scene.Add("Shadows").Add<NearShadows>();
}
