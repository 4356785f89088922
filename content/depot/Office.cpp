#include "content/buildings/Roofs.h"
#include "content/buildings/Walls.h"
#include "content/depot/Pieces.h"

namespace {

constexpr float Width = 15, Depth = 7, Storey = 3.4f, Base = 0.2f;
constexpr int Fields = 5;
constexpr float FieldWidth = (Width - 0.3f) / Fields;

void AddFront(Shape& shape, uint32_t seed, bool door) {
    shape.look = {palette::PlasterTrim, 0.7f};
    for (int i = 0; i <= Fields; ++i)
        shape.Box({(i - Fields / 2.0f) * FieldWidth, Storey + Base, 0.03f},
            {0.34f, Storey * 2, 0.22f}, 0.04f);
    for (int i = 0; i < Fields; ++i) {
        const float x = (i - Fields / 2) * FieldWidth;
        {
            const auto upper = shape.Move(Shifted({x, Storey * 1.5f + 0.42f, 0}));
            AddWindow(shape, {1.7f, 1.5f}, seed++);
        }
        if (door && i == Fields / 2) continue;
        const auto lower = shape.Move(Shifted({x, 1.95f, 0}));
        AddWindow(shape, {1.9f, 1.5f}, seed++);
    }
    if (!door) return;
    shape.look = {0x2A1D15, 0.5f};
    shape.Box({0, 1.45f, 0.02f}, {2.2f, 2.2f, 0.1f});
    shape.look = {.colour = 0xFFDCA0, .roughness = 0.08f, .glow = 0.5f, .alpha = 0};
    shape.Quad({-0.95f, 0.52f, 0.08f}, {0.95f, 0.52f, 0.08f}, {0.95f, 2.42f, 0.08f},
        {-0.95f, 2.42f, 0.08f});
    shape.look = {0x2A1D15, 0.5f};
    shape.Box({0, 1.45f, 0.09f}, {0.08f, 2.0f, 0.05f}, 0.01f);
}

}  // namespace

MeshData MakeOffice() {
    Shape shape;
    shape.look = {0x8D8577, 0.85f};
    shape.Box({0, 0.22f, 0}, {Width + 0.5f, 0.5f, Depth + 0.5f}, 0.04f);
    shape.look = {palette::Plaster, 0.85f};
    shape.Box({0, Storey + Base, 0}, {Width, Storey * 2, Depth}, 0.05f);
    shape.look = {palette::PlasterBase, 0.85f};
    shape.Box({0, 0.78f, 0}, {Width + 0.06f, 0.62f, Depth + 0.06f}, 0.03f);
    shape.look = {palette::PlasterTrim, 0.7f};
    shape.Box({0, Storey + 0.28f, 0}, {Width + 0.24f, 0.26f, Depth + 0.24f}, 0.05f);
    for (int heading : {0, 180}) {
        const auto wall = shape.Move(OnWall(heading, Depth / 2));
        AddFront(shape, 80 + heading, heading == 0);
    }
    for (int heading : {-90, 90}) {
        for (float height : {1.95f, Storey * 1.5f + 0.42f}) {
            const auto wall = shape.Move(OnWall(heading, Width / 2) * Shifted({0, height, 0}));
            AddWindow(shape, {1.7f, 1.5f}, uint32_t(heading + 200 + height));
        }
    }
    // The old hall of Java, simplified: a steep roof rises out of a flat one.
    const auto up = shape.Move(Shifted({0, Storey * 2 + Base + 0.05f, 0}));
    AddJogloRoof(shape, Width, Depth);
    return std::move(shape.mesh);
}
