#pragma once

#include "engine/objects/Component.h"

#include <functional>
#include <memory>
#include <vector>

// Who is called when: the inner side of World. It wakes what is new, keeps flat lists of those that
// want to hear of each frame, and frees what is gone.
class Calls {
public:
    // The object of these has become active: first all OnCreate come, then all OnEnable, by order
    // number. While something is being built, they wait for its end.
    static void Wake(std::vector<Component*> components);
    static void Build(const std::function<void()>& build);

    // Brings OnEnable or OnDisable if the component should begin or cease to work.
    static void Update(Component& component);
    static void Rest(Component& component);  // ends its sequences as well

    static void Start();  // OnStart of the newcomers
    static void Physics(float dt);
    static void Frame(float dt);
    static void Late(float dt);
    static void DebugDraw();
    // From parts of the engine that have calls of their own: to all of one object that work.
    static void Pose(const Object& object);
    static void Touch(
        const Object& object, void (Component::*call)(const Contact&), const Contact& contact);
    static void Everywhere(const std::function<void(Component&)>& call);  // to all that work

    // What was destroyed lives on until the frame ends, since its own code may be running.
    static void Bury(std::unique_ptr<Object> object);
    static void Bury(std::unique_ptr<Component> component);
    static void Finish(Component& component);  // OnDestroy, unless it has come already
    static void FreeBuried();

private:
    static void Enlist(Component& component);
    static void DropResting();
};
