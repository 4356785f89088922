#pragma once

#include "content/shapes/Shape.h"

// A scooter and who rides on it.
struct Motorcycle {
    uint32_t paint, jacket, helmet;
    enum { Nothing, Passenger, Box } behind = Nothing;  // the rider
};

MeshData MotorcycleBody(const Motorcycle& motorcycle, bool near);
enum class MotorcycleLamp { Night, Brake, Left, Right };
MeshData MotorcycleLamps(MotorcycleLamp which);
