#include "content/shapes/Shade.h"

#include "engine/base/Digest.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/drawing/Quality.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr uint32_t TrianglesInLeaf = 4;
constexpr size_t DigestLength = 32;

// Even over the half sphere above z, thinner towards the rim as light from there counts less.
std::vector<float3> HalfSphere(int rays) {
    std::vector<float3> directions;
    for (int i = 0; i < rays; i++) {
        const float part = (i + 0.5f) / rays, turn = i * 2.3999632f;
        const float out = std::sqrt(part);
        directions.push_back({out * std::cos(turn), out * std::sin(turn), std::sqrt(1 - part)});
    }
    return directions;
}

template <class T> std::string DigestOf(const std::vector<T>& list) {
    return Md5({reinterpret_cast<const char*>(list.data()), list.size() * sizeof(T)});
}

}  // namespace

void Shade::Add(const MeshData& mesh) {
    nodes.clear();
    for (size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
        const float3 a = mesh.positions[mesh.indices[i]], b = mesh.positions[mesh.indices[i + 1]],
                     c = mesh.positions[mesh.indices[i + 2]];
        triangles.push_back({a, b - a, c - a});
    }
}

void Shade::AddGround(float halfWidth, float halfLength) {
    nodes.clear();
    const float3 corner{-halfWidth, 0, -halfLength}, right{4 * halfWidth, 0, 0},
        ahead{0, 0, 4 * halfLength};
    triangles.push_back({corner, right, ahead});
}

void Shade::Split(uint32_t first, uint32_t last) {
    Bounds box{float3(1e9f), float3(-1e9f)}, middles = box;
    for (uint32_t i = first; i < last; i++) {
        const Triangle& each = triangles[i];
        box.Include(each.corner);
        box.Include(each.corner + each.toSecond);
        box.Include(each.corner + each.toThird);
        middles.Include(each.Middle());
    }
    const size_t me = nodes.size();
    nodes.push_back({box, first, last - first, 0});
    if (last - first <= TrianglesInLeaf) return;

    const float3 size = middles.Size();
    const int axis = size.x > size.y ? (size.x > size.z ? 0 : 2) : (size.y > size.z ? 1 : 2);
    const uint32_t half = (first + last) / 2;
    std::nth_element(triangles.begin() + first, triangles.begin() + half, triangles.begin() + last,
        [axis](
            const Triangle& a, const Triangle& b) { return a.Middle()[axis] < b.Middle()[axis]; });
    nodes[me].count = 0;
    Split(first, half);
    nodes[me].second = static_cast<uint32_t>(nodes.size());
    Split(half, last);
}

float Shade::FreeWay(float3 from, float3 along, float reach) const {
    const float3 inverse = 1.0f / along;
    float free = reach;
    uint32_t waiting[64] = {0};
    int count = 1;
    while (count) {
        const uint32_t id = waiting[--count];
        const Node& node = nodes[id];
        const float3 low = (node.box.low - from) * inverse, high = (node.box.high - from) * inverse;
        const float3 in = glm::min(low, high), out = glm::max(low, high);
        const float enter = std::max({in.x, in.y, in.z, 0.0f});
        const float leave = std::min({out.x, out.y, out.z, free});
        if (enter > leave) continue;
        if (!node.count) {
            waiting[count++] = node.second;
            waiting[count++] = id + 1;
            continue;
        }
        for (uint32_t i = node.first; i < node.first + node.count; i++) {
            const Triangle& each = triangles[i];
            const float3 p = glm::cross(along, each.toThird);
            const float slant = glm::dot(each.toSecond, p);
            if (std::abs(slant) < 1e-12f) continue;
            const float3 offset = from - each.corner;
            const float u = glm::dot(offset, p) / slant;
            if (u < 0 || u > 1) continue;
            const float3 q = glm::cross(offset, each.toSecond);
            const float v = glm::dot(along, q) / slant;
            if (v < 0 || u + v > 1) continue;
            const float hit = glm::dot(each.toThird, q) / slant;
            if (hit > 1e-4f) free = std::min(free, hit);
        }
    }
    return free;
}

void Shade::Bake(MeshData& mesh, const Options& options) {
    if (triangles.empty()) return;
    if (nodes.empty()) Split(0, static_cast<uint32_t>(triangles.size()));

    const std::vector<float3> directions = HalfSphere(options.rays);
    for (size_t i = 0; i < mesh.positions.size(); i++) {
        const float3 up = mesh.normals[i];
        const float3 right = glm::normalize(
            glm::cross(up, std::abs(up.y) < 0.9f ? float3(0, 1, 0) : float3(1, 0, 0)));
        const float3 ahead = glm::cross(up, right), from = mesh.positions[i] + up * options.above;
        float open = 0;
        for (float3 d : directions) {
            const float3 along = right * d.x + ahead * d.y + up * d.z;
            // A tiny push keeps the division above from 0 / 0.
            open += std::sqrt(FreeWay(from, along + 1e-6f, options.reach) / options.reach);
        }
        const float shade = std::max(options.least, open / options.rays);
        mesh.colours[i] = (mesh.colours[i] & 0xFFFFFF) | static_cast<uint32_t>(shade * 255 + 0.5f)
                                                             << 24;
    }
}

std::string Shade::DigestWith(std::span<const MeshData> meshes, const Options& options) const {
    const float numbers[] = {
        options.reach, static_cast<float>(options.rays), options.least, options.above};
    std::string all = DigestOf(triangles) +
                      DigestOf(std::vector(std::begin(numbers), std::end(numbers)));
    for (const MeshData& mesh : meshes)
        all += DigestOf(mesh.positions) + DigestOf(mesh.normals);
    return Md5(all);
}

void Shade::BakeOnce(const std::string& name, std::span<MeshData> meshes, const Options& options) {
    const std::string path = Files::InData(
                          "shade_" + name + (Quality::Now().plain ? "_plain" : "")),
                      digest = DigestWith(meshes, options);
    size_t vertices = 0;
    for (const MeshData& mesh : meshes)
        vertices += mesh.colours.size();

    std::string kept;
    if (Files::Exists(path) && Files::Read(path, kept) && kept.size() == DigestLength + vertices &&
        kept.starts_with(digest)) {
        const char* next = kept.data() + DigestLength;
        for (MeshData& mesh : meshes) {
            for (uint32_t& colour : mesh.colours) {
                colour = (colour & 0xFFFFFF) | static_cast<uint32_t>(static_cast<uint8_t>(*next++))
                                                   << 24;
            }
        }
        return;
    }

    kept = digest;
    for (MeshData& mesh : meshes) {
        Bake(mesh, options);
        for (uint32_t colour : mesh.colours)
            kept += static_cast<char>(colour >> 24);
    }
    std::string error;
    if (!Files::Write(path, kept, &error)) Log::Warning("[Shade] " + error);
}
