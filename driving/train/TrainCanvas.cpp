/*
 * Turns keys and on-screen levers into what the driver asks for, and shows him speed and route.
 * Each frame the keys first move the sliders, then the sliders are copied into GameInput, so keys
 * and sliders cannot disagree. After that come the texts, the check for a reached station and the
 * arrival panel. Without a train or one of the sliders the whole frame is skipped.
 */
#include "driving/train/TrainCanvas.h"

#include "driving/train/SpeedLimit.h"
#include "driving/train/TrainRouteManager.h"
#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "engine/device/Input.h"
#include "engine/objects/World.h"
#include "vehicles/driving/DashTexts.h"
#include "vehicles/driving/controls/GameInput.h"

namespace {

void Write(const Ref<Text>& text, const std::string& words) {
    if (text) text->Set(words);
}

// Acts on a change only, so it can be called in every frame.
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
    // GameInput is shared and outlives this screen, so values from an earlier drive have to be
    // overwritten here.
    GameInput::accelAmount = 0;
    GameInput::brakeAmount = brakeSlider ? brakeSlider->Value : 0;
    GameInput::reverse = false;
}

void TrainCanvas::CloseBrakeWarning() {
    Switch(brakeWarningPanel, false);
}

// W and S are one lever: from full power over none to the emergency brake.
void TrainCanvas::PullLevers() {
    if (Clock::Scale() == 0) return;
    // Both are read before any key is handled. With the brake on, W eases the brake and gives no
    // power until it is at 0; S takes power off first and brakes after that.
    const bool brakes = brakeSlider->Value > 0, pulls = throttleSlider->Value > 0;
    if (Input::Typed(Key::W) || Input::Typed(Key::Up))
        brakes ? brakeSlider->Step(-1) : throttleSlider->Step(1);
    if (Input::Typed(Key::S) || Input::Typed(Key::Down))
        pulls && !brakes ? throttleSlider->Step(-1) : brakeSlider->Step(1);
    if (Input::Down(Key::Space)) brakeSlider->OnSliderChanged(1);
    if (Input::Down(Key::R) && reverseToggle && reverseToggle->interactable)
        reverseToggle->Set(!reverseToggle->On());
}

void TrainCanvas::OnFrame(float) {
    constexpr float Stands = 0.05f;
    if (!train || !throttleSlider || !brakeSlider) return;
    PullLevers();
    // At a brake of 0.06 no power is passed on, even with the throttle slider at 1. The slider
    // itself stays where it is, so its power counts again once the brake is eased.
    const bool braking = brakeSlider->Value > brakeThreshold;
    Switch(brakeWarningPanel, braking);
    GameInput::accelAmount = braking ? 0 : throttleSlider->Value;
    GameInput::brakeAmount = brakeSlider->Value;
    if (reverseToggle) {
        // The direction can be changed only when almost at a stand. The R key in PullLevers tests
        // the same flag, as it was left by the frame before.
        reverseToggle->interactable = train->currentSpeed < Stands;
        GameInput::reverse = reverseToggle->On();
        if (reverseImage)
            reverseImage->SetSprite(GameInput::reverse ? reverseSpriteR : reverseSpriteD);
    }
    ShowSpeed();
    ShowRoute();
    // The flag makes this happen once, so a panel closed later is not opened again.
    if (!arrivalModalShown && arrivalModal && train->HasArrivedAtDestination()) {
        arrivalModalShown = true;
        Switch(arrivalModal, true);
    }
}

// Who is too fast sees it in red.
void TrainCanvas::ShowSpeed() {
    constexpr Colour Usual{0.953f, 0.933f, 0.886f, 1}, TooFast{1, 0.36f, 0.3f, 1};
    const float kmh = train->currentSpeed * 3.6f;
    Write(speedText, NumberText(kmh, "00"));
    const SpeedLimitUI* sign = SpeedLimitUI::Instance.Get();
    if (speedText && sign)
        speedText->SetColor(sign->Exceeded(kmh) ? TooFast : Usual);
}

void TrainCanvas::ShowRoute() {
    constexpr float Stands = 0.2f, AtStation = 25, Passed = 60, Beside = 15, JustPassed = 400;
    TrainRouteManager* route = TrainRouteManager::Instance.Get();
    if (!route) return;
    const Object* next = route->GetNextStationTransform();
    const float away = next ? glm::distance(next->Position(), train->Owner().Position()) : 0;
    // Measured in the station's own directions: z along it, x to the side. At z 100 and x 5 it was
    // missed; at z 500, or at x 30, it was not.
    const float3 beyond = next ? next->ToLocal(train->Owner().Position()) : float3(0);
    // Who runs past without a stop has missed it, and the one after it is next.
    const bool missed = beyond.z > Passed && beyond.z < JustPassed && std::abs(beyond.x) < Beside;
    if (next && (missed || (away < AtStation && train->currentSpeed < Stands))) {
        route->ArriveAtStation(next);
        // Starts again with the station after this one, so the texts below are written for the new
        // next station in the same frame.
        return ShowRoute();
    }
    Write(originStationText, route->GetStartStationName());
    Write(destinationStationText, route->GetEndStationName());
    Write(nextStationText, route->GetNextStationName());
    // Along the rails: round a bend the straight way would grow.
    const auto way = [&] { return train->WayTo(train->DistanceOf(next->Position())); };
    // The way is worked out only when there is a next station, since it reads its position. 120
    // along the rails is told as 1200.
    Write(nextStationDistanceText, next ? DashTexts::Distance(World_Scale * way()) : "-");
}
