#pragma once

#include "engine/objects/Object.h"

#include <map>

// How low a bus sits on its wheels, and how far out they stand. The body sinks, also what is fixed
// to it later; wheels and the light under the sills stay on the ground.
class CorvaSuspension : public Component {
public:
    static constexpr float MaxTravel = 0.12f, MaxOffset = 0.08f;  // metres

    struct Stance {
        float travelFront = 0, travelRear = 0;  // how far the body is lowered
        float offsetFront = 0, offsetRear = 0;  // how far each wheel stands out

        bool operator==(const Stance&) const = default;
    };

    // What is remembered of a vehicle. One that nobody has touched stands as it was built.
    static bool Has(int vehicle);
    static Stance Read(int vehicle);
    static void Save(int vehicle, const Stance& stance);

    static void Load(Object& bus, int vehicle);
    static CorvaSuspension& Set(Object& bus, const Stance& stance);

    void OnLate(float) override;

private:
    struct Place {
        float3 at;
        quat turn;
    };
    struct Held {
        Ref<Object> object;
        Place place;  // in the space of the bus
        int axle;     // 1 in front, -1 behind, 0 none
    };
    void Measure();
    void Apply();
    void Sink(Object& part, const Place& from) const;
    void SinkTheRest();
    bool Stays(const Object& part) const;

    Stance stance;
    Ref<Object> model;
    Place modelPlace{};
    float zFront = 3.5f, zRear = -3;
    std::vector<Held> held;
    std::map<Ref<Object>, Place> untouched;  // what else is fixed to the bus, as it was
};
