#include "content/trucks/DrivenTruck.h"

#include "content/trucks/TruckMods.h"
#include "content/trucks/TruckShape.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/physics/BoxCollider.h"
#include "engine/sound/SoundSource.h"
#include "people/DrivingHands.h"
#include "people/OnSeat.h"
#include "places/Layers.h"
#include "places/light/CarWashLighting.h"
#include "places/light/MirrorsAlong.h"
#include "vehicles/driving/DialHands.h"
#include "vehicles/driving/DrivingLamps.h"
#include "vehicles/driving/GroundShade.h"
#include "vehicles/driving/RearMirrors.h"
#include "vehicles/driving/VehicleExhaust.h"
#include "vehicles/driving/VehicleInput.h"
#include "vehicles/driving/VehicleMud.h"
#include "vehicles/driving/VehicleSound.h"
#include "vehicles/driving/VehicleSuspension.h"
#include "vehicles/driving/VehicleView.h"
#include "vehicles/lamps/CarLights.h"
#include "vehicles/parts/CorvaWiper.h"
#include "vehicles/parts/VehicleCatalogue.h"
#include "vehicles/parts/VehicleKeys.h"
#include "vehicles/parts/VehicleMod.h"

#include <algorithm>

namespace {

// The look of a trailer is a part of its truck, so that it is found with it. This is what moves it.
class TrailerLook : public Component {
public:
    static constexpr int Order = RigidBody::Order + 1;  // both bodies stand where they belong

    std::vector<Ref<Object>> looks;
    void OnFrame(float) override {
        for (const Ref<Object>& look : looks)
            if (look) look->SetPose(Owner().Position(), Owner().Rotation());
    }
};

// The front axle first, and on each the left wheel.
std::vector<Ref<Object>> HubsOf(const Object& parent) {
    std::vector<Ref<Object>> hubs;
    for (Object* child : parent.Children()) {
        if (child->name.starts_with("Hub")) hubs.push_back(child);
    }
    std::ranges::sort(hubs, {}, [](const Ref<Object>& hub) {
        const float3 place = hub->LocalPosition();
        return std::pair(-place.z, place.x);
    });
    return hubs;
}

// Who sits there, where the scene has people. The player does not see him while he looks through
// his eyes.
void SeatDriver(Object& truck, const TruckShape& shape) {
    constexpr const char* Body = "Corva/Characters/BusDriverSeat";
    constexpr float3 Hips{0, -0.66f, -0.1f};  // from his eyes
    if (!HasTemplate(Body)) return;
    Object& driver = *Place(Body, {.parent = &truck});
    driver.GetOrAdd<OnSeat>().Take(truck, shape.eyes + Hips);
    driver.GetOrAdd<DrivingHands>().wheel = truck.Child("Steer");
    truck.Get<VehicleView>()->Driver = driver;
}

// Trumpets on the roof play a tune, each kind its own.
Ref<Sound> HornOf(const Object& truck, const TruckShape& shape) {
    const int trumpets = VehicleKeys::Fitted("AirHorns", truck.Get<VehicleMod>()->VehicleID);
    return Sound::Packaged(trumpets ? VehicleCatalogue::hornTunes[size_t(trumpets) - 1]
                                    : std::string(shape.voice.horn));
}

void LightRoofLamps(VehicleLamp& lamp, const TruckShape& shape) {
    const int fitted = VehicleKeys::Fitted("RoofLamps", lamp.Get<VehicleMod>()->VehicleID);
    if (!fitted) return;
    // Before the cabin, or it would shine into it.
    const float3 place{0, shape.OnRoof(0, 0.18f).y, shape.Front() + 0.1f};
    AddRoofBeam(lamp, place, Hex(RoofLampColours[fitted - 1]));
}

// What shines backwards does so from the end of the trailer, and not under it.
void LightTail(VehicleLamp& lamp, Object& trailer, float back) {
    for (const Ref<Light>& light : {lamp.rearLight, lamp.reverseLight}) {
        Object& place = light->Owner();
        place.SetParent(&trailer, Pose::KeepLocal);
        place.SetLocalPosition({0, place.LocalPosition().y, back});
    }
}

Trailer& AddTrailer(Object& truck, Vehicle& vehicle, const Semitrailer& shape) {
    constexpr float OverRoad = 0.55f;  // the wheels carry it
    Object& look = *truck.Child("Trailer");
    Object& body = truck.GetScene().Add("TrailerBody");
    body.SetActive(false);  // until it is complete
    body.SetLayer(Layers::VehicleBody);
    body.SetPose(look.Position(), look.Rotation());
    auto& hull = body.Add<BoxCollider>();
    const float top = shape.bed.floor + shape.bed.walls;
    hull.size = {2 * shape.bed.halfWidth, top - OverRoad, shape.bed.Length()};
    hull.centre = {0, (top + OverRoad) / 2, shape.bed.Middle()};
    auto& trailer = body.Add<Trailer>(TrailerFigures(), Ref<Vehicle>(vehicle), shape.pin);
    trailer.wheelLooks = HubsOf(look);
    auto& moves = body.Add<TrailerLook>();
    moves.looks.push_back(look);
    for (Object* part : truck.Child("Mods")->Children())
        if (part->tag == "Trailer") moves.looks.push_back(part);  // fitted to it
    body.SetActive(true);
    return trailer;
}

}  // namespace

