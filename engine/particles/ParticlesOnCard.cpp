#include "engine/particles/ParticlesOnCard.h"

#include "engine/drawing/Light.h"
#include "engine/drawing/card/EyeOnCard.h"

#include <filament/IndexBuffer.h>
#include <filament/Material.h>
#include <filament/RenderableManager.h>
#include <filament/Scene.h>
#include <filament/VertexBuffer.h>
#include <utils/EntityManager.h>

namespace {

using Buffer = filament::VertexBuffer::BufferDescriptor;
using CardVector = filament::math::float4;

constexpr size_t MostLamps = 8;  // as in particle.mat

struct Corner {
    filament::math::float3 place;
    filament::math::float3 velocity;
    float moment;
    float born, life, size, turn;
    uint32_t colour;
    uint8_t corner[4];
};

uint32_t Packed(Colour colour) {
    uint32_t packed = 0;
    for (float part : {colour.a, colour.b, colour.g, colour.r})
        packed = packed << 8 | uint32_t(Clamp01(part) * 255 + 0.5f);
    return packed;
}

}  // namespace

ParticlesOnCard::ParticlesOnCard(const Particles& particles, Ref<Material> look)
    : material(MaterialOnCard::VariantOf(look)), entity(utils::EntityManager::get().create()) {
    using filament::VertexAttribute;
    using Type = filament::VertexBuffer::AttributeType;
    constexpr uint8_t Stride = sizeof(Corner);
    const auto count = static_cast<uint32_t>(particles.all.size());
    corners = filament::VertexBuffer::Builder()
                  .vertexCount(count * 4)
                  .bufferCount(1)
                  .attribute(
                      VertexAttribute::POSITION, 0, Type::FLOAT3, offsetof(Corner, place), Stride)
                  .attribute(
                      VertexAttribute::CUSTOM0, 0, Type::FLOAT4, offsetof(Corner, velocity), Stride)
                  .attribute(
                      VertexAttribute::CUSTOM1, 0, Type::FLOAT4, offsetof(Corner, born), Stride)
                  .attribute(
                      VertexAttribute::COLOR, 0, Type::UBYTE4, offsetof(Corner, colour), Stride)
                  .attribute(
                      VertexAttribute::UV0, 0, Type::UBYTE4, offsetof(Corner, corner), Stride)
                  .normalized(VertexAttribute::COLOR)
                  .normalized(VertexAttribute::UV0)
                  .build(Card::Engine());

    std::vector<uint32_t> triangles;
    for (uint32_t first = 0; first < count * 4; first += 4) {
        for (uint32_t corner : {0, 1, 2, 0, 2, 3})
            triangles.push_back(first + corner);
    }
    order = filament::IndexBuffer::Builder()
                .indexCount(count * 6)
                .bufferType(filament::IndexBuffer::IndexType::UINT)
                .build(Card::Engine());
    order->setBuffer(Card::Engine(), HandOver<Buffer>(std::move(triangles)));

    filament::RenderableManager::Builder(1)
        .material(0, material->instance)
        .geometry(0, filament::RenderableManager::PrimitiveType::TRIANGLES, corners, order)
        .priority(7)  // after all other see-through things, such as puddles and glass
        .culling(false)
        .layerMask(0xFF, uint8_t(~EyeOnCard::Mirrored))
        .castShadows(false)
        .receiveShadows(false)
        .build(Card::Engine(), entity);
}

ParticlesOnCard::~ParticlesOnCard() {
    Card::Scene().remove(entity);
    Card::Engine().destroy(entity);
    utils::EntityManager::get().destroy(entity);
    Card::Engine().destroy(corners);
    Card::Engine().destroy(order);
}

void ParticlesOnCard::Send(const Particles& particles) {
    const bool alive = particles.now < particles.lastEnd;
    if (alive != std::exchange(shown, alive)) {
        if (alive)
            Card::Scene().addEntity(entity);
        else
            Card::Scene().remove(entity);
    }
    if (!alive) return;
    SendNewborn(particles);
    SendLife(particles);
    SendLamps(particles.Owner().Position());
}

void ParticlesOnCard::SendNewborn(const Particles& particles) {
    constexpr uint8_t Far = 255;
    constexpr uint8_t Corners[4][2] = {{0, 0}, {Far, 0}, {Far, Far}, {0, Far}};
    for (const auto& [from, to] : particles.changed) {
        std::vector<Corner> sent;
        sent.reserve((to - from) * 4);
        for (size_t i = from; i < to; ++i) {
            const auto& [then, moment] = particles.all[i];
            Corner corner{ToCard(then.place), ToCard(then.velocity), moment, moment - then.age,
                then.life, then.size, glm::radians(then.turn), Packed(then.colour)};
            for (const auto& [x, y] : Corners) {
                corner.corner[0] = x;
                corner.corner[1] = y;
                sent.push_back(corner);
            }
        }
        corners->setBufferAt(Card::Engine(), 0, HandOver<Buffer>(std::move(sent)),
            static_cast<uint32_t>(from * 4 * sizeof(Corner)));
    }
}

void ParticlesOnCard::SendLife(const Particles& particles) {
    filament::MaterialInstance& card = *material->instance;
    card.setParameter("now", particles.now);
    card.setParameter("pull", ToCard(particles.pull));
    card.setParameter("drag", std::max(particles.drag, 0.01f));
    card.setParameter("facing", static_cast<int>(particles.facing));
    card.setParameter("streak", particles.streak);
    card.setParameter("wide", particles.wide);
    card.setParameter("spin", glm::radians(particles.spin));
    card.setParameter("sway", particles.sway);

    std::array<CardVector, 4> colours, moments;
    for (size_t i = 0; i < 4; ++i) {
        const auto& [at, size, colour] = particles.moments[i];
        colours[i] = {colour.r, colour.g, colour.b, colour.a};
        moments[i] = {at, size, 0, 0};
    }
    card.setParameter("colours", colours.data(), colours.size());
    card.setParameter("moments", moments.data(), moments.size());
}

// Drops shine where they fall through the light of a lamp. The nearest ones will do.
void ParticlesOnCard::SendLamps(float3 around) {
    if (!material->instance->getMaterial()->hasParameter("lampPlaces")) return;
    std::vector<const Light*> lamps;
    for (const Light* light : Light::All()) {
        if (light->kind == Light::Kind::Spot) lamps.push_back(light);
    }
    const size_t count = std::min(lamps.size(), MostLamps);
    std::ranges::partial_sort(lamps, lamps.begin() + count, {},
        [&](const Light* lamp) { return glm::distance(lamp->Owner().Position(), around); });

    std::array<CardVector, MostLamps> places{}, ways{}, colours{};
    for (size_t i = 0; i < count; ++i) {
        const Light& lamp = *lamps[i];
        places[i] = {ToCard(lamp.Owner().Position()), lamp.reach};
        ways[i] = {ToCard(lamp.Owner().Forward()), std::cos(glm::radians(lamp.outerAngle / 2))};
        colours[i] = CardVector{lamp.colour.r, lamp.colour.g, lamp.colour.b, 0} * lamp.intensity;
    }
    material->instance->setParameter("lampPlaces", places.data(), places.size());
    material->instance->setParameter("lampWays", ways.data(), ways.size());
    material->instance->setParameter("lampColours", colours.data(), colours.size());
}
