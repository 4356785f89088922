/*
 * Sets the drip rate from the wetness: 0.5 gives 20 a second at full particle scale.
 */
#include "car_wash/by_hand/VehicleWetnessController.h"

#include "car_wash/dirt/CarWashQuality.h"

void VehicleWetnessController::OnFrame(float) {
    if (drips && dirt && dirt->Ready())
        drips->perSecond = dirt->WetAmount() * maxDripRate * CarWashQuality::ParticleScale;
}
