/*
 * Builds the panels for pay and for the finished trip, and ties them to the managers on the game's
 * object. The job manager asks `settle` for the amount, which closes the driver's account in
 * TrainFee and fills in the reasons. The pay panel then takes the place of the canvas's arrival
 * panel, so the canvas has to be built with its Box and that panel before this runs.
 */
#include "driving/train/TrainPay.h"

#include "driving/delivery/GameManager.h"
#include "driving/delivery/JobManager.h"
#include "driving/delivery/screen/ScreenKit.h"
#include "driving/train/TrainCanvas.h"
#include "driving/train/TrainFee.h"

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

// What the trip still pays, and for a while why it is less than before.
TrainFee& AddFee(Box& screen, GameManager& game) {
    // Lives on the game's object and not on a plate, so hiding a plate does not stop the account.
    auto& fee = game.Owner().Add<TrainFee>();
    constexpr float High = 42;
    Box& plate = AddPlate(screen,
        {.name = "Fee", .anchor = {0.5f, 1}, .pos = {0, -CornerMargin}, .size = {200, High}});
    AddIcon(plate, "Coin", {32, -21}, 26, Colour{1, 1, 1, 1});
    fee.amountText = AddText(plate, "",
        {.name = "Amount",
            .pos = {56, -6},
            .size = {130, 30},
            .font = 23,
            .color = Gold,
            .align = Align::Left,
            .bold = true});
    // A plate of its own, because TrainFee::Tell switches the text's parent on and off while the
    // amount stays in view. It hangs below the fee by that plate's height and a gap.
    Box& reason = AddPlate(screen, {.name = "Reason",
                                       .anchor = {0.5f, 1},
                                       .pos = {0, -CornerMargin - High - CornerGap},
                                       .size = {430, 34}});
    fee.reasonText = AddText(reason, "",
        {.anchor = {0.5f, 0.5f},
            .size = {406, 26},
            .font = 18,
            .color = Cream,
            .align = Align::Centre,
            .bestFitFrom = 11});
    return fee;
}

}  // namespace

void AddTrainPay(TrainCanvas& canvas, GameManager& game) {
    constexpr float2 Size{480, 440};
    Box& screen = *canvas.Get<Box>();
    auto& gps = game.Owner().Add<GPSManager>();
    gps.gameManager = game;
    auto& job = game.Owner().Add<JobManager>();
    job.gpsManager = gps;
    job.finishDistance = 1;  // trains stop exactly there

    Box& pay = AddPanel(screen, {.name = "FinishPanel", .size = Size}, "You have arrived");
    // The card lies inside the panel, so its parent is handed over to be shown and hidden as a
    // whole.
    job.FinishPanel = pay.Parent()->Owner();
    job.finishRewardText = AddCoins(pay);
    Text& losses = AddText(pay, "",
        {.name = "Losses",
            .anchor = {0.5f, 1},
            .pos = {0, -154},
            .size = {430, 80},
            .font = 17,
            .color = Cream,
            .align = Align::Centre,
            .bestFitFrom = 11});
    // AddFee runs once, here, while the function is being made; settling later just uses the fee
    // it answered. Arrive has to come first, since it can still take half for a late brake. With
    // 10000 at most and one red signal passed, 7000 is paid.
    job.settle = [&fee = AddFee(screen, game), &losses](int most) {
        fee.Arrive();
        losses.Set(fee.Losses());
        return fee.Paid(most);
    };
    // The Enter key belongs to the plain claim, not to the double one.
    Choice(pay, "CLAIM", 266, false, [&job] { job.ClaimNormal(); }).onEnter = true;
    Choice(pay, "CLAIM DOUBLE", 352, true, [&job] { job.ClaimDoubleWithAds(); });
    // The old panel goes before the name is given to the new one; the other way round the pay
    // panel would be destroyed. TrainCanvas opens whatever stands here on arrival.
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
    // Holds the game by reference, so the manager has to live as long as this button.
    Choice(back, "NEXT JOB", 206, true, [&game] { game.TombolNextJob(); }).onEnter = true;
}
