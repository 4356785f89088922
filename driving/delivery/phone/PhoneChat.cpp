/*
 * Plays the client's side of the chat. Each frame it looks at the job and then at the time, puts
 * most news into the queue pendingBot, and sends at most one waiting message from there. What the
 * client writes reaches the window, the notices and the sound through ReceiveInternal, whether it
 * was queued or not. A reply of the driver changes the patience and sets pendingAnswer, which goes
 * out before the queue moves on. Patience in turn stretches or shortens the pauses between
 * complaints.
 */
#include "driving/delivery/phone/PhoneChat.h"

#include "app/localisation/Localization.h"
#include "app/localisation/Retold.h"
#include "driving/delivery/cargo/CargoManager.h"
#include "driving/delivery/phone/PhoneNotices.h"
#include "engine/base/Clock.h"
#include "engine/base/Preferences.h"
#include "engine/base/TX.h"

namespace {

constexpr float Reading = 2.2f;  // seconds between two messages of the client, before he types

// Each call takes time off the timer, so a timer may be asked only once a frame. Behind an && it
// stands still until the conditions before it hold.
bool Over(float& timer, float dt) {
    return (timer -= dt) <= 0;
}

}  // namespace

void PhoneChat::OnStart() {
    // An empty name falls back to the start city and then to "Client". The names are read once,
    // here, and serve for the whole job.
    pickupName = Preferences::GetText("Job_PickupName");
    if (pickupName.empty()) pickupName = Preferences::GetText("Route_StartCity", "Client");
    destName = Preferences::GetText("Route_FinishCity");
    if (destName.empty()) destName = "Client";
    startTimer = firstMessageDelay;
    sounds = Owner().Add<SoundSource>();
    sounds->ignoresPause = true;
    window->onReply = [this](int index) { SendReply(index); };
    window->onClose = [this] { Close(); };
    languages = Localization::Changed.Listen([this] { Retell(); });
}

void PhoneChat::OnFrame(float) {
    const float dt = Clock::RealFrameTime();
    WriteAboutJob(dt);
    WriteAboutTime(dt);
    SendWhatIsDue(dt);
    // Zero or less means that no closing is planned, which is why -1 is used to call it off.
    if (closeTimer > 0 && Over(closeTimer, dt)) Close();
    // The dots show during the whole wait for an answer, but for a queued message only in its last
    // typingSeconds. Before that he seems to be reading.
    window->ShowTyping(pendingAnswer || (!pendingBot.empty() && botTimer <= typingSeconds));
}

// ---- What the client writes about ----

void PhoneChat::WriteAboutJob(float dt) {
    // One branch runs per frame, in the order of the job: greeting, loaded, damaged. Cargo damaged
    // early is therefore not mentioned before the message about loading.
    const CargoManager* cargo = CargoManager::Instance.Get();
    if (!sentStart) {
        if (Over(startTimer, dt)) Greet();
    } else if (!cargo || !cargo->IsLoaded || cargo->IsBusy()) {
        return;
    } else if (!sentLoaded) {
        sentLoaded = true;
        ReceiveInternal({.sender = pickupName,
                            .text = TX::F(ClientsNews(News::Loaded), destName),
                            .icon = PhoneIcon::Check},
            true);
        Queue(destName, TX::F(ClientsNews(News::Waiting), CargoName(), destName),
            PhoneIcon::Building);
    } else if (constexpr float Damaged = 0.8f; !sentDamage && cargo->Condition < Damaged) {
        sentDamage = true;
        ReceiveInternal({.sender = destName,
                            .text = TX::T(ClientsNews(News::Damaged)),
                            .icon = PhoneIcon::Alert},
            true);
    }
}

void PhoneChat::Greet() {
    sentStart = true;
    ReceiveInternal({.sender = pickupName,
                        .text = TX::F(ClientsNews(News::Ready), CargoName(), pickupName),
                        .icon = PhoneIcon::Building},
        true);
    const CargoManager* cargo = CargoManager::Instance.Get();
    if (!cargo) return;
    // The warnings wait in the queue behind the greeting. A cargo that is fragile, urgent and
    // heavy gives three messages with pauses between them.
    if (cargo->Fragile) Queue(pickupName, TX::T(ClientsNews(News::Fragile)), PhoneIcon::Alert);
    if (cargo->Urgent) Queue(pickupName, TX::T(ClientsNews(News::Urgent)), PhoneIcon::Clock);
    if (cargo->Overload) Queue(pickupName, TX::T(ClientsNews(News::Heavy)), PhoneIcon::Alert);
}

