/*
 * Throws drops and mist off the wheels of moving vehicles on wet ground, and small splashes off
 * their roofs. Build makes the two particle systems and must come before Step. Step works out
 * speeds from how far vehicles moved since the last frame, and hands those near enough to Roll and
 * RainOn. Roll turns speed and wetness into counts for Throw and Blow, and calls Burst where a
 * wheel enters a puddle. Between frames a vehicle keeps its last place, its smoothed speed and
 * which wheels stood in water.
 */
#include "places/weather/WheelSpray.h"

#include "app/graphics/CorvaGraphics.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/drawing/MeshRenderer.h"
#include "places/weather/DropPictures.h"

#include <cmath>

namespace {

// For each graphics tier.
constexpr size_t MostDrops[] = {250, 500, 900}, MostMist[] = {60, 140, 240};
constexpr float Share[] = {0.45f, 0.75f, 1};

constexpr float3 Up{0, 1, 0};
constexpr float Fast = 14;  // metres a second: the spray grows no further

// A whole number that is right on average.
int Whole(float count) {
    // 2.3 gives 2, and 3 in three of ten cases. Plain rounding down would lose thin streams, whose
    // count for one frame is below 1.
    const int least = int(count);
    return least + (Random::Float() < count - float(least));
}

}  // namespace

void WheelSpray::Build(Object& parent) {
    drops = parent.Add("WheelSprayDrops").Add<Particles>(SprayDrop(), MostDrops[CorvaGraphics::Row()]);
    drops->pull = Particles::Gravity * 1.1f;
    drops->facing = Particles::Facing::Speed;
    drops->streak = 0.035f;
    drops->moments = {{{0}, {0.6f, 0.76f, {1, 1, 1, 0.8f}}, {1, 0.6f, {1, 1, 1, 0}}, {1, 0.6f}}};

    mist = parent.Add("WheelSprayMist").Add<Particles>(SprayMist(), MostMist[CorvaGraphics::Row()]);
    mist->pull = Particles::Gravity * 0.08f;
    mist->drag = 1.8f;
    mist->wide = 2.3f;
    mist->moments = {{{0, 0.4f, {1, 1, 1, 0}}, {0.15f, 0.6f, {1, 1, 1, 0.9f}},
        {1, 2.2f, {1, 1, 1, 0}}, {1, 2.2f, {1, 1, 1, 0}}}};
}

WheelSpray::Vehicle WheelSpray::Measure(Object& object) {
    constexpr std::string_view Names[] = {"WheelFL", "WheelFR", "WheelRL", "WheelRR"};
    Vehicle vehicle{.object = object, .last = object.Position()};
    std::optional<Bounds> hull;
    for (MeshRenderer* renderer : object.AllBelow<MeshRenderer>()) {
        const Object& part = renderer->Owner();
        if (std::ranges::find(Names, part.name) != std::end(Names))
            vehicle.wheels.push_back({object.ToLocal(part.Position())});
        const Bounds box = renderer->WorldBox();
        if (box.Size().y > 5) continue;
        hull = hull ? Bounds{glm::min(hull->low, box.low), glm::max(hull->high, box.high)} : box;
    }
    // Without wheels found by name, spray comes from four assumed places, two ahead of the middle
    // and two behind.
    if (vehicle.wheels.empty()) {
        for (const float side : {-1.1f, 1.1f}) {
            for (const float along : {3.7f, -2.7f})
                vehicle.wheels.push_back({{side, 0.5f, along}});
        }
    }
    vehicle.tyre = std::clamp(vehicle.wheels.front().place.y, 0.4f, 0.65f);
    if (hull) {
        // Turns the world box's size into the vehicle's own axes: facing along x, 12 by 2.5
        // becomes z 12 and x 2.5, which gives half sizes of 5.4 and 1. The turn can make sizes
        // negative, hence abs.
        const float3 size = glm::abs(glm::inverse(object.Rotation()) * hull->Size());
        vehicle.roof = std::clamp(hull->high.y - object.Position().y, 2.8f, 4.3f);
        vehicle.halfLength = std::clamp(0.45f * size.z, 3.0f, 7.0f);
        vehicle.halfWidth = std::clamp(0.4f * size.x, 0.8f, 1.2f);
    }
    return vehicle;
}

