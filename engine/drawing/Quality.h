#pragma once

// How much the graphics card is asked for.
struct Quality {
    int antiAliasing = 1;     // samples a pixel
    bool smoothEdges = true;  // cheap smoothing after drawing
    bool softShade = false;   // ambient occlusion
    bool shadows = true;
    float shadowDistance = 75;
    bool bloom = true;
    float renderScale = 1;

    static Quality& Now();

    bool operator==(const Quality&) const = default;
};
