#pragma once

#include "driving/offers/CargoKinds.h"
#include "engine/base/Event.h"
#include "vehicles/shops/BuyPopup.h"
#include "vehicles/shops/CameraMenu.h"

// Which vehicle is on show and which panel is open. The player pages through the vehicles, buys
// them with coins, chooses one, changes it in the garage, and drives off with a job or without.
class MenuManager : public Component {
public:
    enum class Panel { Home, Garage, Stations, Scene, Character };

    // What the scene sets. Saves count the vehicles, so new ones come at the end; the yard shows
    // them by price, the trucks first.
    struct Vehicle {
        std::string thing;  // its template
        const char* name;
        int price;
        bool byRail = false;
        float pays = 1;  // times the fee of the first of its kind
        CargoRoom room = {};
        // What it can do. 0 is not told.
        float load = 0;                      // tonnes
        float horsepower = 0, topSpeed = 0;  // km/h
        float length = 0;                    // metres, with its trailer
    };
    std::vector<Vehicle> vehicles;
    Ref<Object> SpawnPoint;
    Ref<CameraMenu> cameraMenu;
    bool setupAds = false;  // what adverts unlock is free

    int VehicleID = 0;   // on show; the chosen one lies in the preferences
    Ref<Object> Player;  // that vehicle
    const Vehicle& OnShow() const { return vehicles[VehicleID]; }
    float Length() const { return size.z; }
    void PutOnShow(Object& thing);        // in the middle of the place, and before the camera
    bool HasVehicleAccess(int id) const;  // it is the player's
    Panel Open() const { return panel; }
    Event<> OnVehicle;  // another one is on show, or it has a new owner
    Event<> OnPanel;

    int PlaceInYard() const;  // of the one on show, from 0
    bool HasPrev() const { return PlaceInYard() > 0; }
    bool HasNext() const { return PlaceInYard() + 1 < std::ssize(vehicles); }
    void PrevCar();
    void NextCar();
    Purchase Wanted();  // the one on show; buying does not choose it
    void SelectCar();

    static constexpr float FromTheFront = 180, FromTheCorner = 150, FromTheSide = 127,
                           FromBehind = 20;
    void LookFrom(float heading, float nearer = 1);  // at the vehicle

    void TombolHome();
    void TombolGarage();
    void TombolStations();
    void TombolScene();
    void TombolCharacter();

    void OnCreate() override;
    void OnStart() override;

private:
    static constexpr const char* Chosen = "VehicleID";

    std::vector<int> Yard() const;  // all vehicles, as they are shown
    void Step(int by);
    void ShowVehicle();
    void FrameVehicle();
    void Show(Panel next, const char* screen);
    static void UnlockVehicleLocal(int id);

    Panel panel = Panel::Home;
    float3 size{0};  // of the vehicle
};
