#pragma once

#include "engine/base/Event.h"

#include <array>
#include <string>
#include <string_view>
#include <vector>

// The language of the game. Texts are written in English everywhere, and what stands on a canvas
// when a scene is loaded is translated by itself. Code that makes texts later asks TX::T and TX::F.
//
// The translations lie in resources/Localization; tests/translate says which ones are missing.
class Localization {
public:
    // The preferences hold the index, so the order must not change.
    enum Lang { English, Indonesia, Portuguese, Spanish, Turkish, Vietnamese, German, Polish };
    struct Language {
        const char *code, *member, *name;
    };
    static constexpr std::array<Language, 8> Languages{{
        {"en", "English", "English"},
        {"id", "Indonesia", "Indonesia"},
        {"pt", "Portuguese", "Português (BR)"},
        {"es", "Spanish", "Español"},
        {"tr", "Turkish", "Türkçe"},
        {"vi", "Vietnamese", "Tiếng Việt"},
        {"de", "German", "Deutsch"},
        {"pl", "Polish", "Polski"},
    }};
    static constexpr int Count = Languages.size();

    static std::string Name(int index);  // in the language itself
    static int Current();
    static void Set(int index);
    static inline Event<> Changed;

    static std::string T(std::string_view english);
    static bool IsAllCaps(std::string_view text);  // but for its tags
    static std::vector<std::string> Tips();        // for the loading screen; may be none
    static inline std::string tipsFor;             // the mode: "driving_" for tips_driving_en.txt

    static void Boot();       // after the first scene has been loaded
    static void AttachAll();  // a translator for each text of all scenes

private:
    static void Init();
    static int FromSystem();
    static void Load();
};
