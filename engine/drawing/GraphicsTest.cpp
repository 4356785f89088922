#include "engine/drawing/Graphics.h"

#include "engine/device/Device.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Quality.h"
#include "engine/drawing/ReflectionProbe.h"
#include "engine/drawing/Sky.h"
#include "engine/drawing/Sun.h"
#include "engine/drawing/Volume.h"
#include "engine/objects/TestScene.h"

#include <cstdlib>

namespace {

const Graphics::Options Idle{.width = 64, .height = 64, .idle = true};

constexpr uint32_t Orange = 0xFF3DA3E8, HalfNavy = 0x80604020;

// Rectangles of plain colour, one batch each.
class Quads {
public:
    void Add(float4 place, uint32_t colour, Ref<Texture> texture = nullptr) {
        const auto first = static_cast<uint32_t>(list.vertices.size());
        const auto firstIndex = static_cast<uint32_t>(list.indices.size());
        for (float2 corner : {float2(0, 0), float2(0, 1), float2(1, 1), float2(1, 0)}) {
            const float2 low(place), high(place.z, place.w);
            list.vertices.push_back({low + (high - low) * corner, corner, colour});
        }
        for (uint32_t i : {0, 1, 2, 0, 2, 3})
            list.indices.push_back(first + i);
        list.batches.push_back({texture, clip, firstIndex, 6});
        ++list.stamp;
    }

    float4 clip{0, 0, 64, 64};
    QuadList list;
};

}  // namespace

class Drawing : public TestScene {
protected:
    void TearDown() override {
        TestScene::TearDown();
        Graphics::Close();
        Quality::SetLevel(1);
        DetailLevels::Bias = 1;
    }
    Object& Add(const char* name, float3 place) {
        Object& object = World::ActiveScene().Add(name);
        object.SetPosition(place);
        return object;
    }
    void AddCamera() {
        Object& eye = Add("Eye", {0, 0, -5});
        eye.tag = "MainCamera";
        eye.Add<Camera>();
    }
};

class Pictures : public Drawing {
protected:
    void SetUp() override {
        // As the game does: with these two, the software renderer shows garbage.
        setenv("MESA_EXTENSION_OVERRIDE",
            "-GL_EXT_shader_framebuffer_fetch -GL_EXT_shader_framebuffer_fetch_non_coherent", 0);
        if (!Graphics::Open({.width = 64, .height = 64})) GTEST_SKIP() << "There is no display";
    }
};

TEST_F(Pictures, ShowCanvasColoursAsTheyWereWritten) {
    Quads quads;
    quads.Add({0, 0, 64, 64}, 0xFF604020);
    quads.clip = {0, 0, 32, 64};
    quads.Add({0, 0, 64, 32}, Orange);
    quads.clip = {0, 0, 64, 64};
    quads.Add({0, 0, 16, 16}, 0x80FFFFFF, Texture::Make(PictureData::Filled(2, 2, 0xFF000000)));
    Graphics::Draw(quads.list);

    const PictureData picture = Graphics::Picture();
    ASSERT_EQ(picture.width, 64);
    EXPECT_EQ(picture.At(50, 50), 0xFF604020);
    EXPECT_EQ(picture.At(50, 10), 0xFF604020) << "outside the clip";
    EXPECT_EQ(picture.At(25, 25), Orange);
    EXPECT_NEAR(int(picture.At(5, 5) & 0xFF), 0xE8 / 2, 1) << "half of black over orange";
}

