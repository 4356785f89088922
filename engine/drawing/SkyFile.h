#pragma once

#include <cstddef>
#include <cstdint>

// A packaged sky, "Skies/day": this, then the picture, then the reflections.
struct SkyFile {
    // The half sphere above the horizon, unfolded into a square; square roots in 10 bits each, of
    // which 1 stands for `brightest`.
    static constexpr int PictureSide = 1024;
    // Six faces of four half floats a pixel; each further level is half as wide and shows a rougher
    // mirror.
    static constexpr int ReflectionSide = 128, ReflectionLevels = 4;

    float brightest;
    float softLight[9][3];  // spherical harmonics of the light that comes from the sky

    static constexpr size_t PictureBytes = size_t(PictureSide) * PictureSide * 4;
    static constexpr size_t ReflectionBytes(int level) {
        return size_t(6) * 8 * (ReflectionSide >> level) * (ReflectionSide >> level);
    }
};
