#pragma once

#include "tools/autopilot/Cab.h"
#include "tools/autopilot/Eyes.h"
#include "tools/autopilot/Manners.h"
#include "tools/autopilot/Overtaking.h"
#include "tools/autopilot/Recovery.h"

// Drives the player's vehicle to where the navigation leads, as a good driver would. Whenever the
// player touches the wheel or a pedal, his hands and feet win.
class DemoAutoDriver : public Component {
public:
    bool demoMode = true;            // it drives
    Ref<Vehicle> vehicleController;  // that of its own object, if nobody sets it
    bool showDebug = true;
    bool allowPlayerIntervention = true, allowOvertake = true, overtakeRev = true;

    void EnableDemo();
    void DisableDemo();
    void BuildRoute();

    void OnStart() override;
    void OnFrame(float dt) override;
    void OnLate(float dt) override;
    void OnContact(const Contact& contact) override;
    void OnDisable() override;

    // ---- What its parts know of one another ----
    bool isLHD = false;  // one keeps right
    Controls controls;   // that it asks for
    Controls applied;    // with what the player did
    bool playerSteeringActive = false, playerPedalActive = false;
    Route route;
    Eyes eyes;
    Pace pace;
    // Beside the route's line, in metres to the left. Nobody drives as straight as a rail.
    struct Lane {
        float home = 2, offset = 2, target = 2;
        float sinceDrift = 0, nextDrift = 0;
    } lane;
    Overtaking overtaking{*this};
    Recovery recovery{*this};
    Manners manners{*this};
    Cab cab{*this};

    float3 Place() const { return Owner().Position(); }
    float Kmh() const { return std::abs(vehicleController->Speed()) * 3.6f; }
    float TopKmh() const;
    float3 Aim() const;
    bool PullsTrailer() const { return pullsTrailer; }
    bool PlayerIntervenes() const;
    void Say(const std::string& text) const;

private:
    void Begin();
    void Drive(float dt);
    void DriftInLane(float dt);
    float SwingsOut() const;
    void Stop(float dt);
    bool WayIsBehind();
    bool Steer(float dt);
    void ChooseSpeed(float dt);
    void ApplyInput(float dt);
    float ReadPlayer(float dt, Controls& output, float handbrake);

    bool pullsTrailer = false;
    float sinceStart = 0;  // it waits a moment
    float sincePlayer = 999;
    Controls player;  // his hands and feet take their time as well
};
