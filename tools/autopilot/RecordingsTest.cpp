#include "tools/autopilot/Recordings.h"

#include "engine/base/Preferences.h"
#include "engine/objects/TestScene.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

class RecordingsTest : public TestScene {};

// Each run of the tool makes one recording, and goes on where the last one was.
TEST_F(RecordingsTest, GoThroughAllVehiclesAndWays) {
    std::vector<int> vehicles, liveries;
    std::vector<std::string> ways;
    for (int run = 0; run < 6; ++run) {
        Recordings series;
        series.cities = {"A", "B", "C", "D", "E"};
        series.NextVehicle(5);
        series.NextLivery(2);
        ASSERT_TRUE(series.NextRoute(4));
        EXPECT_EQ(series.contentSessionCount, 3);
        vehicles.push_back(series.vehicleID);
        liveries.push_back(series.liveryID);
        ways.push_back(Preferences::GetText("Route_Path"));
    }
    EXPECT_THAT(vehicles, ElementsAre(4, 3, 2, 1, 0, 4));
    EXPECT_THAT(liveries, ElementsAre(0, 1, 0, 1, 0, 1));
    EXPECT_THAT(ways, ElementsAre("A|B", "B|C", "C|D", "A|B", "B|C", "C|D"));
}

}  // namespace
