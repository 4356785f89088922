#include "bus_company/shell/Toasts.h"

#include "bus_company/garage/showroom/CorvaGarasi.h"
#include "engine/base/Clock.h"

#include <algorithm>

namespace {

constexpr float ToastSeconds = 3.2f;
constexpr int AboveDialogs = -2;
constexpr Colour Ground{0.05f, 0.09f, 0.18f};

}  // namespace

void Toasts::OnCreate() {
    OverlayPart::OnCreate();
    toastBox = &ui->safe->Add({.name = "Toast",
        .anchor = {0.5f, 1},
        .pos = {0, -82},
        .size = {660, 50},
        .color = Ground.WithAlpha(0.94f),
        .corner = Corner});
    toastBox->Owner().Add<Canvas>().order = AboveDialogs;
    Box& stripe = toastBox->Add({.name = "Gold",
        .anchor = {0, 0},
        .anchorTo = float2(0, 1),
        .pivot = float2(0, 0.5f),
        .size = {6, 0},
        .color = Gold,
        .corner = 3});
    toastBox->Get<Image>()->takesTouches = stripe.Get<Image>()->takesTouches = false;
    tToast = &T(*toastBox, "", {{0, 0}, {1, 1}, {18, 2}, {-12, -2}},
        {.font = 17, .align = Align::Centre, .bestFitFrom = 11});
    toastBox->Owner().SetActive(false);
}

// Each frame takes one text from the queue, so of several at once the last one stays to be read.
void Toasts::OnFrame(float) {
    if (!sim->S.started) return;
    const float
        seconds = Clock::RealFrameTime();  // it also passes while the company's clock stands still
    if (toastT > 0 && (toastT -= seconds) <= 0) toastBox->Owner().SetActive(false);

    if (!CorvaSim::PendingNotice.empty()) {
        std::string notice = std::exchange(CorvaSim::PendingNotice, {});
        if (std::ranges::find(ui->toasts, notice) == ui->toasts.end()) ui->Toast(std::move(notice));
    } else if (!ui->toasts.empty()) {
        tToast->Set(std::move(ui->toasts.front()));
        ui->toasts.pop_front();
        toastT = ToastSeconds;
        toastBox->Owner().SetActive(true);
    }
    if (toastT <= 0) return;

    Place();
}

// Clock, speeds and cash stay free: over the depot it stands below the top bar, over an open screen
// beside its title, where it covers tabs or the guide's line as a whole, for a moment. Only where a
// dialog has darkened the bar it has that place. In the garage it covers which bus stands there,
// and no panel.
void Toasts::Place() {
    constexpr float HalfWidth = 330;
    const bool beside = ui->PanelOpen() && !ui->modal, guided = beside && !sim->S.tutorialDone;
    const float top = ui->modal ? -2 : guided ? -74 : beside ? -89 : -82,
                bottom = top - (guided ? 68 : 50);
    const float2 from = beside ? float2(0, 1) : float2(0.5f, 1), to = beside ? float2(1) : from;
    float2 low{beside ? 300 : -HalfWidth, bottom}, high{beside ? -116 : HalfWidth, top};
    const bool garage = CorvaGarasi::IsOpen && !beside && !ui->modal;
    if (garage) low = {-350, -142}, high = {150, -80};
    if (toastBox->AnchorMin() == from && toastBox->OffsetMin() == low) return;
    toastBox->SetAnchors(from, to);
    toastBox->SetOffsets(low, high);
    toastBox->Get<Image>()->SetColor(Ground.WithAlpha(beside || garage || ui->modal ? 1 : 0.94f));
}
