#include "content/buses/BusShape.h"

#include <algorithm>

namespace {

// Upright below, with a crease under the glass that carries the light from nose to tail, then
// leaning in.
Line Sides(float eave, float crease = 1.80f) {
    return {{0.34f, 1.185f}, {0.50f, 1.232f}, {0.95f, 1.25f}, {crease, 1.25f},
        {crease + 0.10f, 1.236f}, {eave - 0.9f, 1.222f}, {eave - 0.3f, 1.18f}, {eave, 1.145f}};
}

Pane Screen(Line low, Line high) {
    return {.from = 0,
        .to = ScreenEdge,
        .low = std::move(low),
        .high = std::move(high),
        .rim = 0.12f,
        .opacity = 0.62f};
}

Pane RearWindow(float low, float high) {
    return {.from = 2.42f, .to = 3, .low = low, .high = high, .opacity = 0.92f};
}

Pane DriverWindow(float low, float high) {
    return {.from = 0.08f, .to = 0.95f, .low = low, .high = high};
}

// Equal panes in a row.
PaneRow Panes(float from, float to, int count, float apart, float low, float high, float corner) {
    PaneRow row;
    const float step = (from - to + apart) / count;
    for (int i = 0; i < count; i++) {
        const float front = from - i * step;
        row.push_back({.from = front,
            .to = front - step + apart,
            .low = low,
            .high = high,
            .rim = 0.06f,
            .corner = corner});
    }
    return row;
}

// Small and round, with a friendly face.
BusShape Micro() {
    BusShape bus;
    bus.id = "micro";
    bus.paint = "Body k47";
    bus.livery = "05_kenari";
    bus.outline = {.halfWidth = Sides(3.36f),
        .nose = {{0.34f, 6.30f}, {0.60f, 6.45f}, {0.95f, 6.49f}, {1.40f, 6.47f}, {2.4f, 6.38f},
            {3.0f, 6.22f}, {3.36f, 6.02f}},
        .tail = {{0.34f, -5.32f}, {0.7f, -5.48f}, {1.8f, -5.52f}, {2.6f, -5.44f}, {3.36f, -5.16f}},
        .eave = 3.36f,
        .top = 3.76f,
        .noseDepth = 0.80f,
        .noseFullness = 2.4f,
        .tailDepth = 0.6f,
        .tailFullness = 2.6f,
        .roofFullness = 2.2f};
    bus.frontAxle = 3.36f;
    bus.rearAxles = {-2.75f};
    bus.doorTop = 2.9f;
    bus.driverGlass = {DriverWindow(1.75f, 2.9f)};
    bus.noseGlass = {{Screen({{0, 1.55f}, {0.5f, 1.57f}, {ScreenEdge, 1.66f}}, 3.18f)}};
    bus.sideGlass = {Panes(4.95f, -4.75f, 6, 0.15f, 2.08f, 3.12f, 0.20f)};
    bus.tailGlass = {{RearWindow(2.15f, 3.05f)}};
    bus.windows = WindowStyle::Single;
    bus.mask = {.low = 0.84f,
        .high = {{0, 1.20f}, {ScreenEdge, 1.16f}},
        .edge = 0.36f,
        .grille = 0.33f,
        .bars = 4,
        .chrome = true};
    bus.headlamps = Headlamps::Round;
    bus.taillamps = Taillamps::Round;
    bus.mirrors = Mirrors::Arms;
    bus.roofHatches = {2.2f, -2.6f};
    bus.entrance = 1.88f;
    bus.decks = {{.floor = 1.88f, .front = 4.2f, .back = -5.0f}};
    return bus;
}

BusShape Medium() {
    BusShape bus;
    bus.id = "medium";
    bus.paint = "Body QY2";
    bus.livery = "04_samudra";
    bus.outline = {.halfWidth = Sides(3.42f),
        .nose = {{0.34f, 6.14f}, {0.6f, 6.27f}, {0.95f, 6.30f}, {1.45f, 6.28f}, {2.4f, 6.19f},
            {3.0f, 6.06f}, {3.42f, 5.88f}},
        .tail = {{0.34f, -5.62f}, {0.7f, -5.74f}, {1.8f, -5.76f}, {2.8f, -5.68f}, {3.42f, -5.48f}},
        .eave = 3.42f,
        .top = 3.74f,
        .noseDepth = 0.62f,
        .noseFullness = 3.0f};
    bus.frontAxle = 3.30f;
    bus.rearAxles = {-2.95f};
    bus.doorBack = 5.05f;
    bus.driverGlass = {DriverWindow(1.60f, 2.92f)};
    bus.noseGlass = {{Screen({{0, 1.42f}, {0.5f, 1.44f}, {ScreenEdge, 1.50f}}, 3.28f)}};
    bus.sideGlass = {{{.from = 4.92f,
        .to = -5.05f,
        .low = {{-5.05f, 2.55f}, {-4.3f, 2.08f}, {-3.4f, 2.02f}, {4.92f, 2.02f}},
        .high = {{-5.05f, 3.24f}, {4.92f, 3.28f}}}}};
    bus.tailGlass = {{RearWindow(2.30f, 3.15f)}};
    bus.mask = {.low = 0.90f, .high = {{0, 1.12f}, {ScreenEdge, 1.22f}}, .bars = 2};
    bus.headlamps = Headlamps::Blades;
    bus.taillamps = Taillamps::Round;
    bus.mirrors = Mirrors::Arms;
    bus.roofBoxes = {{.front = 1.6f, .back = -0.8f, .halfWidth = 0.80f, .height = 0.15f}};
    bus.roofHatches = {-3.2f};
    bus.entrance = 1.84f;
    bus.decks = {{.floor = 1.84f, .front = 4.1f, .back = -5.1f}};
    return bus;
}

// A box on three axles, with everything that opens: panes, hatches, a rack for the luggage.
BusShape Economy() {
    BusShape bus;
    bus.id = "economy";
    bus.paint = "Body ZT2";
    bus.livery = "02_sawah";
    bus.secondLivery = "05_kenari";
    bus.outline = {.halfWidth = Sides(3.50f),
        .nose = {{0.34f, 6.24f}, {0.55f, 6.32f}, {0.95f, 6.34f}, {1.45f, 6.33f}, {2.4f, 6.25f},
            {3.0f, 6.17f}, {3.50f, 6.06f}},
        .tail = {{0.34f, -5.92f}, {0.6f, -5.98f}, {1.8f, -6.00f}, {2.8f, -5.97f}, {3.50f, -5.88f}},
        .eave = 3.50f,
        .top = 3.74f,
        .noseDepth = 0.45f,
        .noseFullness = 3.4f,
        .tailDepth = 0.3f,
        .tailFullness = 4,
        .roofFullness = 3,
        .roofNose = 0.4f,
        .roofTail = 0.25f};
    bus.rearAxles = {-2.72f, -4.02f};
    bus.driverGlass = {DriverWindow(1.70f, 2.95f)};
    bus.noseGlass = {{Screen({{0, 1.48f}, {ScreenEdge, 1.52f}}, 3.20f)}};
    bus.splitScreen = true;
    bus.sideGlass = {Panes(4.98f, -5.45f, 7, 0.11f, 2.06f, 3.22f, 0.07f)};
    bus.tailGlass = {{RearWindow(2.25f, 3.15f)}};
    bus.windows = WindowStyle::Sliding;
    bus.mask = {.low = 0.80f, .high = 1.20f, .bars = 5, .chrome = true};
    bus.taillamps = Taillamps::Round;
    bus.mirrors = Mirrors::Arms;
    bus.roofHatches = {3.6f};
    bus.roofRack = true;
    bus.entrance = 1.85f;
    bus.decks = {{.floor = 1.85f, .front = 4.2f, .back = -5.7f}};
    return bus;
}

BusShape Exec() {
    BusShape bus;
    bus.id = "exec";
    bus.paint = "Body ZT3";
    bus.livery = "01_khatulistiwa";
    bus.secondLivery = "08_delima";
    bus.outline = {.halfWidth = Sides(3.52f),
        .nose = {{0.34f, 6.24f}, {0.55f, 6.37f}, {0.95f, 6.44f}, {1.45f, 6.43f}, {2.4f, 6.33f},
            {3.0f, 6.18f}, {3.52f, 5.94f}},
        .tail = {{0.34f, -5.78f}, {0.7f, -5.92f}, {1.8f, -5.96f}, {2.8f, -5.90f}, {3.52f, -5.70f}}};
    bus.driverGlass = {DriverWindow(1.52f, 2.95f)};
    bus.noseGlass = {{Screen({{0, 1.36f}, {0.5f, 1.39f}, {ScreenEdge, 1.47f}}, 3.41f)}};
    bus.sideGlass = {{{.from = 5.06f,
        .to = -5.30f,
        .low = {{-5.35f, 2.98f}, {-4.6f, 2.44f}, {-3.6f, 2.08f}, {-2.4f, 2.00f}, {3.6f, 2.00f},
            {4.4f, 1.92f}, {5.06f, 1.70f}},
        .high = {{-5.35f, 3.33f}, {-4.6f, 3.36f}, {5.06f, 3.36f}}}}};
    bus.tailGlass = {{RearWindow(2.45f, 3.28f)}};
    bus.mask = {
        .low = {{0, 0.80f}, {ScreenEdge, 0.86f}}, .high = {{0, 1.10f}, {ScreenEdge, 1.18f}}};
    bus.roofBoxes = {{.front = 0.3f, .back = -2.7f}};
    bus.entrance = 1.83f;
    bus.decks = {{.floor = 1.83f, .front = 4.2f, .back = -5.5f}};
    return bus;
}

// Two rows of small windows, one for each bed.
BusShape Sleeper() {
    BusShape bus;
    bus.id = "sleeper";
    bus.paint = "Body ZT3 Tessaro";
    bus.livery = "06_malam";
    bus.outline = {.halfWidth = Sides(3.66f),
        .nose = {{0.34f, 6.02f}, {0.55f, 6.15f}, {0.95f, 6.22f}, {1.45f, 6.20f}, {2.4f, 6.11f},
            {3.0f, 5.97f}, {3.66f, 5.66f}},
        .tail = {{0.34f, -5.80f}, {0.7f, -5.93f}, {1.8f, -5.98f}, {2.8f, -5.94f}, {3.66f, -5.72f}},
        .eave = 3.66f,
        .top = 3.98f,
        .noseFullness = 2.9f};
    bus.doorBack = 5.0f;
    bus.frontAxle = 3.30f;
    bus.driverGlass = {DriverWindow(1.50f, 2.95f)};
    bus.noseGlass = {{Screen({{0, 1.34f}, {0.5f, 1.36f}, {ScreenEdge, 1.42f}}, 3.52f)}};
    bus.sideGlass = {Panes(4.72f, -4.72f, 5, 0.82f, 1.98f, 2.50f, 0.22f),
        Panes(4.72f, -4.72f, 5, 0.82f, 2.92f, 3.44f, 0.22f)};
    bus.windows = WindowStyle::Single;
    bus.mask = {.low = {{0, 0.74f}, {ScreenEdge, 0.80f}},
        .high = {{0, 0.98f}, {ScreenEdge, 1.10f}},
        .bars = 2};
    bus.headlamps = Headlamps::Towers;
    bus.taillamps = Taillamps::Bar;
    bus.roofBoxes = {{.front = 1.0f, .back = -2.4f}};
    bus.entrance = 1.87f;
    bus.decks = {{.floor = 1.33f, .front = 4.3f, .back = -5.64f, .seats = Seats::Berths}};
    bus.seatsInShell = true;
    return bus;
}

// The longest of all, with one deck high above the road.
BusShape LongCoach() {
    BusShape bus;
    bus.id = "dd";
    bus.paint = "Body ZT5 HD";
    bus.livery = "03_senja";
    bus.outline = {.halfWidth = Sides(3.78f, 2.0f),
        .nose = {{0.34f, 6.82f}, {0.55f, 6.94f}, {0.95f, 7.01f}, {1.45f, 7.00f}, {2.4f, 6.90f},
            {3.0f, 6.76f}, {3.78f, 6.42f}},
        .tail = {{0.34f, -7.26f}, {0.7f, -7.40f}, {1.8f, -7.46f}, {2.8f, -7.42f}, {3.78f, -7.18f}},
        .eave = 3.78f,
        .top = 4.10f};
    bus.frontAxle = 3.90f;
    bus.rearAxles = {-3.30f, -4.62f};
    bus.doorBack = 5.90f;
    bus.driverGlass = {DriverWindow(1.55f, 2.55f)};
    bus.doorTop = 2.62f;
    bus.noseGlass = {{Screen({{0, 1.36f}, {0.5f, 1.39f}, {ScreenEdge, 1.47f}}, 2.66f)},
        {Screen(2.80f, {{0, 3.66f}, {ScreenEdge, 3.62f}})}};
    bus.sideGlass = {{{.from = 5.78f,
        .to = -6.75f,
        .low = {{-6.75f, 3.2f}, {-6.0f, 2.66f}, {-5.0f, 2.36f}, {-3.6f, 2.28f}, {4.6f, 2.28f},
            {5.78f, 2.44f}},
        .high = {{-6.75f, 3.58f}, {-6.0f, 3.62f}, {5.78f, 3.62f}}}}};
    bus.tailGlass = {{RearWindow(2.70f, 3.50f)}};
    bus.blades = {{.foot = 4.0f, .head = 4.9f, .width = 0.32f}};
    bus.mask = {
        .low = {{0, 0.82f}, {ScreenEdge, 0.90f}}, .high = {{0, 1.08f}, {ScreenEdge, 1.22f}}};
    bus.headlamps = Headlamps::Blades;
    bus.roofBoxes = {{.front = 2.6f, .back = -0.4f}, {.front = -2.2f, .back = -5.2f}};
    bus.entrance = 1.89f;
    bus.decks = {{.floor = 1.89f, .front = 4.97f, .back = -7.2f}};
    bus.seatsInShell = true;
    return bus;
}

// Low, with a sharp wedge of glass.
BusShape Zt1() {
    BusShape bus;
    bus.id = "zt1";
    bus.paint = "Body ZT1";
    bus.livery = "07_melati";
    bus.outline = {.halfWidth = Sides(3.26f, 1.62f),
        .nose = {{0.34f, 6.16f}, {0.55f, 6.29f}, {0.95f, 6.35f}, {1.35f, 6.33f}, {2.4f, 6.24f},
            {2.9f, 6.06f}, {3.26f, 5.82f}},
        .tail = {{0.34f, -5.70f}, {0.7f, -5.88f}, {1.5f, -5.95f}, {2.5f, -5.86f}, {3.26f, -5.60f}},
        .eave = 3.26f,
        .top = 3.56f,
        .roofNose = 0.95f};
    bus.doorTop = 2.78f;
    bus.driverGlass = {DriverWindow(1.45f, 2.78f)};
    bus.noseGlass = {{Screen({{0, 1.30f}, {0.5f, 1.34f}, {ScreenEdge, 1.44f}}, 3.14f)}};
    bus.sideGlass = {{{.from = 5.04f,
        .to = -5.25f,
        .low = {{-5.25f, 2.62f}, {-3.0f, 2.20f}, {0, 1.96f}, {3.0f, 1.78f}, {5.04f, 1.64f}},
        .high = {{-5.25f, 3.06f}, {5.04f, 3.12f}}}}};
    bus.tailGlass = {{RearWindow(2.20f, 3.00f)}};
    bus.blades = {{.foot = 2.9f, .head = 3.9f, .width = 0.42f}};
    bus.mask = {.low = {{0, 0.78f}, {ScreenEdge, 0.92f}},
        .high = {{0, 1.02f}, {ScreenEdge, 1.20f}},
        .bars = 2};
    bus.headlamps = Headlamps::Blades;
    bus.taillamps = Taillamps::Bar;
    bus.roofBoxes = {{.front = -0.6f, .back = -3.2f, .halfWidth = 0.82f, .height = 0.15f}};
    bus.entrance = 1.59f;
    bus.decks = {{.floor = 1.59f, .front = 4.2f, .back = -5.4f}};
    return bus;
}

// Round as a pebble.
BusShape Qy1() {
    BusShape bus;
    bus.id = "qy1";
    bus.paint = "Body QY1";
    bus.livery = "08_delima";
    bus.outline = {.halfWidth = Sides(3.20f, 1.66f),
        .nose = {{0.34f, 6.08f}, {0.55f, 6.26f}, {0.95f, 6.35f}, {1.40f, 6.34f}, {2.4f, 6.24f},
            {2.8f, 6.08f}, {3.20f, 5.78f}},
        .tail = {{0.34f, -5.56f}, {0.7f, -5.82f}, {1.5f, -5.95f}, {2.4f, -5.86f}, {3.20f, -5.42f}},
        .eave = 3.20f,
        .top = 3.70f,
        .noseDepth = 1.0f,
        .noseFullness = 2.3f,
        .tailDepth = 0.85f,
        .tailFullness = 2.4f,
        .roofFullness = 2.1f,
        .roofNose = 1.1f,
        .roofTail = 0.8f};
    bus.doorTop = 2.76f;
    bus.driverGlass = {DriverWindow(1.50f, 2.76f)};
    bus.noseGlass = {{Screen(
        {{0, 1.30f}, {0.5f, 1.34f}, {ScreenEdge, 1.46f}}, {{0, 3.10f}, {ScreenEdge, 3.02f}})}};
    bus.sideGlass = {{{.from = 5.02f,
        .to = -4.95f,
        .low = {{-4.95f, 2.30f}, {-4.2f, 1.98f}, {-3.0f, 1.88f}, {3.4f, 1.88f}, {5.02f, 2.02f}},
        .high = {{-4.95f, 2.86f}, {-4.0f, 3.04f}, {-2.0f, 3.08f}, {4.0f, 3.08f}, {5.02f, 2.98f}},
        .corner = 0.3f}}};
    bus.tailGlass = {
        {{.from = 2.55f, .to = 3, .low = 2.20f, .high = 2.95f, .corner = 0.2f, .opacity = 0.92f}}};
    bus.mask = {.low = 0.82f,
        .high = {{0, 1.04f}, {ScreenEdge, 1.16f}},
        .edge = 0.40f,
        .grille = 0.34f,
        .bars = 2,
        .chrome = true};
    bus.headlamps = Headlamps::Round;
    bus.taillamps = Taillamps::Round;
    bus.roofBoxes = {{.front = 0.8f, .back = -2.0f, .halfWidth = 0.7f, .height = 0.12f}};
    bus.entrance = 1.67f;
    bus.decks = {{.floor = 1.67f, .front = 4.2f, .back = -5.0f}};
    return bus;
}

// Angular, with square windows between strong posts.
BusShape Vantorak() {
    BusShape bus;
    bus.id = "vantorak";
    bus.paint = "Body Vantorak";
    bus.livery = "09_baja";
    bus.outline = {.halfWidth = {{0.34f, 1.21f}, {0.45f, 1.25f}, {1.55f, 1.25f}, {1.62f, 1.23f},
                       {3.34f, 1.19f}},
        .nose = {{0.34f, 6.28f}, {0.50f, 6.35f}, {1.25f, 6.35f}, {1.35f, 6.31f}, {2.4f, 6.24f},
            {3.34f, 6.08f}},
        .tail = {{0.34f, -5.90f}, {0.5f, -5.96f}, {1.6f, -5.96f}, {3.34f, -5.86f}},
        .eave = 3.34f,
        .top = 3.50f,
        .noseDepth = 0.34f,
        .noseFullness = 3.6f,
        .tailDepth = 0.2f,
        .tailFullness = 4.5f,
        .roofFullness = 3.6f,
        .roofNose = 0.22f,
        .roofTail = 0.15f};
    bus.doorBack = 5.2f;
    bus.doorTop = 2.84f;
    bus.driverGlass = {DriverWindow(1.60f, 2.84f)};
    bus.noseGlass = {{Screen({{0, 1.46f}, {ScreenEdge, 1.46f}}, 3.06f)}};
    bus.sideGlass = {Panes(5.0f, -5.5f, 6, 0.24f, 1.90f, 3.02f, 0.02f)};
    bus.tailGlass = {{RearWindow(2.05f, 2.95f)}};
    bus.windows = WindowStyle::Single;
    bus.mask = {.low = 0.68f, .high = 1.30f, .grille = 0.54f, .bars = 6};
    bus.headlamps = Headlamps::Towers;
    bus.mirrors = Mirrors::Arms;
    bus.roofBoxes = {{.front = 3.9f, .back = 0.9f, .halfWidth = 1.0f, .height = 0.24f}};
    bus.entrance = 1.57f;
    bus.decks = {{.floor = 1.57f, .front = 4.2f, .back = -5.6f}};
    return bus;
}

BusShape DoubleDecker() {
    BusShape bus;
    bus.id = "zt5dd";
    bus.paint = "Body ZT5 DD";
    bus.livery = "10_jatayu";
    bus.outline = {.halfWidth = Sides(4.40f, 2.78f),
        .nose = {{0.34f, 6.14f}, {0.55f, 6.28f}, {0.95f, 6.35f}, {1.45f, 6.34f}, {2.4f, 6.25f},
            {3.2f, 6.08f}, {4.40f, 5.64f}},
        .tail = {{0.34f, -6.52f}, {0.7f, -6.68f}, {2.4f, -6.72f}, {3.6f, -6.66f}, {4.40f, -6.44f}},
        .eave = 4.40f,
        .top = 4.72f};
    bus.frontAxle = 3.20f;
    bus.rearAxles = {-3.25f, -4.55f};
    bus.doorBack = 4.95f;
    bus.doorTop = 2.46f;
    bus.driverGlass = {DriverWindow(1.35f, 2.46f)};
    bus.noseGlass = {{Screen({{0, 1.20f}, {0.5f, 1.23f}, {ScreenEdge, 1.32f}}, 2.62f)},
        {Screen(3.10f, {{0, 4.28f}, {ScreenEdge, 4.24f}})}};
    bus.sideGlass = {{{.from = 4.80f,
                         .to = -2.2f,
                         .low = {{-2.2f, 1.9f}, {-1.4f, 1.56f}, {4.80f, 1.56f}},
                         .high = 2.50f}},
        {{.from = 5.05f,
            .to = -6.05f,
            .low = {{-6.05f, 3.75f}, {-5.2f, 3.32f}, {-4.2f, 3.18f}, {5.05f, 3.14f}},
            .high = {{-6.05f, 4.20f}, {5.05f, 4.24f}}}}};
    bus.tailGlass = {{RearWindow(3.25f, 4.15f)}};
    bus.mask = {
        .low = {{0, 0.66f}, {ScreenEdge, 0.74f}}, .high = {{0, 0.94f}, {ScreenEdge, 1.06f}}};
    bus.taillamps = Taillamps::Towers;
    bus.roofBoxes = {{.front = -2.0f, .back = -5.0f}};
    bus.entrance = 1.13f;
    bus.decks = {{.floor = 1.07f, .front = 4.4f, .back = -1.91f},
        {.floor = 2.86f, .front = 4.67f, .back = -6.38f}};
    bus.seatsInShell = true;
    return bus;
}

}  // namespace

float BusShape::Front() const {
    return outline.nose(0.95f);
}
float BusShape::Back() const {
    return outline.tail(1.8f);
}

const std::vector<BusShape>& BusShapes() {
    static const std::vector<BusShape> shapes{Micro(), Medium(), Economy(), Exec(), Sleeper(),
        LongCoach(), Zt1(), Qy1(), Vantorak(), DoubleDecker()};
    return shapes;
}

const BusShape* BusShapeOf(std::string_view id) {
    const auto found = std::ranges::find(BusShapes(), id, &BusShape::id);
    return found == BusShapes().end() ? nullptr : &*found;
}
