#include "content/liveries/Schemes.h"

#include <cmath>

using namespace palette;

namespace {

float2 Towards(float degrees) {
    return {std::cos(glm::radians(degrees)), std::sin(glm::radians(degrees))};
}

// A small bird in flight, seen from the side.
void PaintBird(Flank& flank, float2 at, float size, const Ink& ink) {
    const auto place = [&](float x, float y) { return at + float2(x, y) * size; };
    flank.Fill({Leaf(place(-0.5f, -0.02f), place(0.45f, 0.02f), 0.26f * size, 0.35f, -0.05f),
                   Leaf(place(0.25f, 0), place(0.80f, 0.10f), 0.13f * size, 0.8f),
                   Leaf(place(-0.12f, 0.05f), place(0.42f, 0.72f), 0.24f * size, 0.35f, 0.14f),
                   Leaf(place(-0.18f, 0.05f), place(0.02f, 0.66f), 0.20f * size, 0.35f, 0.14f)},
        ink);
}

}  // namespace

// Canaries rise from a yellow field.
void Kenari(Flank& flank) {
    const Line field{{0, 0.88f}, {1.6f, 0.94f}, {3.2f, 1.36f}, {6, 1.58f}, {9.4f, 1.54f},
        {11.4f, 1.9f}, {13, 2.9f}, {14.4f, 3.7f}};
    flank.Fill(Below(Risen(field, 0.20f, 0.60f)), {0xF3A93B, 0xE8862C, {2, 0}, {13, 0}});
    flank.Fill(Below(Risen(field, 0.12f, 0.34f)), 0xFBF3DE);
    flank.Fill(Below(field), {0xF9CE3F, 0xF4B52E, {2, 0}, {14, 0}});
    flank.Fill(Below(Line{{0, 0.58f}, {4, 0.52f}, {9, 0.52f}, {14.4f, 0.66f}}), 0xE8862C);
    struct Bird {
        float2 at;
        float size;
    };
    for (const Bird& bird :
        {Bird{{8.35f, 0.95f}, 0.70f}, {{12.25f, 1.15f}, 0.84f}, {{13.05f, 1.95f}, 0.60f}})
        PaintBird(flank, bird.at, bird.size, 0xFBF3DE);
}

// Jasmine on a garden wall.
void Melati(Flank& flank) {
    const Line leaf{{0, 0.60f}, {2.5f, 0.66f}, {5.0f, 1.36f}, {8.5f, 1.42f}, {10.8f, 1.80f},
        {12.5f, 2.6f}, {14.4f, 3.6f}};
    flank.Fill(Below(Risen(leaf, 0.14f, 0.62f)), {0xD5E0C6, 0xB5CDA4, {2, 0}, {13, 0}});
    flank.Fill(Below(leaf), {0x1C5B46, 0x2A7A58, {3, 0}, {14, 2}});
    const float3 flowers[] = {{12.28f, 1.62f, 0.46f}, {13.00f, 1.02f, 0.38f},
        {13.30f, 2.10f, 0.40f}, {12.16f, 0.76f, 0.27f}, {14.05f, 1.55f, 0.32f}};
    for (const float3& at : flowers) {
        for (float turn : {20.0f, 150.0f, 265.0f}) {
            const float2 root(at), tip = root + Towards(turn + at.x * 90) * at.z * 1.75f;
            flank.Fill(Leaf(root, tip, at.z * 0.6f, 0.5f, 0.1f), {0x4F9A63, 0x7DBB78, root, tip});
        }
    }
    for (const float3& at : flowers) {
        const float2 centre(at);
        std::vector<Path> petals;
        for (int i = 0; i < 6; i++)
            petals.push_back(
                Leaf(centre, centre + Towards(at.x * 50 + i * 60) * at.z, at.z * 0.6f, 0.62f));
        flank.Fill(petals, {0xFFFDF4, 0xDFE6CE, centre + at.z, centre});
        flank.Fill(Disc(centre, float2(at.z * 0.16f)), 0xE9C24A);
    }
}

