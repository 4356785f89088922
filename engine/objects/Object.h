#pragma once

#include "engine/base/Math.h"
#include "engine/objects/Component.h"

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

class Scene;

enum class Find { Active, All };           // whether a search passes over what is switched off
enum class Pose { KeepWorld, KeepLocal };  // what stays the same under a new parent

// One thing of a scene: a place in space, components that make it do something, and children.
// Its name is never changed by the engine, and names may repeat.
class Object final : public Target {
public:
    ~Object() override;

    std::string name;
    std::string tag;  // "MainCamera" marks the camera that rays and world canvases go through

    // ---- Place, in metres. x right, y up, z forward. Local values count from the parent. ----
    float3 Position() const { return float3(World()[3]); }
    quat Rotation() const { return World(), worldRotation; }
    float3 Scale() const;  // per axis, also nested and negative
    float3 LocalPosition() const { return position; }
    quat LocalRotation() const { return rotation; }
    float3 LocalScale() const { return scale; }
    void SetPosition(float3 place);
    void SetRotation(quat turn);
    void SetScale(float3 size);
    void SetLocalPosition(float3 place);
    void SetLocalRotation(quat turn);
    void SetLocalScale(float3 size);
    void SetPose(float3 place, quat turn);  // in the world, both at once

    // From this object's space to the world's.
    const mat4& World() const {
        if (poseStale) UpdatePose();
        return world;
    }
    float3 Right() const { return Rotation() * float3(1, 0, 0); }
    float3 Up() const { return Rotation() * float3(0, 1, 0); }
    float3 Forward() const { return Rotation() * float3(0, 0, 1); }
    float3 ToWorld(float3 localPoint) const;
    float3 ToLocal(float3 worldPoint) const;

    // Counts up whenever the world pose may have changed, also through a parent.
    uint32_t PoseStamp() const { return World(), poseStamp; }

    // Something that shows the object elsewhere, such as on the graphics card. It hears of a
    // new layer, and of a move, also through a parent; not again until somebody reads the new pose.
    class Follower {
    public:
        virtual void OnMove() = 0;

    protected:
        ~Follower() = default;

    private:
        friend class Object;
        Follower* next = nullptr;
    };
    void Follow(Follower& follower);
    void Unfollow(Follower& follower);

    // ---- Tree. Child order is drawing order. ----
    Object* Parent() const { return parent; }
    Object& Root();
    std::span<Object* const> Children() const { return children; }
    Object& Add(std::string childName);
    // Without a new parent it becomes a root of its scene.
    void SetParent(Object* newParent, Pose keep = Pose::KeepWorld);
    int Index() const;         // among the parent's children or the scene's roots
    void SetIndex(int index);  // 0 is first; beyond the end is last
    Scene& GetScene() const { return *scene; }

    // Counts up whenever any object comes, goes, is switched or changes its place in the tree.
    static uint32_t TreeStamp() { return treeStamp; }

    // Outlives scene changes, with all that is below it.
    void Keep();

    // ---- Components ----
    // On an active object OnCreate and OnEnable run before this returns; OnStart comes later, so
    // the caller can still fill in fields. While a scene or template is being built, all wait.
    template <class T, class... Args> T& Add(Args&&... args) {
        auto component = std::make_unique<T>(std::forward<Args>(args)...);
        T& added = *component;
        Attach(std::move(component), TypeOf<T>());
        return added;
    }
    template <class T> T* Get() const {
        for (const auto& component : components) {
            if (T* found = dynamic_cast<T*>(component.get())) return found;
        }
        return nullptr;
    }
    template <class T> T& GetOrAdd() {
        T* found = Get<T>();
        return found ? *found : Add<T>();
    }
    std::span<const std::unique_ptr<Component>> Components() const { return components; }
    void Remove(Component& component);

    // The nearest one above or below, this object first; below means depth first in child order.
    template <class T> T* Above() const;
    template <class T> T* Below(Find which = Find::Active) const;
    template <class T> std::vector<T*> AllBelow(Find which = Find::Active) const;

    // A child or grandchild by path ("Panel/Title"), switched off or not.
    Object* Child(std::string_view path) const;
    // The first of that exact name anywhere below, switched off or not.
    Object* Below(std::string_view exactName) const;

    // ---- Switches and layers ----
    bool Active() const { return active; }                // its own switch
    bool ActiveInScene() const { return activeInScene; }  // all parents are on, too
    void SetActive(bool on);
    int Layer() const { return layer; }
    void SetLayer(int newLayer);

    // Reads as none at once and is gone from tree, search, drawing and touch; its memory lasts
    // until the frame ends, so a button may destroy itself in its own click.
    void Destroy();
    void DestroyNow();  // finishes inside the call, children last first

private:
    friend class Calls;
    friend class Scene;

    Object(std::string name, Scene& scene, Object* parent);
    void Attach(std::unique_ptr<Component> component, const ComponentType& type);

    std::vector<Object*>& Siblings() const;
    bool IsBelow(const Object& other) const;
    void MoveTo(Object* newParent, Scene& newScene);
    void SpreadScene(Scene& newScene);
    void UpdateActive();
    void SpreadActive(bool on, std::vector<Component*>& changed);

    // Off, out of the tree and read as none; false if that had happened before.
    bool Leave();
    void ForgetAll();
    void Finish();  // every OnDestroy, last first

    void UpdatePose() const;
    void PoseChanged();
    void TellFollowers();

    static inline uint32_t treeStamp = 1;

    Scene* scene;
    Object* parent = nullptr;
    std::vector<Object*> children;
    std::vector<std::unique_ptr<Component>> components;

    float3 position{0};
    quat rotation{1, 0, 0, 0};
    float3 scale{1};
    mutable mat4 world{1};
    mutable quat worldRotation{1, 0, 0, 0};
    mutable float3 worldSide{1};  // -1 on each axis that is mirrored
    mutable uint32_t poseStamp = 0;
    mutable bool poseStale = true;  // and so are all below
    Follower* followers = nullptr;

    int layer = 0;
    bool active = true;
    bool activeInScene = false;
};

template <class T> T* Component::Get() const {
    return owner->Get<T>();
}

template <class T> T* Object::Above() const {
    for (const Object* at = this; at; at = at->parent) {
        if (T* found = at->Get<T>()) return found;
    }
    return nullptr;
}

template <class T> T* Object::Below(Find which) const {
    if (which == Find::Active && !activeInScene) return nullptr;
    if (T* found = Get<T>()) return found;
    for (Object* child : children) {
        if (T* found = child->Below<T>(which)) return found;
    }
    return nullptr;
}

template <class T> std::vector<T*> Object::AllBelow(Find which) const {
    std::vector<T*> all;
    auto collect = [&](auto& self, const Object& at) -> void {
        if (which == Find::Active && !at.activeInScene) return;
        for (const auto& component : at.components) {
            if (T* found = dynamic_cast<T*>(component.get())) all.push_back(found);
        }
        for (Object* child : at.children)
            self(self, *child);
    };
    collect(collect, *this);
    return all;
}
