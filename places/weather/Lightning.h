#pragma once

// Two short flashes in heavy rain, and the thunder that follows them.
class Lightning {
public:
    void Await();  // rain has begun: the first flash takes its time

    // Answers whether thunder is heard now.
    bool Step(float seconds, float rain);
    float Light() const;  // times as bright as without it

private:
    float next = 30, flashed = 1, thunderIn = 0;
    bool thunderComes = false;
};
