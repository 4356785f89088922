#pragma once

#include "bus_company/shell/Overlay.h"

// While the player looks at a branch or a rest stop: which one it is, and the way home.
class SiteBar : public OverlayPart {
public:
    void OnStart() override;

private:
    void Show();
    void Build();

    Ref<Object> bar;
    Text *title = nullptr, *info = nullptr;
    Subscription changes;
};
