#include "content/town_life/Obstacles.h"

#include "content/town/Cells.h"
#include "driving/town/streets/Flat.h"
#include "engine/drawing/Mesh.h"

Obstacles::Obstacles() : map(size_t(Squares.x) * Squares.y) {
    // Each solid is a box of its eight corners: see AddHull.
    constexpr size_t Vertices = 8, X = 1, Z = 4;
    for (int number = 0; number < TownCells.x * TownCells.y; ++number) {
        const Cell cell{{number % TownCells.x, number / TownCells.x}};
        const Ref<Mesh> solids = Mesh::Named(cell.NameOf(Cell::Solids));
        if (!solids) continue;
        const std::vector<float3>& at = solids->Data().positions;
        const float2 middle = Flat(cell.Middle());
        for (size_t first = 0; first + Vertices <= at.size(); first += Vertices) {
            const float2 corner = Flat(at[first]), along = Flat(at[first + X]) - corner,
                         across = Flat(at[first + Z]) - corner;
            const float2 size(glm::length(along), glm::length(across));
            if (std::min(size.x, size.y) < 0.01f) continue;
            Add({middle + corner, along / size.x, across / size.y, size});
        }
    }
}

int2 Obstacles::SquareOf(float2 place) {
    return glm::clamp(int2(glm::floor(place / Square)) + Squares / 2, int2(0), Squares - 1);
}

void Obstacles::Add(const Box& box) {
    constexpr float Around = 1;  // somebody's radius, at most
    const float2 end = box.corner + box.along * box.size.x + box.across * box.size.y,
                 third = box.corner + box.along * box.size.x,
                 fourth = box.corner + box.across * box.size.y;
    const int2 low = SquareOf(
                   glm::min(glm::min(box.corner, end), glm::min(third, fourth)) - Around),
               high = SquareOf(
                   glm::max(glm::max(box.corner, end), glm::max(third, fourth)) + Around);
    for (int y = low.y; y <= high.y; ++y) {
        for (int x = low.x; x <= high.x; ++x)
            map[size_t(y) * Squares.x + x].push_back(uint32_t(boxes.size()));
    }
    boxes.push_back(box);
}

void Obstacles::Add(float2 place, float radius) {
    Add({place - radius, {1, 0}, {0, 1}, float2(2 * radius)});
}

bool Obstacles::Free(float2 place, float radius) const {
    const int2 square = SquareOf(place);
    for (const uint32_t number : map[size_t(square.y) * Squares.x + square.x]) {
        const Box& box = boxes[number];
        const float2 from = place - box.corner,
                     inside(glm::dot(from, box.along), glm::dot(from, box.across));
        if (glm::distance(inside, glm::clamp(inside, float2(0), box.size)) < radius) return false;
    }
    return true;
}
