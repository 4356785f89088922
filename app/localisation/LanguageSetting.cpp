#include "app/localisation/LanguageSetting.h"

#include "app/localisation/Localization.h"
#include "app/localisation/LocalizedText.h"
#include "app/sound/SoundManager.h"

void LanguageSetting::Build() {
    if (!buttonTemplate || !container || !buttons.empty()) return;
    for (int i = 0; i < Localization::Count; ++i) {
        Button& button = buttonTemplate(*container);
        button.Owner().name = std::string("Lang_") + Localization::Languages[i].member;
        button.OnClick([setting = Ref(*this), i] {
            if (setting) setting->Pick(i);
        });
        if (Text* label = button.Owner().Below<Text>(Find::All)) {
            label->Owner().Add<NoLocalize>();
            label->Set(Localization::Name(i));
        }
        buttons.push_back(button);
    }
}

void LanguageSetting::Show() {
    if (valueText) valueText->Set(Localization::Name(Localization::Current()));
    for (int i = 0; i < int(buttons.size()); ++i) {
        if (buttons[i]) ShowButton(*buttons[i], i == Localization::Current());
    }
}

void LanguageSetting::ShowButton(const Button& button, bool selected) {
    const Sprite& sprite = selected ? activeSprite : inactiveSprite;
    if (Image* image = button.Get<Image>()) {
        image->SetColor(selected ? activeColor : inactiveColor);
        if (sprite.texture) image->SetSprite(sprite);
    }
    Text* label = button.Owner().Below<Text>(Find::All);
    if (label && (activeSprite.texture || inactiveSprite.texture))
        label->SetColor(selected ? activeTextColor : inactiveTextColor);
    if (Outline* outline = button.Get<Outline>()) outline->SetEnabled(!selected);
    if (Object* indicator = button.Owner().Child("Indicator")) indicator->SetActive(selected);
}

void LanguageSetting::Pick(int index) {
    if (index != Localization::Current()) Localization::Set(index);
    SoundManager::playClick();
    Show();
}

void LanguageSetting::Next() {
    Localization::Set((Localization::Current() + 1) % Localization::Count);
    Show();
}

void LanguageSetting::Prev() {
    Localization::Set((Localization::Current() + Localization::Count - 1) % Localization::Count);
    Show();
}
