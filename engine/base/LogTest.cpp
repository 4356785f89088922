#include "engine/base/Log.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <thread>

namespace {

TEST(Log, BringsMessagesOfOtherThreadsToTheMainThread) {
    std::vector<LogMessage> heard;
    const Subscription log = Log::OnMessage.Listen(
        [&](const LogMessage& message) { heard.push_back(message); });
    std::thread([] { Log::Warning("[Save] disk is full"); }).join();
    EXPECT_TRUE(heard.empty());
    Log::HandOver();
    Log::HandOver();
    ASSERT_EQ(heard.size(), 1u);
    EXPECT_EQ(heard[0].text, "[Save] disk is full");
    EXPECT_EQ(heard[0].level, LogMessage::Level::Warning);
}

TEST(Log, SurvivesAListenerThatFailsOrLogs) {
    int heard = 0;
    const Subscription log = Log::OnMessage.Listen([&](const LogMessage&) {
        heard++;
        Log::Info("again");
        throw std::runtime_error("and again");
    });
    Log::Error("[Corva] once");
    EXPECT_EQ(heard, 1);
}

}  // namespace
