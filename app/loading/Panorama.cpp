#include "app/loading/Panorama.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/canvas/Painter.h"

namespace {

constexpr float2 UsualWindow{1920, 1080};
constexpr float NarrowestView = 1100;
constexpr Colour Starlight = Hex(0xFFF0CF);

// They stand in the upper sky, of which tall windows show the most.
void ShowStars(Painter& painter, float2 window) {
    painter.SetTexture(nullptr);
    SeededRandom random(7);
    for (int i = 0; i < 160; ++i) {
        const float2 place(random.Float(0, UsualWindow.x), random.Float(940, 2800));
        const float size = random.Float(0.8f, 2.6f), light = random.Float(0.2f, 0.9f);
        const float2 star = place - float2(window.x / 2, 0);
        if (place.x < window.x && place.y < window.y)
            painter.Round({star.x - size, star.y - size, star.x + size, star.y + size}, size,
                painter.Ink(Starlight.WithAlpha(light)));
    }
}

}  // namespace

// What is far away seems to move less. A wide window cuts off the upper sky, so the mountain sinks
// a bit to keep its peak.
Panorama::View Panorama::view{
    .layers = {{.picture = "Corva/LoadingBg", .wide = true, .scale = 1.5f, .sinks = 0.3f},
        {.picture = "Corva/Loading/Fields", .at = {0, 72}, .wide = true, .drift = 36},
        {.picture = "Corva/Loading/Road", .wide = true, .drift = 300},
        {.picture = "Corva/Loading/Coach", .at = {120, 157}}},
    .stars = true};

std::vector<Asset> Panorama::Pictures() {
    std::vector<Asset> pictures;
    for (const PictureLayer& layer : view.layers)
        pictures.push_back(TextureAsset(layer.picture, layer.Options()));
    return pictures;
}

void Panorama::OnFrame(float) {
    passed += std::min(Clock::RealFrameTime(), 0.05f);  // no leap after a long frame
    Changed();
}

void Panorama::Draw(Painter& painter) {
    const Rect& area = painter.area;
    painter.SetTexture(nullptr);
    painter.Quad(area, float4(0), painter.Ink(view.sky));

    const float2 shares = area.Size() / UsualWindow;
    const float scale = std::max(shares.x, std::min(shares.y, area.Width() / NarrowestView));
    const float2 window = area.Size() / scale;
    painter.place = painter.place({area.At({0.5f, 0}), {scale, 0}, {0, scale}});

    for (const PictureLayer& layer : view.layers) {
        if (layer.when && !layer.when()) continue;
        if (const Ref<Texture> picture = Texture::Named(layer.picture))
            layer.Draw(painter, picture, window, passed);
        if (view.stars && &layer == &view.layers.front()) ShowStars(painter, window);
    }
}
