#pragma once

#include "engine/base/Bounds.h"

#include <cstdint>
#include <span>
#include <vector>

// What covers a car, in coarse cells all over its body: dirt, foam, water and polish. Tools change
// the cells; measures say how far a wash has got. It needs no scene. All places are the car's own:
// x across, y up, z along it.
class DirtGrid {
public:
    enum class Brush { PreWash, Foam, Scrub, Rinse, Dry, Polish };
    enum class SurfaceState { DryDirty, WetDirty, FoamCovered, WetClean, DryClean };
    enum DirtType { Debu, Lumpur, Burung, Banjir };  // dust, mud, birds, a flood's silt
    enum Region { WholeHeight, UpperBody, LowerBody };

    // A stubborn one, that has to be hit by hand.
    struct Spot {
        float3 local{0}, normalLocal{1, 0, 0};
        int hp = 1, maxHp = 1;
        std::vector<int> cells;
        bool Cleaned() const { return hp <= 0; }
    };

    int cellsX = 10, cellsY = 8, cellsZ = 22;
    float dirtiness = 0.9f;  // what a car comes with; the lance alone leaves about half of it

    // From 0 to 1 in each cell; x runs fastest, then y.
    std::vector<float> dirt, foam, wet, polish;
    std::vector<float> floorD;  // no tool gets below this much dirt: a spot holds on to it
    std::vector<Spot> spots;

    // ---- The body that it covers ----
    float3 bMin{0}, bSize{0};                      // a box around it, with a margin
    float profileZMin = 0, profileZMax = 0;        // without the margin
    void Cover(const Bounds& body, float margin);  // all cells become clean, none is surface yet
    void AddSurface(float3 place);                 // a point of the outer skin
    void CloseSurface();                           // after the last one

    bool IsSurface(int cell) const { return cell >= 0 && surface[cell]; }
    int CellIndex(float3 place) const;  // -1 outside the box
    float3 CellCenterLocal(int cell) const;
    int ProfileBin(float localZ) const;
    float ProfileTopAt(float localZ) const { return profileTop[ProfileBin(localZ)]; }
    float ProfileHalfWidthAt(float localZ) const { return profileHalfWidth[ProfileBin(localZ)]; }

    // ---- A new visit. The same seed gives the same dirt. ----
    void Soil(float amount, int seed);
    void Reshape(DirtType type, int seed, int spotCount);

    // ---- Tools. Each answers how much work was done. ----
    float ApplyCell(Brush brush, int cell, float amount);
    float ApplyAt(Brush brush, float3 place, float radius, float amount);  // also below the skin
    float ApplyBand(Brush brush, float localZ, float halfThickness, float amount,
        int region = WholeHeight);  // across the car, on its skin alone
    bool HitSpot(int spot);         // whether this hit cleaned it

    // ---- Measures, over the surface ----
    float Cleanliness() const { return surfaceCount ? 1 - Average(dirt) : 0; }
    float PolishAmount() const { return Average(polish); }
    float FoamCoverage() const { return Average(foam); }
    float WetAmount() const { return Average(wet); }
    float Average(std::span<const float> channel) const;
    SurfaceState State() const;
    int SpotsCleaned() const;
    float Remaining(Brush brush, int cell) const;  // the work left there
    float StageProgress(Brush brush) const;
    int WorkCell(Brush brush) const;  // where most is left; -1 once all is done
    float dirtStart(int cell) const { return dirtiness * HeightFactor(cell); }

protected:
    bool dirty = false;  // changed since it was last shown
    // Tools leave out what lies behind the skin or before it, but a picture of the cells blends
    // neighbours. So each cell looks like the surface cell nearest to it.
    std::vector<int> looksLike;

private:
    static constexpr int ProfileBins = 48;

    int Count() const { return cellsX * cellsY * cellsZ; }
    float3 CellSize() const { return bSize / float3(cellsX, cellsY, cellsZ); }
    int Row(int cell) const { return cell / cellsX % cellsY; }
    float HeightFactor(int cell) const;
    float RelativeHeight(float3 place) const;
    void FillProfile();
    void HollowOut();
    void FindLooks();
    void AddSpot(float3 place, int hits);

    std::vector<uint8_t> surface;
    int surfaceCount = 0;
    float profileTop[ProfileBins]{}, profileHalfWidth[ProfileBins]{};
};
