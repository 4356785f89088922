#include "bus_company/depot/yard/DepotYard.h"

#include <algorithm>
#include <functional>
#include <numeric>

namespace {

constexpr float Step = 4.4f;  // from one bus to the next
constexpr float RowAZ = 4, RowBZ = 28;
constexpr int Slots = 80;

// Buses first fill the annex, nearest first, then the main rows; those that live at the platform
// come last.
std::vector<int> PlacesInOrder() {
    std::vector<int> places(DepotYard::Places - 20);
    std::iota(places.begin(), places.end(), 20);
    std::ranges::stable_sort(
        places, std::ranges::greater(), [](int p) { return DepotYard::PhysSlotPos(p).x; });
    for (int p = 12; p < 20; ++p)
        places.push_back(p);
    for (int p = 0; p < DepotYard::PeronBays; ++p)
        places.push_back(p);
    return places;
}

const std::vector<int>& PhysMap() {
    static const std::vector<int> map = PlacesInOrder();
    return map;
}

}  // namespace

int DepotYard::Phys(int slot) {
    return slot >= 0 && slot < Slots ? PhysMap()[slot] : slot;
}

int DepotYard::PhysOwner(int p) {
    const auto found = std::ranges::find(PhysMap(), p);
    return found == PhysMap().end() ? -1 : int(found - PhysMap().begin());
}

float3 DepotYard::PhysSlotPos(int p) {
    if (p < 12) return {-22 + Step * p, Ground, RowAZ};
    if (p < 20) return {-22 + Step * (p - 12), Ground, RowBZ};
    if (p < 50) return {-60.4f - Step * (p - 20), Ground, RowAZ};
    if (p < 80) return {-40 - Step * (p - 50), Ground, RowBZ};
    return {-60.4f - Step * (p - 50), Ground, RowAZ};
}

bool DepotYard::PhysRowA(int p) {
    return PhysSlotPos(p).z == RowAZ;
}

float3 DepotYard::BayPos(int bay, float busLength) {
    constexpr float FromWall = 0.3f;
    return {BayX[bay], Ground, BayBackZ - busLength / 2 - FromWall};
}

bool DepotYard::InYard(float3 place) {
    return place.z > YardFrontZ && place.z < BackWallZ + 0.5f && place.x > AnnexLaneX - 8 &&
           place.x < 60;
}
