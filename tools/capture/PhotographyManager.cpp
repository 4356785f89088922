#include "tools/capture/PhotographyManager.h"

#include "driving/delivery/JobManager.h"
#include "driving/delivery/way/JourneyRouteUI.h"
#include "driving/offers/JobBoard.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Preferences.h"
#include "engine/base/Random.h"
#include "engine/base/Resources.h"
#include "engine/device/Input.h"
#include "engine/drawing/Graphics.h"
#include "vehicles/driving/VehicleSuspension.h"
#include "vehicles/parts/VehicleCatalogue.h"
#include "vehicles/parts/VehicleMod.h"

#include <filesystem>

namespace {

// Another one than before, where there is a choice.
int DrawAnother(int count, int before) {
    constexpr int Tries = 20;
    int drawn = Random::Int(0, count - 1);
    for (int i = 0; count > 1 && drawn == before && i < Tries; ++i)
        drawn = Random::Int(0, count - 1);
    return drawn;
}

void Write(const Ref<Text>& text, const std::string& words) {
    if (text) text->Set(words);
}

}  // namespace

void PhotographyManager::OnCreate() {
    LoadCities();
    ApplyScreenshotRouteUI(0);
}

void PhotographyManager::OnStart() {
    SpawnRandomPlayer();
    for (Camera* camera : FindAll<Camera>(Find::All))
        camera->SetEnabled(false);
    SetCamera(0);
}

void PhotographyManager::OnFrame(float) {
    const bool next = Input::ButtonDown(0);
    if (!next && !Input::ButtonDown(1)) return;
    ApplyRandomLivery();
    next ? NextCamera() : PreviousCamera();
}

// ---- Route ----

void PhotographyManager::LoadCities() {
    const auto list = Resources::Text("CityList");
    if (!list)
        return Log::Warning("[PHOTO] CityList tidak ditemukan. Route UI kota tidak akan diubah.");
    for (const City& city : ReadCities(*list))
        cities.push_back(city.name);
    Log::Info("[PHOTO] City loaded = " + Digits(cities.size()));
}

void PhotographyManager::ApplyScreenshotRouteUI(int screenshot) {
    const int count = int(cities.size());
    if (count < 2) return Log::Warning("[PHOTO] City kurang dari 2. Route UI tidak diubah.");
    const int start = screenshot % count, finish = (start + 1) % count;
    const std::string &from = cities[start], &to = cities[finish];
    Preferences::SetInt("Route_StartIndex", start);
    Preferences::SetInt("Route_FinishIndex", finish);
    Preferences::SetText("Route_StartCity", from);
    Preferences::SetText("Route_FinishCity", to);
    Preferences::SetText("Route_Path", from + "|" + to);
    Preferences::Save();
    Log::Info("[PHOTO] Route UI = " + from + " -> " + to);

    if (!jobManager) jobManager = FindOne<JobManager>(Find::All);
    if (!jobManager) return;
    Write(jobManager->nextCityText, to);
    Write(jobManager->destinationText, from + " → " + to);
    if (!jobManager->journeyRouteUI) return;
    // The stations read the route when they come.
    Object& strip = jobManager->journeyRouteUI->Owner();
    strip.Remove(*jobManager->journeyRouteUI);
    while (!strip.Children().empty())
        strip.Children().back()->DestroyNow();
    jobManager->journeyRouteUI = strip.Add<JourneyRouteUI>();
}

// ---- Vehicle ----

void PhotographyManager::SpawnRandomPlayer() {
    if (players.empty()) return Log::Warning("[PHOTO] Players belum diisi.");
    if (!spawnPoint) return Log::Warning("[PHOTO] SpawnPoint belum diisi.");
    if (currentPlayer) currentPlayer->Destroy();
    currentPlayerIndex = DrawAnother(int(players.size()), currentPlayerIndex);
    currentPlayer = Place(players[currentPlayerIndex]);
    if (!currentPlayer)
        return Log::Warning("[PHOTO] Player index " + Digits(currentPlayerIndex) + " kosong.");
    currentPlayer->SetPose(spawnPoint->Position(), spawnPoint->Rotation());
    if (prepare) prepare(*currentPlayer);
    ApplyLowSuspension();
    ApplyRandomLivery();
    Log::Info("[PHOTO] Player Random = " + currentPlayer->name);
}

