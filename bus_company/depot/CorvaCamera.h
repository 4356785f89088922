#pragma once

#include "bus_company/depot/TreesAside.h"
#include "engine/base/Event.h"
#include "engine/objects/Object.h"

#include <array>
#include <functional>
#include <optional>

// The eye over the depot. It circles a point on the ground, shows the depot's sights one after
// another, follows a bus, and is moved by finger or mouse: drag to pan, two fingers or the right
// button to turn, pinch or wheel to zoom. It glides to wherever it is sent, also while time stands
// still. Who shows something else switches it off, and sets a pose before switching it on again.
class CorvaCamera : public Component {
public:
    // What it looks at, from which side (degrees clockwise from north), and how far away it is.
    struct Pose {
        float3 focus{0};
        float yaw = 35, dist = 70;
    };
    struct Range {
        float min, max;
    };

    // What the scene chooses.
    Pose home;
    float minDist = 12, maxDist = 120;
    Range boundsX{-232, 60}, boundsZ{-75, 40};  // how far the player can pan

    // TX
    static constexpr std::array<const char*, 8> ViewNames{"Pool", "Gate & road", "Bus rows",
        "Follow bus", "Workshop", "Bus wash", "Platform", "Ticket office"};
    static constexpr int FollowView = 3;

    int view = 0;  // of ViewNames; of the three of a site while it shows one
    Event<int> OnViewChanged;
    Event<int> OnBusTapped;                               // with the bus's uid
    static std::optional<int> BusOf(const Object* part);  // the uid of the bus that it belongs to

    void NextView();  // of those that the company has something to see in
    void SetView(int newView);
    void Focus(float3 place);
    void FollowBus(Object* bus);
    bool Follows() const { return bool(follow); }       // some bus, at the moment
    float Distance() const { return now.dist; }         // to what it looks at
    void BackToView();                                  // the one that it shows by name
    void IntroFly();                                    // from high above to the home view
    void SetPose(float3 focus, float dist, float yaw);  // at once

    // A branch or a rest stop, far from the depot. Its limits count from its middle.
    struct Site {
        float3 focus{0};
        Range boundsX{-60, 60}, boundsZ{-60, 60};
        float dist = 60, yaw = 35;
        std::optional<float> pitch;    // else it depends on the distance
        std::function<Pose()> busRow;  // where its buses stand, if it shows some
    };
    void GoSite(Site newSite);
    void GoHome();

    // Where the camera would hang above a place, as it is tilted now.
    struct Hanging {
        float3 place;
        quat turn;
        float3 focus;
    };
    Hanging PoseAbove(float3 place, float yaw, float dist) const;

    void OnStart() override;
    void OnLate(float) override;

private:
    void Glide(const Pose& to, std::optional<float> newPitch);
    void CutTo(const Pose& to, std::optional<float> newPitch = {});
    void SiteView(int newView);
    void PickFollow();

    void Fly(float dt);
    void ReadFingers();
    void ReadMouse();
    void Pan(float2 pixels);
    void Zoom(float factor);
    void Tap(float2 screenPoint);
    void FollowOn(float dt);
    void Ease(float dt);
    void Apply();

    float AutoPitch(float dist) const;
    float3 Bounded(float3 place) const;

    Pose now, target;
    float pitch = 38;
    std::optional<float> fixedPitch;  // of a view; else it depends on the distance
    float flown = -1;                 // share of the opening flight; -1: not flying

    Ref<Object> follow;
    TreesAside trees;           // while a bus is followed
    bool followPinned = false;  // the player chose that bus
    float followCheck = 0;      // seconds until it looks whether the bus still drives

    std::optional<Site> site;

    bool dragging = false;
    float2 downPlace{0};
    double downTime = 0;
    std::optional<float> pinch;  // pixels between two fingers, in the frame before
};
