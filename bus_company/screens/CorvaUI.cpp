/*
 * Builds the interface, links it to the company's events and redraws what is open when the state
 * behind it has changed. OnCreate puts the bars, the content area and the parts over them in
 * place, then starts listening. From then on OnFrame adds up real time and about four times a
 * second refreshes the bars, the tutorial and the offers, and lets RefreshScreen look at the open
 * screen if the player is idle. RefreshScreen draws at once for a few urgent reasons and otherwise
 * compares a Signature of the company with the one last drawn.
 */
#include "bus_company/screens/CorvaUI.h"

#include "app/fit/SafeAreaFit.h"
#include "app/graphics/CorvaGraphics.h"
#include "app/localisation/Localization.h"
#include "bus_company/garage/showroom/CorvaGarasi.h"
#include "bus_company/look/CorvaFont.h"
#include "bus_company/screens/Guide.h"
#include "bus_company/screens/NavBar.h"
#include "bus_company/screens/RoutesScreen.h"
#include "bus_company/screens/SchedulePanel.h"
#include "bus_company/screens/TopBar.h"
#include "bus_company/screens/dealer/ChassisDealer.h"
#include "bus_company/screens/develop/GoalDialog.h"
#include "bus_company/screens/reports/DayReport.h"
#include "bus_company/screens/reports/WelcomeBack.h"
#include "bus_company/shell/AdOffers.h"
#include "bus_company/shell/CorvaAds.h"
#include "bus_company/shell/DepotView.h"
#include "bus_company/shell/Popups.h"
#include "bus_company/shell/PowerSaver.h"
#include "bus_company/shell/SiteBar.h"
#include "bus_company/shell/Toasts.h"
#include "bus_company/sim/BusReturns.h"
#include "engine/base/Clock.h"
#include "engine/canvas/HeldButton.h"
#include "engine/device/Device.h"
#include "engine/device/FullScreen.h"

#include <cmath>
#include <utility>

// All times here are real: the screens live on while the company's clock stands still.

CorvaUI& CorvaUI::Make() {
    return Canvas::Make("CorvaUI", -3).Owner().Add<CorvaUI>();
}

void CorvaUI::OnCreate() {
    sim = CorvaSim::I;
    screens = AllScreens();
    // The bus is chosen first, so that Routes already opens with it.
    OpenBus = [this](int uid) {
        Part<RoutesScreen>().Choose(uid);
        Open("Routes");
    };
    Device::Now().frameRate = 30;
    Owner().Add<SoundSource>();

    safe = &Root().Add({.name = "Safe"});
    safe->Fill();
    safe->Owner().Add<SafeAreaFit>();
    // In the order in which they lie over each other.
    Part<TopBar>();
    Part<NavBar>();
    content = &Area(*safe, "Content", {{0, 0}, {1, 1}, {24, 90}, {-24, -82}});
    content->Owner().SetActive(false);
    Part<Toasts>();
    Part<Guide>();
    Owner().GetOrAdd<CorvaFontScaler>().Refit();
    Owner().Add<HeldButton>();
    Canvas::UpdateAll();  // the tabs fit their labels to their width
    ShowCompany();

    Part<PowerSaver>();
    Part<DepotView>();
    Part<SiteBar>();
    Part<DayReport>();
    Part<WelcomeBack>();
    Listen();
    // A company that is bankrupt from the start sends no event for it here, so the state itself is
    // asked. Bankruptcy goes before the intro.
    if (sim->S.bankrupt)
        Part<Popups>().ShowBankrupt();
    else if (sim->S.tutorialStep == 0 && !sim->S.tutorialDone)
        Part<Guide>().ShowIntro();
}

