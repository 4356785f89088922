#include "app/sound/SoundManager.h"
#include "app/wallet/CurrencyManager.h"
#include "driving/menu/MenuScreen.h"
#include "engine/base/Number.h"
#include "engine/base/TX.h"

// What a vehicle can do, and the question before one is bought.

// Each bar is as long as the vehicle is good, next to the best one of its kind.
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
    const auto told = std::ranges::count_if(
        Facts, [&vehicle](const Fact& fact) { return vehicle.*fact.value > 0; });
    Box& place = Area(*room, "Facts",
        {{0, 1}, {0, 1}, {0, -High * float(told) - 2 * Edge}, {tall ? 240.0f : 280, 0}}, Bar);
    float top = -Edge;
    for (const Fact& fact : Facts) {
        const float value = vehicle.*fact.value;
        if (value <= 0) continue;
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
}

void MenuScreen::AskToBuy(std::string name, int price, std::function<void()> buy) {
    const CurrencyManager* wallet = CurrencyManager::Instance.Get();
    if (!wallet || wallet->GetDisplayBalance() < price) return buy();  // which says why not
    SoundManager::playClick();
    question = {std::move(name), price, std::move(buy)};
    Refresh();
}

void MenuScreen::BuyQuestion() {
    const auto answer = [this](bool yes) {
        return [this, yes] {
            const Question asked = *std::exchange(question, {});
            yes ? asked.buy() : SoundManager::playClick();
            Refresh();
        };
    };
    Box& card = AddCard(*root, "BuyQuestion", {560, 320}, answer(false));
    Words(card, question->name, {{0, 1}, {1, 1}, {70, -84}, {-70, -30}},
        {.font = 34, .color = Cream, .align = Align::Centre, .bold = true});
    Box& price = Area(card, "Price", {{0.5f, 1}, {0.5f, 1}, {-110, -154}, {110, -98}});
    AddIcon(price, "Coin", {28, -28}, 44);
    Words(price, NumberText(question->price, "N0"), {{0, 0}, {1, 1}, {62, 0}, {0, 0}},
        {.name = "PriceText", .font = 38, .color = Gold, .align = Align::Left, .bold = true});
    const int left = CurrencyManager::Instance->GetDisplayBalance() - question->price;
    Words(card, TX::F("You keep {0}", NumberText(left, "N0")),
        {{0, 1}, {1, 1}, {30, -196}, {-30, -162}},
        {.font = 19, .color = Quiet, .align = Align::Centre});
    Btn(card, TX::T("CANCEL"), {{0, 0}, {0.5f, 0}, {24, 24}, {-8, 92}}, {.name = "CancelBuying"},
        answer(false));
    Btn(card, TX::T("BUY"), {{0.5f, 0}, {1, 0}, {8, 24}, {-24, 92}},
        {.name = "ConfirmBuying", .color = Gold, .font = 28}, answer(true))
        .onEnter = true;
}
