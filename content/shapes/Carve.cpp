#include "content/shapes/Carve.h"

#include <algorithm>
#include <map>

namespace {

using Polygon = std::vector<uint32_t>;  // corners in the whole mesh

// A new vertex between two others; colour and surface do not change within a triangle.
uint32_t Between(MeshData& mesh, uint32_t a, uint32_t b, float share) {
    mesh.positions.push_back(glm::mix(mesh.positions[a], mesh.positions[b], share));
    mesh.normals.push_back(Unit(glm::mix(mesh.normals[a], mesh.normals[b], share)));
    mesh.uvs.push_back(glm::mix(mesh.uvs[a], mesh.uvs[b], share));
    mesh.colours.push_back(mesh.colours[a]);
    mesh.surfaces.push_back(mesh.surfaces[a]);
    return uint32_t(mesh.positions.size() - 1);
}

// What lies behind the plane, and what is left before it.
std::pair<Polygon, Polygon> Cut(MeshData& mesh, const Polygon& whole, const Plane& plane) {
    constexpr float Touching = 1e-5f;
    Polygon behind, before;
    const auto over = [&](uint32_t corner) {
        return glm::dot(mesh.positions[corner], plane.normal) - plane.distance;
    };
    for (size_t i = 0; i < whole.size(); ++i) {
        const uint32_t a = whole[i], b = whole[(i + 1) % whole.size()];
        const float here = over(a), next = over(b);
        if (here <= Touching) behind.push_back(a);
        if (here >= -Touching) before.push_back(a);
        if (std::min(here, next) >= -Touching || std::max(here, next) <= Touching) continue;
        const uint32_t edge = Between(mesh, a, b, here / (here - next));
        behind.push_back(edge);
        before.push_back(edge);
    }
    return {behind, before};
}

// One of the two meshes, with only those vertices that it uses.
class Piece {
public:
    explicit Piece(const MeshData& whole) : whole(whole) { made.name = whole.name; }

    void Add(const Polygon& polygon) {
        for (size_t i = 2; i < polygon.size(); ++i) {
            for (uint32_t corner : {polygon[0], polygon[i - 1], polygon[i]})
                made.indices.push_back(Copied(corner));
        }
    }
    MeshData made;

private:
    uint32_t Copied(uint32_t corner) {
        const auto [known, isNew] = copies.try_emplace(corner, uint32_t(made.positions.size()));
        if (isNew) {
            made.positions.push_back(whole.positions[corner]);
            made.normals.push_back(whole.normals[corner]);
            made.uvs.push_back(whole.uvs[corner]);
            made.colours.push_back(whole.colours[corner]);
            made.surfaces.push_back(whole.surfaces[corner]);
        }
        return known->second;
    }
    const MeshData& whole;
    std::map<uint32_t, uint32_t> copies;
};

}  // namespace

MeshData Carve(MeshData& from, std::span<const Plane> planes) {
    MeshData whole = std::move(from);
    Piece taken(whole), left(whole);
    for (size_t i = 0; i + 2 < whole.indices.size(); i += 3) {
        const Polygon triangle{whole.indices[i], whole.indices[i + 1], whole.indices[i + 2]};
        const bool apart = std::ranges::any_of(planes, [&](const Plane& plane) {
            return std::ranges::all_of(triangle, [&](uint32_t corner) {
                return glm::dot(whole.positions[corner], plane.normal) >= plane.distance;
            });
        });
        if (apart) {
            left.Add(triangle);
            continue;
        }
        Polygon rest = triangle;
        for (const Plane& plane : planes) {
            auto [behind, before] = Cut(whole, rest, plane);
            left.Add(before);
            rest = std::move(behind);
        }
        taken.Add(rest);
    }
    from = std::move(left.made);
    return std::move(taken.made);
}
