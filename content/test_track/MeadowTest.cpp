#include "bus_company/bodywork/CorvaSuspension.h"
#include "bus_company/test_drive/TestBus.h"
#include "content/test_track/Course.h"
#include "content/test_track/TestTrack.h"
#include "engine/objects/TestScene.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scenes/Scenes.h"
#include "places/Layers.h"
#include "vehicles/driving/Figures.h"

namespace {

class Meadow : public TestScene {
protected:
    void SetUp() override {
        Scenes::SetTable({{"TestTrack", "TestTrack", BuildTestTrack, TestTrackAssets}});
        ASSERT_TRUE(Scenes::LoadNow("TestTrack"));
        for (Object* root : World::ActiveScene().Roots()) {
            if (root->name == "Tree" || root->name == "Palm") root->SetActive(false);
        }
    }

    static float3 OnGround(float3 place) {
        const auto below = Physics::Ray(place + float3(0, 8, 0), {0, -1, 0}, 20,
            {.layers = MaskOf(int(Layers::Terrain)), .triggers = false});
        return below ? below->point : place;
    }

    // A bus on the lowest springs stands before that edge, at full throttle. Answers how many
    // metres its rear axle gets past it.
    static float Return(const char* kind, float3 edge, float3 inwards) {
        constexpr float Step = 0.02f, Away = 8.5f, Longest = 12, RearAxle = -3;
        Vehicle& bus = PlaceVehicle(World::ActiveScene(), FiguresOf(kind));
        auto& hull = *bus.Get<BoxCollider>();
        const float top = hull.centre.y + hull.size.y / 2;
        hull.size.y = top - TestBus::HullHeight;
        hull.centre.y = top - hull.size.y / 2;
        bus.SetStance({CorvaSuspension::MaxTravel}, {CorvaSuspension::MaxTravel});

        const float3 middle = edge - inwards * Away;
        const float3 front = OnGround(middle - inwards * RearAxle),
                     rear = OnGround(middle + inwards * RearAxle);
        bus.Owner().SetPose((front + rear) / 2.0f + float3(0, 0.1f, 0), LookAlong(front - rear));
        float past = -Away;
        for (float time = 0; time < Longest && past < 1; time += Step) {
            bus.throttle = time > 1 ? 1 : 0;  // first it settles on its springs
            World::Step(Step);
            past = glm::dot(bus.Owner().ToWorld({0, 0, RearAxle}) - edge, inwards);
        }
        bus.Owner().Destroy();
        World::Step(Step);
        return past;
    }
};

TEST_F(Meadow, ABusComesBackOntoTheTrackAnywhere) {
    struct Edge {
        float3 place, inwards;
    };
    const auto& bays = Course::Bays;
    const float middle = (bays.from.x + bays.to.x) / 2;
    std::vector<Edge> edges{
        {{middle, 0, bays.from.y}, {0, 0, 1}}, {{middle, 0, bays.to.y}, {0, 0, -1}}};
    for (float z = bays.from.y + 6; z < bays.to.y; z += 24)
        edges.push_back({{bays.from.x, 0, z}, {1, 0, 0}});
    for (size_t at = 0; at < Course::Line().size(); at += 37) {
        if (at > Course::VillageFrom - 25 && at < Course::VillageTo + 25) continue;
        for (const float side : {-1.0f, 1.0f}) {
            const float3 out = Course::Right(at) * side;
            edges.push_back({Course::Line()[at] + out * Course::HalfWidth(at), -out});
        }
    }
    for (const Edge& edge : edges) {
        for (const float askew : {0.0f, 35.0f, -60.0f}) {
            for (const char* kind : {"Coach", "Double-decker"}) {
                EXPECT_GE(
                    Return(kind, edge.place + Course::Offset, Euler(0, askew) * edge.inwards), 1)
                    << kind << " at " << edge.place.x << " " << edge.place.z << ", " << askew
                    << " degrees askew";
            }
        }
    }
}

}  // namespace
