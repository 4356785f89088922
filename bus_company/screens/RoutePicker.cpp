#include "bus_company/screens/RoutePicker.h"

#include "bus_company/look/Words.h"
#include "bus_company/sim/tables/Geography.h"
#include "engine/base/Clock.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <cmath>

namespace {

using UI = Overlay;
using RpRow = RoutePicker::RpRow;

constexpr float Edge = 26, PanelWidth = 340;
constexpr Colour LossColour{1, 0.54f, 0.54f}, Pale{0.84f, 0.87f, 0.93f};

std::string PerDay(Rupiah amount, int size) {
    return ShortRp(amount) + Sized(size, Ink(QuietInk, " " + TX::T("/day")));
}

Colour ProfitColour(Rupiah amount) {
    return amount < 0 ? LossColour : UI::Green;
}

std::string ShortName(std::string_view province) {
    const auto all = Geography::ProvinceOrder();
    const auto found = std::ranges::find(all, province, &Geography::Province::name);
    return std::string(found == all.end() ? "" : found->shortName);
}

// A short route is driven several times a day, a long one takes days.
void CountTrips(const CorvaSim& sim, int hour, RpRow& row) {
    row.trips = int(sim.DepartureHours(row.r->id, hour).size());
    row.days = sim.CycleDays(row.r->id);
    row.multi = row.days == 1;
    row.perDay = row.trip * row.trips / row.days;
}

}  // namespace

void RoutePicker::BuildRpCache(const BusState& bus) {
    const BusModelDef& spec = sim->Spec(bus);
    const std::string city = sim->CityOf(bus);
    const bool edited = schedule->editFor == bus.uid;
    const int hour = edited ? schedule->edit.hour : bus.departHour;
    const CorvaSim::DaysForecast days(*sim, edited ? schedule->edit.days : -1);

    rpAll.clear();
    rpData = sim->D;  // the rows point into it
    rpSeats = std::max(1, spec.seats);
    for (const RouteDef& route : rpData->routes) {
        if (route.from != city || !sim->RouteOffered(route, bus.routeId)) continue;
        RpRow row{.r = &route, .cur = route.id == bus.routeId};
        const Geography::City* to = Geography::CityNamed(route.to);
        row.prov = to ? to->province : "";
        row.isl = Geography::IslandOf(route.to);
        row.low = Lower(route.to + "|" + row.prov + "|" + ShortName(row.prov));
        row.price = rpData->BaseTicket(route, spec.cls);
        row.pax = sim->ForecastPassengers(bus, route.id, row.price);
        row.rev = SchedulePanel::RoundTripRevenue(row.price, row.pax);
        row.cost = sim->ForecastTripCost(bus, route.id);
        row.trip = row.rev - row.cost;
        CountTrips(*sim, hour, row);
        row.comp = sim->RivalsOn(route);
        row.share = sim->ShareForecast(bus, route.id, row.price);
        rpAll.push_back(std::move(row));
    }
    std::vector<Rupiah> earned;
    for (const RpRow& row : rpAll)
        earned.push_back(row.perDay);
    std::ranges::sort(earned, std::ranges::greater());
    rpBestFrom = earned.empty() ? 0 : earned[std::min<size_t>(2, earned.size() - 1)];
    rpMost = earned.empty() ? 1 : std::max<Rupiah>(1, earned.front());
}

void RoutePicker::OnCreate() {
    OverlayPart::OnCreate();
    schedule = &ui->Part<SchedulePanel>();
}

