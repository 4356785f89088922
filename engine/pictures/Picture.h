#pragma once

#include <cstdint>
#include <span>
#include <vector>

// Pixels as plain data. Four bytes each (red, green, blue, alpha), row 0 at the bottom.
struct PictureData {
    int width = 0, height = 0;
    std::vector<uint32_t> pixels;

    static PictureData Filled(int width, int height, uint32_t colour = 0) {
        return {width, height, std::vector<uint32_t>(size_t(width) * height, colour)};
    }

    bool Empty() const { return pixels.empty(); }
    uint32_t& At(int x, int y) { return pixels[size_t(y) * width + x]; }
    uint32_t At(int x, int y) const { return pixels[size_t(y) * width + x]; }
};

PictureData ReadPicture(std::span<const uint8_t> file);  // PNG or JPEG; empty if broken
std::vector<uint8_t> WritePng(const PictureData& picture);
std::vector<uint8_t> WriteJpeg(const PictureData& picture, int quality);
PictureData TurnedOver(const PictureData& picture);  // the upper row becomes the lower one
PictureData Halved(const PictureData& picture);  // half as wide and high, but at least one pixel
