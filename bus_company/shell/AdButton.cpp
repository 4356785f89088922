/*
 * Builds the button for advert offers, animates it and carries the request for an advert to its
 * result. The button is put together from nested boxes, with a play triangle and a strip of light
 * whose pixels are computed on first use and then found again by texture name. A component on the
 * button moves the strip and scales the whole by the real-time clock. Watch hands the request to
 * CorvaAds and returns at once; the outcome arrives later through one of two callbacks, and AdOk
 * or AdFailed then tells the player and redraws an open panel.
 */
#include "bus_company/shell/AdOffers.h"
#include "bus_company/shell/CorvaAdFx.h"
#include "bus_company/shell/CorvaAds.h"
#include "engine/base/Clock.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <cmath>

// Offers that the player gets for watching an advert look the same everywhere.

namespace {

// On a button 64 high the caption gets the lower 27 or so and the title the other 37.
constexpr float Rest = 0.42f;  // so much of the button lies below the title

// Alpha goes into the top byte over white: 0.5 becomes 128, so 0x80FFFFFF. The clamp matters
// because the shapes below return values far outside 0 to 1.
uint32_t WhiteWith(float alpha) {
    return uint32_t(std::lround(std::clamp(alpha, 0.0f, 1.0f) * 255)) << 24 | 0xFFFFFF;
}

// The name is the key: when a texture of that name exists, alphaAt is not run, so two shapes must
// not share a name.
Sprite Drawn(const char* name, int width, int height, float (*alphaAt)(int x, int y)) {
    Ref<Texture> texture = Texture::Named(name);
    if (!texture) {
        PictureData picture = PictureData::Filled(width, height);
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x)
                picture.At(x, y) = WhiteWith(alphaAt(x, y));
        texture = Texture::Make(std::move(picture), {.name = name});
    }
    return {texture};
}

// Decoration lies over the button and must not catch the touches meant for it.
Box& Piece(Box& parent, const BoxStyle& style) {
    Box& box = parent.Add(style);
    if (auto* graphic = box.Get<Graphic>()) graphic->takesTouches = false;
    return box;
}

Box& Picture(Box& parent, Sprite sprite, const char* name) {
    Image& image = AddImage(parent, std::move(sprite), {.name = name});
    image.takesTouches = false;
    return *image.Component::Get<Box>();
}

}  // namespace

Sprite CorvaAdFx::Play() {
    return Drawn("Advert play", 64, 64, [](int column, int row) {
        const float x = float(column) + 0.5f, y = float(row) + 0.5f, toTip = 48 - x;
        // The smallest distance to the three edges serves as alpha, which softens the rim by about
        // a pixel. The left edge is at x 20 and the tip at 48, with 17 above and below the middle
        // at the left. Column 20 has x = 20.5 and so half alpha; deep inside, the value exceeds 1
        // and is clamped.
        return std::min({x - 20, toTip * 17 / 28 - std::abs(y - 32), toTip});
    });
}

Sprite CorvaAdFx::Shine() {
    return Drawn("Advert shine", 64, 8, [](int column, int) {
        // Falls off with the square from the middle: column 32 gives 0.55, column 16 about 0.14,
        // column 0 nothing.
        const float near = 1 - std::abs(float(column) - 32) / 32;
        return 0.55f * near * near;
    });
}

void CorvaAdFx::OnFrame(float) {
    // Seconds. In each cycle of 2.4 the button may swell during the first 1.2 and the shine
    // crosses during the first 0.9. Since the time comes from a common clock and not from the
    // button's creation, buttons made at different moments keep step.
    constexpr double Cycle = 2.4, Pulses = 1.2, Shines = 0.9;
    const double now = Clock::RealTime(), phase = std::fmod(now, Cycle);
    const double beat = phase < Pulses ? std::max(0.0, std::sin(5.2 * now)) : 0;
    Get<Box>()->SetScale(active ? 1 + float(beat) * pulse : 1);

    const bool runs = active && phase <= Shines;
    shine->Owner().SetActive(runs);
    // Runs from -0.6 to +0.6 of the parent's width around its middle. At a width of 200 that is
    // -120 to 120, so the strip enters and leaves beyond the edges at 100.
    if (runs) shine->SetPos({(float(phase / Shines) * 1.2f - 0.6f) * shine->Parent()->Width(), 0});
}

