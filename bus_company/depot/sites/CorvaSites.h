#pragma once

#include "bus_company/depot/CorvaCamera.h"
#include "bus_company/depot/sites/BusSite.h"
#include "bus_company/depot/sites/SiteDrivers.h"
#include "bus_company/sim/CorvaSim.h"
#include "engine/base/Random.h"
#include "places/traffic/CarWashTraffic.h"

// The company's places far from home: its branches, and the restaurants where its buses stop. One
// of them is shown at a time, with the buses that are there now.
class CorvaSites : public Component {
public:
    static constexpr int Order = 10;  // after the depot

    // What the scene sets.
    Ref<CarWashTraffic> road;  // goes to the place that is shown
    std::function<void(CarWashTraffic&)> bringCars = [](CarWashTraffic&) {};  // the first time
    std::function<bool()> covered = [] { return false; };  // another scene is shown over this one
    std::function<Object*(Object& parent, int look)> strangersBus;  // of another company
    // Light and country go with the player to the place he looks at; at home there is none.
    std::function<void(const BusSite* place)> bringCountry = [](const BusSite*) {};

    static inline Ref<CorvaSites> I;

    // "" is home, "rm:" stands before a rest stop; else it is a branch. What is unknown is home.
    void View(const std::string& id);
    const std::string& Current() const { return current; }
    bool Drives(const Object& bus) const { return drivers.Drives(bus); }

    // What the player reads about the place; none at home.
    std::string title, info;
    Event<> OnChanged;

    void OnCreate() override;
    void OnStart() override;
    void OnFrame(float) override;
    void OnDestroy() override;

private:
    void Leave();
    bool ShowRestStop(const std::string& id);
    bool ShowBranch(const std::string& id);
    void FillEmptyGround(CorvaBranchSite& site, const std::string& city, int capacity);
    Object* AddBus(const BusState& bus, float3 place, float yaw);
    Object* AddStranger(SeededRandom& random, float3 place, float yaw);
    void OpenRoad(const BusSite& site);
    void Refresh();
    void Tell(std::string newTitle, std::string newInfo);
    std::string BranchInfo() const;
    std::vector<const BusState*> BusesAt(const std::string& branch) const;
    CorvaCamera::Pose BusRow() const;

    CorvaSim* sim = nullptr;
    Ref<CorvaCamera> camera;
    std::string current;
    std::vector<Ref<Object>> shown;     // buses, and what fills empty ground
    std::map<int, Ref<Object>> parked;  // at the branch, by the bus's uid
    Ref<CorvaBranchSite> branch;
    SiteDrivers drivers;
    float untilNext = 0;
};
