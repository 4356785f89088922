#include "content/people/People.h"

#include "car_wash/forecourt/ACWPose.h"
#include "content/car_wash/Layout.h"
#include "content/car_wash/Pieces.h"
#include "content/car_wash/Place.h"
#include "people/Stroller.h"

void AddPeople(Scene& scene, const PlacedWash& wash) {
    struct Person {
        int look;
        float3 at;
        float heading;
        const char* state = "Idle";
        bool facesCars = false;
        const char* asset = nullptr;  // without which he would not be there
    };
    constexpr float Path = 0.1f, Floor = 0.24f, Chair = 0.16f;
    constexpr Person People[] = {
        {8, {-9.4f, 0, -11}, 90, "Idle", true},
        {17, {2.2f, Path, -11.5f}, 90, "Idle", true},
        {26, {14, Path, -11}, 90, "Idle", true},
        {4, {-26, 0, -31.5f}, -90, "Idle", true},  // sends them to a bay
        {13, {29.6f, 0, -56.4f}, 180, "Idle", true},
        {0, {-23.2f, Floor, -1.6f}, 90, "Idle", false, "lounge"},
        {5, {-21.2f, Floor, -1.4f}, -90, "Phone", false, "lounge"},
        {9, {-23.4f, Path, -13}, 90, "Idle", false, "cafe"},
        {6, {-21, Path, -13.6f}, -90, "Idle", false, "cafe"},
        {15, {-11.2f, Path, -3}, 90, "Look", true},
        {3, {-11.4f, Path, -1.8f}, 90, "Idle", true},
        {14, {3.1f, Path, -35.4f}, 140, "Phone", false, "garden"},
        {22, {8.6f, Path, -36.4f}, -130, "Look", false, "garden"},
        {11, {27.2f, 0, -14.35f}, 0, "Repair", false, "vacuum"},
        {19, {27.6f, 0, 1.8f}, 180, "Repair", false, "vacuum"},
        {2, {18.6f, Chair, 31}, 180, "Sit", false, "barber"},
        {20, {18.7f, Path, 31.6f}, 180, "Repair", false, "barber"},
        {24, {21.4f, Chair, 31}, 180, "Sit", false, "barber"},
        {16, {21.3f, Path, 31.6f}, 180, "Repair", false, "barber"},
        {8, {-14.5f, Path, 30.2f}, 90, "Repair", false, "workshop"},
        {26, {-17.2f, Path, 32.9f}, 20, "Repair", false, "workshop"},
        {17, {2.2f, Path, 30}, 90, "Repair", false, "detailing"},
        {4, {5.1f, Path, 31.6f}, -90, "Look", false, "detailing"},
    };
    Object& people = scene.Add("People");
    for (const Person& person : People) {
        Object& object = (person.asset ? wash.Built(person.asset) : people).Add("Person");
        object.SetPose(person.at, Euler(0, person.heading));
        AddPerson(object, Figures()[size_t(person.look)]);
        auto& pose = object.Add<ACWPose>();
        pose.state = person.state;
        pose.faceCars = person.facesCars;
    }
    // The others sit, with a telephone or without.
    constexpr int Sitters[] = {6, 14, 2, 18};
    constexpr float SofaHeight = 0.44f;
    const std::vector<Seat> seats = LoungeSeats();
    for (int i = 0; i < std::ssize(Sitters); ++i) {
        Object& object = wash.Built("lounge").Add("Guest");
        const Seat& seat = seats[size_t(i)];
        object.SetPose(seat.place + float3(0, SofaHeight - SeatHeight, 0), Euler(0, seat.heading));
        const Figure& figure = Figures()[size_t(Sitters[i])];
        Animator& animator = AddPerson(object, figure);
        animator.Play("Sit", 0.2f * float(i));
        if (i % 2) animator.Change(MovesFor(figure.build, "Sit_Phone"));
    }
    // Along the road, to and fro, on both sides of where cars turn in.
    constexpr int Looks[] = {1, 10, 12, 23, 7};
    constexpr float2 Ways[] = {
        {-25, layout::HandWashIn.west - 0.6f}, {layout::HandWashIn.east + 0.6f, 26}};
    for (int i = 0; i < std::ssize(Looks); ++i) {
        Object& object = people.Add("Passer-by");
        const float z = -60.2f + 0.35f * float(i);
        const float2 way = Ways[i % 2];
        object.SetPosition({std::lerp(way.x, way.y, 0.2f * float(i)), Path, z});
        AddPerson(object, Figures()[size_t(Looks[i])]);
        auto& stroller = object.Add<Stroller>();
        stroller.ways = {{{way.y, Path, z}}, {{way.x, Path, z}}};
        stroller.waitSeconds = 3 + 4 * float(i);
    }
}
