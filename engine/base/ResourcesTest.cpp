/*
 * Checks that packaged resources are found whatever the working folder is, that missing ones come
 * back empty, and that a folder lists its names in a fixed order.
 */
#include "engine/base/TestWorld.h"

using Packaged = TestWorld;

TEST_F(Packaged, IsFoundFromAnyWorkingFolder) {
    const std::filesystem::path before = std::filesystem::current_path();
    std::filesystem::current_path("/");
    EXPECT_EQ(Resources::Setting("SaveKey").size(), 32u);
    // The working folder belongs to the whole process, so later tests would otherwise run in "/".
    std::filesystem::current_path(before);

    EXPECT_EQ(Resources::Setting("NoSuchAddress"), "");
    EXPECT_EQ(Resources::Text("Corva/NoSuchText"), std::nullopt);
    EXPECT_EQ(Resources::Bytes("Corva/NoSuchText"), std::nullopt);
}

TEST_F(Packaged, ListsAFolderByName) {
    for (const char* name :
        {"Skins/b", "Skins/a2", "Skins/B", "Skins/a10", "Skins/more/c", "Skins2/d"}) {
        Resources::Replace(name, "x");
    }
    // The order is by bytes: "B" before "a10", and "a10" before "a2" because '1' is less than '2'.
    // "Skins/more/c" lies deeper and "Skins2/d" shares just the letters, so both stay out.
    EXPECT_EQ(Resources::Names("Skins"), (std::vector<std::string>{"B", "a10", "a2", "b"}));
    EXPECT_EQ(Resources::Text("Skins/B"), "x");
    Resources::PutBack();
    EXPECT_TRUE(Resources::Names("Skins").empty());
}
