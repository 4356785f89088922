#pragma once

#include "engine/canvas/Button.h"

// Gives up something for which nothing comes back. Where it was paid or worked for, the first press
// on its button only asks.
class GiveUp : public Component {
public:
    static GiveUp& On(Button& button, std::function<bool()> wasPaid, std::function<void()> action);

    // TX
    const char* question = "SURE?";

    void OnDisable() override { Forget(); }  // whoever closes the panel is asked again

private:
    void Ask();
    void Forget();

    enum class Answer { None, Awaited, Heard } answer = Answer::None;
    std::string usual;  // what the button says
};
