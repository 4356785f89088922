#include "car_wash/forecourt/Balance.h"

#include "car_wash/business/CarWashGameManager.h"
#include "car_wash/forecourt/WashSequenceController.h"

void Balance(Object& business, VehicleQueueManager& queue) {
    // A machine takes three quarters of a minute for a car. Who sends it one more often than that
    // turns away all whom his adverts and discounts bring.
    business.Get<CarWashGameManager>()->baseSpawnInterval = 64;
    queue.burstChance = 0.2f;

    for (const Ref<WashSequenceController>& bay : queue.sequences) {
        // A heavy gantry would spend each pass gathering speed, and a better motor would be wasted.
        bay->machine->maxSpeed = 1.2f;
        bay->machine->accel = 3;
        // Whoever looks on gives the customer his wish and frees the machine long before that.
        bay->choiceTimeout = 8;
        // An operator knows what everybody else wants, so a large business would run by itself.
        // VIPs wait for the owner, and hold up all behind them.
        bay->vipChoiceTimeout = 40;
        bay->faultChance = 0.4f;
        bay->faultAutoFix = 16;
    }
}
