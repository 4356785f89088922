#include "content/train_line/Boarding.h"

#include "content/trains/Cars.h"
#include "content/trains/Stations.h"
#include "content/trains/Trains.h"
#include "engine/objects/World.h"

namespace {

constexpr float Inside = 0.5f;  // metres from the middle of the car

// Where passengers get in and out, in the station's space, on the side of its platform.
std::vector<float3> DoorsOf(const WagonController& wagons, const Object& station) {
    constexpr float FromMiddle = CoachLength / 2 - CouplerReach - 0.75f;
    std::vector<float3> doors;
    for (const Object* wagon : wagons.Wagons()) {
        if (!CarriesPassengers(wagon->name)) continue;
        for (const float end : {-FromMiddle, FromMiddle}) {
            const float z = station.ToLocal(wagon->ToWorld({0, 0, end})).z;
            if (z < PlatformAhead && z > PlatformAhead - PlatformLength)
                doors.push_back({0, PlatformHeight, z});
        }
    }
    return doors;
}

}  // namespace

const WagonController* Boarding::TrainAtPlatform() {
    constexpr float AtStation = 25, Stands = 0.05f;
    if (!train) train = FirstTagged("Player");
    const auto* engine = train ? train->Get<TrainController>() : nullptr;
    if (!engine || engine->currentSpeed > Stands ||
        glm::distance(train->Position(), Owner().Position()) > AtStation)
        return nullptr;
    return train->Get<WagonController>();
}

void Boarding::OnFrame(float dt) {
    constexpr float UntilOpen = 1.2f;
    const WagonController* wagons = TrainAtPlatform();
    stood = wagons ? stood + dt : 0;
    seconds += dt;
    if (stood > UntilOpen && !open) Open(*wagons);
    if (!wagons && open) Close();
    for (Way& way : ways)
        GoOn(way);
    std::erase_if(ways, [](const Way& way) { return !way.walker; });
}

// Each goes to the nearest door, and lets those off who come out of it.
void Boarding::Open(const WagonController& wagons) {
    constexpr float ForOthers = 3.5f, Apart = 0.9f;
    open = true;
    seconds = 0;
    const std::vector<float3> doors = DoorsOf(wagons, Owner());
    if (doors.empty()) return;
    const float3 out(PlatformEdge + 0.9f, 0, 0), in(Inside, 0, 0);
    const auto toWorld = [this](std::vector<float3> way) {
        for (float3& place : way)
            place = Owner().ToWorld(place);
        return way;
    };
    for (size_t i = 0; i < arriving.size(); ++i) {
        if (!arriving[i] || arriving[i]->Owner().Active()) continue;
        const float3 door = doors[i * 3 % doors.size()];
        arriving[i]->Owner().SetPosition(Owner().ToWorld(door + in));
        ways.push_back({arriving[i], false, float(i) * 0.7f});
        arriving[i]->Go(toWorld({door + out, exit}));
    }
    std::vector<int> before(doors.size());
    for (const Ref<Walker>& walker : waiting) {
        if (!walker || !walker->Owner().Active()) continue;
        const float z = Owner().ToLocal(walker->Owner().Position()).z;
        const size_t nearest = std::ranges::min_element(doors, {}, [&](float3 door) {
            return std::abs(door.z - z);
        }) - doors.begin();
        ways.push_back({walker, true, ForOthers + Apart * float(before[nearest]++)});
        walker->Go(toWorld({doors[nearest] + out, doors[nearest] + in}));
    }
}

// Who has one foot in the door travels along, and who is still inside arrives elsewhere.
void Boarding::Close() {
    open = false;
    for (const Way& way : ways) {
        Object& person = way.walker->Owner();
        if (!way.boards) continue;
        way.walker->Halt();
        if (Owner().ToLocal(person.Position()).x < PlatformEdge) person.SetActive(false);
    }
    std::erase_if(ways, [](const Way& way) { return way.boards || !way.walker->Owner().Active(); });
}

void Boarding::GoOn(Way& way) const {
    Object& person = way.walker->Owner();
    way.walker->held = seconds < way.from;
    if (way.walker->held) return;
    if (!way.boards) person.SetActive(true);
    const bool inside = way.boards && Owner().ToLocal(person.Position()).x < PlatformEdge - 0.4f;
    if (!inside && !way.walker->Way().empty()) return;
    person.SetActive(false);
    way.walker = nullptr;
}
