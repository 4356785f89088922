#pragma once

#include "bus_company/depot/yard/Mover.h"
#include "engine/objects/Object.h"

class Particles;

// Buses are washed while they drive through. It only looks who comes: nobody is sent to it.
class BusWash : public Component {
public:
    void OnStart() override;
    void OnFrame(float dt) override;

    void Watch(const Movers& buses);  // in each frame
    bool Covers(float3 place, float halfLength) const;
    bool Busy() const { return busy; }

    static constexpr float SlowsBefore = 6;  // metres

private:
    void Switch(bool on);

    struct Water {
        Ref<Particles> jet;
        float perSecond;
    };
    std::vector<Water> water;
    struct Brush {
        Ref<Object> object;
        float way;  // it turns the one way or the other
    };
    std::vector<Brush> brushes;
    Ref<Object> red, green;
    bool busy = false;
    float spin = 0;  // degrees a second
    double nextLook = 0;
};
