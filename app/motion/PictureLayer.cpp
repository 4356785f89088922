/*
 * Draws one layer of a moving picture in one of three ways: as a strip across the window, as
 * rising puffs or as a single thing that swings and shakes. Draw picks the way, and wide goes
 * before puffs. Movement is worked out from the time passed in, so nothing is kept between frames.
 */
#include "app/motion/PictureLayer.h"

#include <cmath>
#include <numbers>

TextureOptions PictureLayer::Options() const {
    // A drifting strip reads beyond the edge of its texture, which has to repeat there; one at
    // rest goes on with its edge pixels.
    return {.wrapX = drift > 0 ? Wrap::Repeat : Wrap::Clamp};
}

void PictureLayer::Draw(
    Painter& painter, const Ref<Texture>& shown, float2 window, float time) const {
    const float2 size = float2(shown->Width(), shown->Height()) * scale;
    painter.SetTexture(shown);
    if (wide)
        DrawWide(painter, size, window, time);
    else if (puffs > 0)
        DrawPuffs(painter, size, time);
    else
        DrawThing(painter, size, time);
}

void PictureLayer::DrawWide(Painter& painter, float2 size, float2 window, float time) const {
    // A picture 600 high in a window of 500 loses 100; with sinks at 0.5 it moves down by 50, and
    // is cut by 50 above. A window that is high enough moves nothing.
    const float sunk = sinks * std::max(size.y - window.y, 0.0f);
    const float2 corner = at - float2(size.x / 2 - drift * time, sunk);
    // What goes round has land or leaves along its upper edge, and nothing above them.
    const float top = drift > 0 ? std::min(corner.y + size.y, window.y) : window.y;
    const Rect area{-window.x / 2, 0, window.x / 2, top};
    const auto share = [&](float x, float y) { return (float2(x, y) - corner) / size; };
    painter.Quad(
        area, {share(area.left, area.bottom), share(area.right, area.top)}, painter.Ink({1, 1, 1}));
}

void PictureLayer::DrawPuffs(Painter& painter, float2 size, float time) const {
    constexpr float Seconds = 3.5f, Rise = 110;
    for (int i = 0; i < puffs; ++i) {
        // Four puffs are a quarter of a life apart: 0, 0.25, 0.5 and 0.75 at time 0.
        const float age = std::fmod(time / Seconds + float(i) / puffs, 1.0f);
        const float2 place = at + float2(10 * std::sin(5 * age + 2 * i), Rise * age);
        const Rect puff = Rect{place.x, place.y, place.x, place.y}.Middle(size * (0.5f + age));
        // Zero at both ends of a life, so the jump back to the start is not seen.
        const float alpha = std::sin(age * std::numbers::pi_v<float>);
        painter.Quad(puff, {0, 0, 1, 1}, painter.Ink({1, 1, 1, alpha}));
    }
}

void PictureLayer::DrawThing(Painter& painter, float2 size, float time) const {
    const float turn = glm::radians(swing * std::sin(1.7f * time));
    const float2 right(std::cos(turn), std::sin(turn));
    const float2 moved(
        roll * std::sin(0.9f * time), shake * std::sin(23 * time) * std::sin(3.1f * time));
    const Placement window = painter.place;
    // The origin lies in the middle of the upper edge, and the quad hangs below it, so that the
    // turn goes round that point.
    painter.place = window({at + moved + float2(0, size.y), right, {-right.y, right.x}});
    painter.Quad({-size.x / 2, -size.y, size.x / 2, 0}, {0, 0, 1, 1}, painter.Ink({1, 1, 1}));
    // Whatever is drawn next needs the former placement.
    painter.place = window;
}
