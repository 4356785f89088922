#include "driving/on_foot/CharacterManager.h"

#include "app/sound/SoundManager.h"
#include "driving/menu/outfits/CharacterMenu.h"
#include "driving/menu/outfits/Wardrobe.h"
#include "driving/on_foot/Climbing.h"
#include "driving/on_foot/DanceMusic.h"
#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/device/Input.h"
#include "engine/physics/BoxCollider.h"
#include "people/DrivingHands.h"
#include "people/FeetOnGround.h"
#include "places/Layers.h"
#include "vehicles/driving/VehicleInput.h"
#include "vehicles/driving/VehicleView.h"
#include "vehicles/driving/controls/GameInput.h"
#include "vehicles/parts/CabDoor.h"

namespace {

constexpr float3 Up{0, 1, 0}, Level{1, 0, 1};

// The others are danced on the spot.
constexpr std::string_view TravelDances[] = {
    "Dance 2", "Dance 3", "Dance 11", "Dance 12", "Dance 13"};

void Show(const Ref<Object>& object, bool on) {
    if (object && object->Active() != on) object->SetActive(on);
}

}  // namespace

void CharacterIKRelay::OnPose() {
    if (owner) owner->ApplyIK(*Get<Animator>());
}

void CharacterManager::OnCreate() {
    Instance = this;
}

void CharacterManager::OnDestroy() {
    if (Instance == this) Instance = nullptr;
}

// ---- Who drives, and what ----

void CharacterManager::OnStart() {
    Start(StartUp());
}

Routine CharacterManager::StartUp() {
    constexpr float Patience = 5;  // seconds
    for (const Ref<Object>& each : {characterControls, exitButton, enterButton, dancePanel})
        Show(each, false);
    Object* found = FindVehicle();
    for (float waited = 0; !found && waited < Patience; waited += Clock::FrameTime()) {
        co_await NextFrame();
        found = FindVehicle();
    }
    if (!found) {
        Log::Warning("[CharacterManager] Mobil player tidak ditemukan.");
        co_return;
    }
    if (!BuildCharacter()) co_return;
    TakeVehicle(*found);
    Seat();
}

Object* CharacterManager::FindVehicle() const {
    for (Object* each : FindTagged("Player"))
        if (each->Get<Vehicle>()) return each;
    return nullptr;
}

bool CharacterManager::BuildCharacter() {
    const int chosen = CharacterMenu::Chosen();
    if (chosen < 0) {
        Log::Warning("[CharacterManager] Resources/Character kosong.");
        return false;
    }
    root = GetScene().Add("PlayerCharacter");
    auto& voice = root->Add<SoundSource>();
    voice.inSpace = 1;
    voice.volume = 0.55f;
    voice.nearest = 1;
    voice.farthest = 15;
    voice.fall = SoundSource::Fall::Linear;
    // So others see him, and drivers stop.
    auto& solid = root->Add<BoxCollider>();
    solid.size = {0.5f, 1.7f, 0.5f};
    solid.centre.y = 0.9f;
    solid.SetEnabled(false);
    root->SetLayer(Layers::Player);
    motor = root->Add<CharacterMotor>();
    motor->SetEnabled(false);
    motor->body.among.without = root.Get();
    motor->footsteps = footsteps;
    motor->joystick = joystick;

    Object& model = *Place(CharacterMenu::LoadCharacters()[chosen], {.parent = root.Get()});
    CharacterMenu::FitHeight(model);
    if (auto* waits = model.Get<DisableAnimator>()) model.Remove(*waits);
    Wardrobe::Apply(&model);
    animator = model.Below<Animator>(Find::All);
    animator->SetEnabled(true);
    animator->always = true;
    model.Add<CharacterIKRelay>().owner = this;
    model.Add<DrivingHands>();
    model.Add<FeetOnGround>().SetEnabled(false);
    climbing = model.Add<Climbing>();
    climbing->hurries = [this] {
        return IsDriving ? GameInput::accelAmount > 0 : motor->Speed() > 0.3f;
    };
    motor->animator = animator;
    auto& music = root->Add("Music").Add<DanceMusic>();
    music.dancer = animator;
    music.tune = danceTune;
    return true;
}

void CharacterManager::TakeVehicle(Object& found) {
    vehicle = found;
    auto* view = found.Get<VehicleView>();
    if (view && view->Driver) view->Driver->Destroy();  // whoever kept the seat warm
    steer = view && view->steeringWheel ? view->steeringWheel : Ref<Object>(found.Below("Steer"));
    Object* door = found.Below("PersonPoint");
    exitPoint = door ? door : found.Below("DoorSensor");
    if (auto* cab = found.Below<CabDoor>()) cab->slam = doorSlam;
    driverPosition = found.Below("DriverPosition");
    if (const Object* pedals = found.Below("Pedals"); pedals && driverPosition)
        footOffset = driverPosition->ToLocal(pedals->Position()) + float3(footOffset.x, 0, 0);
    if (driverPosition) return;
    driverPosition = found.Add("DriverPosition");
    driverPosition->SetPose(
        steer ? steer->Position() - found.Forward() * 0.55f : found.Position() + found.Up() * 1.1f,
        found.Rotation());
}

