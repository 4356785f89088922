#include "car_wash/screens/CarWashOffice.h"

#include "app/loading/SceneLoading.h"
#include "app/promotion/MoreGames.h"
#include "app/sound/CorvaAudio.h"
#include "car_wash/business/BusinessEconomyManager.h"
#include "car_wash/business/BusinessUpgradeManager.h"
#include "car_wash/business/CarWashBills.h"
#include "car_wash/business/CarWashBrand.h"
#include "car_wash/business/CarWashCashOffer.h"
#include "car_wash/business/CarWashLedger.h"
#include "car_wash/business/CarWashSaveManager.h"
#include "car_wash/business/Money.h"
#include "car_wash/screens/ToastLine.h"
#include "car_wash/screens/WashSounds.h"
#include "engine/base/Clock.h"
#include "engine/base/TX.h"
#include "engine/device/Device.h"
#include "engine/sound/Sounds.h"

using namespace wash;

namespace {

constexpr float Width = 420, Margin = 22;

}  // namespace

void CarWashOffice::OnStart() {
    const auto& save = *business->Get<CarWashSaveManager>();
    Sounds::SetVolume(save.Data->sound ? CorvaAudio::Master() : 0);
    lighting->Apply(save.Data->night);
    rigTurn = cameraRig->Rotation();

    Box& above = *Canvas::Make("Office panels", 2).Get<Box>();
    WashPanel& name = AddNamePanel(above, *business);
    report = &AddReportPanel(above, *business);
    bills = &AddBillsPanel(above, *business);
    settings = &AddSettingsPanel(above, *business, [&name] { name.Open(); });
    WashPanel& lost = AddLostRecordPanel(above, *business);
    AddCashOffer(above, *business);
    constexpr float2 BelowClock{60, -76};  // beside the card
    ToastLine::Add(*Canvas::Make("Toasts", 3).Get<Box>(), BelowClock);

    Box& screen = *Canvas::Make("Office", 0).Get<Box>();
    live = &screen.Owner().Add<Live>();
    lost.onClose = [&name, told = lost.onClose] {
        told();
        name.Open();
    };
    BuildCard(screen);
    BuildCorner(screen);
    if (save.MustTell())
        lost.Open();
    else if (!business->Get<CarWashBrand>()->Named())
        name.Open();
}

void CarWashOffice::BuildCard(Box& screen) {
    constexpr float CrestHeight = 84;
    const auto& brand = *business->Get<CarWashBrand>();
    const auto& levels = *business->Get<BusinessUpgradeManager>();
    Box& card = Plate(screen, {.name = "Business",
                                  .anchor = {0, 0.5f},
                                  .pos = {28, 0},
                                  .size = {Width, 640},
                                  .corner = 20});
    Box& crest = Plate(card, {.size = {Width, CrestHeight}, .color = Crest, .corner = 20});
    HangFoam(crest);
    Icon(crest, "ic_drop", {46, -CrestHeight / 2}, 50);
    live->Says(T(crest, "",
                   {.pos = {82, -16},
                       .size = {Width - 100, 52},
                       .font = 40,
                       .align = Align::Left,
                       .bold = true}),
        [&brand] { return brand.Name(); });

    Box& badge = Plate(
        card, {.pos = {Margin, -118}, .size = {62, 28}, .color = Sponge, .corner = 14});
    Text& level = T(badge, "", {.font = 18, .color = Ink, .align = Align::Centre, .bold = true});
    level.Owner().Get<Box>()->Fill(2);
    live->Says(level, [&levels] { return TX::F("LV {0}", levels.BusinessLevel()); });
    live->Says(T(card, "", {.pos = {96, -119}, .size = {300, 28}, .font = 20}),
        [&levels] { return TX::T(levels.BusinessLevelName()); });
    BuildMoney(card);
    BuildButtons(card);
}

