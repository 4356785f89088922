/*
 * Shows one screen at a time in the panel and builds it anew from `screen` and `sub`. Opening a
 * tab, choosing a sub-tab and pressing a button made by Do all end in Render, which clears the
 * panel, lets the screen fill the body and puts its list back where it was. Render also notes when
 * the player scrolls, and Idle uses that to tell whether a redraw would disturb him.
 */
#include "bus_company/look/LongList.h"
#include "bus_company/shell/AdOffers.h"
#include "engine/base/Clock.h"
#include "engine/base/TX.h"
#include "engine/canvas/ScrollView.h"
#include "engine/device/Input.h"

#include <algorithm>

void Overlay::Open(const std::string& tab, const std::string& subTab) {
    if (OnViewPool) OnViewPool("");  // the screens speak of home
    screen = tab;
    sub = subTab;
    content->Owner().SetActive(true);
    Part<AdOffers>().RefreshFloats();
    Render();
    // Comes after Render, so the screen just drawn still saw step 7.
    if (tab == "Finance" && sim->S.tutorialStep == 7) sim->S.tutorialStep = 8;
}

void Overlay::Close() {
    // The content is only hidden; the next Render clears it.
    screen.clear();
    content->Owner().SetActive(false);
}

void Overlay::Render() {
    // The position is kept only for the same tab and sub-tab; others start at the top. It must be
    // read before Clear removes the old list.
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
    const auto found = std::ranges::find(screens, screen, &Screen::name);
    // `screens` must not be empty, because an unknown name falls back to its first entry.
    const Screen& shown = found == screens.end() ? screens.front() : *found;
    T(panel, Upper(TX::T(shown.title), Culture::Game),
        {.name = "Title",
            .pos = {22, -12},
            .size = {246, 36},  // beside it stands the guide
            .font = 24,
            .color = Gold,
            .bestFitFrom = 16});
    Button& close = Btn(panel, "X",
        {.anchor = {1, 1}, .pos = {-40, -34}, .size = {68, 56}, .font = 26, .color = CardC},
        [this] {
            Click();
            Close();
        });
    // Widens the place to press from 68 x 56 to 110 x 90. As the first child it lies behind the X.
    Box& hitArea = close.Component::Get<Box>()->Add({.name = "HitArea",
        .anchor = {0.5f, 0.5f},
        .pos = {4, 4},
        .size = {110, 90},
        .color = Colour{0, 0, 0, 0}});
    hitArea.Owner().SetIndex(0);

    Box& body = Area(panel, "Body", {{0, 0}, {1, 1}, {18, 16}, {-18, -62}});
    // Compared once more, because after the fallback `shown` is a screen nobody asked for.
    if (shown.name == screen && shown.fill) shown.fill(*this, body);

    if (ScrollView* list = ListScroll(panel)) {
        // The heights are right only after a layout. The list may have become shorter: scrolled to
        // 450, with 900 of content in a view of 600, it goes back to 300. A list shorter than its
        // view gives 0.
        Canvas::UpdateAll();
        const float room = std::max(0.0f, list->content->Height() - list->viewport->Height());
        list->content->SetPos({list->content->Pos().x, std::clamp(scrolled, 0.0f, room)});
        // Listens only once the position is restored, so that this does not count as the player's
        // scrolling.
        scrolls = list->OnMoved.Listen([this](float2) { lastScrollInput = Clock::RealTime(); });
    }
    for (LongList* rows : panel.Owner().AllBelow<LongList>())
        rows->Show();
}

ScrollView* Overlay::ListScroll(Box& root) {
    for (ScrollView* list : root.Owner().AllBelow<ScrollView>())
        if (list->vertical && list->Owner().name != "MapView") return list;
    return nullptr;
}

void Overlay::Click() {
    if (clickClip) Get<SoundSource>()->PlayOnce(clickClip, 0.5f);
}

void Overlay::CashSound(float volume) {
    if (cashClip) Get<SoundSource>()->PlayOnce(cashClip, volume);
}

// Nobody's list may be built anew under his finger.
bool Overlay::Idle() const {
    constexpr double ReadingTime = 1.5;  // after he has scrolled
    // The time of the last scroll starts at -10, so a panel that was never scrolled does not have
    // to wait.
    return Clock::RealTime() - lastScrollInput >= ReadingTime && !Input::ButtonHeld(0) &&
           Input::Touches().empty() && !modal && PanelOpen();
}

void Overlay::SubTabs(Box& body, const std::vector<std::pair<const char*, const char*>>& tabs) {
    // Tabs are 200 wide at steps of 208, which leaves 8 between them. The key is copied into the
    // button, which outlives the list of tabs.
    float x = 100;
    for (const auto& [label, key] : tabs) {
        const bool chosen = sub == key;
        Btn(body, Upper(TX::T(label), Culture::Game),
            {.name = std::string("Tab_") + key,
                .pos = {x, -20},
                .size = {200, 40},
                .font = 14,
                .color = chosen ? Gold : CardC},
            [this, key = std::string(key)] {
                Click();
                sub = key;
                Render();
            });
        x += 208;
    }
}

std::function<void()> Overlay::Do(std::function<void()> change) {
    return [this, change = std::move(change)] {
        Click();
        change();
        // Asked after the change, which may itself have closed the panel.
        if (PanelOpen()) Render();
    };
}
