#include "bus_company/look/Words.h"
#include "bus_company/shell/CorvaMapLines.h"
#include "bus_company/shell/CorvaUI.h"
#include "bus_company/sim/tables/Geography.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <set>

// The operations map: the archipelago with the company's roads, towns and moving buses, and beside
// it a list of what is on the road.

namespace {

using UI = CorvaUI;

constexpr Colour Sea{0.047f, 0.118f, 0.227f}, Returning{0.4f, 0.75f, 1};

// Where a map as wide as this still covers the view.
float2 Clamped(float2 pos, float2 map, float2 view) {
    const float2 room = glm::max(map - view, 0.0f) / 2.0f;
    return glm::clamp(pos, -room, room);
}

constexpr const char *West = "Corva/CorvaMapW", *East = "Corva/CorvaMapE";
const TextureOptions SharpShore{.mipmaps = true, .shader = "map"};

void Half(Box& map, const char* name, const char* path, float from) {
    const Ref<Texture> texture = Texture::Packaged(path, SharpShore);
    if (!texture) return;
    // Each has a column of the other one at its end, or a seam would show.
    const float4 own{from > 0 ? 1 : 0, 0, texture->Width() - 1, texture->Height()};
    AddImage(map, {.texture = texture, .area = own},
        {.name = name, .anchor = {from, 0}, .anchorTo = float2(from + 0.5f, 1), .size = {0, 0}})
        .takesTouches = false;
}

std::set<std::string> Roads(UI& ui, Box& map) {
    std::set<std::string> towns;
    std::map<std::string, std::pair<std::string, std::string>> edges;
    std::set<std::string> mine;
    for (const RouteDef& route : ui.sim->D->routes) {
        const bool used = std::ranges::count(ui.sim->S.buses, route.id, &BusState::routeId) > 0;
        const std::vector<std::string> via = UI::ViaOf(route.id);
        for (size_t i = 1; i < via.size(); ++i) {
            const std::string key = UI::EdgeKey(via[i - 1], via[i]);
            edges[key] = {via[i - 1], via[i]};
            if (used) mine.insert(key);
        }
        towns.insert(via.begin(), via.end());
    }
    std::vector<MapGeometry::Line> own, other;
    for (const auto& [key, ends] : edges)
        (mine.contains(key) ? own : other).push_back(UI::EdgePath(ends.first, ends.second));
    const float wider = ui.mapZoom > 2 ? 1.25f : 1;
    CorvaMapLines::Make(map, "RoadsOther", other, UI::White.WithAlpha(0.34f), 2.6f * wider);
    CorvaMapLines::Make(map, "RoadsMineGlow", own, {1, 0.78f, 0.25f, 0.22f}, 11 * wider);
    CorvaMapLines::Make(map, "RoadsMine", own, UI::Gold, 4.2f * wider);
    return towns;
}

// With a dark rim inside, so that neighbours stay apart and a white one does not shout.
Box& Dot(Box& map, const std::string& name, float2 at, float half, Colour color) {
    constexpr float Rim = 1.5f;
    Box& dot = map.Add(
        {.name = name, .anchor = at, .size = float2(2 * half), .color = UI::Navy, .corner = half});
    dot.Add({.name = "In",
        .anchor = {0.5f, 0.5f},
        .size = float2(2 * (half - Rim)),
        .color = color,
        .corner = half - Rim});
    return dot;
}

void Label(UI& ui, Box& map, const Geography::City& city, bool home) {
    struct Lean {
        float2 pivot, pos;
        Align align;
    };
    const auto side = [&]() -> Lean {
        switch (UI::LabelSide(city.name)) {
        case UI::Side::Left: return {{1, 0.5f}, {-10, 0}, Align::Right};
        case UI::Side::Right: return {{0, 0.5f}, {10, 0}, Align::Left};
        case UI::Side::Below: return {{0.5f, 0.5f}, {0, -15}, Align::Centre};
        default: return {{0.5f, 0.5f}, {0, 15}, Align::Centre};
        }
    }();
    Text& text = ui.T(map, std::string(city.name),
        {.name = "L" + std::string(city.name),
            .anchor = city.place,
            .pivot = side.pivot,
            .pos = side.pos,
            .size = {150, 20},
            .font = home ? 15 : 12,
            .color = home ? UI::Gold : Colour{0.85f, 0.9f, 1},
            .align = side.align});
    text.Owner().Add<Outline>().color = Colour{0, 0, 0, 0.8f};
    // Banda Aceh lies at the map's edge.
    Box& box = *text.Component::Get<Box>();
    const float cut = text.WidthUnwrapped() / 2 + 14 - city.place.x * map.Width();
    if (cut > 0) box.SetPos(box.Pos() + float2(cut, 0));
}

void Towns(UI& ui, Box& map, const std::set<std::string>& onRoute) {
    for (const Geography::City& city : Geography::Cities()) {
        const bool served = onRoute.contains(std::string(city.name));
        const bool home = city.name == ui.sim->HomeCity(), major = UI::MajorCity(city.name);
        // Far away, larger ones would hide Java.
        const float half = (home ? 9 : served ? 6 : major ? 4 : 3) * (ui.mapZoom < 2 ? 0.6f : 1);
        if (home || served) {
            Dot(map, std::string(city.name), city.place, half, home ? UI::Gold : UI::White);
        } else {
            map.Add({.name = std::string(city.name),
                .anchor = city.place,
                .size = float2(2 * half),
                .color = UI::White.WithAlpha(0.45f),
                .corner = half});
        }
        if ((served || major) && (home || ui.mapZoom >= UI::LabelledFrom(city.name)))
            Label(ui, map, city, home);
    }
}

void Bus(UI& ui, Box& map, const BusState& bus, const UI::Whereabouts& where) {
    const bool focused = bus.uid == ui.mapFocus;
    const std::string uid = Digits(bus.uid);
    if (focused) Dot(map, "Focus" + uid, where.pos, 19, UI::Gold);
    Box& dot = Dot(
        map, "Bus" + uid, where.pos, focused ? 14 : 10, where.returning ? Returning : UI::Green);
    Box& frame = dot.Add({.name = "PF",
        .anchor = {0.5f, 1},
        .pivot = float2(0.5f),
        .pos = {0, 16},
        .color = Colour{0.08f, 0.08f, 0.08f},
        .corner = 4});
    Box& plate = dot.Add({.name = "PB",
        .anchor = {0.5f, 1},
        .pivot = float2(0.5f),
        .pos = {0, 16},
        .color = Colour{1, 0.84f, 0.1f},
        .corner = 3});
    const Text& text = ui.T(plate, bus.plate,
        {.name = "P",
            .anchor = {0.5f, 0.5f},
            .size = {170, 24},
            .font = 16,
            .color = {0.06f, 0.06f, 0.06f},
            .align = Align::Centre,
            .wrap = false});
    plate.SetSize({std::max(text.WidthUnwrapped() + 14, 60.0f), 24});
    frame.SetSize(plate.Size() + 4.0f);
}

void BusRow(UI& ui, ScrollView& list, const BusState& bus, const RouteDef& route,
    const UI::Whereabouts& where) {
    Box& row = ui.Row(list, 70);
    if (bus.uid == ui.mapFocus) row.Get<Image>()->SetColor(UI::CardHi);
    ui.Stripe(row, where.returning ? Returning : UI::Green);
    ui.Wide(row, ui.sim->BusName(bus), {14, 8, 6, 22}, {.font = 14, .bestFitFrom = 9});
    const std::string way = where.returning
                                ? TX::F("Back to {0} · near {1}", ui.sim->CityOf(bus), where.near)
                                : TX::F("To {0} · near {1}", route.to, where.near);
    ui.Wide(row, way + "\n" + TX::F("{0} passengers", where.returning ? bus.paxBack : bus.paxOut),
        {14, 8, 28, 40}, {.font = 12, .color = UI::Gold});
    // The finished screen glides there.
    row.Owner().Add<Button>().OnClick(ui.Do([&ui, uid = bus.uid, at = where.pos] {
        const float2 view = ui.content->Owner().Below("MapView")->Get<Box>()->Local().Size();
        ui.mapFocus = uid;
        ui.mapZoom = std::max(ui.mapZoom, UI::FocusZoom);
        const float width = view.x * UI::MapZoomW[ui.mapZoom];
        ui.mapPos = (0.5f - at) * float2(width, width / Geography::MapAspect);
    }));
}

}  // namespace

