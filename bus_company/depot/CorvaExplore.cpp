#include "bus_company/depot/CorvaExplore.h"

#include "app/start/CorvaBoot.h"
#include "bus_company/depot/AmongPeople.h"
#include "bus_company/depot/CorvaCamera.h"
#include "bus_company/depot/sites/BusSite.h"
#include "bus_company/depot/yard/Ways.h"
#include "engine/base/Clock.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "places/Layers.h"
#include "places/ground/SolidGround.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace {

constexpr float Nearest = 0.08f;  // of what the camera draws
constexpr float Margin = 0.6f, FarthestYard = 250;
constexpr float RingStep = 1.5f, LastRing = 58.5f;
constexpr int PointsOnRing = 16;

constexpr float TapReach = 60, LookedThrough = 1.5f;
constexpr float UpDistance = 34;

// A place to walk in, with the ground that it is there for.
struct Yard {
    Object* ground;
    Bounds area;
};

// At home, and at the site that is shown.
std::vector<Yard> Yards() {
    std::vector<Yard> yards;
    const Object* environment = FindObject("CV_Environment");
    if (!environment) return yards;
    const auto add = [&](const Object& place, std::initializer_list<const char*> grounds) {
        std::optional<Yard> yard;
        for (const char* name : grounds) {
            Object* ground = place.Child(name);
            if (!ground) continue;
            for (const MeshRenderer* part : ground->AllBelow<MeshRenderer>()) {
                if (!yard) yard = Yard{ground, part->WorldBox()};
                yard->area.Include(part->WorldBox());
            }
        }
        if (yard) yards.push_back(*yard);
    };
    add(*environment, {"CV_Yard", "CV_Annex/CV_AnnexYard"});
    for (const BusSite* site : environment->AllBelow<BusSite>())
        add(site->Owner(), {"BranchGround", "RestGround", "EastGround"});
    return yards;
}

float DistanceTo(const Bounds& area, float3 place) {
    return glm::length(float2(std::max({area.low.x - place.x, place.x - area.high.x, 0.0f}),
        std::max({area.low.z - place.z, place.z - area.high.z, 0.0f})));
}

bool WallBetween(float3 one, float3 other) {
    constexpr float3 KneeHigh{0, 0.6f, 0};
    const float3 way = other - one;
    return Physics::Ray(one + KneeHigh, Unit(way), glm::length(way),
        {.layers = MaskOf(int(Layers::Building)), .triggers = false})
        .has_value();
}

// Buses that stand side by side.
struct Row {
    float3 middle;
    float away;
};

// The nearest that can be seen from there.
std::optional<Row> NearestRow(float3 place) {
    constexpr float Reach = 70, Together = 13;
    std::map<int, Bounds> buses;
    for (const Collider* part :
        Physics::Overlaps(Physics::Sphere{place, Reach}, {.triggers = false})) {
        const auto uid = CorvaCamera::BusOf(&part->Owner());
        if (uid) buses.try_emplace(*uid, part->InWorld()).first->second.Include(part->InWorld());
    }
    std::erase_if(buses, [&](const auto& bus) {
        const float3 middle = bus.second.Centre();
        return WallBetween(place, {middle.x, 0, middle.z});
    });
    if (buses.empty()) return {};

    const Bounds nearest = std::ranges::min_element(buses, {}, [&](const auto& bus) {
        return DistanceTo(bus.second, place);
    })->second;
    float3 sum(0);
    float count = 0;
    for (const auto& [uid, bus] : buses) {
        if (glm::distance(bus.Centre(), nearest.Centre()) > Together) continue;
        sum += bus.Centre();
        ++count;
    }
    return Row{sum / count, DistanceTo(nearest, place)};
}

// A trunk right before one's eyes is a poor first sight: a few steps aside the view is free.
float3 WithFreeSight(const OnFoot& body, float3 start, float3 ahead, float sight) {
    constexpr float Width = 0.6f;
    constexpr float3 ChestHigh{0, 1.3f, 0};
    const float3 right(ahead.z, 0, -ahead.x);
    const auto blocked = [&](float3 from, float3 along, float way) {
        return Physics::Sweep(
            Physics::Sphere{from + ChestHigh, Width / 2}, along, way, {.triggers = false})
            .has_value();
    };
    if (!blocked(start, ahead, sight)) return start;
    // Between a lawn and the lanes of the buses there is hardly more than a step.
    for (float aside : {3.0f, -3.0f, 1.5f, -1.5f, 4.5f, -4.5f, 1.0f, -1.0f}) {
        const float3 place = start + right * aside;
        if (body.CanStand(place) &&
            !blocked(start, right * std::copysign(1.0f, aside), std::abs(aside)) &&
            !blocked(place, ahead, sight))
            return place;
    }
    return start;
}

}  // namespace

