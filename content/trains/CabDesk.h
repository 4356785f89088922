#pragma once

#include "driving/train/TrainController.h"
#include "engine/drawing/MeshRenderer.h"

#include <array>

// The levers and dials before the driver show what the train does.
class CabDesk : public Component {
public:
    Ref<Object> throttle, brake;         // levers
    std::array<Ref<Object>, 4> needles;  // speed, power, air for the brakes, engine

    void OnStart() override { train = Owner().Above<TrainController>(); }
    void OnFrame(float dt) override;

private:
    Ref<TrainController> train;
    std::array<float, 4> shown{};
};

// A lever of a cab, standing there. Whoever sees the cab from near by sees it, too.
Ref<Object> AddCabLever(Object& parent, float3 place, std::vector<Ref<MeshRenderer>>& parts);
Ref<Object> AddCabNeedle(Object& parent, float3 dial, std::vector<Ref<MeshRenderer>>& parts);
MeshData MakeCabNeedle();
MeshData MakeCabLever();

// A dial lying there, with so much from one figure to the next.
class Shape;
void AddCabDial(Shape& shape, int step);

// ---- The desk of a diesel, in the middle of whose top that place is. It leans to the driver. ----
void AddDesk(Shape& shape, float3 top);
void AddDriversSeat(Shape& shape, float3 floor);
std::vector<Ref<MeshRenderer>> AddCabDesk(Object& model, float3 top);  // its levers and dials work

// ---- What hangs over the driver, seen from inside along z ----
void AddCabFrame(Shape& shape, float2 size);  // of rubber, round a window whose middle is here
void AddCabFan(Shape& shape, float3 top);     // on its stalk, as no other air moves in a cab
void AddSunVisor(Shape& shape, float3 hinge);
