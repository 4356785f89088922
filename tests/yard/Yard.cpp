// The depot and the places far from it, without the overlay. A company grown elsewhere, none, or a
// new one with so many buses:
//   yard_views FOLDER/ SAVE TIER "HOUR HOUR" RAIN "VIEW VIEW"
//   yard_views /tmp/yard- ~/.local/share/Kelvane 2 "10 21.5" 0 "0 2 rm:ngw 0 mlg+2 12,1.6,-30,45"
// A view is one of the camera's, or its "next"; or a place to go to, such as a branch at that level
// with a third of all buses in it, and "home"; or x, y, z, yaw and pitch of somebody who stands
// there; or "L2", which rebuilds the garage to that level; or "walk", what EXPLORE shows.
#include "app/start/StartHooks.h"
#include "bus_company/depot/CorvaCamera.h"
#include "bus_company/depot/CorvaExplore.h"
#include "bus_company/depot/sites/CorvaSites.h"
#include "bus_company/sim/TestFleet.h"
#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Preferences.h"
#include "engine/device/Device.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/SavePicture.h"
#include "engine/window/Run.h"
#include "games/Scenes.h"
#include "places/weather/CorvaRain.h"

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <iterator>
#include <sstream>

namespace {

std::vector<float> Numbers(const char* text) {
    std::istringstream words(text);
    return {std::istream_iterator<float>(words), {}};
}

std::vector<std::string> Words(const char* text) {
    std::istringstream words(text);
    return {std::istream_iterator<std::string>(words), {}};
}

void Pass(float seconds) {
    for (; seconds > 0; seconds -= 1 / 30.0f)
        World::Step(1 / 30.0f);
}

void Visit(const std::string& place) {
    auto& sim = *CorvaSim::I;
    const std::string id = place == "home" ? "" : place.substr(0, place.find('+'));
    if (!id.empty() && !id.starts_with("rm:")) {
        std::erase_if(sim.S.branches, [&](const BranchState& each) { return each.id == id; });
        sim.S.branches.push_back({.id = id, .level = place.back() - '0'});
        int slot = 0;
        for (size_t i = 0; i < sim.S.buses.size(); i += 3) {
            BusState& bus = sim.S.buses[i];
            bus.pool = id;
            bus.slot = slot++ % sim.CapacityOf(id);
            bus.status = BusStatus::Parked;
        }
    }
    CorvaSites::I->View(id);
}

void Stand(CorvaCamera& camera, std::string numbers) {
    std::ranges::replace(numbers, ',', ' ');
    std::vector<float> at = Numbers(numbers.c_str());
    at.resize(5);
    float3 origin(0);
    for (const BusSite* site : FindAll<BusSite>())
        origin = site->Origin();
    camera.SetEnabled(false);
    camera.Owner().SetPose(origin + float3(at[0], at[1], at[2]), Euler(at[4], at[3]));
    camera.Get<Camera>()->fieldOfView = CorvaExplore::ExploreFov;
}

void Show(CorvaCamera& camera, const std::string& view) {
    if (CorvaExplore::Active) {
        CorvaExplore::I->Exit();
        Pass(1.5f);
    }
    if (view == "walk") return CorvaExplore::Enter();
    if (view.find(',') != std::string::npos) return Stand(camera, view);
    camera.SetEnabled(true);
    camera.Get<Camera>()->fieldOfView = 38;
    if (view[0] == 'L') {
        CorvaSim::I->S.garageLevel = view[1] - '0';
        CorvaSim::I->OnGarageChanged();
    } else if (view == "next")  // of the views that the player steps through there
        camera.NextView();
    else if (view.size() == 1) {
        CorvaSites::I->View("");
        camera.SetView(view[0] - '0');
    } else
        Visit(view);
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 7) return 2;
    const std::string out = arguments[1], save = arguments[2];
    const float rain = Numbers(arguments[5])[0];

    PrepareDriver();
    Clock::Hold(Clock::Utc());
    const int2 size{1280, 720};
    Device::Now().screen = size;
    if (!Graphics::Open({.width = size.x, .height = size.y})) return 1;
    const auto data = std::filesystem::temp_directory_path() / ("yard" + std::to_string(getpid()));
    std::filesystem::create_directories(data);
    const bool number = save.find_first_not_of("0123456789") == std::string::npos;
    if (!number) std::filesystem::copy(save, data, std::filesystem::copy_options::recursive);
    Files::SetDataFolder(data.string());
    Preferences::SetInt("corva_gfx", int(Numbers(arguments[3])[0]));
    AddStartHooks();
    Scenes::SetTable(GameScenes());
    if (number && !save.empty()) SaveFleet(std::stoi(save));
    if (!Scenes::LoadNow("Play")) return 1;
    Pass(1);
    auto& sim = *CorvaSim::I;
    auto& camera = *FindAll<CorvaCamera>().front();
    camera.SetPose(
        camera.home.focus, camera.home.dist, camera.home.yaw);  // ends the opening flight
    sim.S.speed = 0;
    CorvaRain::SetForce(rain > 0);

    int taken = 0;
    for (float hour : Numbers(arguments[4])) {
        sim.S.minute += std::fmod(hour * 60 - sim.S.MinuteOfDay() + 1440, 1440.0);
        Pass(rain > 0 ? 30 : 1);
        for (const std::string& view : Words(arguments[6])) {
            Show(camera, view);
            Pass(view.find(',') == std::string::npos ? 4 : 0.1f);
            Graphics::Draw({});
            char name[64];
            std::snprintf(name, sizeof name, "%02d-%g-%s.png", ++taken, hour, view.c_str());
            SavePicture(out + name);
        }
    }
    World::Clear();
    Graphics::Close();
    std::filesystem::remove_all(data);
}
