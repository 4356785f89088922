#include "bus_company/shell/Toasts.h"

#include "engine/base/Clock.h"
#include "engine/base/TX.h"

#include <algorithm>

namespace {

constexpr float ToastSeconds = 3.2f;
constexpr int AboveDialogs = -2;
constexpr Colour Ground{0.05f, 0.09f, 0.18f};

}  // namespace

void Toasts::OnCreate() {
    OverlayPart::OnCreate();
    // Over the company's name. Whatever is open, nobody reads or presses anything there that could
    // not wait: clock, speeds and cash stay free, and so do titles, tabs and switches.
    toastBox = &ui->safe->Add({.name = "Toast", .color = Ground, .corner = Corner});
    toastBox->SetAnchors({0, 1}, {0.5f, 1});
    toastBox->SetOffsets({6, -65}, {-222, -4});
    toastBox->Owner().Add<Canvas>().order = AboveDialogs;
    Box& stripe = toastBox->Add({.name = "Gold",
        .anchor = {0, 0},
        .anchorTo = float2(0, 1),
        .pivot = float2(0, 0.5f),
        .size = {6, 0},
        .color = Gold,
        .corner = 3});
    toastBox->Get<Image>()->takesTouches = stripe.Get<Image>()->takesTouches = false;
    tToast = &T(*toastBox, "", {{0, 0}, {1, 1}, {18, 2}, {-10, -2}},
        {.font = 17, .align = Align::Left, .bestFitFrom = 10});
    toastBox->Owner().SetActive(false);
}

void Toasts::AddReturn(const std::string& text, Rupiah profit) {
    returns = {returns.buses + 1, returns.profit + profit, text};
}

// On a fast clock a bus comes home every second or two, and the player still wants to read who he
// is and hear of all else. So one message tells of all that have come since the last.
void Toasts::TellOfReturns() {
    constexpr float Apart = 20;  // seconds
    if (returns.buses == 0 || untilReturns > 0 || Showing()) return;
    ui->Toast(returns.buses == 1 ? returns.text
                                 : CorvaSim::SignFirst(TX::F("{0} buses are back. Profit Rp {1}",
                                       returns.buses, CorvaSim::RpShort(returns.profit))));
    ui->CashSound(0.6f);
    returns = {};
    untilReturns = Apart;
}

// Each frame takes one text from the queue, so of several at once the last one stays to be read.
void Toasts::OnFrame(float) {
    if (!sim->S.started) return;
    const float
        seconds = Clock::RealFrameTime();  // it also passes while the company's clock stands still
    if (toastT > 0 && (toastT -= seconds) <= 0) toastBox->Owner().SetActive(false);
    untilReturns -= seconds;

    if (!CorvaSim::PendingNotice.empty()) {
        std::string notice = std::exchange(CorvaSim::PendingNotice, {});
        if (std::ranges::find(ui->toasts, notice) == ui->toasts.end()) ui->Toast(std::move(notice));
    } else if (!ui->toasts.empty()) {
        tToast->Set(std::move(ui->toasts.front()));
        ui->toasts.pop_front();
        toastT = ToastSeconds;
        toastBox->Owner().SetActive(true);
    } else {
        TellOfReturns();
    }
}
