#include "driving/delivery/screen/DrivingScreen.h"

#include "app/fit/SafeAreaFit.h"
#include "app/localisation/LocalizedText.h"
#include "app/wallet/CurrencyManager.h"
#include "driving/delivery/GameManager.h"
#include "driving/delivery/JobManager.h"
#include "driving/delivery/cargo/CargoManager.h"
#include "driving/delivery/screen/Dashboard.h"
#include "driving/delivery/screen/ScreenKit.h"
#include "driving/delivery/way/JourneyRouteUI.h"
#include "engine/base/Preferences.h"
#include "engine/base/TX.h"
#include "engine/device/Device.h"
#include "vehicles/driving/DriveCamera.h"
#include "vehicles/driving/controls/ButtonManager.h"
#include "vehicles/driving/controls/ClearDials.h"
#include "vehicles/driving/controls/DriveControls.h"

namespace {

constexpr float2 WalletSize{142, 38};

Box& AddWhole(Box& parent, const char* name) {
    Box& box = parent.Add({.name = name});
    box.Fill();
    return box;
}

// Whoever drives for the first time reads how, until he does.
class FirstDrive : public Component {
public:
    static constexpr const char* Known = "Driving_KeysKnown";
    Ref<Vehicle> vehicle;

    void OnFrame(float dt) override {
        constexpr float Enough = 60;  // metres
        driven += std::abs(vehicle->Speed()) * dt;
        if (driven < Enough) return;
        Preferences::SetInt(Known, 1);
        Owner().Destroy();
    }

private:
    float driven = 0;
};

// Names each view for a moment, as the player comes to it.
class ViewName : public Component {
public:
    Ref<DriveCamera> eye;
    Ref<Text> name;
    Ref<Object> plate;

    void OnStart() override { shown = eye->mode; }
    void OnFrame(float dt) override {
        constexpr float Seconds = 2;
        if (eye->mode != std::exchange(shown, eye->mode)) {
            name->Set(TX::T(DriveCamera::ModeNames[size_t(shown)]));
            left = Seconds;
        }
        left -= dt;
        plate->SetActive(left > 0 && eye->Enabled());
    }

private:
    DriveCamera::Mode shown = DriveCamera::Mode::Follow;
    float left = 0;
};

}  // namespace

Box& DrivingScreen::Build() {
    Canvas& canvas = Canvas::Make("DrivingScreen");
    Box& safe = AddWhole(*canvas.Get<Box>(), "Safe");
    safe.Owner().Add<SafeAreaFit>();
    Box& corner = AddControls(safe);
    AddFinish(safe);
    AddWayBack(safe);
    return corner;
}

// ---- While he drives ----

Box& DrivingScreen::AddControls(Box& screen) {
    Box& panel = AddWhole(screen, "Controls");
    game.controlPanel = panel.Owner();
    Box& controls = AddWhole(panel, "Driving");
    job.ControllPanel = controls.Owner();
    Box& wheel = AddWhole(controls, "VehicleControls");  // not for who has got out
    auto& dials = wheel.Owner().Add<ClearDials>();
    dials.eye = eye;
    dials.dashboard = Dashboard::Add(wheel, vehicle).Component::Get<Box>();
    DriveControls::Add(wheel, vehicle, eye);
    ButtonManager& lamps = ButtonManager::Add(
        wheel, {.name = "Lamps", .anchor = {0.5f, 0}, .pos = {0, dials.overDashboard}});
    lamps.InitPlayer(&vehicle.Owner());
    dials.lamps = lamps.Component::Get<Box>();
    if (cargo) AddJob(controls);
    if (CurrencyManager::Instance) AddWallet(controls);
    AddPause(controls, game);
    if (!Device::Now().phone && !Preferences::Has(FirstDrive::Known)) AddHint(wheel);
    return AddCorner(controls);
}

void DrivingScreen::AddHint(Box& wheel) {
    constexpr float UnderJob = 112;
    constexpr float2 Size{560, 40};
    Box& plate = AddPlate(
        wheel, {.name = "Hint", .anchor = {0.5f, 1}, .pos = {-10, -UnderJob}, .size = Size});
    AddText(plate, TruckKeys.first,
        {.pos = {14, 0},
            .size = Size - float2(28, 0),
            .font = 18,
            .color = Gold,
            .align = Align::Centre,
            .bestFitFrom = 11,
            .translate = true});
    plate.Owner().Add<FirstDrive>().vehicle = vehicle;
}

Box& DrivingScreen::AddCorner(Box& controls) {
    constexpr float Step = CornerButton + CornerGap;
    Box& corner = controls.Add({.name = "Corner",
        .pos = {CornerMargin + Step, -CornerMargin},
        .size = {3 * Step, CornerButton}});
    const auto add = [&](const char* name, const char* icon, int column,
                         std::function<void()> action) -> Button& {
        return AddPlateButton(corner,
            {.name = name, .pos = {float(column) * Step, 0}, .size = float2(CornerButton)}, icon,
            std::move(action));
    };
    add("Camera", "Corva/UI/ic_video", 0, nextView);
    auto& view = corner.Owner().Add<ViewName>();
    view.eye = eye;
    constexpr float BelowWallet = CornerButton + CornerGap + WalletSize.y + CornerGap;
    Box& plate = AddPlate(
        corner, {.name = "View", .pos = {-Step, -BelowWallet}, .size = {WalletSize.x, 34}});
    view.plate = plate.Owner();
    view.name = AddText(plate, "",
        {.anchor = {0.5f, 0.5f},
            .size = {WalletSize.x - 16, 28},
            .font = 18,
            .align = Align::Centre,
            .bestFitFrom = 11});
    // It stays, or nobody would find the others again.
    auto& hide = add("Hide", "Corva/UI/ic_hide", 1, nullptr).Owner().Add<Group>();
    hide.ignoresParents = true;
    hide.Get<Button>()->OnClick([&game = game, &hide] {
        constexpr float Faint = 0.45f;
        game.ButtonHideControl();
        hide.opacity = game.isKontrolHidden ? Faint : 1;
    });
    return corner;
}

