/*
 * Brings a conductor and a mechanic to a bus and takes them away again, following the state of its
 * Mover. Show runs in each frame: figures and sign are made at first need, then kept and reused.
 * They are siblings of the bus, not its children, so this component has to hide and destroy them
 * itself.
 */
#include "bus_company/depot/BusAttendants.h"

#include "bus_company/depot/Mechanic.h"
#include "bus_company/depot/Text3DSign.h"
#include "bus_company/depot/passengers/Conductor.h"
#include "bus_company/sim/CorvaSim.h"
#include "engine/base/TX.h"
#include "people/Walker.h"

namespace {

constexpr const char* Mechanics[] = {
    "Corva/Characters/Mechanic", "Corva/Characters/Mechanic 2", "Corva/Characters/Mechanic 3"};

// Made when first needed; without such a figure nobody comes.
template <class Work> Work* Worker(Ref<Object>& figure, const char* name, Object& bus) {
    if (!figure) {
        figure = Place(name, {.parent = bus.Parent()});
        // The reference stays empty, so the next call tries again.
        if (!figure) return nullptr;
        figure->Add<Walker>().findsGround = true;
        figure->Add<OnStairs>();
        figure->Add<Work>();
        figure->SetActive(false);
    }
    return figure->Get<Work>();
}

// Until it sets out again.
float SecondsOfRepairLeft(const BusState& bus) {
    const CorvaSim& sim = *CorvaSim::I;
    // Game minutes become real seconds: 30 minutes at 0.5 a second and clock rate 2 take 30
    // seconds. The lower limit avoids a division by zero when the clock stands.
    return float((bus.serviceUntil - sim.S.minute) /
                 (sim.D->minutesPerRealSecond * std::max(sim.ClockRate(), 0.01f)));
}

void Hide(const Ref<Object>& figure) {
    if (figure) figure->SetActive(false);
}

}  // namespace

void BusAttendants::Show(const Mover& bus) {
    ShowConductor(bus);
    ShowMechanic(bus);
}

void BusAttendants::ShowConductor(const Mover& bus) {
    const bool serves = bus.doorOpen && bus.bus->conductorUid >= 0;
    if (!serves) {
        // He is not hidden at once but told to get in; one who was never made is left out.
        if (conductor) conductor->Get<Conductor>()->GetIn();
        return;
    }
    if (auto* works = Worker<Conductor>(conductor, "Corva/Characters/Conductor", Owner()))
        works->Serve(Owner());
}

void BusAttendants::ShowMechanic(const Mover& bus) {
    if (!bus.InRepair() || bus.Driving()) {
        Hide(mechanic);
        return Hide(sign);
    }
    constexpr float ToGetAway = 6;  // seconds
    // The uid picks the figure, so a bus keeps the same one: uid 7 gives index 1.
    const char* name = Mechanics[bus.bus->uid % std::size(Mechanics)];
    if (auto* works = Worker<Mechanic>(mechanic, name, Owner())) {
        const float left = SecondsOfRepairLeft(*bus.bus);
        // With 4 seconds left he goes; once the time is up but the bus is still in repair, he
        // works on.
        if (left > 0 && left < ToGetAway)
            works->Leave();
        else
            works->Repair(Owner());
    }
    if (!sign)
        sign = Text3DSign::Add(
            *Owner().Parent(), "Service", TX::T("SERVICE"), {.board = {0.6f, 0.33f, 0.06f, 0.92f}})
                   .Owner();
    sign->SetActive(true);
    // Set again in each frame, since the sign does not move along with the bus.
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
