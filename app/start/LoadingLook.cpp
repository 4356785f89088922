/*
 * Dresses a loading panel that already stands: finds its parts by name, restyles them and adds a
 * logo, a shade and lights. The pictures for the shade, pills and lights are computed once, white
 * with varying solidity, and get their colour from the image that shows them. DressLoadingPanel
 * hands the bar to DressBar, which hands the fill to DressFill, and a part that is not found is
 * passed over.
 */
#include "app/start/LoadingLook.h"

#include "app/loading/CorvaLoadingFx.h"
#include "engine/base/Number.h"
#include "engine/canvas/Kit.h"

#include <glm/gtc/packing.hpp>

namespace {

// White, as solid as `alpha` says for the middle of each pixel.
Sprite Draw(std::string name, int2 size, float border, float (*alpha)(float2 pixel)) {
    PictureData picture = PictureData::Filled(size.x, size.y);
    for (int y = 0; y < size.y; ++y) {
        for (int x = 0; x < size.x; ++x)
            picture.At(x, y) = glm::packUnorm4x8({1, 1, 1, alpha(float2(x, y) + 0.5f)});
    }
    return {.texture = Texture::Make(std::move(picture), {.name = std::move(name)}),
        .border = float4(border)};
}

// Fades upwards from the lower edge.
const Sprite& Shade() {
    // One pixel of width is enough, as the picture is stretched across the panel. Squaring makes
    // it thin out quickly: halfway up a quarter is left.
    static const Sprite shade = Draw("Shade", {1, 64}, 0, [](float2 pixel) {
        const float depth = 1 - pixel.y / 64;
        return depth * depth;
    });
    return shade;
}

const Sprite& Pill() {
    // Measures from the nearest point of a line between x 16 and 48 at half height, so the ends
    // come out round. At distance 16 the alpha is 0.5, which softens the edge; packUnorm4x8 clamps
    // what lies beyond 0 and 1. The border of 16 keeps the ends from being stretched.
    static const Sprite pill = Draw("Pill", {64, 32}, 16, [](float2 pixel) {
        const float2 middle(std::clamp(pixel.x, 16.0f, 48.0f), 16);
        return 16.5f - glm::distance(pixel, middle);
    });
    return pill;
}

const Sprite& Glow() {
    static const Sprite glow = Draw("Glow", {64, 64}, 0, [](float2 pixel) {
        // Solid in the middle, nothing from 32 pixels on; halfway, at 16, it is 0.5 squared, or
        // 0.25.
        const float near = Clamp01(1 - glm::distance(pixel, float2(32)) / 32);
        return near * near;
    });
    return glow;
}

const Sprite& Sheen() {
    static const Sprite sheen = Draw("Sheen", {64, 4}, 0, [](float2 pixel) {
        const float near = 1 - std::abs(pixel.x - 32) / 32;
        return 0.65f * near * near;
    });
    return sheen;
}

// Something only to look at.
Image& Decorate(Box& parent, const Sprite& sprite, const BoxStyle& style) {
    Image& image = AddImage(parent, sprite, style);
    image.takesTouches = false;
    return image;
}

// The larger `slimness` is, the smaller are the round ends.
Image& MakePill(Box& box, float slimness) {
    Image& image = box.Owner().GetOrAdd<Image>();
    image.SetSprite(Pill());
    image.kind = Image::Kind::Sliced;
    image.borderMultiplier = slimness;
    return image;
}

void DressFill(Box& bar, Box& fill) {
    fill.SetOffsets({2, 2}, {-2, -2});
    // Cuts off the sheen where it reaches past the fill.
    fill.Owner().Add<Clip>();
    MakePill(fill, 3.2f).SetColor({1, 0.74f, 0.2f});

    Box& light = fill.Add({.name = "Hi", .anchor = {0, 0.5f}, .anchorTo = float2(1, 1)});
    light.SetOffsets({3, 0}, {-3, -1});
    MakePill(light, 6).SetColor({1, 0.93f, 0.62f, 0.3f});
    Image& sheen = Decorate(fill, Sheen(),
        {.name = "Sheen",
            .anchor = {0, 0},
            .anchorTo = float2(0, 1),
            .pivot = float2(0.5f),
            .size = {90, 0}});

    // Belongs to the bar and not to the fill, whose Clip would cut the glow off.
    Image& head = Decorate(bar, Glow(),
        {.name = "Head",
            .anchor = {0, 0.5f},
            .pivot = float2(0.5f),
            .size = {46, 46},
            .color = Colour{1, 0.85f, 0.4f}});
    Decorate(*head.Get<Box>(), Glow(), {.name = "Dot", .anchor = {0.5f, 0.5f}, .size = {10, 10}});

    CorvaLoadingFx& effects = bar.Owner().Add<CorvaLoadingFx>();
    effects.fill = fill;
    effects.sheen = sheen.Get<Box>();
    effects.head = head.Get<Box>();
    effects.headImg = head;
}

void Lay(Box& box, float2 anchor, float2 pivot, float2 pos, float2 size) {
    // Both anchors on one point make `size` the box's own size instead of a difference from its
    // parent's.
    box.SetAnchors(anchor, anchor);
    box.SetPivot(pivot);
    box.SetPos(pos);
    box.SetSize(size);
}

template <class T> T* Part(Box& parent, std::string_view path) {
    const Object* part = parent.Owner().Child(path);
    return part ? part->Get<T>() : nullptr;
}

void DressBar(Box& bar) {
    // Left of centre, to leave room for the percent: the bar runs from -282 to 238, the number
    // from 250 to 322. DressTip starts at the same -282.
    bar.SetPos({-22, 30});
    bar.SetSize({520, 9});
    MakePill(bar, 2.6f).SetColor({0.02f, 0.04f, 0.1f, 0.88f});
    if (Box* fill = Part<Box>(bar, "LoadingFillColor")) DressFill(bar, *fill);

    if (Text* percent = Part<Text>(bar, "Percent")) {
        Lay(*percent->Get<Box>(), {1, 0.5f}, {0, 0.5f}, {12, 0}, {72, 34});
        percent->SetColor({1, 1, 1});
        percent->SetFormat({.size = 18, .align = Align::Left});
    }
    // The pills below the bar say as much.
    if (Object* status = bar.Owner().Child("Text")) status->SetActive(false);

    for (int i = 0; i < 3; ++i) {
        Box* pill = Part<Box>(bar, "StagePill" + Digits(i + 1));
        if (!pill) continue;
        // Three pills of 169.3 with two gaps of 6 fill the bar's 520: a step is 526 / 3, a pill 6
        // less.
        pill->SetPos({i * 526 / 3.0f, -9});
        pill->SetSize({508 / 3.0f, 3});
        MakePill(*pill, 10);
    }
}

void DressTip(Text& tip) {
    Lay(*tip.Get<Box>(), {0.5f, 0}, {0, 0}, {-282, 47}, {520, 46});
    // Makes a tip smaller but never larger: 20 becomes 17, 14 stays 14.
    const int largest = std::min(tip.Format().size, 17);
    tip.SetFormat({.size = largest,
        .align = Align::BottomLeft,
        .bestFit = true,
        .smallest = 12,
        .largest = largest});
}

}  // namespace

