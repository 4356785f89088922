#pragma once

#include "car_wash/business/CarWashGameManager.h"
#include "car_wash/forecourt/WashPlace.h"
#include "car_wash/forecourt/WashSequenceController.h"
#include "places/light/CarWashLighting.h"

// Ties the forecourt to the business: opens the bays that the owner has built, lets in as many
// customers as he attracts, and takes their money to the books. The player follows one of the bays.
class ForecourtManager : public Component {
public:
    Ref<Object> business;
    Ref<VehicleQueueManager> queue;
    Ref<CarWashLighting> lighting;
    Ref<WashPlace> place;

    Event<WashSequenceController&> OnSelected;

    WashSequenceController& Selected() const { return *queue->sequences[size_t(selected)]; }
    void Select(int bay);
    void SelectNext();
    void SetRouteMode(int mode);  // -1 is automatic
    void ToggleBay(int bay);
    void ToggleNight();

    void OnStart() override;

private:
    void OpenBays();
    void LetIn(const CustomerFlow& flow);
    void TakeMoney(CustomerVehicleController& car, int price);

    int selected = 0;
    std::vector<Subscription> listeners;
};
