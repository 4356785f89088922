#include "content/trucks/TruckParts.h"

namespace {

using namespace looks;

// Two rails with bars between them, at that height.
void AddRails(Shape& trim, float front, float back, float height, bool near) {
    trim.look = Frame;
    for (const int side : BothSidesOf)
        trim.Box({side * 0.38f, height, (front + back) / 2}, {0.08f, 0.2f, front - back},
            near ? 0.012f : 0);
    if (!near) return;
    for (float z = back + 0.1f; z < front; z += 0.95f)
        trim.Box({0, height, z}, {0.72f, 0.12f, 0.07f}, 0.01f);
}

void AddAxle(Shape& trim, const Axles& axles, float z, bool driven) {
    trim.look = Frame;
    const float half = axles.apart / 2 - 0.1f;
    trim.Limb({-half, axles.radius, z}, {half, axles.radius, z}, 0.055f, 0.055f, 8, 1);
    if (driven)
        trim.Ball({0, axles.radius, z}, float3(0.19f, 0.17f, 0.19f) * (axles.radius / 0.5f), 10);
    for (const int side : BothSidesOf)  // leaves of the spring
        trim.Box({side * 0.42f, axles.radius + 0.1f, z}, {0.07f, 0.06f, 1.1f * axles.radius / 0.5f},
            0.01f);
}

float RailHeight(const TruckShape& truck) {
    return truck.trailer ? 0.92f
                         : truck.bed.floor - (truck.bed.kind == BedKind::Tipper ? 0.34f : 0.19f);
}

// The bar across the tail, with its lamps.
float BarHeight(const TruckShape& truck) {
    return truck.face == Face::Van ? 0.46f : std::min(RailHeight(truck) - 0.14f, 0.86f);
}
constexpr float TrailerBar = 0.78f;

}  // namespace

float TailBar(const TruckShape& truck) {
    return truck.trailer ? TrailerBar : BarHeight(truck);
}

void AddTail(float back, float halfWidth, float height, const Axles& axles, TruckParts& parts) {
    Shape& trim = parts.trim;
    trim.look = Frame;
    trim.Box({0, height, back + 0.05f}, {2 * halfWidth - 0.1f, 0.13f, 0.07f}, 0.015f);
    const float wide = std::min(0.14f, halfWidth * 0.13f);
    for (const int side : BothSidesOf) {
        const auto lamp = [&](Shape& shape, const Look& look, int place) {
            shape.look = look;
            shape.Box({side * (halfWidth - 0.14f - place * (wide + 0.012f)), height, back + 0.01f},
                {wide, 0.1f, 0.03f}, 0.012f);
        };
        lamp(parts.turnSignals[side > 0], Signal, 0);
        lamp(parts.rearLamp, Taillight, 1);
        lamp(parts.reverseLamp, Reverse, 2);
        // Flaps with a stripe, which hang from the frame.
        const float wheels = axles.twins ? 0.56f : 0.26f,
                    out = axles.apart / 2 - (axles.twins ? 0.14f : 0);
        const float behind = axles.rear.back() - axles.radius - 0.12f;
        if (behind < back + 0.04f) continue;
        const float low = axles.radius * 0.32f, top = height + 0.12f;
        trim.look = {.colour = 0x17181A, .roughness = 0.85f};
        trim.Box({side * out, (low + top) / 2, behind}, {wheels, top - low, 0.012f}, 0.004f);
        trim.look = {.colour = palette::Gold, .roughness = 0.6f};
        trim.Box({side * out, axles.radius * 0.45f, behind - 0.004f},
            {wheels - 0.03f, 0.035f, 0.012f}, 0.003f);
    }
}

