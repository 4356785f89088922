/*
 * Lets people out of an arriving bus and sends them on their way. Unload spreads them over the
 * time the door is open, GetOff draws a destination for each, and RestInTerminal seats some of
 * them in the lounge before they go home. The lounge is set up on first use and then kept, so the
 * pointer to it stays good while a passenger sits.
 */
#include "app/graphics/CorvaGraphics.h"
#include "bus_company/bodywork/CorvaDoor.h"
#include "bus_company/depot/passengers/CorvaPassengerLife.h"
#include "bus_company/depot/passengers/FootWays.h"
#include "engine/base/Random.h"
#include "engine/objects/World.h"
#include "people/Sitter.h"

#include <cmath>

void CorvaPassengerLife::Unload(Object& bus, int people, float seconds) {
    constexpr float SecondsEach = 0.6f;
    if (!Shows(bus)) return;
    // As many as can get off while the door stands open.
    const float open = seconds - 2 * CorvaDoor::OpenSec;
    const int wanted = std::clamp(
        int(std::nearbyint(people / 5.0f * CorvaGraphics::CrowdScale())), 2, 7);
    // With 3 seconds open there is time for five. If four are wanted, four come, 3 * 0.8 / 4 = 0.6
    // seconds apart. Even a very short stop lets one out.
    const int count = std::min(wanted, std::max(1, int(open / SecondsEach)));
    const float apart = std::clamp(open * 0.8f / float(count), 0.45f, 1.1f);
    for (int i = 0; i < count; ++i) {
        After(apart * float(i), [this, bus = Ref<Object>(bus)] {
            // The figure is taken only when its turn comes, so the limit on people counts at that
            // moment, and none is used up for a bus that is gone.
            Passenger* passenger = bus ? Next() : nullptr;
            if (!passenger) return;
            passenger->Appear(bus->Position(), bus->Forward());
            passenger->Do(GetOff(*passenger, bus));
        });
    }
}

Routine CorvaPassengerLife::GetOff(Passenger& passenger, Ref<Object> bus) {
    co_await passenger.StepDown(bus);
    // One draw decides: 35 percent go to the street, 25 to a car, 20 to a motorcycle, and the rest
    // into the terminal.
    const float speed = Passenger::WalkSpeed * Random::Float(0.9f, 1.15f), where = Random::Float();
    if (where < 0.35f)
        co_await passenger.WalkOff(FootWays::ToStreet(), speed);
    else if (where < 0.60f)
        co_await passenger.WalkOff(FootWays::ToCar(), speed);
    else if (where < 0.80f)
        co_await passenger.WalkOff(FootWays::ToMotorcycle(), speed);
    else
        co_await RestInTerminal(passenger);
}

Routine CorvaPassengerLife::RestInTerminal(Passenger& passenger) {
    constexpr float3 West{-1, 0, 0};
    constexpr float InFront = 0.42f;  // metres
    const float3 door = FootWays::DoorOutside + float3(0, 0, Random::Float(-0.5f, 0.5f));
    LoungeSeats* seats = Lounge();
    const auto seat = seats ? seats->Take() : std::nullopt;
    // Without a lounge or a free seat they just walk in and end their way inside.
    if (!seat) {
        co_await passenger.WalkOff({door, FootWays::DoorInside,
            {Random::Float(-40.2f, -39.6f), 0, Random::Float(-31.5f, -29.6f)}});
        co_return;
    }
    std::vector<float3> way{door, FootWays::DoorInside};
    std::ranges::copy(seats->WayTo(seat->place), std::back_inserter(way));
    way.push_back(seat->place + West * InFront);
    co_await passenger.Walk(way);
    co_await passenger.SitFor(Random::Float(40, 110), West);

    // The way in, turned round, leads from the seat back through the same spot at the door, and
    // the street follows.
    std::vector<float3> home = seats->WayTo(seat->place);
    std::ranges::reverse(home);
    home.insert(home.end(), {FootWays::DoorInside, door});
    std::ranges::copy(FootWays::ToStreet(), std::back_inserter(home));
    co_await passenger.WalkOff(home, Passenger::WalkSpeed * Random::Float(0.9f, 1.1f));
}

LoungeSeats* CorvaPassengerLife::Lounge() {
    // If the object is not found, nothing is stored, and the next call searches again.
    const Object* middle = lounge ? nullptr : FindObject("CV_TerminalLounge");
    if (middle) {
        std::vector<float3> held;
        for (const Sitter* each : FindAll<Sitter>())
            held.push_back(each->Owner().Position());
        lounge.emplace(middle->Position(), held);
    }
    return lounge ? &*lounge : nullptr;
}
