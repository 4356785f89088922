#include "content/liveries/Schemes.h"

#include <cmath>

using namespace palette;

namespace {

// The leaf that opens and closes a shadow play, with its tree.
void PaintGunungan(Flank& flank, float2 foot, float height, const Ink& line) {
    constexpr float Thick = 0.020f;
    std::vector<Path> strokes;
    const auto add = [&](std::vector<float3> places) {
        for (float3& place : places)
            place.z *= Thick;
        strokes.push_back(Placed(Stroke(places), foot, float2(height)));
    };
    const auto both = [&](std::vector<float3> places) {
        add(places);
        for (float3& place : places)
            place.x = -place.x;
        add(places);
    };
    // Each half of the outline swells like a flame and ends in a tip.
    both({{0, 1.0f, 0.8f}, {0.07f, 0.88f, 1.6f}, {0.17f, 0.70f, 1.8f}, {0.29f, 0.48f, 1.9f},
        {0.345f, 0.30f, 1.9f}, {0.30f, 0.13f, 1.9f}, {0.22f, 0.02f, 1.8f}, {0, 0.02f, 1.8f}});
    both({{0, 0.90f, 0.4f}, {0.12f, 0.66f, 0.7f}, {0.235f, 0.46f, 0.8f}, {0.285f, 0.30f, 0.8f},
        {0.245f, 0.15f, 0.8f}, {0.18f, 0.075f, 0.7f}, {0, 0.075f, 0.7f}});
    add({{0, 0.08f, 2.2f}, {0, 0.5f, 1.5f}, {0, 0.84f, 0.3f}});
    // Branches that curl upwards, and a gate at the foot.
    for (int i = 0; i < 5; i++) {
        const float y = 0.28f + i * 0.095f, reach = 0.205f - i * 0.033f;
        both({{0, y, 1.2f}, {reach * 0.55f, y + 0.005f, 1.1f}, {reach, y + 0.065f, 0.9f},
            {reach * 0.80f, y + 0.115f, 0.5f}});
    }
    both({{0.10f, 0.08f, 1.2f}, {0.10f, 0.20f, 1.2f}, {0, 0.245f, 1.2f}});
    flank.Fill(strokes, line);
}

}  // namespace

// The classic: a red ribbon rises over the rear wheel to the roof.
void Khatulistiwa(Flank& flank) {
    const Line rise{{0, 0.62f}, {1.6f, 0.66f}, {3.4f, 0.94f}, {5.6f, 1.42f}, {8.0f, 1.66f},
        {10.2f, 2.10f}, {11.8f, 3.05f}, {13.0f, 3.9f}, {14.4f, 4.3f}};
    flank.Fill(Below(Risen(rise, 0.135f, 0.62f)), Gold);
    flank.Fill(Below(Risen(rise, 0.115f, 0.55f)), Cream);
    flank.Fill(Below(Risen(rise, 0.10f, 0.48f)), {0x9E1D2A, 0xD0392F, {1, 0}, {13, 0}});
    flank.Fill(Below(rise), Gold);
    flank.Fill(Below(Risen(rise, -0.03f, -0.01f)), {0x102A52, 0x1D4C86, {5, 0}, {14, 2}});
    flank.Fill(
        Below(Risen(rise, -0.10f)), Ink::Rising(0x2F66A8, {9.0f, 0}, {12, 1}, 0.8f).In(Kawung));
    PaintGunungan(flank, {12.36f, 0.70f}, 1.38f, Gold);
}

// Waves whose crests roll up as on old temple walls.
void Samudra(Flank& flank) {
    const Line swell{{0, 0.86f}, {2.2f, 0.96f}, {4.4f, 1.42f}, {6.6f, 1.36f}, {8.8f, 1.48f},
        {11.0f, 2.2f}, {12.6f, 3.2f}, {14.4f, 3.9f}};
    flank.Fill(Below(Risen(swell, 0.22f, 0.75f)), {0xBFDAD6, 0x9CCBCB, {2, 0}, {13, 0}});
    flank.Fill(Below(Risen(swell, 0.11f, 0.38f)), {0x5FAAB0, 0x3C95A0, {2, 0}, {13, 0}});
    flank.Fill(Below(swell), {0x1F6F83, 0x2388A0, {2, 0}, {13, 0}});
    flank.Fill(Below(Risen(swell, -0.09f, -0.35f)), {0x0F2E57, 0x14487A, {2, 0}, {13, 0}});
    // The last one breaks towards the nose and rolls up.
    const auto breaker = [&](float width, const Ink& ink) {
        std::vector<float3> places;
        for (int i = 0; i <= 24; i++) {
            const float t = i / 24.0f, turn = glm::radians(-38 + 600 * t);
            const float2 way{std::cos(turn), std::sin(turn)};
            places.push_back({float2(12.52f, 1.34f) + way * (1.62f * std::pow(1 - t, 1.5f) + 0.07f),
                width * std::sin(Pi * std::pow(t, 0.7f))});
        }
        flank.Fill(Stroke(places), ink);
    };
    breaker(0.34f, 0x2E8FA6);
    breaker(0.17f, 0xEEF3EA);
}

