/*
 * Builds the garage's screen: a bar for the bus, a row of tabs and one open panel, with a popup
 * beside them for paying. OnStart makes the content area and the popup, then adds the panels as
 * components of the same object, where Panels finds them again. Draw throws the content away and
 * rebuilds it from the state of the company and the open panel. It also notes that panel in
 * lastOpen, which brings it back when another bus comes and tells OnSwitch where the camera has to
 * look from.
 */
#include "bus_company/garage/showroom/GarageScreen.h"

#include "app/fit/SafeAreaFit.h"
#include "app/motion/UIAnimator.h"
#include "app/sound/SoundManager.h"
#include "bus_company/garage/showroom/BoardPanel.h"
#include "bus_company/garage/showroom/BodyPartsPanel.h"
#include "bus_company/garage/showroom/CustomLiveryPanel.h"
#include "bus_company/garage/showroom/HallLights.h"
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

// The usual price stands in when the garage's data has no such part or gives it a price of 0 or
// less.
Rupiah GaragePanel::PriceOf(const char* key, Rupiah usual) const {
    const ModPartDef* part = sim->D->garageMods.Part(key);
    return part && part->price > 0 ? part->price : usual;
}

const char* GaragePanel::Method(Purchase::Paid how) {
    return how == Purchase::Paid::Money ? "cash" : "ad";
}

Box& GarageScreen::Room(Box& canvas, const char* name) {
    constexpr float TopBar = 66, NavBar = 76, Toast = 30;
    Box& safe = Area(canvas, "Safe", {});
    safe.Owner().Add<SafeAreaFit>();
    canvas.Owner().GetOrAdd<CorvaFontScaler>();
    // Leaves 76 + 30 = 106 free at the bottom and 66 + 14 = 80 at the top, so nothing drawn in the
    // room gets under the bars.
    return Area(safe, name, {{0, 0}, {1, 1}, {16, NavBar + Toast}, {-16, -TopBar - 14}});
}

void GarageScreen::WayOut(Box& room, std::function<void()> next) {
    Btn(room, next ? TX::T("BACK") : TX::T("BACK TO POOL"),
        {.name = "Back", .pos = {112, -26}, .size = {224, 52}, .font = 16, .color = CardC},
        [next = std::move(next)] {
            SoundManager::playClick();
            // The hall is closed before next runs, so that what comes next starts after the
            // closing and is not shut by it.
            CorvaGarasi::Close();
            if (next) next();
        })
        .onEscape = true;
}

// The scroll position has to be read before Clear takes the old list away. It is set only after
// UpdateAll, when the new list has been laid out. A room without a list before starts at 0.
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
    // Without a company there is nothing to show, and the code below relies on one.
    if (!CorvaSim::I) return;
    Box& room = Room(*Get<Box>(), "GaragePanel");
    content = Area(room, "Content", {});
    BuildPopup(room);
    CustomCar::OnStart();
    // Tabs shows a button for each GaragePanel among the components, so a new kind of panel needs
    // only a line here to get its tab.
    Owner().Add<LiveryPanel>();
    Owner().Add<CustomLiveryPanel>();
    // The one that is open when the garage is entered.
    lastOpen = Owner().Add<BodyPartsPanel>();
    Owner().Add<RimsPanel>();
    Owner().Add<UnderglowPanel>();
    Owner().Add<SuspensionPanel>();
    Owner().Add<StroboPanel>();
    Owner().Add<NicknamePanel>();
    Owner().Add<BoardPanel>();
    // Only a bus to be dressed has panels; at the hall's other faces this screen closes. Coming
    // back to a bus opens the panel that was last in use.
    busChanges = garage->OnBusChanged.Listen(
        [this] { garage->face == CorvaGarasi::Face::Bus ? Open(*lastOpen) : Close(); });
    Open(*lastOpen);
}

void GarageScreen::OnFrame(float dt) {
    CustomCar::OnFrame(dt);
    // A bull bar on trial would hang right behind its price.
    const auto* popup = Get<BuyPopup>();
    // Set in each frame, so the camera follows the popup without being told when it opens or
    // closes.
    if (auto* camera = FindOne<TurntableCamera>()) camera->lifts = popup && popup->Open();
}

