/*
 * Finds the load bed by looking at a vehicle's triangles from inside. MeasureBed gathers the
 * meshes that count, has Guess place a rough bed from part names, and looks straight down at the
 * middle of that guess. At each surface it meets, Feel asks for walls on four sides; the first
 * surface that has them is taken for the floor. If none does, the guess itself is the answer.
 * Everything is reckoned in the carrier's own space, with y up and z forwards.
 */
#include "driving/delivery/cargo/CargoBed.h"

#include "engine/base/Text.h"
#include "engine/drawing/DetailLevels.h"

#include <algorithm>

namespace {

bool StartsWithAny(const std::string& name, std::initializer_list<const char*> words) {
    return std::ranges::any_of(words, [&](const char* word) { return name.starts_with(word); });
}

// What is screwed on is no part of the bed, nor are the coarse bodies that are shown from afar.
std::vector<const MeshRenderer*> PartsOf(const Object& carrier) {
    // Detail levels may share meshes, so only those that the finest level lacks count as coarse.
    std::vector<const MeshRenderer*> coarse, parts;
    if (const auto* levels = carrier.Above<DetailLevels>()) {
        const auto& finest = levels->levels.front().renderers;
        for (const DetailLevels::Level& level : levels->levels) {
            for (const Ref<MeshRenderer>& each : level.renderers) {
                if (!std::ranges::count(finest, each)) coarse.push_back(each.Get());
            }
        }
    }
    const Object* trailer = carrier.Child("Trailer");
    for (const MeshRenderer* each : carrier.AllBelow<MeshRenderer>()) {
        bool counts = each->Enabled() && each->Visible() && each->GetMesh();
        // The walk goes up to the carrier but leaves the carrier itself out, so the meshes of a
        // trailer still count when the trailer is what is measured.
        for (const Object* at = &each->Owner(); at != &carrier; at = at->Parent())
            counts = counts && at->name != "Mods" && at != trailer;
        if (counts && !std::ranges::count(coarse, each)) parts.push_back(each);
    }
    return parts;
}

// ---- A first guess by what the parts are called ----

CargoBed Guess(const Object& carrier, const std::vector<const MeshRenderer*>& parts) {
    constexpr float BehindCab = 0.5f, BeforeGlass = 0.1f, Walls = 0.3f, Tail = 0.35f;
    const mat4 toCarrier = glm::inverse(carrier.World());
    const auto boxOf = [&](const MeshRenderer& part) {
        return part.GetMesh()->Box().MovedBy(toCarrier * part.Owner().World());
    };
    // With no telling names these give a front of 0.4 after the glass margin, so a bed 3 long
    // round z -1.1.
    float front = BehindCab, rear = -2.6f, width = 1.8f;
    for (const MeshRenderer* part : parts) {
        const std::string name = Lower(part->Owner().name);
        if (name == "glass" || StartsWithAny(name, {"pilar", "pillar", "rollbar"}))
            front = std::min(front, boxOf(*part).low.z);
        if (name == "body") {
            const Bounds body = boxOf(*part);
            width = body.Size().x - Walls;
            rear = body.low.z + Tail;
        }
    }
    front -= BeforeGlass;
    return {{0, 0.98f, (front + rear) / 2}, {width, 0.9f, std::max(0.5f, front - rear)}};
}

// ---- Then it is felt out from inside ----

// The vehicle's surfaces, as far as a straight look along one axis meets them.
class Surfaces {
public:
    Surfaces(const Object& carrier, const std::vector<const MeshRenderer*>& parts) {
        const mat4 toCarrier = glm::inverse(carrier.World());
        for (const MeshRenderer* part : parts) {
            const std::string name = Lower(part->Owner().name);
            if (StartsWithAny(name, {"wheel", "rims"}) || name.find("shadow") != name.npos ||
                name.find("arrow") != name.npos)
                continue;
            const mat4 at = toCarrier * part->Owner().World();
            const MeshData& mesh = part->GetMesh()->Data();
            std::vector<float3> places;
            for (float3 place : mesh.positions)
                places.push_back(float3(at * float4(place, 1)));
            for (uint32_t index : mesh.indices)
                corners.push_back(places[index]);
        }
    }

