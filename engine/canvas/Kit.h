#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Fields.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/ScrollView.h"
#include "engine/canvas/Text.h"

// Short ways to build a screen in code. A screen reads from top to bottom as the player sees it:
//
//   Box& row = body.Add({.pos = {24, -64}, .size = {1180, 56}, .color = Card});
//   AddText(row, "Workshop", {.pos = {16, -12}, .size = {420, 32}, .font = 18});
//   AddButton(row, "SERVICE", {.pos = {1060, -28}, .size = {200, 40}, .color = Gold}, [] { ... });

struct TextStyle {
    std::string name = "Text";
    float2 anchor{0, 1};
    std::optional<float2> pivot;  // its anchor unless set
    float2 pos{0, 0};
    float2 size{200, 30};
    int font = 16;
    Colour color{1, 1, 1, 1};
    Align align = Align::TopLeft;
    bool bold = false;
    bool wrap = true;
    int bestFitFrom = 0;     // shrinks down to this size to fit; 0 keeps its size
    bool translate = false;  // the text is English, and is shown in the player's language
};

struct ButtonStyle {
    std::string name;  // "Btn_" and the text unless set
    float2 anchor{0, 1};
    float2 pivot{0.5f, 0.5f};  // a button's place is its centre
    float2 pos{0, 0};
    float2 size{200, 40};
    int font = 16;
    Colour color{0.2f, 0.25f, 0.35f, 1};
    Colour textColor{1, 1, 1, 1};
    float corner = 0;  // radius of round corners
    Sprite sprite;
    bool translate = false;
};

struct ListStyle {
    std::string name = "List";
    float2 anchor{0, 1};
    std::optional<float2> anchorTo;
    std::optional<float2> pivot;
    float2 pos{0, 0};
    float2 size{400, 300};
    Colour color{0, 0, 0, 0};
    float spacing = 0;
    Padding padding;
};

Text& AddText(Box& parent, std::string text, const TextStyle& style = {});
Button& AddButton(
    Box& parent, std::string text, const ButtonStyle& style, std::function<void()> action);
Image& AddImage(Box& parent, Sprite sprite, const BoxStyle& style);

// Rows go into its content and keep the height that their layout element asks for.
ScrollView& AddList(Box& parent, const ListStyle& style);
Box& AddRow(ScrollView& list, float height, const BoxStyle& style = {});

// The style's colour is that of the slider's line and of the others' ground.
Slider& AddSlider(
    Box& parent, const BoxStyle& style, float value, std::function<void(float)> onChange);
Toggle& AddToggle(Box& parent, const BoxStyle& style, bool on, std::function<void(bool)> onChange);
InputField& AddInput(Box& parent, const BoxStyle& style, std::string placeholder);
