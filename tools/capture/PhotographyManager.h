#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/drawing/Camera.h"

#include <array>

class JobManager;

// Shows a vehicle from fixed cameras, with the screen that its driver has, and takes a picture from
// each: "Screenshot_1.png" and so on, in a folder beside the player's data. It writes another route
// into the preferences as soon as it wakes up, so it belongs into no player's scene.
class PhotographyManager : public Component {
public:
    static constexpr size_t MostPictures = 6;

    std::vector<std::string> players;              // templates, of which it draws one
    std::function<void(Object& vehicle)> prepare;  // gives it what a driven one has
    Ref<Object> spawnPoint;
    std::vector<Ref<Camera>> screenshotCameras;  // some may be missing
    std::vector<Ref<Canvas>> uiCanvases;

    void CaptureAllStoreAssets();
    bool Capturing() const { return capture.Running(); }
    static std::string GetOutputFolder();

    void SetCamera(int index);
    void NextCamera() { SetCamera(FindNextValidCameraIndex(currentCameraIndex, 1)); }
    void PreviousCamera() { SetCamera(FindNextValidCameraIndex(currentCameraIndex, -1)); }
    int CurrentCamera() const { return currentCameraIndex; }
    void SpawnRandomPlayer();
    void ApplyRandomLivery();
    void ApplyScreenshotRouteUI(int screenshot);  // from the city of that number to the next one

    void OnCreate() override;
    void OnStart() override;
    void OnFrame(float) override;  // a click shows another livery from the next camera

private:
    void LoadCities();
    void ApplyLowSuspension();
    void SetCanvasVisible(bool visible);
    int FindNextValidCameraIndex(int start, int direction) const;
    Routine CaptureGameplayScreenshots();

    std::vector<std::string> cities;
    Ref<JobManager> jobManager;
    Ref<Object> currentPlayer;
    int currentCameraIndex = 0, currentPlayerIndex = -1, currentLiveryIndex = -1;
    Sequence capture;
};
