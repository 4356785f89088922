#include "engine/drawing/card/MeshOnCard.h"

#include <filament/IndexBuffer.h>
#include <filament/VertexBuffer.h>

namespace {

constexpr uint32_t PlainColour = 0xFFFFFFFF;
constexpr uint32_t PlainSurface = 0xFF0000B3;  // roughness 0.7, no metal, no glow, solid

// As the materials read it. All meshes share it, so any material fits on any mesh.
struct Vertex {
    filament::math::float3 place;
    int16_t turn[4];
    float2 uv;
    uint32_t colour;
    uint32_t surface;
};

// The card wants each normal as the rotation that turns z towards it.
void SetTurn(int16_t (&turn)[4], filament::math::float3 normal) {
    filament::math::float4 q{-normal.y, normal.x, 0, 1 + normal.z};
    const float size = length(q);
    if (size < 1e-3f)
        q = {1, 0, 0, 0};  // straight back: a half turn about x
    else
        q /= size;
    for (int i = 0; i < 4; ++i)
        turn[i] = static_cast<int16_t>(q[i] * 32767);
    // The sign of w tells left from right, so it may never be 0.
    turn[3] = std::max<int16_t>(turn[3], 1);
}

template <class T> T At(const std::vector<T>& list, size_t index, T otherwise) {
    return index < list.size() ? list[index] : otherwise;
}

size_t BonesOf(const MeshData& mesh) {
    uint32_t last = 0;
    for (uint32_t four : mesh.bones) {
        for (int shift = 0; shift < 32; shift += 8)
            last = std::max(last, four >> shift & 0xFF);
    }
    return last + 1;
}

std::vector<Vertex> Packed(const MeshData& mesh) {
    std::vector<Vertex> vertices(mesh.positions.size());
    for (size_t i = 0; i < vertices.size(); ++i) {
        Vertex& vertex = vertices[i];
        vertex.place = ToCard(mesh.positions[i]);
        SetTurn(vertex.turn, ToCard(At(mesh.normals, i, float3(0, 1, 0))));
        vertex.uv = At(mesh.uvs, i, float2(0));
        vertex.colour = At(mesh.colours, i, PlainColour);
        vertex.surface = At(mesh.surfaces, i, PlainSurface);
    }
    return vertices;
}

}  // namespace

std::shared_ptr<MeshOnCard> MeshOnCard::Of(Ref<Mesh> mesh) {
    if (!mesh->onCard) mesh->onCard = std::make_shared<MeshOnCard>(mesh->data);
    return mesh->onCard;
}

MeshOnCard::MeshOnCard(const MeshData& mesh) {
    using filament::VertexAttribute;
    using Type = filament::VertexBuffer::AttributeType;
    constexpr uint8_t Stride = sizeof(Vertex);
    const auto vertexCount = static_cast<uint32_t>(mesh.positions.size());
    const auto indexCount = static_cast<uint32_t>(mesh.indices.size());

    Card::given += vertexCount * sizeof(Vertex) + indexCount * sizeof(uint32_t);

    filament::VertexBuffer::Builder builder;
    builder.vertexCount(vertexCount)
        .bufferCount(mesh.Bends() ? 3 : 1)
        .attribute(VertexAttribute::POSITION, 0, Type::FLOAT3, offsetof(Vertex, place), Stride)
        .attribute(VertexAttribute::TANGENTS, 0, Type::SHORT4, offsetof(Vertex, turn), Stride)
        .attribute(VertexAttribute::UV0, 0, Type::FLOAT2, offsetof(Vertex, uv), Stride)
        .attribute(VertexAttribute::COLOR, 0, Type::UBYTE4, offsetof(Vertex, colour), Stride)
        .attribute(VertexAttribute::CUSTOM0, 0, Type::UBYTE4, offsetof(Vertex, surface), Stride)
        .normalized(VertexAttribute::TANGENTS)
        .normalized(VertexAttribute::COLOR)
        .normalized(VertexAttribute::CUSTOM0);
    if (mesh.Bends()) {
        builder.attribute(VertexAttribute::BONE_INDICES, 1, Type::UBYTE4)
            .attribute(VertexAttribute::BONE_WEIGHTS, 2, Type::UBYTE4)
            .normalized(VertexAttribute::BONE_WEIGHTS);
    }
    vertices = builder.build(Card::Engine());
    using Buffer = filament::VertexBuffer::BufferDescriptor;
    vertices->setBufferAt(Card::Engine(), 0, HandOver<Buffer>(Packed(mesh)));
    if (mesh.Bends()) {
        vertices->setBufferAt(Card::Engine(), 1, HandOver<Buffer>(mesh.bones));
        vertices->setBufferAt(Card::Engine(), 2, HandOver<Buffer>(mesh.weights));
        bones = BonesOf(mesh);
    }

    // With z turned round, each triangle has to turn too.
    std::vector<uint32_t> turned = mesh.indices;
    for (size_t i = 0; i + 2 < turned.size(); i += 3)
        std::swap(turned[i + 1], turned[i + 2]);
    indices = filament::IndexBuffer::Builder()
                  .indexCount(indexCount)
                  .bufferType(filament::IndexBuffer::IndexType::UINT)
                  .build(Card::Engine());
    indices->setBuffer(Card::Engine(), HandOver<Buffer>(std::move(turned)));

    const Bounds bounds = BoundsOf(mesh);
    box = {ToCard(bounds.Centre()), ToCard(bounds.Size() * 0.5f)};
    box.halfExtent.z = -box.halfExtent.z;

    size_t first = 0;
    for (uint32_t next : mesh.parts) {
        parts.push_back({first, next - first});
        first = next;
    }
    parts.push_back({first, indexCount - first});
}

MeshOnCard::~MeshOnCard() {
    Card::Engine().destroy(vertices);
    Card::Engine().destroy(indices);
}
