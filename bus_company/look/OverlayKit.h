#pragma once

#include "bus_company/look/OverlayTables.h"
#include "engine/canvas/Kit.h"

#include <functional>
#include <string>

// The parts that all of the company's screens are made of, in its colours and letters. Who builds a
// screen has it as a base:
//
//   Box& row = Row(list, 64);
//   T(row, sim->BusName(bus), {.pos = {16, -12}, .size = {420, 32}, .font = 18});
struct OverlayKit : OverlayTables {
    static constexpr float Corner = 10;
    static constexpr Colour DarkRed{0.45f, 0.15f, 0.18f};  // of buttons that part with something
    static constexpr Colour Off{0.3f, 0.3f, 0.34f};

    static Text& T(Box& parent, std::string text, TextStyle style = {});
    static Text& T(Box& parent, std::string text, const Span& span, TextStyle style);
    static Button& Btn(
        Box& parent, std::string label, ButtonStyle style, std::function<void()> action = {});
    static ScrollView& Scroll(
        Box& parent, float fromTop = 0, float fromBottom = 0);  // fills the rest of it
    static Box& Row(ScrollView& list, float height);
    static void Clear(Box& box);              // of all that is in it
    static void Bar(Box& row, int busClass);  // a stripe in the colour of the bus's class
    static void Empty(Box& parent, std::string message);   // says why there is nothing to see
    static void Note(ScrollView& list, std::string text);  // small print below its last row
    // A text as wide as its row, but for so much on both sides.
    struct Strip {
        float left, right, top, height;
    };
    static Text& Wide(Box& row, std::string text, const Strip& place, TextStyle style);
    static Box& Plain(Box& parent, const BoxStyle& style);  // not part of what a finger can press
    static Box& Stripe(Box& row, Colour color);             // along its left edge
    static Box& Gauge(Box& parent, const BoxStyle& place, float share, Colour color);
    static void CondBar(Box& row, float x, float y, float condition, float width);  // of a bus
    static void FatigueBar(Box& parent, const BoxStyle& place, float fatigue);      // of a person
    // At the right end of a row, with its middle so far from the edge.
    static Button& RowBtn(Box& row, std::string label, float fromRight, float2 size, Colour color,
        std::function<void()> action);
    static void BarBleed(Box& bar, bool goldOnTop);  // the bar goes on beyond the safe area
    static Box& Area(Box& parent, const char* name, const Span& span);  // with nothing to see
    static Box& Card(Box& parent, const Span& span, Colour color = CardC);

    static void KeepTranslated(
        Text& text, std::function<std::string()> words);  // when the language changes

    static void PickerEmpty(ScrollView& list, const std::string& message);

    // A line of a dialog, counted from the middle of its upper edge, and a button from that of the
    // lower. Enter presses the golden one, Escape the one that closes the dialog.
    static Text& Line(
        Box& card, std::string text, float fromTop, float2 size, int font, Colour color = White);
    static Button& Choice(Box& card, const char* label, float2 pos, float2 size, Colour color,
        std::function<void()> action);
};
