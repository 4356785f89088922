#pragma once

#include "bus_company/bodywork/CarWashLighting.h"
#include "bus_company/depot/DepotYard.h"
#include "bus_company/sim/CorvaSim.h"

#include <array>
#include <map>

// The home depot: shows each bus of the main pool where it stands, and the yard as far as it has
// been built.
//
// The yard counts in world metres, with x to the east and z to the north. Its scene is built to fit
// the numbers here.
class CorvaGarage3D : public Component, public DepotYard {
public:
    // ---- The yard ----
    float laneEntryX = -30, laneExitX = 34;  // in from the road and out to it
    float roadZ = -63.5f;                    // the lane that buses come and go on, towards the east
    float aisleZ = 16.4f;                    // between the rows
    float gate2X = 34.5f, gate2WallZ = 36.2f;  // the back gate
    float backRoadZ = 47.9f;
    // One bus, and what it is doing in the yard.
    struct Mover {
        std::shared_ptr<BusState> bus;
        Ref<Object> t;
        std::vector<Phase> phases;  // the way still to drive; empty while it stands
        float len = 12;
        int inBay = -1;  // of the workshop
    };
    // Where its way in leaves the aisle: all places stand square to it.
    static float EntryXFor(const Mover&, float3 place) { return place.x; }
    float3 ExitPt(const Mover& m, bool rowA, float3 place) const;  // where its way out joins it
    bool InYard(float3 place) const;

    // ---- CorvaGarage3D.cpp: what the scene sets, if it has it ----
    std::array<Ref<Object>, 6> levelGroups;  // each is shown from its garage level on
    std::array<Ref<Object>, 80> bayMarks;    // on the ground, for each place
    Ref<Object> closedGroup;                 // shown once the company is bankrupt
    Ref<Object> futureSite;                  // where the workshop will stand
    Ref<CarWashLighting> lighting;
    Ref<Object> busRoot;  // parent of all buses

    static inline Ref<CorvaGarage3D> I;

    static bool MainPool(const BusState& bus);
    static Object* BuildBusModel(const BusState& bus);  // dressed as it stands in the depot
    void ReapplyLighting() { UpdateLighting(true); }

    void OnStart() override;
    void OnFrame(float) override { UpdateLighting(false); }
    void OnDestroy() override;

private:
    void Spawn(const BusState& bus);
    void Sync(const BusState& bus);
    void Remove(const BusState& bus);
    Object& MakeBus(const BusState& bus);
    void ApplyLevel();
    void UpdateLighting(bool force);
    void WriteSigns();

    CorvaSim* sim = nullptr;
    std::vector<Subscription> news;
    std::map<int, Mover> movers;  // by the bus's uid
    bool lastNight = false;
    int lastLevel = -1;
};
