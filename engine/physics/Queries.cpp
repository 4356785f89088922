#include "engine/physics/Bullet.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/Touching.h"

#include <algorithm>

namespace {

bool IsBelow(const Object& object, const Object* above) {
    const Object* at = &object;
    while (at && at != above)
        at = at->Parent();
    return at;
}

bool Counts(const Among& among, const Collider& collider) {
    return (among.layers >> collider.Owner().Layer() & 1) &&
           (among.triggers || !collider.trigger) && (among.sight || !collider.onlyHides) &&
           !(among.without && IsBelow(collider.Owner(), among.without));
}

// Passes over whole bodies without looking at their parts.
bool MayCount(const Among& among, const btBroadphaseProxy& proxy) {
    const auto& object = *static_cast<btCollisionObject*>(proxy.m_clientObject);
    if (object.getCollisionShape()->isCompound())
        return !among.without ||
               !IsBelow(*static_cast<Object*>(object.getUserPointer()), among.without);
    const Collider* collider = ColliderOf(object, 0);
    return collider && Counts(among, *collider);
}

// What a ray and a sweep have in common: they hand over hits in no order, and one for each triangle
// of a mesh.
class Hits {
public:
    Hits(const Among& among, float length) : among(among), length(length) {}

    template <class Local>
    void Add(const btCollisionObject& object, const Local& hit, const btVector3& point,
        btVector3 normal, bool inWorld) {
        const int part = hit.m_localShapeInfo ? hit.m_localShapeInfo->m_triangleIndex : 0;
        Collider* collider = ColliderOf(object, part);
        if (!collider || !Counts(among, *collider)) return;
        if (!inWorld) normal = object.getWorldTransform().getBasis() * normal;
        all.push_back({collider, static_cast<Object*>(object.getUserPointer()), FromBullet(point),
            FromBullet(normal), float(hit.m_hitFraction) * length});
    }

    std::vector<Hit> Sorted() {
        std::ranges::stable_sort(all, {}, &Hit::distance);
        std::vector<Hit> first;
        for (const Hit& hit : all) {
            if (!std::ranges::count(first, hit.collider, &Hit::collider)) first.push_back(hit);
        }
        return first;
    }

    const Among& among;
    const float length;
    std::vector<Hit> all;
};

struct RayHits : btCollisionWorld::RayResultCallback {
    RayHits(const Among& among, float length, const btVector3& from, const btVector3& way)
        : hits(among, length), from(from), way(way) {}

    bool needsCollision(btBroadphaseProxy* proxy) const override {
        return MayCount(hits.among, *proxy);
    }
    btScalar addSingleResult(btCollisionWorld::LocalRayResult& hit, bool inWorld) override {
        const size_t before = hits.all.size();
        hits.Add(*hit.m_collisionObject, hit, from + way * hit.m_hitFraction, hit.m_hitNormalLocal,
            inWorld);
        // What lies behind the nearest hit need not be looked at.
        if (onlyNearest && hits.all.size() > before) m_closestHitFraction = hit.m_hitFraction;
        return m_closestHitFraction;
    }

    Hits hits;
    btVector3 from, way;
    bool onlyNearest = false;
};

RayHits Cast(float3 from, float3 direction, float length, const Among& among, bool onlyNearest) {
    const btVector3 begin = ToBullet(from), way = ToBullet(direction * length);
    RayHits ray(among, length, begin, way);
    ray.onlyNearest = onlyNearest;
    Physics::Bullet().rayTest(begin, begin + way, ray);
    return ray;
}

struct SweepHits : btCollisionWorld::ConvexResultCallback {
    SweepHits(const Among& among, float length) : hits(among, length) {}

    bool needsCollision(btBroadphaseProxy* proxy) const override {
        return MayCount(hits.among, *proxy);
    }
    btScalar addSingleResult(btCollisionWorld::LocalConvexResult& hit, bool inWorld) override {
        hits.Add(
            *hit.m_hitCollisionObject, hit, hit.m_hitPointLocal, hit.m_hitNormalLocal, inWorld);
        return 1;
    }

    Hits hits;
};

// Where the surfaces of colliders are closest to an object's own.
struct Near : btCollisionWorld::ContactResultCallback {
    Near(const btCollisionObject& probe, const Among& among) : probe(probe), among(among) {}

    bool needsCollision(btBroadphaseProxy* proxy) const override { return MayCount(among, *proxy); }
    btScalar addSingleResult(btManifoldPoint& point, const btCollisionObjectWrapper* one, int,
        int part, const btCollisionObjectWrapper* other, int, int otherPart) override {
        const bool first = one->getCollisionObject() == &probe;
        Collider* collider = first ? ColliderOf(*other->getCollisionObject(), otherPart)
                                   : ColliderOf(*one->getCollisionObject(), part);
        const float3 place = FromBullet(
            first ? point.getPositionWorldOnB() : point.getPositionWorldOnA());
        if (collider && Counts(among, *collider))
            all.push_back(
                {.collider = collider, .point = place, .distance = float(point.getDistance())});
        return 0;
    }

