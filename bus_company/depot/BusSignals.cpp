#include "bus_company/depot/BusSignals.h"

#include "bus_company/bodywork/CorvaUnderglowNight.h"
#include "bus_company/bodywork/TruckLED.h"
#include "engine/base/Clock.h"
#include "places/light/CarWashLighting.h"

#include <map>

namespace {

constexpr double BlinksPerSecond = 1.5;
constexpr float LitShare = 0.55f;
constexpr float LooksAhead = 14, StartsAt = 14, GoesOnAt = 6;  // metres, and degrees of the turn
constexpr float BrakePower = 2.8f, ReversePower = 3.5f;
constexpr double LitAfterService = 15;  // seconds: the driver is still aboard
constexpr double BrakesAtLeast = 0.3;   // seconds, or they would flicker behind another bus

// The same surface in its own colour, shining. All buses share these copies.
Ref<Material> Lit(const Ref<Material>& source, float power) {
    static std::map<std::pair<Ref<Material>, float>, Ref<Material>> copies;
    if (!source) return nullptr;
    Ref<Material>& copy = copies[{source, power}];
    if (!copy) {
        copy = source->Copy(source->Name() + "_On");
        copy->Set("_EmissionColor", Colour{power, power, power, power});
    }
    return copy;
}

}  // namespace

void BusSignals::Lamps::Add(MeshRenderer& lamp) {
    lamps.push_back({lamp, {lamp.Materials().begin(), lamp.Materials().end()}});
}

void BusSignals::Lamps::Light(bool on, float power) {
    if (std::exchange(lit, on) == on) return;
    for (const Lamp& lamp : lamps) {
        std::vector<Ref<Material>> materials = lamp.own;
        if (on) {
            for (Ref<Material>& each : materials)
                each = Lit(each, power);
        }
        if (lamp.renderer) lamp.renderer->SetMaterials(std::move(materials));
    }
}

void BusSignals::OnCreate() {
    for (MeshRenderer* renderer : Owner().AllBelow<MeshRenderer>(Find::All)) {
        const std::string& name = renderer->Owner().name;
        if (name == "RearLamp") brake.Add(*renderer);
        if (name == "ReverseLamp") reverse.Add(*renderer);
    }
    blinkers = Owner().GetOrAdd<CorvaSeinSeq>();
    lights = Get<CarLights>();
    beams = Owner().Child("TC_FakeLamps");
}

// Also while it waits for its passengers, at a platform or in its own place.
bool BusSignals::InService(const Mover& bus) {
    return bus.Driving() || bus.atPlatform || (bus.bus && bus.bus->Moving());
}

void BusSignals::Show(const Mover& bus) {
    ShowBlinkers(bus);
    ShowBrakes(bus);
    const bool now = !InService(bus);
    if (parked == now) return;
    parked = now;
    CorvaUnderglowNight::SetParked(Owner(), now);
    TruckLED::SetParked(Owner(), now);
}

// It blinks until the bend is nearly over, but a gentle bend alone is no turn.
BusSignals::Side BusSignals::BlinkingSide(const Mover& bus, Side now) {
    if (!bus.Driving()) return bus.atPlatform ? Side::Both : Side::None;
    const Leg& leg = bus.legs[0];
    if (bus.Backwards()) return Side::Both;
    const float end = std::min(leg.Length(), leg.s + LooksAhead);
    const float3 here = leg.At(leg.s + 0.6f) - leg.At(leg.s - 0.6f),
                 there = leg.At(end) - leg.At(std::max(0.0f, end - 1.2f));
    const bool straight = Flat(here) < 0.01f || Flat(there) < 0.01f;
    const float turn = (straight ? 0 : SignedAngle(here, there, {0, 1, 0})) + bus.steering * 0.6f;
    if (std::abs(turn) > StartsAt) return turn > 0 ? Side::Right : Side::Left;
    const bool turning = now == Side::Left || now == Side::Right;
    return turning && std::abs(turn) > GoesOnAt ? now : Side::None;
}

void BusSignals::ShowBlinkers(const Mover& bus) {
    side = BlinkingSide(bus, side);
    // All buses blink in step.
    const auto cycle = float(std::fmod(Clock::Time() * BlinksPerSecond, 1.0));
    blinkers->Show(side, cycle, cycle < LitShare);
}

void BusSignals::ShowBrakes(const Mover& bus) {
    const bool slower = bus.speed < lastSpeed - 0.005f || bus.speed < 0.15f;
    lastSpeed = bus.speed;
    if (slower) brakesUntil = Clock::Time() + BrakesAtLeast;
    const bool brakes = bus.Driving() && Clock::Time() < brakesUntil;
    const bool backwards = bus.Backwards();
    const bool dark = CarWashLighting::Night;
    if (InService(bus)) servedAt = Clock::Time();
    if (beams) beams->SetActive(dark && Clock::Time() < servedAt + LitAfterService);
    if (brakes == braking && backwards == reversing && dark == night) return;

    // First all as they are by day or night, then what shines beyond that.
    braking = brakes, reversing = backwards, night = dark;
    brake.Light(false, BrakePower);
    reverse.Light(false, ReversePower);
    if (lights) lights->Set(night);
    brake.Light(braking, BrakePower);
    reverse.Light(reversing, ReversePower);
}