// The subscriptions are kept in listeners, which OnDestroy clears; a new one belongs in that list
// too, or its event would still call an interface that is gone.
void CorvaUI::Listen() {
    CorvaGarasi::Advert = CorvaAds::Rewarded;
    CorvaGarasi::OrderModel = [this](const std::string& model) {
        Part<ChassisDealer>().OpenFor(model);
    };
    CorvaGarasi::OrderBody = [this](
                                 int chassisUid) { Part<ChassisDealer>().OrderBody(chassisUid); };
    CorvaGarasi::ShowOrders = [this] { Part<ChassisDealer>().OpenTab(); };
    CorvaGarasi::ShowUsed = [this] { Open("Fleet", "market"); };
    listeners = {
        sim->OnToast.Listen([this](const std::string& text) {
            if (sim->Runs())
                Part<Toasts>().AddNews(text);
            else
                Toast(text);
        }),
        sim->OnEventStarted.Listen(
            [this](const EventState& event) { Part<Popups>().ShowEvent(event); }),
        sim->OnBankrupt.Listen([this] { Part<Popups>().ShowBankrupt(); }),
        sim->OnTier.Listen([this](int tier) { Part<GoalDialog>().ShowGoal(false, tier); }),
        sim->OnTour.Listen([this](int tier) { Part<GoalDialog>().ShowGoal(true, tier); }),
        // After an absence hundreds of buses have left and arrived, all at once.
        sim->OnBusDeparted.Listen([this](const BusState&) {
            // Only step 5 waits for a departure, so a bus that leaves at another step moves
            // nothing on.
            if (!CorvaSim::Offline && sim->S.tutorialStep == 5) sim->S.tutorialStep = 6;
        }),
        BusReturns::Told.Listen([this](const std::string& text, Rupiah profit) {
            Part<Toasts>().AddReturn(text, profit);
        }),
        Localization::Changed.Listen([this] {
            ShowCompany();
            if (PanelOpen()) Render();
        }),
        CorvaFont::Changed.Listen([this] { ShowCompany(); }),
        FullScreen::Changed.Listen([this] {
            if (screen == "Menu") Render();
        }),
        CorvaGarasi::Changed.Listen([this](bool open) {
            if (open) Close();
        }),
    };
}

void CorvaUI::ShowCompany() {
    // Callers need not ask whether the company has started: until then the bars stay as they are.
    if (!sim->S.started) return;
    Part<TopBar>().Refresh();
    Part<NavBar>().Refresh();
}

void CorvaUI::OnFrame(float) {
    // An open screen follows the window.
    if (const float2 room = content->Local().Size(); room != fitted) {
        // Remembered before drawing, so one change of size leads to one drawing and not to one in
        // each frame.
        fitted = room;
        ShowCompany();
        if (PanelOpen()) Render();
    }
    // Time is added only once the company has started, as the left side is tested first. At 30
    // frames a second seven frames make 0.233 s and the eighth, at 0.267 s, passes the limit of
    // 0.25.
    if (!sim->S.started || (sinceTick += Clock::RealFrameTime()) <= TickSeconds) return;
    ShowCompany();
    Part<Guide>().UpdateTutorial(TickSeconds);
    Part<AdOffers>().RefreshFloats();
    Part<AdOffers>().CheckInvestorOffer();
    // What went over the limit is dropped, so a long frame gives one tick and no burst of them.
    sinceTick = 0;
    ++ticks;
    // A redraw replaces the panel, which must not happen under a finger or behind an open dialog.
    if (Idle()) RefreshScreen();
}

void CorvaUI::RefreshScreen() {
    // Nobody has to leave the schedule and come back to send off a bus that has just come in.
    if (screen == "Routes" && Part<SchedulePanel>().OutOfDate()) return Render();
    // Nor does he choose among yesterday's offers.
    const bool newDay = std::exchange(day, sim->S.Day()) != sim->S.Day();
    // The exchange above has already stored today, so a new day is noticed once. Only screens with
    // offers are redrawn for it: Fleet on any tab, Staff on the hire tab.
    if (newDay && (screen == "Fleet" || (screen == "Staff" && sub == "hire"))) return Render();
    // An empty sub is the first tab of a screen. Tabs missing here are not redrawn by the clock
    // while the player works in them.
    const bool changes = screen == "Dashboard" || screen == "Routes" || screen == "Workshop" ||
                         (screen == "Fleet" && sub.empty()) ||
                         (screen == "Staff" && sub == "duty") ||
                         (screen == "Finance" && (sub.empty() || sub == "m"));
    if (!changes) return;
    constexpr int EveryTicks[] = {12, 8, 4};  // by graphics tier
    // Twelve ticks are about three seconds, four about one. The tier is the index, so a new tier
    // needs an entry in the table.
    if (ticks % EveryTicks[int(CorvaGraphics::Current)] != 0) return;

    // The signature begins with the screen and its tab, so it also differs the first time after a
    // change of screen.
    if (std::string now = Signature(); now != drawn) {
        drawn = std::move(now);
        Render();
    }
}

// What shall cause a redraw has to be part of this text. Rounding keeps small movements out:
// condition counts in whole points, reputation in hundredths and time in half hours. Minute 1475
// is minute 35 of its day, and 35 / 30 gives 1.
std::string CorvaUI::Signature() const {
    const CorvaSave& save = sim->S;
    // Unsigned numbers wrap around by definition, so a large fleet may overflow this. Multiplying
    // by 31 before each value makes the order count as well.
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
