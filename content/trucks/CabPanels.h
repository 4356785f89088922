#pragma once

#include "content/trucks/TruckShape.h"

// From near by the cab has holes behind its glass, and a cabin. From farther away it is closed, and
// dark panes lie on it.
enum class Detail { Near, Middle, Far };

// Cuts a cab out of its skin, and lays things on it.
class CabPanels {
public:
    CabPanels(const TruckShape& truck, Detail detail);

    const TruckShape& Truck() const { return truck; }
    Spot On(float along, float height, float lift = 0) const;  // with its place in the livery
    float AlongAt(float z, float height) const { return skin.AlongAt(z, height); }

    void Cut(Shape& paint) const;
    void AddLining(Shape& inside) const;
    void SetGlass(Shape& glass) const;

    // A strip of the skin between two places round the plan and two lines, lifted off it. Those on
    // one side are there on the other one as well.
    void Lay(
        Shape& shape, float from, float to, const Line& low, const Line& high, float lift) const;
    void LayOn(Shape& shape, int side, float from, float to, const Line& low, const Line& high,
        float lift) const;
    void LayFlank(Shape& shape, float2 z, float2 heights, float lift) const;
    void LayDisc(Shape& shape, int side, float along, float height, float inner, float outer,
        float lift) const;

private:
    struct Edges {
        float low, high;
    };
    // Behind a pane the skin is open up to its black rim.
    struct Hole {
        const CabPane& pane;
        float from, to;
        float fromMetres, toMetres;  // for a whole step round the plan, at either end
    };
    Edges HoleAt(float along) const;
    float MetresAt(float along, float height) const;
    float ArchAt(float along) const;
    std::vector<float> Columns() const;
    std::vector<float> Heights() const;
    void CutWalls(Shape& shape, float lift) const;
    void SetPane(Shape& shape, const CabPane& pane, int side) const;

    const TruckShape& truck;
    const Detail detail;
    const BodySkin skin;
    std::vector<Hole> holes;
};