// At the left end above the tabs, beside the bus on which one sees what one would buy.
void GarageScreen::BuildPopup(Box& room) {
    constexpr float Height = 68, Words = 210, Gap = 8;
    auto& popup = Owner().Add<BuyPopup>();
    Box& modal = room.Add({.name = "BuyButton",
        .anchor = {0, 0},
        .pos = {0, TabHeight + 12},
        .size = {640, Height},
        .color = Navy.WithAlpha(0.94f),
        .corner = Corner});
    Stripe(modal, Gold);
    modal.Owner().Add<Group>();
    popup.modal = modal.Owner();
    popup.nameText = T(modal, "", {{0, 0.5f}, {0, 1}, {18, -2}, {Words, -6}},
        {.font = 15, .align = Align::Left, .bestFitFrom = 9});
    popup.priceText = T(modal, "", {{0, 0}, {0, 0.5f}, {18, 6}, {Words, 2}},
        {.font = 20, .color = Gold, .align = Align::Left, .bold = true, .bestFitFrom = 12});
    float left = Words + Gap;
    // Puts the buttons side by side from left to right, moving left on each time. With left at 218
    // the first is centred at 218 + 66 = 284, the second starts at 358 and the third at 516; that
    // one ends at 626, inside the 640 of the bar.
    const auto button = [&](const char* name, const char* label, float width, Colour colour) {
        Button& added = Btn(modal, label,
            {.name = name,
                .anchor = {0, 0.5f},
                .pos = {left + width / 2, 0},
                .size = {width, Height - 2 * Gap},
                .font = 17,
                .color = colour,
                .translate = true});
        left += width + Gap;
        return Ref(&added);
    };
    popup.buy = button("Buy", "BUY", 132, Gold);
    popup.watchAd = button("WatchAd", "WATCH AD", 150, AdGreen);
    popup.cancel = button("Cancel", "CANCEL", 110, CardHi);
    popup.buy->onEnter = popup.cancel->onEscape = true;
    // All that the popup has to know of the company: taking cash, showing an advert, writing a
    // price, the cash there is, and a OneSave. The last is shared, so it lives as long as somebody
    // holds it.
    popup.till = {
        [](const Purchase& wanted) {
            // The answer tells the popup whether the price has been taken; a refusal is heard as
            // well.
            const bool paid = CorvaSim::I->SpendGarage(wanted.price, wanted.placement);
            if (!paid) SoundManager::playLowMoney();
            return paid;
        },
        [](const Purchase& wanted, std::function<void()> earned) {
            // Where no advert can be shown, earned is not called and so nothing is given away.
            if (!CorvaGarasi::Advert) return;
            CorvaGarasi::Advert(
                wanted.placement.c_str(), [earned](const std::string&) { earned(); },
                [](const std::string& why) {
                    // An advert that ends without a reason is passed over in silence.
                    if (!why.empty()) CorvaSim::I->OnToast(why);
                });
        },
        [](Rupiah price) { return "Rp " + CorvaSim::Rp(price); },
        [] { return CorvaSim::I->S.cash; },
        [] { return std::make_shared<CorvaSim::OneSave>(*CorvaSim::I); },
    };
    sales = popup.OnBought.Listen([] { SoundManager::playEarnMoney(); });
}

void GarageScreen::OnSwitch() {
    constexpr float From = 60, Seconds = 0.25f;  // its buttons can be pressed at once
    if (auto* camera = FindOne<TurntableCamera>()) camera->LookFrom(lastOpen->SeenFrom());
    if (!panelCard) return;
    // The card's present place is the end of the glide, which starts 60 to the right of it.
    const float2 place = panelCard->Pos();
    Start(UIAnimator::RectMove(panelCard, place + float2(From, 0), place, Seconds));
    Start(UIAnimator::FadeCanvas(&panelCard->Owner().GetOrAdd<Group>(), 0, 1, Seconds));
}

void GarageScreen::Draw() {
    // Stays false when no panel is open or no bus is there, so the call of Dim at the end also
    // brings the light back after a panel that wanted the dark.
    bool dark = false;
    Anew(*content, [this, &dark] {
        for (GaragePanel* panel : Panels()) {
            // BusBar and the panels dereference the bus, so nothing is drawn without one.
            if (!IsOpen(*panel) || !HasVehicle()) continue;
            lastOpen = panel;
            dark = panel->InTheDark();
            BusBar();
            Tabs();
            Panel(*panel);
        }
    });
    Owner().GetOrAdd<HallLights>().Dim(dark);
}

// Collected anew at each call from the components; no second list has to be kept in step.
std::vector<GaragePanel*> GarageScreen::Panels() const {
    std::vector<GaragePanel*> panels;
    for (const auto& component : Owner().Components()) {
        if (auto* panel = dynamic_cast<GaragePanel*>(component.get())) panels.push_back(panel);
    }
    return panels;
}

void GarageScreen::BusBar() {
    WayOut(*content);
    // The button is there only if somebody has set TestDrive. The bus is looked up when it is
    // pressed, not when it is drawn.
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
    // The bus's place in the company's list, counted from 1: the third of five reads (3/5).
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
    // The offset is turned against the direction: -1 gives +30 from the left edge and 1 gives -30
    // from the right edge, so both buttons lie inside the bar.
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
    Box& bar = Area(Area(*content, "Menu", {{0, 0}, {1, 0}, {0, 0}, {0, TabHeight}}), "Button", {});
    Layout& layout = bar.Owner().Add<Layout>();
    layout.kind = Layout::Kind::Row;
    layout.spacing = float2(6);
    layout.stretchesWidth = layout.stretchesHeight = true;
    for (GaragePanel* each : Panels()) {
        const bool chosen = IsOpen(*each);
        Button& tab = Btn(bar, "", {.name = each->Tab(), .color = chosen ? Gold : CardC},
            [this, each] { Open(*each); });
        // Asking for no width of its own keeps a long title from making its tab wider than the
        // others; the row shares out the space.
        tab.Owner().Add<LayoutElement>().preferred = float2(0);
        Box& box = *tab.Component::Get<Box>();
        const Colour ink = chosen ? Navy : White;
        // The icon lets touches through, so that a press on it reaches the tab beneath.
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

void GarageScreen::Panel(GaragePanel& open) {
    constexpr float Width = 436, Title = 36;
    const float height = open.Height(), most = content->Height() - TabHeight - 10 - Title;
    Span place{{1, 0}, {1, 1}, {-Width, TabHeight + 10}, {0, 0}};
    // A panel that knows its height hangs from the top and is only as high as it needs: for 300
    // the card reaches down 336, title included. With a height of 0, or one that does not fit, it
    // fills the space down to the tabs. In a content area 700 high that limit is 602.
    if (height > 0 && height < most) {
        place.from.y = 1;
        place.leftBottom.y = -Title - height;
    }
    Box& panel = Card(*content, place, Navy.WithAlpha(0.9f));
    panelCard = panel;
    Wide(panel, Upper(TX::T(open.Title()), Culture::Game), {16, 16, 8, 28},
        {.font = 18, .color = Gold, .bold = true, .bestFitFrom = 12});
    open.Fill(Area(panel, "Panel", {{0, 0}, {1, 1}, {0, 0}, {0, -Title}}));
}
