/*
 * Fills Reminders with a week of invitations, one second after the start and again at every pause.
 * Refresh cancels all that is waiting before it schedules from the present time, so nothing is
 * there twice.
 */
#include "app/cloud/MobileNotificationManager.h"

#include "app/cloud/Reminders.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/TX.h"

namespace {

constexpr int ScheduleDays = 7;
constexpr int MinHoursAfterOpen = 1;  // who has just played is left in peace

struct Series {
    int firstId, hour;
    const char *title, *text;
};
// TX
constexpr Series RewardSeries{
    1000, 10, "Your Daily Reward is Ready! 🎁", "Come back and claim your reward."};
constexpr Series PlaySeries{2000, 18, "Time to Play!", "Come back and continue your journey!"};

// One a day, at half past that hour or within the hour after it.
void Schedule(const Series& series) {
    const Date now = Clock::Local(), earliest = now.AddMinutes(60 * MinHoursAfterOpen);
    const Date today(now.Year(), now.Month(), now.Day(), series.hour, 30);
    // Days that are passed over do not count as sent, so there are seven in any case. At 10:50
    // today's reward, 11:30 at the latest, is too early, and ids 1000 to 1006 go to tomorrow and
    // the six days after it.
    for (int day = 0, sent = 0; sent < ScheduleDays; ++day) {
        const Date time = today.AddDays(day).AddMinutes(5 * Random::Int(0, 12));
        if (time <= earliest) continue;
        Reminders::Send({series.firstId + sent++, time, TX::T(series.title), TX::T(series.text)});
    }
}

void Refresh() {
    Reminders::CancelAll();
    if (MobileNotificationManager::dailyReward) Schedule(RewardSeries);
    Schedule(PlaySeries);
    Log::Info("Mobile Notification Scheduled");
}

}  // namespace

void MobileNotificationManager::OnStart() {
    After(1, Refresh);
}

void MobileNotificationManager::OnPause() {
    Refresh();
}
