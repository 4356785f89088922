#pragma once

#include "bus_company/garage/showroom/GarageScreen.h"
#include "vehicles/shops/PartShop.h"

// Sells the variants of one part at a time. They are tried on by a tap; buying one gives back the
// one that was there.
class PartPanel : public GaragePanel {
public:
    explicit PartPanel(const char* part) { shop.ShowModList(part); }
    void OnCreate() override;
    void Enter() override;
    void Leave() override;
    void Fill(Box& panel) override;
    float Height() const override;
    std::optional<Purchase> Wanted() const override;

    // "Underglow light Blue"
    static std::string PartName(const CorvaSim& sim, const std::string& part, int variant);

protected:
    virtual float ExtrasHeight() const = 0;
    virtual void Extras(Box& panel) = 0;  // above the variants
    // Where words do not tell enough, buttons have a photograph of so many units; 0: none.
    virtual float PhotoHeight() const { return 0; }
    virtual float PhotoHeading() const { return 180; }
    virtual std::optional<Colour> Swatch(int) const { return {}; }
    void Choose(std::string part);  // another one
    PartShop shop;

private:
    float2 Cell() const { return {198, PhotoHeight() > 0 ? PhotoHeight() + 38 : 46}; }
    void TakePhotos(const VehicleMod& vehicle);
    void List(Box& panel);
    void Variant(Box& row, int variant, float left);
    void RemoveButton(Box& panel);

    Subscription newPhotos;
};

// Lamps that say something or flash, on the nose and behind the windscreen.
class StroboPanel : public PartPanel {
public:
    StroboPanel() : PartPanel("StroboKaca") {}
    // TX
    const char* Title() const override { return "STROBO"; }
    const char* Tab() const override { return "StroboTab"; }
    const char* Icon() const override { return "ikon_strobo"; }
    std::optional<float> SeenFrom() const override { return InFront; }
    bool InTheDark() const override { return true; }
    float PhotoHeight() const override { return 40; }

private:
    float ExtrasHeight() const override { return 84; }
    void Extras(Box& panel) override;
};

// The light under the sills: its colour is bought, how it shines is free.
class UnderglowPanel : public PartPanel {
public:
    UnderglowPanel() : PartPanel("Underglow") {}
    // TX
    const char* Title() const override { return "Underglow light"; }
    const char* Tab() const override { return "UnderglowTab"; }
    const char* Icon() const override { return "ikon_lampu_kolong"; }
    std::optional<float> SeenFrom() const override { return FromTheCorner; }
    bool InTheDark() const override { return true; }

private:
    float ExtrasHeight() const override { return 84; }
    void Extras(Box& panel) override;
    std::optional<Colour> Swatch(int variant) const override;
    void SetMode(int mode);
};
