#pragma once

#include "bus_company/look/OverlayKit.h"
#include "people/Joystick.h"

// What somebody who walks through the yard has on the screen and does with it: a stick on the left,
// looking around on the right, or keys and mouse.
class ExploreControls : public Component, public OverlayKit {
public:
    static ExploreControls& Make(std::function<void()> onBack, std::function<void()> onPhoto);
    static ExploreControls& MakeAlone();  // without buttons to leave, for whoever has his own

    // As of the last Read().
    float2 move{0};    // to the right and ahead, at most 1 long
    float2 turned{0};  // degrees to the right and down
    bool running = false;
    std::optional<float2> tapped;  // that place of the screen

    void Read(float dt);
    void Release();  // whatever is held

private:
    static constexpr int Nobody = -1;

    void BuildButtons(std::function<void()> onBack, std::function<void()> onPhoto);
    void BuildStick(Box& canvas);
    void BuildRun();
    void BuildHint();
    void ShowStick(bool on);
    void ToggleUi();

    void Follow(const Touch& pointer);
    void Begin(const Touch& pointer);
    void Look(float2 place);
    bool IsTap(float2 place) const;
    void ReadKeys(float dt);

    int looking = Nobody;  // the finger or the mouse's button
    float2 lookedAt{0}, lookDown{0};
    double lookDownTime = 0;
    bool runHeld = false;

    Joystick* stick = nullptr;
    Box* safe = nullptr;
    Object* hint = nullptr;
    bool uiHidden = false;
    std::vector<Object*> hideList;
    std::vector<Group*> faded;  // those that work on unseen
    Group* hideButton = nullptr;
};
