/*
 * Builds the panels over the wash bay and keeps them up to date. OnCreate makes a canvas with four
 * cards and keeps plain pointers to the texts and bars that change, so it has to run before
 * UpdateHUD, ShowReceipt or OnFrame. New texts are written at once, but the bars and the fading of
 * the receipt get a target, which OnFrame then approaches frame by frame. The canvas is an object
 * apart from this component, so it is shown, hidden and destroyed along with it by hand.
 */
#include "car_wash/by_hand/CarWashHUD.h"

#include "car_wash/business/ACWToast.h"
#include "car_wash/business/Money.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"

namespace {

constexpr Colour Card{0.03f, 0.08f, 0.13f, 0.84f}, Line{0.13f, 0.24f, 0.33f},
    Water{0.18f, 0.68f, 0.95f}, Fresh{0.2f, 0.8f, 0.5f}, Quiet{0.62f, 0.76f, 0.86f},
    Ink{0.1f, 0.16f, 0.22f}, Faded{0.42f, 0.49f, 0.55f}, Paper{0.98f, 0.965f, 0.92f},
    Green{0.09f, 0.55f, 0.33f};

// Rounded, so a full reading need not mean exactly 1: a share of 0.996 already reads as 100.
int Percent(float share) {
    return HalfEven<int>(share * 100);
}

// Returns the image of the inner box, as its fill is what moves later. The inner box is anchored
// to both corners of the line with no size of its own, so it covers the line whatever size the
// caller asks for.
Image& AddBar(Box& card, float2 pos, float2 size, Colour colour) {
    Box& line = card.Add({.name = "Bar", .pos = pos, .size = size, .color = Line, .corner = 4});
    Box& full = line.Add({.name = "Fill",
        .anchor = {0, 0},
        .anchorTo = float2(1, 1),
        .size = {0, 0},
        .color = colour,
        .corner = 4});
    auto& image = *full.Get<Image>();
    image.kind = Image::Kind::Filled;
    image.SetFill(0);
    return image;
}

}  // namespace

void CarWashHUD::OnCreate() {
    canvas = Canvas::Make("HandsOnBay", 5);
    // The component may be disabled already when it is created, and then the canvas must not show.
    canvas->Owner().SetActive(Enabled());
    Box& screen = *canvas->Get<Box>();
    BuildStage(screen);
    BuildMoney(screen);
    BuildReceipt(screen);
    BuildHint(screen);
}

void CarWashHUD::OnStart() {
    // The button is made here and not in OnCreate, which leaves the owner time to set onLeave
    // after adding the component. Set later than this, it gets no button. The press calls whatever
    // onLeave holds by then, so it may be exchanged afterwards but not emptied.
    if (!onLeave) return;
    AddButton(*canvas->Get<Box>(), "BACK",
        {.name = "Btn_LeaveBay",
            .anchor = {0, 0},
            .pos = {90, 44},
            .size = {140, 44},
            .font = 16,
            .color = Card,
            .corner = 14,
            .translate = true},
        [this] { onLeave(); })
        .onEscape = true;
}

void CarWashHUD::OnEnable() {
    canvas->Owner().SetActive(true);
}

void CarWashHUD::OnDisable() {
    // Checked because the canvas may be missing by now, or not be there yet.
    if (canvas) canvas->Owner().SetActive(false);
}

void CarWashHUD::OnDestroy() {
    if (canvas) canvas->Owner().Destroy();
}

// Offsets count down from the top of the card. The stage bar goes from 42 to 51, the thinner one
// for cleanliness from 54 to 58, and the status starts at 62, so a higher bar needs the ones below
// it moved. The texts stay empty until the first UpdateHUD.
void CarWashHUD::BuildStage(Box& screen) {
    Box& card = screen.Add({.name = "Stage",
        .anchor = {0.5f, 1},
        .pos = {0, -18},
        .size = {440, 86},
        .color = Card,
        .corner = 16});
    stageText = &AddText(
        card, "", {.name = "Label", .pos = {20, -11}, .size = {260, 26}, .font = 20, .bold = true});
    cleanText = &AddText(card, "",
        {.name = "Clean",
            .pos = {270, -14},
            .size = {150, 22},
            .font = 15,
            .color = Quiet,
            .align = Align::TopRight});
    stageFill = &AddBar(card, {20, -42}, {400, 9}, Water);
    cleanFill = &AddBar(card, {20, -54}, {400, 4}, Fresh);
    statusText = &AddText(card, "",
        {.name = "Status", .pos = {20, -62}, .size = {400, 20}, .font = 14, .color = Quiet});
}

void CarWashHUD::BuildMoney(Box& screen) {
    Box& card = screen.Add(
        {.name = "Money", .pos = {20, -18}, .size = {230, 66}, .color = Card, .corner = 16});
    // The player's own coins, as in the trucks' yard, and not what the business has.
    AddImage(card, {Texture::Packaged("Panels/Coin")},
        {.name = "Coin", .pivot = float2(0.5f), .pos = {34, -33}, .size = float2(38)});
    moneyText = &AddText(
        card, "", {.name = "Coins", .pos = {62, -9}, .size = {160, 30}, .font = 24, .bold = true});
    jobsText = &AddText(card, "",
        {.name = "Jobs", .pos = {62, -40}, .size = {160, 20}, .font = 14, .color = Quiet});
}

