#include "bus_company/shell/CorvaMapLines.h"

CorvaMapLines& CorvaMapLines::Make(Box& parent, std::string name,
    std::vector<MapGeometry::Line> lines, Colour colour, float width) {
    Box& box = parent.Add({.name = std::move(name)});
    box.Fill();
    auto& added = box.Owner().Add<CorvaMapLines>();
    added.lines = std::move(lines);
    added.width = width;
    added.SetColor(colour);
    added.takesTouches = false;
    return added;
}

void CorvaMapLines::Build() {
    Clear();
    const Rect area = Component::Get<Box>()->Local();
    for (const MapGeometry::Line& line : lines) {
        std::vector<float2> points;
        for (const float2 point : line)
            points.push_back(area.At(point));
        Path(points, width, Colour{1, 1, 1, 1});
    }
}
