#pragma once

#include "driving/menu/outfits/Wardrobe.h"
#include "engine/base/Event.h"
#include "vehicles/shops/BuyPopup.h"

class CharacterMenu;

// Dresses the character on show, slot by slot. What is pressed is tried on, whoever owns it;
// leaving takes it off again, unless it was bought and selected.
class OutfitMenu : public Component {
public:
    Ref<CharacterMenu> characterMenu;

    WardrobeSlot currentSlot = WardrobeSlot::Top;
    const WardrobeItem* previewItem = nullptr;
    Event<> OnChange;

    bool IsOpen() const { return isOpen; }
    Object* Model() const;
    bool Available() const { return Wardrobe::HasSlot(Model(), currentSlot); }
    const WardrobeItem* Worn() const { return Wardrobe::GetEquipped(currentSlot, Model()); }
    // What the buttons are about: the one that is tried on, else the worn one.
    const WardrobeItem* Shown() const;

    void Open();
    void Hide();
    void SelectSlot(WardrobeSlot slot);
    void OnTile(const WardrobeItem& item);
    void TombolSelect();
    std::optional<Purchase> Wanted();  // tried on, and not yet paid for
    void TombolBack();

private:
    void UnlockItem(const WardrobeItem& item, Purchase::Paid how);
    void FocusSlot();

    bool isOpen = false;
};
