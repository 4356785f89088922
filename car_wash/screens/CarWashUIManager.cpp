#include "car_wash/screens/CarWashUIManager.h"

#include "app/loading/SceneLoading.h"
#include "car_wash/business/ACWToast.h"
#include "car_wash/business/BusinessUpgradeManager.h"
#include "car_wash/business/CarWashBills.h"
#include "car_wash/business/CarWashBrand.h"
#include "car_wash/business/CarWashBusiness.h"
#include "car_wash/business/CarWashSaveManager.h"
#include "car_wash/business/Money.h"
#include "car_wash/screens/ToastLine.h"
#include "car_wash/screens/WashSounds.h"
#include "engine/base/Clock.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"
#include "engine/canvas/Pointer.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/drawing/Camera.h"
#include "engine/physics/Physics.h"

using namespace wash;

namespace {

using MachineState = WashSequenceController::MachineState;

constexpr Colour Still{0.55f, 0.66f, 0.8f}, Ahead{0.55f, 0.68f, 0.84f};
constexpr int Stars = 5;
constexpr float Edge = 16;  // between the screen's border and what lies on it
// TX
constexpr const char* StepNames[] = {"PRE-RINSE", "FOAM", "BRUSH", "RINSE", "DRY"};
constexpr const char* ModeNames[] = {"BUSINESS", "WASH", "CINEMATIC"};
constexpr const char* StateNames[] = {"Machine ready", "Waiting for car", "Car entering",
    "Positioning car", "Pre-rinse", "Foam", "Brushing", "Rinse", "Drying", "Done", "Car leaving",
    "Resetting machine"};

Colour ColourOf(MachineState state) {
    if (state <= MachineState::WaitingForVehicle) return Still;
    if (state == MachineState::Complete) return Good;
    const bool washes = state >= MachineState::PreRinse && state <= MachineState::Drying;
    return washes ? Accent : Warn;
}

std::string SecondsText(float seconds) {
    return std::to_string(int(std::ceil(seconds))) + "s";
}

}  // namespace

std::string CarWashUIManager::StateLabel(MachineState state) {
    return TX::T(StateNames[int(state)]);
}

void CarWashUIManager::OnStart() {
    Box& screen = *Canvas::Make("HUD", 0).Get<Box>();
    live = &screen.Owner().Add<Live>();
    shownCash = business->Get<BusinessEconomyManager>()->Cash();
    BuildPanels();
    BuildMoney(screen);
    BuildWash(screen);
    BuildBays(screen);
    BuildCorner(screen);
    BuildOffers(screen);
    BuildDock(screen);
    listeners.push_back(forecourt->OnSelected.Listen(
        [this](WashSequenceController& bay) { cameraManager->sequence = bay; }));
}

void CarWashUIManager::BuildPanels() {
    Box& screen = *Canvas::Make("Wash panels", 2).Get<Box>();
    WashPanel& name = AddNamePanel(screen, *business);
    panels = {{Upgrades, &AddUpgradePanel(screen, *business)},
        {Assets, &AddAssetPanel(screen, *business)}, {Report, &AddReportPanel(screen, *business)},
        {Album, &AddAlbumPanel(screen, *business, forecourt->queue->CarNames())},
        {Machines, &AddMachinesPanel(screen, *forecourt)},
        {Bills, &AddBillsPanel(screen, *business)}, {Brand, &name}};
    marketing = &AddMarketingPanel(screen, *business);
    settings = &AddSettingsPanel(screen, *business, [&name] { name.Open(); });
    AddCashOffer(screen, *business);
    ToastLine::Add(*Canvas::Make("Toasts", 3).Get<Box>(), {0, -148});
    if (!business->Get<CarWashBrand>()->Named()) name.Open();
}

