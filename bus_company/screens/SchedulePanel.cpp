#include "bus_company/screens/SchedulePanel.h"

#include "bus_company/garage/showroom/CorvaGarasi.h"
#include "bus_company/look/FirstThatFits.h"
#include "bus_company/look/Words.h"
#include "bus_company/screens/CrewDialog.h"
#include "bus_company/screens/PoolPickers.h"
#include "bus_company/screens/RoutePicker.h"
#include "bus_company/shell/AdOffers.h"
#include "bus_company/shell/BusTexts.h"
#include "bus_company/shell/DepotView.h"
#include "bus_company/sim/tables/Geography.h"
#include "engine/base/Clock.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <cmath>

namespace {

using UI = Overlay;

constexpr Colour Amber{0.55f, 0.36f, 0.08f};
constexpr float PriceNoteSeconds = 2.5f;

struct Fares {
    Rupiah least = 0, most = 0, usual = 0, step = CorvaData::FareStep;
};

Fares FaresOf(const CorvaSim& sim, const BusState& bus, const RouteDef* route) {
    Fares fares{
        sim.MinTicket(bus, route ? route->id : ""), sim.MaxTicket(bus, route ? route->id : "")};
    if (!route) return fares;
    fares.usual = sim.D->BaseTicket(*route, sim.Spec(bus).cls);
    fares.step = std::max(CorvaData::FareStep,
        HalfEven(double(fares.usual) * 0.05 / CorvaData::FareStep) * CorvaData::FareStep);
    return fares;
}

void Header(UI& ui, Box& area, const BusState& bus) {
    constexpr float Gap = 8;
    const CorvaSim& sim = *ui.sim;
    const bool pools = !sim.S.branches.empty();
    float right = 0;  // so much of it is taken
    const auto place = [&](const char* name, float width, Colour color) {
        right += width + Gap;
        return ButtonStyle{.name = name,
            .anchor = {1, 1},
            .pos = {width / 2 - right + Gap, -19},
            .size = {width, 32},
            .font = 13,
            .color = color};
    };
    ui.Btn(area, CrewLabel(*ui.sim, bus),
        place("Crew", 300,
            !sim.Staff(bus.driverUid) ? UI::Red
            : CrewShort(*ui.sim, bus) ? Amber
                                      : UI::CardHi),
        [&ui, uid = bus.uid] {
            ui.Click();
            ui.Part<CrewDialog>().CrewModal(uid);
        });
    ui.Btn(area, Upper(TX::T("Modify"), Culture::Game), place("Modify", 150, UI::Gold),
        [&ui, uid = bus.uid] {
            ui.Click();
            CorvaGarasi::Open(uid);
        });
    if (pools)
        ui.Btn(area, TX::F("Pool {0} >", sim.CityOf(bus)), place("Pool", 190, UI::CardHi),
            [&ui, uid = bus.uid] {
                ui.Click();
                ui.Part<PoolPickers>().PoolPicker(uid);
            });
    const std::string name = sim.BusName(bus);
    FirstThatFits(ui.Wide(area, "", {0, right + Gap, 3, 32},
                      {.font = 20, .align = Align::Left, .bestFitFrom = 12}),
        area.Width() - right - Gap,
        {name + Aside(TX::F("{0} seats", sim.Spec(bus).seats), 14), name});
}

void RouteCard(UI& ui, Box& area, const BusState& bus, const RouteDef* route) {
    const CorvaSim& sim = *ui.sim;
    const auto choose = [&ui, uid = bus.uid] {
        ui.Click();
        ui.Part<RoutePicker>().Open(uid);
    };
    Box& card = ui.Card(area, {{0, 1}, {1, 1}, {0, -134}, {-252, -50}});
    ui.Stripe(card, UI::Gold);
    card.Owner().Add<Button>().OnClick(choose);
    if (route) {
        ui.Wide(card,
            route->from + "  >  " + route->to +
                Aside(TX::T(std::string(Geography::IslandOf(route->to))), 16),
            {20, 16, 6, 36},
            {.font = 24, .color = UI::Gold, .align = Align::Left, .bestFitFrom = 13});
        const int demand = HalfEven<int>(double(route->dailyDemand) * sim.SeasonMul(route->id));
        ui.Wide(card,
            TX::F("{0} km · {1} h", route->km, route->hours) + Dot +
                TX::F("Demand {0}/day", demand) + Dot +
                TX::F("Competitors {0}", sim.RivalsOn(*route)),
            {20, 16, 46, 28}, {.font = 16, .align = Align::Left, .bestFitFrom = 10});
    } else {
        ui.Wide(card, TX::T("No route chosen yet"), {20, 16, 6, 72},
            {.font = 20, .color = UI::Muted, .align = Align::Left});
    }
    const auto cities = std::ranges::count_if(sim.D->routes, [&](const RouteDef& each) {
        return each.from == sim.CityOf(bus) && sim.RouteOffered(each, bus.routeId);
    });
    ui.Btn(area, TX::T("CHOOSE ROUTE") + "\n" + Sized(14, TX::F("{0} cities", cities)),
        {.name = "ChooseRoute",
            .anchor = {1, 1},
            .pos = {-122, -92},
            .size = {240, 84},
            .font = 19,
            .color = UI::Gold},
        choose);
}

// A value between a minus and a plus.
void Stepper(Box& box, const std::string& label, const std::string& value, Colour color, bool less,
    bool more, std::function<void(int direction)> step) {
    const bool low = box.Height() < 100;
    const float down = low ? 0 : -4;
    UI::T(box, label, {.pos = {14, -8}, .size = {240, 20}, .font = 13, .color = UI::Muted});
    UI::T(box, value,
        {.anchor = {0.5f, 0.5f},
            .pos = {0, down},
            .size = {240, 40},
            .font = 26,
            .color = color,
            .align = Align::Centre});
    for (int side : {-1, 1})
        UI::Btn(box, side < 0 ? "-" : "+",
            {.anchor = {side < 0 ? 0.0f : 1.0f, 0.5f},
                .pos = {-40.0f * float(side), down},
                .size = {56, low ? 38.0f : 50.0f},
                .font = 26,
                .color = UI::CardHi.WithAlpha((side < 0 ? less : more) ? 1 : 0.45f)},
            [step, side] { step(side); });
}

// A schedule as it would be for a bus.
struct Plan {
    CorvaSim& sim;
    const BusState& bus;
    const Schedule& edit;
};

// Whether the trip gets in the way of the days off that are being edited.
enum class Rest { None, Fits, Waits, Never };
Rest RestOf(const Plan& plan) {
    if (plan.edit.days == CorvaSim::EveryDay) return Rest::None;
    BusState tried;
    tried.routeId = plan.edit.route;
    tried.departHour = plan.edit.hour;
    tried.condition = plan.bus.condition;
    if (plan.edit.route.empty()) return Rest::Fits;
    if (plan.sim.NeverDeparts(tried, plan.edit.days)) return Rest::Never;
    return plan.sim.FitsBeforeRest(tried, float(plan.edit.hour)) ? Rest::Fits : Rest::Waits;
}

std::string RestWords(Rest rest) {
    switch (rest) {
    case Rest::None: return Ink(BadInk, TX::T("No day off: +12% wear"));
    case Rest::Fits: return Ink(GoodInk, TX::T("Day off: free care"));
    case Rest::Waits: return Ink("#FFC83D", TX::T("Before day off: stays in pool"));
    case Rest::Never: return Ink(BadInk, TX::T("Never departs: trip hits day off"));
    }
    return {};
}

// ---- The forecast ----

struct Forecast {
    int passengers = 0, seats = 1;
    Rupiah revenue = 0, cost = 0;
    Rupiah Profit() const { return revenue - cost; }
};

Forecast ForecastOf(const Plan& plan) {
    Forecast forecast{.seats = std::max(1, plan.sim.Spec(plan.bus).seats)};
    const CorvaSim::DaysForecast days(plan.sim, plan.edit.days);
    forecast.passengers = plan.sim.ForecastPassengers(plan.bus, plan.edit.route, plan.edit.price);
    forecast.cost = plan.sim.ForecastTripCost(plan.bus, plan.edit.route);
    forecast.revenue = SchedulePanel::RoundTripRevenue(plan.edit.price, forecast.passengers);
    return forecast;
}

std::string AgainstNow(const Plan& plan, const Forecast& forecast) {
    if (plan.bus.routeId != plan.edit.route || plan.bus.ticketPrice < 1 ||
        plan.bus.ticketPrice == plan.edit.price)
        return {};
    const CorvaSim::DaysForecast days(plan.sim, plan.edit.days);
    const int passengers = plan.sim.ForecastPassengers(
        plan.bus, plan.edit.route, plan.bus.ticketPrice);
    const Rupiah more = forecast.revenue -
                        SchedulePanel::RoundTripRevenue(plan.bus.ticketPrice, passengers);
    return TX::F("vs current price: {0}Rp {1} per trip", more < 0 ? "-" : "+",
        CorvaSim::RpShort(std::abs(more)));
}

std::string PriceVerdict(const Plan& plan, const RouteDef& route) {
    const float factor = plan.sim.PriceFactor(route, plan.sim.Spec(plan.bus).cls, plan.edit.price);
    if (factor > 1.15f) return TX::T("Cheap ticket: many passengers, thin margin");
    if (factor < 0.7f) return TX::T("Expensive ticket: passengers move to competitors");
    return TX::T("Balanced price");
}

std::string DaysNote(const Plan& plan, Rest rest) {
    std::string note = rest == Rest::None ? TX::T("No day off: bus wears 12% faster")
                                          : TX::F("Day off {0}: free light maintenance in the pool",
                                                UI::DaysText(~plan.edit.days & CorvaSim::EveryDay));
    note += Dot + TX::T("Busy: Fri & Sun · Quiet: Tue & Wed");
    if (rest == Rest::Never)
        note += "\n" +
                Ink(BadInk,
                    TX::T("This bus never departs: the round trip runs into its day off. Add "
                          "the day after or pick a shorter route."));
    if (rest == Rest::Waits)
        note += "\n" + TX::T("Before a day off the bus stays in the pool: the round trip would run "
                             "into the day off.");
    return note;
}

std::string Evidence(CorvaSim& sim, const std::string& routeId) {
    constexpr int EnoughTrips = 4;
    const RouteStat& stat = sim.RouteStatFor(routeId);
    if (stat.trips <= EnoughTrips)
        return TX::F("Estimate from the demand model. Little data yet ({0} trips on this route).",
            stat.trips);
    const int full = stat.seats < 1 ? 0
                                    : HalfEven<int>(double(stat.pax) * 100 / double(stat.seats));
    return TX::F("Actual on this route: {0}% seats filled over {1} trips.", full, stat.trips);
}

// Most windows have room for four lines on each side, a low one for fewer.
enum class Room { Little, Usual, Plenty };

std::string Earnings(const Plan& plan, const RouteDef& route, Rest rest, Room room) {
    const Forecast forecast = ForecastOf(plan);
    const int percent = HalfEven<int>(double(forecast.passengers) * 100 / forecast.seats);
    std::string words = TX::F("Passengers ~{0} of {1} seats ({2}%)", forecast.passengers,
                            forecast.seats, percent) +
                        "\n";
    if (room != Room::Little)
        words += TX::F("Revenue ~Rp {0}   Costs ~Rp {1}", CorvaSim::RpShort(forecast.revenue),
                     CorvaSim::RpShort(forecast.cost)) +
                 "\n";
    words += Sized(room == Room::Little ? 19 : 23,
        Ink(forecast.Profit() < 0 ? BadInk : GoodInk,
            CorvaSim::SignFirst(
                TX::F("Profit per trip ~Rp {0}", CorvaSim::RpShort(forecast.Profit())))));
    if (room != Room::Plenty) return words;
    const std::string change = AgainstNow(plan, forecast);
    return words + "\n" +
           Sized(13, Ink(QuietInk, (change.empty() ? "" : change + "\n") +
                                       PriceVerdict(plan, route) + "\n" + DaysNote(plan, rest)));
}

std::string BreakEvenWords(const Plan& plan, const RouteDef& route, Room room) {
    const CorvaSim::BreakEvenPoint even = plan.sim.BreakEven(plan.bus, route.id, plan.edit.price);
    std::string words = TX::F("Break-even: {0} passengers per leg (trip cost Rp {1})", even.paxTrip,
                            CorvaSim::RpShort(even.legCost)) +
                        "\n";
    if (room != Room::Little)
        words += TX::F("+{0} more to also cover salaries & fixed costs (Rp {1}/leg)", even.paxFixed,
                     CorvaSim::RpShort(even.fixedPerLeg)) +
                 "\n";
    // There is room for one remark: while the price is being changed, what that brings.
    const std::string change = room == Room::Usual ? AgainstNow(plan, ForecastOf(plan)) : "";
    return words + Sized(13, Ink(QuietInk, change.empty() ? Evidence(plan.sim, route.id) : change));
}

void ForecastBox(Box& box, const Plan& plan, const RouteDef& route, Rest rest, bool low) {
    constexpr float WithLabel = 130, WithNotes = 200;
    const bool labelled = box.Height() > WithLabel;
    const Room room = low ? Room::Little : box.Height() < WithNotes ? Room::Usual : Room::Plenty;
    if (labelled)
        UI::T(box, TX::T("Round-trip forecast"),
            {.pos = {14, -8}, .size = {300, 20}, .font = 13, .color = UI::Muted});
    const auto half = [&](std::string words, float from, float to, int font) {
        UI::T(box, std::move(words),
            {{from, 0}, {to, 1}, {from == 0 ? 14 : 8, 4},
                {to == 1 ? -14 : -8, labelled ? -30 : -6}},
            {.font = font, .align = low ? Align::Left : Align::TopLeft, .bestFitFrom = 10});
    };
    const int larger = room == Room::Usual ? 0 : 3;
    half(Earnings(plan, route, rest, room), 0, 0.5f, 17 + larger);
    half(BreakEvenWords(plan, route, room), 0.5f, 1, 15 + larger);
}

}  // namespace

