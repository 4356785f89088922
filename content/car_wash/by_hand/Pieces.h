#pragma once

#include "engine/drawing/MeshData.h"

#include <vector>

struct Asset;

// The bay around the middle of the car that is washed there; cars come from -z. All for the
// material "solid", if nothing else is said.
std::vector<Asset> HandsOnPieceAssets();

// ---- BayPieces.cpp ----
MeshData MakeWashFloor();  // for "ground"
MeshData MakePavilion();
MeshData MakeGarage();  // open behind; its door looks along -z and stands at the origin
MeshData MakeRollerDoor();
MeshData MakeToolRack();  // looks along z
constexpr float GarageWidth = 3.5f, GarageHeight = 2.75f, GarageLength = 5.6f, DoorHeight = 2.3f;
constexpr float GaragesFrom = 7.6f;  // the middle of the bay
constexpr float PavilionPosts = 3.75f, PavilionHalf = 4.1f, PavilionHeight = 3.5f;
constexpr float3 RackPlace{2.9f, 0, -4.7f};
constexpr float RackHeight = 0.9f;

// ---- Tools.cpp: around the hand that holds them, with z ahead ----
MeshData MakePressureLance();
MeshData MakeFoamLance();
MeshData MakeSponge();
MeshData MakeCloth();
MeshData MakeHose();     // bends, see WaterHose
MeshData MakeHoseArm();  // from its joint under the roof, along z
constexpr float3 LanceNozzle{0, 0.055f, 0.66f}, FoamNozzle{0, 0.055f, 0.5f},
    LanceFront{0, 0.055f, 0.34f};  // where the left hand holds it
