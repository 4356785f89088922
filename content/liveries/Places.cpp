#include "content/liveries/Schemes.h"

#include <cmath>

using namespace palette;

namespace {

// The same line with waves on it.
Line Wavy(const Line& line, float height, float length, float phase) {
    std::vector<float2> points;
    for (float x = 0; x <= FlankEnd + 0.1f; x += length / 6)
        points.push_back({x, line(x) + height * std::sin(x / length * 6.2832f + phase)});
    return Line(std::move(points));
}

// Always the same ones, from 0 to 1.
class Dice {
public:
    explicit Dice(uint32_t seed) : state(seed) {}
    float operator()() {
        state = state * 1664525 + 1013904223;
        return (state >> 8) / 16777216.0f;
    }

private:
    uint32_t state;
};

void PaintPalm(Flank& flank, float2 foot, float height, const Ink& ink) {
    const float2 top = foot + float2(0.16f, 1) * height;
    std::vector<Path> parts{Stroke({{foot, 0.055f * height},
        {foot + float2(0.03f, 0.5f) * height, 0.035f * height}, {top, 0.025f * height}})};
    for (int i = 0; i < 8; i++) {
        const float turn = glm::radians(-35.0f + i * 36), reach = 0.40f * height;
        const float2 out = float2(std::cos(turn), 0.75f * std::sin(turn)) * reach;
        parts.push_back(
            Stroke({{top, 0.02f}, {top + out * 0.5f + float2(0, 0.07f * height), 0.075f * height},
                {top + out - float2(0, 0.10f * height), 0}}));
    }
    flank.Fill(parts, ink);
}

}  // namespace

// Rice terraces climb the hill, and water stands between them.
void Sawah(Flank& flank) {
    const Line hill{{0, 0.62f}, {2.0f, 0.66f}, {4.8f, 1.34f}, {8.6f, 1.40f}, {10.6f, 1.62f},
        {12.6f, 2.3f}, {14.4f, 2.9f}};
    const uint32_t greens[] = {0xD9E2AE, 0xBFD486, 0x9BC262, 0x74A94C, 0x4F9144, 0x34783F};
    for (int i = 0; i < 6; i++) {
        const float up = 0.075f * (6 - i), more = 0.24f * (6 - i);
        const Line edge = Wavy(
            Risen(hill, up, more), 0.035f + 0.012f * (6 - i), 2.6f + 0.35f * i, i * 1.7f);
        flank.Fill(Below(Risen(edge, 0.018f, 0.018f)), 0xFBF8E6);
        flank.Fill(Below(edge), greens[i]);
    }
    flank.Fill(Below(hill), {0x1F5B3A, 0x2A6E42, {3, 0}, {13, 0}});
}

// The sun goes down behind palms.
void Senja(Flank& flank) {
    flank.Fill(Disc({12.40f, 1.50f}, float2(0.92f)), {0xFFE9A8, 0xFFC25A, {0, 2.4f}, {0, 0.8f}});
    for (const float3& cloud : {float3{11.7f, 1.95f, 0.10f}, float3{13.0f, 1.72f, 0.08f},
             float3{8.2f, 1.70f, 0.07f}, float3{5.4f, 1.82f, 0.07f}})
        flank.Fill(Stroke({{cloud.x - 1.3f, cloud.y, 0}, {cloud.x, cloud.y + 0.02f, cloud.z},
                       {cloud.x + 1.2f, cloud.y, 0}}),
            0xEE8B3C);
    const Line hill{{0, 0.74f}, {2.2f, 0.85f}, {4.6f, 1.38f}, {8.8f, 1.40f}, {11.2f, 1.0f},
        {12.8f, 1.02f}, {14.4f, 0.9f}};
    flank.Fill(Below(Wavy(Risen(hill, 0.16f), 0.07f, 3.1f, 1)), 0x8E2F47);
    PaintPalm(flank, {12.25f, 0.9f}, 1.05f, 0x3B1230);
    PaintPalm(flank, {12.95f, 0.9f}, 1.45f, 0x3B1230);
    PaintPalm(flank, {13.9f, 0.8f}, 0.95f, 0x3B1230);
    flank.Fill(Below(hill), {0x3B1230, 0x2A0D28, {0, 1.4f}, {0, 0.4f}});
}

