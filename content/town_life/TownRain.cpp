#include "content/town_life/TownRain.h"

#include "content/town/Ground.h"
#include "content/town/Plan.h"
#include "content/town/Plots.h"
#include "driving/town/streets/Flat.h"
#include "driving/town/traffic/TrafficManager.h"
#include "engine/drawing/Sky.h"
#include "places/weather/CorvaRain.h"

namespace {

// Those one can stand or load under belong to the places of cargo.
const std::vector<Roofs::Roof>& OpenRoofs() {
    return Regions::Once([] {
        std::vector<Roofs::Roof> roofs;
        for (const CargoPlace& place : CargoPlaces()) {
            Block block;
            block.near = false;
            const auto at = block.Move(place.yard);
            std::ranges::find(AllPremises(), place.name, &Premises::name)->add(block, 1);
            for (const Block::Cover& cover : block.covers)
                roofs.push_back({cover.low, cover.high, cover.height});
        }
        return roofs;
    });
}

std::vector<Roofs::Roof> RoofsNear(float3 eye) {
    constexpr float Near = 200;
    std::vector<Roofs::Roof> near;
    std::ranges::copy_if(OpenRoofs(), std::back_inserter(near), [&](const Roofs::Roof& roof) {
        return glm::distance((roof.low + roof.high) / 2.0f, Flat(eye)) < Near;
    });
    return near;
}

}  // namespace

void AddTownRain(Scene& scene, Object& truck) {
    constexpr float OnThePass = 0.8f;
    auto& rain = scene.Add("Rain").Add<CorvaRain>();
    if (TrafficManager::Instance) rain.vehicles = TrafficManager::Instance->Owner();
    rain.ownVehicle = truck;
    rain.heightOf = [](float3 place) { return GroundHeight(Flat(place)); };
    rain.roofsNear = RoofsNear;
    if (Regions::Now == Region::Mountains) rain.always = OnThePass;
}
