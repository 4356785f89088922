#include "engine/drawing/card/CanvasOnCard.h"

#include <filament/Camera.h>
#include <filament/IndexBuffer.h>
#include <filament/RenderableManager.h>
#include <filament/Scene.h>
#include <filament/VertexBuffer.h>
#include <filament/View.h>
#include <filament/Viewport.h>
#include <utils/EntityManager.h>

namespace {

using Buffer = filament::VertexBuffer::BufferDescriptor;

constexpr size_t MostBatches = 1 << 15;  // so many the card can keep in order

}  // namespace

CanvasOnCard::CanvasOnCard()
    : scene(Card::Engine().createScene()), view(Card::Engine().createView()),
      eye(utils::EntityManager::get().create()), quadsEntity(utils::EntityManager::get().create()) {
    camera = Card::Engine().createCamera(eye);
    view->setCamera(camera);
    view->setScene(scene);
    view->setPostProcessingEnabled(false);
    view->setShadowingEnabled(false);
    scene->addEntity(quadsEntity);
}

CanvasOnCard::~CanvasOnCard() {
    Card::Engine().destroy(quadsEntity);
    materials.clear();
    if (vertices) Card::Engine().destroy(vertices);
    if (indices) Card::Engine().destroy(indices);
    Card::Engine().destroy(view);
    Card::Engine().destroy(scene);
    Card::Engine().destroyCameraComponent(eye);
    utils::EntityManager::get().destroy(eye);
    utils::EntityManager::get().destroy(quadsEntity);
}

void CanvasOnCard::SetOverScene(bool over) {
    // See-through over nothing, the background would stay black.
    view->setBlendMode(
        over ? filament::View::BlendMode::TRANSLUCENT : filament::View::BlendMode::OPAQUE);
}

void CanvasOnCard::Send(const QuadList& quads, int2 newSize) {
    if (quads.stamp == stamp && newSize == size) return;
    stamp = quads.stamp;
    size = newSize;

    view->setViewport({0, 0, uint32_t(size.x), uint32_t(size.y)});
    camera->setProjection(filament::Camera::Projection::ORTHO, 0, size.x, 0, size.y, -1, 1);

    filament::RenderableManager& renderables = Card::Engine().getRenderableManager();
    renderables.destroy(quadsEntity);
    if (quads.batches.empty()) return;
    SendVertices(quads);
    SendBatches(quads);
}

void CanvasOnCard::SendVertices(const QuadList& quads) {
    // They grow by half, so that a list that fills up does not make new ones each time.
    if (!vertices || vertices->getVertexCount() < quads.vertices.size()) {
        if (vertices) Card::Engine().destroy(vertices);
        using Type = filament::VertexBuffer::AttributeType;
        constexpr uint8_t Stride = sizeof(QuadList::Vertex);
        vertices = filament::VertexBuffer::Builder()
                       .vertexCount(static_cast<uint32_t>(quads.vertices.size() * 3 / 2))
                       .bufferCount(1)
                       .attribute(filament::VertexAttribute::POSITION, 0, Type::FLOAT2,
                           offsetof(QuadList::Vertex, place), Stride)
                       .attribute(filament::VertexAttribute::UV0, 0, Type::FLOAT2,
                           offsetof(QuadList::Vertex, uv), Stride)
                       .attribute(filament::VertexAttribute::COLOR, 0, Type::UBYTE4,
                           offsetof(QuadList::Vertex, colour), Stride)
                       .normalized(filament::VertexAttribute::COLOR)
                       .build(Card::Engine());
    }
    if (!indices || indices->getIndexCount() < quads.indices.size()) {
        if (indices) Card::Engine().destroy(indices);
        indices = filament::IndexBuffer::Builder()
                      .indexCount(static_cast<uint32_t>(quads.indices.size() * 3 / 2))
                      .bufferType(filament::IndexBuffer::IndexType::UINT)
                      .build(Card::Engine());
    }
    vertices->setBufferAt(Card::Engine(), 0, HandOver<Buffer>(quads.vertices));
    indices->setBuffer(Card::Engine(), HandOver<Buffer>(quads.indices));
}

void CanvasOnCard::SendBatches(const QuadList& quads) {
    filament::Material* plain = Card::Shader("canvas");
    if (!plain) return;

    const size_t count = std::min(quads.batches.size(), MostBatches);
    materials.resize(std::max(materials.size(), count));

    filament::RenderableManager::Builder builder(count);
    for (size_t i = 0; i < count; ++i) {
        const QuadList::Batch& batch = quads.batches[i];
        filament::Material* own = batch.texture ? Card::Shader(batch.texture->Options().shader)
                                                : plain;
        if (!own) own = plain;
        if (!materials[i] || materials[i]->instance->getMaterial() != own)
            materials[i] = std::make_unique<MaterialOnCard>(*own);
        materials[i]->SetTexture("baseMap", TextureOnCard::Of(batch.texture));
        const int2 low = glm::clamp(int2(glm::round(float2(batch.clip))), int2(0), size);
        const int2 high = glm::clamp(
            int2(glm::round(float2(batch.clip.z, batch.clip.w))), low, size);
        materials[i]->instance->setScissor(low.x, low.y, high.x - low.x, high.y - low.y);
        builder.material(i, materials[i]->instance)
            .geometry(i, filament::RenderableManager::PrimitiveType::TRIANGLES, vertices, indices,
                batch.firstIndex, batch.indexCount)
            .blendOrder(i, static_cast<uint16_t>(i));
    }
    builder.culling(false).castShadows(false).receiveShadows(false).build(
        Card::Engine(), quadsEntity);
}
