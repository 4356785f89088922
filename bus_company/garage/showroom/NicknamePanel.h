#pragma once

#include "bus_company/garage/showroom/GarageScreen.h"

// What the bus is called, across the top of its windscreen. It costs a little money or an advert.
class NicknamePanel : public GaragePanel {
public:
    // TX
    const char* Title() const override { return "NICKNAME"; }
    void Enter() override;
    void Fill(Box& panel) override;

private:
    void Colours(Box& panel);
    void Offers(Box& panel);
    void ShowOffers();
    BusState Dressed() const;
    void TryOn();
    void Random();
    void Buy();
    void WatchAdvert();
    static void Install(int busUid, const std::string& words, const std::string& colour);
    Rupiah Price() const;
    bool Changed() const;

    std::string words, colour;
    Ref<Button> buy, watch;
    Subscription typing, typed;
};
