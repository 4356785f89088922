#pragma once

#include "bus_company/depot/GateArm.h"
#include "bus_company/depot/SharedRoads.h"
#include "bus_company/depot/yard/YardTraffic.h"
#include "places/light/CarWashLighting.h"

#include <array>
#include <map>

class BusWash;

// The home depot: shows each bus of the main pool where it stands or drives, and the yard as far as
// it has been built.
class CorvaGarage3D : public Component, public DepotYard {
public:
    // What the scene sets, if it has it.
    std::array<Ref<Object>, 6> levelGroups;  // each is shown from its garage level on
    std::array<Ref<Object>, 80> bayMarks;    // on the ground, for each place
    std::array<Ref<Object>, 80> wildBays;    // what grows there until then
    Ref<Object> closedGroup;                 // shown once the company is bankrupt
    Ref<Object> futureSite;                  // where the workshop will stand
    std::vector<Ref<GateArm>> gateArms;
    Ref<CarWashLighting> lighting;
    Ref<Object> busRoot;  // parent of all buses

    static inline Ref<CorvaGarage3D> I;

    static bool MainPool(const BusState& bus);
    static Object* BuildBusModel(const BusState& bus);  // dressed as it stands in the depot
    void RefreshLiveries();  // all of them, after their owner has dressed them anew

    // ---- Boarding.cpp: for those who show people. Places of doors are in the bus's own frame ----
    // An arriving bus stands before the terminal, and keeps its door open for so many seconds.
    static inline Event<Object& /*bus*/, float3 /*door*/, int /*passengers*/, float /*seconds*/>
        OnPaxUnload;
    static inline Event<Object& /*bus*/, float3 /*door*/, int /*passengers*/, int /*busUid*/>
        OnPaxBoard;
    static inline Event<int /*busUid*/> OnPaxBoardEnd;  // it has set off, or takes nobody any more
    // A bus waits a while for them before it leaves.
    static inline std::function<bool(int busUid)> PaxStillBoarding, PaxRunnerComing;
    static inline std::function<bool(int zebra)> PedOnZebra;  // buses mind the zebra if this is set
    static float3 DoorLocal(const std::string& model, float length);  // of passengers

    // ---- Questions.cpp: where a bus is to be seen. Without a depot nowhere ----
    static Object* BusTransform(int uid);                     // its model, while it is shown
    static float LengthOf(int uid);                           // in metres
    static bool CrewAboard(int uid);                          // it drives, the door is shut
    static bool BringsPassengers(int uid);                    // on its way in, up to the terminal
    static bool InPoolArea(int uid);                          // shown, and not on its way in
    static bool IsMoving(const Object* bus);                  // and near enough to be followed
    static Object* PickMovingBus(Object* current = nullptr);  // which is kept while it moves
    // For people on foot: the zebra there, or so near; -1 if there is none.
    static int ZebraAt(float3 place, float within);
    static bool ZebraBusy(int zebra, bool onlyBodies = false);  // or a bus comes too fast to stop
    static bool InsideBus(float3 place, float within, float3& wayOut);

    static bool IsNight(double hour);
    void ReapplyLighting() { UpdateLighting(true); }

    void OnStart() override;
    void OnFrame(float dt) override;
    void OnDestroy() override;

private:
    void OpenYard();
    void OpenToPeople();
    void ShowBuses();
    Object& MakeBus(const BusState& bus);
    void ApplyLevel();
    void UpdateLighting(bool force);
    void WriteSigns();

    CorvaSim* sim = nullptr;
    std::vector<Subscription> news;
    SharedRoads roads;
    std::unique_ptr<YardTraffic> yard;
    std::vector<Ref<BusWash>> washes;
    std::map<int, Ref<Object>> models;  // by the bus's uid
    bool lastNight = false;
    int lastLevel = -1;
};
