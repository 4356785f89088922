#include "car_wash/screens/CarMarkers.h"

#include "car_wash/screens/WashSounds.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/base/TX.h"

using namespace wash;

namespace {

using State = WashSequenceController::MachineState;

constexpr float Small = 50;  // a spot's marker from near

void Spray(Particles& drops, float3 from) {
    constexpr int Drops = 26;
    for (int i = 0; i < Drops; ++i) {
        const float3 away(Random::Float(-1, 1), Random::Float(-0.2f, 1), Random::Float(-1, 1));
        drops.Emit({.place = from,
            .velocity = away * 2.4f,
            .life = Random::Float(0.3f, 0.5f),
            .size = Random::Float(0.03f, 0.07f)});
    }
}

}  // namespace

void CarMarkers::OnStart() {
    constexpr float Large = 66;
    const auto button = [&](const char* icon, float size, Colour colour, Colour ink,
                            std::function<void()> action) -> Box& {
        Button& marker = IconBtn(*overCars, "", icon,
            {.name = std::string("Btn_") + icon,
                .anchor = {0, 0},
                .size = float2(size),
                .color = colour,
                .textColor = ink},
            std::move(action));
        marker.Owner().SetActive(false);
        return *marker.Component::Get<Box>();
    };
    for (int i = 0; i < std::ssize(spots); ++i) {
        Marker& marker = spots[size_t(i)];
        marker.button = button("ic_foam", Small, Sponge, Ink, [this, i] { TapSpot(i); });
        marker.hits = &T(*marker.button, "",
            {.pos = {30, 4}, .size = {26, 26}, .font = 20, .align = Align::Centre, .bold = true});
        marker.hits->Owner().Add<Outline>().color = Ink;  // also before foam it can be read
    }
    for (int bay = 0; bay < VehicleQueueManager::Bays; ++bay)
        faults[size_t(bay)] = button(
            "ic_wrench", Large, Bad, Foam, [this, bay] { TapFaultAt(bay); });
}

void CarMarkers::OnFrame(float) {
    ShowSpots();
    ShowFaults();
}

void CarMarkers::ShowSpots() {
    constexpr float AboveDock = 124;
    size_t next = 0;
    for (WashSequenceController* bay : BaysInOrder(*forecourt)) {
        const bool washes = bay->State == State::Brushing || bay->State == State::Rinsing ||
                            bay->State == State::Drying;
        if (!bay->Current || !(washes || bay->Inspecting)) continue;
        const VehicleDirtController& dirt = *bay->Current->dirt;
        for (int spot = 0; spot < std::ssize(dirt.spots) && next < spots.size(); ++spot) {
            const DirtGrid::Spot& each = dirt.spots[size_t(spot)];
            Marker& marker = spots[next];
            if (each.Cleaned()) continue;
            const float size = PlaceOver(*marker.button, dirt.SpotWorld(spot));
            if (size == 0) continue;
            // Or a tap would open what lies along the lower edge.
            const float2 place = RoomBeside(next, size);
            marker.button->SetPos({place.x, std::max(place.y, AboveDock)});
            marker.bay = bay;
            marker.spot = spot;
            marker.hits->Set(each.maxHp > 1 ? std::to_string(each.hp) : "");
            const float beat = std::sin(6 * float(Clock::Time()) + float(next));
            marker.button->SetScale(size * ((bay->Inspecting ? 1.12f : 1) + 0.1f * beat));
            marker.button->Owner().SetActive(true);
            hints->Point(FirstHints::Spot, *marker.button);
            ++next;
        }
    }
    for (; next < spots.size(); ++next)
        spots[next].button->Owner().SetActive(false);
}

// From afar the spots of a car lie on one another, but each wants a tap of its own.
float2 CarMarkers::RoomBeside(size_t next, float size) const {
    constexpr int Tries = 4;
    const float apart = Small * size;
    float2 place = spots[next].button->Pos();
    for (int i = 0; i < Tries; ++i) {
        for (size_t other = 0; other < next; ++other) {
            const float2 taken = spots[other].button->Pos(), way = place - taken;
            const float distance = glm::length(way);
            if (distance >= apart) continue;
            place = taken + (distance > 1 ? way / distance : float2(1, 0)) * apart;
        }
    }
    return place;
}

void CarMarkers::ShowFaults() {
    constexpr float Half = 38;
    const float highest = Component::Get<Box>()->Height() - BelowNews - Half;
    for (int i = 0; i < VehicleQueueManager::Bays; ++i) {
        const WashSequenceController& bay = *forecourt->queue->sequences[size_t(i)];
        Box& marker = *faults[size_t(i)];
        const float size = bay.Working() && bay.Fault ? PlaceOver(marker, bay.FaultWorld()) : 0;
        marker.Owner().SetActive(size > 0);
        if (size == 0) continue;
        // The news of the fault must not hide where to tap.
        marker.SetPos({marker.Pos().x, std::min(marker.Pos().y, highest)});
        marker.SetScale(1 + 0.15f * std::abs(std::sin(7 * float(Clock::Time()))));
        hints->Point(FirstHints::Fault, marker);
    }
}

void CarMarkers::TapSpot(int i) {
    const Marker& marker = spots[size_t(i)];
    if (!marker.bay || !marker.bay->Current) return;
    CustomerVehicleController& car = *marker.bay->Current;
    if (marker.spot >= std::ssize(car.dirt->spots)) return;
    Spray(*spray, car.dirt->SpotWorld(marker.spot));
    WashSounds::Spray();
    if (car.dirt->HitSpot(marker.spot)) {
        ++marker.bay->PlayerSpotsCleaned;
        pop->Pop(car.vip ? "+Rp 4.000" : "+Rp 2.000", Good, *marker.button);
    }
    hints->Done(FirstHints::Spot);
}

void CarMarkers::TapFaultAt(int i) {
    WashSequenceController& bay = *forecourt->queue->sequences[size_t(i)];
    if (!bay.Fault) return;
    bay.FixFault();
    WashSounds::Good();
    pop->Pop(TX::T("Fixed!"), Good, *faults[size_t(i)]);
    hints->Done(FirstHints::Fault);
}
