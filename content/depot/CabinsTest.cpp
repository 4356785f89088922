#include "bus_company/bodywork/CorvaCabinSet.h"
#include "bus_company/depot/CorvaCamera.h"
#include "bus_company/depot/CorvaGarage3D.h"
#include "bus_company/sim/TestCatalogue.h"
#include "bus_company/sim/TestFleet.h"
#include "content/buses/Buses.h"
#include "content/depot/HomeDepot.h"
#include "content/people/People.h"

namespace {

// The depot as the player sees it, with people as they are counted in the books.
class Cabins : public CatalogueWorld {
protected:
    Cabins() {
        static const bool added = (AddBusTemplates(), AddPeopleTemplates(), true);
        EXPECT_TRUE(added);
        for (Asset& part : BusAssets({"micro", "medium", "exec", "sleeper"}, Liveries::None))
            part.make()();
        Scenes::SetTable({{"Play", "Play", BuildHomeDepot}});
        Scenes::LoadNow("Play");
        World::Step();
    }
    void TearDown() override { World::Clear(); }

    // Heads behind the windows, while the camera stands beside the bus.
    static std::vector<float3> HeadsIn(const BusState& bus) {
        Object* model = CorvaGarage3D::BusTransform(bus.uid);
        auto& camera = *FindAll<CorvaCamera>().front();
        camera.SetEnabled(false);
        // Away once, so that the cabin is filled anew.
        for (float far : {300.0f, 15.0f}) {
            camera.Owner().SetPose(model->ToWorld({far, 2, 0}), LookAlong(-model->Right()));
            for (int i = 0; i < 4; ++i)
                World::Step(0.3f);
        }
        std::vector<float3> heads;
        for (const Animator* each : model->AllBelow<Animator>()) {
            if (each->Owner().name.starts_with("PenumpangKabin"))
                heads.push_back(model->ToLocal(float3(each->Place(Bone::Head)[3])));
        }
        return heads;
    }
};

TEST_F(Cabins, ShowAsManyHeadsAsTheBooksCount) {
    constexpr int MostHeads = 10;
    struct Case {
        const char *what, *model;
        int aboard;
    };
    const Case cases[] = {{"an empty bus", "medium", 0}, {"one", "medium", 1}, {"a few", "exec", 5},
        {"27, of whom the nearest cabin shows ten", "medium", 27},
        {"more than there are seats", "micro", 40}, {"in beds", "sleeper", 12}};
    CorvaSim& sim = *CorvaSim::I;
    sim.S.speed = 0;  // or they would set out without a driver
    int slot = 3;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        BusState& bus = AddBus(sim, c.model);
        bus.slot = slot++;
        bus.status = BusStatus::Boarding;
        bus.paxOut = 2 * c.aboard;  // half of them still stand before the door
        sim.OnBusAdded(bus);
        World::Step();
        const int seats = sim.Spec(bus).seats;
        const auto set = std::ranges::find(CabinSets, c.model, &CorvaCabinSet::model);
        const double taken = std::min(double(c.aboard) / seats, 1.0) * double(set->seats.size());
        const std::vector<float3> heads = HeadsIn(bus);
        EXPECT_EQ(std::ssize(heads),
            c.aboard == 0 ? 0 : std::clamp(int(std::nearbyint(taken)), 1, MostHeads));
        for (size_t i = 0; i < heads.size(); ++i) {
            EXPECT_LT(std::abs(heads[i].x), 1.2f);
            EXPECT_GT(heads[i].y, 1.6f);
            EXPECT_LT(heads[i].y, 4);
            for (size_t k = 0; k < i; ++k)
                EXPECT_GT(glm::distance(heads[i], heads[k]), 0.35f) << "two on one seat";
        }
    }
}

}  // namespace
