#include "app/localisation/LocalizedText.h"

#include "app/localisation/Localization.h"
#include "engine/canvas/Translated.h"

void LocalizedText::OnCreate() {
    text = Get<Text>();
    if (const auto* made = Get<Translated>(); made && text) {
        source = made->english;
        applied = text->Get();
    }
}

void LocalizedText::OnLate(float) {
    if (text && text->Stamp() != stamp) Refresh();
}

void LocalizedText::Refresh() {
    if (!text) return;
    if (text->Get() != applied) source = text->Get();
    applied = Localization::T(source);
    text->Set(applied);
    stamp = text->Stamp();
}
