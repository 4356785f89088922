#pragma once

#include "engine/base/Event.h"

#include <functional>
#include <optional>
#include <string>
#include <string_view>

// Small things that the game remembers: choices, coins, what belongs to a bus. All modes of the
// game share them, even while they run side by side: a save changes only what this one has set.
class Preferences {
public:
    // A missing key, or one of another type, gives the other value.
    static int GetInt(std::string_view key, int otherwise = 0);
    static float GetFloat(std::string_view key, float otherwise = 0);
    static std::string GetText(std::string_view key, std::string_view otherwise = "");
    static bool Has(std::string_view key);

    static void SetInt(std::string_view key, int value);
    static void SetFloat(std::string_view key, float value);
    static void SetText(std::string_view key, std::string_view value);
    static void Delete(std::string_view key);

    static void Save();  // now; it is on the disk when this returns
    static void Tick();  // each frame: writes what was set a moment ago

    // What was set could not be written, as on a full disk. It is tried again by itself.
    static bool SavingFails();

    // What is read and set while one of these lives belongs together, such as a price and what was
    // bought for it. Reading begins with what other modes have stored, none of them can write in
    // between, and all goes to the disk in one piece when the outermost one ends. A Save within
    // waits for that. Not for as long as an advert or a dialog: the other modes would stand still.
    class Together {
    public:
        Together();
        ~Together();
        Together(const Together&) = delete;
        Together& operator=(const Together&) = delete;
    };

    // Of all else, what was set last holds. But what a mode adds to this number and cannot write at
    // once, as on a full disk, is added to what the others have made of it by then. A number that
    // somebody has edited in the file reads as none.
    struct Sum {
        std::function<std::optional<int>()> read;
        std::function<void(int64_t sum)> write;
    };
    static inline Sum SharedSum;

    static inline Event<> OnOthersChanged;  // another mode has written; heard within a second

    // Why the disk does not give what was saved, or "". As long as it does not, nothing is written.
    static const std::string& Unread();
    static bool ReadAgain();    // drops what was set meanwhile, if the disk gives the file now
    static bool StartAfresh();  // keeps the old file beside the new one

    // For tests: reads the file anew when it is next asked, and drops what is not in it yet.
    static void Forget();
};
