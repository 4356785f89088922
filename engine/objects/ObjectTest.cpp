#include "engine/objects/TestScene.h"

#include <gmock/gmock.h>

#include <map>
#include <unordered_set>

using testing::ElementsAre;
using testing::Pointee;

namespace {

class ObjectTest : public TestScene {
protected:
    Object& yard = World::ActiveScene().Add("Yard");
};

MATCHER_P(Near, expected, "") {
    return glm::distance(arg, expected) < 1e-4f;
}

// ---- Place ----

TEST_F(ObjectTest, PlacesAndTurnsCountFromTheParent) {
    Object& bus = yard.Add("Bus");
    Object& door = bus.Add("Door");
    yard.SetPosition({10, 0, 0});
    bus.SetLocalRotation(Euler(0, 90, 0));
    door.SetLocalPosition({1, 0, 5});

    EXPECT_THAT(door.Position(), Near(float3(15, 0, -1)));
    EXPECT_THAT(door.Forward(), Near(float3(1, 0, 0)));
    EXPECT_THAT(door.ToLocal(door.ToWorld({1, 2, 3})), Near(float3(1, 2, 3)));

    const uint32_t stamp = door.PoseStamp();
    EXPECT_EQ(door.PoseStamp(), stamp);
    yard.SetPosition({0, 0, 0});
    EXPECT_NE(door.PoseStamp(), stamp);
    EXPECT_THAT(door.Position(), Near(float3(5, 0, -1)));
}

TEST_F(ObjectTest, ANewParentKeepsThePoseThatIsAskedFor) {
    struct Case {
        const char* what;
        float3 parentScale;
    };
    const Case cases[] = {
        {"plain", {1, 1, 1}},
        {"larger", {2, 2, 2}},
        {"mirrored", {-1, 1, 1}},
        {"mirrored twice", {1, -3, -3}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Object& parent = yard.Add("Parent");
        parent.SetPose({3, 2, 1}, Euler(0, 90, 0));
        parent.SetLocalScale(c.parentScale);
        Object& child = World::ActiveScene().Add("Child");
        child.SetPose({1, 2, 3}, Euler(20, 30, 40));
        child.SetLocalScale({1, 2, 1});
        const float3 corner = child.ToWorld({1, 0, 0});

        child.SetParent(&parent, Pose::KeepWorld);
        EXPECT_THAT(child.Position(), Near(float3(1, 2, 3)));
        EXPECT_THAT(child.Forward(), Near(Euler(20, 30, 40) * float3(0, 0, 1)));
        if (c.parentScale.x == c.parentScale.y) EXPECT_THAT(child.ToWorld({1, 0, 0}), Near(corner));

        child.SetLocalPosition({0, 0, 1});
        child.SetParent(nullptr, Pose::KeepLocal);
        EXPECT_THAT(child.Position(), Near(float3(0, 0, 1)));
    }
}

TEST_F(ObjectTest, WorldScaleIsReadPerAxis) {
    yard.SetLocalScale({-1, 1, 1});
    Object& sign = yard.Add("Sign");
    sign.SetLocalRotation(Euler(0, 0, 90));
    sign.SetLocalScale({2, 3, 1});
    EXPECT_THAT(sign.Scale(), Near(float3(-2, 3, 1)));
}

TEST_F(ObjectTest, NothingIsLostBelowAPanelThatGrowsFromSizeZero) {
    Object& text = yard.Add("Text");
    yard.SetLocalScale(float3(0));
    text.SetPosition({1, 2, 3});
    Object& moved = World::ActiveScene().Add("Moved");
    moved.SetParent(&yard, Pose::KeepWorld);
    yard.SetLocalScale(float3(1));
    EXPECT_THAT(text.Position(), Near(float3(0)));
    EXPECT_THAT(moved.Scale(), Near(float3(1)));
}

// ---- Tree and search ----

TEST_F(ObjectTest, ChildrenKeepTheirOrderAndAreFoundByName) {
    Object& a = yard.Add("Bay");
    Object& b = yard.Add("Bay");
    Object& lamp = b.Add("Lamp");
    Object& c = yard.Add("Shed");
    lamp.SetActive(false);

    EXPECT_EQ(yard.Child("Bay"), &a);
    EXPECT_EQ(yard.Child("Bay/Lamp"), &lamp);
    EXPECT_EQ(yard.Below("Lamp"), &lamp);
    EXPECT_EQ(yard.Child("Lamp"), nullptr);

    c.SetIndex(0);
    a.SetIndex(99);
    EXPECT_THAT(yard.Children(), ElementsAre(&c, &b, &a));
    EXPECT_EQ(a.Index(), 2);

    yard.SetParent(&lamp);
    EXPECT_EQ(yard.Parent(), nullptr) << "nothing lies below itself";
}

class Lamp : public Component {};
class StreetLamp : public Lamp {};

TEST_F(ObjectTest, SearchGoesBySceneThenDownTheTree) {
    Object& kept = World::ActiveScene().Add("Kept");
    kept.Keep();
    Object& shed = yard.Add("Shed");
    auto& inKept = kept.Add<Lamp>();
    auto& second = World::ActiveScene().Add("Street").Add<StreetLamp>();
    auto& first = shed.Add<Lamp>();
    auto& off = yard.Add("Off").Add<Lamp>();
    off.Owner().SetActive(false);

    EXPECT_THAT(FindAll<Lamp>(), ElementsAre(&first, &second, &inKept));
    EXPECT_THAT(FindAll<Lamp>(Find::All), ElementsAre(&first, &off, &second, &inKept));
    EXPECT_EQ(FindOne<StreetLamp>(), &second);
    EXPECT_EQ(shed.Above<Lamp>(), &first);
    EXPECT_EQ(first.Type().name, "Lamp");

    EXPECT_EQ(FindObject("Shed"), &shed);
    EXPECT_EQ(FindObject("Yard/Shed"), &shed);
    EXPECT_EQ(FindObject("Yard/Off"), nullptr);
    EXPECT_THAT(FindObjectsStarting("S"), ElementsAre(&shed, &second.Owner()));
}

// ---- References ----

TEST_F(ObjectTest, ReferencesReadAsNoneOnceTheirTargetIsDestroyed) {
    Object& bus = yard.Add("Bus");
    const Ref<Object> object = bus;
    const Ref<Lamp> lamp = bus.Add<StreetLamp>();
    const Ref<Component> same = lamp;
    std::map<Ref<Object>, int> places{{yard, 1}, {object, 2}};
    std::unordered_set<Ref<Object>> seen{object};

    yard.Destroy();
    World::Step();
    const Ref<Object> next = World::ActiveScene().Add(
        "Next");  // may well take over the place in memory

    EXPECT_FALSE(object);
    EXPECT_EQ(lamp, nullptr);
    EXPECT_EQ(same.Get(), nullptr);
    EXPECT_EQ(places.at(object), 2);
    EXPECT_TRUE(seen.contains(object));
    EXPECT_FALSE(seen.contains(next));
}

// ---- Templates ----

void BuildBus(Object& bus) {
    bus.SetLocalPosition({0, 0, 3});
    bus.Add("Lamp").Add<Lamp>();
}

TEST_F(ObjectTest, ATemplateIsBuiltAnewForEachCopy) {
    AddTemplate("Corva/Buses/medium", BuildBus);
    yard.SetPosition({10, 0, 0});

    Object* first = Place("Corva/Buses/medium", {.parent = &yard});
    Object* second = Place(
        "Corva/Buses/medium", {.parent = &yard, .keep = Pose::KeepWorld, .componentsOff = true});
    EXPECT_EQ(first->name, "medium");
    EXPECT_THAT(first->Position(), Near(float3(10, 0, 3)));
    EXPECT_THAT(second->Position(), Near(float3(0, 0, 3)));
    EXPECT_TRUE(first->Below<Lamp>()->Working());
    EXPECT_FALSE(second->Below<Lamp>()->Working());
    EXPECT_EQ(Place("Corva/Buses/tiny"), nullptr);

    const size_t lamps = FindAll<Lamp>(Find::All).size();
    EXPECT_TRUE(Inspect("Corva/Buses/medium", [&](const Object& root) {
        EXPECT_FALSE(root.Child("Lamp")->Get<Lamp>()->Working());
        EXPECT_EQ(FindAll<Lamp>(Find::All).size(), lamps);
    }));
}

// ---- Sequences of components ----

TEST_F(ObjectTest, ASequenceEndsWithItsObjectButNotWithItsComponent) {
    auto& lamp = yard.Add<Lamp>();
    int rings = 0;
    lamp.After(0.1f, [&] { ++rings; });
    lamp.SetEnabled(false);
    World::Step(0.2f);
    EXPECT_EQ(rings, 1);

    Sequence sequence = lamp.After(0.1f, [&] { ++rings; });
    yard.SetActive(false);
    yard.SetActive(true);
    EXPECT_FALSE(sequence.Running());

    yard.SetActive(false);
    EXPECT_FALSE(lamp.After(0, [&] { ++rings; }).Running());
    yard.SetActive(true);
    World::Step(0.2f);
    EXPECT_EQ(rings, 1);
}

}  // namespace
