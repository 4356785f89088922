/*
 * Builds the operations screen: a map to drag and zoom on the left, and a list of buses on the
 * road and possible routes on the right. Fill drops what the last build left, settles pool, zoom
 * and position, and then adds the layers from the islands up to the buses. The towns leave their
 * taken places in written, which the number plates then consult. A zoom below zero asks the next
 * Fill for the usual view, centred on the pool's city.
 */
#include "bus_company/look/FirstThatFits.h"
#include "bus_company/look/Words.h"
#include "bus_company/screens/RoutesScreen.h"
#include "bus_company/screens/map/MapPicture.h"
#include "bus_company/screens/map/OperationsMap.h"
#include "bus_company/shell/MapGeometry.h"
#include "bus_company/sim/tables/Geography.h"
#include "engine/base/Clock.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <cmath>

// What is on the map's screen.

namespace {

constexpr Colour Returning{0.4f, 0.75f, 1};

// The larger towns on the way.
std::string Between(std::vector<std::string> towns, size_t most) {
    // The first and last town are the ends of the route, so fewer than three means there is
    // nothing in between.
    if (towns.size() < 3) return TX::T("direct toll road");
    towns.pop_back();
    towns.erase(towns.begin());
    // Smaller towns are dropped only if there are too many and a major one remains, so the list
    // cannot become empty here.
    if (towns.size() > most && std::ranges::any_of(towns, Overlay::MajorCity))
        std::erase_if(towns, [](const std::string& town) { return !Overlay::MajorCity(town); });
    std::string text;
    for (size_t i = 0; i < std::min(most, towns.size()); ++i)
        text += (i > 0 ? ", " : "") + towns[i];
    // The dots count only what the filter left: five towns with two major ones and room for three
    // give two names and no dots.
    return towns.size() > most ? text + " …" : text;
}

}  // namespace

void OperationsMap::Fill(Box& whole) {
    constexpr float MapShare = 0.72f;
    // AddBuses takes an empty list of marks to mean that no bus is shown, so marks of an earlier
    // build must go first.
    marks.clear();
    flight.reset();
    builtAt = Clock::RealTime();
    RoutesScreen& routes = ui->Part<RoutesScreen>();
    std::optional<std::string>& pool = routes.routesPool;
    // pool refers to the routes screen's own choice, so a pool that no longer exists is cleared
    // there too.
    if (sim->S.branches.empty() || (pool && !std::ranges::count(sim->Pools(), *pool))) pool.reset();
    // Another pool means a fresh view and no bus in focus. This has to be compared before
    // shownPool is overwritten.
    if (pool != shownPool) zoom = focus = -1;
    shownPool = pool;
    // Without branches there are no pools to choose from, so the map gets the whole area without
    // tabs.
    Box& body = sim->S.branches.empty() ? whole : routes.PoolTabs(whole, true);

    view = body.Add({.name = "MapView", .color = map_picture::Sea});
    view->SetAnchors({0, 0}, {MapShare, 1});
    view->SetOffsets({0, 0}, {-8, 0});
    view->Owner().Add<Clip>();

    const float2 room = ViewSize();
    const bool comesHome = zoom < 0;
    // A fairly tall view starts one step closer: 600 by 450 has a ratio of 0.75 and gets step 3.
    if (comesHome) zoom = room.y / room.x > 0.7f ? 3 : 2;
    const float2 size = SizeAt(zoom);
    // The map hangs by its centre, so it moves by the town's distance from the middle. For a town
    // at 0.3 of a map 2000 wide, that is 400 to the right.
    if (comesHome)
        pos = (0.5f - MapGeometry::PlaceOf(sim->PoolCity(shownPool.value_or("")))) * size;
    pos = Held(pos, size);
    map = view->Add({.name = "Map",
        .anchor = {0.5f, 0.5f},
        .pos = pos,
        .size = size,
        .color = Colour{0, 0, 0, 0}});

    drag = view->Owner().Add<ScrollView>();
    drag->content = map;
    drag->viewport = view;
    drag->horizontal = true;
    drag->unitsPerNotch = 0;
    drag->slowDown = 0.22f;

    map_picture::AddIslands(*map);
    // AddRoads runs first, being an argument, so the towns lie on top of the roads. written must
    // be filled before AddBuses, or plates would cover the names.
    written = map_picture::AddTowns(*sim, *map, zoom, map_picture::AddRoads(*sim, *map, zoom));
    ScrollView& list = Scroll(Area(body, "OnTheRoad", {{MapShare, 0}, {1, 1}, {8, 0}}));
    AddBuses(*map, list);
    AddRoutes(list);
    AddButtons(*view);
    AddHint(*view);
    // The position is kept with every move, so that a later build starts where the player left the
    // map.
    drags = drag->OnMoved.Listen([this](float2) {
        pos = map->Pos();
        nextMove = 1.5f;  // nothing is built anew under a finger
    });
}

