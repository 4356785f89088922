/*
 * Moves the eye over the depot with two poses: commands and input change `target`, and in each
 * frame Ease brings `now` nearer to it and Apply hangs the camera there. Views, sites and a chosen
 * bus go through Glide, which first ends what was going on, so its callers set `follow`,
 * `followPinned` or `flown` after it. CutTo and SetPose make both poses equal at once. The opening
 * flight stands apart: while `flown` is 0 or more, OnLate runs nothing but Fly, which reads no
 * input and sets `now` itself.
 */
#include "bus_company/depot/CorvaCamera.h"

#include "bus_company/depot/CorvaGarage3D.h"
#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "engine/canvas/Pointer.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/drawing/Camera.h"
#include "engine/physics/Physics.h"

#include <algorithm>
#include <span>

namespace {

constexpr float AboveFocus = 1.5f;
constexpr float3 NobodyDrives{-4, 0, 4};
constexpr float FocusDist = 34, SitePitch = 32, SiteRowDist = 30, SiteRowPitch = 16;
constexpr float BeforeNeighbours = 65;  // farther back their roofs hide the yard

// In the order of ViewNames. The first is the scene's own. A followed bus is where it drives, and
// seen from beside its tail: behind it drives the next one.
struct View {
    float3 focus{0};
    float dist = 0, yaw = 0, pitch = 0;
};
constexpr std::array<View, CorvaCamera::ViewNames.size()> Views{{
    {},
    {{-29.3f, 2.2f, -47.7f}, 27.5f, 17, 8},
    {{-60, 0, 16.4f}, 44, 90, 15},
    {{0, 0, 0}, 24, -38, 20},
    {{-190, 1.5f, 26}, 26, 32, 5},
    {{-82, 1, -12}, 28, 140, 20},
    {{-6, 0.6f, -13}, 9.5f, 130, 4},
    {{-36, 2, -29.5f}, 21, 300, 9},
}};
// Its yaw counts from the heading of the bus, so one that heads for 90 degrees is seen from 52.
// Its focus is not used.
constexpr View FollowPose = Views[CorvaCamera::FollowView];

// Workshop and wash come last, and only once they have been built.
constexpr int ViewOrder[] = {0, 1, 2, 3, 6, 7, 4, 5};
constexpr int WorkshopLevel = 3, BeforeWorkshop = 6, SiteViews = 3;

// The opening flight comes down from here.
constexpr float FlightSeconds = 4, FlightDist = 140, FlightPitch = 60, FlightTurn = -75;

constexpr float MaxTapSeconds = 0.35f, MaxTapFinger = 15, MaxTapMouse = 8;  // pixels
constexpr float TapReach = 400;
constexpr float TurnPerPixel = 0.05f, TurnPerAxis = 3;  // degrees

float3 OnGround(float3 place) {
    return {place.x, 0, place.z};
}
float Heading(float3 ahead) {
    // Clockwise from the z axis, as the yaw of a Pose: ahead along x gives 90.
    return glm::degrees(std::atan2(ahead.x, ahead.z));
}
bool Shown(const Ref<Object>& bus) {
    return bus && bus->ActiveInScene();
}

}  // namespace

void CorvaCamera::OnStart() {
    CutTo(home);
}

void CorvaCamera::NextView() {
    if (site) return SiteView((view + 1) % SiteViews);
    const bool workshop = !CorvaSim::I || CorvaSim::I->S.garageLevel >= WorkshopLevel;
    // Below level 3 the order ends after six entries, so after 7 comes 0 and not 4.
    const std::span<const int> order(ViewOrder, workshop ? std::size(ViewOrder) : BeforeWorkshop);
    const auto current = std::ranges::find(order, view);
    // A view that the shortened order lacks, such as 4, leads back to the first, as the last one
    // does. The test for the end comes first because nothing may be added to it.
    const bool last = current == order.end() || current + 1 == order.end();
    SetView(last ? order.front() : *(current + 1));
}

