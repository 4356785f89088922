/*
 * Turns the mouse and the fingers into calls on the listeners of the objects under them. Update
 * handles the mouse first and then each touch: Begin looks up who hears of the press and keeps a
 * Press for that pointer, Move follows it and may make a drag of it, and End removes it and tells
 * of the release. All of this shares one state, which also remembers the latest click or opening,
 * so that a hasty second click does not hit what has just appeared.
 */
#include "engine/canvas/Pointer.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Control.h"
#include "engine/device/Input.h"

#include <map>
#include <optional>
#include <ranges>

namespace {

constexpr float DragPixels = 10;
constexpr double DoubleClickSeconds = 0.35;
constexpr float DoubleClickPixels = 32;

// What a pointer that is down has begun.
struct Press {
    PointerEvent event;
    Ref<Object> pressed, clicked, dragged;  // who hears of each
    bool tooSoon = false;                   // for a click
};

// What the player has just done, or what has opened by itself. He sees it from the next frame on.
struct News {
    std::string clicked;          // the name: it may have been drawn anew since
    std::optional<float2> place;  // everywhere, if there is none
    std::optional<double> seenSince;
};

struct State {
    std::map<int, Press> presses;     // by pointer
    std::map<int, Ref<Object>> over;  // what each one has entered
    Ref<Object> selected;
    std::optional<News> news;
    bool telling = false;  // somebody of a click
};
State state;
const Subscription clear = World::OnClear().Listen([] { state.news.reset(); });

// News that has not been seen yet makes any press near it too soon. Once seen at 10.00, it blocks
// a press at 10.30 but not one at 10.40. A button of the same name may be pressed again quickly,
// unless it is meant for once. Without a place on both sides the distance does not count.
bool TooSoon(const Object& object, std::optional<float2> place) {
    if (!state.news) return false;
    const News& news = *state.news;
    if (news.seenSince && Input::PressedAt() >= *news.seenSince + DoubleClickSeconds) return false;
    if (place && news.place && glm::distance(*place, *news.place) > DoubleClickPixels) return false;
    const Button* button = object.Get<Button>();
    return object.name != news.clicked || (button && button->once);
}

template <class Do> void ForListeners(const Object& object, Do&& act) {
    for (const auto& component : object.Components()) {
        auto* listener = dynamic_cast<PointerListener*>(component.get());
        if (listener && listener->Working()) act(*listener);
    }
}

Object* ListenerAbove(Object* hit, PointerCall call) {
    // Climbs from what was hit to the nearest object that listens, so a picture on a button leads
    // to the button.
    for (; hit; hit = hit->Parent()) {
        bool hears = false;
        ForListeners(*hit, [&](const PointerListener& each) { hears |= each.Hears(call); });
        if (hears) return hit;
    }
    return nullptr;
}

void Tell(const Ref<Object>& object, PointerCall call, const PointerEvent& event) {
    if (!object) return;
    // The first one may destroy the object. The others still hear the call, or a button that closes
    // its own dialog would make no sound. They are there until the frame ends.
    std::vector<PointerListener*> listeners;
    ForListeners(*object, [&](PointerListener& each) { listeners.push_back(&each); });
    for (PointerListener* each : listeners) {
        try {
            each->Hear(call, event);
        } catch (...) {
            Log::Thrown(each->Type().name);
        }
    }
}

Object* Hit(float2 place) {
    const std::vector<Object*> under = Pointer::Under(place);
    return under.empty() ? nullptr : under.front();
}

// The new object is stored before anybody is told, and the old one hears Exit before the new one
// hears Enter. With no hit there is just the Exit.
void Hover(int pointer, Object* hit, const PointerEvent& event) {
    Ref<Object>& over = state.over[pointer];
    const Ref<Object> now = ListenerAbove(hit, PointerCall::Enter);
    if (over == now) return;
    Tell(std::exchange(over, now), PointerCall::Exit, event);
    Tell(now, PointerCall::Enter, event);
}

void Begin(int pointer, float2 place) {
    Object* hit = Hit(place);
    // The three are looked up separately: on a button in a list, the button may hear of the press
    // and the click while the list hears of the drag.
    Press press{
        .event = {.pointer = pointer, .place = place, .pressedAt = place},
        .pressed = ListenerAbove(hit, PointerCall::Down),
        .clicked = ListenerAbove(hit, PointerCall::Click),
        .dragged = ListenerAbove(hit, PointerCall::Drag),
    };
    press.tooSoon = press.clicked && TooSoon(*press.clicked, place);
    // Stored before the calls, so that a listener disabled by one of them is found in OnDisable
    // and hears Up.
    state.presses[pointer] = press;
    Pointer::Select(press.pressed && press.pressed->Get<Control>() ? press.pressed.Get() : nullptr);
    Tell(press.dragged, PointerCall::Grab, press.event);
    Tell(press.pressed, PointerCall::Down, press.event);
}

void Move(int pointer, float2 place) {
    const auto found = state.presses.find(pointer);
    // The mouse comes here each frame for buttons that are not held as well.
    if (found == state.presses.end()) return;
    Press& press = found->second;
    press.event.moved = place - press.event.place;
    press.event.place = place;

    // Measured from where the press began, not from the last step, so slow movements add up to a
    // drag too. Exactly 10 pixels are not enough yet.
    if (!press.event.dragging && press.dragged &&
        glm::distance(place, press.event.pressedAt) > DragPixels) {
        press.event.dragging = true;
        press.clicked = nullptr;
        // A drag that scrolls a list lets go of the button on which it began.
        if (press.pressed != press.dragged)
            Tell(std::exchange(press.pressed, {}), PointerCall::Up, press.event);
        Tell(press.dragged, PointerCall::BeginDrag, press.event);
    }
    if (press.event.dragging && press.event.moved != float2(0))
        Tell(press.dragged, PointerCall::Drag, press.event);
}

// Also on the world behind the canvas, which may answer with a dialog.
void Click(const Press& press) {
    const PointerEvent& event = press.event;
    // The release must find the same listener as the press. If neither found one, that counts as
    // the same, and the click on the world is remembered with an empty name.
    if (event.dragging || press.clicked != ListenerAbove(Hit(event.place), PointerCall::Click))
        return;
    state.news = {.clicked = press.clicked ? press.clicked->name : "", .place = event.place};
    // While this is set, Opened leaves the news alone, so a dialog opened by the click is still
    // guarded at the place of the click.
    state.telling = true;
    Tell(press.clicked, PointerCall::Click, event);
    state.telling = false;
}

void End(int pointer, float2 place, bool cancelled) {
    // The last stretch counts too: a pointer that lets go far away becomes a drag here and does
    // not click.
    Move(pointer, place);
    const auto found = state.presses.find(pointer);
    if (found == state.presses.end()) return;
    // Copied and erased before the calls. A listener that gets disabled while it hears Up would
    // otherwise find the press in OnDisable and hear Up again.
    const Press press = found->second;
    state.presses.erase(found);

    Tell(press.pressed, PointerCall::Up, press.event);
    // A cancelled touch skips the click, but Up and EndDrag still come, so nothing stays pressed
    // or grabbed.
    if (!press.tooSoon && !cancelled) Click(press);
    if (press.event.dragging) Tell(press.dragged, PointerCall::EndDrag, press.event);
}

void UpdateMouse() {
    const float2 place = Input::Mouse();
    Object* hit = Hit(place);
    Hover(-1, hit, {.place = place});
    if (Input::Wheel() != 0) {
        const PointerEvent event{.place = place, .notches = Input::Wheel()};
        Tell(ListenerAbove(hit, PointerCall::Wheel), PointerCall::Wheel, event);
    }
    for (int button = 0; button < 3; ++button) {
        // The buttons are -1, -2 and -3; a negative number means the mouse in OverCanvas too.
        const int pointer = -1 - button;
        if (Input::ButtonDown(button))
            Begin(pointer, place);
        else if (Input::ButtonUp(button))
            End(pointer, place, false);
        else
            Move(pointer, place);
    }
}

void UpdateFinger(const Touch& touch) {
    using enum Touch::State;
    const bool ends = touch.state == Ended || touch.state == Cancelled;
    if (ends) End(touch.id, touch.place, touch.state == Cancelled);
    // After End, so that a finger's click comes before its Exit, and before Begin, so that Enter
    // comes before Down.
    Hover(touch.id, ends ? nullptr : Hit(touch.place), {.pointer = touch.id, .place = touch.place});
    if (touch.state == Began)
        Begin(touch.id, touch.place);
    else if (!ends)
        Move(touch.id, touch.place);
}

}  // namespace

