#include "content/trucks/TruckLettering.h"
#include "content/trucks/TruckParts.h"

namespace {

using namespace looks;

void AddBars(const CabPanels& cab, Shape& shape, float to, float low, float high, int bars) {
    for (int bar = 1; bar <= bars; ++bar) {
        const float middle = std::lerp(low, high, bar / (bars + 1.0f));
        cab.Lay(shape, 0, to, middle - 0.014f, middle + 0.014f, 0.022f);
    }
}

constexpr float OverBumper = 0.029f;

void AddHousing(const CabPanels& cab, TruckParts& parts, float2 along, float2 heights) {
    parts.solid.look = {.colour = 0x1B1F25, .roughness = 0.08f};
    cab.Lay(parts.solid, along.x, along.y, heights.x, heights.y, OverBumper);
}

// Two round lamps on each side.
void AddRoundLamps(const CabPanels& cab, TruckParts& parts, float2 along, float2 heights) {
    const float middle = (heights.x + heights.y) / 2, radius = (heights.y - heights.x) / 2 - 0.028f;
    AddHousing(cab, parts, along, heights);
    for (const int side : BothSidesOf) {
        for (const float share : {0.25f, 0.75f}) {
            const float at = std::lerp(along.x, along.y, share);
            parts.solid.look = Chrome;
            cab.LayDisc(parts.solid, side, at, middle, radius, radius + 0.014f, OverBumper + 0.01f);
            parts.headLamp.look = Headlight;
            cab.LayDisc(parts.headLamp, side, at, middle, 0, radius, OverBumper + 0.007f);
        }
    }
}

// Square ones side by side, under a strip that shines by day.
void AddSquareLamps(
    const CabPanels& cab, TruckParts& parts, float2 along, float2 heights, int lamps) {
    AddHousing(cab, parts, along, heights);
    parts.headLamp.look = Headlight;
    const float wide = (along.y - along.x) / float(lamps);
    for (int lamp = 0; lamp < lamps; ++lamp) {
        const float from = along.x + wide * float(lamp);
        cab.Lay(parts.headLamp, from + 0.014f, from + wide - 0.014f, heights.x + 0.025f,
            heights.y - 0.06f, OverBumper + 0.007f);
    }
    cab.Lay(parts.headLamp, along.x + 0.014f, along.y - 0.014f, heights.y - 0.035f,
        heights.y - 0.015f, OverBumper + 0.007f);
}

void AddSignals(const CabPanels& cab, TruckParts& parts, float2 along, float2 heights) {
    for (const int side : BothSidesOf) {
        Shape& signal = parts.turnSignals[side > 0];
        signal.look = Signal;
        cab.LayOn(signal, side, along.x, along.y, heights.x, heights.y, OverBumper);
    }
}

void DrawVan(const CabPanels& cab, TruckParts& parts) {
    Shape& solid = parts.solid;
    solid.look = Black;
    cab.Lay(solid, 0, 0.98f, 0.33f, 0.55f, 0.018f);  // bumper
    cab.Lay(solid, 0, 0.42f, 0.70f, 0.84f, 0.010f);
    solid.look = Chrome;
    AddBars(cab, solid, 0.42f, 0.69f, 0.85f, 2);
    AddRoundLamps(cab, parts, {0.44f, 0.80f}, {0.66f, 0.86f});
    AddSignals(cab, parts, {0.81f, 0.97f}, {0.67f, 0.85f});
}

void DrawLight(const CabPanels& cab, TruckParts& parts) {
    Shape& solid = parts.solid;
    solid.look = {.colour = 0x3A3E43, .roughness = 0.5f};
    cab.Lay(solid, 0, 1.0f, 0.46f, 0.80f, 0.022f);  // bumper
    AddRoundLamps(cab, parts, {0.42f, 0.84f}, {0.54f, 0.75f});
    AddSignals(cab, parts, {0.86f, 0.99f}, {0.90f, 1.06f});
    solid.look = Black;
    cab.Lay(solid, 0, 0.66f, 0.88f, 1.08f, 0.010f);
    solid.look = Chrome;
    AddBars(cab, solid, 0.66f, 0.87f, 1.09f, 3);
    solid.look = Gap;
    cab.Lay(solid, 0, 0.30f, 0.50f, 0.53f, 0.027f);
}

void DrawTall(const CabPanels& cab, TruckParts& parts, bool heavy) {
    Shape& solid = parts.solid;
    const float belt = cab.Truck().panes.front().low(0), sill = cab.Truck().cab.sill;
    solid.look = heavy ? Look{.colour = 0xD9D6CC, .roughness = 0.3f}
                       : Look{.colour = 0x34383D, .roughness = 0.5f};
    cab.Lay(solid, 0, 1.02f, sill, sill + 0.42f, 0.024f);
    AddSquareLamps(cab, parts, {0.40f, 0.83f}, {sill + 0.12f, sill + 0.34f}, heavy ? 3 : 2);
    AddSignals(cab, parts, {0.85f, 1.0f}, {sill + 0.13f, sill + 0.33f});
    solid.look = Gap;
    cab.Lay(solid, 0, 0.36f, sill + 0.04f, sill + 0.10f, 0.030f);

    const float low = sill + 0.50f, high = belt - 0.20f;
    solid.look = Black;
    cab.Lay(solid, 0, heavy ? 0.62f : 0.54f, low, high, 0.010f);
    solid.look = heavy ? Chrome : Look{.colour = 0x8B9097, .roughness = 0.35f, .metal = 0.8f};
    AddBars(cab, solid, heavy ? 0.60f : 0.54f, low - 0.02f, high + 0.02f, heavy ? 6 : 4);
    for (const int side : BothSidesOf)
        cab.LayDisc(solid, side, 0.0001f, high + 0.09f, 0.035f, 0.05f, 0.02f);
    // Air is led round the corners there.
    solid.look = Black;
    cab.Lay(solid, 0.80f, 0.98f, low + 0.04f, belt - 0.12f, 0.020f);

    if (heavy) {
        solid.look = {.colour = 0x15181C, .roughness = 0.2f};
        const float top = cab.Truck().panes.front().high(0);
        for (const int side : BothSidesOf) {
            solid.Patch(Steps(10), Steps(2), [&](float u, float v) {
                const float along = u * 0.88f;
                const Spot foot = cab.On(side * along, top + 0.03f, 0.02f);
                return Spot{
                    foot.place + v * float3(0, -0.06f, 0.24f - 0.05f * u), {0, 0.85f, 0.5f}};
            });
            solid.Patch(Steps(10), Steps(2), [&](float u, float v) {
                const Spot foot = cab.On(side * u * 0.88f, top + 0.03f, 0.02f);
                return Spot{
                    foot.place + v * float3(0, -0.06f, 0.24f - 0.05f * u) - float3(0, 0.006f, 0),
                    {0, -0.85f, -0.5f}};
            });
        }
        for (const float x : {-0.8f, -0.4f, 0.0f, 0.4f, 0.8f}) {
            parts.trim.look = {.colour = 0xFFB04A, .roughness = 0.2f, .glow = 0.5f};
            parts.trim.Box(cab.Truck().OnRoof(x, 0.02f), {0.11f, 0.06f, 0.08f}, 0.015f);
        }
    }
}

}  // namespace

