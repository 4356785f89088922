#pragma once

#include "engine/base/Number.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"
#include "engine/physics/Vehicle.h"

// What every dashboard writes.
namespace DashTexts {

inline std::string Speed(const Vehicle& vehicle) {
    return std::to_string(HalfEven<int>(std::abs(vehicle.ShownSpeed())));
}

inline std::string Gear(const Vehicle& vehicle) {
    if (vehicle.Gear() == 0) return "N";
    return vehicle.Gear() < 0 ? "R" : std::to_string(vehicle.Gear());
}

inline std::string Rpm(float rpm) {
    constexpr int Steps = 100;  // nobody could read more
    return TX::F("{0} rpm", HalfEven<int>(rpm / Steps) * Steps);
}

inline std::string Distance(float metres) {
    return metres >= 1000 ? NumberText(metres / 1000, "0.0") + " km"
                          : NumberText(metres, "0") + " m";
}

}  // namespace DashTexts
