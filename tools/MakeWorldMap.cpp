// Makes the map of the company's world: make_world_map ATLAS .../CorvaMapW.png
#include "engine/base/Files.h"
#include "tools/world_map/Picture.h"
#include "tools/world_map/Relief.h"
#include "tools/world_map/RoadShapes.h"

#include <thread>

namespace {

constexpr int2 Size{4096, 2224};  // the coast is sharp in any size, the mountains up to this one

PictureData Columns(const PictureData& whole, int from, int to) {
    PictureData part = PictureData::Filled(to - from, whole.height);
    for (int y = 0; y < whole.height; y++)
        std::copy_n(&whole.pixels[size_t(y) * whole.width + from], part.width, &part.At(0, y));
    return part;
}

void Save(const std::string& path, const PictureData& picture) {
    const std::vector<uint8_t> file = WritePng(picture);
    Files::Write(path, {reinterpret_cast<const char*>(file.data()), file.size()});
}

}  // namespace

int main(int, char** arguments) {
    std::string atlas;
    if (!Files::Read(arguments[1], atlas)) return 0;  // the one who could not fetch it has said so

    const std::string west = arguments[2], folder = west.substr(0, west.rfind('/') + 1);
    const Coast coast = Coast::Read(atlas, Size);
    const Field heights = MakeRelief(coast);
    const PictureData land = PaintLand(coast, heights);
    // Each half has one column of the other, so that nobody sees where they meet.
    constexpr int Middle = Size.x / 2;
    const std::jthread work[] = {
        std::jthread([&] { Save(west, Columns(land, 0, Middle + 1)); }),
        std::jthread([&] { Save(folder + "CorvaMapE.png", Columns(land, Middle - 1, Size.x)); }),
        std::jthread([&] { Save(folder + "CorvaMap.png", PaintWorld(land)); }),
        std::jthread(
            [&] { Files::Write(folder + "RoadShapes.json", MakeRoadShapes(coast, heights)); }),
    };
}
