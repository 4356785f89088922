#include "engine/pictures/Picture.h"

#include <stb/stb_image.h>
#include <stb/stb_image_write.h>
#include <turbojpeg.h>

#include <algorithm>
#include <cstring>
#include <memory>

namespace {

// A small file can claim to be 60,000 pixels wide and take all memory.
constexpr int LargestSide = 8192;

bool BeginsWith(std::span<const uint8_t> file, std::initializer_list<uint8_t> bytes) {
    return file.size() >= bytes.size() && std::equal(bytes.begin(), bytes.end(), file.begin());
}

// Such pictures hold the light that each ink leaves, and the library does not mix them.
void MixInks(PictureData& picture) {
    for (uint32_t& pixel : picture.pixels) {
        const uint32_t black = pixel >> 24;
        uint32_t mixed = 0xFF000000;
        for (int shift = 0; shift < 24; shift += 8)
            mixed |= ((pixel >> shift & 0xFF) * black + 127) / 255 << shift;
        pixel = mixed;
    }
}

// The library for PNG would take a damaged one for a good one, and write over its own memory.
PictureData ReadJpeg(std::span<const uint8_t> file) {
    const std::unique_ptr<void, decltype(&tjDestroy)> reader(tjInitDecompress(), tjDestroy);
    // Its answer is no use here: it also refuses what it can well read, such as rare colour grids.
    int width = 0, height = 0, grid = 0, colours = 0;
    tjDecompressHeader3(reader.get(), file.data(), file.size(), &width, &height, &grid, &colours);
    if (width < 1 || height < 1 || width > LargestSide || height > LargestSide) return {};

    PictureData picture = PictureData::Filled(width, height);
    const bool inks = colours == TJCS_CMYK || colours == TJCS_YCCK;
    const int failed = tjDecompress2(reader.get(), file.data(), file.size(),
        reinterpret_cast<uint8_t*>(picture.pixels.data()), width, 0, height,
        inks ? TJPF_CMYK : TJPF_RGBA, TJFLAG_BOTTOMUP | TJFLAG_LIMITSCANS);
    // A cut-off file shows what there is of it.
    if (failed && tjGetErrorCode(reader.get()) == TJERR_FATAL) return {};
    if (inks) MixInks(picture);
    return picture;
}

void AppendTo(void* file, void* data, int size) {
    const auto* bytes = static_cast<uint8_t*>(data);
    auto& target = *static_cast<std::vector<uint8_t>*>(file);
    target.insert(target.end(), bytes, bytes + size);
}

}  // namespace

PictureData TurnedOver(const PictureData& picture) {
    PictureData turned = PictureData::Filled(picture.width, picture.height);
    for (int y = 0; y < picture.height; ++y) {
        std::copy_n(&picture.pixels[size_t(y) * picture.width], picture.width,
            &turned.pixels[size_t(picture.height - 1 - y) * picture.width]);
    }
    return turned;
}

PictureData ReadPicture(std::span<const uint8_t> file) {
    if (BeginsWith(file, {0xFF, 0xD8, 0xFF})) return ReadJpeg(file);
    const int size = static_cast<int>(std::min<size_t>(file.size(), INT32_MAX));
    int width = 0, height = 0, channels = 0;
    if (!BeginsWith(file, {0x89, 'P', 'N', 'G'}) ||
        !stbi_info_from_memory(file.data(), size, &width, &height, &channels) ||
        width > LargestSide || height > LargestSide) {
        return {};
    }
    const std::unique_ptr<uint8_t, decltype(&stbi_image_free)> pixels(
        stbi_load_from_memory(file.data(), size, &width, &height, &channels, STBI_rgb_alpha),
        stbi_image_free);
    if (!pixels) return {};

    PictureData picture = PictureData::Filled(width, height);
    std::memcpy(picture.pixels.data(), pixels.get(), picture.pixels.size() * sizeof(uint32_t));
    return TurnedOver(picture);  // files begin with the upper row
}

std::vector<uint8_t> WritePng(const PictureData& picture) {
    std::vector<uint8_t> file;
    if (picture.Empty()) return file;
    const PictureData turned = TurnedOver(picture);
    stbi_write_png_to_func(AppendTo, &file, picture.width, picture.height, 4, turned.pixels.data(),
        picture.width * static_cast<int>(sizeof(uint32_t)));
    return file;
}

std::vector<uint8_t> WriteJpeg(const PictureData& picture, int quality) {
    if (picture.Empty()) return {};
    constexpr int FineAbove = 90;  // there each pixel keeps its own colour
    const std::unique_ptr<void, decltype(&tjDestroy)> writer(tjInitCompress(), tjDestroy);
    const int grid = quality > FineAbove ? TJSAMP_444 : TJSAMP_420;
    std::vector<uint8_t> file(tjBufSize(picture.width, picture.height, grid));
    uint8_t* start = file.data();
    unsigned long size = file.size();
    const bool failed = tjCompress2(writer.get(),
        reinterpret_cast<const uint8_t*>(picture.pixels.data()), picture.width, 0, picture.height,
        TJPF_RGBA, &start, &size, grid, quality, TJFLAG_BOTTOMUP | TJFLAG_NOREALLOC);
    file.resize(failed ? 0 : size);
    return file;
}

PictureData Halved(const PictureData& picture) {
    if (picture.Empty()) return {};
    PictureData half = PictureData::Filled(
        std::max(picture.width / 2, 1), std::max(picture.height / 2, 1));
    for (int y = 0; y < half.height; ++y) {
        for (int x = 0; x < half.width; ++x) {
            // A side of one pixel has no neighbour: it counts twice.
            const int right = std::min(2 * x + 1, picture.width - 1);
            const int above = std::min(2 * y + 1, picture.height - 1);
            const uint32_t four[] = {picture.At(2 * x, 2 * y), picture.At(right, 2 * y),
                picture.At(2 * x, above), picture.At(right, above)};
            uint32_t mean = 0;
            for (int shift = 0; shift < 32; shift += 8) {
                uint32_t sum = 2;
                for (uint32_t pixel : four)
                    sum += pixel >> shift & 0xFF;
                mean |= sum / 4 << shift;
            }
            half.At(x, y) = mean;
        }
    }
    return half;
}
