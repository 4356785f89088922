#include "engine/drawing/card/MeshOnCard.h"

#include <filament/IndexBuffer.h>
#include <filament/VertexBuffer.h>

#include <map>

namespace {

using Buffer = filament::backend::BufferDescriptor;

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

filament::Box BoxOf(const Bounds& bounds) {
    filament::Box box{ToCard(bounds.Centre()), ToCard(bounds.Size() * 0.5f)};
    box.halfExtent.z = -box.halfExtent.z;
    return box;
}

// Answers the triangles in the order of the pieces.
std::vector<uint32_t> CutInPieces(const MeshData& mesh, std::vector<MeshOnCard::Piece>& pieces) {
    constexpr float LeastSize = 50;   // metres
    constexpr int MostInARow = 8;     // the card has room for some thousand pieces in all
    constexpr size_t WorthIt = 1000;  // triangles
    const Bounds all = BoundsOf(mesh);
    const float size = std::max(all.Size().x, all.Size().z);
    const float pieceSize = std::max(LeastSize, size / MostInARow);
    const bool cut = size > 1.5f * LeastSize && mesh.Triangles() > WorthIt;

    if (!cut && !mesh.indices.empty()) {
        MeshOnCard::Piece& whole = pieces.emplace_back(BoxOf(all));
        size_t from = 0;
        for (size_t part = 0; part <= mesh.parts.size(); ++part) {
            const size_t end = part < mesh.parts.size() ? mesh.parts[part] : mesh.indices.size();
            whole.parts.push_back({from, end - from});
            from = end;
        }
        return mesh.indices;
    }

    struct Cell {
        std::vector<std::vector<uint32_t>> parts;
        Bounds box{float3(1e9f), float3(-1e9f)};
    };
    std::map<std::pair<int, int>, Cell> cells;
    for (size_t part = 0, i = 0; part <= mesh.parts.size(); ++part) {
        const size_t end = part < mesh.parts.size() ? mesh.parts[part] : mesh.indices.size();
        for (; i + 2 < end; i += 3) {
            const uint32_t* corners = &mesh.indices[i];
            const float3 place = mesh.positions[corners[0]] / pieceSize;
            Cell& cell = cells[{int(std::floor(place.x)), int(std::floor(place.z))}];
            cell.parts.resize(mesh.parts.size() + 1);
            for (int corner = 0; corner < 3; ++corner) {
                cell.parts[part].push_back(corners[corner]);
                cell.box.Include(mesh.positions[corners[corner]]);
            }
        }
        i = end;
    }
    std::vector<uint32_t> indices;
    for (const auto& [place, cell] : cells) {
        MeshOnCard::Piece& piece = pieces.emplace_back(BoxOf(cell.box));
        for (const std::vector<uint32_t>& part : cell.parts) {
            piece.parts.push_back({indices.size(), part.size()});
            indices.insert(indices.end(), part.begin(), part.end());
        }
    }
    return indices;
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
    SendVertices(mesh);

    // With z turned round, each triangle has to turn too.
    std::vector<uint32_t> turned = CutInPieces(mesh, pieces);
    for (size_t i = 0; i + 2 < turned.size(); i += 3)
        std::swap(turned[i + 1], turned[i + 2]);
    indices = filament::IndexBuffer::Builder()
                  .indexCount(indexCount)
                  .bufferType(filament::IndexBuffer::IndexType::UINT)
                  .build(Card::Engine());
    indices->setBuffer(Card::Engine(), HandOver<Buffer>(std::move(turned)));
}

void MeshOnCard::SendVertices(const MeshData& mesh) {
    vertices->setBufferAt(Card::Engine(), 0, HandOver<Buffer>(Packed(mesh)));
    if (!mesh.Bends()) return;
    vertices->setBufferAt(Card::Engine(), 1, HandOver<Buffer>(mesh.bones));
    vertices->setBufferAt(Card::Engine(), 2, HandOver<Buffer>(mesh.weights));
    bones = BonesOf(mesh);
}

filament::Box MeshOnCard::WholeBox() const {
    filament::Box box = pieces.front().box;
    for (const Piece& piece : pieces)
        box.unionSelf(piece.box);
    return box;
}

MeshOnCard::~MeshOnCard() {
    Card::Engine().destroy(vertices);
    Card::Engine().destroy(indices);
}