    static constexpr float Nothing = -1;

    // How far it is from there to the next surface, along the axis or against it.
    float Look(float3 from, int axis, float way) const {
        // The triangle is seen flat along the axis, on the other two, u and v. The start lies
        // inside it if the three part areas have the sign of the whole, whichever way the triangle
        // is wound; the same areas then weigh the corners' depths.
        const int u = (axis + 1) % 3, v = (axis + 2) % 3;
        float nearest = INFINITY;
        for (size_t i = 0; i + 2 < corners.size(); i += 3) {
            const float3 a = corners[i] - from, b = corners[i + 1] - from,
                         c = corners[i + 2] - from;
            const float ab = a[u] * b[v] - a[v] * b[u], bc = b[u] * c[v] - b[v] * c[u],
                        ca = c[u] * a[v] - c[v] * a[u], area = ab + bc + ca;
            // A triangle seen edge-on has no area, and would divide by zero below.
            if (area == 0 || ab * area < 0 || bc * area < 0 || ca * area < 0) continue;
            const float along = way * (a[axis] * bc + b[axis] * ca + c[axis] * ab) / area;
            if (along > 0) nearest = std::min(nearest, along);
        }
        return nearest == INFINITY ? Nothing : nearest;
    }

private:
    std::vector<float3> corners;  // three for each triangle
};

std::optional<CargoBed> Feel(const Surfaces& surfaces, float z, float floor) {
    constexpr float OverFloor = 0.12f, Step = 0.03f, Highest = 1.5f;
    constexpr float FromWalls = 0.08f;  // in all
    const float low = floor + OverFloor;
    const auto look = [&](float height, int axis, float way) {
        return surfaces.Look({0, height, z}, axis, way);
    };
    const float right = look(low, 0, 1), left = look(low, 0, -1), back = look(low, 2, -1),
                ahead = look(low, 2, 1);
    // A side where nothing was met answers -1, so one missing wall is enough to refuse.
    if (std::min({right, left, back, ahead}) <= 0) return {};
    // The side walls are followed up in steps until one of them ends, so the lower one sets the
    // height.
    float top = low;
    for (float height = low; height < floor + Highest; height += Step) {
        if (look(height, 0, 1) <= 0 || look(height, 0, -1) <= 0) break;
        top = height;
    }
    const float roof = look(low, 1, 1);
    // Looks of 1.0 to the right and 0.8 to the left put the middle at x 0.1 and leave a width of
    // 1.72.
    return CargoBed{{(right - left) / 2, floor + 0.01f, z + (ahead - back) / 2},
        {std::max(0.3f, right + left - FromWalls), std::max(0.15f, top - floor),
            std::max(0.3f, ahead + back - FromWalls)},
        roof > 0 ? roof + OverFloor : INFINITY};
}

}  // namespace

Object& CargoCarrier(Object& vehicle) {
    Object* trailer = vehicle.Child("Trailer");
    return trailer ? *trailer : vehicle;
}

CargoBed MeasureBed(const Object& carrier) {
    constexpr float Above = 4, Lowest = 0.3f, Through = 0.01f;
    const auto parts = PartsOf(carrier);
    const CargoBed guess = Guess(carrier, parts);
    const Surfaces surfaces(carrier, parts);
    // What has no walls on it is a roof: the floor lies below.
    for (float height = Above; height > Lowest;) {
        // Under a roof at 2.5 with the floor at 1.0, the first look from 4 falls 1.5 and Feel
        // finds no walls on the roof; the next starts at 2.49 and falls to 1.0.
        const float down = surfaces.Look({0, height, guess.centre.z}, 1, -1);
        if (down <= 0) break;
        height -= down;
        if (const auto bed = Feel(surfaces, guess.centre.z, height)) return *bed;
        // Just below the surface, or the next look could meet it again.
        height -= Through;
    }
    return guess;
}
