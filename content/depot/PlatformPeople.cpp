#include "content/depot/PlatformPeople.h"

#include "bus_company/depot/passengers/CorvaPassengerLife.h"
#include "bus_company/depot/passengers/FootWays.h"
#include "bus_company/depot/passengers/LoungeSeats.h"
#include "bus_company/depot/passengers/Pedestrian.h"
#include "content/depot/Pieces.h"
#include "content/people/People.h"
#include "engine/base/Random.h"
#include "people/CorvaPaxProps.h"
#include "people/FeetOnGround.h"
#include "people/Sitter.h"
#include "people/Stroller.h"

#include <optional>

namespace {

constexpr float West = -23.5f, East = 17.5f, Top = 0.22f;

// Nobody stands in another, in a post or in the railing.
class Places {
public:
    // The one of a few that is farthest from all others.
    float3 Free(float fromZ, float toZ, float fromX = West, float toX = East) {
        constexpr int Tries = 12;
        float3 best(0);
        float farthest = -1;
        for (int i = 0; i < Tries; ++i) {
            const float3 place{random.Float(fromX, toX), Top, random.Float(fromZ, toZ)};
            float nearest = East - West;
            for (float3 other : taken)
                nearest = std::min(nearest, glm::distance(place, other));
            if (nearest <= farthest) continue;
            farthest = nearest;
            best = place;
        }
        taken.push_back(best);
        return best;
    }
    SeededRandom random{7};

private:
    std::vector<float3> taken;
};

// The benches of one garage level. Who sits there comes and goes with them.
struct Seating {
    Object* shelter;
    std::vector<float3> benches;
    int taken = 0;

    std::optional<float3> Next() {
        constexpr int SeatsOfABench = 3;
        constexpr float SeatsApart = 0.6f;
        const int count = int(benches.size());
        if (!shelter || taken == count * SeatsOfABench) return {};
        const int seat = taken++;
        const float aside = float((seat / count + 1) % SeatsOfABench - 1) * SeatsApart;
        return benches[seat % count] + float3(aside, 0, -0.02f);
    }
};

Object* Piece(const Scene& scene, std::string_view name) {
    for (Object* root : scene.Roots()) {
        if (Object* found = root->Below(name)) return found;
    }
    return nullptr;
}

void AddSitter(
    Object& parent, const Figure& figure, float3 seat, SeededRandom& random, float heading = 0) {
    constexpr std::string_view SeatedIn[] = {
        SeatedClip, "Sit_LeanBack", "Sit_Selonjor", "Sit_Phone"};
    Object& object = parent.Add(CorvaPassengerLife::Bystander);
    object.SetPose(seat, Euler(0, heading + random.Float(-7, 7)));
    Animator& animator = AddPerson(object, figure);
    animator.Play("Sit", random.Float());
    animator.Change(MovesFor(figure.build, SeatedIn[random.Int(0, 3)]));
    object.Add<CorvaPaxProps>().seed = random.Int(1, 9999);
    object.Add<Sitter>().sitsSeconds = random.Float(10, 70);
}

// By the order of the looks: grown-ups come more often than children and conductors.
constexpr int Wardrobe[] = {0, 6, 5, 1, 9, 2, 15, 7, 14, 3, 24, 18, 10, 11, 6, 23, 16, 0, 19, 12,
    15, 9, 20, 25, 4, 24, 5, 18, 21};

// They wait in the terminal, far from the aisle, so that others find a seat without stepping over
// their feet.
void FillLounge(Scene& scene, SeededRandom& random) {
    struct Seat {
        int row, number;
    };
    constexpr Seat Taken[] = {{0, 17}, {0, 16}, {1, 0}, {0, 1}, {1, 17}, {2, 16}, {2, 1}, {1, 14}};
    constexpr float West = -90, Floor = 0.04f;
    Object* lounge = Piece(scene, "CV_TerminalLounge");
    if (!lounge) return;
    int person = 3;
    const float3 middle = lounge->Position() + float3(0, Floor, 0);
    for (Seat each : Taken) {
        const float3 place = LoungeSeats::SeatAt(middle, each.row, each.number);
        AddSitter(*lounge, Figures()[Wardrobe[person++]], place, random, West);
    }

    // Clerks behind the ticket counter, and somebody who buys a ticket.
    constexpr int Clerk = 22, Customer = 14;
    constexpr float Behind = -4.95f, Before = -3.5f;  // metres from the middle
    struct AtCounter {
        int look;
        float x, window;
    };
    for (AtCounter each :
        {AtCounter{Clerk, Behind, 1}, {Clerk, Behind, -3}, {Customer, Before, -3}}) {
        Object& object = lounge->Add(CorvaPassengerLife::Bystander);
        object.SetPose(
            middle + float3(each.x, 0, each.window), Euler(0, each.x < -4 ? -West : West));
        AddPerson(object, Figures()[size_t(each.look)]).Play("Idle", random.Float());
    }
}

// They come along the street, buy a ticket, wait on the platform, and go home again.
void AddVisitors(Scene& scene, Places& places) {
    constexpr int Looks[] = {10, 15, 6, 23, 2, 5};
    constexpr float3 OnPavement{-33.3f, 0, -21.5f}, AtZebra{-33.3f, 0, -16.5f},
        OverZebra{-25.3f, 0, -16.5f};
    constexpr float Apart = 0.75f;
    SeededRandom& random = places.random;
    int person = 0;
    for (int look : Looks) {
        Object& object = scene.Add(CorvaPassengerLife::Bystander);
        AddPerson(object, Figures()[size_t(look)]);
        object.Add<CorvaPaxProps>().seed = 100 + person;
        object.Add<Walker>().findsGround = true;
        object.Add<FeetOnGround>();
        object.Add<Pedestrian>().speed = random.Float(1.15f, 1.45f);
        auto& stroller = object.Add<Stroller>();
        stroller.waitSeconds = random.Float(8, 25);

        const float3 counter = FootWays::Counter + float3(0, 0, 2 + Apart * float(person));
        const float3 platform = places.Free(-14.6f, -14.4f, West, 5);
        std::vector<float3> home = FootWays::ToStreet();
        home.back().x -= 2 * Apart * float(person + 1);
        std::vector<float3> come(home.rbegin(), home.rend());
        home.insert(home.begin(), {OverZebra, AtZebra, OnPavement});
        come.insert(come.end(), {FootWays::DoorOutside, FootWays::DoorInside, counter});
        stroller.ways = {come,
            {FootWays::DoorInside, FootWays::DoorOutside, OnPavement, AtZebra, OverZebra, platform},
            home};
        // Each of them is somewhere else on this round.
        std::ranges::rotate(stroller.ways, stroller.ways.begin() + person % 3);
        object.SetPosition(stroller.ways.back().back());
        ++person;
    }
}

}  // namespace

