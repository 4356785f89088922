#pragma once

#include "engine/canvas/Canvas.h"

// How panels move. A component starts one: Start(UIAnimator::PopUp(group, panel, 0.25f)). They
// stand still while the game is paused.
class UIAnimator {
public:
    static Routine PopUp(Ref<Group> group, Ref<Box> box, float seconds);
    static Routine PopDown(Ref<Group> group, Ref<Box> box, float seconds);
    static Routine RectMove(Ref<Box> box, float2 from, float2 to, float seconds);
    static Routine RectScale(Ref<Box> box, float2 from, float2 to, float seconds);
    // Can switch off what has become invisible.
    static Routine FadeCanvas(
        Ref<Group> group, float from, float to, float seconds, bool deactivate = false);
};
