/*
 * Checks the text that a display gets, the picture drawn from it, its motion, and the migration of
 * old strobes. The fixture hangs a quad in the active scene, and the tests read back what the
 * display gave to its material. One test moves time on with World::Step, and the world is cleared
 * after each test.
 */
#include "bus_company/bodywork/TruckLED.h"

#include "bus_company/bodywork/led/BusRunningText.h"
#include "bus_company/sim/TestCompany.h"
#include "engine/objects/World.h"
#include "vehicles/parts/VehicleKeys.h"

namespace {

class Displays : public TestCompany {
protected:
    void TearDown() override { World::Clear(); }

    BusRunningText& Add(BusRunningText::Settings settings) {
        // The renderer has to be there before the display, which looks for it in OnCreate and
        // stays idle without one.
        Object& panel = World::ActiveScene().Add("LEDDepan_1");
        panel.Add<MeshRenderer>(UnitQuad(), Material::Make("textured"));
        return panel.Add<BusRunningText>(settings);
    }
    static Ref<Texture> Shown(const BusRunningText& display) {
        return display.Get<MeshRenderer>()->Materials()[0]->GetTexture("_EmissionMap");
    }
};

TEST_F(Displays, SayWhoseBusItIs) {
    struct Case {
        const char *company, *nickname, *text;
    };
    // A leading "PO " goes, and a nickname follows after three spaces unless it only repeats the
    // company's name. An empty name gives a fixed text. The last case is cut at 40 characters: 21
    // of the company, 3 spaces and 16 of the nickname.
    for (const Case& c : {
             Case{"PO Talvik TRANS", "", "TALVIK TRANS"},
             Case{"PO Talvik TRANS", "Si Kuat", "TALVIK TRANS   SI KUAT"},
             Case{"PO Melati", "melati", "MELATI"},
             Case{"", "", "Talvik TRANS"},
             Case{"PO Cendrawasih Nusantara", "Jangan lupa pulang",
                 "CENDRAWASIH NUSANTARA   JANGAN LUPA PULA"},
         }) {
        SCOPED_TRACE(c.text);
        CorvaSave save;
        save.companyName = c.company;
        BusState bus;
        bus.nick = c.nickname;
        EXPECT_EQ(TruckLED::TextFor(save, bus), c.text);
    }
}

// So wide is the picture of the words: the dark display that they run into, and they themselves.
TEST_F(Displays, DrawTheirWordsInDots) {
    BusRunningText& running = Add({.rows = 32, .columns = 160});
    running.Write("Fifteen letters");
    // With 32 rows a letter takes 6 * 4 = 24 columns, and each lamp is 3 texels wide.
    EXPECT_EQ(Shown(running)->Width(), (160 + 15 * 24) * 3);
    EXPECT_EQ(Shown(running)->Height(), 32 * 3);

    BusRunningText& still = Add(
        {.style = BusRunningText::Style::Still, .rows = 16, .columns = 100});
    still.Write("III");
    const PictureData& picture = Shown(still)->Pixels();
    EXPECT_EQ(picture.width, 400);
    const auto lit = [&](int column, int row) {
        // The red byte from inside a lamp; the picture's lines count from below, hence 15 - row.
        return (picture.At(column * 4 + 2, (15 - row) * 4 + 2) & 0xFF) > 200;
    };
    // Three letters of size 2 are 36 columns wide, so they begin at (100 - 36) / 2 = 32, one row
    // below the top.
    EXPECT_TRUE(lit(32 + 4, 1 + 6));   // the middle stroke of the first letter
    EXPECT_FALSE(lit(32 + 0, 1 + 6));  // beside it
}

TEST_F(Displays, RunOnlyWhileTheyAreLit) {
    BusRunningText& display = Add({.rows = 16, .columns = 100});
    const auto area = [&] { return display.Get<MeshRenderer>()->Materials()[0]->GetColour("_Area").r; };
    const float before = area();
    World::Step(0.1f);
    EXPECT_NE(area(), before);
    display.Rest(true);
    const float rested = area();
    World::Step(0.1f);
    EXPECT_EQ(area(), rested);
}

TEST_F(Displays, ReplaceTheStrobesOfOldCompaniesOnce) {
    sim.S.modTag = 5;
    const int old = sim.BusVid(AddBus()), fitted = sim.BusVid(AddBus()),
              plain = sim.BusVid(AddBus());
    VehicleKeys::Fit("StroboAtas2", 3, old);
    VehicleKeys::Fit("Rotator", 1, fitted);
    VehicleKeys::Fit("StroboKaca", 4, fitted);
    TruckLED::MigrateOldStrobo(sim);
    EXPECT_EQ(VehicleKeys::Fitted("StroboKaca", old), 1);
    // The old part stays fitted beside its replacement, and a bus that had glass lamps already
    // keeps its variant.
    EXPECT_EQ(VehicleKeys::Fitted("StroboAtas2", old), 3);
    EXPECT_EQ(VehicleKeys::Fitted("StroboKaca", fitted), 4);
    EXPECT_EQ(VehicleKeys::Fitted("StroboKaca", plain), 0);

    // An old lamp fitted after the first run must not be replaced by the second.
    VehicleKeys::Fit("Rotator", 1, plain);
    TruckLED::MigrateOldStrobo(sim);
    EXPECT_EQ(VehicleKeys::Fitted("StroboKaca", plain), 0);
}

}  // namespace