TEST_F(Pictures, ShowWhatIsOnAndWhereItIs) {
    AddCamera();
    const Ref<Material> red = Material::Make("unlit");
    red->Set("_BaseColor", Hex(0xFF0000));
    Object& box = Add("Parent", {100, 0, 0}).Add("Box");
    auto& renderer = box.Add<MeshRenderer>(UnitBox(), red);

    const auto shown = [] {
        Graphics::Draw({});
        const uint32_t middle = Graphics::Picture().At(32, 32);
        return (middle & 0xFF) > 0x80 && (middle >> 8 & 0xFF) < 0x40;
    };
    EXPECT_FALSE(shown());
    box.Parent()->SetPosition({0, 0, 0});
    EXPECT_TRUE(shown()) << "it moved with its parent";
    renderer.SetVisible(false);
    EXPECT_FALSE(shown());
    renderer.SetVisible(true);
    EXPECT_TRUE(shown());
    renderer.Override("_Color", {0, 1, 0, 1});
    EXPECT_FALSE(shown());
    renderer.ClearOverrides();
    EXPECT_TRUE(shown());
    renderer.Override("_Dirt", float4(1));
    EXPECT_TRUE(shown());
    red->Set("_BaseColor", Hex(0x00FF00));
    EXPECT_FALSE(shown()) << "what is not overridden follows the material";
    red->Set("_BaseColor", Hex(0xFF0000));
    box.SetLayer(3);
    Camera::Main()->layers = ~(1u << 3);
    EXPECT_FALSE(shown());
    box.SetLayer(0);
    EXPECT_TRUE(shown());
    box.Destroy();
    EXPECT_FALSE(shown()) << "gone at once, before the frame ends";
}

TEST_F(Pictures, FollowWhatChanges) {
    AddCamera();
    const Ref<Material> paints[] = {Material::Make("unlit"), Material::Make("unlit")};
    PictureData flag = PictureData::Filled(2, 1, 0xFF00FF00);  // red, green
    flag.At(0, 0) = 0xFF0000FF;
    paints[0]->Set("_BaseMap", Texture::Make(flag, {.smooth = false}));
    MeshData halves = UnitQuad()->Data();
    halves.parts = {3};
    const Ref<Mesh> mesh = Mesh::Make(halves);
    auto& renderer = Add("Flag", {0, 0, 0})
                         .Add<MeshRenderer>(mesh, std::vector{paints[0], paints[1]});

    const auto at = [](int x, int y) {
        Graphics::Draw({});
        const uint32_t seen = Graphics::Picture().At(x, y);
        const int red = seen & 0xFF, green = seen >> 8 & 0xFF;
        if (std::abs(red - green) > 0x40) return red > green ? "red" : "green";
        return red > 0x80 ? "white" : "dark";
    };
    EXPECT_STREQ(at(28, 36), "red");
    paints[0]->SetArea({0.5f, 0}, {0.5f, 1});
    EXPECT_STREQ(at(28, 36), "green") << "another part of the picture";
    paints[0]->SetArea({0, 0});

    EXPECT_STREQ(at(36, 28), "white");
    for (float4 colour : {float4(1, 0, 0, 1), float4(0, 1, 0, 1)}) {
        renderer.Override("_BaseColor", colour, 1);
        EXPECT_STREQ(at(36, 28), colour.r > 0 ? "red" : "green");
        EXPECT_STREQ(at(28, 36), "red") << "the other slot stays as it is";
    }
    for (float2& uv : halves.uvs)
        uv.x = 1 - uv.x;
    mesh->SetData(halves);
    EXPECT_STREQ(at(28, 36), "green") << "turned round on its shape";
    for (float3& corner : halves.positions)
        corner.x += 10;
    mesh->SetData(halves);
    EXPECT_STREQ(at(28, 36), "dark") << "its shape lies elsewhere";
}

