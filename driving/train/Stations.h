#pragma once

#include "engine/canvas/WorldText.h"
#include "engine/objects/Object.h"

// A station is an object tagged "Station" and named "Station_Karangjati", or just by its name.
std::string StationNameOf(const Object& station);

// Knows the station's name, and where beside the track its slots are.
class StationSlotManager : public Component {
public:
    static constexpr int Order = -10;  // the route asks for the names at its own creation

    std::string stationName;
    std::vector<Ref<Object>> allSlots, rightSlots, leftSlots;

    void UpdateStationName() { stationName = StationNameOf(Owner()); }
    void ReadSlotsFromChildren();
    void RegenerateSlots();
    const std::string& GetStationName() const { return stationName; }
    // They go round when there are more players than slots; none without slots.
    Object* GetSlot(int playerID, bool reverse) const;
    Object* GetSlotByPlayerID(int playerID) const;

    void OnCreate() override { RegenerateSlots(); }
};

// Writes the station's name on a plate two levels below it.
class StationNamePlate : public Component {
public:
    Ref<WorldText> textTarget;

    void UpdateName();

    void OnCreate() override { UpdateName(); }
    void OnStart() override { UpdateName(); }

private:
    std::string lastName;
};