void PhoneChat::WriteAboutTime(float dt) {
    constexpr float Short = 0.25f;  // of the time that he has given
    const CargoManager* cargo = CargoManager::Instance.Get();
    if (!sentStart || !cargo || !cargo->TimerRunning() || cargo->TimeLimit() <= 0) return;
    // Of a limit of 200 seconds the hurry message comes when less than 50 are left. At exactly
    // zero nothing is written, and below zero the complaints take over.
    const float left = cargo->TimeLeft();
    if (left < 0) {
        Complain(dt);
    } else if (!sentHurry && left > 0 && left < Short * cargo->TimeLimit()) {
        sentHurry = true;
        Queue(Client(), TX::T(ClientsNews(News::TimeShort)), PhoneIcon::Clock);
    }
}

// He grows less and less patient.
void PhoneChat::Complain(float dt) {
    constexpr float Sooner = 4;  // seconds, each time
    if (!sentLate) {
        sentLate = true;
        Queue(Client(), TX::T(ClientsNews(News::TimeUp)), PhoneIcon::Clock);
        lateTimer = lateFirstInterval * Patience;
    } else if (Over(lateTimer, dt)) {
        Queue(Client(), TX::T(ClientsNews(News::StillLate, MayCut())), PhoneIcon::Clock);
        ++lateIndex;
        // If lateFirstInterval were 60 and the minimum 40, a Patience of 1 would give pauses of
        // 60, 56, 52, 48, 44 and then 40 seconds. Patience is multiplied in last, so an impatient
        // client can go below the minimum: at 0.5 the 40 become 20.
        lateTimer = Patience *
                    std::max(lateMinInterval, lateFirstInterval - Sooner * float(lateIndex));
    }
}

bool PhoneChat::MayCut() const {
    // Without a CargoManager he may still threaten to cut the pay.
    return !CargoManager::Instance || !CargoManager::Instance->CutToTheLimit();
}

const std::string& PhoneChat::Client() const {
    // Until the cargo is loaded the sender is the one who hands it over, afterwards the one who
    // waits for it.
    return CargoManager::Instance && CargoManager::Instance->IsLoaded ? destName : pickupName;
}

std::string PhoneChat::CargoName() const {
    return CargoManager::Instance ? TX::T(CargoManager::Instance->CargoName()) : "";
}

// ---- How messages arrive ----

void PhoneChat::Receive(std::string sender, std::string text) {
    ReceiveInternal({.sender = std::move(sender), .text = std::move(text)}, true);
}

// Nobody writes three messages at once.
void PhoneChat::Queue(const std::string& sender, std::string text, PhoneIcon icon) {
    // The timer runs only while something is queued, so it may hold an old value. The first
    // message in an empty queue waits at least Reading, and a longer wait already set is kept.
    if (pendingBot.empty()) botTimer = std::max(botTimer, Reading);
    pendingBot.push_back({.sender = sender, .text = std::move(text), .icon = icon});
}

void PhoneChat::SendWhatIsDue(float dt) {
    if (pendingAnswer) {
        // The queue's timer doesn't run while an answer is pending, so no other message slips in
        // between a reply and its answer.
        if (!Over(answerTimer, dt)) return;
        ReceiveInternal(*std::exchange(pendingAnswer, {}), false);
        closeTimer = closeAfterReply;
        // A queued message expects a reply and would call off the closing. It is held until a
        // second after the chat has closed by itself.
        botTimer = std::max(botTimer, closeAfterReply + 1);
    } else if (!pendingBot.empty() && Over(botTimer, dt)) {
        const ChatMessage message = std::move(pendingBot.front());
        pendingBot.pop_front();
        ReceiveInternal(message, true);
        botTimer = typingSeconds + Reading;
    }
}

void PhoneChat::ReceiveInternal(ChatMessage message, bool expectsReply) {
    // The time is that of arrival. A queued message was made earlier and carries the time of its
    // making until here.
    message.time = TimeText();
    window->Add(message);
    window->MarkRead();
    if (!open) {
        notices->SetUnread(++unread);
        notices->Announce(message.sender, message.text);
    }
    sounds->PlayOnce(notifySound, notifyVolume);
    // An answer to the driver ends the exchange: it offers no new replies and leaves a planned
    // closing alone.
    if (!expectsReply) return;
    awaitingReply = true;
    lastIncomingSender = message.sender;
    closeTimer = -1;
    RefreshReplies();
}

// Also what is still to come was worded when it was thought of.
void PhoneChat::Retell() {
    window->Retell();
    for (ChatMessage& message : pendingBot)
        message.text = Retold(message.text);
    if (pendingAnswer) pendingAnswer->text = Retold(pendingAnswer->text);
    // RefreshReplies words new lines only when the situation changes, so those on offer must be
    // translated here.
    for (std::string& reply : offered)
        reply = Retold(reply);
    RefreshReplies();
}

