// The program behind tests/translate, which calls it with the game's folder and perhaps a filled
// form.
#include "app/localisation/Translations.h"
#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "tests/texts/CodeTexts.h"

#include <algorithm>
#include <cstdio>
#include <map>
#include <regex>
#include <set>

namespace {

constexpr const char* Languages[] = {"id", "pt", "es", "tr", "vi", "de", "pl"};

std::string OneLine(const std::string& text) {
    return ReplaceAll(text, "\n", "\\n");
}

// What a filled form says, by language, as lines of a translation file.
std::map<std::string, std::string> ReadForm(
    const std::string& form, const std::vector<CodeText>& texts) {
    std::set<std::string> shown;
    for (const CodeText& text : texts)
        shown.insert(Upper(OneLine(text.english)));

    std::map<std::string, std::string> lines;
    std::string english;
    for (const std::string& line : Split(form, '\n')) {
        if (Trim(line).empty()) {
            english.clear();
        } else if (english.empty()) {
            english = line;
            if (!shown.contains(Upper(Trim(line))))
                std::fprintf(stderr, "Left out, since no code shows it: %s\n", line.c_str());
        } else if (line == "=") {  // a name, the same everywhere
            for (const char* code : Languages)
                lines[code] += english + " => " + english + "\n";
        } else {
            lines[FirstChars(line, 2)] += english + " => " + SkipChars(line, 3) + "\n";
        }
    }
    return lines;
}

// "{0} of {1:N0}" has the places {0} and {1:N0}. A translation may turn them round.
std::set<std::string> Places(const std::string& text) {
    static const std::regex place("\\{[^}]*\\}");
    return {std::sregex_token_iterator(text.begin(), text.end(), place), {}};
}

// In the order of the code. The first paragraph, with what holds for the whole file, stays.
std::string Tidy(
    const std::string& file, const std::vector<CodeText>& texts, const Translations& translations) {
    std::string tidy = Trim(file.substr(0, file.find("\n\n"))) + "\n";
    std::string folder;
    for (const CodeText& text : texts) {
        const std::string* translation = translations.Find(text.english);
        if (!translation) continue;
        if (folder != text.folder) tidy += "\n# " + text.folder + "\n";
        folder = text.folder;
        tidy += OneLine(text.english) + " => " + OneLine(*translation) + "\n";
    }
    return tidy;
}

// Each mode, and the railway, has tips for its loading screen: so many in English, and as many in every language.
bool TipsComplete(const std::string& root) {
    bool complete = true;
    for (const char* mode : {"", "driving_", "train_", "car_wash_"}) {
        const std::string files = root + "/resources/Localization/tips_" + mode;
        const auto count = [&files](const char* code) {
            std::string tips;
            Files::Read(files + code + ".txt", tips);
            return std::count(tips.begin(), tips.end(), '\n');
        };
        for (const char* code : Languages) {
            if (count("en") > 0 && count(code) == count("en")) continue;
            std::printf("tips_%s%s.txt has %d of %d tips\n", mode, code, int(count(code)),
                int(count("en")));
            complete = false;
        }
    }
    return complete;
}

int Fail(const std::string& error) {
    std::fprintf(stderr, "%s\n", error.c_str());
    return 2;
}

}  // namespace

int main(int count, char** arguments) {
    const std::string root = arguments[1];
    std::string form, error;
    if (count > 2 && !Files::Read(arguments[2], form, &error)) return Fail(error);

    const std::vector<CodeText> texts = TextsOfGame(root);
    std::map<std::string, std::string> filled = ReadForm(form, texts);
    std::vector<std::string> lacks(texts.size());  // lines of the form, for each text
    for (const std::string code : Languages) {
        const std::string path = root + "/resources/Localization/" + code + ".txt";
        std::string file;
        if (!Files::Read(path, file, &error)) return Fail(error);
        const Translations translations(file + "\n" + filled[code]);
        if (!form.empty() && !Files::Write(path, Tidy(file, texts, translations), &error))
            return Fail(error);

        for (size_t i = 0; i < texts.size(); ++i) {
            const std::string* translation = translations.Find(texts[i].english);
            if (translation && Places(*translation) == Places(texts[i].english)) continue;
            lacks[i] += code + " " + (translation ? OneLine(*translation) : "") + "\n";
        }
    }

    bool complete = TipsComplete(root);
    for (size_t i = 0; i < texts.size(); ++i) {
        if (lacks[i].empty()) continue;
        std::printf("%s\n%s\n", OneLine(texts[i].english).c_str(), lacks[i].c_str());
        complete = false;
    }
    return complete ? 0 : 1;
}
