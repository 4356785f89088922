#include "bus_company/depot/BusAttendants.h"

#include "bus_company/bodywork/CorvaDoor.h"
#include "bus_company/depot/Text3DSign.h"
#include "bus_company/depot/passengers/Conductor.h"
#include "engine/base/TX.h"
#include "people/Walker.h"

namespace {

constexpr const char* Mechanics[] = {
    "Corva/Characters/Mechanic", "Corva/Characters/Mechanic 2", "Corva/Characters/Mechanic 3"};

// Made when first needed; without such a figure nobody comes.
void Show(Ref<Object>& figure, const char* name, Object& bus, float3 place, float3 facing) {
    const bool first = !figure;
    if (first) figure = Place(name, {.parent = bus.Parent()});
    if (!figure || (figure->Active() && !first)) return;
    figure->SetPose(bus.ToWorld(place), LookAlong(bus.Rotation() * facing));
    figure->SetActive(true);
}

void Hide(const Ref<Object>& figure) {
    if (figure) figure->SetActive(false);
}

}  // namespace

void BusAttendants::Show(const Mover& bus) {
    ShowConductor(bus);
    ShowMechanic(bus);
}

// When the clock is fast there is no time for it.
void BusAttendants::ShowConductor(const Mover& bus) {
    const bool serves = bus.doorOpen && bus.bus->conductorUid >= 0 && CorvaDoor::SpeedMul <= 1;
    if (!serves) {
        if (conductor) conductor->Get<Conductor>()->GetIn();
        return;
    }
    if (!conductor) {
        conductor = Place("Corva/Characters/Conductor", {.parent = Owner().Parent()});
        if (!conductor) return;
        conductor->Add<Walker>().findsGround = true;
        conductor->Add<OnStairs>();
        conductor->Add<Conductor>();
        conductor->SetActive(false);
    }
    conductor->Get<Conductor>()->Serve(Owner());
}

void BusAttendants::ShowMechanic(const Mover& bus) {
    if (!bus.InRepair() || bus.Driving()) {
        Hide(mechanic);
        return Hide(sign);
    }
    const char* name = Mechanics[bus.bus->uid % std::size(Mechanics)];
    ::Show(mechanic, name, Owner(), {0.6f, 0, 6.9f}, {0, 0, -1});
    if (!sign)
        sign = Text3DSign::Add(
            *Owner().Parent(), "Service", TX::T("SERVICE"), {.board = {0.6f, 0.33f, 0.06f, 0.92f}})
                   .Owner();
    sign->SetActive(true);
    sign->SetPosition(Owner().Position() + float3(0, 5.2f, 0));
}

void BusAttendants::OnDisable() {
    for (const Ref<Object>& each : {conductor, mechanic, sign})
        Hide(each);
}

void BusAttendants::OnDestroy() {
    for (const Ref<Object>& each : {conductor, mechanic, sign}) {
        if (each) each->Destroy();
    }
}
