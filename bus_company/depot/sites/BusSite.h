#pragma once

#include "engine/canvas/WorldText.h"

#include <array>
#include <functional>

// A place far from home where the company's buses can be seen. What stands there is made when
// somebody first looks, so it costs nothing before.
class BusSite : public Component {
public:
    std::function<void(BusSite&)> build;
    std::vector<Ref<WorldText>> titles;
    bool byTheSea = false;  // which lies in the east
    Ref<Object> lights;     // lies elsewhere, since it is there only by night

    float3 Origin() const { return Owner().Position(); }
    void Open(const std::string& title);
    void Close();

private:
    bool built = false;
};

// A restaurant where long-distance buses stop for a meal.
class CorvaRestSite : public BusSite {
public:
    std::string stopId;
    struct Slot {
        float3 place{0};
        float yaw = 180;
    };
    std::vector<Slot> slots;
    float3 camFocus{0, 0, -4};
    float camYaw = 15, camDist = 64, camPitch = 19;
};

// A branch of the company. There is one for each kind of neighbourhood, and it shows the branch in
// whatever town has such a one.
class CorvaBranchSite : public BusSite {
public:
    // TX
    static constexpr std::array<const char*, 5> ThemeNames{"Industrial estate", "Port area",
        "Pantura roadside", "City district", "Palm oil plantation"};
    static int ThemeFor(std::string_view city);

    int theme = 0;
    std::array<Ref<Object>, 3> levels;  // each is there from its level on
    Ref<Object> firstLevel;             // and this one only until the next
    std::array<Ref<Object>, 40> bays;
    std::vector<std::function<Object&(Object& parent)>> fillers;  // for ground without a bay

    // Two rows that look at each other over the aisle.
    static bool RowA(int slot) { return slot % 40 < 20; }
    static float3 SlotPlace(int slot);
    static float3 SlotFacing(int slot) { return {0, 0, RowA(slot) ? 1 : -1}; }
};
