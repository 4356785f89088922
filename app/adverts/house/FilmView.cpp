#include "app/adverts/house/FilmView.h"

#include "engine/base/Clock.h"
#include "engine/base/Resources.h"
#include "engine/canvas/Painter.h"

namespace {

constexpr float2 SmallestView{640, 720};
constexpr float FadeSeconds = 0.4f;
constexpr float PuffSeconds = 3.5f, PuffRise = 110;

void ShowWide(Painter& painter, const FilmLayer& layer, float2 size, float2 window, float time) {
    const float2 corner = layer.at - float2(size.x / 2 - layer.drift * time, 0);
    const float2 low = (float2(-window.x / 2, 0) - corner) / size, high = low + window / size;
    painter.Quad({-window.x / 2, 0, window.x / 2, window.y}, {low, high}, painter.Ink({1, 1, 1}));
}

void ShowPuffs(Painter& painter, const FilmLayer& layer, float2 size, float time) {
    for (int i = 0; i < layer.puffs; ++i) {
        const float age = std::fmod(time / PuffSeconds + float(i) / layer.puffs, 1.0f);
        const float2 place = layer.at + float2(10 * std::sin(5 * age + 2 * i), PuffRise * age);
        const Rect puff = Rect{place.x, place.y, place.x, place.y}.Middle(size * (0.5f + age));
        const float alpha = std::sin(age * std::numbers::pi_v<float>);
        painter.Quad(puff, {0, 0, 1, 1}, painter.Ink({1, 1, 1, alpha}));
    }
}

void ShowThing(Painter& painter, const FilmLayer& layer, float2 size, float time) {
    const float turn = glm::radians(layer.swing * std::sin(1.7f * time));
    const float2 right(std::cos(turn), std::sin(turn));
    const float shake = layer.shake * std::sin(23 * time) * std::sin(3.1f * time);
    const Placement window = painter.place;
    painter.place = window({layer.at + float2(0, size.y + shake), right, {-right.y, right.x}});
    painter.Quad({-size.x / 2, -size.y, size.x / 2, 0}, {0, 0, 1, 1}, painter.Ink({1, 1, 1}));
    painter.place = window;
}

}  // namespace

void FilmView::OnStart() {
    Start(Load());
}

// One picture a frame, so that nothing jerks.
Routine FilmView::Load() {
    for (const FilmLayer& layer : film.layers) {
        const std::optional<std::vector<uint8_t>> file = Resources::Bytes(layer.picture);
        pictures.push_back(Texture::Make(file ? ReadPicture(*file) : PictureData::Filled(1, 1),
            {.wrapX = layer.drift > 0 ? Wrap::Repeat : Wrap::Clamp}));
        co_await NextFrame();
    }
    start = Clock::RealTime();
}

void FilmView::OnFrame(float) {
    const float shown = start < 0 ? 0 : float(Clock::RealTime() - start);
    SetColor({1, 1, 1, Clamp01(shown / FadeSeconds)});
    Changed();
}

void FilmView::OnDestroy() {
    for (const Ref<Texture>& picture : pictures)
        picture->Destroy();
}

void FilmView::Draw(Painter& painter) {
    if (start < 0) return;
    const float time = float(Clock::RealTime() - start);
    const float2 shares = painter.area.Size() / SmallestView;
    const float scale = std::min(shares.x, shares.y);
    const float2 window = painter.area.Size() / scale;
    painter.place = painter.place({painter.area.At({0.5f, 0}), {scale, 0}, {0, scale}});

    for (size_t i = 0; i < pictures.size(); ++i) {
        const FilmLayer& layer = film.layers[i];
        const float2 size(pictures[i]->Width(), pictures[i]->Height());
        painter.SetTexture(pictures[i]);
        if (layer.wide)
            ShowWide(painter, layer, size, window, time);
        else if (layer.puffs > 0)
            ShowPuffs(painter, layer, size, time);
        else
            ShowThing(painter, layer, size, time);
    }
}
