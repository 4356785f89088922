#pragma once

#include "engine/base/Json.h"

#include <cstdint>
#include <vector>

// All that the car wash remembers. Lists of the owner's things are in the order of their tables;
// those who keep them make them as long as they need.
struct CarWashSaveData {
    int version = 4;
    int64_t cash = 0, revenue = 0;
    int carsWashed = 0;
    float satisfaction = 0;
    std::vector<int> upgrades;  // levels
    int quality = 1;
    bool sound = true;
    std::vector<std::string> album;  // "Kijara|2": a car, and what it was covered with
    int albumRewardMask = 0;
    std::vector<std::string> history, activity;  // newest first
    std::vector<int> assets, adProgress;
    bool night = false;
    int routeMode = -1;
    std::string businessName;
    std::vector<float> billDue;  // seconds; below 0 it is overdue
    std::vector<int> billOwed, billAdUsed;
    int64_t billsPaidTotal = 0;
    std::vector<std::string> ledger;  // a line a day, newest first
    int promoType = -1;
    float promoLeft = 0;
    int discount = 0;
    bool membership = false, membershipSetUp = false;  // it runs; it is paid for
    int members = 0;
    float freePromoReadyDay = 0;
    int64_t taxBase = -1;  // revenue when the last tax bill came
};
JSON_RECORD(CarWashSaveData, version, cash, revenue, carsWashed, satisfaction, upgrades, quality,
    sound, album, albumRewardMask, history, activity, assets, adProgress, night, routeMode,
    businessName, billDue, billOwed, billAdUsed, billsPaidTotal, ledger, promoType, promoLeft,
    discount, membership, membershipSetUp, members, freePromoReadyDay, taxBase)
