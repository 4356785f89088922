#pragma once

#include "content/bodies/Instruments.h"
#include "content/bodies/Wipers.h"
#include "content/shapes/Palette.h"
#include "content/trucks/CabPanels.h"

// What a truck is made of, by what the game paints, lights or hides.
struct TruckParts {
    Shape paint, solid;                    // the body itself: the load bed is measured in it
    Shape trim;                            // what stands out from it, or lies below
    Shape cover;                           // of a closed bed, painted; is taken off to load it
    Shape tub, tubSolid, gate, gateSolid;  // a bed that tips, and the wall that opens at its back
    Shape glass, banner, cabin, lining;
    Shape doorGlass;  // apart from the door, which casts a shadow
    Shape seams;      // round the doors
    Shape headLamp, rearLamp, reverseLamp, turnSignals[2];
    Shape wipers[2];
};

void DrawFace(const CabPanels& cab, TruckParts& parts);
WiperArms WipersOf(const TruckShape& truck);
void AddPlate(Shape& trim, float3 place);
void DrawDoors(const CabPanels& cab, TruckParts& parts);
void AddMirrors(const CabPanels& cab, Shape& trim);
void AddCabin(const CabPanels& cab, TruckParts& parts);
void AddDashboard(const CabPanels& cab, Shape& shape);

// The driver's door, cut out of what is drawn already, as its glass is. Its materials are paint, solid
// and that of the cabin.
MeshData TakeDoor(const CabPanels& cab, TruckParts& parts);
float3 DoorHinge(const TruckShape& truck);

void AddBed(const Bed& bed, Detail detail, TruckParts& parts);
void AddFrame(const TruckShape& truck, Detail detail, TruckParts& parts);
void AddTrailerFrame(const Semitrailer& trailer, Detail detail, TruckParts& parts);
// Lamps on a bar across the tail, and flaps behind the last wheels.
float TailBar(const TruckShape& truck);  // its height, of whatever goes last
void AddTail(float back, float halfWidth, float height, const Axles& axles, TruckParts& parts);

// The mirror on one side: its housing, whose glass looks back.
struct MirrorPlace {
    float3 root, middle;
    float heading;
    float size;  // 1 as on a bus
};
MirrorPlace MirrorOf(const TruckShape& truck, int side);

std::vector<DialPlace> DialsOf(const TruckShape& truck);

// How a bed tips, in the truck's space.
struct TipperJoints {
    float3 hinge, gate, ramFoot, ramHead;
};
TipperJoints JointsOf(const Bed& bed);

float3 SteerPlace(const TruckShape& truck);
float SteerTilt(const TruckShape& truck);  // degrees; 0 stands upright

namespace looks {
constexpr Look Black{.colour = 0x17191C, .roughness = 0.55f},
    Gap{.colour = 0x121416, .roughness = 0.7f}, Frame{.colour = 0x26292D, .roughness = 0.6f},
    Chrome{.colour = 0xD8DBE0, .roughness = 0.2f, .metal = 1},
    Steel{.colour = 0x9DA2A8, .roughness = 0.42f, .metal = 0.6f},
    Headlight{.colour = palette::Headlight, .roughness = 0.08f, .glow = 0.95f},
    Signal{.colour = palette::SignalLight, .roughness = 0.15f, .glow = 0.04f},
    Taillight{.colour = palette::TailLight, .roughness = 0.12f, .glow = 0.45f},
    Reverse{.colour = 0xF0F0F0, .roughness = 0.12f, .glow = 0.1f},
    Wood{.colour = 0x9A6B40, .roughness = 0.85f};
}  // namespace looks
