/*
 * Makes one layer's texture per frame, then starts a clock that drives both the fade-in and the
 * motion of the layers. Until it starts, the view is transparent and draws nothing; destroying the
 * view destroys the textures.
 */
#include "app/adverts/house/FilmView.h"

#include "engine/base/Clock.h"
#include "engine/base/Resources.h"
#include "engine/canvas/Painter.h"

namespace {

constexpr float2 SmallestView{640, 720};
constexpr float FadeSeconds = 0.4f;

}  // namespace

void FilmView::OnStart() {
    Start(Load());
}

// One picture a frame, so that nothing jerks.
Routine FilmView::Load() {
    for (const PictureLayer& layer : film.layers) {
        const std::optional<std::vector<uint8_t>> file = Resources::Bytes(layer.picture);
        pictures.push_back(
            Texture::Make(file ? ReadPicture(*file) : PictureData::Filled(1, 1), layer.Options()));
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
    // The smaller ratio wins, so at least 640 by 720 units fit: an area of 1280 by 720 gives
    // min(2, 1) = 1 and a window 1280 units wide.
    const float2 shares = painter.area.Size() / SmallestView;
    const float scale = std::min(shares.x, shares.y);
    const float2 window = painter.area.Size() / scale;
    painter.place = painter.place({painter.area.At({0.5f, 0}), {scale, 0}, {0, scale}});

    for (size_t i = 0; i < pictures.size(); ++i)
        film.layers[i].Draw(painter, pictures[i], window, time);
}
