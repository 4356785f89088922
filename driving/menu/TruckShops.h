/*
 * Declares the shops for liveries, parts, rims and rim colour that the garage adds as components.
 * The garage enters a shop, lets it fill the panel and, on leaving, has it take off what was only
 * tried on. LiveryShop does this by entering again, the others by reverting a PartShop or RimsShop
 * they own. Those inner shops get their prices in the constructors, before anything can be
 * offered.
 */
#pragma once

#include "driving/menu/MenuManager.h"
#include "driving/menu/Prices.h"
#include "driving/menu/TruckGarage.h"
#include "vehicles/shops/PartShop.h"
#include "vehicles/shops/RimsShop.h"

// Painted liveries, which fit every truck.
class LiveryShop : public TruckShop {
public:
    // TX
    const char* Title() const override { return "Livery"; }
    // The garage remembers the open shop by this text and finds it again by it, so no two shops
    // may share one.
    const char* Tab() const override { return "LiveryReady"; }
    const char* Icon() const override { return "Corva/UI/ikon_livery"; }
    View SeenFrom() const override { return {MenuManager::FromTheCorner}; }
    void Enter() override;
    // Entering again reads the saved livery and loads the vehicle's variants, which undoes a
    // trial.
    void Leave() override { Enter(); }
    void Fill(Box& panel) override;
    std::optional<Purchase> Wanted() const override;

private:
    static std::string NameOf(int number);
    int Saved() const;  // -1 as it was painted
    void Try(int number);
    Routine WearWhole(int number);

    // An index into VehicleCatalogue::liveries, or -1. There is something to buy only while it
    // differs from Saved().
    int tried = -1;
};

// Of each part the vehicle has one variant, or none.
class PartsShop : public TruckShop {
public:
    PartsShop() {
        // The part is ignored: all of them cost the same.
        shop.priceOf = [](const std::string&) { return Prices::Part; };
    }
    // TX
    const char* Title() const override { return "Parts"; }
    const char* Tab() const override { return "Modification"; }
    const char* Icon() const override { return "Corva/UI/ikon_modif"; }
    View SeenFrom() const override { return {MenuManager::FromTheFront}; }
    void Enter() override;
    void Leave() override;
    void Fill(Box& panel) override;
    std::optional<Purchase> Wanted() const override;

private:
    struct Known;
    static const Known* Find(const std::string& part);   // none if nobody knows it
    static std::string NameOf(const std::string& part);  // translated
    std::string PhotoOf(const std::string& part, int variant) const;
    void TakePhotos();
    void Show(const std::string& part);
    void Try(int variant);
    void Variants(Box& row, const std::string& part);

    // Holds which part is open and which variant is tried. The buttons and the purchase's name are
    // both read from it.
    PartShop shop;
};

// What is sold for the wheels is looked at from the side, and taken off again unless it is bought.
class WheelShop : public TruckShop {
public:
    // The second number replaces the default of 1 and is handed on to the garage's lookFrom.
    View SeenFrom() const override { return {MenuManager::FromTheSide, 0.85f}; }
    void Enter() override { shop.SetPlayer(&Vehicle()); }
    void Leave() override { shop.Revert(); }

protected:
    // Each of the two shops below has one of its own, so a model tried in the one is not on offer
    // in the other.
    RimsShop shop;
};

class RimModelShop : public WheelShop {
public:
    RimModelShop() { shop.rimsModelPrice = Prices::Rims; }
    // TX
    const char* Title() const override { return "Rims"; }
    const char* Tab() const override { return "Rims"; }
    const char* Icon() const override { return "Corva/UI/ikon_velg"; }
    void Fill(Box& panel) override;
    std::optional<Purchase> Wanted() const override;

private:
    static std::string NameOf(int number);  // translated
};

class RimColourShop : public WheelShop {
public:
    RimColourShop() { shop.rimsColorPrice = Prices::RimColour; }
    // TX
    const char* Title() const override { return "Rim color"; }
    const char* Tab() const override { return "RimsColor"; }
    const char* Icon() const override { return "Corva/UI/ikon_gambar"; }
    void Fill(Box& panel) override;
    std::optional<Purchase> Wanted() const override;
};
