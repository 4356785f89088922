/*
 * Appends each event with its local time to events.log and hands back the error text of the
 * writing, which Open wraps in a delayed Reply.
 */
#include "app/cloud/EventLog.h"

#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Platform.h"

namespace {

std::string Write(const std::string& line) {
    const std::string time = DateText(Clock::Local(), "yyyy-MM-dd HH:mm:ss");
    std::string error;
    Files::Append(Files::InData("events.log"), time + " " + line + "\n", &error);
    return error;
}

}  // namespace

Reply EventLog::Open() {
    const std::string file = Files::InData("events.log");
    // Has to come before the first Write, or this run would be added to the file of the last one.
    if (Files::Exists(file)) Files::Move(file, Files::InData("events.old.log"));
    return Reply(0.3, Write("version " + Platform::Version));
}

std::string EventLog::Report(
    const std::string& event, const std::vector<EventParameter>& parameters) {
    return Write(EventText(event, parameters));
}

std::string EventLog::SetUserProperty(const std::string& name, const std::string& value) {
    return Write("player " + name + "=" + value);
}