CorvaExplore::View CorvaExplore::Glide::To(const View& end) {
    share = std::min(share + std::min(Clock::RealFrameTime(), 0.05f) / GlideSeconds, 1.0f);
    const float s = SmoothStep(share);
    return {Blend(from.place, end.place, s), glm::slerp(from.turn, end.turn, s),
        Blend(from.fieldOfView, end.fieldOfView, s)};
}

void CorvaExplore::Enter() {
    if (Active) return;
    if (!I) I = World::ActiveScene().Add("CorvaExplore").Add<CorvaExplore>();
    I->GoDown();
}

void CorvaExplore::GoDown() {
    camera = Camera::Main();
    if (!camera) return;
    orbit = camera->Get<CorvaCamera>();
    if (up.Goes()) EndRise();
    if (!FindYard()) return;

    SolidGround::SwitchOn(yard);
    const float3 eye = camera->Owner().Position();
    const OnFoot who = WhoBegins();
    auto start = FindStart(who, {eye.x, 0, eye.z});
    if (!start || WallBetween(*start, LookedAt())) start = FindStart(who, LookedAt());
    if (!start) return SolidGround::SwitchOff();

    Active = true;
    // Turned to the buses, whatever the camera looked at from above.
    const auto row = NearestRow(*start);
    const float3 along = row ? row->middle - *start : camera->Owner().Forward(),
                 ahead = Unit({along.x, 0, along.z});
    const float sight = std::min(12.0f, row ? row->away - 1 : 12.0f);
    walker.StandAt(
        WithFreeSight(who, *start, ahead, sight), glm::degrees(std::atan2(ahead.x, ahead.z)));
    TellPlace();
    savedFov = camera->fieldOfView;
    savedNear = std::exchange(camera->nearest, Nearest);
    down = {Seen(), 0};
    if (orbit) orbit->SetEnabled(false);
    HideInterface();
    controls = ExploreControls::Make(
        [this] { Exit(); }, OnPhoto ? [this] { TakePhoto(); } : std::function<void()>());
}

// The point of the ground in the middle of the picture. Over a level view that lies far behind what
// the player sees.
float3 CorvaExplore::LookedAt() const {
    const Object& eye = camera->Owner();
    const float3 from = eye.Position(), along = eye.Forward();
    float way = std::abs(along.y) > 0.01f ? -from.y / along.y : -1;
    if (orbit) way = std::min(way, orbit->Distance());
    const float3 seen = from + along * std::max(way, 0.0f);
    return {seen.x, 0, seen.z};
}

bool CorvaExplore::FindYard() {
    const std::vector<Yard> yards = Yards();
    const float3 focus = LookedAt();
    const auto nearest = std::ranges::min_element(
        yards, {}, [&](const Yard& each) { return DistanceTo(each.area, focus); });
    if (nearest == yards.end() || DistanceTo(nearest->area, focus) >= FarthestYard) return false;
    ground = nearest->ground;
    yard = {nearest->area.low + Margin, nearest->area.high - Margin};
    walker.body.allowed = [this](float3 place) { return DistanceTo(yard, place) == 0; };
    return true;
}

// He may walk where buses drive, but doesn't begin there: one could come before he has looked round.
OnFoot CorvaExplore::WhoBegins() const {
    OnFoot who = walker.body;
    const auto* site = ground->Above<BusSite>();
    if (site && !dynamic_cast<const CorvaBranchSite*>(site)) return who;  // there they only stand
    who.allowed = [this, site](float3 place) {
        const bool buses = site ? BusesOfBranchComeTo(place - site->Origin()) : BusesComeTo(place);
        return !buses && walker.body.allowed(place);
    };
    return who;
}

std::optional<float3> CorvaExplore::FindStart(const OnFoot& who, float3 near) const {
    near = {std::clamp(near.x, yard.low.x, yard.high.x), 0,
        std::clamp(near.z, yard.low.z, yard.high.z)};
    if (who.CanStand(near)) return near;
    std::optional<float3> behindWall;
    for (float ring = RingStep; ring <= LastRing; ring += RingStep) {
        for (int i = 0; i < PointsOnRing; ++i) {
            const float3 place = near +
                                 Euler(0, 90 - i * 360.0f / PointsOnRing) * float3(0, 0, ring);
            if (!who.CanStand(place)) continue;
            if (!WallBetween(near, place)) return place;
            if (!behindWall) behindWall = place;
        }
    }
    return behindWall;
}

