#pragma once

#include "engine/objects/Object.h"
#include "engine/physics/Contact.h"
#include "engine/sound/SoundSource.h"

// A gate of a level crossing. It knows two states, "KAopen" and "KAclose".
class PalangGate : public Component {
public:
    Ref<Object> arm;  // turns about its x axis
    float openAngle = -82, seconds = 3;

    void Play(std::string_view state) { target = state == "KAclose" ? 0 : 1; }

    void OnStart() override { Turn(); }
    void OnFrame(float dt) override;

private:
    void Turn();

    float open = 1, target = 1;
};

// Closes a pair of gates when the player comes, or another locomotive, which is tagged "KAclose".
// It opens them when whatever is tagged "KAopen" has left: the end of a train.
class PalangSensor : public Component {
public:
    Ref<Object> Palang1, Palang2;
    Ref<Object> Blocker;  // is there while they are closed

    void OnStart() override;
    void OnTrigger(const Contact& contact) override;

private:
    void PlayGates(std::string_view state);

    Ref<PalangGate> animPintu1, animPintu2;
    Ref<SoundSource> audioSource;
};
