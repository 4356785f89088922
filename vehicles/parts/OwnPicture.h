#pragma once

#include "engine/drawing/Texture.h"

// A picture of the player's own, worn as a livery. Photos are far larger than any vehicle shows
// them, so each is made fit once and kept like that. All but Livery() may run on any thread.
struct OwnPicture {
    PictureData picture;  // empty if the file holds none
    std::string file;     // what to keep: a PNG that this machine has room for

    static OwnPicture Of(std::string file);
    static PictureData Read(const std::string& path);  // keeps it made fit if it was not yet

    // What a truck wears. Another picture in the same file is another texture.
    static Asset Livery(const std::string& path);
};