Rupiah SchedulePanel::RoundTripRevenue(Rupiah price, int passengers) {
    constexpr float Legs = 1.9f;  // the way back is a little emptier
    return Rupiah(float(price * passengers) * Legs);
}

// What the player changes stays until he saves it or looks at another bus.
void SchedulePanel::LoadEdit(const BusState& bus) {
    if (editFor == bus.uid) return;
    editFor = bus.uid;
    edit = bus.LastSchedule();
    edit.days = CorvaSim::DaysOf(edit.days);
    if (edit.route.empty()) edit.route = FirstRouteOf(bus);
    const RouteDef* route = sim->D->Route(edit.route);
    if (edit.price < 1 && route) edit.price = sim->D->BaseTicket(*route, sim->Spec(bus).cls);
}

std::string SchedulePanel::FirstRouteOf(const BusState& bus) const {
    const std::vector<RouteDef>& routes = sim->D->routes;
    const std::string city = sim->CityOf(bus);
    const auto first = [&](auto fits) { return std::ranges::find_if(routes, fits); };
    auto found = first(
        [&](const RouteDef& route) { return route.from == city && sim->RouteOffered(route); });
    if (found == routes.end())
        found = first([&](const RouteDef& route) { return route.from == city; });
    if (found == routes.end()) found = routes.begin();
    return found == routes.end() ? "" : found->id;
}

