/*
 * Keeps the line beside one bus and sends its members in one at a time. Frame sorts the line,
 * gives those who are not climbing yet their places, and lets the first one in when the time has
 * come and the stairs are free. Members leaves out whoever has another busUid by now, so entries
 * may stay in the list after they stopped counting.
 */
#include "bus_company/depot/passengers/BoardingQueue.h"

#include "bus_company/depot/passengers/OnStairs.h"
#include "engine/base/Clock.h"

namespace {

float Apart(float3 a, float3 b) {
    return std::hypot(a.x - b.x, a.z - b.z);
}

}  // namespace

void BoardingQueue::Open(float first, float apart) {
    next = Clock::Time() + first;
    interval = apart;
}

void BoardingQueue::HurryUp(float seconds) {
    next = std::min(next, Clock::Time() + seconds);
}

void BoardingQueue::Join(Passenger& passenger) {
    // The figure of somebody who is in the bus by now may come again as another person.
    std::erase(passengers, &passenger);
    passenger.busUid = busUid;
    passengers.push_back(passenger);
}

float3 BoardingQueue::Place(int number) const {
    // Odd numbers stand 0.12 further out, which makes the line uneven: number 0 is 0.75 from the
    // door, number 1 is 1.12 and number 2 is 1.0.
    const float out = 0.75f + (number >= 1 ? 0.25f : 0) + 0.12f * float(number % 2);
    return bus->ToWorld({door.x - out, 0, door.z - 0.25f - 0.72f * float(number)});
}

float BoardingQueue::DoorX() const {
    return bus->ToWorld(door).x - 0.85f;
}

std::vector<Passenger*> BoardingQueue::Members() const {
    std::vector<Passenger*> members;
    for (const Ref<Passenger>& each : passengers) {
        if (each && each->Working() && each->busUid == busUid) members.push_back(each.Get());
    }
    return members;
}

// Whoever is clearly nearer to the door than the one before gets on first.
void BoardingQueue::PutInOrder() {
    constexpr float Clearly = 0.8f;
    const float3 head = Place(0);
    const auto away = [&](const Ref<Passenger>& each) {
        return each ? Apart(each->Owner().Position(), head) : 0;
    };
    // A gap below 0.8 metres changes nothing, or two people side by side would swap again and
    // again. One pass brings somebody forward by one place at most.
    for (size_t i = 1; i < passengers.size(); ++i) {
        if (away(passengers[i]) + Clearly < away(passengers[i - 1]))
            std::swap(passengers[i], passengers[i - 1]);
    }
}

void BoardingQueue::Frame() {
    constexpr float TooFar = 0.3f, AtHead = 1.0f;
    if (!bus) return;
    PutInOrder();
    Passenger* first = nullptr;
    int number = 0;
    for (Passenger* each : Members()) {
        if (each->climbs) continue;
        const float3 place = Place(number++);
        const float away = Apart(each->Owner().Position(), place);
        if (!each->Stands()) {
            each->MoveEnd(place);
        } else if (away > TooFar) {
            each->GoTo({place}, Passenger::WalkSpeed * 0.7f);
        }
        if (number == 1 && Apart(each->Owner().Position(), place) < AtHead) first = each;
    }
    if (Clock::Time() < next || !OnStairs::FreeToGoIn(*bus)) return;
    // While the stairs are taken this is not reached, so the next frame asks again. With nobody at
    // the head it looks again after 0.3 seconds instead of a whole interval.
    next = Clock::Time() + (first ? interval : 0.3f);
    if (first) first->Do(first->ClimbIn(bus, false));
}