// The night coach: moon, stars and thin clouds.
void Malam(Flank& flank) {
    const Ink gold = 0xF2D58A;
    Dice dice(5);
    for (int i = 0; i < 130; i++) {
        const float2 at{14.4f * std::sqrt(dice()), 1.5f + 3.2f * dice()};
        const float size = 0.016f + 0.05f * std::pow(dice(), 5);
        flank.Fill(
            Path{at + float2(0, size * 2), at + float2(size * 0.4f), at + float2(size * 2, 0),
                at + float2(size, -size) * 0.4f, at - float2(0, size * 2), at - float2(size * 0.4f),
                at - float2(size * 2, 0), at + float2(-size, size) * 0.4f},
            {0xF9EBC0, 0.85f});
    }
    std::vector<float3> crescent;
    for (int i = 0; i <= 16; i++) {
        const float t = i / 16.0f, turn = glm::radians(72 + 250 * t);
        crescent.push_back({float2(12.55f, 1.52f) + float2(std::cos(turn), std::sin(turn)) * 0.56f,
            0.34f * std::sin(Pi * t)});
    }
    flank.Fill(Stroke(crescent), gold);
    const Line cloud{{0, 0.74f}, {2.2f, 0.80f}, {4.8f, 1.40f}, {8.8f, 1.44f}, {11.4f, 0.95f},
        {13, 0.85f}, {14.4f, 0.9f}};
    for (int i = 3; i > 0; i--)
        flank.Fill(
            Below(Wavy(Risen(cloud, 0.11f * i, 0.10f * i), 0.07f, 3.4f - 0.4f * i, i * 2.1f)),
            {0x3C77A3, 0.30f});
    flank.Fill(Below(cloud), {0x0D1A36, 0x0A1226, {0, 1.4f}, {0, 0.4f}});
    flank.Fill(Between(cloud, cloud.Raised(0.025f)), gold);
}

// A volcano at dawn, and the ridges before it.
void Kaldera(Flank& flank) {
    const Line cone{{0, 1.0f}, {8, 1.30f}, {10, 1.55f}, {11.3f, 1.95f}, {12.2f, 2.55f},
        {12.72f, 3.15f}, {12.86f, 3.10f}, {13.05f, 3.18f}, {13.6f, 2.45f}, {14.4f, 1.95f}};
    flank.Fill(Stroke({{12.9f, 3.05f, 0.10f}, {12.6f, 3.45f, 0.28f}, {11.6f, 3.75f, 0.40f},
                   {9.5f, 3.85f, 0.45f}, {6, 4.0f, 0}}),
        {0xF2C4B4, 0.55f});
    flank.Fill(Below(cone), {0x8A5C8C, 0xE59A94, {0, 3.1f}, {0, 1.5f}});
    const Line ridges[] = {{{0, 1.05f}, {3, 1.3f}, {5, 1.72f}, {7, 1.62f}, {9, 1.80f}, {11, 1.62f},
                               {12.4f, 1.80f}, {14.4f, 1.5f}},
        {{0, 0.90f}, {2.5f, 1.05f}, {4.6f, 1.52f}, {6.5f, 1.48f}, {8.6f, 1.58f}, {10.8f, 1.35f},
            {13, 1.42f}, {14.4f, 1.25f}},
        {{0, 0.74f}, {2.5f, 0.82f}, {5, 1.38f}, {9, 1.38f}, {11.5f, 1.05f}, {13, 1.1f},
            {14.4f, 0.95f}}};
    const Ink colours[] = {0xB0718F, 0x6C4A80, {0x2A2C58, 0x1E2046, {0, 1.4f}, {0, 0.4f}}};
    for (int i = 0; i < 3; i++)
        flank.Fill(Below(ridges[i]), colours[i]);
}

