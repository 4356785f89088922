#include "tools/autopilot/DemoAutoDriver.h"

#include "driving/delivery/way/GPSManager.h"
#include "driving/town/traffic/TrafficLights.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/physics/Trailer.h"
#include "vehicles/driving/VehicleInput.h"
#include "vehicles/driving/controls/Setir.h"

namespace {

constexpr float LaneOffset = 2, Variation = 0.3f;
constexpr float Never = 999;  // seconds

}  // namespace

void DemoAutoDriver::Say(const std::string& text) const {
    if (showDebug) Log::Info("DemoAutoDriver: " + text);
}

bool DemoAutoDriver::PlayerIntervenes() const {
    constexpr float Grace = 2;
    return allowPlayerIntervention && sincePlayer < Grace;
}

// No faster than one may drive in a town.
float DemoAutoDriver::TopKmh() const {
    constexpr float InTown = 50;
    return std::min(vehicleController->TopSpeed() * 3.6f, InTown);
}

// ---- On and off ----

void DemoAutoDriver::OnStart() {
    const auto* lights = FindOne<TrafficLightManager>(Find::All);
    isLHD = lights && lights->CurrentDriveSide() == TrafficLightManager::DriveSide::LHD;
    lane.home = isLHD ? -LaneOffset : LaneOffset;
    if (!vehicleController) vehicleController = Get<Vehicle>();
    Begin();
    if (demoMode) After(0.1f, [this] { BuildRoute(); });
}

void DemoAutoDriver::Begin() {
    overtaking.Reset();
    overtaking.cooldown = 0;
    recovery.Reset();
    pace.Forget();
    eyes.Forget();
    route.arrived = false;
    controls = applied = {};
    lane.offset = lane.target = lane.home + Random::Float(-Variation / 2, Variation / 2);
    lane.sinceDrift = 0;
    lane.nextDrift = Random::Float(5, 12);
    sinceStart = 0;
    manners.Begin();
    pullsTrailer = std::ranges::any_of(FindAll<Trailer>(),
        [this](const Trailer* trailer) { return trailer->Truck() == vehicleController.Get(); });
}

void DemoAutoDriver::EnableDemo() {
    demoMode = true;
    if (!vehicleController) vehicleController = Get<Vehicle>();
    Begin();
    BuildRoute();
}

void DemoAutoDriver::DisableDemo() {
    demoMode = false;
    overtaking.Reset();
    recovery.Reset();
    pace.Forget();
    eyes.Forget();
    route.Clear();
    controls = {};
    manners.End();
    ApplyInput(0);
    cab.Release();
    Setir::externalControl = false;
}

void DemoAutoDriver::OnDisable() {
    Setir::externalControl = false;
}

void DemoAutoDriver::BuildRoute() {
    constexpr float ForTrailer = 4;
    route.pastDoor = pullsTrailer ? ForTrailer : 0;
    if (demoMode) route.Plan(Owner(), lane.home);
}

void DemoAutoDriver::OnContact(const Contact& contact) {
    if (demoMode && vehicleController) recovery.OnContact(contact);
}

// ---- Each frame ----

void DemoAutoDriver::OnFrame(float dt) {
    if (!demoMode || !vehicleController || dt == 0) return;
    manners.Go(dt);
    DriftInLane(dt);
    eyes.LookForBuildings(*vehicleController);
    Drive(dt);
    ApplyInput(dt);
}

void DemoAutoDriver::OnLate(float dt) {
    if (demoMode && vehicleController) cab.Show(dt);
}

void DemoAutoDriver::Drive(float dt) {
    constexpr float StartDelay = 1;
    if (sinceStart < StartDelay) {
        if (!recovery.Runs()) {
            if (const auto away = Eyes::StartObstacle(*vehicleController)) {
                eyes.ahead.building = *away;
                manners.Hazard(false);
                recovery.StartAtObstacle();
                return;
            }
        }
        sinceStart += dt;
        controls = {.brake = 1};
        return;
    }
    const GPSManager* gps = GPSManager::Instance.Get();
    if (!gps) return Stop(dt);
    recovery.CoolDown(dt);
    if (route.destination != gps->GetCurrentDestination()) BuildRoute();
    recovery.WatchHardStuck(dt);
    if (route.ready)
        eyes.LookAhead(*vehicleController, route, lane.offset, overtaking.Hidden(), dt);
    if (recovery.Runs()) return recovery.Go(dt);
    if (!route.ready) return Stop(dt);
    if (route.Advance(Place(), std::abs(vehicleController->Speed()), lane.offset)) {
        controls = {.brake = 1};
        manners.Signal(0);
        return Say("Destination reached.");
    }
    manners.SignalTurns(dt);
    recovery.WatchStuck(dt);
    recovery.WatchStandoff(dt);
    if (recovery.Runs()) return recovery.Go(dt);
    if (recovery.LetsPass(dt)) {
        controls = {.brake = 1};
        return;
    }
    if (WayIsBehind()) return recovery.BackOut();
    overtaking.Go(dt);
    if (Steer(dt)) ChooseSpeed(dt);
}

