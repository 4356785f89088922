#include "engine/drawing/Texture.h"

#include "engine/objects/TestScene.h"

class Textures : public TestWorld {
protected:
    static void Package(const char* path, const std::vector<uint8_t>& file) {
        Resources::Replace(path, {file.begin(), file.end()});
    }
};

TEST_F(Textures, PackagedOnesAreReadOnceAndStay) {
    Package("Test/Logo", WritePng(PictureData::Filled(3, 2, 0xFF0000FF)));
    const Ref<Texture> logo = Texture::Packaged("Test/Logo");
    ASSERT_TRUE(logo);
    EXPECT_EQ(logo->Width(), 3);
    EXPECT_EQ(Texture::Packaged("Test/Logo"), logo);
    logo->Destroy();
    EXPECT_TRUE(logo);
}

TEST_F(Textures, AreNoneWhenMissingOrBroken) {
    Package("Test/Torn", {0x89, 'P', 'N', 'G', 1, 2, 3});
    EXPECT_FALSE(Texture::Packaged("Test/Torn"));
    EXPECT_FALSE(Texture::Packaged("Test/Nowhere"));
}

TEST_F(Textures, AreReadAgainAfterTheirRelease) {
    Package("Test/Map", WritePng(PictureData::Filled(3, 2, 0xFF0000FF)));
    const Ref<Texture> map = Texture::Packaged("Test/Map"),
                       photo = Texture::Make(PictureData::Filled(1, 1, 0xFF00FF00));
    Package("Test/Map", WritePng(PictureData::Filled(3, 2, 0xFFFFFFFF)));
    Texture::ReleaseUnused();
    EXPECT_EQ(map->Pixels().At(0, 0), 0xFFFFFFFF);
    EXPECT_EQ(photo->Pixels().At(0, 0), 0xFF00FF00) << "nobody could make it again";

    map->Put(PictureData::Filled(1, 1, 0xFF000000), {0, 0});
    Texture::ReleaseUnused();
    EXPECT_EQ(map->Pixels().At(0, 0), 0xFF000000) << "what was painted on it stays";
}

TEST_F(Textures, KeepTheirSizeWhenPixelsAreDropped) {
    const Ref<Texture> photo = Texture::Make(PictureData::Filled(8, 4), {.name = "Photo"});
    photo->Put(PictureData::Filled(2, 2, 0xFFFFFFFF), {6, 2});
    EXPECT_EQ(photo->Pixels().At(7, 3), 0xFFFFFFFF);
    EXPECT_EQ(photo->Pixels().At(5, 3), 0u);

    photo->DropPixels();
    EXPECT_TRUE(photo->Pixels().Empty());
    EXPECT_EQ(photo->Width(), 8);
    photo->Destroy();
    EXPECT_FALSE(Texture::Named("Photo"));
}
