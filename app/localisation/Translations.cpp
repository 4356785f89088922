/*
 * Reads a translation file into a dictionary and a list of prefix pairs. The constructor hands
 * what Lines finds to Add, which files each pair under one or the other. Find asks the dictionary
 * alone, so whoever wants the prefixes goes through them himself.
 */
#include "app/localisation/Translations.h"

#include "engine/base/Text.h"

namespace {

constexpr std::string_view SEP = "=>";

std::string Side(std::string_view text) {
    // Trimmed first, so that a "\n" written at either end of a text stays as a line break.
    return ReplaceAll(Trim(text), "\\n", "\n");
}

}  // namespace

Translations::Translations(std::string_view file) {
    for (auto& [english, translation] : Lines(file))
        Add(std::move(english), std::move(translation));
}

std::vector<std::pair<std::string, std::string>> Translations::Lines(std::string_view file) {
    std::vector<std::pair<std::string, std::string>> lines;
    for (const std::string_view line : Split(file, '\n')) {
        const size_t middle = line.find(SEP);
        if (line.starts_with('#') || middle == line.npos) continue;
        lines.emplace_back(
            Side(line.substr(0, middle)), Side(line.substr(middle + SEP.size())));
    }
    return lines;
}

void Translations::Add(std::string english, std::string translation) {
    if (english.empty() || translation.empty()) return;
    // "DAY * => HARI *" becomes the prefixes "DAY " and "HARI ". With a star on one side only, it
    // is an ordinary text.
    if (!english.ends_with('*') || !translation.ends_with('*')) {
        // The last of several lines with the same English text wins.
        dict.insert_or_assign(Upper(english), std::move(translation));
        return;
    }
    english.pop_back();
    translation.pop_back();
    prefixes.emplace_back(std::move(english), std::move(translation));
}

const std::string* Translations::Find(std::string_view english) const {
    const auto found = dict.find(Upper(english));
    return found == dict.end() ? nullptr : &found->second;
}
