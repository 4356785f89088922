#pragma once

#include "bus_company/depot/passengers/Passenger.h"

// Those who want to get on one bus. They stand beside it from the door on, move up, and climb in
// one by one.
class BoardingQueue {
public:
    BoardingQueue(Object& bus, float3 door, int busUid) : bus(bus), door(door), busUid(busUid) {}

    // Seconds until the first one may climb in, and then between one and the next.
    void Open(float first, float apart);
    void HurryUp(float seconds);  // the next one climbs in within so many

    void Join(Passenger& passenger);
    float3 NextPlace() const { return Place(int(passengers.size())); }
    float3 Place(int number) const;
    float DoorX() const;  // where they walk up to it
    void Frame();

    // Who has left the depot or waits for another bus counts no longer.
    std::vector<Passenger*> Members() const;

    const Ref<Object> bus;
    const float3 door;  // in the space of the bus
    const int busUid;

private:
    void PutInOrder();

    std::vector<Ref<Passenger>> passengers;
    double next = 0;
    float interval = 1.2f;
};
