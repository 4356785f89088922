#include "people/FeetOnGround.h"

#include "engine/base/Clock.h"
#include "engine/drawing/Camera.h"
#include "engine/physics/Physics.h"
#include "people/Walker.h"

namespace {

constexpr float3 Up{0, 1, 0};

}  // namespace

bool FeetOnGround::Needed() const {
    const auto* walker = Get<Walker>();
    if (walker && !(walker->Enabled() && walker->findsGround)) return false;
    const Camera* camera = Camera::Main();
    return !camera || glm::distance(camera->Owner().Position(), Owner().Position()) < seenFrom;
}

void FeetOnGround::OnPose() {
    if (!Needed()) return;
    constexpr float HipsSeconds = 0.08f;
    auto* animator = Get<Animator>();

    struct Step {
        float3 ankle{0}, normal{Up};
        float rise = 0;
    };
    std::array<Step, 2> steps;
    for (Side side : LeftAndRight) {
        Step& step = steps[size_t(side)];
        step.ankle = float3(animator->Place(On(side, Bone::LeftFoot))[3]);
        const float3 above(step.ankle.x, Owner().Position().y + reach, step.ankle.z);
        const auto ground = Physics::Ray(
            above, -Up, 2 * reach, {.triggers = false, .without = &Owner()});
        if (!ground) continue;
        step.rise = reach - ground->distance;
        step.normal = ground->normal;
    }

    // The lower foot decides how high the body can be.
    const float lowest = std::min(steps[0].rise, steps[1].rise);
    lowered = Clock::FrameTime() > 0
                  ? Damp(lowered, lowest, sinking, HipsSeconds, Clock::FrameTime())
                  : lowered;
    animator->MoveHips(Up * lowered);
    for (Side side : LeftAndRight) {
        const Step& step = steps[size_t(side)];
        animator->PutFoot(side, step.ankle + Up * step.rise);
        const float3 axis = glm::cross(Up, step.normal);
        if (const float tilt = glm::length(axis); tilt > 0.01f)
            animator->Turn(On(side, Bone::LeftFoot), glm::angleAxis(std::asin(tilt), axis / tilt));
    }
}
