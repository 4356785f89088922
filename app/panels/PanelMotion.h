#pragma once

#include "engine/canvas/Canvas.h"

// How a panel comes and goes: it fades while its content grows or shrinks. Both happen at once
// while the game is paused, or where the owner could not see them through.
class PanelMotion {
public:
    void Open(Component& owner, const Ref<Object>& panel, const Ref<Box>& content, float seconds);
    void Close(Component& owner, const Ref<Object>& panel, const Ref<Box>& content, float seconds);

private:
    void Move(Component& owner, Object& panel, Box* content, bool open, float seconds);

    Sequence fade, scale;
};
