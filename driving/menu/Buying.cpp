/*
 * Builds the parts of the menu that tell what the vehicle on show is worth and that sell it.
 * FactSheet lists its figures and ends with the line from FeeText. BuildPopup makes the panel with
 * price and answers, and has to run before AskToBuy, which uses the popup without testing for it.
 * AskToBuy then sends a purchase either to that panel or straight to its till.
 */
#include "app/sound/SoundManager.h"
#include "app/wallet/CurrencyManager.h"
#include "driving/menu/MenuScreen.h"
#include "engine/base/Number.h"
#include "engine/base/TX.h"

// What a vehicle can do, and the question before one is bought.

// Each bar is as long as the vehicle is good, next to the best one of its kind. Below them stands
// what it earns.
void MenuScreen::FactSheet() {
    struct Fact {
        const char* name;
        float MenuManager::Vehicle::*value;
        const char *format, *unit;
    };
    // TX
    static constexpr Fact Facts[] = {
        {"Load", &MenuManager::Vehicle::load, "0.0", "{0} t"},
        {"Power", &MenuManager::Vehicle::horsepower, "0", "{0} hp"},
        {"Top speed", &MenuManager::Vehicle::topSpeed, "0", "{0} km/h"},
        {"Length", &MenuManager::Vehicle::length, "0.0", "{0} m"},
    };

    constexpr float High = 34, Edge = 8;
    const MenuManager::Vehicle& vehicle = menu->OnShow();
    // A figure of 0 or less counts as not known and gets no row. The loop below must skip by the
    // same test, or the panel's height no longer fits its rows.
    const auto told = std::ranges::count_if(
        Facts, [&vehicle](const Fact& fact) { return vehicle.*fact.value > 0; });
    const std::string fee = FeeText();
    // The fee adds one row if there is one: four facts and a fee make 34 * 5 + 16 = 186.
    const float high = High * float(told + !fee.empty()) + 2 * Edge;
    Box& place = Area(
        *room, "Facts", {{0, 1}, {0, 1}, {0, -high}, {tall ? 240.0f : 280, 0}}, Bar);
    float top = -Edge;
    for (const Fact& fact : Facts) {
        const float value = vehicle.*fact.value;
        if (value <= 0) continue;
        // Trains are measured against trains only, and road vehicles against road vehicles. As
        // long as the one on show is itself in the list, most is at least value, so the share
        // stays above 0 and at most 1: a load of 20 next to a best of 25 fills 0.8 of the bar.
        float most = 0;
        for (const MenuManager::Vehicle& each : menu->vehicles)
            if (each.byRail == vehicle.byRail) most = std::max(most, each.*fact.value);
        Box& row = Area(place, fact.name, {{0, 1}, {1, 1}, {14, top - High}, {-14, top}});
        Words(row, TX::T(fact.name), {{0, 0}, {0.5f, 1}, {0, 8}, {0, 0}},
            {.font = 16, .color = Quiet, .align = Align::Left});
        Words(row, TX::F(fact.unit, NumberText(value, fact.format, Culture::Game)),
            {{0.5f, 0}, {1, 1}, {0, 8}, {0, 0}},
            {.font = 18, .color = Cream, .align = Align::Right, .bold = true});
        Area(row, "Line", {{0, 0}, {1, 0}, {0, 2}, {0, 6}}, Field);
        Area(row, "Share", {{0, 0}, {value / most, 0}, {0, 2}, {0, 6}}, Gold);
        top -= High;
    }
    Words(place, fee, {{0, 1}, {1, 1}, {14, top - High}, {-14, top}},
        {.name = "Fee", .font = 17, .color = Gold, .align = Align::Left, .bestFitFrom = 11});
}

// Empty for a road vehicle that pays exactly the plain fee, and FactSheet then leaves no room for
// the line. Rail is asked first, because there the income of the whole line is told and pays plays
// no part.
std::string MenuScreen::FeeText() const {
    const MenuManager::Vehicle& vehicle = menu->OnShow();
    if (vehicle.byRail)
        return TX::F("Pays {0} for the whole line", NumberText(routes->WholeLineIncome(), "N0"));
    if (vehicle.pays == 1) return {};
    return TX::F("Pays {0} times the pickup's fee",
        NumberText(vehicle.pays, "0.0", Culture::Game));
}

// What only coins can buy isn't asked for while they are too few: the till says so at once.
void MenuScreen::AskToBuy(Purchase wanted) {
    SoundManager::playClick();
    const CurrencyManager* wallet = CurrencyManager::Instance.Get();
    // A missing wallet counts as too few coins, and a balance equal to the price is enough. What
    // isn't for money only is offered whatever the balance.
    if (wanted.forMoneyOnly && (!wallet || wallet->GetDisplayBalance() < wanted.price)) {
        popup->till.take(wanted);
        return;
    }
    popup->Offer(std::move(wanted));
}

// Over the name of what is on show and the way on.
void MenuScreen::BuildPopup() {
    constexpr float High = 96, Low = 6;
    // The old panel goes first, so that building again doesn't leave two on top of each other.
    if (popup) popup->Owner().Destroy();
    Box& place = Area(*Get<Box>(), "Buying", {});
    popup = place.Owner().Add<BuyPopup>();
    // In a tall window it spans the whole width between the margins; otherwise it begins 236 left
    // of the middle and runs to the right margin.
    Box& modal = Area(place, "BuyButton",
        {{tall ? 0 : 0.5f, 0}, {1, 0}, {tall ? Margin : -236, Low}, {-Margin, Low + High}}, Navy);
    modal.Owner().Add<Group>();
    popup->modal = modal.Owner();
    popup->nameText = Words(modal, "", {{0, 0.5f}, {0.32f, 1}, {18, 0}, {0, -8}},
        {.font = 17, .color = Quiet, .align = Align::Left});
    AddIcon(modal, "Coin", {30, -67}, 26);
    popup->priceText = Words(modal, "", {{0, 0}, {0.32f, 0.5f}, {50, 8}, {0, 0}},
        {.font = 26, .color = Gold, .align = Align::Left, .bold = true});

    Box& answers = Area(modal, "Answers", {{0.32f, 0}, {1, 1}, {4, 8}, {-8, -8}});
    auto& row = answers.Owner().Add<Layout>();
    row.kind = Layout::Kind::Row;
    row.spacing = float2(8);
    row.stretchesWidth = row.stretchesHeight = true;
    // With least and preferred at 0 the length of a label has no say in the width, and the row
    // shares its room out by stretching.
    const auto button = [&](const char* name, const char* label, Colour color) {
        Button& added = Btn(answers, TX::T(label), {}, {.name = name, .color = color}, {});
        auto& share = added.Owner().Add<LayoutElement>();
        share.least = share.preferred = float2(0);
        return Ref(&added);
    };
    popup->cancel = button("Cancel", "CANCEL", Field);
    popup->watchAd = button("WatchAd", "WATCH AD", Green);
    popup->buy = button("Buy", "BUY", Gold);
    // Enter answers with Buy and Escape with Cancel.
    popup->buy->onEnter = popup->cancel->onEscape = true;
    // The listener hangs on this popup, so it has to be set again each time a new one is built.
    sales = popup->OnBought.Listen([] { SoundManager::playEarnMoney(); });
}
