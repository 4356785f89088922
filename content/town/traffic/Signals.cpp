#include "content/town/traffic/Signals.h"

#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scenes/Scenes.h"
#include "places/Layers.h"

namespace {

constexpr float LampsUp = 3.0f, LampsApart = 0.32f, FromKerb = 0.7f;

struct Lamp {
    const char* name;
    uint32_t lit, dark;
    float up;
};
constexpr Lamp Lamps[] = {{"Red light", 0xE01408, 0x3A1416, LampsApart},
    {"Yellow light", 0xF0A010, 0x3A2C10, 0}, {"Green light", 0x18C850, 0x15301F, -LampsApart}};

void AddLens(Shape& shape, const Lamp& lamp, bool lit) {
    shape.look = {lit ? lamp.lit : lamp.dark, 0.4f, 0, lit ? 1.0f : 0.0f};
    const auto at = shape.Move(
        Shifted({0, LampsUp + lamp.up, lit ? 0.14f : 0.125f}) * Turned(90, {1, 0, 0}));
    shape.Lathe({{0.12f, 0}, {0.1f, 0.025f}, {0.001f, 0.03f}}, 10);
}

MeshData MakeSignal() {
    Shape shape;
    shape.look = {palette::Steel, 0.5f};
    shape.Lathe({{0.09f, 0}, {0.07f, 2.4f}, {0.07f, LampsUp - 0.5f}, {0.001f, LampsUp - 0.5f}}, 8);
    shape.look = {palette::Dark, 0.6f};
    shape.Box({0, LampsUp, 0}, {0.38f, 1.06f, 0.24f}, 0.04f);
    for (const Lamp& lamp : Lamps) {
        AddLens(shape, lamp, false);
        shape.look = {palette::Dark, 0.6f};
        shape.Box({0, LampsUp + lamp.up + 0.13f, 0.2f}, {0.26f, 0.02f, 0.18f}, 0);
    }
    return std::move(shape.mesh);
}

}  // namespace

std::vector<Asset> SignalAssets() {
    std::vector<Asset> assets{MeshAsset("Signal", MakeSignal)};
    for (const Lamp& lamp : Lamps) {
        assets.push_back(MeshAsset(lamp.name, [&lamp] {
            Shape shape;
            AddLens(shape, lamp, true);
            return std::move(shape.mesh);
        }));
    }
    return assets;
}

// On the player's layer, cars see it and yet appear near it; as a trigger it stops nobody else.
BoxCollider& AddBlocker(Object& parent, const StopLine& line) {
    Object& blocker = parent.Add("Blocker");
    blocker.tag = "TrafficLight";
    blocker.SetLayer(Layers::Player);
    blocker.SetPose(line.middle + float3(0, 1, 0), LookAlong(line.ahead));
    auto& box = blocker.Add<BoxCollider>();
    box.size = {line.width - 0.7f, 1.4f, 0.4f};  // never touches the road
    box.trigger = true;
    return box;
}

namespace {

Object& AddPost(Object& parent, const char* name, const StopLine& line) {
    Object& post = parent.Add(name);
    const quat towards = LookAlong(-line.ahead);  // its lamps look at who comes
    post.SetPose(line.middle + towards * float3(line.width / 2 + FromKerb, 0, 0), towards);
    post.Add<MeshRenderer>(Mesh::Named("Signal"), Material::Shared("solid", "Solid"));
    return post;
}

Ref<Object> AddLamp(Object& post, const char* name) {
    Object& lamp = post.Add(name);
    lamp.Add<MeshRenderer>(Mesh::Named(name), Material::Shared("solid", "Solid"))
        .SetShadows(false, false);
    return lamp;
}

}  // namespace

TrafficLightGroup PlaceSignal(Object& parent, const StopLine& line) {
    Object& post = AddPost(parent, "Signal", line);
    return {AddLamp(post, "Red light"), AddLamp(post, "Yellow light"), AddLamp(post, "Green light"),
        AddBlocker(parent, line)};
}

Perempatan::Lamps PlaceSimpleSignal(Object& parent, const StopLine& line) {
    Object& post = AddPost(parent, "Small signal", line);
    const Perempatan::Lamps lamps{AddLamp(post, "Red light"), AddLamp(post, "Green light")};
    AddBlocker(*lamps.merah, line);
    return lamps;
}