TEST_F(Pictures, AreHalvedOnThingsIfTheQualitySaysSo) {
    AddCamera();
    constexpr uint32_t Red = 0xFF0000FF, Green = 0xFF00FF00;
    PictureData stripes = PictureData::Filled(2, 2, Red);
    stripes.At(1, 0) = stripes.At(1, 1) = Green;
    const Ref<Texture> picture = Texture::Make(stripes, {.smooth = false, .mipmaps = true});
    const Ref<Material> paint = Material::Make("unlit");
    paint->Set("_BaseMap", picture);
    Add("Stripes", {0, 0, 0}).Add<MeshRenderer>(UnitQuad(), paint);
    const auto sides = [] {
        Graphics::Draw({});
        const PictureData seen = Graphics::Picture();
        return std::pair{seen.At(30, 32), seen.At(34, 32)};
    };
    for (const bool half : {false, true, false}) {
        Quality::Now().halfPictures = half;
        const auto [left, right] = sides();
        EXPECT_EQ(left == right, half);
    }
    Quality::Now().halfPictures = true;
    sides();
    picture->Put(PictureData::Filled(1, 1, Red), {1, 0});
    picture->Put(PictureData::Filled(1, 1, Red), {1, 1});
    const auto [left, right] = sides();
    EXPECT_EQ(left, right);
    EXPECT_LT(left >> 8 & 0xFF, 0x20u) << "what is put into it is seen";
}

TEST_F(Pictures, ShowFromAfarWhatIsPutIntoThemLater) {
    AddCamera();
    constexpr int Side = 512;
    const Ref<Texture> picture = Texture::Make(
        PictureData::Filled(Side, Side, 0xFF0000FF), {.mipmaps = true});
    const Ref<Material> paint = Material::Make("unlit");
    paint->Set("_BaseMap", picture);
    Add("Sign", {0, 0, 0}).Add<MeshRenderer>(UnitQuad(), paint);
    const auto redness = [] {
        Graphics::Draw({});
        const uint32_t seen = Graphics::Picture().At(32, 32);
        return int(seen & 0xFF) - int(seen >> 8 & 0xFF);
    };
    EXPECT_GT(redness(), 0x40);
    picture->Put(PictureData::Filled(Side, Side, 0xFF00FF00), {0, 0});
    EXPECT_LT(redness(), -0x40);
}

TEST_F(Pictures, AreGradedAlikeOnAllTiers) {
    AddCamera();
    const Ref<Material> red = Material::Make("unlit");
    red->Set("_BaseColor", Hex(0xFF0000));
    Add("Box", {0, 0, 0}).Add<MeshRenderer>(UnitBox(), red);
    auto& volume = Add("Look", {0, 0, 0}).Add<Volume>();
    const auto redness = [] {
        Graphics::Draw({});
        const uint32_t seen = Graphics::Picture().At(32, 32);
        return int(seen & 0xFF) - int(seen >> 8 & 0xFF);
    };
    for (int level : {0, 1, 2}) {
        SCOPED_TRACE(Quality::LevelNames[level]);
        Quality::SetLevel(level);
        volume.grading = {};
        EXPECT_GT(redness(), 0x60);
        volume.grading.saturation = -100;
        EXPECT_LT(std::abs(redness()), 4) << "black and white";
        Camera::Main()->effects = false;
        EXPECT_GT(redness(), 0x60) << "a camera without effects shows the plain picture";
        Camera::Main()->effects = true;
    }
}

// With their shadows these boxes take more than half of the card's room, so they don't fit in
// twice.
TEST_F(Pictures, OfALargeSceneGoOnWhenTheQualityChanges) {
    AddCamera();
    const Ref<Material> red = Material::Make("unlit");
    red->Set("_BaseColor", Hex(0xFF0000));
    for (int i = 0; i < 3000; ++i)
        Add("Box", {0, 0, 0}).Add<MeshRenderer>(UnitBox(), red);
    for (int level : {1, 0, 2, 0, 1}) {
        SCOPED_TRACE(Quality::LevelNames[level]);
        Quality::SetLevel(level);
        Graphics::Draw({});
        EXPECT_GT(Graphics::Picture().At(32, 32) & 0xFF, 0x80);
    }
}