// All but the loading screen and what hangs in the world, where only the signs are in the way.
void CorvaExplore::HideInterface() {
    hidden.clear();
    for (Canvas* canvas : FindAll<Canvas>()) {
        const Object& object = canvas->Owner();
        const bool sign = object.name.starts_with("SignTemplate");
        const bool stays = canvas->place == Canvas::Place::World
                               ? !sign
                               : object.name.find("Loading") != std::string::npos ||
                                     object.Above<CorvaBoot>();
        const bool inAnother = object.Parent() && object.Parent()->Above<Canvas>();
        if (!stays && (sign || !inAnother)) hidden.push_back(canvas);
    }
    ShowInterface(false);
}

void CorvaExplore::ShowInterface(bool on) {
    for (Ref<Canvas> each : hidden) {
        if (each) each->SetEnabled(on);
    }
}

// After the buses have moved, and at the same pace whatever the company's clock does.
void CorvaExplore::OnLate(float) {
    if (up.Goes()) return Rise();
    if (!Active) return;
    if (!camera) return Exit();
    if (busPanel && PanelOpen()) return;
    if (!ground || !ground->ActiveInScene()) return Exit();
    if (busPanel) EndPanel();
    if (down.Goes()) return Show(down.To(WalkersView()));
    Walk(Clock::RealFrameTime());
    Show(WalkersView());
}

void CorvaExplore::Walk(float dt) {
    controls->Read(dt);
    const float3 before = walker.Feet();
    walker.Walk(*controls, dt);
    walker.PutAside(RoundPeople(before, walker.Feet(), walker.body));
    PeopleStepAside(walker.Feet(), Clock::FrameTime());
    TellPlace();
    if (controls->tapped) Tap(*controls->tapped);
}

void CorvaExplore::TellPlace() const {
    PlayerPos = {walker.Feet().x, 0, walker.Feet().z};
}

CorvaExplore::View CorvaExplore::WalkersView() const {
    return {walker.Place(), walker.Turn(), ExploreFov};
}

CorvaExplore::View CorvaExplore::Seen() const {
    const Object& eye = camera->Owner();
    return {eye.Position(), eye.Rotation(), camera->fieldOfView};
}

void CorvaExplore::Show(const View& view) {
    camera->Owner().SetPose(view.place, view.turn);
    camera->fieldOfView = view.fieldOfView;
}

// Thin things before a bus are looked through.
void CorvaExplore::Tap(float2 screenPoint) {
    const Camera::Ray ray = camera->Through(screenPoint);
    for (const Hit& hit : Physics::RayAll(ray.from, ray.along, TapReach, {.triggers = false})) {
        if (const auto uid = CorvaCamera::BusOf(hit.object)) {
            if (!OpenBus) return;
            controls->Release();
            controls->Owner().SetActive(false);
            ShowInterface(true);
            OpenBus(*uid);
            busPanel = true;
            return;
        }
        if (hit.distance > LookedThrough) return;
    }
}

void CorvaExplore::EndPanel() {
    busPanel = false;
    ShowInterface(false);
    controls->Owner().SetActive(true);
    if (orbit) orbit->SetEnabled(false);  // the panel may have sent it to a bus
}

void CorvaExplore::TakePhoto() {
    if (down.Goes() || !OnPhoto) return;
    controls->Release();
    OnPhoto();
}

void CorvaExplore::Exit() {
    if (!Active) return;
    Active = busPanel = false;
    ShowInterface(true);
    hidden.clear();
    if (controls) controls->Owner().Destroy();
    SolidGround::SwitchOff();
    if (!camera) return;
    // Away from a site one flies home at once.
    const bool gone = !ground || !ground->ActiveInScene();
    if (!orbit || gone) return GiveBack();
    const auto above = orbit->PoseAbove(PlayerPos, walker.Heading(), UpDistance);
    up = {Seen(), 0};
    high = {above.place, above.turn, savedFov};
    highFocus = above.focus;
}

void CorvaExplore::Rise() {
    if (!camera) {
        up.share = 1;
        return;
    }
    Show(up.To(high));
    if (!up.Goes()) EndRise();
}

void CorvaExplore::EndRise() {
    up.share = 1;
    GiveBack();
    orbit->SetPose(highFocus, UpDistance, walker.Heading());
    orbit->BackToView();
}

void CorvaExplore::GiveBack() {
    camera->fieldOfView = savedFov;
    camera->nearest = savedNear;
    if (orbit) orbit->SetEnabled(true);
}
