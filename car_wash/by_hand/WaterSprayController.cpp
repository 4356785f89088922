/*
 * Runs a lance: SetSpraying switches effects and sound, AimAt turns the lance within what the grip
 * allows, and OnFrame casts a ray from the nozzle and washes what it hits. Dirt goes where the
 * nozzle really points, not where AimAt was told to. The rotation of the grip is kept from the
 * first spraying or aiming until ResetAim, and both the limit and the way back are measured from
 * it.
 */
#include "car_wash/by_hand/WaterSprayController.h"

#include "engine/base/Clock.h"
#include "engine/physics/Physics.h"

namespace {

constexpr float TurnsPerSecond = 8;

}  // namespace

void WaterSprayController::OnStart() {
    for (const auto* effects : {&sprayFx, &splashFx}) {
        // The full rates are noted before Emit sets them to zero; switching on takes them from
        // here.
        for (const Ref<Particles>& each : *effects)
            rates.emplace_back(each, each->perSecond);
        Emit(*effects, false);
    }
}

void WaterSprayController::Emit(const std::vector<Ref<Particles>>& effects, bool on) {
    for (const auto& [each, perSecond] : rates) {
        if (each && std::ranges::find(effects, each) != effects.end())
            each->perSecond = on ? perSecond : 0;  // what flies already comes down
    }
}

void WaterSprayController::SetSpraying(bool on) {
    if (on == Spraying) return;
    Spraying = on;
    Emit(sprayFx, on);
    if (on) {
        // Stored before AimAt turns the lance, or a turned pose would count as the grip.
        if (!gripLocal) StoreGrip();
        if (loopAudio && !loopAudio->Playing()) loopAudio->Play();
    } else {
        // OnFrame returns early while nothing sprays, so the splashes have to end here.
        Emit(splashFx, false);
        if (loopAudio) loopAudio->Stop();
    }
}

void WaterSprayController::StoreGrip() {
    gripLocal = Owner().LocalRotation();
}

void WaterSprayController::ResetAim() {
    if (gripLocal) Owner().SetLocalRotation(*gripLocal);
    gripLocal.reset();
}

void WaterSprayController::AimAt(float3 place, float maxCorrectionDeg) {
    constexpr float TooNear = 0.01f;
    if (!nozzle) return;
    if (!gripLocal) StoreGrip();
    const Object* parent = Owner().Parent();
    // The aim starts from the grip, not from the present turn, so corrections don't add up over
    // the frames. With a limit of 65 degrees, a place 90 degrees off gets 65.
    const quat rest = (parent ? parent->Rotation() : quat(1, 0, 0, 0)) * *gripLocal;
    const float3 way = place - nozzle->Position(),
                 ahead = rest * (glm::inverse(Owner().Rotation()) * nozzle->Forward());
    if (glm::length(way) < TooNear) return;

    const float3 towards = Unit(way), axis = Unit(glm::cross(ahead, towards));
    const float degrees = glm::degrees(
        std::acos(std::clamp(glm::dot(ahead, towards), -1.0f, 1.0f)));
    // Parallel directions have no axis between them, so the upward one stands in.
    const quat correction = glm::angleAxis(glm::radians(std::min(degrees, maxCorrectionDeg)),
        axis == float3(0) ? float3(0, 1, 0) : axis);
    // At 60 frames a second it covers about 13 percent of what is left in each. The clamp keeps a
    // long frame from turning too far.
    Owner().SetRotation(glm::slerp(
        Owner().Rotation(), correction * rest, Clamp01(TurnsPerSecond * Clock::FrameTime())));
}

void WaterSprayController::OnFrame(float dt) {
    constexpr float OffSurface = 0.02f;
    // LastHit keeps its old value, so it counts only while this is true.
    HasHit = false;
    if (!Spraying && gripLocal) {  // back to where the hand has it
        Owner().SetLocalRotation(
            glm::slerp(Owner().LocalRotation(), *gripLocal, Clamp01(TurnsPerSecond * dt)));
    }
    if (!Spraying || !nozzle) return;
    const auto hit = Physics::Ray(
        nozzle->Position(), nozzle->Forward(), range, {.layers = carMask, .triggers = false});
    Emit(splashFx, hit.has_value());
    if (!hit) return;
    HasHit = true;
    LastHit = hit->point;
    for (const Ref<Particles>& each : splashFx)
        each->Owner().SetPose(hit->point + hit->normal * OffSurface, LookAlong(hit->normal));
    if (Target) Wash(hit->point, hit->distance, dt);
}

void WaterSprayController::Wash(float3 place, float distance, float dt) {
    // What water runs off the place that it hits washes as well.
    struct RunOff {
        float below, radius, strength;
    };
    constexpr RunOff Below[] = {{0.45f, 0.9f, 0.55f}, {0.9f, 0.8f, 0.35f}};
    // Strength falls to half at full range: 1.6 from 1.6 of 3.2 metres away gives 1.2 a second.
    WorkDone += Target->Apply(
        brush, place, radius, strength * (1 - 0.5f * Clamp01(distance / range)) * dt);
    if (brush != DirtGrid::Brush::PreWash && brush != DirtGrid::Brush::Rinse) return;
    for (const RunOff& each : Below) {
        // With the default radius of 0.75, the first strip reaches 0.675 round a point 0.45 metres
        // lower. Distance doesn't weaken it.
        WorkDone += Target->Apply(brush, place - float3(0, each.below, 0), radius * each.radius,
            strength * each.strength * dt);
    }
}