void RoutePicker::Open(int busUid) {
    const BusState* bus = sim->Bus(busUid);
    if (!bus) return;
    if (busUid != rpBus) rpSearch.clear();  // island and order stay
    if (busUid != rpBus || !ui->modal || rpAll.empty()) {
        rpBus = busUid;
        BuildRpCache(*bus);
        rpSel = schedule->edit.route.empty() ? bus->routeId : schedule->edit.route;
        rpLimit = RpPage;
    }
    // A filter from another bus may fit none of these routes.
    if (!std::ranges::count(rpAll, rpIsland, &RpRow::isl)) rpIsland = rpProv = "";
    if (!std::ranges::count(rpAll, rpProv, &RpRow::prov)) rpProv.clear();

    const float width = std::clamp(ui->Root().Width() - 120, 900.0f, 1160.0f),
                height = std::clamp(ui->Root().Height() - 96, 520.0f, 700.0f);
    Box& card = ui->Modal(width, height);
    RpHeader(card, *bus);
    RpSearchBox(card);
    RpSorts(card, width);
    RpChips(card, width);

    rpList = Scroll(
        Area(card, "Routes", {{0, 0}, {1, 1}, {Edge, 18}, {-PanelWidth - Edge - 14, -192}}));
    rpPanel = Card(card, {{1, 0}, {1, 1}, {-PanelWidth - Edge, 18}, {-Edge, -192}});
    FillRouteList();
}

// ---- The upper part: what is looked for ----

void RoutePicker::RpHeader(Box& card, const BusState& bus) {
    T(card, TX::T("Choose route"),
        {.pos = {Edge, -18},
            .size = {220, 40},
            .font = 28,
            .color = Gold,
            .align = Align::Left,
            .bestFitFrom = 18});
    Wide(card,
        sim->BusName(bus) + Dot + TX::F("{0} seats", rpSeats) + Dot +
            TX::F("From {0}", sim->CityOf(bus)),
        {250, 370, 18, 40}, {.font = 19, .color = Muted, .align = Align::Left, .bestFitFrom = 16});
    Btn(card, "X",
        {.anchor = {1, 1}, .pos = {-48, -38}, .size = {56, 52}, .font = 24, .color = CardHi},
        [this] { ui->Dismiss(); });

    const bool real = sim->S.realisticRoutes;
    Btn(card, real ? "Real routes only: ON" : "Real routes only: OFF",
        {.anchor = {1, 1},
            .pos = {-226, -38},
            .size = {252, 52},
            .font = 16,
            .color = real ? Gold : CardHi,
            .translate = true},
        [this, real] {
            sim->S.realisticRoutes = !real;
            sim->Save();
            BuildRpCache(*sim->Bus(rpBus));
            RpRedraw();
            ui->Toast(real ? TX::T("All routes are open")
                           : TX::T("Only routes that exist in real life are shown"));
        });
}

void RoutePicker::RpRedraw() {
    ui->Click();
    rpLimit = RpPage;
    Open(rpBus);
}

void RoutePicker::RpSearchBox(Box& card) {
    constexpr int LongestSearch = 30;
    InputField& field = AddInput(card,
        {.name = "Search",
            .pos = {Edge, -68},
            .size = {330, 52},
            .color = CardHi,
            .corner = Corner},
        TX::T("Search city or province..."));
    field.text->Owner().Parent()->Get<Box>()->SetOffsets({16, 4}, {-50, -4});
    field.mostCharacters = LongestSearch;
    field.text->SetSize(22);
    field.placeholder->SetSize(20);
    field.placeholder->SetColor(Muted);
    field.SetQuiet(rpSearch);
    field.Keep(field.OnChange.Listen([this](const std::string& typed) {
        rpSearch = typed;
        rpSearchAt = Clock::RealTime() + RpSearchDelay;
    }));
    if (rpSearch.empty()) return;
    Btn(*field.Component::Get<Box>(), "X",
        {.anchor = {1, 0.5f}, .pos = {-26, 0}, .size = {44, 44}, .font = 20, .color = CardC},
        [this] {
            rpSearch.clear();
            RpRedraw();
        });
}

void RoutePicker::OnFrame(float) {
    if (rpSearchAt < 0 || Clock::RealTime() < rpSearchAt || !ui->modal) return;
    rpLimit = RpPage;
    FillRouteList();
    if (rpList) rpList->SetPosition({0, 1});
}