// A ruby, cut into facets that each have a light of their own.
void Delima(Flank& flank) {
    const Line edge{{0, 1.00f}, {1.6f, 1.05f}, {3.6f, 1.30f}, {5.5f, 1.46f}, {9.4f, 1.56f},
        {11.4f, 2.7f}, {12.6f, 3.9f}, {14.4f, 4.6f}};
    flank.Fill(Below(Risen(edge, 0.07f, 0.10f)), Gold);
    flank.Fill(Below(Risen(edge, 0.045f, 0.075f)), 0xF4EDE3);
    flank.Fill(Below(edge), 0x8C1730);
    const auto corner = [](int column, int row) {
        const float stray = std::sin(column * 12.9f + row * 78.2f) * 0.5f;
        return float2(
            8.6f + column * 0.62f + (row % 2) * 0.31f + stray * 0.24f, row * 0.52f + stray * 0.30f);
    };
    for (int row = 0; row < 9; row++) {
        for (int column = 0; column < 11; column++) {
            const float2 a = corner(column, row), b = corner(column + 1, row),
                         c = corner(column, row + 1), d = corner(column + 1, row + 1);
            for (const Path& facet : {Path{a, b, c}, Path{b, d, c}}) {
                const float2 middle = (facet[0] + facet[1] + facet[2]) / 3.0f;
                if (middle.y > edge(middle.x) - 0.16f) continue;
                const float light = 0.5f + 0.5f * std::sin(middle.x * 7.3f + middle.y * 11.7f);
                flank.Fill(
                    facet, {Mixed(0x6E0F26, 0xE2566A, light), Clamp01((middle.x - 8.8f) / 3)});
            }
        }
    }
}

// The great bird of the old tales: one wing from the front wheel to the tail.
void Jatayu(Flank& flank) {
    flank.Fill(Below(Line{{0, 0.3f}, {9.5f, 1.0f}, {11.6f, 2.3f}, {13.0f, 3.75f}, {14.4f, 4.3f}}),
        0x8E1420);
    for (int i = 8; i >= 0; i--) {
        const float t = i / 8.0f, width = 0.50f + 0.16f * t, bend = -0.05f - 0.05f * t;
        const float2 root{5.0f + t * 4.2f, 1.50f + t * 0.25f},
            tip{13.9f + 0.4f * std::sin(t * 4), 0.62f + t * 3.5f};
        flank.Fill(Leaf(root, tip, width, 0.66f, bend), 0x8E1420);
        flank.Fill(Leaf(root, Blend(root, tip, 0.965f), width * 0.8f, 0.66f, bend),
            {0xF6E7C4, 0xE9A93C, {7, 0}, {13.8f, 0}});
    }
    const Line arm{
        {0, 0.95f}, {2, 1.0f}, {4.2f, 1.44f}, {7, 1.58f}, {10, 1.5f}, {12, 0.85f}, {14.4f, 0.52f}};
    flank.Fill(Below(arm.Raised(0.045f)), 0xE9A93C);
    flank.Fill(Below(arm), {0xA81C28, 0x8E1420, {2, 0}, {13, 0}});
}

