#include "content/town_life/FootSignals.h"

#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"
#include "content/town/Plan.h"
#include "content/town/traffic/Signals.h"
#include "driving/town/traffic/TrafficLights.h"
#include "engine/drawing/DetailLevels.h"

namespace {

// On a signal's post, for those on the other side of the street.
MeshData MakeMan(bool walks) {
    constexpr float Up = 2.05f;
    Shape shape;
    const auto at = shape.Move(Shifted({-0.16f, Up, 0}) * Turned(-90, {0, 1, 0}));
    shape.look = {palette::Dark, 0.6f};
    shape.Box({0, 0, 0}, {0.3f, 0.34f, 0.16f}, 0.02f);
    shape.look = {walks ? 0x18C850u : 0xE01408u, 0.4f, 0, 1};
    shape.Box({0, 0.095f, 0.085f}, {0.05f, 0.05f, 0.01f}, 0);
    shape.Box({0, 0.02f, 0.085f}, {0.07f, 0.09f, 0.01f}, 0);
    for (const float side : {-1.0f, 1.0f}) {
        const auto leg = shape.Move(
            Shifted({side * 0.02f, -0.02f, 0.085f}) * Turned(walks ? 24 * side : 0, {0, 0, 1}));
        shape.Box({0, -0.055f, 0}, {0.026f, 0.11f, 0.01f}, 0);
    }
    return std::move(shape.mesh);
}

Object& AddMen(Object& crossing, const char* mesh) {
    constexpr float SeenFrom = 0.005f;  // of the picture's height
    Object& all = crossing.Add(mesh);
    for (const Object* post : crossing.Children()) {
        if (post->name != "Signal") continue;
        Object& lamp = all.Add("Lamp");
        lamp.SetPose(post->Position(), post->Rotation());
        auto& shown = lamp.Add<MeshRenderer>(Mesh::Named(mesh), Material::Shared("solid", "Solid"));
        shown.SetShadows(false, false);
        lamp.Add<DetailLevels>().levels = {{SeenFrom, {shown}}};
    }
    return all;
}

// Cars wait for people only where somebody has wanted to cross for a while. They are there as soon
// as the player comes near, and he would always arrive with them.
class TurnOnDemand : public Component {
public:
    void OnFrame(float dt) override {
        constexpr float Patience = 25;  // seconds
        const auto* people = Get<FootSignal>();
        waited = people->Wanted() && !people->green->Active() ? waited + dt : 0;
        Get<TrafficLightController>()->lights.back().wanted = waited > Patience;
    }

private:
    float waited = 0;
};

// Who is still in the crossing lets people pass before he leaves it.
void HoldThoseWhoLeave(Object& whileGreen, const StreetNet::Junction& junction) {
    constexpr float BeforeZebra = 0.3f;
    for (const StreetNet::Arm& arm : junction.arms) {
        const float width = float(arm.profile.lanes) * arm.profile.laneWidth;
        AddBlocker(whileGreen,
            {arm.end - arm.out * BeforeZebra - arm.right * (width / 2), arm.out, width});
    }
}

}  // namespace

std::vector<Ref<FootSignal>> AddFootSignals() {
    auto junction = Streets().Junctions().begin();  // in the same order as their signals
    std::vector<Ref<FootSignal>> signals;
    for (auto* cars : FindAll<TrafficLightController>(Find::All)) {
        Object& crossing = cars->Owner();
        auto& signal = crossing.Add<FootSignal>();
        signal.green = AddMen(crossing, "Green man");
        while (!junction->signals)
            ++junction;
        HoldThoseWhoLeave(*signal.green, *junction++);
        // It is red again while the last ones are still on the street.
        cars->lights.push_back(
            {AddMen(crossing, "Red man"), AddMen(crossing, "Red man"), signal.green, {}});
        crossing.Add<TurnOnDemand>();
        signals.emplace_back(signal);
    }
    return signals;
}

std::vector<Asset> FootSignalAssets() {
    return {MeshAsset("Green man", [] { return MakeMan(true); }),
        MeshAsset("Red man", [] { return MakeMan(false); })};
}
