#pragma once

#include "engine/objects/Object.h"

class CabDoor;

// Shows how somebody gets out of a cab through its door, and in again. For everybody else he is
// where he goes already.
class Climbing : public Component {
public:
    static constexpr int Order = 1;  // after he has walked

    // From where he sat or stood a moment ago, in the world.
    void Down(Object& vehicle, float3 seat, quat turn);
    void Up(Object& vehicle, float3 ground, quat turn);
    bool Busy() const { return bool(cab); }
    std::function<bool()> hurries = [] { return false; };

    void OnFrame(float dt) override;
    void OnDisable() override;

private:
    enum class Does { Waits, Rises, Climbs, Steps, Stands, Sits };
    struct Stand {
        float3 place;  // in the cab's space
        quat turn;
    };
    struct Leg {
        Does does;
        Stand to;
        float seconds;
    };
    void Begin(Object& vehicle, float3 place, quat turn);
    Stand Here() const;
    Stand Doorway(const Stand& seat, float ground) const;
    void Do(const Leg& leg);
    void End();

    Ref<Object> cab;
    Ref<CabDoor> door;
    Stand from;
    std::vector<Leg> legs;  // that are left
    float share = 0;        // of the first one
};
