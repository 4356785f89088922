#pragma once

#include "bus_company/garage/showroom/GarageScreen.h"

// What the bus is called, across the top of its windscreen. It costs a little money or an advert.
class NicknamePanel : public GaragePanel {
public:
    // TX
    const char* Title() const override { return "NICKNAME"; }
    const char* Tab() const override { return "NickTab"; }
    const char* Icon() const override { return "ikon_julukan"; }
    void Enter() override;
    void Fill(Box& panel) override;
    float Height() const override { return 296; }
    std::optional<Purchase> Wanted() const override;
    std::optional<float> SeenFrom() const override { return InFront; }

private:
    void Colours(Box& panel);
    BusState Dressed() const;
    void TryOn();
    void Random();
    bool Changed() const;

    std::string words, font, colour;
    Subscription typing, typed;
};
