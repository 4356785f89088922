/*
 * Runs the sound device on a thread of its own. The game only leaves its newest voices under the
 * mutex, and Feed copies them out and plays them. When the device is lost, Run closes it and tries
 * to open one again until it succeeds or is told to stop. Without a device at the start, the
 * thread ends at once.
 */
#include "engine/sound/SoundThread.h"

#include "engine/base/Log.h"

using namespace std::chrono_literals;

namespace {

constexpr auto Rest = 50ms;   // the device holds samples for much longer than this
constexpr auto NextTry = 3s;  // to find a device again
constexpr auto LastWave = 100ms;

}  // namespace

void SoundThread::Play(std::vector<Voice> now) {
    const std::lock_guard lock(mutex);
    voices = std::move(now);
    fresh = true;
    changed.notify_one();
}

void SoundThread::Run(const std::stop_token& stop) {
    std::unique_ptr<SoundDevice> device = SoundDevice::Open();
    if (!device) Log::Info("[Sound] No sound device");

    while (device) {
        Feed(*device, stop);
        if (stop.stop_requested()) {
            device->Mute();  // or it cracks when the game ends
            std::this_thread::sleep_for(LastWave);
            return;
        }
        device.reset();
        Log::Warning("[Sound] The sound device is gone");
        while (!device && !stop.stop_requested()) {
            std::unique_lock lock(mutex);
            // The condition is never true, so new voices do not cut the wait short; only a stop
            // does.
            changed.wait_for(lock, stop, NextTry, [] { return false; });
            lock.unlock();
            device = SoundDevice::Open();
        }
    }
}

void SoundThread::Feed(SoundDevice& device, const std::stop_token& stop) {
    while (!stop.stop_requested() && !device.Lost()) {
        std::unique_lock lock(mutex);
        // When no new list comes in time, the old one is played again, to refill the device's
        // buffers.
        changed.wait_for(lock, stop, Rest, [this] { return fresh; });
        fresh = false;
        const std::vector<Voice> now = voices;
        // The device works without the lock, so that the game never waits for it in Play.
        lock.unlock();
        device.Play(now);
    }
}
