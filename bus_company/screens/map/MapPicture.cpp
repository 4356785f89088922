/*
 * Paints the layers beneath the buses and decides which town names have room. AddRoads returns the
 * towns its routes pass, and AddTowns needs that set to choose dots and names, so roads come
 * first. AddTowns in turn returns a Writing with the rectangles its names occupy, which lets the
 * caller add more text without covering them. Positions are shares of the map, while dots and
 * letters are sized in canvas units.
 */
#include "bus_company/screens/map/MapPicture.h"

#include "bus_company/shell/CorvaMapLines.h"
#include "bus_company/sim/tables/Geography.h"

#include <algorithm>

namespace {

using UI = Overlay;

constexpr const char *West = "Corva/CorvaMapW", *East = "Corva/CorvaMapE";
// Used for loading ahead as well as for drawing, so that both ask for the same texture.
const TextureOptions SharpShore{.mipmaps = true, .shader = "map"};

void Half(Box& map, const char* name, const char* path, float from) {
    const Ref<Texture> texture = Texture::Packaged(path, SharpShore);
    // A half without its picture is left out, and the rest of the map is still drawn.
    if (!texture) return;
    // Each has a column of the other one at its end, or a seam would show.
    const float4 own{from > 0 ? 1 : 0, 0, texture->Width() - 1, texture->Height()};
    // The borrowed column is cut off: the first one in the east, the last one in the west. The
    // anchors span half the width and the full height, so with a size of zero the picture fills
    // exactly its half.
    AddImage(map, {.texture = texture, .area = own},
        {.name = name, .anchor = {from, 0}, .anchorTo = float2(from + 0.5f, 1), .size = {0, 0}})
        .takesTouches = false;
}

struct Town {
    const Geography::City* city;
    bool home, served, major;

    // Names are placed in this order, lowest first, so a lower rank wins when two names want the
    // same spot.
    int Rank() const { return home ? 0 : major ? 1 : 2; }
};

// Where a town's name stands beside its dot.
struct Side {
    float2 pivot, pos;
    Align align;
};
// The pivot is the point of the text that pos moves. To the left, the middle of the text's right
// edge stands 10 units from the dot, so the name ends there whatever its length.
Side SideOf(std::string_view city) {
    switch (UI::LabelSide(city)) {
    case UI::Side::Left: return {{1, 0.5f}, {-10, 0}, Align::Right};
    case UI::Side::Right: return {{0, 0.5f}, {10, 0}, Align::Left};
    case UI::Side::Below: return {{0.5f, 0.5f}, {0, -15}, Align::Centre};
    default: return {{0.5f, 0.5f}, {0, 15}, Align::Centre};
    }
}

void AddName(Box& map, const Town& town, map_picture::Writing& written) {
    const std::string name(town.city->name);
    const Side side = SideOf(town.city->name);
    Text& text = UI::T(map, name,
        {.name = "L" + name,
            .anchor = town.city->place,
            .pivot = side.pivot,
            .pos = side.pos,
            .size = {150, 20},
            .font = town.home ? 15 : 12,
            .color = town.home ? UI::Gold : Colour{0.85f, 0.9f, 1},
            .align = side.align});
    text.Owner().Add<Outline>().color = Colour{0, 0, 0, 0.8f};
    Box& box = *text.Component::Get<Box>();
    const float2 size{text.WidthUnwrapped(), 20};
    // Banda Aceh lies at the map's edge.
    const float cut = size.x / 2 + 14 - town.city->place.x * map.Width();
    // Pushes a name inwards from the left edge. One 80 wide, of a town 30 from the edge, moves by
    // 40 + 14 - 30 = 24.
    if (cut > 0) box.SetPos(box.Pos() + float2(cut, 0));

    // From the town's point, pos leads to the pivot, and taking off the pivot's share of the size
    // leads to the lower left corner. The measured width is used, as the box itself is wider than
    // most names.
    const float2 low = town.city->place * map.Size() + box.Pos() - side.pivot * size,
                 high = low + size;
    // A name without room is removed again, except that of the home town.
    if (!written.Take({low.x, low.y, high.x, high.y}) && !town.home) text.Owner().Destroy();
}

}  // namespace

