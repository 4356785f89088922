#include "engine/base/Clock.h"
#include "engine/base/Text.h"
#include "engine/canvas/Fields.h"
#include "engine/device/Input.h"

#include <unicode/utf8.h>

#include <climits>

namespace {

constexpr double BlinkSeconds = 0.5;

}  // namespace

void InputField::Set(std::string newValue) {
    const bool changed = value != newValue;
    SetQuiet(std::move(newValue));
    if (changed) OnChange(value);
}

void InputField::SetQuiet(std::string newValue) {
    value = std::move(newValue);
    ShowValue();
}

void InputField::BeginEdit() {
    if (editing || !CanPress()) return;
    editing = true;
    before = value;
    if (text) home = text->Get<Box>()->Pos().x;
    Pointer::Select(&Owner());
    MoveCaret(CharCount(value));
}

void InputField::EndEdit() {
    if (!editing) return;
    editing = false;
    if (caret) caret->Owner().Destroy();
    if (text) text->Get<Box>()->SetPos({home, text->Get<Box>()->Pos().y});
    ShowValue();
    if (Pointer::Selected() == &Owner()) Pointer::Select(nullptr);
    OnEndEdit(value);
}

void InputField::OnSelected(bool selected) {
    if (!selected) EndEdit();
}

void InputField::OnDisable() {
    EndEdit();
    Control::OnDisable();
}

void InputField::OnFrame(float) {
    if (!editing) return;
    if (!Input::Typed().empty()) Insert(Input::Typed());

    const int length = CharCount(value);
    if (Input::Typed(Key::Left)) MoveCaret(caretAt - 1);
    if (Input::Typed(Key::Right)) MoveCaret(caretAt + 1);
    if (Input::Typed(Key::Home)) MoveCaret(0);
    if (Input::Typed(Key::End)) MoveCaret(length);
    if (Input::Typed(Key::Backspace) && caretAt > 0) {
        MoveCaret(caretAt - 1);
        Set(FirstChars(value, caretAt) + SkipChars(value, caretAt + 1));
    }
    if (Input::Typed(Key::Delete)) Set(FirstChars(value, caretAt) + SkipChars(value, caretAt + 1));
    if (Input::Down(Key::Escape)) Set(before);
    if (Input::Down(Key::Enter) || Input::Down(Key::Escape)) return EndEdit();
    ShowCaret();
}

void InputField::Insert(std::string_view typed) {
    std::string letters;
    int count = 0;
    const int room = mostCharacters > 0 ? mostCharacters - CharCount(value) : INT_MAX;
    for (int32_t at = 0, end = static_cast<int32_t>(typed.size()); at < end && count < room;) {
        UChar32 letter;
        U8_NEXT_OR_FFFD(typed.data(), at, end, letter);
        if (filter) letter = static_cast<UChar32>(filter(static_cast<char32_t>(letter)));
        if (letter < ' ') continue;

        char bytes[U8_MAX_LENGTH];
        int32_t length = 0;
        U8_APPEND_UNSAFE(bytes, length, letter);
        letters.append(bytes, static_cast<size_t>(length));
        ++count;
    }
    if (letters.empty()) return;
    const int at = caretAt;
    MoveCaret(at + count);
    Set(FirstChars(value, at) + letters + SkipChars(value, at));
}

void InputField::MoveCaret(int to) {
    caretAt = std::max(to, 0);
    caretMoved = Clock::RealTime();
}

void InputField::ShowValue() {
    if (text) text->Set(value);
    if (placeholder) placeholder->drawn = value.empty();
}

void InputField::ShowCaret() {
    Box* box = text ? text->Get<Box>() : nullptr;
    if (!box) return;
    if (!caret) {
        caret = box->Add({.name = "Caret",
            .anchor = {0, 0.5f},
            .size = {2, text->Format().size * 1.2f},
            .color = text->Color()});
        caret->Get<Image>()->takesTouches = false;
    }
    caretAt = std::min(caretAt, CharCount(value));
    const double blink = std::fmod(Clock::RealTime() - caretMoved, 2 * BlinkSeconds);
    caret->Get<Image>()->drawn = blink < BlinkSeconds;
    caret->SetPos({XBefore(caretAt), 0});

    // A long text moves to the left, so that the caret stays in sight.
    const float hidden = std::max(XBefore(caretAt) - box->Width(), 0.0f);
    box->SetPos({home - hidden, box->Pos().y});
}

float InputField::XBefore(int character) const {
    const float width = text->Get<Box>()->Width();
    const int column = static_cast<int>(text->Format().align) % 3;  // left, centre or right
    return (width - text->WidthUnwrapped()) * column / 2 +
           TextWidth(FirstChars(value, character), text->Format());
}

bool InputField::Hears(PointerCall call) const {
    return call == PointerCall::Click || Control::Hears(call);
}

void InputField::OnPointer(PointerCall call, const PointerEvent& event) {
    if (call != PointerCall::Click) return;
    BeginEdit();
    if (!editing || !text || !text->Get<Box>()) return;

    // To the gap between two letters that is nearest to the finger.
    const Box& box = *text->Get<Box>();
    const float finger = box.FromScreen(event.place).x - box.Local().left;
    int nearest = 0;
    for (int i = 1; i <= CharCount(value); ++i) {
        if (std::abs(XBefore(i) - finger) < std::abs(XBefore(nearest) - finger)) nearest = i;
    }
    MoveCaret(nearest);
}
