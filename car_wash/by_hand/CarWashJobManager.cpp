/*
 * Serves cars without end in a chain of coroutines: OnStart prepares the pool and starts ServeAll,
 * which awaits Serve for one car after the other. Serve drives the car in, has RunStage hand each
 * piece of work to the worker, pays, and drives the car out. The car in the bay is CurrentCar,
 * while next is the one invited meanwhile, so two cars can be under way at once. OnFrame merely
 * passes the present state on to the HUD.
 */
#include "car_wash/by_hand/CarWashJobManager.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

namespace {

using Brush = DirtGrid::Brush;

constexpr float LeastDirt = 0.7f;  // with less nobody comes

// Goes by the names of the meshes in any case of letters, so "Wheel_FL", "RearWheel" and
// "left_wheel_2" are all found. A car whose wheels are called otherwise slides along with still
// wheels.
std::vector<Object*> WheelsOf(const Object& car) {
    std::vector<Object*> wheels;
    for (const MeshRenderer* part : car.AllBelow<MeshRenderer>(Find::All)) {
        const std::string name = Lower(part->Owner().name);
        if (name.starts_with("wheel") || name.ends_with("wheel") ||
            name.find("wheel_") != name.npos)
            wheels.push_back(&part->Owner());
    }
    return wheels;
}

}  // namespace

void CarWashJobManager::OnStart() {
    // The least a car can bring: the lowest dirt, no bonus, and endless time so that there is no
    // tip. With the default fare that is (0.7 * 0.5 + 0.8) * 35000 = 40250, rounded to 40000.
    // Invite draws no dirt below LeastDirt, so the promise holds.
    if (hud) hud->leastPay = reward->Calculate(LeastDirt, 0, 0, INFINITY).total;
    for (const Ref<VehicleDirtController>& car : carPool) {
        car->Setup();
        car->Owner().SetActive(false);
    }
    // NextCar divides by the number of cars, so an empty pool must not get that far.
    if (!carPool.empty()) Start(ServeAll());
}

Routine CarWashJobManager::ServeAll() {
    while (true) {
        co_await Serve();
        ++jobsDone;
    }
}

// Never the same one twice, if there are others.
VehicleDirtController& CarWashJobManager::NextCar() {
    const int cars = int(carPool.size());
    int index = Random::Int(0, cars - 1);
    // Of three cars, drawing 2 again gives (2 + 1) % 3 = 0. A single car gives (0 + 1) % 1 = 0 and
    // comes again. The -1 at the start matches no draw.
    if (index == lastIndex) index = (index + 1) % cars;
    lastIndex = index;
    return *carPool[size_t(index)];
}

