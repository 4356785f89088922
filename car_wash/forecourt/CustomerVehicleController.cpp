#include "car_wash/forecourt/CustomerVehicleController.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

void CustomerVehicleController::Init() {
    if (!dirt->Ready()) dirt->Setup();
    for (MeshRenderer* part : Owner().AllBelow<MeshRenderer>(Find::All)) {
        const std::string name = Lower(part->Owner().name);
        if (name.starts_with("wheel") || name.ends_with("wheel")) wheels.push_back(part->Owner());
    }
}

void CustomerVehicleController::Spawn(float3 position, DirtLevel level, int seed) {
    constexpr float Dirtiness[] = {0.38f, 0.66f, 0.95f};
    Owner().SetPose(position, quat(1, 0, 0, 0));
    Owner().SetActive(true);
    dirtLevel = level;
    dirt->dirtiness = Dirtiness[int(level)];
    dirt->ResetDirt(dirt->dirtiness, seed);
    speed = stuckTimer = 0;
    washProgress = satisfaction = 0;
    payment = 0;
    waitStartTime = Clock::Time();
    state = QueueState::Arriving;
}

void CustomerVehicleController::SetupCustomer(int seed, float vipChance, int spots) {
    SeededRandom random(uint64_t(seed) * 31 + 7);
    request = Package(random.Int(0, 2));
    dirtType = DirtGrid::DirtType(random.Int(0, 3));
    vip = random.Float() < vipChance;
    chosen = -1;
    tip = 0;
    dirt->ApplyDirtType(dirtType, seed, vip ? spots + 2 : spots);
}

void CustomerVehicleController::Despawn() {
    Owner().SetActive(false);
    state = QueueState::Pooled;
    bayIndex = -1;
}

void CustomerVehicleController::SetPath(const CarPath& newPath, float startS, float stop) {
    path = newPath;
    s = std::clamp(startS, 0.0f, path.Length());
    SetStop(stop);
    PlaceOnPath();
}

void CustomerVehicleController::SnapTo(float newS) {
    s = std::clamp(newS, 0.0f, path.Length());
    speed = stuckTimer = 0;
    PlaceOnPath();
}

void CustomerVehicleController::OnFrame(float dt) {
    if (state != QueueState::Pooled && !path.Empty()) Drive(dt);
}

// So near that it would touch him in a bend, where its ends swing out.
bool CustomerVehicleController::Beside(float3 walker) const {
    constexpr float Berth = 0.45f;
    const float3 place = Owner().ToLocal(walker);
    const float halfWidth = dirt->bSize.x / 2 - BoxMargin;
    return std::abs(place.x) < halfWidth + Berth && place.z > RearOffset() &&
           place.z < FrontOffset() + Berth;
}

CustomerVehicleController::Room CustomerVehicleController::RoomAhead() const {
    constexpr float Aside = 1.7f, Behind = 0.3f, Far = 30;
    if (OnFoot && Beside(*OnFoot)) return {0};
    Room room;
    // Along its way, not straight ahead: round a corner one must not lose sight of the next car.
    const auto look = [&](float3 place, float length, const CustomerVehicleController* customer) {
        if (glm::distance(place, Owner().Position()) > Far) return;
        const float at = path.ProjectS(place), along = at - s;
        if (along <= Behind || glm::distance(place, path.PointAt(at)) > Aside) return;
        const float metres = along - FrontOffset() - length - gap;
        if (metres < room.metres) room = {metres, customer};
    };
    // Who turns off may still be in the way with his tail, and who turns in with his nose.
    const auto lookAt = [&](const Passing& other, const CustomerVehicleController* customer) {
        look(other.place, other.halfLength, customer);
        for (const float end : {-other.halfLength, other.halfLength})
            look(other.place + other.forward * end, 0, customer);
    };
    if (Clock::Time() >= ghostUntil) {
        for (const Ref<CustomerVehicleController>& other : Active) {
            if (other == this || other->state == QueueState::Pooled) continue;
            const Object& car = other->Owner();
            lookAt({car.Position(), car.Forward(), other->Length() / 2}, other.Get());
        }
    }
    for (const Passing& other : OnRoad)
        lookAt(other, nullptr);
    if (OnFoot) look(*OnFoot, 0.5f, nullptr);
    return room;
}

// And stays there for a while: nobody takes the bend at the gate at full speed.
bool CustomerVehicleController::OnOpenRoad() const {
    constexpr float SlowsBefore = 14;
    return Owner().Position().z < roadZ && path.PointAt(s + SlowsBefore).z < roadZ;
}

void CustomerVehicleController::Drive(float dt) {
    constexpr float Crawl = 0.6f, WheelRadius = 0.34f;
    const Room room = RoomAhead();
    const float top = OnOpenRoad() ? roadSpeed : lotSpeed;
    const float left = std::min(stopS, s + std::max(room.metres, 0.0f)) - s;
    const float wanted = left > speed * speed / (2 * accel) + 0.02f ? top : 0;
    speed = MoveTowards(speed, wanted, (wanted < speed ? 2 : 1) * accel * dt);
    if (left > 0) {
        const float step = std::min(speed * dt, left);
        s += step;
        if (speed < Crawl && step >= left - 0.0001f) speed = 0;
    } else {
        speed = 0;
    }
    if (speed > 0) PlaceOnPath();
    for (const Ref<Object>& wheel : wheels) {
        const float turn = glm::degrees(speed * dt / WheelRadius);
        if (speed > 0) wheel->SetLocalRotation(wheel->LocalRotation() * Euler(turn, 0));
    }
    heldUp = speed == 0 && s + room.metres < stopS;
    behind = heldUp ? room.behind : nullptr;
    NoticeStuck(dt);
}

void CustomerVehicleController::PlaceOnPath() {
    const float reach = std::max(0.32f * Length(), 1.2f);
    const float3 way = (path.PointAt(s + reach) - path.PointAt(s - reach)) * float3(1, 0, 1);
    Owner().SetPosition(path.PointAt(s));
    if (glm::dot(way, way) > 0.0001f) Owner().SetRotation(LookAlong(way));
}

bool CustomerVehicleController::WaitsForItself() const {
    const CustomerVehicleController* next = behind.Get();
    for (size_t i = 0; next && next != this && i < Active.size(); ++i)
        next = next->behind.Get();
    return next == this;
}

// Customers who wait for each other would block the forecourt for ever, so after a while they drive
// on through one another. All others wait as long as it takes: whoever is first in their line has
// his reason, be it the machine, the road or the owner, who stands in his way.
void CustomerVehicleController::NoticeStuck(float dt) {
    constexpr float Patience = 7, GhostSeconds = 2.5f;
    stuckTimer = WaitsForItself() ? stuckTimer + dt : 0;
    if (stuckTimer <= Patience) return;
    ghostUntil = Clock::Time() + GhostSeconds;
    stuckTimer = 0;
    behind = nullptr;  // one of them is enough
}
