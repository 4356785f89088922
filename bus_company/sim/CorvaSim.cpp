#include "bus_company/sim/CorvaSim.h"

#include "bus_company/sim/SaveWriter.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr double
    LongestFrame = 0.5;  // seconds; a stutter shall not cost the player hours of the day
constexpr double SaveEvery = 15;
constexpr double SaveTripsEvery = 2;
constexpr double TellChangesEvery = 0.4;

constexpr float
    OneXRate = 0.25f;  // speed 1 is slow enough to watch, so speed 2 is eight times as fast
constexpr double MinRestMinutes = 60;
constexpr double LongestWaitForYard = 120;
constexpr int MechanicsThatCount = 4;
constexpr float RestDayCarePerHour = 0.25f;
constexpr float RestDayCareCap = 90;

// So late a trip may begin, and its bus still takes the next departure that is listed for it. It is
// `late` already.
double SpareMinutes(const CorvaSim& sim, const BusState& bus, double late) {
    const double ready = bus.tripEnd - late + sim.TurnaroundMinutes(bus.routeId);
    const double midnight = CorvaSave::LastMinuteOf(-1) + 1;
    const int first = int(std::floor((ready - midnight) / CorvaSave::DayMinutes));
    for (int day = first; bus.autoDaily && day <= first + 7; day++) {
        if (!sim.RunsOn(bus, day)) continue;
        for (const int hour : sim.DepartureHours(bus.routeId, bus.departHour)) {
            const double departure = midnight + CorvaSave::DayMinutes * day + 60 * hour;
            if (departure >= ready) return departure - ready;
        }
    }
    return INFINITY;
}

}  // namespace

CorvaSim::CorvaSim() : D(CorvaData::Load()) {
    I = this;
}

CorvaSim::~CorvaSim() {
    SaveWriter::Finish();
    // A restart builds the new company before the old one goes.
    if (I == this) I = nullptr;
}

void CorvaSim::Start() {
    if (Preferences::GetInt("corva_new", 0) == 1) {
        Preferences::SetInt("corva_new", 0);
        Preferences::Save();  // or a crash now would found it again, over this one
        DeleteSave();
        NewGame(Preferences::GetText("corva_name"), false, 0,
            Preferences::GetText("corva_home", "sby"));
        return;
    }
    if (S.started) return;

    try {
        if (Load() || !Unread.empty()) return;
        if (AnySaveFileExists()) {
            Report("save_load_fail", "load_failed");
            DeleteSave();
        }
        NewGame({}, false, 0, {});
    } catch (const std::exception& error) {
        Log::Error(std::string("[Corva] gagal memulai: ") + error.what());
        Quarantine("start_failed");
        Report("save_load_fail", std::string("start: ") + error.what());
        if (!S.started) NewGame({}, true, 0, {});
    }
}

void CorvaSim::Frame(double realSeconds) {
    SaveWriter::Collect();
    if (!S.started || S.bankrupt) return;

    const double seconds = std::min(realSeconds, LongestFrame);
    const OneSave atTheEnd(*this);
    runs = true;
    if (S.speed > 0) {
        const double minutes = ClockRate() * seconds * D->minutesPerRealSecond;
        MoveClockTo(S.minute + minutes);
        Tick(minutes);
    }
    if ((sinceSave += seconds) > SaveEvery) {
        sinceSave = 0;
        Save();
    }
    if ((sinceChange += seconds) > TellChangesEvery) {
        sinceChange = 0;
        OnChanged();
    }
    runs = false;
}

// A day is closed before anything happens in the next one.
void CorvaSim::MoveClockTo(double minute) {
    const int day = S.Day();
    S.minute = minute;
    if (S.Day() != day) CloseDay(day);
}

void CorvaSim::Pause() {
    Save();
    SaveWriter::Finish();
}

void CorvaSim::Resume() {
    MarkAway();
}

void CorvaSim::Quit() {
    Pause();
}

void CorvaSim::SetSpeed(int speed) {
    S.speed = speed;
    OnChanged();
}

float CorvaSim::ClockRate() const {
    if (!S.started || S.speed <= 0) return 0;
    return S.speed == 1 ? OneXRate : float(S.speed);
}

// Moves every bus and its crew on by that many game minutes, which the clock has already gone.
void CorvaSim::Tick(double minutes) {
    const Moment now{
        .minute = S.minute,
        .day = S.Day(),
        .hour = float(S.MinuteOfDay() / 60),
        .passed = minutes,
        .fixedCost = DailyFixedCost(),
        .mechanics = MechanicCount(MechanicsThatCount),
    };
    const bool savesAnyway = saveWanted;
    savesHeld++;
    // A copy, for buses come and go while it is walked: an order is finished, a listener sells one.
    tickBuf = S.buses.Held();
    for (const std::shared_ptr<BusState>& bus : tickBuf)
        TickBus(*bus, now);
    tickBuf.clear();
    nobodyFresh.clear();
    RestCrew(minutes);
    savesHeld--;
    // Of a thousand buses one comes home in nearly every frame, and a save takes longer than that.
    if (saveWanted && !savesAnyway && tellSaved.empty()) {
        saveWanted = false;
        sinceSave = std::max(sinceSave, SaveEvery - SaveTripsEvery);
    }
}

