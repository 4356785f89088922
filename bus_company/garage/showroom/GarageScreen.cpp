#include "bus_company/garage/showroom/GarageScreen.h"

#include "app/fit/SafeAreaFit.h"
#include "app/sound/SoundManager.h"
#include "bus_company/garage/showroom/BoardPanel.h"
#include "bus_company/garage/showroom/BodyPartsPanel.h"
#include "bus_company/garage/showroom/CustomLiveryPanel.h"
#include "bus_company/garage/showroom/LiveryPanel.h"
#include "bus_company/garage/showroom/NicknamePanel.h"
#include "bus_company/garage/showroom/PartPanel.h"
#include "bus_company/garage/showroom/RimsPanel.h"
#include "bus_company/garage/showroom/SuspensionPanel.h"
#include "bus_company/garage/showroom/TurntableCamera.h"
#include "bus_company/look/CorvaFont.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"

#include <algorithm>

namespace {

constexpr float TabHeight = 52;

}  // namespace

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

Rupiah GaragePanel::PriceOf(const char* key, Rupiah usual) const {
    const ModPartDef* part = sim->D->garageMods.Part(key);
    return part && part->price > 0 ? part->price : usual;
}

void GaragePanel::PayButtons(Box& panel, Rupiah price, std::function<Purchase()> wanted) {
    const auto button = [&](std::string label, const char* name, float up,
                            std::function<void()> action) {
        Box& place = Area(panel, "Offer", {{0, 0}, {1, 0}, {12, up}, {-12, up + 50}});
        Button& added = Btn(place, std::move(label), {.name = name, .font = 17}, std::move(action));
        added.Component::Get<Box>()->Fill();
        return Ref(&added);
    };
    buy = button(TX::F("BUY Rp {0}", CorvaSim::RpShort(price)), "PayCash", 70, [this, wanted] {
        Tap();
        Buy(wanted());
    });
    watch = button(TX::T("WATCH AD"), "PayByAdvert", 12, [this, wanted] {
        Tap();
        Watch(wanted());
    });
}

void GaragePanel::AllowPaying(bool on) {
    for (const auto& [button, color] : {std::pair(buy, Gold), std::pair(watch, AdGreen)}) {
        button->interactable = on;
        button->Component::Get<Image>()->SetColor(on ? color : CardC);
    }
}

void GaragePanel::Buy(const Purchase& wanted) {
    if (!sim->SpendGarage(wanted.price, wanted.entry)) return;
    if (wanted.install("cash")) Installed();
}

void GaragePanel::Watch(Purchase wanted) {
    if (!CorvaGarasi::Advert) return;
    const char* placement = wanted.advert;
    CorvaGarasi::Advert(
        placement,
        [self = Ref(this), wanted = std::move(wanted)](const std::string&) {
            if (wanted.install("ad") && self) self->Installed();
        },
        [](const std::string& why) {
            if (!why.empty()) CorvaSim::I->OnToast(why);
        });
}

void GaragePanel::Installed() {
    SoundManager::playEarnMoney();
    if (!garage->Bus()) return;
    Enter();
    Redraw();
}

Box& GarageScreen::Room(Box& canvas) {
    constexpr float TopBar = 66, NavBar = 82;
    Box& safe = Area(canvas, "Safe", {});
    safe.Owner().Add<SafeAreaFit>();
    canvas.Owner().GetOrAdd<CorvaFontScaler>();
    return Area(safe, "Garage", {{0, 0}, {1, 1}, {16, NavBar + 14}, {-16, -TopBar - 14}});
}

void GarageScreen::WayOut(Box& room) {
    Btn(room, TX::T("BACK TO POOL"),
        {.name = "Back", .pos = {112, -26}, .size = {224, 52}, .font = 16, .color = CardC}, [] {
            SoundManager::playClick();
            CorvaGarasi::Close();
        });
}

void GarageScreen::Anew(Box& room, const std::function<void()>& draw) {
    const ScrollView* before = room.Owner().Below<ScrollView>();
    const float scrolled = before ? before->content->Pos().y : 0;
    Clear(room);
    draw();
    Canvas::UpdateAll();
    if (const ScrollView* list = room.Owner().Below<ScrollView>())
        list->content->SetPos({list->content->Pos().x, scrolled});
}

