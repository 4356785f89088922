/*
 * Makes a day's delivery offers out of a list of cities and a seed. CreateOffers draws pairs of
 * cities, and Make fills in each offer: cargo from the names, then distance, reward, start and
 * time limit. A single random sequence runs through all of it, so the same seed, cities and
 * settings give the same offers, and one draw more or less changes all that follow.
 */
#include "driving/offers/JobBoard.h"

#include "driving/offers/CargoKinds.h"
#include "driving/offers/SubtractiveRandom.h"
#include "engine/base/Round.h"
#include "engine/base/Text.h"

#include <algorithm>

namespace {

constexpr float UnknownDistance = 500, NearPickup = 220;  // metres
constexpr float UrgentTime = 0.75f;
constexpr int MostPairs = 200;  // that are tried for a board

// Places in the list of cargo kinds.
enum Kind {
    // The values are indices into CargoKinds and have to keep its order. Bricks and sand are 2 and
    // 3, hence the jump to 4.
    Boxes,
    Cement,  // bricks and sand follow: whatever a builder needs
    StoreGoods = 4,
    Electronics,
    Glassware,
    Rice,
    Furniture,
    Fruit,
    Bread,
    Medicine,
    Water,
    Gas,
    Oil,
};

using Words = std::initializer_list<std::string_view>;

// Finds parts of words too, and tells capitals apart. Make passes names in lower case, so the
// words must be in lower case as well.
bool Has(const std::string& name, Words words) {
    return std::ranges::any_of(
        words, [&name](std::string_view word) { return name.find(word) != std::string::npos; });
}

// To the nearest multiple, and halfway to the even one: 1250 in steps of 500 is 2.5 steps, which
// gives 1000.
int RoundTo(int step, float value) {
    return HalfEven<int>(value / float(step)) * step;
}

// What both names together suggest.
int Suggested(const std::string& names, SubtractiveRandom& random) {
    if (Has(names, {"bangunan"})) return Cement + random.Next(3);
    if (Has(names, {"elektronik"})) return Electronics;
    if (Has(names, {"mebel", "rumah makan"})) return random.Next(2) == 0 ? Glassware : Boxes;
    if (Has(names, {"pasar", "toko", "minimarket"}))
        return random.Next(2) == 0 ? StoreGoods : Boxes;
    return random.Next(3) == 0 ? Electronics : Boxes;
}

// What such a place sends, or else what such a place needs. The order counts, and so does every
// draw: a rule whose draw fails has drawn all the same.
std::optional<int> PickCargoFor(
    const std::string& from, const std::string& to, SubtractiveRandom& random) {
    const auto oneOf = [&random](Kind a, Kind b, Kind c) {
        const Kind all[] = {a, b, c};
        return all[random.Next(3)];
    };
    // The name is tested before the draw, so a rule that does not fit the names draws nothing.
    if (Has(to, {"bengkel"})) return Oil;
    if (Has(from, {"tekstil"}) && random.Next(2) == 0) return Oil;
    if (Has(to, {"rumah makan", "kelontong", "kampung"}) && random.Next(3) == 0) return Gas;
    if (Has(to, {"sekolah", "kantor", "perumahan", "minimarket", "balai"}) && random.Next(3) == 0)
        return Water;

    if (Has(from, {"roti"})) return Bread;
    if (Has(from, {"lumbira"})) return Rice;
    if (Has(from, {"pasar"})) return oneOf(Fruit, Rice, StoreGoods);
    if (Has(from, {"mebel"})) return Furniture;
    if (Has(from, {"perumahan"}) && Has(to, {"perumahan"})) return Furniture;
    if (Has(from, {"bangunan"})) return Cement + random.Next(3);
    if (Has(from, {"elektronik", "mall"})) return random.Next(2) == 0 ? Electronics : StoreGoods;
    if (Has(from, {"tekstil"})) return Boxes;

    if (Has(from, {"apotek"}) || Has(to, {"rumah sakit", "apotek"})) return Medicine;
    if (Has(to, {"rumah makan"})) return random.Next(2) == 0 ? Fruit : Rice;
    // Furniture half the time, else a second draw picks cement, bricks or sand, one in six each.
    if (Has(to, {"bangunan", "perumahan"}))
        return random.Next(2) == 0 ? Cement + random.Next(3) : int(Furniture);
    if (Has(to, {"mebel"})) return Furniture;
    if (Has(to, {"minimarket", "kelontong"})) return oneOf(Bread, Rice, StoreGoods);
    if (Has(to, {"elektronik", "mall"})) return random.Next(3) == 0 ? Glassware : Electronics;
    if (Has(from, {"gudang", "terminal", "pos"})) return random.Next(2) == 0 ? Boxes : StoreGoods;
    // No rule fits, so Make keeps what Suggested gave.
    return {};
}

}  // namespace