TEST_F(Pictures, CanBeDrawnIntoATexture) {
    AddCamera();
    const Ref<Material> red = Material::Make("unlit"), screen = Material::Make("unlit");
    red->Set("_BaseColor", Hex(0xFF0000));
    Add("Box", {0, 0, 50}).Add<MeshRenderer>(UnitBox(), red);
    const Ref<Material> dark = Material::Make("unlit");
    dark->Set("_BaseColor", Hex(0x000010));
    Object& behind = Add("Behind it", {0, 0, 60});
    behind.SetLocalScale(float3(30, 30, 1));
    behind.Add<MeshRenderer>(UnitBox(), dark);
    auto& mirror = Add("Mirror's eye", {0, 0, 48}).Add<Camera>();
    mirror.target = Texture::Make(PictureData::Filled(32, 32, 0xFFFFFFFF));
    screen->Set("_BaseMap", mirror.target);
    Add("Mirror", {0, 0, 0}).Add<MeshRenderer>(UnitBox(), screen);
    for (int level : {0, 1}) {
        SCOPED_TRACE(Quality::LevelNames[level]);
        Quality::SetLevel(level);
        Graphics::Draw({});
        const uint32_t seen = Graphics::Picture().At(32, 32);
        EXPECT_GT(int(seen & 0xFF) - int(seen >> 8 & 0xFF), 0x60);

        // The red box fills the lower half.
        mirror.Owner().SetPosition({0, 0.5f, 48});
        PictureData read;
        Graphics::Draw({});
        Graphics::Read(mirror.target, [&](PictureData picture) { read = std::move(picture); });
        for (int pictures = 0; read.Empty() && pictures < 20; ++pictures) {
            Graphics::Draw({});
            Graphics::Picture();
        }
        ASSERT_EQ(read.width, 32);
        EXPECT_GT(read.At(16, 8) & 0xFF, 0x80);
        EXPECT_LT(read.At(16, 28) & 0xFF, 0x40);
        mirror.Owner().SetPosition({0, 0, 48});
    }
}

TEST_F(Pictures, OfOneEyeLieOverThoseOfAnother) {
    AddCamera();
    const Ref<Material> red = Material::Make("unlit"), green = Material::Make("unlit");
    red->Set("_BaseColor", Hex(0xFF0000));
    green->Set("_BaseColor", Hex(0x00FF00));
    Add("Wall", {0, 0, 0}).Add<MeshRenderer>(UnitBox(), red);
    Object& dial = Add("Dial", {0, 0, 0});
    dial.SetLocalScale(float3(0.3f));
    dial.Add<MeshRenderer>(UnitBox(), green);
    dial.SetLayer(3);
    Camera::Main()->layers = ~(1u << 3);
    auto& over = Add("Eye for the dial", {0, 0, -5}).Add<Camera>();
    over.layers = 1u << 3;
    over.order = 1;
    for (int level : {0, 1, 2}) {
        SCOPED_TRACE(Quality::LevelNames[level]);
        Quality::SetLevel(level);
        for (float side : {-0.25f, 0.25f}) {
            dial.SetPosition({side, 0, 0});
            Graphics::Draw({});
            const PictureData seen = Graphics::Picture();
            const int at = side < 0 ? 28 : 36;
            EXPECT_GT(seen.At(at, 32) >> 8 & 0xFF, 0x80u);
            EXPECT_GT(seen.At(64 - at, 32) & 0xFF, 0x80u);
            EXPECT_LT(seen.At(64 - at, 32) >> 8 & 0xFF, 0x40u) << "it has gone from there";
        }
    }
}

