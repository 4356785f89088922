#pragma once

#include "engine/base/Math.h"

#include <optional>
#include <variant>

class btDiscreteDynamicsWorld;
class Collider;
class Object;

constexpr int LayerWithoutRays = 2;
constexpr uint32_t MaskOf(auto... layers) {
    return (0u | ... | (1u << layers));
}

// Whom a question to the physics is about.
struct Among {
    uint32_t layers = ~MaskOf(LayerWithoutRays);
    bool triggers = true;
    bool sight = false;               // also finds what only hides things
    const Object* without = nullptr;  // leaves out this object with all below it
};

struct Hit {
    Collider* collider;
    Object* object;  // of the body that it is a part of, else its own
    float3 point, normal;
    float distance;
};

// All that is solid. It moves once in each physics step, after every OnPhysics. Questions can be
// asked at any time, and find all where it stands at that moment.
//
//   const auto ground = Physics::Ray(place, {0, -1, 0}, 6, {.triggers = false});
class Physics {
public:
    // What may be swept along a way, or laid over what stands there.
    struct Sphere {
        float3 centre;
        float radius;
    };
    struct Capsule {
        float3 from, to;  // the middles of its round ends
        float radius;
    };
    struct Cuboid {
        float3 centre, size;
        quat turn{1, 0, 0, 0};
    };

    using Form = std::variant<Sphere, Capsule, Cuboid>;

    // The nearest hit. What already holds the beginning is passed over.
    static std::optional<Hit> Ray(
        float3 from, float3 direction, float length, const Among& among = {});
    static std::optional<Hit> Sweep(
        const Form& form, float3 direction, float length, const Among& among = {});

    // Every collider on the way, the nearest first. A sweep also tells those that it begins in,
    // with distance 0.
    static std::vector<Hit> RayAll(
        float3 from, float3 direction, float length, const Among& among = {});
    static std::vector<Hit> SweepAll(
        const Form& form, float3 direction, float length, const Among& among = {});

    static std::vector<Collider*> Overlaps(const Form& form, const Among& among = {});

    // Bodies that were put elsewhere by hand are found there from the next frame on, or from now.
    static void Sync();

    static btDiscreteDynamicsWorld& Bullet();  // for the sources of this folder

private:
    friend class Collider;
    friend class RigidBody;
    friend class Touching;
    friend struct PhysicsState;

    static void PutLater(Collider& collider);  // before anything is asked or moves
    static void TakeOut(Collider& collider);
    static void PutAll();
    static std::vector<Collider*> InTrigger(const Collider& trigger);
    static void Step();
};
