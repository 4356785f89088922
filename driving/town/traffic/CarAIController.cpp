#include "driving/town/traffic/CarAIController.h"

#include "driving/town/traffic/PlayersVehicle.h"
#include "driving/town/traffic/Sight.h"
#include "driving/town/traffic/WayAhead.h"
#include "engine/base/Random.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Trailer.h"
#include "places/Layers.h"

namespace {

constexpr float FarFromPlayer = 400;
constexpr float Surprise = 12;  // metres that one looks farther for a player, who may turn anywhere

constexpr float SensorStartDelay = 0.2f;
constexpr float SlowSpeed = 8, SlowClearDelay = 0.25f;
constexpr float Gently = 0.7f;  // m/s less than now
constexpr float EyeAhead = 1.5f, EyeUp = 1;
constexpr float RoomToGoRound = 7;   // metres, behind a player
constexpr float MostCrossing = 120;  // degrees; beyond, he comes along the other lane
constexpr float Comfort = 3;         // m/s² of braking

constexpr float LiftedSeconds = 2.5f, AirborneSeconds = 1.5f, TiltedSeconds = 2;
constexpr float TiltedUp = 0.55f;  // of the way up that is left
constexpr float StuckSeconds = 10;
constexpr float LongestWait = 120;   // behind others who don't move: they may wait for him
constexpr float NudgeSpeed = 0.67f;  // m/s, for who does not get going

// Wheelbases. A lorry can turn into an alley, but only by using its whole mouth.
constexpr float TightestTurn = 2;

constexpr float SignalsBefore = 30, SignalsAfter = 18;  // metres
constexpr float TurnDegrees = 25;

Among Others(const Object& own) {
    return {
        .layers = MaskOf(Layers::Player, Layers::VehicleBody, Layers::Traffic), .without = &own};
}

float Angle(float3 a, float3 b) {
    return glm::degrees(std::acos(std::clamp(glm::dot(Unit(a), Unit(b)), -1.0f, 1.0f)));
}

// He himself, or what he pulls.
bool IsPlayers(const Object& object) {
    return object.tag == "Player" || object.Get<Trailer>();
}

// Whether that lasts for so many seconds.
bool Lasts(bool happens, float& seconds, float dt, float most) {
    seconds = happens ? seconds + dt : 0;
    return seconds >= most;
}

// The fastest from which one can still brake to that speed, so far ahead.
float SpeedBefore(float speed, float metres) {
    return std::sqrt(speed * speed + 2 * Comfort * std::max(metres, 0.0f));
}

// Where a lane turns off from the end of another: -1 left, 1 right.
int TurnInto(const TrafficPath& from, const TrafficPath& to) {
    const float3 end = from.waypoints.back();
    float3 into = end;
    for (const float3 point : to.waypoints) {
        into = point;
        if (glm::distance(into, end) > 14) break;
    }
    const float turn = SignedAngle(
        from.DirectionAt(int(from.waypoints.size()) - 1), into - end, {0, 1, 0});
    return std::abs(turn) < TurnDegrees ? 0 : turn < 0 ? -1 : 1;
}

// Of the bend that leads from a lane through the next one into that which follows.
float RadiusInto(const TrafficPath& from, const TrafficPath& through) {
    if (through.nextPaths.size() != 1) return INFINITY;
    const TrafficPath& to = *through.nextPaths[0];
    const float turn = Angle(from.DirectionAt(int(from.waypoints.size()) - 1), to.DirectionAt(0));
    return glm::distance(from.waypoints.back(), to.waypoints.front()) /
           (2 * std::sin(glm::radians(std::max(turn, 1.0f) / 2)));
}

}  // namespace

void CarAIController::OnCreate() {
    car = Get<CarController>();
    car->Body().damping = 0.3f;
    car->Body().turnDamping = 0.8f;
}

void CarAIController::OnEnable() {
    trip = {.patience = Random::Float(8, 12)};
    activeCars.push_back(this);
}

