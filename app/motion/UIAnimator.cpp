/*
 * Holds the routines that move and fade panels, all of them built on Tween. Tween counts game time
 * and hands a share from 0 to 1 to a function that sets opacity, scale or place. Scale and place
 * are eased by SmoothStep, while opacity follows the share evenly.
 */
#include "app/motion/UIAnimator.h"

#include "engine/base/Clock.h"
#include "engine/sequences/Waits.h"

namespace {

constexpr float SmallScale = 0.8f, LargeScale = 1.1f;  // a panel stays a little larger
constexpr float Invisible = 0.05f;

// Calls `show` in each frame with the share of the time that has passed, and with 1 at the end.
Routine Tween(float seconds, std::function<void(float share)> show) {
    for (float passed = 0; passed < seconds;) {
        // Adds nothing while the game is paused, so the routine waits at its share instead of
        // ending.
        passed += Clock::FrameTime();
        show(std::min(passed / seconds, 1.0f));
        co_await NextFrame();
    }
    // With no seconds at all the loop is skipped, and this call alone brings the end state.
    show(1);
}

}  // namespace

Routine UIAnimator::PopUp(Ref<Group> group, Ref<Box> box, float seconds) {
    if (!group || !box) co_return;
    group->Owner().SetActive(true);
    co_await Tween(seconds, [group, box](float share) {
        // Tested in each frame, as the panel can be gone before the routine is done.
        if (group) group->opacity = share;
        if (box) box->SetScale(Blend(SmallScale, LargeScale, SmoothStep(share)));
    });
}

Routine UIAnimator::PopDown(Ref<Group> group, Ref<Box> box, float seconds) {
    if (!group || !box) co_return;
    // Starts from the present values, so a panel that is still popping up does not jump.
    const float opacity = group->opacity;
    const float2 scale = box->Owner().LocalScale();
    co_await Tween(seconds, [=](float share) {
        if (group) group->opacity = Blend(opacity, 0.0f, share);
        if (box) box->SetScale(Blend(scale, float2(SmallScale), SmoothStep(share)));
    });
    if (group) group->Owner().SetActive(false);
}

Routine UIAnimator::RectMove(Ref<Box> box, float2 from, float2 to, float seconds) {
    co_await Tween(seconds, [=](float share) {
        if (box) box->SetPos(Blend(from, to, SmoothStep(share)));
    });
}

Routine UIAnimator::RectScale(Ref<Box> box, float2 from, float2 to, float seconds) {
    co_await Tween(seconds, [=](float share) {
        if (box) box->SetScale(Blend(from, to, SmoothStep(share)));
    });
}

Routine UIAnimator::FadeCanvas(
    Ref<Group> group, float from, float to, float seconds, bool deactivate) {
    if (!group) co_return;
    // Fading in needs the object active; fading out leaves that to the caller.
    if (to > from) group->Owner().SetActive(true);
    co_await Tween(seconds, [=](float share) {
        if (group) group->opacity = Blend(from, to, share);
    });
    // Tests the goal, not the opacity reached: a fade to 0.05 switches off, one to 0.06 does not.
    if (group && deactivate && to <= Invisible) group->Owner().SetActive(false);
}
