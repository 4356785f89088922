/*
 * Draws the map of a vehicle's livery by filling the triangles of its meshes where their texture
 * coordinates lie. DrawLiveryTemplate goes through the shaders in turn and hands each matching
 * material slot to FillPart, which leaves out stretched triangles and sends the others to
 * FillTriangle, or to FillPoint as well if they are a single point. They all write into one
 * picture, so what comes later covers what was there.
 */
#include "vehicles/parts/LiveryTemplate.h"

#include "engine/drawing/MeshRenderer.h"

namespace {

constexpr int Side = 2048;
// Also the sign that a pixel is still free, which FillPoint goes by, so no ink may have this
// value.
constexpr uint32_t NotThere = 0xFF8C8680;

// Whatever has no art of its own takes the colour of one point. It gets room to be painted.
void FillPoint(PictureData& picture, float2 point, uint32_t colour) {
    constexpr int Room = 48;
    const int2 middle(point), low = glm::max(middle - Room, 0), high = glm::min(middle + Room, Side - 1);
    for (int y = low.y; y <= high.y; ++y) {
        for (int x = low.x; x <= high.x; ++x) {
            // Only free pixels are taken, so the square round a point never covers art drawn
            // before it.
            if (picture.At(x, y) == NotThere) picture.At(x, y) = colour;
        }
    }
}

void FillTriangle(PictureData& picture, const float2 (&corners)[3], uint32_t colour) {
    const auto cross = [](float2 a, float2 b) { return a.x * b.y - a.y * b.x; };
    const auto [a, b, c] = corners;
    // Twice the area, with a sign. Dividing by it makes the weights inside positive whichever way
    // the corners run.
    const float area = cross(b - a, c - a);
    // Points and lines have no weights to divide out; FillPart sees to the points.
    if (area == 0) return;
    const float2 low = glm::min(glm::min(a, b), c), high = glm::max(glm::max(a, b), c);
    // Half a pixel more on all sides, or thin lines would stay between neighbours.
    const float slack = -0.7f * std::max(high.x - low.x, high.y - low.y) / std::abs(area);
    // Slack is a share of the triangle, not pixels: with two sides of 100 pixels at a right angle
    // it is -0.7 * 100 / 10000 = -0.007, which lets in 0.7 pixels beyond those sides.
    for (int y = std::max(0, int(low.y)); y <= std::min(Side - 1, int(high.y)); ++y) {
        for (int x = std::max(0, int(low.x)); x <= std::min(Side - 1, int(high.x)); ++x) {
            const float2 at{float(x) + 0.5f, float(y) + 0.5f};
            const float first = cross(b - at, c - at) / area, second = cross(c - at, a - at) / area;
            if (first >= slack && second >= slack && 1 - first - second >= slack)
                picture.At(x, y) = colour;
        }
    }
}

// Where an edge joins two parts of the picture, a sliver of it runs across all that lies between.
bool Stretched(const MeshData& mesh, size_t triangle) {
    constexpr float Long = 0.05f, MostPerMetre = 2;  // shares of the picture
    for (size_t corner = 0; corner < 3; ++corner) {
        const uint32_t from = mesh.indices[triangle + corner],
                       to = mesh.indices[triangle + (corner + 1) % 3];
        const float share = glm::distance(mesh.uvs[from], mesh.uvs[to]);
        const float metres = glm::distance(mesh.positions[from], mesh.positions[to]);
        // An edge over 0.1 of the picture but only 0.02 m long is stretched, as 0.1 is more than
        // 0.04; on 1 m it is fine. Edges of up to 0.05 pass at any length.
        if (share > Long && share > MostPerMetre * metres) return true;
    }
    return false;
}

void FillPart(PictureData& picture, const MeshData& mesh, size_t part, uint32_t colour) {
    // The list holds where parts end, without the last: with {300}, part 0 is indices 0 to 299 and
    // part 1 the rest.
    const size_t from = part == 0 ? 0 : mesh.parts[part - 1],
                 to = part < mesh.parts.size() ? mesh.parts[part] : mesh.indices.size();
    for (size_t i = from; i + 2 < to; i += 3) {
        if (Stretched(mesh, i)) continue;
        float2 corners[3];
        for (size_t corner = 0; corner < 3; ++corner)
            corners[corner] = mesh.uvs[mesh.indices[i + corner]] * float(Side);
        FillTriangle(picture, corners, colour);
        // An exact comparison will do, since equal coordinates go through the same multiplication.
        if (corners[0] == corners[1] && corners[0] == corners[2])
            FillPoint(picture, corners[0], colour);
    }
}

}  // namespace

PictureData DrawLiveryTemplate(const Object& vehicle, bool withWindows) {
    constexpr uint32_t White = 0xFFFFFFFF;
    struct Ink {
        std::string_view shader;
        uint32_t colour;
    };
    PictureData picture = PictureData::Filled(Side, Side, NotThere);
    // Glass and foil come last, so where they share a place with paint the clear colour wins.
    for (const Ink& ink : {Ink{"paint", White}, Ink{"sign", White}, Ink{"glass", 0}, Ink{"foil", 0}}) {
        if (ink.colour == 0 && !withWindows) continue;
        for (const MeshRenderer* part : vehicle.AllBelow<MeshRenderer>(Find::All)) {
            if (part->Owner().name.starts_with("Body_")) continue;  // the same from afar
            for (size_t slot = 0; slot < part->Materials().size(); ++slot) {
                const Ref<Material> surface = part->Materials()[slot];
                // A material's slot is also the number of the mesh part it covers.
                if (surface && surface->Shader() == ink.shader)
                    FillPart(picture, part->GetMesh()->Data(), slot, ink.colour);
            }
        }
    }
    return picture;
}