void RoutePicker::RpSorts(Box& card, float width) {
    const float each = std::clamp((width - 412) / 4 - 6, 110.0f, 168.0f);
    for (int i = 0; i < int(RpSorts2.size()); ++i)
        Btn(card, TX::T(RpSorts2[i]),
            {.anchor = {1, 1},
                .pos = {-Edge - each / 2 - float(3 - i) * (each + 6), -94},
                .size = {each, 52},
                .font = 19,
                .color = i == rpSort ? Gold : CardHi},
            [this, i] {
                rpSort = i;
                RpRedraw();
            });
}

// First the islands; on one of them its provinces.
void RoutePicker::RpChips(Box& card, float width) {
    struct Chip {
        std::string words, island, province;
        Colour color = CardHi;
    };
    std::vector<Chip> chips;
    const auto chip = [&](const std::string& name, long count, std::string island,
                          std::string province) {
        const bool chosen = island == rpIsland && province == rpProv;
        if (count > 0 || chosen)
            chips.push_back({name + "\n" + Sized(16, Digits(count)), std::move(island),
                std::move(province), chosen ? Gold : CardHi});
    };
    if (rpIsland.empty()) {
        chip(TX::T("All"), long(rpAll.size()), "", "");
        for (const char* island : RpIslands) {
            if (*island)
                chip(TX::T(island), std::ranges::count(rpAll, island, &RpRow::isl), island, "");
        }
    } else {
        chips.push_back({"<  " + TX::T(rpIsland), "", "", CardC});
        chip(TX::T("All"), std::ranges::count(rpAll, rpIsland, &RpRow::isl), rpIsland, "");
        for (const Geography::Province& province : Geography::ProvinceOrder()) {
            if (province.island == rpIsland)
                chip(std::string(province.shortName),
                    std::ranges::count(rpAll, province.name, &RpRow::prov), rpIsland,
                    std::string(province.name));
        }
    }
    const float each = std::min(170.0f, (width - 2 * Edge) / float(chips.size()) - 6);
    float x = Edge;
    for (const Chip& c : chips) {
        Btn(card, c.words,
            {.name = "Chip_" + (c.province.empty() ? c.island : c.province),
                .pivot = {0, 0.5f},
                .pos = {x, -154},
                .size = {each, 54},
                .font = 18,
                .color = c.color},
            [this, c] {
                rpIsland = c.island;
                rpProv = c.province;
                RpRedraw();
            });
        x += each + 6;
    }
}

// ---- The list ----

void RoutePicker::SortShown() {
    const std::string search = Lower(Trim(rpSearch));
    rpShown.clear();
    for (const RpRow& row : rpAll) {
        if ((rpIsland.empty() || rpIsland == row.isl) && (rpProv.empty() || rpProv == row.prov) &&
            row.low.find(search) != std::string::npos)
            rpShown.push_back(&row);
    }
    const auto by = [this](auto key) { std::ranges::stable_sort(rpShown, {}, key); };
    switch (rpSort) {
    case 0: return by([](const RpRow* row) { return -row->perDay; });
    case 1: return by([](const RpRow* row) { return row->r->km; });
    case 2: return by([](const RpRow* row) { return -row->r->dailyDemand; });
    default: return by([](const RpRow* row) { return Lower(row->r->to); });
    }
}

