#pragma once

#include "bus_company/depot/WalkingEyes.h"
#include "engine/drawing/Camera.h"

class CorvaCamera;

// Gets down into the yard: the scene's camera glides from above to the eyes of somebody who walks
// there, among the buses, and back up again. The company goes on meanwhile.
class CorvaExplore : public Component {
public:
    static constexpr float ExploreFov = 60;

    static void Enter();  // where the player was looking; nothing where nobody can walk
    void Exit();

    static inline Ref<CorvaExplore> I;
    static inline bool Active = false;
    static inline float3 PlayerPos{0};  // on the ground; y stays 0

    // Whoever has a photo studio or shows buses puts himself in.
    static inline std::function<void()> OnPhoto;
    static inline std::function<void(int busUid)> OpenBus;
    static inline std::function<bool()> PanelOpen = [] { return false; };

    void OnLate(float) override;
    void OnDestroy() override { Active = false; }

private:
    static constexpr float GlideSeconds = 1.1f;
    struct View {
        float3 place{0};
        quat turn{1, 0, 0, 0};
        float fieldOfView = 0;
    };
    // From one view to another, until the share is 1.
    struct Glide {
        View from;
        float share = 1;
        bool Goes() const { return share < 1; }
        View To(const View& end);  // a frame further
    };

    void GoDown();
    float3 LookedAt() const;
    bool FindYard();
    OnFoot WhoBegins() const;

    void Walk(float dt);
    void TellPlace() const;
    View WalkersView() const;
    View Seen() const;
    void Show(const View& view);

    void Tap(float2 screenPoint);
    void EndPanel();
    bool Elsewhere() const;
    void TakePhoto();
    void HideInterface();
    void ShowInterface(bool on);

    void Rise();
    void EndRise();
    void GiveBack();

    Ref<Camera> camera;
    Ref<CorvaCamera> orbit;
    float savedFov = 0, savedNear = 0;
    Ref<ExploreControls> controls;
    std::vector<Ref<Canvas>> hidden;
    bool busPanel = false;  // the interface is back, to show a bus

    Ref<Object> ground;
    Bounds yard;  // where he may walk
    WalkingEyes walker;

    Glide down, up;
    View high;  // where it rises to
    float3 highFocus{0};
};
