#include "engine/objects/Object.h"

#include "engine/base/Log.h"
#include "engine/objects/Calls.h"
#include "engine/objects/World.h"

#include <algorithm>

Object::Object(std::string name, Scene& scene, Object* parent)
    : name(std::move(name)), scene(&scene), parent(parent),
      activeInScene(!parent || parent->activeInScene) {
    Siblings().push_back(this);
    ++treeStamp;
}

Object::~Object() {
    for (Object* child : children)
        delete child;
}

// ---- Tree ----

Object& Object::Add(std::string childName) {
    return *new Object(std::move(childName), *scene, this);
}

Object& Object::Root() {
    return parent ? parent->Root() : *this;
}

void Object::SetParent(Object* newParent, Pose keep) {
    if (newParent && newParent->IsBelow(*this)) {
        Log::Error("[Object] " + name + " cannot lie below itself");
        return;
    }
    if (newParent == parent) return;

    const float3 place = Position();
    const quat turn = Rotation();
    const float3 size = Scale();
    MoveTo(newParent, newParent ? *newParent->scene : *scene);
    if (keep == Pose::KeepLocal) return;
    SetPose(place, turn);
    SetScale(size);
}

bool Object::IsBelow(const Object& other) const {
    return this == &other || (parent && parent->IsBelow(other));
}

void Object::MoveTo(Object* newParent, Scene& newScene) {
    if (Gone()) return;
    std::erase(Siblings(), this);
    parent = newParent;
    SpreadScene(newScene);
    Siblings().push_back(this);
    ++treeStamp;
    PoseChanged();
    UpdateActive();
}

void Object::SpreadScene(Scene& newScene) {
    if (scene == &newScene) return;
    scene = &newScene;
    for (Object* child : children)
        child->SpreadScene(newScene);
}

void Object::Keep() {
    SetParent(nullptr);
    World::KeptScene().MoveHere(*this);
}

int Object::Index() const {
    const std::vector<Object*>& siblings = Siblings();
    return static_cast<int>(std::ranges::find(siblings, this) - siblings.begin());
}

void Object::SetIndex(int index) {
    std::vector<Object*>& siblings = Siblings();
    std::erase(siblings, this);
    const int last = static_cast<int>(siblings.size());
    siblings.insert(siblings.begin() + std::clamp(index, 0, last), this);
    ++treeStamp;
}

std::vector<Object*>& Object::Siblings() const {
    return parent ? parent->children : scene->roots;
}

Object* Object::Child(std::string_view path) const {
    const size_t slash = path.find('/');
    for (Object* child : children) {
        if (child->name != path.substr(0, slash)) continue;
        if (slash == path.npos) return child;
        if (Object* found = child->Child(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

Object* Object::Below(std::string_view exactName) const {
    for (Object* child : children) {
        if (child->name == exactName) return child;
        if (Object* found = child->Below(exactName)) return found;
    }
    return nullptr;
}

// ---- Components and switches ----

void Object::Attach(std::unique_ptr<Component> component, const ComponentType& type) {
    component->owner = this;
    component->type = &type;
    components.push_back(std::move(component));
    if (activeInScene) Calls::Wake({components.back().get()});
}

void Object::Remove(Component& component) {
    component.enabled = false;
    Calls::Rest(component);
    if (component.Gone()) return;  // its OnDisable has removed it
    component.Forget();

    const auto place = std::ranges::find(components, &component, &std::unique_ptr<Component>::get);
    Calls::Bury(std::move(*place));
    components.erase(place);
}

void Object::SetActive(bool on) {
    active = on;
    UpdateActive();
}

void Object::UpdateActive() {
    const bool on = active && (!parent || parent->activeInScene);
    if (activeInScene == on) return;

    std::vector<Component*> changed;
    SpreadActive(on, changed);
    ++treeStamp;
    if (on)
        Calls::Wake(std::move(changed));
    else
        std::ranges::for_each(changed, [](Component* each) { Calls::Rest(*each); });
}

void Object::SpreadActive(bool on, std::vector<Component*>& changed) {
    activeInScene = on;
    for (const auto& component : components)
        changed.push_back(component.get());
    for (Object* child : children) {
        if (child->active) child->SpreadActive(on, changed);
    }
}

// ---- The end ----

void Object::Destroy() {
    if (Leave()) Calls::Bury(std::unique_ptr<Object>(this));
}

void Object::DestroyNow() {
    if (!Leave()) return;
    Finish();
    Calls::Bury(std::unique_ptr<Object>(this));
}

bool Object::Leave() {
    SetActive(false);
    if (Gone()) return false;  // an OnDisable has destroyed it
    std::erase(Siblings(), this);
    parent = nullptr;
    ForgetAll();
    return true;
}

void Object::ForgetAll() {
    Forget();
    for (const auto& component : components)
        component->Forget();
    for (Object* child : children)
        child->ForgetAll();
}

void Object::Finish() {
    for (size_t i = children.size(); i-- > 0;)
        children[i]->Finish();
    for (size_t i = components.size(); i-- > 0;)
        Calls::Finish(*components[i]);
}
