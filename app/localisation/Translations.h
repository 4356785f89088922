#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

// What a translation file says, one text a line:
//
//   # a comment
//   Not enough cash => Uang tidak cukup
//   DAY * => HARI *        whatever begins with "DAY ", such as "DAY 12"
//
// "\n" is a line break. Case does not count in the English text.
struct Translations {
    Translations() = default;
    explicit Translations(std::string_view file);
    // Each English text with its translation, as they stand there.
    static std::vector<std::pair<std::string, std::string>> Lines(std::string_view file);

    const std::string* Find(std::string_view english) const;  // none if it is not translated

    std::unordered_map<std::string, std::string> dict;  // by the English text in capitals
    std::vector<std::pair<std::string, std::string>> prefixes;

private:
    void Add(std::string english, std::string translation);
};
