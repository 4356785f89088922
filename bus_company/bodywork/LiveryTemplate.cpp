/*
 * Draws a template for painting a livery by projecting the bus's triangles onto the picture
 * through their texture coordinates. Painted surfaces become white, glass and foil are cut out
 * with zero alpha, and what no triangle covers stays grey.
 */
#include "bus_company/bodywork/LiveryTemplate.h"

#include "engine/drawing/MeshRenderer.h"

namespace {

constexpr int Side = 2048;

void FillTriangle(PictureData& picture, const float2 (&corners)[3], uint32_t colour) {
    const auto cross = [](float2 a, float2 b) { return a.x * b.y - a.y * b.x; };
    const auto [a, b, c] = corners;
    const float area = cross(b - a, c - a);
    // A triangle without area covers nothing and would cause a division by zero below.
    if (area == 0) return;
    const float2 low = glm::min(glm::min(a, b), c), high = glm::max(glm::max(a, b), c);
    // Half a pixel more on all sides, or thin lines would stay between neighbours.
    const float slack = -0.7f * std::max(high.x - low.x, high.y - low.y) / std::abs(area);
    for (int y = std::max(0, int(low.y)); y <= std::min(Side - 1, int(high.y)); ++y) {
        for (int x = std::max(0, int(low.x)); x <= std::min(Side - 1, int(high.x)); ++x) {
            const float2 at{float(x) + 0.5f, float(y) + 0.5f};
            // These are the shares of corners a and b; c has the rest. Dividing by the signed area
            // makes them positive inside whichever way round the corners run.
            const float first = cross(b - at, c - at) / area, second = cross(c - at, a - at) / area;
            // For a right triangle with legs of 10 pixels, the doubled area is 100 and the slack
            // -0.07, which reaches 0.7 pixels beyond the legs and about 0.5 beyond the long side.
            if (first >= slack && second >= slack && 1 - first - second >= slack)
                picture.At(x, y) = colour;
        }
    }
}

void FillPart(PictureData& picture, const MeshData& mesh, size_t part, uint32_t colour) {
    // The entries in parts are where one part ends and the next begins. With {30, 90}, part 0 has
    // indices 0 to 29, part 1 has 30 to 89 and part 2 the rest.
    const size_t from = part == 0 ? 0 : mesh.parts[part - 1],
                 to = part < mesh.parts.size() ? mesh.parts[part] : mesh.indices.size();
    for (size_t i = from; i + 2 < to; i += 3) {
        float2 corners[3];
        for (size_t corner = 0; corner < 3; ++corner)
            corners[corner] = mesh.uvs[mesh.indices[i + corner]] * float(Side);
        FillTriangle(picture, corners, colour);
    }
}

}  // namespace

PictureData DrawLiveryTemplate(const Object& bus) {
    constexpr uint32_t NotThere = 0xFF8C8680;
    struct Ink {
        std::string_view shader;
        uint32_t colour;
    };
    PictureData picture = PictureData::Filled(Side, Side, NotThere);
    // The inks go over the whole bus one after the other, so glass and foil win where they overlap
    // paint, whatever the order of the meshes.
    for (const Ink& ink : {Ink{"paint", 0xFFFFFFFF}, Ink{"glass", 0}, Ink{"foil", 0}}) {
        for (const MeshRenderer* part : bus.AllBelow<MeshRenderer>(Find::All)) {
            if (part->Owner().name.starts_with("Body_")) continue;  // the same from afar
            for (size_t slot = 0; slot < part->Materials().size(); ++slot) {
                const Ref<Material> surface = part->Materials()[slot];
                if (surface && surface->Shader() == ink.shader)
                    FillPart(picture, part->GetMesh()->Data(), slot, ink.colour);
            }
        }
    }
    return picture;
}
