#pragma once

#include "tools/balance/Owners.h"

#include <array>
#include <string>
#include <vector>

// How a company has fared. Days are -1 for what never came.
struct Outcome {
    int fiveBuses = -1;
    int tenBuses = -1;
    std::array<int, 4> targets{-1, -1, -1, -1};
    int bankrupt = -1;
    int buses = 0;
    Rupiah value = 0;

    // At the end of each whole year.
    struct Year {
        int buses = 0;
        int branches = 0;
        int targets = 0;
        Rupiah cash = 0;
        Rupiah value = 0;
        Rupiah income = 0;  // a year, judged by the last months

        // Days without a target, a larger garage, another branch, or more buses or coaches than ever.
        int longestWait = 0;
    };
    std::vector<Year> years;

    float idleCash = 0;  // the most that lay about after the first year, in years of income
};

// Founds a company in that city and plays it at full speed. Its save goes into the data folder.
Outcome Play(const std::string& homeId, Owner owner, int days);
