// The depot in the views of its camera, without the overlay. A company grown elsewhere, or none:
//   yard_views FOLDER/ SAVE TIER "HOUR HOUR" RAIN "VIEW VIEW"
//   yard_views /tmp/yard- ~/.local/share/Kelvane 2 "10 21.5" 0 "0 2 6"
#include "app/start/StartHooks.h"
#include "bus_company/depot/CorvaCamera.h"
#include "bus_company/sim/CorvaSim.h"
#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Preferences.h"
#include "engine/device/Device.h"
#include "engine/drawing/Graphics.h"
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

void Pass(float seconds) {
    for (; seconds > 0; seconds -= 1 / 30.0f)
        World::Step(1 / 30.0f);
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
    if (!save.empty()) std::filesystem::copy(save, data, std::filesystem::copy_options::recursive);
    Files::SetDataFolder(data.string());
    Preferences::SetInt("corva_gfx", int(Numbers(arguments[3])[0]));
    AddStartHooks();
    Scenes::SetTable(GameScenes());
    if (!Scenes::LoadNow("Play")) return 1;
    Pass(1);
    auto& sim = *CorvaSim::I;
    auto& camera = *FindAll<CorvaCamera>().front();
    camera.SetPose(
        camera.home.focus, camera.home.dist, camera.home.yaw);  // ends the opening flight
    sim.S.speed = 0;
    CorvaRain::SetForce(rain > 0);

    for (float hour : Numbers(arguments[4])) {
        sim.S.minute += std::fmod(hour * 60 - sim.S.MinuteOfDay() + 1440, 1440.0);
        Pass(rain > 0 ? 30 : 1);
        for (float view : Numbers(arguments[6])) {
            camera.SetView(int(view));
            Pass(4);
            Graphics::Draw({});
            const std::vector<uint8_t> png = WritePng(Graphics::Picture());
            char name[64];
            std::snprintf(name, sizeof name, "%g-%g.png", hour, view);
            std::string error;
            Files::Write(
                out + name, {reinterpret_cast<const char*>(png.data()), png.size()}, &error);
        }
    }
    World::Clear();
    Graphics::Close();
    std::filesystem::remove_all(data);
}