DrivenTruck& DrivenTruck::Make(Object& truck) {
    const TruckShape& shape = *TruckShapeOf(truck.name);
    truck.SetActive(false);  // until it is complete
    truck.tag = "Player";
    truck.SetLayer(Layers::VehicleBody);  // where traffic looks for others
    auto& driven = truck.Add<DrivenTruck>();
    driven.vehicle = truck.Add<Vehicle>(shape.figures);
    driven.vehicle->wheelLooks = HubsOf(truck);
    truck.Add<VehicleSuspension>();
    truck.Add<VehicleView>();
    truck.Add<DialHands>();
    SeatDriver(truck, shape);
    auto& sound = truck.Add<VehicleSound>();
    sound.voice = shape.voice.engine;
    sound.tuned = shape.voice.tuned;
    sound.hasAir = shape.voice.hasAir;
    auto& exhaust = truck.Add<VehicleExhaust>();
    exhaust.rpmThreshold = 0.72f * shape.figures.mostRpm;
    if (shape.face == Face::Van) exhaust.thinEmission = 3, exhaust.thickEmission = 9;
    truck.Add<VehicleMud>();
    truck.Add<RearMirrors>();
    truck.Remove(*truck.Get<CarLights>());  // from now on its driver decides
    driven.lamp = AddDrivingLamps(truck, shape.Front(), shape.Back());
    driven.lamp->hornClip = HornOf(truck, shape);
    if (!shape.voice.hasAir) driven.lamp->brakeClip = nullptr;
    LightRoofLamps(*driven.lamp, shape);
    if (shape.trailer) LightTail(*driven.lamp, *truck.Child("Trailer"), shape.trailer->bed.back);
    for (const char* name : {"BlobShadow", "TC_FakeLamps"})
        truck.Child(name)->Add<GroundShade>().vehicle = driven.vehicle;
    // From the driver's seat one sees the whole cabin, however crowded the country is.
    truck.Get<DetailLevels>()->levels.front().leastHeight = 0;
    truck.Get<DetailLevels>()->finestCasts = true;
    truck.SetActive(true);
    if (shape.trailer) driven.trailer = AddTrailer(truck, *driven.vehicle, *shape.trailer);
    return driven;
}

std::vector<Asset> DrivenTruck::Sounds(std::string_view name) {
    const TruckShape* shape = TruckShapeOf(name.substr(name.find('/') + 1));
    return VehicleSound::Assets(shape ? *shape->voice.engine : EngineVoice::Heavy);
}

void DrivenTruck::OnFrame(float) {
    const auto* input = Get<VehicleInput>();
    Get<CorvaWiper>()->driven = !input || input->Enabled();  // whoever gets out switches them off
    for (Object* lit : {&Owner(), Owner().Child("Trailer")})
        if (lit) lit->Child("TC_FakeLamps")->SetActive(lamp->isLampOn && CarWashLighting::Night);
}

DriveCamera::View DrivenTruck::View() const {
    const TruckShape& shape = *TruckShapeOf(Owner().name);
    const float behind = shape.trailer ? shape.trailer->bed.Length() - 1 : 0;
    const float length = shape.Front() - shape.Back() + behind;
    return {.driver = shape.eyes,
        .middle = {0, shape.cab.eave * 0.75f, (shape.Front() + shape.Back()) / 2},
        .distance = 7 + length,
        .height = 2.2f + 0.2f * length,
        .tail = (shape.Front() - shape.Back()) / 2 + behind};
}

CargoRoom DrivenTruck::Room() const {
    return TruckShapeOf(Owner().name)->Room();
}

DriveCamera& DrivenTruck::AddEye(Scene& scene) {
    Object& object = scene.Add("CameraController");
    object.tag = "MainCamera";
    object.Add<Camera>().farthest = 6000;
    object.Add<SoundListener>();
    scene.Add("Mirror").Add<MirrorsAlong>().vehicle = Owner();
    auto& eye = object.Add<DriveCamera>();
    eye.vehicle = Owner();
    eye.view = View();
    Get<VehicleSound>()->eye = Get<RearMirrors>()->eye = Get<VehicleView>()->eye = eye;
    return eye;
}

void DrivenTruck::OnDestroy() {
    if (trailer) trailer->Owner().Destroy();
}