void CarAIController::OnDisable() {
    std::erase(activeCars, this);
}

void CarAIController::OnStart() {
    player = FirstTagged("Player");
    startSpeed = Random::Float(80, 90);
}

void CarAIController::InitTrafficPath(TrafficPath& path, int startWaypoint) {
    turn = 0;
    EnterLane(path, startWaypoint);
}

void CarAIController::DespawnTraffic() {
    if (TrafficManager::Instance) TrafficManager::Instance->DespawnToPool(Owner());
}

// ---- Each frame: what he sees and wants ----

void CarAIController::OnFrame(float dt) {
    if (!player || !trafficPath || dt == 0) return;
    if (glm::distance(TrafficManager::PlayersPlace(*player), Owner().Position()) > FarFromPlayer)
        return DespawnTraffic();
    trip.awake += dt;
    if (trip.awake >= SensorStartDelay) CheckSensors(dt);

    Honk();
    float limit = std::min(trip.detour ? SpeedBeside() : startSpeed, LimitAhead());
    if (SwingsOut()) signal = 1;
    if (trip.slow) limit = std::min(limit, std::max(SlowSpeed, car->Speed() - Gently));
    if (trip.stop) limit = std::min(limit, trip.stopLimit);
    const float tooFast = std::max(car->Speed() - limit, 0.0f);
    const bool stands = trip.stop && limit < 0.5f;
    // Softly while it is a little, but soon as hard as he can.
    car->Move(limit - car->Speed(), stands ? 1 : tooFast * (0.5f + 0.5f * tooFast));
    HandleStuck(dt);
}

float CarAIController::LaneLength() const {
    const float gap = nextPath ? glm::distance(
                                     trafficPath->waypoints.back(), nextPath->waypoints.front())
                               : 0;
    return trafficPath->Length() + gap;
}

// Where he would be if he were not going round somebody.
float3 CarAIController::PlaceInLane() const {
    const float3 place = Owner().Position();
    if (!trip.detour || targetPoint == std::ssize(trafficPath->waypoints)) return place;
    const float3 to = trafficPath->waypoints[targetPoint],
                 ahead = trafficPath->DirectionAt(targetPoint);
    return to - ahead * glm::dot(to - place, ahead);
}

float CarAIController::OnLane() const {
    const float3 place = PlaceInLane();
    if (targetPoint == std::ssize(trafficPath->waypoints))
        return LaneLength() - glm::distance(place, nextPath->waypoints.front());
    return trafficPath->LengthTo(targetPoint) -
           glm::distance(place, trafficPath->waypoints[targetPoint]);
}

WayAhead CarAIController::Way() const {
    return {PlaceInLane(), *trafficPath, targetPoint, nextPath.Get()};
}

float3 CarAIController::PointAhead(float metres) const {
    WayAhead way = Way();
    float3 before = PlaceInLane();
    float passed = 0;
    const auto beside = [&](float3 place) {
        return trip.detour ? trip.detour->Beside(place) : place;
    };
    while (way.Away() < metres) {
        before = way.Point();
        passed = way.Away();
        if (!way.Next()) return beside(before);
    }
    return beside(Blend(before, way.Point(), (metres - passed) / (way.Away() - passed)));
}

// Where the next crossing follows soon he must be able to stop before it.
float CarAIController::SpeedInto(const TrafficPath& lane) const {
    constexpr float LeastRoom = 2;
    if (lane.nextPaths.size() < 2) return startSpeed;
    return SpeedBefore(0, std::max(lane.Length() - car->Size().high.z, LeastRoom));
}

float CarAIController::LimitAhead() {
    constexpr float Seen = 45;
    float limit = startSpeed;
    signal = OnLane() < SignalsAfter ? turn : 0;
    for (WayAhead way = Way(); way.Away() < Seen;) {
        limit = std::min(limit, SpeedBefore(way.BendSpeed(), way.Away()));
        if (&way.Lane() != trafficPath.Get() && way.Away() < SignalsBefore && !signal)
            signal = nextTurn;
        const TrafficPath* const lane = &way.Lane();
        if (!way.Next()) break;
        if (&way.Lane() != lane)
            limit = std::min(limit, SpeedBefore(SpeedInto(way.Lane()), way.Away()));
    }
    return limit;
}

