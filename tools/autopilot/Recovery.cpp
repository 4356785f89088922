#include "tools/autopilot/Recovery.h"

#include "content/trucks/DrivenTruck.h"
#include "driving/delivery/way/GPSManager.h"
#include "driving/town/streets/Flat.h"
#include "driving/town/traffic/CarAIController.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/physics/Physics.h"
#include "places/Layers.h"
#include "tools/autopilot/DemoAutoDriver.h"

namespace {

constexpr int MostAttempts = 3;
constexpr float Cooldown = 1.5f;
constexpr float StuckThrottle = 0.7f, CollisionThrottle = 0.55f, ForwardThrottle = 0.45f;

}  // namespace

void Recovery::Enter(RecoveryState next) {
    looked = 0;
    recoveryState = next;
    timer = 0;
}

void Recovery::Reset() {
    Enter(RecoveryState::None);
    smart = stands = makesRoom = false;
    cooldown = stuck = hardStuck = standoff = waits = 0;
    attempts = 0;
}

void Recovery::CoolDown(float dt) {
    cooldown = std::max(cooldown - dt, 0.0f);
}

// ---- How it begins ----

bool Recovery::CountAttempt() {
    stands = true;
    if (++attempts < MostAttempts) {
        driver.Say("Recovery attempt " + std::to_string(attempts) + "/3");
        hardStuck = std::max(hardStuck, 0.001f);
        return true;
    }
    TeleportToNearestNode();
    return false;
}

void Recovery::StartAtObstacle() {
    smart = true;
    if (!CountAttempt()) return;
    if (!driver.route.ready) driver.BuildRoute();
    const float back = BackwardsSteer();
    steer = std::abs(back) < 0.05f ? FreeSide() : back;
    Enter(RecoveryState::Reverse);
    driver.controls = {.steer = steer, .throttle = -StuckThrottle};
    driver.Say("START obstacle -> SMART NODE REVERSE | Steer = " + NumberText(steer, "0.00"));
}

void Recovery::BackOut() {
    smart = stands = true;
    Enter(RecoveryState::Reverse);
}

void Recovery::StartAtBuilding() {
    smart = false;
    if (Runs() || cooldown > 0 || !CountAttempt()) return;
    const float now = driver.controls.steer;
    const float side = FreeSide() >= 0 ? 1 : -1;
    steer = NotAsBefore(std::abs(now) > 0.15f ? -std::copysign(1.0f, now) : side);
    Enter(RecoveryState::Brake);
    driver.controls = {.steer = now, .brake = 1};
    driver.Say("BUILDING STUCK | Reverse Full Steer = " + NumberText(steer, "0"));
}

// The same move again would end at the same wall.
float Recovery::NotAsBefore(float side) {
    constexpr float Near = 8;
    if (glm::distance(std::exchange(lastPlace, driver.Place()), driver.Place()) < Near &&
        side * lastSide > 0)
        side = -side;
    return lastSide = side;
}

// Two that touch may do so many times in a second, so only a new one counts. What it backs into
// ends the backing up.
void Recovery::OnContact(const Contact& contact) {
    if (contact.when != Contact::Begins || cooldown > 0 || !contact.other) return;
    const Object& whole = contact.other->Whole();
    if (Eyes::IsOwn(*driver.vehicleController, whole) ||
        (!whole.Get<CarAIController>() && contact.other->Owner().Layer() != Layers::Building))
        return;
    const float3 place = driver.Owner().ToLocal(contact.place);
    if (place.z < 0) {
        if (recoveryState == RecoveryState::Reverse) Enter(RecoveryState::Forward);
        return;
    }
    if (recoveryState == RecoveryState::Brake || recoveryState == RecoveryState::Reverse) return;
    const float sign = place.x > 0.25f ? 1 : place.x < -0.25f ? -1 : Random::Int(0, 1) ? 1 : -1;
    steer = NotAsBefore(0.7f * sign);
    stands = smart = false;
    hardStuck = std::max(hardStuck, 0.001f);
    Enter(RecoveryState::Brake);
    driver.Say("Collision Recovery");
}

