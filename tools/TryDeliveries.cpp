// The program behind tools/try-deliveries and tools/film-delivery.
#include "app/start/StartHooks.h"
#include "content/delivery/Delivery.h"
#include "content/driving_menu/TrucksForSale.h"
#include "content/town/Plots.h"
#include "content/trucks/Trucks.h"
#include "driving/delivery/GameManager.h"
#include "driving/delivery/JobManager.h"
#include "driving/delivery/cargo/CargoManager.h"
#include "driving/offers/RouteManager.h"
#include "driving/town/traffic/CarAIController.h"
#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Preferences.h"
#include "engine/base/Random.h"
#include "engine/canvas/Canvas.h"
#include "engine/device/Device.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/SavePicture.h"
#include "engine/window/Run.h"
#include "places/Layers.h"
#include "tools/autopilot/DemoAutoDriver.h"
#include "tools/autopilot/DemoManager.h"
#include "tools/autopilot/LostTime.h"
#include "tools/autopilot/Recordings.h"
#include "tools/autopilot/TestAutoDrive.h"
#include "vehicles/parts/VehicleCatalogue.h"

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <map>

namespace {

constexpr float Frame = 1 / 30.0f, Longest = 900;  // seconds

std::string Spot(float3 place) {
    return "at " + std::to_string(int(place.x)) + ", " + std::to_string(int(place.z));
}

// What the truck runs into, and what its driver had to do about it.
class Witness : public Component {
public:
    std::vector<std::string> seen;
    int hits = 0, lifts = 0;
    bool talks = false;
    float time = 0;

    void OnCreate() override {
        messages = Log::OnMessage.Listen([this](const LogMessage& message) {
            if (!message.text.starts_with("DemoAutoDriver")) return;
            if (talks) std::printf("  %5.0f s  %s\n", time, message.text.c_str());
            const bool lifted = message.text.find("TELEPORT") != message.text.npos;
            lifts += lifted;
            if (lifted) Note("is lifted " + Spot(Owner().Position()));
            if (message.text.find("attempt") != message.text.npos)
                Note("is stuck " + Spot(Owner().Position()));
        });
    }

