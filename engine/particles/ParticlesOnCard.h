#pragma once

#include "engine/drawing/card/MaterialOnCard.h"
#include "engine/particles/Particles.h"

#include <utils/Entity.h>

// The card's side of an emitter: four corners for each particle, which the material places.
struct ParticlesOnCard {
    ParticlesOnCard(const Particles& particles, Ref<Material> material);
    ~ParticlesOnCard();
    ParticlesOnCard(const ParticlesOnCard&) = delete;

    void Send(const Particles& particles);

private:
    void SendNewborn(const Particles& particles);
    void SendLife(const Particles& particles);
    void SendLamps(float3 around);

    std::shared_ptr<MaterialOnCard> material;
    filament::VertexBuffer* corners;
    filament::IndexBuffer* order;
    utils::Entity entity;
    bool shown = false;
};
