#pragma once

#include "engine/base/Event.h"
#include "engine/objects/Object.h"

#include <array>
#include <string_view>

struct UpgradeDef {
    const char *id = "", *title = "", *benefit = "";
    int maxLevel = 5, baseCost = 60'000;
    float costGrowth = 1.65f;  // of the price, with each level
    float effectPerLevel = 0.12f;
};

// How good machines, house and staff are. Every level costs more than the last one.
class BusinessUpgradeManager : public Component {
public:
    // TX
    static constexpr std::array<UpgradeDef, 5> upgrades{{
        {"speed", "Wash Speed", "Machine moves faster", 5, 60'000, 1.7f, 0.12f},
        {"foam", "Premium Foam", "Thicker foam, higher price", 5, 80'000, 1.7f, 0.10f},
        {"dryer", "Turbo Dryer", "Shorter drying time", 5, 50'000, 1.65f, 0.14f},
        {"facility", "Facility Upgrade", "Better reputation, more customers", 5, 120'000, 1.8f,
            0.12f},
        {"operator", "Operator", "Lv1 picks package\nLv2 fixes machine\nLv3 cleans 1 spot", 3,
            150'000, 2, 1},
    }};
    // TX
    static constexpr std::array LevelNames{"Basic Wash", "Improved Machine", "Premium Foam Service",
        "Faster Processing", "Premium Automatic Wash"};

    Event<std::string_view, int> OnUpgraded;  // id and new level

    int Count() const { return int(upgrades.size()); }
    int Index(std::string_view id) const;  // -1 if there is none
    int Level(int i) const { return levels[size_t(i)]; }
    int Level(std::string_view id) const;
    UpgradeDef Def(std::string_view id) const;
    bool IsMax(int i) const { return Level(i) >= upgrades[size_t(i)].maxLevel; }
    int Cost(int i) const;  // of the next level

    bool GrantFree(int i);
    std::vector<int> GetLevels() const { return {levels.begin(), levels.end()}; }
    void SetLevels(const std::vector<int>& saved);  // those that are missing stay

    float SpeedMultiplier() const { return 1 + Effect("speed"); }
    float FoamPriceMultiplier() const { return 1 + Effect("foam"); }
    float DryerDurationMultiplier() const { return 1 / (1 + Effect("dryer") * 1.6f); }
    float FacilityReputation() const { return Effect("facility"); }
    int TotalLevels() const;
    int BusinessLevel() const { return std::clamp(TotalLevels() / 4 + 1, 1, 5); }
    const char* BusinessLevelName() const { return LevelNames[size_t(BusinessLevel() - 1)]; }

private:
    float Effect(std::string_view id) const { return Def(id).effectPerLevel * float(Level(id)); }

    std::array<int, upgrades.size()> levels{};
};
