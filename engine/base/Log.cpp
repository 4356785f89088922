#include "engine/base/Log.h"

#include <execinfo.h>

#include <cstdio>
#include <cstdlib>
#include <exception>
#include <mutex>
#include <thread>

namespace {

const std::thread::id mainThread = std::this_thread::get_id();

std::mutex leftMutex;
std::vector<LogMessage> left;  // by other threads

std::string CallStack() {
    void* calls[12];
    const int count = backtrace(calls, std::size(calls));
    char** const names = backtrace_symbols(calls, count);
    std::string stack;
    for (int i = 2; names && i < count; i++)
        stack.append(names[i]).append("\n");  // from the caller of Log on
    std::free(names);
    return stack;
}

void Raise(const LogMessage& message) {
    static bool raising = false;  // a listener that logs, or fails, must not hear of it again
    if (raising) return;
    raising = true;
    Log::OnMessage(message);
    raising = false;
}

void Write(LogMessage message) {
    static constexpr const char* levels[] = {"", "Warning: ", "Error: "};
    std::fprintf(stderr, "%s%s\n", levels[int(message.level)], message.text.c_str());

    if (std::this_thread::get_id() == mainThread) return Raise(message);
    const std::lock_guard lock(leftMutex);
    left.push_back(std::move(message));
}

}  // namespace

void Log::Info(std::string text) {
    Write({LogMessage::Level::Info, std::move(text), ""});
}

void Log::Warning(std::string text) {
    Write({LogMessage::Level::Warning, std::move(text), ""});
}

void Log::Error(std::string text) {
    Write({LogMessage::Level::Error, std::move(text), CallStack()});
}

void Log::Thrown(std::string_view where) {
    std::string what = "something unknown";
    try {
        throw;
    } catch (const std::exception& error) {
        what = error.what();
    } catch (...) {
    }
    Error("[" + std::string(where) + "] " + what);
}

void Log::HandOver() {
    std::vector<LogMessage> messages;
    {
        const std::lock_guard lock(leftMutex);
        messages.swap(left);
    }
    for (const LogMessage& message : messages)
        Raise(message);
}

void LogThrownByListener() {
    Log::Thrown("Event");
}
