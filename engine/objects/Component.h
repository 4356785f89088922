#pragma once

#include "engine/objects/ComponentType.h"
#include "engine/objects/Ref.h"
#include "engine/sequences/Routine.h"

#include <functional>
#include <memory>
#include <type_traits>

class Object;
class Scene;
struct Contact;

// What an object does. Override the calls that you need; they come in the order below.
class Component : public Target {
public:
    // A class whose calls must come before or after others' has a number of its own. It counts in
    // every phase, and lower is earlier.
    static constexpr int Order = 0;

    Object& Owner() const { return *owner; }
    Scene& GetScene() const;

    // The neighbour of that type on the same object, or none.
    template <class T> T* Get() const;

    // The component's own switch. It works while its object is active as well.
    bool Enabled() const { return enabled; }
    void SetEnabled(bool on);
    bool Working() const { return working; }

    const ComponentType& Type() const { return *type; }

    // Runs at once up to the first wait. It ends for good when the object goes inactive or is
    // destroyed, and goes on when only this component is off. On an inactive object nothing starts.
    Sequence Start(Routine routine);
    void Stop(const Sequence& sequence);
    void StopAll();

    // The action comes once, after that many seconds, unless the sequence is stopped first.
    Sequence After(float seconds, std::function<void()> action);
    Sequence AfterReal(float seconds, std::function<void()> action);

    virtual void OnCreate() {}                 // once, when the object is first active in a scene
    virtual void OnEnable() {}                 // whenever it begins to work
    virtual void OnStart() {}                  // once, before its first frame
    virtual void OnPhysics(float) {}           // each physics step
    virtual void OnContact(const Contact&) {}  // within the physics steps: something solid is hit
    virtual void OnTrigger(const Contact&) {}  // the same for triggers, which stop nobody
    virtual void OnFrame(float) {}             // each frame, in scaled seconds
    virtual void OnPose() {}       // its figure has a new pose: time for goals. Not while unseen
    virtual void OnLate(float) {}  // after everything else of the frame
    virtual void OnDebugDraw() {}  // while drawing: immediate boxes and texts
    virtual void OnFocus(bool) {}  // the window gained or lost the keyboard
    virtual void OnPause() {}      // minimised or suspended: no frames until OnResume
    virtual void OnResume() {}
    virtual void OnQuit() {}
    virtual void OnDisable() {}  // whenever it ceases to work, also before the end
    virtual void OnDestroy() {}  // at the end, if OnCreate ran

private:
    friend class Calls;
    friend class Object;

    Object* owner = nullptr;
    const ComponentType* type = nullptr;
    std::unique_ptr<RoutineList> routines;  // none until the first one starts
    bool enabled = true;
    bool working = false;
    bool created = false;  // OnCreate has come, and OnDestroy not yet
    bool started = false;
    bool listed = false;  // stands in the lists of those that are called each frame
};

namespace detail {

int NextTypeIndex();

template <class T> constexpr std::string_view ClassName() {
    std::string_view text = __PRETTY_FUNCTION__;  // "... ClassName() [T = Name]"
    text.remove_prefix(text.find("T = ") + 4);
    text.remove_suffix(1);
    const size_t colons = text.rfind("::");
    return colons == text.npos ? text : text.substr(colons + 2);
}

// The method of a class that does not override it is Component's own, also by its type.
template <class Own, class Inherited>
constexpr uint32_t IfOverridden(Own, Inherited, ComponentType::Call call) {
    return std::is_same_v<Own, Inherited> ? 0 : call;
}

}  // namespace detail

template <class T> const ComponentType& TypeOf() {
    using detail::IfOverridden;
    static const ComponentType type{
        .name = detail::ClassName<T>(),
        .order = T::Order,
        .calls = IfOverridden(&T::OnPhysics, &Component::OnPhysics, ComponentType::Physics) |
                 IfOverridden(&T::OnFrame, &Component::OnFrame, ComponentType::Frame) |
                 IfOverridden(&T::OnLate, &Component::OnLate, ComponentType::Late) |
                 IfOverridden(&T::OnDebugDraw, &Component::OnDebugDraw, ComponentType::DebugDraw),
        .index = detail::NextTypeIndex(),
    };
    return type;
}