TEST_F(Pictures, AreSoftAtTheEdgesOfShapesAndSharpInLetters) {
    AddCamera();
    constexpr int Fine = 4, Side = 40 * Fine;  // letters are drawn larger than they are seen
    PictureData letters = PictureData::Filled(Side, Side, 0xFF000000);
    for (int y = 0; y < Side; ++y) {
        for (int x = 0; x < Side; ++x) {
            const int2 at{x / Fine % 10, y / Fine % 10};  // many an E
            if (at.y < 8 && at.x < 6 && (at.x < 2 || at.y % 3 < 1)) letters.At(x, y) = 0xFFFFFFFF;
        }
    }
    const Ref<Material> written = Material::Make("unlit");
    written->Set("_BaseMap", Texture::Make(letters, {.mipmaps = true}));
    Object& board = Add("Board", {0, 0, 0});
    auto& renderer = board.Add<MeshRenderer>(UnitQuad(), written);

    // How much the smoothing changes, in hundredths of the steps from pixel to pixel.
    const auto change = [] {
        PictureData seen[2];
        for (const bool smooth : {false, true}) {
            Camera::Main()->smoothEdges = smooth;
            Graphics::Draw({});
            seen[smooth] = Graphics::Picture();
        }
        const auto light = [&](int x, int y, int of = 0) { return int(seen[of].At(x, y) & 0xFF); };
        int changes = 0, steps = 0;
        for (int y = 10; y < 54; ++y) {
            for (int x = 10; x < 54; ++x) {
                changes += std::abs(light(x, y, 1) - light(x, y));
                steps += std::abs(light(x + 1, y) - light(x, y)) +
                         std::abs(light(x, y + 1) - light(x, y));
            }
        }
        return 100 * changes / steps;
    };
    board.SetLocalScale(float3(3));
    EXPECT_LT(change(), 12);
    renderer.SetMaterials({Material::Make("unlit")});
    board.SetLocalScale(float3(1.6f));
    board.SetRotation(Euler(0, 0, 20));
    EXPECT_GT(change(), 12);
}

TEST_F(Pictures, MirrorWhatAProbeSees) {
    AddCamera();
    Quality::SetLevel(2);
    for (int side : {-1, 1}) {
        const Ref<Material> paint = Material::Make("unlit");
        paint->Set("_BaseColor", Hex(side < 0 ? 0xFF0000 : 0x00FF00));
        Object& wall = Add("Wall", {side * 20, 0, -10});
        wall.SetLocalScale({1, 30, 30});
        wall.Add<MeshRenderer>(UnitBox(), paint);
    }
    MeshData polished = UnitQuad()->Data();
    polished.surfaces.assign(polished.positions.size(), 0xFF00FF00);  // metal, and not rough
    Object& mirror = Add("Mirror", {0, 0, 0});
    mirror.SetLocalScale({5, 5, 1});
    mirror.Add<MeshRenderer>(Mesh::Make(polished), Material::Make("solid"));
    auto& probe = Add("Probe", {0, 0, -2}).Add<ReflectionProbe>();

    const auto redness = [&](float heading) {
        mirror.SetRotation(Euler(0, heading));
        for (int pictures = 0; pictures < 10; ++pictures) {
            Graphics::Draw({});
            Graphics::Picture();
        }
        const uint32_t seen = Graphics::Picture().At(32, 32);
        return int(seen & 0xFF) - int(seen >> 8 & 0xFF);
    };
    EXPECT_GT(redness(30), 0x30) << "it shows the left wall";
    EXPECT_LT(redness(-30), -0x30);
    FindObject("Wall")->Destroy();
    EXPECT_GT(redness(30), 0x30) << "as it was";
    probe.DrawAgain();
    EXPECT_LT(redness(30), 0x10);
    Quality::SetLevel(1);
    EXPECT_LT(redness(-30), 0x10) << "lower tiers have no probes, and go on without";
}

