#include "car_wash/screens/WashPanel.h"

#include "car_wash/screens/WashSounds.h"

WashPanel& AddPanel(Box& screen, const std::string& english, const char* icon, float2 size) {
    constexpr float Crest = 54;
    Box& dimmed = screen.Add({.name = english, .color = wash::Shade});
    dimmed.Fill();
    auto& panel = dimmed.Owner().Add<WashPanel>();
    auto& behind = dimmed.Owner().Add<PointerEvents>();
    behind.click.push_back([&panel](const PointerEvent&) { panel.Close(); });

    Box& card = dimmed.Add({.name = "Card",
        .anchor = {0.5f, 0.5f},
        .size = size,
        .color = wash::Deep.WithAlpha(1),
        .corner = 18});
    card.Owner().Add<PointerEvents>().click.push_back([](const PointerEvent&) {});
    Box& crest = card.Add({.name = "Crest",
        .anchor = {0, 1},
        .anchorTo = float2(1, 1),
        .pivot = float2(0.5f, 1),
        .size = {0, Crest},
        .color = wash::Crest,
        .corner = 18});
    wash::HangFoam(crest);
    wash::Icon(crest, icon, {36, -Crest / 2}, 30);
    wash::T(crest, english,
        {.pos = {62, -10}, .size = {size.x - 150, 34}, .font = 26, .bold = true, .wrap = false});
    wash::IconBtn(crest, "", "ic_close",
        {.name = "Btn_Close",
            .anchor = {1, 1},
            .pos = {-32, -Crest / 2},
            .size = {38, 38},
            .color = wash::Ink},
        [&panel] {
            WashSounds::Click();
            panel.Close();
        })
        .onEscape = true;
    panel.body = card.Add({.name = "Body"});
    panel.body->Fill();
    panel.body->SetOffsets({0, 0}, {0, -Crest - 26});
    panel.Close();
    return panel;
}

void WashPanel::Open() {
    CloseAll(*Component::Get<Box>()->Parent());
    OpenOver();
}

void WashPanel::OpenOver() {
    Pointer::Opened();
    Owner().SetActive(true);
    if (onOpen) onOpen();
    Refresh();
}

void WashPanel::Close() {
    if (!IsOpen()) return;
    Owner().SetActive(false);
    if (onClose) onClose();
}

void WashPanel::Toggle() {
    WashSounds::Click();
    IsOpen() ? Close() : Open();
}

void WashPanel::CloseAll(Box& screen) {
    for (WashPanel* panel : screen.Owner().AllBelow<WashPanel>())
        panel->Close();
}