// Tests and claims in one step. A place that is refused is not remembered, so the caller may try
// another.
bool map_picture::Writing::Take(const Rect& place) {
    const bool free = std::ranges::none_of(
        taken, [&](const Rect& other) { return !place.Common(other).Empty(); });
    if (free) taken.push_back(place);
    return free;
}

std::vector<Asset> map_picture::Assets() {
    return {TextureAsset(West, SharpShore), TextureAsset(East, SharpShore)};
}

void map_picture::AddIslands(Box& map) {
    Half(map, "MapW", West, 0);
    Half(map, "MapE", East, 0.5f);
}

// Stretches are gathered by key first, so one shared by several routes is drawn once, and it
// counts as the player's own if a bus is assigned to any of these routes.
std::set<std::string> map_picture::AddRoads(const CorvaSim& sim, Box& map, int zoom) {
    std::set<std::string> towns, mine;
    std::map<std::string, std::pair<std::string, std::string>> edges;
    for (const RouteDef& route : sim.D->routes) {
        const bool used = std::ranges::count(sim.S.buses, route.id, &BusState::routeId) > 0;
        const std::vector<std::string> via = MapGeometry::ViaOf(route.id);
        for (size_t i = 1; i < via.size(); ++i) {
            const std::string key = MapGeometry::EdgeKey(via[i - 1], via[i]);
            edges[key] = {via[i - 1], via[i]};
            if (used) mine.insert(key);
        }
        towns.insert(via.begin(), via.end());
    }
    std::vector<MapGeometry::Line> own, other;
    for (const auto& [key, ends] : edges)
        (mine.contains(key) ? own : other)
            .push_back(MapGeometry::EdgePath(ends.first, ends.second));
    const float wider = zoom > 2 ? 1.25f : 1;
    CorvaMapLines::Make(map, "RoadsOther", other, UI::White.WithAlpha(0.34f), 2.6f * wider);
    CorvaMapLines::Make(map, "RoadsMineGlow", own, {1, 0.78f, 0.25f, 0.22f}, 11 * wider);
    CorvaMapLines::Make(map, "RoadsMine", own, UI::Gold, 4.2f * wider);
    return towns;
}

// half is the radius with the rim included, so it must be more than 1.5. A half of 10 gives a dark
// disc 20 across with a coloured one of 17 on it.
Box& map_picture::AddDot(Box& map, const std::string& name, float2 at, float half, Colour color) {
    constexpr float Rim = 1.5f;
    Box& dot = map.Add({.name = name,
        .anchor = at,
        .pivot = float2(0.5f),
        .size = float2(2 * half),
        .color = UI::Navy,
        .corner = half});
    dot.Add({.name = "In",
        .anchor = {0.5f, 0.5f},
        .size = float2(2 * (half - Rim)),
        .color = color,
        .corner = half - Rim});
    return dot;
}

map_picture::Writing map_picture::AddTowns(
    const CorvaSim& sim, Box& map, int zoom, const std::set<std::string>& onRoads) {
    std::vector<Town> named;
    for (const Geography::City& city : Geography::Cities()) {
        const Town town{&city, city.name == sim.HomeCity(),
            onRoads.contains(std::string(city.name)), UI::MajorCity(city.name)};
        // Far away the dots shrink to 0.6, the home town's from 9 to 5.4.
        const float half = (town.home        ? 9
                               : town.served ? 6
                               : town.major  ? 4
                                             : 3) *
                           (zoom <= FarAway ? 0.6f : 1);
        if (town.home || town.served) {
            AddDot(map, std::string(city.name), city.place, half, town.home ? UI::Gold : UI::White);
        } else {
            map.Add({.name = std::string(city.name),
                .anchor = city.place,
                .pivot = float2(0.5f),
                .size = float2(2 * half),
                .color = UI::White.WithAlpha(0.45f),
                .corner = half});
        }
        // The home town is spared the zoom limit, but like the others it needs to be on a road or
        // a major city to be named.
        if ((town.served || town.major) && (town.home || zoom >= UI::LabelledFrom(city.name)))
            named.push_back(town);
    }
    // Where there is no room for all names, those of larger cities stay.
    std::ranges::stable_sort(named, {}, &Town::Rank);
    Writing written;
    for (const Town& town : named)
        AddName(map, town, written);
    return written;
}
