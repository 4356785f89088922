#pragma once

#include "engine/base/Event.h"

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

    static inline Event<> OnOthersChanged;  // another mode has written; heard within a second

    // Why the disk does not give what was saved, or "". As long as it does not, nothing is written.
    static const std::string& Unread();
    static bool ReadAgain();    // drops what was set meanwhile, if the disk gives the file now
    static bool StartAfresh();  // keeps the old file beside the new one

    // For tests: reads the file anew when it is next asked, and drops what is not in it yet.
    static void Forget();
};
