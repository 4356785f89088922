#include "driving/train/TrainCanvas.h"

#include "driving/train/TrainRouteManager.h"
#include "engine/base/Number.h"
#include "engine/objects/World.h"
#include "vehicles/driving/controls/GameInput.h"

namespace {

void Write(const Ref<Text>& text, const std::string& words) {
    if (text && text->Get() != words) text->Set(words);
}

void Switch(const Ref<Object>& panel, bool on) {
    if (panel && panel->Active() != on) panel->SetActive(on);
}

}  // namespace

void TrainCanvas::OnStart() {
    const Object* player = FirstTagged("Player");
    train = player ? player->Get<TrainController>() : nullptr;
    Switch(brakeWarningPanel, false);
    Switch(arrivalModal, false);
    if (reverseToggle) reverseToggle->SetQuiet(false);
    if (reverseImage) reverseImage->SetSprite(reverseSpriteD);
    GameInput::accelAmount = 0;
    GameInput::brakeAmount = brakeSlider ? brakeSlider->Value : 0;
    GameInput::reverse = false;
}

void TrainCanvas::CloseBrakeWarning() {
    Switch(brakeWarningPanel, false);
}

void TrainCanvas::OnFrame(float) {
    constexpr float Stands = 0.05f;
    if (!train || !throttleSlider || !brakeSlider) return;
    const bool braking = brakeSlider->Value > brakeThreshold;
    Switch(brakeWarningPanel, braking);
    GameInput::accelAmount = braking ? 0 : throttleSlider->Value;
    GameInput::brakeAmount = brakeSlider->Value;
    if (reverseToggle) {
        reverseToggle->interactable = train->currentSpeed < Stands;
        GameInput::reverse = reverseToggle->On();
        if (reverseImage)
            reverseImage->SetSprite(GameInput::reverse ? reverseSpriteR : reverseSpriteD);
    }
    Write(speedText, NumberText(train->currentSpeed * 3.6f, "00"));
    ShowRoute();
    if (!arrivalModalShown && arrivalModal && train->HasArrivedAtDestination()) {
        arrivalModalShown = true;
        Switch(arrivalModal, true);
    }
}

void TrainCanvas::ShowRoute() {
    constexpr float Stands = 0.2f, AtStation = 25;
    TrainRouteManager* route = TrainRouteManager::Instance.Get();
    if (!route) return;
    const Object* next = route->GetNextStationTransform();
    const float away = next ? glm::distance(next->Position(), train->Owner().Position()) : 0;
    if (next && away < AtStation && train->currentSpeed < Stands) {
        route->ArriveAtStation(next);
        return ShowRoute();
    }
    Write(originStationText, route->GetStartStationName());
    Write(destinationStationText, route->GetEndStationName());
    Write(nextStationText, route->GetNextStationName());
    const float told = away * World_Scale;
    Write(nextStationDistanceText, !next          ? "-"
                                   : told >= 1000 ? NumberText(told / 1000, "0.0") + " km"
                                                  : NumberText(told, "0") + " m");
}
