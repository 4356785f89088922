#pragma once

#include "bus_company/garage/showroom/PartPanel.h"

// What is screwed onto the body: bars, lamps, ladders. A button floats wherever such a part sits.
class BodyPartsPanel : public PartPanel {
public:
    BodyPartsPanel() : PartPanel("Tanduk") {}
    // TX
    const char* Title() const override { return "Modification"; }
    const char* Tab() const override { return "Modification"; }
    const char* Icon() const override { return "ikon_modif"; }
    std::optional<float> SeenFrom() const override { return seenBest; }
    void OnCreate() override;
    void Enter() override;
    void Leave() override;

private:
    float ExtrasHeight() const override { return 36; }
    void Extras(Box& panel) override;
    void LookAt(float3 place);
    float PhotoHeight() const override { return 82; }
    float PhotoHeading() const override { return seenBest; }

    float seenBest = InFront;
};
