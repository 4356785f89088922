#include "app/localisation/Localization.h"

#include "app/localisation/LanguageSetting.h"
#include "app/localisation/LocalizedText.h"
#include "app/localisation/Retold.h"
#include "engine/base/TX.h"
#include "engine/canvas/CanvasTest.h"
#include "engine/canvas/Kit.h"
#include "engine/scenes/Scenes.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class LocalizationTest : public CanvasTest {
protected:
    static void Speak(int language, std::string file) {
        const std::string code = Localization::Languages[language].code;
        Resources::Replace("Localization/" + code, std::move(file));
        Localization::Set(language);
    }

    static bool Translates(const Text& text) { return text.Get<LocalizedText>(); }

    Text& play = AddText(screen, "PLAY");
};

TEST_F(LocalizationTest, FindsTheTranslationOfAText) {
    Speak(Localization::Indonesia, R"(# a => comment
  # a => no comment
Garage => Depo
Play => Main
FUEL => Bensin
Fuel => Solar
Two\nlines => Dua\nbaris
a => b => c
Price* => Harga
DAY * => HARI *
DAY OFF * => LIBUR *
Bonus => Hadiah
=> nothing
nothing =>
no separator
)"
                                   "Last => Akhir\r");

    struct Case {
        const char *english, *translated;
    };
    const Case cases[] = {
        {"  Play  ", "Main"},
        {"  Unknown  ", "  Unknown  "},
        {"garage", "Depo"},
        {"GARAGE", "DEPO"},
        {"<b>GARAGE</b>", "<b>GARAGE</b>"},
        {"fuel", "Solar"},
        {"Two\nlines", "Dua\nbaris"},
        {"a", "b => c"},
        {"# a", "no comment"},
        {"Price", "Price"},
        {"Price*", "Harga"},
        {"DAY 12", "HARI 12"},
        {"Day  bonus ", "HARI  Hadiah"},
        {"DAY BONUS", "HARI Hadiah"},
        {"DAY OFF 3", "HARI OFF 3"},
        {"nothing", "nothing"},
        {"Last", "Akhir"},
        {"", ""},
    };
    for (const Case& c : cases)
        EXPECT_EQ(Localization::T(c.english), c.translated) << c.english;
}

TEST_F(LocalizationTest, WhatWasMadeInOneLanguageFollowsIntoTheNext) {
    Speak(Localization::Indonesia, "Paused => Jeda");
    TX::SetLookUp(Localization::T);
    const Text& title = AddText(screen, "PAUSED", {.translate = true});
    TX::SetLookUp({});
    EXPECT_EQ(title.Get(), "JEDA");
    Speak(Localization::German, "Paused => Pause\nPause => Pausieren");
    World::Step();
    EXPECT_EQ(title.Get(), "PAUSE") << "and is not translated twice";
}

TEST_F(LocalizationTest, OneIsSingular) {
    Resources::Replace("Localization/one_en", "days => day\ndrivers => driver");
    Resources::Replace("Localization/one_de", "Tagen => Tag\nFahrgäste => Fahrgast");
    Speak(Localization::German, "{0} days => in {0} Tagen\n{0} passengers => {0} Fahrgäste");
    TX::SetLookUp(Localization::T);
    EXPECT_EQ(TX::F("{0} days", 1), "in 1 Tag");
    EXPECT_EQ(TX::F("{0} days", 21), "in 21 Tagen");
    EXPECT_EQ(TX::F("{0} passengers", 1), "1 Fahrgast");
    Localization::Set(Localization::English);
    EXPECT_EQ(TX::F("Reserve: {0} drivers, {1} days", 1, 1), "Reserve: 1 driver, 1 day");
    EXPECT_EQ(TX::F("{0} DAYS LEFT ({1} days)", 1, 11), "1 DAY LEFT (11 days)");
    EXPECT_EQ(TX::F("Rp {0} days", "1.1"), "Rp 1.1 days");
    TX::SetLookUp({});
}

