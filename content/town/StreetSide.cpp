#include "content/town/StreetSide.h"

#include "content/town/Ground.h"
#include "content/town/Plan.h"
#include "content/town/Plots.h"
#include "content/town/Trees.h"
#include "content/town/Walk.h"
#include "engine/base/Random.h"
#include "engine/drawing/Quality.h"

namespace {

constexpr float OnFootpath = 0.1f, InGround = 0.6f;
constexpr float FromCorner = 16;  // who turns with a long truck needs some room

// What stands again and again along one side of a street.
struct Row {
    StreetKind kind;
    float side;  // 1 is the right one
    float first, apart;
    float fromKerb;
    StreetThing add;
    uint32_t oneIn = 1;  // so many places has one
};
void AddMotorcycles(Block& block, uint32_t seed) {
    for (uint32_t i = 0; i < 2 + seed % 3; ++i) {
        const auto at = block.Move(Shifted({float(i) * 0.85f, 0, -0.9f}) *
                                   Turned(8 - float(seed * (i + 3) % 17), {0, 1, 0}));
        AddMotorcycle(block, seed + i);
    }
}
// Pruned, so that lorries get by, and whoever looks from behind one sees it.
void AddStreetTree(Block& block, uint32_t seed) {
    const auto narrow = block.Move(glm::scale(mat4(1), {0.6f, 1.12f, 0.6f}));
    AddGardenTree(block, seed);
}
using enum StreetKind;
constexpr Row Rows[] = {
    {Avenue, 1, 12, 34, 0.5f, AddRoadLamp},
    {Avenue, -1, 23, 34, 0.5f, AddRoadLamp},
    {Avenue, 1, 20, 17, 1, AddStreetTree},
    {Avenue, -1, 14, 17, 1, AddStreetTree},
    {Avenue, 1, 26, 34, 0.6f, AddStall, 4},
    {Avenue, -1, 20, 34, 0.6f, AddMotorcycles, 3},
    {Avenue, 1, 33, 34, 0.6f, AddMotorcycles, 3},
    {Avenue, -1, 35, 85, 0.7f, AddBusShelter, 3},
    {Street, 1, 12, 38, 0.5f, AddRoadLamp},
    {Street, 1, 22, 38, 0.9f, AddStreetTree},
    {Street, 1, 28, 38, 0.1f, AddMotorcycles, 3},
    {Street, -1, 17, 41, 0.1f, AddMotorcycles, 4},
    {Lane, 1, 12, 42, 0.9f, AddRoadLamp},
    {Country, 1, 15, 32, 3.5f, AddGardenPalm},
    {Country, -1, 30, 41, 3.5f, AddGardenTree},
    {Pass, 1, 9, 23, 5, AddGardenTree, 2},
    {Pass, -1, 17, 19, 5, AddGardenTree, 2},
};

struct Part {
    float2 from, to;
    bool Has(float3 place) const {
        return place.x >= from.x && place.x < to.x && place.z >= from.y && place.z < to.y;
    }
};

// Where trucks turn into a yard, or a train comes by.
bool InTheWay(float3 place) {
    const auto isNear = [&](float reach) {
        return [=](float3 other) { return glm::distance(other, place) < reach; };
    };
    return std::ranges::any_of(CargoPlaces(), isNear(24), &CargoPlace::kerb) ||
           std::ranges::any_of(LevelCrossings(), isNear(7.5f), &LevelCrossing::place);
}

bool IsWithin(const Plot& plot, float3 place, float reach) {
    if (glm::distance(plot.middle, float2(place.x, place.z)) > 60) return false;
    const float3 at = glm::inverse(plot.pose) * float4(place, 1);
    return std::abs(at.x) < plot.size.x / 2 + reach && at.z < reach && at.z > -plot.size.y - reach;
}

// So that no crown grows through a roof.
bool IsAtHouse(float3 place, float reach) {
    const std::vector<Plot>& built = Regions::Once([] {
        std::vector<Plot> houses;
        std::ranges::copy_if(Plots(), std::back_inserter(houses),
            [](const Plot& plot) { return plot.size.x >= WarungPlot.x && plot.size != FieldPlot; });
        return houses;
    });
    return std::ranges::any_of(
        built, [&](const Plot& plot) { return IsWithin(plot, place, reach); });
}

template <class Visit>
void ForThingsAlong(const StreetNet::Piece& piece, const Part& part, const Visit& visit) {
    constexpr float Crown = 2.5f;
    const Walk walk(piece);
    const float half = ProfileOf(piece.kind).Half();
    for (const Row& row : Rows) {
        if (row.kind != piece.kind) continue;
        for (float along = std::max(row.first, FromCorner); along < walk.Length() - FromCorner;
             along += row.apart) {
            float3 place = walk.At(along, row.side * (half + row.fromKerb), OnFootpath);
            if (piece.kind >= Country) place.y = GroundHeight({place.x, place.z}) - InGround;
            const auto seed = uint32_t(along * 7) + uint32_t(place.x * 3 + 9000);
            if (!part.Has(place) || seed % row.oneIn || InTheWay(place) ||
                FromRiver({place.x, place.z}) < 3 ||
                (piece.kind >= Country && IsAtHouse(place, Crown)))
                continue;
            visit(row, Shifted(place) * mat4(LookAlong(-walk.Right(along) * row.side)), seed);
        }
    }
}

// At the large crossings there is room on the corners for a stall, and for motorcycles that wait
// for a fare. Both look at the crossing.
const std::vector<mat4>& Corners() {
    constexpr float Out = 2.2f, Room = 1.8f, OnLawn = -0.13f;
    const auto isFree = [](float3 place) {
        return std::ranges::none_of(
            Plots(), [&](const Plot& plot) { return IsWithin(plot, place, Room); });
    };
    return Regions::Once([&] {
        std::vector<mat4> found;
        for (const StreetNet::Junction& junction : Streets().Junctions()) {
            if (!junction.signals) continue;
            for (size_t i = 0; i < junction.arms.size(); ++i) {
                const StreetProfile &here = junction.arms[i].profile,
                                    &next = junction.arms[(i + 1) % junction.arms.size()].profile;
                const float3 place = Streets().Corner(
                    junction, i, here.Edge() + Out, next.Edge() + Out, 2)[1];
                const float3 to = junction.middle - place, ahead = Unit(float3(to.x, 0, to.z)),
                             right = glm::cross(float3(0, 1, 0), ahead);
                if (isFree(place - ahead) && isFree(place + right * 3.0f))
                    found.push_back(Shifted(place + float3(0, OnLawn, 0)) * mat4(LookAlong(ahead)));
            }
        }
        return found;
    });
}

const mat4 LampAtCorner = Shifted({-2.6f, 0, 0.9f});

void AddCorner(Block& block, uint32_t seed) {
    AddStall(block, seed);
    {
        const auto lamp = block.Move(LampAtCorner);
        AddStreetLamp(block);
    }
    const auto beside = block.Move(Shifted({2.6f, 0, 0.4f}));
    AddMotorcycles(block, seed);
}

// With their wires, on the left side. On avenues those run below the ground.
void AddPoles(Block& block, const StreetNet::Piece& piece, const Part& part) {
    constexpr float Apart = 38;
    if (piece.kind == Avenue || piece.kind == Pass) return;
    const float fromKerb = piece.kind == Lane ? 0.9f : 0.6f;  // trucks fill a narrow lane
    const Walk walk(piece);
    const int fields = std::max(1, int(walk.Length() / Apart));
    const float apart = std::max(walk.Length() - 2 * FromCorner, 0.0f) / float(fields);
    const auto footAt = [&](float along) {
        constexpr float Aside = 0.5f;
        const auto at = [&] {
            return walk.At(along, -ProfileOf(piece.kind).Half() - fromKerb, OnFootpath);
        };
        while (InTheWay(at()) && along < walk.Length())
            along += Aside;
        return at();
    };
    for (int pole = 0; pole <= fields; ++pole) {
        const float along = FromCorner + apart * float(pole);
        const float3 foot = footAt(along);
        if (!part.Has(foot)) continue;
        if (pole < fields) AddWires(block, foot, footAt(along + apart));
        const float3 ahead = glm::cross(walk.Right(along), float3(0, 1, 0));
        const auto at = block.Move(Shifted(foot) * mat4(LookAlong(ahead)));
        AddPole(block);
    }
}

// Where the land falls away beside a pass.
void AddGuardRails(Block& block, const StreetNet::Piece& piece, const Part& part) {
    constexpr float Length = 4, Out = 1.5f, Looks = 11, Falls = 0.8f, High = 0.72f;
    if (piece.kind != Pass) return;
    const Walk walk(piece);
    const int count = std::max(1, int(walk.Length() / Length));
    for (const float side : {-1.0f, 1.0f}) {
        const float aside = side * (ProfileOf(piece.kind).Half() + Out);
        const auto at = [&](int i, float farther = 0) {
            return walk.At(walk.Length() * float(i) / float(count), aside + side * farther);
        };
        const auto falls = [&](int i) {
            const float3 beside = at(i, Looks);
            return beside.y - GroundHeight({beside.x, beside.z}) > Falls;
        };
        for (int i = 0; i < count; ++i) {
            if (!part.Has(at(i)) || InTheWay(at(i)) || !(falls(i) || falls(i + 1))) continue;
            const float3 from = at(i), to = at(i + 1);
            const float length = glm::distance(from, to);
            Shape& walls = block.walls;
            {
                const auto post = block.Move(Along(from, to));
                // It tells from afar where the road turns.
                walls.look = {i % 2 ? palette::Red : palette::RoadWhite, 0.6f};
                walls.Box({side * 0.1f, High / 2 - 0.3f, 0}, {0.14f, High + 0.7f, 0.14f}, 0);
            }
            // The rail climbs with the road.
            const auto rail = block.Move(Shifted(from) * mat4(LookAlong(to - from)));
            block.AddSolid({0, High / 2, length / 2}, {0.14f, High + 0.2f, length});
            walls.look = {0xB9BDC0, 0.4f};
            walls.Box({0, High - 0.14f, length / 2}, {0.07f, 0.28f, length + 0.06f}, 0);
        }
    }
}

// Grass that nobody mows, between the road and the land.
void AddVerge(Block& block, const StreetNet::Piece& piece, const Part& part) {
    constexpr float Apart = 0.8f, Widest = 5, Sunk = 0.16f;
    if (!block.near || Quality::Now().plain || piece.kind < Country) return;
    const Walk walk(piece);
    const float edge = ProfileOf(piece.kind).Edge();
    for (const float side : {-1.0f, 1.0f}) {
        for (float along = FromCorner; along < walk.Length() - FromCorner; along += Apart) {
            const auto seed = uint32_t(along * 31) + uint32_t(side + 1) * 7919;
            SeededRandom random(seed);
            // Most of it close to the road, where nothing treads it down.
            const float away = random.Float(0, 1);
            float3 place = walk.At(along, side * (edge + 0.2f + Widest * away * away));
            place.y = GroundHeight({place.x, place.z}) - Sunk;
            if (!part.Has(place) || InTheWay(place) || IsAtHouse(place, 0.5f)) continue;
            const auto at = block.Move(Shifted(place));
            AddTuft(block, seed);
        }
    }
}

}  // namespace

