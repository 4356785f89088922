#include "content/town_life/Crowd.h"

#include "content/town/Ground.h"
#include "content/town/Plan.h"
#include "content/town/Plots.h"
#include "content/town/StreetSide.h"
#include "content/town_life/FootSignals.h"
#include "content/town_life/Footway.h"
#include "content/town_life/Rounds.h"
#include "content/town_life/Townspeople.h"
#include "driving/town/pedestrians/NPCPool.h"
#include "driving/town/streets/Flat.h"
#include "engine/base/Random.h"
#include "engine/objects/World.h"

namespace {

using enum NPCHabits::Mode;

constexpr float3 Market{60, 0, 130};

// How many stroll along each side of a street: one on so many metres.
float ApartOn(StreetKind kind, float fromMarket) {
    switch (kind) {
    case StreetKind::Avenue: return fromMarket < 500 ? 13 : 26;
    case StreetKind::Street: return fromMarket < 450 ? 17 : 34;
    case StreetKind::Lane: return 36;
    case StreetKind::Country: return 130;
    case StreetKind::Pass: return 400;
    }
    return 50;
}

class Crowd {
public:
    explicit Crowd(std::vector<NPCSpot>& spots) : spots(spots) {}

    // Who stands or sits comes first: the others walk round them.
    void EatAtStalls();
    void EatAtWarungs();
    void WaitForBuses();
    void MeetOnSquare();
    void CrossStreets(const std::vector<Ref<FootSignal>>& signals);
    void StrollAlongStreets();

private:
    int Anybody(bool cycles = false);
    int Quick();  // enough for a wide street
    NPCSpot& AddWalker(std::vector<float3> way, int who);
    void AddResting(const mat4& place, float3 at, float heading, const char* state);

