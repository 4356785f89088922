#pragma once

#include "content/bodies/Wipers.h"

#include <array>
#include <string_view>
#include <vector>

constexpr float WheelRadius = 0.5f;
constexpr float ArchRadius = WheelRadius + 0.11f;
constexpr float DoorSill = 0.42f;
constexpr float ScreenEdge = 0.775f;  // how far round the windscreen reaches; then comes the door

// A pane of glass. On the flanks it reaches from `from` back to `to` (z, in metres); on nose and
// tail these are shares of the way round (see BodySkin), alike on both sides. A black rim hides the
// hole behind it.
struct Pane {
    float from, to;
    Line low, high;
    float rim = 0.1f;
    float corner = 0.05f;  // radius
    float opacity = 0.84f;
};

// Panes at one height, none above another.
using PaneRow = std::vector<Pane>;

enum class WindowStyle {
    Band,     // one dark band with slim posts
    Sliding,  // single panes in bright frames, which let fresh air in
    Single,   // single panes
};
enum class Headlamps { Squares, Round, Blades, Towers };
enum class Taillamps { Towers, Round, Bar };
enum class Mirrors { Ears, Arms };
enum class Seats { Chairs, Berths };
constexpr float SeatsApart = 0.92f;  // from one row of chairs to the next

// A dark mask across the nose, with bars between its lamps.
struct Mask {
    Line low, high;
    float edge = ScreenEdge;  // shares of the way round, as on all noses
    float grille = 0.38f;
    int bars = 3;
    bool chrome = false;
};

// A floor with seats from `front` back to `back`.
struct Deck {
    float floor, front, back;
    Seats seats = Seats::Chairs;
};

// A flat box on the roof, such as the air conditioning.
struct RoofBox {
    float front, back;
    float halfWidth = 0.87f, height = 0.17f;
};

// A slanting post in the colour of the body, over the side glass. Its foot and its head are z.
struct Blade {
    float foot, head, width;
};

// All that belongs to one bus model and to no other.
struct BusShape {
    std::string_view id;
    std::string_view paint;         // the body's material, by which it is known to take a livery
    std::string_view livery;        // its own look, until the player chooses another one
    std::string_view secondLivery;  // of its twin, where it has one
    BodyOutline outline;

    float frontAxle = 3.46f;
    std::vector<float> rearAxles{-2.98f};

    float doorBack = 5.15f, doorTop = 2.95f;
    PaneRow driverGlass;             // at the right corner, where the door is on the left
    std::vector<PaneRow> noseGlass;  // from the lowest row up, like the others
    std::vector<PaneRow> sideGlass;
    std::vector<PaneRow> tailGlass;
    bool splitScreen = false;
    WindowStyle windows = WindowStyle::Band;
    std::vector<Blade> blades;

    Mask mask;
    Headlamps headlamps = Headlamps::Squares;
    Taillamps taillamps = Taillamps::Towers;
    Mirrors mirrors = Mirrors::Ears;
    std::vector<RoofBox> roofBoxes;
    std::vector<float> roofHatches;
    bool roofRack = false;

    float entrance;  // height of the floor where passengers come in
    std::vector<Deck> decks;
    bool seatsInShell = false;  // the coachbuilder's preview swaps shell and seats together

    float Front() const;
    float Back() const;
};

WiperArms WipersOf(const BusShape& bus);

const std::vector<BusShape>& BusShapes();
const BusShape* BusShapeOf(std::string_view id);  // none if unknown
