#include "car_wash/business/CarWashCashOffer.h"

#include "app/adverts/CarWashAds.h"
#include "car_wash/business/ACWToast.h"
#include "car_wash/business/BusinessEconomyManager.h"
#include "car_wash/business/BusinessUpgradeManager.h"
#include "car_wash/business/CarWashBusiness.h"
#include "car_wash/business/CarWashGameManager.h"
#include "car_wash/business/CarWashLedger.h"
#include "car_wash/business/CarWashSaveManager.h"
#include "car_wash/business/Money.h"
#include "engine/base/TX.h"

// Less in the office, where neither the level nor the bays count.
int CarWashCashOffer::Reward() const {
    constexpr int ForEachBay = 25'000;
    const auto* business = Get<CarWashBusiness>();
    const int level = Get<CarWashGameManager>() ? Get<BusinessUpgradeManager>()->BusinessLevel()
                                                : 1;
    return level * baseReward + (business ? ForEachBay * (business->Bays() - 1) : 0);
}

void CarWashCashOffer::Watch() {
    CarWashAds::Rewarded("coin_offer", [self = Ref(this), amount = Reward()] {
        if (!self) return;
        self->Get<BusinessEconomyManager>()->AddBonus(amount);
        CarWashLedger::Add(CarWashLedger::Ads, amount);
        ACWToast::Show(TX::F("+Rp {0} from ad", Dotted(amount)), ACWToast::Tone::Good);
        self->Get<CarWashSaveManager>()->Save();
        self->Close();
    });
}
