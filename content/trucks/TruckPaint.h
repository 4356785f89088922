#pragma once

#include "engine/base/Math.h"
#include "engine/pictures/Picture.h"

#include <string>
#include <vector>

// One picture dresses every truck, as another one does with buses: its lower half is the left side
// as seen from outside, its upper half the right one. From the middle of the nose round to the back
// of the cab, then the side of the bed. At the end of the lower half is the tail, whole, and at the
// end of the upper one a strip across the windscreen, and plain paint for all the rest.
namespace painted {

constexpr float CabEnds = 0.30f, BedEnds = 0.80f;  // shares of the width
constexpr float BannerHigh = 0.60f;                // from the middle up to there

float2 Cab(float along, float up);  // both as BodySkin counts them
float2 BedSide(int side, float fromFront, float up);
float2 Tail(float fromLeft, float up);  // as seen from behind
float2 Banner(float fromLeft, float up);
float2 Plain();

}  // namespace painted

const std::vector<std::string>& TruckLiveries();  // new ones come at the end: saves count them
PictureData PaintTruck(std::string_view livery, int width = 2048);