void CarWashHUD::BuildReceipt(Box& screen) {
    Box& panel = screen.Add({.name = "Receipt",
        .anchor = {1, 0.5f},
        .pivot = float2(1, 0.5f),
        .pos = {-44, 0},
        .size = {320, 262},
        .color = Paper,
        .corner = 18});
    receiptPanel = &panel;
    // OnFrame fades the whole panel through this group and takes it for granted.
    panel.Owner().Add<Group>();
    AddText(panel, "Receipt",
        {.name = "Title",
            .pos = {26, -20},
            .size = {268, 30},
            .font = 22,
            .color = Ink,
            .bold = true,
            .translate = true});
    receiptBody = &AddText(panel, "",
        {.name = "Lines", .pos = {26, -62}, .size = {150, 80}, .font = 17, .color = Ink});
    // Labels and sums are two texts with the same top, font and height, so that line by line they
    // stand side by side. A change of font or place in one has to be made in the other. The sums
    // end at 150 + 144 = 294, which is also where the title and the total end.
    receiptSums = &AddText(panel, "",
        {.name = "Sums",
            .pos = {150, -62},
            .size = {144, 80},
            .font = 17,
            .color = Ink,
            .align = Align::TopRight});
    receiptMarks = &AddText(panel, "",
        {.name = "Marks", .pos = {26, -142}, .size = {268, 24}, .font = 15, .color = Faded});
    panel.Add(
        {.name = "Rule", .pos = {26, -176}, .size = {268, 2}, .color = Colour{0.8f, 0.77f, 0.7f}});
    receiptTotal = &AddText(panel, "",
        {.name = "Total",
            .pos = {26, -192},
            .size = {268, 44},
            .font = 32,
            .color = Green,
            .align = Align::TopRight,
            .bold = true});
    // Hidden until ShowReceipt, and OnFrame leaves a hidden panel alone.
    panel.Owner().SetActive(false);
}

void CarWashHUD::BuildHint(Box& screen) {
    Box& card = screen.Add({.name = "Hint",
        .anchor = {0.5f, 0},
        .pos = {50, 22},
        .size = {840, 44},
        .color = Card,
        .corner = 14});
    hintText = &AddText(card, "", {.font = 18, .align = Align::Centre, .bestFitFrom = 13});
    // The text was given neither place nor size above, as it gets both from the card here.
    hintText->Owner().Get<Box>()->Fill(10);
}

// Called in every frame while there is a car, so it may be called with unchanged values at no
// harm. The two bars get targets and follow in OnFrame, which keeps them from jumping when a new
// stage starts at 0.
void CarWashHUD::UpdateHUD(
    Stage stage, float stageProgress, float clean, const std::string& status, int money, int jobs) {
    stageText->Set(WashStageController::Label(stage));
    cleanText->Set(TX::F("Clean {0}%", Percent(clean)));
    moneyText->Set(Rp(money));
    jobsText->Set(TX::F("Cars finished: {0}", jobs));
    // The status is translated by itself before it goes into the translated pattern. An empty one
    // clears the line, or "Worker:" would stand there with nothing after it.
    statusText->Set(status.empty() ? "" : TX::F("Worker: {0}", TX::T(status)));
    // Written here and not in BuildHint, because leastPay is set from outside after the card has
    // been built.
    hintText->Set(TX::F(
        "Just watch: each car earns you {0} or more. These are your own coins, not the business's cash.",
        Rp(leastPay)));
    stageTarget = stageProgress;
    cleanTarget = clean;
}

void CarWashHUD::ShowReceipt(const Receipt& receipt, int) {
    // With the HUD disabled its canvas is hidden and a receipt would go unseen, so a toast tells
    // the total instead.
    if (!Enabled())
        return ACWToast::Show(
            TX::F("Hand wash: {0} for your own coins", Rp(receipt.total)), ACWToast::Tone::Good);

    // OnFrame fades only an active panel, so it has to be switched on here. The opacity is not
    // reset: a receipt that comes while the last one still fades out goes on from there.
    receiptPanel->Owner().SetActive(true);
    receiptBody->Set(TX::T("Wash fare") + "\n" + TX::T("Shine bonus") + "\n" + TX::T("Tip"));
    // In the same order as the labels above: fare, bonus, tip.
    receiptSums->Set(Rp(receipt.fare) + "\n" + Rp(receipt.qualityBonus) + "\n" + Rp(receipt.tip));
    receiptMarks->Set(TX::F(
        "Cleanliness {0}%   Shine {1}%", Percent(receipt.cleanliness), Percent(receipt.shine)));
    receiptTotal->Set("+ " + Rp(receipt.total));
    receiptTarget = 1;
}

void CarWashHUD::OnFrame(float dt) {
    constexpr float BarsPerSecond = 6, FadesPerSecond = 4, Smallest = 0.92f;
    // Goes a part of the remaining way in each frame, a tenth of it at 60 frames a second. The
    // clamp keeps a frame longer than a sixth of a second from shooting past the target. Changes
    // up to 0.0001 are left out, so at that rate a bar comes to rest within about 0.001 of its
    // target.
    const auto fill = [dt](Image& bar, float target) {
        const float next = std::lerp(bar.Fill(), target, Clamp01(BarsPerSecond * dt));
        if (std::abs(next - bar.Fill()) > 1e-4f) bar.SetFill(next);
    };
    fill(*stageFill, stageTarget);
    fill(*cleanFill, cleanTarget);

    // The bars come before this, as they have to move without a receipt too.
    if (!receiptPanel->Owner().Active()) return;
    // At 4 a second a full fade takes a quarter of a second, and the panel grows from 0.92 to full
    // size with it.
    receiptAlpha = MoveTowards(receiptAlpha, receiptTarget, FadesPerSecond * dt);
    receiptPanel->Get<Group>()->opacity = receiptAlpha;
    receiptPanel->SetScale(std::lerp(Smallest, 1.0f, receiptAlpha));
    // The target is checked too, since a receipt just asked for may still stand at 0. Comparing
    // with exactly 0 works because MoveTowards ends on its target and does not merely come near
    // it.
    if (receiptAlpha == 0 && receiptTarget == 0) receiptPanel->Owner().SetActive(false);
}
