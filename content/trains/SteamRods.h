#pragma once

#include "driving/train/TrainController.h"

#include <array>

// Turns the wheels of a steam locomotive as far as it has run, and moves the rods that drive them.
class SteamRods : public Component {
public:
    struct Figures {
        float radius, crank;  // of the driving wheels, and of the pins on them
        float rod;            // from the middle wheel to the piston
        float axleHeight, pistonZ;
    } figures{};
    std::vector<Ref<Object>> wheels;  // the middle one stands at z 0
    struct Side {
        Ref<Object> coupling, driving, piston;
    };
    std::array<Side, 2> sides;  // left and right, a quarter of a turn apart

    void OnStart() override;
    void OnLate(float) override;

private:
    void Show(float turn);  // in radians

    Ref<TrainController> train;
    float shownAt = 0;
};
