#pragma once

#include "engine/base/Math.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class SubtractiveRandom;

// A place of the town from which and to which cargo is carried. Its number in the list is the one
// that the driving scene counts by.
struct City {
    std::string name;
    std::optional<float2> place = {};  // metres on the map, if it is known
    float toNext = 0;  // metres along the rails to the next one of the list, if they are known
};
std::vector<City> ReadCities(std::string_view list);  // lines of "name;x;y;to next"

struct JobOffer {
    int a = 0, b = 0;  // cities: from there to there
    int cargo = 0;
    int reward = 0;  // coins
    bool fragile = false, urgent = false, overload = false;
    int spawn = -1;   // the city where the vehicle starts
    float limit = 0;  // seconds
    float dist = 0;   // metres
};

// Makes the offers of a day. What is carried follows from the words in the places' names.
struct JobBoard {
    std::vector<City> cities;

    int offerCount = 8;
    int deliveryBaseReward = 20'000;
    float deliveryRewardPerMeter = 35;
    float pays = 1;           // times as much, in a larger vehicle
    float roadFactor = 1.3f;  // streets are longer than a straight line
    float urgentChance = 0.2f, urgentRewardMultiplier = 1.4f;
    float overloadChance = 0.3f, overloadRewardMultiplier = 1.35f;
    float timeBase = 60, timeSpeed = 8;  // seconds; metres a second
    int depotIndex = 0;
    bool spawnNearPickup = true;  // and not at the depot
    float spawnMinDistance = 150, spawnMaxDistance = 500;

    // In a town with signals and queues a good driver keeps a third of his time, and a quarter
    // where it is urgent. tools/try-deliveries measures that.
    void AllowForSignals() {
        timeBase = 170;
        timeSpeed = 7;
    }

    std::vector<JobOffer> CreateOffers(int seed) const;  // the best paid first
    float DeliveryDistance(int a, int b) const;
    int RewardFor(const JobOffer& offer) const;
    int SpawnIndexFor(int pickup, int finish) const;
    int Depot() const;

    static std::string FormatKm(float metres);

private:
    JobOffer Make(int a, int b, SubtractiveRandom& random) const;
};
