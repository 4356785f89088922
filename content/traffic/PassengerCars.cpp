#include "content/traffic/TownCar.h"

namespace {

// A small car for narrow streets.
BodyOutline Hatchback() {
    return {.halfWidth = {{0.22f, 0.78f}, {0.36f, 0.83f}, {0.7f, 0.85f}, {0.93f, 0.84f},
                {1.03f, 0.8f}, {1.46f, 0.67f}},
        .nose = {{0.22f, 1.84f}, {0.4f, 1.93f}, {0.66f, 1.92f}, {0.82f, 1.82f}, {0.93f, 1.45f},
            {1.02f, 1.12f}, {1.25f, 0.72f}, {1.46f, 0.36f}},
        .tail = {{0.22f, -1.74f}, {0.42f, -1.84f}, {0.95f, -1.82f}, {1.05f, -1.78f},
            {1.46f, -1.55f}},
        .sill = 0.22f,
        .eave = 1.46f,
        .top = 1.58f,
        .noseDepth = 0.36f,
        .noseFullness = 2.6f,
        .tailDepth = 0.28f,
        .roofFullness = 2.3f,
        .roofNose = 0.35f,
        .roofTail = 0.16f};
}

// What most families drive: three rows of seats.
BodyOutline Family() {
    BodyOutline outline = Hatchback();
    outline.halfWidth = {
        {0.24f, 0.79f}, {0.4f, 0.85f}, {0.75f, 0.87f}, {1, 0.86f}, {1.1f, 0.83f}, {1.6f, 0.7f}};
    outline.nose = {{0.24f, 2.06f}, {0.42f, 2.15f}, {0.72f, 2.14f}, {0.9f, 2.04f}, {1.02f, 1.62f},
        {1.1f, 1.3f}, {1.35f, 0.9f}, {1.6f, 0.5f}};
    outline.tail = {{0.24f, -2.08f}, {0.45f, -2.18f}, {1.05f, -2.16f}, {1.6f, -2}};
    outline.sill = 0.24f, outline.eave = 1.6f, outline.top = 1.72f;
    return outline;
}

BodyOutline Saloon() {
    BodyOutline outline = Hatchback();
    outline.halfWidth = {{0.22f, 0.79f}, {0.36f, 0.85f}, {0.7f, 0.87f}, {0.9f, 0.86f},
        {0.98f, 0.81f}, {1.34f, 0.66f}};
    outline.nose = {{0.22f, 2.1f}, {0.4f, 2.2f}, {0.62f, 2.18f}, {0.78f, 2.06f}, {0.88f, 1.55f},
        {0.97f, 1.05f}, {1.15f, 0.7f}, {1.34f, 0.3f}};
    outline.tail = {{0.22f, -2.1f}, {0.42f, -2.2f}, {0.82f, -2.18f}, {0.92f, -1.98f},
        {0.99f, -1.62f}, {1.34f, -0.98f}};
    outline.eave = 1.34f, outline.top = 1.44f;
    return outline;
}

// The minibus that stops wherever somebody waves.
BodyOutline Minibus() {
    return {
        .halfWidth = {{0.26f, 0.76f}, {0.5f, 0.8f}, {0.95f, 0.81f}, {1.08f, 0.79f}, {1.72f, 0.7f}},
        .nose = {{0.26f, 1.82f}, {0.5f, 1.9f}, {0.85f, 1.86f}, {1, 1.72f}, {1.1f, 1.56f},
            {1.72f, 0.98f}},
        .tail = {{0.26f, -1.86f}, {0.5f, -1.93f}, {1, -1.92f}, {1.72f, -1.84f}},
        .sill = 0.26f,
        .eave = 1.72f,
        .top = 1.84f,
        .noseDepth = 0.3f,
        .noseFullness = 3,
        .tailDepth = 0.2f,
        .roofNose = 0.3f,
        .roofTail = 0.12f};
}

BodyOutline TruckCab() {
    return {.halfWidth = {{0.5f, 0.94f}, {0.75f, 0.99f}, {1.35f, 1}, {1.45f, 0.98f}, {2.2f, 0.9f}},
        .nose = {{0.5f, 2.92f}, {0.75f, 3.02f}, {1.3f, 3.03f}, {1.45f, 2.98f}, {2.2f, 2.68f}},
        .tail = {{0.5f, 1.42f}, {2.2f, 1.44f}},
        .sill = 0.5f,
        .eave = 2.2f,
        .top = 2.36f,
        .noseDepth = 0.3f,
        .noseFullness = 3,
        .tailDepth = 0.1f,
        .roofNose = 0.35f,
        .roofTail = 0.08f};
}

}  // namespace

