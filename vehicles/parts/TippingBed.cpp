/*
 * Tips a bed over several frames: Tip moves the angle, and Show places bed, riders, gate and ram
 * by it.
 */
#include "vehicles/parts/TippingBed.h"

#include "engine/base/Clock.h"
#include "engine/sequences/Waits.h"
#include "vehicles/parts/TurnAbout.h"

Routine TippingBed::Tip(float to) {
    // A part of the way takes its share of the time: from 23 degrees down to 0 is 1.3 s.
    const float from = tipped, needed = seconds * std::abs(to - from) / most;
    for (float time = 0; time < needed; time += Clock::FrameTime()) {
        tipped = Blend(from, to, SmoothStep(time / needed));
        Show();
        co_await NextFrame();
    }
    tipped = to;
    Show();
}

void TippingBed::Show() {
    const quat turn = Euler(-tipped, 0);  // its front goes up
    TurnAbout(Tub(), hinge, turn);
    for (const Ref<Object>& rider : riders)
        if (rider) TurnAbout(*rider, hinge, turn);
    // The gate hangs below the bed, so the opposite turn keeps it upright.
    if (Object* gate = Tub().Child("Gate")) TurnAbout(*gate, gateHinge, Euler(tipped, 0));

    Object* ram = Owner().Child("Ram");
    if (!ram) return;
    // From the fixed foot to where the turned bed has carried the head; its length stretches the
    // ram.
    const float3 push = hinge + turn * (ramHead - hinge) - ramFoot;
    ram->SetLocalPosition(ramFoot);
    ram->SetLocalRotation(LookAlong(push));
    ram->SetLocalScale({1, 1, glm::length(push)});
}
