#pragma once

#include "engine/base/Date.h"

#include <string>
#include <vector>

struct Reminder {
    int id = 0;
    Date time;  // local
    std::string title, text;
};

// The desktop's messages at a given time. They come while the game is minimised: who plays needs
// none, and after its end nothing of the game is left to send them.
class Reminders {
public:
    static void Send(Reminder reminder);
    static void CancelAll();
    static const std::vector<Reminder>& Scheduled();
};
