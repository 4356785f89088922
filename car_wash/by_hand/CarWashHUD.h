#pragma once

#include "car_wash/by_hand/CarWashRewardManager.h"
#include "car_wash/by_hand/WashStageController.h"
#include "engine/canvas/Kit.h"

// What one reads while the worker washes: the stage, how clean the car is, what he is doing, the
// coins, and a receipt for each car.
class CarWashHUD : public Component {
public:
    using Stage = WashStageController::Stage;
    using Receipt = CarWashRewardManager::Receipt;

    std::function<void()> onLeave;  // a button for it, if there is a way back
    int leastPay = 0;               // for a car, as the player is told

    void UpdateHUD(Stage stage, float stageProgress, float clean, const std::string& status,
        int money, int jobs);
    void ShowReceipt(const Receipt& receipt, int balance);
    void HideReceipt() { receiptTarget = 0; }

    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame(float dt) override;
    void OnDestroy() override;

private:
    void BuildStage(Box& screen);
    void BuildMoney(Box& screen);
    void BuildReceipt(Box& screen);
    void BuildHint(Box& screen);

    Ref<Canvas> canvas;
    Text *stageText = nullptr, *statusText = nullptr, *cleanText = nullptr, *moneyText = nullptr,
         *jobsText = nullptr, *receiptBody = nullptr, *receiptSums = nullptr,
         *receiptMarks = nullptr, *receiptTotal = nullptr, *hintText = nullptr;
    Image *stageFill = nullptr, *cleanFill = nullptr;
    Box* receiptPanel = nullptr;
    float stageTarget = 0, cleanTarget = 0, receiptAlpha = 0, receiptTarget = 0;
};
