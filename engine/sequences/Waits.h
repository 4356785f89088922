#pragma once

#include "engine/sequences/Routine.h"

#include <cstdint>
#include <functional>

// What a routine can wait for: `co_await Seconds(1.5f);`. Loads and web answers can be waited for
// as well: see Scenes.h and Web.h.

class Frames : public Wait {
public:
    explicit Frames(int count);
    bool Ready() override;

private:
    int64_t lastFrame;
};

class NextFrame : public Frames {
public:
    NextFrame() : Frames(1) {}
};

// Stands still at time scale 0.
class Seconds : public Wait {
public:
    explicit Seconds(double seconds);
    bool Ready() override;

private:
    double end;
};

// Runs on at time scale 0.
class RealSeconds : public Wait {
public:
    explicit RealSeconds(double seconds);
    bool Ready() override;

private:
    double end;
};

// Until the present frame is drawn, also at time scale 0.
class FrameDrawn : public Wait {
public:
    bool Ready() override { return true; }
    bool NeedsPicture() const override { return true; }
};

class Until : public Wait {
public:
    explicit Until(std::function<bool()> test) : test(std::move(test)) {}
    bool Ready() override { return test(); }

private:
    std::function<bool()> test;
};
