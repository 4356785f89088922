#pragma once

#include "driving/delivery/StandStill.h"
#include "driving/delivery/phone/CallWindow.h"
#include "engine/sound/SoundSource.h"

class PhoneChat;

// The client rings when a delivery is late, up to three times. How late depends on his patience,
// which grows a little when the driver answers and shrinks when he doesn't.
class PhoneCall : public Component {
public:
    enum class State { Idle, Ringing, Talking };

    Ref<PhoneChat> chat;
    Ref<CallWindow> window;
    Ref<Sound> ringtone;
    float ringVolume = 0.8f, voiceVolume = 1;
    float firstCallLate = 40, callRepeat = 60;  // seconds of lateness
    int maxCalls = 3;
    float ringTimeout = 12;  // seconds
    bool pauseWhileCalling = true;

    void Ring(std::string from);
    void Accept();
    void Decline();  // also when nobody answers
    void EndCall();
    void Hide();

    State Now() const { return state; }

    void OnStart() override;
    void OnFrame(float) override;
    void OnDisable() override;

private:
    void RingIfLate();

    State state = State::Idle;
    int callsMade = 0;
    float nextCallLate = 0;  // seconds
    float ringTimer = 0, talkTimer = 0, talkLength = 0;
    std::string caller;
    StandStill still;
    Ref<SoundSource> ring, voice;
};
