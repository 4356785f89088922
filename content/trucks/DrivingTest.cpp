#include "content/cargo/Cargo.h"
#include "content/trucks/DrivenTruck.h"
#include "content/trucks/TruckShape.h"
#include "content/trucks/Trucks.h"
#include "driving/delivery/cargo/CargoLoad.h"
#include "engine/base/Preferences.h"
#include "engine/objects/TestScene.h"
#include "vehicles/driving/Ride.h"
#include "vehicles/parts/VehicleMod.h"

namespace {

using TrucksTest = TestScene;

// A truck on a wide plain, with that much cargo on it.
class Drive {
public:
    explicit Drive(const std::string& id, float cargo = 0, float uphill = 0) {
        AddTruckTemplates();
        const quat slope = Euler(-glm::degrees(std::atan(uphill)), 0);
        World::AddScene("Plain", "", [&](Scene& scene) {
            AddBox(scene, slope * float3(0, -1, 0), {4000, 2, 4000}, slope);
        });
        Object& placed = *Place("Trucks/" + id);
        placed.SetRotation(slope);
        truck = DrivenTruck::Make(placed);
        Carrier().mass += cargo;
        Wait(3);
    }
    ~Drive() { World::Clear(); }

    Vehicle* operator->() const { return &*truck->vehicle; }
    RigidBody& Carrier() const {
        return truck->trailer ? truck->trailer->Body() : truck->vehicle->Body();
    }
    void Go() {
        World::Step(Ride::Step);
        seconds += Ride::Step;
    }
    void Wait(float forSeconds) {
        for (float left = forSeconds; left > 0; left -= Ride::Step)
            Go();
    }
    void Pedals(float throttle, float brake, float steer = 0) {
        truck->vehicle->throttle = throttle;
        truck->vehicle->brake = brake;
        truck->vehicle->steer = steer;
    }
    float SecondsTo(float speed) {
        Pedals(1, 0);
        for (seconds = 0; truck->vehicle->Speed() < speed && seconds < 90;)
            Go();
        return seconds;
    }
    float MetresToStop() {
        const float3 from = truck->vehicle->Body().Place();
        Pedals(0, 1);
        while (truck->vehicle->Speed() > 0.05f)
            Go();
        return glm::distance(from, truck->vehicle->Body().Place());
    }
    // From side to side, for the outer front wheel.
    float TurningCircle() {
        float low = 1e9f, high = -1e9f;
        for (float turned = 0, before = 0; turned < 400;) {
            Pedals(truck->vehicle->Speed() < 2 ? 0.3f : 0, 0, 1);
            Go();
            const float heading = EulerOf(truck->vehicle->Body().Turn()).y;
            turned += std::abs(AngleBetween(before, heading));
            before = heading;
            if (turned < 30) continue;
            const float wheel = truck->vehicle->Wheels()[0]->Owner().Position().x;
            low = std::min(low, wheel), high = std::max(high, wheel);
        }
        return high - low;
    }
    // How far truck and trailer are folded, in degrees.
    float Fold() const {
        return AngleBetween(
            EulerOf(truck->vehicle->Body().Turn()).y, EulerOf(truck->trailer->Body().Turn()).y);
    }

