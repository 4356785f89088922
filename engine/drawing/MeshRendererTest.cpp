#include "engine/drawing/MeshRenderer.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/objects/TestScene.h"

class Renderers : public TestScene {
protected:
    MeshRenderer& Show(const char* name, Ref<Material> material) {
        return World::ActiveScene().Add(name).Add<MeshRenderer>(UnitBox(), material);
    }
};

TEST_F(Renderers, ShareMaterialsUntilOneWantsItsOwn) {
    const Ref<Material> paint = Material::Make("paint", {.name = "Livery"});
    MeshRenderer &first = Show("First", paint), &second = Show("Second", paint);

    const Ref<Material> own = first.OwnMaterial();
    own->Set("_Color", Hex(0xB3262D));
    EXPECT_EQ(own->GetColour("_BaseColor"), Hex(0xB3262D));
    EXPECT_EQ(own->Name(), "Livery");
    EXPECT_EQ(first.OwnMaterial(), own);
    EXPECT_EQ(second.Materials()[0], paint);
    EXPECT_EQ(paint->GetColour("_BaseColor"), Colour(1, 1, 1, 1));
    EXPECT_EQ(Material::Named("Livery"), paint);

    first.Owner().DestroyNow();
    World::Step();
    EXPECT_FALSE(own);
    EXPECT_TRUE(paint);
}

TEST_F(Renderers, MaterialsTakeOnlyWhatTheyHave) {
    EXPECT_FALSE(Material::Make("velvet"));

    const Ref<Material> blob = Material::Make("blob");
    EXPECT_FALSE(blob->Has("_BaseMap"));
    blob->Set("_BaseMap", Texture::Make(PictureData::Filled(1, 1)));
    blob->Set("_Strength", Hex(0xFFFFFF));  // a number, not a colour
    EXPECT_FALSE(blob->GetTexture("_BaseMap"));
    EXPECT_FLOAT_EQ(blob->Number("_Strength"), 0.62f);
}

TEST_F(Renderers, OverridesStayBesideEachOther) {
    MeshRenderer& renderer = Show("Bus", Material::Make("solid"));
    renderer.Override("_BaseColor", {1, 0, 0, 1});
    renderer.Override("_Dirt", {0.5f, 0, 0, 0});
    EXPECT_EQ(renderer.Overridden("_BaseColor"), float4(1, 0, 0, 1));
    renderer.ClearOverrides();
    EXPECT_FALSE(renderer.Overridden("_Dirt"));
}

TEST_F(Renderers, ASlotsOwnValueCounts) {
    MeshRenderer& renderer = Show("Bus", Material::Make("solid"));
    renderer.Override("_BaseColor", {1, 0, 0, 1});
    renderer.Override("_BaseColor", {0, 1, 0, 1}, 2);
    EXPECT_EQ(renderer.Overridden("_BaseColor", 0), float4(1, 0, 0, 1));
    EXPECT_EQ(renderer.Overridden("_BaseColor", 2), float4(0, 1, 0, 1));

    renderer.ClearOverrides(2);
    EXPECT_FALSE(renderer.HasOverrides(2));
    EXPECT_EQ(renderer.Overridden("_BaseColor", 2), float4(1, 0, 0, 1));
}

TEST_F(Renderers, TheirBoxIsKnownWhileTheyAreOff) {
    MeshRenderer& renderer = Show("Box", nullptr);
    renderer.Owner().SetPosition({10, 0, 0});
    renderer.Owner().SetActive(false);
    EXPECT_EQ(renderer.WorldBox().Centre(), float3(10, 0, 0));
}

TEST_F(Renderers, FinerLevelsComeCloser) {
    Object& eye = World::ActiveScene().Add("Eye");
    auto& camera = eye.Add<Camera>();
    camera.fieldOfView = 90;  // 1 m fills 1 / (2 * distance) of the height

    Object& bus = World::ActiveScene().Add("Bus");
    auto& levels = bus.Add<DetailLevels>();
    std::vector<MeshRenderer*> renderers;
    const auto add = [&](float leastHeight, Ref<Mesh> mesh) {
        renderers.push_back(&bus.Add("Level").Add<MeshRenderer>(mesh, nullptr));
        levels.levels.push_back({leastHeight, {renderers.back()}});
    };
    add(0.1f, UnitBox());
    add(0.01f, UnitQuad());
    const auto inUse = [&](float distance) {
        bus.SetPosition({0, 0, distance});
        DetailLevels::ChooseAll(camera);
        return std::pair(renderers[0]->InUse(), renderers[1]->InUse());
    };
    EXPECT_EQ(inUse(4), std::pair(true, false));
    EXPECT_EQ(inUse(20), std::pair(false, true));
    EXPECT_EQ(inUse(60), std::pair(false, false));

    DetailLevels::Bias = 2;
    EXPECT_EQ(inUse(60), std::pair(false, true));
    DetailLevels::Bias = 1;

    DetailLevels::MostTriangles = 5;
    EXPECT_EQ(inUse(4), std::pair(false, true)) << "a box has too many";
    EXPECT_EQ(inUse(-4), std::pair(true, false)) << "behind the camera they cost nothing";
    DetailLevels::MostTriangles = 1;
    EXPECT_EQ(inUse(4), std::pair(false, true)) << "nothing vanishes for it";
    DetailLevels::MostTriangles = SIZE_MAX;
}

// When the player raises the graphics level, finer shapes come while he plays.
TEST_F(Renderers, WhatComesLaterCountsAsWell) {
    Object& eye = World::ActiveScene().Add("Eye");
    auto& camera = eye.Add<Camera>();
    Object& bus = World::ActiveScene().Add("Bus");
    bus.SetPosition({0, 0, 4});
    const Ref<Mesh> shape = Mesh::Make(UnitQuad()->Data());
    const auto add = [&](Ref<Mesh> mesh) {
        return Ref(bus.Add("Part").Add<MeshRenderer>(mesh, nullptr));
    };
    const Ref<MeshRenderer> body = add(shape), seats = add(UnitBox()), far = add(UnitQuad());
    seats->Owner().SetActive(false);
    bus.Add<DetailLevels>().levels = {{0.1f, {body, seats}}, {0.01f, {far}}};
    const auto isFine = [&] {
        for (int picture = 0; picture < 30; ++picture)
            DetailLevels::ChooseAll(camera);
        return body->InUse();
    };
    DetailLevels::MostTriangles = 5;
    EXPECT_TRUE(isFine());
    shape->SetData(UnitBox()->Data());
    EXPECT_FALSE(isFine());
    shape->SetData(UnitQuad()->Data());
    EXPECT_TRUE(isFine());
    seats->Owner().SetActive(true);
    EXPECT_FALSE(isFine());
    DetailLevels::MostTriangles = SIZE_MAX;
}
