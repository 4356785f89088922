#include "bus_company/depot/CorvaShedRoof.h"
#include "content/depot/Pieces.h"
#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"

namespace {

constexpr float West = -24.6f, East = 29.2f, Middle = (West + East) / 2, Length = East - West;
constexpr float South = -3.6f, North = 35.4f, Ridge = 15.9f;
constexpr float Eaves = 6.5f, Top = 11;
constexpr int Trusses = 7;
constexpr float TrussesApart = 8.8f, FirstTruss = -24.2f;  // between two buses

float RoofAt(float z) {
    const float span = z < Ridge ? Ridge - South : North - Ridge;
    return Eaves + (Top - Eaves) * (1 - std::abs(z - Ridge) / span);
}

constexpr int Fields = 12;  // of a truss
constexpr uint32_t BeamGrey = 0xC9CED2;

float3 OnTruss(int truss, int field, bool low) {
    constexpr float Tie = Eaves - 0.1f;
    const float z = std::lerp(South, North, float(field) / Fields);
    return {FirstTruss + truss * TrussesApart,
        low ? std::lerp(Tie, RoofAt(z) - 1.1f, 0.55f) : RoofAt(z) - 0.15f, z};
}

void AddTie(Shape& shape, int truss) {
    for (int field = 0; field < Fields; ++field)
        shape.Limb(
            OnTruss(truss, field, true), OnTruss(truss, field + 1, true), 0.08f, 0.08f, 6, 1);
}

}  // namespace

MeshData MakeShedPosts() {
    Shape shape;
    for (int i = 0; i < Trusses; ++i) {
        const float x = FirstTruss + i * TrussesApart;
        for (float z : {South, North}) {
            shape.look = {palette::Navy, 0.4f};
            shape.Box({x, Eaves / 2, z}, {0.32f, Eaves, 0.32f}, 0.03f);
            shape.look = {palette::RoadYellow, 0.6f};
            shape.Box({x, 0.55f, z}, {0.40f, 1.1f, 0.40f}, 0.03f);
        }
    }
    shape.look = {BeamGrey, 0.4f, 0.3f};
    AddTie(shape, 0);  // the company's name hangs on it
    return std::move(shape.mesh);
}

MeshData MakeShedBeams() {
    Shape shape;
    shape.look = {BeamGrey, 0.4f, 0.3f};
    for (int i = 0; i < Trusses; ++i) {
        if (i > 0) AddTie(shape, i);
        for (int field = 0; field < Fields; ++field) {
            shape.Limb(OnTruss(i, field, false), OnTruss(i, field + 1, false), 0.1f, 0.1f, 6, 1);
            shape.Limb(OnTruss(i, field, field % 2), OnTruss(i, field + 1, !(field % 2)), 0.045f,
                0.045f, 5, 1);
        }
    }
    for (int i = 0; i <= 10; ++i) {
        const float z = std::lerp(South, North, i / 10.0f);
        shape.Box({Middle, RoofAt(z) - 0.06f, z}, {Length, 0.14f, 0.1f}, 0.02f);
    }
    shape.look = {palette::TubeLight, 0.4f, 0, 0.9f};
    for (int i = 0; i < Trusses; ++i) {
        for (float z : {4.0f, 16.4f, 28.0f})
            shape.Box(
                {FirstTruss + i * TrussesApart, Eaves - 0.3f, z}, {0.16f, 0.08f, 2.4f}, 0.02f);
    }
    return std::move(shape.mesh);
}

MeshData MakeShedRoof() {
    constexpr int Strips = 18;  // every third one lets light in
    Shape sheets, skylights;
    sheets.look = {0xB9C4C8, 0.45f, 0.2f};
    skylights.look = {0xDDEBEE, 0.25f};
    for (int i = 0; i < Strips; ++i) {
        Shape& shape = i % 3 == 1 ? skylights : sheets;
        const float from = West + i * Length / Strips, to = from + Length / Strips;
        for (float eaves : {South, North}) {
            const float3 a{from, Top, Ridge}, b{to, Top, Ridge}, c{to, Eaves, eaves},
                d{from, Eaves, eaves};
            const float3 up{0, 0.05f, 0};
            const bool north = eaves > Ridge;
            north ? shape.Quad(d + up, c + up, b + up, a + up)
                  : shape.Quad(a + up, b + up, c + up, d + up);
            north ? shape.Quad(a, b, c, d) : shape.Quad(d, c, b, a);
        }
    }
    return WithParts("", {&sheets, &skylights});
}

void PlaceShed(Object& parent) {
    constexpr int SeeThrough = 3000;
    const Ref<Material> solid = Material::Shared("solid", "Solid");
    // Thin bars would make the ground flicker.
    parent.Add("ShedPosts")
        .Add<MeshRenderer>(Mesh::Named("ShedPosts"), solid)
        .SetShadows(false, true);

    auto& renderer = parent.Add("ShedRoof").Add<MeshRenderer>(Mesh::Named("ShedRoof"), solid);
    renderer.SetShadows(false, true);
    // Whoever looks through the roof looks through its beams, too.
    auto& beams = renderer.Owner().Add("ShedBeams").Add<MeshRenderer>(
        Mesh::Named("ShedBeams"), Material::Shared("solid", "ShedRoof"));
    beams.SetShadows(false, true);
    auto& roof = renderer.Owner().Add<CorvaShedRoof>();
    roof.roof = Material::Shared("solid", "ShedRoof");
    roof.sky = Material::Shared("solid", "ShedSkylight");
    roof.roofFade = Material::Shared("letters", "ShedRoof_Fade", SeeThrough);
    roof.skyFade = Material::Shared("letters", "ShedSkylight_Fade", SeeThrough);
    roof.roofFade->Set("_BaseColor", Colour{1, 1, 1, 0.16f});
    roof.skyFade->Set("_BaseColor", Colour{1, 1, 1, 0.05f});
    renderer.SetMaterials({roof.roof, roof.sky});
}
