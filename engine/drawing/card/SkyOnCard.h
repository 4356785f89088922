#pragma once

#include "engine/drawing/Sky.h"
#include "engine/drawing/card/Card.h"
#include "engine/drawing/card/WideTriangle.h"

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
    void Mirror(filament::Texture* surroundings);  // of a probe, in place of the sky's own; or none

private:
    // A packaged sky; empty if it could not be read.
    struct Dome {
        std::string name;
        // Without a picture, light comes evenly from everywhere.
        std::array<filament::math::float3, 9> softLight{filament::math::float3(1)};
        float brightest = 0;
        filament::Texture *picture = nullptr, *reflections = nullptr;
        std::shared_ptr<const std::vector<uint16_t>> mirrored;  // the same as half floats

        void Load(const std::string& newName);
        void Unload();
        void Show(const char* map, const char* brightness) const;
    };
    void ShowBackdrop(bool on);
    filament::Texture* Reflections(float cloudShare);

    Dome own, clouds;
    filament::Texture* between = nullptr;  // what glossy things mirror while clouds close
    int shareBetween = 0;
    bool plain = false;
    filament::IndirectLight* light = nullptr;
    filament::Texture* surroundings = nullptr;

    bool shown = false;
    WideTriangle wide{1};
    utils::Entity backdrop;
};
