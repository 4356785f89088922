#pragma once

// The game stands still for as long as anybody holds it: the chat may close behind a call, and the
// call end over an open chat.
class StandStill {
public:
    StandStill() = default;
    ~StandStill() { LetGo(); }
    StandStill(const StandStill&) = delete;
    StandStill& operator=(const StandStill&) = delete;

    void Hold();
    void LetGo();

private:
    static inline int holders = 0;
    static inline float before = 1;  // how fast time passed
    bool holds = false;
};
