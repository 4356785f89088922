/*
 * Runs the consent form as a coroutine, step after step; an empty string means success, and the
 * first error ends the loop and is logged.
 */
#include "app/adverts/ConsentPrompt.h"

#include "app/adverts/ConsentForm.h"
#include "engine/base/Log.h"

Routine ConsentPrompt::Ask() {
    std::string error = co_await ConsentForm::Update();
    while (error.empty() && ConsentForm::Required()) {
        error = co_await ConsentForm::Load();
        if (error.empty()) error = co_await ConsentForm::Show();
    }
    if (!error.empty()) Log::Error("[Adverts] No consent: " + error);
}