// A peacock spreads his tail.
void Merak(Flank& flank) {
    const Line skirt{
        {0, 0.80f}, {2.2f, 0.86f}, {4.8f, 1.42f}, {8.8f, 1.46f}, {11, 1.0f}, {14.4f, 0.7f}};
    const float2 heart{8.6f, 0.2f};
    for (int ring = 3; ring >= 0; ring--) {
        const int count = 8;
        for (int i = 0; i < count; i++) {
            const float turn = 4 + (i + 0.5f * (ring % 2)) * 7.2f;
            const float2 way = Towards(turn), tip = heart + way * (3.35f + ring * 0.82f);
            flank.Fill(Leaf(heart + way * 1.5f, tip + way * 0.32f, 0.62f, 0.84f),
                {0x0B5A55, 0x3BA77C, heart + way * 2.2f, tip});
            flank.Fill(Stroke({{heart + way * 1.8f, 0.010f}, {tip, 0.024f}}), 0xD9BE62);
            flank.Fill(Disc(tip, {0.26f, 0.215f}, turn), 0xE2BF55);
            flank.Fill(Disc(tip, {0.215f, 0.175f}, turn), 0x2C9A74);
            flank.Fill(Disc(tip + way * 0.03f, {0.155f, 0.13f}, turn), 0x45C6C4);
            flank.Fill(Disc(tip + way * 0.045f, {0.095f, 0.088f}, turn), 0x162A63);
        }
    }
    flank.Fill(Below(skirt.Raised(0.035f)), 0xE2BF55);
    flank.Fill(Below(skirt), {0x0A3550, 0x0C4A5E, {2, 0}, {13, 0}});
}

// A horse whose mane becomes the wind.
void Turangga(Flank& flank) {
    constexpr float Size = 0.98f;  // the lowest windows of all begin over its ears
    const float2 foot{8.62f, 0.38f};
    const auto at = [&](float x, float y) { return foot + float2(x, y) * Size; };
    const uint32_t manes[] = {0x7E3B1E, 0xB5682F, 0xD9A35A, 0x5A2A1A, 0xE9C88A};
    for (int i = 0; i < 40; i++) {
        const float t = std::fmod(i * 0.618f, 1.0f), stray = std::sin(i * 2.3f);
        const float2 root = at(0.04f + 0.44f * t, 0.94f - 0.88f * t);
        flank.Fill(Stroke({{root, 0.07f}, {root + float2(0.7f, 0.16f + 0.07f * stray), 0.12f},
                       {11.0f, 1.90f - 1.42f * t + 0.10f * stray, 0.15f},
                       {12.8f, 2.75f - 2.2f * t - 0.14f * stray, 0.13f},
                       {14.2f + 0.5f * stray, 3.9f - 3.4f * t, 0}}),
            manes[i % 5]);
    }
    const Line back{{0, 1.02f}, {1.5f, 0.98f}, {3.4f, 0.70f}, {6, 0.54f}, {7.4f, 0.44f},
        {8.2f, 0.30f}, {14.4f, 0.30f}};
    flank.Fill(Below(back.Raised(0.03f)), 0xD9A35A);
    flank.Fill(Below(back), {0x5A2A1A, 0x3E1B14, {3, 0}, {12, 0}});
    const Path head = Rounded({{0.03f, 1.02f}, {0.03f, 1.02f}, {-0.06f, 0.89f}, {-0.15f, 0.83f},
        {-0.29f, 0.62f}, {-0.43f, 0.40f}, {-0.50f, 0.31f}, {-0.515f, 0.24f}, {-0.48f, 0.185f},
        {-0.445f, 0.185f}, {-0.42f, 0.145f}, {-0.365f, 0.155f}, {-0.29f, 0.27f}, {-0.19f, 0.32f},
        {-0.09f, 0.35f}, {-0.05f, 0.30f}, {-0.09f, 0.10f}, {-0.20f, -0.12f}, {-0.34f, -0.30f},
        {-0.34f, -0.30f}, {0.70f, -0.30f}, {0.70f, -0.30f}, {0.50f, 0.10f}, {0.38f, 0.45f},
        {0.22f, 0.75f}, {0.09f, 0.88f}});
    flank.Fill(
        Placed(head, foot, float2(Size)), {0x6B3018, 0x3E1B14, at(-0.3f, 0.9f), at(0.3f, 0)});
    flank.Fill(Rounded({at(-0.19f, 0.66f), at(-0.19f, 0.66f), at(-0.15f, 0.69f),
                   at(-0.105f, 0.665f), at(-0.105f, 0.665f), at(-0.15f, 0.645f)}),
        0xF1E6D2);
    flank.Fill(Disc(at(-0.455f, 0.285f), float2(0.018f, 0.028f) * Size, -30), 0x2A110C);
    flank.Fill(Stroke({{at(-0.08f, 0.36f), 0.012f}, {at(-0.02f, 0.48f), 0.022f},
                   {at(-0.03f, 0.62f), 0.012f}}),
        0x2A110C);
}

