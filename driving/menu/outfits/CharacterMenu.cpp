/*
 * Runs the choice of a driver in the menu. It follows the menu's panels: its own panel opens it,
 * which hides the vehicle, stops the camera's turning and puts a preview of the chosen character
 * in place, and any other panel closes it and restores both. Paging changes CharacterID and
 * replaces the preview. A purchase writes a deed for that number, and only a character with a deed
 * can be chosen or dressed.
 */
#include "driving/menu/outfits/CharacterMenu.h"

#include "app/sound/SoundManager.h"
#include "driving/menu/outfits/Deed.h"
#include "driving/menu/outfits/OutfitMenu.h"
#include "engine/animation/Animator.h"
#include "engine/base/Number.h"
#include "engine/base/Preferences.h"
#include "people/BodyHeight.h"

namespace {

constexpr const char* ChosenKey = "CharacterID";

Deed DeedOf(int id) {
    return Deed("Character" + Digits(id));
}

}  // namespace

std::vector<std::string> CharacterMenu::LoadCharacters() {
    return TemplatesIn("Character");
}

std::string CharacterMenu::Name() const {
    const std::string& thing = characters[CharacterID];
    return thing.substr(thing.rfind('/') + 1);
}

int CharacterMenu::Chosen() {
    const int last = int(LoadCharacters().size()) - 1;
    // An empty list is answered first because clamp needs a range that is not reversed. If 7 is
    // saved but there are five characters, the last one, 4, is taken.
    return last < 0 ? -1 : std::clamp(Preferences::GetInt(ChosenKey), 0, last);
}

bool CharacterMenu::HasAccess(int id) {
    return DeedOf(id).Holds();
}

void CharacterMenu::FitHeight(Object& model) {
    constexpr float TargetHeight = 1.75f, Unmeasured = 0.93f, Least = 0.5f;
    const float height = MeasureHeight(&model);
    // A model measured at 1.4 is scaled by 1.75 / 1.4 = 1.25. A height of 0.5 or less counts as
    // not measured and gets the fixed scale.
    model.SetLocalScale(float3(height > Least ? TargetHeight / height : Unmeasured));
}

// Everybody has the first one.
void CharacterMenu::OnCreate() {
    characters = LoadCharacters();
    CharacterID = std::max(Chosen(), 0);
    if (!characters.empty() && !HasAccess(0)) DeedOf(0).Write();
}

void CharacterMenu::OnStart() {
    panels = menuManager->OnPanel.Listen(
        [this] { menuManager->Open() == MenuManager::Panel::Character ? Open() : Close(); });
}

void CharacterMenu::Open() {
    if (characters.empty() || isOpen) return;
    isOpen = true;
    // Noted only if it was this menu that hid the vehicle, so Close does not show one that was
    // hidden already.
    if (menuManager->Player && menuManager->Player->Active()) {
        menuManager->Player->SetActive(false);
        hiddenVehicle = true;
    }
    CharacterID = std::max(Chosen(), 0);
    if (cameraMenu) {
        // Read before the next line switches it off, or Close would have nothing to restore.
        prevAutoRotate = cameraMenu->AutoRotate;
        cameraMenu->DisableAutoRotate();
        cameraMenu->TombolCameraCharacter();
    }
    UpdateCharacterDisplay();
}

void CharacterMenu::Close() {
    if (!isOpen) return;
    isOpen = false;
    outfitMenu->Hide();
    if (PreviewObject) PreviewObject->Destroy();
    if (hiddenVehicle && menuManager->Player) menuManager->Player->SetActive(true);
    hiddenVehicle = false;
    if (cameraMenu) cameraMenu->AutoRotate = prevAutoRotate;
}

void CharacterMenu::UpdateCharacterDisplay() {
    if (PreviewObject) PreviewObject->Destroy();
    PreviewObject = Place(characters[CharacterID]);
    quat turn = SpawnPointCharacter ? SpawnPointCharacter->Rotation() : quat(1, 0, 0, 0);
    if (cameraMenu) {
        // Flattened to the ground, so that he faces the camera without leaning. If it looks almost
        // straight down, hardly any direction is left, and he keeps the turn of the spawn point.
        const float3 ahead = cameraMenu->Owner().Forward() * float3(1, 0, 1);
        if (glm::dot(ahead, ahead) > 0.01f) turn = LookAlong(-ahead);
    }
    PreviewObject->SetPose(SpawnPointCharacter ? SpawnPointCharacter->Position() : float3(0), turn);
    FitHeight(*PreviewObject);
    if (auto* animator = PreviewObject->Below<Animator>()) {
        animator->Set("Drive", 0);
        animator->Play("Locomotion");
        animator->Evaluate();
    }
    Wardrobe::Apply(PreviewObject.Get());
    OnChange();
}

void CharacterMenu::Step(int by) {
    // These limits keep CharacterID a valid index into characters.
    if (by < 0 ? !HasPrev() : !HasNext()) return;
    SoundManager::playClick();
    CharacterID += by;
    UpdateCharacterDisplay();
}

Purchase CharacterMenu::Wanted() {
    // The number is copied, so paging on before the payment does not change who is bought. If the
    // menu is gone by then, the install fails.
    const auto install = [self = Ref(this), id = CharacterID](Purchase::Paid how) {
        if (self) self->UnlockSuccess(id, how);
        return bool(self);
    };
    return {Name(), "character", charPrice, install};
}

void CharacterMenu::UnlockSuccess(int id, Purchase::Paid how) {
    // Written before the display is renewed, so whoever listens to OnChange already finds access
    // granted.
    DeedOf(id).Write();
    Purchase::Report("character", "Character" + Digits(id), how, charPrice);
    if (isOpen) UpdateCharacterDisplay();
}

void CharacterMenu::SelectCharacter() {
    if (!HasAccess(CharacterID)) return;
    SoundManager::playClick();
    Preferences::SetInt(ChosenKey, CharacterID);
    Preferences::Save();
    TombolBack();
}

void CharacterMenu::TombolBack() {
    menuManager->TombolHome();
}

void CharacterMenu::TombolOutfit() {
    if (HasAccess(CharacterID)) outfitMenu->Open();
}

void DisableAnimator::OnCreate() {
    // In other scenes the animator stays on, which lets UpdateCharacterDisplay pose the preview.
    if (World::ActiveScene().name == "Play" && Get<Animator>()) Get<Animator>()->SetEnabled(false);
}
