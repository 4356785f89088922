#include "car_wash/business/Premises.h"

#include "car_wash/business/BusinessEconomyManager.h"
#include "car_wash/business/BusinessUpgradeManager.h"
#include "car_wash/business/CarWashAlbum.h"
#include "car_wash/business/CarWashBills.h"
#include "car_wash/business/CarWashBrand.h"
#include "car_wash/business/CarWashBusiness.h"
#include "car_wash/business/CarWashCashOffer.h"
#include "car_wash/business/CarWashGameManager.h"
#include "car_wash/business/CarWashLedger.h"
#include "car_wash/business/CarWashSaveManager.h"
#include "car_wash/business/CarWashStrategy.h"
#include "engine/objects/Scene.h"

Object& AddBusiness(Scene& scene, Premises where) {
    Object& business = scene.Add("Business");
    business.Add<BusinessEconomyManager>();
    business.Add<BusinessUpgradeManager>();
    business.Add<CarWashSaveManager>().keepsActivity = where == Premises::Bays;
    business.Add<CarWashLedger>();
    business.Add<CarWashCashOffer>();
    business.Add<CarWashBrand>();
    if (where == Premises::Bays) {
        business.Add<CarWashGameManager>();
        business.Add<CarWashBusiness>();
        business.Add<CarWashStrategy>();
        business.Add<CarWashAlbum>();
    }
    business.Add<CarWashBills>();
    return business;
}
