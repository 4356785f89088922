#pragma once

#include "bus_company/bodywork/LiveryPicture.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/sequences/Background.h"

// The surfaces of a bus that a livery changes. While it is near the camera it sees to it that its
// picture is there as a whole.
class BusPaint : public Component {
public:
    void Wear(int livery, bool onGlass);
    void TakeOff();  // the look of its model

    void OnFrame(float dt) override;
    void OnDisable() override { drawing.reset(); }

private:
    struct Surface {
        Ref<MeshRenderer> part;
        int slot;
        Ref<Material> own;
        bool fromAfar;
    };
    void FindSurfaces();
    float Away() const;

    std::vector<Surface> surfaces;
    Ref<MeshRenderer> body;  // the one that is seen from near
    int livery = -1;
    float nearFor = 0;  // seconds
    std::unique_ptr<Background<LiveryPicture::Drawn>> drawing;
    int drawn = -1;  // the livery that it draws; by now the bus may wear another one
    static inline Ref<BusPaint> painter;  // one at a time, or forty pictures would be drawn at once
};
