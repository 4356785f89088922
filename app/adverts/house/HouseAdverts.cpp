/*
 * Plays the part of an advert network by showing the game's own AdvertCard. Start and Load answer
 * later through a routine, never within the call itself, while events from an open card mostly go
 * straight to the listener. All delayed answers share one list, and clearing the world stops those
 * still waiting.
 */
#include "app/adverts/AdvertNetwork.h"
#include "app/adverts/house/AdvertCard.h"
#include "engine/base/Preferences.h"
#include "engine/device/Device.h"
#include "engine/objects/World.h"
#include "engine/sequences/Waits.h"

namespace {

constexpr float LoadSeconds = 1, LateSeconds = 1;

// Never deleted, so the list still exists while other statics are destroyed at exit.
RoutineList& answers = *new RoutineList("AdvertNetwork");
const Subscription clears = World::OnClear().Listen([] { answers.StopAll(); });

// Takes the callback by value: the coroutine keeps its own copy through the wait, where a
// reference could dangle.
Routine Later(float seconds, std::function<void()> answer) {
    co_await RealSeconds(seconds);
    answer();
}

void Answer(float seconds, std::function<void()> answer) {
    answers.Start(Later(seconds, std::move(answer)));
}

// Networks fail in many ways. To see one, set the preference "advert_outcome" to the words below;
// "advert_load_seconds" makes them slow.
bool Expects(std::string_view outcome) {
    return Preferences::GetText("advert_outcome") == outcome;
}

// Nobody advertises here, so nothing comes that the player has not asked for. The preference
// "adverts_unasked" shows the others as well.
bool Fills(AdvertKind kind) {
    if (kind != AdvertKind::Rewarded && !Preferences::GetInt("adverts_unasked")) return false;
    return !Expects("no fill");
}

}  // namespace

void AdvertNetwork::Start(Started started) {
    Answer(0, [started = std::move(started)] {
        if (Expects("no start"))
            started({});
        else
            started(Adapters{{"House adverts", "Ready"}});
    });
}

void AdvertNetwork::Load(AdvertKind kind, Loaded loaded) {
    // The delay is read now, but the network and the outcome only when it has passed.
    const float seconds = Preferences::GetFloat("advert_load_seconds", LoadSeconds);
    Answer(seconds, [kind, loaded = std::move(loaded)] {
        if (Device::Now().network == Device::Network::None)
            loaded({}, "no network");
        else if (!Fills(kind))
            loaded({}, "no fill");
        else
            loaded(Advert(kind), "House adverts");
    });
}

bool AdvertNetwork::Showing() {
    return AdvertCard::Showing();
}

bool Advert::CanShow() const {
    return !shown && !AdvertNetwork::Showing();
}

void Advert::Show(Listener listener) {
    // Set before the outcome is known, so CanShow stays false even after a failure to open.
    shown = true;
    if (Expects("fails to open"))
        return Answer(0, [=] { listener(AdvertEvent::FailedToOpen, "it is broken"); });

    AdvertCard::Show(kind, [=](AdvertEvent event) {
        // Only the reward is held back: "no reward" drops it, and "late reward" sends it a second
        // later.
        if (event != AdvertEvent::Rewarded || !(Expects("no reward") || Expects("late reward")))
            listener(event, "");
        else if (Expects("late reward"))
            Answer(LateSeconds, [=] { listener(AdvertEvent::Rewarded, ""); });
    });
}
