/*
 * Keeps a list of flat boxes that stop rain and answers which places lie beneath them. Scan fills
 * the list from the meshes of the scene, or Take sets it; LookUp keeps one more roof for the
 * viewer. Cover and EndOnThem use both, while Over, InHall and Areas know just the list. `ground`
 * has to be right before LookUp and EndOnThem, which measure heights from it.
 */
#include "places/weather/Roofs.h"

#include "engine/animation/Animator.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/objects/World.h"
#include "engine/particles/Particles.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "places/weather/Names.h"

namespace {

constexpr std::string_view Words[] = {"roof", "canopy", "kanopi", "atap", "shed", "peron",
    "skylight", "fuelst", "station", "lounge", "terminal", "workshop", "shelter", "busw", "office"};

// A sheet that hangs in the air, whatever its name.
bool IsSlab(const Bounds& box) {
    return box.low.y > 2.5f && box.Size().y < 4;
}

bool OnBus(const Object& object) {
    if (StartsWithNoCase(object.name, "bus_")) return true;
    for (const Object* each = object.Parent(); each; each = each->Parent()) {
        if (each->name.starts_with("Bus_")) return true;
    }
    return false;
}

}  // namespace

void Roofs::Scan(float3 eye) {
    constexpr float SmallestArea = 18, LargestSide = 260, LowestTop = 2.6f, Farthest = 600;
    constexpr size_t Most = 120;
    all.clear();
    for (const MeshRenderer* renderer : FindAll<MeshRenderer>()) {
        if (!renderer->GetMesh() || !renderer->Visible()) continue;
        const Bounds box = renderer->WorldBox();
        const float3 size = box.Size();
        if (size.x * size.z < SmallestArea || std::max(size.x, size.z) > LargestSide ||
            box.high.y < LowestTop || glm::distance(box.Centre(), eye) > Farthest)
            continue;
        const Object& object = renderer->Owner();
        const bool named = NameHas(object.name, Words) ||
                           (object.Parent() && NameHas(object.Parent()->name, Words));
        if (!(named || IsSlab(box)) || OnBus(object) || object.Above<Animator>()) continue;
        // The roof lies 0.6 below the box's top, but no lower than 2.4: a top at 5 gives 4.4, one
        // at 2.7 gives 2.4.
        all.push_back(
            {{box.low.x, box.low.z}, {box.high.x, box.high.z}, std::max(box.high.y - 0.6f, 2.4f)});
        if (all.size() > Most) break;
    }
    std::ranges::sort(all, std::greater(),
        [](const Roof& each) { return (each.high.x - each.low.x) * (each.high.y - each.low.y); });
}

void Roofs::LookUp(float3 eye, float seconds) {
    constexpr float Highest = 16, LookSeconds = 0.25f, Length = 40;
    constexpr float Smallest = 12, Margin = 0.5f;
    const bool high = eye.y - ground >= Highest;
    // A high eye does not wait for the timer, so the viewer's roof goes as soon as it has climbed.
    if ((nextLook -= seconds) > 0 && !high) return;
    nextLook = LookSeconds;
    above.reset();
    if (high) return;

    // Whoever sits in a vehicle sees the rain outside, and hears it on the roof.
    const auto around = Physics::Overlaps(Physics::Sphere{eye, 0.05f}, {.triggers = false});
    // The eye is within a collider, whose box becomes the roof up to its top, so drops end up
    // there and not around the viewer.
    if (!around.empty()) {
        const Bounds hull = around[0]->InWorld();
        above = {{hull.low.x, hull.low.z}, {hull.high.x, hull.high.z}, hull.high.y};
        return;
    }

    constexpr float3 Up{0, 1, 0};
    const auto hit = Physics::Ray(eye + Up * 0.3f, Up, Length, {.triggers = false});
    if (!hit || hit->collider->Owner().Above<Animator>()) return;
    Bounds box = hit->collider->InWorld();
    if (const auto* renderer = hit->collider->Owner().Get<MeshRenderer>())
        box.Include(renderer->WorldBox());
    // A small roof is widened about its middle: 4 metres across become 12, plus 0.5 on both sides,
    // so it reaches 6.5 from the middle.
    const float3 middle = box.Centre(), half = glm::max(box.Size(), Smallest) / 2.0f + Margin;
    above = {{middle.x - half.x, middle.z - half.z}, {middle.x + half.x, middle.z + half.z},
        hit->point.y};
}

bool Roofs::Cover(float3 place) const {
    return (above && above->Covers(place)) ||
           std::ranges::any_of(all, [&](const Roof& roof) { return roof.Covers(place); });
}

bool Roofs::Over(float3 place) const {
    constexpr float Lowest = 3;
    return std::ranges::any_of(
        all, [&](const Roof& roof) { return roof.y > Lowest && roof.Has(place); });
}

bool Roofs::InHall(float3 place) const {
    constexpr float Edge = 1, Lowest = 4;
    return std::ranges::any_of(
        all, [&](const Roof& roof) { return roof.y > Lowest && roof.Has(place, Edge); });
}

void Roofs::EndOnThem(Particle& drop) const {
    const float fall = -drop.velocity.y;
    // A drop that does not fall meets no roof from above: it dies if it is under one, else keeps
    // its life.
    if (fall <= 0) {
        if (Cover(drop.place)) drop.life = 0;
        return;
    }
    float life = (drop.place.y - ground) / fall;
    const auto endOn = [&](const Roof& roof) {
        // Gives 0 for a drop born below the roof's height, so one already under it ends at once.
        const float seconds = std::max((drop.place.y - roof.y) / fall, 0.0f);
        // The extra millisecond puts the point just below the roof, as Covers asks for a lower
        // place. Where the drop is by then counts, not where it began, so wind can carry it onto a
        // roof or past it.
        if (seconds < life && roof.Covers(drop.place + drop.velocity * (seconds + 0.001f)))
            life = seconds;
    };
    std::ranges::for_each(all, endOn);
    if (above) endOn(*above);
    drop.life = std::min(drop.life, life);
}

std::vector<float4> Roofs::Areas() const {
    std::vector<float4> areas;
    for (const Roof& roof : all)
        areas.emplace_back(roof.low, roof.high);
    return areas;
}
