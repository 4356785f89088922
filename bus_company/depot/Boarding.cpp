/*
 * Tells where a bus's door is, and connects the yard's people hooks with the models, doors and
 * passengers of the garage. The yard calls these hooks with a Mover; they find the model by the
 * bus's uid and pass on the door's place and the passenger numbers.
 */
#include "bus_company/bodywork/CorvaDoor.h"
#include "bus_company/depot/CorvaGarage3D.h"

#include <map>

namespace {

struct Door {
    float side, ahead;  // from the bus's middle, in metres
};

// By the bus's model.
const std::map<std::string, Door, std::less<>> Doors{
    {"micro", {-1.37f, 5.735f}},
    {"medium", {-1.39f, 5.57f}},
    {"economy", {-1.4f, 5.61f}},
    {"exec", {-1.27f, 5.61f}},
    {"sleeper", {-1.31f, 5.45f}},
    {"dd", {-1.35f, 6.325f}},
    {"qy1", {-1.35f, 5.63f}},
    {"zt1", {-1.35f, 5.645f}},
    {"vantorak", {-1.35f, 5.68f}},
    {"zt5dd", {-1.35f, 5.36f}},
};

std::string WithoutVariant(std::string model) {
    // Searches from the start after each cut, so every "_b" goes: "exec_b" finds the door of
    // "exec".
    for (size_t at = model.find("_b"); at != model.npos; at = model.find("_b"))
        model.erase(at, 2);
    return model;
}

}  // namespace

float3 CorvaGarage3D::DoorLocal(const std::string& model, float length) {
    const auto found = Doors.find(WithoutVariant(model));
    // A model that is not listed gets its door 0.6 m behind the front: 5.4 m ahead for a bus of 12
    // m.
    const Door door = found == Doors.end() ? Door{-1.35f, length / 2 - 0.6f} : found->second;
    return {door.side, 0, door.ahead};
}

// The yard knows only numbers, people want the bus that they walk to.
void CorvaGarage3D::OpenToPeople() {
    // The hooks keep a copy of this and the garage's pointer, so they must not be called after the
    // garage is gone.
    const auto door = [this](const Mover& bus) {
        return DoorLocal(sim->Spec(*bus.bus).id, bus.length);
    };
    yard->people.unload = [this, door](const Mover& bus, float seconds) {
        // The model is looked up at each call, not kept, and has to exist when people get off or
        // on.
        OnPaxUnload(*models[bus.bus->uid], door(bus), bus.bus->paxBack, seconds);
    };
    yard->people.board = [this, door](const Mover& bus) {
        OnPaxBoard(*models[bus.bus->uid], door(bus), bus.bus->paxOut, bus.bus->uid);
    };
    yard->people.setDoor = [this](const Mover& bus, bool open) {
        CorvaDoor::Set(models[bus.bus->uid].Get(), open);
    };
    yard->people.doorBusy = [this](const Mover& bus) {
        return CorvaDoor::Busy(models[bus.bus->uid].Get());
    };
    yard->people.doorSeconds = CorvaDoor::OpenSec;
    yard->people.boardEnd = [](int uid) { OnPaxBoardEnd(uid); };
    // These two callbacks may be unset, and then the answer is no.
    yard->people.stillBoarding = [](int uid) { return PaxStillBoarding && PaxStillBoarding(uid); };
    yard->people.runnerComing = [](int uid) { return PaxRunnerComing && PaxRunnerComing(uid); };
}