std::vector<Asset> CorvaUI::MapAssets() {
    return {TextureAsset(West, SharpShore), TextureAsset(East, SharpShore)};
}

void CorvaUI::Map(Box& body) {
    constexpr float MapShare = 0.72f;

    Box& view = body.Add({.name = "MapView", .color = Sea});
    view.SetAnchors({0, 0}, {MapShare, 1});
    view.SetOffsets({0, 0}, {-8, 0});
    view.Owner().Add<Clip>();
    const float2 size = glm::max(view.Local().Size(), float2(200, 150));

    const bool comesHome = mapZoom < 0;
    if (comesHome) mapZoom = size.y / size.x > 0.7f ? 3 : 2;
    const float width = std::max(size.x * MapZoomW[mapZoom], size.y * Geography::MapAspect);
    const float2 mapSize{width, width / Geography::MapAspect};
    if (comesHome) mapPos = (0.5f - PlaceOf(sim->HomeCity())) * mapSize;
    mapPos = Clamped(mapPos, mapSize, size);
    Box& map = view.Add({.name = "Map",
        .anchor = {0.5f, 0.5f},
        .pos = mapPos,
        .size = mapSize,
        .color = Colour{0, 0, 0, 0}});
    Half(map, "MapW", West, 0);
    Half(map, "MapE", East, 0.5f);

    auto& drag = view.Owner().Add<ScrollView>();
    drag.content = map;
    drag.viewport = view;
    drag.horizontal = true;
    drag.unitsPerNotch = 0;
    drag.slowDown = 0.22f;

    Towns(*this, map, Roads(*this, map));

    ScrollView& list = Scroll(Area(body, "OnTheRoad", {{MapShare, 0}, {1, 1}, {8, 0}}));
    int onTheRoad = 0;
    for (const BusState& bus : sim->S.buses) {
        const RouteDef* route = sim->D->Route(bus.routeId);
        if (bus.status != BusStatus::OnTrip || !route || !InRoutesPool(bus)) continue;
        const Whereabouts where = BusWhere(bus);
        Bus(*this, map, bus, where);
        BusRow(*this, list, bus, *route, where);
        ++onTheRoad;
    }
    if (!onTheRoad) Empty(*list.content, TX::T("No bus on the road right now"));

    const auto step = [&](const char* label, float y, int by, Colour color) {
        Btn(view, label,
            {.anchor = {1, 1},
                .pos = {-30, y},
                .size = {44, 44},
                .font = 22,
                .color = color,
                .textColor = by ? White : Navy},
            Do([this, by] {
                const int to = by ? std::clamp(mapZoom + by, 0, int(MapZoomW.size()) - 1) : -1;
                if (to >= 0) mapPos *= MapZoomW[to] / MapZoomW[mapZoom];
                mapZoom = to;
            }));
    };
    step("+", -30, 1, CardHi);
    step("-", -80, -1, CardHi);
    step("H", -130, 0, Gold);
}
