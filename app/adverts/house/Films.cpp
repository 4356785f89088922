/*
 * Describes the films as data and hands them out in rotation. Each builder lists its layers from
 * back to front, the order in which FilmView loads and draws them.
 */
#include "app/adverts/house/FilmView.h"
#include "engine/base/TX.h"

namespace {

Film WindowSeat() {
    return {TX::T("The best seat has a window"), TX::T("Travel by bus and see the islands go by."),
        {
            {.picture = "Adverts/Window/Sky", .wide = true},
            {.picture = "Adverts/Window/Volcano", .at = {0, 330}, .wide = true, .drift = 6},
            {.picture = "Adverts/Window/Fields", .at = {0, 216}, .wide = true, .drift = 60},
            {.picture = "Adverts/Window/Palms", .at = {0, 226}, .wide = true, .drift = 420},
            {.picture = "Adverts/Window/Cabin", .wide = true},
            {.picture = "Adverts/Window/Tea", .at = {180, 236}, .shake = 1.5f},
        }};
}

Film Warung() {
    return {TX::T("Hungry on the road?"), TX::T("Soup and coffee are waiting, all night long."),
        {
            {.picture = "Adverts/Warung/Night", .wide = true},
            {.picture = "Adverts/Warung/Stall", .at = {0, 176}},
            {.picture = "Adverts/Warung/Lamp", .at = {-96, 360}, .swing = 7},
            {.picture = "Adverts/Warung/Steam", .at = {-12, 390}, .puffs = 5},
        }};
}

// The brushes mirror each other in place and swing. A picture listed twice is two layers, and
// FilmView makes a texture for each.
Film BusWash() {
    return {TX::T("A clean bus is a full bus"),
        TX::T("Ten minutes under the brushes, and it shines."),
        {
            {.picture = "Adverts/Wash/Hall", .wide = true},
            {.picture = "Adverts/Wash/Bus", .at = {0, 186}, .shake = 1},
            {.picture = "Adverts/Wash/Brush", .at = {-225, 170}, .swing = 2},
            {.picture = "Adverts/Wash/Brush", .at = {225, 170}, .swing = -2},
            {.picture = "Adverts/Wash/Bubbles", .at = {-190, 240}, .puffs = 3},
            {.picture = "Adverts/Wash/Bubbles", .at = {210, 280}, .puffs = 3},
        }};
}

}  // namespace

Film Film::Next() {
    // Pointers to the builders put off the work, so TX::T runs anew on each call.
    constexpr Film (*films[])() = {WindowSeat, Warung, BusWash};
    static size_t next = 0;
    // The remainder wraps the growing counter round, so the fourth call (3 % 3 = 0) gives
    // WindowSeat again.
    return films[next++ % std::size(films)]();
}
