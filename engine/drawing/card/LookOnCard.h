#pragma once

#include "engine/drawing/Volume.h"
#include "engine/drawing/card/FinishOnCard.h"

// Grades what an eye sees, on all tiers alike.
class LookOnCard : public FinishOnCard {
public:
    // A plain picture brings along what the other tiers do by themselves: bloom and blur.
    LookOnCard(int2 size, bool plain);
    void Send(const Grading& grading, const filament::Camera& eye);
};
