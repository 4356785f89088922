#include "car_wash/business/CarWashCashOffer.h"

#include "app/adverts/CarWashAds.h"
#include "app/adverts/OfferRest.h"
#include "car_wash/business/ACWToast.h"
#include "car_wash/business/BusinessUpgradeManager.h"
#include "car_wash/business/CarWashBusiness.h"
#include "car_wash/business/CarWashLedger.h"
#include "car_wash/business/CarWashSaveManager.h"
#include "car_wash/business/Money.h"
#include "engine/base/TX.h"

namespace {

constexpr const char* Placement = "coin_offer";

}  // namespace

int CarWashCashOffer::Reward() const {
    constexpr int ForEachBay = 25'000;
    const int moreBays = CarWashBusiness::Bays(*Get<CarWashSaveManager>()->Data) - 1;
    return Get<BusinessUpgradeManager>()->BusinessLevel() * baseReward + ForEachBay * moreBays;
}

float CarWashCashOffer::Wait() const {
    return OfferRest::Left(Placement);
}

void CarWashCashOffer::Refuse(const std::string& why) {
    ACWToast::Show(why.empty() ? TX::T("Not enough money") : why, ACWToast::Tone::Poor);
    Show();
}

void CarWashCashOffer::Watch() {
    if (Wait() > 0) return;
    CarWashAds::Rewarded(Placement, [self = Ref(this), amount = Reward()] {
        if (!self) return;
        OfferRest::Begin(Placement, OfferRest::MoneySeconds);
        self->Get<CarWashLedger>()->Earn(amount, CarWashLedger::Ads);
        ACWToast::Show(TX::F("+Rp {0} from ad", Dotted(amount)), ACWToast::Tone::Good);
        self->Get<CarWashSaveManager>()->Save();
        self->Close();
    });
}
