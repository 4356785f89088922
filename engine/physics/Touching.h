#pragma once

#include "engine/physics/Contact.h"

class btCollisionObject;

// Who touches whom, from step to step.
class Touching {
public:
    void Watch(Collider& trigger) { triggers.push_back(&trigger); }
    void Forget(const Collider& collider) { std::erase(triggers, &collider); }
    bool Watches() const { return !triggers.empty(); }

    // After each step.
    void Tell();

private:
    struct Pair {
        Ref<Collider> one, other;
        float3 place{0}, normal{0}, velocity{0};  // as the first one feels it
    };
    using Pairs = std::vector<Pair>;

    static float3 VelocityAt(const Collider& collider, float3 place);
    void FindContacts(Pairs& found) const;
    void FindInTriggers(Pairs& found) const;
    static void Compare(Pairs& before, Pairs now, void (Component::*call)(const Contact&));

    std::vector<Collider*> triggers;
    Pairs contacts, entered;
};

// The collider that a part of the library's object stands for.
Collider* ColliderOf(const btCollisionObject& object, int part);
