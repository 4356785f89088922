#include "content/trains/CabDesk.h"

#include "content/shapes/Figures.h"
#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"

namespace {

constexpr float DeskLeans = -32;
constexpr float DialZ = 0.15f, FirstDial = -0.42f, DialsApart = 0.2f;

Ref<Object> AddPart(
    Object& parent, const char* mesh, float3 place, std::vector<Ref<MeshRenderer>>& parts) {
    Object& part = parent.Add(mesh);
    part.SetLocalPosition(place);
    parts.push_back(part.Add<MeshRenderer>(Mesh::Named(mesh), Material::Shared("solid", "Solid")));
    return part;
}

}  // namespace

void CabDesk::OnFrame(float dt) {
    constexpr float MostKmh = 120, Lever = 34, Dial = 130, Soft = 5;  // degrees; in a second
    if (!train) return;
    throttle->SetLocalRotation(Euler(Lever * (2 * train->throttle - 1), 0));
    brake->SetLocalRotation(Euler(Lever * (1 - 2 * train->brake), 0));
    const std::array<float, 4> values{train->currentSpeed * 3.6f / MostKmh, train->throttle,
        1 - 0.7f * train->brake, 0.3f + 0.5f * train->throttle};
    for (size_t i = 0; i < needles.size(); ++i) {
        if (!needles[i]) continue;
        shown[i] = Blend(shown[i], Clamp01(values[i]), Soft * dt);
        needles[i]->SetLocalRotation(Euler(0, Dial * (2 * shown[i] - 1)));
    }
}

MeshData MakeCabNeedle() {
    Shape shape;
    shape.look = {palette::Red, 0.6f};
    shape.Box({0, 0, 0.025f}, {0.008f, 0.006f, 0.075f}, 0);
    return std::move(shape.mesh);
}

MeshData MakeCabLever() {
    Shape shape;
    shape.look = {palette::Chrome, 0.3f, 0.8f};
    shape.Box({0, 0.08f, 0}, {0.022f, 0.16f, 0.022f}, 0.005f);
    shape.look = {palette::Dark, 0.35f};
    shape.Ball({0, 0.18f, 0}, float3(0.034f), 10);
    return std::move(shape.mesh);
}

Ref<Object> AddCabLever(Object& parent, float3 place, std::vector<Ref<MeshRenderer>>& parts) {
    return AddPart(parent, "Cab lever", place, parts);
}

void AddCabDial(Shape& shape, int step) {
    shape.look = {palette::Chrome, 0.3f, 0.8f};
    shape.Lathe({{0.085f, 0}, {0.085f, 0.02f}, {0.072f, 0.02f}}, 16);
    shape.look = {palette::Cream, 0.6f, 0, 0.05f};
    shape.Lathe({{0.075f, 0.012f}, {0.001f, 0.012f}}, 16);
    shape.look = {palette::Dark, 0.6f};
    for (int mark = 0; mark <= 6; ++mark) {
        const float degrees = -130 + 260.0f / 6 * float(mark), turn = glm::radians(degrees);
        {
            const auto turned = shape.Move(Turned(degrees, {0, 1, 0}));
            shape.Box({0, 0.013f, 0.065f}, {0.005f, 0.002f, 0.011f}, 0);
        }
        const auto raised = shape.Move(Shifted({0, 0.008f, 0}));
        WriteFigures(shape, std::to_string(mark * step),
            float2(std::sin(turn), std::cos(turn)) * 0.046f, 0.0155f);
    }
}

Ref<Object> AddCabNeedle(Object& parent, float3 dial, std::vector<Ref<MeshRenderer>>& parts) {
    return AddPart(parent, "Cab needle", dial + float3(0, 0.018f, 0), parts);
}

void AddDesk(Shape& shape, float3 place) {
    shape.look = {0x66736C, 0.7f};
    shape.Box(place - float3(0, 0.44f, 0), {1.3f, 0.72f, 0.42f}, 0.04f);
    const auto top = shape.Move(Shifted(place) * Turned(DeskLeans, {1, 0, 0}));
    shape.look = {0x8C8474, 0.7f, 0, 0.03f};
    shape.Box({0, 0.03f, 0}, {1.3f, 0.07f, 0.5f}, 0.02f);
    shape.look = {0xA8683A, 0.4f, 0, 0.03f};
    shape.Box({0, 0.03f, -0.245f}, {1.31f, 0.075f, 0.03f}, 0.01f);
    for (int i = 0; i < 4; ++i) {
        const auto at = shape.Move(Shifted({FirstDial + DialsApart * float(i), 0.066f, DialZ}));
        AddCabDial(shape, i == 0 ? 20 : 1);
    }
    constexpr uint32_t Lamps[] = {0x3FBF5A, 0xE0A83A, 0xC8141C};
    for (int i = 0; i < 6; ++i) {
        shape.look = {Lamps[i % 3], 0.4f, 0, i % 3 ? 0.05f : 0.5f};
        shape.Box({0.36f + 0.07f * float(i % 3), 0.07f, 0.19f - 0.08f * float(i / 3)},
            {0.035f, 0.02f, 0.035f}, 0.008f);
    }
}

