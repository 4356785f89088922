/*
 * Turns a player's file into a PNG of bounded size. Of does the work in memory, Read also writes
 * the result back to the path, and Livery wraps Read in an asset that loads by name.
 */
#include "vehicles/parts/OwnPicture.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/pictures/Shrink.h"

#include <algorithm>

namespace {

constexpr std::string_view PngBegins = "\x89PNG";

int LongestSide() {
    constexpr int SmallMemory = 4600;  // MB
    const int memory = Device::Now().memoryMb;
    // A memory size that is not known, 0 or less, gets the larger limit.
    return memory > 0 && memory <= SmallMemory ? 1024 : 2048;
}

}  // namespace

OwnPicture OwnPicture::Of(std::string file) {
    OwnPicture own{ReadPicture({reinterpret_cast<const uint8_t*>(file.data()), file.size()}), {}};
    own.file = std::move(file);
    PictureData& picture = own.picture;
    const int side = std::max(picture.width, picture.height), most = LongestSide();
    // A fitting PNG keeps its very bytes, by which Read knows that there is nothing to write.
    if (picture.Empty() || (side <= most && own.file.starts_with(PngBegins))) return own;
    // 4000 by 3000 with a limit of 2048 becomes 2048 by 1536. A very thin picture keeps at least
    // one pixel.
    if (side > most)
        picture = Shrunk(picture, std::max(int(int64_t(picture.width) * most / side), 1),
            std::max(int(int64_t(picture.height) * most / side), 1));
    const std::vector<uint8_t> png = WritePng(picture);
    own.file.assign(png.begin(), png.end());
    return own;
}

PictureData OwnPicture::Read(const std::string& path) {
    std::string file, error;
    Files::Read(path, file);
    OwnPicture own = Of(file);
    if (own.file != file && !Files::Write(path, own.file, &error))
        Log::Warning("[Livery] " + path + " tidak bisa ditulis ulang: " + error);
    return std::move(own.picture);
}

Asset OwnPicture::Livery(const std::string& path) {
    // The time of the last write is part of the name, so a changed file is not taken for the old
    // texture.
    return TextureAsset(path + " of " + std::to_string(Files::LastWrite(path)),
        [path] { return Read(path); }, {.mipmaps = true});
}
