#include "bus_company/shell/Toasts.h"

#include "app/adverts/AdvertNetwork.h"
#include "app/loading/SceneLoading.h"
#include "app/localisation/Localization.h"
#include "app/localisation/Retold.h"
#include "engine/base/Clock.h"
#include "engine/base/TX.h"

#include <algorithm>

namespace {

constexpr float ToastSeconds = 3.2f;
constexpr int AboveDialogs = -2;
constexpr float SideRoom = 20;

}  // namespace

void Toasts::OnCreate() {
    OverlayPart::OnCreate();
    toastBox = &ui->safe->Add({.name = "Toast",
        .anchor = {0.5f, 0},
        .pivot = float2(0.5f, 0),
        .color = Gold,
        .corner = 8});
    toastBox->Owner().Add<Canvas>().order = AboveDialogs;
    toastBox->Get<Image>()->takesTouches = false;
    tToast = &T(*toastBox, "", {{0, 0}, {1, 1}, {SideRoom, 1}, {-SideRoom, -1}},
        {.font = 16, .color = Navy.WithAlpha(1), .align = Align::Centre, .bestFitFrom = 10});
    toastBox->Owner().SetActive(false);
    languages = Localization::Changed.Listen([this] {
        news = Retold(news);
        returns.text = Retold(returns.text);
    });
}

// A line between the tabs and whatever is open, where nothing is covered. Dialogs reach further
// down, but then nobody can press the tabs.
void Toasts::PlaceToast() {
    constexpr float Height = 28, AboveTabs = 77, BelowDialog = 10;
    const float room = ui->safe->Width() - 24;
    toastBox->SetSize({std::min(tToast->WidthUnwrapped() + 2 * SideRoom + 4, room), Height});
    toastBox->SetPos({0, ui->modal ? BelowDialog : AboveTabs});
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

void Toasts::Tell(std::string text, Kind kind) {
    tToast->Set(std::move(text));
    told = kind;
    toastT = ToastSeconds;
    toastBox->Owner().SetActive(true);
}

// Whoever walks about in the yard or still waits for it sees none of this. And what was left over
// from the last time may have changed while he was away.
bool Toasts::Seen() const {
    return ui->Get<Canvas>()->Enabled() && !SceneLoading::Showing() && sim->PendingAwaySec <= 0;
}

// A concern waits until it has stood for its whole time: an answer may have cut it short.
void Toasts::TellNext() {
    for (auto& concerns = sim->S.concerns; Seen() && !concerns.empty(); concerns.pop_front()) {
        if (std::string text = sim->Words(concerns.front()); !text.empty())
            return Tell(std::move(text), Kind::Concern);
    }
    if (!news.empty()) return Tell(std::exchange(news, {}), Kind::News);
    TellOfReturns();
}

// Each frame takes one answer from the queue, so of several at once the last one stays to be read.
void Toasts::OnFrame(float) {
    if (!sim->S.started || AdvertNetwork::Showing()) return;
    const float
        seconds = Clock::RealFrameTime();  // it also passes while the company's clock stands still
    if (Showing() && (toastT -= seconds) <= 0) {
        toastBox->Owner().SetActive(false);
        // There may be none any more: a bankrupt player has just founded his next company.
        auto& concerns = sim->S.concerns;
        if (told == Kind::Concern && Seen() && !concerns.empty()) concerns.pop_front();
    }
    untilReturns -= seconds;

    if (!CorvaSim::PendingNotice.empty()) {
        std::string notice = std::exchange(CorvaSim::PendingNotice, {});
        if (std::ranges::find(ui->toasts, notice) == ui->toasts.end()) ui->Toast(std::move(notice));
    } else if (!ui->toasts.empty()) {
        Tell(std::move(ui->toasts.front()), Kind::Answer);
        ui->toasts.pop_front();
    } else if (!Showing() || told == Kind::News) {
        TellNext();
    }
    if (Showing()) PlaceToast();
}
