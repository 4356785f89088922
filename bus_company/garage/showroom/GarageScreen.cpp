#include "bus_company/garage/showroom/GarageScreen.h"

#include "app/fit/SafeAreaFit.h"
#include "app/sound/SoundManager.h"
#include "bus_company/garage/showroom/LiveryPanel.h"
#include "bus_company/garage/showroom/NicknamePanel.h"
#include "bus_company/look/CorvaFont.h"
#include "engine/base/TX.h"

#include <algorithm>

void GaragePanel::OnCreate() {
    garage = FindOne<CorvaGarasi>();
    sim = CorvaSim::I;
}

void GaragePanel::Tap() {
    SoundManager::playClick();
}

void GaragePanel::Redraw() {
    Get<GarageScreen>()->Redraw();
}

void GarageScreen::OnStart() {
    constexpr float TopBar = 66, NavBar = 82;
    garage = FindOne<CorvaGarasi>();
    if (!garage->Bus()) return;
    Box& safe = Area(*Get<Box>(), "Safe", {});
    safe.Owner().Add<SafeAreaFit>();
    content = Area(safe, "Garage", {{0, 0}, {1, 1}, {16, NavBar + 14}, {-16, -TopBar - 14}});
    Owner().GetOrAdd<CorvaFontScaler>();
    Owner().Add<NicknamePanel>();
    open = Owner().Add<LiveryPanel>();
    busChanges = garage->OnBusChanged.Listen([this] { Open(*open); });
    Open(*open);
}

void GarageScreen::Open(GaragePanel& panel) {
    open = panel;
    if (garage->Bus()) panel.Enter();
    Redraw();
}

void GarageScreen::Redraw() {
    const ScrollView* before = content->Owner().Below<ScrollView>();
    const float scrolled = before ? before->content->Pos().y : 0;
    Clear(*content);
    if (!garage->Bus()) return;
    BusBar();
    Panel();
    Canvas::UpdateAll();
    if (const ScrollView* list = content->Owner().Below<ScrollView>())
        list->content->SetPos({list->content->Pos().x, scrolled});
}

void GarageScreen::BusBar() {
    Btn(*content, TX::T("BACK TO POOL"),
        {.name = "Back", .pos = {112, -26}, .size = {224, 52}, .font = 16, .color = CardC}, [] {
            SoundManager::playClick();
            CorvaGarasi::Close();
        });
    Box& bar = content->Add({.name = "Bus",
        .anchor = {0.5f, 1},
        .pivot = float2(0.5f, 1),
        .pos = {-100, 0},
        .size = {500, 52},
        .color = Navy.WithAlpha(0.88f),
        .corner = Corner});
    T(bar, CorvaSim::I->BusName(*garage->Bus()), {{0, 0}, {1, 1}, {60, 0}, {-60, 0}},
        {.font = 18, .align = Align::Centre, .bestFitFrom = 10});
    for (const int direction : {-1, 1})
        Btn(bar, direction < 0 ? "<" : ">",
            {.anchor = {direction < 0 ? 0.0f : 1.0f, 0.5f},
                .pos = {-30.0f * float(direction), 0},
                .size = {48, 42},
                .font = 20,
                .color = CardHi},
            [this, direction] {
                SoundManager::playClick();
                garage->Step(direction);
            });
}

void GarageScreen::Panel() {
    constexpr float Width = 436;
    Box& panel = Card(*content, {{1, 0}, {1, 1}, {-Width, 0}, {0, 0}}, Navy.WithAlpha(0.9f));
    float from = 0;
    for (const auto& component : Owner().Components()) {
        auto* each = dynamic_cast<GaragePanel*>(component.get());
        if (!each) continue;
        Box& tab = Area(panel, "Tab", {{from, 1}, {from + 0.5f, 1}, {6, -50}, {-6, -8}});
        Btn(tab, Upper(TX::T(each->Title()), Culture::Game),
            {.name = std::string("Tab_") + each->Title(),
                .font = 15,
                .color = each == open ? Gold : CardC},
            [this, each] {
                SoundManager::playClick();
                Open(*each);
            })
            .Component::Get<Box>()
            ->Fill();
        from += 0.5f;
    }
    open->Fill(Area(panel, "Panel", {{0, 0}, {1, 1}, {0, 0}, {0, -54}}));
}
