#pragma once

#include "engine/drawing/MeshData.h"

#include <functional>

// Just below the true one: arches end at 0. Above it their sine is negative, and its root no number.
constexpr float Pi = 3.1415925f;

// What a surface is made of. It is kept in the vertices, so one material draws the whole world.
struct Look {
    uint32_t colour = 0xFFFFFF;  // sRGB
    float roughness = 0.7f;
    float metal = 0;
    float glow = 0;
    float alpha = 1;  // below 1 only in see-through materials
};

// A point of a surface, and the way out of it.
struct Spot {
    float3 place{0};
    float3 normal{0, 1, 0};
    float2 uv{0};
};

// One oval of a body that is drawn over rings, such as a torso or a cushion.
struct Ring {
    float height, halfWidth, halfDepth;
    float forward = 0;
};

// Models are built with these few operations. Whatever is added stands where `at` says and has the
// present `look`. Triangles turn themselves so that they face the way their normals point.
class Shape {
public:
    MeshData mesh;
    mat4 at{1};
    Look look;

    explicit Shape(std::string name = {}) { mesh.name = std::move(name); }

    // Moves what is added next, until the returned guard goes.
    class Moved {
    public:
        Moved(Shape& shape, const mat4& by) : shape(shape), before(shape.at) { shape.at *= by; }
        ~Moved() { shape.at = before; }
        Moved(const Moved&) = delete;

    private:
        Shape& shape;
        mat4 before;
    };
    [[nodiscard]] Moved Move(const mat4& by) { return {*this, by}; }

    // A box whose narrow bevels shade as if they were round.
    void Box(float3 centre, float3 size, float bevel = 0.02f);

    // A turned part round the y axis, through points (radius, height) from the bottom up or back
    // again. A doubled point makes a sharp edge.
    void Lathe(const std::vector<float2>& profile, int segments = 16);

    // Two balls and the skin between them.
    void Limb(
        float3 from, float3 to, float fromRadius, float toRadius, int segments = 10, int caps = 3);
    void Pipe(const std::vector<float3>& points, float radius, int segments = 8);

    void Ball(float3 centre, float3 radius, int segments = 12);
    void Loft(const std::vector<Ring>& rings, int segments = 14, int rowsARing = 2);

    // A sheet over a surface, with a column for each u and a row for each v. `hole` leaves out
    // cells, which it gets as two corners (u, v).
    using Surface = std::function<Spot(float u, float v)>;
    using Hole = std::function<bool(float2 from, float2 to)>;
    void Patch(const std::vector<float>& us, const std::vector<float>& vs, const Surface& surface,
        const Hole& hole = {});

    // The same where only places are known. It faces cross(along u, along v).
    using Places = std::function<float3(float u, float v)>;
    void Sheet(int columns, int rows, const Places& places);

    void Quad(float3 a, float3 b, float3 c, float3 d);  // clockwise, as seen from its front

    uint32_t Vertex(const Spot& spot);
    void Triangle(uint32_t a, uint32_t b, uint32_t c);
    void Face(uint32_t a, uint32_t b, uint32_t c, uint32_t d);
};

// 0 to 1 in equal steps.
std::vector<float> Steps(int count);

// A curve of so many pieces has half of them on the lowest tier.
int PiecesFor(int curve);

mat4 Shifted(float3 by);
mat4 Turned(float degrees, float3 axis);
mat4 Along(float3 from, float3 to);  // begins at `from`, with `to` ahead of it along z

// One mesh with a material for each of these shapes.
MeshData WithParts(std::string name, std::initializer_list<const Shape*> shapes);
