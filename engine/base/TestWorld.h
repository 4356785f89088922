#pragma once

#include "engine/base/Clock.h"
#include "engine/base/Culture.h"
#include "engine/base/Files.h"
#include "engine/base/Preferences.h"
#include "engine/base/Random.h"
#include "engine/base/Resources.h"
#include "engine/base/TX.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

// Each test starts in a world of its own: an empty data folder, no preferences, English texts, and
// a clock that stands at noon of 1 January 2027 and moves only by Clock::Step.
class TestWorld : public testing::Test {
protected:
    TestWorld() {
        Preferences::Forget();
        Files::SetDataFolder(folder);
        Clock::Hold(Date(2027, 1, 1, 12));
        Random::Seed(1);
        SetCulture(Culture::Device, "en-US");
        SetCulture(Culture::Game, "en-US");
        TX::SetLookUp({});
        Resources::PutBack();
    }
    ~TestWorld() override {
        Preferences::Forget();
        std::filesystem::remove_all(folder);
    }

private:
    const std::string folder = std::filesystem::temp_directory_path() /
                               ("kelvane-test-" + std::to_string(getpid()));
};
