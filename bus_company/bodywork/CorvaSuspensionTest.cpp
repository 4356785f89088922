/*
 * These tests build a small bus by hand, set a stance on it and compare where its parts end up.
 * The bus is turned by 90 degrees and stands away from the origin, while places are read in its
 * own space, so a mix-up of world and bus space would show.
 */
#include "bus_company/bodywork/CorvaSuspension.h"

#include "engine/base/Preferences.h"
#include "engine/objects/TestScene.h"
#include "vehicles/parts/VehicleMod.h"

namespace {

using Stance = CorvaSuspension::Stance;

class Suspension : public TestScene {
protected:
    Suspension() {
        bus.SetPose({20, 0, 5}, Euler(0, 90));
        Add(model, "WheelFL", {-1.1f, 0.5f, 3});
        Add(model, "WheelRR", {1.1f, 0.5f, -3});
        Add(mods, "Underglow_2", {0, 0, 0});
        Add(bus, "BlobShadow", {0, 0.01f, 0});
        model.Add<VehicleMod>();
    }
    static Object& Add(Object& parent, const char* name, float3 at) {
        Object& part = parent.Add(name);
        part.SetLocalPosition(at);
        return part;
    }
    // The part has to exist somewhere below the bus, as the result of the search is used
    // unchecked.
    float3 Of(const char* name) { return bus.ToLocal(bus.Below(name)->Position()); }

    Object& bus = World::ActiveScene().Add("Bus");
    Object& model = bus.Add("exec");
    Object& mods = model.Add("Mods");
};

void ExpectAt(float3 place, float3 wanted) {
    EXPECT_LT(glm::distance(place, wanted), 1e-4f) << place.x << ", " << place.y << ", " << place.z;
}

TEST_F(Suspension, LowersTheBodyAndLeavesTheWheelsOnTheGround) {
    Add(bus, "Sign", {0, 4, 0});
    // Lowered by 0.1 at both axles, the body sinks evenly. The left front wheel goes from -1.1 to
    // -1.15 and the right rear one from 1.1 to 1.12: outwards means away from the middle, whatever
    // the sign of x.
    CorvaSuspension::Set(bus, {0.1f, 0.1f, 0.05f, 0.02f});
    ExpectAt(Of("exec"), {0, -0.1f, 0});
    ExpectAt(Of("Sign"), {0, 3.9f, 0});
    ExpectAt(Of("WheelFL"), {-1.15f, 0.5f, 3});
    ExpectAt(Of("WheelRR"), {1.12f, 0.5f, -3});
    ExpectAt(Of("Underglow_2"), {0, 0, 0});
    ExpectAt(Of("BlobShadow"), {0, 0.01f, 0});

    // What comes later belongs to the body, too.
    Add(bus, "Lamp", {0, 2, 0});
    // The lamp was not there when the stance was set, so it takes a step of the world to bring it
    // down.
    World::Step();
    ExpectAt(Of("Lamp"), {0, 1.9f, 0});

    CorvaSuspension::Set(bus, {});
    ExpectAt(Of("Sign"), {0, 4, 0});
    ExpectAt(Of("WheelFL"), {-1.1f, 0.5f, 3});
}

TEST_F(Suspension, BowsWhereTheFrontIsLower) {
    Add(model, "Nose", {0, 1, 3});
    Add(model, "Tail", {0, 1, -3});
    // Both parts stand 3 m from the middle, level with the wheels, so the nose sinks by the full
    // 0.12 and the tail keeps its height.
    CorvaSuspension::Set(bus, {0.12f, 0, 0, 0});
    EXPECT_NEAR(Of("Nose").y, 0.88f, 0.001f);
    EXPECT_NEAR(Of("Tail").y, 1, 0.001f);
    ExpectAt(Of("WheelRR"), {1.1f, 0.5f, -3});
}

TEST_F(Suspension, IsRememberedWithinItsLimits) {
    CorvaSuspension::Load(bus, 38'000'001);
    EXPECT_FALSE(bus.Get<CorvaSuspension>()) << "nobody has changed this one";

    // Saving keeps the numbers as they are; the limits are applied on reading, where 0.2 becomes
    // 0.12 and -0.1 becomes 0.
    CorvaSuspension::Save(38'000'001, {0.2f, 0.05f, -0.1f, 0.01f});
    EXPECT_FLOAT_EQ(Preferences::GetFloat("TravelFront38000001"), 0.2f);
    EXPECT_EQ(CorvaSuspension::Read(38'000'001), (Stance{0.12f, 0.05f, 0, 0.01f}));
    Preferences::SetFloat("TravelFront38000001", NAN);
    EXPECT_EQ(CorvaSuspension::Read(38'000'001).travelFront, 0) << "somebody has edited the file";
}

}  // namespace
