#pragma once

#include "app/panels/Card.h"

// What the menu is made of. Bars and panels are dark as everywhere in the game; on them lie things
// of the road: a number plate, a waybill, and the stripes that every truck here is painted with.
struct MenuKit {
    static constexpr Colour Bar = Navy.WithAlpha(0.94f), Paper = Cream, PaperShade = Hex(0xD9CFB8),
                            Ink = Hex(0x14305C), Red = Hex(0xB3262D), Orange = Hex(0xD8852A),
                            Green = Hex(0x2F9E63), Plain = Hex(0, 0);
    static constexpr float Corner = 12;

    static Box& Area(
        Box& parent, const char* name, const Span& span, std::optional<Colour> color = {});

    // Shrinks to fit, and is never translated again.
    static Text& Words(Box& parent, std::string text, const Span& span, TextStyle style = {});

    struct Press {
        std::string name;
        Colour color = Field;
        int font = 20;
        const char* icon = nullptr;  // before the words
    };
    static Button& Btn(Box& parent, std::string label, const Span& span, const Press& style,
        std::function<void()> action);

    static Box& Plate(Box& parent, const Span& span);  // as on a bumper, with its bolts
    // With the name of what is on show, and what it costs if it is still for sale.
    struct Sign {
        std::string name, below;
        int price = 0;
    };
    static void NamePlate(Box& place, bool tall, const Sign& sign);
    static void Stripes(Box& parent, const Span& span);
    // At one end of a bar: leads to what comes before or after the thing on show.
    static void PageButton(Box& bar, const char* name, bool left, std::function<void()> turn);
};