void CarWashOffice::BuildMoney(Box& card) {
    constexpr float Inside = Width - 2 * Margin;
    const auto& economy = *business->Get<BusinessEconomyManager>();
    const auto& ledger = *business->Get<CarWashLedger>();
    const auto& due = *business->Get<CarWashBills>();

    T(card, "Cash", {.pos = {Margin, -158}, .size = {200, 24}, .font = 18, .color = Quiet});
    live->Says(T(card, "", {.pos = {Margin, -178}, .size = {Inside, 56}, .font = 46, .bold = true}),
        [&economy] { return Rp(economy.Cash()); });

    Box& today = Plate(card, {.pos = {Margin, -244}, .size = {Inside, 118}, .color = wash::Card});
    T(today, "Today", {.pos = {16, -10}, .size = {200, 24}, .font = 18, .color = Quiet});
    Text& profit = T(
        today, "", {.pos = {16, -30}, .size = {Inside - 32, 38}, .font = 30, .bold = true});
    live->Says(profit, [&ledger] { return Rp(ledger.TodaySummary().Profit()); });
    live->Tints(profit, [&ledger] { return ledger.TodaySummary().Profit() < 0 ? Bad : Good; });
    live->Says(T(today, "", {.pos = {16, -68}, .size = {Inside - 32, 44}, .font = 16}), [&ledger] {
        const CarWashLedger::Day day = ledger.TodaySummary();
        const std::string line = TX::F(
            "{0} cars washed today   -   income Rp {1}   -   bills Rp {2}", day.cars,
            Dotted(day.Income()), Dotted(day.Expense()));
        // It goes on below between two of the three, never within one.
        return ReplaceAll(ReplaceAll(line, " ", "\u00A0"), "-\u00A0\u00A0\u00A0", "-   ");
    });

    Button& summary = IconBtn(card, "Bills", "ic_bill",
        {.name = "Btn_Summary",
            .pos = {Width / 2, -396},
            .size = {Inside, 46},
            .font = 19,
            .color = wash::Card},
        [this] { bills->Toggle(); });
    live->Says(LabelOf(summary), [&due] { return due.SummaryText(); });
    live->Tints(LabelOf(summary), [&due] {
        return due.OverdueCount() > 0 ? Bad : due.BilledCount() > 0 ? Sponge : Good;
    });
}

void CarWashOffice::BuildButtons(Box& card) {
    struct Place {
        const char *english, *icon;
        std::function<void()> open;
    };
    // TX
    const Place places[] = {
        {"REPORT", "ic_chart", [this] { report->Toggle(); }},
        {"BILLS", "ic_bill", [this] { bills->Toggle(); }},
        {"MORE CASH", "ic_coin", [this] { business->Get<CarWashCashOffer>()->Show(); }},
    };
    for (int i = 0; i < std::ssize(places); ++i) {
        const Place& place = places[i];
        IconBtn(card, place.english, place.icon,
            {.pos = {Margin + 60 + float(i) * 128, -470},
                .size = {120, 80},
                .font = 17,
                .color = CardHi},
            place.open);
    }
    IconBtn(card, "OPEN THE CAR WASH", "ic_car",
        {.pos = {Width / 2, -572},
            .size = {Width - 2 * Margin, 84},
            .font = 25,
            .color = Sponge,
            .textColor = Ink},
        [this] { OpenCarWash(); })
        .onEnter = true;
}

void CarWashOffice::BuildCorner(Box& screen) {
    float right = -44;
    const auto button = [&](const char* name, const char* icon, std::function<void()> action) {
        IconBtn(screen, "", icon,
            {.name = name, .anchor = {1, 1}, .pos = {right, -44}, .size = {52, 52}, .color = Deep},
            std::move(action));
        right -= 60;
    };
    if (!Device::Now().phone) button("Btn_Quit", "ic_door", Device::Quit);
    button("Btn_Settings", "ic_gear", [this] { settings->Toggle(); });
    button("Btn_MoreGames", "ic_games", ShowMoreGames);
    Box& date = Plate(
        screen, {.anchor = {1, 1}, .pos = {right + 22, -22}, .size = {260, 44}, .corner = 22});
    Text& now = T(date, "", {.font = 20, .align = Align::Centre});
    now.Owner().Get<Box>()->Fill(6);
    live->Says(now, [] {
        return CarWashLedger::DateLong(Clock::Local()) + "   " + DateText(Clock::Local(), "HH:mm");
    });
}

void CarWashOffice::OpenCarWash() {
    WashSounds::Click();
    business->Get<CarWashSaveManager>()->Save();
    SceneLoading::Load(playScene);
}

void CarWashOffice::OnFrame(float) {
    const auto time = float(Clock::Time());
    cameraRig->SetRotation(
        rigTurn * Euler(0.8f * std::sin(0.13f * time), 2.5f * std::sin(0.09f * time)));
}
