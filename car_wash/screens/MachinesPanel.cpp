#include "car_wash/forecourt/ForecourtManager.h"
#include "car_wash/screens/Panels.h"
#include "car_wash/screens/WashSounds.h"
#include "engine/base/TX.h"

using namespace wash;

namespace {

constexpr float Width = 720;

std::string StateOf(const VehicleQueueManager& queue, int bay) {
    if (!queue.bayBuilt[size_t(bay)]) return TX::T("Build it in the ASSETS menu");
    if (const auto car = queue.sequences[size_t(bay)]->Current)
        return TX::F("Washing {0}", TX::T(car->displayName));
    if (const auto* car = queue.HoldReady(bay))
        return TX::F("Waiting: {0}", TX::T(car->displayName));
    return TX::T("Empty");
}

void AddBay(WashPanel& panel, ForecourtManager& forecourt, int bay) {
    const auto& queue = *forecourt.queue;
    Box& row = Plate(*panel.body,
        {.pos = {16, -104 - float(bay) * 70}, .size = {Width - 32, 62}, .color = Card});
    Icon(row, "ic_machine", {36, -31}, 36);
    panel.Says(T(row, "", {.pos = {68, -7}, .size = {250, 26}, .font = 20, .bold = true}),
        [bay] { return TX::F("Machine {0}", bay + 1); });
    panel.Says(T(row, "", {.pos = {68, -34}, .size = {420, 22}, .font = 17, .color = Quiet}),
        [&queue, bay] { return StateOf(queue, bay); });
    Button& open = Btn(row, "",
        {.name = "Btn_Open" + std::to_string(bay + 1),
            .pos = {592, -31},
            .size = {168, 42},
            .font = 18},
        [&forecourt, bay] {
            WashSounds::Click();
            forecourt.ToggleBay(bay);
        });
    open.once = true;
    const auto i = size_t(bay);
    panel.Says(LabelOf(open), [&queue, i] {
        if (!queue.bayBuilt[i]) return TX::T("NOT BUILT");
        return queue.bayOpen[i] ? TX::T("OPEN") : TX::T("CLOSED");
    });
    panel.Tints(open, [&queue, i] {
        if (!queue.bayBuilt[i]) return Idle;
        return queue.bayOpen[i] ? Good : Warn;
    });
}

}  // namespace

WashPanel& AddMachinesPanel(Box& screen, ForecourtManager& forecourt) {
    WashPanel& panel = AddPanel(screen, "MACHINES", "ic_machine", {Width, 80 + 320});
    T(*panel.body, "Send arriving cars to",
        {.pos = {20, -2}, .size = {600, 24}, .font = 18, .color = Quiet});
    for (int mode = -1; mode < VehicleQueueManager::Bays; ++mode) {
        Button& button = Btn(*panel.body, "",
            {.name = "Btn_Route" + std::to_string(mode + 1),
                .pos = {100 + float(mode + 1) * 173, -56},
                .size = {166, 46},
                .font = 19},
            [&forecourt, mode] {
                WashSounds::Click();
                forecourt.SetRouteMode(mode);
            });
        panel.Says(LabelOf(button),
            [mode] { return mode < 0 ? TX::T("AUTOMATIC") : TX::F("Machine {0}", mode + 1); });
        panel.Tints(button,
            [&forecourt, mode] { return forecourt.queue->routeMode == mode ? Accent : Idle; });
    }
    for (int bay = 0; bay < VehicleQueueManager::Bays; ++bay)
        AddBay(panel, forecourt, bay);
    return panel;
}
