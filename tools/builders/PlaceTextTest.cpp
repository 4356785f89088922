#include "tools/builders/PlaceText.h"

#include "engine/objects/TestScene.h"

namespace {

using PlaceTextTest = TestScene;

TEST_F(PlaceTextTest, TellsWhatItDoesNotUnderstand) {
    const std::pair<const char*, const char*> cases[] = {
        {"RoadTool A # over the hills\n\troadWidth 7\n\tnode 0 0 0\n\tnode 0 0 9\n\nHome 1 0 2 90",
            ""},
        {"RoadTool A\n  rodWidth 7", "Line 2: There is no setting rodWidth"},
        {"RoadTool A\n  node 1 2", "Line 2: node needs a number in place 3"},
        {"TerrainTool T 0 0 0\n  EnableRiver 1", "Line 2: EnableRiver is yes or no"},
        {"TerrainTool T 0 0 0\n  GrassMaterial Lawn",
            "Line 2: There is no such material for GrassMaterial"},
        {"TrafficMultiPathTool B", "Line 1: There is no road of that name above"},
        {"Home 1 0 2\n  roof red", "Line 2: roof belongs to nothing that has settings"},
    };
    for (const auto& [text, error] : cases) {
        Object& place = World::ActiveScene().Add("Place");
        EXPECT_EQ(PlaceText::Build(text, place).error, error);
        place.DestroyNow();
    }
}

}  // namespace