Box& Overlay::AdBtn(Box& parent, std::string title, std::string caption, const AdPlace& place,
    bool ready, std::function<void()> action) {
    Box& root = parent.Add({.name = "AdBtn",
        .anchor = place.anchor,
        .pivot = float2(0.5f),
        .pos = place.pos,
        .size = place.size,
        .color = ready ? Gold : CardHi,
        .corner = Corner});
    Button& button = root.Owner().Add<Button>();
    button.tints.pressed = {0.82f, 0.82f, 0.82f};
    button.tints.disabled = {0.75f, 0.75f, 0.75f, 0.9f};
    button.interactable = ready;
    if (action) button.OnClick(std::move(action));

    Piece(root, {.name = "Lip",
                    .anchor = {0, 0},
                    .anchorTo = float2(1, 0),
                    .pivot = float2(0.5f, 0),
                    .size = {-12, 4},
                    .color = Colour{0, 0, 0, ready ? 0.22f : 0.1f},
                    .corner = 2});
    // Cuts off the shine outside the button. The badge and the FREE tag hang on the root instead,
    // so the tag may stick out over the edge.
    Box& mask = Piece(root, {.name = "Mask"});
    mask.Fill(3);
    mask.Owner().Add<Clip>();
    Box& shine = Picture(mask, CorvaAdFx::Shine(), "Shine");
    shine.SetAnchors({0.5f, 0}, {0.5f, 1});
    // Ten units taller than the mask at each end, because the strip is tilted and would otherwise
    // leave gaps in the corners.
    shine.SetOffsets({-18, -10}, {18, 10});
    shine.SetTurn(-18);

    // A height of 56 gives a badge of 44, a height of 64 is held at 48. The texts start 16 to the
    // right of that side length.
    const float height = place.size.y, side = std::min(height - 12, 48.0f);
    Box& badge = Piece(root, {.name = "Badge",
                                 .anchor = {0, 0.5f},
                                 .pos = {8, 0},
                                 .size = {side, side},
                                 .color = ready ? AdGreen : Muted,
                                 .corner = Corner});
    Box& play = Picture(badge, CorvaAdFx::Play(), "Play");
    play.SetAnchors({0, 0}, {1, 1});
    play.SetOffsets(float2(0.16f * side), float2(-0.12f, -0.16f) * side);

    const auto words = [&](const char* name, std::string text, float from, float to, float down,
                           const TextStyle& style) {
        // Only the title reaches up to 1. It gives way by 62 when the tag is lowered beside it;
        // otherwise the tag sits above and 10 is enough.
        const float right = ready && place.under && to == 1 ? -62 : -10;
        T(root, std::move(text), {{0, from}, {1, to}, {side + 16, down}, {right, down - 3}}, style)
            .Owner()
            .name = name;
    };
    words("Title", std::move(title), Rest, 1, 0,
        {.font = int(std::nearbyint(std::min(0.38f * height, 22.0f))),
            .color = ready ? Navy.WithAlpha(1) : White,
            .align = Align::BottomLeft,
            .bold = true,
            .bestFitFrom = 9});
    words("Caption", std::move(caption), 0, Rest, 3,
        {.font = 12,
            .color = ready ? Colour{0.04f, 0.09f, 0.19f, 0.78f} : Muted,
            .align = Align::TopLeft,
            .bestFitFrom = 8});

    if (ready) {
        Box& free = Piece(root, {.name = "Free", .color = AdRed, .corner = 5});
        free.SetAnchors({1, 1}, {1, 1});
        const float down = place.under ? 26 : 0;
        free.SetOffsets({-52, -1 - down}, {6, 21 - down});  // above the title, or beside it
        free.SetTurn(-8);
        T(free, TX::T("FREE"),
            {.anchor = {0.5f, 0.5f},
                .size = {56, 20},
                .font = 11,
                .align = Align::Centre,
                .bold = true});
    }
    CorvaAdFx& fx = root.Owner().Add<CorvaAdFx>();
    // Has to be set before the component's first frame, which uses the strip without a check.
    fx.shine = shine;
    fx.active = ready;
    return root;
}

void Overlay::Watch(const char* placement, std::function<void(const std::string& claim)> reward,
    const std::string& otherwise) {
    // The advert may end after this overlay is gone. Both callbacks test the reference first,
    // which also protects what the caller's reward captured from the overlay and its parts.
    const Ref<Overlay> self = this;
    CorvaAds::Rewarded(
        placement,
        [self, reward = std::move(reward)](const std::string& claim) {
            if (self) reward(claim);
        },
        [self, otherwise](const std::string& why) {
            // The extra sentence follows the reason, as in "Ad not ready. Please try again later.
            // You can still pay the full price."
            if (self) self->AdFailed(otherwise.empty() ? why : why + " " + otherwise);
        });
}

void Overlay::AdOk(std::string message) {
    Toast(std::move(message));
    CashSound();
    // The payout has changed cash or limits, so an open panel is drawn anew and the floating
    // buttons drop offers that are used up.
    if (PanelOpen()) Render();
    Part<AdOffers>().RefreshFloats();
}

void Overlay::AdFailed(const std::string& why) {
    if (!why.empty()) Toast(why);
    if (PanelOpen()) Render();
}
