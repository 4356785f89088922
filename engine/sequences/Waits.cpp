/*
 * Fixes the end of a wait when it is made, so Ready() only compares: Seconds(1) made at 2.5 is
 * ready from 3.5.
 */
#include "engine/sequences/Waits.h"

#include "engine/base/Clock.h"

Frames::Frames(int count) : lastFrame(Clock::FrameNumber() + count) {}

bool Frames::Ready() {
    return Clock::FrameNumber() >= lastFrame;
}

Seconds::Seconds(double seconds) : end(Clock::Time() + seconds) {}

bool Seconds::Ready() {
    return Clock::Time() >= end;
}

RealSeconds::RealSeconds(double seconds) : end(Clock::RealTime() + seconds) {}

bool RealSeconds::Ready() {
    return Clock::RealTime() >= end;
}
