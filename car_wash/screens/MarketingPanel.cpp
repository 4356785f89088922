#include "car_wash/business/BusinessEconomyManager.h"
#include "car_wash/business/CarWashBills.h"
#include "car_wash/business/CarWashStrategy.h"
#include "car_wash/business/Money.h"
#include "car_wash/screens/Panels.h"
#include "engine/base/Percent.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"

using namespace wash;

namespace {

constexpr float Width = 960, CardWidth = 300, Apart = 314;

void AddPromo(WashPanel& panel, const Object& business, int i) {
    const auto& promo = CarWashStrategy::promos[size_t(i)];
    const auto& economy = *business.Get<BusinessEconomyManager>();
    auto& strategy = *business.Get<CarWashStrategy>();

    Box& card = Plate(
        *panel.body, {.pos = {16 + float(i) * Apart, 0}, .size = {CardWidth, 188}, .color = Card});
    Icon(card, promo.icon, {36, -34}, 38);
    T(card, promo.title, {.pos = {66, -10}, .size = {224, 26}, .font = 20, .bold = true});
    panel.Says(T(card, "", {.pos = {66, -36}, .size = {224, 22}, .font = 16, .color = Good}),
        [&strategy, i] {
            if (strategy.Running() != i) return std::string();
            return TX::F("RUNNING {0}", CarWashBills::Clock(strategy.PromoLeft()));
        });
    T(card, promo.desc,
        {.pos = {16, -64}, .size = {CardWidth - 32, 66}, .font = 17, .color = Quiet});
    Button& buy = Btn(card, "",
        {.name = "Btn_Promo",
            .pos = {CardWidth / 2, -158},
            .size = {CardWidth - 24, 42},
            .font = 19},
        [&strategy, i] { strategy.BuyPromo(i); });
    buy.once = true;
    LabelOf(buy).Set(Rp(promo.cost));
    panel.Tints(buy, [&strategy, &economy, &promo, i] {
        if (strategy.Running() == i) return Good;
        return strategy.Running() >= 0 || economy.Cash() < promo.cost ? Idle : Accent;
    });
}

void AddDiscounts(WashPanel& panel, CarWashStrategy& strategy) {
    Box& card = Plate(*panel.body, {.pos = {16, -254}, .size = {457, 166}, .color = Card});
    T(card, "Discount", {.pos = {16, -10}, .size = {400, 26}, .font = 20, .bold = true});
    for (int k = 0; k < std::ssize(CarWashStrategy::Discounts); ++k) {
        Button& level = Btn(card, "",
            {.name = "Btn_Discount" + std::to_string(k),
                .pos = {88 + float(k) * 140, -66},
                .size = {130, 44},
                .font = 20},
            [&strategy, k] { strategy.SetDiscount(k); });
        panel.Says(LabelOf(level),
            [k] { return PercentText(CarWashStrategy::Discounts[size_t(k)]); });
        panel.Tints(level, [&strategy, k] { return strategy.Discount() == k ? Accent : Idle; });
    }
    panel.Says(T(card, "", {.pos = {16, -98}, .size = {425, 60}, .font = 17, .color = Quiet}),
        [&strategy] {
            const int percent = CarWashStrategy::Discounts[size_t(strategy.Discount())];
            if (percent == 0) return TX::T("Normal prices");
            return TX::F("Prices -{0}%, customers +{1}%, happier customers", percent, 2 * percent);
        });
}

void AddMembership(WashPanel& panel, CarWashStrategy& strategy) {
    Box& card = Plate(*panel.body, {.pos = {487, -254}, .size = {457, 166}, .color = Card});
    T(card, "Membership", {.pos = {16, -10}, .size = {200, 26}, .font = 20, .bold = true});
    Text& state = T(
        card, "", {.pos = {216, -10}, .size = {225, 26}, .font = 17, .align = Align::TopRight});
    panel.Says(state, [&strategy] {
        if (strategy.MembershipRuns()) return TX::F("ACTIVE - {0} members", strategy.Members());
        if (!strategy.MembershipSetUp()) return TX::T("NOT STARTED");
        return TX::F("PAUSED - {0} members", strategy.Members());
    });
    panel.Tints(state, [&strategy] { return strategy.MembershipRuns() ? Good : Quiet; });
    panel.Says(T(card, "", {.pos = {16, -40}, .size = {425, 64}, .font = 17, .color = Quiet}),
        [&strategy] {
            return TX::F("Card Rp {0} per new member. Members get 15% off and come back more "
                         "often ({1}% of customers).",
                Dotted(CarWashStrategy::cardPrice), HalfEven(strategy.MemberShare() * 100));
        });
    Button& start = Btn(card, "",
        {.name = "Btn_Membership", .pos = {228, -134}, .size = {425, 44}, .font = 19},
        [&strategy] { strategy.ToggleMembership(); });
    start.once = true;
    panel.Says(LabelOf(start), [&strategy] {
        if (strategy.MembershipRuns()) return TX::T("PAUSE");
        if (strategy.MembershipSetUp()) return TX::T("RESUME");
        return TX::F("START  Rp {0}", Dotted(CarWashStrategy::membershipSetupCost));
    });
    panel.Tints(start, [&strategy] { return strategy.MembershipRuns() ? Idle : Good; });
}

}  // namespace

WashPanel& AddMarketingPanel(Box& screen, const Object& business) {
    auto& strategy = *business.Get<CarWashStrategy>();
    WashPanel& panel = AddPanel(screen, "MARKETING", "ic_megaphone", {Width, 80 + 470});
    for (int i = 0; i < std::ssize(CarWashStrategy::promos); ++i)
        AddPromo(panel, business, i);
    Button& free = Btn(*panel.body, "",
        {.name = "Btn_FreePromo", .pos = {Width / 2, -221}, .size = {Width - 32, 44}, .font = 20},
        [&strategy] { strategy.WatchFreePromo(); });
    const auto ready = [&strategy] { return strategy.Running() < 0 && strategy.FreePromoReady(); };
    panel.Says(LabelOf(free), [&strategy] {
        return strategy.FreePromoReady() ? TX::T("FREE SOCIAL MEDIA AD (WATCH AD)")
                                         : TX::T("FREE PROMO: TOMORROW");
    });
    panel.Tints(free, [ready] { return AdvertColour(ready()); });
    AddDiscounts(panel, strategy);
    AddMembership(panel, strategy);
    panel.Says(T(*panel.body, "",
                   {.pos = {20, -430}, .size = {Width - 40, 28}, .font = 18, .color = Sponge}),
        [&strategy] { return strategy.Summary(); });
    return panel;
}
