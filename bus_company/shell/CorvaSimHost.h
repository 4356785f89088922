#pragma once

#include "bus_company/sim/CorvaSim.h"
#include "engine/objects/Component.h"

// The company lives as long as this object, and hears from it of frames, pauses and the end.
class CorvaSimHost : public Component {
public:
    static constexpr int Order = -100;  // everybody else finds the company as it is in this frame

    void OnCreate() override;
    void OnStart() override;
    void OnFrame(float dt) override;
    void OnPause() override { sim->Pause(); }
    void OnResume() override { sim->Resume(); }
    void OnQuit() override { sim->Quit(); }
    void OnDestroy() override { sim.reset(); }

private:
    std::unique_ptr<CorvaSim> sim;
};
