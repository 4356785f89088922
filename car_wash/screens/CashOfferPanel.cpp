#include "car_wash/business/CarWashBills.h"
#include "car_wash/business/CarWashCashOffer.h"
#include "car_wash/business/Money.h"
#include "car_wash/screens/Panels.h"
#include "engine/base/TX.h"

using namespace wash;

WashPanel& AddCashOffer(Box& screen, const Object& business) {
    auto& offer = *business.Get<CarWashCashOffer>();
    WashPanel& panel = AddPanel(screen, "CASH", "ic_coin", {500, 80 + 230});
    panel.Says(T(*panel.body, "",
                   {.pos = {24, -2}, .size = {452, 96}, .font = 24, .align = Align::Centre}),
        [&offer] {
            return TX::F(
                "Short on money?\nWatch an ad to get\nRp {0} for free!", Dotted(offer.Reward()));
        });
    Button& watch = IconBtn(*panel.body, "WATCH AD", "ic_play",
        {.pos = {250, -142}, .size = {440, 54}, .font = 22}, [&offer] { offer.Watch(); });
    panel.Says(LabelOf(watch), [&offer] {
        return offer.Wait() > 0 ? CarWashBills::Clock(std::ceil(offer.Wait())) : TX::T("WATCH AD");
    });
    panel.Tints(watch, [&offer] { return AdvertColour(offer.Wait() == 0); });
    Btn(*panel.body, "LATER", {.pos = {250, -196}, .size = {440, 40}, .font = 18, .color = Card},
        [&panel] { panel.Close(); });
    panel.Keep(offer.OnShow.Listen([&panel] { panel.OpenOver(); }));
    panel.Keep(offer.OnClose.Listen([&panel] { panel.Close(); }));
    return panel;
}
