#include "bus_company/bodywork/CorvaSuspension.h"

#include "engine/base/Preferences.h"
#include "vehicles/parts/VehicleMod.h"

#include <algorithm>

namespace {

// Where a stance lies in the preferences, and what it may reach.
struct Entry {
    const char* key;
    float CorvaSuspension::Stance::*value;
    float most;
};
constexpr Entry Entries[] = {
    {"TravelFront", &CorvaSuspension::Stance::travelFront, CorvaSuspension::MaxTravel},
    {"TravelRear", &CorvaSuspension::Stance::travelRear, CorvaSuspension::MaxTravel},
    {"OffsetFront", &CorvaSuspension::Stance::offsetFront, CorvaSuspension::MaxOffset},
    {"OffsetRear", &CorvaSuspension::Stance::offsetRear, CorvaSuspension::MaxOffset},
};
constexpr const char* Changed = "SetupWheel";

std::string KeyOf(const char* word, int vehicle) {
    return word + std::to_string(vehicle);
}

}  // namespace

bool CorvaSuspension::Has(int vehicle) {
    return Preferences::Has(KeyOf(Changed, vehicle));
}

CorvaSuspension::Stance CorvaSuspension::Read(int vehicle) {
    Stance stance;
    for (const Entry& each : Entries) {
        const float value = Preferences::GetFloat(KeyOf(each.key, vehicle));
        // Not std::clamp: somebody who has edited the file may have written "nan", and the bus
        // would hang nowhere.
        stance.*each.value = value > 0 ? std::min(value, each.most) : 0;
    }
    return stance;
}

void CorvaSuspension::Save(int vehicle, const Stance& stance) {
    Preferences::SetInt(KeyOf(Changed, vehicle), 1);
    for (const Entry& each : Entries)
        Preferences::SetFloat(KeyOf(each.key, vehicle), stance.*each.value);
    Preferences::Save();
}

void CorvaSuspension::Load(Object& bus, int vehicle) {
    const Stance stance = Has(vehicle) ? Read(vehicle) : Stance();
    if (stance != Stance() || bus.Get<CorvaSuspension>()) Set(bus, stance);
}

CorvaSuspension& CorvaSuspension::Set(Object& bus, const Stance& stance) {
    auto& suspension = bus.GetOrAdd<CorvaSuspension>();
    suspension.stance = stance;
    suspension.Apply();
    return suspension;
}

void CorvaSuspension::Measure() {
    const VehicleMod* mods = Owner().Below<VehicleMod>(Find::All);
    if (!mods) return;
    model = mods->Owner();
    modelPlace = {model->LocalPosition(), model->LocalRotation()};

    const quat turnedBack = glm::inverse(Owner().Rotation());
    const auto hold = [&](Object& part, int axle) {
        held.push_back(
            {part, {Owner().ToLocal(part.Position()), turnedBack * part.Rotation()}, axle});
    };
    float sums[2]{}, counts[2]{};
    for (Object* part : model->Children()) {
        if (!part->name.starts_with("Wheel")) continue;
        const bool front = part->name.ends_with("FL") || part->name.ends_with("FR");
        hold(*part, front ? 1 : -1);
        sums[front] += held.back().place.at.z;
        ++counts[front];
    }
    if (counts[true] > 0) zFront = sums[true] / counts[true];
    if (counts[false] > 0) zRear = sums[false] / counts[false];
    if (const Object* parts = model->Child("Mods")) {
        for (Object* part : parts->Children()) {
            if (part->name.starts_with("Underglow_")) hold(*part, 0);
        }
    }
}

void CorvaSuspension::Apply() {
    if (!model) Measure();
    if (!model) return;
    Sink(*model, modelPlace);
    SinkTheRest();
    for (const auto& [part, place, axle] : held) {
        if (!part) continue;
        const float out = axle == 0 ? 0 : axle > 0 ? stance.offsetFront : stance.offsetRear;
        const float3 at = place.at + float3(place.at.x < 0 ? -out : out, 0, 0);
        part->SetPose(Owner().ToWorld(at), Owner().Rotation() * place.turn);
    }
}

// Round the middle between the axles, nose down if the front is lower.
void CorvaSuspension::Sink(Object& part, const Place& from) const {
    const float apart = std::max(zFront - zRear, 1.0f);
    const quat tilt = Euler(
        glm::degrees(std::atan2(stance.travelFront - stance.travelRear, apart)), 0);
    const float3 middle{0, 0, (zFront + zRear) / 2},
        down{0, (stance.travelFront + stance.travelRear) / 2, 0};
    part.SetLocalPosition(middle + tilt * (from.at - middle) - down);
    part.SetLocalRotation(tilt * from.turn);
}

// What lies on the ground stays there.
bool CorvaSuspension::Stays(const Object& part) const {
    return &part == model.Get() || part.name == "BlobShadow" || part.name == "TC_FakeLamps";
}

void CorvaSuspension::SinkTheRest() {
    for (Object* part : Owner().Children()) {
        if (Stays(*part)) continue;
        const auto place = untouched.try_emplace(
            part, Place{part->LocalPosition(), part->LocalRotation()});
        Sink(*part, place.first->second);
    }
}

void CorvaSuspension::OnLate(float) {
    if (!model) return;
    const bool isNew = std::ranges::any_of(Owner().Children(),
        [this](Object* part) { return !Stays(*part) && !untouched.contains(part); });
    if (isNew) SinkTheRest();
}
