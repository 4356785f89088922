#include "engine/drawing/card/WideTriangle.h"

#include <filament/IndexBuffer.h>
#include <filament/VertexBuffer.h>

WideTriangle::WideTriangle(float depth)
    : corners(filament::VertexBuffer::Builder()
                  .vertexCount(3)
                  .bufferCount(1)
                  .attribute(filament::VertexAttribute::POSITION, 0,
                      filament::VertexBuffer::AttributeType::FLOAT3)
                  .build(Card::Engine())),
      order(filament::IndexBuffer::Builder()
                .indexCount(3)
                .bufferType(filament::IndexBuffer::IndexType::USHORT)
                .build(Card::Engine())) {
    using Buffer = filament::VertexBuffer::BufferDescriptor;
    corners->setBufferAt(Card::Engine(), 0,
        HandOver<Buffer>(
            std::vector<filament::math::float3>{{-1, -1, depth}, {3, -1, depth}, {-1, 3, depth}}));
    order->setBuffer(Card::Engine(), HandOver<Buffer>(std::vector<uint16_t>{0, 1, 2}));
}

WideTriangle::~WideTriangle() {
    Card::Engine().destroy(corners);
    Card::Engine().destroy(order);
}
