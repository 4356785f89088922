#pragma once

#include "content/shapes/Line.h"
#include "content/shapes/Shape.h"

// What tells one vehicle's skin from another's. Curves run over the height, up to the eave.
struct BodyOutline {
    Line halfWidth, nose, tail;
    float sill = 0.34f, eave = 3.52f, top = 3.88f;
    float noseDepth = 0.72f,
          noseFullness = 2.7f;  // how far the corners reach back, and how full they are
    float tailDepth = 0.45f, tailFullness = 3.4f;
    float roofFullness = 2.6f;
    float roofNose = 0.7f, roofTail = 0.35f;  // how far the ridge draws back from nose and tail
};

// The outer skin of a vehicle. Everything else is cut out of it or lifted off it.
//
// `along` runs round the plan: 0 is the middle of the nose, 1 to 2 the flank, 3 the middle of the
// tail; negative on the left side. Heights are metres above the ground. Above the eave the skin
// bends inwards, and `up` takes over: 1 is the eave, 2 the ridge of the roof.
class BodySkin {
public:
    explicit BodySkin(BodyOutline outline) : outline(std::move(outline)) {}

    Spot At(float along, float height, float lift = 0) const {
        return Roof(along, Up(height), lift);
    }
    Spot Roof(float along, float up, float lift = 0) const;
    Spot Side(int side, float z, float height, float lift = 0) const {
        return At(side * AlongAt(z, height), height, lift);
    }
    float AlongAt(float z, float height) const;  // on the right side
    // Where a place of the livery lies; x and y in metres, as it is painted.
    Spot OfLivery(int side, float2 painted, float lift = 0) const;

    const BodyOutline& Outline() const { return outline; }

private:
    float Up(float height) const { return (height - outline.sill) / (outline.eave - outline.sill); }
    float3 Place(float along, float up) const;
    float2 LiveryPlace(float along, float up) const;

    BodyOutline outline;
};