void Recovery::WatchStuck(float dt) {
    constexpr float Standing = 1, BuildingWithin = 4.5f, BuildingSeconds = 1.2f, Seconds = 1.6f;
    const Obstacles& ahead = driver.eyes.ahead;
    const bool building = ahead.building <= BuildingWithin;
    const bool pushes = driver.controls.throttle > 0.18f && driver.controls.brake <= 0.1f;
    const bool counts = !driver.PlayerIntervenes() && !Runs() && cooldown == 0 &&
                        ahead.StopLine() == INFINITY && !driver.pace.following &&
                        driver.route.ready;
    stuck = counts && driver.Kmh() < Standing && (building || pushes) ? stuck + dt : 0;
    if (stuck < (building ? BuildingSeconds : Seconds)) return;
    stuck = 0;
    StartAtBuilding();
}

// Whoever looks at us from so near, and does not move, waits until we are out of his way.
void Recovery::WatchStandoff(float dt) {
    constexpr float Near = 9, Standing = 1, Seconds = 4;
    const Obstacles& ahead = driver.eyes.ahead;
    const Object* front = driver.eyes.frontVehicle.Get();
    const bool faces = front && ahead.vehicle < Near && ahead.vehicleSpeed < Standing &&
                       ahead.redLight == INFINITY && driver.Kmh() < Standing &&
                       glm::dot(front->Forward(), driver.Owner().Forward()) < 0.5f;
    standoff = faces && !driver.PlayerIntervenes() ? standoff + dt : 0;
    if (standoff < Seconds || cooldown > 0) return;
    standoff = 0;
    if (!CountAttempt()) return;
    smart = false;
    makesRoom = true;
    steer = 0;
    Enter(RecoveryState::Reverse);
    driver.Say("Makes room for " + front->name);
}

bool Recovery::LetsPass(float dt) {
    waits = std::max(waits - dt, 0.0f);
    return waits > 0;
}

void Recovery::WatchHardStuck(float dt) {
    constexpr float GoesAgain = 5, Longest = 10;
    const bool drives = driver.route.ready && !driver.PlayerIntervenes();
    if (!drives) hardStuck = 0;
    // Two may wait for each other for ever, but no red light lasts so long.
    constexpr float Patience = 90, GetsOn = 15;  // seconds, metres
    if (!drives || glm::distance(waitsAt, driver.Place()) > GetsOn) {
        waitsAt = driver.Place();
        waited = 0;
    } else if ((waited += dt) >= Patience && !Runs()) {
        waited = 0;
        return TeleportToNearestNode();
    }
    if (hardStuck == 0 || Runs()) return;
    if (driver.eyes.ahead.StopLine() < INFINITY || driver.pace.following) {
        hardStuck = 0;
    } else if (driver.Kmh() >= GoesAgain) {
        hardStuck = 0;
        attempts = 0;
    } else if ((hardStuck += dt) >= Longest) {
        TeleportToNearestNode();
    }
}

// ---- How it goes on ----

void Recovery::Go(float dt) {
    constexpr float BrakeSeconds = 0.35f, ReverseSeconds = 3.5f, ForwardSeconds = 1;
    Controls& controls = driver.controls;
    timer += dt;
    const auto ease = [dt](float& value, float target, float perSecond) {
        value = MoveTowards(value, target, perSecond * dt);
    };
    const auto next = [&](float seconds, RecoveryState state) {
        if (timer < seconds) return;
        Enter(state);
        controls.throttle = controls.brake = 0;
    };
    if (recoveryState == RecoveryState::Brake) {
        controls = {.steer = controls.steer, .brake = 1};
        ease(controls.steer, 0, 3.5f);
        next(BrakeSeconds, RecoveryState::Reverse);
    } else if (recoveryState == RecoveryState::Reverse) {
        // Nobody backs into a street without looking.
        constexpr float Beginning = 0.5f, LongestLook = 20;
        if (timer <= Beginning && looked < LongestLook &&
            !Eyes::StreetBehindFree(*driver.vehicleController)) {
            looked += dt;
            timer = 0;
            controls = {.steer = controls.steer, .brake = 1};
            return;
        }
        controls.brake = 0;
        constexpr float Fastest = 7;  // km/h
        const float pushes = stands ? StuckThrottle : CollisionThrottle;
        ease(controls.throttle, driver.Kmh() < Fastest ? -pushes : 0, 2.5f);
        const float back = smart ? BackwardsSteer() : steer;
        if (std::abs(back) > 0.03f) steer = back;
        ease(controls.steer, back, 2.4f);
        const bool blocked = Eyes::BackBlocked(*driver.vehicleController);
        next(blocked ? 0 : ReverseSeconds, RecoveryState::Forward);
        if (makesRoom && recoveryState == RecoveryState::Forward) {
            constexpr float Waits = 5;
            Enter(RecoveryState::None);
            makesRoom = stands = false;
            cooldown = Cooldown;
            waits = Waits;
        }
    } else {
        constexpr float Near = 5;
        const bool free = driver.eyes.ahead.vehicle > Near && driver.eyes.ahead.building > Near;
        controls.brake = free ? 0 : 1;
        ease(controls.throttle, free ? ForwardThrottle : 0, 1.5f);
        const Route& route = driver.route;
        const int aim = std::min(route.NearestLeg(driver.Place()) + 2, route.Nodes() - 1);
        const float aside = smart && aim > 0 ? driver.Owner().ToLocal(route.Point(aim)).x : 0;
        ease(controls.steer, std::clamp(aside * 0.18f, -0.65f, 0.65f), 3.5f);
        if (timer < ForwardSeconds) return;
        Enter(RecoveryState::None);
        smart = stands = false;
        cooldown = Cooldown;
        stuck = 0;
        controls = {};
        driver.BuildRoute();
        driver.Say("Recovery Finished");
    }
}

