#pragma once

#include "engine/canvas/Image.h"

class GPSRoute;

// The map of the navigation: the streets round the player, and the way. It is seen from behind him
// and above, so what lies ahead is up.
class CameraMinimap : public LineMesh {
public:
    static constexpr int Order = 120;  // after he has moved

    Ref<Object> Player;
    Ref<GPSRoute> route;
    float height = 110;    // metres over him
    int everyNFrames = 3;  // it is drawn anew

    void OnStart() override;
    void OnLate(float) override;

private:
    void Build() override { DrawMap(); }
    void DrawMap();
    void Band(
        const class MapView& view, const std::vector<float3>& line, float metres, Colour colour);
    void Disc(float2 centre, float radius, Colour colour, int corners = 10);
    void DrawDestination(const MapView& view);
    void DrawParked(const MapView& view);
    void Mark(float2 place, Colour colour);
    void DrawNorth();

    struct Road {
        std::vector<float3> line;
        float3 low, high;
    };
    std::vector<Road> roads;
};
