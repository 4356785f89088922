#include "content/town/Roads.h"

#include "content/shapes/Palette.h"
#include "content/town/Ground.h"
#include "content/town/Plan.h"
#include "content/town/Plots.h"
#include "content/town/Walk.h"
#include "driving/town/streets/Flat.h"

namespace {

using Junction = StreetNet::Junction;
using Piece = StreetNet::Piece;

constexpr float Kerb = 0.14f, Paint = 0.02f;
constexpr uint32_t Stone = 0xB9B4A8, Gravel = 0xA2957C;
// Asphalt has no joints, and puddles only here and there.
const Look Asphalt{palette::Asphalt, 0.82f, 0.85f}, Path{palette::Paving, 0.88f, 0.6f},
    KerbStone{Stone, 0.85f, 1}, Wayside{Gravel, 0.95f, 1}, White{palette::RoadWhite, 0.7f, 1};

using Way = std::vector<float3>;

Way Raised(Way way, float up) {
    for (float3& place : way)
        place.y += up;
    return way;
}

// A sheet between two lines with as many points each.
void AddRibbon(Shape& shape, const Way& a, const Way& b, const Look& look, bool upright = false) {
    shape.look = look;
    uint32_t last = 0;
    for (size_t i = 0; i < a.size(); ++i) {
        float3 normal{0, 1, 0};
        if (upright) {
            const float3 along = a[std::min(i + 1, a.size() - 1)] - a[i ? i - 1 : 0];
            normal = Unit(glm::cross(along, b[i] - a[i]));
        }
        const uint32_t first = shape.Vertex({a[i], normal, Flat(a[i])});
        shape.Vertex({b[i], normal, Flat(b[i])});
        if (i) shape.Face(last, first, first + 1, last + 1);
        last = first;
    }
}

// What is seen, or what wheels feel: from a standstill they would not get over an upright kerb.
enum class Purpose { Seen, DrivenOn };

// From the kerb outwards: `inner` and `outer` lie at the height of the street. Seen from `inner`
// the other one lies to the right of the way.
void AddSide(Shape& shape, const Way& inner, const Way& outer, bool footpath, Purpose purpose) {
    if (!footpath) return AddRibbon(shape, inner, Raised(outer, -0.22f), Wayside);
    if (purpose == Purpose::Seen) {
        AddRibbon(shape, inner, Raised(inner, Kerb), KerbStone, true);
        AddRibbon(shape, Raised(inner, Kerb), Raised(outer, Kerb), Path);
    } else {
        constexpr float Slope = 0.4f;
        Way top = Raised(inner, Kerb);
        for (size_t i = 0; i < top.size(); ++i)
            top[i] += Unit(outer[i] - inner[i]) * Slope;
        AddRibbon(shape, inner, top, KerbStone);
        AddRibbon(shape, top, Raised(outer, Kerb), Path);
    }
    // Who has strayed onto the grass comes back up here.
    constexpr float Verge = 1.2f, Down = 0.25f;
    Way foot = outer;
    for (size_t i = 0; i < foot.size(); ++i)
        foot[i] += Unit(outer[i] - inner[i]) * Verge - float3(0, Down, 0);
    AddRibbon(shape, Raised(outer, Kerb), foot, Wayside);
}

// The part of a piece between two of its points.
void AddStretch(Shape& shape, const Piece& piece, size_t from, size_t to, Purpose purpose) {
    const StreetProfile& profile = ProfileOf(piece.kind);
    const auto line = [&](float aside) {
        Way way;
        for (size_t i = from; i <= to; ++i)
            way.push_back(piece.line[i] + piece.right[i] * aside);
        return way;
    };
    AddRibbon(shape, line(-profile.Half()), line(profile.Half()), Asphalt);
    for (const float side : {-1.0f, 1.0f}) {
        Way inner = line(side * profile.Half()), outer = line(side * profile.Edge());
        if (side < 0) std::ranges::reverse(inner), std::ranges::reverse(outer);
        AddSide(shape, inner, outer, profile.footpath > 0, purpose);
    }
    // Over the river it is a bridge.
    for (size_t i = from; i < to; ++i) {
        const float3 middle = (piece.line[i] + piece.line[i + 1]) / 2.0f;
        if (FromRiver(Flat(middle)) > 4) continue;
        const float length = glm::distance(piece.line[i], piece.line[i + 1]) + 0.1f;
        for (const float side : {-1.0f, 1.0f}) {
            const auto at = shape.Move(
                Shifted(middle + piece.right[i] * (side * (profile.Edge() + 0.1f))) *
                mat4(LookAlong(piece.line[i + 1] - piece.line[i])));
            shape.look = {0xCFC8B8, 0.85f, 1};
            shape.Box({0, 0.55f, 0}, {0.25f, 1.0f, length}, 0.04f);
            shape.look = {Stone, 0.85f, 1};
            shape.Box({0, -0.6f, 0}, {0.6f, 1.3f, length}, 0.04f);
        }
    }
}

void AddJunction(Shape& shape, const Junction& junction, Purpose purpose) {
    constexpr int Steps = 6;
    Way edge;
    for (size_t i = 0; i < junction.arms.size(); ++i) {
        const StreetProfile &here = junction.arms[i].profile,
                            &next = junction.arms[(i + 1) % junction.arms.size()].profile;
        Way inner = Streets().Corner(junction, i, here.Half(), next.Half(), Steps),
            outer = Streets().Corner(junction, i, here.Edge(), next.Edge(), Steps);
        edge.insert(edge.end(), inner.begin(), inner.end());
        std::ranges::reverse(inner), std::ranges::reverse(outer);
        AddSide(shape, inner, outer, here.footpath > 0 && next.footpath > 0, purpose);
    }
    shape.look = Asphalt;
    const uint32_t middle = shape.Vertex({junction.middle, {0, 1, 0}, Flat(junction.middle)});
    for (const float3 place : edge)
        shape.Vertex({place, {0, 1, 0}, Flat(place)});
    for (uint32_t i = 0; i < edge.size(); ++i)
        shape.Triangle(middle, middle + 1 + i, middle + 1 + (i + 1) % uint32_t(edge.size()));
}

// Up over the kerb into a yard, wide enough for a truck that turns.
constexpr float RampWidth = 26;

void AddRamp(Shape& shape, const CargoPlace& place) {
    constexpr float Ahead = 0.9f, Behind = 0.4f;  // of the kerb
    const float3 along = Euler(0, place.gateHeading) * float3(0, 0, 1), out{-along.z, 0, along.x};
    const auto row = [&](float away, float up, float width = RampWidth) {
        const float3 middle = place.kerb + out * away + float3(0, up, 0);
        return Way{middle - along * (width / 2), middle + along * (width / 2)};
    };
    // Beside a country road there is nothing to get over, only a strip of gravel to cover.
    if (const float3 front(place.yard[3]); front.y < place.kerb.y) {
        const float away = glm::distance(Flat(front), Flat(place.kerb)), width = place.size.x - 1;
        AddRibbon(shape, row(away + 0.3f, front.y - place.kerb.y + 0.06f, width),
            row(-0.3f, 0.01f, width), Path);
        return;
    }
    AddRibbon(shape, row(Behind, Kerb + 0.02f), row(-Ahead, 0.01f), Path);
}

bool IsAtGate(float3 place) {
    return std::ranges::any_of(CargoPlaces(),
        [&](const CargoPlace& each) { return glm::distance(each.kerb, place) < RampWidth / 2; });
}

// ---- Paint ----

void AddSpot(Shape& shape, const Walk& walk, float2 from, float2 to) {
    const auto at = [&](float along, float aside) { return walk.At(along, aside, Paint); };
    AddRibbon(
        shape, {at(from.y, from.x), at(to.y, from.x)}, {at(from.y, to.x), at(to.y, to.x)}, White);
}

// Where people cross, and where cars wait for them.
void AddCrossing(Shape& shape, const Walk& walk, const Piece& piece, bool begins) {
    const float half = ProfileOf(piece.kind).Half();
    const auto along = [&](float away) { return begins ? away : walk.Length() - away; };
    for (float aside = -half + 0.4f; aside < half - 0.5f; aside += 1.0f)
        AddSpot(shape, walk, {aside, along(0.6f)}, {aside + 0.5f, along(3.4f)});
    const float side = begins ? 1 : -1;  // those who come keep left
    AddSpot(shape, walk, {side * 0.2f, along(4.6f)}, {side * (half - 0.3f), along(5.0f)});
}

// `isHere` says which of it is wanted.
void AddPaint(Shape& shape, const Piece& piece, const std::function<bool(float3 place)>& isHere) {
    constexpr float Dash = 3, Apart = 8;
    if (piece.kind == StreetKind::Lane) return;
    const StreetProfile& profile = ProfileOf(piece.kind);
    const Walk walk(piece);
    for (float begin = 1; begin + Apart < walk.Length(); begin += Apart) {
        if (!isHere(walk.At(begin, 0))) continue;
        if (profile.lanes == 1) {
            AddSpot(shape, walk, {-0.07f, begin}, {0.07f, begin + Dash});
            continue;
        }
        for (const float side : {-1.0f, 1.0f}) {
            AddSpot(shape, walk, {side * 0.1f, begin}, {side * 0.24f, begin + Apart});
            const float lane = side * profile.laneWidth;
            AddSpot(shape, walk, {lane - 0.07f, begin}, {lane + 0.07f, begin + Dash});
        }
    }
    for (const bool begins : {true, false}) {
        const Junction& junction = Streets().Junctions()[begins ? piece.from : piece.to];
        if ((junction.signals || HasSimpleLamps(junction)) &&
            isHere(begins ? piece.line.front() : piece.line.back()))
            AddCrossing(shape, walk, piece, begins);
    }
}

MeshData MakeSquare(int square, Purpose purpose) {
    const int2 wanted{square % RoadSquares.x, square / RoadSquares.x};
    const auto isHere = [&](float3 place) {
        return int2(glm::floor(Flat(place) / RoadSquare)) + RoadSquares / 2 == wanted;
    };
    Shape shape("Road");
    for (const Piece& piece : Streets().Pieces()) {
        const auto partIsHere = [&](size_t i) {
            return isHere((piece.line[i] + piece.line[i + 1]) / 2.0f);
        };
        for (size_t from = 0; from + 1 < piece.line.size(); ++from) {
            if (!partIsHere(from)) continue;
            size_t to = from + 1;
            while (to + 1 < piece.line.size() && partIsHere(to))
                ++to;
            AddStretch(shape, piece, from, to, purpose);
            from = to;
        }
        if (purpose == Purpose::Seen) AddPaint(shape, piece, isHere);
    }
    for (const Junction& junction : Streets().Junctions()) {
        if (isHere(junction.middle)) AddJunction(shape, junction, purpose);
    }
    for (const CargoPlace& place : CargoPlaces()) {
        if (isHere(place.kerb)) AddRamp(shape, place);
    }
    return std::move(shape.mesh);
}

}  // namespace