std::vector<City> ReadCities(std::string_view list) {
    std::vector<City> cities;
    for (const std::string& each : Split(list, '\n')) {
        const std::string line = Trim(each);
        if (line.empty()) continue;
        const std::vector<std::string> fields = Split(line, ';');
        City& city = cities.emplace_back(City{Trim(fields[0])});
        const auto number = [&fields](size_t field) {
            return fields.size() < 3 ? 0 : ReadNumber<float>(Trim(fields[field])).value_or(0);
        };
        // A name alone leaves the place unset, and DeliveryDistance then falls back to
        // UnknownDistance. A number that can't be read counts as 0.
        if (fields.size() > 1) city.place = {number(1), number(2)};
        if (fields.size() > 3) city.toNext = number(3);
    }
    return cities;
}

// A city outside the list counts as one without a place. Two places 500 metres apart in a straight
// line are 650 by road at a factor of 1.3.
float JobBoard::DeliveryDistance(int a, int b) const {
    const auto place = [this](int city) {
        return city >= 0 && city < std::ssize(cities) ? cities[city].place : std::nullopt;
    };
    const auto from = place(a), to = place(b);
    return from && to ? glm::distance(*from, *to) * roadFactor : UnknownDistance;
}

std::string JobBoard::FormatKm(float metres) {
    if (metres >= 1000) return NumberText(metres / 1000, "0.0") + " km";
    return Digits(RoundTo(10, metres)) + " m";
}

int JobBoard::Depot() const {
    // With an empty list the upper bound is kept at 0, since clamp must not get one below the
    // lower.
    return std::clamp(depotIndex, 0, std::max(int(cities.size()) - 1, 0));
}

// The nearest other city, unless that is far and the depot isn't.
int JobBoard::SpawnIndexFor(int pickup, int finish) const {
    const int depot = Depot();
    if (!spawnNearPickup) return depot;
    int nearest = -1;
    float least = INFINITY;
    for (int city = 0; city < std::ssize(cities); ++city) {
        const float away = DeliveryDistance(city, pickup);
        // Too near is left out as well, and of two equally far the first in the list stays.
        if (city == pickup || city == finish || away < spawnMinDistance || away >= least) continue;
        nearest = city;
        least = away;
    }
    if (nearest < 0) return depot;
    const bool near = least <= 1.6f * spawnMaxDistance;
    // Near means up to 1.6 * 500 = 800 metres. At 900 the nearest city is still taken if the depot
    // is the pickup or farther away than that.
    return near || depot == pickup || least < DeliveryDistance(depot, pickup) ? nearest : depot;
}

// Needs the offer's cargo, distance and both flags set. Boxes over 1000 metres bring 35 * 1000 +
// 20,000 = 55,000, and 77,000 if urgent.
int JobBoard::RewardFor(const JobOffer& offer) const {
    const float perMetre = deliveryRewardPerMeter * pays, base = float(deliveryBaseReward) * pays;
    return RoundTo(500, CargoKinds[offer.cargo].pays * (offer.dist * perMetre + base) *
                            (offer.urgent ? urgentRewardMultiplier : 1) *
                            (offer.overload ? overloadRewardMultiplier : 1));
}

JobOffer JobBoard::Make(int a, int b, SubtractiveRandom& random) const {
    const std::string from = Lower(cities[a].name), to = Lower(cities[b].name);
    JobOffer offer{.a = a, .b = b};
    // Drawn first even where PickCargoFor replaces it; skipping it would shift the draws after it.
    offer.cargo = Suggested(from + " " + to, random);
    offer.cargo = PickCargoFor(from, to, random).value_or(offer.cargo);
    offer.fragile = CargoKinds[offer.cargo].fragile;
    offer.urgent = random.NextDouble() < urgentChance;
    // Fragile cargo is never overloaded, and takes no draw for it.
    offer.overload = !offer.fragile && random.NextDouble() < overloadChance;
    offer.dist = DeliveryDistance(a, b);
    offer.reward = RewardFor(offer);
    offer.spawn = SpawnIndexFor(a, b);
    // Near the pickup a fixed way is allowed for, wherever the start really is.
    const float approach = spawnNearPickup ? NearPickup : DeliveryDistance(offer.spawn, a);
    // For 1300 metres: 60 + (220 + 1300) / 8 = 250 seconds. If urgent 187.5, rounded to 190.
    offer.limit = float(RoundTo(
        5, (timeBase + (approach + offer.dist) / timeSpeed) * (offer.urgent ? UrgentTime : 1)));
    return offer;
}

std::vector<JobOffer> JobBoard::CreateOffers(int seed) const {
    SubtractiveRandom random(seed);
    std::vector<JobOffer> offers;
    // Three cities have only 6 ordered pairs, so no more than 6 offers. With one city or none the
    // target is 0, and the loop never draws from an empty range.
    const int count = int(cities.size()), target = std::min(offerCount, count * (count - 1));
    // Pairs that are refused count as tries too, so the board may end up with fewer offers than
    // wanted, but the loop ends.
    for (int pair = 0; pair < MostPairs && std::ssize(offers) < target; ++pair) {
        const int a = random.Next(count), b = random.Next(count);
        const bool known = std::ranges::any_of(
            offers, [a, b](const JobOffer& offer) { return offer.a == a && offer.b == b; });
        if (a != b && !known) offers.push_back(Make(a, b, random));
    }
    // Stable, so that offers of equal reward keep the order in which they were drawn.
    std::ranges::stable_sort(offers, std::greater(), &JobOffer::reward);
    return offers;
}