// The bird of paradise, and the golden rain behind it.
void Cendrawasih(Flank& flank) {
    for (int i = 0; i < 30; i++) {
        const float t = std::fmod(i * 0.618f, 1.0f), spread = t * 3.5f;
        flank.Fill(Stroke({{8.55f, 1.10f, 0.04f}, {9.9f, 1.30f + t * 0.30f, 0.09f},
                       {12.0f, 1.05f + spread * 0.58f, 0.15f},
                       {14.35f - 0.8f * std::abs(t - 0.4f), 0.45f + spread, 0.01f}}),
            {i % 3 ? 0xF4C752u : 0xFBF0D2u, i % 2 ? 0xE98A2Eu : 0xF9E6AEu, {9, 0}, {14, 0}});
    }
    // It looks towards the nose.
    const auto at = [](float x, float y) { return float2(7.86f + x, 1.14f + y); };
    flank.Fill(Leaf(at(-0.02f, 0.02f), at(1.45f, -0.02f), 0.30f, 0.3f, -0.06f), 0x7A3A1C);
    flank.Fill(Disc(at(0.10f, 0.02f), {0.15f, 0.115f}), 0xF6D257);
    flank.Fill(Leaf(at(0.12f, -0.04f), at(0.42f, -0.11f), 0.13f), 0x2FA07C);
    flank.Fill(Leaf(at(0.03f, 0.015f), at(-0.20f, 0), 0.05f, 0.2f), 0xBFD3D8);
    flank.Fill(Disc(at(0.07f, 0.05f), float2(0.018f)), 0x1A130E);
    const Line moss{{0, 0.62f}, {3, 0.56f}, {14.4f, 0.50f}};
    flank.Fill(Below(moss.Raised(0.03f)), 0xE2BF55);
    flank.Fill(Below(moss), 0x0A2C22);
}

// A tiger's coat.
void Loreng(Flank& flank) {
    flank.Fill(Below(Line{{0, 0.80f}, {3, 0.62f}, {9, 0.60f}, {14.4f, 0.74f}}), 0xFBEFD8);
    const Ink black = 0x2A1710;
    // Each stripe hangs from the back, and every other one is split like a reed.
    for (int i = 0; i < 15; i++) {
        const float x = 3.2f + i * 0.78f, near = SmoothStep((x - 6.5f) / 5),
                    stray = std::sin(i * 2.4f);
        const float low = std::lerp(3.35f, 1.0f, near) + 0.22f * stray, high = 4.95f,
                    width = std::lerp(0.16f, 0.30f, near);
        const auto at = [&](float t, float aside) {
            return float2(
                x + 0.5f * (1 - t) + 0.16f * std::sin(t * 5 + i) + aside, std::lerp(high, low, t));
        };
        flank.Fill(Stroke({{at(0, 0), 0.06f}, {at(0.25f, 0), width}, {at(0.55f, 0), width * 0.85f},
                       {at(0.82f, 0), width * 0.5f}, {at(1, -0.06f), 0}}),
            black);
        if (i % 2)
            flank.Fill(Stroke({{at(0.22f, 0.05f), width * 0.6f}, {at(0.45f, 0.26f), width * 0.55f},
                           {at(0.72f, 0.30f), 0}}),
                black);
        if (x > 10.6f)
            flank.Fill(Stroke({{x + 0.42f, 0.30f, 0.20f}, {x + 0.46f, 0.62f, 0.15f},
                           {x + 0.30f, 1.0f + 0.1f * stray, 0}}),
                black);
    }
}

