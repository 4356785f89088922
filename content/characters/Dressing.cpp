#include "content/characters/Dressing.h"

#include "driving/menu/outfits/OutfitScreen.h"

void AddDressing(MenuScreen& screen) {
    constexpr float Chest = 0.95f;  // what the eye looks at
    MenuManager& menu = *screen.menu;
    auto& outfits = menu.Owner().Add<OutfitMenu>();
    auto& characters = menu.Owner().Add<CharacterMenu>();
    characters.menuManager = menu;
    characters.cameraMenu = menu.cameraMenu;
    characters.outfitMenu = outfits;
    characters.SpawnPointCharacter = menu.SpawnPoint;
    outfits.characterMenu = characters;

    Object& target = menu.GetScene().Add("CameraFocusCharacter");
    target.SetPosition(menu.SpawnPoint->Position() + float3(0, Chest, 0));
    menu.cameraMenu->SpawnPointCharacter = target;

    auto& dressing = screen.Owner().Add<OutfitScreen>();
    dressing.characters = characters;
    dressing.outfits = outfits;
    dressing.menu = screen;
    screen.drawCharacter = [&dressing](const MenuScreen::Frame& frame) { dressing.Draw(frame); };
}
