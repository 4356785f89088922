#pragma once

#include "bus_company/bodywork/CorvaSeinSeq.h"
#include "bus_company/depot/yard/Mover.h"
#include "vehicles/lamps/CarLights.h"

// The lamps by which a bus tells what it is about to do: it blinks before it turns, with all four
// in reverse and at the platform, and it has lamps for braking and for driving backwards. By night
// its headlamps light the ground while it is on its way.
class BusSignals : public Component {
public:
    void OnCreate() override;
    void Show(const Mover& bus);  // in each frame

    using Side = CorvaSeinSeq::Side;
    static Side BlinkingSide(const Mover& bus, Side now);

private:
    // Lamps that light up together.
    class Lamps {
    public:
        void Add(MeshRenderer& lamp);
        void Light(bool on, float power);

    private:
        struct Lamp {
            Ref<MeshRenderer> renderer;
            std::vector<Ref<Material>> own;
        };
        std::vector<Lamp> lamps;
        bool lit = false;
    };
    static bool InService(const Mover& bus);
    void ShowBlinkers(const Mover& bus);
    void ShowBrakes(const Mover& bus);

    Ref<CorvaSeinSeq> blinkers;
    Lamps brake, reverse;
    Ref<CarLights> lights;
    Ref<Object> beams;  // on the ground
    Side side = Side::None;
    float lastSpeed = 0;
    double brakesUntil = 0, servedAt = -INFINITY;
    bool braking = false, reversing = false, night = false;
    std::optional<bool> parked;
};