TownCar SmallTruck(const char* name, decltype(TownCar::paints) paints, float topSpeed,
    decltype(TownCar::load) load) {
    return {.name = name,
        .folder = "Truck",
        .outline = TruckCab(),
        .waist = 1.12f,
        .frontAxle = 2.2f,
        .rearAxle = -1.5f,
        .wheelRadius = 0.41f,
        .track = 0.82f,
        .screenLow = 1.5f,
        .screenHigh = 2.12f,
        .sideFrom = 1.58f,
        .sideTo = 2.62f,
        .sideLow = 1.45f,
        .posts = {1.52f},
        .lamps = 0.92f,
        .tailLamps = 0.7f,
        .paints = std::move(paints),
        .mass = 4200,
        .pull = 1.5f,
        .topSpeed = topSpeed,
        .load = load,
        .tail = -3.1f};
}

const std::vector<TownCar>& PassengerCars() {
    constexpr uint32_t White = 0xE8E6E0, Silver = 0xB4B8BA, Black = 0x1E2024, Grey = 0x5A5F64;
    static const std::vector<TownCar> cars{
        {.name = "Family",
            .folder = "Car",
            .outline = Family(),
            .waist = 0.86f,
            .frontAxle = 1.36f,
            .rearAxle = -1.36f,
            .wheelRadius = 0.32f,
            .screenLow = 1.1f,
            .screenHigh = 1.56f,
            .sideFrom = -1.95f,
            .sideTo = 0.95f,
            .sideLow = 1.1f,
            .posts = {0.12f, -0.88f},
            .lamps = 0.8f,
            .tailLamps = 1.02f,
            .tailLampHeight = 0.34f,
            .paints = {{White}, {Silver}, {Black}, {Grey}}},
        {.name = "Hatchback",
            .folder = "Sedan",
            .outline = Hatchback(),
            .waist = 0.8f,
            .frontAxle = 1.2f,
            .rearAxle = -1.18f,
            .wheelRadius = 0.3f,
            .screenLow = 1.03f,
            .screenHigh = 1.42f,
            .sideFrom = -1.5f,
            .sideTo = 0.8f,
            .sideLow = 1.03f,
            .posts = {0, -0.82f},
            .lamps = 0.74f,
            .tailLamps = 0.9f,
            .tailLampHeight = 0.24f,
            .paints = {{0xB8332F}, {0xE2B23A}},
            .mass = 1000},
        {.name = "Saloon",
            .folder = "Sedan",
            .outline = Saloon(),
            .waist = 0.8f,
            .frontAxle = 1.38f,
            .rearAxle = -1.34f,
            .screenLow = 0.98f,
            .screenHigh = 1.3f,
            .sideFrom = -1.35f,
            .sideTo = 0.75f,
            .sideLow = 0.97f,
            .posts = {-0.05f, -0.9f},
            .lamps = 0.68f,
            .tailLamps = 0.76f,
            .tailLampHeight = 0.2f,
            .paints = {{0x4E8FB5}, {0x2B3A55}}},
        {.name = "Angkot",
            .folder = "Car",
            .outline = Minibus(),
            .waist = 0.84f,
            .frontAxle = 1.18f,
            .rearAxle = -1.12f,
            .wheelRadius = 0.29f,
            .track = 0.68f,
            .screenLow = 1.12f,
            .screenHigh = 1.66f,
            .sideFrom = -1.7f,
            .sideTo = 1.15f,
            .sideLow = 1.1f,
            .posts = {0.5f, -0.3f, -1.05f},
            .lamps = 0.78f,
            .tailLamps = 0.85f,
            .tailLampHeight = 0.3f,
            .paints = {{0x2F7A4A, palette::Cream}, {0xD8752A, palette::Cream},
                {0x3A6FB0, palette::Cream}},
            .topSpeed = 42,
            .boardingSeconds = 5},
    };
    return cars;
}

const TownCar& CarOf(CarKind kind) {
    return PassengerCars()[size_t(kind)];
}