    std::vector<NPCSpot>& spots;
    Obstacles obstacles;
    SeededRandom random{11};
    std::array<Build, 2> lately;
    size_t next = 0;
};

// Few are at work in the street, and nobody stands beside his double.
int Crowd::Anybody(bool cycles) {
    constexpr int WorkersOneIn = 6;
    const auto& people = Townspeople();
    for (;;) {
        const int who = random.Int(0, int(people.size()) - 1);
        const Build& build = people[who].figure->build;
        if (people[who].cycles != cycles || std::ranges::count(lately, build) ||
            (build.fingers && random.Int(1, WorkersOneIn) > 1))
            continue;
        lately[next++ % lately.size()] = build;
        return who;
    }
}

int Crowd::Quick() {
    constexpr float Pace = 0.95f;
    int who;
    do
        who = Anybody();
    while (Townspeople()[who].Pace() < Pace);
    return who;
}

NPCSpot& Crowd::AddWalker(std::vector<float3> way, int who) {
    const Townsperson& person = Townspeople()[who];
    NPCSpot& spot = spots.emplace_back();
    spot.figure = who;
    spot.mode = BolakBalik;
    spot.animBaseSpeed = person.Pace();
    spot.speed = person.Pace() * random.Float(0.92f, 1.12f);
    if (person.cycles) spot.moveState = "Ride", spot.stopState = "Astride";
    spot.localPos = way.front();
    spot.anchorLocal = way[way.size() / 2];
    spot.points = std::move(way);
    return spot;
}

void Crowd::AddResting(const mat4& place, float3 at, float heading, const char* state) {
    const float3 spot = float3(place * float4(at, 1));
    NPCSpot& somebody = spots.emplace_back();
    somebody.figure = Anybody();
    somebody.stopState = state;
    somebody.localPos = somebody.anchorLocal = spot;
    somebody.localRot = glm::quat_cast(place) * Euler(0, heading);
    obstacles.Add(Flat(spot), BodyRadius);
}

void Crowd::EatAtStalls() {
    constexpr float Up = 0.04f;
    for (const mat4& stall : PlacesOf(AddStall)) {
        AddResting(stall, {0.2f, Up, -1.75f}, 0, "Idle");  // who sells
        for (const float side : {-1.0f, 1.0f}) {
            if (random.Int(0, 2)) AddResting(stall, {side * 1.5f, Up, -0.5f}, -90 * side, "Sit");
        }
        if (random.Int(0, 1)) AddResting(stall, {-0.4f, Up, -0.15f}, 180, "Phone");
    }
}

// Small open shops with a bench before the counter.
void Crowd::EatAtWarungs() {
    for (const Plot& plot : Plots()) {
        if (plot.size != WarungPlot) continue;
        AddResting(plot.pose, {random.Float(-1.2f, 1.2f), 0, -2.1f}, 0, "Idle");
        for (const float seat : {-1.1f, 0.0f, 1.1f}) {
            if (random.Int(0, 1)) AddResting(plot.pose, {seat, 0, -0.6f}, 180, "Sit");
        }
    }
}

void Crowd::WaitForBuses() {
    constexpr float Up = 0.04f;
    for (const mat4& shelter : PlacesOf(AddBusShelter)) {
        for (const float seat : {-1.35f, -0.45f, 0.45f, 1.35f}) {
            if (random.Int(0, 2)) AddResting(shelter, {seat, Up, -1.15f}, 0, "Sit");
        }
        AddResting(shelter, {-2.7f, Up, -0.7f}, random.Float(-40, 60), "Look");
        if (random.Int(0, 1))
            AddResting(shelter, {2.8f, Up, -0.6f}, random.Float(-60, 20), "Phone");
    }
}

// Along the two paths that meet at the flag, and round it.
void Crowd::MeetOnSquare() {
    constexpr float Up = 0.06f, ToFlag = 8, ToEdge = 3, PathHalf = 1.5f;
    const TownPlan::Area& square = PlanOfTown().square;
    if (square.from == square.to) return;
    const float2 middle = (square.from + square.to) / 2.0f, half = (square.to - square.from) / 2.0f;
    const auto onGround = [&](float2 place) {
        return float3(place.x, GroundHeight(place) + Up, place.y);
    };
    for (const float2 way : {float2(1, 0), float2(-1, 0), float2(0, 1), float2(0, -1)}) {
        const float length = std::abs(glm::dot(half, way)) - ToEdge;
        for (int i = 0; i < 10; ++i) {
            const float2 aside = float2(way.y, -way.x) * (PathHalf * (2 * float(i) / 9 - 1));
            const float from = random.Float(ToFlag, length / 2),
                        to = random.Float(from + 20, length);
            AddWalker({onGround(middle + way * from + aside), onGround(middle + way * to + aside)},
                Anybody());
        }
    }
    constexpr const char* Pastimes[] = {"Idle", "Phone", "Look", "Idle"};
    for (int i = 0; i < 14; ++i) {
        const float turn = 360 * float(i / 2) / 7 + 9 * float(i % 2);  // in twos, face to face
        const float2 place = middle + 5.6f * float2(std::sin(glm::radians(turn)),
                                                 std::cos(glm::radians(turn)));
        AddResting(Shifted(onGround(place)), {0, 0, 0}, turn + (i % 2 ? -90.0f : 90.0f),
            Pastimes[random.Int(0, 3)]);
    }
}

// On zebras, each in a line of his own. They come along the street, wait at the kerb and go on
// along the other side.
void Crowd::CrossStreets(const std::vector<Ref<FootSignal>>& signals) {
    constexpr float Lines[] = {0.9f, 1.6f, 2.3f, 3.0f}, Comes = 24, Waits = 0.45f, Steps = 0.3f;
    constexpr float Fast = 1.5f;  // they have ten seconds
    size_t next = 0;
    for (const StreetNet::Junction& junction : Streets().Junctions()) {
        if (!junction.signals || next == signals.size()) continue;
        const Ref<FootSignal>& signal = signals[next++];
        for (const StreetNet::Arm& arm : junction.arms) {
            const StreetNet::Piece& piece = Streets().Pieces()[arm.piece];
            const Walk walk(piece);
            const float half = arm.profile.Half();
            if (walk.Length() < 2 * Comes) continue;
            const auto along = [&](float away) { return arm.begins ? away : walk.Length() - away; };
            for (const float line : Lines) {
                const auto footway = [&](float side) {
                    return MakeFootway(piece,
                        {side, along(line), along(line + random.Float(Comes / 2, Comes)),
                            random.Float(0.8f, arm.profile.footpath - 0.4f)},
                        obstacles);
                };
                std::vector<float3> way = footway(-1), beyond = footway(1);
                std::ranges::reverse(way);
                const auto add = [&](float aside, float up) {
                    way.push_back(walk.At(along(line), aside, up));
                };
                add(-half - Waits, KerbHeight);
                const int kerb = int(way.size()) - 1;
                add(-half + Steps, 0.02f);
                add(half - Steps, 0.02f);
                add(half + Waits, KerbHeight);
                way.insert(way.end(), beyond.begin(), beyond.end());
                NPCSpot& spot = AddWalker(std::move(way), Quick());
                spot.anchorLocal = junction.middle;
                spot.speed = Fast;
                spot.signal = signal;
                spot.kerbs = {kerb, kerb + 3};
            }
        }
    }
}

// Two in three are on their way somewhere, and so are all who cycle. The others turn back.
void Crowd::StrollAlongStreets() {
    constexpr float Least = 12, CyclistOneIn = 9;
    Rounds rounds(obstacles);
    for (int number = 0; number < std::ssize(Streets().Pieces()); ++number) {
        const StreetNet::Piece& piece = Streets().Pieces()[number];
        const float length = Walk(piece).Length(),
                    wide = ProfileOf(piece.kind).Edge() - ProfileOf(piece.kind).Half();
        const float apart = ApartOn(piece.kind, glm::distance(piece.line.front(), Market));
        for (const float side : {-1.0f, 1.0f}) {
            for (float at = random.Float(0, apart); at < length; at += apart) {
                const float reach = random.Float(18, 34);
                const bool cycles = piece.kind == StreetKind::Avenue &&
                                    random.Int(1, int(CyclistOneIn)) == 1;
                if (cycles || random.Int(0, 2)) {
                    const auto lane = cycles             ? Rounds::Lane::Cycles
                                      : random.Int(0, 1) ? Rounds::Lane::AtKerb
                                                         : Rounds::Lane::AtHouses;
                    if (auto way = rounds.Past(number, side, at, reach, lane)) {
                        NPCSpot& spot = AddWalker(std::move(way->points), Anybody(cycles));
                        spot.mode = SekaliJalan;
                        spot.appearsOn = way->nearBegin;
                        spot.anchorLocal = Walk(piece).At(at, side * ProfileOf(piece.kind).Half());
                        continue;
                    }
                }
                std::vector<float3> way = MakeFootway(piece,
                    {side, std::max(at - reach, 5.0f), std::min(at + reach, length - 5),
                        random.Float(0.3f, wide - 0.3f)},
                    obstacles);
                if (LengthOf(way) < Least) continue;
                AddWalker(std::move(way), Anybody());
            }
        }
    }
}

}  // namespace

NPCPool& AddCrowd(Scene& scene) {
    Object& people = scene.Add("People");
    Crowd crowd(people.Add<NPCSpotSet>().spots);
    crowd.EatAtStalls();
    crowd.EatAtWarungs();
    crowd.WaitForBuses();
    crowd.MeetOnSquare();
    crowd.CrossStreets(AddFootSignals());
    crowd.StrollAlongStreets();
    auto& pool = people.Add<NPCPool>();
    for (const Townsperson& person : Townspeople())
        pool.templates.push_back(person.Template());
    return pool;
}
