#include "bus_company/depot/yard/Mover.h"

#include <algorithm>
#include <utility>

namespace {

constexpr float HalfWidth = 1.45f;  // with its mirrors

}  // namespace

bool Mover::Leaving() const {
    return std::ranges::any_of(legs, [](const Leg& leg) { return leg.exit != Leg::Exit::None; });
}

bool Mover::AtStart() const {
    return Driving() && legs[0].claimLength > 0 && legs[0].s < 0.5f;
}

bool Mover::InItsPlace() const {
    return legs.empty() || (AtStart() && claim.held.empty());
}

bool Mover::NeedsAisle() const {
    constexpr float Soon = 14;
    if (legs.empty() || Backwards()) return !legs.empty();
    return legs.size() > 1 && legs[1].reverse && legs[0].Length() - legs[0].s < Soon;
}

bool Mover::Covers(float3 point, float moreWidth, float moreLength) const {
    const float3 to = point - seenPlace;
    const float along = to.x * seenAhead.x + to.z * seenAhead.z;
    const float across = to.x * seenAhead.z - to.z * seenAhead.x;
    return std::abs(across) < HalfWidth + moreWidth && std::abs(along) < length / 2 + moreLength;
}

void Mover::Stop() {
    legs.clear();
    speed = rolled = 0;
    rearAxle.reset();
    trail.clear();
    retreatTo = -1;
}

void Mover::StandAt(float3 where, float3 facing) {
    place = where;
    ahead = facing;
}

void Mover::DriveOn(float seconds) {
    constexpr float SteeringSpeed = 75;  // degrees a second
    Leg& leg = legs.front();
    if (retreatTo >= 0) return Retrace(seconds * speed);
    leg.s += seconds * speed;
    rolled += seconds * (leg.reverse ? -speed : speed);
    leg.reverse ? Back(leg) : Forward(leg);
    steering = MoveTowards(steering, SteeringFor(leg), seconds * SteeringSpeed);
    if (!leg.reverse) Remember();
}

void Mover::Remember() {
    constexpr float Every = 0.25f;
    constexpr size_t Longest = 400;
    const float s = legs[0].s;
    if (!trail.empty() && s < trail.back().s + Every) return;
    if (trail.size() >= Longest) trail.erase(trail.begin(), trail.begin() + Longest / 2);
    trail.push_back({s, place, ahead});
}

// Back on its own tracks: there it has room, and from there its way leads on as before.
void Mover::Retrace(float metres) {
    float& s = legs[0].s;
    const float to = std::max(s - metres, retreatTo);
    while (trail.size() > 1 && trail.back().s > to)
        trail.pop_back();
    const Pose& there = trail.back();
    const float part = s > there.s ? Clamp01((s - to) / (s - there.s)) : 1;
    place = Blend(place, there.place, part);
    ahead = Unit(Blend(ahead, there.ahead, part));
    rearAxle = place - ahead * (wheelbase / 2);
    rolled += to - s;
    s = to;
    if (s > retreatTo) return;
    retreatTo = -1;
    speed = 0;
    claim = {};
}

// The front wheels point where the way leads. Backwards it is the rear axle's bend that tells.
float Mover::SteeringFor(const Leg& leg) const {
    constexpr float Most = 50, Near = 0.6f;
    const auto heading = [&](float at) { return leg.At(at + Near) - leg.At(at - Near); };
    float angle = SignedAngle(ahead, heading(leg.s), {0, 1, 0});
    if (leg.reverse) {
        const float bend = SignedAngle(heading(leg.s - Near), heading(leg.s + Near), {0, 1, 0});
        angle = -glm::degrees(std::atan(glm::radians(bend) / (2 * Near) * wheelbase));
    }
    return std::clamp(angle, -Most, Most);
}

// The front axle goes along the way. The rear one trails and cuts the corners.
void Mover::Forward(const Leg& leg) {
    const float3 front = leg.At(leg.s), rear = rearAxle.value_or(leg.At(leg.s - wheelbase));
    ahead = Unit({front.x - rear.x, 0, front.z - rear.z});
    rearAxle = front - ahead * wheelbase;
    place = front - ahead * (wheelbase / 2);
}

// The rear axle goes along the way, and looks along it too: it cannot slide sideways.
void Mover::Back(const Leg& leg) {
    constexpr float Smooth = 0.4f, FadesWithin = 3;
    const float3 wayAhead = Unit(leg.At(leg.s - Smooth) - leg.At(leg.s + Smooth));
    const float3 wayPlace = leg.At(leg.s) + wayAhead * (wheelbase / 2);
    if (std::exchange(rearAxle, {})) {
        // It has just come forwards, and never stops quite where the way back begins.
        offPlace = place - wayPlace;
        offAhead = ahead - wayAhead;
        offFrom = leg.s;
    }
    const float off = 1 - SmoothStep(offFrom, offFrom + FadesWithin, leg.s);
    ahead = Unit(wayAhead + offAhead * off);
    place = wayPlace + offPlace * off;
}
