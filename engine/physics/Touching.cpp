#include "engine/physics/Touching.h"

#include "engine/objects/Calls.h"
#include "engine/physics/Bullet.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"

#include <algorithm>

Collider* ColliderOf(const btCollisionObject& object, int part) {
    const btCollisionShape* shape = object.getCollisionShape();
    if (shape->isCompound()) {
        const auto* whole = static_cast<const btCompoundShape*>(shape);
        if (part < 0 || part >= whole->getNumChildShapes()) return nullptr;
        shape = whole->getChildShape(part);
    }
    return static_cast<Collider*>(shape->getUserPointer());
}

namespace {

void TellOne(Ref<Collider> own, const Contact& contact, void (Component::*call)(const Contact&)) {
    Object& whole = own->Whole();
    Calls::Touch(own->Owner(), call, contact);
    if (own && &own->Owner() != &whole) Calls::Touch(whole, call, contact);
}

}  // namespace

// As they met: the step itself has stopped them.
float3 Touching::VelocityAt(const Collider& collider, float3 place) {
    return collider.body ? collider.body->VelocityBefore(place) : float3(0);
}

void Touching::FindContacts(Pairs& found) const {
    btDispatcher& dispatcher = *Physics::Bullet().getDispatcher();
    for (int i = 0; i < dispatcher.getNumManifolds(); ++i) {
        const btPersistentManifold& manifold = *dispatcher.getManifoldByIndexInternal(i);
        const btCollisionObject &one = *manifold.getBody0(), &other = *manifold.getBody1();
        for (int at = 0; at < manifold.getNumContacts(); ++at) {
            const btManifoldPoint& point = manifold.getContactPoint(at);
            if (point.getDistance() > 0) continue;
            Collider* const a = ColliderOf(one, point.m_index0);
            Collider* const b = ColliderOf(other, point.m_index1);
            if (!a || !b) continue;
            const float3 place = FromBullet(point.getPositionWorldOnB());
            found.push_back({a, b, place, FromBullet(point.m_normalWorldOnB),
                VelocityAt(*b, place) - VelocityAt(*a, place)});
        }
    }
}

void Touching::FindInTriggers(Pairs& found) const {
    for (Collider* trigger : triggers) {
        for (Collider* other : Physics::InTrigger(*trigger)) {
            if (&trigger->Whole() != &other->Whole()) found.push_back({trigger, other});
        }
    }
}

void Touching::Compare(Pairs& before, Pairs now, void (Component::*call)(const Contact&)) {
    for (Pair& pair : now) {
        if (pair.other < pair.one)
            pair = {pair.other, pair.one, pair.place, -pair.normal, -pair.velocity};
    }
    const auto names = [](const Pair& pair) { return std::tie(pair.one, pair.other); };
    std::ranges::stable_sort(now, {}, names);
    const auto again = std::ranges::unique(now, {}, names);
    now.erase(again.begin(), again.end());

    const Pairs last = std::exchange(before, now);
    const auto tell = [&](const Pair& pair, Contact::When when) {
        if (pair.one)
            TellOne(pair.one, {when, *pair.one, pair.other, pair.place, pair.normal, pair.velocity},
                call);
        if (pair.other)
            TellOne(pair.other,
                {when, *pair.other, pair.one, pair.place, -pair.normal, -pair.velocity}, call);
    };
    for (const Pair& pair : last) {
        if (!std::ranges::binary_search(now, names(pair), {}, names))
            tell({pair.one, pair.other}, Contact::Ends);
    }
    for (const Pair& pair : now) {
        const bool lasts = std::ranges::binary_search(last, names(pair), {}, names);
        tell(pair, lasts ? Contact::Lasts : Contact::Begins);
    }
}

void Touching::Tell() {
    Pairs now;
    FindContacts(now);
    Compare(contacts, std::move(now), &Component::OnContact);
    now = {};
    FindInTriggers(now);
    Compare(entered, std::move(now), &Component::OnTrigger);
}
