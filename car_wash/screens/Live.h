#pragma once

#include "car_wash/screens/WashKit.h"

// Keeps a screen true. What it is told to show is shown at once, and again several times a second
// for as long as the screen is open:
//
//   live.Says(T(row, "", {...}), [&bills, i] { return bills.DueText(i); });
//   live.Tints(pay, [&bills, i] { return bills.Billed(i) ? Accent : Idle; });
class Live : public Component {
public:
    void Show(std::function<void()> what);
    void Says(Text& text, std::function<std::string()> words);
    void Tints(Component& part, std::function<Colour()> colour);  // a text, image or button
    void ShowsIf(Component& part, std::function<bool()> test);
    void Refresh() const;
    void Keep(Subscription listener) { listeners.push_back(std::move(listener)); }

    void OnEnable() override { Refresh(); }
    void OnFrame(float dt) override;

private:
    std::vector<std::function<void()>> shown;
    std::vector<Subscription> listeners;
    float sinceRefresh = 0;
};
