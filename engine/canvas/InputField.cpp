/*
 * Lets the player edit a line of text with keys, clipboard and pointer. A press starts the edit,
 * and OnFrame reads input until Enter, Escape, a lost selection or disabling leads to EndEdit. The
 * selected letters lie between caretAt and selectedFrom, which count characters and are equal when
 * nothing is selected. Edits go through Set, which shows the new value before it calls OnChange.
 * ShowCaret comes last in a frame, as it brings both positions back within the text before it
 * places the marks.
 */
#include "engine/base/Clock.h"
#include "engine/base/Text.h"
#include "engine/canvas/Fields.h"
#include "engine/canvas/text/Typeface.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"

#include <unicode/uchar.h>
#include <unicode/utf8.h>

#include <climits>

namespace {

constexpr double BlinkSeconds = 0.5, DoubleClickSeconds = 0.35;
constexpr Colour SelectionColour = Hex(0x4A90D9, 0.55f);

// What no font has would stand there as an empty frame, and texts run from left to right only.
bool CanBeShown(UChar32 letter) {
    const UCharDirection runs = u_charDirection(letter);
    return runs != U_RIGHT_TO_LEFT && runs != U_RIGHT_TO_LEFT_ARABIC &&
           Typeface::Get("", false, false)[static_cast<char32_t>(letter)].glyph != 0;
}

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
    // Selects the whole value, so that typing replaces it unless the caret is moved first.
    MoveCaret(0);
    MoveCaret(CharCount(value), true);
}

void InputField::EndEdit() {
    if (!editing) return;
    // Cleared before the pointer's selection is given up below: an OnSelected(false) that comes
    // meanwhile stops at the guard, and OnEndEdit is not called twice.
    editing = false;
    pressedAt = -1;
    for (const Ref<Box>& mark : {caret, selection}) {
        if (mark) mark->Owner().Destroy();
    }
    if (text) text->Get<Box>()->SetPos({home, text->Get<Box>()->Pos().y});
    ShowValue();
    if (Pointer::Selected() == &Owner()) Pointer::Select(nullptr);
    OnEndEdit(value);
}

void InputField::OnSelected(bool selected) {
    if (!selected) EndEdit();
}

void InputField::OnDisable() {
    // A field disabled in the middle of an edit still puts its text back in place and calls
    // OnEndEdit.
    EndEdit();
    Control::OnDisable();
}

void InputField::OnFrame(float) {
    if (!editing) return;
    if (!Input::Typed().empty()) Insert(Input::Typed());
    ReadKeys();
    ReadClipboardKeys();
    // The old value goes back before EndEdit, so OnEndEdit receives it. The return on the next
    // line also skips ShowCaret, which would build the marks again.
    if (Input::Down(Key::Escape)) Set(before);
    if (Input::Down(Key::Enter) || Input::Down(Key::Escape)) return EndEdit();
    ShowCaret();
}

void InputField::ReadKeys() {
    const bool select = Input::Held(Key::Shift);
    // With characters 2 to 5 selected, Left goes to 2 and Right to 5 instead of one step from the
    // caret.
    const bool leaves = !select && caretAt != selectedFrom;  // to that end of the selection
    if (Input::Typed(Key::Left)) MoveCaret(leaves ? FirstSelected() : caretAt - 1, select);
    if (Input::Typed(Key::Right)) MoveCaret(leaves ? LastSelected() : caretAt + 1, select);
    if (Input::Typed(Key::Home)) MoveCaret(0, select);
    if (Input::Typed(Key::End)) MoveCaret(CharCount(value), select);

    const bool back = Input::Typed(Key::Backspace);
    if (!back && !Input::Typed(Key::Delete)) return;
    // With nothing selected the neighbour is selected first, then erased like any selection.
    // Backspace at 0 stays at 0 and erases nothing.
    if (caretAt == selectedFrom) MoveCaret(caretAt + (back ? -1 : 1), true);
    EraseSelected();
}

void InputField::ReadClipboardKeys() {
    if (!Input::Held(Key::Control)) return;
    if (Input::Down(Key::A)) {
        MoveCaret(0);
        MoveCaret(CharCount(value), true);
    }
    const bool cut = Input::Down(Key::X);
    // Without a selection the clipboard keeps what it has.
    if ((cut || Input::Down(Key::C)) && caretAt != selectedFrom) Device::Copy(Selected());
    if (cut) EraseSelected();
    if (Input::Typed(Key::V)) Insert(Device::Paste());
}

std::string InputField::Selected() const {
    return FirstChars(SkipChars(value, FirstSelected()), LastSelected() - FirstSelected());
}

void InputField::EraseSelected() {
    // Both ends are read before MoveCaret, which brings them together.
    const int first = FirstSelected(), last = LastSelected();
    if (first == last) return;
    MoveCaret(first);
    Set(FirstChars(value, first) + SkipChars(value, last));
}

