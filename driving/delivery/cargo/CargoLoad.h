#pragma once

#include "driving/delivery/cargo/CargoBed.h"
#include "driving/delivery/cargo/CargoLayout.h"
#include "engine/physics/RigidBody.h"

#include <optional>

class Mesh;
class MeshRenderer;

// The cargo of one vehicle, as it is seen and felt. Its pieces pop up in a stack beside the vehicle
// and fly onto the bed one by one, or the other way round; meanwhile the vehicle is held still. It
// belongs on the vehicle. Whoever runs the job waits for it:
//
//   co_await load->Load(cargo, overload);
class CargoLoad : public Component {
public:
    CargoRoom room;                                     // on this vehicle
    float itemFlightTime = 0.55f, itemStagger = 0.12f;  // seconds

    Routine Load(int cargo, bool overload);
    Routine Unload();                      // leaves it where it stands
    void PutOn(int cargo, bool overload);  // at once

    bool Busy() const { return frozen; }
    int animDone = 0, animTotal = 0;  // pieces that have landed, of all

    void OnFrame(float) override;

private:
    bool PrepareItems(int cargo, bool overload);
    void SetOnBed(size_t item);
    float3 PileSlot(int slot);
    float GroundYLocal();
    void ShowCover(bool on);
    bool PullOver(MeshRenderer& canvas);
    void LeaveBehind();
    float StepDelay() const;
    Routine Pop(Ref<Object> item, float seconds);
    Routine Fly(Ref<Object> item, float3 from, float3 to, quat turn, bool sound);
    Routine GrowHeap();
    Routine PourOut();

    void Bundle();
    void Unbundle();
    void Freeze(bool on);
    void HoldStill();
    void AddMass();
    void RemoveMass();

    CargoLayout layout;
    CargoBed bed;
    Ref<Object> cargoRoot;  // at the middle of the bed's floor
    std::vector<Ref<Object>> items;
    std::optional<float> ground;  // beside the vehicle, as high as the root counts
    Ref<Mesh> builtCanvas;        // as it was bought, before a high load raised it
    Ref<Object> bundle;           // all pieces as one, since hundreds cost as many draws

    float kilograms = 0, addedMass = 0;
    struct Held {
        Ref<RigidBody> body;
        float3 moves, turns;
    };
    std::vector<Held> held;
    bool frozen = false;
};
