#pragma once

#include "engine/drawing/Light.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Sky.h"

// Turns its scene from day to night and back, whenever somebody says so.
class CarWashLighting : public Component {
public:
    SkySettings daySky = SkySettings::Day(), nightSky = SkySettings::Night();
    Ref<Light> sun, moon;
    Ref<Object> dayOnly, nightOnly;
    std::vector<Ref<MeshRenderer>> nightGlow;  // glow by night, and faintly by day
    std::vector<Colour> nightGlowColor;        // one for each of them; white where one is missing

    static inline bool Night = false;  // as last applied, in whichever scene
    static inline Event<bool> NightChanged;

    void Apply(bool night);
    bool IsNight() const { return isNight; }
    void ApplySky();  // after one of the two skies has changed

    void OnDestroy() override { Night = false; }

private:
    void ApplyGlow();

    bool isNight = false;
};
