#include "bus_company/depot/CorvaDepartureBoard.h"

#include "bus_company/look/Words.h"
#include "bus_company/sim/CorvaSim.h"
#include "engine/base/Clock.h"
#include "engine/base/TX.h"

#include <algorithm>

namespace {

using Board = CorvaDepartureBoard;

// TX
constexpr std::array Statuses{"Scheduled", "Boarding", "On the road", "Day off"};

Board::Status StatusOf(const CorvaSim& sim, const BusState& bus) {
    if (bus.status == BusStatus::Boarding) return Board::Boarding;
    if (bus.status == BusStatus::OnTrip) return Board::OnTheRoad;
    return sim.RunsOn(bus, sim.S.Day()) ? Board::Scheduled : Board::DayOff;
}

// What leaves from here. Who is being repaired leaves nowhere.
bool Listed(const CorvaSim& sim, const BusState& bus) {
    const bool runs = bus.status == BusStatus::Parked || bus.status == BusStatus::Boarding ||
                      bus.status == BusStatus::OnTrip;
    return runs && sim.PoolOf(bus).empty() && sim.D->Route(bus.routeId);
}

struct Departure {
    const BusState* bus;
    int hour, hoursLeft;
};

// The one that the bus waits for, or has left for.
Departure DepartureOf(const CorvaSim& sim, const BusState& bus) {
    const int now = int(sim.S.MinuteOfDay() / 60);
    if (bus.status == BusStatus::Parked) {
        const CorvaSim::Slot next = sim.NextSlot(bus);
        return {&bus, next.hour, next.today ? std::max(next.hour - now, 0) : next.hour + 24 - now};
    }
    const bool onTime = bus.lastSlot >= 0 && bus.lastSlot / 24 == bus.lastDepartDay;
    const int hour = onTime ? bus.lastSlot % 24 : bus.departHour;  // or sent off by hand
    return {&bus, hour, (hour - now + 24) % 24};
}

// First who boards, last who has the day off, and in between by the hours until they leave.
std::vector<Departure> NextDepartures(const CorvaSim& sim) {
    std::vector<Departure> departures;
    for (const BusState& bus : sim.S.buses) {
        if (Listed(sim, bus)) departures.push_back(DepartureOf(sim, bus));
    }
    std::ranges::sort(departures, {}, [&](const Departure& each) {
        const BusState* bus = each.bus;
        const bool parked = bus->status == BusStatus::Parked;
        const int group = bus->status == BusStatus::Boarding         ? 0
                          : parked && !sim.RunsOn(*bus, sim.S.Day()) ? 2
                                                                     : 1;
        return std::tuple(group, each.hoursLeft, bus->uid);
    });
    return departures;
}

void Show(const Ref<WorldText>& text, const std::string& words) {
    if (text && text->Words() != words) text->Set(words);
}

}  // namespace

void CorvaDepartureBoard::OnFrame(float) {
    untilNext -= Clock::RealFrameTime();
    if (untilNext > 0 || !CorvaSim::I || !CorvaSim::I->D) return;
    untilNext = 3;
    Write(*CorvaSim::I);
}

void CorvaDepartureBoard::Write(const CorvaSim& sim) {
    Show(title, TX::T("DEPARTURES") + "   " + Upper(sim.HomeCity(), Culture::Fixed));
    // TX
    constexpr std::pair<const char*, const char*> Heads[] = {
        {"H_Time", "TIME"}, {"H_Dest", "DESTINATION"}, {"H_Bus", "BUS"}, {"H_Status", "STATUS"}};
    for (const auto& [name, words] : Heads) {
        if (Object* head = Owner().Child(name)) Show(head->Get<WorldText>(), TX::T(words));
    }

    std::string times, towns, plates;
    std::array<std::string, 4> statuses;
    std::vector<Departure> departures = NextDepartures(sim);
    departures.resize(std::min(departures.size(), size_t(rows)));
    for (const auto& [bus, hour, hoursLeft] : departures) {
        times += HourText(hour) + "\n";
        towns += Upper(sim.D->Route(bus->routeId)->to, Culture::Fixed) + "\n";
        plates += bus->plate + "\n";
        const Status status = StatusOf(sim, *bus);
        statuses[status] += Upper(TX::T(Statuses[status]), Culture::Fixed);
        for (std::string& column : statuses)
            column += "\n";
    }
    if (departures.empty()) towns = TX::T("No bus scheduled yet");
    Show(colTime, times);
    Show(colDest, towns);
    Show(colBus, plates);
    for (size_t i = 0; i < colStatus.size(); ++i)
        Show(colStatus[i], statuses[i]);
}