void CorvaCamera::SetView(int newView) {
    view = newView;
    const View& shown = Views[view];
    if (view == 0)
        Glide(home, {});
    else if (view == FollowView)
        Glide({target.focus, target.yaw, shown.dist}, shown.pitch);
    else
        Glide({shown.focus, shown.yaw, shown.dist}, shown.pitch);
    // After Glide, which would clear the bus that is picked here.
    if (view == FollowView) PickFollow();
    OnViewChanged(view);
}

// Needs a site. View 0 shows the whole, 1 the other side from a bit nearer, 2 the row of buses.
// From the other side 60 m become 51, while 100 m would become 85 and are cut to 65.
void CorvaCamera::SiteView(int newView) {
    view = newView;
    const Pose whole{site->focus, site->yaw, site->dist};
    if (view == 0)
        Glide(whole, site->pitch);
    else if (view == 1)
        Glide({whole.focus, whole.yaw + 180, std::min(whole.dist * 0.85f, BeforeNeighbours)},
            SitePitch);
    else {
        const Pose row = site->busRow ? site->busRow() : Pose{whole.focus, 0};
        Glide({row.focus, row.yaw, SiteRowDist}, SiteRowPitch);
    }
    OnViewChanged(view);
}

// Keeps view, yaw and tilt, and only comes nearer: from 70 m it goes to 34, from 20 m it stays at
// 20. The next Glide ends the endless wait that is set here.
void CorvaCamera::Focus(float3 place) {
    follow = nullptr;
    followPinned = false;
    followCheck = INFINITY;  // or it would soon go on to some driving bus
    target.focus = OnGround(place);
    target.dist = std::min(target.dist, FocusDist);
}

void CorvaCamera::FollowBus(Object* bus) {
    if (!bus) return;
    // FollowOn does not run while a site is shown, so that has to be left first.
    if (site) GoHome();
    view = FollowView;
    Glide({OnGround(bus->Position()), Heading(bus->Forward()) + FollowPose.yaw, FollowPose.dist},
        FollowPose.pitch);
    follow = *bus;
    followPinned = true;
    followCheck = 1;
    OnViewChanged(view);
}

void CorvaCamera::BackToView() {
    if (site)
        SiteView(view);
    else
        SetView(view);
}

void CorvaCamera::PickFollow() {
    follow = CorvaGarage3D::PickMovingBus(follow.Get());
    // With no bus on the move it looks at a fixed place, and FollowOn asks again a second later.
    if (!follow) target.focus = NobodyDrives;
}

void CorvaCamera::IntroFly() {
    view = 0;
    Glide(home, {});
    // After Glide, which ends flights. Glide has also made `home` the target, so Ease finds
    // nothing left to do when the flight is over.
    flown = 0;
}

void CorvaCamera::GoSite(Site newSite) {
    site = std::move(newSite);
    site->focus = OnGround(site->focus);
    view = 0;
    CutTo({site->focus, site->yaw, site->dist}, site->pitch);
}

void CorvaCamera::GoHome() {
    if (!site) return;
    site.reset();
    // The same numbers mean other views at a site, so the depot starts again with its first.
    view = 0;
    CutTo(home);
    OnViewChanged(view);
}

void CorvaCamera::SetPose(float3 focus, float dist, float yaw) {
    // Hands the tilt rule back unchanged; `pitch` itself eases on from where it was.
    Glide({OnGround(focus), yaw, dist}, fixedPitch);
    now = target;
    Apply();
}

CorvaCamera::Hanging CorvaCamera::PoseAbove(float3 place, float yaw, float dist) const {
    const quat turn = Euler(pitch, yaw);
    // The focus lies this far ahead of the spot under the camera: 20 m at a tilt of 60 degrees and
    // a distance of 40. If Bounded moves the focus, the camera moves with it and hangs beside the
    // place.
    const float3 level = Euler(0, yaw) * float3(0, 0, std::cos(glm::radians(pitch)) * dist);
    const float3 focus = Bounded(place + level);
    return {focus + turn * float3(0, 0, -dist) + float3(0, AboveFocus, 0), turn, focus};
}

// Whoever sends the camera somewhere ends what it was doing.
void CorvaCamera::Glide(const Pose& to, std::optional<float> newPitch) {
    follow = nullptr;
    followPinned = false;
    // Lets FollowOn look for a bus in its next frame instead of waiting out the second.
    followCheck = 0;
    trees.Return();
    flown = -1;
    target = to;
    fixedPitch = newPitch;
}

