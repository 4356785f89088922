#include "bus_company/depot/ExploreControls.h"

#include "app/fit/SafeAreaFit.h"
#include "bus_company/look/BorderButton.h"
#include "engine/base/Clock.h"
#include "engine/base/TX.h"
#include "engine/device/Device.h"

#include <algorithm>

namespace {

constexpr float TurnPerHeight = 200;  // degrees, for a finger that crosses the screen
constexpr float TurnPerSecond = 90;
constexpr float TapSeconds = 0.4f, TapPixels = 15, TapInches = 0.08f;
constexpr float HintSeconds = 9;

constexpr int LeftButton = 99, RightButton = 98;  // beside the numbers of fingers

// Real fingers, or the mouse's buttons in their place.
std::vector<Touch> Pointers() {
    const auto touches = Input::Touches();
    if (!touches.empty()) return {touches.begin(), touches.end()};
    std::vector<Touch> pointers;
    for (const auto& [button, id] : {std::pair(0, LeftButton), std::pair(1, RightButton)}) {
        using enum Touch::State;
        if (Input::ButtonHeld(button) || Input::ButtonUp(button))
            pointers.push_back({id,
                Input::ButtonDown(button) ? Began
                : Input::ButtonUp(button) ? Ended
                                          : Moved,
                Input::Mouse(), Input::MouseMoved()});
    }
    return pointers;
}

}  // namespace

ExploreControls& ExploreControls::MakeAlone() {
    Canvas& canvas = Canvas::Make("ExploreUI", 50);
    canvas.reference = float2(1920, 1080);
    canvas.match = 1;
    auto& controls = canvas.Owner().Add<ExploreControls>();
    Box& whole = *canvas.Get<Box>();
    controls.BuildStick(whole);
    controls.safe = &whole.Add({.name = "Safe"});
    controls.safe->Fill();
    controls.safe->Owner().Add<SafeAreaFit>();
    controls.BuildRun();
    controls.ShowStick(Device::Now().phone);
    return controls;
}

ExploreControls& ExploreControls::Make(
    std::function<void()> onBack, std::function<void()> onPhoto) {
    ExploreControls& controls = MakeAlone();
    controls.BuildButtons(std::move(onBack), std::move(onPhoto));
    return controls;
}

void ExploreControls::BuildButtons(std::function<void()> onBack, std::function<void()> onPhoto) {
    Button& back = AddBorderButton(*safe,
        {.name = "ExitBorder", .pos = {154, -56}, .size = {260, 80}}, TX::T("BACK"),
        "Corva/UI/ic_back", std::move(onBack));
    back.onEscape = true;
    hideList.push_back(back.Owner().Parent());
    if (onPhoto) {
        Button& photo = AddBorderButton(*safe,
            {.name = "PhotoBorder", .pos = {410, -56}, .size = {220, 80}}, TX::T("PHOTO"),
            "Corva/UI/ic_camera", std::move(onPhoto));
        hideList.push_back(photo.Owner().Parent());
    }
    BuildHint();
    Button& hide = AddBorderButton(*safe,
        {.name = "HideUiBorder", .anchor = {1, 1}, .pos = {-58, -56}, .size = {84, 80}}, "",
        "Corva/UI/ic_hide", [this] { ToggleUi(); });
    hideButton = &hide.Owner().Parent()->Add<Group>();
}

void ExploreControls::BuildStick(Box& canvas) {
    constexpr float Ring = 304, Base = 292, Knob = 124, Reach = 110;
    const auto round = [](Box& parent, const char* name, float2 anchor, float2 pos, float size,
                           Colour color) -> Box& {
        return Plain(parent, {.name = name,
                                 .anchor = anchor,
                                 .pivot = float2(0.5f),
                                 .pos = pos,
                                 .size = float2(size),
                                 .color = color,
                                 .corner = size / 2});
    };
    Box& ring = round(canvas, "StickRing", {0, 0}, {210, 200}, Ring, Gold.WithAlpha(0.85f));
    Box& ground = round(ring, "StickBase", {0.5f, 0.5f}, {0, 0}, Base, Navy.WithAlpha(0.62f));
    stick = &ground.Owner().Add<Joystick>();
    stick->reach = stick->knobReach = Reach;
    stick->knob = round(ground, "Knob", {0.5f, 0.5f}, {0, 0}, Knob, Gold.WithAlpha(0.95f));
    faded.push_back(&ring.Owner().Add<Group>());
}

