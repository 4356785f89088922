/*
 * Checks that a colour survives the way into hue, saturation and brightness and back, greys and
 * black included, and that a drag raises the event while SetQuiet does not.
 */
#include "engine/canvas/ColourPicker.h"

#include "engine/canvas/CanvasTest.h"
#include "engine/canvas/Probe.h"

class ColourPickerTest : public CanvasTest {};

TEST_F(ColourPickerTest, KeepsAColourAndTakesOthers) {
    Colour heard;
    int times = 0;
    ColourPicker& picker = AddColourPicker(
        screen, {.name = "Picker", .pos = {100, -100}, .size = {200, 236}}, {}, [&](Colour colour) {
            heard = colour;
            times++;
        });
    const auto near = [](Colour a, Colour b) {
        return std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b) < 0.02f;
    };
    for (uint32_t each : {0x7C7C7C, 0xFF0040, 0x103050, 0xFFFFFF, 0x000000, 0x20E060}) {
        picker.SetQuiet(Hex(each));
        EXPECT_TRUE(near(picker.Value(), Hex(each))) << std::hex << each;
    }
    EXPECT_EQ(times, 0);

    picker.SetQuiet(Hex(0x0000FF));
    // The press at the middle, 118 units up, is above the 31 that count as hues. The drag ends 100
    // beyond the left edge and is clamped to it.
    Probe("Picker").Drag({-200, 0});  // to the left edge of the shades, where all is grey
    EXPECT_GT(times, 0);
    EXPECT_NEAR(heard.r, heard.b, 0.01f);
}