void CorvaCamera::CutTo(const Pose& to, std::optional<float> newPitch) {
    Glide(to, newPitch);
    now = to;
    pitch = newPitch.value_or(AutoPitch(now.dist));
    Apply();
}

// After the buses have moved, or a followed one would tremble.
void CorvaCamera::OnLate(float) {
    const float dt = Clock::RealFrameTime();
    if (flown >= 0) return Fly(dt);
    if (Input::Touches().empty())
        ReadMouse();
    else
        ReadFingers();
    if (view == FollowView && !site) FollowOn(dt);
    Ease(dt);
    Apply();
}

void CorvaCamera::Fly(float dt) {
    flown += dt / FlightSeconds;
    // Halfway, with a home 70 m off, the camera is at 105 m and 37.5 degrees short of its last
    // yaw.
    const float down = SmoothStep(flown);
    now.focus = home.focus;
    now.dist = Blend(FlightDist, home.dist, down);
    now.yaw = home.yaw + Blend(FlightTurn, 0.0f, down);
    pitch = Blend(FlightPitch, AutoPitch(home.dist), down);
    if (flown >= 1) flown = -1;
    Apply();
}

void CorvaCamera::ReadFingers() {
    const std::span<const Touch> touches = Input::Touches();
    if (touches.size() >= 2) {
        const float apart = glm::distance(touches[0].place, touches[1].place);
        // The first frame only measures: the second finger may come down anywhere.
        if (pinch && touches[1].state != Touch::State::Began) {
            // Fingers that go from 100 to 200 pixels apart halve the distance. The lower limit of
            // 1 keeps two fingers on one spot from dividing by zero.
            Zoom(*pinch / std::max(apart, 1.0f));
            target.yaw += (touches[0].moved.x + touches[1].moved.x) * TurnPerPixel;
        }
        pinch = apart;
        // The finger that stays down after a pinch neither pans nor taps until it is put down
        // anew.
        dragging = false;
        return;
    }
    pinch.reset();

    const Touch& finger = touches[0];
    switch (finger.state) {
    case Touch::State::Began:
        // A touch that begins on the canvas belongs to it, so neither the panning nor the tap
        // below will take it.
        dragging = !Pointer::OverCanvas(finger.id);
        downPlace = finger.place;
        downTime = Clock::RealTime();
        break;
    case Touch::State::Moved:
        if (!dragging) break;
        follow = nullptr;
        Pan(finger.moved);
        break;
    case Touch::State::Ended:
        if (dragging && glm::distance(finger.place, downPlace) < MaxTapFinger &&
            Clock::RealTime() - downTime < MaxTapSeconds)
            Tap(finger.place);
        dragging = false;
        break;
    case Touch::State::Cancelled: dragging = false; break;
    case Touch::State::Still: break;
    }
}

void CorvaCamera::ReadMouse() {
    pinch.reset();
    const float2 mouse = Input::Mouse(), moved = Input::MouseMoved();
    if (Input::ButtonDown(0)) {
        dragging = !Pointer::OverCanvas();
        downPlace = mouse;
    } else if (Input::ButtonHeld(0) && dragging) {
        // A tremble of up to 2 pixels a frame does not let go of the bus, and FollowOn then puts
        // the focus back on it.
        if (glm::length(moved) > 2) follow = nullptr;
        Pan(moved);
    } else if (Input::ButtonUp(0)) {
        if (dragging && glm::distance(mouse, downPlace) < MaxTapMouse) Tap(mouse);
        dragging = false;
    }
    if (Input::ButtonHeld(1)) target.yaw += Input::Axis("Mouse X") * TurnPerAxis;
    // A turn of 1 brings the eye a tenth nearer. Beyond 10 the factor is negative, and the limits
    // in Zoom make minDist of it.
    if (Input::Wheel() != 0 && !Pointer::OverCanvas()) Zoom(1 - 0.1f * Input::Wheel());
}