    const btCollisionObject& probe;
    const Among& among;
    std::vector<Hit> all;
};

std::vector<Collider*> FindTouched(btCollisionObject& probe, Near&& near) {
    Physics::Bullet().contactTest(&probe, near);
    std::vector<Collider*> touched;
    for (const Hit& hit : near.all) {
        if (hit.distance <= 0 && !std::ranges::count(touched, hit.collider))
            touched.push_back(hit.collider);
    }
    return touched;
}

// A form as the library wants it.
struct Probe {
    explicit Probe(const Physics::Sphere& sphere)
        : shape(std::make_unique<btSphereShape>(sphere.radius)),
          pose(ToBullet(sphere.centre, quat(1, 0, 0, 0))) {}
    explicit Probe(const Physics::Capsule& capsule) {
        const float3 way = capsule.to - capsule.from;
        shape = std::make_unique<btCapsuleShape>(capsule.radius, glm::length(way));  // along y
        pose = ToBullet((capsule.from + capsule.to) / 2.0f,
            Unit(way) == float3(0) ? quat(1, 0, 0, 0) : LookAlong(way) * Euler(90, 0));
    }
    explicit Probe(const Physics::Cuboid& cuboid)
        : shape(std::make_unique<btBoxShape>(ToBullet(cuboid.size / 2.0f))),
          pose(ToBullet(cuboid.centre, cuboid.turn)) {}

    std::unique_ptr<btConvexShape> shape;
    btTransform pose;
};
Probe ProbeOf(const Physics::Form& form) {
    return std::visit([](const auto& each) { return Probe(each); }, form);
}

std::vector<Collider*> FindTouched(const Probe& probe, const Among& among) {
    btCollisionObject object;
    object.setCollisionShape(probe.shape.get());
    object.setWorldTransform(probe.pose);
    return FindTouched(object, Near(object, among));
}

}  // namespace

std::optional<Hit> Physics::Ray(float3 from, float3 direction, float length, const Among& among) {
    PutAll();
    const RayHits ray = Cast(from, direction, length, among, true);
    if (ray.hits.all.empty()) return {};
    return *std::ranges::min_element(ray.hits.all, {}, &Hit::distance);
}

std::vector<Hit> Physics::RayAll(float3 from, float3 direction, float length, const Among& among) {
    PutAll();
    return Cast(from, direction, length, among, false).hits.Sorted();
}

std::vector<Hit> Physics::SweepAll(
    const Form& form, float3 direction, float length, const Among& among) {
    PutAll();
    const Probe probe = ProbeOf(form);
    btTransform end = probe.pose;
    end.getOrigin() += ToBullet(direction * length);
    SweepHits sweep(among, length);
    Bullet().convexSweepTest(probe.shape.get(), probe.pose, end, sweep);

    const float3 start = FromBullet(probe.pose.getOrigin());
    for (Collider* held : FindTouched(probe, among))
        sweep.hits.all.insert(sweep.hits.all.begin(), {held, &held->Whole(), start, -direction, 0});
    return sweep.hits.Sorted();
}

std::optional<Hit> Physics::Sweep(
    const Form& form, float3 direction, float length, const Among& among) {
    for (const Hit& hit : SweepAll(form, direction, length, among)) {
        if (hit.distance > 0) return hit;
    }
    return {};
}

std::vector<Collider*> Physics::Overlaps(const Form& form, const Among& among) {
    PutAll();
    return FindTouched(ProbeOf(form), among);
}

// What stands where it was made tells nobody, or each trigger would hear of its ground.
std::vector<Collider*> Physics::InTrigger(const Collider& trigger) {
    struct Movers : Near {
        using Near::Near;
        bool needsCollision(btBroadphaseProxy* proxy) const override {
            const auto& object = *static_cast<btCollisionObject*>(proxy->m_clientObject);
            const Collider* collider = ColliderOf(object, 0);
            return collider && collider->Moves();
        }
    };
    const Among all{.layers = ~0u};
    if (trigger.Moves()) return FindTouched(*trigger.solid, Near(*trigger.solid, all));
    return FindTouched(*trigger.solid, Movers(*trigger.solid, all));
}

float3 Collider::Nearest(float3 place) const {
    Physics::Sync();
    btCollisionObject* const own = body ? &body->Bullet() : solid.get();
    if (!own) return place;
    btSphereShape point(0);
    btCollisionObject probe;
    probe.setCollisionShape(&point);
    probe.setWorldTransform(ToBullet(place, quat(1, 0, 0, 0)));
    const Among all{.layers = ~0u};
    Near near(probe, all);
    const Bounds box = InWorld();
    near.m_closestDistanceThreshold = glm::distance(place, box.Centre()) + glm::length(box.Size());
    Physics::Bullet().contactPairTest(&probe, own, near);

    std::erase_if(near.all, [&](const Hit& hit) { return hit.collider != this; });
    const auto nearest = std::ranges::min_element(near.all, {}, &Hit::distance);
    return nearest == near.all.end() || nearest->distance <= 0 ? place : nearest->point;
}
