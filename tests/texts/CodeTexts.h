#pragma once

#include <string>
#include <string_view>
#include <vector>

// The texts for the player that a source file holds: those in calls such as TX::T and AddText, and
// those of tables that stand below a line "// TX".
std::vector<std::string> TextsIn(std::string_view code);

struct CodeText {
    std::string folder, english;
};
// Those of the whole game, each once, whatever its case.
std::vector<CodeText> TextsOfGame(const std::string& root);
