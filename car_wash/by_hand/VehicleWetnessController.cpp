#include "car_wash/by_hand/VehicleWetnessController.h"

void VehicleWetnessController::OnFrame(float) {
    if (drips && dirt && dirt->Ready()) drips->perSecond = dirt->WetAmount() * maxDripRate;
}
