#include "content/delivery/Marker.h"

#include "content/shapes/Shape.h"
#include "engine/base/Clock.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/MeshRenderer.h"

namespace {

constexpr const char *PinMesh = "Marker pin", *RingMesh = "Marker ring";

// It turns and rises and sinks a little, so that one sees it from afar. Who is there doesn't need
// it.
class Beckons : public Component {
public:
    void OnFrame(float) override {
        constexpr float Up = 6.5f, Swing = 0.35f, PerSecond = 2, Turn = 50;
        constexpr float Gone = 22, Whole = 32;  // metres from the eye
        const auto time = float(Clock::Time());
        Owner().SetLocalPosition({0, Up + Swing * std::sin(time * PerSecond), 0});
        Owner().SetLocalRotation(Euler(0, std::fmod(time * Turn, 360.0f)));
        if (const Camera* eye = Camera::Main())
            Owner().SetLocalScale(float3(SmoothStep(Gone, Whole,
                glm::distance(eye->Owner().Position(), Owner().Parent()->Position()))));
    }
};

MeshData MakePin() {
    Shape pin(PinMesh);
    pin.look = {0xF5B42F, 0.4f, 0, 0.55f};
    pin.Lathe({{0.001f, -1.7f}, {0.62f, -0.35f}, {0.95f, 0.35f}, {0.9f, 0.85f}, {0.5f, 1.25f},
                  {0.001f, 1.35f}},
        14);
    pin.look = {0xFFFFFF, 0.4f, 0, 0.6f};
    for (const float side : {-1.0f, 1.0f})
        pin.Ball({0, 0.42f, side * 0.78f}, {0.42f, 0.42f, 0.24f}, 12);
    return std::move(pin.mesh);
}

MeshData MakeRing() {
    constexpr int Corners = 40;
    constexpr float Inner = 4.6f, Outer = 5.2f, Up = 0.12f;
    Shape ring(RingMesh);
    ring.look = {0xF5B42F, 0.5f, 0, 0.5f};
    ring.Patch(Steps(Corners), {0, 1}, [&](float u, float v) {
        const float angle = 2 * Pi * u, radius = Blend(Inner, Outer, v);
        return Spot{{radius * std::sin(angle), Up, radius * std::cos(angle)}};
    });
    return std::move(ring.mesh);
}

void PlaceMarker(Object& root) {
    const Ref<Material> solid = Material::Shared("solid", "Solid");
    root.Add("Ring").Add<MeshRenderer>(Mesh::Named(RingMesh), solid).SetShadows(false, false);
    Object& pin = root.Add("Pin");
    pin.Add<MeshRenderer>(Mesh::Named(PinMesh), solid).SetShadows(false, false);
    pin.Add<Beckons>();
}

}  // namespace

void AddMarkerTemplate() {
    if (!HasTemplate(MarkerTemplate)) AddTemplate(MarkerTemplate, PlaceMarker);
}

Asset MarkerAsset() {
    return MeshesAsset("Marker", [] { return std::vector{MakePin(), MakeRing()}; });
}
