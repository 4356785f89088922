#include "car_wash/business/CarWashSaveManager.h"

#include "car_wash/business/BusinessEconomyManager.h"
#include "car_wash/business/Premises.h"
#include "engine/base/Preferences.h"
#include "engine/objects/TestScene.h"

namespace {

class CarWashRecord : public TestScene {};

TEST_F(CarWashRecord, StartsAfreshOnlyIfItMustAndThenSaysSo) {
    struct Case {
        const char *what, *text;
        int64_t cash;
        bool told;
    };
    const Case cases[] = {
        {"the first start", "", 150'000, false},
        {"an older record", R"({"version":2,"cash":7000,"upgrades":[9]})", 7'000, false},
        {"cut off", R"({"version":4,"cash":70)", 150'000, true},
        {"no record at all", "null", 150'000, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Preferences::SetText(CarWashSaveManager::Key, c.text);
        Object* office = nullptr;
        Scene& scene = World::AddScene(
            "Menu", "Menu", [&](Scene& made) { office = &AddBusiness(made, Premises::Office); });
        auto& save = *office->Get<CarWashSaveManager>();
        EXPECT_EQ(office->Get<BusinessEconomyManager>()->Cash(), c.cash);
        EXPECT_EQ(save.MustTell(), c.told);
        if (c.told) EXPECT_EQ(Preferences::GetText(CarWashSaveManager::UnreadableKey), c.text);
        save.Told();
        World::RemoveScene(scene);
    }
}

}  // namespace
