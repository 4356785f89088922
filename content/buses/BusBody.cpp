/*
 * Puts a whole bus together from its panels, its drawn parts and its cabin, and hands it out as
 * named meshes. ShapeBus cuts the near version into separate parts, and two simpler single meshes
 * for greater distances. MakeBus takes both, bakes shade into them, and then adds the frames and
 * the glow of the lamps, which therefore get none of that shade.
 */
#include "content/buses/BusBody.h"

#include "content/bodies/LampGlow.h"
#include "content/buses/BusCabin.h"
#include "content/buses/BusParts.h"
#include "content/buses/BusWheels.h"
#include "content/shapes/Shade.h"

#include <algorithm>

namespace {

using Detail = BusPanels::Detail;

// One mesh for the whole bus, for when it is small in the picture.
MeshData FromAfar(const BusPanels& panels, Detail detail, std::string name) {
    const BusShape& bus = panels.Bus();
    Shape paint, solid;
    panels.CutWalls(paint, detail);
    panels.CutRoof(paint, detail);
    panels.FillOpenings(solid, detail);
    AddBelly(panels, solid);
    // In the middle distance mask, mirrors, roof tops and rounder wheels still count; farther off
    // just the roof boxes and coarse wheels are left.
    if (detail == Detail::Middle) {
        DrawMask(panels, solid);
        AddMirrors(panels, solid);
        AddRoofBoxes(panels, paint, 4);
        AddRoofTops(panels, solid, 8);
        AddPlainWheels(solid, bus, WheelsApart, 13);
    } else {
        AddRoofBoxes(panels, paint, 4);
        AddPlainWheels(solid, bus, WheelsApart + 0.14f, 6);  // proud of a skin without arches
    }
    return WithParts(std::move(name), {&paint, &solid});
}

}  // namespace

BusMeshes ShapeBus(const BusShape& bus) {
    const BusPanels panels(bus);
    BusParts parts;
    parts.paint.look = {.roughness = 0.42f};
    panels.CutWalls(parts.paint, Detail::Near);
    panels.CutRoof(parts.paint, Detail::Near);
    panels.SetGlass(parts.glass);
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
        // The names are how nodes find their mesh, so a part renamed here must be renamed there
        // too.
        meshes.push_back(WithParts(id + " " + part, shapes));
    };
    add("Body", {&parts.paint, &parts.solid});
    add("Glass", {&parts.glass});
    add("Pintu_Depan", {&parts.doorPaint, &parts.doorSolid, &parts.doorGlass});
    add("Pintu_Tangga", {&parts.doorStep});
    add("HeadLamp", {&parts.headLamp});
    add("RearLamp", {&parts.rearLamp});
    add("ReverseLamp", {&parts.reverseLamp});
    add("TurnSignalLeft", {&parts.turnSignals[0]});
    add("TurnSignalRight", {&parts.turnSignals[1]});
    add("Wiper_L", {&parts.wipers[0]});
    add("Wiper_R", {&parts.wipers[1]});
    if (bus.seatsInShell) {
        // The coachbuilder's preview takes the empty shell and fits seats of its own.
        meshes.push_back(WithParts("Corva/Interior/" + id + "_Part_TanpaKursi", {&cabin.shell}));
        // This changes the shell itself, so the empty one has to be stored before it. "Part" then
        // holds the seats, and no "Kursi" is made.
        cabin.shell.mesh.Append(cabin.seats.mesh);
        add("Part", {&cabin.shell});
    } else {
        add("Part", {&cabin.shell});
        add("Kursi", {&cabin.seats});
    }
    add("Interior_Plafon", {&cabin.ceiling});
    add("Lampu_Interior", {&cabin.lights});
    add("Dashboard", {&cabin.dashboard});
    add("Kursi_Kru", {&cabin.crewSeats});

    return {std::move(meshes), {FromAfar(panels, Detail::Middle, id + " Body_Middle"),
                                   FromAfar(panels, Detail::Far, id + " Body_Far")}};
}

std::vector<MeshData> MakeBus(const BusShape& bus) {
    auto [meshes, afar] = ShapeBus(bus);
    // The whole group goes into the shade before any of it is baked, so that its parts darken each
    // other. Near and afar are baked apart and under different names: they fill the same space and
    // would otherwise shade one another.
    const auto bake = [](const std::string& name, std::vector<MeshData>& group) {
        Shade shade;
        for (const MeshData& mesh : group)
            shade.Add(mesh);
        shade.AddGround(8, 12);
        shade.BakeOnce(name, group, {.rays = 32});
    };
    bake(std::string(bus.id), meshes);
    bake(std::string(bus.id) + "_afar", afar);
    // Appended after both bakes, Middle before Far.
    std::ranges::move(afar, std::back_inserter(meshes));
    meshes.push_back(BusFrames(bus));
    meshes.push_back(LampGlow(std::string(bus.id) + " TC_FakeLamps", bus.Front(), bus.Back()));
    return meshes;
}
