#pragma once

#include "engine/canvas/Button.h"

// Gives up something for which nothing comes back. Where it was paid for, the first press on its
// button only asks.
class GiveUp : public Component {
public:
    static void On(Button& button, std::function<bool()> wasPaid, std::function<void()> action);

private:
    void Ask();

    enum class Answer { None, Awaited, Heard } answer = Answer::None;
};
