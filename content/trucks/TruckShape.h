#pragma once

#include "content/bodies/BodySkin.h"
#include "driving/offers/CargoKinds.h"
#include "engine/physics/Chassis.h"
#include "vehicles/driving/EngineSound.h"

#include <string_view>

constexpr int BothSidesOf[] = {-1, 1};

// A pane in the skin of a cab. Its ends count round the plan, as BodySkin does; windscreen and rear
// window run over the middle, and the others are there on both sides.
struct CabPane {
    float from, to;
    Line low, high;
    float corner = 0.06f;  // radius
    float opacity = 0.6f;
    bool OverMiddle() const { return from < 0 || to > 3; }
};

enum class Face { Van, Light, Medium, Heavy };
enum class BedKind { Pickup, Box, Stakes, DropSides, Walls, Tipper };

// What carries the cargo. Places along z; the floor's height is that of its upper side.
struct Bed {
    BedKind kind;
    float front, back;
    float halfWidth;
    float floor, walls;  // these stand on the floor

    float Length() const { return front - back; }
    float Middle() const { return (front + back) / 2; }
    bool LowWalls() const { return walls < 0.7f; }
};

// Wheels that are shown, for a cab or a trailer.
struct Axles {
    float front;  // 0: none that steers
    std::vector<float> rear;
    float radius, apart;
    bool twins = true;  // two wheels on each side, but for the front ones
};

struct Semitrailer {
    Bed bed;
    Axles axles;
    float3 pin;         // in the trailer's own space; its origin lies on the ground
    float3 fifthWheel;  // where that rests on the truck
};

// What it is known by with closed eyes.
struct TruckVoice {
    const EngineVoice* engine = &EngineVoice::Heavy;
    float tuned = 1;  // higher or lower than others of its size
    bool hasAir = true;
    const char* horn = "Corva/Audio/Horn1";
};

// All that belongs to one truck and to no other. The origin lies on the ground.
struct TruckShape {
    std::string_view id;
    std::string_view livery;                // its own look, until the player chooses another one
    std::string_view slogan, name, number;  // on its tail, its windscreen and its plates
    Face face;
    BodyOutline cab;
    std::vector<CabPane> panes;
    float doorFront, doorBack;  // z
    float cabFloor;
    float3 eyes;  // of the driver, who sits on the right
    Axles axles;
    Bed bed;  // a tractor has none
    const Semitrailer* trailer = nullptr;
    float mayCarry;  // tonnes
    VehicleFigures figures;
    TruckVoice voice = {};

    float Front() const;
    float Back() const;  // without its trailer
    float3 OnRoof(
        float x, float behind) const;  // so far from where it is level, behind the windscreen
    struct CarrierParts {
        const Bed& bed;
        const Axles& axles;
    };
    CarrierParts Carrier() const;  // the truck itself, or its trailer with places of its own
    CargoRoom Room() const;
    bool Tall() const { return face == Face::Medium || face == Face::Heavy; }
};

const std::vector<TruckShape>& TruckShapes();         // as the player finds them in the shop
const TruckShape* TruckShapeOf(std::string_view id);  // none if unknown
const VehicleFigures& TrailerFigures();
