#include "content/buses/BusCabin.h"

#include "content/shapes/Palette.h"

#include <algorithm>

namespace {

constexpr float Wall = 0.05f;  // from the skin to the lining
constexpr float DriverX = 0.62f;

void AddChair(Shape& shape, float3 at, uint32_t cloth) {
    const auto moved = shape.Move(Shifted(at));
    shape.look = {.colour = cloth, .roughness = 0.85f, .glow = 0.9f};
    shape.Box({0, 0.42f, 0}, {0.43f, 0.14f, 0.46f}, 0.05f);
    const auto leaning = shape.Move(Shifted({0, 0.45f, -0.22f}) * Turned(-12.6f, {1, 0, 0}));
    shape.Box({0, 0.36f, 0}, {0.43f, 0.72f, 0.12f}, 0.05f);
    shape.look = {.colour = 0xE9DCC2, .roughness = 0.9f, .glow = 0.42f};
    shape.Box({0, 0.63f, 0.02f}, {0.30f, 0.20f, 0.12f}, 0.04f);
}

void AddChairs(Shape& shape, const Deck& deck) {
    int row = 0;
    for (float z = deck.front - 0.45f; z > deck.back + 0.3f; z -= 0.92f, row++) {
        for (float x : {-0.90f, -0.44f, 0.44f, 0.90f}) {
            AddChair(shape, {x, deck.floor, z}, row % 2 ? 0x8C2F2A : 0x93352F);
        }
    }
}

}  // namespace

BusCabin::BusCabin(const BusShape& bus, const BusPanels& panels) {
    const float nose = bus.outline.nose(1.5f), tail = bus.outline.tail(2.5f) + 0.25f;
    const float cockpit = std::min(1.05f, bus.entrance);
    const float half = bus.outline.halfWidth(2.2f) - Wall;

    // Lining, floors, steps.
    shell.look = {.colour = 0x9D8A70, .roughness = 0.8f, .glow = 0.45f};
    panels.CutWalls(shell, BusPanels::Detail::Near, BusPanels::Face::Inside, -Wall);
    const auto floorBetween = [&](float front, float back, float height) {
        shell.Quad({-half, height, front}, {half, height, front}, {half, height, back},
            {-half, height, back});
    };
    shell.look = {.colour = 0x5B4A3A, .roughness = 0.7f, .glow = 0.42f};
    for (const Deck& deck : bus.decks)
        floorBetween(deck.front, deck.back, deck.floor);
    shell.look = {.colour = 0x2A2C30, .roughness = 0.8f, .glow = 0.2f};
    floorBetween(nose - 0.35f, bus.decks[0].front, cockpit);
    (void)tail;

    for (const Deck& deck : bus.decks) {
        if (deck.seats == Seats::Chairs) AddChairs(seats, deck);
    }

    // The ceiling with a light strip on either side of the aisle.
    const float high = bus.outline.eave + 0.08f;
    ceiling.look = {.colour = 0xE0C8A0, .roughness = 0.8f, .glow = 0.62f};
    ceiling.Quad({-half, high, bus.decks.back().back}, {half, high, bus.decks.back().back},
        {half, high, nose - 0.8f}, {-half, high, nose - 0.8f});
    const float length = bus.decks.back().front - bus.decks.back().back;
    const float middle = (bus.decks.back().front + bus.decks.back().back) / 2;
    for (int side : BothSides) {
        ceiling.look = {.colour = 0xD0B890, .roughness = 0.7f, .glow = 0.55f};
        ceiling.Box({side * 0.90f, high - 0.24f, middle}, {0.36f, 0.16f, length - 0.2f}, 0.05f);
        lights.look = {.colour = 0xFFE2B0, .roughness = 0.5f, .glow = 0.85f};
        lights.Box({side * 0.70f, high - 0.30f, middle}, {0.04f, 0.03f, length - 0.2f}, 0.01f);
    }

    // The driver sits on the right, lower than the passengers.
    steer = {DriverX, cockpit + 0.77f, nose - 1.03f};
    dashboard.look = {.colour = 0x24272B, .roughness = 0.7f};
    dashboard.Box({0, cockpit + 0.42f, nose - 0.62f}, {2.0f, 0.18f, 0.5f}, 0.07f);
    dashboard.Box({DriverX, cockpit + 0.55f, nose - 0.68f}, {0.62f, 0.28f, 0.34f}, 0.09f);
    seats.look = {.colour = 0x24272B, .roughness = 0.7f};
    seats.Box({DriverX, cockpit + 0.38f, nose - 1.55f}, {0.5f, 0.14f, 0.5f}, 0.05f);
    seats.Box({DriverX, cockpit + 0.78f, nose - 1.80f}, {0.5f, 0.8f, 0.12f}, 0.05f);
    seats.Box({DriverX, cockpit + 1.26f, nose - 1.82f}, {0.28f, 0.2f, 0.12f}, 0.05f);
}
