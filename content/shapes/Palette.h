#pragma once

#include <cstdint>

// The colours that the whole game shares, in sRGB. Copies of a thing vary in brightness, never in
// hue.
namespace palette {
constexpr uint32_t Asphalt = 0x75736F, Paving = 0xC4B8A2, Sand = 0xCDB98A, Platform = 0xB9B1A2,
                   Lawn = 0x78934A;
constexpr uint32_t RoadWhite = 0xE9E6DC, RoadYellow = 0xE8B43C;
constexpr uint32_t Plaster = 0xEFE6D2, PlasterShade = 0xE9DFC9, PlasterTrim = 0xF7F3E8,
                   PlasterBase = 0xB4593C;
constexpr uint32_t Tiles = 0xA8603F, Wood = 0xAB7344, Bark = 0x6D5745;
constexpr uint32_t Leaves = 0x5F8A3C, PalmLeaves = 0x6D9440, Flowers = 0xD8487A;
constexpr uint32_t Navy = 0x14305C, Gold = 0xE0A83A, Red = 0xB3262D, Cream = 0xF3EEE2;
constexpr uint32_t Green = 0x1D6B58, Teal = 0x2F7D86, Orange = 0xD8852A;
constexpr uint32_t Rubber = 0x1D1E20, Dark = 0x0D0F12, Steel = 0x2C3138, Chrome = 0xC9CCD0;
constexpr uint32_t TubeLight = 0xFFF0CF, Headlight = 0xF4F8FF, TailLight = 0xC8141C,
                   SignalLight = 0xFF9A1F;
}  // namespace palette

// As vertices and pictures hold it: red in the lowest byte, nothing see-through.
uint32_t ColourBytes(uint32_t colour);

// Brighter or darker by that share, in the same hue.
uint32_t Varied(uint32_t colour, float by);

// From a (0) to b (1).
uint32_t Mixed(uint32_t a, uint32_t b, float share);
