#include "bus_company/bodywork/CorvaDoor.h"
#include "bus_company/depot/CorvaGarage3D.h"
#include "bus_company/depot/yard/Zebra.h"

namespace {

// Farther out there is nothing to see but road.
bool Near(float3 place) {
    return place.x > -90 && place.x < 70 && place.z > -70 && place.z < 45;
}

bool MovesNear(const Mover& bus) {
    return bus.Driving() && bus.shown && Near(bus.place);
}

const Movers& Buses(const YardTraffic* yard) {
    static const Movers none;
    return yard ? yard->Buses() : none;
}

}  // namespace

Object* CorvaGarage3D::BusTransform(int uid) {
    if (!I) return nullptr;
    const auto found = I->models.find(uid);
    Object* model = found == I->models.end() ? nullptr : found->second.Get();
    return model && model->ActiveInScene() ? model : nullptr;
}

float CorvaGarage3D::LengthOf(int uid) {
    return BusTransform(uid) ? I->yard->Buses().at(uid).length : Mover().length;
}

bool CorvaGarage3D::CrewAboard(int uid) {
    const Object* bus = BusTransform(uid);
    return bus && I->yard->Buses().at(uid).Driving() && !CorvaDoor::Busy(bus);
}

bool CorvaGarage3D::BringsPassengers(int uid) {
    return BusTransform(uid) && I->yard->Buses().at(uid).arrival.unload >= 0;
}

bool CorvaGarage3D::InPoolArea(int uid) {
    if (!BusTransform(uid)) return false;
    const Mover& bus = I->yard->Buses().at(uid);
    return !I->yard->Arriving(uid) && (!bus.Driving() || InYard(bus.place));
}

bool CorvaGarage3D::IsMoving(const Object* bus) {
    if (!I || !bus) return false;
    return std::ranges::any_of(Buses(I->yard.get()), [&](const auto& each) {
        return BusTransform(each.first) == bus && MovesNear(each.second);
    });
}

// Rather one in the yard than one on the road.
Object* CorvaGarage3D::PickMovingBus(Object* current) {
    if (!I) return nullptr;
    if (IsMoving(current)) return current;
    Object* onRoad = nullptr;
    for (const auto& [uid, bus] : Buses(I->yard.get())) {
        if (!MovesNear(bus)) continue;
        if (InYard(bus.place)) return BusTransform(uid);
        if (!onRoad) onRoad = BusTransform(uid);
    }
    return onRoad;
}

int CorvaGarage3D::ZebraAt(float3 place, float within) {
    return ::ZebraAt(place, within);
}

bool CorvaGarage3D::ZebraBusy(int zebra, bool onlyBodies) {
    return I && ::ZebraBusy(Buses(I->yard.get()), zebra, onlyBodies);
}

bool CorvaGarage3D::InsideBus(float3 place, float within, float3& wayOut) {
    const auto out = I ? WayOutOfBus(Buses(I->yard.get()), place, within) : std::nullopt;
    wayOut = out.value_or(float3(0));
    return out.has_value();
}
