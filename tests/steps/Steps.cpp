#include "tests/steps/Steps.h"

#include "engine/base/Clock.h"
#include "engine/base/Preferences.h"
#include "engine/base/Text.h"
#include "engine/canvas/Probe.h"
#include "engine/device/Input.h"
#include "engine/drawing/Camera.h"
#include "engine/scenes/Scenes.h"

#include <charconv>
#include <iomanip>
#include <map>
#include <sstream>

namespace {

constexpr float FrameSeconds = 1 / 60.0f;

std::string Name(std::istream& words) {
    std::string name;
    words >> std::quoted(name);
    return name;
}

std::string Rest(std::istream& words) {
    std::string rest;
    std::getline(words >> std::ws, rest);
    return rest;
}

template <class Number> bool IsNumber(std::string_view text, Number& number) {
    const auto [end, error] = std::from_chars(text.begin(), text.end(), number);
    return error == std::errc() && end == text.end();
}

bool Press(std::string_view name) {
    return Probe(name).Press();
}

bool Type(std::istream& words) {
    Probe field(Name(words));
    return field.Type(Rest(words));
}

bool Drag(std::istream& words) {
    Probe widget(Name(words));
    float2 pixels{0};
    words >> pixels.x >> pixels.y;
    return widget.Drag(pixels) && words;
}

bool Wait(std::istream& words) {
    float seconds = 0;
    words >> seconds;
    for (; seconds > 0; seconds -= FrameSeconds) {
        Scenes::FinishMaking();  // frames pass faster here than scenes are made
        World::Step(FrameSeconds);
    }
    return bool(words);
}

bool Hold(std::istream& words) {
    const std::string key = Name(words);
    if (key.size() != 1 || key[0] < 'A' || key[0] > 'Z') return false;
    const Key letter = Key(int(Key::A) + key[0] - 'A');
    Input::PressKey(letter, true);
    const bool held = Wait(words);
    Input::PressKey(letter, false);
    World::Step(FrameSeconds);
    return held;
}

bool SetSpeed(std::istream& words) {
    int speed = 0;
    words >> speed;
    // The company's clock has its own buttons.
    if (!Press(speed == 0 ? "II" : std::to_string(speed) + "x")) Clock::SetScale(speed);
    return bool(words);
}

bool SetPreference(std::istream& words) {
    const std::string key = Name(words), value = Rest(words);
    int whole = 0;
    float number = 0;
    if (IsNumber(value, whole))
        Preferences::SetInt(key, whole);
    else if (IsNumber(value, number))
        Preferences::SetFloat(key, number);
    else
        Preferences::SetText(key, value);
    return !value.empty();
}

// "look Bus_7 -6 2 9": from ahead on its left.
bool Look(std::istream& words) {
    Object* object = FindObject(Name(words));
    Camera* camera = Camera::Main();
    float3 from{0};
    words >> from.x >> from.y >> from.z;
    if (!object || !camera || !words) return false;
    Object& eye = camera->Owner();
    for (const auto& component : eye.Components()) {
        if (component.get() != camera) component->SetEnabled(false);
    }
    const float3 middle(0, std::min(from.y, 1.5f), 0);
    eye.SetParent(object);
    eye.SetLocalPosition(from);
    eye.SetLocalRotation(LookAlong(middle - from));
    return true;
}

const std::map<std::string, bool (*)(std::istream&), std::less<>> Actions = {
    {"press", [](std::istream& words) { return Press(Rest(words)); }},
    {"type", Type},
    {"drag", Drag},
    {"wait", Wait},
    {"hold", Hold},
    {"speed", SetSpeed},
    {"pref", SetPreference},
    {"look", Look},
};

}  // namespace

std::string PlaySteps(std::string_view steps) {
    for (const std::string& each : Split(steps, ';')) {
        const std::string step = Trim(each);
        if (step.empty()) continue;

        std::istringstream words(step);
        const auto action = Actions.find(Name(words));
        if (action == Actions.end() || !action->second(words)) return step;
    }
    return "";
}
