#pragma once

#include "content/buses/BodySkin.h"

#include <string_view>
#include <vector>

constexpr float WheelRadius = 0.5f;
constexpr float ArchRadius = WheelRadius + 0.11f;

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

enum class Headlamps { Squares, Round, Blades, Towers };
enum class Taillamps { Towers, Round, Bar };
enum class Mirrors { Ears, Arms };
enum class Seats { Chairs, Berths };

// A floor with seats from `front` back to `back`.
struct Deck {
    float floor, front, back;
    Seats seats = Seats::Chairs;
};

// Something on the roof, from `front` back to `back`.
struct RoofBox {
    float front, back;
    float halfWidth = 0.87f, height = 0.17f;
};

// All that belongs to one bus model and to no other.
struct BusShape {
    std::string_view id;
    std::string_view paint;   // the body's material, by which it is known to take a livery
    std::string_view livery;  // its own look, until the player chooses another one
    BodyOutline outline;

    float frontAxle = 3.46f;
    std::vector<float> rearAxles{-2.98f};

    float screenEdge = 0.78f;  // where the windscreen ends and, on the left, the door begins
    float doorBack = 5.15f, doorTop = 2.95f;
    Pane screen;
    Pane driverGlass;                // at the right corner, where the door is on the left
    std::vector<PaneRow> sideGlass;  // from the lowest row up
    float postsEvery = 1.62f;        // 0: none
    bool slidingPanes = false;       // for fresh air
    Pane rearGlass;

    Headlamps headlamps = Headlamps::Squares;
    Line maskLow, maskHigh;  // a dark mask across the nose carries lamps and grille
    Taillamps taillamps = Taillamps::Towers;
    Mirrors mirrors = Mirrors::Ears;
    std::vector<RoofBox> roofBoxes;
    std::vector<float> roofHatches;

    float entrance;  // height of the floor where passengers come in
    std::vector<Deck> decks;
};

const std::vector<BusShape>& BusShapes();
const BusShape* BusShapeOf(std::string_view id);  // none if unknown