void AddRoadLamp(Block& block, uint32_t) {
    AddStreetLamp(block);
}

void AddStreetSide(Block& block, float2 from, float2 to) {
    const Part part{from, to};
    for (const StreetNet::Piece& piece : Streets().Pieces()) {
        ForThingsAlong(piece, part, [&](const Row& row, const mat4& pose, uint32_t seed) {
            const auto at = block.Move(pose);
            row.add(block, seed);
        });
        AddPoles(block, piece, part);
        AddGuardRails(block, piece, part);
        AddVerge(block, piece, part);
    }
    for (size_t i = 0; i < Corners().size(); ++i) {
        if (!part.Has(float3(Corners()[i][3]))) continue;
        const auto at = block.Move(Corners()[i]);
        AddCorner(block, uint32_t(i));
    }
}

std::vector<mat4> PlacesOf(StreetThing thing) {
    const Part whole{float2(-1e9f), float2(1e9f)};
    std::vector<mat4> places;
    for (const mat4& corner : Corners()) {
        if (thing == AddStall) places.push_back(corner);
        if (thing == AddRoadLamp) places.push_back(corner * LampAtCorner);
    }
    for (const StreetNet::Piece& piece : Streets().Pieces()) {
        ForThingsAlong(piece, whole, [&](const Row& row, const mat4& pose, uint32_t) {
            if (row.add == thing) places.push_back(pose);
        });
    }
    return places;
}
