#pragma once

#include "engine/base/Math.h"

#include <array>
#include <vector>

// The home depot's yard as numbers: where buses stand, and the ways between. In world metres, with
// x to the east and z to the north. Its scene is built to fit them.
struct DepotYard {
    static constexpr float Ground = 0.02f;                    // the height of all ways
    static constexpr float EntryLaneX = -30, ExitLaneX = 34;  // in from the road and out to it
    static constexpr float RoadZ = -63.5f;  // the lane that buses come and go on, towards the east
    static constexpr float AisleZ = 16.4f;  // between the rows
    static constexpr float BackGateX = 34.5f, BackWallZ = 36.2f;
    static constexpr float BackRoadZ = 47.9f;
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

    static float3 BayPos(int bay, float busLength = 13.5f);  // the bus's middle, in the workshop
    static bool InYard(float3 place);
};