// The layered clouds of the north coast's batik, piled up towards the tail.
void Mendung(Flank& flank) {
    const uint32_t blues[] = {0xF3EBDD, 0xBCD5E2, 0x7FAECC, 0x467FB0, 0x275A94, 0x15396E};
    const Line sky{{0, 0.46f}, {2.2f, 0.54f}, {4.4f, 1.20f}, {7.4f, 1.22f}, {9.4f, 0.95f},
        {11.4f, 0.90f}, {14.4f, 1.1f}};
    for (int row = 6; row >= 0; row--) {
        for (int i = 0; i < 13; i++) {
            const float x = -0.2f + i * 1.22f + 0.61f * (row % 2),
                        rear = SmoothStep((x - 7.5f) / 5.5f);
            if (row > 2 + 5 * rear) continue;
            const float size = 0.62f * SmoothStep((x - 0.6f) / 3.6f) +
                               0.36f * rear;  // none on the nose
            if (size < 0.15f) continue;
            const float2 at{x, sky(x) + 0.03f + row * (0.17f + 0.27f * rear)};
            for (int ring = 0; ring < 6; ring++) {
                std::vector<Path> lobes;
                for (const float3& lobe :
                    {float3{-0.62f, -0.05f, 0.14f}, float3{-0.36f, 0.06f, 0.20f},
                        float3{0, 0.16f, 0.27f}, float3{0.38f, 0.07f, 0.20f},
                        float3{0.66f, -0.04f, 0.13f}, float3{0, -0.06f, 0.18f}})
                    lobes.push_back(Disc(
                        at + float2(lobe) * size, float2(lobe.z + 0.052f * (5 - ring)) * size));
                flank.Fill(lobes, blues[ring]);
            }
        }
    }
    flank.Fill(Below(sky), {0x15396E, 0x102C58, {0, 1.4f}, {0, 0.4f}});
}

// A big town as the lamps go on.
void Kota(Flank& flank) {
    const auto rows = [&](uint32_t seed, float base, float tall, const Ink& wall, float lit) {
        Dice dice(seed);
        for (float x = -0.2f; x < FlankEnd;) {
            const float width = 0.28f + 0.34f * dice(), rear = SmoothStep((x - 9.5f) / 3);
            const float ground = base * SmoothStep((x - 1.6f) / 3.0f) +
                                 0.40f * (1 - SmoothStep((x - 1.6f) / 3.0f));
            const float top = ground + (0.10f + 0.32f * dice()) * (1 + tall * rear);
            const int kind = static_cast<int>(dice() * 4);
            Path house{{x, 0}, {x, top}, {x + width, top}, {x + width, 0}};
            if (kind == 1) house = {{x, 0}, {x, top}, {x + width, top + 0.16f}, {x + width, 0}};
            if (kind == 2)
                house = {{x, 0}, {x, top}, {x + width * 0.25f, top},
                    {x + width * 0.25f, top + 0.12f}, {x + width * 0.75f, top + 0.12f},
                    {x + width * 0.75f, top}, {x + width, top}, {x + width, 0}};
            flank.Fill(house, wall);
            if (kind == 2)
                flank.Fill({{x + width * 0.47f, top}, {x + width * 0.5f, top + 0.42f},
                               {x + width * 0.53f, top}},
                    wall);
            for (float y = ground - 0.02f; y < top - 0.07f; y += 0.105f) {
                for (float wx = x + 0.05f; wx < x + width - 0.07f; wx += 0.095f) {
                    if (dice() < lit)
                        flank.Fill({{wx, y}, {wx, y + 0.055f}, {wx + 0.045f, y + 0.055f},
                                       {wx + 0.045f, y}},
                            dice() < 0.3f ? 0xFFE9B8 : 0xFFC468);
                }
            }
            x += width + 0.03f;
        }
    };
    rows(3, 1.52f, 4.6f, 0x7E5277, 0);
    rows(11, 1.34f, 3.6f, 0x17224A, 0.55f);
    flank.Fill(Below(Line{{0, 0.39f}, {1.8f, 0.42f}, {4.6f, 1.34f}, {14.4f, 1.34f}}),
        {0x17224A, 0x0E1531, {0, 1.4f}, {0, 0.4f}});
}

