#include "content/town/Plots.h"

#include "content/buildings/Yard.h"
#include "content/town/Ground.h"
#include "content/town/Plan.h"
#include "content/town/Trees.h"
#include "content/town/Walk.h"
#include "driving/town/streets/Flat.h"
#include "engine/base/Random.h"

#include <map>

namespace {

// A yard lies a little lower than the footpath, or where there is none than the street.
float YardHeight(StreetKind kind) {
    return ProfileOf(kind).footpath > 0 ? 0.05f : -0.07f;
}

// Fills the town plot by plot; none overlaps another, a street, the river or the railway.
class Surveyor {
public:
    Surveyor() {
        for (const TownPlan::Place& place : PlanOfTown().places)
            TakePremises(place);
        LayOutSquare();
        for (const float back : {0.0f, 14.0f, 19.5f, 26.0f, 33.0f, 41.0f}) {
            for (const StreetNet::Piece& piece : Streets().Pieces()) {
                for (const float side : {-1.0f, 1.0f})
                    BuildAlong(piece, side, back);
            }
        }
        SowFields();
        PutUpBillboards();
        Plant();
        PaveAlleys();
    }

    std::vector<Plot> plots;
    std::vector<CargoPlace> places;
    std::vector<mat4> billboards;

private:
    struct Front {
        float3 place;  // the middle of the front edge
        float3 ahead;  // towards the street
    };
    static mat4 PoseOf(const Front& front) {
        return Shifted(front.place) * mat4(LookAlong(front.ahead));
    }

    bool IsFree(const Front& front, float2 size) const;
    bool Take(const Front& front, float2 size, std::function<void(Block&, uint32_t)> add);
    void TakePremises(const TownPlan::Place& place);
    // In several rows: whoever lives behind the first one has a path between two houses.
    void BuildAlong(const StreetNet::Piece& piece, float side, float back);
    struct Choice {
        float2 size;
        std::function<void(Block&, uint32_t)> add;  // none: a gap
        float gap = 0;                              // behind it
    };
    Choice Choose(const StreetNet::Piece& piece, float2 place, bool atCorner);
    Choice ChooseBehind(const StreetNet::Piece& piece, float2 place);
    void LayOutSquare();
    void PaveAlleys();
    void SowFields();
    void PutUpBillboards();
    void Plant();

