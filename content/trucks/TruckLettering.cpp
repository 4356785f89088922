#include "content/trucks/TruckLettering.h"

#include "content/shapes/Palette.h"
#include "content/trucks/TruckMods.h"

WorldText& TruckLettering::Write(Object& on, const char* name, std::string_view words,
    const Place& place, const char* font, Colour colour) {
    constexpr float Highest = 0.2f;
    WorldText& text = Add(on, name, place, Highest, font);
    text.SetColour(colour);
    text.Set(std::string(words));
    return text;
}

void TruckLettering::Build(const TruckShape& truck, Object* trailer) {
    constexpr float OffThePaint = 0.012f;
    const Bed& bed = trailer ? truck.trailer->bed : truck.bed;
    // All liveries leave room for it at the foot of the tail, which is all that low walls show.
    const float middle = bed.LowWalls() ? 0.5f : 0.15f, high = bed.LowWalls() ? 0.4f : 0.15f;
    Object& behind = trailer ? *trailer : Owner();
    Object* gate = Owner().Below("Gate");
    Object& tail = gate ? *gate : behind;
    const Colour cream = Hex(palette::Cream), ink = Hex(0x16181B);
    if (!truck.slogan.empty())
        Write(tail, "Slogan", truck.slogan,
            {{0, bed.floor + middle * bed.walls, bed.back - OffThePaint}, {0, 0, -1},
                {2 * bed.halfWidth - 0.3f, high * bed.walls}},
            "Righteous-Regular", cream);

    const float deep = BannerDepth(truck), glass = BannerTop(truck) - deep / 2;
    const Spot screen = BodySkin(truck.cab).At(0.001f, glass, 0.035f);
    Write(Owner(), "OnGlass", truck.name,
        {screen.place * float3(0, 1, 1), Unit(screen.normal * float3(0, 1, 1)),
            {truck.face == Face::Van ? 0.9f : 1.35f, 0.78f * deep}},
        "Anton-Regular", Hex(0xF2C230));

    const auto plate = [&](Object& on, const char* name, float3 place, float ahead) {
        return Ref<WorldText>(Write(on, name, truck.number,
            {place + float3(0, 0, ahead * 0.012f), {0, 0, ahead}, PlateSize * float2(0.9f, 0.62f)},
            "BarlowCondensed-Medium", ink));
    };
    plateFront = plate(Owner(), "PlateFront", FrontPlate(truck), 1);
    plateRear = plate(behind, "PlateRear", RearPlate(truck), -1);
    WriteFlaps(truck);
}

void TruckLettering::WriteFlaps(const TruckShape& truck) {
    constexpr float OffTheRubber = 0.016f;
    Object* mods = Owner().Child("Mods");
    const FlapPlace place = FlapOf(truck);
    for (int variant = 1; variant <= TruckMod::Variants; ++variant) {
        Object* flaps = mods ? mods->Child("MudFlaps_" + std::to_string(variant)) : nullptr;
        if (!flaps) continue;
        const auto [left, right, ink] = WordsOnFlap(variant);
        for (const int side : BothSidesOf)
            Write(*flaps, "Word", side < 0 ? left : right,
                {place.middle * float3(side, 1, 1) - float3(0, 0, OffTheRubber), {0, 0, -1},
                    place.size * float2(0.82f, 0.4f)},
                "Anton-Regular", Hex(ink));
    }
}

float BannerDepth(const TruckShape& truck) {
    return truck.face == Face::Van ? 0.13f : 0.19f;
}
float BannerTop(const TruckShape& truck) {
    return truck.panes.front().high(0) - 0.05f;
}

float3 FrontPlate(const TruckShape& truck) {
    const float height = truck.cab.sill + (truck.face == Face::Van ? 0.12f : 0.17f);
    return {0, height, truck.cab.nose(height) + 0.035f};
}

float3 RearPlate(const TruckShape& truck) {
    const Bed& bed = truck.trailer ? truck.trailer->bed : truck.bed;
    const float height = truck.face == Face::Van ? 0.62f
                         : truck.trailer         ? 0.98f
                                                 : bed.floor - 0.12f;
    return {0, height, bed.back - 0.025f};
}
