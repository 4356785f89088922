#pragma once

#include "driving/menu/MenuScreen.h"
#include "driving/menu/outfits/CharacterMenu.h"
#include "driving/menu/outfits/OutfitMenu.h"

// What the menu shows of a character and his clothes, in the frame that all its panels share.
class OutfitScreen : public Component, public MenuKit {
public:
    Ref<CharacterMenu> characters;
    Ref<OutfitMenu> outfits;
    Ref<MenuScreen> menu;

    void OnStart() override;
    void Draw(const MenuScreen::Frame& frame);

private:
    void DrawCharacter(const MenuScreen::Frame& frame);
    void DrawOutfit(const MenuScreen::Frame& frame);
    void DrawTabs(Box& panel);
    void DrawTiles(Box& panel);
    void DrawTile(Box& place, const WardrobeItem& item);

    float scrolled = 0;
    WardrobeSlot drawn = WardrobeSlot::Top;
    Subscription shown, worn, moved, takenOff;
};
