#pragma once

#include "driving/menu/MenuManager.h"

// Which wagon hangs on the player's locomotive. He pages through them where vehicles are for sale,
// and hitches one on for an advert.
class WagonManager : public Component {
public:
    // What the scene sets. Saves count the wagons, so new ones come at the end.
    struct Wagon {
        std::string thing;  // its template
        const char* name;
    };
    std::vector<Wagon> wagons;
    Ref<MenuManager> menuManager;

    int currentPreviewIndex = 0, activeWagonIndex = -1;
    Event<> OnChange;

    const Wagon& OnShow() const { return wagons[currentPreviewIndex]; }
    bool Equipped() const { return currentPreviewIndex == activeWagonIndex; }
    bool HasPrev() const { return currentPreviewIndex > 0; }
    bool HasNext() const { return currentPreviewIndex + 1 < std::ssize(wagons); }
    void PrevWagon();
    void NextWagon();
    void EquipWagon();
    void ResetWagon();  // the locomotive drives alone

    void OnStart() override;

private:
    void Open();
    void Close();
    void Step(int by);
    void Apply(int wagon);
    void ShowPreview();

    Ref<Object> previewWagon;
    Subscription panels;
};