// The shadow play: a prince before the lamp.
void Dalang(Flank& flank) {
    for (int i = 0; i < 28; i++)
        flank.Fill(Disc({12.3f, 1.35f}, float2(3.6f, 2.6f) * (1 - i * 0.032f)), {0xF0A24A, 0.036f});
    constexpr float Size = 1.36f;
    const float2 waist{12.36f, 0.86f};
    const auto at = [&](float x, float y) { return waist + float2(x, y) * Size; };
    const auto stroke = [&](const std::vector<float3>& places) {
        return Placed(Stroke(places), waist, float2(Size));
    };
    const auto shape = [&](const std::vector<float2>& points) {
        return Placed(Rounded(points), waist, float2(Size));
    };
    const std::vector<Path> prince{
        // Head and neck: the face slants down to a long nose.
        shape({{0.02f, 0.72f}, {-0.06f, 0.69f}, {-0.27f, 0.53f}, {-0.27f, 0.53f}, {-0.205f, 0.53f},
            {-0.215f, 0.505f}, {-0.175f, 0.50f}, {-0.19f, 0.475f}, {-0.14f, 0.455f},
            {-0.06f, 0.48f}, {-0.045f, 0.40f}, {-0.05f, 0.33f}, {0.05f, 0.33f}, {0.04f, 0.45f},
            {0.10f, 0.56f}, {0.09f, 0.66f}}),
        // Shoulders and a narrow waist.
        shape({{-0.25f, 0.33f}, {-0.05f, 0.37f}, {0.05f, 0.37f}, {0.24f, 0.32f}, {0.20f, 0.24f},
            {0.09f, 0.12f}, {0.07f, 0}, {-0.07f, 0}, {-0.07f, 0.12f}, {-0.19f, 0.25f}}),
        // Hair, rolled up like a crab's claw.
        stroke({{0.05f, 0.56f, 0.09f}, {0.17f, 0.60f, 0.11f}, {0.25f, 0.74f, 0.11f},
            {0.17f, 0.89f, 0.09f}, {0.03f, 0.89f, 0.06f}, {0.01f, 0.81f, 0.03f},
            {0.07f, 0.79f, 0}}),
        stroke({{-0.03f, 0.68f, 0.05f}, {-0.04f, 0.77f, 0.05f}, {-0.10f, 0.83f, 0.03f},
            {-0.15f, 0.80f, 0}}),
        // Arms.
        stroke({{-0.21f, 0.30f, 0.07f}, {-0.33f, 0.16f, 0.05f}, {-0.40f, 0.03f, 0.042f},
            {-0.52f, 0.12f, 0.035f}, {-0.62f, 0.22f, 0.03f}, {-0.68f, 0.22f, 0}}),
        stroke({{0.20f, 0.29f, 0.07f}, {0.30f, 0.14f, 0.05f}, {0.33f, -0.02f, 0.042f},
            {0.24f, -0.14f, 0.035f}, {0.15f, -0.18f, 0}}),
        // The cloth about his hips, which ends in a tail of curls.
        shape({{-0.08f, 0.02f}, {0.09f, 0.02f}, {0.20f, -0.10f}, {0.24f, -0.34f}, {0.24f, -0.34f},
            {-0.20f, -0.34f}, {-0.20f, -0.34f}, {-0.15f, -0.10f}}),
        stroke({{0.08f, -0.02f, 0.07f}, {0.34f, -0.06f, 0.09f}, {0.50f, 0.08f, 0.07f},
            {0.48f, 0.24f, 0.05f}, {0.38f, 0.24f, 0.03f}, {0.39f, 0.16f, 0}}),
        // The rods that move him.
        stroke({{-0.60f, 0.21f, 0.010f}, {-0.42f, -0.4f, 0.012f}}),
    };
    flank.Fill(prince, {0x3A0A12, 0x4A0E1B, at(0, 0.9f), at(0, -0.3f)});
    const std::vector<Path> gilding{
        stroke({{-0.19f, 0.565f, 0.008f}, {-0.12f, 0.575f, 0.016f}, {-0.07f, 0.60f, 0.006f}}),
        stroke({{-0.05f, 0.705f, 0.010f}, {0.01f, 0.66f, 0.022f}, {0.05f, 0.58f, 0.020f},
            {0.02f, 0.52f, 0.006f}}),
        stroke({{0.12f, 0.63f, 0.006f}, {0.20f, 0.74f, 0.016f}, {0.14f, 0.85f, 0.006f}}),
        stroke({{-0.20f, 0.305f, 0.010f}, {-0.08f, 0.27f, 0.022f}, {0.08f, 0.27f, 0.022f},
            {0.19f, 0.295f, 0.010f}}),
        stroke({{-0.10f, 0.215f, 0.006f}, {0, 0.19f, 0.018f}, {0.10f, 0.215f, 0.006f}}),
        stroke({{-0.09f, 0.01f, 0.022f}, {0.09f, 0.01f, 0.022f}}),
        stroke({{-0.02f, -0.03f, 0.010f}, {-0.04f, -0.18f, 0.022f}, {-0.09f, -0.32f, 0.010f}}),
        stroke({{0.06f, -0.03f, 0.010f}, {0.08f, -0.18f, 0.022f}, {0.12f, -0.32f, 0.010f}}),
        stroke({{-0.30f, 0.215f, 0.03f}, {-0.265f, 0.185f, 0.03f}}),
        stroke({{0.275f, 0.215f, 0.03f}, {0.24f, 0.185f, 0.03f}}),
        stroke({{0.20f, -0.035f, 0.006f}, {0.36f, 0, 0.018f}, {0.45f, 0.12f, 0.006f}}),
    };
    flank.Fill(gilding, 0xF6CE7E);
    const Line stage{{0, 0.66f}, {2.2f, 0.72f}, {4.8f, 1.34f}, {8.4f, 1.38f}, {10.0f, 0.95f},
        {11.4f, 0.56f}, {14.4f, 0.50f}};
    flank.Fill(Below(stage.Raised(0.03f)), 0xE6B455);
    flank.Fill(Below(stage), {0x3A0A12, 0x2B070E, {0, 1.4f}, {0, 0.4f}});
}