TEST_F(LocalizationTest, KnowsCapitals) {
    for (const char* text : {"GARAGE", "DAY 1", "<color=#ff0000>ŁÓDŹ</color>"})
        EXPECT_TRUE(Localization::IsAllCaps(text)) << text;
    for (const char* text : {"Garage", "123", "", "<B></B>", "ŁóDŹ"})
        EXPECT_FALSE(Localization::IsAllCaps(text)) << text;
}

TEST_F(LocalizationTest, TurkishCapitalsHaveTheirDot) {
    Speak(Localization::Turkish, "Finish => Bitir\nINFO => bilgi");
    EXPECT_EQ(Localization::T("FINISH"), "BİTİR");
    EXPECT_EQ(Localization::T("info"), "bilgi");  // found although a Turkish i has another capital
    Speak(Localization::German, "Finish => Beenden in {0}");
    EXPECT_EQ(Localization::T("FINISH"), "BEENDEN IN {0}");
}

TEST_F(LocalizationTest, StartsInTheLanguageOfThePlayer) {
    struct Case {
        const char* system;
        int chosen;  // -1 if none was
        int language;
    };
    const Case cases[] = {
        {"vi", -1, Localization::Vietnamese},
        {"fr", -1, Localization::English},
        {"vi", Localization::Polish, Localization::Polish},
        {"vi", 99, Localization::Polish},
        {"vi", -7, Localization::English},
    };
    for (const Case& c : cases) {
        World::Clear();
        Device::Now().language = c.system;
        Preferences::Delete("Language");
        if (c.chosen != -1) Preferences::SetInt("Language", c.chosen);
        EXPECT_EQ(Localization::Current(), c.language) << c.system << " " << c.chosen;
        EXPECT_EQ(Preferences::Has("Language"), c.chosen != -1);
    }
}

TEST_F(LocalizationTest, TranslatesWhatStandsOnACanvas) {
    Text& hidden = AddText(screen, "Play");
    hidden.Owner().SetActive(false);
    Text& name = AddText(screen, "Play");
    name.Owner().Add<NoLocalize>();
    Text& rich = screen.Add().Owner().Add<RichText>();
    rich.Set("Play");
    InputField& field = AddInput(screen, {}, "Play");
    field.Set("Play");

    Speak(Localization::Indonesia, "Play => Main");
    EXPECT_EQ(play.Get(), "MAIN");
    EXPECT_EQ(field.placeholder->Get(), "Main");
    hidden.Owner().SetActive(true);
    EXPECT_EQ(hidden.Get(), "Main");
    for (const Text* text : {&name, &rich, field.text.Get()})
        EXPECT_EQ(text->Get(), "Play");
}

TEST_F(LocalizationTest, FollowsWhatCodeWritesLater) {
    Speak(Localization::Indonesia, "Play => Main\nDAY * => HARI *");
    play.Set("DAY 3");
    World::Step();
    EXPECT_EQ(play.Get(), "HARI 3");

    Speak(Localization::Turkish, "DAY * => GÜN *");
    EXPECT_EQ(play.Get(), "GÜN 3");
    Localization::Set(Localization::English);
    EXPECT_EQ(play.Get(), "DAY 3");
}

TEST_F(LocalizationTest, ScenesThatComeLaterAreTranslatedToo) {
    Speak(Localization::Indonesia, "Play => Main");
    Localization::Boot();
    const auto build = [](Scene& scene) {
        Canvas::Make(scene.name);
        AddText(*scene.Roots()[0]->Get<Box>(), "Play", {.name = "Later"});
    };
    Scenes::SetTable({{"Shop", "Shop", build}});
    Scenes::LoadNow("Shop", LoadMode::Additive);
    EXPECT_EQ(FindObject("Later")->Get<Text>()->Get(), "Main");
}

