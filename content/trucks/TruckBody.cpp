#include "content/trucks/TruckBody.h"

#include "content/shapes/Shade.h"
#include "content/trucks/TruckLettering.h"
#include "content/trucks/TruckPaint.h"
#include "content/trucks/TruckParts.h"
#include "content/trucks/Wheels.h"

namespace {

// Across the top of the windscreen, where sayings stand.
void AddBanner(const CabPanels& cab, Shape& banner) {
    constexpr float Reach = 0.78f;
    const float deep = BannerDepth(cab.Truck()), high = BannerTop(cab.Truck());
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
    add(parts.doorGlass, "DoorGlass");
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

MeshData TipperRam() {
    Shape shape("Truck ram");
    shape.look = looks::Frame;
    shape.Limb({0, 0, 0}, {0, 0, 0.42f}, 0.09f, 0.09f, 12, 1);
    shape.look = looks::Chrome;
    shape.Limb({0, 0, 0.38f}, {0, 0, 0.72f}, 0.07f, 0.07f, 12, 1);
    shape.Limb({0, 0, 0.68f}, {0, 0, 1}, 0.052f, 0.052f, 12, 1);
    return std::move(shape.mesh);
}
