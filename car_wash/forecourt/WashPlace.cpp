/*
 * Switches each asset between built and under construction by the save data, and shows as many
 * facility objects as the facility has levels.
 */
#include "car_wash/forecourt/WashPlace.h"

#include "car_wash/business/BusinessUpgradeManager.h"
#include "car_wash/business/CarWashBusiness.h"
#include "car_wash/business/CarWashSaveManager.h"

void WashPlace::Show() const {
    const CarWashSaveData& data = *business->Get<CarWashSaveManager>()->Data;
    for (const Object* asset : assets->Children()) {
        const bool built = CarWashBusiness::Owned(data, asset->name);
        asset->Child("Built")->SetActive(built);
        if (Object* site = asset->Child("Construction")) site->SetActive(!built);
    }
    const int level = business->Get<BusinessUpgradeManager>()->Level("facility");
    // Level 2 shows entries 0 and 1; a level beyond the list shows all of it.
    for (int i = 0; i < std::ssize(facility); ++i)
        facility[size_t(i)]->SetActive(i < level);
}
