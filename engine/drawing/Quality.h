#pragma once

#include <array>

// How much the graphics card is asked for.
struct Quality {
    int antiAliasing = 1;     // samples a pixel
    bool smoothEdges = true;  // cheap smoothing after drawing
    bool softShade = false;   // ambient occlusion
    bool shadows = true;
    float shadowDistance = 75;
    bool bloom = true;
    bool mirrors = false;  // wet ground and polished things show what is around them
    float renderScale = 1;
    bool halfPictures = false;  // those on things of the scene are half as wide and high
    // Light that reads no pictures, and no work on the finished picture: for a machine that draws
    // without a graphics card.
    bool plain = false;
    // The same light as with a card, but for what a processor would reckon in vain.
    bool lean = false;

    static Quality& Now();

    // The three levels that a player can choose. Each sets all of the above, and how soon things
    // far away lose their details.
    // TX
    static constexpr std::array LevelNames{"Low", "Medium", "High"};
    static int Level();
    static void SetLevel(int level);
    // Another number whenever a change of level asks for other shapes: those made before are
    // outdated.
    static int Details();

    bool operator==(const Quality&) const = default;
};
