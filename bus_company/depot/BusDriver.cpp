#include "bus_company/depot/BusDriver.h"

#include "bus_company/bodywork/CabinSeat.h"
#include "bus_company/bodywork/CorvaSeatDriver.h"
#include "engine/animation/OwnEyes.h"

void BusDriver::OnCreate() {
    driver = CorvaSeatDriver::Attach(Owner());
    wheel = Owner().Below("Steer");
    if (wheel) straight = wheel->LocalRotation();
}

void BusDriver::Show(const Mover& bus) {
    constexpr float TurnsOfWheel = 9;  // for one of the front wheels
    if (!driver) return;
    driver->SetActive(bus.Driving());
    if (std::exchange(shines, !inHisEyes) == inHisEyes) CabinSeat::Shine(*driver, shines);
    if (auto& sight = driver->GetOrAdd<OwnEyes>(); inHisEyes)
        sight.Open();
    else
        sight.Close();
    if (bus.Driving())
        wheel->SetLocalRotation(straight * Euler(0, 0, -TurnsOfWheel * bus.steering));
}
