#include "engine/objects/Ref.h"

#include <vector>

namespace {

struct Slots {
    std::vector<int32_t> ids{0};  // nothing lives in slot 0
    std::vector<uint32_t> free;
    int32_t lastId = 0;
};

// Never destroyed: statics of the game may let go of their targets after main has ended.
Slots& AllSlots() {
    static Slots& slots = *new Slots;
    return slots;
}

}  // namespace

Target::Target() {
    Slots& slots = AllSlots();
    id = ++slots.lastId;
    if (slots.free.empty()) {
        slot = static_cast<uint32_t>(slots.ids.size());
        slots.ids.push_back(id);
        livingIds = slots.ids.data();
    } else {
        slot = slots.free.back();
        slots.free.pop_back();
        slots.ids[slot] = id;
    }
}

Target::~Target() {
    Forget();
}

void Target::Forget() {
    if (Gone()) return;
    Slots& slots = AllSlots();
    slots.ids[slot] = 0;
    slots.free.push_back(slot);
    slot = 0;
}
