#pragma once

#include "engine/drawing/ReflectionProbe.h"
#include "engine/drawing/card/Card.h"

#include <filament-iblprefilter/IBLPrefilterContext.h>
#include <utils/Entity.h>

// Draws the surroundings of a probe, one side with each picture.
class ProbeOnCard {
public:
    ProbeOnCard();
    ~ProbeOnCard();
    ProbeOnCard(const ProbeOnCard&) = delete;

    // Before each picture. The sky's intensity is what mirrored light is measured by.
    void Send(const ReflectionProbe& probe, float skyIntensity, uint8_t eyes);
    void Draw(filament::Renderer& renderer);  // the next side, within a picture
    // Between two pictures. Answers whether there is something new to be mirrored.
    bool Finish();
    filament::Texture* Reflections() const { return reflections; }

private:
    static constexpr int Sides = 6;
    void Aim(int towards);

    int probeId = 0;
    int wish = 0;   // of the probe, that is being fulfilled
    int drawn = 0;  // sides
    bool finished = true;

    filament::Texture *surroundings, *depths, *reflections;
    std::array<filament::RenderTarget*, Sides> targets;
    filament::View* view;
    filament::Camera* camera;
    utils::Entity eye;
    float3 place{0};

    IBLPrefilterContext context;
    IBLPrefilterContext::SpecularFilter blur;  // the rougher a thing, the softer its mirror
};
