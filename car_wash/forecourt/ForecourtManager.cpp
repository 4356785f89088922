/*
 * Wires the queue, its bays and the lighting to the business through event listeners. At the start
 * it subscribes, then brings the forecourt up to date by hand, since what the business already
 * holds raises no event here. After that, changes of ownership lead to OpenBays, a new customer
 * flow to LetIn, and each paid car to TakeMoney. The queue's bayBuilt is the shared state:
 * OpenBays fills it, and selecting, routing and toggling a bay look there first.
 */
#include "car_wash/forecourt/ForecourtManager.h"

#include "car_wash/business/ACWToast.h"
#include "car_wash/business/BusinessUpgradeManager.h"
#include "car_wash/business/CarWashBusiness.h"
#include "car_wash/business/CarWashLedger.h"
#include "car_wash/business/CarWashSaveManager.h"
#include "car_wash/business/CarWashStrategy.h"
#include "engine/base/TX.h"

namespace {

constexpr int GroupIcon = 4;

}  // namespace

void ForecourtManager::OnStart() {
    auto& save = *business->Get<CarWashSaveManager>();
    auto& owner = *business->Get<CarWashBusiness>();
    auto& game = *business->Get<CarWashGameManager>();
    listeners = {
        owner.OnChanged.Listen([this] { OpenBays(); }),
        owner.OnBayOpened.Listen([this](int bay) { Select(bay); }),
        game.OnTuned.Listen([this](const CustomerFlow& flow) { LetIn(flow); }),
        queue->OnSpawned.Listen([this](CustomerVehicleController& car) {
            business->Get<CarWashStrategy>()->OnSpawned(car);
        }),
        queue->OnBurst.Listen([&save] {
            ACWToast::Show(TX::T("A group of customers arrived!"));
            save.Activity(GroupIcon, TX::T("A group of customers arrived"));
        }),
        queue->OnCustomerLost.Listen([] { ACWToast::Show(TX::T("Queue full - a customer left")); }),
    };
    for (const Ref<WashSequenceController>& bay : queue->sequences) {
        listeners.push_back(bay->OnCarPaid.Listen(
            [this](CustomerVehicleController& car, int price, float) { TakeMoney(car, price); }));
    }
    // OpenBays has to come before Select(0), which ignores a bay that is not yet marked as built.
    OpenBays();
    LetIn(game.flow);
    // A saved route counts only while its bay is owned; otherwise the queue falls back to
    // automatic. It is set directly, because SetRouteMode would write the save again.
    const int route = save.Data->routeMode;
    queue->routeMode = route >= 0 && owner.BayOwned(route) ? route : -1;
    lighting->Apply(save.Data->night);
    Select(0);
}

void ForecourtManager::OpenBays() {
    const auto& owner = *business->Get<CarWashBusiness>();
    for (int bay = 0; bay < VehicleQueueManager::Bays; ++bay) {
        const bool built = owner.BayOwned(bay);
        queue->bayBuilt[size_t(bay)] = built;
        queue->sequences[size_t(bay)]->SetEnabled(built);
    }
    // With each machine comes somebody who rubs off a spot beforehand: three of them would else ask
    // for three times as many taps.
    queue->spotsPerCar = VehicleQueueManager::Bays + 1 - queue->BuiltBays();
    place->Show();
}

void ForecourtManager::LetIn(const CustomerFlow& flow) {
    queue->spawnInterval = flow.spawnInterval;
    queue->capacity = flow.capacity;
    queue->lotCapacity = flow.lotCapacity;
    queue->vipChance = flow.vipChance;

    const auto& upgrades = *business->Get<BusinessUpgradeManager>();
    for (const Ref<WashSequenceController>& bay : queue->sequences) {
        bay->upgrades = {upgrades.SpeedMultiplier(), upgrades.FoamPriceMultiplier(),
            upgrades.DryerDurationMultiplier(), upgrades.Level("operator")};
    }
    place->Show();
}

void ForecourtManager::TakeMoney(CustomerVehicleController& car, int price) {
    // Saving comes last, so that the visit of a VIP and the payment are both in the books by then.
    if (car.vip) business->Get<CarWashLedger>()->AddVip();
    business->Get<CarWashBusiness>()->CarPaid(car, price, car.tip);
    business->Get<CarWashSaveManager>()->Save();
}

void ForecourtManager::Select(int bay) {
    if (bay < 0 || bay >= VehicleQueueManager::Bays || !queue->bayBuilt[size_t(bay)]) return;
    selected = bay;
    OnSelected(Selected());
}

void ForecourtManager::SelectNext() {
    // Begins after the selected bay and wraps round. The last step comes back to the selected bay
    // itself, so with a single built bay that one is selected again and OnSelected is raised once
    // more.
    for (int step = 1; step <= VehicleQueueManager::Bays; ++step) {
        const int bay = (selected + step) % VehicleQueueManager::Bays;
        if (queue->bayBuilt[size_t(bay)]) return Select(bay);
    }
}

void ForecourtManager::SetRouteMode(int mode) {
    // Negative modes skip the check, as they are no index into bayBuilt.
    if (mode >= 0 && !queue->bayBuilt[size_t(mode)])
        return ACWToast::Show(TX::F("Machine {0} is not built yet", mode + 1));
    queue->SetRoute(mode);
    auto& save = *business->Get<CarWashSaveManager>();
    save.Data->routeMode = mode;
    save.Save();
}

void ForecourtManager::ToggleBay(int bay) {
    if (!queue->bayBuilt[size_t(bay)])
        return ACWToast::Show(TX::F("Machine {0} is not built yet", bay + 1));
    queue->ToggleBayOpen(bay);
}

void ForecourtManager::ToggleNight() {
    auto& save = *business->Get<CarWashSaveManager>();
    // Flips what the lighting shows now, and the save follows it.
    save.Data->night = !lighting->IsNight();
    lighting->Apply(save.Data->night);
    save.Save();
}
