#include "tools/autopilot/Cab.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "tools/autopilot/DemoAutoDriver.h"
#include "vehicles/driving/DriveCamera.h"
#include "vehicles/driving/controls/Pedal.h"
#include "vehicles/driving/controls/Setir.h"
#include "vehicles/driving/controls/TransmissionManager.h"

namespace {

constexpr float Noticed = 0.03f;  // of a pedal or the wheel

std::string LowerCase(std::string text) {
    std::ranges::transform(text, text.begin(), [](unsigned char c) { return std::tolower(c); });
    return text;
}

bool Has(const std::string& text, std::string_view part) {
    return text.find(part) != text.npos;
}

}  // namespace

void Cab::Find() {
    if (wheel && gas && brake && gears && eye) return;
    wheel = FindOne<Setir>();
    eye = FindOne<DriveCamera>();
    for (Pedal* pedal : FindAll<Pedal>(Find::All)) {
        const std::string name = LowerCase(pedal->Owner().name);
        if (!gas && (Has(name, "accelerator") || name == "gas" || Has(name, "pedalgas")))
            gas = pedal;
        if (!brake && !Has(name, "hand") &&
            (Has(name, "brake") || name == "rem" || Has(name, "pedalrem")))
            brake = pedal;
    }
    gears = FindOne<TransmissionManager>();
    if (gears) reverse = gears->transmissionMode == TransmissionManager::R;
}

void Cab::ChooseGear(float throttle) {
    if (!gears || std::abs(throttle) <= Noticed || reverse == throttle < 0) return;
    reverse = throttle < 0;
    reverse ? gears->TombolTransmissionR() : gears->TombolTransmissionD();
}

void Cab::Show(float dt) {
    Find();
    TurnWheel(dt);
    PressPedals();
    Glance();
}

void Cab::TurnWheel(float dt) {
    constexpr float PerSecond = 4.5f;
    if (!wheel || !wheel->look) return;
    const float angle = driver.applied.steer * Setir::maxAngle;
    shownAngle = driver.playerSteeringActive
                     ? Setir::wheelAngle
                     : shownAngle + (angle - shownAngle) * (1 - std::exp(-PerSecond * dt));
    wheel->look->SetTurn(-shownAngle);
}

// Only their look: whoever presses them for good would be taken for the player.
void Cab::PressPedals() {
    if (driver.playerPedalActive) return;
    const bool brakes = driver.applied.brake > Noticed;
    if (brake) brake->shown->SetFill(brakes ? driver.applied.brake : 0);
    if (gas) gas->shown->SetFill(brakes ? 0 : std::abs(driver.applied.throttle));
}

void Cab::Release() {
    for (const Ref<Pedal>& pedal : {gas, brake}) {
        if (pedal) pedal->shown->SetFill(pedal->Pressed());
    }
    if (eye) eye->lookLeft = eye->lookRight = false;
}

// Into bends, as far as he does not back up.
void Cab::Glance() {
    constexpr float LeastSteer = 0.28f, Aside = 20, Farthest = 70;
    if (!eye) return;
    const float steer = driver.controls.steer;
    const bool looks = eye->mode == DriveCamera::Mode::Driver && !driver.route.arrived &&
                       !driver.recovery.Runs() && driver.controls.throttle >= -0.05f &&
                       std::abs(steer) >= LeastSteer;
    if (looks || eye->mostLook == Aside) {
        eye->lookLeft = looks && steer < 0;
        eye->lookRight = looks && steer > 0;
    }
    eye->mostLook = looks ? Aside : Farthest;
}