void PlacePlatformPeople(Scene& scene, int count) {
    constexpr const char* Waiting[] = {"Idle", "Phone", "Look", "Idle"};
    Places places;
    SeededRandom& random = places.random;
    Seating seatings[] = {
        {Piece(scene, "Shelters"), ShelterBenches()}, {Piece(scene, "Canopy"), CanopyBenches()}};
    for (int i = 0; i < count; ++i) {
        const Figure& figure = Figures()[Wardrobe[i % std::size(Wardrobe)]];
        const int kind = random.Int(0, 3);
        if (kind == 1) {
            for (Seating& seating : seatings) {
                if (const auto seat = seating.Next())
                    AddSitter(*seating.shelter, figure, *seat, random);
            }
            continue;
        }
        Object& object = scene.Add(CorvaPassengerLife::Bystander);
        Animator& animator = AddPerson(object, figure);
        object.Add<CorvaPaxProps>().seed = i;
        if (kind == 2) {
            const float z = random.Float(-14.7f, -14.3f);
            object.SetPose({random.Float(West, East), Top, z}, Euler(0, i % 2 ? 90 : -90));
            auto& stroller = object.Add<Stroller>();
            stroller.ways = {{places.Free(z, z, 0, East)}, {places.Free(z, z, West, -8)}};
            if (i % 2 == 0) std::swap(stroller.ways[0], stroller.ways[1]);
            stroller.waitSeconds = random.Float(1, 12);
        } else {
            const bool ahead = random.Int(0, 1);  // of the railing
            object.SetPose(ahead ? places.Free(-11.0f, -10.75f) : places.Free(-12.1f, -11.65f),
                Euler(0, random.Float(-55, 55)));
            animator.Play(Waiting[random.Int(0, 3)], random.Float());
        }
    }
    if (count == 0) return;
    FillLounge(scene, random);
    AddVisitors(scene, places);
}
