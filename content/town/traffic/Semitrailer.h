#pragma once

#include "content/traffic/TownCar.h"

// What a lorry pulls: a container on a frame with two axles. Its origin lies on the ground below
// the pin about which it turns.
namespace semitrailer {

constexpr float Front = 1.4f, Back = -4.7f, Top = 3.65f, HalfWidth = 1.2f;
constexpr float Axles[] = {-2.75f, -3.95f}, Track = 0.98f, WheelRadius = 0.5f;

MeshData Body(uint32_t paint, Detail detail);
MeshData TailLamps(bool brake);  // that shine, before the dark ones of the body
MeshData SignalLamp(int side);

}  // namespace semitrailer
