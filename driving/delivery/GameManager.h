#pragma once

#include "driving/delivery/StandStill.h"
#include "engine/objects/Object.h"

#include <functional>
#include <optional>

class GPSManager;

// Where a drive begins, how it pauses, and how one leaves it.
class GameManager : public Component {
public:
    // Where one sets out and arrives, in the order of the menu's cities. The children "Right" and
    // "Left" serve who goes up that list and who comes down.
    std::vector<Ref<Object>> citySpawnPoints;

    // Puts the player's vehicle of that number there, ready to drive.
    std::function<Object&(int number, float3 place, quat turn)> placeVehicle;
    Ref<Object> Player;

    // Who is to fetch something begins on a street not far from there.
    bool spawnNearPickup = true;
    float pickupSpawnTarget = 200, pickupSpawnMin = 120, pickupSpawnMax = 300;  // metres
    float leftOfMiddle = 1.8f;  // the navigation knows only the middles of the streets

    std::function<void(float metres)> seeAsFarAs;  // as the player chose in the settings

    Ref<Object> controlPanel, pausePanel;
    bool isKontrolHidden = false;

    Object* SpawnPlayerByRouteStartCity();  // none if there is one already
    Object* GetCitySpawn(int start, int finish) const;
    struct Pose {
        float3 place;
        quat turn;
    };
    std::optional<Pose> FindSpawnNearPickup(int pickup, int delivery = -1) const;

    // The buttons of the scene.
    void TombolPause();
    void TombolResume();
    void TombolGarage();   // leaves for the menu
    void TombolNextJob();  // the same, and there for the job board
    void ButtonHideControl();

    void OnStart() override;

private:
    void Rest(bool on);

    StandStill still;
    bool leaves = false;  // for the garage
};
