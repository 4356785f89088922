#pragma once

#include "engine/base/Bounds.h"
#include "engine/drawing/MeshData.h"

#include <string>
#include <vector>

class Object;
struct Asset;

// What the home depot is made of. Each piece is made where it stands in the world, unless it is
// placed several times. All are for the materials "solid" and "glass", if nothing else is said.

// ---- Pieces.cpp ----
std::vector<Asset> PieceAssets();  // each mesh is named after its function: "OldYard"

// ---- Grounds.cpp: first as the company found it, then as it should be. For "ground". ----
MeshData MakeOldYard();
MeshData MakeNewYard();
MeshData MakeOldAnnex();
MeshData MakeNewAnnex();
MeshData MakePaths();
std::vector<Bounds> RaisedGrounds();  // where people stand higher than buses
MeshData MakeBay();                   // paved and marked, for one bus; its rear lies at -z
// For "solid" again.
MeshData MakeFence();
MeshData MakeWalls();
MeshData MakeMarkings();

// ---- Terminal.cpp ----
MeshData MakeFirstOffice();   // all that a new company can afford
MeshData MakeCityTerminal();  // repaired, with a tiled roof and a canopy
MeshData MakeGrandTerminal();
MeshData MakeLounge();  // floor, seats and counter, which all of these share
MeshData MakeDoorLeaf();
MeshData MakeShowcase();  // for miniatures, its back at the origin; one looks at it along -z
constexpr float ShowcaseBoards[] = {0.62f, 1.08f, 1.54f};  // their heights
constexpr float ShowcaseWidth = 2.3f;

// ---- Office.cpp ----
MeshData MakeOffice();  // around the origin, its front towards z

// ---- Platform.cpp ----
MeshData MakePlatform();
MeshData MakeShelters();               // over a few benches
MeshData MakeCanopy();                 // over all of it
std::vector<float3> ShelterBenches();  // the middle of each, on the ground
std::vector<float3> CanopyBenches();

// ---- Stations.cpp: what buses pass on their way in ----
MeshData MakeFuelStop();
MeshData MakeWashFrame();  // one drives through it along z
MeshData MakeWashBrush();  // hangs
MeshData MakeTopWashBrush();
MeshData MakeRedLamp();
MeshData MakeGreenLamp();

// ---- Workshop.cpp ----
MeshData MakeWorkshop();
MeshData MakeBuildingSite();  // in its place, until there is money for it

// ---- Shed.cpp: the roof over the main rows ----
MeshData MakeShedPosts();  // and what carries the name between them
MeshData MakeShedBeams();  // seen through with the roof
MeshData MakeShedRoof();  // sheets and skylights are two parts
void PlaceShed(Object& parent);

// ---- Details.cpp ----
MeshData MakeGate();     // and flags beside it
MeshData MakeClutter();  // what lies about in a yard without money
MeshData MakeBanners();  // for a company that has something to celebrate
constexpr float GateArmHeight = 0.95f;
MeshData MakeGateArm();   // from where it turns, along x
MeshData MakeGatePost();  // with the fork for the arm's end
MeshData MakeGuardPost();
MeshData MakeBarrier();  // across both lanes, once all is over

// ---- Parked.cpp ----
MeshData MakeParked();  // cars and motorcycles of those who work here
