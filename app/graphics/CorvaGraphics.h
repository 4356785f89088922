#pragma once

#include "engine/drawing/MeshRenderer.h"

#include <array>

// How much the machine is asked to draw: the player's choice, or else as much as its memory
// promises.
class CorvaGraphics {
public:
    enum class Tier { Low, Mid, High };
    static constexpr const char* Key = "corva_gfx";
    static constexpr int LowRamMB = 3500, MidRamMB = 6500;
    // TX
    static constexpr std::array Names{"Low", "Medium", "High"};

    static int Choice();  // -1 is automatic
    static std::string ChoiceName();
    static Tier AutoTier();
    static inline Tier Current = Tier::Mid;
    static size_t Row() { return size_t(Current); }  // in a table with one for each tier

    static float CrowdScale();  // the share of people that are shown
    static bool HideBusInterior() { return Current != Tier::High; }
    static constexpr bool BusSway = false;
    static inline bool PhotoOpen = false;  // set by the photo mode: then nothing near is left out

    static void Boot();  // once, before the first scene
    static void Apply();
    static void Set(int choice);
    static void Next();      // automatic, low, medium, high
    static bool StepDown();  // only an automatic tier; for this run
    static void ApplyScene();
    static void ApplyBus(Object* bus);  // for every bus that is placed

private:
    static void ThinOut(Object* crowd);
};

// Steps an automatic tier down when the pictures take too long for some time.
class CorvaGraphicsGuard : public Component {
public:
    static constexpr float SlowFrameMs = 40, WindowSec = 10, StartDelaySec = 20;

    void OnFrame(float) override;

private:
    float sum = 0;   // seconds in this window
    int n = 0;       // pictures drawn in it
    int drawn = 0;   // since the program started
    float since = 0;  // the start, or the last step down
};

// Shows a bus's dashboard and steering wheel only to those who stand near.
class CorvaNearDetail : public Component {
public:
    static constexpr float ShowDistance = 45;

    static void Attach(Object& bus);

    void OnFrame(float) override;

private:
    void Check();

    std::vector<Ref<MeshRenderer>> parts;
    float next = 0;
    bool shown = true;
};
