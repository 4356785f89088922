#pragma once

#include "engine/particles/Particles.h"
#include "places/weather/Roofs.h"

class Camera;
class SoundSource;

// Rain over the depot. Everything follows from one number, `Intensity`.
class CorvaRain : public Component {
public:
    static inline float Intensity = 0;  // 0 dry, 1 pouring
    static inline Ref<CorvaRain> I;

    static void SetForce(bool on);
    void Begin(bool on) { raining = on; }  // for whoever decides when it rains

    void OnCreate() override;
    void OnLate(float) override;
    void OnDisable() override;

private:
    Particles& AddDrops(const char* name, Ref<Material> material, size_t most);
    void PlaceDrops(const Camera& eye);
    void Soak(float seconds);
    void Sound(const Camera& eye);

    bool raining = false;
    float wet = 0, pools = 0;
    float nextScan = 0;
    Roofs roofs;
    Ref<Particles> far, near, splashes;
    Ref<SoundSource> loop, nearLoop;
};
