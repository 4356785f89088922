#include "places/weather/Roofs.h"

#include "engine/drawing/MeshRenderer.h"
#include "engine/objects/World.h"
#include "engine/particles/Particles.h"

#include <ranges>

namespace {

constexpr std::string_view Words[] = {"roof", "canopy", "kanopi", "atap", "shed", "peron",
    "skylight", "fuelst", "station", "lounge", "terminal", "workshop", "shelter", "busw"};

std::string Lower(std::string text) {
    std::ranges::transform(text, text.begin(), [](unsigned char c) { return std::tolower(c); });
    return text;
}

bool NamedAsRoof(const Object& object) {
    const std::string name = Lower(object.name);
    return std::ranges::any_of(
        Words, [&](std::string_view word) { return name.find(word) != name.npos; });
}

bool OnBus(const Object& object) {
    for (const Object* each = &object; each; each = each->Parent()) {
        if (each->name.starts_with("Bus_")) return true;
    }
    return false;
}

}  // namespace

void Roofs::Scan() {
    constexpr float SmallestArea = 18, LargestSide = 260, LowestTop = 2.6f;
    all.clear();
    for (const MeshRenderer* renderer : FindAll<MeshRenderer>()) {
        const Object& object = renderer->Owner();
        const bool named = NamedAsRoof(object) ||
                           (object.Parent() && NamedAsRoof(*object.Parent()));
        if (!named || !renderer->GetMesh() || OnBus(object)) continue;
        const Bounds box = renderer->WorldBox();
        const float3 size = box.Size();
        if (size.x * size.z < SmallestArea || std::max(size.x, size.z) > LargestSide ||
            box.high.y < LowestTop)
            continue;
        all.push_back(
            {{box.low.x, box.low.z}, {box.high.x, box.high.z}, std::max(box.high.y - 0.6f, 2.4f)});
    }
    std::ranges::sort(all, std::greater(),
        [](const Roof& each) { return (each.high.x - each.low.x) * (each.high.y - each.low.y); });
}

bool Roofs::Cover(float3 place) const {
    return std::ranges::any_of(all, [&](const Roof& roof) { return roof.Covers(place); });
}

bool Roofs::InHall(float3 place) const {
    constexpr float Edge = 1, Height = 4;
    return std::ranges::any_of(all, [&](const Roof& roof) {
        return roof.y > Height && place.x > roof.low.x + Edge && place.x < roof.high.x - Edge &&
               place.z > roof.low.y + Edge && place.z < roof.high.y - Edge;
    });
}

void Roofs::EndOnThem(Particle& drop) const {
    const float fall = -drop.velocity.y;
    if (fall <= 0) {
        if (Cover(drop.place)) drop.life = 0;
        return;
    }
    float life = drop.place.y / fall;
    for (const Roof& roof : all) {
        const float seconds = std::max((drop.place.y - roof.y) / fall, 0.0f);
        if (seconds < life && roof.Covers(drop.place + drop.velocity * (seconds + 0.001f)))
            life = seconds;
    }
    drop.life = std::min(drop.life, life);
}

std::vector<float4> Roofs::Areas() const {
    std::vector<float4> areas;
    for (const Roof& roof : all)
        areas.emplace_back(roof.low, roof.high);
    return areas;
}
