#pragma once

#include "engine/objects/ComponentType.h"
#include "engine/objects/Ref.h"
#include "engine/sequences/Routine.h"

#include <functional>
#include <memory>

class Object;
class Scene;

// What an object does. Override the calls that you need; they come in the order in which they stand
// here.
//
// A class whose calls must come before or after others' says so with a number of its own, which
// counts in every phase (lower is earlier, 0 is usual):  static constexpr int Order = -100;
class Component : public Target {
public:
    Object& Owner() const { return *owner; }
    Scene& GetScene() const;

    // The neighbour of that type on the same object, or none.
    template <class T> T* Get() const;

    // The component's own switch. It works while its object is active as well.
    bool Enabled() const { return enabled; }
    void SetEnabled(bool on);
    bool Working() const { return working; }

    const ComponentType& Type() const { return *type; }

    // Runs the routine at once up to its first wait. It ends for good when the object goes inactive
    // or is destroyed, and goes on when only this component is off. On an inactive object nothing
    // starts.
    Sequence Start(Routine routine);
    void Stop(const Sequence& sequence);
    void StopAll();

    // The action comes once, after that many seconds, unless the sequence is stopped first.
    Sequence After(float seconds, std::function<void()> action);
    Sequence AfterReal(float seconds, std::function<void()> action);

    virtual void OnCreate() {}        // once, when the object is first active in a scene
    virtual void OnEnable() {}        // whenever it begins to work
    virtual void OnStart() {}         // once, before its first frame
    virtual void OnPhysics(float) {}  // each physics step
    virtual void OnFrame(float) {}    // each frame, in scaled seconds
    virtual void OnLate(float) {}     // after everything else of the frame
    virtual void OnDebugDraw() {}     // while drawing: immediate boxes and texts
    virtual void OnFocus(bool) {}     // the window gained or lost the keyboard
    virtual void OnPause() {}         // minimised or suspended: no frames until OnResume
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
