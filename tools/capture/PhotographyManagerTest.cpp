#include "tools/capture/PhotographyManager.h"

#include "engine/base/Log.h"
#include "engine/base/Preferences.h"
#include "engine/base/Resources.h"
#include "engine/objects/TestScene.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

class PhotographyTest : public TestScene {
protected:
    PhotographyTest() { Resources::Replace("CityList", "A;0;0\nB;1;0\nC;2;0"); }
    ~PhotographyTest() override { Resources::PutBack(); }

    static PhotographyManager& AddPhotos(int cameras, int missing) {
        Object& object = World::ActiveScene().Add("Photography");
        auto& photos = object.Add<PhotographyManager>();
        for (int i = 0; i < cameras; ++i) {
            photos.screenshotCameras.push_back(
                i == missing ? nullptr : &object.Add("Cam").Add<Camera>());
        }
        return photos;
    }
};

TEST_F(PhotographyTest, EachPictureShowsAnotherRoute) {
    auto& photos = AddPhotos(8, 1);
    std::vector<std::string> routes;
    const Subscription log = Log::OnMessage.Listen([&](const LogMessage& message) {
        if (message.text.starts_with("[PHOTO] Screen capture gagal"))  // there is no screen
            routes.push_back(message.text.substr(message.text.size() - 1) + " " +
                             Preferences::GetText("Route_Path"));
    });
    photos.CaptureAllStoreAssets();
    for (int i = 0; i < 20; ++i)
        World::Step();
    EXPECT_FALSE(photos.Capturing());
    EXPECT_THAT(routes, ElementsAre("1 A|B", "3 C|A", "4 A|B", "5 B|C", "6 C|A"));
}

TEST_F(PhotographyTest, ClicksGoRoundAllCamerasThatAreThere) {
    auto& photos = AddPhotos(4, 0);
    photos.SetCamera(3);
    photos.NextCamera();
    EXPECT_EQ(photos.CurrentCamera(), 1);
    photos.PreviousCamera();
    EXPECT_EQ(photos.CurrentCamera(), 3);
    EXPECT_TRUE(photos.screenshotCameras[3]->Enabled());
    EXPECT_FALSE(photos.screenshotCameras[1]->Enabled());
}

}  // namespace
