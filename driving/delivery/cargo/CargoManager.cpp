/*
 * Takes one delivery from the stored job to its pay. OnStart reads the job and starts Begin, which
 * waits for the vehicle and then either sends it to the pickup or puts the cargo on at once. From
 * there OnFrame runs the clock, the odometer and the wait at the pickup, while knocks to the
 * vehicle or its trailer wear down Condition. At the destination TryUnload is polled until the
 * pieces are off, and FinishDelivery turns time and Condition into the pay. The flags loading,
 * IsLoaded, unloading and finished decide which of these steps may act.
 */
#include "driving/delivery/cargo/CargoManager.h"

#include "app/analytics/GameAnalytics.h"
#include "app/sound/SoundManager.h"
#include "driving/delivery/JobManager.h"
#include "driving/delivery/cargo/DeliveryReport.h"
#include "driving/delivery/way/GPSManager.h"
#include "driving/delivery/way/JourneyRouteUI.h"
#include "engine/base/Clock.h"
#include "engine/base/Percent.h"
#include "engine/base/Preferences.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Trailer.h"

namespace {

// Tells the cargo what its vehicle runs into. A trailer has its own.
class CargoImpact : public Component {
public:
    Ref<CargoManager> manager;
    // The player's vehicle, also when this sits on the trailer, so that both halves know each
    // other as their own.
    Ref<Object> truck;

    // What only scrapes along does no harm, however fast that is.
    void OnContact(const Contact& contact) override {
        if (contact.when != Contact::Begins || !manager || IsOwn(contact.other.Get())) return;
        // Only the part of the velocity along the contact's normal counts, and its sign does not
        // matter.
        manager->OnImpact(std::abs(glm::dot(contact.velocity, contact.normal)));
    }

private:
    // Truck and trailer knock against each other as they drive, and that must not cost condition.
    // A contact without a collider counts as foreign, so it can do harm.
    bool IsOwn(const Collider* other) const {
        if (!other) return false;
        const auto* trailer = other->Whole().Get<Trailer>();
        const Vehicle* pulls = trailer ? trailer->Truck() : nullptr;
        return truck == other->Whole() || (pulls && truck == pulls->Owner());
    }
};

int Percent(float share) {
    return HalfEven<int>(share * 100);
}

// Drops the sign, so 75 seconds late reads 01:15 here and UpdateUI puts the minus in front.
std::string ClockText(float seconds) {
    const int whole = int(std::abs(seconds));
    return NumberText(whole / 60, "00") + ":" + NumberText(whole % 60, "00");
}

}  // namespace

float CargoManager::CargoWeight() const {
    return WeightOf(CargoKinds[CargoIndex], Overload, load ? load->room : CargoRoom{});
}

// ---- Fetching it ----

void CargoManager::ReadJob() {
    // The index goes straight into CargoKinds, so a stored value outside the table is pulled to
    // its nearest end.
    CargoIndex = std::clamp(
        Preferences::GetInt("Job_CargoIndex"), 0, int(std::size(CargoKinds)) - 1);
    baseReward = Preferences::GetInt("Route_PotentialIncome");
    // Below 0 there is no such destination, and whoever uses the index tests for that first.
    deliveryIndex = Preferences::GetInt("Route_FinishIndex", -1);
    pickupIndex = Preferences::GetInt("Job_PickupIndex", -1);
    timeLimit = timeLeft = Preferences::GetFloat("Job_TimeLimit");
    Fragile = Preferences::GetInt("Job_Fragile") == 1;
    Urgent = Preferences::GetInt("Job_Urgent") == 1;
    Overload = Preferences::GetInt("Job_Overload") == 1;
    pickupName = Preferences::GetText("Job_PickupName");
    deliveryName = Preferences::GetText("Route_FinishCity");
}

void CargoManager::OnStart() {
    ReadJob();
    Start(Begin());
}

