#include "bus_company/depot/CorvaExplore.h"

#include "app/start/CorvaBoot.h"
#include "bus_company/depot/AmongPeople.h"
#include "bus_company/depot/CorvaCamera.h"
#include "bus_company/depot/FirstSight.h"
#include "bus_company/depot/sites/CorvaSites.h"
#include "bus_company/depot/yard/Ways.h"
#include "engine/base/Clock.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "places/Layers.h"
#include "places/ground/SolidGround.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float Nearest = 0.08f;  // of what the camera draws
constexpr float Margin = 0.6f, FarthestYard = 250;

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
    const auto first = FindFirstSight(WhoBegins(), yard, LookedAt());
    if (!first) return SolidGround::SwitchOff();

    Active = true;
    walker.StandAt(first->place, first->heading);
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
    if (Elsewhere()) return Exit();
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

// The site in which he walked is left, or from home he has chosen to see one.
bool CorvaExplore::Elsewhere() const {
    if (!ground || !ground->ActiveInScene()) return true;
    return CorvaSites::I && !CorvaSites::I->Current().empty() && !ground->Above<BusSite>();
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
    if (!orbit || Elsewhere()) return GiveBack();  // there is nothing to rise over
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
