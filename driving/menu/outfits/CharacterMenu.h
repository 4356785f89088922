#pragma once

#include "driving/menu/MenuManager.h"
#include "driving/menu/Prices.h"

class OutfitMenu;

// Who drives. The player pages through the characters, buys them with coins, chooses one and
// dresses him. On the road the same one sits at the wheel.
class CharacterMenu : public Component {
public:
    // What the scene sets.
    Ref<MenuManager> menuManager;
    Ref<CameraMenu> cameraMenu;
    Ref<OutfitMenu> outfitMenu;
    Ref<Object> SpawnPointCharacter;
    int charPrice = Prices::Character;

    int CharacterID = 0;  // on show; the chosen one lies in the preferences
    Ref<Object> PreviewObject;
    Event<> OnChange;

    // Their templates, in the order of their names: a character's number is his place in it.
    static std::vector<std::string> LoadCharacters();
    std::string Name() const;  // of the one on show
    static int Chosen();       // -1 if there are none
    static bool HasAccess(int id);
    // Everybody is as tall, or cabins and cameras would fit only some.
    static void FitHeight(Object& model);

    bool IsOpen() const { return isOpen; }
    bool HasPrev() const { return CharacterID > 0; }
    bool HasNext() const { return CharacterID + 1 < std::ssize(characters); }
    void NextCharacter() { Step(1); }
    void PrevCharacter() { Step(-1); }
    Purchase Wanted();  // the one on show
    void SelectCharacter();
    void TombolOutfit();
    void TombolBack();
    void UpdateCharacterDisplay();

    void OnCreate() override;
    void OnStart() override;

private:
    void Open();
    void Close();
    void Step(int by);
    void UnlockSuccess(int id, Purchase::Paid how);

    std::vector<std::string> characters;
    Subscription panels;
    bool isOpen = false, hiddenVehicle = false, prevAutoRotate = false;
};

// On a character: in the driving scene his clips wait until somebody wants him there.
class DisableAnimator : public Component {
public:
    void OnCreate() override;
};