Routine CargoManager::Begin() {
    constexpr double LongestWait = 10;
    job = FindOne<JobManager>();
    const double begun = Clock::Time();
    // The vehicle may appear some frames later than this. Without one after ten seconds the
    // routine ends, and OnFrame does nothing as long as player is empty.
    do {
        co_await NextFrame();
        gps = GPSManager::Instance;
        player = gps && gps->Player ? gps->Player : Ref(FirstTagged("Player"));
    } while (!player && Clock::Time() - begun < LongestWait);
    if (!player) co_return;
    lastPos = player->Position();
    load = player->GetOrAdd<CargoLoad>();
    ListenToImpacts(*player);
    for (const Trailer* trailer : FindAll<Trailer>()) {
        if (trailer->Truck() && &trailer->Truck()->Owner() == player.Get())
            ListenToImpacts(trailer->Owner());
    }
    co_await Seconds(0.3f);

    Object* pickup = gps && pickupIndex >= 0 ? gps->GetDestination(pickupIndex) : nullptr;
    // With a loadRadius of 9 the trip to the pickup is skipped within 18 metres of it, and also
    // when there is no pickup to be found.
    if (pickup && glm::distance(player->Position(), pickup->Position()) > 2 * loadRadius) {
        BeginPickupPhase(*pickup);
    } else {
        load->PutOn(CargoIndex, Overload);
        IsLoaded = true;
        timerRunning = timeLimit > 0;
    }
    UpdateUI();
}

void CargoManager::ListenToImpacts(Object& body) {
    // One listener for each body, so calling this again for the same one just sets it anew.
    auto& impact = body.GetOrAdd<CargoImpact>();
    impact.manager = this;
    impact.truck = player;
}

void CargoManager::BeginPickupPhase(Object& pickup) {
    gps->SetDestination(pickupIndex);
    timerRunning = timeLimit > 0;
    if (!job) return;
    job->phaseTargetIndex = pickupIndex;
    job->SetNextText(TX::T("Pickup") + ": " + pickupName);
    job->RefreshGPSRoute();
    if (job->journeyRouteUI) job->journeyRouteUI->SetCurrentStation(-1);
    pickupMarker = job->Mark(pickup.Position());
}

// Rolling off the mark takes the waiting back, but not all at once.
void CargoManager::WatchPickup(float dt) {
    const Object* pickup = gps ? gps->GetDestination(pickupIndex) : nullptr;
    if (IsLoaded || loading || !pickup) return;
    const bool waits = glm::distance(player->Position(), pickup->Position()) <= loadRadius &&
                       PlayerSpeed() <= maxLoadSpeed;
    // After 0.6 s of standing, 0.1 s of rolling leaves 0.4 s.
    loadProgress = waits ? loadProgress + dt : std::max(0.0f, loadProgress - 2 * dt);
    // With the default values 0.8 s of standing is enough, the smaller of the two.
    if (!waits || loadProgress < std::min(settleSeconds, loadSeconds)) return;
    loadProgress = 0;
    if (pickupMarker) pickupMarker->Destroy();
    Start(Load());
}

Routine CargoManager::Load() {
    // Set before the first wait, since it keeps WatchPickup from starting a second load and
    // OnImpact from doing harm meanwhile.
    loading = true;
    co_await load->Load(CargoIndex, Overload);
    loading = false;
    AfterLoaded();
}

void CargoManager::AfterLoaded() {
    IsLoaded = true;
    SoundManager::playClick();
    if (gps && deliveryIndex >= 0) gps->SetDestination(deliveryIndex);
    if (!job) return;
    job->phaseTargetIndex = -1;
    job->SetNextText(deliveryName);
    job->RefreshGPSRoute();
    if (job->journeyRouteUI) job->journeyRouteUI->SetCurrentStation(0);
}

// ---- Carrying it ----

float CargoManager::PlayerSpeed() const {
    const auto* body = player ? player->Get<RigidBody>() : nullptr;
    return body ? glm::length(body->Velocity()) : 0;
}