void CharacterManager::Seat() {
    IsDriving = true;
    root->tag = "Untagged";
    root->Get<BoxCollider>()->SetEnabled(false);
    motor->SetEnabled(false);
    animator->Get<FeetOnGround>()->SetEnabled(false);
    root->SetParent(driverPosition.Get(), Pose::KeepLocal);
    root->SetLocalPosition(hipOffset + float3(0, -0.9f, 0));
    root->SetLocalRotation(quat(1, 0, 0, 0));
    root->SetLocalScale(float3(1));
    root->SetActive(true);
    animator->speed = 1;
    animator->Set("Speed", 0);
    animator->Set("Drive", 1);
    animator->Play("Drive");
    animator->Evaluate();
    if (auto* view = vehicle->Get<VehicleView>()) view->Driver = root;
}

// ---- Out and in ----

float CharacterManager::SpeedKmh() const {
    return glm::length(vehicle->Get<Vehicle>()->Body().Velocity()) * 3.6f;
}

float3 CharacterManager::DoorPlace() const {
    return exitPoint ? exitPoint->Position() : driverPosition->Position();
}

// On the level: cabs are high.
bool CharacterManager::NearDoor() const {
    const auto near = [&](float3 place) {
        return glm::length((place - root->Position()) * Level) < enterDistance;
    };
    return near(DoorPlace()) || near(driverPosition->Position());
}

// Never the roof of a car that waits beside the door.
float3 CharacterManager::GroundPoint(float3 place) const {
    constexpr float From = 2, Length = 6, Above = 0.05f;
    constexpr uint32_t Ground = ~MaskOf(
        Layers::Traffic, Layers::VehicleBody, Layers::Player, Layers::WithoutRays);
    if (const auto hit = Physics::Ray(
            place + Up * From, -Up, Length, {.layers = Ground, .triggers = false}))
        return hit->point + Up * Above;
    return {place.x, vehicle->Position().y, place.z};
}

bool CharacterManager::Upright() const {
    return vehicle->Up().y > 0.7f;
}

// Beside his door. Where a wall or a car stands close to it, he climbs over to the other one, and
// out of a truck that lies on its side he comes over the roof.
float3 CharacterManager::ExitPlace() const {
    constexpr float Chest = 1.2f, Slim = 0.22f, FromRoof = 0.6f;
    if (const auto* hull = vehicle->Get<BoxCollider>(); hull && !Upright()) {
        const float z = vehicle->ToLocal(driverPosition->Position()).z;
        return vehicle->ToWorld({0, hull->centre.y + hull->size.y / 2 + FromRoof, z});
    }
    const float3 door = exitPoint ? exitPoint->Position()
                                  : driverPosition->Position() + vehicle->Right() * 1.7f;
    const float3 place = vehicle->ToLocal(door), other = vehicle->ToWorld(place * float3(-1, 1, 1));
    const auto free = [&](float3 to) {
        const float3 chest = to + Up * Chest,
                     from = vehicle->ToWorld(place * float3(0, 1, 1)) + Up * Chest;
        return !Physics::Sweep(Physics::Sphere{from, Slim}, Unit(chest - from),
            glm::distance(from, chest), {.triggers = false, .without = vehicle.Get()});
    };
    return free(door) || !free(other) ? door : other;
}

void CharacterManager::PutAt(float3 place) {
    root->SetPosition(GroundPoint(place));
    motor->ResetMotion();
}

void CharacterManager::TombolTurun() {
    if (!IsDriving || !root || climbing->Busy() || SpeedKmh() > maxExitSpeedKmh) return;
    SoundManager::playClick();
    vehicle->Get<VehicleInput>()->SetEnabled(false);  // and so it stands braked
    GameInput::accelAmount = GameInput::brakeAmount = 0;
    if (auto* view = vehicle->Get<VehicleView>()) view->Driver = nullptr;

    IsDriving = false;
    const float3 seat = animator->Owner().Position();
    const float3 ahead = Unit(vehicle->Forward() * Level), right = Unit(vehicle->Right() * Level);
    root->SetParent(nullptr);
    root->SetScale(float3(1));
    root->SetActive(true);
    const float3 door = ExitPlace();
    PutAt(door);
    root->SetRotation(LookAlong(ahead + 0.3f * right));
    root->tag = "Player";
    root->Get<BoxCollider>()->SetEnabled(true);
    motor->SetEnabled(true);
    const bool onRight = glm::dot(door - vehicle->Position(), right) >= 0;
    if (onRight && Upright()) climbing->Down(*vehicle, seat, vehicle->Rotation());

    if (cameraController) {
        drivingMode = cameraController->mode;
        cameraController->mode = drivingMode == DriveCamera::Mode::Driver
                                     ? DriveCamera::Mode::Follow
                                     : drivingMode;
        cameraController->SetEnabled(false);
    }
    if (characterCamera) {
        characterCamera->target = root;
        characterCamera->body = animator->Owner();
        characterCamera->SetEnabled(true);
        characterCamera->SnapDirection(ahead - 0.9f * (onRight ? right : -right));
        motor->cameraTransform = characterCamera->Owner();
    }
    SetFollowTarget(*root);
    SwitchInterface(false);
}

