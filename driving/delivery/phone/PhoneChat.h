#pragma once

#include "driving/delivery/StandStill.h"
#include "driving/delivery/phone/ChatLines.h"
#include "driving/delivery/phone/ChatWindow.h"
#include "engine/sound/SoundSource.h"

#include <deque>
#include <optional>

class CargoManager;
class PhoneNotices;

// The client writes as the job goes on, and the driver answers in one of three tones. That changes
// how patient the client is: when he calls, how often he complains, and how late he still pays in
// full. All of it runs on while the game stands still.
class PhoneChat : public Component {
public:
    Ref<ChatWindow> window;
    Ref<PhoneNotices> notices;
    Ref<Sound> notifySound;
    float notifyVolume = 0.7f;
    bool pauseWhileOpen = true;

    // Seconds.
    float firstMessageDelay = 2.5f, typingSeconds = 1.4f, closeAfterReply = 1.8f;
    float politeGraceSeconds = 15, maxGraceSeconds = 45;
    float lateFirstInterval = 22, lateMinInterval = 9;  // between complaints, at patience 1

    float politePatience = 0.5f, rudePatience = 0.5f;
    float minPatience = 0.4f, maxPatience = 2;

    float Patience = 1;
    void ChangePatience(float delta);
    float CallDelayBonus() const { return (Patience - 1) * 40; }  // seconds

    void Receive(std::string sender, std::string text);  // a message that wants an answer

    bool IsOpen() const { return open; }
    void Open();
    void Close();
    void SendReply(int index);  // one of the three that are offered

    bool IsLate() const;
    bool MayCut() const;  // the payment, even further

    void OnStart() override;
    void OnFrame(float) override;
    void OnDisable() override { Close(); }

private:
    void WriteAboutJob(float dt);
    void WriteAboutTime(float dt);
    void Greet();
    void Complain(float dt);
    void SendWhatIsDue(float dt);
    void Queue(const std::string& sender, std::string text, PhoneIcon icon);
    void ReceiveInternal(ChatMessage message, bool expectsReply);
    void ApplyTone(Tone tone);
    void RefreshReplies();
    void Retell();
    Situation Now() const;
    const std::string& Client() const;  // whoever waits for the truck now
    std::string CargoName() const;

    std::string pickupName, destName;
    bool sentStart = false, sentLoaded = false, sentDamage = false, sentHurry = false,
         sentLate = false;
    float startTimer = 0, lateTimer = 0;
    int lateIndex = 0;

    bool open = false;
    StandStill still;
    int unread = 0;
    bool awaitingReply = false;
    ChatWindow::Replies offered;
    std::optional<Situation> offeredFor;
    std::string lastIncomingSender;

    std::optional<ChatMessage> pendingAnswer;
    float answerTimer = 0;
    float closeTimer = -1;  // not running below 0
    std::deque<ChatMessage> pendingBot;
    float botTimer = 0;
    Ref<SoundSource> sounds;
    Subscription languages;
};