    static constexpr float2 BillboardPlot{2, 9};  // that may stand in a field
    SeededRandom random{7};
    static constexpr float Square = 70;
    std::map<std::pair<int, int>, std::vector<size_t>> map;
};

// Whether two turned rectangles touch: if so, no side of either parts them.
bool Touch(const Plot& a, const Plot& b) {
    const auto corners = [](const Plot& plot) {
        std::array<float2, 4> all;
        for (int i = 0; i < 4; ++i) {
            const float x = (i & 1 ? 0.5f : -0.5f) * plot.size.x, z = i & 2 ? -plot.size.y : 0;
            all[i] = Flat(float3(plot.pose * float4(x, 0, z, 1)));
        }
        return all;
    };
    const auto ofA = corners(a), ofB = corners(b);
    for (const Plot* plot : {&a, &b}) {
        for (const int axis : {0, 2}) {
            const float2 side = Flat(float3(plot->pose[axis]));
            const auto reach = [&](const std::array<float2, 4>& all) {
                float2 range(1e9f, -1e9f);
                for (const float2 corner : all) {
                    const float at = glm::dot(corner, side);
                    range = {std::min(range.x, at), std::max(range.y, at)};
                }
                return range;
            };
            const float2 one = reach(ofA), two = reach(ofB);
            if (one.y < two.x + 0.05f || two.y < one.x + 0.05f) return false;
        }
    }
    return true;
}

bool Surveyor::IsFree(const Front& front, float2 size) const {
    constexpr float Inside = 0.6f, Between = 7, Uneven = 0.6f;
    const bool tree = size.x < 4;
    const mat4 pose = PoseOf(front);
    const int2 parts = glm::max(int2(size / Between), int2(1));
    for (int i = 0; i <= parts.x; ++i) {
        for (int k = 0; k <= parts.y; ++k) {
            const float x = (float(i) / float(parts.x) - 0.5f) * (size.x - Inside),
                        z = -Inside - float(k) / float(parts.y) * (size.y - Inside);
            const float2 place = Flat(float3(pose * float4(x, 0, z, 1)));
            if (glm::any(glm::greaterThan(glm::abs(place), TownReach - 12.0f))) return false;
            if (Streets().FromStreets(place) < 0.1f || FromRiver(place) < 6 ||
                FromRailway(place) < 10)
                return false;
            if (!tree && std::abs(GroundHeight(place) - front.place.y) > Uneven) return false;
        }
    }
    const Plot wanted{pose, size, Flat(front.place - front.ahead * (size.y / 2))};
    const int2 square(glm::floor(wanted.middle / Square));
    for (int x = -1; x <= 1; ++x) {
        for (int z = -1; z <= 1; ++z) {
            const auto found = map.find({square.x + x, square.y + z});
            if (found == map.end()) continue;
            for (const size_t other : found->second) {
                if (size == BillboardPlot && plots[other].size == FieldPlot) continue;
                if (Touch(wanted, plots[other])) return false;
            }
        }
    }
    return true;
}

bool Surveyor::Take(const Front& front, float2 size, std::function<void(Block&, uint32_t)> add) {
    if (!IsFree(front, size)) return false;
    const float2 middle = Flat(front.place - front.ahead * (size.y / 2));
    const int2 square(glm::floor(middle / Square));
    map[{square.x, square.y}].push_back(plots.size());
    constexpr float Behind = 9;
    plots.push_back({PoseOf(front), size, middle, uint32_t(random.Int(1, 99'999)),
        Streets().FromStreets(middle) < size.y / 2 + Behind, std::move(add)});
    return true;
}

void Surveyor::TakePremises(const TownPlan::Place& place) {
    const Premises& premises = PremisesOf(place.kind);
    const StreetNet::Spot spot = Streets().Nearest(place.at);
    const StreetNet::Piece& piece = Streets().Pieces()[spot.piece];
    const float side = glm::dot(place.at - Flat(piece.line[spot.at]), Flat(piece.right[spot.at])) >
                               0
                           ? 1.0f
                           : -1.0f;
    // Where the sketch puts it, or as near to it as there is room.
    for (size_t away = 0; away < piece.line.size(); ++away) {
        for (const int way : {1, -1}) {
            const size_t at = spot.at + size_t(way * int(away));
            if (at >= piece.line.size()) continue;
            const float3 out = piece.right[at] * side;
            const float edge = ProfileOf(piece.kind).Edge();
            const Front front{
                piece.line[at] + out * edge + float3(0, YardHeight(piece.kind), 0), -out};
            const auto add = [&premises](
                                 Block& block, uint32_t seed) { premises.add(block, seed); };
            if (!Take(front, premises.plot, add)) continue;
            const mat4 pose = plots.back().pose;
            const float heading = glm::degrees(std::atan2(-out.x, -out.z));
            // Traffic keeps left, and so does who comes to fetch something.
            const float3 ahead(out.z, 0, -out.x);
            places.push_back({.name = premises.name,
                .bay = float3(pose * float4(premises.bay, 1)),
                .heading = heading + premises.heading,
                .gate = piece.line[at] + out * (ProfileOf(piece.kind).Half() / 2),
                .gateHeading = glm::degrees(std::atan2(ahead.x, ahead.z)),
                .kerb = piece.line[at] + out * ProfileOf(piece.kind).Half(),
                .yard = pose,
                .size = premises.plot});
            return;
        }
    }
}

Surveyor::Choice Surveyor::Choose(const StreetNet::Piece& piece, float2 place, bool atCorner) {
    const auto shops = [&](float least, float most) {
        const float width = random.Float(least, most);
        return Choice{{width, ShophouseDepth},
            [width](Block& block, uint32_t seed) { AddShophouses(block, width, seed); },
            random.Int(0, 2) ? 0 : random.Float(2, 5)};
    };
    const Choice home{HomePlot, AddHome, random.Float(0, 1.5f)},
        kampung{KampungPlot, AddKampungHome, random.Int(0, 3) ? 0.3f : random.Float(2, 6)},
        warung{WarungPlot, AddWarung, 1}, gap{{random.Float(6, 14), 3}, nullptr};
    const Choice lane{KampungLanePlot, AddKampungLane, 1};
    const float fromMarket = glm::distance(place, {60, 130});
    switch (piece.kind) {
    case StreetKind::Avenue:
        if (std::abs(place.x) < 820) return shops(13, 26);
        return random.Int(0, 2) ? shops(9, 14) : gap;
    case StreetKind::Street:
        if (atCorner && random.Int(0, 1)) return warung;
        if (fromMarket < 420 && random.Int(0, 7) == 0) return lane;
        if (fromMarket < 420) return random.Int(0, 3) ? shops(9, 22) : home;
        if (place.y < -560) return gap;
        return random.Int(0, 5) ? home : gap;
    case StreetKind::Lane:
        if (atCorner && random.Int(0, 2) == 0) return warung;
        return place.y > 240 && place.x > -50 ? home : kampung;
    case StreetKind::Country:
    case StreetKind::Pass:
        // Villages lie where the road passes the places of the plan.
        for (const CargoPlace& village : places) {
            if (glm::distance(Flat(village.gate), place) < 120)
                return random.Int(0, 3) ? kampung : gap;
        }
        return gap;
    }
    return gap;
}

Surveyor::Choice Surveyor::ChooseBehind(const StreetNet::Piece& piece, float2 place) {
    const Choice kampung{KampungPlot, AddKampungHome, random.Float(0.3f, 3)},
        garden{{random.Float(8, 16), 3}, nullptr};
    const bool inTown = std::abs(place.x) < 880 && place.y > -400 && place.y < 560;
    if (!inTown || piece.kind >= StreetKind::Country) return garden;
    return random.Int(0, 3) ? kampung : garden;
}

void Surveyor::BuildAlong(const StreetNet::Piece& piece, float side, float back) {
    const Walk walk(piece);
    const float length = walk.Length(), edge = ProfileOf(piece.kind).Edge() + back;
    const auto frontAt = [&](float along) {
        return Front{
            walk.At(along, side * edge, YardHeight(piece.kind)), -Unit(walk.Right(along)) * side};
    };
    constexpr float Further = 2.5f;
    for (float along = 0; along < length;) {
        const bool atCorner = along < 8 || along > length - 14;
        const float2 place = Flat(frontAt(along).place);
        const Choice choice = back > 0 ? ChooseBehind(piece, place)
                                       : Choose(piece, place, atCorner);
        const float width = choice.size.x;
        if (along + width > length + 4) break;
        if (!choice.add)
            along += width;
        else if (Take(frontAt(std::min(along + width / 2, length)), choice.size, choice.add))
            along += width + choice.gap;
        else
            along += Further;
    }
}

// Benches under trees, between clipped hedges. The path runs along x.
void LinePath(Block& block, float length, uint32_t seed) {
    for (const int side : {0, 1}) {
        const auto at = block.Move(Turned(side ? 180 : 0, {0, 1, 0}));
        for (const float end : {-1.0f, 1.0f})
            AddHedge(block, {end * 2, 0, 2.9f}, {end * (length / 2 - 1.2f), 0, 2.9f}, seed);
        if (side == int(seed % 2)) continue;
        const auto shade = block.Move(Shifted({0, 0, 5.4f}));
        AddGardenTree(block, seed);
        const auto under = block.walls.Move(Shifted({0, 0, -2.6f}) * Turned(180, {0, 1, 0}));
        AddBench(block.walls);
    }
}

// Grown together from several trunks, older than the town, with a wall around it to sit on.
void AddOldTree(Block& block, uint32_t seed) {
    constexpr float Wall = 3.2f;
    block.walls.look = {palette::PlasterTrim, 0.85f};
    block.walls.Lathe({{Wall, -0.1f}, {Wall, 0.5f}, {Wall - 0.4f, 0.5f}, {Wall - 0.4f, 0}}, 14);
    for (int i = 0; i < 3; ++i) {
        const auto at = block.Move(Turned(120 * float(i), {0, 1, 0}) * Shifted({0, 0, 0.9f}) *
                                   glm::scale(mat4(1), float3(1.35f)));
        AddGardenTree(block, (seed / 5 + uint32_t(i)) * 5 + 1);
    }
}

// Piece by piece: old trees round a lawn with paths across it, and the flag in the middle.
void Surveyor::LayOutSquare() {
    constexpr int2 Pieces{9, 11};
    const TownPlan::Area& square = PlanOfTown().square;
    const float2 size = (square.to - square.from) / float2(Pieces);
    if (size == float2(0)) return;
    for (int x = 0; x < Pieces.x; ++x) {
        for (int z = 0; z < Pieces.y; ++z) {
            const float2 place = square.from + size * float2(x + 0.5f, z + 1);
            const bool rim = x == 0 || z == 0 || x == Pieces.x - 1 || z == Pieces.y - 1;
            const bool across = z == Pieces.y / 2, along = x == Pieces.x / 2;
            const bool laid = Take({{place.x, GroundHeight(place), place.y}, {0, 0, 1}},
                size - 0.2f, [=](Block& block, uint32_t seed) {
                    const auto at = block.Move(Shifted({0, 0, -size.y / 2}));
                    block.ground.look = {palette::Paving, 0.88f, 0.6f};
                    const float3 whole{size.x + 0.2f, 0.1f, size.y + 0.2f};
                    if (across) block.ground.Box({0, 0, 0}, {whole.x, 0.1f, 4}, 0);
                    if (along) block.ground.Box({0, -0.01f, 0}, {4, 0.1f, whole.z}, 0);
                    if (across && along) {
                        block.ground.Box({0, 0.01f, 0}, {14, 0.1f, 14}, 0);
                        return AddFlag(block.walls, 14);
                    }
                    if (across || along) {
                        if (rim) return;
                        const auto way = block.Move(Turned(along ? 90 : 0, {0, 1, 0}));
                        return LinePath(block, (along ? size.y : size.x) + 0.2f, seed);
                    }
                    if ((x == 2 || x == 6) && (z == 2 || z == 8)) return AddOldTree(block, seed);
                    if (rim) AddGardenTree(block, seed);
                    const float aside = size.x * 0.3f;
                    const auto corner = block.Move(Shifted({aside, 0, aside}));
                    if (rim) AddHedge(block, {-4, 0, 0}, {0, 0, 0}, seed);
                });
            if (laid) plots.back().beside = true;  // people walk all over it
        }
    }
}

// What is left between a row of shops and its neighbour is a way to the yards behind.
void Surveyor::PaveAlleys() {
    constexpr float Widest = 7, Least = 0.9f;
    for (size_t i = 0, count = plots.size(); i < count; ++i) {
        if (plots[i].size.y != ShophouseDepth) continue;
        const mat4 pose = plots[i].pose;
        for (const float side : {-1.0f, 1.0f}) {
            for (float width = Widest; width > Least; width -= 0.5f) {
                const float x = side * (plots[i].size.x / 2 + width / 2 + 0.06f);
                const Front front{float3(pose * float4(x, 0, 0, 1)), float3(pose[2])};
                if (!IsFree(front, {width, AlleyDepth})) continue;
                if (width == Widest) break;  // open land
                const float3 beyond = pose * float4(x + side * (width / 2 + 1), 0, -AlleyDepth, 1);
                const bool closed = std::ranges::any_of(plots, [&](const Plot& other) {
                    const float3 at = glm::inverse(other.pose) * float4(beyond, 1);
                    return other.size.y == ShophouseDepth && std::abs(at.x) < other.size.x / 2 &&
                           at.z < 0 && at.z > -other.size.y;
                });
                Take(front, {width, AlleyDepth}, [=](Block& block, uint32_t seed) {
                    AddAlley(block, width + 0.5f, closed, seed);
                });
                break;
            }
        }
    }
}

// FieldPlot by field, all along the same lines.
void Surveyor::SowFields() {
    for (const TownPlan::Area& area : PlanOfTown().fields) {
        for (float x = area.from.x + FieldPlot.x / 2; x < area.to.x - FieldPlot.x / 2;
             x += FieldPlot.x) {
            for (float z = area.from.y + FieldPlot.y; z < area.to.y; z += FieldPlot.y) {
                const float2 place(x, z);
                const Front front{{x, GroundHeight(place), z}, {0, 0, 1}};
                Take(front, FieldPlot,
                    [](Block& block, uint32_t seed) { AddRiceField(block, FieldPlot, seed); });
            }
        }
    }
}

// Out of town, where one sees them from afar: first on this side of the road, then on the other.
void Surveyor::PutUpBillboards() {
    constexpr float First = 50, Step = 15, Apart = 300, FromRoad = 3;
    float side = 1;
    for (const StreetNet::Piece& piece : Streets().Pieces()) {
        if (piece.kind != StreetKind::Country) continue;
        const Walk walk(piece);
        for (float along = First; along < walk.Length() - First; along += Step) {
            float3 place = walk.At(along, side * (ProfileOf(piece.kind).Edge() + FromRoad));
            place.y = GroundHeight(Flat(place));
            const bool crowded = std::ranges::any_of(billboards,
                [&](const mat4& other) { return glm::distance(float3(other[3]), place) < Apart; });
            const Front front{place, -walk.Right(along) * side};
            const auto across = [](const mat4& at) {
                return at * Shifted({0, 0, -BillboardPlot.y / 2}) * Turned(90, {0, 1, 0});
            };
            if (crowded || !Take(front, BillboardPlot, [across](Block& block, uint32_t) {
                    const auto here = block.Move(across(mat4(1)));
                    AddBillboardFrame(block);
                }))
                continue;
            billboards.push_back(across(PoseOf(front)));
            side = -side;
        }
    }
}

// In the mountains they keep together in woods, with bushes around and open slopes between.
void Surveyor::Plant() {
    constexpr float Bushes = 0.12f, Trees = 0.45f, FromRoad = 5, SeenAlone = 14;
    constexpr void (*Kinds[])(Block&, uint32_t) = {
        AddGardenTree, AddGardenPalm, AddGardenBananas, AddGardenTree};
    const bool wild = Regions::Now == Region::Mountains;
    const float inGround = wild ? 0.6f : 0.2f, apart = wild ? 8 : 13, uneven = wild ? 2.4f : 5;
    for (float x = -TownReach.x + apart; x < TownReach.x; x += apart) {
        for (float z = -TownReach.y + apart; z < TownReach.y; z += apart) {
            const float2 place(
                x + random.Float(-uneven, uneven), z + random.Float(-uneven, uneven));
            const float wood = wild ? WoodAt(place) : 0;
            if (wild ? wood < Bushes : Noise(place / 70.0f) < 0.42f) continue;
            const float turn = random.Float(0, 2 * Pi);
            auto kind = Kinds[random.Int(0, 3)];
            if (wild) {
                const float fromRoad = Streets().FromStreets(place);
                if (fromRoad < FromRoad) continue;
                kind = fromRoad < SeenAlone ? AddGardenTree : AddForestTree;
                if (random.Int(0, 11) == 0) kind = AddGardenPalm;
                if (wood < Trees) kind = AddUndergrowth;
            }
            Take({{place.x, GroundHeight(place) - inGround, place.y},
                     {std::sin(turn), 0, std::cos(turn)}},
                {3, 3}, kind);
        }
    }
}

const Surveyor& Surveyed() {
    return Regions::Once([] { return Surveyor(); });
}

}  // namespace

const std::vector<Plot>& Plots() {
    return Surveyed().plots;
}
const std::vector<CargoPlace>& CargoPlaces() {
    return Surveyed().places;
}
const std::vector<mat4>& BillboardPlaces() {
    return Surveyed().billboards;
}