void DrivingScreen::AddWallet(Box& controls) {
    Box& plate = AddPlate(
        controls, {.name = "Wallet",
                      .pos = {CornerMargin, -CornerMargin - CornerButton - CornerGap},
                      .size = WalletSize});
    AddIcon(plate, "Coin", {22, -WalletSize.y / 2}, 24, Colour{1, 1, 1, 1});
    Text& coins = AddText(plate, "",
        {.name = "Coins",
            .pos = {42, 0},
            .size = {WalletSize.x - 54, WalletSize.y},
            .font = 20,
            .color = Cream,
            .align = Align::Left,
            .bold = true,
            .bestFitFrom = 12});
    CurrencyManager::Instance->RegisterUI(coins);
}

void DrivingScreen::AddJob(Box& controls) {
    constexpr float2 Size{560, 84};
    Box& plate = AddPlate(
        controls, {.name = "Job", .anchor = {0.5f, 1}, .pos = {-10, -CornerMargin}, .size = Size});
    Box& strip = plate.Add({.name = "Stations", .pos = {12, -8}, .size = {390, 44}});
    job.journeyRouteUI = strip.Owner().Add<JourneyRouteUI>();

    AddIcon(plate, "Coin", {428, -25}, 24, Colour{1, 1, 1, 1});
    const auto money = [&](const char* name, float down, float height, int font) -> Text& {
        return AddText(plate, "",
            {.name = name,
                .anchor = {1, 1},
                .pos = {-14, down},
                .size = {104, height},
                .font = font,
                .color = Gold,
                .align = Align::Right,
                .bold = true,
                .bestFitFrom = 12});
    };
    cargo->potentialIncomeText = money("Income", -6, 30, 25);
    cargo->changeText = money("Change", -33, 20, 17);
    Box& info = plate.Add(
        {.name = "CargoInfo", .anchor = {0, 0}, .pos = {0, 5}, .size = {Size.x, 27}});
    cargo->cargoInfoText = AddText(info, "",
        {.pos = {14, 0},
            .size = {Size.x - 28, 27},
            .font = 19,
            .align = Align::Centre,
            .bestFitFrom = 11});
    cargo->cargoInfoText->Owner().Add<NoLocalize>();
}

// ---- When he rests or arrives ----

// The waybill takes its buttons along.
void DrivingScreen::AddFinish(Box& screen) {
    Box& panel = screen.Add({.name = "FinishPanel", .color = Hex(0x05080F, 0.6f)});
    panel.Fill();
    job.FinishPanel = panel.Owner();
    Box& content = panel.Add({.name = "Content", .anchor = {0.5f, 0.5f}, .size = {600, 160}});
    const auto add = [&](const char* name, const char* words, Colour colour, Colour ink,
                         std::function<void()> action) -> Button& {
        return AddButton(content, words,
            {.name = name,
                .font = 17,
                .color = colour,
                .textColor = ink,
                .corner = 8,
                .translate = true},
            std::move(action));
    };
    Button& claim = add("Claim", "CLAIM", Field, Cream, [&job = job] { job.ClaimNormal(); });
    claim.onEnter = true;
    add("WatchAd", "CLAIM DOUBLE", Gold, Navy, [&job = job] { job.ClaimDoubleWithAds(); });
    AddText(content, "Watch an advert, and the client pays twice.",
        {.name = "Description",
            .size = {290, 40},
            .font = 15,
            .color = Quiet,
            .align = Align::Left,
            .bestFitFrom = 9,
            .translate = true});
}

void DrivingScreen::AddWayBack(Box& screen) {
    Box& card = AddPanel(screen, {.name = "BackPanel", .size = {480, 310}}, "DELIVERY COMPLETED");
    job.BackPanel = card.Parent()->Owner();
    job.destinationText = card.Owner().Child("Title")->Get<Text>();
    // What he has earned, and then what he has.
    AddIcon(card, "Coin", {150, -116}, 52, Colour{1, 1, 1, 1});
    job.finishRewardText = AddText(card, "0",
        {.name = "Earned",
            .pos = {188, -88},
            .size = {240, 56},
            .font = 46,
            .color = Gold,
            .align = Align::Left,
            .bold = true,
            .bestFitFrom = 24});
    job.currentMoneyText = AddText(card, "0",
        {.name = "Coins",
            .anchor = {0.5f, 1},
            .pos = {0, -150},
            .size = {420, 28},
            .font = 19,
            .color = Quiet,
            .align = Align::Centre});
    Button& back = Choice(card, "NEXT JOB", 232, true, [&game = game] { game.TombolNextJob(); });
    back.onEnter = back.onEscape = true;
}
