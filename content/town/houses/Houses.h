#pragma once

#include "content/town/houses/Block.h"

#include <span>
#include <string_view>

// What stands along the streets. Everything has its origin on the ground in the middle of its front
// edge, at the inner edge of the footpath, and looks along z at the street: it reaches back to
// -depth. The seed chooses colours, signs and details.

// ---- Shophouses.cpp: wall to wall along the main streets ----
constexpr float ShophouseDepth = 12;
void AddShophouses(Block& block, float width, uint32_t seed);  // as many as fit, 4 to 5 m each

constexpr float AlleyDepth = 5;
// Beside a row of them; closed by a wall where another row follows.
void AddAlley(Block& block, float width, bool closed, uint32_t seed);

// ---- Homes.cpp ----
constexpr float2 HomePlot{12, 17};   // a house with porch, garden, wall and gate
constexpr float2 KampungPlot{7, 9};  // a small one, close to its neighbours
constexpr float2 FieldPlot{34, 26};
constexpr float2 KampungLanePlot{21.5f, 38};  // ten of those along a lane, behind its gateway
void AddHome(Block& block, uint32_t seed);
void AddKampungHome(Block& block, uint32_t seed);
void AddKampungLane(Block& block, uint32_t seed);

// ---- Stalls.cpp: at corners, on footpaths and before gates ----
constexpr float2 WarungPlot{5, 4}, StallPlot{3, 2};
void AddWarung(Block& block, uint32_t seed);
void AddStall(Block& block, uint32_t seed);  // a cart under a tarpaulin or an umbrella

// ---- Places that send and receive cargo, each with a yard for a truck of 12 m ----
struct Premises {
    std::string_view kind;  // as a town's plan names it: "market"
    std::string_view name;  // as its sign does: "Pasar Melati"
    float2 plot;            // width and depth
    float3 bay;             // where the truck's middle stands, and
    float heading;          // which way it looks: 0 at the street, 90 along x
    void (*add)(Block& block, uint32_t seed);
};
std::span<const Premises> AllPremises();
const Premises& PremisesOf(std::string_view kind);  // the first one if there is no such kind

// ---- Street.cpp: around the origin, at the kerb unless said otherwise ----
void AddPole(Block& block);                           // for wires
void AddWires(Block& block, float3 from, float3 to);  // from one pole's foot to the next one's
void AddStreetLamp(Block& block);                     // its arm reaches along z over the road
void AddBusShelter(Block& block, uint32_t seed);
void AddSignpost(Block& block, uint32_t seed);
constexpr float2 BillboardSize{8, 4};
constexpr float BillboardMiddle = 6.5f;
void AddBillboard(Block& block, uint32_t seed);
void AddBillboardFrame(Block& block);  // for pictures of one's own:
mat4 BillboardFace(int side);          // one's middle on the first or second side
void AddMotorcycle(Block& block, uint32_t seed);
void AddParkedCar(Block& block, uint32_t seed);

// ---- Green.cpp: fields with their banks, and what grows ----
void AddRiceField(Block& block, float2 size, uint32_t seed);  // from the origin back
void AddTree(Block& block, uint32_t seed);
void AddPalm(Block& block, uint32_t seed);
void AddBananas(Block& block, uint32_t seed);
void AddHedge(Block& block, float3 from, float3 to, uint32_t seed);
