#include "tools/catalogue/Catalogue.h"

#include "engine/base/Resources.h"
#include "tools/catalogue/Faults.h"

#include <gmock/gmock.h>

#include <functional>

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(Catalogue, IsSoundAndPackaged) {
    EXPECT_THAT(FaultsOf(MakeCatalogue()), IsEmpty());
    EXPECT_TRUE(Resources::Text("Corva/CorvaData") == CatalogueText())
        << "The tables have changed. Run tools/make-catalogue.";
}

TEST(Catalogue, IsRefusedWithTheRowThatIsWrong) {
    struct Case {
        std::function<void(CorvaData&)> spoil;
        const char* fault;
    };
    const Case cases[] = {
        {[](CorvaData& data) { std::swap(data.busModels[1], data.busModels[2]); },
            "busModels: must begin with micro and medium, which beginners can afford"},
        {[](CorvaData& data) { data.busModels[0].kmPerL = 0; },
            "model micro: drives no distance on a litre"},
        {[](CorvaData& data) { data.garageCapacity[0] = 3; },
            "garageCapacity: must be 6, 9, 14, 20, 40 and 80"},
        {[](CorvaData& data) { data.loanAnnualRate = 11; },
            "loanAnnualRate: must lie between 0 and 1"},
        {[](CorvaData& data) { data.homeBases->back().city = "Menado"; },
            "home mnd: lies in no town of the map: Menado"},
        {[](CorvaData& data) { data.routes[0].via.pop_back(); },
            "route sby-mlg: must name its towns from the first to the last"},
        {[](CorvaData& data) { data.competitors[0].routes[0] = "mnd-gto"; },
            "competitor PO Jukung: serves a route that not every city has: mnd-gto"},
        {[](CorvaData& data) { data.competitors[1].name = "PO Perahu"; },
            "competitor PO Perahu: has a name as long as PO Jukung"},
        {[](CorvaData& data) { data.charter.kinds[0] = "School trip"; },
            "charter kind School trip: does not say where to"},
    };
    for (const Case& c : cases) {
        CorvaData data = MakeCatalogue();
        c.spoil(data);
        EXPECT_THAT(FaultsOf(data), testing::Contains(c.fault));
    }
}

}  // namespace