void SchedulePanel::Fill(Box& area, const BusState& bus) {
    LoadEdit(bus);
    constexpr float LowBelow = 440;
    const bool low = area.Height() < LowBelow;
    const RouteDef* route = sim->D->Route(edit.route);

    Header(*ui, area, bus);
    RouteCard(*ui, area, bus, route);
    const float boxTop = low ? 140 : 144, boxEnd = low ? 230 : 252;
    PriceBox(Card(area, {{0, 1}, {0.5f, 1}, {0, -boxEnd}, {-6, -boxTop}}), bus, route);
    HourBox(Card(area, {{0.5f, 1}, {1, 1}, {6, -boxEnd}, {0, -boxTop}}));

    const Plan plan{*sim, bus, edit};
    const Rest rest = RestOf(plan);
    const float daysTop = low ? 234 : 258, daysEnd = low ? 272 : 312;
    DaysRow(
        Card(area, {{0, 1}, {1, 1}, {0, -daysEnd}, {0, -daysTop}}), RestWords(rest), low ? 32 : 42);
    Box& forecast = Card(area, {{0, 0}, {1, 1}, {0, 60}, {0, low ? -278.0f : -320.0f}});
    if (route) ForecastBox(forecast, plan, *route, rest, low);
    ActionRow(area, bus);
}

