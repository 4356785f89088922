#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/drawing/Camera.h"

// How a camera sees a canvas that stands in the world.
class WorldView {
public:
    WorldView(const Canvas& canvas, const Camera* camera) : canvas(canvas), camera(camera) {}

    bool InSight() const;    // no corner lies behind the camera, if there is one
    float4 Corners() const;  // two opposite ones, in pixels: they tell whether anything has moved
    // About as many pixels as a unit has there. It changes in steps, so that letters are not drawn
    // anew in every frame of a flight.
    float Scale() const;
    // From the flat canvas, painted at that scale, to where it is seen.
    void Place(CanvasLayer& layer, float scale) const;

private:
    float3 Seen(float2 units) const {
        return camera->ToScreen(canvas.Owner().ToWorld(float3(units, 0)));
    }

    const Canvas& canvas;
    const Camera* camera;
};
