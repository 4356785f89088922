#include "car_wash/screens/CarWashExplorer.h"

#include "car_wash/business/ACWToast.h"
#include "car_wash/business/CarWashBusiness.h"
#include "car_wash/business/CarWashSaveManager.h"
#include "car_wash/screens/Overlay.h"
#include "car_wash/screens/WashSounds.h"
#include "engine/base/TX.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "people/Steps.h"

using namespace wash;

namespace {

// In the order of the actions.
// TX
constexpr const char* Labels[] = {"UPGRADES", "ASSETS", "REPORT", "ALBUM", "MACHINES",
    "SELECT MACHINE", "BILLS", "BUSINESS NAME", "HAND WASH"};
constexpr const char* Icons[] = {"ic_speed", "ic_build", "ic_chart", "ic_album", "ic_machine",
    "ic_view", "ic_bill", "ic_facility", "ic_drop"};

}  // namespace

void CarWashExplorer::OnStart() {
    startPoint = character->Position();
    startTurn = character->Rotation();
    BuildControls();
    character->SetActive(false);
    screen->SetActive(false);
}

void CarWashExplorer::BuildControls() {
    constexpr float Size = 168, KnobSize = 72, MarkSize = 52;
    Box& controls = *Canvas::Make("Walk", 1).Get<Box>();
    screen = controls.Owner();
    Box& ground = Plate(controls, {.name = "Stick",
                                      .anchor = {0, 0},
                                      .pos = {44, 44},
                                      .size = float2(Size),
                                      .color = Deep.WithAlpha(0.5f),
                                      .corner = Size / 2});
    Box& knob = Plate(ground, {.name = "Knob",
                                  .anchor = {0.5f, 0.5f},
                                  .size = float2(KnobSize),
                                  .color = Foam.WithAlpha(0.9f),
                                  .corner = KnobSize / 2});
    for (const Box* part : {&ground, &knob})
        part->Get<Graphic>()->takesTouches = false;
    stick = ground.Owner().Add<Joystick>();
    stick->area.x = 0.4f;
    stick->reach = Size / 2;
    stick->knobReach = Size * 0.36f;
    stick->knob = knob;
    stick->Owner().SetActive(Device::Now().phone);
    for (const Spot& spot : spots) {
        Box& mark = Plate(controls, {.name = "Spot",
                                        .anchor = {0, 0},
                                        .pivot = float2(0.5f),
                                        .size = float2(MarkSize),
                                        .color = Crest,
                                        .corner = MarkSize / 2});
        mark.Get<Graphic>()->takesTouches = false;
        Icon(mark, Icons[int(spot.action)], {MarkSize / 2, -MarkSize / 2}, 30);
        marks.push_back(mark);
    }
    Button& does = Btn(controls, "",
        {.name = "Btn_Action",
            .anchor = {1, 0},
            .pos = {-166, 84},
            .size = {260, 72},
            .font = 24,
            .color = Sponge,
            .textColor = Ink,
            .corner = 36},
        [this] { DoAction(); });
    does.onEnter = true;
    action = *does.Owner().Get<Box>();
    actionText = &wash::LabelOf(does);
    IconBtn(controls, "", "ic_close",
        {.name = "Btn_EndWalk",
            .anchor = {1, 1},
            .pos = {-44, -44},
            .size = {52, 52},
            .color = Deep},
        [this] { Toggle(); })
        .onEscape = true;
}

void CarWashExplorer::Toggle() {
    WashSounds::Click();
    Exploring = !Exploring;
    makeSolid(Exploring);
    CustomerVehicleController::OnFoot.reset();
    character->SetPose(startPoint, startTurn);
    character->SetActive(Exploring);
    screen->SetActive(Exploring);
    for (const char* canvas : {"HUD", "Wash overlay", "Wash hints", "Car markers"})
        FindObject(canvas)->Get<Canvas>()->SetEnabled(!Exploring);
    hud->cameraManager->followTarget = Exploring ? character : nullptr;
    hud->cameraManager->SetMode(hud->cameraManager->mode);
    if (!Exploring) return;
    ACWToast::Show(
        Device::Now().phone
            ? TX::T("Walk mode: drag left side to walk, right side for camera")
            : TX::T("W, A, S and D walk, Shift runs, drag to look around, Esc goes back"));
}

