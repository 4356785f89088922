#include "content/trucks/TruckBody.h"

#include "content/shapes/Shade.h"
#include "content/trucks/TruckLettering.h"
#include "content/trucks/TruckPaint.h"
#include "content/trucks/TruckParts.h"
#include "content/trucks/Wheels.h"
#include "engine/drawing/Quality.h"

namespace {

// Across the top of the windscreen, where sayings stand.
void AddBanner(const CabPanels& cab, Shape& banner) {
    constexpr float Reach = 0.78f;
    const float deep = cab.Truck().face == Face::Van ? 0.11f : 0.16f,
                high = cab.Truck().panes.front().high(0) - 0.05f;
    banner.Patch(Steps(20), Steps(1), [&](float u, float v) {
        Spot spot = cab.On(std::lerp(-Reach, Reach, u), high - deep * (1 - v), 0.02f);
        spot.uv = painted::Banner(1 - u, v);  // read by who stands before the truck
        return spot;
    });
}

std::vector<MeshData> NearParts(const std::string& name, TruckParts& parts) {
    std::vector<MeshData> meshes{WithParts(name + "Body", {&parts.paint, &parts.solid})};
    const auto add = [&](Shape& shape, const char* part) {
        if (shape.mesh.positions.empty()) return;
        shape.mesh.name = name + part;
        meshes.push_back(std::move(shape.mesh));
    };
    for (const auto& [part, paint, solid] : {std::tuple("Tub", &parts.tub, &parts.tubSolid),
             std::tuple("Gate", &parts.gate, &parts.gateSolid)}) {
        if (!paint->mesh.positions.empty())
            meshes.push_back(WithParts(name + part, {paint, solid}));
    }
    add(parts.trim, "Part");
    add(parts.cover, "Cover");
    add(parts.cabin, "Dashboard");
    add(parts.headLamp, "HeadLamp");
    add(parts.rearLamp, "RearLamp");
    add(parts.reverseLamp, "ReverseLamp");
    add(parts.turnSignals[0], "TurnSignalLeft");
    add(parts.turnSignals[1], "TurnSignalRight");
    add(parts.wipers[0], "Wiper_L");
    add(parts.wipers[1], "Wiper_R");
    return meshes;
}

// One mesh for all of it, for when it is small in the picture.
MeshData Merged(std::string name, TruckParts& parts) {
    for (const Shape* shape : {&parts.trim, &parts.headLamp, &parts.rearLamp, &parts.reverseLamp,
             &parts.turnSignals[0], &parts.turnSignals[1], &parts.wipers[0], &parts.wipers[1]})
        parts.solid.mesh.Append(shape->mesh);
    return WithParts(std::move(name), {&parts.paint, &parts.solid});
}

constexpr std::pair<Detail, const char*> FromAfar[] = {
    {Detail::Middle, "Body_Middle"}, {Detail::Far, "Body_Far"}};

int Segments(Detail detail) {
    return detail == Detail::Middle ? 14 : 7;
}

std::vector<MeshData> ShapeTruck(const TruckShape& truck) {
    const std::string name = std::string(truck.id) + " ";
    const auto draw = [&](Detail detail, TruckParts& parts) {
        const CabPanels cab(truck, detail);
        cab.Cut(parts.paint);
        if (detail != Detail::Far) {
            DrawFace(cab, parts);
            AddMirrors(cab, parts.trim);
        }
        if (!truck.trailer) {
            AddBed(truck.bed, detail, parts);
            AddPlate(parts.trim, RearPlate(truck));
        }
        AddFrame(truck, detail, parts);
        cab.SetGlass(detail == Detail::Near ? parts.glass : parts.solid);
        if (detail != Detail::Near) return;
        DrawDoors(cab, parts);
        AddBanner(cab, parts.banner);
        AddCabin(cab, parts);
    };
    TruckParts near;
    draw(Detail::Near, near);
    MeshData door = TakeDoor({truck, Detail::Near}, near);
    door.name = name + "Door";
    std::vector<MeshData> meshes = NearParts(name, near);
    meshes.push_back(std::move(door));
    meshes.push_back(WithParts(name + "Glass", {&near.glass, &near.banner}));
    for (const auto& [detail, part] : FromAfar) {
        TruckParts parts;
        draw(detail, parts);
        AddPlainWheels(parts.solid, truck.axles, Segments(detail));
        meshes.push_back(Merged(name + part, parts));
    }
    return meshes;
}

std::vector<MeshData> ShapeTrailer(const TruckShape& truck, const std::string& name) {
    const Semitrailer& trailer = *truck.trailer;
    const auto draw = [&](Detail detail, TruckParts& parts) {
        AddBed(trailer.bed, detail, parts);
        AddTrailerFrame(trailer, detail, parts);
        AddPlate(parts.trim, RearPlate(truck));
    };
    TruckParts near;
    draw(Detail::Near, near);
    std::vector<MeshData> meshes = NearParts(name, near);
    for (const auto& [detail, part] : FromAfar) {
        TruckParts parts;
        draw(detail, parts);
        AddPlainWheels(parts.solid, trailer.axles, Segments(detail));
        meshes.push_back(Merged(name + part, parts));
    }
    return meshes;
}

void BakeShade(const std::string& name, std::vector<MeshData>& meshes, float halfLength) {
    Shade shade;
    for (const MeshData& mesh : meshes) {
        if (!mesh.name.ends_with("Middle") && !mesh.name.ends_with("Far") &&
            !mesh.name.ends_with("Glass"))
            shade.Add(mesh);
    }
    shade.AddGround(3, halfLength + 2);
    shade.BakeOnce("truck_" + name, meshes, {.reach = 1.2f, .rays = 24, .least = 0.25f});
}

}  // namespace

