#pragma once

#include "bus_company/depot/yard/Mover.h"
#include "engine/drawing/Listed.h"
#include "engine/scenes/Scenes.h"
#include "engine/sound/SoundSource.h"

// What is heard of one bus: its engine, the air in its brakes, its horn, and a beeper as it backs
// up. YardSounds says which engines may sound.
class BusSounds : public Listed<BusSounds> {
public:
    void Show(const Mover& bus);  // in each frame
    void Honk(float volume);
    bool Drives() const { return drives; }
    float Speed() const { return speed; }

    bool mayRun = false;         // its engine
    const char* tune = nullptr;  // of its musical horn, if it has one

private:
    void ListenToBrakes();
    void Hiss();
    void TootAtZebra();
    void Run(float dt);
    void StopEngine();
    void Say(const char* sound, float volume, float anyPitch);
    SoundSource& AddSource(float inSpace, float nearest, float farthest);
    SoundSource& AddLoop(const char* sound);

    Ref<SoundSource> once, idle, gas, beep;
    bool drives = false, backwards = false, speedsUp = false;
    bool honked = false;  // as it joined the road
    double tuneEnds = 0;
    float speed = 0, fastest = 0;  // since it last hissed
    float load = 0;                // of the engine, from 0 to 1
    double nextHiss = 0, nextToot = 0;
};

// The ear of the depot: of many buses only the nearest are heard, and now and then one honks. Who
// shows something else switches it off, and the yard is silent.
class YardSounds : public Component {
public:
    static std::vector<Asset> Assets();
    static bool Hears(const Object& bus);

    Ref<SoundSource> ambience;  // all that is heard but buses

    void OnEnable() override { listening = true; }
    void OnFrame(float dt) override;
    void OnDisable() override;

private:
    static void ChooseEngines();
    static void HonkSomewhere();

    static inline bool listening = false;
    float toNextChoice = 0, toNextHonk = 10;  // seconds
};
