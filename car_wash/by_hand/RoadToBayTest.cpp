/*
 * Sends one guest car through the hand wash again and again while the forecourt's customers and
 * the traffic drive about. The fixture places the entry, the exit and the guest. Soon then steps
 * the world until a condition holds, and checks in each frame that the moving guest keeps its
 * distance from the others.
 */
#include "car_wash/by_hand/RoadToBay.h"

#include "car_wash/forecourt/TestForecourt.h"

namespace {

class Road : public TestForecourt {
protected:
    Road() {
        Scene& scene = World::ActiveScene();
        const auto point = [&scene](const char* name, float3 place) -> Object& {
            Object& object = scene.Add(name);
            object.SetPosition(place);
            return object;
        };
        road = &scene.Add("Hand wash").Add<RoadToBay>();
        road->queue = queue;
        road->entryPoint = point("Entry", {6.5f, 0, -47.6f});
        road->exitPoint = point("Exit", {27.5f, 0, -47.6f});
        road->inX = -2.5f;
        guest = &AddCustomer(scene, 4.6f);
        guest->Init();  // or the others would take it for a car without length
        guest->Owner().SetActive(false);
        queue->bayBuilt = {true, true, true};  // as many as possible come and go
    }

    // Whether that happens within two minutes, and nobody is run into until then.
    bool Soon(const std::function<bool()>& happens) const {
        constexpr float Touching = 3;
        // 3600 frames of a thirtieth of a second make the two minutes.
        for (int frame = 0; frame < 120 * 30; ++frame) {
            if (happens()) return true;
            World::Step(1 / 30.0f);
            const float3 place = guest->Owner().Position();
            // Come sets the guest to Pooled on arrival, and from then on its distance isn't
            // checked.
            const bool drives = guest->state != Car::QueueState::Pooled;
            for (const Ref<Car>& other : Car::Active) {
                if (!drives || other == guest || other->state == Car::QueueState::Pooled) continue;
                EXPECT_GT(glm::distance(other->Owner().Position(), place), Touching);
            }
            // Traffic cars are plain objects without a queue state, so they all count.
            for (const Ref<Object>& other : traffic->cars)
                EXPECT_TRUE(!drives || glm::distance(other->Position(), place) > Touching);
        }
        return false;
    }

    RoadToBay* road = nullptr;
    Car* guest = nullptr;
};

TEST_F(Road, LeadsIntoTheGarageAndBackAmongAllTheOthers) {
    // The same guest drives each time, so whatever a visit leaves behind in its driver or in the
    // road meets the next one.
    for (int visit = 0; visit < 12; ++visit) {
        SCOPED_TRACE(visit);
        road->Fetch(*guest->dirt);
        ASSERT_TRUE(Soon([this] { return road->Arrived(); }));
        EXPECT_LT(glm::distance(guest->Owner().Position(), road->entryPoint->Position()), 0.1f);

        road->SeeOff(*guest->dirt);
        // Inactive is the sign that Leave has come to its end.
        ASSERT_TRUE(Soon([this] { return !guest->Owner().Active(); }));
    }
}

}  // namespace
