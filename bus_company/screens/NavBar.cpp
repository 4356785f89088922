#include "bus_company/screens/NavBar.h"

#include "app/localisation/Localization.h"
#include "bus_company/garage/showroom/CorvaGarasi.h"
#include "bus_company/look/CorvaFont.h"
#include "engine/base/Clock.h"
#include "engine/base/Resources.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <cmath>

namespace {

// The label's distances from the left, the bottom, the right and the top.
struct TabLayout {
    float left, bottom, right, top;
    float2 iconAnchor, iconPos;
    float iconSize;
};
constexpr TabLayout Layouts[] = {
    {46, 3, 8, 3, {0, 0.5f}, {12, 0}, 30},  // beside it
    {34, 3, 3, 3, {0, 0.5f}, {7, 0}, 24},   // in a narrow tab
    {2, 2, 2, 32, {0.5f, 1}, {0, -5}, 26},  // the icon above the label
};

Text& Label(Button& button) {
    return *button.Owner().Below<Text>(Find::All);
}

}  // namespace

void NavBar::OnCreate() {
    OverlayPart::OnCreate();
    Box& bar = ui->safe->Add({.name = "Nav",
        .anchor = {0, 0},
        .anchorTo = float2(1, 0),
        .pivot = float2(0.5f, 0),
        .size = {0, 76},
        .color = Navy});
    Box& line = bar.Add({.name = "Gold",
        .anchor = {0, 1},
        .anchorTo = float2(1, 1),
        .pivot = float2(0.5f, 1),
        .size = {0, 3},
        .color = Gold});
    line.Owner().Add<LayoutElement>().leftOut = true;
    BarBleed(bar, true);

    Layout& layout = bar.Owner().Add<Layout>();
    layout.kind = Layout::Kind::Row;
    layout.padding = {.left = 10, .right = 10, .top = 10, .bottom = 8};
    layout.spacing = float2(8);
    layout.stretchesWidth = layout.stretchesHeight = true;

    for (const char* tab : Tabs) {
        Button& button = Btn(bar, tab, {.font = 15, .color = CardC}, [this, tab] { Toggle(tab); });
        // All are as wide, whatever their labels would like.
        button.Owner().Add<LayoutElement>().preferred = float2(0);
        KeepTranslated(Label(button), [tab] { return NavLabel(tab); });
        navBtns.push_back(&button);
        const Sprite icon{Texture::Packaged("Corva/UI/nav_" + Lower(tab))};
        AddImage(*button.Component::Get<Box>(), icon, {.name = "Icon", .anchor = {0, 0.5f}})
            .takesTouches = false;
    }
}

// Where there is nothing left to leave, Escape leads to the menu, as it does while driving.
void NavBar::OnFrame(float) {
    navBtns.back()->onEscape = !ui->PanelOpen() && !CorvaGarasi::IsOpen;
}

void NavBar::Toggle(const std::string& tab) {
    ui->Click();
    if (tab == "Dealer") {
        CorvaGarasi::ToDealer();
        return Refresh();  // the hall takes a moment
    }
    CorvaGarasi::Close();
    if (tab == ui->screen && ui->PanelOpen())
        ui->Close();
    else
        ui->Open(tab);
}

std::string NavBar::NavLabel(const std::string& tab) {
    const std::string label = TX::T(tab);
    if (CharCount(label) < 4 || !Localization::IsAllCaps(label) || Localization::IsAllCaps(tab))
        return label;
    return FirstChars(label, 1) + Lower(SkipChars(label, 1));
}

void NavBar::FitTabs() {
    const float width = navBtns.front()->Component::Get<Box>()->Width();
    const std::pair words{Localization::Current(), CorvaFont::Index()};
    if (std::abs(width - fittedWidth) < 0.5f && words == fittedWords) return;
    fittedWidth = width;
    fittedWords = words;

    float needed = 0;
    for (Button* button : navBtns)
        needed = std::max(needed, Label(*button).WidthUnwrapped());
    // All look alike: the first layout that suits the longest label.
    const auto fits = [&](const TabLayout& each) {
        return needed <= width - each.left - each.right;
    };
    const auto found = std::ranges::find_if(Layouts, fits);
    const TabLayout& layout = found == std::end(Layouts) ? *std::prev(found) : *found;
    for (Button* button : navBtns) {
        Label(*button).Component::Get<Box>()->SetOffsets(
            {layout.left, layout.bottom}, {-layout.right, -layout.top});
        Box& icon = *button->Owner().Below("Icon")->Get<Box>();
        icon.SetAnchors(layout.iconAnchor, layout.iconAnchor);
        icon.SetPivot(layout.iconAnchor);
        icon.SetPos(layout.iconPos);
        icon.SetSize(float2(layout.iconSize));
    }
}

void NavBar::Refresh() {
    FitTabs();
    const std::string_view open = CorvaGarasi::AtDealer() ? "Dealer" : std::string_view(ui->screen);
    for (size_t i = 0; i < navBtns.size(); ++i)
        Mark(*navBtns[i], open == Tabs[i]);
}

void NavBar::Pulse(std::string_view tab) {
    const float pulse = 0.06f * float(std::sin(6 * Clock::RealTime()));
    for (size_t i = 0; i < navBtns.size(); ++i) {
        const bool pulses = Tabs[i] == tab && ui->screen != Tabs[i];
        navBtns[i]->Component::Get<Box>()->SetScale(pulses ? 1 + pulse : 1);
    }
}

void NavBar::Mark(Button& button, bool chosen) {
    const Colour ink = chosen ? Navy.WithAlpha(1) : White;
    button.Component::Get<Image>()->SetColor(chosen ? Gold : CardC);
    Label(button).SetColor(ink);
    if (const Object* icon = button.Owner().Below("Icon")) icon->Get<Image>()->SetColor(ink);
}
