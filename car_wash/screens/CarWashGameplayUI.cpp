#include "car_wash/screens/CarWashGameplayUI.h"

#include "car_wash/business/ACWToast.h"
#include "car_wash/screens/CarMarkers.h"
#include "car_wash/screens/PackageChoice.h"
#include "car_wash/screens/ResultCard.h"
#include "engine/base/TX.h"

void CarWashGameplayUI::OnStart() {
    Box& screen = *Canvas::Make("Wash overlay", 1).Get<Box>();
    // Wherever a car drives, what hangs over it never covers a button.
    Box& overCars = *Canvas::Make("Car markers", -1).Get<Box>();
    Box& above = *Canvas::Make("Wash hints", 1).Get<Box>();
    PopText& pop = PopText::Add(above);
    FirstHints& hints = FirstHints::Add(above);

    auto& choice = screen.Owner().Add<PackageChoice>();
    choice.business = hud->business;
    choice.forecourt = hud->forecourt;
    choice.overCars = overCars;
    choice.pop = pop;
    choice.hints = hints;

    auto& markers = screen.Owner().Add<CarMarkers>();
    markers.forecourt = hud->forecourt;
    markers.overCars = overCars;
    markers.pop = pop;
    markers.hints = hints;
    markers.spray = spray;

    auto& result = screen.Owner().Add<ResultCard>();
    result.business = hud->business;
    result.forecourt = hud->forecourt;
    result.sparkle = sparkle;

    for (const Ref<WashSequenceController>& bay : hud->forecourt->queue->sequences) {
        faults.push_back(bay->OnFault.Listen([number = bay->bayIndex + 1] {
            ACWToast::Show(TX::F("Machine {0} has a fault - tap the wrench icon", number));
        }));
    }
}

// Why no car comes to a machine that has nothing to do; nothing if one may.
std::string CarWashGameplayUI::KeptEmpty(const WashSequenceController& bay) const {
    const VehicleQueueManager& queue = *hud->forecourt->queue;
    const bool waits = bay.State == WashSequenceController::MachineState::WaitingForVehicle;
    if (!waits || queue.SentTo(bay.bayIndex)) return "";
    if (!queue.bayOpen[size_t(bay.bayIndex)]) return TX::T("Machine closed");
    if (queue.routeMode < 0 || queue.routeMode == bay.bayIndex) return "";
    return TX::F("All cars go to machine {0}", queue.routeMode + 1);
}

void CarWashGameplayUI::OnFrame(float) {
    const WashSequenceController& bay = hud->forecourt->Selected();
    const bool asks = bay.AwaitingChoice && bay.Current && bay.Current->chosen < 0;
    hud->statusOverride = bay.Fault        ? TX::T("Machine jammed! Tap")
                          : bay.Inspecting ? TX::T("Check the spots!")
                          : asks           ? TX::T("Choose a package")
                                           : KeptEmpty(bay);
}