void InputField::Insert(std::string_view typed) {
    std::string letters;
    int count = 0;
    // Selected letters will be replaced, so they do not count: with a limit of 10, a value of 8
    // and 3 selected, 5 stay and there is room for 5 more.
    const int kept = CharCount(value) - (LastSelected() - FirstSelected());
    const int room = mostCharacters > 0 ? mostCharacters - kept : INT_MAX;
    for (int32_t at = 0, end = static_cast<int32_t>(typed.size()); at < end && count < room;) {
        UChar32 letter;
        U8_NEXT_OR_FFFD(typed.data(), at, end, letter);
        if (filter) letter = static_cast<UChar32>(filter(static_cast<char32_t>(letter)));
        // Drops control characters such as tabs and line breaks, and whatever the filter turns
        // into 0.
        if (letter < ' ' || !CanBeShown(letter)) continue;

        char bytes[U8_MAX_LENGTH];
        int32_t length = 0;
        U8_APPEND_UNSAFE(bytes, length, letter);
        letters.append(bytes, static_cast<size_t>(length));
        ++count;
    }
    // When no letter is left, the selection stays as it was.
    if (letters.empty()) return;
    const int first = FirstSelected(), last = LastSelected();
    MoveCaret(first + count);
    Set(FirstChars(value, first) + letters + SkipChars(value, last));
}

void InputField::MoveCaret(int to, bool select) {
    // There is no upper limit here because Insert moves the caret before the value grows: a letter
    // typed after "abc" sets 4 while there are still 3. ShowCaret applies the limit.
    caretAt = std::clamp(to, 0, INT_MAX);
    if (!select) selectedFrom = caretAt;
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
        // The caret is a child of the text and moves with it. The selection is the text's sibling,
        // so its place is worked out anew below.
        selection = box->Parent()->Add({.name = "Selection", .color = SelectionColour});
        selection->Get<Image>()->takesTouches = false;
        selection->Owner().SetIndex(0);  // under the letters
    }
    caretAt = std::min(caretAt, CharCount(value));
    selectedFrom = std::min(selectedFrom, CharCount(value));
    // Shown for the first half of each second, counted from the last move, so a caret that has
    // just moved is visible.
    const double blink = std::fmod(Clock::RealTime() - caretMoved, 2 * BlinkSeconds);
    caret->Get<Image>()->drawn = blink < BlinkSeconds;
    caret->SetPos({XBefore(caretAt), 0});

    // A long text moves to the left, so that the caret stays in sight.
    const float hidden = std::max(XBefore(caretAt) - box->Width(), 0.0f);
    box->SetPos({home - hidden, box->Pos().y});

    // Read after SetPos, so that the selection follows the shift of a long text.
    const float left = box->OnParent().left - box->Parent()->Local().left;
    const float height = text->Format().size * 1.3f;
    selection->SetAnchors({0, 0.5f}, {0, 0.5f});
    selection->SetOffsets({left + XBefore(FirstSelected()), -height / 2},
        {left + XBefore(LastSelected()), height / 2});
}

float InputField::XBefore(int character) const {
    const float width = text->Get<Box>()->Width();
    const int column = static_cast<int>(text->Format().align) % 3;  // left, centre or right
    // In a width of 200 a text of 100 begins at 0, 50 or 100 for left, centre and right.
    return (width - text->WidthUnwrapped()) * column / 2 +
           TextWidth(FirstChars(value, character), text->Format());
}

int InputField::CharacterAt(float2 place) const {
    const Box& box = *text->Get<Box>();
    const float finger = box.FromScreen(place).x - box.Local().left;
    int nearest = 0;
    for (int i = 1; i <= CharCount(value); ++i) {
        if (std::abs(XBefore(i) - finger) < std::abs(XBefore(nearest) - finger)) nearest = i;
    }
    return nearest;
}

bool InputField::Hears(PointerCall call) const {
    return call == PointerCall::Drag || Control::Hears(call);
}

void InputField::OnPointer(PointerCall call, const PointerEvent& event) {
    if (call != PointerCall::Down && call != PointerCall::Drag) return;
    BeginEdit();
    if (!editing || !text || !text->Get<Box>()) return;

    const bool down = call == PointerCall::Down;
    const double now = Clock::RealTime();
    // `down` is tested first, so drags leave pressedAt alone and only presses count towards a
    // double click.
    if (down && now - std::exchange(pressedAt, now) < DoubleClickSeconds) {
        MoveCaret(0);
        return MoveCaret(CharCount(value), true);
    }
    // To the gap between two letters that is nearest to the finger.
    MoveCaret(CharacterAt(event.place), !down || Input::Held(Key::Shift));
}
