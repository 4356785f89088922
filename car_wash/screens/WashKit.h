#pragma once

#include "engine/canvas/Kit.h"

// The look of the car wash: deep water, white foam, and the yellow of a sponge for what matters
// most. No letters are smaller than 16, so that nobody has to lean forward.
namespace wash {

constexpr Colour Deep = Hex(0x0A2238, 0.94f), Card = Hex(0x17476F), CardHi = Hex(0x2A6A9E),
                 Crest = Hex(0x1583D6), Foam = Hex(0xF2FBFF), Ink = Hex(0x0B2C4A),
                 Sponge = Hex(0xFFC53D), Quiet = Hex(0xA9CCE6), Shade = Hex(0x04101C, 0.62f);
// What is chosen, what cannot be had, what is done, needs a look, and is wrong.
constexpr Colour Accent{0.12f, 0.62f, 1}, Idle{0.12f, 0.21f, 0.34f}, Good{0.16f, 0.78f, 0.45f},
    Warn{1, 0.6f, 0.15f}, Bad{0.95f, 0.28f, 0.25f};
constexpr Colour StarOn{1, 0.76f, 0.15f}, StarOff{0.22f, 0.3f, 0.42f};
constexpr float Corner = 12;

// In the player's language. It shrinks before it is cut off.
Text& T(Box& parent, const std::string& english, TextStyle style);
Button& Btn(
    Box& parent, const std::string& english, ButtonStyle style, std::function<void()> action);
// With its picture before the words, or above them on a high button; without words it is round.
Button& IconBtn(Box& parent, const std::string& english, const char* icon, ButtonStyle style,
    std::function<void()> action);
// Green if there is something to watch an advert for.
Colour AdvertColour(bool offered = true);
Text& LabelOf(const Button& button);
Image& Icon(Box& parent, const char* icon, float2 middle, float size, Colour color = Foam);
Box& Plate(Box& parent, BoxStyle style);  // with round corners
void HangFoam(Box& bar);                  // from its lower edge
Graphic& Star(Box& parent, float2 middle, float size);

}  // namespace wash