void GarageScreen::OnStart() {
    garage = FindOne<CorvaGarasi>();
    if (!garage->Bus()) return;
    content = Room(*Get<Box>());
    Owner().Add<LiveryPanel>();
    Owner().Add<CustomLiveryPanel>();
    open = Owner().Add<BodyPartsPanel>();
    Owner().Add<RimsPanel>();
    Owner().Add<UnderglowPanel>();
    Owner().Add<SuspensionPanel>();
    Owner().Add<StroboPanel>();
    Owner().Add<NicknamePanel>();
    Owner().Add<BoardPanel>();
    busChanges = garage->OnBusChanged.Listen([this] {
        if (garage->face == CorvaGarasi::Face::Bus) return Open(*open);
        open->Leave();
        Clear(*content);
    });
    Open(*open);
}

void GarageScreen::Open(GaragePanel& panel) {
    if (open && open != &panel && garage->Bus()) open->Leave();
    open = panel;
    if (auto* camera = FindOne<TurntableCamera>()) camera->LookFrom(panel.SeenFrom());
    if (garage->Bus()) panel.Enter();
    Redraw();
}

void GarageScreen::Redraw() {
    Anew(*content, [this] {
        if (!garage->Bus()) return;
        BusBar();
        Tabs();
        Panel();
    });
}

void GarageScreen::BusBar() {
    WayOut(*content);
    if (CorvaGarasi::TestDrive)
        Btn(*content, TX::T("TEST DRIVE"),
            {.name = "TestDrive", .pos = {112, -86}, .size = {224, 52}, .font = 16, .color = Gold},
            [this] {
                SoundManager::playClick();
                CorvaGarasi::TestDrive(garage->Bus()->uid);
            });
    Box& bar = content->Add({.name = "Bus",
        .anchor = {0.5f, 1},
        .pivot = float2(0.5f, 1),
        .pos = {-100, 0},
        .size = {500, 62},
        .color = Navy.WithAlpha(0.88f),
        .corner = Corner});
    const CorvaSim& sim = *CorvaSim::I;
    const BusState& bus = *garage->Bus();
    const auto place = std::ranges::find(sim.S.buses, bus.uid, &BusState::uid);
    T(bar,
        sim.BusName(bus) + "  (" + Digits(place - sim.S.buses.begin() + 1) + "/" +
            Digits(std::ssize(sim.S.buses)) + ")",
        {{0, 0.5f}, {1, 1}, {60, -4}, {-60, -4}},
        {.font = 18, .color = Gold, .align = Align::Centre, .bold = true, .bestFitFrom = 10});
    T(bar,
        TX::F("Modification: {0} parts (passengers +{1}%)", sim.ModPartsBus(bus),
            HalfEven(sim.ModBonusBus(bus) * 100)),
        {{0, 0}, {1, 0.5f}, {60, 4}, {-60, 4}},
        {.font = 14, .align = Align::Centre, .bestFitFrom = 9});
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

// As wide as the window, however many there are.
void GarageScreen::Tabs() {
    Box& bar = Area(*content, "Tabs", {{0, 0}, {1, 0}, {0, 0}, {0, TabHeight}});
    Layout& layout = bar.Owner().Add<Layout>();
    layout.kind = Layout::Kind::Row;
    layout.spacing = float2(6);
    layout.stretchesWidth = layout.stretchesHeight = true;
    for (const auto& component : Owner().Components()) {
        auto* each = dynamic_cast<GaragePanel*>(component.get());
        if (!each) continue;
        const bool chosen = each == open;
        Button& tab = Btn(bar, "",
            {.name = std::string("Tab_") + each->Title(), .color = chosen ? Gold : CardC},
            [this, each] {
                SoundManager::playClick();
                Open(*each);
            });
        tab.Owner().Add<LayoutElement>().preferred = float2(0);
        Box& box = *tab.Component::Get<Box>();
        const Colour ink = chosen ? Navy : White;
        AddImage(box, {Texture::Packaged(std::string("Corva/UI/") + each->Icon())},
            {.name = "Icon",
                .anchor = {0, 0.5f},
                .pivot = float2(0, 0.5f),
                .pos = {8, 0},
                .size = {24, 24},
                .color = ink})
            .takesTouches = false;
        T(box, Upper(TX::T(each->Title()), Culture::Game), {{0, 0}, {1, 1}, {36, 3}, {-6, -3}},
            {.font = 14, .color = ink, .align = Align::Left, .bold = true, .bestFitFrom = 9});
    }
}

void GarageScreen::Panel() {
    constexpr float Width = 436;
    Box& panel = Card(
        *content, {{1, 0}, {1, 1}, {-Width, TabHeight + 10}, {0, 0}}, Navy.WithAlpha(0.9f));
    Wide(panel, Upper(TX::T(open->Title()), Culture::Game), {16, 16, 8, 28},
        {.font = 18, .color = Gold, .bold = true, .bestFitFrom = 12});
    open->Fill(Area(panel, "Panel", {{0, 0}, {1, 1}, {0, 0}, {0, -36}}));
}
