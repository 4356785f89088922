/*
 * Draws the navigation's map as one mesh of triangles, by projecting places in the world onto the
 * box by hand. OnStart gathers the roads once; after that OnLate has the mesh made anew every few
 * frames, with a MapView that holds the player's position and heading of that moment. Roads,
 * route, marks and arrows append to the same vertices and indices, so the order of the calls in
 * DrawMap decides what lies on top.
 */
#include "driving/delivery/way/CameraMinimap.h"

#include "driving/delivery/way/GPSManager.h"
#include "driving/delivery/way/GPSRoad.h"
#include "driving/delivery/way/GPSRoute.h"
#include "engine/base/Clock.h"
#include "engine/canvas/Canvas.h"

namespace {

constexpr Colour Edge = Hex(0x0A1428), Street = Hex(0x5F7196), Route = Hex(0xF5B42F),
                 Arrow = Hex(0xFFFFFF), Destination = Hex(0xE5484D);
constexpr float StreetWidth = 9, RouteWidth = 6, Kerb = 3;  // metres
constexpr float Reach = 340;  // from the player; what is farther away lies beyond the map

// Of points on a line that is nearly straight only the ends matter.
std::vector<float3> Thin(const std::vector<float3>& line) {
    // About 3.1 degrees. The direction is taken from the last point kept, so a slow bend adds up
    // over the dropped points until one is kept.
    constexpr float Bend = 0.9985f;
    std::vector<float3> thin{line.front()};
    for (size_t i = 1; i + 1 < line.size(); ++i) {
        const float3 before = Unit(line[i] - thin.back()), behind = Unit(line[i + 1] - line[i]);
        if (glm::dot(before, behind) < Bend) thin.push_back(line[i]);
    }
    thin.push_back(line.back());
    return thin;
}

}  // namespace

// From the world onto the map.
class MapView {
public:
    MapView(const Object& player, float height, Rect area) : area(area) {
        constexpr float Behind = 0.5f, Down = 55;  // of the height, so that he sees his yard's gate
        const float3 ahead = player.Forward();
        const float heading = glm::degrees(std::atan2(ahead.x, ahead.z));
        eye = player.Position() + float3(0, height, 0) - ahead * (Behind * height);
        // The inverse turns a place relative to the eye into the view's own axes, with z as the
        // depth. At the default height the eye is 55 m behind the player and 110 m over him, and
        // its middle ray meets level ground 77 m on, so he appears somewhat below the middle.
        turn = glm::inverse(Euler(Down, heading));
        // Units per metre at a depth of one metre; At divides it by the real depth. A box 200
        // units high gives 100 / tan 31°, about 166, so what is 110 m deep is drawn at 1.5 units
        // per metre.
        scale = area.Height() / 2 / std::tan(glm::radians(FieldOfView / 2));
    }

    struct Spot {
        float2 place;
        float perMetre;  // units; 0 for what lies behind the eye
    };
    Spot At(float3 place) const {
        const float3 seen = turn * (place - eye);
        // Dividing by a depth near zero or below would throw the place far off or mirror it, so
        // perMetre 0 tells the caller that the place means nothing.
        if (seen.z < Nearest) return {float2(0), 0};
        return {area.At({0.5f, 0.5f}) + float2(seen) * (scale / seen.z), scale / seen.z};
    }
    // Where a line that begins behind the eye comes into view, or leaves it.
    Spot Edge(float3 from, float3 to) const {
        constexpr float Within = 0.01f;
        // The two ends must lie on different sides of the near plane, or the division fails; Band
        // sees to that. Depths 4 and 24 give (10.01 - 4) / 20, about 0.3 of the way. The extra
        // centimetre keeps rounding from making At refuse the point.
        const float begin = (turn * (from - eye)).z, end = (turn * (to - eye)).z;
        return At(Blend(from, to, (Nearest + Within - begin) / (end - begin)));
    }
    bool Near(float3 low, float3 high) const {
        // The point of the road's box nearest to the eye, so a long road that passes close by
        // counts although its ends are far away. Height is left out.
        const float3 nearest = glm::clamp(eye, low, high);
        return std::hypot(nearest.x - eye.x, nearest.z - eye.z) < Reach;
    }