void PhotographyManager::ApplyLowSuspension() {
    auto* suspension = currentPlayer->Below<VehicleSuspension>(Find::All);
    if (!suspension) return Log::Warning("[PHOTO] VehicleSuspension tidak ditemukan.");
    constexpr float Low = -0.12f;
    suspension->CamberFront = suspension->CamberRear = 0;
    suspension->OffsetFront = suspension->OffsetRear = 0;
    suspension->TravelFront = suspension->TravelRear = Low;
    suspension->ApplySuspension();
    Log::Info("[PHOTO] Low Suspension Applied");
}

void PhotographyManager::ApplyRandomLivery() {
    if (!currentPlayer) return;
    const auto* mods = currentPlayer->Below<VehicleMod>(Find::All);
    if (!mods || !mods->materialBody)
        return Log::Warning("[PHOTO] VehicleMod / materialBody tidak ditemukan.");
    const std::vector<std::string>& liveries = VehicleCatalogue::liveries;
    if (liveries.empty()) return Log::Warning("[PHOTO] Resources/Livery kosong.");
    currentLiveryIndex = DrawAnother(int(liveries.size()), currentLiveryIndex);
    const std::string& livery = liveries[currentLiveryIndex];
    mods->materialBody->Set("_BaseMap", Texture::Named(livery));
    Log::Info("[PHOTO] Livery Random = " + livery);
}

// ---- Cameras and screen ----

void PhotographyManager::SetCamera(int index) {
    if (index < 0 || index >= std::ssize(screenshotCameras) || !screenshotCameras[index]) return;
    for (const Ref<Camera>& camera : screenshotCameras) {
        if (camera) camera->SetEnabled(camera == screenshotCameras[index]);
    }
    currentCameraIndex = index;
    SetCanvasVisible(true);
    Log::Info("[PHOTO] Active Camera = " + screenshotCameras[index]->Owner().name);
}

int PhotographyManager::FindNextValidCameraIndex(int start, int direction) const {
    const int count = int(screenshotCameras.size());
    for (int step = 1; step <= count; ++step) {
        const int index = ((start + step * direction) % count + count) % count;
        if (screenshotCameras[index]) return index;
    }
    return -1;
}

void PhotographyManager::SetCanvasVisible(bool visible) {
    for (const Ref<Canvas>& canvas : uiCanvases) {
        if (canvas) canvas->SetEnabled(visible);
    }
    Log::Info(std::string("[PHOTO] Canvas = ") + (visible ? "ON" : "OFF"));
}

// ---- Pictures ----

std::string PhotographyManager::GetOutputFolder() {
    const auto folder = std::filesystem::path(Files::DataFolder()).parent_path() / "Screenshot";
    std::error_code ignored;  // writing will fail, and say so
    std::filesystem::create_directories(folder, ignored);
    return folder.string();
}

void PhotographyManager::CaptureAllStoreAssets() {
    Log::Info("[PHOTO] Capture Gameplay Screenshots START");
    Stop(capture);
    capture = Start(CaptureGameplayScreenshots());
}

Routine PhotographyManager::CaptureGameplayScreenshots() {
    if (screenshotCameras.empty()) {
        Log::Warning("[PHOTO] Screenshot Cameras kosong.");
        co_return;
    }
    SetCanvasVisible(true);
    const std::string folder = GetOutputFolder();
    for (size_t i = 0; i < std::min(screenshotCameras.size(), MostPictures); ++i) {
        const std::string number = Digits(i + 1);
        if (!screenshotCameras[i]) {
            Log::Warning("[PHOTO] Screenshot Camera " + number + " kosong.");
            continue;
        }
        ApplyScreenshotRouteUI(int(i));
        ApplyRandomLivery();
        SetCamera(int(i));
        // A slow card leaves pictures out, and the last one may still show the camera before.
        co_await NextFrame();
        const int before = Graphics::Drawn();
        co_await Until([before] { return !Graphics::Opened() || Graphics::Drawn() > before; });
        const PictureData picture = Graphics::Picture();
        if (picture.Empty()) {
            Log::Error("[PHOTO] Screen capture gagal untuk Screenshot_" + number);
            continue;
        }
        const std::vector<uint8_t> png = WritePng(picture);
        const std::string path = folder + "/Screenshot_" + number + ".png";
        std::string error;
        if (!Files::Write(path, {reinterpret_cast<const char*>(png.data()), png.size()}, &error)) {
            Log::Error("[PHOTO] " + error);
            co_return;
        }
        Log::Info("[PHOTO] Saved Exact Game View + Original UI = " + path);
        co_await NextFrame();
    }
    Log::Info("[PHOTO] GAMEPLAY_SCREENSHOT_SEQUENCE_DONE");
}
