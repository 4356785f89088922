#pragma once

#include "engine/drawing/MeshRenderer.h"

// What an eye sees round the head and tail lamps of a vehicle in the dark, as strong as they shine.
class LampHalos : public Component {
public:
    void OnStart() override;
    void OnLate(float) override;

private:
    struct Halo {
        Ref<MeshRenderer> lamp, light;
        Colour colour;
    };
    void Add(MeshRenderer& lamp, float side, float size, Colour colour);

    std::vector<Halo> halos;
};
