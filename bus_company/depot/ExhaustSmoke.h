#pragma once

#include "engine/objects/Object.h"

#include <map>

class CorvaSim;
class Particles;
struct BusState;

// The oldest and cheapest buses of the depot puff diesel smoke: a haze while the engine idles or
// the bus rolls, and a thick dark burst when it pulls away.
class ExhaustSmoke : public Component {
public:
    void OnStart() override;
    void OnLate(float dt) override;

    static bool Smokes(const CorvaSim& sim, const BusState& bus);
    size_t Puffs() const;  // in the air now

private:
    struct Engine {
        Ref<Object> bus;
        bool smokes = false;
        float3 last{0};
        float speed = 0, pull = 0;  // m/s, and m/s² as they change
        float still = 0;            // seconds that it has stood
        float burst = 0;            // seconds that are left of it
        float tail = 0;             // where the body ends, along the bus

        void MeetsBus(Object& object);
        float3 Moves(float dt);  // by so much
    };
    void Puff(const Engine& engine, float3 velocity, float ago);

    Ref<Particles> smoke;
    std::map<int, Engine> engines;  // by the bus's uid
};
