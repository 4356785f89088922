#include "app/localisation/LocalizedText.h"

#include "app/localisation/Localization.h"

void LocalizedText::OnCreate() {
    text = Get<Text>();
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
