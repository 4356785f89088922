#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"

// Lets the player choose the language: a button for each, named in itself.
class LanguageSetting : public Component {
public:
    Ref<Text> valueText;                                    // shows the present one
    std::function<Button&(Box& container)> buttonTemplate;  // with a label, perhaps an "Indicator"
    Ref<Box> container;
    Colour activeColor{1, 0.77f, 0}, inactiveColor{1, 1, 1};
    Sprite activeSprite, inactiveSprite;
    // Of the labels. They keep their own colour on buttons without sprites.
    Colour activeTextColor{0.08f, 0.08f, 0.08f}, inactiveTextColor{0.95f, 0.95f, 0.95f};

    std::vector<Ref<Button>> buttons;  // in the order of the languages

    void Pick(int index);
    void Next();
    void Prev();

    void OnCreate() override { Build(); }
    void OnEnable() override { Show(); }

private:
    void Build();
    void Show();
    void ShowButton(const Button& button, bool selected);
};
