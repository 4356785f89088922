#pragma once

#include "engine/drawing/Texture.h"

// Where water stands on hard ground. The hollows are always the same ones: the ground is drawn with
// the very picture that is read here.
class Puddles {
public:
    // Rain fills them from their deepest places, from 0 to 1, and they dry back to those.
    void Step(float seconds, float rain);
    void FillTo(float least) { fill = std::max(fill, least); }
    float Fill() const { return fill; }

    bool At(float3 place) const;

private:
    Ref<Texture> grain;
    float fill = 0;
};
