#include "bus_company/shell/MapGeometry.h"
#include "bus_company/sim/tables/Geography.h"
#include "engine/base/Resources.h"
#include "engine/pictures/Picture.h"
#include "tools/roads/Roads.h"

#include <gtest/gtest.h>

namespace {

// The picture that the build has made. One pixel is about 850 m wide.
struct Picture {
    PictureData west = Read("Corva/CorvaMapW"), east = Read("Corva/CorvaMapE");

    static PictureData Read(const char* half) {
        return ReadPicture(Resources::Bytes(half).value_or(std::vector<uint8_t>()));
    }
    float2 Size() const { return {west.width + east.width - 2, west.height}; }
    float Inland(float2 place) const {
        const int2 at = glm::min(int2(place * Size()), int2(Size()) - 1);
        const int middle = west.width - 1;
        const uint32_t pixel = at.x < middle ? west.At(at.x, at.y)
                                             : east.At(at.x - middle + 1, at.y);
        return float(pixel >> 24) / 255 * 48 - 40;
    }
};

TEST(WorldMap, RoadsLeadOverLandAndMeetTheirTowns) {
    constexpr float Harbour = 4, LongestBridge = 8;  // pixels
    const Picture map;
    if (map.west.Empty()) GTEST_SKIP() << "The coast lines could not be fetched";

    for (const Geography::City& city : Geography::Cities())
        EXPECT_GT(map.Inland(city.place), -Harbour) << city.name;

    for (const Stretch& stretch : AllStretches()) {
        SCOPED_TRACE(stretch.from + " - " + stretch.to);
        const auto& shapes = MapGeometry::RoadShapes();
        const auto shape = shapes.find(MapGeometry::EdgeKey(stretch.from, stretch.to));
        ASSERT_NE(shape, shapes.end());
        const MapGeometry::Line& line = shape->second;
        const float2 first = MapGeometry::PlaceOf(std::min(stretch.from, stretch.to));
        EXPECT_LT(glm::distance(line.front(), first), 1e-4f) << "it runs the other way";

        float overWater = 0;
        for (size_t i = 1; i < line.size(); i++) {
            const float length = glm::distance(line[i - 1] * map.Size(), line[i] * map.Size());
            for (float at = 0.5f; at < length; at++)
                overWater += map.Inland(glm::mix(line[i - 1], line[i], at / length)) < -0.5f;
        }
        if (stretch.ferry)
            EXPECT_GT(overWater, Harbour);
        else
            EXPECT_LE(overWater, LongestBridge);
    }
}

}  // namespace
