/*
 * Throws coins and bills over a layer of its own and moves them by simple physics until the
 * lifetime has passed, when the layer destroys itself. All the pieces are made at once, but each
 * stays hidden until its delay is up. Their two pictures are computed pixel by pixel and shared.
 */
#include "driving/menu/wheel/MoneyRain.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/canvas/Kit.h"

namespace {

constexpr Colour White{1, 1, 1};

// Red goes into the lowest byte and alpha into the highest, so opaque red is 0xFF0000FF. Shares
// outside 0 to 1 are clamped, or they would spill into the neighbouring bytes.
uint32_t Pixel(float3 colour, float alpha = 1) {
    const auto byte = [](float share) { return uint32_t(std::lround(Clamp01(share) * 255)); };
    return byte(colour.r) | byte(colour.g) << 8 | byte(colour.b) << 16 | byte(alpha) << 24;
}

// Made when it rains for the first time, and kept.
const Sprite& Picture(bool bill) {
    static const Sprite coin{.texture = Texture::Make(DrawCoin(), {.name = "Rain coin"})},
        note{.texture = Texture::Make(DrawBill(), {.name = "Rain bill"})};
    return bill ? note : coin;
}

}  // namespace

void MoneyRain::Over(Box& screen, int count, bool jackpot) {
    Box& layer = screen.Add({.name = "MoneyRain"});
    layer.Fill();
    auto& rain = layer.Owner().Add<MoneyRain>();
    // Must be set before the first frame: the default of 0 would end the rain at once.
    rain.lifetime = jackpot ? 4.6f : 3.2f;
    for (int i = 0; i < count; ++i)
        rain.Add(i, count, jackpot);
}

void MoneyRain::Add(int number, int count, bool jackpot) {
    // One piece in three is a bill: numbers 2, 5, 8 and so on.
    Piece piece{.bill = number % 3 == 2};
    const float2 half = Get<Box>()->Local().Size() / 2.0f;
    const float size = Random::Float(0.75f, 1.25f);
    // Of 30 pieces, numbers 0 to 9 burst upwards from near the middle, between 30 and 150 degrees.
    // The other 20 start above the top edge, already falling, and a jackpot spreads their delays
    // over a longer time.
    if (number < count / 3) {  // the burst
        const float direction = glm::radians(Random::Float(30, 150));
        piece.place = {Random::Float(-40, 40), Random::Float(-20, 20)};
        piece.speed = Random::Float(650, 1150) * float2(std::cos(direction), std::sin(direction));
        piece.delay = Random::Float(0, 0.15f);
    } else {
        piece.place = {Random::Float(-half.x, half.x), half.y + Random::Float(30, 160)};
        piece.speed = {Random::Float(-60, 60), Random::Float(-260, -80)};
        piece.delay = 0.25f + Random::Float(0, jackpot ? 2.2f : 1.2f);
    }
    piece.angle = Random::Float(0, 360);
    piece.spin = Random::Float(-420, 420);
    piece.flip = Random::Float(4, 9);
    Image& image = AddImage(*Get<Box>(), Picture(piece.bill),
        {.name = piece.bill ? "Bill" : "Coin",
            .anchor = float2(0.5f),
            .pivot = float2(0.5f),
            .size = size * (piece.bill ? float2(70, 34) : float2(38))});
    image.takesTouches = false;
    // Move switches it on once its delay has passed; until then it would stand still in plain
    // sight.
    image.Owner().SetActive(false);
    piece.image = image;
    pieces.push_back(piece);
}

void MoneyRain::OnFrame(float) {
    if (time >= lifetime) return Owner().Destroy();
    const float dt = Clock::RealFrameTime();
    time += dt;
    for (int i = 0; i < std::ssize(pieces); ++i)
        if (time >= pieces[i].delay) Move(pieces[i], i, dt);
}

