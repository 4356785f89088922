#include "content/depot/HomeDepot.h"

#include "bus_company/depot/CorvaExplore.h"
#include "bus_company/depot/CorvaGarage3D.h"
#include "bus_company/depot/sites/CorvaSites.h"
#include "bus_company/sim/TestCatalogue.h"
#include "bus_company/sim/tables/RestStops.h"
#include "content/buildings/Walls.h"
#include "content/depot/Pieces.h"
#include "content/depot/sites/SitePieces.h"
#include "content/grounds/Country.h"
#include "engine/drawing/Camera.h"

namespace {

using Garage = CorvaGarage3D;

class HomeDepot : public CatalogueWorld {
protected:
    // Without its shapes, which take long to make.
    HomeDepot() {
        Scenes::SetTable({{"Play", "Play", BuildHomeDepot}});
        Scenes::LoadNow("Play");
        World::Step();
    }
    void TearDown() override { World::Clear(); }
};

// Later parts of the game look these up, and quietly do without what they miss.
TEST_F(HomeDepot, HasAllThatIsLookedUpByName) {
    for (const char* name : {"CV_Buses", "CV_Environment/CV_Yard",
             "CV_Environment/CV_Annex/CV_AnnexYard", "CV_TerminalLounge"}) {
        EXPECT_TRUE(FindObject(name)) << name;
    }
    const std::vector<Object*> washes = FindObjectsStarting("CV_BusWashAuto");
    ASSERT_EQ(washes.size(), 2u);
    for (const char* part : {"BusWashSpray", "BusWashGantry/BrushL", "BusWashGantry/BrushR",
             "BusWashGantry/BrushTop", "BusWashGantry/LampRed", "BusWashGantry/LampGreen"}) {
        EXPECT_TRUE(washes[0]->Child(part)) << part;
    }
    EXPECT_LT(glm::distance(washes[0]->Forward(), float3(-1, 0, 0)), 1e-3f);  // along the lane
}

TEST_F(HomeDepot, TellsTheDepotWhatItIsMadeOf) {
    const Garage* depot = FindOne<Garage>();
    ASSERT_TRUE(depot);
    for (const Ref<Object>& group : depot->levelGroups)
        EXPECT_TRUE(group);
    for (int p = 0; p < std::ssize(depot->bayMarks); ++p) {
        const float3 mark = depot->bayMarks[p]->Position(), place = Garage::PhysSlotPos(p);
        EXPECT_LT(glm::distance(mark, place), 0.05f) << p;
    }
    EXPECT_TRUE(depot->closedGroup && depot->futureSite && depot->lighting && depot->busRoot);
    EXPECT_EQ(CorvaSim::Ports.ModKeys("exec").front(), "LEDDepan");
}

TEST_F(HomeDepot, IsAsItWasAfterTheVisitOfAnyPlaceFarAway) {
    const auto& home = *FindObject("CV_Environment");
    const Object& eye = Camera::Main()->Owner();
    const auto look = [&] {
        return std::tuple(eye.Position(), home.AllBelow<MeshRenderer>().size(),
            home.AllBelow<Light>().size(), home.Child("Landscape")->Position(),
            FindOne<Garage>()->lighting->sun->area.low);
    };
    const auto before = look();
    std::vector<std::string> places;
    for (const RestStop& stop : RestStops)
        places.push_back(std::string("rm:") + stop.id);
    for (const char* branch : {"jkt", "sby", "crb", "bdg", "plg"}) {  // one of each kind
        CorvaSim::I->S.branches.push_back({.id = branch, .level = 2});
        places.push_back(branch);
    }
    for (const std::string& place : places) {
        SCOPED_TRACE(place);
        CorvaSites::I->View(place);
        World::Step();
        EXPECT_EQ(CorvaSites::I->Current(), place);
        EXPECT_GT(eye.Position().x, 10'000);
        CorvaExplore::Enter();
        EXPECT_TRUE(CorvaExplore::Active) << "one can walk there";
        CorvaSites::I->View("");
        World::Step();
        EXPECT_FALSE(CorvaExplore::Active);
        EXPECT_EQ(look(), before);
    }
}

// Where buses drive and stand, up to the roof of a double-decker.
struct Way {
    const char* name;
    float west, south, east, north;

    bool Meets(const Bounds& box) const {
        return box.high.x > west && box.low.x < east && box.high.z > south && box.low.z < north &&
               box.high.y > 0.35f && box.low.y < 4.75f;
    }
};
std::vector<Way> Ways() {
    constexpr float Half = 1.5f, HalfLength = 6.6f;
    std::vector<Way> ways{
        {"in", -30 - Half, -70, -30 + Half, 17},
        {"loop", -229, Garage::LoopZ - Half, -30, Garage::LoopZ + Half},
        {"second lane", -128, Garage::Lane2Z - Half, -55, Garage::Lane2Z + Half},
        {"annex", Garage::AnnexLaneX - Half, -8, Garage::AnnexLaneX + Half, 17},
        {"aisle", -228, 16.4f - Half, 36, 16.4f + Half},
        {"out", 34 - Half, -65, 34 + Half, 17},
        {"out at the back", 34.5f - Half, 17, 34.5f + Half, 48},
    };
    for (int p = 0; p < 80; ++p) {
        const float3 place = Garage::PhysSlotPos(p);
        if (Garage::PhysOwner(p) >= 0)
            ways.push_back({"a place", place.x - Half, place.z - HalfLength, place.x + Half,
                place.z + HalfLength});
    }
    for (int bay = 0; bay < std::ssize(Garage::BayX); ++bay) {
        const float3 place = Garage::BayPos(bay);
        ways.push_back({"a workshop bay", place.x - Half, place.z - HalfLength, place.x + Half,
            place.z + HalfLength});
    }
    return ways;
}

std::set<std::string> BlockedBy(const MeshData& mesh, const std::vector<Way>& ways) {
    std::set<std::string> blocked;
    for (size_t i = 0; i < mesh.indices.size(); i += 3) {
        const float3 corner = mesh.positions[mesh.indices[i]];
        Bounds triangle{corner, corner};
        triangle.Include(mesh.positions[mesh.indices[i + 1]]);
        triangle.Include(mesh.positions[mesh.indices[i + 2]]);
        for (const Way& way : ways) {
            if (way.Meets(triangle)) blocked.insert(way.name);
        }
    }
    return blocked;
}

TEST(Branches, KeepTheWaysOfTheirBusesFree) {
    std::vector<Way> ways{{"in", -46.5f, -60, -43.5f, 17}, {"aisle", -46, 14, 56, 18},
        {"out", 53.5f, -60, 56.5f, 17}};
    for (int slot = 0; slot < 40; ++slot) {
        const float3 place = CorvaBranchSite::SlotPlace(slot);
        ways.push_back({"a place", place.x - 1.5f, place.z - 6.4f, place.x + 1.5f, place.z + 6.4f});
    }
    std::vector<MeshData> pieces{
        MakeBranchEdge(AddBoundaryWall), MakeBranchGardens(), MakeBranchMarks()};
    for (int theme = 0; theme < std::ssize(CorvaBranchSite::ThemeNames); ++theme)
        pieces.push_back(MakeForecourt(theme));
    for (MeshData (*neighbours)() :
        {MakeFactories, MakeHarbour, MakeRoadside, MakeCityBlocks, MakeOilMill})
        pieces.push_back(neighbours());
    for (size_t i = 0; i < pieces.size(); ++i) {
        for (const std::string& way : BlockedBy(pieces[i], ways))
            ADD_FAILURE() << "Piece " << i << " blocks " << way;
    }
}

TEST_F(HomeDepot, KeepsTheWaysOfItsBusesFree) {
    struct Piece {
        const char* name;
        MeshData (*make)();
    };
    const std::vector<Way> ways = Ways();
    for (const Piece& piece :
        {Piece{"walls", MakeWalls}, {"fence", MakeFence}, {"first office", MakeFirstOffice},
            {"terminal", MakeGrandTerminal}, {"platform", MakePlatform}, {"shelters", MakeShelters},
            {"canopy", MakeCanopy}, {"fuel stop", MakeFuelStop}, {"workshop", MakeWorkshop},
            {"shed", MakeShedPosts}, {"shed's beams", MakeShedBeams}, {"gate", MakeGate},
            {"clutter", MakeClutter},
            {"warung", MakeWarung}, {"banners", MakeBanners}, {"parked vehicles", MakeParked}}) {
        for (const std::string& way : BlockedBy(piece.make(), ways))
            ADD_FAILURE() << "The " << piece.name << " blocks " << way;
    }
    for (const char* name : {"Tree", "LampPost"}) {
        for (const Object* each : FindObjectsStarting(name)) {
            const float3 foot = each->Position();
            for (const Way& way : ways)
                EXPECT_FALSE(way.Meets({foot, foot + float3(0, 5, 0)}))
                    << name << " at " << foot.x << ", " << foot.z << " blocks " << way.name;
        }
    }
}

}  // namespace
