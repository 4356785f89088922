#include "content/buses/Buses.h"

#include "bus_company/bodywork/CorvaLivery.h"
#include "content/buses/BusBody.h"
#include "content/buses/BusMods.h"
#include "content/liveries/Liveries.h"
#include "engine/canvas/WorldText.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/objects/TestScene.h"
#include "engine/physics/BoxCollider.h"
#include "vehicles/lamps/CarLights.h"

#include <gmock/gmock.h>

#include <set>

namespace {

using testing::StartsWith;

// Where passengers stand and queue is fixed for each model: the bodies must fit.
struct Measures {
    const char* model;
    float front, doorAhead, floor;
};
constexpr Measures Fixed[] = {
    {"micro", 6.49f, 5.735f, 1.88f},
    {"medium", 6.30f, 5.57f, 1.84f},
    {"economy", 6.34f, 5.61f, 1.85f},
    {"exec", 6.44f, 5.61f, 1.83f},
    {"sleeper", 6.22f, 5.45f, 1.87f},
    {"dd", 7.01f, 6.325f, 1.89f},
    {"zt1", 6.35f, 5.645f, 1.59f},
    {"qy1", 6.35f, 5.63f, 1.67f},
    {"vantorak", 6.35f, 5.68f, 1.57f},
    {"zt5dd", 6.35f, 5.36f, 1.13f},
};

const std::set<std::string_view> LiveryBodies{"Body ZT2", "Body QY2", "Body ZT3", "Body ZT5 HD",
    "Body ZT3 Tessaro", "Body k47", "Body ZT1", "Body ZT5 DD", "Body QY1", "Body Vantorak"};

std::string LowerCase(std::string text) {
    for (char& c : text)
        c = static_cast<char>(std::tolower(c));
    return text;
}

size_t Triangles(const DetailLevels::Level& level) {
    size_t count = 0;
    for (const Ref<MeshRenderer>& each : level.renderers) {
        if (each->Owner().Active()) count += each->GetMesh()->Data().Triangles();
    }
    return count;
}

// Opens a body and lists what the depot, the garage and the graphics levels would look for in vain.
class Checker {
public:
    std::vector<std::string> Faults(const Object& root, const Measures& fixed) {
        CheckRoot(root, fixed);
        if (root.Children().empty()) return {"no body model"};
        const Object& model = *root.Children()[0];
        CheckWheels(model);
        CheckParts(model, fixed);
        CheckMods(model);
        CheckNames(root);
        return faults;
    }

private:
    void Expect(bool right, const std::string& fault) {
        if (!right) faults.push_back(fault);
    }

    void CheckRoot(const Object& root, const Measures& fixed) {
        const auto* box = root.Get<BoxCollider>();
        Expect(box && std::abs(box->centre.z + box->size.z / 2 - fixed.front) < 0.01f,
            "no box that ends at the front");
        for (const char* part : {"TC_FakeLamps", "BlobShadow"})
            Expect(root.Child(part), part);
        Expect(root.Get<CarLights>(), "no lamps that know the hour");

        const auto* levels = root.Get<DetailLevels>();
        Expect(levels && levels->levels.size() == 3 && Triangles(levels->levels[0]) < 40'000 &&
                   Triangles(levels->levels[1]) < 5'000 && Triangles(levels->levels[2]) < 600,
            "no detail levels, or heavy ones");
    }

    // The depot turns them and reckons with a wheelbase of 0.52 of the length.
    void CheckWheels(const Object& model) {
        const float length = model.Parent()->Get<BoxCollider>()->size.z,
                    wheelbase = std::clamp(0.52f * length, 3.2f, 7.4f);
        std::map<std::string, float3> corners;
        for (const Object* each : model.Children()) {
            if (!each->name.starts_with("Wheel")) continue;
            Expect(each->Get<MeshRenderer>() && each->Get<MeshRenderer>()->GetMesh(),
                "no mesh for " + each->name);
            corners[each->name.substr(each->name.size() - 2)] = each->LocalPosition();
        }
        Expect(corners.size() == 4 && corners["FL"].x < 0 && corners["FR"].x > 0 &&
                   corners["RL"].x < 0 && corners["RR"].x > 0 &&
                   std::abs(corners["FL"].z - corners["RL"].z - wheelbase) < 1.4f,
            "wheels not in their corners");
    }

    void CheckParts(const Object& model, const Measures& fixed) {
        const auto renderer = [&](const char* part) -> const MeshRenderer* {
            const Object* found = model.Child(part);
            const auto* shown = found ? found->Get<MeshRenderer>() : nullptr;
            if (shown && shown->GetMesh() && shown->GetMesh()->VertexCount()) return shown;
            faults.push_back(part);
            return nullptr;
        };
        for (const char* part :
            {"Glass", "Pintu_Depan", "TurnSignalLeft", "TurnSignalRight", "HeadLamp", "RearLamp",
                "ReverseLamp", "Wiper_L", "Wiper_R", "Part", "Dashboard", "Lampu_Interior"}) {
            renderer(part);
        }
        const BusShape& bus = *BusShapeOf(fixed.model);
        if (!bus.seatsInShell) renderer("Kursi");
        Expect(bus.entrance == fixed.floor, "entrance at another height");
        Expect(std::abs(bus.outline.nose(2.4f) - (fixed.front - 0.10f)) < 0.03f,
            "windscreen not behind the route board");
        Expect(bus.doorBack < fixed.doorAhead - 0.25f, "door too far ahead");
        if (const MeshRenderer* body = renderer("Body")) {
            Expect(LiveryBodies.contains(body->Materials()[0]->Name()), "body takes no livery");
        }
        if (const MeshRenderer* steer = renderer("Steer")) {
            const MeshRenderer* ceiling = renderer("Interior_Plafon");
            Expect(ceiling && ceiling->WorldBox().Centre().y > steer->Owner().Position().y + 1,
                "ceiling too low to be lit");
        }
    }

