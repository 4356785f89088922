#include "car_wash/business/BusinessEconomyManager.h"
#include "car_wash/business/BusinessUpgradeManager.h"
#include "car_wash/business/CarWashGameManager.h"
#include "car_wash/business/Money.h"
#include "car_wash/screens/Panels.h"
#include "engine/base/TX.h"

using namespace wash;

namespace {

constexpr const char* Icons[] = {"ic_speed", "ic_foam", "ic_dryer", "ic_facility", "ic_operator"};
constexpr float CardWidth = 190, Apart = 198;

void AddPips(WashPanel& panel, Box& card, const BusinessUpgradeManager& upgrades, int i) {
    constexpr float Pip = 26, Gap = 6;
    const int count = BusinessUpgradeManager::upgrades[size_t(i)].maxLevel;
    const float left = (CardWidth - float(count) * (Pip + Gap) + Gap) / 2;
    for (int level = 0; level < count; ++level) {
        Box& pip = Plate(card, {.pos = {left + float(level) * (Pip + Gap), -254},
                                   .size = {Pip, 8},
                                   .color = Idle,
                                   .corner = 4});
        panel.Tints(
            pip, [&upgrades, i, level] { return level < upgrades.Level(i) ? Accent : Idle; });
    }
}

void AddCard(WashPanel& panel, const Object& business, int i) {
    const UpgradeDef& def = BusinessUpgradeManager::upgrades[size_t(i)];
    const auto& upgrades = *business.Get<BusinessUpgradeManager>();
    const auto& economy = *business.Get<BusinessEconomyManager>();
    auto& game = *business.Get<CarWashGameManager>();

    Box& card = Plate(*panel.body, {.name = def.id,
                                       .pos = {20 + float(i) * Apart, 0},
                                       .size = {CardWidth, 436},
                                       .color = Card});
    Box& round = Plate(card,
        {.anchor = {0.5f, 1}, .pos = {0, -18}, .size = {84, 84}, .color = CardHi, .corner = 42});
    Icon(round, Icons[i], {42, -42}, 50);
    const auto line = [&](const std::string& text, float y, float height, int font,
                          Colour colour = Foam) -> Text& {
        return T(card, text,
            {.pos = {8, y},
                .size = {CardWidth - 16, height},
                .font = font,
                .color = colour,
                .align = Align::Centre,
                .bold = font > 18});
    };
    line(def.title, -108, 30, 21);
    line(def.benefit, -140, 76, 17, Quiet);
    panel.Says(line("", -224, 22, 17),
        [&upgrades, &def, i] { return TX::F("Level {0} / {1}", upgrades.Level(i), def.maxLevel); });
    AddPips(panel, card, upgrades, i);

    const auto button = [&](const char* name, float y, std::function<void()> action) -> Button& {
        return Btn(card, "",
            {.name = name, .pos = {CardWidth / 2, y}, .size = {CardWidth - 24, 52}, .font = 20},
            std::move(action));
    };
    Button& buy = button("Btn_Buy", -312, [&game, i] { game.Buy(i); });
    buy.once = true;
    panel.Says(LabelOf(buy),
        [&upgrades, i] { return upgrades.IsMax(i) ? TX::T("MAX") : Rp(upgrades.Cost(i)); });
    panel.Tints(buy, [&upgrades, &economy, i] {
        if (upgrades.IsMax(i)) return Good;
        return economy.Cash() >= upgrades.Cost(i) ? Accent : Idle;
    });
    Button& advert = button("Btn_Advert", -376, [&game, i] { game.WatchUpgradeAd(i); });
    panel.Says(LabelOf(advert), [&upgrades, &game, i] {
        if (upgrades.IsMax(i)) return TX::T("MAX");
        const int wait = int(std::ceil(game.UpgradeAdWait(i)));
        return wait > 0 ? std::to_string(wait) + "s" : TX::T("FREE (AD)");
    });
    panel.Tints(advert, [&upgrades, &game, i] {
        return AdvertColour(!upgrades.IsMax(i) && game.UpgradeAdWait(i) == 0);
    });
}

}  // namespace

WashPanel& AddUpgradePanel(Box& screen, const Object& business) {
    constexpr int Count = int(BusinessUpgradeManager::upgrades.size());
    WashPanel& panel = AddPanel(screen, "UPGRADES", "ic_speed", {Count * Apart + 32, 536});
    for (int i = 0; i < Count; ++i)
        AddCard(panel, business, i);
    return panel;
}