void SchedulePanel::PriceBox(Box& box, const BusState& bus, const RouteDef* route) {
    const Fares fares = FaresOf(*sim, bus, route);
    Rupiah& price = edit.price;
    price = std::max(std::min(price, fares.most), fares.least);
    const auto step = [this, &price, fares, uid = bus.uid](int direction) {
        const Rupiah limit = direction < 0 ? fares.least : fares.most;
        if (price == limit)
            return PriceNote(uid, direction < 0
                                      ? TX::F("Lowest price Rp {0}", CorvaSim::Rp(limit))
                                      : TX::F("Highest price Rp {0}", CorvaSim::Rp(limit)));
        ui->Click();
        price = std::clamp(price + direction * fares.step, fares.least, fares.most);
        ui->Render();
    };
    Stepper(box, TX::T("Ticket price"), FullRp(price), Gold, price > fares.least,
        price < fares.most, step);

    const bool noted = Clock::RealTime() < priceNote.until && priceNote.bus == bus.uid &&
                       priceNote.route == edit.route;
    const bool inside = fares.least < price && price < fares.most;
    Text& note = T(box, "", {{0, 0}, {1, 0}, {14, 4}, {-14, 24}},
        {.font = 12,
            .color = noted    ? Red
                     : inside ? Muted
                              : Gold,
            .align = Align::Bottom,
            .bestFitFrom = 9});
    if (noted) return note.Set(priceNote.words);
    const std::string limits = TX::F("Min Rp {0}", CorvaSim::Rp(fares.least)) + Dot +
                               TX::F("Max Rp {0}", CorvaSim::Rp(fares.most));
    FirstThatFits(note, box.Width() - 28,
        {TX::F("Market price Rp {0}", CorvaSim::Rp(fares.usual)) + Dot + limits, limits});
}