void CorvaSim::TickBus(BusState& bus, const Moment& now) {
    switch (bus.status) {
    case BusStatus::Parked: TickParked(bus, now); break;
    case BusStatus::Boarding:
        if (now.minute >= bus.tripStart) StartLeg(bus);
        break;
    case BusStatus::OnTrip:
        if (bus.tripLeg == 0) {
            // The trip begins when the bus the player sees has left the yard.
            if (const double wait = WaitForYard(bus, now.passed); wait > 0) {
                bus.tripStart += wait;
                bus.tripEnd += wait;
                break;
            }
            if (now.minute >= (bus.tripStart + bus.tripEnd) / 2) ReturnLeg(bus);
        }
        if (now.minute >= bus.tripEnd) Arrive(bus);
        break;
    case BusStatus::Workshop:
        if (Arriving(bus)) {
            bus.serviceUntil += now.passed;
        } else if (now.minute >= bus.serviceUntil) {
            FinishService(bus);
        }
        break;
    case BusStatus::Broken:
        if (now.minute >= bus.serviceUntil) FinishRepair(bus);
        break;
    case BusStatus::Charter:
        if (now.minute >= bus.tripEnd) FinishCharter(bus);
        break;
    case BusStatus::ForSaleGone: break;
    }
}

void CorvaSim::TickParked(BusState& bus, const Moment& now) {
    ApplyPendingSchedule(bus);
    const bool arriving = Arriving(bus);
    if (arriving) bus.readyAt = std::max(bus.readyAt, now.minute + MinRestMinutes);

    const bool toWorkshop = S.autoService && bus.condition < AutoServiceAt() &&
                            S.cash > ServiceCost(bus) + 5 * now.fixedCost;
    const bool scheduled = bus.autoDaily && !bus.routeId.empty();
    // While the player is away, a company that is nearly broke keeps its buses at home.
    const bool canAfford = !Offline || S.cash > 3 * now.fixedCost;
    if (scheduled && now.minute >= bus.readyAt && canAfford && !toWorkshop) {
        const int slot = DueSlot(bus, now.day, now.hour);
        if (slot >= 0 && TryDepart(bus.uid, false)) bus.lastSlot = now.day * 24 + slot;
    }
    if (arriving) return;

    if (bus.status == BusStatus::Parked && toWorkshop) Service(bus.uid);
    if (bus.status != BusStatus::Parked) return;

    const float hours = float(now.passed / 60);
    if (bus.condition < E().lightServiceCap) {
        bus.condition = std::min(E().lightServiceCap,
            bus.condition + E().mechanicLightServicePerHour * now.mechanics * hours);
    }
    if (scheduled && bus.condition < RestDayCareCap && !RunsOn(bus, now.day)) {
        bus.condition = std::min(RestDayCareCap, bus.condition + RestDayCarePerHour * hours);
    }
}

// So many of the minutes that have passed a trip still waits for its bus. At high speed the yard
// cannot keep up with the clock, and whoever speeds up must not lose trips by it.
double CorvaSim::WaitForYard(const BusState& bus, double minutes) {
    if (Offline) return 0;
    YardWait& waited = waitedForYard[bus.uid];
    // A trip that has begun is never put back: its bus may only now be driving in from the last.
    if (waited.over) return 0;
    double wait = 0;
    if (Ports.InPool(bus.uid)) {
        const double longest = std::min(
            LongestWaitForYard, SpareMinutes(*this, bus, waited.minutes));
        wait = std::clamp(longest - waited.minutes, 0.0, minutes);
    }
    waited.minutes += wait;
    waited.over = wait < minutes;
    return wait;
}

bool CorvaSim::LeavingPool(const BusState& bus) const {
    if (Offline || !Ports.InPool(bus.uid)) return false;
    const auto waited = waitedForYard.find(bus.uid);
    return waited == waitedForYard.end() || !waited->second.over;
}

bool CorvaSim::Arriving(const BusState& bus) const {
    return !Offline && Ports.Arriving(bus.uid);
}

int CorvaSim::Hash(int a, int b, int c, int seed) {
    // Unsigned, for signed numbers may not wrap; the shifts still take the sign along.
    uint32_t h = 17;
    h = h * 31 + uint32_t(a);
    h = h * 31 + uint32_t(b);
    h = h * 31 + uint32_t(c);
    if (seed != 0) h = h * 31 + uint32_t(seed);
    h ^= uint32_t(int32_t(h) >> 13);
    h *= 0x5BD1E995u;
    h ^= uint32_t(int32_t(h) >> 15);
    return int(h);
}

float CorvaSim::Noise(int a, int b, int c) const {
    return float(Hash(a, b, c, S.seed) & 0xFFFF) / 65535.0f;
}

int CorvaSim::Pick(int count, int a, int b, int c) const {
    return int(Noise(a, b, c) * float(count)) % count;
}