float Recovery::FreeSide() const {
    const Vehicle& vehicle = *driver.vehicleController;
    const bool left = Eyes::SideBlocked(vehicle, -1), right = Eyes::SideBlocked(vehicle, 1);
    if (left != right) return left ? 1 : -1;
    if (const float side = Eyes::AvoidBuildings(vehicle); side != 0) return side;
    if (driver.route.Nodes() > 1) {
        const float aside = driver.Owner().ToLocal(driver.Aim()).x;
        if (std::abs(aside) > 0.25f) return std::copysign(1.0f, aside);
    }
    return Random::Int(0, 1) ? 1 : -1;
}

// The wheels turn away from where it wants to look.
float Recovery::BackwardsSteer() const {
    const Route& route = driver.route;
    if (route.Nodes() < 2) return 0;
    const Object& own = driver.Owner();
    const int leg = route.NearestLeg(driver.Place()), last = route.Nodes() - 1;
    float3 to = route.Point(std::min(leg + 2, last)) - driver.Place();
    if (glm::length(Flat(to)) <= 0.5f) to = route.Point(std::min(leg + 1, last)) - driver.Place();
    if (glm::length(Flat(to)) <= 0.1f) return 0;
    const float3 along = Unit(float3(to.x, 0, to.z));
    const float angle = std::abs(SignedAngle(own.Forward(), along, {0, 1, 0}));
    const float back = -std::clamp(1.65f * glm::dot(own.Right(), along), -1.0f, 1.0f) *
                       (0.28f + 0.72f * Clamp01((angle - 4) / 41));
    const float side = back > 0 ? 1 : -1;
    const Vehicle& vehicle = *driver.vehicleController;
    if (std::abs(back) <= 0.05f || !Eyes::SideBlocked(vehicle, side)) return back;
    return Eyes::SideBlocked(vehicle, -side) ? 0 : -side * std::max(std::abs(back), 0.35f);
}

// ---- The last resort ----

void Recovery::TeleportToNearestNode() {
    constexpr float Up = 0.6f;
    if (Runs()) return driver.Say("Teleport ditunda - recovery masih berjalan");
    const GPSManager* gps = GPSManager::Instance.Get();
    const GPSNode* node = gps ? gps->GetNearestNode(driver.Place()) : nullptr;
    if (!node) return;
    float3 place = node->Owner().Position(), ahead = driver.Owner().Forward();
    const Route& route = driver.route;
    // In its own lane, and where nobody stands; else the next one would be stuck with it.
    constexpr float Room = 7;
    for (int leg = route.NearestLeg(place); leg + 1 < route.Nodes(); ++leg) {
        const float3 from = route.Point(leg), along = route.Point(leg + 1) - from;
        if (glm::length(Flat(along)) <= 0.1f) continue;
        ahead = Unit(float3(along.x, 0, along.z));
        place = from - RightOf(ahead) * driver.lane.home;
        if (Physics::Overlaps(Physics::Sphere{place, Room},
                {.layers = MaskOf(Layers::Traffic), .triggers = false})
                .empty())
            break;
    }
    driver.Say("HARD STUCK 10s -> TELEPORT TO NEAREST NODE");
    driver.Owner().Get<Vehicle>()->PutAt(place + float3(0, Up, 0), LookAlong(ahead));
    Reset();
    driver.pace.Forget();
    driver.controls = {};
    driver.BuildRoute();
}
