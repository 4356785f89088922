#pragma once

#include "engine/base/Text.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

// Every text that the player reads is written in English, and the English text is the key of its
// translation. Above a table of texts that are translated where they are shown stands "// TX": so
// tests/translate finds them.
class TX {
public:
    static std::string T(std::string_view english);

    // TX::F("{0} has no driver", bus). A broken translation gives way to the English text.
    static std::string F(std::string_view english, const auto&... values) {
        return Fill(english, {FormatValue(values)...});
    }

    using LookUp = std::function<std::string(std::string_view english)>;
    static void SetLookUp(LookUp lookUp);  // without one every text stays English

private:
    static std::string Fill(std::string_view english, const std::vector<FormatValue>& values);
};
