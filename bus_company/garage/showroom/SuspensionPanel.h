#pragma once

#include "bus_company/bodywork/CorvaSuspension.h"
#include "bus_company/garage/showroom/GarageScreen.h"

#include <array>

// How low the bus sits, and how far out its wheels stand. It follows the sliders at once; to keep
// it costs money or an advert.
class SuspensionPanel : public GaragePanel {
public:
    // TX
    const char* Title() const override { return "Suspension"; }
    const char* Tab() const override { return "SuspensionTab"; }
    const char* Icon() const override { return "ikon_suspensi"; }
    void Enter() override;
    void Leave() override;
    void Fill(Box& panel) override;
    float Height() const override { return 326; }
    std::optional<Purchase> Wanted() const override;
    std::optional<float> SeenFrom() const override { return FromTheSide; }

private:
    CorvaSuspension::Stance Installed() const;
    void AddSlider(Box& panel, int row);
    void TryOn();
    void Show();

    CorvaSuspension::Stance stance;
    std::array<Ref<Text>, 4> values;
    std::array<Ref<Slider>, 4> sliders;
    Ref<Text> state;
    Ref<Button> standard;
};