    void OnContact(const Contact& contact) override {
        constexpr float Apart = 5;  // seconds; one crash is many knocks
        if (contact.when != Contact::Begins || !contact.other) return;
        const Object& whole = contact.other->Whole();
        const int layer = contact.other->Owner().Layer();
        if (layer == Layers::Road || layer == Layers::Terrain ||
            Eyes::IsOwn(*Get<Vehicle>(), whole))
            return;
        float& last = touched.try_emplace(Ref(whole), -Apart).first->second;
        if (time - std::exchange(last, time) < Apart) return;
        const bool behind = Owner().ToLocal(contact.place).z < 0;
        ++hits;
        Note((behind ? "is hit by " : "hits ") +
             (whole.Get<CarAIController>()
                     ? whole.name
                     : "a wall, fence or tree (" + contact.other->Owner().name + ")") +
             " at " + std::to_string(int(glm::length(contact.velocity) * 3.6f)) + " km/h " +
             Spot(contact.place));
    }

private:
    void Note(const std::string& what) {
        seen.push_back(std::to_string(int(time)) + " s: " + what);
    }
    Subscription messages;
    std::map<Ref<const Object>, float> touched;  // when it last was
};

RouteManager& Board() {
    static RouteManager board;
    if (board.board.cities.empty()) {
        board.board.AllowForSignals();
        for (const CargoPlace& place : CargoPlaces())
            board.board.cities.push_back(
                {std::string(place.name), float2(place.gate.x, place.gate.z)});
    }
    return board;
}

// One of the jobs that the menu offers, in one truck after the other, so that what they earn can be
// compared; every third round is at night.
struct Delivery {
    int truck;
    JobOffer job;
};
Delivery Begin(int number) {
    constexpr float Morning = 9, Night = 21;
    const int trucks = int(TruckTemplates().size()), round = number / trucks;
    Random::Seed(uint64_t(number) + 1);
    Board().PayTimes(TrucksForSale[number % trucks].pays);
    const std::vector<JobOffer> offers = Board().board.CreateOffers(round + 1);
    const Delivery delivery{number % trucks, offers[size_t(round) % offers.size()]};
    Board().HandOver(&delivery.job);
    Preferences::SetInt("VehicleID", delivery.truck);
    const bool night = round % 3 == 2;
    Preferences::SetFloat("StartTimeSetting", night ? Night : Morning);
    Preferences::SetInt("TimeCycleSetting", night);  // and it stays so
    if (!Scenes::LoadNow("Play")) std::exit(1);
    World::Step(Frame);
    return delivery;
}

// Who drives ahead, and how far beside and before the truck.
std::string Front(const DemoAutoDriver& driver) {
    const Object* front = driver.eyes.frontVehicle.Get();
    if (!front) return {};
    const float3 place = driver.Owner().ToLocal(front->Position());
    return front->name + " " + NumberText(place.x, "0.0") + " " + NumberText(place.z, "0.0");
}

void Tell(float time, const DemoAutoDriver& driver) {
    const Obstacles& ahead = driver.eyes.ahead;
    std::printf(
        "  %5.0f s  %5.0f %5.0f  %3.0f km/h  steer %5.2f  gas %5.2f  brake %4.2f  car %4.0f m  "
        "light %4.0f m  wall %3.0f m  left %4.0f m  %s\n",
        time, driver.Place().x, driver.Place().z, driver.Kmh(), driver.controls.steer,
        driver.controls.throttle, driver.controls.brake, ahead.vehicle, ahead.redLight,
        ahead.building, driver.route.Left(driver.Place()), Front(driver).c_str());
    // Who is about while it stands, where he looks, and what he waits for.
    constexpr float Near = 25, Standing = 5;
    if (driver.Kmh() > Standing) return;
    for (const Ref<CarAIController>& car : CarAIController::activeCars) {
        const Object& other = car->Owner();
        const float3 place = driver.Owner().ToLocal(other.Position());
        if (glm::length(place) > Near) continue;
        const float looks = SignedAngle(driver.Owner().Forward(), other.Forward(), {0, 1, 0});
        std::printf("           %-14s %5.1f %5.1f  looks %4.0f  %2.0f km/h  waits for %s\n",
            other.name.c_str(), place.x, place.z, looks, car->Car().Speed() * 3.6f,
            car->WaitsFor());
    }
}

void Drive(int number, bool talks) {
    const auto [vehicle, job] = Begin(number);
    Object& truck = *FindOne<GameManager>()->Player;
    auto& witness = truck.Add<Witness>();
    witness.talks = talks;
    const JobManager& delivery = *FindOne<JobManager>();
    const CargoManager& cargo = *CargoManager::Instance;
    float& time = witness.time;
    float metres = 0, loaded = 0, told = 0;
    LostTime lost;
    // The client's calls stop the clock.
    for (int frame = 0; frame < Longest / Frame && !delivery.FinishPanel->Active(); ++frame) {
        constexpr float Leap = 10;  // it was lifted
        const float3 before = truck.Position();
        World::Step(Frame);
        time += Clock::FrameTime();
        const float moved = glm::distance(before, truck.Position());
        if (std::isnan(moved)) {
            std::printf("         %.0f s: the physics loses it %s\n", time, Spot(before).c_str());
            break;
        }
        if (moved < Leap) metres += moved;
        if (cargo.IsLoaded && loaded == 0) loaded = time;
        const auto* driver = truck.Get<DemoAutoDriver>();
        if (driver && cargo.TimerRunning()) lost.Add(*driver, cargo.IsBusy(), Clock::FrameTime());
        if (!talks || !driver || time < told) continue;
        Tell(time, *driver);
        told = time + 2;
    }
    const bool arrived = delivery.FinishPanel->Active();
    std::printf("%3d  %-8s %-26s  %-26s  %5.0f m  loaded %3.0f s  %4.0f of %3.0f s  %-9s  %3d %%  "
                "%6d coins  %2d hits  %d lifts%s\n",
        number, TruckTemplates()[size_t(vehicle)].substr(7).c_str(), Board().NameOf(job.a).c_str(),
        Board().NameOf(job.b).c_str(), metres, loaded, time, job.limit,
        !arrived               ? "STUCK"
        : cargo.TimeLeft() < 0 ? "late"
                               : "in time",
        int(std::lround(cargo.Condition * 100)), arrived ? cargo.CurrentReward() : 0, witness.hits,
        witness.lifts, arrived ? "" : ("  " + Spot(truck.Position())).c_str());
    std::printf("         seconds: %s\n", lost.Text().c_str());
    for (const std::string& each : witness.seen)
        std::printf("         %s\n", each.c_str());
}

// The next recording of the series: a picture every few seconds, from one view after the other.
int Film(const std::string& folder, int pictures) {
    constexpr int Width = 1280, Height = 720;
    constexpr float Apart = 6;  // seconds
    PrepareDriver();
    Device& device = Device::Now();
    device.memoryMb = 16'000;
    device.screen = {Width, Height};
    device.safeArea = {0, 0, device.screen};
    if (!Graphics::Open({.width = Width, .height = Height})) return 1;
    Files::SetDataFolder(folder + "/data");  // which remembers how far the series has come
    Recordings series;
    series.LoadCities();
    series.NextVehicle(int(TruckTemplates().size()));
    series.NextLivery(int(VehicleCatalogue::liveries.size()));
    series.RandomRimsColor();
    if (!series.NextRoute(int(CargoPlaces().size()))) return 1;
    series.SaveMetadata();
    if (!Scenes::LoadNow("Play")) return 1;
    World::Step(Frame);
    Object& truck = *FindOne<GameManager>()->Player;
    series.ApplyLivery(truck);
    series.ApplyRimsColor(truck);
    series.Tell();
    World::ActiveScene().Add("DemoManager").Add<DemoManager>().Owner().SetActive(true);
    for (int picture = 0; picture < pictures; ++picture) {
        for (float time = 0; time < Apart; time += Frame)
            World::Step(Frame);
        for (const int before = Graphics::Drawn(); Graphics::Drawn() == before;)
            Graphics::Draw(Canvas::Quads());
        SavePicture(folder + "/" + NumberText(series.contentSession, "00") + "-" +
                    NumberText(picture, "000") + ".png");
    }
    World::Clear();
    Graphics::Close();
    return 0;
}

}  // namespace

int main(int count, char** arguments) {
    std::setvbuf(stdout, nullptr, _IOLBF, 0);  // one wants to watch it
    const auto number = [&](int argument, int otherwise) {
        return argument < count ? std::atoi(arguments[argument]) : otherwise;
    };
    std::string folder = std::filesystem::temp_directory_path() / "try-deliveries-XXXXXX";
    if (!mkdtemp(folder.data())) return 1;
    Files::SetDataFolder(folder);  // the player's own coins stay his
    AddTruckTemplates();
    AddStartHooks();
    Scenes::SetTable({{"Play", "Play", BuildDelivery, DeliveryAssets}});

    int failed = 0;
    if (count > 1 && std::string_view(arguments[1]) == "film") {
        failed = Film(arguments[2], number(3, 20));
    } else {
        const Subscription loaded = Scenes::OnLoaded.Listen(TestAutoDrive::OnSceneLoaded);
        const int last = number(1, 7), first = number(2, 0), step = number(3, 1);
        for (int delivery = first; delivery < last; delivery += step)
            Drive(delivery, last == first + 1 && step == 1);
        World::Clear();
    }
    std::filesystem::remove_all(folder);
    return failed;
}
