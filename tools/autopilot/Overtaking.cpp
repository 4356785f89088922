#include "tools/autopilot/Overtaking.h"

#include "driving/town/streets/Flat.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/physics/Physics.h"
#include "places/Layers.h"
#include "tools/autopilot/DemoAutoDriver.h"
#include "vehicles/driving/controls/TransmissionManager.h"

namespace {

constexpr float Ms = 1 / 3.6f;  // of a km/h
constexpr float LaneWidth = 4, LaneChangeSpeed = 1.8f;
constexpr float MostTurn = 20;  // degrees of a road that counts as straight
constexpr float OncomingSpeed = 18;
constexpr float HalfBox = 1.5f;

}  // namespace

void Overtaking::Say(const std::string& text) const {
    if (driver.showDebug) Log::Info("DemoAutoDriver OVERTAKE " + text);
}

int Overtaking::Side() const {
    return driver.isLHD ? -1 : 1;
}
float Overtaking::PassingLane() const {
    return driver.lane.home - std::copysign(LaneWidth, driver.lane.home);
}

bool Overtaking::ClosesIn() const {
    return overtakeState == State::Approach ||
           (overtakeState == State::ChangeOut && inState < preparation);
}

const Object* Overtaking::Hidden() const {
    constexpr float Out = 1.4f;
    const bool out = std::abs(driver.lane.offset - driver.lane.home) >= Out;
    const bool hides = (overtakeState == State::ChangeOut && out) ||
                       overtakeState == State::Passing ||
                       (overtakeState == State::Returning && !aborted);
    return hides ? target.Get() : nullptr;
}

void Overtaking::Enter(State next) {
    overtakeState = next;
    inState = 0;
}

void Overtaking::Reset() {
    EndRevs();
    if (overtakeState != State::None) driver.lane.target = driver.lane.home;
    Enter(State::None);
    target = nullptr;
    total = followed = 0;
    aborted = false;
    speedLimit = INFINITY;
}

void Overtaking::Finish(float wait) {
    Say(std::string(aborted ? "CANCELLED" : "DONE") + " in " + NumberText(total, "0.0") + " s");
    Reset();
    cooldown = wait;
    driver.manners.Signal(0);
}

void Overtaking::Abort(const std::string& why) {
    Say("ABORT: " + why + " | " + block);
    aborted = true;
    Enter(State::Returning);
}

void Overtaking::Go(float dt) {
    const Eyes& eyes = driver.eyes;
    cooldown = std::max(cooldown - dt, 0.0f);
    speedLimit = INFINITY;
    if (eyes.frontVehicle && dt > 0) {
        const float braking = (lastFrontSpeed - eyes.ahead.vehicleSpeed) / dt;
        frontBraking += (braking - frontBraking) * Clamp01(2 * dt);
    } else {
        frontBraking = 0;
    }
    lastFrontSpeed = eyes.ahead.vehicleSpeed;

    if (!driver.allowOvertake || !driver.route.ready || driver.PlayerIntervenes() ||
        driver.recovery.Runs() || driver.PullsTrailer()) {
        if (overtakeState != State::None) {
            Reset();
            driver.manners.Signal(0);
        }
        followed = 0;
        return;
    }
    if (overtakeState == State::None) return LookForChance(dt);
    inState += dt;
    total += dt;
    switch (overtakeState) {
    case State::Approach: return Approach();
    case State::ChangeOut: return ChangeOut();
    case State::Passing: return Pass();
    default: return Return();
    }
}

// ---- Before ----

void Overtaking::LookForChance(float dt) {
    constexpr float FollowSeconds = 0.8f, OwnSpeed = 25, FrontSpeed = 15, Faster = 8, Farthest = 50,
                    FrontBrakes = 6, LeastLeft = 100;
    const Obstacles& ahead = driver.eyes.ahead;
    const bool slow = driver.pace.following && !driver.pace.emergency && ahead.vehicle < Farthest &&
                      ahead.vehicleSpeed >= FrontSpeed &&
                      ahead.vehicleSpeed <= driver.TopKmh() - Faster;
    followed = slow ? followed + dt : 0;
    if (followed < FollowSeconds || driver.Kmh() < OwnSpeed || cooldown > 0 ||
        ahead.redLight < INFINITY || ahead.crosswalk < INFINITY || frontBraking >= FrontBrakes ||
        !Plan())
        return;
    const float3 place = driver.Place();
    target = driver.eyes.frontVehicle;
    if (driver.route.Left(place) < std::max(LeastLeft, straightNeeded + 30) ||
        !driver.route.Straight(place, straightNeeded, MostTurn) || !StartLaneClear()) {
        target = nullptr;
        return;
    }
    Enter(State::Approach);
    total = followed = 0;
    aborted = false;
    Say("START: " + target->name + " " + NumberText(ahead.vehicleSpeed, "0") + " km/h");
}

