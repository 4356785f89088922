#pragma once

// The layers of the game's objects. Cameras choose by them what they see, and questions to the
// physics whom they are about:
//
//   Physics::Ray(place, {0, -1, 0}, 6, {.layers = MaskOf(Layers::Default, Layers::Road)});
namespace Layers {

enum : int {
    Default = 0,
    WithoutRays = 2,  // passed over unless somebody asks for it
    Terrain = 8,
    Road,
    Building,
    PhotoStage,  // only the camera of a stage looks there
    Traffic,
    VehicleBody,
    Player,
    WashMachine,  // stands between a car and whoever photographs it
};

}  // namespace Layers
