#pragma once

#include "bus_company/shell/Overlay.h"

class CorvaCamera;

// What the overlay has to do with the view of the depot: the buttons that change it or lead down
// into it, and buses that are looked at. Where there is no depot camera it does nothing.
class DepotView : public OverlayPart {
public:
    static constexpr int Order = Overlay::Order + 1;

    bool LookAt(int busUid);  // closes the panel; false if that bus is nowhere to be seen
    void Follow(int busUid);  // the same, and stays with it
    void FlyIn();

    void OnCreate() override;
    void OnFrame(float) override;
    void OnDestroy() override;

private:
    void BuildButtons();
    void Relabel();

    Ref<CorvaCamera> camera;
    Button *button = nullptr, *explore = nullptr;
    std::vector<Subscription> listeners;
};
