#pragma once

#include "engine/drawing/MeshRenderer.h"

class GPSNode;

// A ribbon on the road that shows the way to the destination, with arrows on it. It lies where one
// drives, and is searched anew for who takes another street.
class GPSRoute : public Component {
public:
    float routeWidth = 2, yOffset = 0.2f, arrowSpacing = 15;  // metres
    float arrivalDistance = 10;  // so near one sees where it is, and the ribbon stays as it was
    float strayDistance = 16;    // from the ribbon: then he has taken another way

    void RequestPath();
    void ClearRoute();
    // From where he was to the destination; empty while there is none.
    const std::vector<float3>& Way() const { return way; }
    std::vector<float3> Ahead() const;  // the same from where he is now
    float Left() const;                 // metres of it

    void OnFrame(float dt) override;

private:
    void LayOut(const std::vector<GPSNode*>& path, float3 from);
    void BuildMesh();
    void Follow(float3 place);
    float Passed() const;  // metres of the way

    std::vector<float3> way;
    std::vector<float> passed;             // metres to each of its points
    float streetsFrom = 0, streetsTo = 0;  // between them lie streets, and arrows
    struct {
        size_t segment = 0;
        float3 place{0};
        float away = 0;
    } at;  // where he is on it
    float3 lastDestinationPos{0};
    float drawnFrom = 0;
    float sinceSearch = 0;
    bool routeBuilt = false;
};
