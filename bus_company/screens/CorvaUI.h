#pragma once

#include "bus_company/shell/Overlay.h"

// The bus company's whole interface, over the living depot: it puts the parts together, hands them
// the company's news and keeps them up to date. How to write a new screen or dialog stands in
// Overlay.h.
class CorvaUI : public Overlay {
public:
    static CorvaUI& Make();  // on a canvas of its own, over the company that is there already

    void OnCreate() override;
    void OnDestroy() override { listeners.clear(); }
    void OnFrame(float) override;

private:
    static constexpr float TickSeconds = 0.25f;

    static std::span<const Screen> AllScreens();  // Screens.cpp
    void Listen();
    void ShowCompany();  // in the bars
    void RefreshScreen();
    std::string Signature() const;  // of what the open screen shows of the company

    std::vector<Subscription> listeners;
    float sinceTick = 0;
    int ticks = 0;
    std::string drawn;
    int day = 0;  // whose offers are shown
    float2 fitted{0};  // the room that the open screen was built for
};
