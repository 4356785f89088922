#include "content/buses/Buses.h"

#include "content/buses/BusBody.h"
#include "content/buses/BusWheels.h"
#include "content/liveries/Liveries.h"
#include "engine/drawing/MeshRenderer.h"

#include <utility>

namespace {

constexpr float WheelsApart = 2.12f;

Ref<Material> Shared(std::string_view shader, std::string_view name) {
    const Ref<Material> known = Material::Named(name);
    return known ? known : Material::Make(shader, {.name = std::string(name)});
}

class BusPlacer {
public:
    BusPlacer(Object& root, const BusShape& bus)
        : bus(bus), model(root.Add(std::string(bus.id))), solid(Shared("solid", "Solid")),
          glass(Shared("glass", "Glass")), paint(Shared("paint", bus.paint)) {
        if (!paint->GetTexture("_BaseMap")) paint->Set("_BaseMap", Texture::Named(bus.livery));

        Show("Body", {paint, solid});
        Show("Glass", {glass});
        Show("Pintu_Depan", {paint, solid, glass});
        for (const char* part :
            {"HeadLamp", "RearLamp", "ReverseLamp", "TurnSignalLeft", "TurnSignalRight", "Wiper",
                "Part", "Kursi", "Interior_Plafon", "Lampu_Interior", "Dashboard"}) {
            Show(part, {solid});
        }
        AddWheel("Wheel_FL", -1, bus.frontAxle, "Wheel front left");
        AddWheel("Wheel_FR", 1, bus.frontAxle, "Wheel front right");
        for (float axle : bus.rearAxles) {
            AddWheel("Wheel_RL", -1, axle, "Wheel rear left");
            AddWheel("Wheel_RR", 1, axle, "Wheel rear right");
        }
    }

private:
    void Show(std::string part, std::vector<Ref<Material>> materials) {
        const Ref<Mesh> mesh = Mesh::Named(std::string(bus.id) + " " + part);
        model.Add(std::move(part)).Add<MeshRenderer>(mesh, std::move(materials));
    }
    void AddWheel(std::string name, int side, float axle, std::string_view mesh) {
        Object& wheel = model.Add(std::move(name));
        wheel.SetLocalPosition({side * WheelsApart / 2, WheelRadius, axle});
        wheel.Add<MeshRenderer>(Mesh::Named(mesh), std::vector{solid, Shared("solid", "Rims")});
    }

    const BusShape& bus;
    Object& model;
    Ref<Material> solid, glass, paint;
};

// Templates are plain functions, so each model needs one of its own.
template <size_t Index> void PlaceBus(Object& root) {
    BusPlacer(root, BusShapes()[Index]);
}

}  // namespace

void AddBusTemplates() {
    [&]<size_t... Index>(std::index_sequence<Index...>) {
        (AddTemplate("Corva/Buses/" + std::string(BusShapes()[Index].id), PlaceBus<Index>), ...);
    }
    (std::make_index_sequence<10>());
}

std::vector<Asset> BusAssets(std::string_view model) {
    const BusShape* bus = BusShapeOf(model);
    if (!bus) return {};

    const auto put = [](std::vector<MeshData> meshes) -> std::function<void()> {
        return [meshes = std::move(meshes)]() mutable {
            for (MeshData& mesh : meshes) {
                if (!Mesh::Named(mesh.name)) Mesh::Make(std::move(mesh));
            }
        };
    };
    const std::string livery(bus->livery);
    return {
        {"Bus " + std::string(model), [bus, put] { return put(MakeBus(*bus)); }},
        {"Bus wheels",
            [put] {
                return put({FrontWheel(-1), FrontWheel(1), RearWheels(-1), RearWheels(1)});
            }},
        TextureAsset(
            livery, [livery] { return DrawLivery(livery); }, {.name = livery, .mipmaps = true}),
    };
}
