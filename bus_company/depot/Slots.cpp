#include "bus_company/depot/CorvaGarage3D.h"

#include <numeric>

namespace {

constexpr float Ground = 0.02f;
constexpr float Step = 4.4f;  // from one bus to the next
constexpr float RowAZ = 4, RowBZ = 28;
constexpr int Slots = 80;

// Buses first fill the annex, nearest first, then the main rows; those that live at the platform
// come last.
std::vector<int> PlacesInOrder() {
    std::vector<int> places(CorvaGarage3D::Places - 20);
    std::iota(places.begin(), places.end(), 20);
    std::ranges::stable_sort(
        places, std::ranges::greater(), [](int p) { return CorvaGarage3D::PhysSlotPos(p).x; });
    for (int p = 12; p < 20; ++p)
        places.push_back(p);
    for (int p = 0; p < CorvaGarage3D::PeronBays; ++p)
        places.push_back(p);
    return places;
}

const std::vector<int>& PhysMap() {
    static const std::vector<int> map = PlacesInOrder();
    return map;
}

}  // namespace

int CorvaGarage3D::Phys(int slot) {
    return slot >= 0 && slot < Slots ? PhysMap()[slot] : slot;
}

int CorvaGarage3D::PhysOwner(int p) {
    const auto found = std::ranges::find(PhysMap(), p);
    return found == PhysMap().end() ? -1 : int(found - PhysMap().begin());
}

float3 CorvaGarage3D::PhysSlotPos(int p) {
    if (p < 12) return {-22 + Step * p, Ground, RowAZ};
    if (p < 20) return {-22 + Step * (p - 12), Ground, RowBZ};
    if (p < 50) return {-60.4f - Step * (p - 20), Ground, RowAZ};
    if (p < 80) return {-40 - Step * (p - 50), Ground, RowBZ};
    return {-60.4f - Step * (p - 50), Ground, RowAZ};
}

bool CorvaGarage3D::PhysRowA(int p) {
    return PhysSlotPos(p).z == RowAZ;
}

float3 CorvaGarage3D::ExitPt(const Mover& m, bool rowA, float3 place) const {
    float3 ahead = m.t->Forward();
    ahead = Unit({ahead.x, 0, ahead.z});
    if (std::abs(ahead.x) < 0.05f || std::abs(ahead.z) < 0.3f)
        return {place.x, Ground, aisleZ + (rowA ? 1.4f : -2.6f)};
    const float z = aisleZ + (ahead.z > 0 ? 0.4f : -1.2f);
    return {place.x + ahead.x / ahead.z * (z - place.z), Ground, z};
}

float3 CorvaGarage3D::BayPos(int bay, const Mover* m) {
    constexpr float UsualHalf = 6.75f, FromWall = 0.3f;
    return {BayX[bay], Ground, BayBackZ - (m ? m->len / 2 : UsualHalf) - FromWall};
}

bool CorvaGarage3D::InYard(float3 place) const {
    return place.z > YardFrontZ && place.z < gate2WallZ + 0.5f && place.x > AnnexLaneX - 8 &&
           place.x < 60;
}