void DemoAutoDriver::DriftInLane(float dt) {
    constexpr float Drift = 0.22f, Change = 1.8f, ChangeOut = 2.6f, Near = 1;  // metres a second
    using State = Overtaking::OvertakeState;
    const State state = overtaking.overtakeState;
    float perSecond = state == State::ChangeOut || state == State::Returning ? ChangeOut : Change;
    if (state == State::None && std::abs(lane.offset - lane.home) <= Near) {
        perSecond = Drift;
        lane.sinceDrift += dt;
        if (lane.sinceDrift >= lane.nextDrift) {
            lane.target = lane.home + Random::Float(-Variation, Variation);
            lane.sinceDrift = 0;
            lane.nextDrift = Random::Float(5, 12);
        }
    }
    const float wide = state == State::None ? SwingsOut() : 0;
    lane.offset = MoveTowards(lane.offset, lane.target - std::copysign(wide, lane.home),
        (wide ? Change : perSecond) * dt);
}

// Towards the middle of the road, before the corner on his own side: what is long cuts it.
float DemoAutoDriver::SwingsOut() const {
    constexpr float Within = 25, Sharp = 50;
    const bool turns = std::ranges::any_of(
        route.Bends(Place(), Within), [this](const Route::Bend& bend) {
            return std::abs(bend.degrees) > Sharp && bend.degrees * lane.home < 0;
        });
    return !turns ? 0 : pullsTrailer ? 1.2f : 0.5f;
}

void DemoAutoDriver::Stop(float dt) {
    controls.throttle = MoveTowards(controls.throttle, 0, 0.9f * dt);
    controls.brake = MoveTowards(controls.brake, 1, dt);
    controls.steer = MoveTowards(controls.steer, 0, 3.5f * dt);
}

float3 DemoAutoDriver::Aim() const {
    return route.Ahead(
        Place(), Route::LookAhead(std::abs(vehicleController->Speed())), lane.offset);
}

// As in a yard, before whose door it has stopped.
bool DemoAutoDriver::WayIsBehind() {
    constexpr float Standing = 3, Behind = -0.3f;
    if (Kmh() >= Standing) return false;
    return glm::dot(Unit(Aim() - Place()), Owner().Forward()) < Behind ||
           (std::exchange(route.inYard, false) && eyes.WallOnCourse(*vehicleController));
}

// False if it stands where it is to go.
bool DemoAutoDriver::Steer(float dt) {
    constexpr float Strength = 1.25f, InCorners = 1.9f, BuildingWithin = 5, AvoidBy = 0.6f;
    constexpr float Return = 2.4f, TurnIn = 1.65f, SlowerWhenFast = 0.5f;  // a second
    const Vehicle& vehicle = *vehicleController;
    const float3 to = Aim() - Place(), along = Unit(float3(to.x, 0, to.z));
    if (glm::length(float2(to.x, to.z)) <= 0.1f) return false;
    // A slow truck needs all of its lock, or it swings wide into the next lane or a fence.
    constexpr float Slow = 12, Fast = 27;  // km/h
    float strength = Blend(InCorners, Strength, Clamp01((Kmh() - Slow) / (Fast - Slow)));
    // And a fast one only a little, or it sways more and more.
    constexpr float Calm = 0.6f, Fastest = 50;
    strength *= Blend(1.0f, Calm, Clamp01((Kmh() - Fast) / (Fastest - Fast)));
    float wanted = std::clamp(strength * glm::dot(Owner().Right(), along), -1.0f, 1.0f);
    if (eyes.ahead.building < BuildingWithin)
        wanted = std::clamp(wanted + AvoidBy * Eyes::AvoidBuildings(vehicle), -1.0f, 1.0f);
    // The faster it drives, the less the vehicle turns its wheels for the same.
    wanted = std::clamp(wanted * vehicle.MostSteerAngle() / vehicle.MostSteerNow(), -1.0f, 1.0f);
    const float perSecond = std::abs(wanted) < std::abs(controls.steer)
                                ? Return
                                : TurnIn - SlowerWhenFast * Clamp01(Kmh() / 60);
    controls.steer = MoveTowards(controls.steer, wanted, perSecond * dt);
    return true;
}

