#pragma once

#include "bus_company/garage/showroom/GarageScreen.h"

// A picture of the player's own as livery: for this bus, for all of its body, or for the fleet.
class CustomLiveryPanel : public GaragePanel {
public:
    // TX
    const char* Title() const override { return "CUSTOM LIVERY"; }
    const char* Tab() const override { return "LiveryCustomPO"; }
    const char* Icon() const override { return "ikon_gambar"; }
    void Enter() override;
    void Leave() override { Stop(browsing); }  // and the desktop's dialog closes
    void Fill(Box& panel) override;
    std::optional<float> SeenFrom() const override { return FromTheCorner; }

private:
    enum class Scope { Fleet, Model, Bus };

    void Scopes(Box& panel);
    void Files(Box& panel);
    void GlassSwitch(Box& panel);
    void ApplyButton(Box& panel);

    Routine Browse();
    Routine SaveTemplate();
    bool Installed() const;
    void Reset();
    void TurnGlass();
    Purchase Chosen() const;

    bool FollowsFleet() const;
    void LeaveFleet();
    bool& GlassOff();
    int Worn() const;    // in this scope
    int Target() const;  // where a new picture goes
    void TryOn();
    static std::string ModelShort(const CorvaSim& sim, const std::string& model);
    static bool Install(Scope scope, int busUid, int target);

    Scope scope = Scope::Bus;
    bool pending = false;  // a picture is tried on
    Sequence browsing;
};