// The browns of the old court towns.
void Sogan(Flank& flank) {
    const Line lift{{0, 0.62f}, {2, 0.68f}, {4.8f, 1.38f}, {8.6f, 1.42f}, {10.4f, 2.0f},
        {12.2f, 3.4f}, {13.4f, 4.6f}, {14.4f, 5}};
    flank.Fill(Below(Risen(lift, 0.13f, 0.42f)), {0xC98F4A, 0xB5793C, {2, 0}, {13, 0}});
    flank.Fill(Below(Risen(lift, 0.03f, 0.08f)), 0xF2E6CF);
    flank.Fill(Below(lift), {0x4A2617, 0x5E3018, {3, 0}, {14, 0}});
    flank.Fill(Below(lift), Ink::Rising(0xD9B071, {9, 0}, {12, 1}, 0.9f).In(Parang));
}

// Sailing ships leave the harbour.
void Pinisi(Flank& flank) {
    const Line sea{{0, 0.66f}, {2.2f, 0.72f}, {4.6f, 1.34f}, {6.9f, 1.38f}, {7.9f, 0.88f},
        {8.7f, 0.76f}, {11, 0.84f}, {14.4f, 0.75f}};
    const auto ship = [&](float2 at, float size, const Ink& sails, const Ink& hull) {
        const auto place = [&](float x, float y) { return at + float2(x, y) * size; };
        const auto sail = [&](float2 low, float2 corner, float2 top, float belly) {
            const float2 side = (corner + top) / 2.0f + float2(belly, 0),
                         foot = (low + corner) / 2.0f - float2(0, 0.03f);
            const auto p = [&](float2 q) { return place(q.x, q.y); };
            flank.Fill(Rounded({p(low), p(low), p(foot), p(corner), p(corner), p(side), p(top),
                           p(top), p((low + top) / 2.0f + float2(belly * 0.4f, 0))}),
                sails);
        };
        sail({-0.62f, 0.16f}, {-0.20f, 0.20f}, {-0.16f, 0.92f}, 0.05f);
        sail({-0.14f, 0.16f}, {0.30f, 0.18f}, {-0.08f, 1.18f}, 0.10f);
        sail({0.34f, 0.16f}, {0.70f, 0.20f}, {0.38f, 0.95f}, 0.08f);
        flank.Fill(Rounded({place(-0.85f, 0.20f), place(-0.85f, 0.20f), place(-0.4f, 0.10f),
                       place(0.3f, 0.09f), place(0.72f, 0.17f), place(0.72f, 0.17f),
                       place(0.58f, -0.08f), place(-0.42f, -0.08f)}),
            hull);
    };
    flank.Fill(Disc({12.85f, 1.95f}, float2(0.66f)), 0xF2B45A);
    ship({8.45f, 0.78f}, 0.50f, 0xC8704A, 0x7A4A34);
    ship({12.50f, 0.90f}, 1.08f, {0xC24A30, 0x9A3026, {0, 2.0f}, {0, 1}}, 0x5A2C1C);
    flank.Fill(Below(Wavy(sea.Raised(0.05f), 0.03f, 1.1f, 0)), 0x5FA0AE);
    flank.Fill(Below(sea), {0x14476B, 0x0F3454, {0, 1.4f}, {0, 0.4f}});
}

