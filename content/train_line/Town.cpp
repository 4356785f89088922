#include "content/train_line/Town.h"

#include "content/town/houses/Houses.h"
#include "content/town/houses/Parts.h"
#include "content/town/houses/Signs.h"
#include "content/train_line/Country.h"
#include "content/train_line/Line.h"
#include "content/trains/Stations.h"
#include "engine/drawing/Quality.h"
#include "places/light/NightOnly.h"

namespace {

constexpr float Width = 60;                       // of each stretch
constexpr float FromRails = 20;                   // of the houses beside the railway
constexpr float Kerb = 1.8f, Carriageway = 6.4f;  // before them
constexpr float2 RoadGap{-10, 14};                // where the road crosses their street
constexpr const char* Quarters[] = {
    "Line town shops", "Line town market", "Line town homes", "Line town mosque"};
constexpr const char* Street = "Line town street";

void AddHomesBehind(Block& block, float front, uint32_t seed) {
    for (int i = 0; i < 5; ++i) {
        const float x = (float(i) - 2) * HomePlot.x;
        const auto at = block.Move(Shifted({x, 0, front - HomePlot.y}) * Turned(180, {0, 1, 0}));
        AddHome(block, seed + uint32_t(i));
    }
}

// In the middle of the stretch, with trees beside its plot.
void AddPremises(Block& block, std::string_view kind, uint32_t seed) {
    const Premises& premises = PremisesOf(kind);
    premises.add(block, seed);
    for (const float side : {-1.0f, 1.0f}) {
        for (const float z : {-6.0f, -17.0f, -28.0f}) {
            const auto at = block.Move(Shifted({side * (premises.plot.x / 2 + 3.6f), 0, z}));
            z == -17 ? AddTree(block, seed) : AddPalm(block, seed + uint32_t(-z));
        }
    }
}

// The footpath, the carriageway beyond it, and what stands on them. One stretch continues the next.
void AddStreetBefore(Block& block, float wide, uint32_t seed) {
    constexpr float Half = Width / 2;
    AddPavement(block, {-Half, 0}, {Half, Kerb}, palette::Paving, 0.14f);
    if (wide > 0) {
        AddPavement(block, {-Half, Kerb}, {Half, Kerb + wide}, palette::Asphalt, 0.05f);
        for (float x = -Half + 2; x < Half; x += 10)
            AddLine(block, {x, Kerb + wide / 2}, {x + 4, Kerb + wide / 2});
        AddFence(block, {-Half, 0, Kerb + wide + 1.5f}, {Half, 0, Kerb + wide + 1.5f}, 0xB9B2A5);
        for (const float x : {-19.0f, 7.0f}) {
            const auto at = block.Move(
                Shifted({x + float(seed % 5), 0.05f, Kerb + 1.2f}) * Turned(90, {0, 1, 0}));
            AddParkedCar(block, seed + uint32_t(x + 40));
        }
    }
    for (const float x : {-15.0f, 15.0f}) {
        const auto at = block.Move(Shifted({x, 0.14f, Kerb - 0.3f}));
        AddStreetLamp(block);
    }
    for (const float x : {-24.0f, -5.0f, 21.0f}) {
        const auto at = block.Move(Shifted({x, 0.14f, 0.9f}));
        AddMotorcycle(block, seed + uint32_t(x + 50));
    }
}

void BuildQuarter(Block& block, int quarter) {
    const uint32_t seed = 31 + 17 * uint32_t(quarter);
    AddStreetBefore(block, Carriageway, seed);
    switch (quarter) {
    case 0:
        AddShophouses(block, Width - 2, seed);
        AddHomesBehind(block, -ShophouseDepth - 1, seed);
        break;
    case 1: AddPremises(block, "market", seed); break;
    case 2:
        for (int i = 0; i < 5; ++i) {
            const auto at = block.Move(Shifted({(float(i) - 2) * HomePlot.x, 0, 0}));
            AddHome(block, seed + uint32_t(i));
        }
        AddHomesBehind(block, -HomePlot.y, seed + 9);
        break;
    default: AddPremises(block, "mosque", seed);
    }
}

void BuildStreet(Block& block) {
    AddStreetBefore(block, 0, 5);
    AddShophouses(block, Width - 1, 71);
    AddHomesBehind(block, -ShophouseDepth - 1, 23);
}

// The street rises to the road on both sides of it.
MeshData MakeJunction() {
    constexpr uint32_t Earth = 0x9A8C6C, Asphalt = 0x6F6D69;
    constexpr float Low = 0.1f, Bank = 1.6f, RoadHalf = 3.5f;
    const float rails = line::At(line::Road).z, far = rails + FromRails - Kerb,
                near = far - Carriageway;
    const float across[] = {near - Bank, near, far, far + Bank};
    Shape shape("Line junction");
    for (const float side : {-1.0f, 1.0f}) {
        const float from = side < 0 ? RoadGap.x : RoadGap.y;
        shape.Patch(Steps(6), Steps(3), [&](float u, float v) {
            const int row = int(v * 3 + 0.5f);
            const bool street = row == 1 || row == 2;
            const float3 place{std::lerp(from, side * RoadHalf, u),
                street ? std::lerp(Low, LineRoadHeight(across[row]) - 0.01f, SmoothStep(u)) : -0.1f,
                across[row]};
            shape.look = {street ? Asphalt : Earth, 0.9f, street ? 0.0f : 1.0f};
            return Spot{place, {0, 1, 0}, {place.x, place.z}};
        });
    }
    return std::move(shape.mesh);
}

constexpr const char* Queue = "Line queue";

// On both sides of the crossing, which looks along the rails. Everybody keeps left.
void BuildQueue(Block& block) {
    struct Waiting {
        float away, aside;
        void (*add)(Block&, uint32_t);
    };
    constexpr Waiting All[] = {{7.4f, 0.8f, AddMotorcycle}, {7.8f, 2.7f, AddMotorcycle},
        {11.2f, 1.8f, AddParkedCar}, {17, 1.8f, AddParkedCar}, {21.2f, 2.4f, AddMotorcycle}};
    const auto up = [rails = line::At(line::Road).z](
                        float away) { return LineRoadHeight(rails - away) - line::RailHeight; };
    for (const float side : {-1.0f, 1.0f}) {
        for (const Waiting& waiting : All) {
            if (side < 0 && waiting.away > 20) continue;
            const float climbs = (up(waiting.away - 2) - up(waiting.away + 2)) / 4;
            const auto at = block.Move(
                Shifted({side * waiting.away, up(waiting.away), -side * waiting.aside}) *
                Turned(-90 * side, {0, 1, 0}) *
                Turned(-glm::degrees(std::atan(climbs)), {1, 0, 0}));
            waiting.add(block, uint32_t(waiting.away * 7 + side));
        }
    }
}

std::string ShineOf(bool large) {
    return large ? "Large station's shine" : "Small station's shine";
}

MeshData MakeShine(bool large) {
    constexpr float2 Reach{4.4f, 7.5f};
    Block block;
    const auto up = block.Move(Shifted({0, PlatformHeight, 0}));
    for (const float3 lamp : StationLamps(large))
        AddShine(block, {lamp.x, lamp.z}, Reach, 0.42f, 0xFFC98A, lamp.y);
    return std::move(block.light.mesh);
}

}  // namespace