void AddDriversSeat(Shape& shape, float3 floor) {
    const auto at = shape.Move(Shifted(floor));
    shape.look = {palette::Steel, 0.5f};
    shape.Box({0, 0.25f, 0}, {0.12f, 0.5f, 0.12f}, 0.02f);
    shape.look = {0x4A2F28, 0.75f};
    shape.Box({0, 0.55f, 0}, {0.5f, 0.13f, 0.48f}, 0.05f);
    shape.Box({0, 0.92f, -0.24f}, {0.48f, 0.62f, 0.11f}, 0.05f);
}

void AddCabFrame(Shape& shape, float2 size) {
    constexpr float Wide = 0.035f, Thick = 0.03f;
    shape.look = {0x2A2C2D, 0.75f, 0, 0.02f};
    for (const float side : {-1.0f, 1.0f}) {
        shape.Box({side * size.x / 2, 0, 0}, {Wide, size.y + Wide, Thick}, 0.008f);
        shape.Box({0, side * size.y / 2, 0}, {size.x, Wide, Thick}, 0.008f);
    }
}

void AddCabFan(Shape& shape, float3 top) {
    constexpr float Radius = 0.12f;
    const auto at = shape.Move(Shifted(top));
    shape.look = {0x3B5E58, 0.45f, 0, 0.02f};
    shape.Pipe({{0, 0, 0}, {0, -0.08f, 0}, {0, -0.16f, -0.02f}}, 0.012f, 6);
    const auto head = shape.Move(Shifted({0, -0.18f, -0.04f}) * Turned(-78, {1, 0, 0}));
    shape.Lathe({{0.001f, -0.06f}, {0.045f, -0.05f}, {0.045f, 0.01f}, {0.02f, 0.02f}}, 10);
    shape.look = {palette::Cream, 0.5f, 0, 0.03f};
    for (int i = 0; i < 3; ++i) {
        const auto blade = shape.Move(Turned(120 * float(i) + 20, {0, 1, 0}));
        const auto twisted = shape.Move(Shifted({0, 0.03f, 0.05f}) * Turned(25, {0, 0, 1}));
        shape.Box({0, 0, 0}, {0.05f, 0.005f, 0.07f}, 0);
    }
    shape.look = {palette::Chrome, 0.3f, 0.8f};
    for (const auto& [radius, height] : {std::pair(Radius, 0.02f), std::pair(0.06f, 0.058f)}) {
        std::vector<float3> ring;
        for (const float share : Steps(16))
            ring.push_back(
                {radius * std::sin(2 * Pi * share), height, radius * std::cos(2 * Pi * share)});
        shape.Pipe(ring, 0.004f, 4);
    }
    for (int i = 0; i < 8; ++i) {
        const auto wire = shape.Move(Turned(45 * float(i), {0, 1, 0}));
        shape.Pipe({{0, 0.062f, 0.01f}, {0, 0.058f, 0.06f}, {0, 0.02f, Radius}}, 0.003f, 4);
    }
}

void AddSunVisor(Shape& shape, float3 hinge) {
    const auto at = shape.Move(Shifted(hinge) * Turned(62, {1, 0, 0}));
    shape.look = {0x5C4A38, 0.7f, 0, 0.02f};
    shape.Box({0, -0.08f, 0}, {0.62f, 0.15f, 0.022f}, 0.01f);
    shape.look = {palette::Chrome, 0.3f, 0.8f};
    shape.Pipe({{-0.33f, 0, 0}, {0.33f, 0, 0}}, 0.008f, 5);
}

std::vector<Ref<MeshRenderer>> AddCabDesk(Object& model, float3 place) {
    Object& top = model.Add("Desk");
    top.SetLocalPosition(place);
    top.SetLocalRotation(Euler(DeskLeans, 0));
    std::vector<Ref<MeshRenderer>> parts;
    auto& desk = top.Add<CabDesk>();
    for (size_t i = 0; i < desk.needles.size(); ++i)
        desk.needles[i] = AddCabNeedle(
            top, {FirstDial + DialsApart * float(i), 0.066f, DialZ}, parts);
    desk.brake = AddCabLever(top, {-0.56f, 0.06f, 0.02f}, parts);
    desk.throttle = AddCabLever(top, {0.56f, 0.06f, -0.08f}, parts);
    return parts;
}
