#pragma once

#include "driving/menu/MenuManager.h"
#include "driving/menu/TruckGarage.h"

// A picture of the player's own as livery. The truck wears it at once, so that he sees what he pays
// for. A window shows what can't be painted, and says why.
class OwnLivery : public TruckShop {
public:
    // TX
    const char* Title() const override { return "Own picture"; }
    const char* Tab() const override { return "LiveryOwn"; }
    const char* Icon() const override { return "Panels/Picture"; }
    View SeenFrom() const override { return {MenuManager::FromTheCorner}; }
    void Enter() override;
    void Leave() override;
    void Fill(Box& panel) override;
    std::optional<Purchase> Wanted() const override;

private:
    Routine GetLivery();
    Routine Refuse(std::string why);
    Routine SaveTemplate();
    void BuildModal();
    void CloseModal();

    std::shared_ptr<const std::string> picked;  // the file to keep
    Ref<Texture> liveryPreview;                 // none if it is no picture
    bool offered = false;
    Ref<Box> modalLivery;
    Ref<Text> tombolBad;  // why it can't be painted
    Ref<Text> told;       // below what the truck wears
    Sequence picking, saving, reveal;
};
