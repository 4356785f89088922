/*
 * Steers a Walker past buses: each frame it sets gait and speed, pushes the figure out of a bus,
 * and decides whether it is held. The time held in one go adds up in blocked, which shortens the
 * rules at a zebra and lets Stuck report a hopeless wait.
 */
#include "bus_company/depot/passengers/Pedestrian.h"

#include "bus_company/depot/CorvaGarage3D.h"
#include "places/weather/CorvaRain.h"

namespace {

using Garage = CorvaGarage3D;

constexpr float Radius = 0.3f;
constexpr float RainToRunFrom = 0.25f;
constexpr float PatientFor = 12;  // seconds at the zebra; then only a bus on it counts

}  // namespace

void Pedestrian::OnEnable() {
    Listed::OnEnable();
    blocked = 0;
}

void Pedestrian::OnFrame(float dt) {
    auto* walker = Get<Walker>();
    if (dt <= 0) return;
    const float3 place = Owner().Position();

    const bool hurries = CorvaRain::Intensity > RainToRunFrom && gait == "Walk" &&
                         Garage::ZebraAt(place, 0.6f) >= 0;
    walker->gait = hurries ? "Run" : gait;
    walker->speed = hurries ? RunSpeed * 0.8f : speed;

    // A bus that comes too near pushes them aside.
    float3 wayOut;
    const bool inside = Garage::InsideBus(place, Radius, wayOut);
    // The fixed centimetre moves them a little even in very short frames.
    if (inside) Owner().SetPosition(MoveTowards(place, place + wayOut, 0.01f + 1.2f * dt));
    if (walker->Way().empty()) return;

    // A step ahead, so that there is time to stop.
    const float3 ahead = place + Unit(walker->Way()[0] - place) * 0.6f;
    // Who is already inside a bus is not held, or they could not walk out of it.
    walker->held = !inside && Garage::InsideBus(ahead, Radius, wayOut);
    const int zebra = Garage::ZebraAt(ahead, 0.05f);
    atZebra = zebra >= 0;
    // Asked only before the first step onto a zebra; who is on it walks on and does not stop in
    // the middle.
    if (atZebra && Garage::ZebraAt(place, 0.05f) != zebra)
        walker->held = walker->held || Garage::ZebraBusy(zebra, blocked > PatientFor);
    blocked = walker->held ? blocked + dt : 0;
}

bool Pedestrian::Stuck() const {
    constexpr float GivesUpAfter = 10;
    // Waiting at a zebra is normal, however long it takes, so it does not count.
    return blocked > GivesUpAfter && !atZebra;
}

bool Pedestrian::IsOn(int zebra) const {
    const auto* walker = Get<Walker>();
    const float3 place = Owner().Position();
    if (walker->Way().empty()) return false;
    if (Garage::ZebraAt(place, 0.05f) == zebra) return true;
    // Not on it yet, but within 1.2 m and heading for it.
    return Garage::ZebraAt(place, 1.2f) == zebra &&
           Garage::ZebraAt(place + Unit(walker->Way()[0] - place) * 1.2f, 0.05f) == zebra;
}
