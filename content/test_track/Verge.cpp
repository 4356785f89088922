#include "content/test_track/Verge.h"

#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"
#include "content/test_track/Course.h"
#include "engine/base/Random.h"

namespace {

size_t Begins(int part) {
    return Course::Line().size() * size_t(part) / Verge::Parts;
}

void AddTuft(Shape& grass, SeededRandom& random, float3 at) {
    constexpr int Blades = 7;
    constexpr uint32_t Flowers[] = {0xF3EEE2, 0xE8C23C, 0xE9708F};
    const float high = random.Float(0.3f, 0.75f), ripe = random.Float(0, 0.6f);
    const float from = random.Float(0, 2 * Pi);
    const uint32_t colour = Mixed(palette::Lawn, 0xA9A35C, ripe * ripe);
    for (int i = 0; i < Blades; ++i) {
        // The way that the lawn below them faces, so that they share its light.
        constexpr float3 Up{0, 1, 0};
        const float turn = from + 2 * Pi * i / Blades;
        const float3 out{std::cos(turn), 0, std::sin(turn)}, aside{-out.z, 0, out.x};
        const float3 tip = at + out * (high * random.Float(0.25f, 0.7f)) +
                           Up * (high * random.Float(0.7f, 1.1f));
        grass.look = {Varied(colour, -0.24f), 0.9f};
        const uint32_t first = grass.Vertex({at + out * 0.03f - aside * 0.07f, Up});
        grass.Vertex({at + out * 0.03f + aside * 0.07f, Up});
        grass.look = {Varied(colour, random.Float(-0.08f, 0.06f)), 0.9f};
        grass.Vertex({tip, Up});
        grass.Triangle(first, first + 1, first + 2);
        if (i > 0 || random.Int(0, 4)) continue;

        grass.look = {Flowers[random.Int(0, 2)], 0.8f};
        constexpr float Size = 0.08f;
        const uint32_t blossom = grass.Vertex({tip - out * Size, Up});
        grass.Vertex({tip - aside * Size + Up * 0.02f, Up});
        grass.Vertex({tip + out * Size, Up});
        grass.Vertex({tip + aside * Size + Up * 0.02f, Up});
        grass.Face(blossom, blossom + 1, blossom + 2, blossom + 3);
    }
}

}  // namespace

float3 Verge::Middle(int part) {
    return Course::Line()[(Begins(part) + Begins(part + 1)) / 2];
}

MeshData Verge::Make(int part) {
    constexpr float Gravel = 2.1f, Reach = 7;  // from the road's edge
    constexpr float Apart = 0.16f;
    SeededRandom random{uint32_t(part + 1)};
    Shape grass("Verge");
    for (float along = float(Begins(part)); along < float(Begins(part + 1)); along += Apart) {
        const auto at = size_t(along);
        if (at + 4 > Course::VillageFrom && at < Course::VillageTo + 4) continue;
        const float side = random.Int(0, 1) ? 1.0f : -1.0f, share = random.Float(0, 1);
        const float away = Course::HalfWidth(at) + Blend(Gravel, Reach, share * share);
        float3 place = Course::Line()[at] + Course::Right(at) * (side * away) +
                       Course::Ahead(at) * (along - float(at));
        const float2 flat(place.x, place.z);
        // It grows in patches.
        if (Noise(flat / 6.0f) < 0.42f || Course::Bays.Away(flat) < 3) continue;
        if (Course::Rice.Away(flat) < 1) continue;
        place.y = Course::LandHeight(flat) - 0.04f;
        AddTuft(grass, random, place - Middle(part));
    }
    return std::move(grass.mesh);
}