void OperationsMap::AddButtons(Box& parent) {
    const auto button = [&](const char* label, float y, Colour color, std::function<void()> press) {
        Btn(parent, label,
            {.anchor = {1, 1},
                .pos = {-30, y},
                .size = {44, 44},
                .font = 22,
                .color = color,
                .textColor = White},
            [this, press = std::move(press)] {
                ui->Click();
                press();
            });
    };
    button("+", -30, CardHi, [this] { ZoomBy(1); });
    button("-", -80, CardHi, [this] { ZoomBy(-1); });
    // Goes back to the usual view: Fill chooses zoom and position again when it finds -1.
    button("H", -130, Gold, [this] {
        zoom = -1;
        ui->Render();
    });
}

void OperationsMap::AddHint(Box& parent) {
    Box& ground = Plain(parent, {.name = "HintBg",
                                    .anchor = {0, 0},
                                    .pos = {6, 4},
                                    .color = Colour{0.04f, 0.09f, 0.18f, 0.9f},
                                    .corner = 4});
    const Text& text = T(ground, TX::T("Drag to move the map · + / - to zoom"),
        {.name = "Hint",
            .anchor = {0, 0.5f},
            .pos = {8, 0},
            .size = {600, 24},
            .font = 11,
            .color = White.WithAlpha(0.8f),
            .align = Align::Left});
    // The ground can only be sized once the text is measured. It gets 8 units on either side.
    ground.SetSize({text.WidthUnwrapped() + 16, 26});
}

// ---- Buses on the road ----

void OperationsMap::AddBuses(Box& parent, ScrollView& list) {
    for (const BusState& bus : sim->S.buses) {
        if (!Shown(bus)) continue;
        const Whereabouts where = BusWhere(*ui->sim, bus);
        // AddBus must come before AddBusRow, which completes the mark that AddBus has just
        // appended.
        AddBus(parent, bus, where);
        AddBusRow(list, bus, where);
    }
    if (marks.empty()) Empty(*list.content, TX::T("No bus on the road right now"));
}

void OperationsMap::AddBus(Box& parent, const BusState& bus, const Whereabouts& where) {
    const bool focused = bus.uid == focus, small = zoom <= map_picture::FarAway;
    const std::string uid = Digits(bus.uid);
    // Added before the dot, so it lies beneath it. Of its radius of 19, the focused dot covers 14
    // and a golden ring remains.
    if (focused) ring = map_picture::AddDot(parent, "Focus" + uid, where.pos, 19, Gold);
    Box& dot = map_picture::AddDot(parent, "Bus" + uid, where.pos,
        focused ? 14
        : small ? 7
                : 10,
        where.returning ? Returning : Green);
    marks.push_back({bus.uid, where.returning, dot});
    // Far away number plates would hide the islands.
    if (!small || focused) AddPlate(dot, bus.plate, focused);
}

