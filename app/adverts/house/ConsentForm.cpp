#include "app/adverts/ConsentForm.h"

#include "engine/base/Preferences.h"

namespace {

// To see it at work, set this preference to how often the player is to be asked, and
// "consent_error" to what goes wrong.
constexpr const char* Showings = "consent_showings";

Reply After(double seconds) {
    return Reply(seconds, Preferences::GetText("consent_error"));
}

}  // namespace

Reply ConsentForm::Update() {
    return After(0.5);
}

bool ConsentForm::Required() {
    return Preferences::GetInt(Showings) > 0;
}

Reply ConsentForm::Load() {
    return After(0.5);
}

Reply ConsentForm::Show() {
    Preferences::SetInt(Showings, Preferences::GetInt(Showings) - 1);
    return After(1);
}
