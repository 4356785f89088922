#pragma once

#include "bus_company/bodywork/CarWashLighting.h"
#include "bus_company/sim/CorvaSim.h"

#include <array>
#include <map>

// The home depot: shows each bus of the main pool where it stands, and the yard as far as it has
// been built.
//
// The yard counts in world metres, with x to the east and z to the north. Its scene is built to fit
// the numbers here.
class CorvaGarage3D : public Component {
public:
    // ---- The yard ----
    float laneEntryX = -30, laneExitX = 34;  // in from the road and out to it
    float roadZ = -63.5f;                    // the lane that buses come and go on, towards the east
    float aisleZ = 16.4f;                    // between the rows
    float gate2X = 34.5f, gate2WallZ = 36.2f;  // the back gate
    float backRoadZ = 47.9f;
    static constexpr float YardFrontZ = -57.5f;
    static constexpr float LoopZ = -8;         // westwards, for those who arrive
    static constexpr float AnnexLaneX = -228;  // from there up to the aisle
    static constexpr float Lane2Z = -16.4f;    // beside the loop road, for every other one
    static constexpr float LaneSplitX0 = -42, LaneSplitX1 = -55, MergeX0 = -128, MergeX1 = -142;
    static constexpr float FuelX = -106;
    static constexpr std::array BayX{-213.6f, -209.2f, -204.8f, -200.4f, -196.0f, -191.6f, -187.2f,
        -182.8f, -178.4f, -174.0f};  // of the workshop
    static constexpr float BayBackZ = 34;
    struct Zebra {
        float x, z, width, depth;  // from its south-western corner
    };
    static constexpr std::array Zebras{Zebra{-32.6f, -18, 6, 3}};

    // ---- Slots.cpp: where buses stand ----
    // The company numbers its buses' slots as they fill up, the yard its parking places (p) as they
    // lie. Row A looks north, row B south, both into the aisle.
    static constexpr int Places = 82;
    static constexpr int PeronBays = 10;  // the first places are those where passengers board
    static int Phys(int slot);
    static int PhysOwner(int p);  // the slot at that place; -1 if it has none
    static float3 PhysSlotPos(int p);
    static bool PhysRowA(int p);
    static bool PhysIsAnnex(int p) { return p >= 20; }
    static float3 SlotPos(int slot) { return PhysSlotPos(Phys(slot)); }
    static bool RowA(int slot) { return PhysRowA(Phys(slot)); }
    static bool IsAnnex(int slot) { return PhysIsAnnex(Phys(slot)); }
    static bool IsPeronSlot(int slot) { return Phys(slot) < PeronBays; }
    static quat SlotRot(int slot) { return Euler(0, RowA(slot) ? 0 : 180); }
    static float3 SlotFwd(int slot) { return {0, 0, RowA(slot) ? 1 : -1}; }

    // ---- Phase.cpp: ways through the yard ----
    // One leg of a way, as points that lie close together in its bends.
    struct Phase {
        std::vector<float3> p;
        std::vector<float> cum;  // how far each point lies from the first one, along the way
        bool reverse = false;
        float s = 0;     // how far the bus has come; negative while it is short of the first point
        float vmax = 8;  // m/s

        float Length() const { return cum.empty() ? 0 : cum.back(); }
        // Goes straight on before the first and after the last point.
        float3 At(float distance) const;
        // By how many degrees the way bends between here and so many metres ahead.
        float Turn(float distance, float ahead) const;
        // How far along the way it crosses that x on the row at that z; -1 if it never does.
        float PathSX(float z, float x) const;
    };
    // Rounds each corner off, from `radius` metres before it, or less where corners stand close.
    static Phase MakePhase(
        const std::vector<float3>& corners, float radius, bool reverse, float vmax);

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
    static float3 BayPos(int bay, const Mover* m = nullptr);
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
