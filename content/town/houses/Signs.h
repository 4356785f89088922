#pragma once

#include "content/town/houses/Block.h"
#include "content/town/houses/Wares.h"
#include "engine/scenes/Scenes.h"

#include <string_view>

// Painted boards: of shops, of stalls, of places with cargo, of the way to them, and posters. All
// are parts of one picture, so a street full of them is one draw.
enum class SignKind { Shop, Food, Place, Guide, Poster };
int SignsOf(SignKind kind);

// The words fill a board that is four times as wide as high, a poster one of twice its height.
// Around the origin, seen by who looks against z.
void AddSign(Block& block, SignKind kind, uint32_t which, float width);
Trade TradeOf(SignKind kind, uint32_t which);                     // what such a board promises
void AddSign(Block& block, std::string_view words, float width);  // such as "Pasar Melati"
// The same in a frame, at that place.
void AddBoard(
    Block& block, std::string_view words, float3 place, float width, uint32_t frameColour);

constexpr char SignsMaterial[] = "Town signs";
Asset SignsAsset();                     // paints them
void LightSigns(float lamp);            // 0 by day
void LightSignsByNight(Object& scene);  // from dusk till dawn
