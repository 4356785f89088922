#include "content/bodies/Scooter.h"
#include "content/depot/Pieces.h"
#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"
#include "content/traffic/TownCar.h"
#include "engine/base/Random.h"
#include "engine/drawing/Quality.h"

MeshData MakeParked() {
    constexpr uint32_t Paints[] = {
        palette::Cream, palette::Red, palette::Steel, palette::Teal, 0xB9BDC0, palette::Navy};
    const bool near = !Quality::Now().plain;
    SeededRandom random(4);
    Shape shape;
    const auto placed = [](float x, float z, float heading) {
        return Shifted({x, 0, z}) * Turned(heading, {0, 1, 0});
    };
    const auto putCar = [&](float x, float z, float heading, int which) {
        constexpr CarKind Kinds[] = {CarKind::Hatchback, CarKind::Family, CarKind::Saloon};
        shape.mesh.Append(TownCarBody(CarOf(Kinds[which % 3]), {Paints[which]},
                              near ? Detail::Parked : Detail::Far),
            placed(x, z, heading));
    };
    // All but two or three of their places are taken.
    for (int i = 0; i < 5; ++i) {
        const float x = -12.5f + i * 3;
        if (i != 3) putCar(x, -48.9f, random.Float(-2, 2), i);
        if (i % 2) putCar(x, -41.1f, 180 + random.Float(-2, 2), (i + 4) % 6);
    }
    for (int i = 0; i < 11; ++i) {
        if (i == 7) continue;
        const auto at = shape.Move(placed(-56.8f + i * 0.85f, -20.9f, random.Float(-6, 6)));
        AddParkedScooter(shape, Paints[random.Int(0, 5)], near);
    }
    return std::move(shape.mesh);
}
