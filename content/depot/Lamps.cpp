#include "content/depot/Lamps.h"

#include "bus_company/depot/CorvaLevelVariant.h"
#include "bus_company/depot/NearOnly.h"

#include <array>

namespace {

struct Post {
    int level;
    float x, z, heading;  // where its arm points
};
constexpr Post Posts[] = {
    {0, -35.5f, 11, 0},
    {0, -24, -20, 180},
    {0, -59, -4.6f, 0},
    {0, 2.6f, -44, 90},  // between the car park and the stall
    {1, -34.8f, -15, 0},
    {1, -84, -4.6f, 0},
    {1, 4, -19, 0},
    {2, -110, -4.6f, 0},
    {2, -48, -19.2f, 0},
    {2, -70, -19.2f, 0},
    {2, -26, -52, -90},
    {2, 20, -19, 0},
    {3, -136, -4.6f, 0},
    {3, -162, -4.6f, 0},
    {3, -190, -4.6f, 0},
    {4, -212, 11.5f, 0},
    {4, 29, -36, 90},
};

// Light without a post: under roofs, and the floods that make a picture of the yard.
struct YardGlow {
    int level;
    Glow glow;
};
constexpr float3 Down = Glow::Down;
constexpr Colour Warm = Glow::Warm, Pale = Glow::Pale;
constexpr YardGlow Glows[] = {
    {0, {{-38.5f, 3, -30.5f}, Down, Warm, 60'000, 60, 140, 13}},             // the lounge
    {0, {{-57, 13, 33}, {0.2f, -0.8f, -0.75f}, Pale, 900'000, 40, 98, 36}},  // over the first buses
    {0, {{-53, 2.5f, -30.5f}, {1, 0.35f, 0}, Warm, 70'000, 40, 110, 14}},  // on the company's name
    {0, {{-28, 4, -30.5f}, {-1, 0.2f, 0}, Warm, 60'000, 40, 110, 14}},
    {0, {{-18.5f, 3.4f, -12.8f}, Down, Warm, 45'000, 60, 150, 10}},  // the platform
    {0, {{-3, 3.4f, -12.8f}, Down, Warm, 45'000, 60, 150, 10}},
    {0, {{12.5f, 3.4f, -12.8f}, Down, Warm, 45'000, 60, 150, 10}},
    {1, {{-106, 5.4f, -12.2f}, Down, Pale, 150'000, 60, 140, 20}},  // the fuel stop
    {3, {{-90, 13, 33}, {0.2f, -0.8f, -0.75f}, Pale, 900'000, 40, 98, 36}},
    {3, {{-206, 5.2f, 22.5f}, Down, Pale, 200'000, 60, 140, 20}},  // the workshop
    {3, {{-182, 5.2f, 22.5f}, Down, Pale, 200'000, 60, 140, 20}},
    {3, {{-10, 6, 16}, Down, Pale, 260'000, 60, 130, 24}},  // the shed
    {3, {{14, 6, 16}, Down, Pale, 260'000, 60, 130, 24}},
    {4, {{-125, 13, 33}, {0.2f, -0.8f, -0.75f}, Pale, 900'000, 40, 98, 36}},
    {5, {{-158, 13, 33}, {0.2f, -0.8f, -0.75f}, Pale, 900'000, 40, 98, 36}},
};

}  // namespace

void PlaceDayLamps(Object& dayOnly, const DayLamps& lamps) {
    Object& hall = dayOnly.Add("Lamps in a hall");
    hall.SetLocalPosition(lamps.hall);
    hall.SetLocalRotation(Euler(0, lamps.heading));
    hall.Add<NearOnly>(32);
    // Close to the ceiling and aimed down, or they would draw bright arcs on it.
    for (const int side : {-1, 0, 1}) {
        AddLight(hall, {.place = {side * lamps.apart, 3.7f, -lamps.front},
                           .towards = {0, -0.45f, 1},
                           .colour = Pale,
                           .lumens = 9'000'000,
                           .innerAngle = 20,
                           .outerAngle = 66,
                           .reach = 16});
    }
}

void PlaceLamps(Object& nightOnly, std::span<const Ref<Object>> levels) {
    std::vector<Object*> lights;
    for (int level = 0; level < std::ssize(levels); ++level) {
        auto& variant = nightOnly.Add("Lights").Add<CorvaLevelVariant>();
        variant.minLevel = level;
        lights.push_back(&variant.Owner().Add("All"));
    }
    for (const Post& post : Posts)
        PlaceLamp(*levels[post.level], *lights[post.level], {post.x, 0, post.z}, post.heading);
    for (const YardGlow& each : Glows)
        AddLight(*lights[each.level], each.glow);
}
