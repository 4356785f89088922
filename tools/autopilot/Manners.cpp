#include "tools/autopilot/Manners.h"

#include "driving/town/hours/DayNightManager.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/objects/World.h"
#include "tools/autopilot/DemoAutoDriver.h"
#include "vehicles/driving/VehicleLamp.h"

namespace {

float NextHorn() {
    return Random::Float(8, 20);
}
float NextFlash() {
    return Random::Float(18, 35);
}

}  // namespace

Manners::Manners(DemoAutoDriver& driver)
    : driver(driver), nightBegins(17.5f - Random::Float(0, 0.25f)),
      nightEnds(5.5f + Random::Float(0.25f, 0.5f)) {}

void Manners::Begin() {
    lamp = driver.Get<VehicleLamp>();
    nextHorn = NextHorn();
    nextFlash = NextFlash();
    sinceHorn = sinceFlash = 0;
    turnNode = -1;
    signal = 0;
    Hazard(false);
    SwitchLamps(true);
}

void Manners::End() {
    EndFlash();
    Hazard(false);
    Signal(0);
}

void Manners::Go(float dt) {
    if (!lamp) return;
    SwitchLamps(false);
    Honk(dt);
    Flash(dt);
}

void Manners::SwitchLamps(bool anyhow) {
    if (!clock) clock = FindOne<DayNightManager>();
    if (!lamp || !clock) return;
    const float hour = clock->timeSlider;
    const bool dark = hour >= nightBegins || hour < nightEnds;
    if (dark == lit && !anyhow) return;  // the player may have switched them since
    lit = dark;
    if (lamp->isLampOn != dark) lamp->TombolLampu();
    const auto text = [](float hours) { return NumberText(hours, "00.00"); };
    driver.Say(std::string("Head Lamp ") + (dark ? "ON" : "OFF") + " | Time: " + text(hour) +
               " | Schedule: " + text(nightBegins) + " - " + text(nightEnds));
}

void Manners::Honk(float dt) {
    if (driver.route.arrived || (sinceHorn += dt) < nextHorn) return;
    lamp->TombolBel();
    sinceHorn = 0;
    nextHorn = NextHorn();
    driver.Say("Random Bell");
}

// Twice in a row.
void Manners::Flash(float dt) {
    constexpr float Lit = 0.16f, Gap = 0.14f;
    if (driver.route.arrived || driver.recovery.Runs() || driver.controls.throttle < -0.05f) {
        if (flash) EndFlash();
        return;
    }
    sinceFlash += dt;
    if (sinceFlash < (flash == 0 ? nextFlash : flash == 2 ? Gap : Lit)) return;
    if (flash == 3) return EndFlash();
    ++flash;
    sinceFlash = 0;
    lamp->SetHighBeam(flash != 2);
}

void Manners::EndFlash() {
    if (lamp) lamp->SetHighBeam(false);
    flash = 0;
    sinceFlash = 0;
    nextFlash = NextFlash();
}

// ---- Where it turns ----

void Manners::SignalTurns(float dt) {
    constexpr float Nearest = 45, Farthest = 70, PerKmh = 0.55f, LeastTurn = 18;
    constexpr float Straight = 7, LeastSeconds = 0.75f;
    using State = Overtaking::OvertakeState;
    const State state = driver.overtaking.overtakeState;
    const int out = driver.overtaking.Side();
    if (state != State::None)
        return Signal(state == State::ChangeOut ? out : state == State::Returning ? -out : 0);

    const Route& route = driver.route;
    if (route.Nodes() < 3) {
        turnNode = -1;
        return Signal(0);
    }
    if (turnNode < 0) {
        float away = 0;
        float3 from = driver.Place();
        const float reach = std::clamp(Nearest + PerKmh * driver.Kmh(), Nearest, Farthest);
        for (int node = route.Leg() + 1; node < route.Nodes() - 1; ++node) {
            away += glm::distance(from, route.Point(node));
            from = route.Point(node);
            if (away > reach) break;
            const float turn = route.Turn(node);
            if (std::abs(turn) < LeastTurn) continue;
            turnNode = node;
            signalled = 0;
            return Signal(turn > 0 ? 1 : -1);
        }
        return Signal(0);
    }
    signalled += dt;
    if (turnNode < route.Nodes() - 1) {
        const float3 on = route.Point(turnNode + 1) - route.Point(turnNode);
        const float turn = SignedAngle(driver.Owner().Forward(), on, {0, 1, 0});
        if (route.Leg() < turnNode || std::abs(turn) > Straight || signalled < LeastSeconds) return;
    }
    turnNode = -1;
    Signal(0);
}

void Manners::Signal(int side) {
    if (!lamp || side == signal) return;
    if (side < 0 || (side == 0 && lamp->isKiri)) {
        if (side == 0 || !lamp->isKiri) lamp->TombolSignalLeft();
    } else if (side > 0 || lamp->isKanan) {
        if (side == 0 || !lamp->isKanan) lamp->TombolSignalRight();
    }
    signal = side;
}

void Manners::Hazard(bool on) {
    if (lamp && lamp->isHazard != on) lamp->TombolHazard();
}
