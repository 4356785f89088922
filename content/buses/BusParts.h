#pragma once

#include "content/buses/BusPanels.h"
#include "content/shapes/Palette.h"

// What a bus is made of, by what the game turns, lights, opens or paints.
struct BusParts {
    Shape paint, solid, glass;
    Shape doorPaint, doorSolid, doorGlass, doorStep;
    Shape headLamp, rearLamp, reverseLamp, turnSignals[2];
    std::array<Shape, 2> wipers;
};

// A turn signal fills up from one end to the other, or from the middle of the bus outwards.
enum class Fills { Upwards, Outwards };
void FillLamp(Shape& lamp, size_t firstVertex, Fills way);

void DrawNose(const BusPanels& panels, BusParts& parts);
void DrawFlanks(const BusPanels& panels, BusParts& parts);
void DrawTail(const BusPanels& panels, BusParts& parts);
void DrawRoof(const BusPanels& panels, BusParts& parts);
void AddDoor(const BusPanels& panels, BusParts& parts);

// What is still seen from afar.
void DrawMask(const BusPanels& panels, Shape& shape);
void AddRoofBoxes(const BusPanels& panels, Shape& paint, int lines);
void AddRoofTops(const BusPanels& panels, Shape& shape, int segments);  // fans and hatches
void AddMirrors(const BusPanels& panels, Shape& shape);
void AddBelly(const BusPanels& panels, Shape& shape);

// The mirror on one side: where its arm begins, and its housing, whose glass looks back.
struct MirrorPlace {
    float3 root, middle;
    float heading;
};
MirrorPlace MirrorOf(const BusShape& bus, int side);

namespace looks {
constexpr Look Gap{.colour = 0x16181B, .roughness = 0.6f};
constexpr Look DarkTrim{.colour = palette::Dark, .roughness = 0.16f};
constexpr Look Bright{.colour = 0xD8DBE0, .roughness = 0.22f, .metal = 1};
constexpr Look Headlight{.colour = palette::Headlight, .roughness = 0.08f, .glow = 0.95f};
constexpr Look Signal{.colour = palette::SignalLight, .roughness = 0.15f, .glow = 0.04f};
constexpr Look Taillight{.colour = palette::TailLight, .roughness = 0.12f, .glow = 0.45f};
constexpr Look NumberPlate{.colour = 0xF0BE2C, .roughness = 0.5f};  // of who carries passengers
constexpr Look Reverse{.colour = 0xF0F0F0, .roughness = 0.12f, .glow = 0.1f};
}  // namespace looks
