#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// What is packaged with the game, found by its path without ending: "Corva/CorvaData". Something
// that is missing is simply not there. Any thread may ask.
class Resources {
public:
    static std::optional<std::string> Text(std::string_view path);
    static std::optional<std::vector<uint8_t>> Bytes(std::string_view path);

    // The names in a folder, always in the same order: saves hold places in this list.
    static std::vector<std::string> Names(std::string_view folder);

    // Web addresses, salts and keys, from Settings.json. One that is not set is empty, and its
    // feature rests.
    static std::string Setting(std::string_view name);

    // For tests: adds a resource or replaces one, until all are put back.
    static void Replace(std::string_view path, std::string text);
    static void PutBack();
};
