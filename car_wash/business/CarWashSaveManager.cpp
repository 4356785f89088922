#include "car_wash/business/CarWashSaveManager.h"

#include "car_wash/business/BusinessEconomyManager.h"
#include "car_wash/business/BusinessUpgradeManager.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"
#include "engine/base/Text.h"

namespace {

void Push(std::vector<std::string>& list, std::string entry, size_t most) {
    list.insert(list.begin(), std::move(entry));
    if (list.size() > most) list.resize(most);
}

}  // namespace

void CarWashSaveManager::Load() {
    const std::string text = Preferences::GetText(Key);
    CarWashSaveData read;
    std::string error;
    if (text.empty()) return StartAfresh();
    // "null" can be read without an error, but it is no record.
    if (!Trim(text).starts_with("{")) error = "it does not begin as one";
    if (!error.empty() || !FromJson(text, read, &error)) {
        Log::Warning("[CarWash] the record cannot be read and is kept apart: " + error);
        Preferences::SetText(UnreadableKey, text);
        Preferences::SetInt(UntoldKey, 1);
        return StartAfresh();
    }
    read.version = std::max(read.version, SaveVersion);
    Get<BusinessEconomyManager>()->Init(
        read.cash, read.revenue, read.carsWashed, read.satisfaction);
    Get<BusinessUpgradeManager>()->SetLevels(read.upgrades);
    Data = std::move(read);
}

bool CarWashSaveManager::MustTell() const {
    return Preferences::GetInt(UntoldKey) != 0;
}

void CarWashSaveManager::Told() {
    Preferences::Delete(UntoldKey);
}

void CarWashSaveManager::StartAfresh() {
    auto& economy = *Get<BusinessEconomyManager>();
    auto& upgrades = *Get<BusinessUpgradeManager>();
    economy.ResetNew();
    upgrades.SetLevels(std::vector<int>(size_t(upgrades.Count())));
    Data = CarWashSaveData{.cash = economy.Cash()};
}

void CarWashSaveManager::Save() {
    if (!Data) Data.emplace();
    OnSaving();
    const auto& economy = *Get<BusinessEconomyManager>();
    Data->version = SaveVersion;
    Data->cash = economy.Cash();
    Data->revenue = economy.TotalRevenue();
    Data->carsWashed = economy.CarsWashed();
    Data->satisfaction = economy.AvgSatisfaction();
    Data->upgrades = Get<BusinessUpgradeManager>()->GetLevels();
    // The preferences are on the disk half a second later, or at once when the game ends.
    Preferences::SetText(Key, ToJson(*Data));
}

void CarWashSaveManager::ResetSave() {
    Preferences::Delete(Key);
    Load();
}

void CarWashSaveManager::AddHistory(std::string entry) {
    if (Data) Push(Data->history, std::move(entry), 20);
}

void CarWashSaveManager::AddActivity(std::string entry) {
    if (Data) Push(Data->activity, std::move(entry), 12);
}

void CarWashSaveManager::Activity(int icon, const std::string& text) {
    if (!keepsActivity) return;
    AddActivity(DateText(Clock::Local(), "HH:mm") + "|" + std::to_string(icon) + "|" + text);
}