    void CheckMods(const Object& model) {
        const Object* mods = model.Child("Mods");
        if (!mods) return faults.push_back("Mods");
        std::vector<std::string> keys;
        for (const Object* each : mods->Children()) {
            const std::string key = each->name.substr(0, each->name.rfind('_'));
            if (keys.empty() || keys.back() != key) keys.push_back(key);
            Expect(!each->Active() && each->Get<MeshRenderer>()->GetMesh()->VertexCount(),
                "mod " + each->name);
        }
        Expect(keys == ModKeys(model.name), "other mods than the simulation is told");
        for (const char* key : {"LEDDepan", "StroboKaca", "Dunmar", "Underglow"})
            Expect(std::ranges::count(keys, key) == 1, key);
    }

    // Parts of these names are spun, lit at night or made to flash.
    void CheckNames(const Object& object) {
        const std::string name = LowerCase(object.name);
        const auto has = [&](const char* word) { return name.find(word) != std::string::npos; };
        if (object.Get<MeshRenderer>()) {
            const bool spins = has("wheel") || has("roda") || has("ban") || has("tire") ||
                               has("rim");
            Expect(!spins || name.starts_with("wheel"), object.name + " would spin");
            Expect(!has("strob") || name.starts_with("strobokaca_"), object.name + " would flash");
        }
        for (const Object* child : object.Children())
            CheckNames(*child);
    }

    std::vector<std::string> faults;
};

class Buses : public TestScene {
protected:
    // All but the shade in their corners, which takes long.
    static void MakeMeshes() {
        for (const Asset& shared : BusAssets({}))
            shared.make()();
        for (const BusShape& bus : BusShapes()) {
            auto [near, afar] = ShapeBus(bus);
            for (std::vector<MeshData>* meshes : {&near, &afar}) {
                for (MeshData& mesh : *meshes)
                    Mesh::Make(std::move(mesh));
            }
        }
    }
};

TEST_F(Buses, HaveAllThatIsLookedUpByName) {
    MakeMeshes();
    AddBusTemplates();
    for (const Measures& fixed : Fixed) {
        SCOPED_TRACE(fixed.model);
        const Object* bus = Place("Corva/Buses/" + std::string(fixed.model));
        ASSERT_TRUE(bus);
        EXPECT_THAT(Checker().Faults(*bus, fixed), testing::IsEmpty());
    }
}

TEST_F(Buses, HaveTwinsInAnotherLivery) {
    MakeMeshes();
    AddBusTemplates();
    const auto paint = [](const char* model) {
        return Place(model)->Below("Body")->Get<MeshRenderer>()->Materials()[0];
    };
    const Ref<Material> first = paint("Corva/Buses/exec"), second = paint("Corva/Buses/exec_b");
    EXPECT_NE(first, second);
    EXPECT_EQ(first->Name(), second->Name());
    EXPECT_EQ(first, paint("Corva/Buses/exec"));
}

TEST_F(Buses, WearTheirOwnLiveryOrTheFleetsWithTheCompanysName) {
    MakeMeshes();
    AddBusTemplates();
    Object& bus = *Place("Corva/Buses/exec");
    CorvaSave save{.companyName = "PO Melati Jaya"};
    BusState record;
    const auto worn = [&] {
        CorvaLivery::Apply(bus, save, record);
        return bus.Below("Body")
            ->Get<MeshRenderer>()
            ->Materials()[0]
            ->GetTexture("_BaseMap")
            ->Name();
    };
    EXPECT_THAT(worn(), StartsWith(LiveryNames()[29]));  // a new company's
    save.fleetLivery = 3;
    EXPECT_THAT(worn(), StartsWith(LiveryNames()[3]));
    record.livery = 7;
    EXPECT_THAT(worn(), StartsWith(LiveryNames()[7]));
    record.livery = CorvaLivery::FollowFleet;
    EXPECT_THAT(worn(), StartsWith(LiveryNames()[3]));
    EXPECT_EQ(bus.Below<WorldText>(Find::All)->Words(), "MELATI JAYA");
}

// One vertex that is no number opens a roof, and a normal without length leaves a black spot.
TEST_F(Buses, ShapesAreSound) {
    for (const BusShape& bus : BusShapes()) {
        SCOPED_TRACE(bus.id);
        for (const MeshData& mesh : ShapeBus(bus).near) {
            SCOPED_TRACE(mesh.name);
            size_t lost = 0, blunt = 0;
            for (size_t i = 0; i < mesh.positions.size(); i++) {
                if (!(glm::length(mesh.positions[i]) < 10)) lost++;
                if (!(std::abs(glm::length(mesh.normals[i]) - 1) < 0.01f)) blunt++;
            }
            EXPECT_EQ(lost, 0u);
            EXPECT_EQ(blunt, 0u);
        }
    }
}

}  // namespace