void PointerListener::OnDisable() {
    CanvasPart::OnDisable();
    // Goes over a copy, as Hear may change the presses. The later release passes this listener by,
    // since Tell leaves out those that do not work.
    for (const auto& [pointer, press] : std::map(state.presses)) {
        if (press.pressed == &Owner()) Hear(PointerCall::Up, press.event);
    }
}

// Answers for the calls by which listeners are looked up. Up goes to whoever was found for Down,
// Exit to whoever was found for Enter, and the start and end of a drag to whoever was found for
// Drag, so having just one of a group is enough.
bool PointerEvents::Hears(PointerCall call) const {
    switch (call) {
    case PointerCall::Down: return !down.empty() || !up.empty();
    case PointerCall::Click: return !click.empty();
    case PointerCall::Enter: return !enter.empty() || !exit.empty();
    case PointerCall::Drag: return !beginDrag.empty() || !drag.empty() || !endDrag.empty();
    case PointerCall::Wheel: return !wheel.empty();
    default: return false;
    }
}

void PointerEvents::Hear(PointerCall call, const PointerEvent& event) {
    // A copy, since a call may add others.
    auto run = [&](std::vector<Call> calls) {
        for (const Call& each : calls)
            each(event);
    };
    switch (call) {
    case PointerCall::Down: return run(down);
    case PointerCall::Up: return run(up);
    case PointerCall::Click: return run(click);
    case PointerCall::Enter: return run(enter);
    case PointerCall::Exit: return run(exit);
    case PointerCall::BeginDrag: return run(beginDrag);
    case PointerCall::Drag: return run(drag);
    case PointerCall::EndDrag: return run(endDrag);
    case PointerCall::Wheel:
        for (const auto& each : std::vector(wheel))
            each(event.notches);
        return;
    case PointerCall::Grab: return;
    }
}

