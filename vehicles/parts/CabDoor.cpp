/*
 * Swings a door towards open or shut in even steps that are eased when shown, and plays the slam
 * on arriving shut.
 */
#include "vehicles/parts/CabDoor.h"

#include "vehicles/parts/TurnAbout.h"

void CabDoor::OnFrame(float dt) {
    const float target = opens ? 1 : 0;
    // At rest nothing runs, so the slam does not repeat.
    if (opened == target) return;
    opened = MoveTowards(opened, target, dt / seconds);
    TurnAbout(Owner(), hinge, Euler(0, -most * SmoothStep(opened)));
    if (opened == 0 && slam) Slam();
}

void CabDoor::Slam() {
    auto& voice = Owner().GetOrAdd<SoundSource>();
    voice.group = "Effects";
    voice.inSpace = 1;
    voice.nearest = 3;
    voice.PlayOnce(slam);
}
