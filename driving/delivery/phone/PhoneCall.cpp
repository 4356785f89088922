/*
 * Runs the client's call through three states: Idle waits until the delivery is late enough,
 * Ringing waits for an answer or the timeout, and Talking lasts as long as the line that is
 * spoken. Ring, Accept, Decline and EndCall each check the state first, so a press that comes too
 * late does nothing. Hide is the common way back to Idle and releases the hold that Ring took. The
 * timers use real frame time, so a call goes on while the game stands still.
 */
#include "driving/delivery/phone/PhoneCall.h"

#include "app/localisation/Localization.h"
#include "driving/delivery/cargo/CargoManager.h"
#include "driving/delivery/phone/PhoneChat.h"
#include "driving/delivery/phone/PhoneLine.h"
#include "engine/base/Clock.h"
#include "engine/base/Preferences.h"
#include "engine/base/TX.h"

void PhoneCall::OnStart() {
    nextCallLate = firstCallLate;
    ring = Owner().Add("CallRing").Add<SoundSource>();
    ring->sound = ringtone;
    ring->loop = true;
    voice = Owner().Add("CallVoice").Add<SoundSource>();
    // Both must be heard while the call itself holds the game.
    ring->ignoresPause = voice->ignoresPause = true;
    window->onAccept = [this] { Accept(); };
    window->onDecline = [this] { Decline(); };
    window->onEnd = [this] { EndCall(); };
}

void PhoneCall::OnFrame(float) {
    const float dt = Clock::RealFrameTime();
    switch (state) {
    case State::Idle: return RingIfLate();
    case State::Ringing:
        // The second value swings between 0.55 and 1, about once a second, because the absolute
        // sine repeats every pi / 3 seconds.
        window->SetStatus(TX::T("Incoming call..."),
            0.55f + 0.45f * float(std::abs(std::sin(3 * Clock::RealTime()))));
        if ((ringTimer -= dt) <= 0) Decline();
        return;
    case State::Talking:
        talkTimer += dt;
        window->SetStatus(
            NumberText(int(talkTimer) / 60, "00") + ":" + NumberText(int(talkTimer) % 60, "00"));
        if (talkTimer >= talkLength) EndCall();
    }
}

void PhoneCall::RingIfLate() {
    const CargoManager* cargo = CargoManager::Instance.Get();
    if (!cargo || !cargo->TimerRunning() || cargo->TimeLimit() <= 0 || callsMade >= maxCalls)
        return;
    // TimeLeft is negative once the limit has passed: 45 seconds late gives -45. With the default
    // values and no bonus the calls are due at 40, 100 and 160 seconds of lateness.
    if (-cargo->TimeLeft() < nextCallLate + (chat ? chat->CallDelayBonus() : 0)) return;
    Ring(Preferences::GetText(cargo->IsLoaded ? "Route_FinishCity" : "Job_PickupName", "Client"));
}

void PhoneCall::Ring(std::string from) {
    if (state != State::Idle) return;
    caller = from.empty() ? "Client" : std::move(from);
    state = State::Ringing;
    ++callsMade;
    nextCallLate += callRepeat;
    ringTimer = ringTimeout;
    window->Ring(caller, TX::T("Incoming call..."));
    ring->volume = ringVolume;
    ring->Play();
    if (pauseWhileCalling) still.Hold();
}

// What he says, or only the words for it if there is no recording in this language.
void PhoneCall::Accept() {
    if (state != State::Ringing) return;
    state = State::Talking;
    ring->Stop();
    if (chat) chat->ChangePatience(0.1f);
    talkTimer = 0;
    const CargoManager* cargo = CargoManager::Instance.Get();
    const int line = std::clamp(callsMade - 1, 0, cargo && cargo->CutToTheLimit() ? 1 : 2);
    const std::string words = CallLine(line);
    window->Talk("\"" + words + "\"");

    const char* language = Localization::Languages[size_t(Localization::Current())].code;
    const Ref<Sound> spoken = OverThePhone(Sound::Packaged(
        std::string("Voice/") + language + "/call_late_" + std::to_string(line + 1)));
    if (spoken) {
        voice->PlayOnce(spoken, voiceVolume);
        talkLength = spoken->Length() + 1.2f;
    } else {
        // Without a recording there is time to read: 80 characters give 5.6 seconds, and short or
        // long lines stay between 3.5 and 8.
        talkLength = std::clamp(0.07f * float(CharCount(words)), 3.5f, 8.0f);
    }
}

void PhoneCall::Decline() {
    if (state != State::Ringing) return;
    ring->Stop();
    // The call is back to Idle before the message goes out, so the chat never receives it in the
    // middle of a ringing call.
    Hide();
    if (!chat) return;
    chat->ChangePatience(-0.25f);
    chat->Receive(caller, TX::T(ClientsNews(News::NoAnswer)));
}

void PhoneCall::EndCall() {
    if (state != State::Talking) return;
    voice->Stop();
    Hide();
}

// This doesn't stop the sounds. Whoever calls it while something plays has to do that first.
void PhoneCall::Hide() {
    state = State::Idle;
    if (window) window->Hide();
    still.LetGo();
}

void PhoneCall::OnDisable() {
    // A call cut off this way costs no patience and sends no message, unlike Decline.
    if (state == State::Idle) return;
    for (const Ref<SoundSource>& sound : {ring, voice}) {
        if (sound) sound->Stop();
    }
    Hide();
}
