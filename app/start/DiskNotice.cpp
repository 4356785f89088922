/*
 * Keeps a small plate on a canvas of its own and shows it when Preferences changes between failing
 * and saving again. Add builds the plate hidden; OnFrame compares the present state with the one
 * last told, so a lasting failure is announced once and not in each frame.
 */
#include "app/start/DiskNotice.h"

#include "app/loading/SceneLoading.h"
#include "app/panels/Card.h"
#include "engine/base/Clock.h"
#include "engine/base/Preferences.h"

namespace {

// Above the canvas of Services at 20,001, below the loading screen at 29,000.
constexpr int OverScenes = 20'002;
constexpr float BadNews = 8, GoodNews = 4;  // seconds

// TX
constexpr const char *Fails = "Your progress cannot be saved! Is the disk full?",
                     *Works = "Your progress is saved again";

}  // namespace

void DiskNotice::Add() {
    constexpr float2 Size{460, 52};  // between the title and the wallet
    Canvas& screen = Canvas::Make("DiskNotice", OverScenes);
    screen.Owner().Keep();
    Box& plate = screen.Get<Box>()->Add({.name = "Notice",
        .anchor = {0.5f, 1},
        .pos = {0, -12},
        .size = Size,
        .color = Navy,
        .corner = 12});
    auto& notice = screen.Owner().Add<DiskNotice>();
    notice.plate = plate;
    notice.words = AddText(plate, "",
        {.anchor = {0.5f, 0.5f},
            .size = Size - float2(36, 8),
            .font = 21,
            .color = Cream,
            .align = Align::Centre,
            .bold = true,
            .bestFitFrom = 13});
    plate.Get<Graphic>()->takesTouches = notice.words->takesTouches = false;
    // The plate is switched off, not the canvas, whose OnFrame has to go on running.
    plate.Owner().SetActive(false);
}

void DiskNotice::OnFrame(float) {
    // Nothing is noted or counted down meanwhile: a failure that starts and ends behind the
    // loading screen is not mentioned, and one that lasts is told afterwards.
    if (SceneLoading::Showing()) return;  // the player is told when he sees it
    const bool fails = Preferences::SavingFails();
    if (std::exchange(told, fails) != fails) {
        words->Set(fails ? Fails : Works);
        words->SetColor(fails ? Gold : Cream);
        left = fails ? BadNews : GoodNews;
        plate->Owner().SetActive(true);
    } else if (left > 0 && (left -= Clock::RealFrameTime()) <= 0) {
        plate->Owner().SetActive(false);
    }
}