    const Rect area;

private:
    static constexpr float FieldOfView = 62, Nearest = 10;
    float3 eye;
    quat turn;
    float scale;
};

void CameraMinimap::OnStart() {
    if (!GPSManager::Instance) return;
    for (const std::vector<float3>& line : GPSRoads(GPSManager::Instance->nodes)) {
        Road road{Thin(line), line[0], line[0]};
        for (const float3 place : road.line) {
            road.low = glm::min(road.low, place);
            road.high = glm::max(road.high, place);
        }
        roads.push_back(std::move(road));
    }
}

void CameraMinimap::OnLate(float) {
    if (Clock::FrameNumber() % std::max(everyNFrames, 1) == 0) DrawMap();
}

// As wide as so many metres are there, with soft edges and round ends. At a sharp corner it begins
// anew, or both its streets would taper towards it.
void CameraMinimap::Band(
    const MapView& view, const std::vector<float3>& line, float metres, Colour colour) {
    constexpr float Sharp = 0.9f;  // a cosine
    const float pixel = 1 / Component::Get<Box>()->GetCanvas()->Scale();
    const Colour faded = colour.WithAlpha(0);
    std::vector<MapView::Spot> spots;
    // Four points across the band: the outer two are transparent, and the blend over one pixel
    // between outer and inner makes the soft edge.
    const auto row = [&](const MapView::Spot& spot, float2 along, bool joins) {
        const float2 aside(-along.y, along.x);
        const float half = metres * spot.perMetre / 2;
        const auto first = uint32_t(vertices.size());
        vertices.push_back({spot.place + aside * (half + pixel / 2), faded});
        vertices.push_back({spot.place + aside * (half - pixel / 2), colour});
        vertices.push_back({spot.place - aside * (half - pixel / 2), colour});
        vertices.push_back({spot.place - aside * (half + pixel / 2), faded});
        for (uint32_t at = first; joins && at < first + 3; ++at)
            indices.insert(indices.end(), {at - 4, at, at + 1, at - 4, at + 1, at - 3});
    };
    const auto draw = [&] {
        const int last = int(spots.size()) - 1;
        const auto along = [&](int i) {
            return glm::normalize(spots[i + 1].place - spots[i].place);
        };
        for (int i = 0; i <= last && last > 0; ++i) {
            const float2 before = along(std::max(i - 1, 0)), behind = along(std::min(i, last - 1));
            const bool bends = glm::dot(before, behind) < Sharp;
            row(spots[i], bends ? before : glm::normalize(before + behind), i > 0);
            if (bends) row(spots[i], behind, false);
            if (bends || i == 0 || i == last)
                Disc(spots[i].place, metres * spots[i].perMetre / 2, colour);
        }
        spots.clear();
    };
    const auto add = [&](const MapView::Spot& spot) {
        // Two spots at the same place have no direction between them, and normalising it would not
        // give a number.
        if (spots.empty() || glm::distance(spots.back().place, spot.place) > pixel)
            spots.push_back(spot);
    };
    bool seen = false;
    for (size_t i = 0; i < line.size(); ++i) {
        const MapView::Spot spot = view.At(line[i]);
        const bool before = std::exchange(seen, spot.perMetre > 0);
        // Adds the crossing of the near plane, either as the start of a new piece or as the end of
        // one that the next line then draws. A line that begins in view has no point before it,
        // hence i > 0.
        if (i > 0 && seen != before) add(view.Edge(line[i - 1], line[i]));
        seen ? add(spot) : draw();
    }
    draw();
}

void CameraMinimap::Disc(float2 centre, float radius, Colour colour, int corners) {
    const auto first = uint32_t(vertices.size());
    for (int i = 0; i < corners; ++i) {
        const float angle = 2 * std::numbers::pi_v<float> * float(i) / float(corners);
        vertices.push_back({centre + float2(std::cos(angle), std::sin(angle)) * radius, colour});
        if (i > 1)
            indices.insert(indices.end(), {first, first + uint32_t(i) - 1, first + uint32_t(i)});
    }
}

