#include "app/loading/Panorama.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/canvas/Painter.h"

namespace {

// All places and sizes count from the lower left, in a window of 1920 by 1080.
struct Part {
    const char* picture;
    float2 size;
};
constexpr Part Sky{"Corva/LoadingBg", {1920, 1080}}, Fields{"Corva/Loading/Fields", {1920, 480}},
    Road{"Corva/Loading/Road", {640, 240}}, Coach{"Corva/Loading/Coach", {880, 210}};
constexpr float CoachLength = 640;  // its picture also shows the light ahead
constexpr float CoachSpeed = 300;   // a second
constexpr float NarrowestView = 1100;
constexpr Colour UpperSky = Hex(0x14305C), Starlight = Hex(0xFFF0CF);

// A stretch of that width, from somewhere in the picture on. At its end it begins anew.
void Show(Painter& painter, const Part& part, float2 place, float width, float from) {
    const Ref<Texture> picture = Texture::Named(part.picture);
    if (!picture) return;
    const float2 end = place + float2(width, part.size.y);
    const float left = from / part.size.x, right = (from + width) / part.size.x;
    painter.SetTexture(picture);
    painter.Quad({place.x, place.y, end.x, end.y}, {left, 0, right, 1}, painter.Ink({1, 1, 1}));
}

// They stand in the upper sky, of which tall windows show the most.
void ShowStars(Painter& painter, float2 window) {
    painter.SetTexture(nullptr);
    SeededRandom random(7);
    for (int i = 0; i < 160; ++i) {
        const float2 place(random.Float(0, Sky.size.x), random.Float(940, 2800));
        const float size = random.Float(0.8f, 2.6f), light = random.Float(0.2f, 0.9f);
        const Rect star{place.x - size, place.y - size, place.x + size, place.y + size};
        if (place.x < window.x && place.y < window.y)
            painter.Round(star, size, painter.Ink(Starlight.WithAlpha(light)));
    }
}

}  // namespace

std::vector<Asset> Panorama::Pictures() {
    std::vector<Asset> pictures;
    for (const Part& part : {Sky, Fields, Road, Coach})
        pictures.push_back(TextureAsset(part.picture, {.wrapX = Wrap::Repeat}));
    return pictures;
}

void Panorama::OnFrame(float) {
    driven += CoachSpeed * std::min(Clock::RealFrameTime(), 0.05f);  // no leap after a long frame
    Changed();
}

void Panorama::Draw(Painter& painter) {
    const Rect& area = painter.area;
    painter.SetTexture(nullptr);
    painter.Quad(area, float4(0), painter.Ink(UpperSky));

    const float2 shares = area.Size() / Sky.size;
    const float scale = std::max(shares.x, std::min(shares.y, area.Width() / NarrowestView));
    const float2 window = area.Size() / scale;
    painter.place = painter.place({area.At({0, 0}), {scale, 0}, {0, scale}});

    // A wide window cuts off the upper sky, so the mountain sinks a bit to keep its peak.
    const float sunk = 0.3f * std::max(Sky.size.y - window.y, 0.0f);
    Show(painter, Sky, {0, -sunk}, window.x, (Sky.size.x - window.x) / 2);
    ShowStars(painter, window);
    // What is far away seems to move less.
    Show(painter, Fields, {0, 72}, window.x, driven * 0.12f);
    Show(painter, Road, {0, 0}, window.x, driven);
    Show(painter, Coach, {(window.x - CoachLength) / 2, 157}, Coach.size.x, 0);
}