// Stupas on their terrace in the first light.
void Candi(Flank& flank) {
    const auto stupa = [&](float2 at, float size, const Ink& stone) {
        const auto place = [&](float x, float y) { return at + float2(x, y) * size; };
        const Path bell = Rounded(
            {{-0.40f, 0.12f}, {-0.40f, 0.12f}, {-0.37f, 0.34f}, {-0.27f, 0.54f}, {-0.10f, 0.63f},
                {0.10f, 0.63f}, {0.27f, 0.54f}, {0.37f, 0.34f}, {0.40f, 0.12f}, {0.40f, 0.12f}});
        flank.Fill(
            {Placed(bell, at, float2(size)),
                {place(-0.52f, 0), place(-0.52f, 0.07f), place(0.52f, 0.07f), place(0.52f, 0)},
                {place(-0.45f, 0.07f), place(-0.45f, 0.13f), place(0.45f, 0.13f),
                    place(0.45f, 0.07f)},
                {place(-0.10f, 0.62f), place(-0.10f, 0.74f), place(0.10f, 0.74f),
                    place(0.10f, 0.62f)},
                {place(-0.065f, 0.74f), place(-0.015f, 1.08f), place(0.015f, 1.08f),
                    place(0.065f, 0.74f)}},
            stone);
    };
    flank.Fill(Disc({13.0f, 1.9f}, float2(0.80f)), 0xFFF0C0);
    const Line hills{
        {0, 1.0f}, {3, 1.15f}, {5, 1.66f}, {7.5f, 1.58f}, {10, 1.85f}, {12, 1.6f}, {14.4f, 1.8f}};
    flank.Fill(Below(hills), {0xD9875A, 0.6f});
    const Ink stone = 0x5B3038;
    for (int i = 0; i < 9; i++)
        stupa({5.1f + i * 0.62f, 1.36f}, 0.36f, stone);
    stupa({12.45f, 0.98f}, 1.15f, stone);
    stupa({13.6f, 0.98f}, 0.72f, stone);
    const Line terrace{
        {0, 0.74f}, {2.2f, 0.80f}, {4.7f, 1.36f}, {10.4f, 1.36f}, {11.6f, 1.0f}, {14.4f, 0.98f}};
    flank.Fill(Below(terrace), {0x5B3038, 0x3D2028, {0, 1.4f}, {0, 0.4f}});
}
