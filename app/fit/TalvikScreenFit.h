#pragma once

#include "engine/canvas/Canvas.h"

#include <unordered_map>

// Keeps every screen readable in every window: narrow ones fit their width, and what lies at an
// edge moves out of the way of display cut-outs. A canvas with a SafeAreaFit of its own only has
// its scale fitted.
class TalvikScreenFit : public Component {
public:
    static constexpr int Order = 100;  // last of all

    static void Boot();  // once, after the first scene has loaded
    static float4 SafeArea();

    void OnLate(float) override;

private:
    struct Insets {
        float left = 0, right = 0, bottom = 0, top = 0;
        bool operator==(const Insets&) const = default;
    };
    struct Element {
        float2 min{0}, max{0};  // its offsets as they were made
        Insets applied;
    };

    void FitScale(Canvas& canvas);
    void FitSafe(Canvas& canvas, float4 area);
    void Walk(Box& parent, const Insets& insets, int depth);

    static inline Ref<TalvikScreenFit> inst;

    std::unordered_map<int, float> origMatch;   // by canvas
    std::unordered_map<int, bool> ownSafe;      // by canvas
    std::unordered_map<int, Element> elements;  // those that were moved, by box
    float2 lastSize{0};
    float4 lastSafe{0};
    float tick = 0;
};
