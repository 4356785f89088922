#pragma once

#include "engine/drawing/MeshData.h"

#include <span>

// Soft shade in every corner. Asks for each vertex how much open sky it sees, and keeps the answer
// in the highest byte of its colour.
class Shade {
public:
    struct Options {
        float reach = 1.6f;  // metres; what stands farther away casts no shade
        int rays = 40;
        float least = 0.2f;   // no corner gets darker
        float above = 0.02f;  // where rays start, so that two surfaces that nearly touch stay light
    };

    // Adds what casts shade.
    void Add(const MeshData& mesh);
    void AddGround(float halfWidth, float halfLength);

    void Bake(MeshData& mesh, const Options& options);

    // Bakes all of them, unless an earlier run did so for the very same shapes: then their shade is
    // read from the data folder. The name tells them from others there.
    void BakeOnce(const std::string& name, std::span<MeshData> meshes, const Options& options);

private:
    struct Triangle {
        float3 corner, toSecond, toThird;
        float3 Middle() const { return corner + (toSecond + toThird) / 3.0f; }
    };
    // The tree lies in one row: the first half of a branch follows it, the second one begins at
    // `second`.
    struct Node {
        Bounds box;
        uint32_t first, count, second;
    };
    void Split(uint32_t first, uint32_t last);
    std::string DigestWith(std::span<const MeshData> meshes, const Options& options) const;
    float FreeWay(float3 from, float3 along, float reach) const;

    std::vector<Triangle> triangles;
    std::vector<Node> nodes;  // empty until somebody asks
};
