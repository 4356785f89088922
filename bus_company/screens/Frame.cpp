#include "app/fit/SafeAreaFit.h"
#include "app/localisation/Localization.h"
#include "bus_company/garage/showroom/CorvaGarasi.h"
#include "bus_company/screens/dealer/ChassisDealer.h"
#include "bus_company/screens/reports/DayReport.h"
#include "bus_company/screens/reports/WelcomeBack.h"
#include "bus_company/shell/CorvaAds.h"
#include "bus_company/shell/CorvaUI.h"
#include "bus_company/shell/DepotView.h"
#include "engine/base/Clock.h"
#include "engine/base/Platform.h"
#include "engine/base/TX.h"
#include "engine/device/Device.h"

#include <algorithm>

void CorvaUI::OnCreate() {
    sim = CorvaSim::I;
    Device::Now().frameRate = 30;
    ApplyPower();
    aud = &Owner().Add<SoundSource>();
    if (auto* canvas = Get<Canvas>()) canvas->order = -3;

    safe = &Root().Add({.name = "Safe"});
    safe->Fill();
    safe->Owner().Add<SafeAreaFit>();
    BuildTopBar();
    BuildNavBar();
    content = &Area(*safe, "Content", {{0, 0}, {1, 1}, {24, 90}, {-24, -82}});
    content->Owner().SetActive(false);
    BuildToast();
    BuildGuideBox();

    Owner().GetOrAdd<CorvaFontScaler>().Refit();
    Listen();
    Owner().Add<DepotView>();
    Owner().Add<DayReport>();
    Owner().Add<WelcomeBack>();
    lastHealthSeen = sim->S.health;
    if (sim->S.bankrupt)
        ShowBankrupt();
    else if (sim->S.tutorialStep == 0 && !sim->S.tutorialDone)
        ShowIntro();
    Relabel();
}

void CorvaUI::Listen() {
    CorvaGarasi::Advert = CorvaAds::Rewarded;
    listeners = {
        sim->OnToast.Listen([this](const std::string& text) { Toast(text); }),
        sim->OnEventStarted.Listen([this](const EventState& event) { ShowEvent(event); }),
        sim->OnBankrupt.Listen([this] { ShowBankrupt(); }),
        sim->OnTier.Listen([this](int tier) { ShowGoal(false, tier); }),
        sim->OnTour.Listen([this](int tier) { ShowGoal(true, tier); }),
        // After an absence hundreds of buses have left and arrived, all at once.
        sim->OnBusDeparted.Listen([this](const BusState&) {
            if (!CorvaSim::Offline && sim->S.tutorialStep == 5) sim->S.tutorialStep = 6;
        }),
        sim->OnBusArrived.Listen([this](const BusState&) {
            if (!CorvaSim::Offline && cashClip) aud->PlayOnce(cashClip, 0.6f);
        }),
        Localization::Changed.Listen([this] { Relabel(); }),
        CorvaGarasi::Changed.Listen([this](bool open) {
            if (open) Close();
        }),
    };
}

void CorvaUI::OnDestroy() {
    listeners.clear();
    Device::Now().sleepAllowed = true;
    Device::Now().drawEvery = 1;
}

void CorvaUI::KeepTranslated(Text& text, std::string english) {
    staticTexts.push_back({text, std::move(english)});
}

void CorvaUI::Relabel() {
    std::erase_if(staticTexts, [](const StaticText& each) { return !each.text; });
    for (const StaticText& each : staticTexts)
        each.text->Set(TX::T(each.english));
    staticVer->Set(TX::F("Version {0}", Platform::Version));
    for (size_t i = 0; i < navBtns.size(); ++i)
        navBtns[i]->Owner().Below<Text>()->Set(NavLabel(Tabs[i]));
    if (PanelOpen()) Render();
}

void CorvaUI::Open(const std::string& tab) {
    screen = tab;
    sub.clear();
    content->Owner().SetActive(true);
    Render();
    if (tab == "Finance" && sim->S.tutorialStep == 7) sim->S.tutorialStep = 8;
}

void CorvaUI::Close() {
    screen.clear();
    content->Owner().SetActive(false);
}

void CorvaUI::Toggle(const std::string& tab) {
    Click();
    CorvaGarasi::Close();
    if (tab == "Dealer") return Owner().GetOrAdd<ChassisDealer>().OpenTab();
    if (tab == screen && PanelOpen())
        Close();
    else
        Open(tab);
}

void CorvaUI::OpenBus(int uid) {
    selBus = uid;
    routesPool.reset();  // it may stand in another city than the bus before
    screen = "Routes";
    sub.clear();
    content->Owner().SetActive(true);
    Render();
}

void CorvaUI::Render() {
    const std::string key = screen + "/" + sub;
    ScrollView* old = ListScroll(*content);
    const float scrolled = old && key == lastScrollKey ? old->content->Pos().y : 0;
    lastScrollKey = key;
    Clear(*content);

    Box& panel = content->Add({.name = "Panel", .color = Panel, .corner = 14});
    panel.Fill();
    panel.Add({.name = "Gold",
        .anchor = {0, 1},
        .anchorTo = float2(1, 1),
        .pivot = float2(0.5f, 1),
        .size = {-24, 4},
        .color = Gold,
        .corner = 2});
    const Screen& shown = ScreenOf(screen);
    T(panel, Upper(TX::T(shown.title), Culture::Game),
        {.name = "Title", .pos = {22, -12}, .size = {600, 36}, .font = 24, .color = Gold});
    Button& close = Btn(panel, "X",
        {.anchor = {1, 1}, .pos = {-40, -34}, .size = {68, 56}, .font = 26, .color = CardC},
        [this] {
            Click();
            Close();
        });
    Box& hitArea = close.Component::Get<Box>()->Add({.name = "HitArea",
        .anchor = {0.5f, 0.5f},
        .pos = {4, 4},
        .size = {110, 90},
        .color = Colour{0, 0, 0, 0}});
    hitArea.Owner().SetIndex(0);

    Box& body = Area(panel, "Body", {{0, 0}, {1, 1}, {18, 16}, {-18, -62}});
    if (shown.name == screen && shown.fill) (this->*shown.fill)(body);

    if (ScrollView* list = ListScroll(panel)) {
        Canvas::UpdateAll();
        const float room = std::max(0.0f, list->content->Height() - list->viewport->Height());
        list->content->SetPos({list->content->Pos().x, std::clamp(scrolled, 0.0f, room)});
        scrolls = list->OnMoved.Listen([this](float2) { lastScrollInput = Clock::RealTime(); });
    }
}

ScrollView* CorvaUI::ListScroll(Box& root) {
    for (ScrollView* list : root.Owner().AllBelow<ScrollView>())
        if (list->vertical && list->Owner().name != "MapView") return list;
    return nullptr;
}

void CorvaUI::Click() {
    if (clickClip) aud->PlayOnce(clickClip, 0.5f);
}
