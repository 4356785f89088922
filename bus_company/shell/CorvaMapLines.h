#pragma once

#include "bus_company/shell/MapGeometry.h"
#include "engine/canvas/Image.h"

// Lines on the map, all alike. Their points lie as those of MapGeometry do.
class CorvaMapLines : public LineMesh {
public:
    std::vector<MapGeometry::Line> lines;
    float width = 3;

    // Covers its parent, but touches go through it.
    static CorvaMapLines& Make(Box& parent, std::string name, std::vector<MapGeometry::Line> lines,
        Colour colour, float width);

private:
    void Build() override;
};
