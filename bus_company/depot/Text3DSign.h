#pragma once

#include "engine/canvas/WorldText.h"

// A small board that floats in the world and turns to whoever looks at it, unless he walks there.
class Text3DSign : public Component {
public:
    struct Style {
        float2 size{2.4f, 0.62f};  // metres
        Colour board, ink{1, 1, 1, 1};
        float seenFrom = 1000;
    };
    static Text3DSign& Add(
        Object& parent, const char* name, const std::string& words, const Style& style);

    void OnLate(float) override;

private:
    Ref<Object> face;
    float seenFrom = 0;
};
