#include "content/shapes/Shape.h"
#include "content/trucks/LiveryBoard.h"

namespace {

float2 Way(float degrees) {
    return {std::cos(glm::radians(degrees)), std::sin(glm::radians(degrees))};
}

void Foot(Board& board, uint32_t colour, uint32_t line) {
    board.Fill(Rectangle({0, 0}, {TailSize.x, TailFoot}), colour);
    board.Fill(Rectangle({0, TailFoot - 0.015f}, {TailSize.x, TailFoot + 0.015f}), line);
}

// ---- Batik: indigo and the brown of teak, as the grandmothers dye it ----

constexpr uint32_t Indigo = 0x24365F, PaleIndigo = 0x4C669C, Sogan = 0x7A4526, Thread = 0xE0B35A;

// Cloth that rises towards the tail, with a hem of gold thread.
void Drape(Board& board, float width, float from, float to, uint32_t dye, const Ink& figures) {
    constexpr float Hem = 0.05f;
    const auto below = [&](float by) {
        Path path{{width, 0}, {0, 0}};
        for (float share = 0; share < 1.01f; share += 0.04f)
            path.push_back({width * share, std::lerp(from, to, std::pow(share, 2.2f)) + by});
        return path;
    };
    board.Fill(below(Hem), Thread);
    board.Fill(below(0), dye);
    board.Fill(below(0), figures);
}
void BatikCab(Board& board) {
    Drape(board, CabSize.x, 0.32f, 0.95f, Indigo, Ink(PaleIndigo).In(Parang));
}
void BatikSide(Board& board) {
    Drape(board, SideSize.x, 0.45f, 1.22f, Indigo, Ink(PaleIndigo).In(Kawung));
    Drape(board, SideSize.x, 0.16f, 0.36f, Sogan, Ink(0xB87C48).In(Parang));
}
void BatikTail(Board& board) {
    board.Fill(Rectangle({0, 0}, TailSize), Ink(0xE4D2AE).In(Truntum));
    const float2 middle(1.05f, 0.80f);
    board.Fill(Disc(middle, float2(0.42f)), Thread);
    board.Fill(Disc(middle, float2(0.39f)), Indigo);
    for (int seed = 0; seed < 8; ++seed) {
        const float2 way = Way(45.0f * float(seed));
        const bool large = seed % 2;
        board.Fill(Leaf(middle + way * 0.05f, middle + way * (large ? 0.36f : 0.24f),
                       large ? 0.17f : 0.07f),
            large ? 0xF2E6CF : Thread);
        if (large) board.Fill(Leaf(middle + way * 0.10f, middle + way * 0.30f, 0.05f), Sogan);
    }
    Foot(board, Indigo, Thread);
    Frame(board, TailSize, 0.02f, 0.025f, Sogan);
}

// ---- The eagle: wings across the whole tail ----

constexpr uint32_t Ember = 0xB8231F, Flame = 0xF2A62E, Soot = 0x1E2024;

void Wing(Board& board, float2 shoulder, float side, float size) {
    constexpr uint32_t Feathers[] = {0x6E3B1E, 0x8C5127, 0xAD6B33};
    for (int row = 0; row < 3; ++row) {
        const int count = 8 - 2 * row;
        for (int feather = 0; feather < count; ++feather) {
            const float share = float(feather) / float(count - 1);
            const float2 way = Way(std::lerp(62.0f, -48.0f, share));
            const float2 out = float2(way.x * side, way.y) * size * (1 - 0.24f * float(row)) *
                               (1 - 0.35f * share);
            const float2 root = shoulder + float2(side * 0.14f * (1 - share), 0.02f) * size;
            board.Fill(Leaf(root, root + out, 0.13f * size, 0.62f, -0.06f * side), Feathers[row]);
        }
    }
}
void Eagle(Board& board, float2 heart, float size) {
    for (const float side : {-1.0f, 1.0f})
        Wing(board, heart + float2(side * 0.06f, 0.04f) * size, side, size);
    for (const float lean : {-18.0f, 0.0f, 18.0f})  // its tail
        board.Fill(Leaf(heart + float2(0, -0.1f) * size,
                       heart + float2(0, -0.1f) * size + Way(-90 + lean) * 0.42f * size,
                       0.12f * size, 0.7f),
            0xEDE3CF);
    board.Fill(Leaf(heart + float2(0, -0.3f) * size, heart + float2(0, 0.26f) * size, 0.26f * size),
        0x6E3B1E);
    board.Fill(Disc(heart + float2(0, 0.26f) * size, float2(0.10f, 0.11f) * size), 0xF5F0E3);
    board.Fill(Leaf(heart + float2(0.05f, 0.28f) * size, heart + float2(0.22f, 0.21f) * size,
                   0.07f * size, 0.3f, -0.02f),
        Flame);
    board.Fill(Disc(heart + float2(0.045f, 0.29f) * size, float2(0.018f) * size), Soot);
}
void Flames(Board& board, float width, float height) {
    constexpr uint32_t Tongues[] = {Ember, 0xE2622A, Flame};
    for (int layer = 0; layer < 3; ++layer) {
        const float low = height * (1 - 0.3f * float(layer));
        board.Fill(Rectangle({0, 0}, {width, low * 0.5f}), Tongues[layer]);
        for (float x = -0.3f; x < width + 0.1f; x += 0.19f) {
            const float high = low * (0.95f + 0.35f * std::sin(x * 11 + 2 * float(layer)));
            board.Fill(Leaf({x, 0}, {x + 0.36f, high}, 0.24f, 0.45f, -0.12f), Tongues[layer]);
        }
    }
}
void ElangCab(Board& board) {
    Flames(board, CabSize.x, 0.55f);
}
void ElangSide(Board& board) {
    Flames(board, SideSize.x, 0.52f);
    board.Fill(Rectangle({0.1f, 1.08f}, {SideSize.x - 0.1f, 1.12f}), Flame);
}
void ElangTail(Board& board) {
    board.Fill(Disc({1.05f, 0.78f}, float2(0.44f)), {0xFFE08A, 0xE2622A, {0, 1.2f}, {0, 0.4f}});
    Eagle(board, {1.05f, 0.74f}, 0.86f);
    Foot(board, Soot, Flame);
    Frame(board, TailSize, 0.02f, 0.03f, Ember);
}

// ---- Roses: for her who waits at home ----

constexpr uint32_t Petal = 0xC92C55, DarkPetal = 0x8E1739, PalePetal = 0xE96D8C, Leafage = 0x2F7A4B;

void Rose(Board& board, float2 at, float size) {
    for (const float leaf : {200.0f, 340.0f, 85.0f})
        board.Fill(Leaf(at, at + Way(leaf) * size * 1.45f, size * 0.55f, 0.6f), Leafage);
    constexpr uint32_t Rings[] = {DarkPetal, Petal, PalePetal, Petal, DarkPetal};
    for (int ring = 0; ring < 5; ++ring) {
        const float reach = size * (1 - 0.19f * float(ring));
        for (int petal = 0; petal < 5; ++petal) {
            const float2 way = Way(72.0f * float(petal) + 31.0f * float(ring));
            board.Fill(Disc(at + way * reach * 0.42f, float2(reach * 0.56f)),
                Rings[(ring + petal % 2) % 5]);
        }
    }
    board.Fill(Disc(at, float2(size * 0.10f)), 0xF7C7D0);
}
void Garland(Board& board, float width, float height) {
    board.Fill(Stroke({{0, height * 0.7f, 0.03f}, {width * 0.3f, height, 0.04f},
                   {width * 0.65f, height * 0.55f, 0.04f}, {width, height * 0.95f, 0.03f}}),
        Leafage);
    for (float x = 0.2f; x < width; x += 0.24f) {
        const float swing = height * (0.78f + 0.2f * std::sin(x / width * 9));
        board.Fill(Leaf({x, swing}, float2(x, swing) + Way(x * 500) * 0.17f, 0.08f), Leafage);
    }
}
void MawarCab(Board& board) {
    board.Fill(Rectangle({0, 0}, {CabSize.x, 0.28f}), DarkPetal);
    board.Fill(Rectangle({0, 0.28f}, {CabSize.x, 0.31f}), 0xE0A83A);
    Garland(board, CabSize.x, 0.52f);
    Rose(board, {1.35f, 0.52f}, 0.17f);
    Rose(board, {2.2f, 0.58f}, 0.13f);
}
void MawarSide(Board& board) {
    board.Fill(Rectangle({0, 0}, {SideSize.x, 0.15f}), DarkPetal);
    board.Fill(Rectangle({0, 0.15f}, {SideSize.x, 0.18f}), 0xE0A83A);
    Garland(board, SideSize.x, 0.50f);
    for (int rose = 0; rose < 4; ++rose)
        Rose(board, {0.55f + 1.1f * float(rose), rose % 2 ? 0.52f : 0.42f},
            rose % 2 ? 0.15f : 0.21f);
}
void MawarTail(Board& board) {
    board.Fill(Disc({1.05f, 0.82f}, float2(0.62f, 0.42f)), 0xFBEDE6);
    Rose(board, {0.55f, 0.72f}, 0.19f);
    Rose(board, {1.55f, 0.72f}, 0.19f);
    Rose(board, {1.05f, 0.84f}, 0.30f);
    Foot(board, DarkPetal, 0xE0A83A);
    Frame(board, TailSize, 0.02f, 0.03f, Petal);
}

// ---- The tiger: nobody crowds him ----

constexpr uint32_t Fur = 0xEE8B25, PaleFur = 0xF9E3B8, Stripe = 0x1D1712;

void Stripes(Board& board, float width, float height) {
    for (float x = 0.12f; x < width; x += 0.31f) {
        const float long_ = height * (0.40f + 0.13f * std::sin(x * 7));
        board.Fill(
            Leaf({x, height + 0.05f}, {x + 0.14f, height - long_}, 0.11f, 0.3f, 0.04f), Stripe);
        board.Fill(
            Leaf({x + 0.19f, -0.05f}, {x + 0.27f, long_ * 0.85f}, 0.10f, 0.3f, -0.03f), Stripe);
    }
}
void MacanCab(Board& board) {
    board.Fill(Swinging(CabSize.x, 0.2f, 0.03f, 0.7f, 0), PaleFur);
    Stripes(board, CabSize.x, 1.55f);
}
void MacanSide(Board& board) {
    board.Fill(Swinging(SideSize.x, 0.14f, 0.03f, 0.7f, 0), PaleFur);
    Stripes(board, SideSize.x, SideSize.y);
}
void MacanTail(Board& board) {
    const float2 face(1.05f, 0.76f);
    for (const float side : {-1.0f, 1.0f}) {
        board.Fill(Disc(face + float2(side * 0.33f, 0.30f), float2(0.12f)), Stripe);
        board.Fill(Disc(face + float2(side * 0.33f, 0.29f), float2(0.07f)), PaleFur);
    }
    board.Fill(Disc(face, float2(0.46f, 0.40f)), 0xF59A2E);
    for (const float side : {-1.0f, 1.0f}) {
        const auto at = [&](float x, float y) { return face + float2(side * x, y); };
        board.Fill(Disc(at(0.13f, -0.17f), float2(0.16f, 0.13f)), PaleFur);  // its cheeks
        board.Fill(Disc(at(0.19f, 0.09f), float2(0.12f, 0.10f)), PaleFur);
        board.Fill(Leaf(at(0.09f, 0.04f), at(0.28f, 0.11f), 0.10f), Stripe);
        board.Fill(Leaf(at(0.11f, 0.05f), at(0.26f, 0.105f), 0.07f), 0xE9E03A);
        board.Fill(Disc(at(0.18f, 0.077f), float2(0.022f, 0.030f)), Stripe);
        for (const float up : {-0.06f, 0.06f, 0.18f})
            board.Fill(Leaf(at(0.47f, up), at(0.28f, up - 0.01f), 0.05f, 0.3f), Stripe);
        board.Fill(Leaf(at(0.08f, 0.40f), at(0.05f, 0.20f), 0.05f, 0.3f), Stripe);
        for (const float up : {-0.19f, -0.14f, -0.09f})
            board.Fill(
                Stroke({{at(0.16f, -0.15f), 0.006f}, {at(0.56f, up - 0.02f), 0.003f}}), 0xFFFBEF);
    }
    board.Fill(Leaf(face + float2(0, 0.39f), face + float2(0, 0.18f), 0.05f, 0.3f), Stripe);
    board.Fill(Rounded({face + float2(-0.08f, -0.05f), face + float2(0.08f, -0.05f),
                   face + float2(0, -0.14f)}),
        0x8C2F2A);
    board.Fill(
        Stroke({{face + float2(0, -0.13f), 0.014f}, {face + float2(0, -0.21f), 0.014f}}), Stripe);
    Foot(board, Stripe, Fur);
    Frame(board, TailSize, 0.02f, 0.03f, Stripe);
}

// ---- The shadow play: gold on wine red, with the mountain that opens each night ----

constexpr uint32_t Wine = 0x5A1020, PaleWine = 0x7E2230, Gilt = 0xE3AE4A;

void Mountain(Board& board, float2 foot, float height) {
    const auto at = [&](float x, float y) { return foot + float2(x, y) * height; };
    const auto outline = [&](float by) {
        return Rounded({at(-0.20f - by, -by), at(-0.20f - by, -by), at(0.20f + by, -by),
            at(0.20f + by, -by), at(0.31f + by, 0.34f), at(0.17f + by, 0.70f), at(0, 1 + 2 * by),
            at(0, 1 + 2 * by), at(-0.17f - by, 0.70f), at(-0.31f - by, 0.34f)});
    };
    board.Fill(outline(0.025f), Gilt);
    board.Fill(outline(0), Wine);
    // The tree of life, over a house with two steps.
    board.Fill(Stroke({{at(0, 0.2f), 0.045f * height}, {at(0, 0.55f), 0.03f * height},
                   {at(0, 0.9f), 0.008f * height}}),
        Gilt);
    for (const float side : {-1.0f, 1.0f}) {
        for (int branch = 0; branch < 4; ++branch) {
            const float up = 0.36f + 0.13f * float(branch), reach = 0.20f - 0.042f * float(branch);
            board.Fill(
                Leaf(at(0, up), at(side * reach, up + 0.09f), 0.06f * height, 0.6f, 0.02f * side),
                Gilt);
            board.Fill(Disc(at(side * reach, up + 0.03f), float2(0.018f * height)), 0xC7402E);
        }
    }
    board.Fill(Rectangle(at(-0.17f, 0.02f), at(0.17f, 0.05f)), Gilt);
    board.Fill(Rectangle(at(-0.12f, 0.05f), at(0.12f, 0.16f)), 0xC7402E);
    board.Fill(Path{at(-0.18f, 0.15f), at(0.18f, 0.15f), at(0, 0.27f)}, Gilt);
}
void WayangCab(Board& board) {
    board.Fill(Rectangle({0, 0}, {CabSize.x, 0.4f}), Ink(PaleWine).In(Parang));
    board.Fill(Rectangle({0, 0.4f}, {CabSize.x, 0.43f}), Gilt);
    board.Fill(Stroke({{Door, 0.47f, 0}, {1.9f, 0.56f, 0.05f}, {CabSize.x, 0.8f, 0.02f}}), Gilt);
}
void WayangSide(Board& board) {
    board.Fill(Rectangle({0, 0.1f}, {SideSize.x, 0.62f}), Ink(PaleWine).In(Parang));
    for (const float height : {0.07f, 0.62f})
        board.Fill(Rectangle({0, height}, {SideSize.x, height + 0.03f}), Gilt);
    Mountain(board, {3.75f, 0.13f}, 0.44f);
    Mountain(board, {0.65f, 0.13f}, 0.44f);
    board.Fill(Rectangle({0, 0.78f}, {SideSize.x, SideSize.y}), Ink(PaleWine).In(Truntum));
}
void WayangTail(Board& board) {
    board.Fill(Rectangle({0, TailFoot}, TailSize), Ink(PaleWine).In(Truntum));
    Mountain(board, {1.05f, 0.42f}, 0.74f);
    for (const float side : {-1.0f, 1.0f}) {  // smoke that the lamp throws
        for (int curl = 0; curl < 3; ++curl) {
            const float x = 1.05f + side * (0.42f + 0.18f * float(curl));
            board.Fill(Leaf({x, 0.44f}, {x + side * 0.06f, 0.98f - 0.14f * float(curl)}, 0.13f,
                           0.4f, 0.07f * side),
                curl % 2 ? 0xC7402E : Gilt);
        }
    }
    Foot(board, 0x3A0812, Gilt);
    Frame(board, TailSize, 0.02f, 0.03f, Gilt);
}

// ---- Night: the moon goes along, over roofs that sleep ----

constexpr uint32_t Dark = 0x0D1733, Lamplight = 0xFFCE74;

void Stars(Board& board, float2 from, float2 to) {
    for (int star = 0; star < 34; ++star) {
        const float2 share = glm::fract(float2(0.618034f, 0.754878f) * float(star + 1));
        const float2 at = from + share * (to - from);
        board.Fill(Disc(at, float2(star % 5 ? 0.008f : 0.016f)), star % 3 ? 0xDDE6FF : 0xFFE9B0);
    }
}
void Roofs(Board& board, float width, float height) {
    board.Fill(Swinging(width, height * 0.55f, height * 0.1f, 1.3f, 0.4f), 0x16244A);
    int house = 0;
    for (float x = 0.05f; x < width; x += 0.42f, ++house) {
        const float wide = house % 3 ? 0.30f : 0.38f, high = height * (house % 2 ? 0.42f : 0.55f);
        board.Fill(Rectangle({x, 0}, {x + wide, high}), Dark);
        board.Fill(Path{{x - 0.04f, high}, {x + wide + 0.04f, high},
                       {x + wide * 0.72f, high * 1.5f}, {x + wide * 0.28f, high * 1.5f}},
            0x0A1129);
        if (house % 4 != 2)
            board.Fill(Rectangle({x + wide * 0.3f, high * 0.45f}, {x + wide * 0.62f, high * 0.82f}),
                Lamplight);
    }
}
void MalamCab(Board& board) {
    Stars(board, {0, 0.6f}, {CabSize.x, 1.7f});
    Roofs(board, CabSize.x, 0.5f);
}
void MalamSide(Board& board) {
    Stars(board, {0, 0.5f}, SideSize);
    Roofs(board, SideSize.x, 0.48f);
}
void MalamTail(Board& board) {
    Stars(board, {0, 0.5f}, TailSize);
    board.Fill(Disc({1.42f, 0.92f}, float2(0.24f)), {0xFFF6D8, 0xF2D58A, {0, 1.1f}, {0, 0.7f}});
    board.Fill(Disc({1.34f, 0.98f}, float2(0.035f)), 0xE9CF90);
    board.Fill(Disc({1.49f, 0.86f}, float2(0.05f)), 0xE6C983);
    board.Fill(Swinging(TailSize.x, 0.62f, 0.05f, 1.2f, 1), 0x1A2C5A);
    board.Fill(Swinging(TailSize.x, 0.50f, 0.03f, 0.8f, 2.6f), 0x12204A);
    for (const float x : {0.30f, 0.72f, 1.62f}) {
        board.Fill(Rectangle({x - 0.11f, 0.36f}, {x + 0.11f, 0.50f}), Dark);
        board.Fill(Path{{x - 0.17f, 0.50f}, {x + 0.17f, 0.50f}, {x, 0.63f}}, 0x0A1129);
        board.Fill(Rectangle({x - 0.035f, 0.39f}, {x + 0.035f, 0.47f}), Lamplight);
    }
    Palm(board, {1.06f, 0.36f}, 0.62f, 0x081026);
    Foot(board, Dark, Lamplight);
    Frame(board, TailSize, 0.02f, 0.025f, 0xC9A65A);
}

// ---- Rice terraces: the village that he drives for ----

void Terraces(Board& board, float width, float height) {
    constexpr uint32_t Greens[] = {0x8DB84A, 0x6FA23C, 0x4F8A36, 0x38722F};
    for (int step = 0; step < 4; ++step) {
        const float up = height * (1 - 0.25f * float(step)), phase = 1.1f * float(step);
        board.Fill(Swinging(width, up + 0.02f, 0.08f * height, 1.7f, phase), 0xE8EFB4);
        board.Fill(Swinging(width, up, 0.08f * height, 1.7f, phase), Greens[step]);
    }
}
void SawahCab(Board& board) {
    Terraces(board, CabSize.x, 0.56f);
}
void SawahSide(Board& board) {
    Terraces(board, SideSize.x, 0.60f);
}
void SawahTail(Board& board) {
    board.Fill(Disc({0.46f, 0.98f}, float2(0.13f)), 0xFFE59A);
    board.Fill(Path{{0.55f, 0.6f}, {1.12f, 1.08f}, {1.2f, 1.05f}, {1.28f, 1.08f}, {1.95f, 0.6f}},
        {0x5A78A8, 0x8FB0C4, {0, 1.1f}, {0, 0.6f}});
    board.Fill(Leaf({1.2f, 1.06f}, {1.62f, 1.2f}, 0.09f, 0.7f, 0.04f), 0xF3F1EA);
    constexpr uint32_t Greens[] = {0x9CC455, 0x7FB044, 0x5E973A, 0x3F7C31};
    for (int step = 0; step < 4; ++step)
        board.Fill(
            Swinging(TailSize.x, 0.68f - 0.08f * float(step), 0.022f, 1.1f, 1.4f * float(step)),
            Greens[step]);
    // A hut on stilts, and who comes home from it.
    board.Fill(Rectangle({0.42f, 0.50f}, {0.70f, 0.63f}), 0x8A5A32);
    board.Fill(Path{{0.34f, 0.62f}, {0.78f, 0.62f}, {0.56f, 0.80f}}, 0xC08A3E);
    board.Fill(Leaf({1.45f, 0.42f}, {1.45f, 0.58f}, 0.06f), palette::Red);
    board.Fill(Path{{1.36f, 0.575f}, {1.54f, 0.575f}, {1.45f, 0.65f}}, 0xE8C56A);
    Palm(board, {1.66f, 0.40f}, 0.54f, 0x1F4A26);
    Foot(board, 0x245A2C, 0xE8EFB4);
    Frame(board, TailSize, 0.02f, 0.03f, 0xF2C230);
}

}  // namespace

