#include "content/trains/Stations.h"

#include "content/buildings/Roofs.h"
#include "content/buildings/Walls.h"
#include "content/buildings/Yard.h"
#include "driving/train/Stations.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/physics/MeshCollider.h"
#include "places/Layers.h"
#include "places/light/NightOnly.h"

namespace {

constexpr float Edge = PlatformEdge, Depth = PlatformDepth, High = PlatformHeight;
constexpr float Ground = -1.35f;
constexpr float Back = PlatformAhead - PlatformLength, Middle = (PlatformAhead + Back) / 2;
constexpr float FrontX = Edge + Depth;  // where the building begins
constexpr uint32_t Wall = palette::Plaster, Base = 0x4F7A6B, Frame = 0x3E6659;

struct Place {
    float x, z, heading;
};

void AddPlatform(Shape& shape) {
    constexpr float Slab = 6;
    for (float z = Back; z < PlatformAhead - 0.1f; z += Slab) {
        shape.look = {Varied(palette::Platform, 0.08f * (Noise({z, 3}) - 0.5f)), 0.9f};
        shape.Box(
            {Edge + Depth / 2, High - 0.12f, z + Slab / 2}, {Depth, 0.24f, Slab - 0.02f}, 0.02f);
    }
    shape.look = {0x8F8575, 0.95f};
    shape.Box({Edge + Depth / 2 + 0.08f, (High + Ground) / 2 - 0.1f, Middle},
        {Depth - 0.16f, High - Ground - 0.2f, PlatformLength}, 0);
    shape.look = {0xA9765A, 0.9f};  // bricks along the fence, and between two slabs
    shape.Box({FrontX - 0.4f, High + 0.002f, Middle}, {0.6f, 0.01f, PlatformLength - 0.1f}, 0);
    for (float z = Back + Slab; z < PlatformAhead - 0.1f; z += Slab)
        shape.Box({Edge + 2.95f, High + 0.002f, z}, {4.1f, 0.01f, 0.34f}, 0);
    shape.look = {palette::RoadYellow, 0.8f};  // behind it one waits
    shape.Box({Edge + 0.75f, High + 0.004f, Middle}, {0.12f, 0.012f, PlatformLength - 1}, 0);
    shape.look = {palette::RoadWhite, 0.8f};
    shape.Box({Edge + 0.05f, High - 0.06f, Middle}, {0.12f, 0.15f, PlatformLength}, 0.01f);
    for (const float end : {-1.0f, 1.0f}) {  // ramps
        constexpr float Long = 6.5f;
        const auto at = shape.Move(Shifted({Edge, 0, end < 0 ? Back : PlatformAhead}));
        const float3 low{0, Ground, end * Long}, high{0, High, 0}, foot{0, Ground, 0},
            deep{Depth, 0, 0};
        shape.look = {Varied(palette::Platform, -0.06f), 0.9f};
        if (end < 0)
            shape.Quad(low, high, high + deep, low + deep);
        else
            shape.Quad(high, low, low + deep, high + deep);
        shape.look = {0x8F8575, 0.95f};
        for (const float side : {0.0f, 1.0f}) {
            const float3 out{side > 0 ? 1 : -1, 0, 0};
            const uint32_t first = shape.Vertex({low + deep * side, out});
            shape.Vertex({high + deep * side, out});
            shape.Vertex({foot + deep * side, out});
            shape.Triangle(first, first + 1, first + 2);
        }
    }
}

// A roof on posts over the platform, of sheets on slender beams.
void AddCanopy(Shape& shape, float from, float to, float apart) {
    constexpr float Low = 3.5f, Peak = 4.15f, In = Edge + 0.35f, Out = FrontX + 0.3f;
    const float middle = (from + to) / 2, length = to - from, x = (In + Out) / 2;
    const int posts = int(length / apart);
    for (int i = 0; i <= posts; ++i) {
        const float z = from + 0.5f + (length - 1) * float(i) / float(posts);
        const auto at = shape.Move(Shifted({x, High, z}));
        shape.look = {Frame, 0.5f};
        shape.Lathe(
            {{0.17f, 0}, {0.17f, 0.5f}, {0.1f, 0.58f}, {0.08f, Low - 0.6f}, {0.14f, Low - 0.5f}},
            8);
        shape.Box({0, Low - 0.42f, 0}, {Out - In - 0.3f, 0.14f, 0.12f}, 0.02f);
        for (const float side : {-1.0f, 1.0f})  // brackets
            shape.Pipe(
                {{0, Low - 1.2f, 0}, {side * 0.5f, Low - 0.75f, 0}, {side * 1.2f, Low - 0.48f, 0}},
                0.035f, 5);
    }
    const auto roof = shape.Move(Shifted({x, High + Low - 0.3f, middle}) * Turned(90, {0, 1, 0}));
    AddSheetRoof(
        shape, {.width = length, .depth = Out - In, .rise = Peak - Low, .colour = 0xA5523A});
    // A carved board hangs from its edge.
    shape.look = {palette::Cream, 0.7f};
    for (const float side : {-1.0f, 1.0f})
        shape.Box({0, -0.16f, side * (Out - In) / 2}, {length, 0.28f, 0.04f}, 0);
}

void AddDoor(Shape& shape, float2 size) {
    shape.look = {palette::PlasterTrim, 0.7f};
    shape.Box({0, size.y / 2, 0.02f}, {size.x + 0.24f, size.y + 0.12f, 0.08f}, 0.02f);
    shape.look = {Frame, 0.6f};
    for (const float side : {-1.0f, 1.0f}) {
        shape.Box(
            {side * size.x / 4, size.y / 2, 0.05f}, {size.x / 2 - 0.03f, size.y, 0.07f}, 0.015f);
        shape.look.colour = Varied(Frame, 0.1f);
    }
}

// A house of the railway, around the origin, its front towards z: high doors, tall windows, and a
// socket of green tiles.
struct StationHouse {
    float width, depth, height;
    int doors;
};
void AddStationHouse(Shape& shape, const StationHouse& house, uint32_t seed) {
    const float foot = Ground - High;
    shape.look = {Wall, 0.9f};
    shape.Box(
        {0, (house.height + foot) / 2, 0}, {house.width, house.height - foot, house.depth}, 0.04f);
    shape.look = {Base, 0.45f};
    shape.Box({0, 0.5f, 0}, {house.width + 0.06f, 1.0f, house.depth + 0.06f}, 0.02f);
    shape.look = {palette::PlasterTrim, 0.85f};
    shape.Box(
        {0, house.height - 0.2f, 0}, {house.width + 0.24f, 0.22f, house.depth + 0.24f}, 0.05f);
    const float apart = house.width / float(2 * house.doors + 1);
    for (const float heading : {0.0f, 180.0f}) {
        for (int i = 0; i < 2 * house.doors + 1; ++i) {
            const float x = (float(i) - float(house.doors)) * apart;
            const auto at = shape.Move(OnWall(heading, house.depth / 2) * Shifted({x, 0, 0}));
            if (i % 2) {
                AddDoor(shape, {1.5f, 2.6f});
            } else {
                const auto up = shape.Move(Shifted({0, 1.9f, 0}));
                AddWindow(shape, {1.15f, 1.5f}, seed + uint32_t(i));
            }
        }
    }
    const auto up = shape.Move(Shifted({0, house.height, 0}));
    AddHipRoof(shape,
        {.width = house.width + 1.8f,
            .depth = house.depth + 1.8f,
            .rise = house.depth * 0.42f,
            .seed = seed},
        std::max(0.6f, house.width - house.depth * 0.7f));
}

void AddFurniture(Shape& shape, bool large) {
    for (const float3 bench : StationBenches(large)) {
        const auto at = shape.Move(Shifted(bench) * Turned(-90, {0, 1, 0}));
        AddBench(shape, 2.4f);
    }
    for (float z = Back + 8; z < PlatformAhead; z += 28) {
        if (std::abs(z - Middle) < (large ? 42 : 16)) continue;  // under the roof hang others
        const auto at = shape.Move(Shifted({FrontX - 0.4f, High, z}) * Turned(-90, {0, 1, 0}) *
                                   glm::scale(mat4(1), float3(0.8f)));
        AddLampPost(shape);
    }
    // Flower beds, and a fence behind the platform.
    shape.look = {palette::Cream, 0.7f};
    for (float z = Back; z < PlatformAhead; z += 2.4f) {
        if (std::abs(z - Middle) < (large ? 38 : 12)) continue;
        shape.Box({FrontX + 0.1f, High + 0.5f, z}, {0.1f, 1, 0.1f}, 0.015f);
        for (const float up : {0.45f, 0.85f})
            shape.Box({FrontX + 0.1f, High + up, z + 1.2f}, {0.05f, 0.07f, 2.4f}, 0);
    }
    // Beyond this sign no locomotive stops.
    const auto at = shape.Move(Shifted({Edge + 0.5f, High, 1}));
    shape.look = {palette::Steel, 0.5f};
    shape.Box({0, 1.2f, 0}, {0.07f, 2.4f, 0.07f}, 0);
    shape.look = {palette::Cream, 0.5f};
    shape.Box({0, 2.3f, 0}, {0.5f, 0.5f, 0.04f}, 0.01f);
    shape.look = {palette::Red, 0.5f};
    shape.Box({0, 2.3f, -0.025f}, {0.34f, 0.09f, 0.02f}, 0);
    shape.Box({0, 2.3f, -0.025f}, {0.09f, 0.34f, 0.02f}, 0);
}

// Tubes of light below the roof. They glow by themselves.
void AddTubes(Shape& shape, float from, float to) {
    shape.look = {palette::TubeLight, 0.4f, 0, 1};
    for (float z = from + 3; z < to - 2; z += 6)
        shape.Box({Edge + Depth / 2, High + 2.95f, z}, {0.1f, 0.06f, 1.4f}, 0.02f);
}

MeshData MakeStation(bool large) {
    Shape shape("Station");
    AddPlatform(shape);
    AddFurniture(shape, large);
    const auto house = [&](float z, const StationHouse& built, uint32_t seed) {
        const auto at = shape.Move(
            Shifted({FrontX + built.depth / 2, High, z}) * Turned(-90, {0, 1, 0}));
        AddStationHouse(shape, built, seed);
    };
    if (!large) {
        house(Middle, {18, 7, 4.4f, 2}, 5);
        AddCanopy(shape, Middle - 15, Middle + 15, 6);
        AddTubes(shape, Middle - 15, Middle + 15);
        return std::move(shape.mesh);
    }
    house(Middle, {20, 10, 7.2f, 3}, 9);
    house(Middle - 21, {22, 8, 4.6f, 3}, 17);
    house(Middle + 21, {22, 8, 4.6f, 3}, 23);
    AddCanopy(shape, Middle - 42, Middle + 42, 7);
    AddTubes(shape, Middle - 42, Middle + 42);
    // A turret with the clock looks over the roofs.
    const auto at = shape.Move(Shifted({FrontX + 5, High + 10.2f, Middle}));
    shape.look = {Wall, 0.9f};
    shape.Box({0, 1.6f, 0}, {3.2f, 3.6f, 3.2f}, 0.05f);
    shape.look = {palette::PlasterTrim, 0.85f};
    shape.Box({0, 3.35f, 0}, {3.6f, 0.2f, 3.6f}, 0.05f);
    const auto up = shape.Move(Shifted({0, 3.45f, 0}));
    AddHipRoof(shape, {.width = 4.4f, .depth = 4.4f, .rise = 2.3f, .seed = 3}, 0.1f);
    return std::move(shape.mesh);
}

// From afar it is walls and roofs.
MeshData MakeStationFar(bool large) {
    Shape shape("Station far");
    shape.look = {palette::Platform, 0.9f};
    shape.Box(
        {Edge + Depth / 2, (High + Ground) / 2, Middle}, {Depth, High - Ground, PlatformLength}, 0);
    const auto house = [&](float z, float2 size, float height) {
        const auto at = shape.Move(
            Shifted({FrontX + size.y / 2, High, z}) * Turned(-90, {0, 1, 0}));
        shape.look = {Wall, 0.9f};
        shape.Box({0, height / 2 - 0.5f, 0}, {size.x, height + 1, size.y}, 0);
        const auto up = shape.Move(Shifted({0, height, 0}));
        AddHipRoof(shape, {.width = size.x + 1.8f, .depth = size.y + 1.8f, .rise = size.y * 0.42f},
            std::max(0.6f, size.x - size.y * 0.7f), 3);
    };
    house(Middle, large ? float2(20, 10) : float2(18, 7), large ? 7.2f : 4.4f);
    if (large) {
        for (const float side : {-21.0f, 21.0f})
            house(Middle + side, {22, 8}, 4.6f);
    }
    const float half = large ? 42 : 15;
    shape.look = {0xA5523A, 0.7f};
    shape.Box({Edge + Depth / 2, High + 3.6f, Middle}, {Depth, 0.3f, 2 * half}, 0);
    return std::move(shape.mesh);
}

constexpr float2 PlateSize{3.6f, 0.95f};

MeshData MakePlate() {
    Shape shape("Name plate");
    const float up = 1.9f;
    for (const float side : {-1.0f, 1.0f}) {
        shape.look = {palette::Steel, 0.5f};
        shape.Box({side * 1.45f, up / 2 + 0.3f, 0}, {0.1f, up + 0.9f, 0.1f}, 0.015f);
        const auto turned = shape.Move(
            Shifted({0, up + 0.2f, 0}) * Turned(side > 0 ? 0.0f : 180.0f, {0, 1, 0}));
        AddSignBoard(shape, PlateSize);
    }
    return std::move(shape.mesh);
}

void AddLetters(Object& plate, const char* name, float heading, float up, float2 box, int size,
    bool isName, const std::string& words) {
    Object& letters = plate.Add(name);
    const quat turn = Euler(0, heading);
    letters.SetLocalPosition(float3(0, up, 0) + turn * float3(0, 0, SignDepth + 0.02f));
    letters.SetLocalRotation(
        Euler(0, heading + 180));  // they read right for who looks along their z
    auto& text = letters.Add<WorldText>();
    text.SetFormat({.size = size,
        .bold = isName,
        .align = Align::Centre,
        .bestFit = true,
        .smallest = 1,
        .largest = size});
    text.SetBox(box);
    text.SetColour(Hex(isName ? palette::Cream : palette::Gold));
    text.Set(words);
    if (isName) letters.Add<StationNamePlate>().textTarget = text;
}

// Read from trains that come from either side.
void PlacePlate(Object& station, float z, const RailStation& options) {
    Object& plate = station.Add("Name plate");
    plate.SetLocalPosition({FrontX - 0.5f, High, z});
    plate.Add<MeshRenderer>(Mesh::Named("Name plate"), Material::Shared("solid", "Solid"));
    for (const float heading : {0.0f, 180.0f}) {
        AddLetters(plate, "Name", heading, 2.22f, {3.3f, 0.6f}, 5, true, "");
        AddLetters(plate, "Height", heading, 1.8f, {3, 0.2f}, 2, false,
            "+ " + std::to_string(options.metresUp) + " m");
    }
}

MeshData MakeClock() {
    Shape shape("Clock");
    for (const float side : {-1.0f, 1.0f}) {
        const auto at = shape.Move(Turned(90 * side, {1, 0, 0}));
        shape.look = {0x23312C, 0.4f};
        shape.Lathe({{0.5f, 0}, {0.5f, 0.12f}, {0.45f, 0.14f}, {0.45f, 0.11f}}, 24);
        shape.look = {palette::Cream, 0.5f, 0, 0.22f};
        shape.Lathe({{0.45f, 0.11f}, {0.001f, 0.11f}}, 24);
        shape.look = {palette::Dark, 0.5f};
        for (int i = 0; i < 12; ++i) {
            const auto mark = shape.Move(Turned(float(i) * 30, {0, 1, 0}));
            shape.Box({0, 0.115f, 0.385f}, {i % 3 ? 0.02f : 0.04f, 0.01f, 0.08f}, 0);
        }
    }
    return std::move(shape.mesh);
}

MeshData MakeHand(float length, float width) {
    Shape shape;
    shape.look = {palette::Dark, 0.5f};
    shape.Box({0, length / 2 - 0.04f, 0}, {width, length, 0.012f}, 0);
    return std::move(shape.mesh);
}

// Two faces, each with two hands.
class StationClock : public Component {
public:
    std::function<double()> hour;

