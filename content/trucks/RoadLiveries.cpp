#include "content/shapes/Shape.h"
#include "content/trucks/LiveryBoard.h"

namespace {

using namespace palette;

// ---- Jasmine: white and green, for a firm that keeps its trucks clean ----

void Flower(Board& board, float2 at, float size) {
    for (int petal = 0; petal < 5; ++petal) {
        const float turn = glm::radians(90.0f + float(petal) * 72);
        board.Fill(Leaf(at, at + float2(std::cos(turn), std::sin(turn)) * size, size * 0.62f, 0.6f),
            0xFBFAF2);
    }
    board.Fill(Disc(at, float2(size * 0.2f)), 0xF0C24A);
}

void MelatiCab(Board& board) {
    board.Fill(
        Path{{0, 0}, {CabSize.x, 0}, {CabSize.x, 0.50f}, {1.6f, 0.40f}, {Door, 0.22f}, {0, 0.16f}},
        0x2A7A58);
    board.Fill(Stroke({{0, 0.19f, 0.035f}, {Door, 0.25f, 0.04f}, {1.7f, 0.46f, 0.05f},
                   {CabSize.x, 0.56f, 0.05f}}),
        0xE0A83A);
}
void MelatiSide(Board& board) {
    board.Fill(Path{{0, 0}, {SideSize.x, 0}, {SideSize.x, 0.95f}, {3.2f, 0.55f}, {1.6f, 0.34f},
                   {0, 0.30f}},
        0x2A7A58);
    board.Fill(Stroke({{0, 0.34f, 0.05f}, {1.6f, 0.38f, 0.05f}, {3.2f, 0.60f, 0.06f},
                   {SideSize.x, 1.0f, 0.07f}}),
        0xE0A83A);
    Flower(board, {3.86f, 0.38f}, 0.27f);
    Flower(board, {3.46f, 0.22f}, 0.16f);
}
void MelatiTail(Board& board) {
    board.Fill(Rectangle({0, 0}, {TailSize.x, 0.36f}), 0x1F6548);
    board.Fill(Rectangle({0, 0.36f}, {TailSize.x, 0.40f}), 0xE0A83A);
    board.Fill(Disc({1.05f, 0.82f}, float2(0.37f)), 0x2A7A58);
    Flower(board, {1.05f, 0.80f}, 0.33f);
}

// ---- The sea: navy, teal and foam ----

void Waves(Board& board, float width, float height) {
    constexpr uint32_t Blues[] = {0x8CCBD0, 0x3E9DB0, 0x1F7390, 0x14466E};
    for (int i = 0; i < 4; ++i) {
        const float up = height * (1 - 0.24f * float(i)), phase = float(i) * 1.9f,
                    length = 1.5f - 0.2f * float(i);
        board.Fill(Swinging(width, up + 0.03f, 0.07f * height, length, phase), 0xF3F6F2);
        board.Fill(Swinging(width, up, 0.07f * height, length, phase), Blues[i]);
    }
}
void SamudraCab(Board& board) {
    Waves(board, CabSize.x, 0.58f);
}
void SamudraSide(Board& board) {
    Waves(board, SideSize.x, 0.62f);
}
void SamudraTail(Board& board) {
    Waves(board, TailSize.x, 0.62f);
    board.Fill(Swinging(TailSize.x, 0.38f, 0.02f, 1.1f, 1), 0xF3F6F2);
    board.Fill(Swinging(TailSize.x, 0.36f, 0.02f, 1.1f, 1), 0x14466E);  // calm under the words
}

// ---- The coast road: as painters do it by the roadside, with a picture on the tail ----

void PanturaCab(Board& board) {
    board.Fill(Rectangle({0, 0}, {CabSize.x, 0.36f}), Red);
    board.Fill(Rectangle({0, 0.36f}, {CabSize.x, 0.41f}), 0xF2C230);
    board.Fill(Path{{1.2f, 0.41f}, {1.75f, 0.41f}, {2.55f, 0.92f}, {2.45f, 0.92f}}, 0xF2C230);
    board.Fill(Path{{1.9f, 0.41f}, {2.2f, 0.41f}, {2.66f, 0.72f}, {2.66f, 0.86f}}, Red);
}
void PanturaSide(Board& board) {
    Frame(board, SideSize, 0.03f, 0.035f, 0xF2C230);
    // Three fields between ribbons, each with a star in it.
    for (int field = 0; field < 3; ++field) {
        const float x = 0.12f + float(field) * 1.41f, to = x + 1.34f;
        board.Fill(Rectangle({x, 0.10f}, {to, 0.56f}), field == 1 ? Red : 0x1F6FB5);
        const float2 middle((x + to) / 2, 0.33f);
        for (int ray = 0; ray < 8; ++ray) {
            const float turn = glm::radians(float(ray) * 45);
            board.Fill(Leaf(middle, middle + float2(std::cos(turn) * 0.46f, std::sin(turn) * 0.2f),
                           0.075f, 0.35f),
                ray % 2 ? 0xF3EEE2 : 0xF2C230);
        }
    }
}
void PanturaTail(Board& board) {
    const float2 sun(1.28f, 0.72f);
    board.Fill(Disc(sun, float2(0.27f)), {0xFFF3B8, 0xFFC04A, {0, 1.0f}, {0, 0.6f}});
    for (int ray = 0; ray < 9; ++ray) {
        const float turn = glm::radians(8.0f + float(ray) * 20.5f);
        board.Fill(Leaf(sun + float2(std::cos(turn), std::sin(turn)) * 0.31f,
                       sun + float2(std::cos(turn), std::sin(turn)) * 0.62f, 0.035f),
            0xFFE08A);
    }
    board.Fill(Path{{0, 0.6f}, {0.18f, 0.74f}, {0.42f, 1.02f}, {0.5f, 0.98f}, {0.58f, 1.02f},
                   {0.86f, 0.72f}, {1.1f, 0.6f}},
        {0x3E5C9A, 0x8A7FB0, {0, 1.0f}, {0, 0.6f}});
    board.Fill(
        Swinging(TailSize.x, 0.62f, 0.008f, 0.5f, 0), {0x1F7FA8, 0x14466E, {0, 0.62f}, {0, 0.3f}});
    for (int glint = 0; glint < 5; ++glint) {
        const float y = 0.58f - 0.045f * float(glint), half = 0.22f - 0.035f * float(glint);
        board.Fill(
            Stroke({{sun.x - half, y, 0}, {sun.x, y, 0.018f}, {sun.x + half, y, 0}}), 0xFFD98A);
    }
    // A fishing boat comes home.
    board.Fill(Path{{0.62f, 0.50f}, {0.70f, 0.42f}, {1.0f, 0.42f}, {1.12f, 0.52f}}, Red);
    board.Fill(Path{{0.84f, 0.52f}, {0.84f, 0.86f}, {1.08f, 0.55f}}, Cream);
    board.Fill(Path{{0.82f, 0.54f}, {0.82f, 0.78f}, {0.66f, 0.55f}}, 0xF2C230);
    Palm(board, {1.72f, 0.36f}, 0.66f, 0x123A2C);
    Palm(board, {1.90f, 0.36f}, 0.48f, 0x123A2C);
    board.Fill(Rectangle({0, 0}, {TailSize.x, 0.36f}), 0x8E1F26);
    board.Fill(Rectangle({0, 0.345f}, {TailSize.x, 0.375f}), 0xF2C230);
    Frame(board, TailSize, 0.02f, 0.03f, 0xF2C230);
}

// ---- Steel: a yellow that is seen from afar, and stripes that say keep away ----

void Warn(Board& board, float from, float to, float2 heights) {
    const float deep = heights.y - heights.x;
    board.Fill(Rectangle({from, heights.x}, {to, heights.y}), 0x1C1E21);
    for (float x = from; x < to - deep; x += deep * 1.6f)
        board.Fill(Path{{x, heights.x}, {x + deep * 0.8f, heights.x},
                       {std::min(x + deep * 1.8f, to), heights.y}, {x + deep, heights.y}},
            0xF4BE2C);
}
void BajaCab(Board& board) {
    board.Fill(Rectangle({0, 0}, {CabSize.x, 0.30f}), 0x2A2D31);
    board.Fill(Rectangle({Door, 0.36f}, {2.66f, 0.41f}), 0x2A2D31);
}
void BajaSide(Board& board) {
    Warn(board, 0.1f, SideSize.x - 0.1f, {0.04f, 0.17f});
}
void BajaTail(Board& board) {
    board.Fill(Rectangle({0, 0}, {TailSize.x, 0.36f}), 0x2A2D31);
    Warn(board, 0, TailSize.x, {1.0f, 1.2f});
}

// ---- Evening: a long sky from gold to violet, with the hills of home ----

void Evening(Board& board, float width, float height) {
    constexpr uint32_t Hills[] = {0x8E2F47, 0x5E1E42, 0x351434};
    for (int i = 0; i < 3; ++i)
        board.Fill(Swinging(width, height * (1 - 0.3f * float(i)), 0.1f * height,
                       1.9f - 0.45f * float(i), float(i) * 2.3f + 0.6f),
            Hills[i]);
}
void SenjaCab(Board& board) {
    Evening(board, CabSize.x, 0.46f);
}
void SenjaSide(Board& board) {
    board.Fill(
        Disc({3.3f, 0.52f}, float2(0.42f, 0.27f)), {0xFFE9A8, 0xFFC25A, {0, 0.9f}, {0, 0.4f}});
    Evening(board, SideSize.x, 0.55f);
}
void SenjaTail(Board& board) {
    board.Fill(Disc({1.05f, 0.66f}, float2(0.34f)), {0xFFE9A8, 0xFFC25A, {0, 1.0f}, {0, 0.5f}});
    Evening(board, TailSize.x, 0.60f);
    Palm(board, {0.35f, 0.30f}, 0.72f, 0x2A0D28);
}

}  // namespace

std::vector<TruckLivery> RoadLiveries() {
    const Ink sky(0xF6A04A, 0x7A2A55, {0, 0.35f}, {0, 1.5f});
    return {
        {"truck_melati", 0xF1EFE6, 0x1F6548, 0xF1EFE6, 0xF1EFE6, 0xF1EFE6, MelatiCab, MelatiSide,
            MelatiTail},
        {"truck_samudra", 0xEAF0EE, 0x14466E, 0xEAF0EE, 0xEAF0EE, 0xEAF0EE, SamudraCab, SamudraSide,
            SamudraTail},
        {"truck_pantura", 0x1C5C9C, 0x8E1F26, {0x2A7CC4, 0x1B5596, {0, 1.6f}, {0, 0.3f}}, 0x174C84,
            {0x2F7FC0, 0xFFC27A, {0, 1.25f}, {0, 0.6f}}, PanturaCab, PanturaSide, PanturaTail},
        {"truck_baja", 0xEBB02A, 0x1C1E21, 0xF0B42C, 0xEBB02A, 0xEBB02A, BajaCab, BajaSide,
            BajaTail},
        {"truck_senja", 0x7A2A55, 0x351434, sky, sky, sky, SenjaCab, SenjaSide, SenjaTail},
    };
}