std::vector<MeshData> MakeTruck(const TruckShape& truck) {
    const std::string id(truck.id);
    std::vector<MeshData> meshes = ShapeTruck(truck);
    BakeShade(id, meshes, truck.Front());
    if (!truck.trailer) return meshes;
    std::vector<MeshData> behind = ShapeTrailer(truck, id + " Trailer ");
    BakeShade(id + "_trailer", behind, truck.trailer->bed.front);
    std::ranges::move(behind, std::back_inserter(meshes));
    return meshes;
}

MeshData TruckSteeringWheel() {
    constexpr float Radius = 0.205f, Thick = 0.0135f;
    const bool plain = Quality::Now().plain;
    Shape shape("Truck steer");
    const auto moved = shape.Move(Turned(-90, {1, 0, 0}));  // what lies up now faces the driver
    std::vector<float2> round;
    for (const float share : Steps(plain ? 5 : 10))
        round.push_back(float2(Radius, 0) +
                        Thick * float2(-std::cos(share * 2 * Pi), std::sin(share * 2 * Pi)));
    shape.look = {.colour = 0x5E4A3D, .roughness = 0.5f, .glow = 0.02f};  // leather
    shape.Lathe(round, plain ? 24 : 40);
    shape.look = {.colour = 0xA39C90, .roughness = 0.5f, .metal = 0.2f};
    for (const float spoke : {90.0f, 180.0f, 270.0f}) {
        const auto turned = shape.Move(Turned(spoke, {0, 1, 0}));
        shape.Box({0, -0.008f, 0.125f}, {0.036f, 0.008f, 0.15f}, 0.003f);
    }
    shape.look = {.colour = 0x6B5646, .roughness = 0.7f, .glow = 0.02f};
    shape.Lathe(
        {{0.058f, -0.02f}, {0.064f, 0}, {0.058f, 0.012f}, {0.03f, 0.018f}, {0, 0.019f}}, 20);
    shape.look = {.colour = palette::Gold, .roughness = 0.3f, .metal = 0.4f};
    shape.Lathe({{0.026f, 0.017f}, {0.024f, 0.022f}, {0.020f, 0.020f}}, 20);
    return std::move(shape.mesh);
}

MeshData DialHand() {
    Shape shape("Truck dial hand");
    shape.look = {.colour = 0xFF6A2A, .roughness = 0.5f, .glow = 0.6f};
    shape.Box({0, 0.34f, -0.14f}, {0.09f, 0.84f, 0.03f}, 0);
    shape.look = {.colour = 0x1B1D21, .roughness = 0.5f};
    const auto facing = shape.Move(Turned(-90, {1, 0, 0}));
    shape.Lathe({{0.16f, 0.10f}, {0.13f, 0.19f}, {0, 0.2f}}, 12);
    return std::move(shape.mesh);
}

MeshData TipperRam() {
    Shape shape("Truck ram");
    shape.look = looks::Frame;
    shape.Limb({0, 0, 0}, {0, 0, 0.42f}, 0.09f, 0.09f, 12, 1);
    shape.look = looks::Chrome;
    shape.Limb({0, 0, 0.38f}, {0, 0, 0.72f}, 0.07f, 0.07f, 12, 1);
    shape.Limb({0, 0, 0.68f}, {0, 0, 1}, 0.052f, 0.052f, 12, 1);
    return std::move(shape.mesh);
}
