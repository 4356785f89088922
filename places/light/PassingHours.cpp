#include "places/light/PassingHours.h"

#include "engine/base/Clock.h"
#include "engine/drawing/Quality.h"
#include "engine/drawing/ReflectionProbe.h"

#include <algorithm>
#include <iterator>

namespace {

// Between two moments all of it changes evenly.
struct Moment {
    double hour;
    float sunPitch, sunYaw;  // where its light goes
    Colour sunColour;
    float sunShare;
    float lowSky;  // how much of the sky is that of a low sun
    float skyLight, aperture;
    Colour haze;
    float glow;
};
// Most of the day the sun stands where it lights the flanks of the buses.
constexpr Moment Day[] = {
    {5.5, 4, 236, {1, 0.54f, 0.32f}, 0.14f, 1, 13'000, 11, {0.46f, 0.37f, 0.38f}, 1.2f},
    {6.25, 13, 229, {1, 0.67f, 0.43f}, 0.7f, 0.9f, 17'000, 11.5f, {0.74f, 0.57f, 0.48f}, 0.6f},
    {7.5, 26, 212, {1, 0.78f, 0.54f}, 0.95f, 0.25f, 25'000, 14, {0.52f, 0.60f, 0.80f}, 0.35f},
    {9, 37, 180, {1, 0.84f, 0.62f}, 1, 0, 29'000, 16, {0.44f, 0.62f, 0.92f}, 0.35f},
    {12, 48, 146, {1, 0.88f, 0.70f}, 1, 0, 29'000, 16, {0.44f, 0.62f, 0.92f}, 0.35f},
    {15, 37, 121, {1, 0.84f, 0.62f}, 1, 0, 29'000, 16, {0.44f, 0.62f, 0.92f}, 0.35f},
    {16.5, 25, 114, {1, 0.76f, 0.48f}, 0.95f, 0.35f, 23'000, 13.5f, {0.62f, 0.58f, 0.64f}, 0.45f},
    {17.5, 13, 110, {1, 0.63f, 0.33f}, 0.85f, 0.95f, 17'000, 11, {0.84f, 0.52f, 0.34f}, 0.95f},
    {18.25, 4, 107, {1, 0.46f, 0.22f}, 0.14f, 1, 13'000, 11, {0.48f, 0.31f, 0.27f}, 1.2f},
};
// So long before sunrise and after sunset the night sky still has some of its light.
constexpr double Sunrise = Day[0].hour, Sunset = std::end(Day)[-1].hour, Twilight = 1.1;

Moment At(double hour) {
    hour = std::clamp(hour, Sunrise, Sunset);
    const Moment* to = std::ranges::lower_bound(Day, hour, {}, &Moment::hour);
    if (to == Day) return *to;
    const Moment& from = to[-1];
    const auto share = float((hour - from.hour) / (to->hour - from.hour));
    const auto blend = [=]<class T>(const T& a, const T& b) { return Blend(a, b, share); };
    const auto colour = [&](const Colour& a, const Colour& b) {
        return Colour{blend(a.r, b.r), blend(a.g, b.g), blend(a.b, b.b)};
    };
    return {hour, blend(from.sunPitch, to->sunPitch), blend(from.sunYaw, to->sunYaw),
        colour(from.sunColour, to->sunColour), blend(from.sunShare, to->sunShare),
        blend(from.lowSky, to->lowSky), blend(from.skyLight, to->skyLight),
        blend(from.aperture, to->aperture), colour(from.haze, to->haze),
        blend(from.glow, to->glow)};
}

const char* LowSky(double hour) {
    return hour < 12 ? "morning" : "evening";
}

SkySettings DaySky(double hour) {
    const Moment now = At(hour);
    SkySettings sky = SkySettings::Day();
    sky.next = LowSky(hour);
    sky.nextShare = now.lowSky;
    sky.intensity = now.skyLight;
    sky.aperture = now.aperture;
    sky.fogColour = now.haze;
    sky.glow = now.glow;
    sky.bloom = Blend(sky.bloom, 0.1f, now.lowSky);
    return sky;
}

// The eye is used to the dark then, so the same light of the sky has another number.
SkySettings NightSky(double hour) {
    constexpr float LastLight = 0.33f, Most = 0.94f;
    SkySettings sky = SkySettings::Night();
    const double past = hour > 12 ? hour - Sunset : Sunrise - hour;
    sky.next = LowSky(hour);
    sky.nextLight = LastLight;
    sky.nextShare = Most * (1 - SmoothStep(float(past / Twilight)));
    // A town never lets its ground grow black.
    sky.diffuse = Blend(2.6f, 1.0f, sky.nextShare);
    const Colour &dark = sky.fogColour, last = At(hour).haze;
    const auto blend = [&](float a, float b) { return Blend(a, b * 0.7f, sky.nextShare); };
    sky.fogColour = {blend(dark.r, last.r), blend(dark.g, last.g), blend(dark.b, last.b)};
    return sky;
}

}  // namespace

void PassingHours::OnFrame(float) {
    if (!lighting || !hour) return;
    // Each step draws the shadows of the whole place anew.
    const float leastSeconds = Quality::Now().plain || Quality::Now().lean ? 0.5f : 0.1f;
    sinceShown += Clock::RealFrameTime();
    const double now = hour();
    if (now == shownHour) return;
    const bool jump = std::abs(now - shownHour) > 0.5;
    if (sinceShown >= leastSeconds || jump) Show(now);
}

void PassingHours::Show(double now) {
    constexpr double Noon = 12, Midnight = 0, Soon = 0.5;
    // Whoever looks at the other half of the day sees its middle, unless that half is about to
    // begin.
    const auto within = [=](bool half, double middle) {
        if (half) return now;
        for (double change : {Sunrise, Sunset}) {
            if (std::abs(now - change) < Soon) return change;
        }
        return middle;
    };
    const bool day = now >= Sunrise && now < Sunset;
    const double byDay = within(day, Noon);
    lighting->daySky = DaySky(byDay);
    lighting->nightSky = NightSky(within(!day, Midnight));
    lighting->ApplySky();
    if (lighting->sun) {
        const Moment moment = At(byDay);
        lighting->sun->Owner().SetLocalRotation(Euler(moment.sunPitch, moment.sunYaw));
        lighting->sun->colour = moment.sunColour;
        lighting->sun->intensity = brightestSun * moment.sunShare;
        if (turnSun) turnSun(*lighting->sun);
    }
    // What glossy things mirror may be a little older.
    const float lowSky = (day ? lighting->daySky : lighting->nightSky).nextShare;
    if (int(now * 2) != int(shownHour * 2) && (lowSky > 0 || mirrored > 0)) {
        mirrored = lowSky;
        for (ReflectionProbe* probe : ReflectionProbe::All())
            probe->DrawAgain();
    }
    shownHour = now;
    sinceShown = 0;
}
