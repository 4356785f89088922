#include "bus_company/screens/WorkshopScreen.h"

#include "bus_company/depot/CorvaGarage3D.h"
#include "bus_company/look/LongList.h"
#include "bus_company/look/Words.h"
#include "bus_company/shell/AdOffers.h"
#include "bus_company/shell/BusTexts.h"
#include "bus_company/shell/DepotView.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <cmath>

namespace {

using UI = Overlay;

constexpr float GoodEnough = 97;  // percent

void AutoService(UI& ui, Box& body) {
    CorvaSim& sim = *ui.sim;
    const bool on = sim.S.autoService;
    const float below = sim.AutoServiceAt();
    const auto place = [](float fromRight, float width, int font, Colour color) {
        return ButtonStyle{.anchor = {1, 1},
            .pos = {-fromRight, -26},
            .size = {width, 44},
            .font = font,
            .color = color};
    };
    ui.Btn(body, TX::T(on ? "Auto service: ON" : "Auto service: OFF"),
        place(125, 230, 15, on ? UI::Gold : UI::CardHi), ui.Do([&sim, on] {
            sim.S.autoService = !on;
            sim.Save();
        }));
    ui.Btn(body, "-", place(504, 44, 22, UI::CardHi), ui.Do([&sim] { sim.StepAutoService(-1); }))
        .interactable = below > CorvaSim::AutoServiceMin;
    ui.Btn(body, "+", place(268, 44, 22, UI::CardHi), ui.Do([&sim] { sim.StepAutoService(1); }))
        .interactable = below < CorvaSim::AutoServiceMax;
    ui.T(body, TX::F("Service below {0}%", int(below)),
        {.anchor = {1, 1},
            .pivot = float2(0.5f),
            .pos = {-386, -26},
            .size = {180, 44},
            .font = 15,
            .color = on ? UI::White : UI::Muted,
            .align = Align::Centre,
            .bestFitFrom = 9});
}

Colour RiskColour(float chance) {
    if (chance >= 0.1f) return UI::Red;
    return chance > 0.02f ? UI::Gold : UI::Muted;
}

void FinishNow(UI& ui, Box& row, const BusState& bus) {
    const int hours = WholeHours(bus.serviceUntil - ui.sim->S.minute);
    ui.AdBtn(row, TX::T("FINISH NOW"), TX::T("WATCH AD") + Dot + TX::F("{0}h left", hours),
        {.anchor = {1, 0.5f}, .pos = {-150, 0}, .size = {280, 58}}, true, [&ui, uid = bus.uid] {
            ui.Click();
            ui.Watch("corva_service_now", [&ui, uid](const std::string&) {
                if (ui.sim->FinishServiceNow(uid)) ui.CashSound();
                if (ui.PanelOpen()) ui.Render();
            });
        });
}

void BusRow(UI& ui, Box& row, const BusState& bus) {
    CorvaSim& sim = *ui.sim;
    ui.Wide(row,
        sim.BusName(bus) +
            Aside(TX::F("age {0} yrs · {1} km", sim.Age(bus), NumberText(bus.km, "N0"))),
        {18, 445, 8, 22}, {.font = 17, .bestFitFrom = 10});
    UI::CondBar(row, 18, -44, bus.condition, 220);

    const float chance = sim.BreakdownChance(bus);
    ui.Wide(row, TX::F("Breakdown risk {0}% per leg", int(std::nearbyint(chance * 100))),
        {330, 445, 32, 20}, {.font = 13, .color = RiskColour(chance), .bestFitFrom = 9});
    ui.Wide(row, StatusText(*ui.sim, bus), {330, 445, 50, 20},
        {.font = 14, .color = UI::Gold, .bestFitFrom = 9});

    if (CorvaGarage3D::InPoolArea(bus.uid))
        ui.RowBtn(row, "View", 370, {130, 46}, UI::CardHi, [&ui, uid = bus.uid] {
            ui.Click();
            ui.Part<DepotView>().Follow(uid);
        });

    const bool arriving = sim.Arriving(bus);
    if (bus.status == BusStatus::Workshop && sim.CanServiceNow() && !arriving)
        return FinishNow(ui, row, bus);
    Button& service = ui.Btn(row,
        TX::F("SERVICE Rp {0} · {1}h", CorvaSim::RpShort(sim.ServiceCost(bus)),
            NumberText(sim.ServiceHours(bus), "0.0")),
        {.name = "Service",
            .anchor = {1, 0.5f},
            .pos = {-150, 0},
            .size = {280, 46},
            .font = 14,
            .color = UI::Gold},
        [&ui, uid = bus.uid] {
            ui.Click();
            ui.Part<AdOffers>().ServiceChoice(uid);
        });
    service.once = true;
    service.interactable = bus.status == BusStatus::Parked && bus.condition < GoodEnough &&
                           !arriving;
}

}  // namespace

void WorkshopScreen::Fill(Box& body) {
    const int mechanics = sim->MechanicCount();
    Wide(body,
        TX::F("Mechanics: {0}. Each mechanic makes service faster. Buses below 50% can break down "
              "on the road.",
            mechanics),
        {0, 540, 6, 40}, {.font = 14, .color = Muted, .align = Align::Left, .bestFitFrom = 9});
    AutoService(*ui, body);

    ScrollView& list = Scroll(body, 52);
    if (sim->S.buses.empty()) return Empty(*list.content, TX::T("No buses yet."));
    std::vector<const BusState*> buses;
    for (const BusState& bus : sim->S.buses)
        buses.push_back(&bus);
    std::ranges::stable_sort(buses, {}, &BusState::condition);
    std::vector<int> uids;
    for (const BusState* bus : buses)
        uids.push_back(bus->uid);
    AddRow(list, 4, {.name = "RoomForBadge"});  // FREE stands over the button of the first row
    LongList::Add(list, 74, uids.size(), [this, uids](Box& row, size_t place) {
        if (const BusState* bus = sim->Bus(uids[place])) BusRow(*ui, row, *bus);
    });
}
