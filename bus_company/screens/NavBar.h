#pragma once

#include "bus_company/shell/Overlay.h"

// The ten tabs at the lower edge.
class NavBar : public OverlayPart {
public:
    void OnCreate() override;
    void OnFrame(float dt) override;
    void Refresh();
    void Pulse(std::string_view tab);  // the others stand still

    static std::string NavLabel(const std::string& tab);  // in the player's language
    static void Mark(Button& button, bool chosen);        // golden, or as the others

private:
    void Toggle(const std::string& tab);  // a press on a tab
    void FitTabs();

    std::vector<Button*> navBtns;
    // What the labels were last fitted for: the tabs' width, and language and size of the text.
    float fittedWidth = -1;
    std::pair<int, int> fittedWords{-1, -1};
};