std::vector<TruckLivery> FolkLiveries() {
    const Ink night(0x1F3A72, Dark, {0, 0.2f}, {0, 1.5f}),
        sky(0xE9F3F2, 0x7FBBD6, {0, 0.5f}, {0, 1.5f});
    const Ink dusk(0x2B2D33, Soot, {0, 1.2f}, {0, 0.2f});
    return {
        {"truck_batik", 0xF2E6CF, Indigo, 0xF2E6CF, 0xF2E6CF, 0xF2E6CF, BatikCab, BatikSide,
            BatikTail},
        {"truck_elang", Soot, Ember, dusk, dusk, {0x7A1A1C, 0x2B1416, {0, 1.2f}, {0, 0.4f}},
            ElangCab, ElangSide, ElangTail},
        {"truck_mawar", 0xF8E4DF, DarkPetal, 0xF8E4DF, 0xF8E4DF, 0xF3CDD0, MawarCab, MawarSide,
            MawarTail},
        {"truck_macan", Fur, Stripe, Fur, Fur, 0xF3C56A, MacanCab, MacanSide, MacanTail},
        {"truck_wayang", Wine, 0x3A0812, Wine, Wine, Wine, WayangCab, WayangSide, WayangTail},
        {"truck_malam", 0x1A2F60, Dark, night, night, night, MalamCab, MalamSide, MalamTail},
        {"truck_sawah", 0x7FBBD6, 0x245A2C, sky, sky, sky, SawahCab, SawahSide, SawahTail},
    };
}