void CargoManager::OnFrame(float dt) {
    constexpr float Leap = 10;  // metres in a frame: it was towed
    if (!player || finished) return;
    if (timerRunning) timeLeft -= dt;
    jobTime += dt;
    const float3 place = player->Position();
    const float moved = std::hypot(place.x - lastPos.x, place.z - lastPos.z);
    // Only the way over the ground counts, not the height. lastPos moves on even after a leap, or
    // the next frame would measure the same leap again.
    if (moved < Leap) odometer += moved;
    lastPos = place;
    WatchPickup(dt);
    UpdateUI();
}

void CargoManager::OnImpact(float speed) {
    constexpr double Apart = 0.4;  // seconds; one crash is many knocks
    if (!IsLoaded || finished || IsBusy() || speed < minImpact) return;
    // Neither a soft hit nor a knock inside the pause renews lastHitTime, so a long crash can cost
    // again every 0.4 s. Below 0 there has been no hit yet.
    if (lastHitTime >= 0 && Clock::Time() - lastHitTime < Apart) return;
    lastHitTime = Clock::Time();
    // At 13 m/s this is (13 - 3) * 1.5 / 100 = 0.15 of the condition; fragile cargo loses 0.375,
    // and fragile cargo in an overload 0.525.
    const float loss = (speed - minImpact) * damagePerSpeed / 100 *
                       (Fragile ? fragileDamageMultiplier : 1) *
                       (Overload ? overloadDamageMultiplier : 1);
    Condition = std::clamp(Condition - loss, minCondition, 1.0f);
    UpdateUI();
}

// ---- Bringing it ----

bool CargoManager::TryUnload() {
    if (unloadDone) return true;
    if (unloading || finished) return false;
    // Each call adds a whole frame's time, so it must be asked once a frame. Unlike at the pickup,
    // moving too fast here loses all the waiting at once. The counter is free for this, as
    // WatchPickup leaves it alone once the cargo is loaded.
    loadProgress = PlayerSpeed() > maxLoadSpeed ? 0 : loadProgress + Clock::FrameTime();
    if (loadProgress >= settleSeconds) {
        loadProgress = 0;
        Start(Unload());
    }
    return false;
}

Routine CargoManager::Unload() {
    // The clock stops before the pieces come off, so the time this takes cannot make the delivery
    // late.
    timerRunning = false;
    unloading = true;
    co_await load->Unload();
    unloading = false;
    unloadDone = true;
}

// ---- What it pays ----

float CargoManager::TimeFactor() const {
    if (timeLimit <= 0) return 1;
    if (timeLeft >= 0) return 1 + onTimeBonus;
    // Being 45 s late gives floor(4.5) = 4 steps and a factor of 0.92. If 40 s are forgiven, 5
    // remain, which is no full step: the factor is 1, without the bonus. From 200 s on it stays at
    // 0.6.
    const float counted = std::max(0.0f, -timeLeft - LateGrace);
    return 1 - std::min(maxLatePenalty, latePenaltyPer10s * std::floor(counted / 10));
}

bool CargoManager::CutToTheLimit() const {
    return TimeFactor() <= 1 - maxLatePenalty;
}

int CargoManager::CurrentReward() const {
    constexpr int Step = 500;
    // In time and undamaged, a fee of 243,000 gives 291,600, which is 583.2 steps and so pays
    // 291,500.
    const float pay = TimeFactor() * std::max(minCondition, Condition) * float(baseReward);
    return HalfEven<int>(pay / Step) * Step;
}

