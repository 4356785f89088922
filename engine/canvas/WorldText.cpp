/*
 * Turns laid-out letters into a mesh of quads around its object. Each change of words, box or
 * format runs Lay, which builds a new mesh, while colour and shine only touch the material.
 * Layouts count in units of a tenth of a metre, so the box is converted on the way in and the
 * letters on the way out.
 */
#include "engine/canvas/WorldText.h"

#include "engine/canvas/text/LetterPage.h"

namespace {

constexpr float MetresPerUnit = 0.1f;

MeshData QuadsFor(const TextLayout& layout, float2 box) {
    MeshData mesh;
    for (const TextLayout::Glyph& glyph : layout.glyphs) {
        const auto first = static_cast<uint32_t>(mesh.positions.size());
        for (float2 corner : {float2(0, 0), float2(0, 1), float2(1, 1), float2(1, 0)}) {
            const float2 place = glyph.place.At(corner) * MetresPerUnit;
            // Glyphs are placed from the box's upper left corner, which lies at (-1, 0.25) for a
            // box of 2 by 0.5 metres.
            mesh.positions.push_back({place.x - box.x / 2, place.y + box.y / 2, 0});
            mesh.normals.push_back({0, 0, -1});
            mesh.uvs.push_back(glm::mix(float2(glyph.uv), float2(glyph.uv.z, glyph.uv.w), corner));
        }
        for (uint32_t i : {0, 1, 2, 0, 2, 3})
            mesh.indices.push_back(first + i);
    }
    return mesh;
}

}  // namespace

WorldText::~WorldText() {
    if (mesh) mesh->Destroy();
    if (material) material->Destroy();
}

void WorldText::OnCreate() {
    renderer = Owner().Add<MeshRenderer>(nullptr, material);
    renderer->SetShadows(false, false);
    Lay();
}

void WorldText::Set(std::string value) {
    words = std::move(value);
    Lay();
}

void WorldText::SetBox(float2 metres) {
    box = metres;
    Lay();
}

void WorldText::SetFormat(TextFormat value) {
    format = std::move(value);
    // QuadsFor passes on no glyph colours, so those from tags would be lost.
    format.tags = false;
    Lay();
}

void WorldText::SetColour(Colour value) {
    material->Set("_BaseColor", value);
}

void WorldText::Shine(float power) {
    material->Set("_EmissionColor", Colour{power, power, power});
}

float2 WorldText::DrawnSize() const {
    return layout.size * MetresPerUnit;
}

void WorldText::Lay() {
    layout = LayWorldText(words, format, box / MetresPerUnit);
    // Before OnCreate there is only a layout; OnCreate calls Lay again.
    if (!renderer) return;

    if (mesh) mesh->Destroy();
    mesh = Mesh::Make(QuadsFor(layout, box));
    renderer->SetMesh(mesh);
    // A new layout may stand on another letter page.
    material->Set("_BaseMap", layout.Letters());
}
