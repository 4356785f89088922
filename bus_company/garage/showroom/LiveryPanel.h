#pragma once

#include "bus_company/garage/showroom/GarageScreen.h"
#include "bus_company/garage/showroom/LiveryPhotos.h"

// The liveries that come with the game, for this bus or for the whole fleet.
class LiveryPanel : public GaragePanel {
public:
    // TX
    const char* Title() const override { return "PO LIVERY"; }
    const char* Tab() const override { return "LiveryReady"; }
    const char* Icon() const override { return "ikon_livery"; }
    void Enter() override;
    void Fill(Box& panel) override;
    std::optional<float> SeenFrom() const override { return FromTheCorner; }

private:
    void Scopes(Box& panel);
    void Grid(Box& panel);
    void Swatch(Box& row, int livery, float2 place);
    void NameFont(Box& panel);
    void ApplyButton(Box& panel);
    void TryOn(int livery);
    Purchase Chosen() const;
    int Worn() const;  // by the bus, or by the fleet
    void TakePhotos();
    void ShowPicture(int livery);

    bool wholeFleet = false;
    int chosen = -1;
    Ref<LiveryPhotos> photos;
    Subscription newPhotos;
    std::map<int, Ref<Image>> pictures;  // those on the screen, by livery
};