TEST_F(LocalizationTest, TipsAreReadInTheLanguageOrInEnglish) {
    Resources::Replace("Localization/tips_en", " # for drivers\n\n  Mind the gap \r\n");
    Resources::Replace("Localization/tips_pl", "Uwaga\n#\nStop");
    Resources::Replace("Localization/tips_de", "# none yet");
    Localization::Set(Localization::Polish);
    EXPECT_THAT(Localization::Tips(), ElementsAre("Uwaga", "Stop"));
    Localization::Set(Localization::English);
    EXPECT_THAT(Localization::Tips(), ElementsAre("Mind the gap"));
    Localization::Set(Localization::German);
    EXPECT_THAT(Localization::Tips(), IsEmpty());
}

TEST_F(LocalizationTest, ThePlayerPicksALanguage) {
    Box& tab = screen.Add();
    tab.Owner().SetActive(false);
    LanguageSetting& setting = tab.Owner().Add<LanguageSetting>();
    setting.valueText = AddText(tab, "");
    setting.container = tab;
    setting.buttonTemplate = [](Box& container) -> Button& {
        Button& button = AddButton(container, "", {}, [] {});
        button.Get<Box>()->Add({.name = "Indicator"});
        return button;
    };
    tab.Owner().SetActive(true);

    ASSERT_EQ(setting.buttons.size(), 8);
    const Object& german = *FindObject("Lang_German");
    EXPECT_EQ(german.Below<Text>()->Get(), "Deutsch");
    EXPECT_FALSE(german.Child("Indicator")->Active());

    setting.buttons[Localization::German]->Press();
    EXPECT_EQ(Localization::Current(), Localization::German);
    EXPECT_EQ(german.Below<Text>()->Get(), "Deutsch");
    EXPECT_TRUE(german.Child("Indicator")->Active());
    EXPECT_EQ(german.Get<Image>()->Color(), setting.activeColor);
    EXPECT_EQ(setting.valueText->Get(), "Deutsch");

    setting.Next();
    setting.Next();
    EXPECT_EQ(setting.valueText->Get(), "English");
    setting.Prev();
    EXPECT_EQ(setting.valueText->Get(), "Polski");
    EXPECT_FALSE(german.Child("Indicator")->Active());
    EXPECT_EQ(Localization::Name(8), "8");
}

TEST_F(LocalizationTest, SaysOldSentencesAgainInTheNewLanguage) {
    TX::SetLookUp(Localization::T);
    Speak(Localization::German, R"({0} back from {1}, profit Rp {2} => Gewinn Rp {2}: {0} zurück aus {1}
Medium bus => Mittlerer Bus
Road closed => Straße gesperrt
New member ({0} members) => Neu dabei (nach {0} Tagen)
{0} ({1}) => {0} ({1})
)");
    Speak(Localization::Indonesia, R"({0} back from {1}, profit Rp {2} => {0} kembali dari {1}, laba Rp {2}
Medium bus => Bus sedang
Road closed => Jalan ditutup
New member ({0} members) => Anggota baru ({0} anggota)
)");
    const std::string told[][3] = {
        {"Medium bus (L 12 UZ) back from Malang, profit Rp 9.000",
            "Gewinn Rp 9.000: Mittlerer Bus (L 12 UZ) zurück aus Malang",
            "Bus sedang (L 12 UZ) kembali dari Malang, laba Rp 9.000"},
        {"Road closed: Malang", "Straße gesperrt: Malang", "Jalan ditutup: Malang"},
        {"Budi", "Budi", "Budi"},
        {"New member (1 member)", "Neu dabei (nach 1 Tag)", "Anggota baru (1 anggota)"},
        {"New member (21 members)", "Neu dabei (nach 21 Tagen)", "Anggota baru (21 anggota)"},
    };
    const int languages[] = {Localization::English, Localization::German, Localization::Indonesia};
    for (int to = 0; to < 3; ++to) {
        Localization::Set(languages[to]);
        for (const auto& sentence : told)
            for (const std::string& each : sentence)
                EXPECT_EQ(Retold(each), sentence[to]);
    }
    TX::SetLookUp({});
}

}  // namespace
