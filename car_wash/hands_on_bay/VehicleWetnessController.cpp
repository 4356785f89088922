#include "car_wash/hands_on_bay/VehicleWetnessController.h"

void VehicleWetnessController::OnFrame(float) {
    if (drips && dirt && dirt->Ready()) drips->perSecond = dirt->WetAmount() * maxDripRate;
}
