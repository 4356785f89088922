#pragma once

#include "engine/base/Event.h"
#include "engine/canvas/Text.h"

#include <array>

// The text size that the player has chosen. Every text remembers the size that it was built with,
// and each choice starts from there. None of these screens shows letters smaller than 16.
class CorvaFont {
public:
    static constexpr const char* PREF = "corva_textscale";
    static constexpr std::array<float, 4> Scales{0.9f, 1, 1.15f, 1.3f};
    // TX
    static constexpr std::array<const char*, 4> Names{"Small", "Normal", "Large", "Extra large"};
    static constexpr int MinFont = 16;
    static inline Event<> Changed;

    static int Index();
    static float Scale() { return Scales[Index()]; }
    static std::string Name();  // translated
    static void Set(int index);
    static void Next();  // after the largest comes the smallest

    static void Apply(Text& text);  // every text builder calls it
    // For a text whose size or best fit is changed after it was made.
    static void Rebase(Text& text, int size, bool bestFit, int largest, int smallest);
};

// How a text was built.
class CorvaFontBase : public Component {
public:
    int size = 16, maxSize = 40, minSize = 10;
    bool bestFit = false;
    float applied = -1;  // the scale in force
};

// On the root of a screen: keeps all texts below it at the chosen size, also those that come later.
class CorvaFontScaler : public Component {
public:
    static constexpr int Order = 95;  // after whoever writes and translates

    void Refit() { Pass(true); }

    void OnEnable() override;
    void OnLate(float) override;
    void OnDisable() override { changes = {}; }

private:
    void Pass(bool forced);

    Subscription changes;
    double next = 0;
};
