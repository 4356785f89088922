#include "app/loading/Panorama.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/base/Resources.h"
#include "engine/canvas/Painter.h"

namespace {

// All places are pixels of the pictures, from the lower left of the window.
constexpr const char* Sky = "Corva/LoadingBg";
constexpr const char* Coach = "Corva/Loading/Coach";
constexpr float2 SkySize{1920, 1080};
constexpr Colour UpperSky = Hex(0x14305C), Starlight = Hex(0xFFF0CF);
constexpr float NarrowestView = 1100;
constexpr float CoachLength = 640, CoachAndLight = 880, CoachBottom = 157;
constexpr float CoachSpeed = 300;  // a second

// What is far away seems to move less.
struct Land {
    const char* picture;
    float bottom, speed;
};
constexpr Land Lands[] = {{"Corva/Loading/Fields", 72, 0.12f}, {"Corva/Loading/Road", 0, 1}};

Asset Picture(const char* path) {
    const auto read = [path] {
        return ReadPicture(Resources::Bytes(path).value_or(std::vector<uint8_t>()));
    };
    return TextureAsset(path, read, {.wrapX = Wrap::Repeat});
}

// A part of that width, from some pixel of the picture on; it goes round.
void Show(Painter& painter, const char* name, float2 place, float width, float from) {
    const Ref<Texture> picture = Texture::Named(name);
    if (!picture || picture->Width() == 0) return;
    const float2 end = place + float2(width, picture->Height());
    const float left = from / picture->Width(), right = (from + width) / picture->Width();
    painter.SetTexture(picture);
    painter.Quad({place.x, place.y, end.x, end.y}, {left, 0, right, 1}, painter.Ink({1, 1, 1}));
}

// They stand in the upper sky, of which tall windows show the most.
void ShowStars(Painter& painter, float2 window) {
    painter.SetTexture(nullptr);
    SeededRandom random(7);
    for (int i = 0; i < 160; ++i) {
        const float2 place(random.Float(0, SkySize.x), random.Float(940, 2800));
        const float size = random.Float(0.8f, 2.6f), light = random.Float(0.2f, 0.9f);
        const Rect star{place.x - size, place.y - size, place.x + size, place.y + size};
        if (place.x < window.x && place.y < window.y)
            painter.Round(star, size, painter.Ink(Starlight.WithAlpha(light)));
    }
}

}  // namespace

std::vector<Asset> Panorama::Pictures() {
    std::vector<Asset> pictures{Picture(Sky), Picture(Coach)};
    for (const Land& land : Lands)
        pictures.push_back(Picture(land.picture));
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

    const float2 shares = area.Size() / SkySize;
    const float scale = std::max(shares.x, std::min(shares.y, area.Width() / NarrowestView));
    const float2 window = area.Size() / scale;
    painter.place = painter.place({area.At({0, 0}), {scale, 0}, {0, scale}});

    // A wide window cuts off the upper sky, so the mountain sinks a bit to keep its peak.
    const float sunk = 0.3f * std::max(SkySize.y - window.y, 0.0f);
    Show(painter, Sky, {0, -sunk}, window.x, (SkySize.x - window.x) / 2);
    ShowStars(painter, window);
    for (const Land& land : Lands)
        Show(painter, land.picture, {0, land.bottom}, window.x, driven * land.speed);
    Show(painter, Coach, {(window.x - CoachLength) / 2, CoachBottom}, CoachAndLight, 0);
}
