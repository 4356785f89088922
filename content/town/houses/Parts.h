#pragma once

#include "content/town/houses/Block.h"
#include "content/town/houses/Wares.h"
#include "engine/base/Random.h"

// What many houses have. Around the origin and looking along z, as a wall does, unless said
// otherwise. Colours and places are the caller's; triangles are few, as a street has hundreds.

uint32_t OneOf(SeededRandom& random, std::initializer_list<uint32_t> colours);

// From corner to corner.
void AddSlab(Shape& shape, float3 low, float3 high, float bevel = 0);

// A flat piece from one colour to another; at the top each side leans in by `in`.
void AddFade(Shape& shape, float2 low, float2 high, float depth, uint32_t below, uint32_t above,
    float in = 0);

// From corner to corner, but each side leans in: heaps, sacks, covers.
void AddMound(Shape& shape, float3 low, float3 high, float in);

// ---- Walls. Vertices stand close to the edges, where the soft shade changes. ----
void AddWalls(Block& block, float3 low, float3 high);   // around a volume
void AddVolume(Block& block, float3 low, float3 high);  // with a flat roof; vehicles run into it

// Behind a parapet that reaches up to high.y.
constexpr float Parapet = 0.8f;
void AddFlatRoof(Block& block, float3 low, float3 high);

// ---- In walls ----
void AddPane(Shape& shape, float2 size, SeededRandom& random);  // warm by night, or dark
// A part of it: by day as dark as all glass, by night in that light. The lamp hangs under the
// ceiling, so it is darker below. At the top each side leans in by `in`.
void AddLitGlass(
    Shape& shape, float2 low, float2 high, float depth, uint32_t light, float glow, float in = 0);
void AddWindow(Shape& shape, float2 size, SeededRandom& random, uint32_t frame, bool shaded);
void AddSmallWindow(Shape& shape, float2 size, SeededRandom& random);  // where few people look
void AddWindowBand(Shape& shape, float2 size, SeededRandom& random, uint32_t frame);
void AddDoor(Shape& shape, float2 size, uint32_t colour);     // stands on the origin
void AddShutter(Shape& shape, float2 size, uint32_t colour);  // the same; rolled down

// Shelves full of whatever is sold there, lit; they stand on the origin, too.
void AddGoods(Shape& shape, float2 size, SeededRandom& random, Trade trade = Trade::Groceries);
// A whole room of them, open to the street or glazed. It reaches back from the origin.
void AddShopRoom(Shape& shape, float3 size, SeededRandom& random, Trade trade, bool glazed);
// Shelves behind glass that reaches down to the ground.
void AddShopWindow(Shape& shape, float2 size, uint32_t frame, SeededRandom& random, Trade trade);

// Of a hall in which nothing is sold.
void AddGlassFront(Shape& shape, float2 size, uint32_t frame, SeededRandom& random);

// ---- On walls and roofs ----
void AddAwning(Shape& shape, float width, float out, uint32_t colour, bool striped);
void AddAirConditioner(Shape& shape);
void AddWaterTank(Shape& shape, uint32_t colour);
void AddRailing(Shape& shape, float width, uint32_t colour);
void AddTube(Shape& shape, float length);                  // a lamp, along x
void AddCross(Shape& shape, float size, uint32_t colour);  // lit, as pharmacies have

// The middle of its eaves is the origin, and its ridge runs along x.
struct PitchedRoof {
    float width, depth, rise;
    float ridge;  // its length: the width for one with gables
    uint32_t colour = palette::Tiles;
    float course = 0.9f;
    uint32_t gable = palette::Plaster;  // the wall below its ends,
    float over = 0.6f;                  // which it reaches over
};
void AddPitchedRoof(Block& block, const PitchedRoof& roof, SeededRandom& random);

// ---- Around houses ----
void AddPavement(Block& block, float2 low, float2 high, uint32_t colour, float height = 0.03f);
void AddLine(Block& block, float2 from, float2 to, uint32_t colour = palette::RoadWhite);  // paint
void AddYardWall(Block& block, float3 from, float3 to, uint32_t colour, float height = 1.5f);
void AddFence(Block& block, float3 from, float3 to, uint32_t colour);
void AddGate(Block& block, float width, uint32_t colour);  // two leaves, closed
void AddPost(Shape& shape, float3 foot, float height, float thick);
void AddPillar(Block& block, float3 foot, float height, float thick);  // a post that stops a truck
void AddPot(Block& block, uint32_t seed);
void AddWashing(Block& block, int count, SeededRandom& random);  // on a line, at the origin
void AddCrates(Shape& shape, int count, SeededRandom& random);
// A heap of round things, of which only the upper halves are there.
void AddFruit(Shape& shape, float2 size, float radius, uint32_t colour);
void AddSacks(Shape& shape, int count, uint32_t colour);
void AddTable(Shape& shape, uint32_t colour);  // and two benches
void AddHeapOf(Shape& shape, float radius, uint32_t colour);
void AddDrum(Shape& shape, uint32_t colour);

// What a lamp does to the ground below it and to the walls around it, by night. It hangs over the
// middle, and its light reaches so far in x and z.
void AddShine(Block& block, float2 middle, float2 reach, float strength = 0.5f,
    uint32_t colour = 0xFFC98A, float height = 2.7f);
