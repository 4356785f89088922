#pragma once

#include <string>
#include <string_view>

// Plays what a player does, told in words. Tests use it, and so does tests/shoot.
//
//   EXPECT_EQ(PlaySteps("press Btn_START; type Name_Field PO Jaya; wait 2"), "");
//
//   press NAME         a widget, by its object's name or by the words on it
//   type NAME LETTERS  into a field
//   drag NAME X Y      by so many pixels, y up
//   hold KEY SECONDS   of the letters: "hold W 2" walks ahead
//   wait SECONDS       frames pass as fast as they can
//   speed 0|1|2|4      of the company's clock, or of the engine's where there is no company
//   pref KEY VALUE     a whole number, a number or a text
//   look NAME X Y Z    from now on the camera goes with that object, stands there in its space and
//                      looks at its middle
//
// Where more follows, a name with spaces stands in quotes: type "Company name" PO Jaya. Answers the
// first step that could not be played, or nothing.
std::string PlaySteps(std::string_view steps);
