#pragma once

#include "app/panels/Card.h"

// What lies over road and rails: dark plates within a thin line, as the controls are.
constexpr Colour PlateGround{0.043f, 0.086f, 0.19f, 0.86f}, PlateRim{0.62f, 0.69f, 0.8f, 0.45f};
Box& AddPlate(Box& parent, BoxStyle style, Colour ground = PlateGround);
Button& AddPlateButton(  // with a picture on it
    Box& parent, const BoxStyle& style, const char* icon, std::function<void()> action);

// Those in the upper left corner stand in a row.
constexpr float CornerMargin = 16, CornerButton = 52, CornerGap = 8;

// A card over the dimmed road, and a button on it; places count from the middle of its upper edge.
Box& AddPanel(Box& screen, const BoxStyle& style, const char* title);
Button& Choice(Box& card, const char* words, float down, bool golden, std::function<void()> action);
