#include "bus_company/depot/FirstSight.h"

#include "bus_company/bodywork/BusLettering.h"
#include "bus_company/depot/CorvaCamera.h"
#include "bus_company/depot/CorvaGarage3D.h"
#include "bus_company/depot/WalkingEyes.h"
#include "bus_company/depot/passengers/CorvaAutoDoor.h"
#include "bus_company/depot/sites/CorvaSites.h"
#include "bus_company/depot/yard/Mover.h"
#include "engine/objects/World.h"
#include "engine/physics/BoxCollider.h"
#include "people/Nearby.h"

#include <algorithm>
#include <cmath>

namespace {

// Metres that one would rather walk than see no better than that.
using Cost = float;

// What one may look at.
struct Sight {
    Bounds box;
    float3 ahead{0};         // where its face looks; none where all sides are as good
    float fromAhead = 0.6f;  // the cosine of how far aside one sees it best
    Cost dull = 0;
};

struct Choice {
    const Sight* sight;
    float3 place;
    Cost cost;
};

float DistanceTo(const Bounds& box, float3 place) {
    return Flat(place - glm::clamp(place, box.low, box.high));
}

void AddStandingBuses(std::vector<Sight>& sights, const Bounds& yard) {
    for (const BusLettering* each : FindAll<BusLettering>()) {
        const Object& bus = each->Owner();
        const auto* body = bus.Get<BoxCollider>();
        const auto own = CorvaCamera::BusOf(&bus);
        const bool drives = (own && CorvaGarage3D::CrewAboard(*own)) ||
                            (CorvaSites::I && CorvaSites::I->Drives(bus));
        if (body && !drives && DistanceTo(yard, bus.Position()) == 0)
            sights.push_back({body->InWorld(), bus.Forward()});
    }
}

Bounds Around(float3 place) {
    constexpr float Half = 4;
    return {place - Half, place + Half};
}

// While all buses are away: where passengers go in, and what bears the name of a place far from
// home.
void AddFronts(std::vector<Sight>& sights, const Bounds& yard) {
    constexpr Cost NoBus = 40;
    const auto add = [&](const Object& middle, float3 ahead) {
        const float3 place = middle.Position();
        if (DistanceTo(yard, place) == 0) sights.push_back({Around(place), ahead, 1, NoBus});
    };
    for (const CorvaAutoDoor* door : FindAll<CorvaAutoDoor>())
        add(door->Owner(), door->Owner().Right());
    for (const BusSite* site : FindAll<BusSite>()) {
        for (const Ref<WorldText>& title : site->titles)
            add(title->Owner(), -title->Owner().Forward());
    }
}

// Some ten metres away, rather before its face or its side than behind it, and not far from what
// the player looked at.
Cost CostOf(const Sight& sight, float3 place, float3 lookedAt) {
    constexpr float Away = 10;
    constexpr Cost ForSide = 10, ForMetre = 0.08f;
    const float3 middle = sight.box.Centre();
    const float aside = glm::dot(sight.ahead, Unit(place - middle)) - sight.fromAhead;
    return sight.dull + std::abs(DistanceTo(sight.box, place) - Away) + ForSide * aside * aside +
           ForMetre * Flat(middle - lookedAt);
}

void AddChoices(std::vector<Choice>& choices, const Sight& sight, float3 lookedAt) {
    constexpr int Directions = 24;
    constexpr float Nearest = 10, Farthest = 40, Step = 2;
    const float3 middle(sight.box.Centre().x, 0, sight.box.Centre().z);
    for (float away = Nearest; away <= Farthest; away += Step) {
        for (int i = 0; i < Directions; ++i) {
            const float3 place = middle + Euler(0, i * 360.0f / Directions) * float3(0, 0, away);
            choices.push_back({&sight, place, CostOf(sight, place, lookedAt)});
        }
    }
}

// What it covers of one's view, in degrees.
struct View {
    float heading, half;
};
View ViewOf(const Bounds& box, float3 place) {
    const auto headingTo = [&](float x, float z) {
        return glm::degrees(std::atan2(x - place.x, z - place.z));
    };
    const float middle = headingTo(box.Centre().x, box.Centre().z);
    float left = 0, right = 0;
    for (const float x : {box.low.x, box.high.x}) {
        for (const float z : {box.low.z, box.high.z}) {
            const float turn = AngleBetween(middle, headingTo(x, z));
            left = std::min(left, turn);
            right = std::max(right, turn);
        }
    }
    return {middle + (left + right) / 2, (right - left) / 2};
}

float WayInto(const Bounds& box, float3 from, float3 along) {
    const float3 one = (box.low - from) / along, other = (box.high - from) / along;
    return std::max(std::min(one.x, other.x), std::min(one.z, other.z));
}

bool SomebodyBetween(float3 eye, float3 along, float way) {
    constexpr float HalfPerson = 0.4f;
    bool between = false;
    ForPeopleWithin(way, {eye.x, 0, eye.z}, [&](const Animator&, float3 to) {
        const float ahead = glm::dot(to, along);
        between |= ahead > 0 && Flat(to - along * ahead) < HalfPerson;
    });
    return between;
}

// The share of the picture in which something stands before what one wants to see, or right before
// one's eyes: a post, a trunk, a person.
float Hidden(const Sight& sight, float3 place) {
    constexpr float Step = 1.5f, HalfPicture = 42, Room = 4;
    constexpr float Heights[] = {0.5f, 1.5f, 3};
    const float3 eye = place + float3(0, WalkingEyes::Height, 0);
    const View view = ViewOf(sight.box, place);
    int looks = 0, hidden = 0;
    for (float turn = -HalfPicture; turn <= HalfPicture; turn += Step) {
        const float3 along = Euler(0, view.heading + turn) * float3(0, 0, 1);
        const bool wanted = std::abs(turn) < view.half;
        const float way = wanted ? WayInto(sight.box, place, along) - 0.3f : Room;
        const bool somebody = SomebodyBetween(eye, along, way);
        for (const float height : Heights) {
            const float3 to = along * way + float3(0, wanted ? height - eye.y : 0, 0);
            ++looks;
            hidden += somebody ||
                      Physics::Ray(eye, Unit(to), glm::length(to), {.triggers = false}).has_value();
        }
    }
    return float(hidden) / float(looks);
}

}  // namespace

std::optional<FirstSight> FindFirstSight(const OnFoot& who, const Bounds& yard, float3 lookedAt) {
    constexpr Cost ForHidden = 200, Nothing = 80;
    std::vector<Sight> sights{{.box = Around(lookedAt), .dull = Nothing}};
    AddStandingBuses(sights, yard);
    AddFronts(sights, yard);
    std::vector<Choice> choices;
    for (const Sight& sight : sights)
        AddChoices(choices, sight, lookedAt);
    std::ranges::sort(choices, {}, &Choice::cost);

    // What costs more before one has looked can't become the best.
    std::optional<Choice> best;
    for (Choice& each : choices) {
        if (best && each.cost >= best->cost) break;
        if (!who.CanStand(each.place)) continue;
        each.cost += ForHidden * Hidden(*each.sight, each.place);
        if (!best || each.cost < best->cost) best = each;
    }
    if (!best) return {};
    return FirstSight{best->place, ViewOf(best->sight->box, best->place).heading};
}
