#pragma once

#include "engine/drawing/MeshRenderer.h"

#include <array>

// The turn signals of a bus. They fill up segment by segment, glow, and by night throw amber light
// on the ground.
class CorvaSeinSeq : public Component {
public:
    enum class Side { Left, Right, Both, None };

    void OnCreate() override;
    void Show(Side side, float cycle, bool on);  // the cycle of all blinkers, from 0 to 1
    void OnLate(float) override;

private:
    static constexpr int Segments = 6;

    // One lamp at a corner of the bus.
    struct Lamp {
        float3 place, outwards;  // in the space of the renderer
        Ref<MeshRenderer> glow, pool, streak;
    };
    struct Row {
        Ref<MeshRenderer> renderer;
        Ref<Material> dark;
        std::vector<Lamp> lamps;
        int lit = 0;
    };
    void Add(Row& row, MeshRenderer& renderer);
    void Light(Row& row, int segments);
    void Glow(const Row& row, const float3& eye) const;
    void ShineOnGround(const Row& row, const Lamp& lamp, const float3& eye) const;
    static Ref<Material> Filled(int segments);

    std::array<Row, 2> rows;  // left and right
};
