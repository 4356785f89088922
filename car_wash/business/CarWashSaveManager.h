#pragma once

#include "car_wash/business/CarWashSaveData.h"
#include "engine/base/Event.h"
#include "engine/objects/Object.h"

#include <optional>

// Keeps the record of the business. Every scene of the car wash has one, beside the economy, the
// upgrades and whoever else writes into the record; what one scene saves the next one loads.
class CarWashSaveManager : public Component {
public:
    static constexpr int SaveVersion = 4;
    static constexpr const char *Key = "ACW_Save", *UnreadableKey = "ACW_Save_Unreadable",
                                *UntoldKey = "ACW_Save_Untold";

    std::optional<CarWashSaveData> Data;
    Event<> OnSaving;  // the last moment to write into the record
    bool keepsActivity = true;

    void Load();
    void Save();
    void ResetSave();

    // A record could not be read, so the player has started afresh. He must hear of it, be it at
    // the next start.
    bool MustTell() const;
    void Told();

    void AddHistory(std::string entry);
    void AddActivity(std::string entry);
    // With the time of day; the icon is a number of the feed's table.
    void Activity(int icon, const std::string& text);

    void OnCreate() override { Load(); }
    void OnPause() override { Save(); }
    void OnQuit() override { Save(); }

private:
    void StartAfresh();
};