void CarWashExplorer::OnFrame(float dt) {
    if (!Exploring) return;
    ReadStick();
    Walk(dt);
    CustomerVehicleController::OnFoot = character->Position();
    LookForSpots();
}

void CarWashExplorer::ReadStick() {
    // Who reads or writes on a panel stands still, whatever letters he types.
    if (FindOne<WashPanel>()) return stick->Release();
    // With a mouse one looks around; only fingers need the stick.
    if (!Input::Touches().empty()) stick->Owner().SetActive(true);
    if (stick->Owner().Active()) stick->TakeAny();
    if (!stick->Held()) stick->Push(PushOfKeys(0.75f));
}

void CarWashExplorer::Walk(float dt) {
    constexpr float Least = 0.05f, RunsFrom = 0.6f;
    const float2 pushed = stick->Pushed();
    const float push = glm::length(pushed);
    if (push < Least) return Animate(0);
    const float3 way = WayOf(pushed, hud->cameraManager->Owner().Rotation());
    const float runs = Clamp01((push - RunsFrom) / (1 - RunsFrom));
    const float speed = walkSpeed + runs * (runSpeed - walkSpeed);
    TurnTo(*character, way, turnSpeed * dt);
    character->SetPosition(body.Walk(character->Position(), way * speed * dt));
    Animate(push * speed);
}

void CarWashExplorer::Animate(float speed) const {
    constexpr float Fade = 0.2f;
    auto& animator = *character->Below<Animator>();
    const bool runs = speed > (walkSpeed + runSpeed) / 2 && animator.Has("Run");
    animator.CrossFade(speed == 0 ? "Idle" : runs ? "Run" : "Walk", Fade);
    KeepPace(animator, speed);
}

void CarWashExplorer::LookForSpots() {
    constexpr float MarkHeight = 2.3f, SeenFrom = 40;
    const CarWashSaveData& data = *hud->business->Get<CarWashSaveManager>()->Data;
    const float3 feet = character->Position();
    nearest = nullptr;
    float least = INFINITY;
    for (size_t i = 0; i < spots.size(); ++i) {
        const Spot& spot = spots[i];
        const float distance = glm::distance(spot.point, feet);
        const bool there = !spot.asset || CarWashBusiness::Owned(data, spot.asset);
        const float size = there && distance < SeenFrom
                               ? PlaceOver(*marks[i], spot.point + float3(0, MarkHeight, 0))
                               : 0;
        marks[i]->Owner().SetActive(size > 0);
        marks[i]->SetScale(size);
        if (!there || distance > spot.radius || distance >= least) continue;
        least = distance;
        nearest = &spot;
    }
    action->Owner().SetActive(nearest);
    if (!nearest) return;
    actionText->Set(TX::T(Labels[int(nearest->action)]));
}

void CarWashExplorer::DoAction() {
    if (!nearest) return;
    if (nearest->action == Action::HandWash) return onHandWash();
    if (nearest->action != Action::SelectMachine) return hud->Panel(int(nearest->action)).Toggle();
    const VehicleQueueManager& queue = *hud->forecourt->queue;
    int best = 0;
    const auto apart = [&](int bay) {
        return std::abs(queue.bayX[size_t(bay)] - character->Position().x);
    };
    for (int bay = 1; bay < VehicleQueueManager::Bays; ++bay) {
        if (queue.bayBuilt[size_t(bay)] && apart(bay) < apart(best)) best = bay;
    }
    hud->forecourt->Select(best);
    ACWToast::Show(TX::F("Machine {0} selected", best + 1));
}
