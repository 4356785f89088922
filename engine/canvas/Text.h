#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/text/Font.h"

// Words on a canvas. The translator looks at the stamp and translates what it finds; a RichText is
// left as it is. Tags <b>, <size=N>, <color=#RRGGBB> work in any case of letters.
class Text : public Graphic {
public:
    Text() { takesTouches = false; }

    using Component::Get;
    const std::string& Get() const { return text; }
    void Set(std::string value);
    uint32_t Stamp() const { return stamp; }  // counts up with each change of the words

    const TextFormat& Format() const { return format; }
    void SetFormat(TextFormat value);
    void SetSize(int size);

    float WidthUnwrapped() const;  // in canvas units, right at once
    float HeightFor(float width) const;
    int FittedSize() const;  // with best fit, the size in use

private:
    void Draw(Painter& painter) override;
    bool StaysInBox() const override { return format.wrap && format.cut; }
    float PreferredWidth() const override { return WidthUnwrapped(); }
    float PreferredHeight(float width) const override { return HeightFor(width); }
    void Rewritten();
    const TextLayout& LaidOut(float2 box, float pixelsPerUnit) const;

    std::string text;
    TextFormat format;
    uint32_t stamp = 1;

    // Kept until the words, the format or the room change.
    mutable TextLayout layout;
    mutable float3 laidFor{-1};  // width, height, pixels per unit
    mutable float width = -1, height = -1, heightFor = -1;
};

class RichText : public Text {};