void SchedulePanel::HourBox(Box& box) {
    int& hour = edit.hour;
    Stepper(box, TX::T("Departure time"), HourText(hour), White, true, true,
        [this, &hour](int direction) {
            ui->Click();
            hour = (hour + 24 + direction) % 24;
            ui->Render();
        });
    if (sim->DepartureHours(edit.route, hour).size() > 1)
        T(box, TX::F("Daily: {0}", HoursText(*sim, edit.route, hour)),
            {.anchor = {1, 1},
                .pos = {-14, -8},
                .size = {240, 20},
                .font = 12,
                .color = Gold,
                .align = Align::TopRight,
                .bestFitFrom = 9});
    Button& daily = Btn(box, edit.daily ? "Auto: ON" : "Auto: OFF",
        {.anchor = {0.5f, 0},
            .pos = {0, 16},
            .size = {150, 26},
            .font = 12,
            .color = edit.daily ? Green : CardHi,
            .translate = true},
        ui->Do([this] { edit.daily = !edit.daily; }));
    if (edit.daily) daily.Owner().Below<Text>()->SetColor(Navy.WithAlpha(1));
}

void SchedulePanel::DaysRow(Box& row, const std::string& rest, float height) {
    constexpr float Labels = 170, UsualDayHeight = 42, BusyFrom = 1.1f;
    const float room = row.Width() - Labels - 24;
    const float day = std::clamp((room - 330) / 7 - 6, 40.0f, 66.0f),
                preset = std::clamp((room - 7 * (day + 6)) / 3 - 8, 80.0f, 132.0f);
    // In a low row the buttons speak for themselves.
    const std::string title = height < UsualDayHeight ? "" : TX::T("Operating days") + "\n";
    Text& label = T(row, title + rest, {{0, 0}, {0, 1}, {14, 2}, {Labels - 6, -2}},
        {.font = 13, .color = Muted, .align = Align::Left, .bestFitFrom = 8});
    TextFormat tight = label.Format();
    tight.lineSpacing = 0.85f;
    label.SetFormat(tight);

    const auto button = [&](std::string words, float x, float width, bool on,
                            std::function<void()> action) -> Button& {
        Button& added = Btn(row, std::move(words),
            {.anchor = {0, 0.5f},
                .pivot = {0, 0.5f},
                .pos = {x, 0},
                .size = {width, height},
                .font = 14,
                .color = on ? Gold : CardHi},
            std::move(action));
        added.Owner().Below<Text>()->Component::Get<Box>()->Fill(2);
        return added;
    };
    float x = Labels;
    for (const int weekday : DayOrder) {
        const bool on = CorvaSim::MaskHas(edit.days, weekday);
        Button& added = button(TX::T(DayShort[weekday]), x, day, on, [this, weekday] {
            const int days = edit.days ^ 1 << weekday;
            if (days == 0) return ui->Toast(TX::T("Pick at least one day"));
            ui->Click();
            edit.days = days;
            ui->Render();
        });
        if (CorvaSim::WeekdayDemand[weekday] >= BusyFrom)
            added.Component::Get<Box>()
                ->Add({.name = "Busy",
                    .anchor = {0.5f, 0},
                    .pos = {0, 3},
                    .size = {16, 3},
                    .color = on ? Navy : Green})
                .Get<Image>()
                ->takesTouches = false;
        x += day + 6;
    }
    // TX
    constexpr std::pair<const char*, int> Presets[] = {{"Every day", CorvaSim::EveryDay},
        {"Weekdays", CorvaSim::Weekdays}, {"Weekends", CorvaSim::Weekends}};
    x = row.Width() - 14 - 3 * preset - 2 * 8;
    for (const auto& [words, days] : Presets) {
        button(TX::T(words), x, preset, edit.days == days,
            ui->Do([this, days = days] { edit.days = days; }));
        x += preset + 8;
    }
}

