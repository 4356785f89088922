#include "app/graphics/CorvaGraphics.h"
#include "bus_company/shell/CorvaUI.h"
#include "engine/base/Clock.h"
#include "engine/base/Preferences.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"

#include <cmath>

// All times here are real: the screens live on while the company's clock stands still.

namespace {

constexpr double RestAfter = 20, ReadingTime = 1.5;  // seconds after the player's last touch

}  // namespace

void CorvaUI::OnFrame(float) {
    if (!sim->S.started) return;
    PowerTick();
    refreshT += Clock::RealFrameTime();
    if (refreshT > TickSeconds) {
        refreshT = 0;
        InterfaceTick();
    }
    ToastStep(Clock::RealFrameTime());
}

void CorvaUI::InterfaceTick() {
    ShowCompany();
    FitTabs();
    MarkTabs();
    UpdateTutorial();
    RefreshGift();
    RefreshFloats();
    CheckInvestorOffer();
    ++renderTick;
    if (Idle()) PeriodicRefresh();
}

// Nobody's list may be built anew under his finger.
bool CorvaUI::Idle() const {
    return Clock::RealTime() - lastScrollInput >= ReadingTime && !Input::ButtonHeld(0) &&
           Input::Touches().empty() && !modal && PanelOpen();
}

void CorvaUI::PeriodicRefresh() {
    const bool changes = screen == "Dashboard" || (screen == "Fleet" && sub.empty()) ||
                         (screen == "Finance" && (sub.empty() || sub == "m"));
    if (!changes) return;
    constexpr int EveryTicks[] = {12, 8, 4};  // by graphics tier
    if (renderTick % EveryTicks[int(CorvaGraphics::Current)] != 0) return;

    std::string signature = RefreshSig();
    if (signature == lastRefreshSig) return;
    lastRefreshSig = std::move(signature);
    Render();
}

std::string CorvaUI::RefreshSig() const {
    const CorvaSave& save = sim->S;
    uint32_t fleet = 17;
    for (const BusState& bus : save.buses) {
        for (int value : {int(bus.status), int(std::nearbyint(bus.condition)), bus.lastTripDay})
            fleet = fleet * 31 + uint32_t(value);
    }
    std::string signature = screen + "/" + sub;
    const double minuteOfDay = std::fmod(save.minute, 24 * 60);
    for (int64_t part : {int64_t(save.Day()), int64_t(minuteOfDay / 30), int64_t(save.cash),
             int64_t(save.buses.size()), int64_t(std::nearbyint(save.reputation * 100)),
             int64_t(int32_t(fleet))})
        signature += "|" + std::to_string(part);
    return signature;
}

bool CorvaUI::KeepScreenOn() {
    return Preferences::GetInt("corva_screenon", 0) == 1;
}

bool CorvaUI::BatterySaver() {
    return Preferences::GetInt("corva_saver", 1) == 1;
}

void CorvaUI::ApplyPower() {
    Device::Now().sleepAllowed = !KeepScreenOn();
    lastInputT = Clock::RealTime();
}

// Only the drawing rests: the company gets all of its frames.
void CorvaUI::PowerTick() {
    if (!Input::Touches().empty() || Input::ButtonHeld(0) || Input::AnyHeld() ||
        Input::Wheel() != 0)
        lastInputT = Clock::RealTime();
    const bool rests = BatterySaver() && Clock::RealTime() - lastInputT > RestAfter && !modal &&
                       !PanelOpen() && toastT <= 0;
    Device::Now().drawEvery = rests ? 2 : 1;
}
