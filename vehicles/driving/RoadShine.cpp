#include "vehicles/driving/RoadShine.h"

#include "engine/drawing/OwnMesh.h"
#include "engine/drawing/Quality.h"
#include "engine/physics/Physics.h"
#include "places/Layers.h"
#include "places/light/CarWashLighting.h"

namespace {

constexpr int Columns = 8, Rows = 10;
constexpr float From = 3, To = 75;     // metres ahead
constexpr float FullLumens = 810'000;  // more is brighter
constexpr float MostStep = 1;          // that the sheet passes over instead of following it

struct Ground {
    float3 place, normal;

    // Were it to go on from here as it lies. A bank ends soon, so it counts as level.
    float HeightAt(float3 there) const {
        constexpr float Bank = 0.97f;
        if (normal.y < Bank) return place.y;
        const float3 way = there - place;
        return place.y - (normal.x * way.x + normal.z * way.z) / normal.y;
    }
};

// Far away the rows lie farther apart.
float Ahead(int row) {
    const float share = float(row) / Rows;
    return From + (To - From) * share * share;
}

float Aside(int column, float ahead) {
    const float half = 2.2f + 0.38f * ahead;
    return (float(column) / Columns * 2 - 1) * half;
}

uint32_t Shine(int column, int row) {
    const float across = 1 - std::abs(float(column) / Columns * 2 - 1), along = float(row) / Rows;
    const float light = SmoothStep(across * 1.3f) * SmoothStep(along * 4) * (1 - along);
    return 0xFF000000 | uint32_t(255 * light) * 0x010101;
}

}  // namespace

void RoadShine::OnCreate() {
    shape.name = "Road shine " + std::to_string(Id());
    for (int row = 0; row <= Rows; ++row) {
        for (int column = 0; column <= Columns; ++column) {
            shape.positions.emplace_back(0);
            shape.normals.emplace_back(0, 1, 0);
            shape.uvs.emplace_back(0.5f);
            shape.colours.push_back(Shine(column, row));
            if (row == Rows || column == Columns) continue;
            const uint32_t here = uint32_t(row * (Columns + 1) + column), next = here + Columns + 1;
            for (const uint32_t corner : {here, next, here + 1, here + 1, next, next + 1})
                shape.indices.push_back(corner);
        }
    }
    Object& object = GetScene().Add("RoadShine");
    sheet = object.Add<MeshRenderer>(
        MakeOwnMesh(object, shape), Material::Shared("additive", "Lamp glow"));
    sheet->SetShadows(false, false);
    sheet->SetVisible(false);
}

void RoadShine::OnLate(float) {
    const bool shines = CarWashLighting::Night && light && light->Enabled();
    sheet->SetVisible(shines);
    if (shines) Lay();
}

void RoadShine::Lay() {
    constexpr float Above = 5, Reach = 20;
    const Object& lamp = light->Owner();
    const float3 place = lamp.Position();
    const float3 ahead = Unit(lamp.Forward() * float3(1, 0, 1)), right(ahead.z, 0, -ahead.x);
    Ground found[Rows + 1][Columns + 1];
    float ground = -height;  // below the lamp
    for (int row = 0; row <= Rows; ++row) {
        const float away = Ahead(row);
        for (int column = 0; column <= Columns; ++column) {
            const float3 at = ahead * away + right * Aside(column, away);
            const auto below = Physics::Ray(place + at + float3(0, Above, 0), {0, -1, 0}, Reach,
                {.layers = MaskOf(int(Layers::Terrain)), .triggers = false});
            if (below) ground = below->point.y - place.y;
            found[row][column] = {{at.x, ground, at.z}, below ? below->normal : float3(0, 1, 0)};
        }
    }
    // Beside a road the ground falls away. Were the sheet to sink there at once, the road's edge
    // would stick out of it and stay dark. So it goes on as its neighbours do.
    for (int row = 0; row <= Rows; ++row) {
        for (int column = 0; column <= Columns; ++column) {
            const float3 here = found[row][column].place;
            float top = here.y;
            for (int r = std::max(row - 1, 0); r <= std::min(row + 1, Rows); ++r) {
                for (int c = std::max(column - 1, 0); c <= std::min(column + 1, Columns); ++c)
                    top = std::max(top, found[r][c].HeightAt(here));
            }
            shape.positions[size_t(row * (Columns + 1) + column)] = {
                here.x, std::min(top, here.y + MostStep) + 0.12f + 0.002f * Ahead(row), here.z};
        }
    }
    const float share = Quality::Now().plain ? 1 : 0.5f;  // beside that of a spot light
    const float bright = share * std::sqrt(light->intensity / FullLumens);
    const Colour& colour = light->colour;
    sheet->Override(
        "_BaseColor", float4(colour.r * bright, colour.g * bright, colour.b * bright, 1));
    sheet->GetMesh()->SetData(shape);
    sheet->Owner().SetPosition(place);
}
