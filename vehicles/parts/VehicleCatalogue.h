#pragma once

#include "engine/drawing/Texture.h"

// What is sold for every vehicle alike. The preferences hold places in these lists, so whatever is
// new comes at their end.
struct VehicleCatalogue {
    static inline std::vector<std::string> liveries;   // textures
    static inline std::vector<std::string> rims;       // meshes: "Rims/" and a name for the player
    static inline std::vector<std::string> hornTunes;  // sounds, one for each kind of air horns

    // Whole liveries are painted only when a vehicle wears them. What is shown until then, and in
    // lists, is their small picture; rims have one, too.
    static inline std::function<Asset(const std::string& livery)> wholeLivery;
    static std::string SmallPicture(const std::string& of) { return of + ", small"; }
    static Ref<Texture> Livery(const std::string& name) {
        const Ref<Texture> whole = Texture::Named(name);
        return whole ? whole : Texture::Named(SmallPicture(name));
    }
};
