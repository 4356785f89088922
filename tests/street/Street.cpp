// The street that shows all of the town's houses.
//   street_views FOLDER/ TIER "day night" "VIEW VIEW"
//   street_views /tmp/street- 2 "day night" "-90,2.4,-1.8,90 0,60,-80,0,35"
// A view is x, y, z, yaw and pitch of the eye.
#include "content/trials/street/Street.h"

#include "app/graphics/CorvaGraphics.h"
#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/RunFolder.h"
#include "engine/device/Device.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/Quality.h"
#include "engine/drawing/SavePicture.h"
#include "engine/objects/World.h"
#include "engine/window/Run.h"
#include "places/light/CarWashLighting.h"

#include <cstdio>
#include <cstdlib>
#include <iterator>
#include <sstream>

namespace {

std::vector<std::string> Words(const char* text) {
    std::istringstream words(text);
    return {std::istream_iterator<std::string>(words), {}};
}

void Stand(Camera& camera, std::string numbers) {
    std::ranges::replace(numbers, ',', ' ');
    std::istringstream words(numbers);
    std::vector<float> at{std::istream_iterator<float>(words), {}};
    at.resize(5);
    camera.Owner().SetPose({at[0], at[1], at[2]}, Euler(at[4], at[3]));
    // Shadows are sharp where one looks. What has its middle beyond that area has coarse ones.
    constexpr float Ahead = 30;
    constexpr float3 Half{85, 0, 55};
    const float3 middle = camera.Owner().Position() + camera.Owner().Forward() * Ahead;
    FindOne<CarWashLighting>()->sun->area = {
        float3(middle.x, 0, middle.z) - Half, float3(middle.x, 16, middle.z) + Half};
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 5) return 2;
    const std::string out = arguments[1];
    const int tier = std::atoi(arguments[2]);

    PrepareDriver();
    const int2 size{1280, 720};
    Device::Now().screen = size;
    if (!Graphics::Open({.width = size.x, .height = size.y})) return 1;
    Files::SetDataFolder(RunFolder());
    CorvaGraphics::Current = CorvaGraphics::Tier(tier);
    Quality::SetLevel(tier);
    Scenes::SetTable({{"Street", "Street", BuildStreet, StreetAssets}});
    if (!Scenes::LoadNow("Street")) return 1;

    int taken = 0;
    for (const std::string& hour : Words(arguments[3])) {
        FindOne<CarWashLighting>()->Apply(hour == "night");
        for (const std::string& view : Words(arguments[4])) {
            Stand(*Camera::Main(), view);
            // What has just come is taken for moving, and has coarse shadows.
            for (const int before = Graphics::Drawn(); Graphics::Drawn() < before + 26;) {
                World::Step(1 / 30.0f);
                Graphics::Draw({});
            }
            SavePicture(out + std::to_string(++taken) + ".png");
        }
    }
    World::Clear();
    Graphics::Close();
}
