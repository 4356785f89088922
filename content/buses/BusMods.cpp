/*
 * Lists the parts that players can fit to a bus, and builds them. Each entry of BusMods joins a
 * function that makes the mesh of a variant with one that finds its place from the shape of the
 * bus, and some entries also hang a component on the finished part. Variants count from 1, so
 * lists and colours are read at variant - 1. The displays share one kind of mesh from Panel, and
 * what they show comes from the settings that AddDisplay hands over. ModName and ModKeys get their
 * names from the same table.
 */
#include "content/buses/BusMods.h"

#include "bus_company/bodywork/CorvaUnderglowNight.h"
#include "bus_company/bodywork/led/BusRunningText.h"
#include "content/bodies/LampGlow.h"
#include "content/buses/BodyParts.h"
#include "content/shapes/Palette.h"

namespace {

constexpr uint32_t Pink = 0xFF5AA0, Purple = 0x9A3CFF, Cyan = 0x20E0E8, Blue = 0x2A62FF,
                   Sky = 0x7FD4FF, Amber = 0xFFA41F, White = 0xF7F3E8;
constexpr uint32_t LampRed = 0xFF2018, LampGreen = 0x2BE04A, Yellow = 0xFFD21F;

// ---- Displays: a housing, and a panel of lamps that is seen from the front ----

using Display = BusRunningText::Settings;
using Show = BusRunningText::Show;

// The lamps are a sheet at 0.017, just before the face of the housing at 0.015, so the two do not
// flicker. Their order in WithParts matters: AddDisplay counts on the lamps being the second part.
MeshData Panel(float2 size, float2 housing) {
    Shape box, lamps;
    box.look = {.colour = palette::Dark, .roughness = 0.4f};
    box.Box({0, 0, 0}, {housing, 0.03f}, 0.01f);
    lamps.Sheet(1, 1, [size](float u, float v) {
        return float3((u - 0.5f) * size.x, (v - 0.5f) * size.y, 0.017f);
    });
    for (float2& uv : lamps.mesh.uvs)
        uv.x = 1 - uv.x;  // whoever stands before the bus reads towards its right side
    return WithParts("", {&box, &lamps});
}

// The settings come by value, so filling in the slot leaves the shared list as it was.
void AddDisplay(Object& part, Display display) {
    display.slot = 1;  // after the housing
    part.Add<BusRunningText>(display);
}

Display Words(uint32_t colour) {
    return {.colour = Hex(colour), .rows = 16};
}
Display Looks(Eyes eyes, uint32_t white, uint32_t iris) {
    return {.show = Show::Eyes, .eyes = eyes, .first = Hex(white), .second = Hex(iris), .rows = 16};
}
Display Flashes(Flash flash, uint32_t first, uint32_t second, int rows = 16) {
    return {.show = Show::Flash,
        .flash = flash,
        .first = Hex(first),
        .second = Hex(second),
        .rows = rows};
}

// The list is built once, on the first call. The place in it is the number of the variant, so a
// new display belongs at the end: one put in between would give all later ones another number, and
// with it another name.
const std::vector<Display>& FrontDisplays() {
    static const std::vector<Display> displays = [] {
        // This one shows words as well as eyes, so it starts from a pair of eyes and then gets a
        // colour for its words too.
        Display inTurn = Looks(Eyes::Calm, Amber, LampRed);
        inTurn.show = Show::InTurn;
        inTurn.colour = Hex(LampRed);
        return std::vector<Display>{
            Words(LampRed),
            Words(Yellow),
            Words(White),
            Words(LampGreen),
            Words(Blue),
            Looks(Eyes::Angry, Yellow, Amber),
            Looks(Eyes::Angry, Amber, LampRed),
            Looks(Eyes::Wide, White, Pink),
            Looks(Eyes::Cat, LampGreen, Yellow),
            Looks(Eyes::Cat, Yellow, LampGreen),
            Looks(Eyes::Hearts, LampRed, LampRed),
            inTurn,
            Flashes(Flash::Police, LampRed, Blue),
            Flashes(Flash::Sweep, LampRed, LampRed),
            Flashes(Flash::Rainbow, White, White),
            Looks(Eyes::Angry, LampRed, Yellow),
            Looks(Eyes::Calm, Sky, Blue),
            Looks(Eyes::Calm, Amber, White),
            Looks(Eyes::Sleepy, LampGreen, White),
            Looks(Eyes::Wink, Yellow, LampRed),
            Looks(Eyes::Wink, Pink, White),
            Looks(Eyes::Wide, LampRed, White),
            Looks(Eyes::Wide, Blue, White),
            Looks(Eyes::Wide, LampGreen, White),
            Looks(Eyes::Wide, Yellow, LampRed),
            Looks(Eyes::Wide, Pink, White),
            Looks(Eyes::Cat, Blue, Sky),
            Looks(Eyes::Calm, LampGreen, LampRed),
            Looks(Eyes::Rainbow, LampRed, LampRed),
        };
    }();
    return displays;
}

// The number is not needed here: all variants have the same housing, and only their settings
// differ.
MeshData FrontDisplay(int) {
    return Panel({1.24f, 0.17f}, {1.30f, 0.21f});
}

// It leans on the lower end of the windscreen.
float3 OnScreen(const BusShape& bus, float height) {
    // The nose slopes, so its depth is asked for at the very height where the part goes.
    return {0, height, bus.outline.nose(height) + 0.07f};
}
float3 BelowScreen(const BusShape& bus) {
    return OnScreen(bus, bus.noseGlass[0][0].low(0) + 0.2f);  // over the route board
}

// ---- Flashing lamps behind the upper edge of the windscreen ----

const std::vector<Display>& GlassStrobes() {
    constexpr int Rows = 2;
    static const std::vector<Display> strobes{
        Flashes(Flash::Police, LampRed, Blue, Rows),
        Flashes(Flash::Lightning, Amber, White, Rows),
        Flashes(Flash::Sweep, LampRed, LampRed, Rows),
        Flashes(Flash::Meteor, Sky, Blue, Rows),
        Flashes(Flash::Lightning, White, White, Rows),
        Flashes(Flash::Rainbow, White, White, Rows),
        Flashes(Flash::Segments, LampRed, Blue, Rows),
    };
    return strobes;
}

MeshData GlassStrobe(int) {
    return Panel({1.36f, 0.04f}, {1.40f, 0.055f});
}
float3 BelowVisor(const BusShape& bus) {
    // DrawNose lays a dark strip that ends 0.31 below the upper edge of the glass; 0.46 puts the
    // lamps clear below it.
    return OnScreen(bus, bus.noseGlass[0][0].high(0) - 0.46f);
}

// ---- The musical horn: trumpets on the roof ----

MeshData Trumpets(int variant) {
    Shape shape;
    const int count = variant == 1 ? 3 : 6;
    for (int i = 0; i < count; i++) {
        // The row is centred, so three trumpets stand at -0.17, 0 and 0.17. Their lengths repeat
        // in threes: 0.42, 0.49, 0.56.
        const float x = (i - (count - 1) / 2.0f) * 0.17f, length = 0.42f + 0.07f * (i % 3);
        shape.look = {
            .colour = variant == 1 ? 0xD8DBE0u : 0xD9A437u, .roughness = 0.2f, .metal = 1};
        // Lathe turns its profile about the upright axis, and this lays that axis forward. The
        // move holds as long as the variable lives, so the foot below the loop is built without
        // it.
        const auto forward = shape.Move(Shifted({x, 0.12f, 0}) * Turned(90, {1, 0, 0}));
        // The profile starts at the thin rear end, widens to the mouth at 0, and then goes back
        // inside, so that one looks into the trumpet. The mouth's point stands twice because the
        // profile turns round there.
        shape.Lathe({{0.018f, -length}, {0.022f, -0.16f}, {0.038f, -0.06f}, {0.078f, 0},
                        {0.078f, 0}, {0.030f, -0.05f}},
            14);
    }
    shape.look = {.colour = palette::Steel, .roughness = 0.5f};
    shape.Box({0, 0.035f, -0.22f}, {count * 0.17f, 0.07f, 0.12f}, 0.015f);
    return std::move(shape.mesh);
}
float3 OnRoof(const BusShape& bus) {
    // Sunk by 0.015, so that the foot leaves no gap over the curved roof.
    return {0, bus.outline.top - 0.015f, bus.Front() - 1.75f};
}

// ---- Light under the sills ----

MeshData Underglow(int variant) {
    // The table in BusMods gives the number of these colours as 8; a colour added here has to be
    // counted there too.
    constexpr uint32_t Colours[] = {Blue, LampRed, LampGreen, Purple, Amber, Cyan, Pink, White};
    return GroundGlow(Colours[variant - 1]);
}
float3 Middle(const BusShape& bus) {
    return {0, 0, (bus.Front() + bus.Back()) / 2};
}

// ---- Chrome pipes ahead of the bumper ----

MeshData BullBar(int variant) {
    Shape shape;
    shape.look = {.colour = variant == 1 ? 0xD8DBE0u : 0x1A1C1Fu, .roughness = 0.2f, .metal = 1};
    for (float height : {0.50f, 0.72f}) {
        // Both cross pipes bend back at their ends, round the corners of the nose. The uprights
        // run from 0.46 to 0.80 and so reach past the two of them.
        shape.Pipe({{-0.95f, height, -0.30f}, {-0.72f, height, 0.02f}, {0.72f, height, 0.02f},
                       {0.95f, height, -0.30f}},
            0.028f);
    }
    for (float x : {-0.55f, 0.55f})
        shape.Pipe({{x, 0.46f, 0.02f}, {x, 0.80f, 0.02f}}, 0.024f);
    return std::move(shape.mesh);
}
float3 AheadOfNose(const BusShape& bus) {
    // The origin is on the ground, so the heights in BullBar are heights above the road.
    return {0, 0, bus.Front() + 0.10f};
}

// ---- A wing over the tail ----

MeshData Spoiler(int variant) {
    Shape shape;
    const uint32_t colour = variant == 1 ? 0x1A1C1F : palette::Red;
    shape.look = {.colour = colour, .roughness = 0.25f};
    {
        // Only the blade leans; the braces end the move before the feet are built.
        const auto leaning = shape.Move(Turned(-9, {1, 0, 0}));
        shape.Box({0, 0.24f, 0}, {2.0f, 0.045f, 0.42f}, 0.02f);
    }
    for (float x : {-0.82f, 0.82f})
        shape.Box({x, 0.08f, 0.02f}, {0.05f, 0.34f, 0.26f}, 0.015f);
    return std::move(shape.mesh);
}
float3 OverTail(const BusShape& bus) {
    return {0, bus.outline.top - 0.03f, bus.outline.tail(bus.outline.eave) + 0.62f};
}

}  // namespace

