#pragma once

#include "car_wash/screens/Overlay.h"

// A customer comes with a wish, which shows in a bubble over his car. The player gives him one of
// three packages; the right one makes him happy, and the wrong one costs a star.
class PackageChoice : public Component {
public:
    Ref<Object> business;
    Ref<ForecourtManager> forecourt;
    Ref<PopText> pop;
    Ref<FirstHints> hints;
    Ref<Box> overCars;  // below the player's own screen

    void ChoosePackage(int package);
    CustomerVehicleController* ChoiceTarget() const;

    void OnStart() override;
    void OnFrame(float dt) override;

private:
    void BuildColumn(Box& screen);
    void BuildBubble(Box& screen);
    void ShowBubble(const CustomerVehicleController& car);
    void ShowColumn(const CustomerVehicleController& car);

    struct Offer {
        Ref<Box> button, wanted, glow;
        Text* price;
    };
    std::array<Offer, Customer::PackageNames.size()> offers;
    Ref<Box> column, bubble, crown;
    std::array<Ref<Image>, Customer::PackageNames.size()> wishes;
    Text *wish = nullptr, *car = nullptr, *dirt = nullptr;
    Image* dirtFill = nullptr;
    Ref<CustomerVehicleController> asked;
    float sinceAsked = 0, sinceAnswer = 1;  // seconds
    int answered = -1;
    bool matched = false;
};
