/*
 * Keeps a colour as hue, saturation and brightness and shows it as a field of shades above a strip
 * of hues. OnPointer turns a place into these shares and SetQuiet a colour; both then call Paint,
 * which builds the whole mesh again, because the shades depend on the hue.
 */
#include "engine/canvas/ColourPicker.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float HuesHeight = 26, Gap = 10;

// The channels follow the same curve, a third of the circle apart. Hue 0 puts red at 5, where the
// clamp gives 0 and full brightness stays, and green and blue at 3 and 1, where it gives 1 and
// leaves brightness * (1 - saturation).
Colour Mixed(float hue, float saturation, float brightness) {
    const auto channel = [&](float turn) {
        const float at = std::fmod(turn + hue * 6, 6.0f);
        return brightness * (1 - saturation * std::clamp(std::min(at, 4 - at), 0.0f, 1.0f));
    };
    return {channel(5), channel(3), channel(1)};
}

// As fine as the eye can tell; the card blends between the corners.
void Fill(LineMesh& mesh, const Rect& place, int columns, int rows, auto colourAt) {
    // The mesh may hold vertices already, so the indices count from here: the hues start at 289,
    // after the 17 x 17 of the shades.
    const auto first = uint32_t(mesh.vertices.size());
    for (int y = 0; y <= rows; y++) {
        for (int x = 0; x <= columns; x++) {
            const float2 share(float(x) / float(columns), float(y) / float(rows));
            mesh.vertices.push_back({place.At(share), colourAt(share)});
        }
    }
    const auto row = uint32_t(columns + 1);
    for (uint32_t y = 0; y < uint32_t(rows); y++) {
        for (uint32_t x = 0; x < uint32_t(columns); x++) {
            const uint32_t a = first + y * row + x;
            mesh.indices.insert(
                mesh.indices.end(), {a, a + row, a + row + 1, a, a + row + 1, a + 1});
        }
    }
}

}  // namespace

Colour ColourPicker::Value() const {
    return Mixed(hue, saturation, brightness);
}

void ColourPicker::SetQuiet(Colour colour) {
    const float most = std::max({colour.r, colour.g, colour.b}),
                least = std::min({colour.r, colour.g, colour.b}), range = most - least;
    brightness = most;
    saturation = most > 0 ? range / most : 0;
    if (range > 0) {  // grey keeps the hue that was there
        // 0x103050 has most blue: 4 + (16 - 48) / 64 = 3.5 sixths, a hue of 0.583. Red with more
        // blue than green comes out negative and goes once round.
        const float sixths = most == colour.r   ? (colour.g - colour.b) / range
                             : most == colour.g ? 2 + (colour.b - colour.r) / range
                                                : 4 + (colour.r - colour.g) / range;
        hue = (sixths < 0 ? sixths + 6 : sixths) / 6;
    }
    Paint();
}

bool ColourPicker::Hears(PointerCall call) const {
    return call == PointerCall::Drag || Control::Hears(call);
}

Rect ColourPicker::Hues() const {
    Rect place = Get<Box>()->Local();
    place.top = place.bottom + HuesHeight;
    return place;
}

Rect ColourPicker::Shades() const {
    Rect place = Get<Box>()->Local();
    place.bottom += HuesHeight + Gap;
    return place;
}

void ColourPicker::OnPointer(PointerCall call, const PointerEvent& event) {
    if (call != PointerCall::Down && call != PointerCall::Drag && call != PointerCall::Up) return;
    if (!Working()) return;  // it goes away while it is held, and the colour stays
    const float2 at = Get<Box>()->FromScreen(event.place);
    // Decided at the press and kept for the drag, so a finger that slips off the strip goes on
    // turning the hue. Half of the gap counts as part of the strip.
    if (call == PointerCall::Down) turnsHue = at.y < Hues().top + Gap / 2;
    const Rect place = turnsHue ? Hues() : Shades();
    const float2 share = glm::clamp(
        (at - float2(place.left, place.bottom)) / place.Size(), 0.0f, 1.0f);
    if (turnsHue)
        hue = std::min(share.x, 0.9999f);  // all the way round it would be the first one again
    else
        saturation = share.x, brightness = share.y;
    Paint();
    OnChange(Value());
}

void ColourPicker::Paint() {
    // 24 columns are four for each sixth of the circle, so corners fall on the bends of Mixed and
    // the blend between them is exact.
    constexpr int Steps = 16, Columns = 24;
    auto* mesh = Get<LineMesh>();
    mesh->Clear();
    Fill(*mesh, Shades(), Steps, Steps, [&](float2 share) { return Mixed(hue, share.x, share.y); });
    Fill(*mesh, Hues(), Columns, 1, [](float2 share) { return Mixed(share.x, 1, 1); });
    const auto mark = [&](float2 place, Colour colour) {
        mesh->Dot(place, 10, {1, 1, 1});
        mesh->Dot(place, 7.5f, colour);
    };
    mark(Shades().At({saturation, brightness}), Value());
    mark(Hues().At({hue, 0.5f}), Mixed(hue, 1, 1));
}

ColourPicker& AddColourPicker(
    Box& parent, const BoxStyle& style, Colour colour, std::function<void(Colour)> onChange) {
    Box& box = parent.Add(style);
    // Must be there before SetQuiet, whose Paint writes into it.
    box.Owner().Add<LineMesh>();
    auto& picker = box.Owner().Add<ColourPicker>();
    picker.tints = ButtonTints::None();
    picker.SetQuiet(colour);
    picker.Keep(picker.OnChange.Listen(std::move(onChange)));
    return picker;
}