void CarAIController::CheckSensors(float dt) {
    const float3 place = Owner().Position(), forward = Owner().Forward();
    const float3 eye = place + forward * EyeAhead + float3(0, EyeUp, 0);
    const float reach = baseSensorLength + car->Speed() * brakingDistanceMultiplier;
    const float3 along = Unit(Blend(forward, Unit(PointAhead(reach / 2) - place), 0.6f));

    trip.stop = trip.atRed = trip.blockedByPlayer = trip.exitBlocked = false;
    trip.waitsFor = "nothing";
    bool carAhead = false;
    for (const Hit& hit :
        Physics::SweepAll(Physics::Sphere{eye, sensorRadius}, along, reach, Others(Owner()))) {
        if (StopFor(hit, eye, along)) {
            trip.blockedByPlayer = IsPlayers(*hit.object);
            break;
        }
        carAhead = carAhead || (hit.object->tag == "Car" && hit.distance < 7);
    }
    FollowLeader(reach);
    StopForPlayer(reach + Surprise);
    UpdateMergeYield(dt);
    LookIntoCrossing();
    WaitBeforeBend();
    StopForPassengers(dt);
    GoRoundPlayer(dt);

    const bool slow = carAhead || trip.onCrosswalk || trip.mergeSlow;
    trip.sinceSlow = slow ? 0 : trip.sinceSlow + dt;
    trip.slow = slow || (trip.slow && trip.sinceSlow < SlowClearDelay);
}

bool CarAIController::CanStopWithin(float metres, float braking) const {
    return car->Speed() * car->Speed() <= 2 * braking * std::max(metres, 0.0f);
}

// Of several reasons, that counts which asks for the lowest speed.
void CarAIController::StopBefore(float room, float speed, const char* what) {
    const float limit = room > 0 ? SpeedBefore(speed, room) : 0;
    if (trip.stop && limit >= trip.stopLimit) return;
    trip.stopLimit = limit;
    trip.waitsFor = what;
    trip.stop = true;
}

// The next car on the same way. Unlike the eye, this also finds one behind a bend, one that has
// just turned into the lane, and one that is about to and can't wait any more.
void CarAIController::FollowLeader(float reach) {
    const CarAIController* leader = nullptr;
    float nearest = reach + car->Size().high.z;
    for (const Ref<CarAIController>& other : activeCars) {
        float gap = 0;
        if (other == this) {
            continue;
        } else if (other->trafficPath == trafficPath) {
            gap = ToNextLane() - other->ToNextLane();
        } else if (!nextPath) {
            continue;
        } else if (other->trafficPath == nextPath) {
            gap = ToNextLane() + other->OnLane();
        } else if (other->nextPath == nextPath && !other->trip.givesWay &&
                   other->ToNextLane() < mergeStopDistance) {
            gap = ToNextLane() - other->ToNextLane();
        }
        if (gap <= 0 || gap + other->car->Size().low.z >= nearest) continue;
        nearest = gap + other->car->Size().low.z;
        leader = other.Get();
    }
    if (!leader) return;
    constexpr float Reacts = 0.3f;  // seconds: whoever is ahead may brake hard
    const float room = nearest - car->Size().high.z - KeepsAway;
    StopBefore(std::max(room - Reacts * car->Speed(), std::min(room, 0.5f)), leader->car->Speed(),
        "who drives ahead");
}