// Above its dot, or else below, where it hides neither a town's name nor another plate. If there is
// no such place, the list still says who it is.
void OperationsMap::AddPlate(Box& dot, const std::string& words, bool always) {
    Box& frame = Plain(dot,
        {.name = "PF", .anchor = {0.5f, 0.5f}, .color = Colour{0.08f, 0.08f, 0.08f}, .corner = 4});
    Box& ground = Plain(frame, {.name = "PB", .color = Colour{1, 0.84f, 0.1f}, .corner = 3});
    ground.Fill(2);
    const Text& number = T(ground, words,
        {.name = "P",
            .anchor = {0.5f, 0.5f},
            .size = {170, 24},
            .font = 16,
            .color = {0.06f, 0.06f, 0.06f},
            .align = Align::Centre,
            .wrap = false});
    // The number gets 14 units of space and at least 60 in all. The other 4 are the dark edge, 2
    // on each side, left by the ground inside.
    frame.SetSize({std::max(number.WidthUnwrapped() + 14, 60.0f) + 4, 28});

    // The dot's anchor is a share of the map, and times its size it gives canvas units from the
    // lower left corner, the same as in written.
    const float2 centre = dot.AnchorMin() * map->Size();
    for (const float side : {1.0f, -1.0f}) {
        // Half the plate's height of 28 and a gap of 2 make 16. For a focused dot, 28 across, the
        // plate's centre stands 30 away.
        const float up = side * (dot.Size().y / 2 + 16);
        const Rect place = Rect{centre.x, centre.y + up, centre.x, centre.y + up}.Middle(
            frame.Size());
        frame.SetPos({0, up});
        // The focused bus keeps its plate above the dot without asking, and so its place is not
        // entered in written.
        if (always || written.Take(place)) return;
    }
    // Neither side had room.
    frame.Owner().Destroy();
}

std::string OperationsMap::RowText(const BusState& bus, bool returning) const {
    return TripText(*sim, bus) + "\n" +
           TX::F("{0} passengers", returning ? bus.paxBack : bus.paxOut);
}

void OperationsMap::AddBusRow(ScrollView& list, const BusState& bus, const Whereabouts& where) {
    Box& row = Row(list, 70);
    if (bus.uid == focus) row.Get<Image>()->SetColor(CardHi);
    Stripe(row, where.returning ? Returning : Green);
    Wide(row, sim->BusName(bus), {14, 8, 6, 22}, {.font = 14, .bestFitFrom = 9});
    // The text is kept in the mark of this bus, the last one in the list.
    marks.back().words = Wide(row, RowText(bus, where.returning), {14, 8, 28, 40},
        {.font = 12, .color = Gold, .bestFitFrom = 8});
    row.Owner().name = "BusRow" + Digits(bus.uid);
    // The handler keeps the number and not the bus, which may be gone by the time of the click.
    row.Owner().Add<Button>().OnClick([this, uid = bus.uid] {
        ui->Click();
        FlyTo(uid);
    });
}

// ---- And where they could go ----

void OperationsMap::AddRoutes(ScrollView& list) {
    for (const RouteDef& route : sim->D->routes) {
        // With a pool chosen, only routes that start in its city are listed.
        if (shownPool && route.from != sim->PoolCity(*shownPool)) continue;
        const auto buses = std::ranges::count(sim->S.buses, route.id, &BusState::routeId);
        // A route that is not offered still shows as long as a bus is assigned to it.
        if (buses == 0 && !sim->RouteOffered(route)) continue;

        Box& row = Row(list, 74);
        const std::string way = route.from + " - " + route.to;
        // The wordings go from longest to shortest: with distance and hours, then both towns, then
        // only the destination.
        FirstThatFits(Wide(row, "", {12, 8, 6, 22}, {.font = 14, .color = Gold, .bestFitFrom = 8}),
            list.content->Width() - 24,
            {way + Aside(TX::F("{0} km · {1} h", int(std::nearbyint(route.km)),
                             NumberText(route.hours, "0.#")),
                       11),
                way, route.to});
        const std::vector<std::string> towns = MapGeometry::ViaOf(route.id);
        // Builds the line for a given number of towns, so that three, two or one can be tried
        // against the width of the list.
        const auto via = [&](size_t most) { return TX::F("Via {0}", Between(towns, most)); };
        const TextStyle small{.font = 11, .color = Muted, .bestFitFrom = 7};
        FirstThatFits(Wide(row, "", {12, 8, 28, 22}, small), list.content->Width() - 24,
            {via(3), via(2), via(1)});
        Wide(row, TX::F("My buses {0} · competitors {1}", buses, sim->RivalsOn(route)),
            {12, 8, 49, 22}, small);
    }
}
