#pragma once

#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"

// What chassis, engines and workshop tools are made of.

// A closed can between two points, with edges that catch the light.
void AddCan(
    Shape& shape, float3 from, float3 to, float radius, int segments = 16, float bevel = 0.012f);

// A turned part whose axis runs from `from` towards `to`; the profile's heights are metres on that
// way.
void AddTurned(
    Shape& shape, float3 from, float3 to, const std::vector<float2>& profile, int segments = 16);

// A square tube.
void AddTube(Shape& shape, float3 from, float3 to, float2 size);

// A flat bar that bends up and down on its way: rails, flanges and leaves of a spring. `size` is
// its width along x and how thick it is.
void AddBar(Shape& shape, const std::vector<float3>& path, float2 size);

// A round pipe, hose or cable, which bends smoothly through all points.
void AddHose(
    Shape& shape, const std::vector<float3>& through, float radius, int sides = 6, int steps = 4);

// Its head looks along `out`.
void AddBolt(Shape& shape, float3 place, float3 out, float radius = 0.014f);

namespace looks {
constexpr Look Aluminium{.colour = 0xA9ADB0, .roughness = 0.38f, .metal = 0.9f};
constexpr Look BareSteel{.colour = 0x8B9096, .roughness = 0.35f, .metal = 0.9f};
constexpr Look CastIron{.colour = 0x4B4D4F, .roughness = 0.62f, .metal = 0.4f};
constexpr Look HotIron{.colour = 0x66513F, .roughness = 0.65f, .metal = 0.5f};
constexpr Look BlackPaint{.colour = 0x1B1D20, .roughness = 0.42f};
constexpr Look SoftRubber{.colour = palette::Rubber, .roughness = 0.8f};
constexpr Look Zinc{.colour = 0xC2B27A, .roughness = 0.4f, .metal = 0.8f};
}  // namespace looks
