#pragma once

#include "engine/base/Files.h"
#include "engine/drawing/Graphics.h"

// What was drawn last, as a PNG file. Answers why it could not be written, or nothing.
inline std::string SavePicture(const std::string& path) {
    const std::vector<uint8_t> png = WritePng(Graphics::Picture());
    std::string error;
    Files::Write(path, {reinterpret_cast<const char*>(png.data()), png.size()}, &error);
    return error;
}
