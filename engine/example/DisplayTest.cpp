// How pictures, materials and what is seen of them change while the game runs, told by the display
// over a bus's windscreen.

#include "engine/device/Gallery.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Volume.h"
#include "engine/objects/TestScene.h"

namespace {

constexpr uint32_t Amber = 0xFF14A0FF, Dark = 0xFF101010;

// ---- A surface that shines with a picture, and shows a part of it ----

class Display : public Component {
public:
    void OnCreate() override {
        // Its own copy of the material: other buses show other texts.
        panel = Get<MeshRenderer>()->OwnMaterial();
        picture = Texture::Make(PictureData::Filled(64, 8, Dark), {.wrapX = Wrap::Repeat});
        panel->Set("_BaseColor", Colour{0, 0, 0, 1});
        panel->Set("_EmissionMap", picture);
        panel->Set("_EmissionColor", Colour{2, 2, 2, 1});
    }
    void OnDestroy() override { picture->Destroy(); }

    void Light(int2 dot) { picture->Put(PictureData::Filled(1, 1, Amber), dot); }

    void OnFrame(float dt) override {
        shift = std::fmod(shift + 0.25f * dt, 1.0f);
        panel->SetArea({shift, 0}, {0.5f, 1});  // half of the text at a time
    }

    Ref<Material> panel;
    Ref<Texture> picture;
    float shift = 0;
};

class BusDisplay : public TestScene {
protected:
    Object& bus = World::ActiveScene().Add("Bus");
    MeshRenderer& Show(std::vector<Ref<Material>> materials) {
        return bus.Add("Panel").Add<MeshRenderer>(UnitQuad(), std::move(materials));
    }
};

TEST_F(BusDisplay, ItsTextRuns) {
    MeshRenderer& renderer = Show({Material::Make("textured")});
    auto& display = renderer.Owner().Add<Display>();
    display.Light({3, 4});
    World::Step(1);
    EXPECT_EQ(display.picture->Pixels().At(3, 4), Amber);
    EXPECT_EQ(display.panel->GetColour("_Area").r, 0.25f);
}

// ---- Values for one slot of one renderer; the shared materials stay as they are ----

TEST_F(BusDisplay, OnlyItsPaintGetsWet) {
    const Ref<Material> paint = Material::Make("paint"), rubber = Material::Make("solid");
    MeshRenderer& body = Show({paint, rubber});
    body.Override("_Smoothness", float4(0.9f), 0);
    EXPECT_FALSE(body.Overridden("_Smoothness", 1));
    body.ClearOverrides(0);
    EXPECT_FALSE(body.HasOverrides(0));
}

// ---- A look for what cameras see, and a photo for the player ----

TEST_F(BusDisplay, APhotoHasALook) {
    auto& eye = World::ActiveScene().Add("Eye").Add<Camera>();
    auto& look = World::ActiveScene().Add("Black and white").Add<Volume>();
    look.grading = {.contrast = 28, .saturation = -100};
    EXPECT_EQ(Volume::Over(eye).saturation, -100);

    // In a routine: const SavedPicture saved = co_await Gallery::Save(...);
    Gallery::SetFolder(Files::InData("Pictures"));
    auto work = Gallery::Save(PictureData::Filled(4, 4), "Album", "Bus.jpg");
    while (!work.Ready())
        std::this_thread::yield();
    EXPECT_TRUE(work.await_resume().ok);
    Gallery::SetFolder({});
}

}  // namespace
