#pragma once

#include "car_wash/by_hand/CarWashCameraDirector.h"
#include "car_wash/by_hand/CarWashHUD.h"
#include "car_wash/by_hand/CarWashRewardManager.h"
#include "car_wash/by_hand/RoadToBay.h"
#include "car_wash/by_hand/WorkerAIController.h"

// Runs the bay in which cars are washed by hand: one car after the other drives in, is washed in
// five stages, paid for in coins, and drives out.
class CarWashJobManager : public Component {
public:
    std::vector<Ref<VehicleDirtController>> carPool;  // they wait unseen
    Ref<Object> entryPoint, bayPoint, exitPoint, workerHome;
    Ref<WorkerAIController> worker;
    Ref<WashStageController> stages;
    Ref<CarWashRewardManager> reward;
    Ref<CarWashHUD> hud;                        // none is needed
    Ref<CarWashCameraDirector> cameraDirector;  // neither is this
    Ref<RoadToBay> road;                        // without one, cars stay in the garages
    float driveSpeed = 2.4f;                    // metres a second
    // Whether somebody looks. If not, he has a rest, and coins for nothing there are none. Who stayed
    // until the foam was on is paid for that car though he leaves: it is finished without him.
    std::function<bool()> watched = [] { return true; };

    Ref<VehicleDirtController> CurrentCar;
    Event<const CarWashRewardManager::Receipt&> OnPaid;

    void OnStart() override;
    void OnFrame(float dt) override;

private:
    using Stage = WashStageController::Stage;

    Routine ServeAll();
    Routine Serve();
    Routine RunStage(Stage stage, DirtGrid::Brush brush, float doneAt, float timeout);
    Routine Drive(Ref<Object> car, Ref<Object> from, Ref<Object> to);
    VehicleDirtController& NextCar();
    void Invite();

    Ref<VehicleDirtController> next;
    int lastIndex = -1;
    int jobsDone = 0;
    bool stageDone = false;
    float rested = 0;  // seconds of this car's wash
};
