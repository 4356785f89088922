#include "car_wash/business/BusinessUpgradeManager.h"

#include "car_wash/business/Money.h"

#include <cmath>
#include <numeric>

int BusinessUpgradeManager::Index(std::string_view id) const {
    const auto found = std::ranges::find(upgrades, id, &UpgradeDef::id);
    return found == upgrades.end() ? -1 : int(found - upgrades.begin());
}

int BusinessUpgradeManager::Level(std::string_view id) const {
    const int i = Index(id);
    return i < 0 ? 0 : Level(i);
}

UpgradeDef BusinessUpgradeManager::Def(std::string_view id) const {
    const int i = Index(id);
    return i < 0 ? UpgradeDef() : upgrades[size_t(i)];
}

int BusinessUpgradeManager::Cost(int i) const {
    const UpgradeDef& def = upgrades[size_t(i)];
    return ToPriceStep(float(def.baseCost) * std::pow(def.costGrowth, float(Level(i))));
}

bool BusinessUpgradeManager::GrantFree(int i) {
    if (IsMax(i)) return false;
    const int level = ++levels[size_t(i)];
    OnUpgraded(upgrades[size_t(i)].id, level);
    return true;
}

void BusinessUpgradeManager::SetLevels(const std::vector<int>& saved) {
    for (size_t i = 0; i < std::min(saved.size(), levels.size()); ++i)
        levels[i] = std::clamp(saved[i], 0, upgrades[i].maxLevel);
}

int BusinessUpgradeManager::TotalLevels() const {
    return std::accumulate(levels.begin(), levels.end(), 0);
}
