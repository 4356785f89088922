/*
 * Moves, zooms and refreshes the map while its screen is open. Each frame OnFrame takes the first
 * thing that applies: a running flight, a pinch, settling after one, a turn of the wheel, or else
 * the dots of the buses. ZoomBy, FlyTo and Settle all go through Fly, which stores a flight; Glide
 * carries it out and writes zoom and pos when it lands.
 */
#include "bus_company/screens/map/OperationsMap.h"

#include "bus_company/look/Words.h"
#include "bus_company/screens/RoutesScreen.h"
#include "bus_company/screens/map/MapPicture.h"
#include "bus_company/sim/tables/Geography.h"
#include "engine/base/Clock.h"
#include "engine/base/TX.h"
#include "engine/device/Input.h"

#include <algorithm>
#include <cmath>

// How the map moves. All of it runs on real time: one can look around while the company's clock
// stands still.

namespace {

constexpr int LastZoom = int(Overlay::MapZoomW.size()) - 1;
constexpr float Aspect = Geography::MapAspect;

}  // namespace

float2 OperationsMap::ViewSize() const {
    return glm::max(view->Local().Size(), float2(200, 150));
}

// Never narrower or lower than the view.
float2 OperationsMap::SizeAt(int step) const {
    const float2 size = ViewSize();
    // The second term guards the height: with an aspect of 2, a view of 800 by 600 needs a map
    // 1200 wide, or it would be lower than the view.
    const float width = std::max(size.x * MapZoomW[step], size.y * Aspect);
    return {width, width / Aspect};
}

// Half of what overhangs is the room on each side: a map 1000 wide in a view of 800 may shift by
// 100 either way. Without overhang the room is zero and the map stays centred.
float2 OperationsMap::Held(float2 place, float2 size) const {
    const float2 room = glm::max(size - ViewSize(), 0.0f) / 2.0f;
    return glm::clamp(place, -room, room);
}

// ---- Flights ----

void OperationsMap::Fly(int step, float2 to, float seconds) {
    drag->Stop();
    drag->SetEnabled(false);
    const float2 size = SizeAt(step);
    flight = Flight{map->Size(), size, map->Pos(), Held(to, size), seconds, 0, step};
}

void OperationsMap::ZoomBy(int steps) {
    constexpr float Seconds = 0.28f;
    // A press during a flight is dropped, since zoom still holds the step from which that flight
    // began.
    if (flight || !map) return;
    const int step = std::clamp(zoom + steps, 0, LastZoom);
    // What lies in the middle stays there.
    if (step != zoom) Fly(step, map->Pos() * SizeAt(step) / map->Size(), Seconds);
}

void OperationsMap::FlyTo(int busUid) {
    constexpr float Seconds = 0.8f;
    const BusState* bus = sim->Bus(busUid);
    if (!bus || !map) return;
    focus = busUid;
    // It zooms in if need be, but not out. The place of a bus is a share of the map, so one at
    // 0.75 of a width of 1000 needs the map's middle at -250. Unlike ZoomBy, this replaces a
    // running flight.
    const int step = std::max(zoom, FocusZoom);
    Fly(step, (0.5f - BusWhere(*ui->sim, *bus).pos) * SizeAt(step), Seconds);
}

void OperationsMap::Glide(float seconds) {
    flight->passed += seconds;
    const float share = SmoothStep(Clamp01(flight->passed / flight->seconds));
    map->SetSize(glm::mix(flight->fromSize, flight->toSize, share));
    map->SetPos(glm::mix(flight->fromPos, flight->toPos, share));
    if (flight->passed < flight->seconds) return;
    zoom = flight->zoom;
    pos = flight->toPos;
    flight.reset();
    ui->Render();
}

// ---- Two fingers ----

bool OperationsMap::Pinch() {
    constexpr float Beyond = 0.08f;
    const auto touches = Input::Touches();
    if (touches.size() != 2) return false;
    const float apart = glm::distance(touches[0].place, touches[1].place);
    // A negative pinchFrom marks the first frame of a pinch. Later frames scale from the size and
    // place kept here, so rounding does not add up; the floor of 10 pixels keeps the ratio
    // moderate.
    if (pinchFrom < 0) {
        pinchFrom = std::max(apart, 10.0f);
        pinchSize = map->Size();
        pinchPos = map->Pos();
        drag->Stop();
        drag->SetEnabled(false);
    }
    const float width = std::clamp(apart / pinchFrom * pinchSize.x, SizeAt(0).x * (1 - Beyond),
        SizeAt(LastZoom).x * (1 + Beyond));
    const float2 size = pinchSize * (width / pinchSize.x);
    map->SetSize(size);
    map->SetPos(Held(pinchPos * (width / pinchSize.x), size));
    return true;
}

// On the step that comes nearest.
void OperationsMap::Settle() {
    constexpr float Seconds = 0.22f;
    int nearest = 0;
    // Logarithms compare ratios: from 2.9 view widths, step 4 is nearer than step 2 (0.32 against
    // 0.37), though the plain difference says otherwise.
    const auto off = [&](int step) { return std::abs(std::log(SizeAt(step).x / map->Width())); };
    for (int step = 1; step <= LastZoom; ++step) {
        if (off(step) < off(nearest)) nearest = step;
    }
    Fly(nearest, map->Pos() * SizeAt(nearest) / map->Size(), Seconds);
}

void OperationsMap::OnFrame(float) {
    constexpr float WheelSeconds = 0.3f, MoveSeconds = 0.1f;  // or they would jump
    const float seconds = Clock::RealFrameTime();
    wheelRests -= seconds;
    // Dropping the flight here also drops the render at its end.
    if (!map) {  // another screen is open
        flight.reset();
        pinchFrom = -1;
        return;
    }
    if (flight) return Glide(seconds);
    if (Pinch()) return;
    if (pinchFrom >= 0) {
        pinchFrom = -1;
        return Settle();
    }
    if (const float wheel = Input::Wheel();
        wheel != 0 && wheelRests <= 0 && !ui->modal && view->Has(Input::Mouse())) {
        wheelRests = WheelSeconds;
        return ZoomBy(wheel > 0 ? 1 : -1);
    }
    // The time runs on while the overlay is busy, so the update comes in the first idle frame.
    if ((nextMove -= seconds) > 0 || !ui->Idle()) return;
    nextMove = MoveSeconds;
    if (!MoveDots()) ui->Render();
}

// False if more has changed than the places of the buses.
bool OperationsMap::MoveDots() {
    // False makes OnFrame render anew, which happens for a bus without a mark, a turned bus, a
    // mark without its bus, or a picture older than this.
    constexpr double LongestSeconds = 10;
    if (marks.empty() || Clock::RealTime() - builtAt > LongestSeconds) return false;
    size_t onTheRoad = 0;
    for (const BusState& bus : sim->S.buses) {
        if (!Shown(bus)) continue;
        const auto mark = std::ranges::find(marks, bus.uid, &Mark::bus);
        if (mark == marks.end() || !mark->dot) return false;
        const Whereabouts where = BusWhere(*ui->sim, bus);
        if (where.returning != mark->returning) return false;
        mark->dot->SetAnchors(where.pos, where.pos);
        if (mark->words) mark->words->Set(RowText(bus, where.returning));
        if (bus.uid == focus && ring) ring->SetAnchors(where.pos, where.pos);
        ++onTheRoad;
    }
    return onTheRoad == marks.size();
}

bool OperationsMap::Shown(const BusState& bus) const {
    return bus.status == BusStatus::OnTrip && sim->D->Route(bus.routeId) &&
           ui->Part<RoutesScreen>().InRoutesPool(bus);
}