void WheelSpray::Follow(const Ground& ground) {
    std::erase_if(followed,
        [](const Vehicle& vehicle) { return !vehicle.object || !vehicle.object->ActiveInScene(); });
    for (Object* object : ground.vehicles) {
        const bool known = std::ranges::any_of(
            followed, [&](const Vehicle& vehicle) { return vehicle.object == object; });
        if (!known && object->ActiveInScene()) followed.push_back(Measure(*object));
    }
}

void WheelSpray::Step(const Ground& ground, Particles& splashes) {
    constexpr float DryEnough = 0.15f, Jump = 40, Slowest = 1.2f;
    constexpr float Range = 75, NearEye = 60, RoofRange = 45;
    // Full puddles count as rain of 0.8, so wheels go on spraying after it stops, until the fill
    // is below about 0.19.
    const float wetness = std::max(ground.rain, 0.8f * ground.puddles.Fill());
    const float seconds = Clock::FrameTime();
    // Also keeps the speed below from being divided by 0 in a frame without time.
    if (wetness < DryEnough || seconds <= 0) return;

    drops->SetMost(MostDrops[CorvaGraphics::Row()]);
    mist->SetMost(MostMist[CorvaGraphics::Row()]);
    Follow(ground);
    for (Vehicle& vehicle : followed) {
        const Object& object = *vehicle.object;
        const float3 place = object.Position(), moved = place - vehicle.last;
        const float speed = glm::length(moved) / seconds;
        // Set before the skips below, or a vehicle coming near would seem to leap.
        vehicle.last = place;
        // More than 40 metres a second is taken for a leap and counts as 0; a place kept from
        // before a dry time can give such a speed. The rest moves a quarter of the way each time:
        // from 0 towards 10 it goes 2.5, 4.4, 5.8.
        vehicle.speed += ((speed > Jump ? 0 : speed) - vehicle.speed) * 0.25f;
        if (vehicle.speed < Slowest) continue;

        const float toEye = glm::distance(place, ground.eye);
        const float toFocus = glm::distance(
            float2(place.x, place.z), float2(ground.focus.x, ground.focus.z));
        // Skipped when far from both the focus and the eye. The range grows with the eye's height:
        // 100 up gives 160.
        if (toFocus > std::max(Range, 1.6f * ground.eye.y) && toEye > NearEye) continue;
        if (ground.roofs.InHall(place)) continue;

        // In reverse the spray has to fly the other way.
        const float3 ahead = object.Forward() * (glm::dot(moved, object.Forward()) < 0 ? -1.0f : 1);
        Roll(vehicle, ground, {ahead, object.Right(), std::min(vehicle.speed, Fast)}, wetness);
        if (ground.rain >= 0.3f && toEye < RoofRange) RainOn(vehicle, ground.rain, splashes);
    }
}

void WheelSpray::Roll(Vehicle& vehicle, const Ground& ground, const Way& way, float wetness) {
    const Object& object = *vehicle.object;
    // At full wetness, 14 metres a second and a share of 1 this is 14 * 14 + 10 = 206 drops a
    // second for a wheel.
    const float perSecond = wetness * (Fast * way.speed + 10) * Share[CorvaGraphics::Row()];
    const float misty = Clamp01((way.speed - 2) / 7);
    for (Wheel& wheel : vehicle.wheels) {
        float3 at = object.ToWorld(wheel.place);
        // Spray starts 4 centimetres above the vehicle's origin, or above 0 if that is higher,
        // whatever the wheel's own height.
        at.y = std::max(object.Position().y, 0.0f) + 0.04f;
        // `aside` points away from the vehicle on either side, so what is pressed out does not fly
        // under it.
        const Way out{way.ahead, wheel.place.x >= 0 ? way.aside : -way.aside, way.speed};

        const bool inPuddle = ground.puddles.Fill() > 0.3f && ground.puddles.At(at) &&
                              !ground.roofs.Cover(at);
        // Bursts on entering; the flag keeps a wheel that stays in the water from bursting again
        // in the next frame.
        if (inPuddle && !wheel.inPuddle) Burst(at, out);
        wheel.inPuddle = inPuddle;

        const float count = Clock::FrameTime() * perSecond * (inPuddle ? 3.5f : 1);
        for (int i = Whole(count); i > 0; --i)
            Throw(at, out, vehicle.tyre);
        const bool rear = wheel.place.z < 0;
        for (int i = Whole(count * 0.12f * misty * (rear ? 1 : 0.35f)); i > 0; --i)
            Blow(at, out);
    }
}