    void OnCreate() override {
        for (const float heading : {0.0f, 180.0f}) {
            Object& face = Owner().Add("Face");
            face.SetLocalRotation(Euler(0, heading));
            for (const char* name : {"Hour hand", "Minute hand"}) {
                Object& hand = face.Add(name);
                hand.SetLocalPosition({0, 0, 0.135f});
                hand.Add<MeshRenderer>(Mesh::Named(name), Material::Shared("solid", "Solid"));
                hands.push_back(hand);
            }
        }
    }
    void OnFrame(float) override {
        const double now = hour ? hour() : 0;
        const int minute = int(now * 60);
        if (minute == shown) return;
        shown = minute;
        // Who looks at a face sees its x axis on his left.
        for (size_t i = 0; i < hands.size(); ++i)
            hands[i]->SetLocalRotation(
                Euler(0, 0, float(i % 2 ? minute % 60 * 6 : minute % 720 * 0.5)));
    }

private:
    std::vector<Ref<Object>> hands;
    int shown = -1;
};

void PlaceClock(
    Object& station, float3 place, float heading, float size, const RailStation& options) {
    Object& clock = station.Add("Clock");
    clock.SetLocalPosition(place);
    clock.SetLocalRotation(Euler(0, heading));
    clock.SetLocalScale(float3(size));
    clock.Add<MeshRenderer>(Mesh::Named("Clock"), Material::Shared("solid", "Solid"));
    clock.Add<StationClock>().hour = options.hour;
}

MeshData MakeSignal(bool free) {
    constexpr float Height = 4.6f;
    Shape shape("Signal");
    shape.look = {0xB9BDBB, 0.5f};
    shape.Lathe({{0.12f, 0}, {0.1f, 0.4f}, {0.07f, 0.45f}, {0.06f, Height}}, 8);
    shape.look = {palette::Dark, 0.6f};
    shape.Box({0, Height + 0.35f, 0}, {0.52f, 1.25f, 0.1f}, 0.04f);
    constexpr uint32_t Lamps[] = {0x2FD06A, 0xFFB02E, 0xE02A22};
    for (int i = 0; i < 3; ++i) {
        const bool lit = i == (free ? 0 : 2);
        const float up = Height + 0.72f - 0.36f * float(i);
        const auto at = shape.Move(Shifted({0, up, -0.05f}) * Turned(-90, {1, 0, 0}));
        shape.look = {lit ? Lamps[i] : Varied(Lamps[i], -0.75f), 0.3f, 0, lit ? 1.0f : 0};
        shape.Lathe({{0.12f, 0.02f}, {0.001f, 0.04f}}, 12);
        shape.look = {palette::Dark, 0.6f};
        shape.Lathe({{0.15f, 0}, {0.15f, 0.14f}, {0.13f, 0.14f}, {0.13f, 0}}, 10);
    }
    shape.look = {palette::Cream, 0.6f};
    shape.Box({0, 2.3f, -0.08f}, {0.3f, 0.42f, 0.03f}, 0.01f);
    return std::move(shape.mesh);
}

// Warm light that falls from there.
Object& AddLight(Object& station, float3 place, float lumens, float reach) {
    Object& lamp = station.Add("Light");
    lamp.SetLocalPosition(place);
    lamp.SetLocalRotation(LookAlong({0, -1, 0.1f}));
    auto& light = lamp.Add<Light>();
    light.colour = {1, 0.78f, 0.48f, 1};
    light.intensity = lumens;
    light.reach = reach;
    light.innerAngle = 70;
    light.outerAngle = 150;
    return lamp;
}

}  // namespace

