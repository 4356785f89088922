#pragma once

#include "engine/canvas/Kit.h"

#include <span>

// What the telephone's screens are made of. They are as large as on a real one, about 250 units
// wide, so they have canvases of their own that make them fill the window's height.

constexpr Colour PhoneNavy{0.035f, 0.055f, 0.095f, 1}, PhoneGold{0.95f, 0.74f, 0.36f, 1},
    PhoneGoldDeep{0.8f, 0.6f, 0.38f, 1}, PhoneGoldLight{0.98f, 0.86f, 0.66f, 1},
    PhoneGreen{0.2f, 0.78f, 0.35f, 1}, PhoneRed{0.92f, 0.23f, 0.2f, 1}, PhoneBlack{0, 0, 0, 1},
    PhoneWhite{1, 1, 1, 1};

Canvas& MakePhoneCanvas(std::string name, int order);

enum class PhoneIcon {
    Back,
    Chevron,
    Pin,
    Verified,
    Building,
    Clock,
    Alert,
    Chat,
    Plane,
    Check,
    Hourglass,
    Mic,
    Swoosh,
    Accept,
    HangUp,
};
Image& AddPhoneIcon(Box& parent, PhoneIcon icon, const BoxStyle& style);

// Across the whole width of its parent, but for a margin on each side.
BoxStyle Across(std::string name, float top, float height, float margin = 0);

// Shows its colour only, and lets touches through.
Box& AddShape(Box& parent, const BoxStyle& style);

// Says what it is given: whoever sets it translates.
Text& AddLabel(Box& parent, std::string words, const TextStyle& style);

// A telephone is rounded plates, one upon the other. The last one is its screen.
struct PhonePlate {
    float inset, corner;
    Colour colour;
};
Box& AddPhoneBody(Box& parent, const BoxStyle& style, std::span<const PhonePlate> plates);

// Battery and signal, in the upper right corner of a screen.
void AddStatusIcons(Box& screen, float scale = 1);

std::string TimeText(double hours);  // "07:05"
std::string TimeText();              // by the player's own clock