    Ref<DrivenTruck> truck;
    float seconds = 0;
};

TEST_F(TrucksTest, DriveAsOneExpectsOfTheirKind) {
    struct Case {
        const char* id;
        float cargo;
        float2 secondsTo60, metresFrom60, circle;
    };
    const Case cases[] = {
        {"pickup", 0, {6, 8}, {19, 24}, {9, 11}},
        {"pickup", 1000, {9, 13}, {24, 31}, {9, 11}},
        {"box", 0, {9, 12}, {20, 26}, {12, 14}},
        {"stake", 0, {9, 12}, {20, 26}, {13, 15}},
        {"stake", 1700, {13, 17}, {22, 30}, {13, 15}},
        {"flatbed", 0, {9, 13}, {19, 25}, {17, 20}},
        {"flatbed", 3500, {13, 18}, {22, 29}, {17, 20}},
        {"walls", 1700, {13, 18}, {19, 26}, {20, 23}},
        {"tipper", 0, {10, 14}, {19, 26}, {13, 16}},
        {"tipper", 3500, {15, 20}, {23, 30}, {13, 16}},
        {"tractor", 1700, {14, 20}, {20, 28}, {18, 24}},
    };
    for (const auto& [id, cargo, secondsTo60, metresFrom60, circle] : cases) {
        SCOPED_TRACE(std::string(id) + " with " + std::to_string(int(cargo)) + " kg");
        Drive drive(id, cargo);
        const auto within = [](float value, float2 range) {
            EXPECT_GT(value, range.x);
            EXPECT_LT(value, range.y);
        };
        within(drive.SecondsTo(60 * Kmh), secondsTo60);
        within(drive.MetresToStop(), metresFrom60);
        within(drive.TurningCircle(), circle);
    }
}

TEST_F(TrucksTest, NoEngineRacesWhileItsWheelsSpinBeforeAWall) {
    constexpr float Room = 1.5f, Trailer = 30, Over = 1.2f;
    for (const TruckShape& shape : TruckShapes()) {
        for (const float throttle : {1.0f, -1.0f}) {
            SCOPED_TRACE(testing::Message() << shape.id << (throttle > 0 ? " ahead" : " back"));
            Drive drive(std::string(shape.id));
            const float wall = throttle > 0 ? shape.Front() + Room
                                            : shape.Back() - Room - (shape.trailer ? Trailer : 0);
            AddBox(World::ActiveScene(), {0, 3, wall + throttle}, {20, 8, 2});
            drive.Pedals(throttle, 0);
            float most = 0;
            for (drive.seconds = 0; drive.seconds < 15; drive.Go())
                most = std::max(most, drive->Rpm());
            EXPECT_LT(most, Over * drive->MostRpm());
        }
    }
}

// What is described is what the smallest truck carries; a trailer covered with it weighs more.
TEST_F(TrucksTest, CarryWhatTheirBedsHoldAndNoMoreThanTheyMay) {
    struct Case {
        const char* id;
        int cargo;
        bool overload;
        float least, most;
    };
    constexpr int Boxes = 0, Cement = 1, Sand = 3;
    for (const Case& c : {Case{"pickup", Cement, false, 800, 800},
             {"pickup", Cement, true, 1'360, 1'360}, {"tractor", Boxes, false, 2'000, 3'500},
             {"tractor", Cement, false, 6'000, 9'000}, {"tractor", Sand, true, 20'000, 25'000},
             {"tipper", Sand, false, 5'000, 10'000}, {"walls", Sand, true, 15'000, 15'000}}) {
        SCOPED_TRACE(std::string(c.id) + " with " + CargoKinds[c.cargo].name);
        const float weight = WeightOf(CargoKinds[c.cargo], c.overload, TruckShapeOf(c.id)->Room());
        EXPECT_GE(weight, c.least);
        EXPECT_LE(weight, c.most);
    }
    for (const TruckShape& truck : TruckShapes()) {
        for (const CargoKind& kind : CargoKinds) {
            if (truck.id != "pickup")
                EXPECT_LE(WeightOf(kind, true, truck.Room()), truck.Room().most) << kind.name;
        }
    }
}

// The road over the mountains rises by one metre in eight.
TEST_F(TrucksTest, GetUphillAndStopWithAllTheyEverCarry) {
    for (const TruckShape& shape : TruckShapes()) {
        SCOPED_TRACE(shape.id);
        float most = 0;
        for (const CargoKind& kind : CargoKinds)
            most = std::max(most, WeightOf(kind, true, shape.Room()));
        {
            Drive drive(std::string(shape.id), most);
            EXPECT_LT(drive.SecondsTo(50 * Kmh), 25);
            drive.SecondsTo(60 * Kmh);
            EXPECT_LT(drive.MetresToStop(), 35);
        }
        Drive drive(std::string(shape.id), most, 0.125f);
        const float3 stands = drive->Body().Place();
        drive.Wait(10);
        EXPECT_LT(glm::distance(drive->Body().Place(), stands), 0.05f);
        drive.Pedals(1, 0);
        drive.Wait(30);
        EXPECT_GT(drive->Speed(), 15 * Kmh);
    }
}

TEST_F(TrucksTest, TailLightsShineFromTheEndOfTheTrailer) {
    Drive drive("tractor");
    drive.Pedals(0.5f, 0, 0.6f);
    drive.Wait(6);  // round a bend, so that both point elsewhere
    const auto& lamp = *drive->Get<VehicleLamp>();
    const Object& trailer = *drive->Owner().Child("Trailer");
    for (const Ref<Light>& light : {lamp.rearLight, lamp.reverseLight}) {
        const float3 place = trailer.ToLocal(light->Owner().Position());
        EXPECT_NEAR(place.x, 0, 0.01f);
        EXPECT_NEAR(place.z, TruckShapeOf("tractor")->trailer->bed.back, 0.01f);
    }
}

TEST_F(TrucksTest, ATrailerFollowsWithoutTrembling) {
    Drive drive("tractor", 1700);
    drive.SecondsTo(60 * Kmh);
    struct Stretch {
        const char* what;
        float throttle, brake, steer, seconds, mostFold;
    };
    const Stretch stretches[] = {
        {"straight on", 0.3f, 0, 0, 5, 0.1f},
        {"through a bend", 0.3f, 0, 0.5f, 6, 5},
        {"straight again", 0.3f, 0, 0, 4, 5},
        {"braking as hard as it can", 0, 1, 0, 5, 0.5f},
        {"straight back", -0.4f, 0, 0, 6, 1},
    };
    for (const auto& [what, throttle, brake, steer, seconds, mostFold] : stretches) {
        SCOPED_TRACE(what);
        drive.Pedals(throttle, brake, steer);
        float fold = drive.Fold(), rate = 0, jerk = 0, most = 0;
        for (float left = seconds; left > 0; left -= Ride::Step) {
            drive.Go();
            const float next = drive.Fold(), nextRate = (next - fold) / Ride::Step;
            if (left < seconds) jerk = std::max(jerk, std::abs(nextRate - rate));
            fold = next, rate = nextRate;
            most = std::max(most, std::abs(fold));
        }
        EXPECT_LT(jerk, 0.5f) << "degrees a second, from one step to the next";
        EXPECT_LT(most, mostFold);
    }

    drive.SecondsTo(50 * Kmh);
    drive.truck->vehicle->PutAt({50, 0, -200}, Euler(0, 90));
    drive.Pedals(0, 1);
    drive.Wait(1);
    EXPECT_LT(std::abs(drive.Fold()), 1) << "the trailer has come along";
    EXPECT_LT(
        glm::distance(drive.truck->trailer->Body().Place(), float3(50 - 6.35f, 0, -200)), 0.6f);
}

// As a driver does it: he lets the trailer fold a little, and follows it round.
TEST_F(TrucksTest, ATrailerIsBackedRoundACorner) {
    constexpr float Fold = 22;
    Drive drive("tractor", 1700);
    const auto heading = [&] { return EulerOf(drive.truck->trailer->Body().Turn()).y; };
    const float start = heading();
    float fold = drive.Fold(), rate = 0, jerk = 0, most = 0;
    for (drive.seconds = 0; drive.seconds < 40 && AngleBetween(start, heading()) < 85;) {
        const float steer = std::clamp((Fold - drive.Fold()) * 0.06f, -1.0f, 1.0f);
        drive.Pedals(drive->Speed() > -1.5f ? -0.4f : 0, 0, steer);
        drive.Go();
        const float next = drive.Fold(), nextRate = (next - fold) / Ride::Step;
        if (drive.seconds > 1) jerk = std::max(jerk, std::abs(nextRate - rate));
        fold = next, rate = nextRate;
        most = std::max(most, std::abs(fold));
    }
    EXPECT_LT(drive.seconds, 35);
    EXPECT_LT(most, Fold + 8);
    EXPECT_LT(jerk, 3) << "degrees a second, from one step to the next";
}

// Seen from the middle of its bed, a truck knows its walls, under a roof and on a trailer as well.
TEST_F(TrucksTest, TheirBedsAreFoundWhicheverWayTheyStand) {
    AddTruckTemplates();
    for (const char* id : {"pickup", "box", "tipper", "tractor"}) {
        SCOPED_TRACE(id);
        static std::string name;
        name = "Trucks/" + std::string(id);
        Scenes::SetTable({{"Yard", "Yard", [](Scene&) {}, [] { return TruckAssets({name}); }}});
        Scenes::LoadNow("Yard");
        Object& truck = *Place(name);
        const TruckShape& shape = *TruckShapeOf(id);
        const Bed& built = shape.trailer ? shape.trailer->bed : shape.bed;
        for (const float heading : {0, 45, 135}) {
            truck.SetPose({6000, 3, 6000}, Euler(0, heading));
            const CargoBed bed = MeasureBed(CargoCarrier(truck));
            EXPECT_NEAR(bed.centre.y, built.floor, 0.03f);
            EXPECT_NEAR(bed.centre.z, built.Middle(), 0.05f);
            EXPECT_NEAR(bed.size.x, 2 * built.halfWidth, 0.3f);
            EXPECT_NEAR(bed.size.y, std::min(built.walls, 1.5f), 0.08f);
            EXPECT_NEAR(bed.size.z, built.Length(), 0.3f);
        }
    }
}

// The road is built like every scene: nothing on it lives before all of it is there.
TEST_F(TrucksTest, StandOnTheRoadAsTheirOwnersHaveTunedThem) {
    AddTruckTemplates();
    Ref<DrivenTruck> truck;
    const auto stance = [&](bool tuned) {
        World::Clear();
        World::AddScene("Road", "", [&](Scene& scene) {
            AddBox(scene, {0, -1, 0}, {4000, 2, 4000});
            Object& bought = *Place("Trucks/tractor");
            const std::string id = std::to_string(bought.Get<VehicleMod>()->VehicleID);
            if (tuned) {
                Preferences::SetInt("SetupWheel" + id, 1);
                for (const char* axle : {"Front", "Rear"}) {
                    Preferences::SetFloat(std::string("Travel") + axle + id, -0.1f);
                    Preferences::SetFloat(std::string("Offset") + axle + id, 0.08f);
                }
            }
            truck = DrivenTruck::Make(bought);
        });
        for (float left = 4; left > 0; left -= Ride::Step)
            World::Step(Ride::Step);
        return float2(truck->vehicle->Wheels()[1]->Owner().LocalPosition().x,
            truck->vehicle->Body().Place().y);
    };
    const float2 built = stance(false);
    for (const char* when : {"on the first drive", "on the next one"}) {
        SCOPED_TRACE(when);
        const float2 tuned = stance(true);
        EXPECT_NEAR(tuned.x - built.x, 0.08f, 1e-4f);
        EXPECT_NEAR(tuned.y - built.y, -0.1f, 0.02f);
    }
}

TEST_F(TrucksTest, CanvasIsRaisedOverTheLoadAndStaysOffATower) {
    constexpr int Boxes = 0, Sand = 3;
    AddTruckTemplates();
    AddCargoTemplates();
    Scenes::SetTable({{"Yard", "Yard", [](Scene&) {},
        [] {
            std::vector<Asset> assets = TruckAssets({"Trucks/pickup"});
            std::ranges::move(CargoAssets(), std::back_inserter(assets));
            return assets;
        }}});
    Scenes::LoadNow("Yard");
    Object& truck = *Place("Trucks/pickup");
    Object& canvas = *truck.Child("Mods")->Child("Tarpaulin_1");
    canvas.SetActive(true);
    auto& load = truck.Add<CargoLoad>();
    const auto& shown = *canvas.Get<MeshRenderer>();
    const auto height = [&] { return shown.GetMesh()->Box().high.y; };
    const float built = height();
    load.PutOn(Boxes, false);
    EXPECT_TRUE(shown.Visible());
    EXPECT_GT(height(), built + 0.1f);
    const Ref<Mesh> raised = shown.GetMesh();
    load.PutOn(Boxes, false);
    EXPECT_FALSE(raised) << "each load has its own canvas, and nothing is left of the last one";
    load.PutOn(Boxes, true);
    EXPECT_FALSE(shown.Visible());
    load.PutOn(Sand, false);
    EXPECT_TRUE(shown.Visible());
    EXPECT_EQ(height(), built);
}

TEST_F(TrucksTest, LoadsFlyOnAndOffAndAreFelt) {
    constexpr int Boxes = 0, Sand = 3;
    AddTruckTemplates();
    AddCargoTemplates();
    Scenes::SetTable({{"Yard", "Yard",
        [](Scene& scene) {
            AddBox(scene, {0, -1, 0}, {400, 2, 400});
        },
        [] {
            std::vector<Asset> assets = TruckAssets({"Trucks/tractor"});
            std::ranges::move(CargoAssets(), std::back_inserter(assets));
            return assets;
        }}});
    Scenes::LoadNow("Yard");
    auto& truck = DrivenTruck::Make(*Place("Trucks/tractor"));
    auto& load = truck.Owner().Add<CargoLoad>();
    load.room = truck.Room();
    const auto run = [&](float seconds) {
        for (float left = seconds; left > 0; left -= Ride::Step)
            World::Step(Ride::Step);
    };
    const auto inWorld = [] {
        return std::ranges::count(World::ActiveScene().Roots(), "Cargo", &Object::name);
    };
    run(2);
    truck.vehicle->throttle = 1;
    run(2);

    RigidBody& trailer = truck.trailer->Body();
    const float empty = trailer.mass;
    int unloaded = 0;
    for (const int cargo : {Boxes, Sand, Boxes}) {
        SCOPED_TRACE(CargoKinds[cargo].name);
        load.Start(load.Load(cargo, true));
        run(0.2f);
        const float3 held = truck.vehicle->Body().Place();
        EXPECT_TRUE(load.Busy());
        run(1);
        EXPECT_LT(glm::distance(held, truck.vehicle->Body().Place()), 0.01f) << "at full throttle";
        run(8);
        EXPECT_FALSE(load.Busy());
        EXPECT_EQ(load.animDone, load.animTotal);
        EXPECT_FLOAT_EQ(trailer.mass, empty + WeightOf(CargoKinds[cargo], true, load.room));
        EXPECT_GT(truck.vehicle->Speed(), 1) << "off it goes";

        load.Start(load.Unload());
        run(9);
        EXPECT_FALSE(load.Busy());
        EXPECT_FLOAT_EQ(trailer.mass, empty);
        EXPECT_EQ(inWorld(), ++unloaded) << "all that was ever unloaded still stands there";
    }
}

}  // namespace
