#include "app/localisation/Retold.h"

#include "app/localisation/Localization.h"
#include "app/localisation/Translations.h"
#include "engine/base/Resources.h"
#include "engine/base/TX.h"

#include <algorithm>
#include <map>

namespace {

using Values = std::array<std::string, 10>;

// "{0} back from {1}" in one of the languages.
struct Phrase {
    std::string english;
    std::vector<std::string> words;  // before, between and after the values
    std::vector<size_t> values;      // which of them stands there
    size_t length = 0;               // of all words

    Phrase(std::string newEnglish, std::string_view said) : english(std::move(newEnglish)) {
        for (size_t open; (open = said.find('{')) != said.npos;) {
            const size_t close = said.find('}', open);
            if (close != open + 2 || said[open + 1] < '0' || said[open + 1] > '9') break;
            words.emplace_back(said.substr(0, open));
            values.push_back(size_t(said[open + 1] - '0'));
            said.remove_prefix(close + 1);
        }
        words.emplace_back(said);
        for (const std::string& each : words)
            length += each.size();
    }

    std::optional<Values> ValuesIn(std::string_view text) const {
        if (values.empty() && text != words.front()) return {};
        if (text.size() < length || !text.starts_with(words.front()) ||
            !text.ends_with(words.back()))
            return {};
        Values found;
        text.remove_suffix(words.back().size());
        if (!values.empty()) text.remove_prefix(words.front().size());
        for (size_t i = 0; i < values.size(); ++i) {
            const bool last = i + 1 == values.size();
            const size_t end = last ? text.size() : text.find(words[i + 1]);
            if (end == text.npos) return {};
            found[values[i]] = text.substr(0, end);
            if (!last) text.remove_prefix(end + words[i + 1].size());
        }
        return found;
    }
};

using Phrases = std::vector<Phrase>;

const std::array<Phrases, Localization::Count>& AllPhrases() {
    static const auto all = [] {
        std::array<Phrases, Localization::Count> made;
        for (int i = 0; i < Localization::Count; ++i) {
            const std::string code = Localization::Languages[size_t(i)].code;
            const auto file = Resources::Text("Localization/" + code);
            for (const auto& [english, translation] : Translations::Lines(file.value_or(""))) {
                const bool capitals = Localization::IsAllCaps(english);
                made[size_t(i)].emplace_back(english, capitals ? Upper(translation) : translation);
                // English has no file: its texts are in each of the others.
                if (i == Localization::German)
                    made[Localization::English].emplace_back(english, english);
            }
        }
        return made;
    }();
    return all;
}

// "1 day left" as the phrases have it: "1 days left". Some words have several for many.
std::vector<std::string> WithMany(const std::string& said, size_t language) {
    static const auto singulars = [] {
        std::array<std::vector<std::pair<std::string, std::string>>, Localization::Count> read;
        for (size_t i = 0; i < read.size(); ++i) {
            const std::string code = Localization::Languages[i].code;
            read[i] = Translations::Lines(Resources::Text("Localization/one_" + code).value_or(""));
        }
        return read;
    }();
    const auto goesOn = [&said](size_t at) {
        return at < said.size() && (said[at] & 0x80 || std::isalnum(said[at]));
    };
    std::vector<std::string> ways;
    for (const auto& [many, one] : singulars[language]) {
        const std::string single = "1 " + one;
        const size_t at = said.find(single), end = at + single.size();
        if (at == said.npos || goesOn(at - 1) || goesOn(end)) continue;
        ways.push_back(said.substr(0, at) + "1 " + many + said.substr(end));
    }
    return ways;
}

// How it is said now, and how much of what was said then is known.
struct Told {
    std::string text;
    size_t letters = 0;
};
const Told& Retell(const std::string& said, size_t language);

// "3 days left" of the phrase that says most of it. If it could be several, that of `language`
// counts: a "Conductor" drives the bus in a Spanish sentence, but not in an English one.
Told AsPhrase(const std::string& said, size_t language) {
    // What says less than that could be anything, such as "{0} ({1})". A whole word may be "Mud".
    constexpr size_t Shortest = 4, ShortestWord = 3;
    const size_t now = size_t(Localization::Current());
    const Phrase* best = nullptr;
    Values values;
    size_t bestLanguage = now;
    const auto lookFor = [&](const std::string& text, size_t from) {
        for (const Phrase& each : AllPhrases()[from]) {
            const size_t least = each.values.empty() ? ShortestWord : Shortest;
            if (each.length < (best ? best->length + 1 : least)) continue;
            auto found = each.ValuesIn(text);
            if (!found) continue;
            best = &each;
            values = std::move(*found);
            bestLanguage = from;
        }
    };
    const auto look = [&](size_t from) {
        lookFor(said, from);
        for (const std::string& text : WithMany(said, from))
            lookFor(text, from);
    };
    look(language);
    if (language != now) look(now);
    for (size_t from = 0; from < Localization::Count; ++from)
        if (from != language && from != now) look(from);
    if (!best) return {said};

    Told told{said, best->length};
    bool isOld = bestLanguage != now;
    for (std::string& each : values) {
        const Told& value = Retell(each, bestLanguage);
        isOld |= value.text != each;
        each = value.text;
        told.letters += value.letters;
    }
    if (isOld)
        told.text = std::apply(
            [best](const auto&... each) { return TX::F(best->english, each...); }, values);
    return told;
}

Told InParts(const std::string& said, size_t language) {
    Told best = AsPhrase(said, language);
    // "Medium bus (L 1234 UZ)", or a headline with its news, of which a short phrase such as
    // "{0} days" would only say the end.
    for (const std::string_view between : {": ", " (", " - ", ", "}) {
        const size_t at = said.find(between);
        if (at == said.npos || best.letters + between.size() >= said.size()) continue;
        const Told &before = Retell(said.substr(0, at), language),
                   &after = Retell(said.substr(at + between.size()), language);
        const size_t letters = before.letters + after.letters;
        const bool headline = between == ": " && before.letters == at;
        if (letters > best.letters || (headline && letters == best.letters))
            best = {before.text + std::string(between) + after.text, letters};
    }
    return best;
}

// A screen asks for the same lines several times a second.
std::map<std::pair<size_t, std::string>, Told> known;

const Told& Retell(const std::string& said, size_t language) {
    const std::pair key{language, said};
    if (const auto found = known.find(key); found != known.end()) return found->second;
    return known.insert_or_assign(key, InParts(said, language)).first->second;
}

}  // namespace

std::string Retold(const std::string& said) {
    constexpr size_t Most = 2'000;
    static int language = -1;
    if (language != Localization::Current() || known.size() > Most) known.clear();
    language = Localization::Current();
    return Retell(said, size_t(language)).text;
}
