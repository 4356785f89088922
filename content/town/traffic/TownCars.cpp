#include "content/town/traffic/TownCars.h"

#include "content/town/traffic/Loads.h"

#include <algorithm>

namespace {

BodyOutline PickupCab() {
    BodyOutline outline = CarOf(CarKind::Angkot).outline;
    outline.nose = {
        {0.26f, 2.02f}, {0.5f, 2.1f}, {0.85f, 2.06f}, {1, 1.9f}, {1.1f, 1.72f}, {1.66f, 1.2f}};
    outline.tail = {{0.26f, 0.28f}, {1.66f, 0.3f}};
    outline.eave = 1.66f, outline.top = 1.78f, outline.tailDepth = 0.1f;
    return outline;
}

BodyOutline BigCab() {
    BodyOutline outline = SmallTruck("", {}, 0, nullptr).outline;
    outline.halfWidth = {{0.55f, 1.12f}, {0.8f, 1.18f}, {1.6f, 1.2f}, {1.72f, 1.18f}, {2.7f, 1.1f}};
    outline.nose = {{0.55f, 2.55f}, {0.8f, 2.67f}, {1.6f, 2.68f}, {1.74f, 2.63f}, {2.7f, 2.35f}};
    outline.tail = {{0.55f, 0.77f}, {2.7f, 0.79f}};
    outline.sill = 0.55f, outline.eave = 2.7f, outline.top = 2.9f;
    return outline;
}

// Between two towns, with a bench for everybody.
BodyOutline Bus() {
    return {
        .halfWidth = {{0.36f, 1.08f}, {0.8f, 1.13f}, {1.5f, 1.14f}, {1.62f, 1.12f}, {2.72f, 1.03f}},
        .nose = {{0.36f, 4.02f}, {0.8f, 4.14f}, {1.45f, 4.08f}, {2.72f, 3.62f}},
        .tail = {{0.36f, -4}, {0.8f, -4.1f}, {2.72f, -3.96f}},
        .sill = 0.36f,
        .eave = 2.72f,
        .top = 2.94f,
        .noseDepth = 0.42f,
        .noseFullness = 2.9f,
        .tailDepth = 0.3f};
}

}  // namespace

const std::vector<TownCar>& TownCars() {
    constexpr uint32_t White = 0xE8E6E0, Black = 0x1E2024;
    static const std::vector<TownCar> cars = [] {
        const std::vector<TownCar> carriers{
            {.name = "Pickup",
                .folder = "Pickup",
                .outline = PickupCab(),
                .waist = 0.84f,
                .frontAxle = 1.32f,
                .rearAxle = -1.25f,
                .track = 0.7f,
                .screenLow = 1.12f,
                .screenHigh = 1.6f,
                .sideFrom = 0.42f,
                .sideTo = 1.35f,
                .sideLow = 1.1f,
                .posts = {0.36f},
                .lamps = 0.78f,
                .tailLamps = 0.56f,
                .paints = {{Black}, {White}},
                .mass = 1400,
                .topSpeed = 46,
                .load = AddPickupBed,
                .tail = -2.1f},
            SmallTruck("Stake truck", {{0xD9A42C}, {0xB03A2E}, {0x2F6F9F}}, 42, AddStakeBed),
            SmallTruck("Box truck", {{White}}, 44, AddCargoBox),
            {.name = "Bus",
                .folder = "Bus",
                .outline = Bus(),
                .waist = 1.1f,
                .frontAxle = 2.5f,
                .rearAxle = -2.2f,
                .wheelRadius = 0.44f,
                .track = 0.94f,
                .screenLow = 1.5f,
                .screenHigh = 2.6f,
                .sideFrom = -3.6f,
                .sideTo = 3.2f,
                .sideLow = 1.6f,
                .posts = {2.2f, 1.1f, 0, -1.1f, -2.2f},
                .lamps = 0.9f,
                .lampHeight = 0.18f,
                .tailLamps = 1.1f,
                .tailLampHeight = 0.4f,
                .paints = {{White, 0x2F7D86}, {0xE3A93A, 0xB3262D}},
                .mass = 7000,
                .pull = 1.4f,
                .topSpeed = 44,
                .boardingSeconds = 10},
            {.name = "Lorry",
                .folder = "Trailer",
                .outline = BigCab(),
                .waist = 1.25f,
                .frontAxle = 1.55f,
                .rearAxle = -1.55f,
                .wheelRadius = 0.5f,
                .track = 0.98f,
                .screenLow = 1.8f,
                .screenHigh = 2.6f,
                .sideFrom = 0.95f,
                .sideTo = 2.2f,
                .sideLow = 1.75f,
                .posts = {0.89f},
                .lamps = 0.95f,
                .tailLamps = 0.8f,
                .paints = {{0x2C6E49}, {0xC65A2E}},
                .mass = 14000,
                .pull = 1.1f,
                .topSpeed = 40,
                .load = AddFifthWheel,
                .tail = -1.9f,
                .pin = -1.25f},
        };
        std::vector<TownCar> all = PassengerCars();
        std::ranges::copy(carriers, std::back_inserter(all));
        return all;
    }();
    return cars;
}
