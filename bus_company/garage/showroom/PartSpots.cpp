/*
 * Works out one spot for each part that has variants below "Mods". The centres of its variants are
 * averaged in the space of the bus, the mean is pushed out of the body, and a mark found on the
 * bus then replaces it.
 */
#include "bus_company/garage/showroom/PartSpots.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr std::string_view Mark = "ModPoint_";
constexpr float OutOfTheBody = 0.4f;  // metres

// Of the body alone, without what can be fitted to it.
Bounds BodyBox(const Object& bus, const Object& mods) {
    Bounds body;
    for (const MeshRenderer* each : bus.AllBelow<MeshRenderer>(Find::All)) {
        if (each->Owner().Parent() == &mods || !each->GetMesh()) continue;
        const Bounds box = each->WorldBox();
        // The bits of corner choose the sides: 5 is 101 in binary, so high x, low y, high z. A
        // world box lies along the axes of the world, hence all eight corners are brought into the
        // space of the bus.
        for (int corner = 0; corner < 8; corner++)
            body.Include(bus.ToLocal({corner & 1 ? box.high.x : box.low.x,
                corner & 2 ? box.high.y : box.low.y, corner & 4 ? box.high.z : box.low.z}));
    }
    return body;
}

// From above a bus is a line with round ends: away from that line is out of it.
float3 PushedOut(const Bounds& body, float3 place) {
    constexpr float TooNearToTell = 0.3f;
    const float3 middle = body.Centre(), half = body.Size() / 2.0f;
    // A body 2.5 wide and 12 long has a line reaching 6 - 1.25 = 4.75 either way from its middle.
    // Where a body is wider than long, max keeps the line from being negative, which std::clamp
    // does not allow.
    const float line = std::max(half.z - half.x, 0.0f);
    const float2 away(
        place.x - middle.x, place.z - std::clamp(place.z, middle.z - line, middle.z + line));
    const float distance = glm::length(away);
    if (distance < TooNearToTell) return place;
    return place + float3(away.x, 0, away.y) * (OutOfTheBody / distance);
}

}  // namespace

std::map<std::string, float3> PartSpots(const Object& bus) {
    std::map<std::string, float3> spots;
    const Object* mods = bus.Below("Mods");
    if (!mods) return spots;
    struct Sum {
        float3 places{0};
        int count = 0;
    };
    std::map<std::string, Sum> parts;
    for (const Object* variant : mods->Children()) {
        const size_t end = variant->name.rfind('_');
        // The part's name ends at the last underscore: "Light_Bar_2" belongs to "Light_Bar".
        if (end == 0 || end == std::string::npos || variant->name.starts_with(Mark)) continue;
        const auto* shape = variant->Get<MeshRenderer>();
        Sum& sum = parts[variant->name.substr(0, end)];
        sum.places += bus.ToLocal(
            shape && shape->GetMesh() ? shape->WorldBox().Centre() : variant->Position());
        sum.count++;
    }
    const Bounds body = BodyBox(bus, *mods);
    for (const auto& [part, sum] : parts)
        spots[part] = PushedOut(body, sum.places / float(sum.count));

    const auto readMarks = [&](auto& self, const Object& object) -> void {
        if (object.name.starts_with(Mark)) {
            // Marks count only for parts already found, and are taken as they stand, without
            // pushing them out.
            const auto spot = spots.find(object.name.substr(Mark.size()));
            if (spot != spots.end()) spot->second = bus.ToLocal(object.Position());
        }
        for (const Object* child : object.Children())
            self(self, *child);
    };
    readMarks(readMarks, bus);
    return spots;
}
