/*
 * Keeps one tab of a vehicle's screen open and the popup in step with it. Opening or closing a
 * tab, a purchase and a refusal lead to Redraw, which draws the screen and then offers what the
 * open tab wants. While a finger is down Redraw only sets a flag, and OnFrame tries again until
 * the finger has gone.
 */
#include "vehicles/shops/CustomCar.h"

#include "app/sound/SoundManager.h"
#include "engine/device/Input.h"

#include <algorithm>

namespace {

bool FingerDown() {
    return Input::ButtonHeld(0) || std::ranges::any_of(Input::Touches(), [](const Touch& touch) {
        return touch.state != Touch::State::Ended && touch.state != Touch::State::Cancelled;
    });
}

}  // namespace

void ShopTab::Offer() const {
    const auto* shop = Get<CustomCar>();
    if (shop && shop->popup) shop->popup->Offer(Wanted());
}

void CustomCar::OnStart() {
    if (!popup) popup = Owner().GetOrAdd<BuyPopup>();
    sales = popup->OnBought.Listen([this] { StartAgain(); });
    refusals = popup->OnCancelled.Listen([this] { StartAgain(); });
}

void CustomCar::StartAgain() {
    if (!current || !HasVehicle()) return;
    current->Enter();
    Redraw();
}

// Pressed again, an open tab only takes off what was tried on.
void CustomCar::Open(ShopTab& tab) {
    if (!HasVehicle()) return;
    const bool other = current != &tab;
    if (current) current->Leave();
    // No click for the first tab, nor for the same one pressed again.
    if (other && current) SoundManager::playClick();
    current = tab;
    tab.Enter();
    Redraw();
    if (other) OnSwitch();
}

void CustomCar::Close() {
    if (current && HasVehicle()) current->Leave();
    current = nullptr;
    Redraw();
}

void CustomCar::OnFrame(float) {
    if (stale) Redraw();
}

void CustomCar::Redraw() {
    stale = FingerDown();
    if (stale) return;
    Draw();
    const bool asks = current && HasVehicle();
    // Without a tab or a vehicle the offer is empty.
    if (popup) popup->Offer(asks ? current->Wanted() : std::nullopt);
}
