/*
 * Follows how wet vehicles are and shows it by overriding smoothness and colour on their
 * renderers, so the materials themselves stay as they are. Step moves the wetness towards `water`,
 * or towards 0 under a roof, and calls Show when there is enough to see. Show finds the paint anew
 * when the vehicle's look has changed, then blends from the dry material's values.
 */
#include "places/weather/WetVehicles.h"

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "places/weather/Names.h"

#include <utility>

namespace {

// What water does not change, by words in the names of materials and objects.
constexpr std::string_view StaysDry[] = {"glass", "kaca", "window", "lamp", "light", "emis", "led",
    "interior", "seat", "kursi", "tire", "tyre", "ban", "rubber", "plate", "shadow", "driver",
    "char", "body_skin", "hair"};

bool GetsWet(const Ref<Material>& material) {
    // Show reads and overrides these two properties, so a material without them is left out. The
    // words are found inside longer names too: "ban" also fits "band".
    return material && material->Has("_Smoothness") && material->Has("_BaseColor") &&
           !material->SeeThrough() && !NameHas(material->Name(), StaysDry);
}

}  // namespace

void WetVehicles::Step(
    std::span<Object* const> vehicles, const Roofs& roofs, float water, float3 eye) {
    // Nobody sees paint dry, and not all need to be looked at in the same frame.
    constexpr float StepSeconds = 0.25f;
    constexpr float SoakSeconds = 8, DrySeconds = 60, Range = 140, LeastChange = 0.02f;

    std::erase_if(all, [](const Vehicle& vehicle) { return !vehicle.object; });
    for (Object* object : vehicles) {
        if (!object->ActiveInScene()) continue;
        auto vehicle = std::ranges::find(all, object, [](auto& each) { return each.object.Get(); });
        const bool arrives = vehicle == all.end();
        if (arrives) vehicle = all.insert(all.end(), {.object = object});
        vehicle->waited += Clock::RealFrameTime();
        if (!arrives && vehicle->waited < StepSeconds) continue;

        const float goal = roofs.Over(object->Position()) ? 0 : water;
        // Those who arrive together start with different waits, so their later looks tend to fall
        // in different frames.
        const float seconds = std::exchange(vehicle->waited, arrives ? Random::Float(0, 0.2f) : 0);
        const float needed = goal > vehicle->wet ? SoakSeconds : DrySeconds;
        // Who arrives in the rain is wet already.
        vehicle->wet = arrives ? goal : MoveTowards(vehicle->wet, goal, seconds / needed);
        // Far vehicles go on soaking and drying unseen, and catch up once they are near.
        if (!arrives && glm::distance(object->Position(), eye) > Range) continue;
        // Drying moves about 0.004 a look, so the last change to 0 can be less than LeastChange;
        // without this the overrides would stay.
        const bool justDry = vehicle->wet <= 0 && vehicle->shown > 0;
        const bool otherLook = vehicle->shown > 0 && vehicle->look != LookOf(*object);
        if (justDry || otherLook || std::abs(vehicle->wet - vehicle->shown) >= LeastChange)
            Show(*vehicle);
    }
}

WetVehicles::Look WetVehicles::LookOf(const Object& vehicle) {
    Look look;
    for (const MeshRenderer* renderer : vehicle.AllBelow<MeshRenderer>()) {
        look.push_back(renderer->Id());
        // An empty slot adds 0, so that the ids after it keep their places and a change of order
        // is noticed.
        for (const Ref<Material>& material : renderer->Materials())
            look.push_back(material ? material->Id() : 0);
    }
    return look;
}

std::vector<WetVehicles::Paint> WetVehicles::PaintOf(const Object& vehicle) {
    std::vector<Paint> paint;
    for (MeshRenderer* renderer : vehicle.AllBelow<MeshRenderer>()) {
        const Object& part = renderer->Owner();
        // Whoever sits inside stays dry.
        if (NameHas(part.name, StaysDry) || part.Above<Animator>()) continue;
        for (int slot = 0; slot < std::ssize(renderer->Materials()); ++slot) {
            const Ref<Material> material = renderer->Materials()[slot];
            if (GetsWet(material)) paint.push_back({renderer, slot, material});
        }
    }
    return paint;
}

void WetVehicles::Show(Vehicle& vehicle) {
    constexpr float Soaked = 0.9f, Darker = 0.86f;
    vehicle.shown = vehicle.wet;
    const Look look = vehicle.wet > 0 ? LookOf(*vehicle.object) : Look();
    // A dry vehicle gets an empty look, which differs from the one stored while it was wet, and so
    // its overrides and paint list are cleared.
    if (vehicle.look != look) {
        // Clearing comes first, while the old list still tells which slots were overridden.
        for (const Paint& paint : vehicle.paint) {
            if (paint.renderer) paint.renderer->ClearOverrides(paint.slot);
        }
        vehicle.paint = look.empty() ? std::vector<Paint>() : PaintOf(*vehicle.object);
        vehicle.look = look;
    }
    for (const auto& [renderer, slot, dry] : vehicle.paint) {
        if (!dry) continue;
        // Starts from the dry values, so repeated calls do not add up: at a wetness of 0.5,
        // smoothness 0.4 becomes 0.65 and the shade is 0.93.
        const float smooth = dry->Number("_Smoothness"), shade = Blend(1.0f, Darker, vehicle.wet);
        const Colour colour = dry->GetColour("_BaseColor");
        renderer->Override(
            "_Smoothness", float4(Blend(smooth, std::max(smooth, Soaked), vehicle.wet)), slot);
        renderer->Override(
            "_BaseColor", {colour.r * shade, colour.g * shade, colour.b * shade, colour.a}, slot);
    }
}
