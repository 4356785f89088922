#pragma once

#include "content/shapes/Shape.h"

#include <functional>

// Where the rails lead: the middle between them, at the height of their heads, so many metres from
// the start. Any curve will do that a train can follow.
using Way = std::function<float3(float metres)>;

float3 AheadOn(const Way& way, float at);
float3 RightOf(const Way& way, float at);
mat4 PoseOn(const Way& way, float at);  // on the rails, with z along them

// Rails, sleepers and ballast in a few meshes, however long they are. From afar the sleepers are only
// a tint of the ballast.
struct Track {
    Shape steel{"Steel"};  // for "solid"
    Shape bed{"Bed"};      // for "ground"
    Shape wires{"Wires"};  // for "solid", where edges are smooth
    bool near = true;
    float dam = 1.2f;  // how high the rails lie above the fields

    void Add(const Way& way, float from, float to);
    // Planks between and beside the rails, so that a road can cross them.
    void AddCrossing(const Way& way, float at, float width);
    void AddRails(const Way& way, float from, float to);
    void AddSleepers(const Way& way, float from, float to, uint32_t colour);
    // On the left, with three wires between them.
    void AddTelegraph(const Way& way, float from, float to);

private:
    // Two lines along the rails, sideways and up from their middle, and what is between them.
    void AddStrip(Shape& shape, const Way& way, float from, float to, float2 left, float2 right);
};

constexpr float Gauge = 1.067f;
constexpr float SleeperApart = 0.6f;
