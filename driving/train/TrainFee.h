#pragma once

#include "driving/train/TrainController.h"
#include "engine/canvas/Text.h"

// The railway pays its fee to who drives: it takes off for speed, for red signals, for stations on
// the way without a stop, and for who leaves the last one to the automatic brake.
class TrainFee : public Component {
public:
    static inline Ref<TrainFee> Instance;

    Ref<Text> amountText, reasonText;  // while he drives

    void PassRedSignal() { Take(RedSignal, 0.3f); }
    void Arrive();  // from now on nothing changes
    int Paid(int fee) const;
    std::string Losses() const;  // what was taken off and why; nothing for good driving

    void OnCreate() override { Instance = this; }
    void OnStart() override;
    void OnFrame(float dt) override;

private:
    enum Fault { Speeding, RedSignal, NoStop, LateBrake, Faults };
    void Take(Fault fault, float share);
    float Left() const;  // of the whole fee
    void WatchStops();
    std::string Loss(Fault fault) const;
    void Tell(const std::string& words);
    void ShowFee();

    Ref<TrainController> train;
    float taken[Faults]{};
    float tooFast = 0, heldBack = 0;  // seconds in a row
    int lastStop = 0;                 // on the way
    float told = 0;                   // so long the last reason still stands there
};
