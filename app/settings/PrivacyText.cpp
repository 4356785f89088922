/*
 * Puts the privacy notice together from translated paragraphs and the folders in use.
 * AddPrivacyText makes an empty text and adds PrivacyWords to the same object, which fills it
 * whenever that object is enabled.
 */
#include "app/settings/PrivacyText.h"

#include "app/localisation/LocalizedText.h"
#include "engine/base/Files.h"
#include "engine/base/TX.h"
#include "engine/device/Gallery.h"

namespace {

// Whoever lets the game store or fetch something new says so here.
std::string Privacy() {
    // Neighbouring pieces in quotes join into one string, and that whole English text is what a
    // translation is looked up by. A changed word therefore needs a new translation.
    return TX::F(
               "Everything you build, earn and set stays on this computer, in {0}. Logs of your "
               "latest "
               "sessions lie there too. If you delete this folder, the game has forgotten it all.",
               Files::DataFolder()) +
           "\n\n" +
           TX::F("Photos and livery templates that you save lie in {0}.",
               Gallery::Folder() + "/Kelvane") +
           "\n\n" +
           TX::T("The game sends nothing about you or your play to anybody. Its adverts are part "
                 "of the "
                 "game, and nobody learns whether you watch them.") +
           "\n\n" +
           TX::T("It only goes online if a web address was entered when it was set up, to fetch "
                 "news or "
                 "pictures from there.");
}

class PrivacyWords : public Component {
    void OnEnable() override { Get<Text>()->Set(Privacy()); }
};

}  // namespace

Text& AddPrivacyText(Box& parent, const TextStyle& style) {
    Text& text = AddText(parent, "", style);
    // The words come from Privacy already translated and with folders filled in, so they are no
    // text to look up.
    text.Owner().Add<NoLocalize>();
    text.Owner().Add<PrivacyWords>();
    return text;
}