void CarWashUIManager::BuildMoney(Box& screen) {
    constexpr float Width = 292, CrestHeight = 56;
    const auto& economy = *business->Get<BusinessEconomyManager>();
    const auto& levels = *business->Get<BusinessUpgradeManager>();
    const auto& queue = *forecourt->queue;

    Box& card = Plate(
        screen, {.name = "Money", .pos = {Edge, -Edge}, .size = {Width, 152}, .corner = 16});
    Box& crest = Plate(
        card, {.pos = {0, 0}, .size = {Width, CrestHeight}, .color = Crest, .corner = 16});
    HangFoam(crest);
    Icon(crest, "ic_coin", {32, -CrestHeight / 2}, 32);
    cash = &T(
        crest, "", {.name = "Cash", .pos = {58, -7}, .size = {220, 42}, .font = 34, .bold = true});

    Box& badge = Plate(card, {.pos = {14, -82}, .size = {52, 26}, .color = Sponge, .corner = 13});
    Text& level = T(badge, "", {.font = 17, .color = Ink, .align = Align::Centre, .bold = true});
    level.Owner().Get<Box>()->Fill(2);
    live->Says(level, [&levels] { return TX::F("LV {0}", levels.BusinessLevel()); });
    live->Says(T(card, "", {.pos = {76, -84}, .size = {204, 24}, .font = 18, .bold = true}),
        [&levels] { return TX::T(levels.BusinessLevelName()); });

    for (int i = 0; i < Stars; ++i) {
        live->Tints(Star(card, {24 + float(i) * 21, -130}, 19), [&economy, i] {
            const int lit = HalfEven<int>(economy.AvgSatisfaction() * Stars);
            return i < std::clamp(lit, 1, Stars) ? StarOn : StarOff;
        });
    }
    const auto count = [&](const char* icon, float x, std::function<std::string()> words) {
        Icon(card, icon, {x, -130}, 21, Quiet);
        live->Says(
            T(card, "", {.pos = {x + 15, -119}, .size = {62, 24}, .font = 18}), std::move(words));
    };
    count("ic_car", 146, [&economy] { return Dotted(economy.CarsWashed()); });
    count("ic_queue", 222, [&queue] {
        return std::to_string(queue.QueueCount()) + "/" + std::to_string(queue.lotCapacity);
    });
}

void CarWashUIManager::BuildWash(Box& screen) {
    constexpr float StepWidth = 82, Apart = 88, Width = 5 * Apart + 18;
    Box& card = Plate(screen, {.name = "Wash",
                                  .anchor = {0.5f, 1},
                                  .pos = {0, -Edge},
                                  .size = {Width, 74},
                                  .corner = 16});
    // Shows the next machine.
    card.Owner().Add<PointerEvents>().click.push_back([this](const PointerEvent&) {
        if (forecourt->queue->BuiltBays() == 1) return;
        WashSounds::Click();
        forecourt->SelectNext();
    });
    dot = card.Add({.name = "Dot", .pos = {16, -15}, .size = {12, 12}, .color = Still, .corner = 6})
              .Get<Image>();
    status = &T(card, "",
        {.name = "Status", .pos = {36, -8}, .size = {Width - 50, 26}, .font = 20, .bold = true});
    for (int i = 0; i < std::ssize(StepNames); ++i) {
        const float x = 12 + float(i) * Apart;
        Box& line = card.Add(
            {.name = "Step", .pos = {x, -58}, .size = {StepWidth, 7}, .color = Idle, .corner = 3});
        Box& full = line.Add({.name = "Fill", .color = Accent, .corner = 3});
        full.Fill();
        Text& label = T(card, StepNames[i],
            {.pos = {x, -36}, .size = {StepWidth, 20}, .font = 16, .color = Ahead});
        full.Get<Image>()->kind = Image::Kind::Filled;
        steps.push_back({full.Get<Image>(), &label});
    }
}

// One for each machine; a click makes the screen follow it.
void CarWashUIManager::BuildBays(Box& screen) {
    constexpr float Width = 96, Apart = 102;
    const auto& queue = *forecourt->queue;
    for (int bay = 0; bay < VehicleQueueManager::Bays; ++bay) {
        const auto i = size_t(bay);
        const float x = (float(bay) - (VehicleQueueManager::Bays - 1) / 2.0f) * Apart;
        const WashSequenceController& machine = *queue.sequences[i];
        Button& chip = Btn(screen, "",
            {.name = "Btn_Machine" + std::to_string(bay + 1),
                .anchor = {0.5f, 1},
                .pos = {x, -112},
                .size = {Width, 30},
                .font = 17,
                .corner = 15},
            [this, bay] {
                WashSounds::Click();
                forecourt->Select(bay);
            });
        live->Says(LabelOf(chip), [&queue, &machine, bay] {
            const int step = machine.WashStepIndex + 1;
            const bool open = queue.bayOpen[size_t(bay)];
            const std::string state = machine.Fault      ? "!"
                                      : !machine.Current ? open ? "OK" : "-"
                                      : step == 0        ? "..."
                                                         : std::to_string(step) + "/5";
            return "M" + std::to_string(bay + 1) + "  " + state;
        });
        live->Tints(chip, [this, &machine] {
            return &forecourt->Selected() == &machine ? Accent : Deep.WithAlpha(1);
        });
        live->ShowsIf(chip, [&queue, i] { return queue.bayBuilt[i] && queue.BuiltBays() > 1; });
    }
}

