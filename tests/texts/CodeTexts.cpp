#include "tests/texts/CodeTexts.h"

#include "engine/base/Files.h"
#include "engine/base/Text.h"

#include <algorithm>
#include <filesystem>
#include <set>

namespace fs = std::filesystem;

namespace {

// Their first argument that is a text is for the player.
constexpr std::string_view Calls[] = {"T", "F", "AddText", "AddButton", "AddIconButton",
    "AddSetting", "AddInput", "Btn", "MainBtn", "RowBtn", "IconBtn", "Choice", "Heading",
    "AddPanel", "AddNotice", "Switch", "VolCtl", "SettingRow", "SwitchRow", "VolumeRow"};

// And these take a whole list of them, with ids.
constexpr std::string_view ListCalls[] = {"SubTabs"};

bool InName(char c) {
    return std::isalnum(static_cast<unsigned char>(c)) || c == '_';
}

// What the code begins with: a blank line, a comment, a literal, a name or number, or a character.
std::string_view FirstToken(std::string_view code) {
    size_t end = 1;
    if (code.starts_with("\n\n")) return code.substr(0, 2);
    if (code.starts_with("//")) return code.substr(0, code.find('\n'));
    if (InName(code[0])) {
        const bool number = std::isdigit(code[0]);  // 1'000 is one
        while (end < code.size() && (InName(code[end]) || (number && code[end] == '\'')))
            ++end;
    }
    if (code[0] == '"' || code[0] == '\'') {
        while (end < code.size() && code[end] != code[0])
            end += code[end] == '\\' ? 2 : 1;
        ++end;
        // A long text is written in several pieces.
        const size_t next = code.find_first_not_of(" \n", end);
        if (code[0] == '"' && next != code.npos && code[next] == '"')
            end = next + FirstToken(code.substr(next)).size();
    }
    return code.substr(0, end);
}

std::string Content(std::string_view literals) {
    std::string text;
    bool inside = false;
    for (size_t at = 0; at < literals.size(); ++at) {
        if (literals[at] == '"')
            inside = !inside;
        else if (inside && literals[at] != '\\')
            text += literals[at];
        else if (inside)
            text += literals[++at] == 'n' ? '\n' : literals[at];
    }
    return Trim(text);
}

// Beside their texts, tables have ids: "eko32", "Sasis_01", "LEDDepan".
bool IsId(std::string_view text) {
    if (text.find(' ') != text.npos) return false;
    const std::string first = FirstChars(text, 1), rest = SkipChars(text, 1);
    return text.find('_') != text.npos || first == Lower(first) ||
           (rest != Lower(rest) && rest != Upper(rest));
}

bool IsGameCode(const fs::path& file) {
    const std::string name = file.stem();
    return (file.extension() == ".cpp" || file.extension() == ".h") && !name.ends_with("Test") &&
           !name.ends_with("Bench");
}

}  // namespace

std::vector<std::string> TextsIn(std::string_view code) {
    enum Bracket { Other, AsksForText, HasText, Table };
    std::vector<Bracket> open{Other};
    std::vector<std::string> texts;
    std::string_view before;
    bool inTable = false;

    while (!code.empty()) {
        const std::string_view token = FirstToken(code);
        code.remove_prefix(token.size());
        if (token == "// TX") inTable = true;
        if (token == "\n\n") inTable = false;

        switch (token[0]) {
        case '(':
            open.push_back(std::ranges::count(ListCalls, before) ? Table
                           : std::ranges::count(Calls, before)   ? AsksForText
                                                                 : Other);
            break;
        case '[':
        case '{': open.push_back(open.back() == Table ? Table : Other); break;
        case ')':
        case ']':
        case '}': open.pop_back(); break;
        case ',':
            if (open.back() == HasText) open.back() = Other;
            break;
        case '"':
            const std::string text = Content(token);
            const bool shown = inTable || open.back() == Table ? !IsId(text) : open.back() != Other;
            if (shown && Upper(text) != Lower(text)) texts.push_back(text);
            if (open.back() == AsksForText) open.back() = HasText;
        }
        before = token;
    }
    return texts;
}

std::vector<CodeText> TextsOfGame(const std::string& root) {
    std::set<fs::path> files;
    for (const fs::path& top : fs::directory_iterator(root)) {
        if (!fs::is_directory(top) || top.filename() == "build" || top.filename() == "tests")
            continue;
        for (const fs::path& file : fs::recursive_directory_iterator(top)) {
            if (IsGameCode(file)) files.insert(file);
        }
    }

    std::vector<CodeText> all;
    std::set<std::string> known;
    for (const fs::path& file : files) {
        std::string code;
        Files::Read(file, code);
        for (std::string& text : TextsIn(code)) {
            if (known.insert(Upper(text)).second)
                all.push_back({file.parent_path().lexically_relative(root), std::move(text)});
        }
    }
    return all;
}