std::vector<float3> StationBenches(bool large) {
    std::vector<float3> benches;
    for (float z = Back + 14; z < PlatformAhead - 8; z += large ? 15.0f : 24.0f)
        benches.push_back({FrontX - 0.9f, High, z});
    return benches;
}

std::vector<float3> StationLamps(bool large) {
    const float half = large ? 42 : 15;
    std::vector<float3> lamps;
    for (float z = Middle - half + 10.5f; z < Middle + half; z += 14)
        lamps.push_back({Edge + Depth / 2, High + 2.9f, z});
    for (const float z : {Back + 8, Back + 36, PlatformAhead - 32, PlatformAhead - 4})
        lamps.push_back({FrontX - 1.6f, High + 5, z});
    return lamps;
}

std::vector<Asset> StationAssets() {
    return {MeshAsset("Small station", [] { return MakeStation(false); }),
        MeshAsset("Large station", [] { return MakeStation(true); }),
        MeshAsset("Small station far", [] { return MakeStationFar(false); }),
        MeshAsset("Large station far", [] { return MakeStationFar(true); }),
        MeshAsset("Name plate", MakePlate), MeshAsset("Clock", MakeClock),
        MeshAsset("Hour hand", [] { return MakeHand(0.26f, 0.045f); }),
        MeshAsset("Minute hand", [] { return MakeHand(0.4f, 0.03f); }),
        MeshAsset("Signal free", [] { return MakeSignal(true); }),
        MeshAsset("Signal stop", [] { return MakeSignal(false); })};
}