// How much road it takes; false if that is too much.
bool Overtaking::Plan() {
    constexpr float Gain = 55, VehicleLength = 6, RoomBehind = 7, MostClear = 450;
    const Obstacles& ahead = driver.eyes.ahead;
    const float speed = driver.Kmh() * Ms, front = ahead.vehicleSpeed * Ms;
    const float pass = std::max(std::min(driver.TopKmh(), ahead.vehicleSpeed + Gain) * Ms, speed);
    const float gap = ahead.vehicle < INFINITY ? std::min(ahead.vehicle, 0.3f * speed + 4 + 4) +
                                                     VehicleLength + RoomBehind
                                               : 33;
    const float seconds = gap / std::max(pass - front, 3.0f) + LaneWidth / LaneChangeSpeed;
    straightNeeded = std::max(70.0f, pass * seconds + 10);
    twoWay = driver.route.TwoWay();
    oncomingClear = twoWay ? (pass + OncomingSpeed) * seconds + 30 : 110;
    if (oncomingClear <= MostClear) return true;
    block = "two-way: need " + NumberText(oncomingClear, "0") + "m clear";
    return false;
}

std::string Overtaking::Unsafe() const {
    const Obstacles& ahead = driver.eyes.ahead;
    if (driver.pace.emergency) return "emergency brake";
    if (driver.controls.brake > 0.4f) return "braking " + NumberText(driver.controls.brake, "0.00");
    if (driver.eyes.frontVehicle && ahead.vehicleSpeed < 12)
        return "front too slow " + NumberText(ahead.vehicleSpeed, "0") + " km/h";
    return {};
}

void Overtaking::Approach() {
    constexpr float Longest = 6, CloseEnough = 6, Wait = 2;
    const Obstacles& ahead = driver.eyes.ahead;
    const auto cancel = [&](const std::string& why) {
        if (!why.empty()) Say("CANCEL" + why);
        aborted = true;
        Finish(Wait);
    };
    if (!target || driver.eyes.frontVehicle != target) return cancel({});
    block = Unsafe();
    if (ahead.redLight < INFINITY) block = "red light";
    if (ahead.crosswalk < INFINITY) block = "crosswalk";
    if (block.empty() && !driver.route.Straight(driver.Place(), straightNeeded, MostTurn))
        block = "road not straight";
    if (!block.empty() || !StartLaneClear()) return cancel(" while approaching | " + block);
    if (inState > Longest)
        return cancel(": could not close gap (" + NumberText(ahead.vehicle, "0") + " m)");
    if (ahead.vehicle > 0.3f * driver.Kmh() * Ms + 4 + CloseEnough) return;
    Say("READY: gap " + NumberText(ahead.vehicle, "0.0") + " m");
    Enter(State::ChangeOut);
    StartRevs();
}

// ---- Out and past ----

float Overtaking::OncomingWhileOut() const {
    constexpr float Meets = 4.5f;  // seconds
    return twoWay ? (driver.Kmh() * Ms + OncomingSpeed) * Meets : 60;
}

void Overtaking::ChangeOut() {
    constexpr float SlowestChange = 15, There = 0.3f, Wait = 3;
    if (!target) return Finish(2.5f);
    if (inState < preparation) {
        Rev();
        const std::string unsafe = Unsafe();
        if (unsafe.empty() && StartLaneClear()) return;
        Say("CANCEL before lane change" + (unsafe.empty() ? " | " + block : ": " + unsafe));
        aborted = true;
        return Finish(Wait);
    }
    EndRevs();
    if (driver.Kmh() < SlowestChange) return Abort("too slow to change lane");
    driver.lane.target = PassingLane();
    if (!Clear({PassingLane(), 8, 15, OncomingWhileOut()}))
        return Abort("lane blocked while changing");
    if (std::abs(driver.lane.offset - PassingLane()) < There) Enter(State::Passing);
}

// Below 0 once it lies behind.
float Overtaking::AlongTarget() const {
    const auto here = driver.route.Nearest(driver.Place());
    return target && here ? glm::dot(target->Position() - driver.Place(), here->ahead) : 0;
}

void Overtaking::Pass() {
    constexpr float Longest = 12, Straight = 40;
    if (!target) return Enter(State::Returning);
    driver.lane.target = PassingLane();
    if (total > Longest) return Abort("too long");
    if (!driver.route.Straight(driver.Place(), Straight, MostTurn)) return Abort("corner ahead");
    const float home = driver.lane.home, along = AlongTarget();
    const float ahead = 1.2f * driver.Kmh() * Ms + 12;
    if (Clear({PassingLane(), 0, 12, OncomingWhileOut()})) {
        if (along < -7 && Clear({home, 5, ahead, 0})) Enter(State::Returning);
        return;
    }
    const std::string oncoming = block;
    if (along >= -3 || !Clear({home, 4, 10, 0})) return Abort("oncoming / blocked");
    Say("EARLY MERGE | " + oncoming);
    Enter(State::Returning);
}

