#include "bus_company/bodywork/CorvaSeatDriver.h"

#include "bus_company/bodywork/CabinSeat.h"
#include "people/DrivingHands.h"

float3 CorvaSeatDriver::Seat(const Object& bus, const Object& steer) {
    return bus.ToLocal(steer.Position() - bus.Forward() * Back - bus.Up() * Down);
}

Object* CorvaSeatDriver::Attach(Object& bus) {
    Object* steer = bus.Below("Steer");
    if (!steer) return nullptr;
    Object* driver = Place("Corva/Characters/BusDriverSeat", {.parent = &bus});
    if (!driver) return nullptr;
    driver->name = "Sopir";
    CabinSeat::Take(*driver, bus, Seat(bus, *steer));
    driver->GetOrAdd<DrivingHands>().wheel = steer;
    driver->SetActive(false);
    return driver;
}
