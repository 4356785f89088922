#include "bus_company/shell/PowerSaver.h"

#include "bus_company/shell/Toasts.h"
#include "engine/base/Clock.h"
#include "engine/base/Preferences.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"

bool PowerSaver::KeepScreenOn() {
    return Preferences::GetInt("corva_screenon", 0) == 1;
}

bool PowerSaver::BatterySaver() {
    return Preferences::GetInt("corva_saver", 1) == 1;
}

void PowerSaver::OnCreate() {
    OverlayPart::OnCreate();
    ApplyPower();
}

void PowerSaver::ApplyPower() {
    Device::Now().sleepAllowed = !KeepScreenOn();
    lastInputT = Clock::RealTime();
}

// Only the drawing rests: the company gets all of its frames.
void PowerSaver::OnFrame(float) {
    constexpr double RestAfter = 20;
    if (!sim->S.started) return;
    if (!Input::Touches().empty() || Input::ButtonHeld(0) || Input::AnyHeld() ||
        Input::Wheel() != 0)
        lastInputT = Clock::RealTime();
    const bool rests = BatterySaver() && Clock::RealTime() - lastInputT > RestAfter && !ui->modal &&
                       !ui->PanelOpen() && !ui->Part<Toasts>().Showing();
    Device::Now().drawEvery = rests ? 2 : 1;
}

void PowerSaver::OnDestroy() {
    Device::Now().sleepAllowed = true;
    Device::Now().drawEvery = 1;
}
