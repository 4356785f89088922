#include "app/localisation/Localization.h"

#include "app/localisation/LocalizedText.h"
#include "app/localisation/Translations.h"
#include "engine/base/Preferences.h"
#include "engine/base/Resources.h"
#include "engine/base/Text.h"
#include "engine/canvas/Fields.h"
#include "engine/device/Device.h"
#include "engine/scenes/Scenes.h"

#include <unicode/uchar.h>
#include <unicode/utf8.h>

#include <set>

namespace {

constexpr const char* PREF = "Language";

struct State {
    bool loaded = false;
    int current = Localization::English;
    Translations texts;
    Translations singulars;  // "days => day", for what there is one of
    Subscription sceneLoads;
};
State now;

const Subscription clears = World::OnClear().Listen([] { now = {}; });

std::string Code() {
    return Localization::Languages[now.current].code;
}

}  // namespace

std::string Localization::Name(int index) {
    return index >= 0 && index < Count ? Languages[index].name : Digits(index);
}

int Localization::Current() {
    Init();
    return now.current;
}

void Localization::Init() {
    if (std::exchange(now.loaded, true)) return;
    now.current = Preferences::Has(PREF) ? std::clamp(Preferences::GetInt(PREF), 0, Count - 1)
                                         : FromSystem();
    Load();
}

int Localization::FromSystem() {
    const auto found = std::ranges::find(
        Languages, Device::Now().language, [](const Language& each) { return each.code; });
    return found == Languages.end() ? English : int(found - Languages.begin());
}

void Localization::Load() {
    SetCulture(Culture::Game, Code());
    CultureFacts numbers = FactsOf(Culture::Device);
    numbers.point = FactsOf(Culture::Game).point;
    SetCulture(Culture::Device, std::move(numbers));
    now.singulars = Translations(Resources::Text("Localization/one_" + Code()).value_or(""));
    now.texts = {};
    if (now.current != English)
        now.texts = Translations(Resources::Text("Localization/" + Code()).value_or(""));
}

void Localization::Set(int index) {
    Init();
    now.current = index;
    Preferences::SetInt(PREF, index);
    Preferences::Save();
    Load();
    AttachAll();
    for (LocalizedText* each : FindAll<LocalizedText>())
        each->Refresh();
    Changed();
}

std::string Localization::T(std::string_view english) {
    Init();
    if (english.starts_with("1 ")) {
        const std::string_view many = english.substr(2);
        if (const std::string* one = now.singulars.Find(many))
            return "1 " + (IsAllCaps(many) ? Upper(*one, Culture::Game) : *one);
    }
    if (now.current == English || english.empty()) return std::string(english);

    const std::string key = Trim(english);
    if (const std::string* exact = now.texts.Find(key))
        return IsAllCaps(key) ? Upper(*exact, Culture::Game) : *exact;

    for (const auto& [start, translation] : now.texts.prefixes) {
        if (!StartsWithNoCase(key, start)) continue;
        std::string rest = SkipChars(key, CharCount(start));
        const std::string words = Trim(rest);
        if (const std::string* exact = now.texts.Find(words))
            rest = rest.substr(0, rest.find(words)) + *exact;
        return translation + rest;
    }
    return std::string(english);
}

bool Localization::IsAllCaps(std::string_view text) {
    bool inTag = false, hasLetters = false;
    for (size_t at = 0; at < text.size();) {
        UChar32 letter;
        U8_NEXT(text.data(), at, text.size(), letter);
        if (letter == '<' || letter == '>') inTag = letter == '<';
        if (inTag || !u_isalpha(letter)) continue;
        if (u_islower(letter)) return false;
        hasLetters = true;
    }
    return hasLetters;
}

std::vector<std::string> Localization::Tips() {
    Init();
    const std::string files = "Localization/tips_" + tipsFor;
    auto file = Resources::Text(files + Code());
    if (!file) file = Resources::Text(files + "en");

    std::vector<std::string> tips;
    for (const std::string& line : Split(file.value_or(""), '\n')) {
        const std::string tip = Trim(line);
        if (!tip.empty() && !tip.starts_with('#')) tips.push_back(tip);
    }
    return tips;
}

void Localization::Boot() {
    Init();
    now.sceneLoads = Scenes::OnLoaded.Listen([](Scene&, LoadMode) { AttachAll(); });
    AttachAll();
}

void Localization::AttachAll() {
    std::set<const Text*> typed;  // by the player
    for (const InputField* field : FindAll<InputField>(Find::All))
        typed.insert(field->text.Get());

    for (const Text* text : FindAll<Text>(Find::All)) {
        Object& owner = text->Owner();
        const bool leaveIt = typed.contains(text) || dynamic_cast<const RichText*>(text) ||
                             owner.Get<LocalizedText>() || owner.Get<NoLocalize>();
        if (!leaveIt) owner.Add<LocalizedText>();
    }
}
