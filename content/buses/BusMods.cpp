#include "content/buses/BusMods.h"

#include "content/buses/BodyParts.h"
#include "content/buses/BusGlow.h"
#include "content/shapes/Palette.h"

namespace {

constexpr uint32_t Pink = 0xFF5AA0, Blue = 0x2A62FF, Sky = 0x7FD4FF, Amber = 0xFFA41F,
                   White = 0xF7F3E8;
constexpr uint32_t LampRed = 0xFF2018, LampGreen = 0x2BE04A, Yellow = 0xFFD21F;

Look Lit(uint32_t colour) {
    return {.colour = colour, .roughness = 0.3f, .glow = 1};
}

// ---- The display below the windscreen ----

enum class Show { Text, Eyes, TextAndEyes, Strobe };
struct Display {
    Show show;
    uint32_t first, second;
};
constexpr Display Displays[] = {
    {Show::Text, LampRed, LampRed},
    {Show::Text, Yellow, Yellow},
    {Show::Text, White, White},
    {Show::Text, LampGreen, LampGreen},
    {Show::Text, Blue, Blue},
    {Show::Eyes, Amber, Yellow},
    {Show::Eyes, LampRed, Amber},
    {Show::Eyes, Sky, Pink},
    {Show::Eyes, LampGreen, Yellow},
    {Show::Eyes, Yellow, LampGreen},
    {Show::Eyes, Pink, LampRed},
    {Show::TextAndEyes, LampRed, Amber},
    {Show::Strobe, LampRed, Blue},
    {Show::Strobe, LampRed, LampRed},
    {Show::Strobe, Pink, LampGreen},
    {Show::Eyes, LampRed, LampRed},
    {Show::Eyes, Sky, Sky},
    {Show::Eyes, Amber, Amber},
    {Show::Eyes, LampGreen, LampGreen},
    {Show::Eyes, Yellow, Yellow},
    {Show::Eyes, Pink, Pink},
    {Show::Eyes, LampRed, White},
    {Show::Eyes, Blue, White},
    {Show::Eyes, LampGreen, White},
    {Show::Eyes, Yellow, White},
    {Show::Eyes, Pink, White},
    {Show::Eyes, Blue, Sky},
    {Show::Eyes, LampGreen, LampRed},
    {Show::Eyes, LampRed, Blue},
};

void AddEye(Shape& shape, float x, const Display& display) {
    const auto disc = [&](uint32_t colour, float wide, float high, float z) {
        shape.look = Lit(colour);
        shape.Ball({x, 0, z}, {wide, high, 0.008f}, 12);
    };
    disc(display.first, 0.115f, 0.065f, 0.012f);
    disc(display.second, 0.045f, 0.045f, 0.020f);
    disc(palette::Dark, 0.018f, 0.030f, 0.026f);
}

MeshData FrontDisplay(int variant) {
    const Display& display = Displays[variant - 1];
    Shape shape;
    shape.look = {.colour = palette::Dark, .roughness = 0.4f};
    shape.Box({0, 0, 0}, {1.30f, 0.19f, 0.03f}, 0.01f);
    const bool eyes = display.show == Show::Eyes || display.show == Show::TextAndEyes;
    if (eyes) {
        for (float x : {-0.45f, 0.45f})
            AddEye(shape, x, display);
    }
    if (display.show == Show::Text || display.show == Show::TextAndEyes) {
        const int letters = eyes ? 6 : 13;
        shape.look = Lit(display.first);
        for (int i = 0; i < letters; i++) {
            const float x = (i - (letters - 1) / 2.0f) * 0.09f;
            const float high = i % 3 ? 0.10f : 0.07f;  // so that it reads as words
            shape.Box({x, 0, 0.018f}, {0.055f, high, 0.01f}, 0.003f);
        }
    }
    if (display.show == Show::Strobe) {
        for (int i = 0; i < 8; i++) {
            shape.look = Lit(i < 4 ? display.first : display.second);
            shape.Box({(i - 3.5f) * 0.155f, 0, 0.018f}, {0.125f, 0.12f, 0.01f}, 0.004f);
        }
    }
    return std::move(shape.mesh);
}

// It leans on the lower end of the windscreen.
float3 OnScreen(const BusShape& bus, float height) {
    return {0, height, bus.outline.nose(height) + 0.07f};
}
float3 BelowScreen(const BusShape& bus) {
    return OnScreen(bus, bus.noseGlass[0][0].low(0) + 0.17f);
}

// ---- Flashing lamps behind the upper edge of the windscreen ----

MeshData GlassStrobe(int variant) {
    constexpr uint32_t Colours[][2] = {{LampRed, Blue}, {Amber, White}, {LampRed, LampRed},
        {Blue, Sky}, {White, White}, {Pink, LampGreen}, {LampRed, Blue}};
    Shape shape;
    shape.look = {.colour = palette::Dark, .roughness = 0.4f};
    shape.Box({0, 0, 0}, {1.40f, 0.055f, 0.02f}, 0.005f);
    for (int i = 0; i < 10; i++) {
        const bool first = variant == 7 ? i % 2 == 0 : i < 5;
        shape.look = Lit(Colours[variant - 1][first ? 0 : 1]);
        shape.Box({(i - 4.5f) * 0.135f, 0, 0.012f}, {0.105f, 0.035f, 0.01f}, 0.004f);
    }
    return std::move(shape.mesh);
}
float3 BelowVisor(const BusShape& bus) {
    return OnScreen(bus, bus.noseGlass[0][0].high(0) - 0.46f);
}

// ---- The musical horn: trumpets on the roof ----

MeshData Trumpets(int variant) {
    Shape shape;
    const int count = variant == 1 ? 3 : 6;
    for (int i = 0; i < count; i++) {
        const float x = (i - (count - 1) / 2.0f) * 0.17f, length = 0.42f + 0.07f * (i % 3);
        shape.look = {
            .colour = variant == 1 ? 0xD8DBE0u : 0xD9A437u, .roughness = 0.2f, .metal = 1};
        const auto forward = shape.Move(Shifted({x, 0.12f, 0}) * Turned(90, {1, 0, 0}));
        shape.Lathe({{0.018f, -length}, {0.022f, -0.16f}, {0.038f, -0.06f}, {0.078f, 0},
                        {0.078f, 0}, {0.030f, -0.05f}},
            14);
    }
    shape.look = {.colour = palette::Steel, .roughness = 0.5f};
    shape.Box({0, 0.035f, -0.22f}, {count * 0.17f, 0.07f, 0.12f}, 0.015f);
    return std::move(shape.mesh);
}
float3 OnRoof(const BusShape& bus) {
    return {0, bus.outline.top - 0.015f, bus.Front() - 1.75f};
}

// ---- Light under the sills ----

MeshData Underglow(int variant) {
    constexpr uint32_t Colours[] = {Blue, LampRed, LampGreen, White, Pink, Amber};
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
        shape.Pipe({{-0.95f, height, -0.30f}, {-0.72f, height, 0.02f}, {0.72f, height, 0.02f},
                       {0.95f, height, -0.30f}},
            0.028f);
    }
    for (float x : {-0.55f, 0.55f})
        shape.Pipe({{x, 0.46f, 0.02f}, {x, 0.80f, 0.02f}}, 0.024f);
    return std::move(shape.mesh);
}
float3 AheadOfNose(const BusShape& bus) {
    return {0, 0, bus.Front() + 0.10f};
}

// ---- A wing over the tail ----

MeshData Spoiler(int variant) {
    Shape shape;
    const uint32_t colour = variant == 1 ? 0x1A1C1F : palette::Red;
    shape.look = {.colour = colour, .roughness = 0.25f};
    {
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
    static const std::vector<BusMod> mods{
        {"LEDDepan", static_cast<int>(std::size(Displays)), FrontDisplay, BelowScreen},
        {"StroboKaca", 7, GlassStrobe, BelowVisor},
        {"Dunmar", 2, Trumpets, OnRoof},
        {"Underglow", 6, Underglow, Middle, "additive"},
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
    if (!BusShapeOf(model)) return keys;
    for (const BusMod& mod : BusMods())
        keys.push_back(mod.key);
    return keys;
}