// A truck that stands askew, or turns off, may leave only a corner of it or of its trailer in his
// lane, beside where he looks. Who stops for it leaves it room to go on.
void CarAIController::StopForPlayer(float reach) {
    constexpr float Beside = 0.25f, Longest = 20, Turns = 9;  // metres
    constexpr float Along = 0.9f;                             // a cosine
    const float nose = car->Size().high.z, half = car->Size().high.x + Beside;
    if (glm::distance(player->Position(), Owner().Position()) > reach + nose + Longest) return;
    for (const Ref<Object>& part : PlayersVehicle::Parts(*player)) {
        const Bounds size = part->Get<BoxCollider>()->Local();
        const bool turns = part == player && glm::dot(part->Forward(), Owner().Forward()) < Along;
        float begins = reach + nose;  // where the player will drive, or is
        for (float metres = nose; metres < reach + nose; ++metres) {
            const float3 at = part->ToLocal(PointAhead(metres));
            if (at.x < size.low.x - half || at.x > size.high.x + half || at.z < size.low.z ||
                at.z > size.high.z + (turns ? Turns : 0))
                continue;
            begins = std::min(begins, metres);
            if (at.z > size.high.z) continue;
            const float speed = glm::dot(part->Get<RigidBody>()->Velocity(), Owner().Forward());
            StopBefore(begins - nose - KeepsAway, std::max(speed, 0.0f), "the player");
            trip.blockedByPlayer = true;
            break;
        }
    }
}

// However far aside it lies of where he looks: in a bend he would scrape along it.
bool CarAIController::OnHisWay(const Hit& hit, float3 eye) const {
    constexpr float Beside = 0.25f;
    const float3 there = hit.distance > 0 ? hit.point : hit.collider->Nearest(eye);
    const float3 way = there - PointAhead(glm::dot(there - Owner().Position(), Owner().Forward()));
    return std::hypot(way.x, way.z) < car->Size().high.x + Beside;
}

// Whether he has to stop for what he sees there.
bool CarAIController::StopFor(const Hit& hit, float3 eye, float3 along) {
    const float3 to = hit.distance > 0 ? hit.point : hit.object->Position();
    const float ahead = glm::dot(along, Unit(to - eye));
    const std::string& tag = hit.object->tag;
    const bool isPlayer = IsPlayers(*hit.object);
    const float keeps = isPlayer && !trafficPath->Red() ? RoomToGoRound : KeepsAway;
    const float room = EyeAhead + hit.distance + sensorRadius - car->Size().high.z - keeps;
    const float angle = Angle(Owner().Forward(), hit.object->Forward());
    const bool sameWay = angle < allowedAngle;
    float speed = 0;
    if (tag == "TrafficLight") {
        // Who can't stop any more drives on.
        if (!sameWay || !hit.distance || !CanStopWithin(room + KeepsAway)) return false;
        trip.atRed = true;
    } else {
        if (const auto* body = hit.object->Get<RigidBody>())
            speed = std::max(glm::dot(body->Velocity(), Owner().Forward()), 0.0f);
        // Of two whose ways cross, the one who is through sooner goes first.
        const auto* other = hit.object->Get<CarAIController>();
        const bool crosses = other && other->trafficPath && angle >= allowedAngle &&
                             angle < MostCrossing && other->ToNextLane() < ToNextLane();
        const bool straightAhead = !trip.detour && ahead > (speed < 0.2f ? 0.98f : 0.94f);
        const bool meets = trip.detour || (other && other->trip.detour);
        const bool inTheWay = isPlayer ? straightAhead || OnHisWay(hit, eye)
                                       : tag == "Car" && (((sameWay || crosses) && ahead > 0.4f) ||
                                                             (meets && OnHisWay(hit, eye)));
        if (!inTheWay) return false;
    }
    StopBefore(room, speed, isPlayer ? "the player" : tag == "Car" ? "a car" : "red");
    return true;
}

void CarAIController::HandleStuck(float dt) {
    const float speed = car->Speed();
    if (Lasts(trip.blockedByPlayer && speed < 1, trip.blocked, dt, trip.patience) ||
        Lasts(!trip.stop && speed < 0.32f, trip.stuck, dt, StuckSeconds) ||
        Lasts(!trip.atRed && speed < 0.32f, trip.waiting, dt, LongestWait))
        return GiveUp(dt);
    if (Lasts(!trip.stop && speed < 1, trip.still, dt, 2.5f) && speed < 0.5f) {
        car->Body().Push(Owner().Forward() * (NudgeSpeed * car->mass));
        trip.still = 0;
    }
}

