#pragma once

#include "engine/scenes/Scenes.h"

// The town with a truck in it, and the job that the menu has handed over by preferences: which
// truck ("VehicleID"), from where to where ("Route_..."), with what and until when ("Job_...").
// "StartTimeSetting" is the hour of the day.
void BuildDelivery(Scene& scene);
std::vector<Asset> DeliveryAssets();
