#pragma once

#include "car_wash/screens/Panels.h"
#include "places/light/CarWashLighting.h"

// The office, where every day begins: what the business has, how today went, what is to be paid,
// and the way to the machines.
class CarWashOffice : public Component {
public:
    static constexpr int Order = 10;  // when the business knows its numbers

    Ref<Object> business;
    Ref<Object> cameraRig;  // sways a little
    Ref<CarWashLighting> lighting;
    std::string playScene = "AutoWash";

    void OpenCarWash();

    void OnStart() override;
    void OnFrame(float) override;

private:
    void BuildCard(Box& screen);
    void BuildMoney(Box& card);
    void BuildButtons(Box& card);
    void BuildCorner(Box& screen);

    Live* live = nullptr;
    WashPanel *report = nullptr, *bills = nullptr, *settings = nullptr;
    quat rigTurn{1, 0, 0, 0};
};
