#include "driving/train/Stations.h"

namespace {

Object* SlotOf(const std::vector<Ref<Object>>& slots, int playerID) {
    return slots.empty() ? nullptr : slots[std::abs(playerID - 1) % slots.size()].Get();
}

}  // namespace

std::string StationNameOf(const Object& station) {
    constexpr std::string_view Prefix = "Station_";
    return station.name.starts_with(Prefix) ? station.name.substr(Prefix.size()) : station.name;
}

void StationSlotManager::RegenerateSlots() {
    UpdateStationName();
    ReadSlotsFromChildren();
}

void StationSlotManager::ReadSlotsFromChildren() {
    allSlots.clear();
    rightSlots.clear();
    leftSlots.clear();
    for (Object* child : Owner().Children()) {
        if (!child->name.starts_with("Slot")) continue;
        allSlots.push_back(child);
        (child->LocalPosition().x >= 0 ? rightSlots : leftSlots).push_back(child);
    }
}

Object* StationSlotManager::GetSlot(int playerID, bool reverse) const {
    return SlotOf(reverse ? rightSlots : leftSlots, playerID);
}

Object* StationSlotManager::GetSlotByPlayerID(int playerID) const {
    return SlotOf(allSlots, playerID);
}

void StationNamePlate::UpdateName() {
    const Object* parent = Owner().Parent();
    if (!textTarget || !parent || !parent->Parent()) return;
    const std::string name = StationNameOf(*parent->Parent());
    if (name == lastName) return;
    lastName = name;
    textTarget->Set(name);
}
