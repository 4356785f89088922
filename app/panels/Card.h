#pragma once

#include "engine/canvas/Kit.h"

// What the panels of the driving mode share: a card in the middle of a dimmed screen.

constexpr Colour Navy = Hex(0x102040), Field = Hex(0x1F3360), Gold = Hex(0xE0A83A),
                 Cream = Hex(0xF3EEE2), Quiet = Hex(0x9FB0D0);

// The card's parent is the dimmed screen, with a group that fades both.
Box& AddCard(Box& screen, std::string name, float2 size, std::function<void()> onClose);

// One of the pictures in resources/Panels. It lies around its place.
Image& AddIcon(Box& parent, std::string_view picture, float2 pos, float size, Colour color = Cream);

// For the one thing on a card that matters most.
ButtonStyle GoldenButton(float2 pos);

// A button with an icon before its words.
Button& AddIconButton(Box& parent, std::string text, std::string_view picture,
    const ButtonStyle& style, std::function<void()> action);
