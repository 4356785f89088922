#include "content/buses/BusBody.h"

#include "content/buses/BusCabin.h"
#include "content/buses/BusParts.h"
#include "content/buses/BusWheels.h"
#include "content/shapes/Shade.h"

namespace {

using Detail = BusPanels::Detail;

// One mesh for the whole bus, for when it is small in the picture.
MeshData FromAfar(const BusPanels& panels, Detail detail, std::string name) {
    const BusShape& bus = panels.Bus();
    Shape paint, solid;
    panels.CutWalls(paint, detail);
    panels.CutRoof(paint, detail);
    panels.SetGlass(solid, detail);
    AddBelly(panels, solid);
    if (detail == Detail::Middle) {
        DrawMask(panels, solid);
        AddMirrors(panels, solid);
    }
    AddPlainWheels(solid, bus, detail == Detail::Middle ? 16 : 8);
    return WithParts(std::move(name), {&paint, &solid});
}

}  // namespace

std::vector<MeshData> MakeBus(const BusShape& bus) {
    const BusPanels panels(bus);
    BusParts parts;
    parts.paint.look = {.roughness = 0.42f};
    panels.CutWalls(parts.paint, Detail::Near);
    panels.CutRoof(parts.paint, Detail::Near);
    panels.SetGlass(parts.glass, Detail::Near);
    DrawNose(panels, parts);
    DrawFlanks(panels, parts);
    DrawTail(panels, parts);
    DrawRoof(panels, parts);
    AddMirrors(panels, parts.solid);
    AddDoor(panels, parts);
    BusCabin cabin(panels);

    const std::string id(bus.id);
    std::vector<MeshData> meshes;
    const auto add = [&](const char* part, std::initializer_list<const Shape*> shapes) {
        meshes.push_back(WithParts(id + " " + part, shapes));
    };
    add("Body", {&parts.paint, &parts.solid});
    add("Glass", {&parts.glass});
    add("Pintu_Depan", {&parts.doorPaint, &parts.doorSolid, &parts.doorGlass});
    add("HeadLamp", {&parts.headLamp});
    add("RearLamp", {&parts.rearLamp});
    add("ReverseLamp", {&parts.reverseLamp});
    add("TurnSignalLeft", {&parts.turnSignals[0]});
    add("TurnSignalRight", {&parts.turnSignals[1]});
    add("Wiper", {&parts.wiper});
    add("Part", {&cabin.shell});
    add("Kursi", {&cabin.seats});
    add("Interior_Plafon", {&cabin.ceiling});
    add("Lampu_Interior", {&cabin.lights});
    add("Dashboard", {&cabin.dashboard});

    Shade shade;
    for (const MeshData& mesh : meshes)
        shade.Add(mesh);
    shade.AddGround(8, 12);
    for (MeshData& mesh : meshes)
        shade.Bake(mesh, {});

    for (auto [detail, name] :
        {std::pair{Detail::Middle, " Body_Middle"}, {Detail::Far, " Body_Far"}}) {
        meshes.push_back(FromAfar(panels, detail, id + name));
        shade.Bake(meshes.back(), {});
    }
    return meshes;
}