int CargoManager::FinishDelivery(int reward) {
    // Must come before CurrentReward, which works from this fee.
    baseReward = reward;
    timerRunning = false;
    const int pay = CurrentReward();
    const bool timeCounts = TimeFactor() != 1;
    finished = true;
    if (cargoInfoText) cargoInfoText->Owner().Parent()->SetActive(false);
    GameAnalytics::ItemUnlock(
        "delivery", CargoName(), "condition_" + std::to_string(Percent(Condition)), pay);

    // What was rounded off belongs to whatever has changed the fee.
    const int damage = timeCounts ? HalfEven<int>(
                                        (1 - std::max(minCondition, Condition)) * float(baseReward))
                                  : baseReward - pay;
    // The three lines of the bill add up to the total. For a fee of 243,000, a condition of 0.85
    // and a time factor of 0.92, the pay is 190,000 and the damage 36,450, which leaves -16,550
    // for the time.
    const DeliveryReport::Data data{.pickup = pickupName,
        .delivery = deliveryName,
        .cargo = TX::T(CargoName()),
        .weightKg = HalfEven<int>(CargoWeight()),
        .fragile = Fragile,
        .urgent = Urgent,
        .overload = Overload,
        .onTime = timeLimit <= 0 || timeLeft >= 0,
        .distanceM = odometer,
        .timeUsed = timeLimit > 0 ? timeLimit - timeLeft : jobTime,
        .timeLimit = timeLimit,
        .condition = Condition,
        .baseFee = baseReward,
        .damage = damage,
        .timeAdjust = pay + damage - baseReward,
        .total = pay};
    if (job && job->FinishPanel) Owner().GetOrAdd<DeliveryReport>().Show(data, *job->FinishPanel);
    return pay;
}

// ---- What the player reads ----

void CargoManager::UpdateUI() {
    constexpr Colour Late{1, 0.35f, 0.3f, 1}, Soon{1, 0.77f, 0, 1}, InTime{1, 1, 1, 1},
        Bonus{0.4f, 0.85f, 0.5f, 1};
    // The fee as the board has told it, and what time and damage make of it.
    const int more = CurrentReward() - baseReward;
    if (potentialIncomeText) potentialIncomeText->Set(NumberText(baseReward, "N0"));
    if (changeText) {
        changeText->Set(more == 0 ? "" : (more > 0 ? "+" : "") + NumberText(more, "N0"));
        changeText->SetColor(more < 0 ? Late : Bonus);
    }
    if (!cargoInfoText) return;
    std::string line = StatusLine();
    if (timeLimit > 0) {
        line += (timeLeft < 0 ? "   |   -" : "   |   ") + ClockText(timeLeft);
        cargoInfoText->SetColor(timeLeft < 0 ? Late : timeLeft < 30 ? Soon : InTime);
    }
    cargoInfoText->Set(line);
}

// Nearer than that he sees the mark, and hears what to do there.
bool CargoManager::NearMark() const {
    constexpr float Near = 30;
    // Needs a player, which holds because UpdateUI is first called once Begin has found one.
    const Object* mark = gps ? gps->GetDestination(IsLoaded ? deliveryIndex : pickupIndex)
                             : nullptr;
    return mark && glm::distance(player->Position(), mark->Position()) < Near;
}

std::string CargoManager::StatusLine() const {
    const auto done = [this] {
        return " " + std::to_string(load->animDone) + "/" + std::to_string(load->animTotal);
    };
    // These two come first, because IsLoaded stays true during the unloading and would hide its
    // count.
    if (loading) return TX::T("Loading cargo...") + done();
    if (unloading) return TX::T("Unloading cargo...") + done();
    if (IsLoaded && NearMark()) return TX::T("Stop on the mark to unload");
    if (IsLoaded) {
        return TX::T(CargoName()) + "  " + std::to_string(HalfEven(CargoWeight())) + " kg" +
               (Overload ? " (" + TX::T("OVERLOAD") + ")" : "") +
               (Fragile ? " (" + TX::T("Fragile") + ")" : "") + "  " +
               PercentText(Percent(Condition));
    }
    // A moment's slow rolling past the mark should not make the text flicker.
    constexpr float Noticed = 0.05f;
    if (loadProgress > Noticed) return TX::T("Loading cargo...");
    if (NearMark()) return TX::T("Stop on the mark to load");
    return TX::T("Drive to pickup") + ": " + pickupName;
}