TEST_F(Pictures, ShowTheShadowOfWhatRestsAndOfWhatMoves) {
    Object& eye = Add("Eye", {0, 8, 0});
    eye.tag = "MainCamera";
    eye.Add<Camera>().fieldOfView = 20;
    eye.SetRotation(Euler(90, 0));
    Light& sun = Add("Sun", {0, 0, 0}).Add<Light>();
    sun.kind = Light::Kind::Sun;
    sun.intensity = 60'000;
    World::ActiveScene().Settings<SkySettings>().intensity = 5'000;
    sun.castsShadow = true;
    sun.Owner().SetRotation(LookAlong({1, -1, 0}));
    const Ref<Material> white = Material::Make("solid");
    Object& ground = Add("Ground", {0, -0.5f, 0});
    ground.SetLocalScale({60, 1, 60});
    ground.Add<MeshRenderer>(UnitBox(), white);
    Object& box = Add("Box", {-4, 4, 0});  // beside the picture; its shadow falls in the middle
    box.SetLocalScale({2, 2, 2});
    box.Add<MeshRenderer>(UnitBox(), white);

    const auto light = [](int pictures) {
        for (; pictures > 1; --pictures) {
            Graphics::Draw({});
            Graphics::Picture();
        }
        Graphics::Draw({});
        return int(Graphics::Picture().At(32, 32) & 0xFF);
    };
    struct Case {
        const char* what;
        int level;
        bool card;
    };
    for (const Case& c :
        {Case{"Low", 0, false}, Case{"High without a card", 2, false}, Case{"High", 2, true}}) {
        SCOPED_TRACE(c.what);
        Device::Now().graphicsCard = c.card;
        Quality::SetLevel(c.level);
        box.SetPosition({-4, 4, 0});
        const int shaded = light(40);
        box.SetPosition({-40, 4, 0});
        const int lit = light(2);
        EXPECT_GT(lit, shaded + 0x30) << "it leaves no shadow behind";
        if (c.level == 0) continue;  // there what moves has none
        for (float z : {0.1f, 0.2f, 0.3f}) {
            box.SetPosition({-4, 4, z});
            EXPECT_LT(light(1), lit - 0x30);
        }
    }
    Device::Now().graphicsCard = true;
}

// A train, seen from behind by an eye that sees as far as the mountains, where the next one drives.
TEST_F(Pictures, HatchNothingThatMoves) {
    Object& eye = Add("Eye", {0, 7, -12});
    eye.tag = "MainCamera";
    Camera& camera = eye.Add<Camera>();
    camera.fieldOfView = 50;
    camera.farthest = 6000;
    eye.SetRotation(LookAlong({0, -0.35f, 1}));
    Light& sun = Add("Sun", {0, 0, 0}).Add<Light>();
    sun.kind = Light::Kind::Sun;
    sun.intensity = 60'000;
    World::ActiveScene().Settings<SkySettings>().intensity = 5'000;
    sun.castsShadow = true;
    sun.Owner().SetRotation(LookAlong({1, -0.6f, 0.2f}));
    const Ref<Material> white = Material::Make("solid");
    Object& ground = Add("Ground", {0, -0.5f, 0});
    ground.SetLocalScale({400, 1, 400});
    ground.Add<MeshRenderer>(UnitBox(), white);
    Object& train = Add("Train", {-2, 2, 20});
    train.SetLocalScale({3, 4, 50});
    train.Add<MeshRenderer>(UnitBox(), white);
    Object& next = Add("Next train", {300, 2, 2500});
    next.SetLocalScale({3, 4, 50});
    next.Add<MeshRenderer>(UnitBox(), white);

    for (bool card : {false, true}) {
        Device::Now().graphicsCard = card;
        Quality::SetLevel(2);
        for (int i = 0; i < 3; ++i) {
            train.SetPosition({-2, 2, 20 + i * 0.1f});
            next.SetPosition({300, 2, 2500 + i * 0.1f});
            Graphics::Draw({});
            Graphics::Picture();
        }
        const PictureData picture = Graphics::Picture();
        int hatching = 0;  // how often it grows darker and lighter again, on the ground in the sun
        for (int y = 32; y < 48; ++y) {
            for (int x = 3; x < 24; ++x) {
                const auto light = [&](int at) { return int(picture.At(at, y) & 0xFF); };
                hatching += std::abs(2 * light(x) - light(x - 1) - light(x + 1));
            }
        }
        EXPECT_LT(hatching, 50) << (card ? "with a card" : "without a card");
        EXPECT_LT(picture.At(57, 19) & 0xFF, 0x80u) << "its shadow is as long as it is high";
    }
    Device::Now().graphicsCard = true;
}