void RoutePicker::FillRouteList() {
    rpSearchAt = -1;
    if (!rpList || !sim->Bus(rpBus)) return;
    SortShown();
    Clear(*rpList->content);
    rpRows.clear();

    if (rpShown.empty()) PickerEmpty(*rpList, TX::T("No city matches the search"));
    const auto selected = [this](const RpRow* row) { return row->r->id == rpSel; };
    if (!rpShown.empty() && std::ranges::none_of(rpShown, selected)) rpSel = rpShown[0]->r->id;

    const int all = int(rpShown.size()), drawn = std::min(rpLimit, all);
    for (int i = 0; i < drawn; ++i)
        RouteRow(*rpShown[i]);
    if (drawn < all) {
        Box& more = Row(*rpList, 60);
        more.Get<Image>()->SetColor(White.WithAlpha(0.04f));
        Wide(more,
            TX::F("Show {0} more", std::min(RpPage, all - drawn)) + "  (" + Digits(drawn) + "/" +
                Digits(all) + ")",
            {10, 10, 6, 48}, {.font = 19, .color = Gold, .align = Align::Centre});
        more.Owner().Add<Button>().OnClick([this] {
            ui->Click();
            rpLimit += RpPage;
            FillRouteList();
        });
    }
    RpSelect(rpSel);
}

void RoutePicker::RouteRow(const RpRow& row) {
    const RouteDef& route = *row.r;
    Box& box = Row(*rpList, 72);
    box.Owner().name = "Route_" + route.id;
    Box& mark = Stripe(box, Gold);
    rpRows.push_back({route.id, box, mark});

    std::string name = route.to;
    if (row.perDay < 0)
        name += Aside(TX::T("LOSS"), 16, "#FF8A8A");
    else if (row.perDay >= rpBestFrom && row.perDay != 0)
        name += Aside(TX::T("BEST"), 16, GoldInk);
    if (row.cur) name += Aside(TX::T("CURRENT"), 16);
    const std::string rivals = TX::F(row.comp == 0   ? "No competitors"
                                     : row.comp == 1 ? "1 competitor"
                                                     : "{0} competitors",
        row.comp);
    name += "\n" + Sized(17, Ink(QuietInk, row.prov + Dot + rivals));

    T(box, name, {{0, 0}, {0.52f, 1}, {16, 3}, {0, -3}},
        {.font = 23, .align = Align::Left, .bestFitFrom = 16});
    T(box, TX::F("{0} km", route.km) + "\n" + TX::F("{0} h", route.hours),
        {{0.52f, 0}, {0.68f, 1}, {6, 3}, {0, -3}},
        {.font = 18, .color = Pale, .align = Align::Left});
    T(box, PerDay(row.perDay, 16), {{0.66f, 0.38f}, {1, 1}, {0, 0}, {-14, -4}},
        {.font = 23, .color = ProfitColour(row.perDay), .align = Align::Right, .bestFitFrom = 16});

    Gauge(box,
        {.anchor = {0.72f, 0},
            .anchorTo = float2(1, 0),
            .pivot = float2(0, 0),
            .pos = {0, 12},
            .size = {-14, 6}},
        std::clamp(float(row.perDay) / float(rpMost), 0.03f, 1.0f), ProfitColour(row.perDay));
    box.Owner().Add<Button>().OnClick([this, id = route.id] {
        ui->Click();
        RpSelect(id);
    });
}

void RoutePicker::RpSelect(const std::string& routeId) {
    rpSel = routeId;
    for (const RpDrawn& row : rpRows) {
        const bool chosen = row.routeId == routeId;
        row.box->Get<Image>()->SetColor(chosen ? CardHi : CardC);
        row.mark->Owner().SetActive(chosen);
    }
    FillRpPanel();
}

// ---- The chosen route ----

