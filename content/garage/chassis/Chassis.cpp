#include "content/garage/chassis/Chassis.h"

#include "content/buses/BusWheels.h"
#include "content/garage/chassis/ChassisParts.h"
#include "content/shapes/Shade.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/MeshRenderer.h"

namespace {

MeshData MakeChassis(const ChassisShape& chassis) {
    Shape shape;
    AddFrame(shape, chassis);
    AddDriveline(shape, chassis);
    AddRunningGear(shape, chassis);
    AddFittings(shape, chassis);
    AddCockpit(shape, chassis);

    Shade shade;
    shade.Add(shape.mesh);
    shade.AddGround(4, 9);
    shade.BakeOnce(
        std::string(chassis.id), {&shape.mesh, 1}, {.reach = 0.7f, .rays = 12, .least = 0.22f});
    return std::move(shape.mesh);
}

std::string MeshOf(const ChassisShape& chassis) {
    return "Corva/Sasis/" + std::string(chassis.id);
}

void PlaceChassis(Object& root) {
    const ChassisShape& chassis = *ChassisShapeOf(root.name);
    const Ref<Material> solid = Material::Shared("solid", "Solid"),
                        rims = Material::Shared("solid", "Rims");
    const auto show = [&](std::string name, std::string_view mesh, float3 place) -> Object& {
        Object& part = root.Add(std::move(name));
        part.Add<MeshRenderer>(Mesh::Named(mesh), std::vector{solid, rims});
        part.SetLocalPosition(place);
        return part;
    };
    show("Chassis", MeshOf(chassis), {});
    show("Steer", "Steer", SteerPlace(chassis)).SetLocalRotation(Euler(55, 0));

    const auto addWheels = [&](float axle, const char* left, const char* leftMesh,
                               const char* right, const char* rightMesh) {
        show(left, leftMesh, {-WheelsApart / 2, HubHeight, axle});
        show(right, rightMesh, {WheelsApart / 2, HubHeight, axle});
    };
    addWheels(chassis.frontAxle, "WheelFL", "Wheel front left", "WheelFR", "Wheel front right");
    addWheels(chassis.drivenAxle, "WheelRL", "Wheel rear left", "WheelRR", "Wheel rear right");
    if (chassis.tagAxle != 0)
        addWheels(chassis.tagAxle, "WheelRL", "Wheel front left", "WheelRR", "Wheel front right");
}

}  // namespace

void AddChassisTemplates() {
    for (const ChassisShape& chassis : ChassisShapes())
        AddTemplate(MeshOf(chassis), PlaceChassis);
}

std::vector<Asset> ChassisAssets() {
    std::vector<Asset> assets;
    for (const ChassisShape& chassis : ChassisShapes())
        assets.push_back(MeshAsset(MeshOf(chassis), [&chassis] { return MakeChassis(chassis); }));
    return assets;
}
