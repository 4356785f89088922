#include "driving/train/TrainPay.h"

#include "driving/delivery/GameManager.h"
#include "driving/delivery/JobManager.h"
#include "driving/delivery/screen/ScreenKit.h"
#include "driving/train/TrainCanvas.h"

namespace {

// Answers the amount, for whoever fills it in.
Text& AddCoins(Box& card) {
    AddIcon(card, "Coin", {130, -120}, 52, Colour{1, 1, 1, 1});
    return AddText(card, "0",
        {.name = "Coins",
            .pos = {170, -92},
            .size = {240, 56},
            .font = 46,
            .color = Gold,
            .align = Align::Left,
            .bold = true,
            .bestFitFrom = 24});
}

}  // namespace

void AddTrainPay(TrainCanvas& canvas, GameManager& game) {
    constexpr float2 Size{480, 380};
    Box& screen = *canvas.Get<Box>();
    auto& gps = game.Owner().Add<GPSManager>();
    gps.gameManager = game;
    auto& job = game.Owner().Add<JobManager>();
    job.gpsManager = gps;
    job.finishDistance = 1;  // trains stop exactly there

    Box& pay = AddPanel(screen, {.name = "FinishPanel", .size = Size}, "You have arrived");
    job.FinishPanel = pay.Parent()->Owner();
    job.finishRewardText = AddCoins(pay);
    Choice(pay, "CLAIM", 206, false, [&job] { job.ClaimNormal(); }).onEnter = true;
    Choice(pay, "CLAIM DOUBLE", 292, true, [&job] { job.ClaimDoubleWithAds(); });
    canvas.arrivalModal->Destroy();
    canvas.arrivalModal = job.FinishPanel;

    Box& back = AddPanel(screen, {.name = "BackPanel", .size = {Size.x, 290}}, "TRIP COMPLETED");
    job.BackPanel = back.Parent()->Owner();
    job.currentMoneyText = AddText(back, "0",
        {.name = "Coins",
            .anchor = {0.5f, 1},
            .pos = {0, -110},
            .size = {420, 44},
            .font = 28,
            .color = Gold,
            .align = Align::Centre,
            .bestFitFrom = 16});
    Choice(back, "NEXT JOB", 206, true, [&game] { game.TombolNextJob(); }).onEnter = true;
}
