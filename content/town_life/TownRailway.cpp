#include "content/town_life/TownRailway.h"

#include "content/town/Ground.h"
#include "content/town/Plan.h"
#include "content/trains/Bridge.h"
#include "content/trains/Crossing.h"
#include "driving/town/level_crossings/PerlintasanCycle.h"
#include "driving/town/streets/Flat.h"
#include "engine/drawing/DetailLevels.h"

namespace {

constexpr float PieceLength = 60;
constexpr float Footpath = 2, OverKerb = 0.12f;  // of the streets that cross it

const std::vector<float2>& Points() {
    static const std::vector<float2> way = SmoothWay(PlanOfTown().railway, 4);
    return way;
}
const std::vector<float>& Passed() {
    static const std::vector<float> passed = [] {
        std::vector<float> all{0};
        for (size_t i = 1; i < Points().size(); ++i)
            all.push_back(all.back() + glm::distance(Points()[i - 1], Points()[i]));
        return all;
    }();
    return passed;
}

// The rails' heads lie on the bed, and where a street crosses them in its surface.
float3 RailsAt(float metres) {
    constexpr float OnBed = 0.2f, OnStreet = 0.05f, From = 1, To = 16;
    const auto& passed = Passed();
    const size_t next = std::clamp<size_t>(
        std::ranges::upper_bound(passed, metres) - passed.begin(), 1, passed.size() - 1);
    const float2 place = glm::mix(Points()[next - 1], Points()[next],
        (metres - passed[next - 1]) / (passed[next] - passed[next - 1]));
    float up = OnBed;
    for (const LevelCrossing& crossing : LevelCrossings()) {
        const float away = glm::distance(place, Flat(crossing.place)) - crossing.halfWidth;
        up = std::min(up, std::lerp(OnStreet, OnBed, SmoothStep(From, To, away)));
    }
    return {place.x, GroundHeight(place) + up, place.y};
}

float MetresAt(float3 place) {
    const size_t nearest = std::ranges::min_element(Points(), {}, [&](float2 each) {
        return glm::distance(each, Flat(place));
    }) - Points().begin();
    const float3 point = RailsAt(Passed()[nearest]);
    return Passed()[nearest] + glm::dot(place - point, AheadOn(RailsAt, Passed()[nearest]));
}

// In the middle of the river.
float BridgeAt() {
    static const float bridge = [] {
        const auto middle = std::ranges::min_element(Points(), {}, FromRiver);
        return Passed()[size_t(middle - Points().begin())];
    }();
    return bridge;
}

int Pieces() {
    return int(Passed().back() / PieceLength);
}
std::string NameOf(int piece, bool near) {
    return (near ? "Town rails " : "Town rails far ") + std::to_string(piece);
}

MeshData MakePiece(int piece, bool near) {
    const float from = PieceLength * float(piece), to = from + PieceLength;
    const float3 middle = RailsAt((from + to) / 2);
    const Way way = [=](float at) { return RailsAt(at) - middle; };
    Track track{.near = near};
    track.AddRails(way, from, to);
    track.AddSleepers(way, from, to, 0xB9B2A5);
    if (BridgeAt() >= from && BridgeAt() < to)
        AddBridge(track, way, {BridgeAt(), PlanOfTown().river.width + 8, true});
    for (const LevelCrossing& crossing : LevelCrossings()) {
        const float at = MetresAt(crossing.place);
        if (!near || at < from || at >= to) continue;
        const float street = crossing.halfWidth - Footpath;
        track.AddCrossing(way, at, 2 * street);
        const Way higher = [&](float metres) { return way(metres) + float3(0, OverKerb, 0); };
        for (const float side : {-1.0f, 1.0f}) {
            const float middle = at + side * (street + Footpath / 2);
            track.AddCrossing(higher, middle, Footpath);
            track.AddRails(higher, middle - Footpath / 2, middle + Footpath / 2);
        }
    }
    return std::move(track.steel.mesh);
}

void AddRails(Scene& scene) {
    constexpr float Near = 0.5f, Far = 0.05f;  // of the picture's height
    Object& all = scene.Add("Rails");
    const Ref<Material> solid = Material::Shared("solid", "Solid");
    for (int piece = 0; piece < Pieces(); ++piece) {
        Object& root = all.Add("Piece");
        root.SetPosition(RailsAt(PieceLength * (float(piece) + 0.5f)));
        auto& levels = root.Add<DetailLevels>().levels;
        for (const bool near : {true, false}) {
            auto& shown = root.Add("Rails").Add<MeshRenderer>(
                Mesh::Named(NameOf(piece, near)), solid);
            shown.SetShadows(false, true);
            levels.push_back({near ? Near : Far, {shown}});
        }
    }
}

// The crossing moves its train along a straight line. Its cars follow the rails.
class KeepsToRails : public Component {
public:
    float crossing = 0;  // metres along the railway

    void OnLate(float) override {
        const float front = crossing + Owner().LocalPosition().z;
        for (Object* car : Owner().Children()) {
            const float at = front + car->LocalPosition().z;
            car->SetPose(RailsAt(at), LookAlong(AheadOn(RailsAt, at)));
        }
    }
};

}  // namespace

void AddTownRailway(Scene& scene) {
    if (PlanOfTown().railway.empty()) return;
    constexpr float Straight = 330;  // between two streets
    AddRails(scene);
    for (const LevelCrossing& crossing : LevelCrossings()) {
        const float at = MetresAt(crossing.place);
        Object& place = scene.Add("Perlintasan");
        place.SetPose(RailsAt(at), LookAlong(AheadOn(RailsAt, at)));
        PlaceCrossing(place, {.roadHalf = crossing.halfWidth - Footpath, .straight = Straight});
        place.Get<PerlintasanCycle>()->train->Add<KeepsToRails>().crossing = at;
    }
}

std::vector<Asset> TownRailwayAssets() {
    if (PlanOfTown().railway.empty()) return {};
    std::vector<Asset> assets = CrossingAssets();
    std::ranges::move(PassingTrainAssets(), std::back_inserter(assets));
    for (int piece = 0; piece < Pieces(); ++piece) {
        for (const bool near : {true, false})
            assets.push_back(
                MeshAsset(NameOf(piece, near), [=] { return MakePiece(piece, near); }));
    }
    return assets;
}