// Paper falls slowly and sways. Both seem to flip as they fall.
void MoneyRain::Move(Piece& piece, int number, float dt) {
    constexpr float Gravity = 1'500, FadeSeconds = 0.6f;
    const float drag = piece.bill ? 2.6f : 0.6f;
    float2& speed = piece.speed;
    speed.x -= dt * speed.x * drag;
    // The piece's number shifts the sway, so that neighbours do not swing in step.
    if (piece.bill) speed.x += dt * 120 * std::sin(3 * (time + float(number)));
    speed.y -= dt * Gravity * (piece.bill ? 0.35f : 1);
    // Drag takes a share of the speed, so a fall nears gravity divided by drag: about 200 units a
    // second for a bill and 2,500 for a coin.
    speed.y -= dt * speed.y * drag;
    piece.place += dt * speed;
    piece.angle += dt * piece.spin;

    Box& box = *piece.image->Get<Box>();
    box.Owner().SetActive(true);
    box.SetPos(piece.place);
    box.SetTurn(piece.angle);
    // The flip is only a change of width, between a quarter and the whole. The number shifts it as
    // well, so that the pieces do not all turn edge-on together.
    const float seen = std::abs(std::cos((0.37f * float(number) + time) * piece.flip));
    box.SetScale({0.25f + 0.75f * seen, 1});
    // Opaque until the last 0.6 s: with a lifetime of 3.2 s, alpha is 0.5 at 2.9 s.
    piece.image->SetColor(White.WithAlpha(Clamp01((lifetime - time) / FadeSeconds)));
}

// ---- The pictures ----

PictureData DrawCoin() {
    constexpr int Size = 64;
    constexpr float3 Rim{0.78f, 0.5f, 0.02f}, Ring{1, 0.8395f, 0.288f};
    PictureData picture = PictureData::Filled(Size, Size);
    for (int y = 0; y < Size; ++y) {
        for (int x = 0; x < Size; ++x) {
            // Measured from the pixel's centre, so column 0 lies at -0.984 and column 63 at 0.984,
            // and the disc is symmetric.
            const float u = (float(x) + 0.5f) / 32 - 1, v = (float(y) + 0.5f) / 32 - 1,
                        away = std::hypot(u, v);
            if (away > 1) continue;
            const float shine = Clamp01(0.5f - 0.6f * v - 0.3f * u);
            float3 colour{1, 0.78f + 0.17f * shine, 0.12f + 0.48f * shine};
            // The mark: a stroke through two half loops.
            const bool stroke = std::abs(v) < 0.55f && std::abs(u) < 0.05f;
            // Each loop is a ring of radius 0.22 whose centre lies 0.2 from the middle. The
            // absolute value of v folds both into one test, and the conditions on u cut them open
            // on opposite sides.
            const bool loops = std::abs(std::hypot(std::abs(v) - 0.2f, u) - 0.22f) < 0.055f &&
                               ((v > 0 && u < 0.12f) || (v < 0 && u > -0.12f));
            if (stroke || loops) colour = Rim;
            // Comes after the mark, so the rim and the ring inside it cover whatever reaches that
            // far out.
            if (away > 0.74f) colour = away > 0.86f ? Rim : Ring;
            // (1 - away) * 32 is the distance to the edge in pixels, so alpha falls from 1 to 0
            // over the outermost pixel and the edge looks smooth.
            picture.At(x, y) = Pixel(colour, Clamp01((1 - away) * 32));
        }
    }
    return picture;
}

PictureData DrawBill() {
    constexpr int Width = 128, Height = 64;
    constexpr float3 Dark{0.15f, 0.42f, 0.17f}, Light{0.72f, 0.88f, 0.62f},
        Paper{0.33f, 0.68f, 0.32f};
    PictureData picture = PictureData::Filled(Width, Height);
    for (int y = 0; y < Height; ++y) {
        for (int x = 0; x < Width; ++x) {
            const bool body = x >= 4 && x < 124 && y >= 4 && y < 60;
            const bool frame = x >= 9 && x <= 118 && y >= 9 && y <= 54 &&
                               (x == 9 || x == 118 || y == 9 || y == 54);
            // Distance from the middle of the bill, where 1 is a radius of 17.92 pixels. Inside it
            // lies the medallion with a dark stroke.
            const float a = (float(y) - 32) / 17.92f, b = (float(x) - 64) / 17.92f,
                        away = std::hypot(a, b);
            float3 colour = !body ? Dark : frame ? Light : Paper;
            if (body && away < 1) {
                const float edge = Clamp01(0.6f * away);
                colour = Light - edge * float3(0.39f, 0.2f, 0.3f);
                if (std::abs(b) < 0.12f && std::abs(a) < 0.7f) colour = Dark;
            } else if (body && (x / 6 + y / 6) % 2 == 0) {
                colour = Blend(colour, Dark, 0.08f);
            }
            picture.At(x, y) = Pixel(colour);
        }
    }
    return picture;
}