WiperArms WipersOf(const TruckShape& truck) {
    const float edge = truck.panes.front().low(0);
    return LayWipers(BodySkin(truck.cab), edge, {{{-0.50f, -0.06f}, {0.08f, 0.54f}}});
}

void DrawFace(const CabPanels& cab, TruckParts& parts) {
    switch (cab.Truck().face) {
    case Face::Van: DrawVan(cab, parts); break;
    case Face::Light: DrawLight(cab, parts); break;
    case Face::Medium: DrawTall(cab, parts, false); break;
    case Face::Heavy: DrawTall(cab, parts, true); break;
    }
    for (size_t i = 0; i < std::size(parts.wipers); ++i)
        DrawWiper(WipersOf(cab.Truck())[i], parts.wipers[i]);
    AddPlate(parts.trim, FrontPlate(cab.Truck()));
}

void AddPlate(Shape& trim, float3 place) {
    trim.look = {.colour = 0xE8B62C, .roughness = 0.5f};
    trim.Box(place, {PlateSize, 0.012f}, 0.004f);
}

MirrorPlace MirrorOf(const TruckShape& truck, int side) {
    const bool van = truck.face == Face::Van;
    const float high = truck.panes.front().low(0) + (van ? 0.10f : 0.52f);
    const BodySkin skin(truck.cab);
    float3 root = skin.At(side * 0.98f, high).place;
    // On its door, or the post beside the windscreen would hide it.
    if (van) root = skin.Side(side, root.z - 0.15f, high + 0.04f).place;
    const float3 out = van ? float3(0.17f, 0.02f, 0.02f) : float3(0.25f, -0.12f, 0.16f);
    return {root, root + out * float3(side, 1, 1), (van ? 26.0f : 16.0f) * float(side),
        van            ? 0.42f
        : truck.Tall() ? 0.95f
                       : 0.72f};
}

void AddMirrors(const CabPanels& cab, Shape& trim) {
    for (const int side : BothSidesOf) {
        const MirrorPlace mirror = MirrorOf(cab.Truck(), side);
        trim.look = Black;
        if (cab.Truck().face == Face::Van) {
            // From before, or it would stand in the picture.
            trim.Pipe(
                {mirror.root + float3(0, -0.05f, 0.12f), mirror.middle + float3(0, -0.05f, 0.03f)},
                0.022f, 6);
        } else {
            const float3 up(0, 0.26f * mirror.size, 0);
            // Its foot ends in the door, not in the driver's knee.
            const float low = mirror.root.y - 2.2f * up.y;
            const float3 foot = cab.On(side * cab.AlongAt(mirror.root.z, low), low).place;
            trim.Pipe({mirror.root + up, mirror.middle + up, mirror.middle - up, foot}, 0.013f, 6);
        }
        const auto moved = trim.Move(Shifted(mirror.middle) * Turned(mirror.heading, {0, 1, 0}) *
                                     glm::scale(mat4(1), float3(mirror.size)));
        const float wide = cab.Truck().face == Face::Van ? 0.44f : 0.23f;
        trim.Box({0, 0, 0}, {wide, 0.54f, 0.11f}, 0.045f);
        trim.look = {.colour = 0xAAB4C0, .roughness = 0.03f, .metal = 1};
        const float half = wide / 2 - 0.03f;
        trim.Quad({-half, -0.23f, -0.058f}, {-half, 0.23f, -0.058f}, {half, 0.23f, -0.058f},
            {half, -0.23f, -0.058f});
    }
}