void DemoAutoDriver::ChooseSpeed(float dt) {
    const float top = TopKmh(), speed = Kmh();
    std::vector<Route::Bend> bends = route.Bends(Place(), Pace::ScanLength(speed));
    // It turns in before the corner, and the bend lasts until it looks along its way again.
    constexpr float TurnsInBefore = 8;
    constexpr float Sharp = 35;
    eyes.ahead.bend = INFINITY;
    for (Route::Bend& bend : bends) {
        bend.away = std::max(bend.away - TurnsInBefore, 0.0f);
        if (std::abs(bend.degrees) >= Sharp) eyes.ahead.bend = std::min(eyes.ahead.bend, bend.away);
    }
    if (const auto here = route.Nearest(Place()))
        bends.push_back({0, SignedAngle(Owner().Forward(), here->ahead, {0, 1, 0})});
    // A laden truck has to brake for its destination from as far away as for a corner.
    constexpr float Yard = 13;
    bends.push_back({std::max(route.Left(Place()) - Yard, 0.0f), 90});
    float limit = std::min(overtaking.speedLimit, Pace::CornerSpeed(top, speed, bends));
    if (route.Leg() >= route.Nodes() - 4)
        limit = std::min(
            limit, Pace::FinishSpeed(top, glm::distance(Place(), route.destination->Position())));
    const bool closesIn = overtaking.ClosesIn();
    const float target = pace.Target(limit, speed, eyes.ahead, closesIn);
    pace.Press(controls, speed, target, eyes.ahead, closesIn, dt);
}

// ---- What reaches the vehicle ----

void DemoAutoDriver::ApplyInput(float dt) {
    if (!vehicleController) return;
    constexpr float Braking = 0.03f;
    Controls output = controls;
    if (output.brake > Braking) output.throttle = 0;
    if (overtaking.revs) {
        if (pace.emergency || controls.brake > 0.5f)
            overtaking.EndRevs();
        else
            output = {controls.steer, overtaking.revThrottle, 0};
    }
    float handbrake = 0;
    const bool reads = allowPlayerIntervention && demoMode;
    if (reads) {
        handbrake = ReadPlayer(dt, output, handbrake);
    } else {
        player = output;
        sincePlayer = Never;
    }
    applied = output;
    Setir::externalControl = reads;
    Setir::externalAngle = output.steer * Setir::maxAngle;
    Vehicle& vehicle = *vehicleController;
    vehicle.steer = output.steer;
    vehicle.throttle = output.throttle;
    vehicle.brake = output.brake;
    vehicle.handbrake = handbrake;
    if (!playerPedalActive && !overtaking.revs) cab.ChooseGear(controls.throttle);
}

// Answers the handbrake.
float DemoAutoDriver::ReadPlayer(float dt, Controls& output, float handbrake) {
    constexpr float Noticed = 0.05f, SteerRate = 3, AccelRate = 3, BrakeRate = 6;
    const VehicleInput::Raw raw = VehicleInput::ReadRawInput();
    playerSteeringActive = raw.steerTouched || Setir::heldByPlayer;
    if (playerSteeringActive) {
        player.steer = Setir::heldByPlayer ? raw.steer
                                           : MoveTowards(player.steer, raw.steer, SteerRate * dt);
        output.steer = controls.steer = std::clamp(player.steer, -1.0f, 1.0f);
    } else {
        player.steer = output.steer;
    }
    playerPedalActive = std::max({raw.handbrake, raw.brake, std::abs(raw.accel)}) > Noticed;
    if (raw.brake > Noticed) {
        player.brake = MoveTowards(player.brake, raw.brake, BrakeRate * dt);
        player.throttle = MoveTowards(player.throttle, 0, BrakeRate * dt);
        output.brake = std::max(output.brake, player.brake);
        output.throttle = 0;
    } else if (std::abs(raw.accel) > Noticed) {
        player.throttle = MoveTowards(player.throttle, raw.accel, AccelRate * dt);
        player.brake = MoveTowards(player.brake, 0, BrakeRate * dt);
        output.throttle = player.throttle;
        output.brake = player.brake;
    }
    if (playerPedalActive) {
        controls.throttle = output.throttle;
        controls.brake = output.brake;
    } else {
        player.throttle = output.throttle;
        player.brake = output.brake;
    }
    if (playerPedalActive || playerSteeringActive)
        sincePlayer = 0;
    else if (sincePlayer < Never)
        sincePlayer += dt;
    return raw.handbrake > Noticed ? std::max(handbrake, raw.handbrake) : handbrake;
}
