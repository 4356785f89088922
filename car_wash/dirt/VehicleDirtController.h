#pragma once

#include "car_wash/dirt/DirtGrid.h"
#include "engine/drawing/MeshRenderer.h"

// Makes a car washable. It stands on the object whose space is the car's own, and shows its grid on
// all paint and glass below.
//
//   auto& dirt = car.Add<VehicleDirtController>();
//   dirt.Setup();  // once the model is in place, and again when it changes
//   dirt.ApplyDirtType(VehicleDirtController::Lumpur, seed, 3);
//   dirt.Apply(VehicleDirtController::Brush::Foam, hit, 0.55f, 0.7f * dt);
class VehicleDirtController : public Component, public DirtGrid {
public:
    float boundsPadding = 0.12f;
    float uploadRate = 15;  // times a second, at most
    std::string paintShader = "washable_paint", glassShader = "washable_glass";
    Ref<Texture> dirtTex;  // how mud, foam and drops are shaped; the usual one if none is set
    Colour dirtTint{0.5f, 0.45f, 0.38f, 1};

    static Asset Splashes();  // that usual one, for a scene's table
    void Setup();
    bool Ready() const { return ready; }

    void ResetDirt(float amount, int seed);
    void ApplyDirtType(int type, int seed, int spotCount);
    void PlayShine();  // a gleam that runs along the car

    // As in the grid, but at a place of the world, and nothing before Setup.
    float Apply(Brush brush, float3 worldPoint, float radius, float amount);
    float ApplyBand(
        Brush brush, float localZ, float halfThickness, float amount, int region = WholeHeight);

    // Where most is left of that work. False once all is done.
    bool FindWorkCell(Brush brush, float3& world, float& remaining) const;
    float3 CellCenterWorld(int cell) const { return Owner().ToWorld(CellCenterLocal(cell)); }
    float3 SpotWorld(int spot) const;  // a little before it, for a marker
    float3 BoundsMinLocal() const { return bMin; }
    float3 BoundsSizeLocal() const { return bSize; }

    void OnLate(float dt) override;
    void OnDestroy() override;

private:
    std::vector<MeshRenderer*> Renderers() const;
    mat4 ToCar(const Object& part) const;
    void MarkSurface();
    void SwapMaterials();
    Ref<Material> Washable(const Material& material);
    template <class Value> void Set(std::string_view property, Value value);
    void Upload();

    std::vector<Ref<Material>> washed;  // the car's own paint and glass
    Ref<Texture> stateTex;
    bool ready = false;
    float sinceUpload = 0;
    float shine = -1;   // how far the gleam has got; below 0 there is none
    bool runs = false;  // something on it is wet
    float flow = 0;     // how far that has run down, in metres
};