void CarAIController::StopForPassengers(float dt) {
    constexpr float Seen = 40, There = 1.5f;  // metres
    if (boardingSeconds == 0) return;
    for (const int stop : trafficPath->busStops) {
        const float room = trafficPath->LengthTo(stop) - OnLane();
        if (stop <= trip.stopServed || room < -There || room > Seen) continue;
        StopBefore(std::max(room, 0.0f), 0, "passengers");
        signal = -1;
        if (room < There && car->Speed() < 0.3f) trip.boarding += dt;
        if (trip.boarding < boardingSeconds) return;
        trip.boarding = 0;
        trip.stopServed = stop;
    }
}

// At somebody who stands there without a reason.
void CarAIController::Honk() {
    constexpr float Thinks = 2;  // seconds
    if (!horn) return;
    const bool honks = trip.blocked > Thinks && !trafficPath->Red();
    if (horn->Enabled() != honks) horn->SetEnabled(honks);
}

// Whoever gets no further is taken away, but never before the player's eyes.
void CarAIController::GiveUp(float dt) {
    constexpr float LooksEvery = 0.5f;
    trip.toNextLook -= dt;
    if (trip.toNextLook > 0) return;
    trip.toNextLook = LooksEvery;
    if (!InSight(Owner().Position())) DespawnTraffic();
}

void CarAIController::OnTrigger(const Contact& contact) {
    if (contact.when == Contact::Lasts || !contact.other) return;
    if (contact.other->Whole().tag == "Crosswalk")
        trip.onCrosswalk = contact.when == Contact::Begins;
}

// ---- Each physics step: how he gets there ----

void CarAIController::OnPhysics(float dt) {
    if (!trafficPath) return;
    FollowPoints();
    if (!Working()) return;
    SteerWheels(dt);
    if (CheckOverturn(dt)) return GiveUp(dt);
    HoldLevel();
}

// Who turns into a street like that only makes the queue longer.
bool CarAIController::IsFull(const TrafficPath& way) {
    constexpr float ForEach = 14;  // metres
    const TrafficPath& to = way.nextPaths.size() == 1 ? *way.nextPaths[0] : way;
    const auto drive = std::ranges::count_if(
        activeCars, [&](const Ref<CarAIController>& car) { return car->trafficPath.Get() == &to; });
    return float(drive) * ForEach > to.Length();
}

// Who is far from the player takes that of two ways which leads towards him, or all would soon be
// gone.
Ref<TrafficPath> CarAIController::Choose(const std::vector<Ref<TrafficPath>>& ways) const {
    constexpr float Far = 200;
    const auto any = [&] { return ways[Random::Int(0, int(ways.size()) - 1)]; };
    const auto away = [&](const Ref<TrafficPath>& way) {
        const TrafficPath& to = way->nextPaths.size() == 1 ? *way->nextPaths[0] : *way;
        return glm::distance(to.waypoints.back(), TrafficManager::PlayersPlace(*player));
    };
    const Ref<TrafficPath> one = any(), other = any();
    const bool far = player && glm::distance(TrafficManager::PlayersPlace(*player),
                                   Owner().Position()) > Far;
    return far && away(other) < away(one) ? other : one;
}