// ---- What the driver does ----

void PhoneChat::Open() {
    // A second press must not take the hold again or reset what is shown.
    if (std::exchange(open, true)) return;
    unread = 0;
    notices->SetUnread(0);
    notices->Dismiss();
    const std::string& client = lastIncomingSender.empty() ? Client() : lastIncomingSender;
    window->Show(client, pickupName, destName);
    if (pauseWhileOpen) still.Hold();
    // This works only once open is set. It brings up the replies to messages that came while the
    // chat was closed.
    RefreshReplies();
}

void PhoneChat::Close() {
    if (!std::exchange(open, false)) return;
    closeTimer = -1;
    if (window) window->Hide();
    still.LetGo();
}

bool PhoneChat::IsLate() const {
    const CargoManager* cargo = CargoManager::Instance.Get();
    // After the first complaint the job counts as late even if the timer no longer runs. The
    // second part covers the moment before that complaint.
    return sentLate ||
           (cargo && cargo->TimerRunning() && cargo->TimeLimit() > 0 && cargo->TimeLeft() < 0);
}

Situation PhoneChat::Now() const {
    // Late comes before loaded, so a driver who is late with the cargo aboard gets the lines for
    // being late.
    return IsLate() ? Situation::Late : sentLoaded ? Situation::Loaded : Situation::Fetching;
}

// While the chat is closed nobody reads them, and none is used up. They stay until one is sent, or
// until none of them fits any more.
void PhoneChat::RefreshReplies() {
    if (!open) return;
    if (!awaitingReply) return window->HideReplies();
    const Situation now = Now();
    // An empty offeredFor differs from every situation, so new lines are also drawn after a reply
    // was sent. Otherwise the same three stay, however many messages arrive.
    if (std::exchange(offeredFor, now) != now) {
        offered = {DriversLine(now, Tone::Polite), DriversLine(now, Tone::Neutral),
            DriversLine(now, Tone::Rude)};
    }
    window->OfferReplies(offered);
}

void PhoneChat::SendReply(int index) {
    // One reply is taken for what has been received so far, and none while an answer is on its
    // way. The index must be 0 to 2, as it picks the line, the icon and the tone without a further
    // check.
    if (!open || !awaitingReply || pendingAnswer) return;
    awaitingReply = false;
    // The next message then gets fresh lines, even in the same situation.
    offeredFor.reset();
    window->HideReplies();
    window->Add({.text = offered[size_t(index)], .mine = true});
    constexpr float Softer = 0.3f;
    sounds->PlayOnce(notifySound, Softer * notifyVolume);

    constexpr float Thinking = 0.6f;  // seconds, before he types
    constexpr PhoneIcon Icons[] = {PhoneIcon::Check, PhoneIcon::Chat, PhoneIcon::Alert};
    const bool late = IsLate();  // before the tone changes anything
    ApplyTone(Tone(index));
    pendingAnswer = ChatMessage{
        .sender = lastIncomingSender.empty() ? Client() : lastIncomingSender,
        .text = ClientsAnswer(Tone(index), late, MayCut()),
        .icon = Icons[index]};
    answerTimer = typingSeconds + Thinking;
}

void PhoneChat::ChangePatience(float delta) {
    // Calls come through here too, so neither they nor the replies can push Patience out of its
    // range.
    Patience = std::clamp(Patience + delta, minPatience, maxPatience);
}

void PhoneChat::ApplyTone(Tone tone) {
    constexpr float Appeased = 15, Provoked = 6;  // seconds to the next complaint
    if (tone == Tone::Neutral) return;
    const bool polite = tone == Tone::Polite;
    ChangePatience(polite ? politePatience : -rudePatience);
    if (CargoManager* cargo = CargoManager::Instance.Get()) {
        const float grace = cargo->LateGrace + (polite ? politeGraceSeconds : -politeGraceSeconds);
        // Repeated politeness can't raise the grace above maxGraceSeconds, and rudeness can't take
        // it below zero.
        cargo->LateGrace = std::clamp(grace, 0.0f, maxGraceSeconds);
    }
    // Before the first complaint lateTimer isn't running, and Complain will set it from the
    // patience just changed.
    if (!sentLate) return;
    // With 30 seconds to go, a polite reply makes it 45 and a rude one 6. If only 4 are left,
    // rudeness keeps the 4.
    lateTimer = polite ? lateTimer + Appeased : std::min(lateTimer, Provoked);
}