// Hard edges and honeycomb, with one line in the colour of hot steel.
void Baja(Flank& flank) {
    const Path plate{{0, 0}, {0, 1.00f}, {1.5f, 1.00f}, {3.4f, 0.80f}, {4.9f, 1.45f}, {9.4f, 1.45f},
        {12.2f, 3.9f}, {FlankEnd, 3.9f}, {FlankEnd, 0}};
    flank.Fill(Placed(plate, {0.16f, 0.08f}), {0xF2A23C, 0xE0561E, {2, 0}, {13, 0}});
    flank.Fill(Placed(plate, {0.10f, 0.03f}), 0xDDE0E1);
    flank.Fill(plate, {0x3A4149, 0x23272D, {0, 1.5f}, {0, 0.4f}});
    flank.Fill(plate, Ink::Rising(0x59626C, {9.0f, 0}, {12.5f, 1.5f}, 0.9f).In(Honeycomb));
}

// Lightning between a white sky and a blue one.
void Kilat(Flank& flank) {
    const auto bolt = [](float by) {
        return Path{{0, 0}, {0, 0.80f + by}, {2.3f, 0.98f + by}, {1.95f, 0.74f + by},
            {5.2f, 1.40f + by}, {4.75f, 1.16f + by}, {9.3f, 1.72f + by}, {8.75f, 1.36f + by},
            {12.3f, 2.9f + by * 1.6f}, {11.9f, 2.2f + by * 1.6f}, {FlankEnd, 4.2f + by * 2},
            {FlankEnd, 0}};
    };
    flank.Fill(bolt(0.26f), {0xBFD6EA, 0x8DB8DE, {2, 0}, {13, 0}});
    flank.Fill(bolt(0.13f), {0xFBD84B, 0xF4B223, {2, 0}, {13, 0}});
    flank.Fill(bolt(0), {0x14468E, 0x0E2F66, {3, 0}, {13, 0}});
    for (int i = 0; i < 4; i++) {
        const float x = 10.6f + i * 0.95f;
        flank.Fill({{x, 0}, {x + 0.30f - i * 0.05f, 0}, {x + 1.9f, 2.6f}, {x + 1.6f, 2.6f}},
            Ink::Rising(0x2F7CD0, {10.4f, 0}, {13.4f, 1}, 0.8f));
    }
}

// Stripes as on the buses of a grandfather's youth.
void Kopi(Flank& flank) {
    const Line turn{{0, 0.68f}, {1.0f, 0.70f}, {3.2f, 1.50f}, {9.2f, 1.50f}, {10.6f, 1.72f},
        {12.6f, 3.3f}, {13.4f, 4.0f}, {14.4f, 4.3f}};
    const uint32_t stripes[] = {0xE9B44C, 0xD9772E, 0xA8442A};
    for (int i = 0; i < 3; i++) {
        flank.Fill(Below(Risen(turn, 0.40f - i * 0.13f, 0.62f - i * 0.20f)), stripes[i]);
        flank.Fill(Below(Risen(turn, 0.30f - i * 0.13f, 0.46f - i * 0.20f)), 0xF1E7D3);
    }
    flank.Fill(Below(Risen(turn, -0.04f, -0.05f)), {0x5A3524, 0x43261B, {0, 1.5f}, {0, 0.4f}});
}

// Nothing but two colours in good proportion.
void Setia(Flank& flank) {
    const Line belt{{0, 0.93f}, {1.4f, 1.00f}, {3.2f, 1.52f}, {12.4f, 1.56f}, {14.4f, 1.70f}};
    flank.Fill(Below(belt.Raised(0.12f)), 0xC2283A);
    flank.Fill(Below(belt.Raised(0.06f)), 0xF5F4EF);
    flank.Fill(Below(belt), {0x1B5FA6, 0x154C8A, {0, 1.5f}, {0, 0.4f}});
}

