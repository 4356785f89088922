#pragma once

#include "engine/canvas/Box.h"

// A widget as the player meets it, for tests and tools. It is found by its object's name or by the
// words on it. Presses and drags go the whole way from the mouse on; the frames that they take pass
// within the call.
//
//   Probe("Btn_OPEN").Press();
//   EXPECT_EQ(Probe("Toast").Words(), "The gate is open");
class Probe {
public:
    explicit Probe(std::string_view nameOrWords);

    bool Found() const { return box != nullptr; }
    std::string Words() const;  // its own, or the first below it
    Colour Color() const;
    Rect Place() const;  // in pixels
    bool CanPress() const;

    // False if it was not there: a press may well take the widget away.
    bool Press();
    bool DoubleClick();
    bool Type(std::string_view letters);  // into a field
    bool Drag(float2 pixels);
    bool Pinch(float factor);  // two fingers on it end so many times as far apart

private:
    Ref<Box> box;
};
