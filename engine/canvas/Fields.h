#pragma once

#include "engine/base/Event.h"
#include "engine/canvas/Control.h"
#include "engine/canvas/Text.h"

// Setting a value from code raises the change event; SetQuiet does not.

// Its parts are found by name: "Fill Area" with "Fill" in it, and "Handle".
class Slider : public Control {
public:
    float least = 0, most = 1;
    bool wholeNumbers = false;
    Event<float> OnChange;

    float Value() const { return value; }
    void Set(float newValue);
    void SetQuiet(float newValue);

    void OnStart() override { ShowValue(); }

private:
    bool Hears(PointerCall call) const override;
    void OnPointer(PointerCall call, const PointerEvent& event) override;
    void ShowValue();

    float value = 0;
};

class Toggle : public Control {
public:
    Ref<Graphic> mark;  // shown while it is on
    Event<bool> OnChange;

    bool On() const { return on; }
    void Set(bool value);
    void SetQuiet(bool value);

    void OnStart() override { SetQuiet(on); }

private:
    bool Hears(PointerCall call) const override;
    void OnPointer(PointerCall call, const PointerEvent& event) override;

    bool on = false;
};

// One line that the player types. Enter or a press elsewhere ends the edit, Escape takes it back.
// He selects by mouse or Shift, copies, cuts and pastes as in any program.
class InputField : public Control {
public:
    Ref<Text> text;                                  // the one that it edits
    Ref<Text> placeholder;                           // shown while there is no other
    int mostCharacters = 0;                          // 0 is no limit
    std::function<char32_t(char32_t typed)> filter;  // 0 refuses the letter
    Event<std::string> OnChange, OnEndEdit;

    const std::string& Value() const { return value; }
    void Set(std::string newValue);
    void SetQuiet(std::string newValue);
    bool Editing() const { return editing; }
    void BeginEdit();  // with all of it selected, so that typing replaces it
    void EndEdit();

    void OnStart() override { ShowValue(); }
    void OnFrame(float) override;
    void OnDisable() override;

private:
    bool Hears(PointerCall call) const override;
    void OnPointer(PointerCall call, const PointerEvent& event) override;
    void OnSelected(bool selected) override;
    void ReadKeys();
    void ReadClipboardKeys();
    void Insert(std::string_view typed);          // in place of what is selected
    void MoveCaret(int to, bool select = false);  // in characters
    int FirstSelected() const { return std::min(caretAt, selectedFrom); }
    int LastSelected() const { return std::max(caretAt, selectedFrom); }
    std::string Selected() const;
    void EraseSelected();
    void ShowValue();
    void ShowCaret();
    float XBefore(int character) const;  // from the left edge of the text's box
    int CharacterAt(float2 place) const;

    std::string value, before;  // now, and when the edit began
    bool editing = false;
    int caretAt = 0, selectedFrom = 0;  // the selection lies between the two
    double caretMoved = 0;              // when; it blinks from then on
    double pressedAt = -1;              // in this edit, for double clicks
    Ref<Box> caret, selection;
    float home = 0;  // the text's place before a long one moved aside
};
