#include "driving/train/WagonController.h"

#include "engine/objects/Settle.h"
#include "engine/objects/World.h"

void WagonController::OnCreate() {
    isPlayScene = World::ActiveScene().name == "Play";
    if (!train) train = Owner().Above<TrainController>();
    if (train) trainCoupler = train->Owner().Below<TrainCoupler>();
}

void WagonController::OnStart() {
    if (train && trainCoupler && trainCoupler->rearCoupler && !wagonSetup.empty()) {
        wagonRoot = World::ActiveScene().Add("Wagon_PlayerLocal");
        int number = 0;
        for (const WagonSetup& setup : wagonSetup) {
            for (int i = 0; i < setup.count; i++) {
                const size_t before = wagons.size();
                Spawn(setup.wagon, "_" + std::to_string(number), false);
                if (wagons.size() > before) number++;
            }
        }
        if (!rearHeadTemplate.empty()) Spawn(rearHeadTemplate, "_Rear", true);
    }
    if (!isPlayScene) SetEnabled(false);
}

void WagonController::Spawn(const std::string& wagon, const std::string& ending, bool reversed) {
    Object* object = Place(wagon, {.parent = wagonRoot.Get()});
    if (!object) return;
    object->name = wagon + ending;
    auto* coupler = object->Below<TrainCoupler>();
    if (!coupler || !coupler->Complete()) return object->Destroy();
    coupler->train = train;

    object->SetPose(
        train->Owner().Position(), train->Owner().Rotation() * Euler(0, reversed ? 180 : 0));
    const auto along = [&](const Ref<Object>& end) { return object->ToLocal(end->Position()).z; };
    const Wagon added{object, coupler,
        std::abs(along(coupler->frontCoupler) - along(coupler->rearCoupler)), reversed};
    const bool first = wagons.empty();
    const float3 end = first ? trainCoupler->rearCoupler->Position()
                             : wagons.back().Tail().Position();
    SnapCoupler(added, end + float3(0, first && isPlayScene && !reversed ? wagonYOffset : 0, 0),
        object->Rotation());
    wagons.push_back(added);
}

void WagonController::SnapCoupler(const Wagon& wagon, float3 to, quat turn) {
    Object& object = *wagon.object;
    const float3 lead = glm::inverse(object.Rotation()) *
                        (wagon.Lead().Position() - object.Position());
    Settle(object, to - turn * lead, turn);
}

// The rails tell how each car is turned, the car ahead where it begins.
void WagonController::OnLate(float dt) {
    if (!train || !trainCoupler || wagons.empty()) return;
    const float turn = 1 - std::exp(-rotationSmooth * dt);
    float distance = train->CurrentDistance() - train->GetLocoRearLength();
    float3 end = trainCoupler->rearCoupler->Position() + float3(0, wagonYOffset, 0);
    for (const Wagon& wagon : wagons) {
        const float3 from = train->SamplePoint(distance);
        distance -= wagon.length;
        float3 along = from - train->SamplePoint(distance);
        if (glm::dot(along, along) < 1e-4f) along = train->Owner().Forward();
        const quat wanted = LookAlong(along) * Euler(0, wagon.reversed ? 180 : 0);
        SnapCoupler(wagon, end, glm::slerp(wagon.object->Rotation(), wanted, turn));
        end = wagon.Tail().Position();
    }
}

std::vector<Object*> WagonController::Wagons() const {
    std::vector<Object*> all;
    for (const Wagon& wagon : wagons)
        all.push_back(wagon.object.Get());
    return all;
}

void WagonController::OnDestroy() {
    if (wagonRoot) wagonRoot->Destroy();
}
