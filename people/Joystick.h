#pragma once

#include "engine/canvas/Box.h"
#include "engine/device/Input.h"

#include <optional>

// A stick on the screen that a thumb pushes. It takes whatever finger begins near it, until that is
// lifted; whoever walks by it hands it the fingers. It belongs on its ground, round or square.
class Joystick : public Component {
public:
    float2 area{0.42f, 1};  // of the screen, from its lower left: a finger that begins there is his
    float reach = 84;       // canvas units from its middle for a full push
    float knobReach = 84;   // the same for its knob
    Ref<Box> knob;

    bool Take(const Touch& finger);  // whether it is the one on the stick
    void TakeAny();                  // of all fingers, or the mouse
    void Push(float2 to);            // what is longer than 1 counts as 1
    void Release();

    bool Held() const { return holder.has_value(); }
    float2 Pushed() const { return pushed; }  // to the right and ahead, at most 1 long
    float Axis(std::string_view name) const;  // "Horizontal" or "Vertical", else 0

    void OnFrame(float) override;
    void OnDisable() override { Release(); }

private:
    std::optional<int> holder;
    float2 pushed{0};
};

float2 Farther(float2 stick, float2 keys);  // whichever is pushed farther, at most 1 long
bool OverButton(float2 place);              // of the screen