void AddFrame(const TruckShape& truck, Detail detail, TruckParts& parts) {
    Shape& trim = parts.trim;
    const bool near = detail == Detail::Near, van = truck.face == Face::Van;
    const Axles& axles = truck.axles;
    const float back = truck.Back();
    const float high = RailHeight(truck);
    AddRails(trim, truck.Front() - 0.5f, back + 0.06f, high, near);
    if (detail == Detail::Far) return;
    for (float z : axles.rear)
        AddAxle(trim, axles, z, z == axles.rear.front());
    AddAxle(trim, axles, axles.front, false);

    // The cab hides the engine, but not from below.
    trim.look = {.colour = 0x1C1E21, .roughness = 0.9f};
    const float belly = truck.cab.tail(1) + 0.1f;
    trim.Box({0, truck.cabFloor - 0.2f, (truck.Front() + belly) / 2 - 0.1f},
        {van ? 1.0f : 0.9f, 0.34f, truck.Front() - belly - 0.4f}, 0);

    // Tank on the right, batteries and air on the left, between the axles.
    const float middle = (axles.front - axles.radius + axles.rear.front() + axles.radius) / 2 -
                         0.1f;
    const float half = truck.cab.halfWidth(truck.cab.sill), size = std::min(0.56f, 0.62f * high);
    const float length = std::clamp((axles.front - axles.rear.front()) * 0.26f, 0.35f, 1.2f);
    if (!van) {
        trim.look = truck.Tall() ? Steel : Frame;
        const auto lying = trim.Move(
            Shifted({half - size / 2 - 0.06f, high - 0.12f, middle - length / 2}) *
            Turned(90, {1, 0, 0}));
        const float r = size / 2;
        trim.Lathe({{0, 0}, {r * 0.9f, 0}, {r, 0.03f}, {r, length - 0.03f}, {r * 0.9f, length},
                       {0, length}},
            near ? 16 : 8);
    }
    if (!van) {
        trim.look = Black;
        trim.Box({-half + size / 2 + 0.06f, high - 0.1f, middle},
            {size, size * 0.8f, length * 0.8f}, near ? 0.03f : 0);
        // Mudguards over the rear wheels.
        if (truck.trailer) {
            for (const int side : BothSidesOf) {
                for (float z : axles.rear) {
                    trim.Sheet(8, 1, [&](float u, float v) {
                        const float turn = Pi * (0.12f + 0.76f * u), r = axles.radius + 0.09f;
                        return float3(side * (axles.apart / 2 + 0.16f - v * 0.62f),
                            axles.radius + r * std::sin(turn), z - side * r * std::cos(turn));
                    });
                }
            }
            // The plate on which the trailer rests.
            const float3 plate = truck.trailer->fifthWheel;
            trim.look = Steel;
            trim.Box({0, plate.y - 0.05f, plate.z}, {0.9f, 0.06f, 0.8f}, 0.02f);
            trim.look = Frame;
            trim.Box({0, plate.y - 0.12f, plate.z}, {0.8f, 0.12f, 0.3f}, 0.02f);
        }
    }
    AddTail(back, truck.trailer ? 1.2f : truck.bed.halfWidth, BarHeight(truck), axles, parts);
}

void AddTrailerFrame(const Semitrailer& trailer, Detail detail, TruckParts& parts) {
    const Bed& bed = trailer.bed;
    const bool near = detail == Detail::Near;
    Shape& trim = parts.trim;
    // Over the truck the rails are flat, behind it they are deep.
    trim.look = Frame;
    for (const int side : BothSidesOf) {
        trim.Box(
            {side * 0.46f, bed.floor - 0.14f, bed.Middle()}, {0.1f, 0.12f, bed.Length() - 0.1f}, 0);
        trim.Box({side * 0.46f, bed.floor - 0.3f, -1.7f}, {0.08f, 0.26f, 8.9f}, near ? 0.012f : 0);
    }
    if (detail == Detail::Far) return;
    for (float z : trailer.axles.rear)
        AddAxle(trim, trailer.axles, z, false);
    for (const int side : BothSidesOf) {  // legs to stand on without a truck
        trim.look = Frame;
        trim.Box({side * 0.75f, 0.85f, 2.4f}, {0.13f, 0.75f, 0.13f}, 0.015f);
        trim.look = Steel;
        trim.Box({side * 0.75f, 0.44f, 2.4f}, {0.24f, 0.03f, 0.24f}, 0.01f);
        trim.look = {.colour = 0xD9D6CC, .roughness = 0.5f};  // nobody rides in below it
        for (const float height : {0.62f, 0.86f})
            trim.Box({side * 1.19f, height, 0.45f}, {0.03f, 0.1f, 3.2f}, near ? 0.008f : 0);
        trim.look = Frame;
        for (const float z : {1.8f, 0.4f, -1.0f})
            trim.Box({side * 1.16f, 0.9f, z}, {0.04f, 0.66f, 0.05f}, 0);
    }
    AddTail(bed.back, bed.halfWidth, TrailerBar, trailer.axles, parts);
}
