#pragma once

#include "bus_company/depot/TreesAside.h"
#include "bus_company/look/Backstage.h"
#include "bus_company/photo/Looks.h"
#include "places/light/CarWashLighting.h"

class PhotoPanel;
class VehicleLamp;

// What is photographed: a bus all round, or without one whatever the camera sees from its place.
struct PhotoScene {
    Ref<Object> bus;
    Ref<CarWashLighting> lighting;
    std::vector<Ref<Component>> disable;
    std::function<void()> onExit = [] {};
};

// The photo studio: the world stands still while the player frames a bus, chooses light and look,
// and saves what he sees. Whoever opens it gets everything back as it was.
class CorvaPhotoMode : public Component {
public:
    static void Open(PhotoScene scene);
    static void ForceClose();
    static inline bool On = false;
    static inline Ref<CorvaPhotoMode> I;

    bool Free() const { return !scene.bus; }

    // What the panel's sliders move.
    float fov = 45, dist = 14, focus = 0, roll = 0, height = 0;
    float lightYaw = 0, lightPitch = 45, lightPower = 1;
    PhotoLook look = PhotoLooks[0];
    bool blur = false, bars = false, logo = true;
    int preset = 0;

    void View(float aside, float newPitch);  // of the bus, counted from its front
    void SetPreset(int newPreset);
    void Edited() { edited = true; }  // from the first change on the picture is graded
    void ApplyLight();
    void ToggleNight();
    VehicleLamp* Lamps() const;  // of the bus, if they can be switched
    bool IsNight() const { return scene.lighting && scene.lighting->IsNight(); }
    void ResetAll();
    void Exit();
    void Save();

    void OnCreate() override;
    void OnLate(float) override;
    void OnDestroy() override;

private:
    struct OwnLight {
        quat turn{1, 0, 0, 0};
        float power = 0;
        Colour colour;
    };
    static inline PhotoScene wanted;
    static void DrawReflectionsAgain();

    void HideOthers();
    float3 MiddleOfBus() const;
    void Measure();
    void ChooseSide();
    void ReadHands();
    void Pinch(float2 first, float2 second);
    void Turn(float2 pixels);
    void Zoom(float factor);
    void PlaceCamera();
    float3 KeptOutOfWalls(float3 from, float3 to) const;
    void Grade();
    Light* ActiveLight() const;
    void ReadLight();
    void RestoreLights();
    void LightAgain(float3 daylight);
    Routine Shoot();

    PhotoScene scene;
    Backstage backstage;
    std::vector<Ref<Object>> signs;  // what floats over buses
    TreesAside trees;
    float timeBefore = 1;
    Ref<Camera> camera;
    Ref<PhotoPanel> panel;
    Ref<Volume> volume;
    Grading own;  // of the scene; looks are laid over it
    bool edited = false;
    float3 eye{0};
    float3 centre{0};
    float halfLength = 6;
    float yaw = 0, pitch = 10, fovBefore = 45;
    bool nightBefore = false, dragging = false, done = false;
    std::optional<float> pinch;         // pixels between two fingers, in the frame before
    std::array<OwnLight, 2> lights;     // sun and moon, as they were
    std::optional<float3> lightBefore;  // yaw, pitch and power, while a look has changed them
};