Object& PlaceStation(Object& station, const RailStation& options) {
    constexpr float Near = 0.5f, Far = 0.01f;  // of the screen's height
    station.tag = "Station";
    station.Add<StationSlotManager>();
    const std::string name = options.large ? "Large station" : "Small station";
    Object& building = station.Add("Building");
    auto& levels = building.Add<DetailLevels>().levels;
    building.SetLocalPosition({0, 0, Middle});
    for (const bool near : {true, false}) {
        Object& look = building.Add(near ? "Near" : "Far");
        look.SetLocalPosition({0, 0, -Middle});
        auto& renderer = look.Add<MeshRenderer>(
            Mesh::Named(near ? name : name + " far"), Material::Shared("solid", "Solid"));
        levels.push_back({near ? Near : Far, {&renderer}});
    }
    // No train ever touches it, but an eye that follows one would stand in it or over its canopy.
    if (const Ref<Mesh> shape = Mesh::Named(name + " far")) {
        Object& solid = building.Add("Solid");
        solid.SetLayer(Layers::Building);
        solid.SetLocalPosition({0, 0, -Middle});
        solid.Add<MeshCollider>(shape->Data().positions, shape->Data().indices).onlyHides = true;
    }

    std::vector<Ref<Object>> lamps;
    for (const float3 place : StationLamps(options.large)) {
        const bool onPost = place.y > High + 3;
        lamps.push_back(AddLight(station, place, onPost ? 150'000 : 120'000, onPost ? 16 : 14));
    }
    station.Add<NightOnly>().objects = lamps;

    for (const float z : {Back + 22, PlatformAhead - 22})
        PlacePlate(station, z, options);
    PlaceClock(station, {Edge + 2.4f, High + 2.62f, Middle + 4}, 0, 0.72f, options);
    if (options.large)
        PlaceClock(station, {FrontX + 3.4f, High + 11.85f, Middle}, 90, 2.5f, options);
    return station;
}

void PlaceSignal(Object& place, bool free) {
    constexpr float3 Beside{2.6f, -0.7f, 0};
    Object& signal = place.Add("Signal");
    signal.SetLocalPosition(Beside);
    signal.Add<MeshRenderer>(
        Mesh::Named(free ? "Signal free" : "Signal stop"), Material::Shared("solid", "Solid"));
}
