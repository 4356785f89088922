#pragma once

#include "bus_company/shell/Overlay.h"

// The first pages of a new company, and after them a box that says what to do next.
class Guide : public OverlayPart {
public:
    void OnCreate() override;
    void ShowIntro();
    void UpdateTutorial(float seconds);
    bool Guiding() const;  // then its line has the place beside an open screen's title

private:
    void IntroPage();
    int FirstStep() const;
    std::string Words(int step) const;
    void Finish();
    void PlaceGuide();
    void SkipTutorial();

    Box* tutBox = nullptr;
    Text* tTut = nullptr;
    int introPage = 0;
    float tutDoneTimer = 0;  // so long the last step has been shown
};