// Most drops come off the tread behind the wheel, the others are pressed out beside it.
void WheelSpray::Throw(float3 at, const Way& way, float tyre) {
    const auto any = [](float from, float to) { return Random::Float(from, to); };
    const float3 back = -way.ahead;
    const float share = way.speed / Fast;
    if (any(0, 1) < 0.6f) {
        // From 27 to 135 degrees up the back of the tyre, counted from where it touches the road:
        // at 90 and a radius of 0.5 the drop starts 0.5 up and 0.55 behind.
        const float angle = any(0.15f, 0.75f) * std::numbers::pi_v<float>;
        drops->Emit({
            .place = at + Up * (tyre - tyre * std::cos(angle)) +
                     back * (tyre * std::sin(angle) + 0.05f) + way.aside * any(-0.12f, 0.15f),
            .velocity = back * way.speed * any(0.35f, 0.7f) +
                        Up * (0.5f + 0.7f * share) * any(0.8f, 2.4f) + way.aside * any(-0.2f, 0.5f),
            .life = any(0.35f, 0.75f),
            .size = any(0.018f, 0.04f),
        });
    } else {
        drops->Emit({
            .place = at + way.aside * any(0.12f, 0.25f) + back * any(-0.2f, 0.3f) +
                     Up * any(0.02f, 0.12f),
            .velocity = way.aside * (0.5f + 0.6f * share) * any(1.2f, 3) +
                        back * way.speed * any(0.1f, 0.3f) + Up * any(0.4f, 1.3f),
            .life = any(0.3f, 0.55f),
            .size = any(0.015f, 0.032f),
        });
    }
}

void WheelSpray::Blow(float3 at, const Way& way) {
    const auto any = [](float from, float to) { return Random::Float(from, to); };
    const float3 back = -way.ahead;
    mist->Emit({
        .place = at + back * any(0.5f, 1.2f) + way.aside * any(0, 0.3f) + Up * any(0.25f, 0.6f),
        .velocity = back * way.speed * any(0.12f, 0.28f) + way.aside * any(0.05f, 0.35f) +
                    Up * any(0.15f, 0.45f),
        .life = any(1, 1.8f),
        .size = 0.75f * any(0.9f, 1.8f),
        .turn = any(-12, 12),
    });
}

// A wheel runs into a puddle.
void WheelSpray::Burst(float3 at, const Way& way) {
    const auto any = [](float from, float to) { return Random::Float(from, to); };
    // 40 drops at 14 metres a second, 14 at 1.2. Frame time plays no part, as this happens once
    // for each entry.
    for (int i = int(std::nearbyint(12 + 28 * way.speed / Fast)); i > 0; --i) {
        drops->Emit({
            .place = at + Up * 0.05f,
            .velocity = way.aside * any(0.8f, 2.8f) +
                        way.ahead * way.speed * 0.3f * any(-0.4f, 0.6f) + Up * any(1.5f, 3.8f),
            .life = any(0.5f, 0.9f),
            .size = any(0.03f, 0.07f),
        });
    }
    for (int i = 0; i < 3; ++i) {
        mist->Emit({
            .place = at + Up * 0.3f + way.aside * 0.4f,
            .velocity = way.aside * any(0.3f, 0.8f) + Up * 0.4f,
            .life = 1.2f,
            .size = any(0.8f, 1.4f),
        });
    }
}

void WheelSpray::RainOn(const Vehicle& vehicle, float rain, Particles& splashes) {
    constexpr float PerSecond = 90;
    // Takes half a width and draws from both sides of 0, unlike its namesake in the methods above.
    const auto any = [](float half) { return Random::Float(-half, half); };
    for (int i = Whole(PerSecond * rain * Clock::FrameTime()); i > 0; --i) {
        splashes.Emit({
            .place = vehicle.object->ToWorld(
                {any(vehicle.halfWidth), vehicle.roof + 0.03f, any(vehicle.halfLength)}),
            .life = Random::Float(0.18f, 0.28f),
            .size = Random::Float(0.08f, 0.16f),
            .colour = splashes.colour,
        });
    }
}
