#include "bus_company/bodywork/CorvaSeatDriver.h"
#include "content/buses/BusCabin.h"
#include "content/buses/Buses.h"
#include "content/people/People.h"
#include "engine/objects/TestScene.h"
#include "people/DrivingHands.h"

class Drivers : public TestScene {};

TEST_F(Drivers, SitInEveryBusWithTheirHandsOnTheWheel) {
    AddBusTemplates();
    AddPeopleTemplates();
    for (const BusShape& shape : BusShapes()) {
        SCOPED_TRACE(shape.id);
        Object& bus = *Place("Corva/Buses/" + std::string(shape.id));
        bus.SetPose({30, 0, -7}, Euler(0, 70));
        bus.SetScale(float3(1.2f));
        Object* driver = CorvaSeatDriver::Attach(bus);
        ASSERT_TRUE(driver);
        EXPECT_FALSE(driver->Active());
        driver->SetActive(true);
        auto& animator = *driver->Get<Animator>();
        animator.always = true;
        for (int frame = 0; frame < 10; frame++)
            World::Step();

        EXPECT_LT(glm::distance(driver->Scale(), float3(1)), 0.001f) << "as tall as ever";
        const Object& wheel = *bus.Below("Steer");
        const float3 hips(animator.Place(Bone::Hips)[3]);
        EXPECT_LT(glm::distance(hips, bus.ToWorld(CorvaSeatDriver::Seat(bus, wheel))), 0.02f);
        for (Side side : LeftAndRight) {
            constexpr float Palm = 0.1f;
            const float3 wrist(animator.Place(On(side, Bone::LeftHand))[3]);
            const float fromMiddle = glm::distance(wrist, wheel.Position());
            EXPECT_NEAR(fromMiddle, driver->Get<DrivingHands>()->radius, Palm);
        }
        bus.Destroy();
    }
}
