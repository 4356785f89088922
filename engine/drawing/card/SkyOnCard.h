#pragma once

#include "engine/drawing/Light.h"
#include "engine/drawing/Sky.h"
#include "engine/drawing/card/Card.h"
#include "engine/drawing/card/WideTriangle.h"

#include <utils/Entity.h>

#include <array>
#include <map>
#include <span>
#include <string>

// The sky of the active scene: its picture behind everything, and the light that comes from it.
class SkyOnCard {
public:
    SkyOnCard();
    ~SkyOnCard();
    SkyOnCard(const SkyOnCard&) = delete;

    void Send(const SkySettings& settings, const Light* moon);  // whose light it brings, if any
    void Mirror(filament::Texture* surroundings);  // of a probe, in place of the sky's own; or none

private:
    // A packaged sky; empty if it could not be read.
    struct Dome {
        // Without a picture, light comes evenly from everywhere.
        std::array<filament::math::float3, 9> softLight{filament::math::float3(1)};
        float brightest = 0;
        filament::Texture *picture = nullptr, *reflections = nullptr;
        std::shared_ptr<const std::vector<uint16_t>> mirrored;  // the same as half floats

        explicit Dome(const std::string& name);
        ~Dome();
        Dome(const Dome&) = delete;
        void Show(const char* map, const char* brightness, float light = 1) const;
    };
    const Dome& Load(const std::string& name);
    void ShowBackdrop(bool on);

    // Another sky that hides a share of the first.
    struct Cover {
        const Dome* dome;
        float share, light;
    };
    filament::Texture* Reflections(const Dome& own, std::span<const Cover> covers);

    std::map<std::string, Dome> domes;     // all that were shown so far
    filament::Texture* between = nullptr;  // what glossy things mirror while one covers another
    std::vector<std::pair<const Dome*, int>> sentBetween;
    bool plain = false;
    filament::IndirectLight* light = nullptr;
    filament::Texture* surroundings = nullptr;

    bool shown = false;
    WideTriangle wide{1};
    utils::Entity backdrop;
};
