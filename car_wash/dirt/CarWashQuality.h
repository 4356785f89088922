#pragma once

#include "engine/objects/Object.h"

#include <array>

// How much a car wash asks of the machine: never more than the game's own settings allow. The last
// choice is remembered; who has made none gets as much as the memory promises.
class CarWashQuality : public Component {
public:
    static constexpr const char* Key = "CW_Quality";
    enum class Level { Low, Medium, High };
    struct Preset {
        float renderScale;
        float shadowDistance;  // 0 is without shadows
        int antiAliasing;      // samples a pixel
        float particles;       // the share of drops that fall
        float uploadRate;      // how often a second a car's dirt is drawn anew
        bool halfPictures = false;
    };
    std::array<Preset, 3> presets{
        {{0.75f, 0, 1, 0.45f, 8, true}, {0.9f, 18, 1, 0.8f, 15}, {1, 28, 2, 1, 24}}};

    static inline float ParticleScale = 1, MaskUploadRate = 15;

    Level level = Level::Medium;
    void Apply(Level newLevel);

    void OnCreate() override;
    void OnDestroy() override;
};
