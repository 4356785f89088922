#pragma once

#include "engine/drawing/MeshData.h"

#include <string>
#include <vector>

struct Asset;
class MeshRenderer;
class Object;

// What the car wash is made of. Each piece is made where it stands in the world, unless it is
// placed several times. All are for the material "solid", if nothing else is said, and panes for
// "glass".

std::vector<Asset> WashPieceAssets();
MeshRenderer& ShowPiece(Object& parent, const std::string& piece);  // as an object below that one

// ---- Grounds.cpp, for "ground" ----
MeshData MakeWashGround();
MeshData MakeWashPaths();
MeshData MakeWashMarks();  // for "solid"

// ---- Bay.cpp: around the middle of a bay; cars come from -z ----
MeshData MakeBayFloor();  // for "ground"
MeshData MakeBayFrame();
MeshData MakeBayGlass();          // apart, since it throws no shadow
constexpr float BayPosts = 4.4f;  // from its middle line
constexpr float BayLength = 13.6f;
constexpr float BayRibs[] = {-BayLength / 2, -BayLength / 6, BayLength / 6, BayLength / 2};
constexpr float BayCrown = 5.35f;

// ---- Rollover.cpp: the machine and its parts, each around its own origin ----
MeshData MakeGantry();
constexpr float3 GantryLegs{2.33f, 3.07f, 1.5f};  // from its middle, how high, how deep
MeshData MakeLed();
MeshData MakeSideBrush();
MeshData MakeTopBrush();
MeshData MakeBrushArms();
MeshData MakeSignalHead();
MeshData MakeStopLamp();
MeshData MakeGoLamp();
constexpr int LedsOfGantry = 5;

// ---- Guests.cpp: where people spend the time until their car is clean ----
MeshData MakeGuestLounge();
MeshData MakeCafe();
MeshData MakeVacuums();
struct Seat {
    float3 place;  // on the floor
    float heading;
};
std::vector<Seat> LoungeSeats();
constexpr float3 LoungePlace{-18.6f, 0, -1}, CafePlace{-18.6f, 0, -14};

// ---- Leisure.cpp: each around its own middle ----
MeshData MakePadelCourt();
MeshData MakePadelGlass();
MeshData MakePadelBall();
MeshData MakePadelRacket();  // around its grip, with the head towards z
MeshData MakeFountain();
MeshData MakeFountainBeds();  // for "leaf" and "solid"
constexpr float3 PadelPlace{-14.6f, 0, -37.6f}, FountainPlace{5.6f, 0, -38.2f};

// ---- OwnShops.cpp: their fronts look south, and have room for a name ----
MeshData MakeBarberShop();
MeshData MakeServiceShop();
MeshData MakeDetailingShop();
constexpr float3 ShopSign{0, 3.54f, -3.47f};
constexpr float3 BarberChairs[] = {{-1.4f, 0.14f, 0}, {1.4f, 0.14f, 0}};
constexpr float LiftHeight = 0.8f;
constexpr float3 LiftPlace{2, 0.14f + LiftHeight, 0};  // of a car

// ---- Shops.cpp ----
MeshData MakePlotToBuild();  // in the place of whatever is not there yet
MeshData MakeShopRow();      // neighbours along the road

// ---- Outside.cpp ----
MeshData MakeWashWalls();
MeshData MakeSignFrame();           // over the bays
MeshData MakeSignBulbs(int group);  // round its board, in groups
constexpr const char* SignBulbs[] = {"Sign bulbs 1", "Sign bulbs 2", "Sign bulbs 3"};
MeshData MakePylon();  // at the road
MeshData MakePowerLine();
MeshData MakeWashFields();   // for "ground"
MeshData MakeWashGardens();  // for "leaf" and "solid"
constexpr float2 SignSize{11.6f, 1.75f};
constexpr float3 SignPlace{6, 6.75f, -7.75f};
constexpr float3 PylonPlace{-23.4f, 0, -55.2f};

// ---- Office.cpp: around who stands in it and looks along z ----
MeshData MakeWashOffice();

// ---- Facility.cpp: what each level of the facility adds, in this order ----
MeshData MakePennants();
MeshData MakeFeatherFlags();
MeshData MakeStringLights();
MeshData MakeGiantBubbles();
MeshData MakeGiantDuck();
constexpr const char* FacilityPieces[] = {
    "Pennants", "Feather flags", "String lights", "Giant bubbles", "Giant duck"};
MeshData MakeUpgradeStation();  // around its own middle; one reads it from the south
