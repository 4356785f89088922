#include "bus_company/shell/CorvaUI.h"

#include <algorithm>

namespace {

constexpr float ToastSeconds = 3.2f;
constexpr Colour Ground{0.05f, 0.09f, 0.18f};

}  // namespace

void CorvaUI::BuildToast() {
    toastBox = &safe->Add({.name = "Toast",
        .anchor = {0.5f, 1},
        .pos = {0, -82},
        .size = {660, 50},
        .color = Ground.WithAlpha(0.94f),
        .corner = Corner});
    Box& stripe = toastBox->Add({.name = "Gold",
        .anchor = {0, 0},
        .anchorTo = float2(0, 1),
        .pivot = float2(0, 0.5f),
        .size = {6, 0},
        .color = Gold,
        .corner = 3});
    toastBox->Get<Image>()->takesTouches = stripe.Get<Image>()->takesTouches = false;
    tToast = &T(*toastBox, "",
        {.anchor = {0.5f, 0.5f},
            .size = {630, 46},
            .font = 17,
            .align = Align::Centre,
            .bestFitFrom = 11});
    toastBox->Owner().SetActive(false);
}

void CorvaUI::BuildGuideBox() {
    tutBox = &safe->Add({.name = "Tutorial",
        .anchor = {0, 0},
        .pos = {20, 92},
        .size = {470, 150},
        .color = Ground.WithAlpha(0.96f),
        .corner = Corner});
    tutBox->Add({.name = "Gold",
        .anchorTo = float2(1, 1),
        .pivot = float2(0.5f, 1),
        .size = {-16, 4},
        .color = Gold,
        .corner = 2});
    KeepTranslated(
        T(*tutBox, "GUIDE",
            {.name = "Heading", .pos = {16, -10}, .size = {200, 20}, .font = 13, .color = Gold}),
        "GUIDE");
    tTut = &T(*tutBox, "", {{0, 0}, {1, 1}, {16, 44}, {-16, -32}}, {.font = 16, .bestFitFrom = 11});
    const Button& skip = Btn(*tutBox, "Skip tutorial",
        {.name = "Skip",
            .anchor = {1, 0},
            .pos = {-87, 25},
            .size = {150, 30},
            .font = 12,
            .color = CardC,
            .translate = true},
        [this] { SkipTutorial(); });
    KeepTranslated(*skip.Owner().Below<Text>(Find::All), "Skip tutorial");
    tutBox->Owner().SetActive(false);
}

// Each frame takes one text from the queue, so of several at once the last one stays to be read.
void CorvaUI::ToastStep(float seconds) {
    if (toastT > 0 && (toastT -= seconds) <= 0) toastBox->Owner().SetActive(false);

    if (!CorvaSim::PendingNotice.empty()) {
        std::string notice = std::exchange(CorvaSim::PendingNotice, {});
        if (std::ranges::find(toasts, notice) == toasts.end()) Toast(std::move(notice));
    } else if (!toasts.empty()) {
        tToast->Set(std::move(toasts.front()));
        toasts.pop_front();
        toastT = ToastSeconds;
        toastBox->Owner().SetActive(true);
    }
    if (toastT <= 0) return;

    // An open panel reaches up to the top bar, so the toast lies over the bar.
    const float2 place{0, PanelOpen() ? -20 : -82};
    if (toastBox->Pos() == place) return;
    toastBox->SetPos(place);
    toastBox->Get<Image>()->SetColor(Ground.WithAlpha(PanelOpen() ? 1 : 0.94f));
}