void CameraMinimap::DrawMap() {
    Clear();
    if (!Player) return;
    const MapView view(*Player, height, Component::Get<Box>()->Local());
    // All edges come before the first street, or the kerb of one road would cut across another at
    // a crossing. The edge is 12 m wide under a street of 9, which leaves 1.5 m on either side.
    for (const auto& [metres, colour] :
        {std::pair(StreetWidth + Kerb, Edge), std::pair(StreetWidth, Street)}) {
        for (const Road& road : roads) {
            if (view.Near(road.low, road.high)) Band(view, road.line, metres, colour);
        }
    }
    if (route) Band(view, route->Ahead(), RouteWidth, Route);
    if (route && !route->Way().empty()) DrawDestination(view);
    DrawParked(view);

    constexpr float Size = 11;
    const float2 at = view.At(Player->Position()).place;
    const auto first = uint32_t(vertices.size());
    for (const float2 corner :
        {float2(0, 1.25f), float2(0.85f, -0.9f), float2(0, -0.45f), float2(-0.85f, -0.9f)})
        vertices.push_back({at + corner * Size, Arrow});
    for (const uint32_t corner : {0, 1, 2, 0, 2, 3})
        indices.push_back(first + corner);
    DrawNorth();
    Changed();
}

// The needle of a compass in the corner: its red end points north, however the map is turned.
void CameraMinimap::DrawNorth() {
    constexpr float Radius = 14, Length = 10.5f, Waist = 3.8f, Margin = 6;
    const Rect area = Component::Get<Box>()->Local();
    const float2 middle = area.At({1, 1}) - float2(Radius + Margin);
    Disc(middle, Radius, Edge.WithAlpha(0.85f), 32);
    const float3 ahead = Player->Forward();
    // Up on the map is where he looks. If he faces east, ahead is (1, 0, 0) and north comes out as
    // (-1, 0), to the left.
    const float2 north = glm::normalize(float2(-ahead.x, ahead.z)), aside(north.y, -north.x);
    for (const auto& [end, colour] : {std::pair(Length, Destination), std::pair(-Length, Arrow)}) {
        const auto first = uint32_t(vertices.size());
        for (const float2 corner : {north * end, aside * Waist, aside * -Waist})
            vertices.push_back({middle + corner, colour});
        indices.insert(indices.end(), {first, first + 1, first + 2});
    }
}

void CameraMinimap::DrawDestination(const MapView& view) {
    const Object* target = GPSManager::Instance ? GPSManager::Instance->GetCurrentDestination()
                                                : nullptr;
    const MapView::Spot spot = view.At(target ? target->Position() : float3(0));
    if (!target || spot.perMetre == 0) return;
    Mark(spot.place, Destination);
}

// Who walks finds his truck again: where it lies beyond the map, its mark stays at the edge.
void CameraMinimap::DrawParked(const MapView& view) {
    constexpr float FromEdge = 14;
    const GPSManager* gps = GPSManager::Instance.Get();
    if (!gps || !gps->Walker || !gps->Player) return;
    const float3 truck = gps->Player->Position();
    const MapView::Spot spot = view.At(truck);
    // A truck behind the eye has no place on the map. The side it lies on is taken from the
    // walker's own axes, the bottom edge stands for behind, and the clamp below brings both into
    // view.
    const float2 place = spot.perMetre > 0
                             ? spot.place
                             : float2(view.area.Centre().x + gps->Walker->ToLocal(truck).x,
                                   view.area.bottom);
    Mark(glm::clamp(place, float2(view.area.left, view.area.bottom) + FromEdge,
             float2(view.area.right, view.area.top) - FromEdge),
        Route);
}

void CameraMinimap::Mark(float2 place, Colour colour) {
    constexpr float Radius = 8, Rim = 2.5f;
    Dot(place, Radius, Arrow);
    Dot(place, Radius - Rim, colour);
}
