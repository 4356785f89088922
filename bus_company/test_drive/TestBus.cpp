#include "bus_company/test_drive/TestBus.h"

#include "bus_company/bodywork/CorvaSeinSeq.h"
#include "bus_company/bodywork/RouteBoard.h"
#include "bus_company/depot/BusDriver.h"
#include "bus_company/depot/CorvaCabinLight.h"
#include "bus_company/depot/CorvaGarage3D.h"
#include "bus_company/test_drive/RideHeight.h"
#include "bus_company/test_drive/TestBusLamps.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/physics/BoxCollider.h"
#include "places/light/CarWashLighting.h"
#include "vehicles/driving/DialHands.h"
#include "vehicles/driving/Figures.h"
#include "vehicles/driving/GroundShade.h"
#include "vehicles/driving/RearMirrors.h"
#include "vehicles/driving/VehicleExhaust.h"
#include "vehicles/driving/VehicleInput.h"
#include "vehicles/driving/VehicleLamp.h"
#include "vehicles/driving/VehicleMud.h"
#include "vehicles/driving/VehicleSound.h"
#include "vehicles/parts/CorvaWiper.h"

#include <algorithm>

namespace {

std::string_view KindOf(std::string_view model) {
    constexpr std::pair<std::string_view, std::string_view> Kinds[] = {{"micro", "Microbus"},
        {"medium", "Medium bus"}, {"zt1", "Medium bus"}, {"dd", "Double-decker"},
        {"zt5dd", "Double-decker"}};
    const auto kind = std::ranges::find(
        Kinds, model, &std::pair<std::string_view, std::string_view>::first);
    return kind == std::end(Kinds) ? "Coach" : kind->second;
}

// The front axle first, and on each the left wheel.
std::vector<Ref<Object>> WheelsOf(Object& bus) {
    std::vector<Ref<Object>> wheels;
    for (const char* name : {"WheelFL", "WheelFR", "WheelRL", "WheelRR"}) {
        for (MeshRenderer* part : bus.AllBelow<MeshRenderer>(Find::All)) {
            if (part->Owner().name == name) wheels.push_back(part->Owner());
        }
    }
    std::ranges::stable_sort(wheels, {}, [&](const Ref<Object>& wheel) {
        const float3 place = bus.ToLocal(wheel->Position());
        return std::pair(-std::round(place.z * 10), place.x);
    });
    return wheels;
}

VehicleFigures FiguresFor(
    Object& bus, std::string_view model, const std::vector<Ref<Object>>& wheels) {
    VehicleFigures figures = FiguresOf(KindOf(model));
    figures.axles.clear();
    for (size_t i = 0; i + 1 < wheels.size(); i += 2) {
        const float along = bus.ToLocal(wheels[i]->Position()).z;
        figures.axles.push_back({.place = along, .driven = i == 2, .steered = i == 0});
    }
    return figures;
}

// However crowded the country is: from the driver's seat one sees the whole cabin.
void KeepAllDetails(Object& bus) {
    for (DetailLevels* each : bus.AllBelow<DetailLevels>(Find::All)) {
        const auto& finest = each->levels.front().renderers;
        for (const DetailLevels::Level& level : each->levels) {
            for (const Ref<MeshRenderer>& part : level.renderers)
                part->SetVisible(std::ranges::count(finest, part) > 0);
        }
        each->levels.resize(1);
        each->levels.front().leastHeight = 0;
    }
}

// With dials, and all that only he sees who sits behind them.
void FitCockpit(Object& bus) {
    Object *cockpit = bus.Below("Cockpit"), *plain = bus.Below("Dashboard");
    if (!cockpit || !plain) return;
    cockpit->SetActive(true);
    plain->SetActive(false);
    bus.Add<DialHands>();
}

}  // namespace

TestBus* TestBus::Place(
    const CorvaSim& sim, const BusState& unit, Object& parent, const Object& start) {
    Object* model = CorvaGarage3D::BuildBusModel(unit);
    if (!model) return nullptr;
    model->SetParent(&parent);
    model->name = "TD_Bus";
    model->tag = "Player";
    model->SetActive(false);  // until it is complete
    model->SetPose(start.Position(), start.Rotation());
    if (auto* hull = model->Get<BoxCollider>()) {
        hull->size.y -= HullHeight;
        hull->centre.y += HullHeight / 2;
    }
    KeepAllDetails(*model);
    auto& bus = model->Add<TestBus>();
    const auto wheels = WheelsOf(*model);
    bus.vehicle = model->Add<Vehicle>(FiguresFor(*model, sim.Spec(unit).id, wheels));
    bus.vehicle->wheelLooks = wheels;
    bus.input = model->Add<VehicleInput>();
    bus.lamp = FitLamps(*model, sim, unit);
    FitCockpit(*model);
    model->Add<VehicleSound>();
    model->Add<VehicleExhaust>();
    model->Add<VehicleMud>();
    model->Add<RearMirrors>();
    if (auto* board = model->Get<RouteBoard>()) board->Show(unit);
    if (Object* plate = model->Child("Plate")) plate->Destroy();  // nobody has to find it here
    for (const char* name : {"BlobShadow", "TC_FakeLamps"}) {
        if (Object* onGround = model->Child(name))
            onGround->Add<GroundShade>().vehicle = bus.vehicle;
    }
    model->SetActive(true);
    SetRideHeight(*bus.vehicle, sim.BusVid(unit));
    return &bus;
}

void TestBus::OnFrame(float) {
    ShowDriver();
    ShowSignals();
    if (auto* wiper = Get<CorvaWiper>()) wiper->driven = driven;
    // Lit windows are for those outside: in the light he would not see the road.
    if (auto* cabin = Get<CorvaCabinLight>()) cabin->Show(fromCabin);
    // Nor would he, where the board with the route stands behind the glass.
    if (Object* board = Owner().Child("RouteBoardFront")) board->SetActive(!fromCabin);
}

// He is that of the depot, who knows buses as movers. Without a way to go he is not there.
void TestBus::ShowDriver() {
    auto* driver = Get<BusDriver>();
    if (!driver) return;
    Mover mover;
    mover.steering = vehicle->SteerAngle();
    if (driven) mover.legs.emplace_back();
    driver->inHisEyes = fromCabin;
    driver->Show(mover);
}

// Its blinkers run through their segments as they do in the depot, and its lamps light the ground
// close to it.
void TestBus::ShowSignals() {
    if (Object* pools = Owner().Child("TC_FakeLamps"))
        pools->SetActive(lamp->isLampOn && CarWashLighting::Night);
    using enum CorvaSeinSeq::Side;
    auto* segments = Get<CorvaSeinSeq>();
    if (!segments) return;
    const auto side = lamp->isHazard ? Both : lamp->isKiri ? Left : lamp->isKanan ? Right : None;
    segments->Show(side, lamp->BlinkShare(), lamp->BlinksNow());
}