// He knows where he will go on as soon as he enters a lane, or he could not signal.
void CarAIController::EnterLane(TrafficPath& lane, int point) {
    trafficPath = lane;
    targetPoint = point;
    trip.cameToCrossing = INFINITY;
    trip.stopServed = -1;
    std::vector<Ref<TrafficPath>> next = lane.nextPaths;
    // As long as some are left.
    const auto leaveOut = [&](const auto& unfit) {
        if (!std::ranges::all_of(next, unfit)) std::erase_if(next, unfit);
    };
    if (isBigVehicle)
        leaveOut([](const Ref<TrafficPath>& each) { return each->LeadsIntoNarrow(); });
    leaveOut([&](const Ref<TrafficPath>& each) {
        return RadiusInto(lane, *each) <= TightestTurn * Wheelbase();
    });
    leaveOut([](const Ref<TrafficPath>& each) { return IsFull(*each); });
    nextPath = next.empty() ? nullptr : Choose(next);
    nextTurn = lane.nextPaths.size() > 1 ? TurnInto(lane, *nextPath) : 0;
}

// He is on his lane until he has reached the next one, which may begin some metres later.
void CarAIController::FollowPoints() {
    const float3 place = car->Body().Place(), forward = car->Body().Turn() * float3(0, 0, 1);
    while (true) {
        const bool leaves = targetPoint == std::ssize(trafficPath->waypoints);
        if (leaves && !nextPath) return DespawnTraffic();
        const float3 to = (leaves ? nextPath->waypoints[0] : trafficPath->waypoints[targetPoint]) -
                          place;
        if (glm::length(to) >= 2 && glm::dot(forward, Unit(to)) >= -0.3f) return;
        if (leaves) {
            turn = nextTurn;
            return EnterLane(*nextPath, 0);  // one at a time: from a car on its roof all lie behind
        }
        ++targetPoint;
    }
}

void CarAIController::SteerWheels(float dt) {
    TrafficWheel &left = car->wheels[CarController::FrontLeft],
                 &right = car->wheels[CarController::FrontRight];
    const float speed = car->Speed();
    if (speed < 0.5f) return;

    // A point behind the front wheels keeps to the lane: so a long car neither cuts a bend with its
    // rear wheels nor swings its nose into those who come along. It drives on the circle that leads
    // from where that point is heading to a place farther along the lane.
    RigidBody& body = car->Body();
    const float base = Wheelbase();
    const float3 from = body.ToWorld({0, 0, 0.42f * base});
    const float sees = SwingsOut() ? 1.5f + 0.5f * base  // as sharply as he can
                                   : std::clamp(0.7f * speed, 3.0f, 14.0f) + 0.7f * base;
    const quat toLocal = glm::inverse(body.Turn());
    const float3 aim = toLocal * (PointAhead(sees) - from);
    const float3 heads = toLocal * Unit(body.VelocityAt(from));
    const float bend = 2 * (aim.x * heads.z - aim.z * heads.x) / glm::dot(aim, aim);
    const float most = 40 - 28 * std::min(speed / 25, 1.0f);
    const float wanted = std::clamp(glm::degrees(std::atan(base * bend)), -most, most);
    left.steerAngle = right.steerAngle = BlendAngle(
        left.steerAngle, wanted, std::min(1.0f, steeringSmoothness * dt));
}

bool CarAIController::CheckOverturn(float dt) {
    const auto grounded = std::ranges::count_if(car->wheels, &TrafficWheel::Grounded);
    const float up = (car->Body().Turn() * float3(0, 1, 0)).y;
    const bool lifted = Lasts(grounded < 3, trip.lifted, dt, LiftedSeconds),
               airborne = Lasts(!grounded, trip.airborne, dt, AirborneSeconds),
               tilted = Lasts(up < TiltedUp, trip.tilted, dt, TiltedSeconds);
    return lifted || airborne || tilted;
}

void CarAIController::HoldLevel() {
    const TrafficWheel &left = car->wheels[CarController::FrontLeft],
                       &right = car->wheels[CarController::FrontRight];
    RigidBody& body = car->Body();
    const float3 roll = body.Turn() *
                        float3(0, (left.Travel() - right.Travel()) * 3.3f * car->mass, 0);
    if (left.Grounded()) body.AddForce(-roll, body.ToWorld(left.hub));
    if (right.Grounded()) body.AddForce(roll, body.ToWorld(right.hub));
}
