#pragma once

#include "car_wash/by_hand/WashToolController.h"

#include <array>

// The hose of the lances. It comes from an arm that turns under the roof, so it never lies on the
// car; while no lance is in use its end hangs there.
class WaterHose : public Component {
public:
    static constexpr int Links = 16;
    static constexpr float ArmLength = 2.1f;
    // Where the mesh has its rings: far apart, so that its box holds the hose wherever that is.
    static float3 RestOf(int link);

    Ref<Object> arm;  // along its z axis
    Ref<MeshRenderer> hose;
    Ref<WashToolController> tools;

    void OnStart() override;
    void OnLate(float dt) override;

private:
    void Lay(const std::array<float3, 4>& bends);

    std::shared_ptr<BoneMoves> links = std::make_shared<BoneMoves>(Links);
    float held = 0, turning = 0;
    float3 sway{0}, swaying{0};  // follows its end late
};