// The ground stays under the finger.
void CorvaCamera::Pan(float2 pixels) {
    const float width = float(std::max(Device::Now().screen.x, 640));
    // Metres for each pixel: at 70 m and 1280 pixels of width about 0.25, so a drag over 100
    // pixels moves the focus some 25 m. It takes `now`, the distance that is seen, not the one
    // aimed at.
    const float metres = now.dist * 0.0022f * (1280 / width) * 1.6f;
    const float3 drag = Euler(0, now.yaw) * float3(pixels.x, 0, pixels.y);
    target.focus = Bounded(target.focus - drag * metres);
}

void CorvaCamera::Zoom(float factor) {
    target.dist = std::clamp(target.dist * factor, minDist, maxDist);
}

std::optional<int> CorvaCamera::BusOf(const Object* part) {
    constexpr std::string_view Prefix = "Bus_";
    // Colliders may sit deep in the model, so it climbs until a name fits: a part below "Bus_17"
    // gives 17, one without such a parent gives nothing.
    while (part && !part->name.starts_with(Prefix))
        part = part->Parent();
    if (!part) return {};
    return ReadNumber<int>(std::string_view(part->name).substr(Prefix.size()));
}

void CorvaCamera::Tap(float2 screenPoint) {
    const auto* camera = Get<Camera>();
    if (!camera) return;
    const Camera::Ray ray = camera->Through(screenPoint);
    const auto hit = Physics::Ray(ray.from, ray.along, TapReach);
    if (const auto uid = hit ? BusOf(hit->object) : std::nullopt) OnBusTapped(*uid);
}

void CorvaCamera::FollowOn(float dt) {
    if (Shown(follow)) {
        target.focus = OnGround(follow->Position());
        target.yaw = Heading(follow->Forward()) + FollowPose.yaw;
        trees.ClearView(Owner().Position(), follow->Position() + float3(0, AboveFocus, 0));
    }
    followCheck -= dt;
    if (followCheck > 0) return;
    followCheck = 1;
    // A bus that the player has chosen stays in view when it stops.
    if (followPinned ? Shown(follow) : CorvaGarage3D::IsMoving(follow.Get())) return;
    // Once a chosen bus is gone from the scene, any moving one will do.
    followPinned = false;
    PickFollow();
}

// As far each second at any frame rate.
void CorvaCamera::Ease(float dt) {
    // What is left of the way shrinks by exp(-4 dt): two frames of 0.05 s leave the same 67 % as
    // one of 0.1 s.
    const float slow = 1 - std::exp(-4 * dt), fast = 1 - std::exp(-6 * dt);
    now.yaw = BlendAngle(now.yaw, target.yaw, slow);
    now.focus = Blend(now.focus, target.focus, fast);
    now.dist = Blend(now.dist, target.dist, fast);
    // After `now.dist` has moved, so that the tilt fits the distance of this frame.
    pitch = fixedPitch ? Blend(pitch, *fixedPitch, slow) : Blend(pitch, AutoPitch(now.dist), fast);
}

void CorvaCamera::Apply() {
    const quat turn = Euler(pitch, now.yaw);
    Owner().SetPose(now.focus + turn * float3(0, 0, -now.dist) + float3(0, AboveFocus, 0), turn);
}

// From near the picture is flatter than from afar.
float CorvaCamera::AutoPitch(float dist) const {
    // From 28 degrees at minDist to 50 at maxDist: 66 m, midway between 12 and 120, gives 39.
    // Equal limits give 28 instead of a division by zero.
    return 28 + 22 * (maxDist > minDist ? Clamp01((dist - minDist) / (maxDist - minDist)) : 0);
}

float3 CorvaCamera::Bounded(float3 place) const {
    const float3 middle = site ? site->focus : float3(0);
    const Range x = site ? site->boundsX : boundsX, z = site ? site->boundsZ : boundsZ;
    // Limits count from the middle: at a site around x = 1000 with 60 m to each side, 1100 becomes
    // 1060. The height stays as it is.
    return {middle.x + std::clamp(place.x - middle.x, x.min, x.max), place.y,
        middle.z + std::clamp(place.z - middle.z, z.min, z.max)};
}
