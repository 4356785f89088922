/*
 * Plays the menu's music and gives each button a listener with its own sound. A scan at the start
 * and then at every interval finds the buttons, and each is hooked once, by its id. The listener
 * later plays its clip through the source for effects made in OnCreate.
 */
#include "app/sound/MenuThemeAudio.h"

#include "app/sound/CorvaAudio.h"
#include "app/sound/SoundManager.h"
#include "engine/base/Clock.h"

#include <algorithm>

namespace {

bool Has(const std::vector<std::string>& names, std::string_view name) {
    return std::ranges::find(names, name) != names.end();
}

}  // namespace

void MenuThemeAudio::OnCreate() {
    const auto source = [&](const std::string& group, float volume) -> SoundSource& {
        auto& added = Owner().Add<SoundSource>();
        added.group = group;
        added.volume = volume;
        return added;
    };
    musicSource = source(output, musicVolume);
    musicSource->loop = true;
    sfxSource = source(sfxOutput, sfxVolume);
}

void MenuThemeAudio::OnStart() {
    if (music) {
        musicSource->sound = music;
        musicSource->Play();
    }
    // The buttons have their own sounds here; with the shared click each press would be heard
    // twice.
    if (SoundManager::current) SoundManager::current->clickClip = nullptr;
    HookAllButtons();
}

void MenuThemeAudio::OnFrame(float) {
    musicSource->volume = musicVolume * CorvaAudio::Music();  // the player may be setting it
    rescanTimer += Clock::RealFrameTime();
    if (rescanTimer < rescanInterval) return;
    rescanTimer = 0;
    HookAllButtons();
}

void MenuThemeAudio::HookAllButtons() {
    for (Button* button : FindAll<Button>(Find::All))
        HookButton(button);
}

void MenuThemeAudio::HookButton(Button* button) {
    // The insertion fails for a known id, so repeated scans leave hooked buttons alone.
    if (!button || !hookedButtons.insert(button->Id()).second) return;
    auto& sound = button->Owner().GetOrAdd<MenuThemeClick>();
    sound.owner = *this;
    sound.button = *button;
    // Chosen once, so a button renamed later keeps its sound.
    sound.clip = Pick(button->Owner().name);
}

Ref<Sound> MenuThemeAudio::Pick(std::string_view buttonName) const {
    if (confirm && Has(confirmButtons, buttonName)) return confirm;
    // A name on both lists never gets the whoosh: without a confirm sound it falls back to the
    // click.
    if (whoosh && Has(whooshButtons, buttonName) && !Has(confirmButtons, buttonName)) return whoosh;
    return click;
}

void MenuThemeAudio::Play(Ref<Sound> clip) {
    if (clip) sfxSource->PlayOnce(clip);
}

bool MenuThemeClick::Hears(PointerCall call) const {
    return call == PointerCall::Down || call == PointerCall::Click;
}

void MenuThemeClick::Hear(PointerCall call, const PointerEvent& event) {
    // Noted when the press begins, as the button may have changed by the time of the click.
    if (call == PointerCall::Down) pressedWhileInteractable = button && button->CanPress();
    if (call != PointerCall::Click || event.pointer == -2 || event.pointer == -3) return;
    // Reading the flag also clears it, so a second click needs a new press to be heard.
    if (std::exchange(pressedWhileInteractable, false) && owner) owner->Play(clip);
}
