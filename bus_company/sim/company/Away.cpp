/*
 * Plays the time the game was closed in coarse steps of the normal simulation. RunAway limits the
 * absence, has SimulateAway move the clock and tick, and then stores the bonus and saves. The
 * result is the difference between the books before and after. The two claims let the player
 * collect that bonus or lengthen the limit for the next absence.
 */
#include "bus_company/sim/ClampedAt.h"
#include "bus_company/sim/CorvaSim.h"
#include "engine/base/Log.h"
#include "engine/base/TX.h"

#include <algorithm>

namespace {

constexpr float GameMinutesPerHour = 720;  // half a day; who plays earns far more
constexpr double StepMinutes = 10;

}  // namespace

float CorvaSim::OfflineCapHoursNow() const {
    return ClampedAt(OfflineCapHours, S.garageLevel) + S.offlineExtraHours;
}

CorvaSim::AwayResult CorvaSim::RunAway(float awaySec) {
    PendingAwaySec = 0;
    const float cap = OfflineCapHoursNow() * 3600;
    // Thirty hours away under a limit of eight count as eight: 8 * 720 = 5760 game minutes, or
    // four days.
    const float used = std::min(awaySec, cap);
    AwayResult result = SimulateAway(used / 3600 * GameMinutesPerHour);
    result.awaySec = awaySec;
    result.usedSec = used;
    result.capped = cap < awaySec;

    // Overtime is used up by one absence, however short.
    S.offlineExtraHours = 0;
    // A loss leaves no bonus, and an unclaimed older bonus is replaced.
    S.offlineBonus = std::max<Rupiah>(0, result.opResult);
    Save();
    return result;
}

CorvaSim::AwayResult CorvaSim::SimulateAway(float minutes) {
    AwayResult result{.gameMin = minutes};
    // Written this way round, the test also turns away NaN.
    if (!S.started || S.bankrupt || !(minutes > 0)) return result;

    const int firstDay = S.Day();
    const Rupiah cash = S.cash;
    // The first day may already have entries, which the subtraction below takes out again.
    const Sums before = BookSums(firstDay);
    Offline = true;
    try {
        const double end = S.minute + minutes;
        while (S.minute < end && !S.bankrupt) {
            MoveClockTo(std::min(end, S.minute + StepMinutes));
            Tick(StepMinutes);
        }
    } catch (const std::exception& error) {
        // The error stops here so that Offline is reset and the steps already played still count.
        Log::Error(std::string("[Corva] simulasi saat ditinggal gagal: ") + error.what());
    }
    Offline = false;

    const Sums after = BookSums(firstDay);
    result.days = S.Day() - firstDay;
    result.trips = after.trips - before.trips;
    result.pax = int(after.pax - before.pax);
    result.cashDelta = S.cash - cash;
    result.revenue = after.revenue - before.revenue;
    result.opResult = after.opResult - before.opResult;
    OnChanged();
    return result;
}

bool CorvaSim::ClaimAwayBonus(const std::string& claim) {
    const OneSave forBoth(*this);
    const Rupiah bonus = S.offlineBonus;
    if (!AdIncome(bonus, TX::F("Full shift: +Rp {0}", Rp(bonus)), claim)) return false;
    S.offlineBonus = 0;
    return true;
}

bool CorvaSim::ClaimOvertime(const std::string& claim) {
    // The order matters: a refused overtime must not use up the claim.
    if (!CanOvertime() || !UseClaim(claim)) return false;
    S.offlineExtraHours = OvertimeHours;
    Log(TX::F("Overtime: +{0} hours while the game is closed", OvertimeHours));
    Save();
    return true;
}
