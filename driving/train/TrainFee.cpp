/*
 * Keeps account of the share of the fee that each fault has cost. OnFrame watches speed, the
 * automatic brake and missed stops, and every loss goes through Take into `taken`, from which the
 * amount left, the pay and the list of reasons are worked out. Arrive closes the account and may
 * still take a last share, so Paid and Losses are final only after it.
 */
#include "driving/train/TrainFee.h"

#include "driving/train/SpeedLimit.h"
#include "driving/train/TrainRouteManager.h"
#include "engine/base/Number.h"
#include "engine/base/Preferences.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"
#include "engine/objects/World.h"

#include <numeric>

namespace {

constexpr float Grace = 4;          // seconds: a train takes its time
constexpr float PerSecond = 0.03f;  // of the fee
constexpr float Least = 0.1f;       // who arrives at all
constexpr float Tells = 8;          // seconds

// TX
constexpr const char* Reasons[] = {"Over the speed limit: −{0}%", "Passed a red signal: −{0}%",
    "Station without a stop: −{0}%", "Power on at the last station: −{0}%"};

}  // namespace

void TrainFee::OnStart() {
    const Object* player = FirstTagged("Player");
    train = player ? player->Get<TrainController>() : nullptr;
    Tell(TX::T("Keep to signals and limits, stop at each station"));
    told = 2 * Tells;
}

void TrainFee::OnFrame(float dt) {
    if (!train || train->HasArrivedAtDestination()) return;
    const SpeedLimitUI* sign = SpeedLimitUI::Instance.Get();
    // The count starts again as soon as the fault ends. 14 seconds too fast in a row cost the 10
    // beyond the grace, about 30% of the fee.
    const auto count = [&](float& seconds, bool still, Fault fault) {
        seconds = still ? seconds + dt : 0;
        if (seconds > Grace) Take(fault, PerSecond * dt);
    };
    count(tooFast, sign && sign->Exceeded(train->currentSpeed * 3.6f), Speeding);
    count(heldBack, train->IsHeldBack(), LateBrake);
    if (heldBack > 0 && heldBack <= Grace) {  // he hears of it before it costs him anything
        Tell(TX::T("The last station is near: take the power off"));
        told = Tells;
    }
    WatchStops();
    if (told > 0 && (told -= dt) <= 0) Tell({});
    ShowFee();
}

// Who never takes the power back has let the train drive by itself.
void TrainFee::Arrive() {
    // The train stops updating this flag on arrival, so it still tells how the last metres were
    // driven.
    if (train && train->IsHeldBack()) Take(LateBrake, 0.5f);
    ShowFee();
    SetEnabled(false);
}

// Who comes to a station slowly enough to be there has stopped.
void TrainFee::WatchStops() {
    constexpr float Stands = 0.5f;
    const TrainRouteManager* route = TrainRouteManager::Instance.Get();
    // lastStop begins at 0, so the station where the trip starts costs nothing, and each later
    // index is judged once.
    if (!route || route->currentRouteIndex <= lastStop) return;
    lastStop = route->currentRouteIndex;
    const int ways = int(route->routeStations.size()) - 1;
    // The index moves on both for a stop and for a station run past; the speed tells them apart.
    // With 5 stations each miss costs a quarter, and the last one is left out.
    if (lastStop < ways && train->currentSpeed > Stands) Take(NoStop, 1 / float(ways));
}

float TrainFee::Left() const {
    return std::accumulate(std::begin(taken), std::end(taken), 1.0f, std::minus());
}

void TrainFee::Take(Fault fault, float share) {
    // With 0.25 left, a share of 0.3 is cut to 0.15. At the least share nothing is taken and no
    // reason is told.
    share = std::min(share, Left() - Least);
    if (share <= 0) return;
    taken[fault] += share;
    Tell(Loss(fault));
    told = Tells;
}

// With its plate, which goes when there is nothing to tell.
void TrainFee::Tell(const std::string& words) {
    if (!reasonText) return;
    reasonText->Owner().Parent()->SetActive(!words.empty());
    reasonText->Set(words);
}

std::string TrainFee::Loss(Fault fault) const {
    return TX::F(Reasons[fault], HalfEven<int>(taken[fault] * 100));
}

std::string TrainFee::Losses() const {
    std::string all;
    for (int fault = 0; fault < Faults; ++fault) {
        // Less than half a percent would read as 0%, so it is left out.
        if (taken[fault] >= 0.005f) all += (all.empty() ? "" : "\n") + Loss(Fault(fault));
    }
    return all;
}

int TrainFee::Paid(int fee) const {
    constexpr int Step = 500;
    // Rounded to steps of 500: 12300 with 0.7 left is 8610, which pays 8500.
    return HalfEven<int>(float(fee) * Left() / Step) * Step;
}

void TrainFee::ShowFee() {
    if (amountText)
        amountText->Set(NumberText(Paid(Preferences::GetInt("Route_PotentialIncome")), "N0"));
}