void RoutePicker::FillRpPanel() {
    const BusState* bus = sim->Bus(rpBus);
    if (!rpPanel || !bus) return;
    Box& panel = *rpPanel;
    Clear(panel);
    const auto found = std::ranges::find(rpAll, rpSel, [](const RpRow& row) { return row.r->id; });
    if (found == rpAll.end()) {
        Wide(panel, TX::T("Pick a city on the left"), {16, 16, 160, 80},
            {.font = 19, .color = Muted, .align = Align::Centre});
        return;
    }

    const RpRow& row = *found;
    const RouteDef& route = *row.r;
    Wide(panel, route.from + " - " + route.to, {16, 16, 10, 32}, {.font = 24, .bestFitFrom = 14});
    Wide(panel, row.prov + Dot + TX::F("{0} km", route.km) + Dot + TX::F("{0} h", route.hours),
        {16, 16, 42, 24}, {.font = 17, .color = Muted, .bestFitFrom = 11});

    Box& profit = Card(panel, {{0, 1}, {1, 1}, {12, -154}, {-12, -70}}, Panel);
    Wide(profit, TX::T("Estimated profit"), {12, 12, 4, 22}, {.font = 16, .color = Muted});
    Wide(profit, PerDay(row.perDay, 17), {12, 12, 24, 34},
        {.font = 28, .color = ProfitColour(row.perDay)});
    Wide(profit,
        TX::F("{0} per trip", ShortRp(row.trip)) + Dot +
            (row.multi ? TX::F("{0}x round trips per day", row.trips)
                       : TX::F("1 round trip every {0} days", row.days)),
        {12, 12, 58, 22}, {.font = 16, .color = Pale, .bestFitFrom = 10});

    RpFacts(panel, row);
    const bool chosen = schedule->edit.route == route.id;
    Button& choose = Btn(panel, chosen ? "CHOSEN" : "CHOOSE THIS ROUTE",
        {.anchor = {0.5f, 0},
            .pos = {0, 38},
            .size = {312, 54},
            .font = 20,
            .color = chosen ? CardHi : Gold,
            .translate = true},
        [this, id = route.id] { ChooseRoute(id); });
    if (chosen) choose.Owner().Below<Text>()->SetColor(Gold);
}

void RoutePicker::RpFacts(Box& panel, const RpRow& row) {
    const auto percent = [](float share) { return HalfEven<int>(share * 100); };
    const RouteDef& route = *row.r;
    const std::pair<std::string, std::string> facts[] = {
        {TX::T("Passengers"), TX::F("~{0} of {1} ({2}%)", row.pax, rpSeats,
                                  percent(float(row.pax) / float(rpSeats)))},
        {TX::T("Competitors"), row.comp > 0 ? TX::F("{0} PO", row.comp) : TX::T("None")},
        {TX::T("Our share"),
            TX::F("{0}% ({1} bus at this hour)", percent(row.share.now), row.share.units)},
        {TX::T("With +1 bus"),
            TX::F("{0}% · +{1} passengers", percent(row.share.plus), row.share.extraPax)},
        {TX::T("Revenue per trip"), ShortRp(row.rev)},
        {TX::T("Costs per trip"), ShortRp(row.cost)},
        {TX::T("Ticket price"), ShortRp(row.price)},
        {TX::T("Demand"), TX::F("{0} people/day",
                              HalfEven<int>(sim->SeasonMul(route.id) * float(route.dailyDemand)))},
    };
    constexpr float First = 162, Step = 26, Button = 66;
    float top = First;
    for (const auto& [key, value] : facts) {
        if (top + Step > panel.Height() - Button) break;  // a low window shows the first ones
        Wide(panel, key, {16, 176, top, 24}, {.font = 17, .color = Muted, .bestFitFrom = 11});
        Wide(panel, value, {150, 16, top, 24},
            {.font = 17, .align = Align::TopRight, .bestFitFrom = 11});
        top += Step;
    }
}

// The bus gets the route when the player saves its schedule.
void RoutePicker::ChooseRoute(const std::string& routeId) {
    constexpr float LeastGapHours = 2;
    ui->Click();
    const BusState* bus = sim->Bus(rpBus);
    const RouteDef* route = sim->D->Route(routeId);
    if (!bus || !route) return ui->CloseModal();
    schedule->edit.route = routeId;
    schedule->edit.price = sim->D->BaseTicket(*route, sim->Spec(*bus).cls);
    if (sim->SameRouteGapHours(*bus, routeId, schedule->edit.hour) < LeastGapHours)
        schedule->edit.hour = sim->BestHour(*bus, routeId);
    ui->CloseModal();
    if (ui->PanelOpen()) ui->Render();
}
