#pragma once

#include "car_wash/dirt/DirtGrid.h"

#include <array>

// Who comes to have a car washed, and all that its price depends on.
struct Customer {
    enum Package { Cepat, Busa, Wax };
    enum class DirtLevel { Light, Medium, Heavy };
    // TX
    static constexpr std::array PackageNames{"QUICK", "FOAM", "WAX"};
    static constexpr std::array DirtNames{"Dust", "Mud", "Bird Droppings", "Flood Mud"};

    Package request = Cepat;
    int chosen = -1;  // the package that the car gets; -1 until somebody has chosen
    DirtGrid::DirtType dirtType = DirtGrid::Debu;
    DirtLevel dirtLevel = DirtLevel::Light;
    float sizeFactor = 1;  // of the car's model
    bool vip = false;
    bool member = false;

    bool Matched() const { return request == chosen; }
};
