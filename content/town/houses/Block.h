#pragma once

#include "content/shapes/Palette.h"
#include "content/shapes/Shape.h"
#include "engine/objects/Object.h"
#include "engine/scenes/Scenes.h"

// A stretch of town. Whatever is added ends up in one mesh for each material, so that a street with
// forty houses costs as few draws as a single one.
//
//   Block block;
//   const auto at = block.Move(Along(corner, nextCorner));
//   AddWarung(block, seed);
struct Block {
    bool near = true;     // from afar, volumes and colours are enough
    bool behind = false;  // not so far: where no house stands in between one sees it well

    Shape walls{"walls"};    // for "solid"
    Shape ground{"ground"};  // for "ground": yards, paths, and wires; casts no shadow
    Shape leaves{"leaves"};  // for "leaf"
    Shape signs{"signs"};    // for "sign", with the picture "Town signs"
    Shape light{"light"};    // for "additive": what shines on the ground, by night only

    // What a vehicle runs into.
    struct Solid {
        mat4 pose;  // of its middle
        float3 size;
    };
    std::vector<Solid> solids;
    void AddSolid(float3 centre, float3 size);

    // Under these roofs one stands dry.
    struct Cover {
        float2 low, high;  // x and z
        float height;
    };
    std::vector<Cover> covers;
    void AddCover(float2 low, float2 high, float height);

    // No eye looks through these, and nobody runs into them.
    Shape roofs{"roofs"};
    void AddRoof(float3 low, float3 high, float2 in = {0, 0});

    // By night, these brighten the walls around them.
    struct Lamp {
        float3 place;
        float reach, strength;
    };
    std::vector<Lamp> lamps;

    // Once everything is there. Both keep their light in the vertices, so it costs nothing later.
    void LightWalls();
    void ShadeCorners(const std::string& name);  // slow; remembered by that name in the data folder

    // Moves what is added next, until the returned guard goes.
    struct Moved {
        Shape::Moved walls, ground, leaves, signs, light;
    };
    [[nodiscard]] Moved Move(const mat4& by) {
        return {walls.Move(by), ground.Move(by), leaves.Move(by), signs.Move(by), light.Move(by)};
    }
};

// The fewest triangles to run into. At the top each side leans in by `in`.
void AddHull(Shape& shape, float3 low, float3 high, float2 in = {0, 0});

// For a scene's table: builds a stretch as it is near by and as it is from afar, with soft shade in
// its corners.
Asset BlockAsset(std::string name, std::function<void(Block&)> build);

// Shows it around the new object's place. What shines on the ground goes below `nightOnly`.
Object& ShowBlock(Object& parent, Object& nightOnly, const std::string& name, const mat4& pose);
