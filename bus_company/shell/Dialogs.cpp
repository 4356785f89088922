#include "bus_company/shell/Overlay.h"
#include "engine/base/TX.h"

#include <algorithm>

Box& Overlay::Modal(float width, float height) {
    CloseModal();
    Pointer::Opened();
    Box& shade = Root().Add({.name = "Modal", .color = ModalShade});
    shade.Fill();
    modal = shade.Owner();

    const float2 half{width / 2, height / 2};
    const auto layer = [&](const char* name, float2 min, float2 max, Colour colour,
                           float corner) -> Box& {
        Box& box = shade.Add(
            {.name = name, .anchor = {0.5f, 0.5f}, .color = colour, .corner = corner});
        box.SetPivot({0.5f, 0.5f});
        box.SetOffsets(min, max);
        return box;
    };
    Box& shadow = layer(
        "CardShadow", -half - float2(6, 14), half + float2(6, -2), {0, 0, 0, 0.6f}, 18);
    Box& frame = layer("CardFrame", -half - 3.0f, half + 3.0f, ModalFrame, 15);
    Box& card = layer("Card", -half, half, Navy.WithAlpha(1), 12);
    shadow.Get<Image>()->takesTouches = frame.Get<Image>()->takesTouches = false;
    Plain(card, {.name = "Gold",
                    .anchor = {0, 1},
                    .anchorTo = float2(1, 1),
                    .pivot = float2(0.5f, 1),
                    .size = {-16, 5},
                    .color = Gold,
                    .corner = 2});

    // A small window shows the whole card, down to a size that can still be read.
    const float fits = std::min({1.0f, (shade.Height() - 2 * ModalMarginY) / height,
        (shade.Width() - 2 * ModalMarginX) / width});
    for (Box* each : {&shadow, &frame, &card})
        each->SetScale(std::max(fits, 0.6f));
    return card;
}

void Overlay::CloseModal() {
    if (modal) modal->Destroy();
    modal = nullptr;
}

void Overlay::Confirm(const std::string& question, std::function<void()> yes, Answer answer) {
    Click();
    Box& card = Modal(560, 230);
    Line(card, question, 25, {500, 110}, 18);
    Choice(card, "YES", {120, 44}, {200, 50}, answer == Answer::Destroys ? DarkRed : Gold,
        [this, yes = std::move(yes)] {
            CloseModal();  // first, since the action may open a dialog of its own
            yes();
        });
    Choice(card, "CANCEL", {-120, 44}, {200, 50}, CardHi, [this] { Dismiss(); });
}

void Overlay::Dismiss() {
    Click();
    CloseModal();
}
