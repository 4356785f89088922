/*
 * Puts a question between a button and its action. If something was paid, the first press swaps
 * the label for the question; a press counts as yes once 0.35 seconds have passed, and after 5 the
 * usual label returns. If nothing was paid, the action runs at once.
 */
#include "vehicles/shops/GiveUp.h"

#include "app/sound/SoundManager.h"
#include "engine/base/TX.h"
#include "engine/canvas/Text.h"

GiveUp& GiveUp::On(Button& button, std::function<bool()> wasPaid, std::function<void()> action) {
    auto& asks = button.Owner().Add<GiveUp>();
    button.OnClick([&asks, wasPaid = std::move(wasPaid), action = std::move(action)] {
        if (asks.answer == Answer::Heard || !wasPaid())
            action();
        else if (asks.answer == Answer::None)
            asks.Ask();
    });
    return asks;
}

void GiveUp::Ask() {
    constexpr float Blink = 0.35f, Patience = 5;
    SoundManager::playClick();
    Text& label = *Owner().Below<Text>();
    usual = label.Get();
    label.Set(TX::T(question));
    answer = Answer::Awaited;
    // Whoever has pressed twice has not said yes.
    AfterReal(Blink, [this] { answer = Answer::Heard; });
    AfterReal(Patience, [this] { Forget(); });
}

void GiveUp::Forget() {
    // Nothing has been asked, so there is no label to put back.
    if (answer == Answer::None) return;
    StopAll();
    answer = Answer::None;
    if (Text* label = Owner().Below<Text>(Find::All)) label->Set(usual);
}
