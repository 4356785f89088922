/*
 * Keeps one fill level for the whole ground, and finds puddles by comparing that level with
 * hollows read from a picture.
 */
#include "places/weather/Puddles.h"

void Puddles::Step(float seconds, float rain) {
    constexpr float FillSeconds = 25, DrySeconds = 90;
    constexpr float Downpour = 0.5f, Drizzle = 0.02f, LeftByDrizzle = 0.2f;
    if (rain > Downpour) {
        fill = MoveTowards(fill, 1, seconds / FillSeconds);
    } else if (rain <= Drizzle || fill >= LeftByDrizzle) {
        // Rain between 0.02 and 0.5 lets full puddles sink but keeps low ones: a fill of 0.6 falls
        // to just under 0.2 and stays there.
        fill = MoveTowards(fill, 0, seconds / DrySeconds);
    }
}

// As in ground.mat, up to the middle of a puddle's soft edge.
bool Puddles::At(float3 place) const {
    const Ref<Texture> picture = Texture::Named("Textures/Grain");
    if (fill <= 0 || !picture || picture->Pixels().Empty()) return false;
    const auto hollow = [&](float metres) {
        const int2 size(picture->Width(), picture->Height());
        const float2 at = glm::fract(float2(place.x, place.z) / metres) * float2(size);
        return (picture->Pixels().At(int(at.x), int(at.y)) >> 8 & 0xFF) / 255.0f;
    };
    // The rim sinks from 0.805 when nearly empty to 0.525 when full, so more hollows lie above it.
    const float rim = Blend(0.78f, 0.50f, fill) + 0.025f;
    return hollow(47) * 0.7f + hollow(9) * 0.3f > rim;
}
