#include "engine/objects/Calls.h"

#include "engine/base/Log.h"
#include "engine/objects/World.h"

#include <algorithm>
#include <map>

namespace {

// Those that want one of the calls of a frame, by order number. Who ceases to work stays in here
// until the frame ends, so that a loop goes on undisturbed while components come and go.
struct CallList {
    ComponentType::Call kind;
    std::map<int, std::vector<Component*>> byOrder = {};
};

struct AllCalls {
    CallList physics{ComponentType::Physics};
    CallList frame{ComponentType::Frame};
    CallList late{ComponentType::Late};
    CallList debugDraw{ComponentType::DebugDraw};

    int building = 0;
    std::vector<Component*> asleep;     // placed by what is being built
    std::vector<Component*> newcomers;  // wait for OnStart
    bool someRest = false;              // among the above are some that no longer work

    std::vector<std::unique_ptr<Object>> buriedObjects;
    std::vector<std::unique_ptr<Component>> buriedComponents;
};

// Never destroyed: nothing may be called any more when main has ended.
AllCalls& calls = *new AllCalls;

CallList* const lists[] = {&calls.physics, &calls.frame, &calls.late, &calls.debugDraw};

void SortByOrder(std::vector<Component*>& components) {
    std::ranges::stable_sort(
        components, {}, [](const Component* each) { return each->Type().order; });
}

template <class Function, class... Args>
void Call(Component& component, const Function& call, Args... args) {
    try {
        std::invoke(call, component, args...);
    } catch (...) {
        Log::Thrown(component.Type().name);
    }
}

template <class... Args>
void CallAll(CallList& list, void (Component::*call)(Args...), Args... args) {
    for (auto& [order, components] : list.byOrder) {
        // By index, since a call may add others.
        for (size_t i = 0; i < components.size(); ++i) {
            if (components[i]->Working()) Call(*components[i], call, args...);
        }
    }
}

template <class Function> void CallEach(const Object& object, const Function& call) {
    for (size_t i = 0; i < object.Components().size(); ++i) {
        Component& each = *object.Components()[i];
        if (each.Working()) Call(each, call);
    }
}

}  // namespace

void Calls::Build(const std::function<void()>& build) {
    ++calls.building;
    try {
        build();
    } catch (...) {
        Log::Thrown("Builder");
    }
    if (--calls.building == 0) Wake(std::exchange(calls.asleep, {}));
}

void Calls::Wake(std::vector<Component*> components) {
    if (calls.building) {
        calls.asleep.insert(calls.asleep.end(), components.begin(), components.end());
        return;
    }
    SortByOrder(components);
    for (Component* each : components) {
        if (each->created || each->Gone() || !each->Owner().ActiveInScene()) continue;
        each->created = true;
        Call(*each, &Component::OnCreate);
    }
    for (Component* each : components)
        Update(*each);
}

void Calls::Update(Component& component) {
    const bool works = component.enabled && component.created && !component.Gone() &&
                       component.Owner().ActiveInScene();
    if (component.working == works) return;
    component.working = works;
    if (!works) {
        calls.someRest = true;
        Call(component, &Component::OnDisable);
        return;
    }
    if (component.started)
        Enlist(component);
    else
        calls.newcomers.push_back(&component);
    Call(component, &Component::OnEnable);
}

void Calls::Enlist(Component& component) {
    if (component.listed) return;
    component.listed = true;
    const ComponentType& type = component.Type();
    for (CallList* list : lists) {
        if (type.calls & list->kind) list->byOrder[type.order].push_back(&component);
    }
}

void Calls::Start() {
    // An OnStart that builds a screen makes newcomers of its own: they start in the same frame.
    while (!calls.newcomers.empty()) {
        std::vector<Component*> newcomers = std::exchange(calls.newcomers, {});
        SortByOrder(newcomers);
        for (Component* each : newcomers) {
            if (!each->working || each->started) continue;
            each->started = true;
            Enlist(*each);
            Call(*each, &Component::OnStart);
        }
    }
}

void Calls::Physics(float dt) {
    CallAll(calls.physics, &Component::OnPhysics, dt);
}

void Calls::Frame(float dt) {
    CallAll(calls.frame, &Component::OnFrame, dt);
}

void Calls::Late(float dt) {
    CallAll(calls.late, &Component::OnLate, dt);
}

void Calls::DebugDraw() {
    CallAll(calls.debugDraw, &Component::OnDebugDraw);
}

void Calls::Pose(const Object& object) {
    CallEach(object, &Component::OnPose);
}

void Calls::Touch(
    const Object& object, void (Component::*call)(const Contact&), const Contact& contact) {
    CallEach(object, [&](Component& each) { (each.*call)(contact); });
}

void Calls::Everywhere(const std::function<void(Component&)>& call) {
    std::vector<Component*> all = FindAll<Component>();
    SortByOrder(all);
    for (Component* each : all) {
        if (each->working) Call(*each, call);
    }
}

void Calls::Rest(Component& component) {
    Update(component);
    component.StopAll();
}

void Calls::Bury(std::unique_ptr<Object> object) {
    calls.buriedObjects.push_back(std::move(object));
}

void Calls::Bury(std::unique_ptr<Component> component) {
    calls.buriedComponents.push_back(std::move(component));
}

void Calls::Finish(Component& component) {
    if (!std::exchange(component.created, false)) return;
    Call(component, &Component::OnDestroy);
}

void Calls::FreeBuried() {
    // An OnDestroy may bury more, which goes in the same frame.
    size_t objects = 0, components = 0;
    while (objects < calls.buriedObjects.size() || components < calls.buriedComponents.size()) {
        if (components < calls.buriedComponents.size())
            Finish(*calls.buriedComponents[components++]);
        else
            calls.buriedObjects[objects++]->Finish();
    }
    if (calls.someRest) DropResting();

    // Moved out first, since a destructor may bury more as well.
    const auto freedComponents = std::exchange(calls.buriedComponents, {});
    const auto freedObjects = std::exchange(calls.buriedObjects, {});
}

void Calls::DropResting() {
    const auto rests = [](Component* each) {
        if (!each->working) each->listed = false;
        return !each->working;
    };
    std::erase_if(calls.newcomers, rests);
    for (CallList* list : lists) {
        for (auto& [order, components] : list->byOrder)
            std::erase_if(components, rests);
    }
    calls.someRest = false;
}