bool DressLoadingPanel(Box& panel) {
    // The logo is the sign that a panel is done, so a second call changes nothing.
    if (panel.Owner().Child("CorvaLogo")) return true;
    const Ref<Texture> logo = Texture::Packaged("Corva/LoadingLogo", {});
    if (!logo) return false;

    const Object* background = panel.Owner().Child("Background");
    const int front = background ? background->Index() + 1 : 0;
    // Keeps the picture's proportions: 660 by 220 gives a height of 110.
    const float height = 330.0f * logo->Height() / logo->Width();
    Image& mark = Decorate(
        panel, {.texture = logo}, {.name = "CorvaLogo", .pos = {30, -24}, .size = {330, height}});
    mark.Owner().SetActive(!panel.Owner().Below("GameLogo"));  // the panel may have one of its own
    mark.Owner().SetIndex(front);

    BoxStyle band{.name = "CorvaShade", .anchor = {0, 0}, .anchorTo = float2(1, 0)};
    band.size = {0, 230};
    band.color = Colour{0.02f, 0.03f, 0.06f, 0.8f};
    // Takes the index the logo has just been given, which moves the logo up by one: background,
    // shade, logo.
    Decorate(panel, Shade(), band).Owner().SetIndex(front);

    if (Box* bar = Part<Box>(panel, "Loading/LoadingSet")) DressBar(*bar);
    if (Text* tip = Part<Text>(panel, "Loading/TipText")) DressTip(*tip);
    return true;
}
