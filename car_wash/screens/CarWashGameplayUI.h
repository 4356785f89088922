#pragma once

#include "car_wash/screens/CarWashUIManager.h"
#include "engine/particles/Particles.h"

// Turns the automatic wash into a small game: the player chooses packages, rubs off spots and frees
// jammed machines. This lays the parts over the place, and says what is to be done now.
class CarWashGameplayUI : public Component {
public:
    static constexpr int Order = 11;

    Ref<CarWashUIManager> hud;
    Ref<Particles> sparkle, spray;

    void OnStart() override;
    void OnFrame(float) override;

private:
    std::string KeptEmpty(const WashSequenceController& bay) const;

    std::vector<Subscription> faults;
};
