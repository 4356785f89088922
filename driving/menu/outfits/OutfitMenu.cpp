/*
 * Tries clothes on the character on show and, once they are unlocked, lets him keep them. A
 * pressed tile sets previewItem and dresses the body without saving anything; a purchase unlocks
 * the item, and selecting it saves the choice. Changing the slot or leaving dresses the body again
 * from what Wardrobe has saved, which is how a try-on comes off. The camera follows the slot.
 */
#include "driving/menu/outfits/OutfitMenu.h"

#include "app/analytics/GameAnalytics.h"
#include "app/sound/SoundManager.h"
#include "driving/menu/outfits/CharacterMenu.h"
#include "engine/animation/Animator.h"
#include "engine/base/TX.h"
#include "engine/device/Device.h"
#include "engine/drawing/Camera.h"

Object* OutfitMenu::Model() const {
    return characterMenu ? characterMenu->PreviewObject.Get() : nullptr;
}

const WardrobeItem* OutfitMenu::Shown() const {
    if (previewItem) return previewItem;
    // Worn falls back to the slot's default item without looking at the body, so a body with no
    // material for the slot has to be ruled out first.
    return Available() ? Worn() : nullptr;
}

void OutfitMenu::Open() {
    if (!characterMenu) return;
    SoundManager::playClick();
    isOpen = true;
    SelectSlot(WardrobeSlot::Top);
    GameAnalytics::ScreenOpen("outfit");
}

void OutfitMenu::SelectSlot(WardrobeSlot slot) {
    currentSlot = slot;
    previewItem = nullptr;
    Wardrobe::Apply(Model());
    FocusSlot();
    OnChange();
}

void OutfitMenu::OnTile(const WardrobeItem& item) {
    SoundManager::playClick();
    previewItem = &item;
    Wardrobe::Apply(Model(), &item, currentSlot);
    OnChange();
}

void OutfitMenu::TombolSelect() {
    if (Wardrobe::IsUnlocked(previewItem)) {
        Wardrobe::Equip(*previewItem, Model());
        Wardrobe::Apply(Model());
    }
    TombolBack();
}

// Whatever else is tried on meanwhile, he gets what he has asked for.
std::optional<Purchase> OutfitMenu::Wanted() {
    if (!previewItem || Wardrobe::IsUnlocked(previewItem)) return {};
    const auto install = [self = Ref(this), item = previewItem](Purchase::Paid how) {
        // The menu may be gone by the time the payment comes through; then nothing is unlocked and
        // the caller gets false.
        if (self) self->UnlockItem(*item, how);
        return bool(self);
    };
    return Purchase{TX::T(previewItem->displayName), "wardrobe", previewItem->price, install};
}

void OutfitMenu::UnlockItem(const WardrobeItem& item, Purchase::Paid how) {
    Wardrobe::Unlock(item);
    Purchase::Report("wardrobe", item.id, how, item.price);
    // The item stays unlocked even if the menu was closed meanwhile; just the trying on is left
    // out.
    if (!isOpen) return;
    previewItem = &item;
    Wardrobe::Apply(Model(), &item, item.slot);
    OnChange();
}

void OutfitMenu::Hide() {
    previewItem = nullptr;
    if (!std::exchange(isOpen, false)) return;
    Wardrobe::Apply(Model());
}

void OutfitMenu::TombolBack() {
    SoundManager::playClick();
    Hide();
    characterMenu->UpdateCharacterDisplay();
    if (characterMenu->cameraMenu) characterMenu->cameraMenu->TombolCameraCharacter();
}

// The part of the body that the slot dresses, left of the middle: tiles cover the right.
void OutfitMenu::FocusSlot() {
    const Object* model = Model();
    CameraMenu* eye = characterMenu ? characterMenu->cameraMenu.Get() : nullptr;
    if (!model || !eye) return;
    const float scale = model->Scale().y;
    const auto* body = model->Below<Animator>();
    const auto height = [&](Bone bone, float otherwise) {
        // Column 3 of the matrix is the bone's translation. Without an Animator a usual height
        // stands in and grows with the model: the chest of one scaled by 2 and standing at 0 is at
        // 2.5.
        return body ? body->Place(bone)[3].y : model->Position().y + otherwise * scale;
    };
    struct View {
        float height, distance, least, most, pitch;
    };
    const auto view = [&]() -> View {
        switch (currentSlot) {
        case WardrobeSlot::Top:
            return {height(Bone::Chest, 1.25f) - 0.05f * scale, 2.3f, 1.4f, 3.5f, 8};
        case WardrobeSlot::Pants:
            return {(height(Bone::LeftShin, 0.5f) + height(Bone::Hips, 0.95f)) / 2, 2.3f, 1.4f,
                3.5f, 10};
        case WardrobeSlot::Shoes: return {height(Bone::LeftFoot, 0.1f), 1.7f, 1, 3, 20};
        case WardrobeSlot::Hair:
            return {height(Bone::Head, 1.62f) + 0.08f * scale, 1.2f, 0.7f, 2.5f, 6};
        case WardrobeSlot::Hat: break;
        }
        return {height(Bone::Head, 1.62f) + 0.14f * scale, 1.3f, 0.7f, 2.5f, 10};
    }();

    const auto* camera = eye->Get<Camera>();
    const float2 screen = Device::Now().screen;
    const float aspect = camera && screen.y > 0 ? screen.x / screen.y : 16.0f / 9,
                angle = camera ? camera->fieldOfView : 60;
    // Half the width in sight at that distance, times 0.3. At 16:9, 60 degrees and 2.3 away the
    // half is about 2.36, so the camera aims 0.71 to the right of him and he stands left of the
    // middle.
    const float aside = 0.3f * aspect * std::tan(glm::radians(angle / 2)) * view.distance;
    // Just the turn about the vertical axis counts, so that a camera looking down still gives a
    // level step aside.
    const float3 right = Euler(0, EulerOf(eye->Owner().Rotation()).y) * float3(1, 0, 0);
    const float3 place = model->Position() * float3(1, 0, 1) + float3(0, view.height, 0);
    eye->FocusCharacterPart(
        place + right * aside, view.distance, view.least, view.most, view.pitch);
}
