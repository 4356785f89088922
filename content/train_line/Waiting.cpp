#include "content/train_line/Waiting.h"

#include "content/people/People.h"
#include "content/train_line/Boarding.h"
#include "content/trains/Stations.h"
#include "engine/base/Random.h"
#include "people/CorvaPaxProps.h"
#include "people/Sitter.h"

namespace {

constexpr int Looks[] = {0, 6, 5, 1, 9, 2, 15, 7, 14, 3, 24, 18, 10, 11, 16, 23, 19, 12};

Animator& AddWaiting(Object& station, int number, float3 place, float heading) {
    Object& object = station.Add("Passenger");
    object.SetLocalPosition(place);
    object.SetLocalRotation(Euler(0, heading));
    Animator& animator = AddPerson(object, Figures()[Looks[number % std::size(Looks)]]);
    object.Add<CorvaPaxProps>().seed = number;
    return animator;
}

}  // namespace

void PlaceWaiting(Object& station, bool large) {
    constexpr const char* Waits[] = {"Idle", "Phone", "Look", "Idle"};
    constexpr float ToTrack = -90;
    SeededRandom random(large ? 4 : 7);
    int number = random.Int(0, 9);
    for (const float3 bench : StationBenches(large)) {
        if (random.Int(0, 2) == 0) continue;
        const float aside = random.Float(-0.7f, 0.7f);
        AddWaiting(station, number++, bench + float3(0.02f, 0, aside), ToTrack)
            .Play("Sit", random.Float());
    }
    auto& boarding = station.Add<Boarding>();
    boarding.exit = {
        PlatformEdge + PlatformDepth - 0.3f, PlatformHeight, PlatformAhead - PlatformLength / 2};
    // They stand in twos and threes, behind the yellow line.
    const int groups = large ? 7 : 4;
    for (int group = 0; group < groups; ++group) {
        const float z = PlatformAhead - 14 - (PlatformLength - 40) * float(group) / float(groups) -
                        random.Float(0, 8);
        const int people = random.Int(1, 3);
        for (int i = 0; i < people; ++i) {
            const float3 place{
                PlatformEdge + 1.3f + random.Float(0, 1.4f), PlatformHeight, z + 0.8f * float(i)};
            Animator& person = AddWaiting(
                station, number++, place, ToTrack + random.Float(-60, 60));
            person.Play(Waits[random.Int(0, 3)], random.Float());
            boarding.waiting.push_back(person.Owner().Add<Walker>());
        }
    }
    for (int i = 0; i < (large ? 6 : 3); ++i) {
        Object& person = AddWaiting(station, number++, {0, PlatformHeight, 0}, -ToTrack).Owner();
        boarding.arriving.push_back(person.Add<Walker>());
        person.SetActive(false);
    }
}