void Overtaking::Return() {
    constexpr float Alongside = 5, There = 0.25f, Longest = 22, DropsBack = 25;
    const float home = driver.lane.home;
    const bool beside = aborted && target && std::abs(AlongTarget()) < Alongside;
    const bool free = !beside && Clear(aborted ? Lane{home, 4, 8, 0}
                                               : Lane{home, 6, 1.2f * driver.Kmh() * Ms + 12, 0});
    driver.lane.target = free ? home : PassingLane();
    if (!free) {
        if (!aborted && !Clear({PassingLane(), 0, 10, OncomingWhileOut()})) {
            Say("ABORT: own lane full + passing lane blocked | " + block);
            aborted = true;
        }
        const auto* body = target ? target->Get<RigidBody>() : nullptr;
        const float speed = body ? glm::length(body->Velocity()) / Ms : 0;
        if (aborted) speedLimit = std::max(speed - DropsBack, 0.0f);
    }
    if (std::abs(driver.lane.offset - home) < There || total > Longest) Finish(2.5f);
}

// ---- Whether a lane is free ----

bool Overtaking::Clear(const Lane& lane) {
    const auto here = driver.route.Nearest(driver.Place());
    if (!here) return false;
    std::vector<const Object*> judged;
    const auto free = [&](float3 from, float3 along, float length, float covered) {
        const float3 middle = from + along * (length / 2) - RightOf(along) * lane.left;
        for (const Collider* each :
            Physics::Overlaps(Physics::Cuboid{middle + float3(0, 1, 0),
                                  {2 * HalfBox, 2 * HalfBox, length + 1}, LookAlong(along)},
                {.layers = MaskOf(Layers::Player, Layers::VehicleBody, Layers::Traffic),
                .triggers = false,
                .without = &driver.Owner()})) {
            const Object& whole = each->Whole();
            if (&whole == target.Get() || std::ranges::count(judged, &whole)) continue;
            judged.push_back(&whole);
            const float at = glm::dot(whole.Position() - from, along) + covered;
            const bool oncoming = glm::dot(Unit(float3(whole.Forward().x, 0, whole.Forward().z)),
                                      along) < -0.3f;
            if (oncoming ? at <= 1 || at >= lane.oncoming : at <= -lane.behind || at >= lane.ahead)
                continue;
            block = whole.name + (oncoming ? " oncoming " : " same-dir ") + NumberText(at, "0") +
                    "m";
            return false;
        }
        return true;
    };
    const float behind = std::max(lane.behind, 5.0f), reach = std::max(lane.ahead, lane.oncoming);
    if (!free(here->place - here->ahead * behind, here->ahead, behind, -behind)) return false;
    float covered = 0;
    float3 from = here->place;
    const Route& route = driver.route;
    for (int i = route.Leg() + 1; i < route.Points() && covered < reach; ++i) {
        const float3 to = route.Point(i), leg{to.x - from.x, 0, to.z - from.z};
        const float length = std::min(glm::length(leg), reach - covered);
        if (glm::length(leg) < 0.5f) continue;
        if (!free(from, Unit(leg), length, covered)) return false;
        covered += length;
        from = to;
    }
    return true;
}

// ---- The engine howls before it pulls out ----

void Overtaking::StartRevs() {
    constexpr float LeadIn = 0.25f, LeadOut = 0.2f;
    revThrottle = 0;
    preparation = 1;
    auto* gears = FindOne<TransmissionManager>();
    if (!driver.overtakeRev || !gears) return;
    revPattern.clear();
    float seconds = LeadIn;
    const int count = Random::Int(2, 3);
    for (int i = 0; i < count; ++i) {
        revPattern.push_back({Random::Float(0.28f, 0.45f),
            i + 1 < count ? Random::Float(0.18f, 0.35f) : 0, Random::Float(0.85f, 1)});
        seconds += revPattern.back().seconds + revPattern.back().pause;
    }
    preparation = std::max(1.0f, seconds + LeadOut);
    gears->TombolTransmissionN();
    driver.cab.reverse = false;
    inNeutral = revs = true;
    Say("REV x" + std::to_string(count) + " | " + NumberText(preparation, "0.0") + " s");
}

void Overtaking::Rev() {
    revThrottle = 0;
    float begin = 0.25f;
    for (const RevPart& part : revPattern) {
        if (inState >= begin && inState < begin + part.seconds) revThrottle = part.throttle;
        begin += part.seconds + part.pause;
    }
}

void Overtaking::EndRevs() {
    revs = false;
    revThrottle = 0;
    if (!std::exchange(inNeutral, false)) return;
    if (auto* gears = FindOne<TransmissionManager>()) gears->TombolTransmissionD();
}
