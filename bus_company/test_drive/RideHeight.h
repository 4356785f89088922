#pragma once

class Vehicle;

// Puts a bus on its springs as its owner has set them: the body rides lower, the wheels stand out.
void SetRideHeight(Vehicle& bus, int vehicleId);
