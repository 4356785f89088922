#pragma once

// Some things are counted by the day: a day and the number of uses on it. The first use on another
// day starts again from one.
inline void CountUse(int& day, int& uses, int today) {
    uses = day == today ? uses + 1 : 1;
    day = today;
}

inline bool HasUsesLeft(int day, int uses, int today, int usesPerDay) {
    return day != today || uses < usesPerDay;
}