bool Pointer::OverCanvas(int pointer) {
    if (pointer < 0) return Hit(Input::Mouse());
    // A finger that is no longer among the touching ones is over nothing.
    const auto finger = std::ranges::find(Input::Fingers(), pointer, &Touch::id);
    return finger != Input::Fingers().end() && Hit(finger->place);
}

std::vector<Object*> Pointer::Under(float2 place) {
    std::vector<Object*> found;
    // Backwards, since what is drawn later lies on top; Hit relies on the topmost being first.
    for (const CanvasLayer* layer : Canvas::Layers() | std::views::reverse) {
        for (const CanvasLayer::Touchable& each : layer->touchables | std::views::reverse) {
            if (each.seen.Has(place) && each.box->Has(place)) found.push_back(&each.box->Owner());
        }
    }
    return found;
}

Object* Pointer::Selected() {
    return state.selected.Get();
}

void Pointer::Select(Object* object) {
    if (state.selected == object) return;
    // The selection has already changed when the controls hear of it: first the old one with
    // false, then the new one with true. Either may be missing.
    const Ref<Object> before = std::exchange(state.selected, object);
    for (const Ref<Object>& each : {before, state.selected}) {
        Control* control = each ? each->Get<Control>() : nullptr;
        if (!control) continue;
        control->OnSelected(each == state.selected);
        if (Box* box = control->Get<Box>()) box->Touch();
    }
}

void Pointer::PressKeys() {
    const bool enter = Input::Down(Key::Enter), escape = Input::Down(Key::Escape);
    if (!enter && !escape) return;
    // The topmost one. What lies below a dialog is out of reach.
    for (const CanvasLayer* layer : Canvas::Layers() | std::views::reverse) {
        for (const CanvasLayer::Touchable& each : layer->touchables | std::views::reverse) {
            Button* button = each.box->Get<Button>();
            const bool answers = button && button->CanPress() &&
                                 ((enter && button->onEnter) || (escape && button->onEscape));
            // Something else at the middle of its visible part covers the button, so the search
            // goes on further down.
            if (!answers ||
                ListenerAbove(Hit(each.seen.Centre()), PointerCall::Click) != &button->Owner())
                continue;
            // Whoever presses Escape again wants to get out, unless something has just opened.
            const bool leaves = escape && state.news && !state.news->clicked.empty();
            // Ends the search instead of going on, or a hasty key would reach a button further
            // down.
            if (!leaves && TooSoon(button->Owner(), {})) return;
            // Without a place the news holds everywhere.
            state.news = {.clicked = button->Owner().name};
            state.telling = true;
            button->Press();
            state.telling = false;
            return;
        }
    }
}

void Pointer::Opened() {
    // Replaces older news by one with neither name nor place, which holds back clicks on any
    // object, wherever they are.
    if (!state.telling) state.news = News{};
}

void Pointer::Update() {
    // Before the input is handled: a click of this frame gets its time at the next Update, when
    // its result has been on the screen.
    if (state.news && !state.news->seenSince) state.news->seenSince = Clock::RealTime();
    UpdateMouse();
    // A copy, so that the loop does not depend on the list staying as it is while listeners run.
    for (const Touch& touch : std::vector(Input::Touches().begin(), Input::Touches().end()))
        UpdateFinger(touch);
}
