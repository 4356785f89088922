#include "content/grounds/Wear.h"

#include "content/shapes/Palette.h"
#include "engine/base/Random.h"

namespace {

// One above the other, and all of them below the paint.
constexpr float TracksHeight = 0.004f, CrackHeight = 0.006f, RepairHeight = 0.008f,
                PotholeHeight = 0.01f;
constexpr uint32_t Tar = 0x454443, FreshAsphalt = 0x625F5C, Gravel = 0x8C8272, Mud = 0x4F473C;

uint32_t Point(Shape& shape, float2 place, float height) {
    return shape.Vertex({{place.x, height, place.y}, {0, 1, 0}, place});
}

float2 Heading(float degrees) {
    return {std::sin(glm::radians(degrees)), std::cos(glm::radians(degrees))};
}

// A ribbon that is dark in the middle and fades into `asphalt` at both sides.
void AddSoftRibbon(Shape& shape, float2 from, float2 to, float width, uint32_t asphalt) {
    const float2 along = glm::normalize(to - from), side{along.y, -along.x};
    const uint32_t first = uint32_t(shape.mesh.positions.size());
    for (float2 end : {from, to}) {
        for (float across : {-0.5f, -0.25f, 0.25f, 0.5f}) {
            const bool edge = std::abs(across) == 0.5f;
            shape.look = {edge ? asphalt : Varied(asphalt, -0.12f), 0.82f, 1};
            Point(shape, end + side * (across * width), TracksHeight);
        }
    }
    for (uint32_t i = first; i < first + 3; ++i)
        shape.Face(i, i + 1, i + 5, i + 4);
}

}  // namespace

void AddRepair(Shape& shape, float2 centre, float2 size, float heading) {
    constexpr float Seal = 0.11f;
    const float2 ahead = Heading(heading), side{ahead.y, -ahead.x};
    const auto corner = [&](int i, float more) {
        constexpr float2 Corners[] = {{-1, -1}, {-1, 1}, {1, 1}, {1, -1}};
        const float2 out = Corners[i % 4] * (size / 2.0f + more);
        return centre + side * out.x + ahead * out.y;
    };
    shape.look = {FreshAsphalt, 0.85f, 1};
    const uint32_t first = Point(shape, corner(0, 0), RepairHeight);
    for (int i = 1; i < 4; ++i)
        Point(shape, corner(i, 0), RepairHeight);
    shape.Face(first, first + 1, first + 2, first + 3);

    shape.look = {Tar, 0.7f, 1};
    for (int i = 0; i < 4; ++i) {
        const uint32_t rim = Point(shape, corner(i, 0), RepairHeight);
        Point(shape, corner(i, Seal), RepairHeight);
        Point(shape, corner(i + 1, Seal), RepairHeight);
        Point(shape, corner(i + 1, 0), RepairHeight);
        shape.Face(rim, rim + 1, rim + 2, rim + 3);
    }
}

void AddSealedCrack(Shape& shape, float2 from, float heading, float length, uint32_t seed) {
    constexpr float Width = 0.1f, Step = 1.3f;
    SeededRandom random(seed);
    shape.look = {Tar, 0.7f, 1};
    uint32_t last = 0;
    for (float way = 0; way < length; way += Step) {
        const float2 side = Heading(heading + 90) * (Width / 2);
        const uint32_t left = Point(shape, from - side, CrackHeight);
        Point(shape, from + side, CrackHeight);
        if (way > 0) shape.Face(last, last + 1, left + 1, left);
        last = left;
        heading += random.Float(-18, 18);
        from += Heading(heading) * Step;
    }
}

void AddPothole(Shape& shape, float2 centre, float radius, uint32_t seed) {
    constexpr int Corners = 9;
    SeededRandom random(seed);
    const uint32_t first = uint32_t(shape.mesh.positions.size());
    shape.look = {Mud, 0.6f, 1};
    Point(shape, centre, PotholeHeight);
    for (int i = 0; i < Corners; ++i) {
        const float2 out = Heading(i * 360.0f / Corners) * radius * random.Float(0.75f, 1.2f);
        shape.look = {Mud, 0.6f, 1};
        Point(shape, centre + out * 0.72f, PotholeHeight);
        shape.look = {Varied(Gravel, random.Float(-0.1f, 0.1f)), 0.95f, 1};
        Point(shape, centre + out * 0.76f, PotholeHeight);
        Point(shape, centre + out, PotholeHeight);
    }
    for (uint32_t i = 0; i < Corners; ++i) {
        const uint32_t here = first + 1 + 3 * i, next = first + 1 + 3 * ((i + 1) % Corners);
        shape.Triangle(first, here, next);
        shape.Face(here + 1, here + 2, next + 2, next + 1);
    }
}

void AddTyreTracks(Shape& shape, float2 from, float2 to, uint32_t asphalt) {
    constexpr float Apart = 2.1f, Width = 1.1f,
                    Longest = 3;  // no longer, or the light of lamps shows a step
    const float length = glm::distance(from, to);
    const float2 along = glm::normalize(to - from), side{along.y, -along.x};
    const int parts = std::max(1, int(length / Longest));
    for (float wheel : {-Apart / 2, Apart / 2}) {
        for (int i = 0; i < parts; ++i) {
            const auto at = [&](int part) {
                return from + along * (length * part / parts) + side * wheel;
            };
            AddSoftRibbon(shape, at(i), at(i + 1), Width, asphalt);
        }
    }
}

void AddOil(Shape& shape, float2 centre, float2 reach, uint32_t asphalt) {
    constexpr int Corners = 10;
    shape.look = {Varied(asphalt, -0.28f), 0.85f, 1};
    const uint32_t first = Point(shape, centre, RepairHeight);
    for (int i = 0; i < Corners; ++i) {
        const float2 out = Heading(i * 360.0f / Corners) * reach * (i % 3 ? 1.0f : 0.8f);
        shape.look.colour = Varied(asphalt, -0.18f);
        Point(shape, centre + out * 0.5f, RepairHeight);
        shape.look.colour = asphalt;
        Point(shape, centre + out, RepairHeight);
    }
    for (uint32_t i = 0; i < Corners; ++i) {
        const uint32_t here = first + 1 + 2 * i, next = first + 1 + 2 * ((i + 1) % Corners);
        shape.Triangle(first, here, next);
        shape.Face(here, here + 1, next + 1, next);
    }
}
