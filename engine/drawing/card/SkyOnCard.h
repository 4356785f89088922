#pragma once

#include "engine/drawing/Sky.h"
#include "engine/drawing/card/Card.h"

#include <utils/Entity.h>

#include <array>
#include <string>

// The sky of the active scene: its picture behind everything, and the light that comes from it.
class SkyOnCard {
public:
    SkyOnCard();
    ~SkyOnCard();
    SkyOnCard(const SkyOnCard&) = delete;

    void Send(const SkySettings& settings);

private:
    void Load(const std::string& name);
    void Unload();

    std::string loaded;
    bool plain = false;
    std::array<filament::math::float3, 9> softLight;
    filament::Texture* reflections = nullptr;
    filament::IndirectLight* light = nullptr;

    filament::Texture* picture = nullptr;
    filament::VertexBuffer* corners;
    filament::IndexBuffer* order;
    utils::Entity backdrop;
};
