#pragma once

#include "engine/base/Event.h"

#include <string>
#include <string_view>

struct LogMessage {
    enum class Level { Info, Warning, Error };
    Level level = Level::Info;
    std::string text;
    std::string stack;  // the calls that led to an error, one a line
};

// What happens behind the scenes. Texts begin with a tag: "[CarWash] no price list". Any thread may
// log.
class Log {
public:
    static void Info(std::string text);
    static void Warning(std::string text);
    static void Error(std::string text);

    // In a catch block: logs what was thrown as an error, with the place where it was caught.
    static void Thrown(std::string_view where);

    // Raised on the main thread only.
    static inline Event<const LogMessage&> OnMessage;
    // Raises it for the messages that other threads have left since the last frame.
    static void HandOver();
};
