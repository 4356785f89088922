#include "driving/train/SpeedLimit.h"

#include "engine/physics/Collider.h"

void SpeedLimitUI::SetSpeedLimit(int speedLimit) {
    limit = speedLimit;
    if (speedLimitText) speedLimitText->Set(std::to_string(speedLimit));
}

void SpeedLimitTrigger::OnTrigger(const Contact& contact) {
    if (contact.when != Contact::Begins || !contact.other) return;
    if (contact.other->Whole().tag == "Player" && SpeedLimitUI::Instance)
        SpeedLimitUI::Instance->SetSpeedLimit(speedLimit);
}
