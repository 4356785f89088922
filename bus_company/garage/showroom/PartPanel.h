#pragma once

#include "bus_company/garage/showroom/GarageScreen.h"
#include "vehicles/parts/VehicleMod.h"

// Sells the variants of one part at a time. They are tried on by a tap; buying one gives back the
// one that was there.
class PartPanel : public GaragePanel {
public:
    void Enter() override;
    void Leave() override;
    void Fill(Box& panel) override;

    // "Underglow light Blue"
    static std::string PartName(const CorvaSim& sim, const std::string& part, int variant);

protected:
    virtual float Extras(Box& panel) = 0;  // above the variants; answers how high it is
    void Choose(std::string key);          // another part
    std::string part;
    VehicleMod* Mods() const;
    Rupiah Price() const;

private:
    int Fitted() const;
    void List(Box& panel, float fromTop);
    void RemoveButton(Box& panel);
    Purchase Wanted() const;

    int tried = 0;
};

// Lamps that say something or flash, on the nose and behind the windscreen.
class StroboPanel : public PartPanel {
public:
    StroboPanel() { part = "StroboKaca"; }
    // TX
    const char* Title() const override { return "STROBO"; }
    const char* Icon() const override { return "ikon_strobo"; }
    std::optional<float> SeenFrom() const override { return InFront; }

private:
    float Extras(Box& panel) override;
};

// The light under the sills: its colour is bought, how it shines is free.
class UnderglowPanel : public PartPanel {
public:
    UnderglowPanel() { part = "Underglow"; }
    // TX
    const char* Title() const override { return "Underglow light"; }
    const char* Icon() const override { return "ikon_lampu_kolong"; }

private:
    float Extras(Box& panel) override;
    void SetMode(int mode);
};
