#include "engine/drawing/Volume.h"

#include "engine/drawing/Camera.h"
#include "engine/objects/TestScene.h"

class Volumes : public TestScene {
protected:
    Camera& camera = World::ActiveScene().Add("Eye").Add<Camera>();

    Volume& Lay(float priority, float weight, const Grading& grading) {
        auto& volume = World::ActiveScene().Add("Look").Add<Volume>();
        volume.priority = priority;
        volume.weight = weight;
        volume.grading = grading;
        return volume;
    }
};

TEST_F(Volumes, AreLaidOverEachOtherByTheirWeight) {
    Lay(200, 0.5f, {.contrast = 0, .filter = Colour{1, 0, 0, 1}});
    Volume& scene = Lay(0, 1, {.contrast = 20, .saturation = -20});
    Volume& photo = Lay(300, 0, {.saturation = 50});

    const Grading seen = Volume::Over(camera);
    EXPECT_EQ(seen.contrast, 10);
    EXPECT_EQ(seen.saturation, -20) << "what a volume does not set stays";
    EXPECT_EQ(seen.filter, Colour(1, 0.5f, 0.5f, 1)) << "half of it over white";
    EXPECT_FALSE(seen.exposure);

    photo.weight = 1;
    EXPECT_EQ(Volume::Over(camera).saturation, 50);
    scene.Owner().SetLayer(5);
    camera.layers = ~(1u << 5);
    EXPECT_EQ(Volume::Over(camera).contrast, 0);
}