// The first one waits in the garage already; the others come along the road.
void CarWashJobManager::Invite() {
    next = NextCar();
    next->dirtiness = Random::Float(LeastDirt, 1);
    next->ResetDirt(next->dirtiness, Random::Int(0, 99'998));
    if (road && CurrentCar) road->Fetch(*next);
}

Routine CarWashJobManager::Serve() {
    // Already invited during the last wash if there is a road and more than one car; otherwise it
    // is done now.
    if (!next) Invite();
    co_await Until([this] { return !road || road->Arrived(); });
    VehicleDirtController& car = *next;
    // Emptying next is what lets the check above invite again for the following round.
    CurrentCar = std::exchange(next, nullptr);
    // Placed before it is shown, or it could appear for a moment where it was last.
    car.Owner().SetPose(entryPoint->Position(), entryPoint->Rotation());
    car.Owner().SetActive(true);
    stages->Set(Stage::Arriving);
    if (cameraDirector) cameraDirector->Focus(car, worker->Owner());
    co_await Drive(car.Owner(), entryPoint, bayPoint);
    co_await Seconds(0.6f);

    rested = 0;
    const double start = Clock::Time();
    for (const Stage stage : {Stage::PreWash, Stage::Foam, Stage::Scrub, Stage::Rinse}) {
        stages->Set(stage);
        co_await RunStage(stage, WashStageController::BrushFor(stage), stages->DoneThreshold(stage),
            stages->TimeLimit(stage));
    }
    stages->Set(Stage::DryPolish);
    co_await RunStage(Stage::DryPolish, Brush::Dry, stages->dryDone, stages->dryTime);
    // Between drying and polishing, so that the next car is on its way while this one is finished.
    // With a single car Invite would pick the one in the bay and make it dirty again under the
    // worker's hands.
    if (road && carPool.size() > 1) Invite();
    co_await RunStage(Stage::DryPolish, Brush::Polish, stages->polishDone, stages->polishTime);
    co_await worker->ReturnTool();

    car.PlayShine();
    if (cameraDirector) cameraDirector->ShowcaseShot();
    worker->animCtl->Play(WorkerAnimationController::Action::Sweat, 0.3f);
    co_await Seconds(2.2f);

    stages->Set(Stage::Payment);
    // The time without a watcher is taken off, so a rest does not cost the tip.
    const auto receipt = reward->Calculate(car.dirtiness, car.Cleanliness(), car.PolishAmount(),
        float(Clock::Time() - start) - rested);
    // Before the receipt is shown, as that is handed the new balance.
    reward->Pay(receipt);
    OnPaid(receipt);
    if (hud) hud->ShowReceipt(receipt, reward->Balance());
    co_await Seconds(3.2f);

    if (hud) hud->HideReceipt();
    stages->Set(Stage::Leaving);
    worker->GoIdleAt(workerHome->Position());
    if (cameraDirector) cameraDirector->LookAfter();
    co_await Drive(car.Owner(), bayPoint, exitPoint);
    if (road)
        road->SeeOff(car);
    else
        car.Owner().SetActive(false);
    stages->Set(Stage::Waiting);
    co_await Seconds(1.2f);
}

// Asks anew in every frame whether the worker shall work, and ends when his callback sets
// stageDone. Unwatched in PreWash or Foam, he is sent home and the time counts as rest; from Scrub
// on he works in any case. This relies on the order of the stages in the enum. After a rest
// BeginStage is called again with the whole timeout.
Routine CarWashJobManager::RunStage(Stage stage, Brush brush, float doneAt, float timeout) {
    stageDone = false;
    for (bool works = false; !stageDone;) {
        const bool shall = watched() || stage >= Stage::Scrub;
        if (shall && !works)
            worker->BeginStage(
                stage, brush, *CurrentCar, doneAt, [this] { stageDone = true; }, timeout);
        if (!shall && works) worker->GoIdleAt(workerHome->Position());
        works = shall;
        if (!works) rested += Clock::FrameTime();
        stages->UpdateProgress(CurrentCar.Get());
        co_await NextFrame();
    }
    // Once more, as the last work was done after the progress was last taken in the loop.
    stages->UpdateProgress(CurrentCar.Get());
}

Routine CarWashJobManager::Drive(Ref<Object> car, Ref<Object> from, Ref<Object> to) {
    constexpr float Shortest = 1.5f, WheelRadius = 0.33f;
    // At 2.4 metres a second, 12 metres take 5 seconds, while 2.4 metres would take 1 and are
    // stretched to 1.5.
    const float seconds = std::max(
        Shortest, glm::distance(from->Position(), to->Position()) / driveSpeed);
    const std::vector<Object*> wheels = WheelsOf(*car);
    const double start = Clock::Time();
    for (float share = 0; share < 1;) {
        co_await NextFrame();
        share = Clamp01(float(Clock::Time() - start) / seconds);
        const float eased = SmoothStep(share);
        const float3 before = car->Position();
        car->SetPose(Blend(from->Position(), to->Position(), eased),
            glm::slerp(from->Rotation(), to->Rotation(), eased));
        // Taken from the way really covered in this frame, so the wheels follow the easing: 0.04
        // metres on a radius of 0.33 are about 7 degrees.
        const float turned = glm::degrees(glm::distance(before, car->Position()) / WheelRadius);
        for (Object* wheel : wheels)
            wheel->SetLocalRotation(wheel->LocalRotation() * Euler(turned, 0));
    }
}

void CarWashJobManager::OnFrame(float) {
    // CurrentCar stays set after a car has left, so its last values remain on show until the next
    // one drives in.
    if (!hud || !CurrentCar || !CurrentCar->Ready()) return;
    hud->UpdateHUD(stages->Current, stages->StageProgress, CurrentCar->Cleanliness(),
        worker->Status, reward->Balance(), jobsDone);
}