// Fine lines, like rings on a pond.
void Riak(Flank& flank) {
    const Line shore{{0, 0.58f}, {2.0f, 0.68f}, {4.6f, 1.36f}, {8.5f, 1.40f}, {10.8f, 1.9f},
        {12.6f, 3.0f}, {14.4f, 3.6f}};
    for (int i = 9; i > 0; i--) {
        const float by = 0.055f * i, more = 0.15f * i;
        flank.Fill(Below(Risen(shore, by, more)), {0x2FA3A0, 0x1C7F92, {2, 0}, {13, 0}});
        flank.Fill(Below(Risen(shore, by - 0.012f - 0.0022f * (10 - i), more - 0.010f * (10 - i))),
            0xF3F6F2);
    }
    flank.Fill(Below(shore), {0x17757F, 0x0F5670, {3, 0}, {13, 0}});
}

// Ribbons that part towards the tail.
void Pelangi(Flank& flank) {
    const Line first{{0, 0.64f}, {2.0f, 0.70f}, {4.6f, 1.32f}, {8.0f, 1.36f}, {10.2f, 1.30f},
        {12.0f, 1.1f}, {14.4f, 0.8f}};
    const uint32_t ribbons[] = {0xB8402F, 0xD9792F, 0xE6B549, 0x7FA05A, 0x2F7D86};
    for (int i = 0; i < 5; i++) {
        flank.Fill(Below(Risen(first, 0.085f * (5 - i), 0.50f * (5 - i))), ribbons[i]);
        flank.Fill(
            Below(Risen(first, 0.085f * (5 - i) - 0.065f, 0.50f * (5 - i) - 0.30f)), 0xF5EEDD);
    }
    flank.Fill(Below(first), {0x1C3C66, 0x152C4F, {0, 1.4f}, {0, 0.4f}});
}

// Dark and quiet, with copper drawn as fine as hair.
void Tembaga(Flank& flank) {
    const Ink copper{0xB9683C, 0xF0B285, {2, 0}, {13.5f, 2}};
    const Line lift{{0, 0.78f}, {2.2f, 0.88f}, {4.8f, 1.42f}, {8.6f, 1.46f}, {11.0f, 2.1f},
        {12.8f, 3.3f}, {14.4f, 4.0f}};
    flank.Fill(Below(lift), Ink::Rising(0x4A4440, {8.6f, 0}, {12.5f, 1}, 0.9f).In(Kawung));
    for (int i = 0; i < 4; i++) {
        const Line line = Risen(lift, 0.09f * i, 0.16f * i * i * 0.6f);
        flank.Fill(Between(line, Risen(line, 0.034f - 0.007f * i, 0.02f)), copper);
    }
}

// What a new company wears: navy, gold and cream, with the sun over the rear wheel.
void Kelana(Flank& flank) {
    const Line sail{{0, 0.60f}, {1.8f, 0.64f}, {3.8f, 1.10f}, {5.4f, 1.40f}, {8.4f, 1.44f},
        {10.4f, 1.66f}, {12.2f, 2.5f}, {13.4f, 3.4f}, {14.4f, 3.9f}};
    flank.Fill(Below(Risen(sail, 0.36f, 1.50f)), {0xF1E0B8, 0xEBCB84, {2, 0}, {13, 0}});
    flank.Fill(Below(Risen(sail, 0.24f, 0.98f)), {0xEFC46A, 0xE4A93E, {2, 0}, {13, 0}});
    flank.Fill(Below(Risen(sail, 0.12f, 0.46f)), {0xDF9433, 0xC9742A, {2, 0}, {13, 0}});
    flank.Fill(Below(Risen(sail, 0.02f, 0.02f)), Cream);
    flank.Fill(Below(sail), {0x14305C, 0x1B477C, {4, 0}, {14, 2}});
    flank.Fill(
        Below(Risen(sail, -0.08f)), Ink::Rising(0x3A6CA8, {9, 0}, {12, 1}, 0.8f).In(Truntum));
    const float2 sun{12.32f, 1.28f};
    for (int i = 0; i < 24; i++) {
        const float turn = i * 2 * Pi / 24;
        const float2 way{std::cos(turn), std::sin(turn)};
        flank.Fill(Leaf(sun + way * 0.34f, sun + way * (i % 2 ? 0.52f : 0.70f),
                       i % 2 ? 0.035f : 0.055f, 0.3f),
            Gold);
    }
    flank.Fill(Disc(sun, float2(0.27f)), Gold);
}
