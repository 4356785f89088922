#pragma once

#include "engine/drawing/Light.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/sound/SoundSource.h"

// The lamps and the horn of a vehicle that the player drives. Buttons switch them, and so do keys
// while he sits in it: H is the horn, L the lamps, K the high beam, Q and E blink, Z on both sides.
class VehicleLamp : public Component {
public:
    // Its lamps are found by their names. Lights and sounds may be missing.
    Ref<Light> headLight, roofLight, rearLight, reverseLight;
    float headLightMultiplier = 1;
    Ref<SoundSource> audioSource;
    Ref<Sound> hornClip, brakeClip, signalClip;

    bool isLampOn = false;  // head and tail
    bool isHighBeam = false, isBraking = false, isReversing = false;
    bool isKiri = false, isKanan = false, isHazard = false;  // left, right and both blink

    void TombolBel();  // the horn
    void TombolLampu();
    void SetHighBeam(bool on);
    void TombolSignalLeft();
    void TombolSignalRight();
    void TombolHazard();
    void TombolRem() { SetBrake(true); }
    void TombolRemOff() { SetBrake(false); }
    void SetBrake(bool on);
    void TombolMundur() { SetReverse(true); }
    void TombolMundurOff() { SetReverse(false); }
    void SetReverse(bool on) { isReversing = on; }

    bool BlinksNow() const { return blinks && lit; }
    float BlinkShare() const;  // of a whole cycle, 0 as the lamps light up

    void OnStart() override;
    void OnFrame(float dt) override;

private:
    using Lamps = std::vector<Ref<MeshRenderer>>;
    static void Ease(const Lamps& lamps, float glow, float dt);
    static void Shine(const Lamps& lamps, float glow);
    static void Switch(const Ref<Light>& light, bool on, float power);

    void ReadKeys();
    void HoldKeys(bool driven);
    void FollowPedals();
    void Say(const Ref<Sound>& sound, float volume);
    void Signal(bool& side, bool& other);
    void BeginBlinking();
    void Blink(float dt);
    void ShowBlink();

    Lamps headLamps, rearLamps, brakeLamps, reverseLamps, leftSignals, rightSignals;
    bool blinks = false, lit = false;
    float blinkLeft = 0;
    bool pedal = false, backwards = false;   // as the vehicle last was
    bool beamKey = false, brakeKey = false;  // are held
};
