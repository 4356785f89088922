/*
 * Picks one texture name at random on start and sets it on the renderer's own material; an empty
 * list only logs an error.
 */
#include "driving/town/traffic/LiveryRandom.h"

#include "engine/base/Log.h"
#include "engine/base/Random.h"

void LiveryRandom::OnStart() {
    if (liveries.empty()) return Log::Error("No textures found in the list.");
    const std::string& livery = liveries[Random::Int(0, int(liveries.size()) - 1)];
    Get<MeshRenderer>()->OwnMaterial()->Set("_BaseMap", Texture::Named(livery));
}
