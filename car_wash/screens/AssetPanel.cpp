#include "car_wash/business/BusinessEconomyManager.h"
#include "car_wash/business/CarWashBusiness.h"
#include "car_wash/business/Money.h"
#include "car_wash/screens/Panels.h"
#include "engine/base/TX.h"

using namespace wash;

namespace {

constexpr float2 CardSize{492, 84};

void AddCard(WashPanel& panel, const Object& business, int i) {
    constexpr int Rows = 5;
    const CarWashAsset& asset = CarWashBusiness::assets[size_t(i)];
    const auto& economy = *business.Get<BusinessEconomyManager>();
    auto& owner = *business.Get<CarWashBusiness>();

    const float2 pos(16 + float(i / Rows) * (CardSize.x + 10), -float(i % Rows) * (CardSize.y + 8));
    Box& card = Plate(*panel.body, {.name = asset.id, .pos = pos, .size = CardSize, .color = Card});
    Box& round = Plate(card, {.pos = {12, -12}, .size = {60, 60}, .color = CardHi, .corner = 30});
    Icon(round, asset.icon, {30, -30}, 36);
    T(card, asset.title, {.pos = {84, -10}, .size = {246, 26}, .font = 20, .bold = true});
    T(card, asset.desc, {.pos = {84, -36}, .size = {246, 42}, .font = 16, .color = Quiet});

    const auto button = [&](const char* name, float y, std::function<void()> action) -> Button& {
        return Btn(card, "", {.name = name, .pos = {410, y}, .size = {144, 34}, .font = 17},
            std::move(action));
    };
    Button& buy = button("Btn_Buy", -23, [&owner, i] { owner.BuyCash(i); });
    LabelOf(buy).Set(Rp(asset.cost));
    panel.Tints(buy, [&economy, &asset] { return economy.Cash() >= asset.cost ? Accent : Idle; });
    Button& watch = button("Btn_Advert", -61, [&owner, i] { owner.BuyAd(i); });
    panel.Says(LabelOf(watch), [&owner, &asset, i] {
        return TX::F("WATCH AD {0}/{1}", owner.AdsWatched(i), asset.adsNeeded);
    });
    panel.Tints(watch, [] { return AdvertColour(); });
    for (Button* each : {&buy, &watch})
        panel.ShowsIf(*each, [&owner, i] { return !owner.Built(i); });
    Text& owned = T(card, "OWNED",
        {.pos = {338, -24},
            .size = {144, 36},
            .font = 20,
            .color = Good,
            .align = Align::Centre,
            .bold = true});
    panel.ShowsIf(owned, [&owner, i] { return owner.Built(i); });
}

}  // namespace

WashPanel& AddAssetPanel(Box& screen, const Object& business) {
    WashPanel& panel = AddPanel(
        screen, "ASSETS", "ic_build", {2 * CardSize.x + 42, 80 + 5 * (CardSize.y + 8) + 8});
    for (int i = 0; i < std::ssize(CarWashBusiness::assets); ++i)
        AddCard(panel, business, i);
    return panel;
}
