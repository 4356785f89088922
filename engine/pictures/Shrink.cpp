#include "engine/pictures/Shrink.h"

#include <algorithm>
#include <cmath>

PictureData Shrunk(const PictureData& picture, int width, int height) {
    if (picture.Empty() || width < 1 || height < 1) return {};
    if (picture.width == width && picture.height == height) return picture;
    if (picture.width >= 2 * width && picture.height >= 2 * height)
        return Shrunk(Halved(picture), width, height);

    // Between the middles of four pixels.
    PictureData small = PictureData::Filled(width, height);
    const auto from = [](int at, int size, int ofWhole) {
        return std::clamp(
            (float(at) + 0.5f) * float(ofWhole) / float(size) - 0.5f, 0.0f, float(ofWhole - 1));
    };
    for (int y = 0; y < height; ++y) {
        const float up = from(y, height, picture.height);
        const int low = int(up), high = std::min(low + 1, picture.height - 1);
        for (int x = 0; x < width; ++x) {
            const float along = from(x, width, picture.width);
            const int left = int(along), right = std::min(left + 1, picture.width - 1);
            uint32_t blended = 0;
            for (int shift = 0; shift < 32; shift += 8) {
                const auto part = [&](int atX, int atY) {
                    return float(picture.At(atX, atY) >> shift & 0xFF);
                };
                const float lower = std::lerp(part(left, low), part(right, low), along - left),
                            upper = std::lerp(part(left, high), part(right, high), along - left);
                blended |= uint32_t(std::lerp(lower, upper, up - low) + 0.5f) << shift;
            }
            small.At(x, y) = blended;
        }
    }
    return small;
}
