#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <vector>

// A listener listens for as long as its subscription lives, so keep it beside what the listener
// uses.
using Subscription = std::shared_ptr<void>;

void LogThrownByListener();

// Something that others may want to hear of:
//
//   Event<const BusState&> OnBusDeparted;
//   departures = OnBusDeparted.Listen([this](const BusState& bus) { ... });
//   OnBusDeparted(bus);
//
// Listeners run at once, in the order in which they came. They may come, go and even destroy the
// event while it is raised: who comes is not called yet, who has gone is not called any more. One
// that throws is logged, and the rest still run.
template <class... Args> class Event {
    using Listener = std::function<void(Args...)>;

public:
    Event() = default;
    Event(const Event&) = delete;
    Event& operator=(const Event&) = delete;

    [[nodiscard]] Subscription Listen(Listener listener) {
        if (!list) list = std::make_shared<List>();
        if (!list->raising)
            std::erase_if(list->listeners, [](auto& each) { return each.expired(); });

        auto kept = std::make_shared<Listener>(std::move(listener));
        list->listeners.push_back(kept);
        return kept;
    }

    void operator()(Args... args) const {
        const std::shared_ptr<List> raised = list;
        if (!raised) return;

        raised->raising++;
        for (size_t i = 0, count = raised->listeners.size(); i < count; i++) {
            const std::shared_ptr<Listener> listener = raised->listeners[i].lock();
            if (!listener) continue;
            try {
                (*listener)(args...);
            } catch (...) {
                LogThrownByListener();
            }
        }
        raised->raising--;
    }

    bool HasListeners() const {
        return list &&
               !std::ranges::all_of(list->listeners, [](auto& each) { return each.expired(); });
    }

private:
    struct List {
        std::vector<std::weak_ptr<Listener>> listeners;
        int raising = 0;  // calls within calls; nobody is taken off the list meanwhile
    };
    std::shared_ptr<List> list;
};
