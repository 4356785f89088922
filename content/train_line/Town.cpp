#include "content/train_line/Town.h"

#include "content/town/houses/Houses.h"
#include "content/town/houses/Parts.h"
#include "content/town/houses/Signs.h"
#include "content/train_line/Line.h"
#include "places/light/NightOnly.h"

namespace {

constexpr float Width = 60;  // of each stretch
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
    constexpr float Half = Width / 2, Kerb = 1.8f;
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
    constexpr float Carriageway = 6.4f;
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

}  // namespace

std::vector<Asset> LineTownAssets() {
    std::vector<Asset> assets{SignsAsset(), BlockAsset(Street, BuildStreet)};
    for (int i = 0; i < int(std::size(Quarters)); ++i)
        assets.push_back(BlockAsset(Quarters[i], [i](Block& block) { BuildQuarter(block, i); }));
    return assets;
}

void PlaceLineTown(Scene& scene) {
    constexpr float FromRails = 20, RoadSide = 6.2f, Ramp = 42, Up = 0.06f;
    Object &town = scene.Add("Town"), &night = scene.Add("Town lamps");
    town.Add<NightOnly>().objects = {night};
    LightSignsByNight(town);
    const float rails = line::At(line::Road).z;
    // Beside the railway, on both sides of the road.
    constexpr int Order[] = {2, 0, 3, 0, 1, 2, 0, 0, 1, 0};
    for (int i = 0; i < int(std::size(Order)); ++i) {
        const float west = -490 + Width * float(i) + (i > 7 ? 24.0f : 0);
        ShowBlock(town, night, Quarters[Order[i]],
            Shifted({west + Width / 2, Up, rails + FromRails}) * Turned(180, {0, 1, 0}));
    }
    for (const float side : {-1.0f, 1.0f}) {
        for (int i = 0; i < 3; ++i) {
            const float z = rails - Ramp - Width * (float(i) + 0.5f);
            ShowBlock(town, night, Street,
                Shifted({side * RoadSide, Up, z}) * Turned(-90 * side, {0, 1, 0}));
        }
    }
}
