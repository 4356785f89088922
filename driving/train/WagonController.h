#pragma once

#include "driving/train/TrainController.h"

// The cars behind a locomotive. Each hangs on the coupler of the one ahead and looks along the
// rails, so no gap ever opens between them.
class WagonController : public Component {
public:
    static constexpr int Order = 10;  // after its locomotive

    struct WagonSetup {
        std::string wagon;  // a template
        int count = 1;
    };
    std::vector<WagonSetup> wagonSetup;
    std::string rearHeadTemplate;  // comes last and looks back; may be none
    float rotationSmooth = 5;      // how soon a car turns, in each second
    float wagonYOffset = 0.1f;     // how much higher than the locomotive they stand
    Ref<TrainController> train;    // none is the one on this object or above

    int WagonCount() const { return int(wagons.size()); }
    std::vector<Object*> Wagons() const;
    Object* LastWagon() const { return wagons.empty() ? nullptr : wagons.back().object.Get(); }

    void OnCreate() override;
    void OnStart() override;
    void OnLate(float dt) override;
    void OnDestroy() override;

private:
    struct Wagon {
        Ref<Object> object;
        Ref<TrainCoupler> coupler;
        float length;
        bool reversed;

        // The end that hangs on the car ahead, and the other one.
        Object& Lead() const { return *(reversed ? coupler->rearCoupler : coupler->frontCoupler); }
        Object& Tail() const { return *(reversed ? coupler->frontCoupler : coupler->rearCoupler); }
    };
    void Spawn(const std::string& wagon, const std::string& ending, bool reversed);
    static void SnapCoupler(const Wagon& wagon, float3 to, quat turn);

    std::vector<Wagon> wagons;
    Ref<TrainCoupler> trainCoupler;
    Ref<Object> wagonRoot;
    bool isPlayScene = false;
};
