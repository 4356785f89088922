#pragma once

#include "engine/canvas/Painter.h"
#include "engine/drawing/Texture.h"

// One part of a flat picture that moves. All lengths are units of that picture, and places count
// from the middle of its lower edge.
struct PictureLayer {
    const char* picture;
    float2 at{0};       // where the middle of its own lower edge lies
    bool wide = false;  // as wide as the window, whatever that is: its edges go on
    float drift = 0;    // of a wide one: units a second to the left, round and round
    float swing = 0;    // degrees to either side, hanging from its upper edge
    float shake = 0;    // units up and down, as in a bus that drives
    float roll = 0;     // units to either side, slowly
    int puffs = 0;      // so many copies rise from there and fade
    float scale = 1;    // units for each pixel of its file
    float sinks = 0;    // of a wide one: such a share of what a low window cuts off it loses below
    bool (*when)() = nullptr;  // it shows; none: always

    TextureOptions Options() const;
    void Draw(Painter& painter, const Ref<Texture>& shown, float2 window, float time) const;

private:
    void DrawWide(Painter& painter, float2 size, float2 window, float time) const;
    void DrawPuffs(Painter& painter, float2 size, float time) const;
    void DrawThing(Painter& painter, float2 size, float time) const;
};