void ExploreControls::BuildRun() {
    constexpr float Ring = 214, Size = 200;
    Box& ring = Plain(*safe, {.name = "RunRing",
                                 .anchor = {1, 0},
                                 .pivot = float2(0.5f),
                                 .pos = {-180, 200},
                                 .size = float2(Ring),
                                 .color = Gold,
                                 .corner = Ring / 2});
    Button& run = Btn(ring, TX::T("RUN"),
        {.name = "Btn_RUN",
            .anchor = {0.5f, 0.5f},
            .size = float2(Size),
            .font = 30,
            .color = Navy.WithAlpha(0.9f),
            .corner = Size / 2});
    auto* face = run.Component::Get<Image>();
    auto& events = run.Owner().Add<PointerEvents>();
    const auto hold = [this, face](bool held) {
        return [this, face, held](const PointerEvent&) {
            runHeld = held;
            face->SetColor(held ? Gold : Navy.WithAlpha(0.9f));
        };
    };
    events.down.push_back(hold(true));
    events.up.push_back(hold(false));
    faded.push_back(&ring.Owner().Add<Group>());
}

// Below the buttons: it would cover half of PHOTO between them.
void ExploreControls::BuildHint() {
    Box& ground = Plain(*safe, {.name = "HintBg",
                                   .anchor = {0.5f, 1},
                                   .pivot = float2(0.5f),
                                   .pos = {0, -150},
                                   .size = {1180, 70},
                                   .color = Navy.WithAlpha(0.8f),
                                   .corner = Corner});
    T(ground,
        TX::T("W, A, S and D walk, Shift runs, drag to look around, a click opens a bus, Esc goes "
              "back"),
        {.anchor = {0.5f, 0.5f},
            .size = {1140, 60},
            .font = 30,
            .align = Align::Centre,
            .bestFitFrom = 14});
    hint = &ground.Owner();
    AfterReal(HintSeconds, [this] { hint->SetActive(false); });
}

// Stick and run button go on working unseen: the player wants to see the yard, not to stand still.
void ExploreControls::ToggleUi() {
    uiHidden = !uiHidden;
    for (Object* each : hideList)
        each->SetActive(!uiHidden);
    if (uiHidden) hint->SetActive(false);
    for (Group* each : faded)
        each->opacity = uiHidden ? 0 : 1;
    hideButton->opacity = uiHidden ? 0.45f : 1;
}

// Only a finger needs it.
void ExploreControls::ShowStick(bool on) {
    for (Group* each : faded)
        each->Owner().SetActive(on);
}

void ExploreControls::Read(float dt) {
    if (!Input::Touches().empty()) ShowStick(true);
    tapped.reset();
    turned = float2(0);
    const std::vector<Touch> pointers = Pointers();
    // It may have been lifted while something else was open, and nobody read it.
    if (!std::ranges::count(pointers, looking, &Touch::id)) looking = Nobody;
    for (const Touch& each : pointers)
        Follow(each);
    ReadKeys(dt);
}

void ExploreControls::Follow(const Touch& pointer) {
    const bool finger = pointer.id < RightButton;
    if (finger && stick->Take(pointer)) return;
    if (pointer.state == Touch::State::Began) return Begin(pointer);
    const bool ended = pointer.state == Touch::State::Ended;
    const bool gone = ended || pointer.state == Touch::State::Cancelled;
    if (pointer.id != looking) return;
    if (gone) looking = Nobody;
    if (ended && pointer.id != RightButton && IsTap(pointer.place)) tapped = pointer.place;
    if (!gone) Look(pointer.place);
}

void ExploreControls::Begin(const Touch& pointer) {
    if (looking != Nobody || OverButton(pointer.place)) return;
    looking = pointer.id;
    lookedAt = lookDown = pointer.place;
    lookDownTime = Clock::RealTime();
}

void ExploreControls::Look(float2 place) {
    const float perPixel = TurnPerHeight / std::max(float(Device::Now().screen.y), 1.0f);
    turned += float2(place.x - lookedAt.x, lookedAt.y - place.y) * perPixel;
    lookedAt = place;
}

bool ExploreControls::IsTap(float2 place) const {
    return glm::distance(place, lookDown) <
               std::max(TapPixels, Device::Now().dotsPerInch * TapInches) &&
           Clock::RealTime() - lookDownTime < TapSeconds;
}

void ExploreControls::ReadKeys(float dt) {
    const auto either = [](Key one, Key other) {
        return float(Input::Held(one) || Input::Held(other));
    };
    const float2 walked{float(Input::Held(Key::D)) - float(Input::Held(Key::A)),
        either(Key::W, Key::Up) - either(Key::S, Key::Down)};
    move = Farther(stick->Pushed(), walked);
    turned.x += TurnPerSecond * dt * (either(Key::E, Key::Right) - either(Key::Q, Key::Left));
    running = runHeld || Input::Held(Key::Shift);
}

void ExploreControls::Release() {
    looking = Nobody;
    stick->Release();
    move = float2(0);
    runHeld = false;
}
