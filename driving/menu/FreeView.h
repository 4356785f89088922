#pragma once

#include "engine/canvas/Rect.h"
#include "engine/drawing/Camera.h"

// On the camera: keeps what it looks at in the middle of that part of the window which no panel
// covers, and all of it in sight, whatever shape the window has.
class FreeView : public Component {
public:
    float fieldOfView = 33;  // in an empty window of 16 to 9
    float farthest = 6000;   // up to the mountains
    // Of that window, which all that is on show needs.
    static constexpr float UsualHeight = 0.62f;
    float width = 0.62f, height = UsualHeight;
    Rect free{0, 0, 1, 1};  // shares of the window, from its lower left

    void OnLate(float dt) override;

private:
    float4 shown{0};  // the shift, the field of view, and whether they are known
};