TEST_F(Pictures, ShowAtOnceWhatWasCovered) {
    AddCamera();
    const Ref<Material> red = Material::Make("unlit");
    red->Set("_BaseColor", Hex(0xFF0000));
    red->Set("_BaseMap", Texture::Make(PictureData::Filled(1024, 1024, 0xFFFFFFFF)));
    Add("Box", {0, 0, 0}).Add<MeshRenderer>(UnitBox(), red);
    const auto redAtMiddle = [] { return (Graphics::Picture().At(32, 32) & 0xFF) > 0x80; };

    Graphics::SetCovered(true);
    int pictures = 0;
    do {
        Graphics::Draw({});
        EXPECT_FALSE(redAtMiddle());
    } while (!Graphics::Ready() && ++pictures < 20);
    EXPECT_LT(pictures, 20);
    Graphics::SetCovered(false);
    Graphics::Draw({});
    EXPECT_TRUE(redAtMiddle());
}

// The lowest tier has shaders of its own, and a value that one lacks would end the game.
TEST_F(Drawing, EveryMaterialShowsOnAllTiers) {
    Graphics::Open(Idle);
    AddCamera();
    for (const char* shader : {"solid", "paint", "ground", "leaf", "glass", "sign", "blob", "unlit",
             "additive", "letters", "textured", "polished"})
        Add(shader, {0, 0, 0}).Add<MeshRenderer>(UnitBox(), Material::Make(shader));
    for (const int level : {0, 1, 2}) {
        Quality::SetLevel(level);
        Graphics::Draw({});
    }
}

// Whatever goes while it is shown must not be missed by the card. The sanitizers look on.
TEST_F(Drawing, ThingsMayGoWhileTheyAreShown) {
    Graphics::Open(Idle);
    AddCamera();
    World::ActiveScene().Settings<SkySettings>() = SkySettings::Day();
    AddSun(World::ActiveScene());

    MeshData withEmptyParts = UnitBox()->Data();
    withEmptyParts.parts = {0, 36};
    Add("sign", {0, 0, 0})
        .Add<MeshRenderer>(Mesh::Make(withEmptyParts),
            std::vector<Ref<Material>>{Material::Make("leaf"), nullptr, Material::Make("leaf")});
    const Ref<Mesh> mesh = Mesh::Make(UnitBox()->Data());
    const Ref<Texture> picture = Texture::Make(PictureData::Filled(4, 4), {.mipmaps = true});
    std::vector<Ref<Material>> materials;
    for (const char* shader : {"solid", "paint", "ground", "leaf", "glass", "sign", "blob", "unlit",
             "additive", "letters"}) {
        materials.push_back(Material::Make(shader));
        materials.back()->Set("_BaseMap", picture);
        Add(shader, {0, 0, 0}).Add<MeshRenderer>(mesh, materials.back()).Override("_BaseColor", {});
        Add(shader, {0, 0, 0}).Add<MeshRenderer>(mesh, materials.back());
    }
    Quads quads;
    quads.Add({0, 0, 64, 64}, HalfNavy, picture);
    Graphics::Draw(quads.list);

    picture->SetPixels(PictureData::Filled(16, 8));
    Graphics::Draw(quads.list);
    picture->Destroy();
    mesh->Destroy();
    for (Ref<Material> material : materials)
        material->Destroy();
    Graphics::Draw(quads.list);
    for (Object* object : FindObjectsStarting("s"))
        object->Destroy();
    Graphics::Draw(quads.list);

    auto& sky = World::ActiveScene().Settings<SkySettings>();
    sky.next = "no such sky";
    sky.nextShare = 0.5f;
    Graphics::Draw({});
    sky.picture = sky.next;
    Graphics::Resize(32, 32);
    Graphics::Draw({});
    Graphics::Close();
    Graphics::Open(Idle);
    Graphics::Draw(quads.list);
}
