#include "bus_company/screens/FleetScreen.h"

#include "bus_company/depot/CorvaGarage3D.h"
#include "bus_company/garage/showroom/CorvaGarasi.h"
#include "bus_company/look/LongList.h"
#include "bus_company/look/Words.h"
#include "bus_company/screens/PoolPickers.h"
#include "bus_company/screens/charters/CharterDesk.h"
#include "bus_company/screens/dealer/ChassisDealer.h"
#include "bus_company/shell/AdOffers.h"
#include "bus_company/shell/BusTexts.h"
#include "bus_company/shell/DepotView.h"
#include "engine/base/TX.h"

#include <algorithm>

namespace {

using UI = Overlay;

std::string ServiceLine(UI& ui, const BusState& bus) {
    if (bus.role == BusRole::Tour) return Ink(GoldInk, TX::T("Tour bus · charter only"));
    const RouteDef* route = ui.sim->D->Route(bus.routeId);
    if (!route) return TX::T("No route yet");
    std::string line = route->from + " - " + route->to + Dot + FullRp(bus.ticketPrice) + Dot +
                       HoursText(*ui.sim, route->id, bus.departHour);
    const int days = bus.dayMask & CorvaSim::EveryDay;
    if (days != 0 && days != CorvaSim::EveryDay) line += " (" + UI::DaysText(days) + ")";
    return line;
}

void BusRow(UI& ui, Box& row, const BusState& bus) {
    // So far from its right edge the texts end and the buttons begin.
    constexpr float Buttons = 572, Bar = 180;
    CorvaSim& sim = *ui.sim;
    ui.Bar(row, sim.Spec(bus).cls);

    std::string name = sim.BusName(bus) + Aside(Digits(bus.year));
    if (!sim.PoolOf(bus).empty()) name += Aside(TX::F("Pool {0}", sim.CityOf(bus)), 13, GoldInk);
    ui.Wide(row, name, {26, Buttons + Bar + 20, 8, 28}, {.font = 19, .bestFitFrom = 12});
    ui.Wide(row, ServiceLine(ui, bus) + "\n" + CrewLine(*ui.sim, bus),
        {26, Buttons + Bar + 20, 40, 54}, {.font = 14, .color = UI::Muted, .bestFitFrom = 9});
    UI::CondBar(row, -Buttons - Bar, -24, bus.condition, Bar);
    ui.T(row, StatusText(*ui.sim, bus),
        {.anchor = {1, 1},
            .pivot = float2(0, 1),
            .pos = {-Buttons - Bar, -54},
            .size = {Bar, 44},
            .font = 15,
            .color = bus.status == BusStatus::Parked ? UI::Green : UI::Gold,
            .bestFitFrom = 9});

    const auto place = [](float fromRight, float width, Colour color) {
        return ButtonStyle{.anchor = {1, 0.5f},
            .pos = {-fromRight, 0},
            .size = {width, 44},
            .font = 14,
            .color = color};
    };
    ui.Btn(row, TX::T("Modify"), place(502, 118, UI::Gold), [&ui, uid = bus.uid] {
        ui.Click();
        CorvaGarasi::Open(uid);
    });
    ui.Btn(row, TX::T("Schedule"), place(376, 118, UI::CardHi), [&ui, uid = bus.uid] {
        ui.Click();
        ui.OpenBus(uid);
    });
    if (CorvaGarage3D::InPoolArea(bus.uid))
        ui.Btn(row, TX::T("View"), place(250, 118, UI::CardHi), [&ui, uid = bus.uid] {
            ui.Click();
            if (!ui.Part<DepotView>().LookAt(uid)) ui.Toast(TX::T("Bus is on the road"));
        });
    const Rupiah value = sim.ResaleValue(bus);
    ui.Btn(row, TX::F("Sell {0}", CorvaSim::RpShort(value)), place(96, 170, UI::DarkRed),
          [&ui, &sim, uid = bus.uid, value] {
              ui.Confirm(
                  TX::F("Sell {0} for Rp {1}?", sim.BusName(*sim.Bus(uid)), CorvaSim::Rp(value)),
                  [&ui, &sim, uid] {
                      sim.Sell(uid);
                      ui.Render();
                  },
                  UI::Answer::Destroys);
          })
        .interactable = bus.status == BusStatus::Parked && !sim.Arriving(bus);
}

// Which pools' buses are listed.
void PoolFilter(UI& ui, ScrollView& list, std::optional<std::string>& chosen) {
    CorvaSim& sim = *ui.sim;
    const std::vector<std::string> pools = sim.Pools();
    if (chosen && !std::ranges::count(pools, *chosen)) chosen.reset();
    if (pools.size() < 2) return chosen.reset();

    Box& row = ui.Row(list, 58);
    row.Get<Image>()->SetColor({0, 0, 0, 0});
    Box& tabs = row.Add({.name = "Tabs", .anchor = {0, 0}, .size = {0, 58}});
    const float width = std::clamp(1400 / float(pools.size() + 1) - 8, 150.0f, 230.0f);
    float x = 8, middle = 0;  // of the chosen one
    const auto tab = [&](const std::string& label, int buses, std::optional<std::string> pool) {
        if (chosen == pool) middle = x + width / 2;
        ui.Btn(tabs, label + "  " + Sized(14, Digits(buses)),
            {.anchor = {0, 0.5f},
                .pivot = {0, 0.5f},
                .pos = {x, 0},
                .size = {width, 48},
                .font = 16,
                .color = chosen == pool ? UI::Gold : UI::CardHi},
            ui.Do([&chosen, pool] { chosen = pool; }));
        x += width + 8;
    };
    tab(TX::T("All pools"), int(sim.S.buses.size()), {});
    for (const std::string& pool : pools)
        tab(PoolName(*ui.sim, pool), sim.BusesIn(pool), pool);
    tabs.SetSize({x, 58});

    // A company that has grown for years has more pools than fit side by side.
    const float seen = list.content->Width(), hidden = x - seen;
    if (hidden <= 0) return;
    tabs.SetPos({-std::clamp(middle - seen / 2, 0.0f, hidden), 0});
    row.Owner().Add<Clip>();
    ScrollView& strip = row.Owner().Add<ScrollView>();
    strip.viewport = row;
    strip.content = tabs;
    strip.horizontal = true;
    strip.vertical = false;
}

void MyFleet(UI& ui, ScrollView& list, std::optional<std::string>& chosen) {
    CorvaSim& sim = *ui.sim;
    if (sim.S.buses.empty())
        return ui.Empty(*list.content, TX::T("No buses yet. Open BUY BUS to start your fleet."));
    PoolFilter(ui, list, chosen);
    std::vector<int> uids;
    for (const BusState& bus : sim.S.buses) {
        if (!chosen || sim.PoolOf(bus) == *chosen) uids.push_back(bus.uid);
    }
    LongList::Add(list, 104, uids.size(), [&ui, uids](Box& row, size_t place) {
        if (const BusState* bus = ui.sim->Bus(uids[place])) BusRow(ui, row, *bus);
    });
}

// ---- The market of used buses ----

bool HasRoom(const CorvaSim& sim, const std::string& pool) {
    return sim.BusesIn(pool) < sim.CapacityOf(pool);
}

// New offers come each day, perhaps since the row was drawn: then nothing is bought.
bool BuyOffer(UI& ui, int place, const BusState& offer) {
    const std::vector<BusState>& now = ui.sim->Market();
    if (place < int(now.size()) && now[place].model == offer.model && now[place].km == offer.km &&
        now[place].purchasePrice == offer.purchasePrice)
        return ui.sim->Buy(place);
    ui.Toast(TX::T("This offer has expired"));
    return false;
}

void OfferRow(UI& ui, ScrollView& list, int place, const BusState& offer) {
    constexpr float Buttons = 620;  // so far from its right edge they begin
    CorvaSim& sim = *ui.sim;
    const BusModelDef& model = sim.D->Model(offer.model);
    const Rupiah price = offer.purchasePrice;
    Box& row = ui.Row(list, 96);
    ui.Bar(row, model.cls);

    const std::string used = TX::F("used, {0}", offer.year);
    ui.Wide(row,
        TX::T(model.name) + (offer.year < sim.Now().Year() ? "  " + Sized(14, used)
                                                           : "  " + Ink(GoodInk, TX::T("NEW"))),
        {26, Buttons, 10, 30}, {.font = 20, .bestFitFrom = 12});
    ui.Wide(row,
        TX::F("{0} seats · {1} km/L · comfort {2}%", model.seats, model.kmPerL,
            int(std::nearbyint(model.comfort * 100))) +
            "\n" +
            TX::F("Condition {0}% · {1} km", int(std::nearbyint(offer.condition)),
                NumberText(offer.km, "N0")),
        {26, Buttons, 42, 48}, {.font = 14, .color = UI::Muted, .bestFitFrom = 9});
    ui.Btn(row, TX::T("VIEW 3D"),
        {.name = "Btn_VIEW 3D",
            .anchor = {1, 0.5f},
            .pos = {-540, 0},
            .size = {140, 44},
            .font = 14,
            .color = UI::CardHi},
        [&ui, id = model.id] {
            ui.Click();
            CorvaGarasi::Open(CorvaGarasi::Face::Models, id);
        });
    ui.T(row, FullRp(price),
        {.anchor = {1, 0.5f},
            .pos = {-240, 0},
            .size = {220, 40},
            .font = 20,
            .color = sim.S.cash >= price ? UI::Gold : UI::Red,
            .align = Align::Right});

    const bool choice = sim.Pools().size() > 1;
    if (const Rupiah missing = sim.ShortfallFor(price); missing > 0 && HasRoom(sim, sim.BuyPool)) {
        ui.AdBtn(row, TX::F("+Rp {0} & buy", CorvaSim::RpShort(missing)), TX::T("WATCH AD"),
            {.anchor = {1, 0.5f}, .pos = {-118, 0}, .size = {216, 58}}, true,
            [&ui, place, offer] {
                ui.Part<AdOffers>().WatchShortfall(offer.purchasePrice, [&ui, place, offer] {
                    if (BuyOffer(ui, place, offer)) ui.sub.clear();
                    ui.Render();
                });
            });
        return;
    }
    const auto buy = [&ui, &sim, place, offer] {
        const CorvaSim::OneSave withCashback(sim);
        const bool bought = BuyOffer(ui, place, offer);
        if (bought) ui.sub.clear();
        ui.Render();
        if (bought && sim.S.tutorialDone)
            ui.Part<AdOffers>().ShowCashbackOffer(sim.S.buses.back().uid);
    };
    Button& button = ui.RowBtn(row, "BUY", 90, {150, 50}, UI::Gold,
        [&ui, buy, choice, price, title = TX::T(model.name) + " (" + used + ")"] {
            ui.Click();
            if (choice)
                ui.Part<PoolPickers>().BuyPoolModal(title, price, buy);
            else
                buy();
        });
    button.once = true;
    button.interactable = sim.S.cash >= price &&
                          std::ranges::any_of(sim.Pools(),
                              [&sim](const std::string& pool) { return HasRoom(sim, pool); });
}

void UsedBuses(UI& ui, ScrollView& list) {
    ui.Part<PoolPickers>().PoolPicker(list);
    const std::vector<BusState>& offers = ui.sim->Market();
    for (int i = 0; i < int(offers.size()); ++i)
        OfferRow(ui, list, i, offers[i]);
    ui.Note(list, TX::T("Prices are game assumptions for balancing, not real market prices. New "
                        "offers every day."));
}

}  // namespace

void FleetScreen::Fill(Box& body) {
    if (ui->sub == "showroom") {
        // New buses are built in the garage. Nobody can afford one to begin with, and the guide
        // sends beginners here.
        const bool first = ui->sim->S.buses.empty();
        ui->sub = first ? "market" : "";
        if (!first) CorvaGarasi::Open(CorvaGarasi::Face::Build);
    }
    ui->SubTabs(body, {{"My fleet", ""}, {"Buy bus", "showroom"}, {"Used buses", "market"},
                          {"Tour charter", "charter"}, {"Coachbuilder", "karoseri"}});
    if (ui->sub == "karoseri") return ui->Part<ChassisDealer>().Fill(body);
    if (ui->sub == "charter") return ui->Part<CharterDesk>().Fill(body);
    ScrollView& list = Scroll(body, 50);
    if (ui->sub == "market")
        UsedBuses(*ui, list);
    else
        MyFleet(*ui, list, fleetPool);
}