MeshData MakeRoads(int square) {
    return MakeSquare(square, Purpose::Seen);
}
MeshData MakeRoadsToDriveOn(int square) {
    return MakeSquare(square, Purpose::DrivenOn);
}

void AddKerbStones(Shape& shape, float2 from, float2 to) {
    constexpr float Wide = 0.22f, Out = 0.012f;
    const auto isHere = [&](float3 place) {
        return place.x >= from.x && place.x < to.x && place.z >= from.y && place.z < to.y;
    };
    // Two lines with as many points, a stone between every two of them. The street lies to the left
    // of the way.
    const auto add = [&](const Way& front, const Way& back) {
        for (size_t i = 0; i + 1 < front.size(); ++i) {
            const float3 middle = (front[i] + front[i + 1]) / 2.0f;
            if (!isHere(middle) || IsAtGate(middle)) continue;
            const Look look{i % 2 ? 0x2E3134 : palette::RoadWhite, 0.75f, 1};
            const Way foot{front[i], front[i + 1]}, top = Raised(foot, Kerb + Out);
            AddRibbon(shape, foot, top, look, true);
            AddRibbon(shape, top, Raised({back[i], back[i + 1]}, Kerb + Out), look);
        }
    };
    for (const Piece& piece : Streets().Pieces()) {
        if (piece.kind != StreetKind::Avenue && piece.kind != StreetKind::Street) continue;
        float2 low(1e9f), high(-1e9f);
        for (const float3 place : piece.line)
            low = glm::min(low, Flat(place)), high = glm::max(high, Flat(place));
        if (low.x > to.x || low.y > to.y || high.x < from.x || high.y < from.y) continue;

        const Walk walk(piece);
        const float half = ProfileOf(piece.kind).Half();
        const int stones = std::max(1, int(walk.Length()));
        for (const float side : {-1.0f, 1.0f}) {
            const auto row = [&](float aside) {
                Way way;
                for (int stone = 0; stone <= stones; ++stone)
                    way.push_back(
                        walk.At(walk.Length() * float(stone) / float(stones), side * aside));
                if (side < 0) std::ranges::reverse(way);
                return way;
            };
            add(row(half - Out), row(half + Wide));
        }
    }
    for (const Junction& junction : Streets().Junctions()) {
        if (glm::distance(Flat(junction.middle), (from + to) / 2.0f) > to.x - from.x + 20) continue;
        for (size_t i = 0; i < junction.arms.size(); ++i) {
            const auto &here = junction.arms[i].profile,
                       &next = junction.arms[(i + 1) % junction.arms.size()].profile;
            if (here.footpath < 1.5f || next.footpath < 1.5f) continue;  // plain ones in the lanes
            const auto row = [&](float out) {
                constexpr int Stones = 12;
                Way way = Streets().Corner(
                    junction, i, here.Half() + out, next.Half() + out, Stones);
                std::ranges::reverse(way);
                return way;
            };
            add(row(-Out), row(Wide));
        }
    }
}
