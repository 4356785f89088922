/*
 * Holds the waiting reminders in memory and looks for due ones at each OnRest of the device;
 * clearing the world drops them all.
 */
#include "app/cloud/Reminders.h"

#include "engine/base/Clock.h"
#include "engine/device/Device.h"
#include "engine/objects/World.h"

namespace {

std::vector<Reminder> scheduled;

// A machine that has slept for days shows only one of those that it has missed.
void SendDue() {
    // Gathers the due ones at the end, where they can be erased together.
    const auto due = std::stable_partition(scheduled.begin(), scheduled.end(),
        [](const Reminder& each) { return each.time > Clock::Local(); });
    if (due == scheduled.end()) return;
    // A copy, since the erase below destroys the original before it is shown.
    const Reminder latest = *std::ranges::max_element(due, scheduled.end(), {}, &Reminder::time);
    scheduled.erase(due, scheduled.end());
    Device::Notify(latest.title, latest.text);
}

const Subscription rests = Device::OnRest.Listen(SendDue);
const Subscription clears = World::OnClear().Listen(Reminders::CancelAll);

}  // namespace

void Reminders::Send(Reminder reminder) {
    scheduled.push_back(std::move(reminder));
}

void Reminders::CancelAll() {
    scheduled.clear();
}

const std::vector<Reminder>& Reminders::Scheduled() {
    return scheduled;
}