void CarWashUIManager::BuildCorner(Box& screen) {
    constexpr float Size = 48, Apart = 56;
    const auto button = [&](int place, const char* name, const char* icon,
                            std::function<void()> action) -> Button& {
        return IconBtn(screen, "", icon,
            {.name = name,
                .anchor = {1, 1},
                .pos = {-Edge - Size / 2 - Apart * float(place), -Edge - Size / 2},
                .size = float2(Size),
                .color = Deep},
            [action = std::move(action)] {
                WashSounds::Click();
                action();
            });
    };
    button(0, "Btn_Office", "ic_door", [this] {
        business->Get<CarWashSaveManager>()->Save();
        SceneLoading::LoadMenu();
    });
    button(1, "Btn_Settings", "ic_gear", [this] { settings->Open(); }).onEscape = true;
    // Shows what a click brings.
    Button& night = button(2, "Btn_Night", "ic_moon", [this] { forecourt->ToggleNight(); });
    Image& sun = Icon(*night.Component::Get<Box>(), "ic_sun", {Size / 2, -Size / 2}, Size * 0.56f);
    Image& moon = *night.Owner().Below("ic_moon")->Get<Image>();
    const auto isNight = [this] { return forecourt->lighting->IsNight(); };
    live->ShowsIf(sun, isNight);
    live->ShowsIf(moon, std::not_fn(isNight));
    button(3, "Btn_View", "ic_view", [this] {
        cameraManager->NextMode();
        ACWToast::Show(TX::T(ModeNames[int(cameraManager->mode)]));
    });
    if (onWalk) button(4, "Btn_Walk", "ic_walk", [this] { onWalk(); });
}

// What an advert pays for, along the right edge.
void CarWashUIManager::BuildOffers(Box& screen) {
    static constexpr const char* Play = "ic_play";
    auto& owner = *business->Get<CarWashBusiness>();
    const auto offer = [&](const char* english, float y, std::function<void()> action) -> Button& {
        return IconBtn(screen, english, Play,
            {.anchor = {1, 1},
                .pos = {-Edge - 84, y},
                .size = {168, 42},
                .font = 18,
                .color = Good},
            std::move(action));
    };
    // Seconds alone don't say what for: until there is an advert, its reward stands beside them.
    const auto showReward = [&](Button& button, const char* icon, std::function<bool()> waits) {
        constexpr float Middle = 21, Size = 24;
        Image& reward = Icon(*button.Component::Get<Box>(), icon, {Middle, -Middle}, Size);
        live->ShowsIf(reward, waits);
        live->ShowsIf(*button.Owner().Below(Play)->Get<Image>(), std::not_fn(waits));
    };
    Button& bonus = offer("BONUS", -100, [&owner] { owner.WatchBonus(); });
    showReward(bonus, "ic_coin", [&owner] { return owner.BonusWait() > 0; });
    live->Says(LabelOf(bonus), [&owner] {
        return owner.BonusWait() > 0 ? SecondsText(owner.BonusWait()) : TX::T("BONUS");
    });
    live->Tints(bonus, [&owner] { return AdvertColour(owner.BonusWait() == 0); });
    Button& rush = offer("RUSH HOUR", -150, [&owner] { owner.WatchRush(); });
    showReward(rush, "ic_queue", [&owner] { return owner.RushLeft() > 0 || owner.RushWait() > 0; });
    live->Says(LabelOf(rush), [&owner] {
        if (owner.RushLeft() > 0) return SecondsText(owner.RushLeft());
        return owner.RushWait() > 0 ? SecondsText(owner.RushWait()) : TX::T("RUSH HOUR");
    });
    live->Tints(rush, [&owner] {
        if (owner.RushLeft() > 0) return Accent;
        return AdvertColour(owner.RushWait() == 0);
    });
    Button& twice = offer("DOUBLE PAY", -200, [&owner] { owner.WatchDouble(); });
    live->Tints(twice, [] { return AdvertColour(); });
    live->Says(LabelOf(twice), [&owner] { return "+" + Rp(owner.DoubleAmount()); });
    live->ShowsIf(twice, [&owner] { return owner.DoubleAmount() > 0; });
}