void SchedulePanel::PriceNote(int busUid, std::string words) {
    priceNote = {std::move(words), edit.route, busUid, Clock::RealTime() + PriceNoteSeconds};
    ui->Click();
    ui->Render();
    Stop(priceNoteEnd);
    priceNoteEnd = AfterReal(PriceNoteSeconds + 0.1f, [this] {
        if (ui->PanelOpen() && ui->screen == "Routes") ui->Render();
    });
}

bool SchedulePanel::CanDepart(const BusState& bus) const {
    return bus.status == BusStatus::Parked && sim->Staff(bus.driverUid) && !sim->OnRoad(bus);
}

bool SchedulePanel::OutOfDate() const {
    const BusState* bus = sim->Bus(editFor);
    return bus && CanDepart(*bus) != readyOnShow;
}

void SchedulePanel::ActionRow(Box& area, const BusState& bus) {
    const int uid = bus.uid;
    const bool offer = sim->CanPromo() && sim->PromoRouteNow().empty(),
               running = sim->PromoActive(edit.route);
    // With the offer between them, all three share the row.
    const float third = area.Width() / 3, width = offer ? third - 8 : std::min(290.0f, third - 8);
    const auto place = [&](float x, Colour color) {
        return ButtonStyle{.anchor = {x, 0},
            .pos = {(0.5f - x) * width, 26},
            .size = {width, 48},
            .font = 17,
            .color = color,
            .translate = true};
    };
    Btn(area, sim->OnRoad(bus) ? "SAVE FOR NEXT TRIP" : "SAVE SCHEDULE", place(0, CardHi),
        ui->Do([this, uid] { SaveSchedule(uid); }))
        .once = true;
    readyOnShow = CanDepart(bus);
    // Whoever has just bought his first bus learns here what it still waits for.
    std::string label = TX::T("DEPART NOW");
    if (!readyOnShow)
        label += "\n" +
                 Sized(13, sim->Staff(bus.driverUid) ? StatusText(*sim, bus) : TX::T("No driver"));
    ButtonStyle style = place(1, Gold);
    style.name = "Btn_DEPART NOW";
    style.translate = false;
    Btn(area, std::move(label), style, [this, uid] { DepartNow(uid); }).interactable = readyOnShow;

    if (running)
        T(area, TX::T("Ticket promo active: passengers +50% until tomorrow"),
            {.anchor = {0.5f, 0},
                .pos = {0, 2},
                .size = {third, 48},
                .font = 14,
                .color = Green,
                .align = Align::Centre,
                .bestFitFrom = 10});
    else if (offer)
        ui->AdBtn(area, TX::F("Promo +{0}% · 1 day", CorvaSim::PromoPercent), TX::T("WATCH AD"),
            {.pos = {0, 26}, .size = {width, 52}}, true,
            [this] { ui->Part<AdOffers>().WatchPromo(edit.route); });
}

void SchedulePanel::SaveSchedule(int busUid) {
    const BusState* bus = sim->Bus(busUid);
    if (!bus) return;
    if (sim->OnRoad(*bus)) {
        if (sim->SavePendingSchedule(busUid, edit))
            ui->Toast(TX::T("Saved: the new schedule starts when the bus is back in the pool"));
    } else if (sim->SetSchedule(busUid, edit)) {
        ui->Toast(TX::T("Schedule saved"));
    }
}

void SchedulePanel::DepartNow(int busUid) {
    ui->Click();
    if (sim->SetSchedule(busUid, edit) && sim->TryDepart(busUid, true)) {
        ui->Close();
        ui->Part<DepotView>().Follow(busUid);
        return;
    }
    ui->Render();
}