std::vector<Asset> LineTownAssets() {
    std::vector<Asset> assets{
        SignsAsset(), BlockAsset(Street, BuildStreet), BlockAsset(Queue, BuildQueue)};
    assets.push_back(MeshAsset("Line junction", MakeJunction));
    for (const bool large : {false, true})
        assets.push_back(MeshAsset(ShineOf(large), [large] { return MakeShine(large); }));
    for (int i = 0; i < int(std::size(Quarters)); ++i)
        assets.push_back(BlockAsset(Quarters[i], [i](Block& block) { BuildQuarter(block, i); }));
    return assets;
}

void PlaceQueue(Object& crossing) {
    Object& blockers = *crossing.Child("Blockers");
    ShowBlock(blockers, blockers, Queue, crossing.World());
}

void PlaceShine(Object& station, bool large) {
    if (!Quality::Now().plain) return;
    Object& shine = station.Add("Shine");
    shine.Add<MeshRenderer>(Mesh::Named(ShineOf(large)), Material::Shared("additive", "Lamp glow"))
        .SetShadows(false, false);
    station.Get<NightOnly>()->objects.push_back(shine);
}

void PlaceLineTown(Scene& scene) {
    constexpr float RoadSide = 6.2f, Ramp = 42, Up = 0.06f;
    Object &town = scene.Add("Town"), &night = scene.Add("Town lamps");
    town.Add<NightOnly>().objects = {night};
    LightSignsByNight(town);
    const float rails = line::At(line::Road).z;
    // Beside the railway, on both sides of the road.
    constexpr int Order[] = {2, 0, 3, 0, 1, 2, 0, 0, 1, 0};
    for (int i = 0; i < int(std::size(Order)); ++i) {
        const float west = i < 8 ? RoadGap.x - Width * float(8 - i)
                                 : RoadGap.y + Width * float(i - 8);
        ShowBlock(town, night, Quarters[Order[i]],
            Shifted({west + Width / 2, Up, rails + FromRails}) * Turned(180, {0, 1, 0}));
    }
    town.Add("Junction")
        .Add<MeshRenderer>(Mesh::Named("Line junction"), Material::Shared("ground", "Ground"))
        .SetShadows(false, true);
    for (const float side : {-1.0f, 1.0f}) {
        for (int i = 0; i < 3; ++i) {
            const float z = rails - Ramp - Width * (float(i) + 0.5f);
            ShowBlock(town, night, Street,
                Shifted({side * RoadSide, Up, z}) * Turned(-90 * side, {0, 1, 0}));
        }
    }
}