const std::vector<BusMod>& BusMods() {
    // The counts of both kinds of display come from their lists and follow them by themselves; the
    // others are written out and must match what their functions can make. Key and number together
    // name both node and mesh, so a changed key is a different part to whoever looks it up.
    static const std::vector<BusMod> mods{
        {"LEDDepan", int(FrontDisplays().size()), FrontDisplay, BelowScreen, "textured",
            [](Object& part, int variant) { AddDisplay(part, FrontDisplays()[variant - 1]); }},
        {"StroboKaca", int(GlassStrobes().size()), GlassStrobe, BelowVisor, "textured",
            [](Object& part, int variant) { AddDisplay(part, GlassStrobes()[variant - 1]); }},
        {"Dunmar", 2, Trumpets, OnRoof},
        {"Underglow", 8, Underglow, Middle, "additive",
            [](Object& part, int) { part.Add<CorvaUnderglowNight>(); }},
        {"Tanduk", 2, BullBar, AheadOfNose},
        {"Spoiler", 2, Spoiler, OverTail},
        {"LampuKabut", 2, FogLamps, FogLampsPlace},
        {"LampuAtap", 3, RoofLamps, RoofLampsPlace},
        {"Tangga", 2, Ladder, LadderPlace},
        {"KarpetLumpur", 3, MudFlaps, MudFlapsPlace},
    };
    return mods;
}

std::string ModName(const BusMod& mod, int variant) {
    return mod.key + "_" + std::to_string(variant);
}

std::vector<std::string> ModKeys(std::string_view model) {
    std::vector<std::string> keys;
    // An unknown model gets an empty list. Every known one gets all keys, whatever its shape.
    if (!BusShapeOf(model)) return keys;
    for (const BusMod& mod : BusMods())
        keys.push_back(mod.key);
    return keys;
}