void CarWashUIManager::BuildDock(Box& screen) {
    constexpr float Size = 62, Apart = 108;
    struct Place {
        const char *english, *icon;
        WashPanel* panel = nullptr;
    };
    // TX
    std::vector<Place> places{
        {"UPGRADES", "ic_speed", panels[Upgrades]},
        {"ASSETS", "ic_build", panels[Assets]},
        {"MARKETING", "ic_megaphone", marketing},
        {"BILLS", "ic_bill", panels[Bills]},
        {"MACHINES", "ic_machine", panels[Machines]},
        {"REPORT", "ic_chart", panels[Report]},
        {"ALBUM", "ic_album", panels[Album]},
        {"HAND WASH", "ic_drop"},
    };
    if (!onHandWash) places.pop_back();
    for (int i = 0; i < std::ssize(places); ++i) {
        const Place& place = places[i];
        const float x = (float(i) - float(std::ssize(places) - 1) / 2) * Apart;
        Button& bubble = IconBtn(screen, "", place.icon,
            {.name = std::string("Btn_") + place.english,
                .anchor = {0.5f, 0},
                .pos = {x, 62},
                .size = float2(Size),
                .color = Crest},
            [this, panel = place.panel] { panel ? panel->Toggle() : onHandWash(); });
        Box& box = *bubble.Component::Get<Box>();
        Box& name = Plate(box, {.anchor = {0.5f, 0},
                                   .pivot = float2(0.5f, 1),
                                   .pos = {0, 4},
                                   .size = {102, 24},
                                   .corner = 12});
        Text& label = T(name, place.english, {.font = 16, .align = Align::Centre, .bold = true});
        label.Owner().Get<Box>()->Fill(3);
        if (place.panel != panels[Bills]) continue;

        // How many wait to be paid, and which one presses most.
        const auto& all = *business->Get<CarWashBills>();
        live->Tints(bubble, [&all] {
            return all.OverdueCount() > 0 ? Bad : all.BilledCount() > 0 ? Warn : Crest;
        });
        Box& badge = Plate(box, {.anchor = {1, 1},
                                    .pivot = float2(0.5f),
                                    .pos = {-6, -8},
                                    .size = {26, 26},
                                    .color = Foam,
                                    .corner = 13});
        Text& number = T(
            badge, "", {.font = 17, .color = Ink, .align = Align::Centre, .bold = true});
        number.Owner().Get<Box>()->Fill(1);
        live->Says(number, [&all] { return std::to_string(all.BilledCount()); });
        live->ShowsIf(badge, [&all] { return all.BilledCount() > 0; });
        live->Says(label, [&all] {
            const int first = all.First();
            if (first < 0) return TX::T("BILLS");
            return all.Overdue(first) ? TX::T("OVERDUE") : CarWashBills::Clock(all.Due(first));
        });
    }
}

void CarWashUIManager::OnFrame(float dt) {
    RollCash(dt);
    const MachineState state = forecourt->Selected().State;
    status->Set(statusOverride.empty() ? StateLabel(state) : statusOverride);
    dot->SetColor(statusOverride.empty() ? ColourOf(state) : Warn);
    ShowSteps(dt);
    NoticeTap();
}

// A short press on the station in the world opens the upgrades. A drag turns the view instead.
void CarWashUIManager::NoticeTap() {
    constexpr float MostMoved = 0.02f, MostSeconds = 0.4f, Reach = 200;
    if (Input::ButtonDown(0)) {
        pressedAt = Pointer::OverCanvas() ? float2(-1) : Input::Mouse();
        pressTime = Clock::RealTime();
    }
    if (!Input::ButtonUp(0) || pressedAt.x < 0) return;
    const Camera* eye = Camera::Main();
    const bool moved = glm::distance(pressedAt, Input::Mouse()) >
                       MostMoved * float(Device::Now().screen.y);
    if (!eye || moved || Clock::RealTime() - pressTime > MostSeconds) return;
    const Camera::Ray ray = eye->Through(Input::Mouse());
    const auto hit = Physics::Ray(ray.from, ray.along, Reach);
    if (hit && hit->object->name == stationName) panels[Upgrades]->Toggle();
}

// Never past what there is.
void CarWashUIManager::RollCash(float dt) {
    const int64_t left = business->Get<BusinessEconomyManager>()->Cash() - shownCash;
    const auto most = std::max<int64_t>(1, Cut(double(std::abs(left)) * std::min(1.0f, 6 * dt)));
    shownCash += std::clamp(left, -most, most);
    cash->Set(Rp(shownCash));
}

void CarWashUIManager::ShowSteps(float dt) {
    constexpr float Full = 0.999f;
    const WashSequenceController& bay = forecourt->Selected();
    const int current = bay.Current ? bay.WashStepIndex : -1;
    for (int i = 0; i < std::ssize(steps); ++i) {
        const auto& [fill, label] = steps[size_t(i)];
        float target = bay.State == MachineState::Complete ? 1 : 0;
        if (current >= 0) target = i < current ? 1 : i == current ? bay.StepProgress : 0;
        const float now = MoveTowards(fill->Fill(), target, 3 * dt);
        fill->SetFill(now);
        fill->SetColor(now >= Full ? Good : Accent);
        label->SetColor(now >= Full || i == current ? Foam : Ahead);
    }
}
