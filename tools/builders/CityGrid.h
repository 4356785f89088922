#pragma once

// Ground that is laid out in these steps, in metres, has no gaps.
struct CityGrid {
    static constexpr float SnapStep = 125;
};
