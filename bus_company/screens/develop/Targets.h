#pragma once

#include "bus_company/sim/CorvaSim.h"

// The company grows along two tracks of four targets each. What is said of them, and what they pay.
struct TargetTrack {
    bool tour;  // or buses and routes
    const CorvaSim& sim;

    static constexpr int Count = 4;

    int Reached() const { return tour ? sim.TourTier() : sim.PoTier(); }
    const char* Name(int target) const {
        return tour ? CorvaSim::TourNames[target] : CorvaSim::TierNames[target];
    }
    Rupiah Bonus(int target) const {
        return tour ? CorvaSim::TourBonus[target] : CorvaSim::TierBonus[target];
    }
    int Day(int target) const {  // -1 if nobody knows
        return tour ? sim.S.tourDay[target] : sim.S.tierDay[target];
    }
    bool Claimed(int target) const {
        return tour ? sim.S.tourClaimed[target] : sim.S.tierClaimed[target];
    }
    std::vector<CorvaSim::Condition> Conditions(int target) const {
        return tour ? sim.TourConditions(target) : sim.TierConditions(target);
    }
};
