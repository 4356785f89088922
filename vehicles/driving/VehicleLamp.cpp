#include "vehicles/driving/VehicleLamp.h"

#include "engine/device/Input.h"
#include "vehicles/driving/VehicleInput.h"

namespace {

constexpr float BlinkSeconds = 0.35f;  // lit, and as long dark
constexpr float EasePerSecond = 10;

// How much its own colour a lamp shines.
constexpr float HeadGlow = 1.3f, HighBeamGlow = 5, RearGlow = 1.4f, BrakeGlow = 2, ReverseGlow = 2,
                SignalGlow = 3;
constexpr float Lumens = 300;  // for one unit of the powers below
constexpr float HeadPower = 300, HighBeamPower = 600, RoofPower = 3'500, RearPower = 30,
                ReversePower = 10;

bool Has(const std::string& name, std::string_view part) {
    return name.find(part) != std::string::npos;
}

}  // namespace

void VehicleLamp::OnStart() {
    for (MeshRenderer* each : Owner().AllBelow<MeshRenderer>(Find::All)) {
        const std::string& name = each->Owner().name;
        if (Has(name, "TurnSignalLeft") || name.starts_with("SignalLeft")) {
            leftSignals.push_back(each);
        } else if (Has(name, "TurnSignalRight") || name.starts_with("SignalRight")) {
            rightSignals.push_back(each);
        } else if (Has(name, "HeadLamp")) {
            headLamps.push_back(each);
        } else if (Has(name, "RearLamp")) {  // serves for braking, too
            rearLamps.push_back(each);
            brakeLamps.push_back(each);
        } else if (Has(name, "BrakeLamp")) {
            brakeLamps.push_back(each);
        } else if (Has(name, "ReverseLamp")) {
            reverseLamps.push_back(each);
        } else {
            continue;
        }
        // Night alone lights none of them.
        each->Override("_GlowShare", float4(0));
        Shine({each}, 0);
    }
}

void VehicleLamp::OnFrame(float dt) {
    // A tail lamp is drawn towards both: braking stands out from the paler glow of driving.
    Ease(headLamps, isHighBeam ? HighBeamGlow : isLampOn ? HeadGlow : 0, dt);
    Ease(rearLamps, isBraking ? BrakeGlow : isLampOn ? RearGlow : 0, dt);
    Ease(reverseLamps, isReversing ? ReverseGlow : 0, dt);
    Ease(brakeLamps, isBraking ? BrakeGlow : 0, dt);

    Switch(headLight, isLampOn || isHighBeam,
        headLightMultiplier * (isHighBeam ? HighBeamPower : HeadPower));
    Switch(roofLight, isLampOn || isHighBeam, RoofPower);
    Switch(rearLight, isLampOn || isBraking, isLampOn && isBraking ? 2 * RearPower : RearPower);
    Switch(reverseLight, isReversing, ReversePower);

    Blink(dt);
    FollowPedals();
    const auto* input = Get<VehicleInput>();
    const bool driven = input && input->Enabled();
    if (driven) ReadKeys();
    HoldKeys(driven);
}

// While the world stands still, for a photo, they light up at once.
void VehicleLamp::Ease(const Lamps& lamps, float glow, float dt) {
    const float share = dt > 0 ? std::min(EasePerSecond * dt, 1.0f) : 1;
    for (const Ref<MeshRenderer>& lamp : lamps) {
        const float now = lamp ? lamp->Overridden("_EmissionColor").value_or(float4(0)).x : glow;
        if (now != glow)
            Shine({lamp}, std::abs(now - glow) < 0.01f ? glow : Blend(now, glow, share));
    }
}

void VehicleLamp::Shine(const Lamps& lamps, float glow) {
    for (const Ref<MeshRenderer>& lamp : lamps) {
        if (lamp) lamp->Override("_EmissionColor", float4(glow));
    }
}

void VehicleLamp::Switch(const Ref<Light>& light, bool on, float power) {
    if (!light) return;
    light->SetEnabled(on);
    light->intensity = power * Lumens;
}

void VehicleLamp::ReadKeys() {
    if (Input::Down(Key::H)) TombolBel();
    if (Input::Down(Key::L)) TombolLampu();
    if (Input::Down(Key::Q)) TombolSignalLeft();
    if (Input::Down(Key::E)) TombolSignalRight();
    if (Input::Down(Key::Z)) TombolHazard();
}

// They are asked rather than waited for: whoever gets out with a finger on one lets go of it.
void VehicleLamp::HoldKeys(bool driven) {
    const bool beam = driven && Input::Held(Key::K), brakes = driven && Input::Held(Key::B);
    if (std::exchange(beamKey, beam) != beam) SetHighBeam(beam);
    if (std::exchange(brakeKey, brakes) || brakes) SetBrake(brakes || pedal);
}

// Whatever makes the vehicle brake or back up, those behind it see it.
void VehicleLamp::FollowPedals() {
    const auto* vehicle = Get<Vehicle>();
    if (!vehicle) return;
    const bool brakes = vehicle->brake > 0.05f ||
                        vehicle->throttle * float(vehicle->Gear()) < -0.05f;
    if (std::exchange(pedal, brakes) != brakes) SetBrake(brakes);
    const bool back = vehicle->Gear() < 0;
    if (std::exchange(backwards, back) != back) SetReverse(back);
}

void VehicleLamp::Say(const Ref<Sound>& sound, float volume) {
    if (audioSource && sound) audioSource->PlayOnce(sound, volume);
}

void VehicleLamp::TombolBel() {
    Say(hornClip, 1);
}

void VehicleLamp::TombolLampu() {
    isLampOn = !isLampOn;
}

void VehicleLamp::SetHighBeam(bool on) {
    isHighBeam = on;
}

void VehicleLamp::SetBrake(bool on) {
    if (std::exchange(isBraking, on) != on && on) Say(brakeClip, 0.6f);
}

// ---- Blinking ----

void VehicleLamp::TombolSignalLeft() {
    Signal(isKiri, isKanan);
}

void VehicleLamp::TombolSignalRight() {
    Signal(isKanan, isKiri);
}

void VehicleLamp::Signal(bool& side, bool& other) {
    side = !side;
    other = isHazard = false;
    BeginBlinking();
}

void VehicleLamp::TombolHazard() {
    isHazard = !isHazard;
    isKiri = isKanan = false;
    BeginBlinking();
}

// It begins lit, on whichever side that may be.
void VehicleLamp::BeginBlinking() {
    blinks = isKiri || isKanan || isHazard;
    lit = false;
    blinkLeft = 0;
    ShowBlink();
    if (blinks) Blink(0);
}

void VehicleLamp::Blink(float dt) {
    if (!blinks || (blinkLeft -= dt) > 0) return;
    lit = !lit;
    blinkLeft = BlinkSeconds;
    ShowBlink();
    if (lit) Say(signalClip, 1);
}

void VehicleLamp::ShowBlink() {
    Shine(leftSignals, BlinksNow() && !isKanan ? SignalGlow : 0);
    Shine(rightSignals, BlinksNow() && !isKiri ? SignalGlow : 0);
}

float VehicleLamp::BlinkShare() const {
    return (lit ? 0.5f : 1) - blinkLeft / (2 * BlinkSeconds);
}
