/*
 * Follows a company's own pictures from a photo on disk to the paint of a bus. Photos are written
 * as real PNG files and go through the import, while the painted liveries are replaced by plain
 * blue squares, so size and colour tell which picture is worn. The tests also cover who shares a
 * picture: one bus, buses of one model, or the whole fleet of one company.
 */
#include "bus_company/bodywork/BusLettering.h"
#include "bus_company/bodywork/BusPaint.h"
#include "bus_company/bodywork/CorvaLivery.h"
#include "bus_company/sim/TestCompany.h"
#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "engine/objects/World.h"

#include <thread>

namespace {

// The lowest byte is red and the highest is alpha.
constexpr uint32_t Red = 0xFF0000FF, Blue = 0xFFFF0000;

class OwnPictures : public TestCompany {
protected:
    OwnPictures() {
        for (int i = 0; i < 30; ++i)
            CorvaLivery::Schemes.push_back({"Livery " + std::to_string(i)});
        // This stands in for the real drawing of liveries and ignores which one is asked for. Its
        // side is a 64th of the wanted width.
        CorvaLivery::Draw = [](const std::string&, int width) {
            return PictureData::Filled(width / 64, width / 64, Blue);
        };
        // The tag becomes part of the file name, here corva_custom_livery_7.png for the fleet's
        // picture.
        sim.S.modTag = 7;
    }
    // Schemes, pictures and the device's memory are static and would otherwise be carried into the
    // next test.
    void TearDown() override {
        World::Clear();
        CorvaLivery::Trim({});
        CorvaLivery::Schemes.clear();
        Device::Now().memoryMb = 0;
    }
    // Each call overwrites the same photo.png, so a photo has to be imported or copied before the
    // next one is made.
    static std::string Photo(int width, int height, uint32_t colour = Red) {
        const std::vector<uint8_t> png = WritePng(PictureData::Filled(width, height, colour));
        const std::string path = Files::InData("photo.png");
        Files::Write(path, {reinterpret_cast<const char*>(png.data()), png.size()});
        return path;
    }
    // Reads the company's own file, not the shared one that WornFile may fall back to.
    static PictureData Stored(int livery) {
        std::string bytes;
        Files::Read(CorvaLivery::CustomFileFor(livery), bytes);
        return ReadPicture({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
    }
};

TEST_F(OwnPictures, AreTakenIfTheyAreSquare) {
    struct Case {
        const char* what;
        int width, height, memoryMb;
        const char* refused;
        int stored;
    };
    // The cases build on each other: the refused 192 by 108 photo leaves the 300 pixels of the
    // case before it in place, and the last one leaves the 1500 that are checked after the loop.
    for (const Case& c : {
             Case{"as it is", 300, 300, 8192, "", 300},
             Case{"no square", 192, 108, 8192,
                 "Livery image must be square (use the bus livery template)", 300},
             Case{"too large for a small machine", 1500, 1500, 4096, "", 1024},
             Case{"not for a larger one", 1500, 1500, 6144, "", 1500},
         }) {
        SCOPED_TRACE(c.what);
        Device::Now().memoryMb = c.memoryMb;
        EXPECT_EQ(
            CorvaLivery::ImportCustom(Photo(c.width, c.height), CorvaLivery::Custom), c.refused);
        EXPECT_EQ(Stored(CorvaLivery::Custom).width, c.stored);
    }
    Files::Write(Files::InData("text.png"), "no picture");
    EXPECT_EQ(CorvaLivery::ImportCustom(Files::InData("text.png"), CorvaLivery::Custom),
        "Image could not be read");
    EXPECT_EQ(Stored(CorvaLivery::Custom).width, 1500) << "the old one stays";
}

TEST_F(OwnPictures, DressABusUntilTheyAreGone) {
    Object& bus = World::ActiveScene().Add("Bus");
    const Ref<Material> paint = Material::Make("paint", {.name = "Body k47"});
    auto& body = bus.Add("Body").Add<MeshRenderer>(UnitBox(), paint);
    auto& lettering = bus.Add<BusLettering>();
    BusState& record = AddBus();
    const int own = CorvaLivery::CustomFor(record.uid);
    const auto shown = [&] { return body.Materials()[0]->GetTexture("_BaseMap"); };

    // The photo goes to the preview first, and CommitPreview copies that file to the one of this
    // bus.
    CorvaLivery::ImportCustom(Photo(64, 64), CorvaLivery::CustomPreview);
    ASSERT_EQ(CorvaLivery::CommitPreview(own), "");
    record.livery = own;
    CorvaLivery::Apply(bus, sim.S, record);
    // The picture need not be there at once. This waits for up to about two seconds and steps the
    // world in between so that a finished one can be put on.
    for (int i = 0; i < 1000 && shown()->Width() != 64; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        World::Step();
    }
    EXPECT_EQ(shown()->Width(), 64);

    // Nobody writes on it, whatever the company is called.
    lettering.Rename("PO JAYA");
    EXPECT_EQ(bus.Child("Label_A")->Get<WorldText>()->Words(), "");

    // Without its file it looks as a new company's.
    CorvaLivery::DeleteCustom(own);
    CorvaLivery::Apply(bus, sim.S, record);
    // The bus record still names the deleted livery, yet the blue of the drawn ones shows.
    EXPECT_EQ(shown()->Pixels().At(0, 0), Blue);
}

TEST_F(OwnPictures, GoToNewBusesOfTheSameBody) {
    BusState& bus = AddBus();
    const int ofModel = CorvaLivery::CustomForModel(bus.model);
    // An unknown model gets the same number as the first in the list, so the number alone does not
    // tell the model.
    EXPECT_EQ(CorvaLivery::CustomForModel("unknown"), 900'000);
    bus.livery = ofModel;
    // Wearing the model's livery is not enough while its file is missing; the import below
    // supplies it.
    EXPECT_EQ(CorvaLivery::ModelLiveryFor(sim.S, bus.model), CorvaLivery::FollowFleet);
    CorvaLivery::ImportCustom(Photo(8, 8), ofModel);
    EXPECT_EQ(CorvaLivery::ModelLiveryFor(sim.S, bus.model), ofModel);
    // No bus of this model wears the livery, so new ones follow the fleet although a picture
    // exists.
    EXPECT_EQ(CorvaLivery::ModelLiveryFor(sim.S, "other"), CorvaLivery::FollowFleet);
}

TEST_F(OwnPictures, OfTheFleetBelongToOneCompany) {
    const std::string shared = Files::InData("corva_custom_livery.png");
    Files::Copy(Photo(8, 8), shared);
    EXPECT_TRUE(CorvaLivery::HasFile(CorvaLivery::Custom)) << "as all companies once had it";

    CorvaLivery::ImportCustom(Photo(16, 16), CorvaLivery::Custom);
    EXPECT_EQ(CorvaLivery::MakerOf(CorvaLivery::Custom)().width, 16);
    // Company 8 has no file of its own and falls back to the shared 8 pixels; the import for
    // company 7 did not touch them.
    sim.S.modTag = 8;
    EXPECT_EQ(CorvaLivery::MakerOf(CorvaLivery::Custom)().width, 8) << "the second one's is as it was";
    Files::Delete(shared);
    EXPECT_FALSE(CorvaLivery::HasFile(CorvaLivery::Custom));
}

}  // namespace
