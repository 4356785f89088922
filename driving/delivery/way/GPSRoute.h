#pragma once

#include "engine/drawing/MeshRenderer.h"

// A ribbon on the road that shows the way to the destination, with arrows on it.
class GPSRoute : public Component {
public:
    float routeWidth = 2, yOffset = 0.2f, arrowSpacing = 15;  // metres
    float arrivalDistance = 10;  // so near one sees where it is, and the ribbon stays as it was

    void RequestPath();
    void ClearRoute();
    // From where the player was to the destination; empty while there is none.
    const std::vector<float3>& Way() const { return way; }

    void OnFrame(float) override;

private:
    void BuildMesh();

    std::vector<float3> way;
    float3 lastDestinationPos{0};
    bool routeBuilt = false;
};
