#include "content/buses/BusShape.h"

#include <algorithm>

namespace {

BusShape Exec() {
    BusShape bus;
    bus.id = "exec";
    bus.paint = "Body ZT3";
    bus.livery = "01_nusantara";
    bus.outline.halfWidth = {{0.34f, 1.185f}, {0.50f, 1.232f}, {0.95f, 1.25f}, {1.80f, 1.25f},
        {1.90f, 1.236f}, {2.6f, 1.222f}, {3.2f, 1.18f}, {3.52f, 1.145f}};
    bus.outline.nose = {{0.34f, 6.24f}, {0.55f, 6.37f}, {0.95f, 6.44f}, {1.45f, 6.43f},
        {2.4f, 6.33f}, {3.0f, 6.18f}, {3.52f, 5.94f}};
    bus.outline.tail = {
        {0.34f, -5.78f}, {0.7f, -5.92f}, {1.8f, -5.96f}, {2.8f, -5.90f}, {3.52f, -5.70f}};
    bus.screen = {.from = 0,
        .to = 0.775f,
        .low = {{0, 1.36f}, {0.5f, 1.39f}, {0.775f, 1.47f}},
        .high = 3.41f,
        .rim = 0.12f,
        .opacity = 0.62f};
    bus.driverGlass = {.from = 0.1f, .to = 0.95f, .low = 1.52f, .high = 2.95f};
    bus.sideGlass = {{{.from = 5.06f,
        .to = -5.30f,
        .low = {{-5.35f, 2.98f}, {-4.6f, 2.44f}, {-3.6f, 2.08f}, {-2.4f, 2.00f}, {3.6f, 2.00f},
            {4.4f, 1.92f}, {5.06f, 1.70f}},
        .high = {{-5.35f, 3.33f}, {-4.6f, 3.36f}, {5.06f, 3.36f}}}}};
    bus.rearGlass = {.from = 2.42f, .to = 3, .low = 2.55f, .high = 3.28f, .opacity = 0.92f};
    bus.maskLow = {{0, 0.80f}, {0.775f, 0.86f}};
    bus.maskHigh = {{0, 1.10f}, {0.775f, 1.18f}};
    bus.roofBoxes = {{.front = 0.3f, .back = -2.7f}};
    bus.entrance = 1.83f;
    bus.decks = {{.floor = 1.83f, .front = 4.2f, .back = -5.2f}};
    return bus;
}

}  // namespace

const std::vector<BusShape>& BusShapes() {
    static const std::vector<BusShape> shapes{Exec()};
    return shapes;
}

const BusShape* BusShapeOf(std::string_view id) {
    const auto found = std::ranges::find(BusShapes(), id, &BusShape::id);
    return found == BusShapes().end() ? nullptr : &*found;
}