// Hibiscus over the fence.
void Kembang(Flank& flank) {
    const Line hill{{0, 0.66f}, {2.2f, 0.72f}, {4.8f, 1.36f}, {8.6f, 1.42f}, {11, 1.8f},
        {12.8f, 2.8f}, {14.4f, 3.6f}};
    flank.Fill(Below(Risen(hill, 0.10f, 0.40f)), {0xF6B7BC, 0xEE8FA4, {2, 0}, {13, 0}});
    flank.Fill(Below(hill), {0x8E1F57, 0xB02C66, {3, 0}, {14, 0}});
    const float3 flowers[] = {
        {13.55f, 2.30f, 0.62f}, {13.60f, 0.92f, 0.50f}, {12.36f, 1.36f, 0.68f}};
    for (const float3& at : flowers) {
        const float2 centre(at);
        for (float turn : {35.0f, 160.0f, 285.0f}) {
            const float2 tip = centre + Towards(turn + at.x * 60) * at.z * 1.5f;
            flank.Fill(
                Leaf(centre, tip, at.z * 0.55f, 0.45f, 0.08f), {0x1F6B4A, 0x4F9A63, centre, tip});
        }
        for (int i = 0; i < 5; i++) {
            const float turn = at.x * 40 + i * 72;
            const float2 tip = centre + Towards(turn) * at.z;
            flank.Fill(Leaf(centre, tip, at.z * 0.95f, 0.66f), 0xFCE3DF);
            flank.Fill(Leaf(centre, tip - Towards(turn) * 0.03f, at.z * 0.86f, 0.66f),
                {0xC2305F, 0xF9A9B4, centre, tip});
        }
        flank.Fill(
            Stroke({{centre, 0.03f}, {centre + Towards(60) * at.z * 0.75f, 0.035f}}), 0xF9D25E);
        flank.Fill(Disc(centre + Towards(60) * at.z * 0.78f, float2(0.05f)), 0xF9D25E);
    }
}

// Flames lick back from the nose and from the rear wheel.
void Bara(Flank& flank) {
    struct Tongue {
        float2 from;
        float length, lift, width;
    };
    const Tongue tongues[] = {{{0, 0.62f}, 5.2f, -0.06f, 0.46f}, {{0, 0.76f}, 4.6f, 0.61f, 0.42f},
        {{0, 0.80f}, 7.8f, 0.81f, 0.40f}, {{0, 0.84f}, 5.6f, 1.07f, 0.34f},
        {{2.5f, 1.30f}, 7.6f, 0.42f, 0.22f}, {{0, 0.48f}, 8.6f, -0.02f, 0.30f},
        {{10.4f, 0.20f}, 4.1f, 0.45f, 0.50f}, {{10.3f, 0.20f}, 3.8f, 1.15f, 0.52f},
        {{10.1f, 0.15f}, 4.0f, 2.0f, 0.50f}, {{9.9f, 0.10f}, 4.1f, 3.0f, 0.44f}};
    struct Layer {
        float width, length;
        Ink ink;
    };
    const Layer layers[] = {{1.25f, 1, {0xB3201C, 0x7E1418, {0, 0}, {8, 0}}},
        {0.85f, 0.90f, {0xF07A24, 0xD9481E, {0, 0}, {8, 0}}},
        {0.45f, 0.74f, {0xFCE08A, 0xF6B02E, {0, 0}, {7, 0}}}};
    for (const Layer& layer : layers) {
        std::vector<Path> paths;
        for (const Tongue& each : tongues) {
            // The inner flames follow the outer ones, but end sooner.
            const auto at = [&](float t, float width) {
                const float along = t * layer.length;
                return float3(
                    each.from + float2(along * each.length, each.lift * SmoothStep(along)),
                    each.width * layer.width * width);
            };
            paths.push_back(Stroke(
                {at(-0.1f, 0.9f), at(0.18f, 1), at(0.42f, 0.78f), at(0.70f, 0.42f), at(1, 0)}));
        }
        flank.Fill(paths, layer.ink);
    }
}