void CharacterManager::TombolNaik() {
    if (IsDriving || !root || !vehicle || climbing->Busy() || !NearDoor()) return;
    SoundManager::playClick();
    const float3 ground = animator->Owner().Position();
    const quat turn = animator->Owner().Rotation();
    Seat();
    if (Upright()) climbing->Up(*vehicle, ground, turn);
    vehicle->Get<VehicleInput>()->SetEnabled(true);
    if (characterCamera) characterCamera->SetEnabled(false);
    if (cameraController) {
        cameraController->vehicle = vehicle;
        cameraController->mode = drivingMode;
        cameraController->SetEnabled(true);
    }
    SetFollowTarget(*vehicle);
    SwitchInterface(true);
}

void CharacterManager::SetFollowTarget(Object& followed) {
    if (follow) follow(followed);
}

void CharacterManager::SwitchInterface(bool driving) {
    Show(vehicleControls, driving);
    Show(characterControls, !driving);
    for (const Ref<Object>& each : {exitButton, enterButton, dancePanel})
        Show(each, false);
}

void CharacterManager::OnFrame(float dt) {
    constexpr float Fallen = 50;
    if (!root || !vehicle || dt <= 0) return;  // nobody gets out while the game rests
    if (Input::Down(Key::F)) return IsDriving ? TombolTurun() : TombolNaik();
    const bool sits = IsDriving && !climbing->Busy();
    motor->busy = climbing->Busy();
    motor->facesView = characterCamera && characterCamera->Now() == CharacterCamera::View::Eyes;
    if (!climbing->Busy() && animator->Get("Drive") != float(sits)) animator->Set("Drive", sits);
    animator->Get<DrivingHands>()->wheel = sits ? steer : Ref<Object>();
    if (IsDriving) return Show(exitButton, sits && SpeedKmh() <= maxExitSpeedKmh);
    Show(enterButton, !climbing->Busy() && NearDoor());
    const std::string_view state = animator->State();
    animator->Get<FeetOnGround>()->SetEnabled(
        !climbing->Busy() && (state == "Locomotion" || state == "Walk" || state == "Run"));
    if (root->Position().y < vehicle->Position().y - Fallen) PutAt(DoorPlace());
    ApplyRootMotion(*animator);
}

// ---- What he does on foot ----

void CharacterManager::TombolLompat() {
    if (!IsDriving && motor) CharacterMotor::JumpButton = true;
}

void CharacterManager::TombolDancePanel() {
    if (IsDriving || !dancePanel) return;
    SoundManager::playClick();
    dancePanel->SetActive(!dancePanel->Active());
}

void CharacterManager::TombolDance(int nomor) {
    if (IsDriving || !animator || nomor < 1 || nomor > int(DanceNames.size())) return;
    if (climbing->Busy() || !motor->Grounded()) return;
    SoundManager::playClick();
    motor->ResetMotion();  // or who has just run would run on
    animator->Set("Speed", 0);
    animator->CrossFade("Dance " + Digits(nomor), 0.2f);
    Show(dancePanel, false);
}

// His hips lie on the seat whatever his proportions are, and his feet on the pedals. The hands know
// the wheel by themselves.
void CharacterManager::ApplyIK(Animator& of) {
    if (!IsDriving || climbing->Busy()) return;
    const float3 hips(of.Place(Bone::Hips)[3]);
    root->SetPosition(root->Position() + driverPosition->ToWorld(hipOffset) - hips);
    for (Side side : LeftAndRight)
        of.PutFoot(side, driverPosition->ToWorld(footOffset * float3(Outwards(side), 1, 1)));
}

void CharacterManager::ApplyRootMotion(Animator& of) {
    if (IsDriving || !motor->Enabled()) return;
    if (std::ranges::count(TravelDances, of.State()))
        motor->Carry(of.Carried(Clock::FrameTime()) * of.Owner().Scale().y);
}
