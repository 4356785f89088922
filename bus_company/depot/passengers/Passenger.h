#pragma once

#include "bus_company/depot/passengers/Pedestrian.h"
#include "engine/sequences/Waits.h"

// Somebody who comes to the depot for a bus, or with one. CorvaPassengerLife has a few of them and
// lends them out: Passenger::All() are those who are in the scene.
class Passenger : public Listed<Passenger> {
public:
    static constexpr float WalkSpeed = Pedestrian::WalkSpeed, RunSpeed = Pedestrian::RunSpeed;

    int busUid = -1;    // whose queue they stand in
    bool late = false;  // for it, and waves
    bool climbs = false;
    bool goesHome = false;

    void Appear(float3 place, float3 facing);
    void Leave();  // the scene
    void GoTo(std::vector<float3> way, float speed = WalkSpeed, std::string_view gait = "Walk");
    void MoveEnd(float3 place) { Get<Walker>()->MoveEnd(place); }  // of their way
    void Rest();  // as people do who wait, at the end of their way
    bool Stands() const { return !climbs && Get<Walker>()->Arrived(); }

    // ---- What they do, one thing after the other. Do ends whatever they did before. ----
    void Do(Routine what);
    Routine Walk(std::vector<float3> way, float speed = WalkSpeed);
    Routine ClimbIn(Ref<Object> bus, bool hurries);
    Routine StepDown(Ref<Object> bus);
    Routine SitFor(float seconds, float3 facing);
    Routine WalkOff(std::vector<float3> way, float speed = WalkSpeed);  // and out of the scene

    void OnFrame(float dt) override;

private:
    void SetClimbing(bool on);
};
